/*
 * Reduces the first touch of each frame to a press state and sends it one of two ways. While a
 * part is armed, holding goes to DragArmedPart and letting go to ReleaseArmedPart; otherwise the
 * touches move the camera and HoldPress and EndPress follow the press. BeginPress arms the part it
 * finds, so the two ways meet there, and they meet again on release, when an armed part also
 * passes through EndPress. Presses that begin on a widget are dropped before either way.
 */
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/ShipMakerManager.h"

template struct Registered<ShipMakerPartsMoveAndSelect>;

namespace {

constexpr float kScrollRimPixels = 20, kScrollCellsPerPixel = 0.01f;  // while a part is dragged to the screen's edge
constexpr float kGlideShareOfSpeed = 0.05f;

Vec3 PointerInWorld() { return Vec3(Vec2(Utills::GetWorldpositionFromUIposion(Vec3(Input::PointerPosition(), 0))), 0); }

void MoveEditorCamera(Vec2 way) {
    Object& camera = *Camera::Main()->object;
    camera.SetPosition(camera.Position() + Vec3(way, 0));
}

}  // namespace

// The two fingers that stand for the wheel have negative numbers and press nothing.
ShipMakerPartsMoveAndSelect::Press ShipMakerPartsMoveAndSelect::ReadPress() {
    if (Input::Touches().empty() || Input::Touches()[0].finger < 0) return Press::None;
    const Touch::Phase phase = Input::Touches()[0].phase;
    return phase == Touch::Phase::Began ? Press::Began : phase == Touch::Phase::Ended ? Press::Ended : Press::Held;
}

void ShipMakerPartsMoveAndSelect::OnFrame() {
    const Press press = ReadPress();
    if (GetTouchUI(press)) return;
    // The part may have been armed before this press, by ForcedSelectPartsFromInventory. The new
    // press must then go on with that part and not pick another.
    if (m_ispartselect && press == Press::Began) return;
    if (m_ispartselect && press == Press::Held) return DragArmedPart();
    // There is no return here: the frame of the release goes on to EndPress, which clears what is
    // left of the press.
    if (m_ispartselect && press == Press::Ended) ReleaseArmedPart();
    // It runs ahead of BeginPress, so that pressing a part with one finger also stops a glide that
    // is still going on.
    CameraUpdate(press);
    if (press == Press::Began) BeginPress();
    if (press == Press::Held) HoldPress();
    if (press == Press::Ended) EndPress();
}

// A press that begins on a widget is kept from the ship up to and including its release.
bool ShipMakerPartsMoveAndSelect::GetTouchUI(Press press) {
    if (press == Press::Began) bMouseUIClick = Input::OverWidget(Input::PointerPosition());
    if (press == Press::None) bMouseUIClick = false;
    return bMouseUIClick;
}

bool ShipMakerPartsMoveAndSelect::HasMoved() const {
    return glm::distance(v2DownPos, Input::PointerPosition()) > touchSwallowMove;
}

void ShipMakerPartsMoveAndSelect::DragArmedPart() {
    // Without a part to move, the press counts as travelled, which keeps EndPress from selecting
    // one.
    if (!m_osecondselectobj) {
        bMovedWindow = true;
        return;
    }
    // The drag starts once, on the first frame beyond the tap distance. After that bPartsMove
    // skips the test, so a part can also be dragged back to where it was pressed.
    if (!bPartsMove) {
        if (!HasMoved()) return;
        mgr->HideUI();
        mgr->StartDragParts();
        m_osecondselectobj->OnSelectedEtParts(PointerInWorld());
        bPartsMove = true;
    }
    m_osecondselectobj->MoveTheEtObject(PointerInWorld());
    // The scroll comes after the move. It shifts the world point under a resting pointer, and the
    // next held frame hands that new point to the part.
    CheckPartsDrag(Input::PointerPosition());
}

void ShipMakerPartsMoveAndSelect::ReleaseArmedPart() {
    m_ispartselect = false;
    if (std::exchange(bPartsMove, false)) {
        mgr->ShowUI();
        mgr->EndDragParts();
    } else if (bPressedSelection) {
        // This also empties m_ofirstselectobj, without which EndPress would select the same part
        // again in this very frame.
        ForcedUnSelectParts();
    }
}

void ShipMakerPartsMoveAndSelect::BeginPress() {
    v2DownPos = Input::PointerPosition();
    const Ref<PartsController> part = mgr->CheckPartsInPosition(PointerInWorld());
    bTouchedBackground = !part;
    if (!part) return;
    // Noted at the press, so that ReleaseArmedPart can tell a second tap, which lets the part go,
    // from the first one.
    bPressedSelection = part == mgr->selectParts;
    const Ref<PartsMoveAndReOder> mover = part->m_partsmoveandreoder;
    if (m_osecondselectobj && m_osecondselectobj != mover) m_osecondselectobj->OnUnSelectedEtParts();
    m_ofirstselectobj = m_osecondselectobj = mover;
    m_ispartselect = true;
    touchTime = 0;
    mover->SetDiffMouserAndGameObject(PointerInWorld());
    mover->OnSelectedEtParts(PointerInWorld());
}

// Serves the presses that hold no armed part. Once the pointer has gone beyond the tap distance,
// the press can no longer count as a tap, and the time for a long press starts again from 0.
void ShipMakerPartsMoveAndSelect::HoldPress() {
    if (HasMoved()) {
        bMovedWindow = true;
        bTouchedBackground = false;
        touchTime = 0;
    }
    if (!m_ofirstselectobj) return;
    if (!mgr->CheckPartsInPosition(PointerInWorld()))
        return std::exchange(m_ofirstselectobj, {})->OnUnSelectedEtParts();
    touchTime += Clock::Delta();
    // Arming sends the next held frames to DragArmedPart, so this method doesn't see them and the
    // time needs no reset here.
    if (touchTime > longTouchTime) ForcedSelectPartsFromInventory(m_ofirstselectobj);
}

void ShipMakerPartsMoveAndSelect::EndPress() {
    if (m_ofirstselectobj && !bMovedWindow) {
        m_osecondselectobj = m_ofirstselectobj;
        m_osecondselectobj->OnSelectedEtParts(PointerInWorld(), true);
    }
    m_ofirstselectobj = nullptr;
    bMovedWindow = false;
    // Both tests are needed. HoldPress clears bTouchedBackground during a pan, even if the pointer
    // returns to its start, and HasMoved catches a pointer that jumped in the frame of the release
    // itself.
    if (std::exchange(bTouchedBackground, false) && !HasMoved()) ForcedUnSelectParts();
}

// May also be called in the middle of a drag: the UI that DragArmedPart hid is then shown again.
void ShipMakerPartsMoveAndSelect::ForcedUnSelectParts() {
    if (m_osecondselectobj) m_osecondselectobj->OnUnSelectedEtParts();
    m_ofirstselectobj = m_osecondselectobj = nullptr;
    m_ispartselect = false;
    if (std::exchange(bPartsMove, false)) mgr->ShowUI();
    mgr->UnSelectParts();
}

// The mover must not be null. It becomes the selection but isn't armed, so a drag doesn't move it
// yet.
void ShipMakerPartsMoveAndSelect::ForcedSelectParts(Ref<PartsMoveAndReOder> mover) {
    m_ofirstselectobj = m_osecondselectobj = mover;
    mover->OnSelectedEtParts(Vec3(0));
}

void ShipMakerPartsMoveAndSelect::ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> mover) {
    ForcedSelectParts(mover);
    m_ispartselect = true;
}

// The old mover must still exist, as its state and its grid are read here. A running press is
// redirected along with the selection, so that its release reaches the new mover; without a press,
// m_ofirstselectobj stays empty.
void ShipMakerPartsMoveAndSelect::HandOverSelection(const PartsMoveAndReOder& from, PartsMoveAndReOder& to) {
    to.eBatchState = from.eBatchState;
    to.m_vstartpartspos = from.m_vstartpartspos;
    to.m_vdiffmousegaandmeobject = from.m_vdiffmousegaandmeobject;
    to.bSelect = true;
    to.UpdateOrder();
    to.ShowBatchState();
    if (from.objGrid && from.objGrid->Active()) to.ShowGrid();
    m_osecondselectobj = &to;
    if (m_ofirstselectobj) m_ofirstselectobj = &to;
}

// Scrolls by how far the pointer has entered the rim, on each axis by itself and once a frame. In
// a window 800 pixels wide, a pointer at 795 is clamped to 780, and the 15 pixels between them
// move the camera 0.15 cells. Inside the rim the difference is 0.
void ShipMakerPartsMoveAndSelect::CheckPartsDrag(Vec2 pointer) {
    const Vec2 inside = glm::clamp(pointer, Vec2(kScrollRimPixels), App::WindowSize() - kScrollRimPixels);
    MoveEditorCamera((pointer - inside) * kScrollCellsPerPixel);
}

void ShipMakerPartsMoveAndSelect::CameraUpdate(Press press) {
    if (m_updatezoomsensitivity) m_moveSensitivityx = m_moveSensitivityy = 1;
    const std::vector<Touch>& touches = Input::Touches();
    // The flag outlives the pinch while one finger stays down. That finger must not pan, for
    // m_vpremouse is kept up to date by Pan alone and would make the camera jump.
    if (touches.empty() || press == Press::Began) bZoom = false;
    if (touches.empty()) Glide();
    else if (touches.size() == 2) Pinch(touches[0], touches[1]);
    else if (touches.size() == 1 && !bZoom) Pan(press);
    cameraScale = ShipMakerManager::kNormalCameraSize / Camera::Main()->size;
}

void ShipMakerPartsMoveAndSelect::Glide() {
    // Without a glide the method leaves before CancelCameraMove, so the manager's own camera moves
    // can run.
    if (scrollvelocity == 0) return;
    const float spent = Clamp01((Clock::Now() - timetouchphaseended) / inertiaduration);
    mgr->CancelCameraMove();
    // The speed falls in a straight line to 0. A swipe of 200 cells a second glides at 200 * 0.5 *
    // 0.05 = 5 cells a second when half the time is spent.
    MoveEditorCamera(scrolldirection * scrollvelocity * (1 - spent) * kGlideShareOfSpeed * Clock::Delta());
    if (spent >= 1) scrollvelocity = 0;
}

// What lies between the fingers stays between them.
void ShipMakerPartsMoveAndSelect::Pinch(const Touch& one, const Touch& other) {
    bZoom = true;
    mgr->CancelCameraMove();
    Camera& camera = *Camera::Main();
    const Vec2 oneBefore = one.position - one.moved, otherBefore = other.position - other.moved;
    // This has to be read before the size changes. The last line asks for the same point again at
    // the new size and moves the camera by the difference, which also holds when minzoom has cut
    // the zoom short.
    const Vec2 held = camera.ToWorld((oneBefore + otherBefore) / 2.0f);
    // Positive when the fingers approach, which enlarges the view. Fingers that part from 100 to
    // 120 pixels give -20, and at 0.05 a pixel the size goes from 10 to 9.
    const float closer = glm::distance(oneBefore, otherBefore) - glm::distance(one.position, other.position);
    camera.size = std::max(camera.size + closer * m_orthozoomspeed, minzoom);
    MoveEditorCamera(held - Vec2(camera.ToWorld((one.position + other.position) / 2.0f)));
}

void ShipMakerPartsMoveAndSelect::Pan(Press press) {
    const Vec2 pointer = Input::PointerPosition();
    if (press == Press::Began) scrollvelocity = 0;
    if (press == Press::Ended) timetouchphaseended = Clock::Now();
    if (press == Press::Held) {
        // Runs from the present point to the former one, so the camera goes against the pointer
        // and the ground follows the finger. Both points are converted before the camera moves.
        const Vec2 way = Camera::Main()->ToWorld(m_vpremouse) - Camera::Main()->ToWorld(pointer);
        mgr->CancelCameraMove();
        MoveEditorCamera(way * Vec2(invertmovex ? -m_moveSensitivityx : m_moveSensitivityx,
                                    invertmovey ? -m_moveSensitivityy : m_moveSensitivityy));
        const float seconds = Clock::Now() - m_mousedeltatime;
        const float speed = seconds > 0 ? glm::length(way) / seconds : 0;
        // The last held frame before the release decides about the glide. With a minimum of 100, a
        // way of 3 cells in 0.02 seconds is 150 and glides, while 1 cell is 50 and gives 0.
        scrollvelocity = speed > minimumscrollvelocity ? speed : 0;
        // A speed above 0 means that the way has a length; a zero vector can't be normalized.
        if (scrollvelocity > 0) scrolldirection = glm::normalize(way);
    }
    // Stored at the press too, so that the first held frame has a point and a time to measure
    // from.
    m_vpremouse = pointer;
    m_mousedeltatime = Clock::Now();
}
