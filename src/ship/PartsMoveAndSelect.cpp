/*
 * Turns touches into taps, long presses and drags on the ship's parts, and leaves the rest to the
 * camera and the interface. OnFrame asks in a fixed order whether the world is blocked, a widget
 * owns the touch or a finger is already on the ship; only then does a new touch count.
 * GetMouseDown notes what was hit, Hold and DragSelectedParts follow the finger, and Release acts
 * on a tap. firstSelectObj belongs to the current touch, while secondSelectObj is the selection
 * and outlives it. ForgetTouch ends a touch from whatever state it is in and takes back a drag
 * that was not dropped.
 */
#include "ship/PartsMoveAndSelect.h"

#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UICargoPanel.h"
#include "base/robots/ConstructToolParent.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/BattleManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/ScrollRectWithDrag.h"
#include "engine/app/App.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "map/UISector.h"
#include "map/colonies/ColonyPdShip.h"
#include "missions/logbook/UILogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "popups/PopupManager.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

template struct Registered<PartsMoveAndSelect>;

namespace {

constexpr float kPressedScale = 0.95f, kPressSeconds = 0.1f;
constexpr float kCameraPushBeyondShip = 3;  // cells
// The construction ship gives way in steps until it is clear of a dragged part, and then some more.
constexpr float kFirstShove = 3, kShoveStep = 2, kShoveClearance = 5;

Vec3 WorldPointOf(Vec2 pixels) { return Utills::GetWorldpositionFromUIposion(Vec3(pixels, 0)); }

// While this holds, GetMouseDown considers only the part already selected, Hold picks nothing by a
// long press, and a second tap does not drop the selection.
bool TutorialLeadsTouch() { return PublicVar::tutoIdx != -1; }

// The map, a moving panel, the opening of a battle and the question for the player's name keep the world still. So does
// the tutorial's hand: a finger that was down before it came could take away what it points at.
bool WorldIgnoresTouch() {
    // The order matters: the name question counts everywhere, but during a battle only its opening
    // is asked about, and the home screen's conditions below are not reached.
    if (PopupManager::IsCreate() && PopupManager::instance()->IsShowJoinPop()) return true;
    if (PublicFunc::instance()->IsBattleIng())
        return BattleManager::IsCreate() && BattleManager::instance()->bOpeningBattle;
    if (!GameManager::IsCreate()) return false;
    const GameManager& game = *GameManager::instance();
    return game.bChangeUIAnimation || (game.uiSector && game.uiSector->object->Active()) ||
           TutorialManager::instance()->tutorialTouchEffectPopup;
}

// A touch is taken up by the ship only while this is true, and OnFrame forgets it once this turns
// false. The code behind it relies on that when it uses the game manager and myShip without
// asking.
bool HomeShipIsThere() {
    return !PublicFunc::instance()->IsBattleIng() && GameManager::IsCreate() && GameManager::instance()->home &&
           PartsManager::instance()->myShip;
}

// The cargo advert and Kiv's vehicle open as soon as a finger is on them.
bool OpenAdvertAt(Vec2 pointer) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<GameManager> game = GameManager::instance();
    if (ships->CheckCargoADInPosition(Vec3(pointer, 0))) {
        game->OpenHasteAd(false);
        return true;
    }
    const Ref<KivAD> kiv = ships->CheckKivADInPosition(Vec3(pointer, 0));
    if (!kiv) return false;
    game->OpenKiv();
    game->m_cameramoveandzoom->StartRoutine(&PartsMoveAndSelect::CoPressAnimation, Ref<Object>(kiv->object));
    return true;
}

// A tap on a part is meant for its bubble while that shows.
bool BubbleTakesTap(const PartsController& part) {
    const PartsManager& ships = *PartsManager::instance();
    const Ref<UITouchPop> bubble = part.uiTouchPop;
    return bubble && bubble->IsFullyShown() && bubble->eType != ETouchPop::ReadyITCT && part.bOnPower &&
           !ships.bCargoMode && !ships.bEquipMode;
}

// How far a stretch around `middle` sticks out of the view, with the sign of its side.
float Overshoot(float middle, float length, float viewMiddle, float viewHalf) {
    // In a view from -10 to 10, a part 4 long with its middle at 9 ends at 11 and gives 1; at -9
    // it gives -1, and at 0 it gives 0. If it sticks out on both sides, the high side wins.
    const float high = middle + length / 2 - (viewMiddle + viewHalf),
                low = middle - length / 2 - (viewMiddle - viewHalf);
    return high > 0 ? high : std::min(low, 0.0f);
}

// Starts from the present scale, so the way back can take over from a press that was stopped
// halfway. The object is checked again after each wait, since it may be gone by then. The last
// step has a time above kPressSeconds, so the scale does not stop short of the goal.
Routine CoScaleTo(Ref<Object> object, float goal) {
    if (!object) co_return;
    const float start = object->LocalScale().x;
    for (float time = 0; time <= kPressSeconds;) {
        co_await FixedStep{};
        if (!object) co_return;
        time += FixedStep::kLength;
        const float scale = Lerp(start, goal, time / kPressSeconds);
        object->SetLocalScale({scale, scale, 1});
    }
}

}  // namespace

void PartsMoveAndSelect::OnFrame() {
    const std::vector<Touch>& touches = Input::Touches();
    const auto own = std::ranges::find_if(touches, [this](const Touch& touch) { return touch.finger == fingerOnShip; });
    // This has to come before the other questions: it clears fingerOnShip when the finger is no
    // longer in the list, so the code further down can use `own` without checking it again.
    if (fingerOnShip && (own == touches.end() || WorldIgnoresTouch() || !HomeShipIsThere())) ForgetTouch();
    if (WorldIgnoresTouch()) return IgnoreTouch();
    if (GetTouchUI()) {
        // The camera's last pointer follows along while a widget has the touch, so there is no
        // jump once the world gets it back. GetTouchUI is false without touches, so the first one
        // exists here.
        m_vpremouse = touches[0].position;
        return;
    }
    if (CheckOpenUI()) return;

    if (fingerOnShip) {
        const Touch finger = *own;
        const bool wholeLayout = PartsManager::instance()->bEditLayoutModeAllSelectt;
        const bool lifted = finger.phase == Touch::Phase::Ended;
        // The layout follows the finger until it is lifted; in that last frame the code goes on to
        // DropLayout instead.
        if (wholeLayout && bPartSelect && !lifted) return DragLayout(finger.position);
        if (!wholeLayout && DragSelectedParts(finger)) return;
        MoveByTouch();
        if (wholeLayout && bPartSelect) DropLayout();
        if (!wholeLayout) lifted ? Release(finger.position) : Hold(finger.position);
        if (lifted) ForgetTouch();
        return;
    }

    MoveByTouch();
    // Only a touch that begins in this frame is taken up. One that started on a widget, or before
    // the home ship was there, can't grab a part by sliding onto it.
    if (touches.empty() || touches[0].phase != Touch::Phase::Began || !HomeShipIsThere()) return;
    fingerOnShip = touches[0].finger;
    bPartSelect = false;
    if (PartsManager::instance()->bEditLayoutModeAllSelectt) GrabLayout(touches[0].position);
    else GetMouseDown(touches[0].position);
}

// A touch that went down on a widget stays with the interface as long as it is over one, or drags the list on which it
// went down. The two fingers of the wheel never went down: what lies between them counts.
bool PartsMoveAndSelect::GetTouchUI() {
    // A finger that the ship has taken stays with it, even when a drag carries it across a widget.
    if (Input::TouchCount() == 0 || fingerOnShip) return bMouseUIClick = false;
    const Touch& finger = Input::Touches()[0];
    const bool wheel = finger.finger < 0;
    const Vec2 place = wheel ? (finger.position + Input::Touches().back().position) * 0.5f : finger.position;
    const List<Ref<Object>> widgets = Input::ObjectsAt(place);
    // Only here can a touch become the interface's. A finger that began on empty ground and later
    // slides over a widget leaves the flag false.
    if (wheel || finger.phase == Touch::Phase::Began) {
        bMouseUIClick = !widgets.empty();
        rectScoll = bMouseUIClick ? widgets[0]->GetInParents<ScrollRectWithDrag>() : Ref<ScrollRectWithDrag>();
        if (rectScoll) rectScoll->bdrag = true;
    }
    // She may try to drag a piece of equipment onto its part, which must not leave the view meanwhile.
    if (widgets.empty() && !PartsManager::instance()->bEquipMode) bMouseUIClick = rectScoll && rectScoll->bdrag;
    // A new touch closes the hold's popup unless one of the widgets under it has the BlockTouch
    // tag.
    if (finger.phase == Touch::Phase::Began && HomeShipIsThere()) {
        const Ref<UICargoPanel> hold = GameManager::instance()->uiCargo;
        const auto blocks = [](const Ref<Object>& widget) { return widget->tag == "BlockTouch"; };
        if (hold->object->Active() && std::ranges::none_of(widgets, blocks)) hold->CheckUIFormaitonPop();
    }
    return bMouseUIClick;
}

// The logbook leaves the world alone, unless it shows somebody's ship.
bool PartsMoveAndSelect::CheckOpenUI() const {
    if (!HomeShipIsThere()) return false;
    const GameManager& game = *GameManager::instance();
    return game.IsOpen(game.uiLogBook) && !PartsManager::instance()->legendShip;
}

// Takes the straight distance from where the finger went down, not the path. A finger that wanders
// off and returns would count as still, which is why Hold remembers the move in bMovedWindow.
bool PartsMoveAndSelect::HasMoved(Vec2 pointer) const {
    return glm::distance(pointer, v2DownPos) > touchSwallowMove * PublicVar::originMapH / App::WindowSize().y;
}

// The finger is lifted, or something else has taken the screen while it was down.
void PartsMoveAndSelect::ForgetTouch() {
    // AbortDrag and DropLayout read the flags that the last lines clear, so they come first.
    // secondSelectObj is left alone: the selection survives the end of the touch.
    fingerOnShip.reset();
    AbortDrag();
    if (bPartSelect && PartsManager::instance()->bEditLayoutModeAllSelectt) DropLayout();
    LetGoConstructionShip();
    if (const Ref<PartsJoyStick> handle = GameManager::instance()->partsjoystick; handle && handle->bdown)
        handle->UpJoystick();
    firstSelectObj = nullptr;
    bPartSelect = bLongTouch = bMovedWindow = bTouchedBackground = false;
}

// The zero point does no harm, as OnSelectedParts only hands it to StartMove, which ignores it.
void PartsMoveAndSelect::ForcedSelectParts(Ref<PartsMoveAndReOder> select) {
    firstSelectObj = secondSelectObj = select;
    select->OnSelectedParts(Vec3(0));
}

// Unlike ForcedSelectParts this does not call OnSelectedParts; the start of a drag in
// DragSelectedParts does.
void PartsMoveAndSelect::ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> select, bool bMoving) {
    bPartSelect = bMoving;
    firstSelectObj = secondSelectObj = select;
}

// A running drag is taken back while secondSelectObj still points to the part. OnUnSelectParts
// then deals with one that was left on others, and only after that are the pointers cleared.
void PartsMoveAndSelect::ForcedUnSelectParts() {
    AbortDrag();
    if (secondSelectObj) secondSelectObj->OnUnSelectParts();
    ReSetTouch();
    GameManager::instance()->UnSelectParts();
}

void PartsMoveAndSelect::PowerSelectParts(Ref<PartsController> pc) {
    firstSelectObj = secondSelectObj = pc->m_partsmoveandreoder;
}

// The part itself is not told that it is no longer selected; ForcedUnSelectParts does that first.
// AbortDrag must precede the clearing, or it would have no part to send back.
void PartsMoveAndSelect::ReSetTouch() {
    AbortDrag();
    bPartSelect = false;
    firstSelectObj = secondSelectObj = nullptr;
}

// The handle wins over what lies beneath it and stands for its own part. Then exactly one ship is
// searched: with a shop part out, neither a legend ship nor the player's is tried. The
// construction ship comes last, so a part in front of it gets the touch.
Ref<PartsController> PartsMoveAndSelect::GetPartsOnMouse(Vec2 pos) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<PartsJoyStick> handle = GameManager::instance()->partsjoystick;
    const Vec3 point = WorldPointOf(pos);
    if (handle && handle->IsUnder(point)) return handle->partsController;
    const Ref<PartsController> part = ships->tempShopPartscontroller ? ships->CheckShopPartsInPosition(point)
                                      : ships->legendShip            ? ships->CheckLegendShipPartsInPosition(point)
                                                                     : ships->CheckPartsInPosition(point);
    return part ? part : ships->CheckConstructionShipInPosition(point);
}

void PartsMoveAndSelect::GetMouseDown(Vec2 pointer) {
    const Ref<GameManager> game = GameManager::instance();
    // HasMoved measures from this place and the long press from this time, so both are set before
    // anything can return.
    v2DownPos = pointer;
    touchStartTime = Clock::Now();
    const Ref<PartsController> touched = GetPartsOnMouse(pointer);
    if (touched && touched == game->constructionShip) {
        bSelectConstructShip = true;
        StartRoutine(&PartsMoveAndSelect::CoPressAnimationPress, Ref<Object>(touched->object));
    }
    if (TutorialLeadsTouch()) {  // wherever the finger is, it means the part that the tutorial has selected
        if (!game->selectParts) return;
        firstSelectObj = game->selectParts->m_partsmoveandreoder;
        // It may lie on another part, and here it can't be let go of to send it back.
        const Box& bounds = game->selectParts->bounds;
        // The point takes its depth from the middle of the bounds, so only x and y decide.
        if (bounds.Contains(Vec3(Vec2(WorldPointOf(pointer)), bounds.centre.z)) || touched == game->selectParts)
            Grab(pointer);
        return;
    }
    game->HideSystemMenu();
    if (!touched) return TouchBackground(pointer);
    firstSelectObj = touched->m_partsmoveandreoder;
    // Only the part that is already selected is grabbed at once. Another one is merely noted, so
    // that a swipe which starts on it still moves the camera.
    if (touched == game->selectParts) Grab(pointer);
}

// A delivery that is harvested keeps bTouchedBackground false, so lifting the finger does not drop
// the selection. An opened advert still counts as background.
void PartsMoveAndSelect::TouchBackground(Vec2 pointer) {
    firstSelectObj = nullptr;
    if (!OpenAdvertAt(pointer)) {
        const List<Ref<ColonyPdShip>> deliveries = GameManager::instance()->listColonyPDShip;
        for (const Ref<ColonyPdShip>& ship : deliveries)
            if (ship && ship->object->Active() && ship->CheckAndPlayColonyPdShipHarvest(WorldPointOf(pointer))) return;
    }
    bTouchedBackground = true;
}

// The finger went down on the selected part, or on its handle.
void PartsMoveAndSelect::Grab(Vec2 pointer) {
    // From the next frame on this flag sends the finger to DragSelectedParts, which needs the gap
    // between finger and part set here.
    bPartSelect = true;
    secondSelectObj = firstSelectObj;
    secondSelectObj->SetDiffMouserAndGameObject(WorldPointOf(pointer));
    const Ref<PartsJoyStick> handle = GameManager::instance()->partsjoystick;
    if (handle && handle->IsUnder(WorldPointOf(pointer))) handle->DownJoyStick();
}

// Runs each frame while the finger is down and no part is being dragged. Once bMovedWindow is set
// it stays set for this touch, and neither a tap nor a long press can follow.
void PartsMoveAndSelect::Hold(Vec2 pointer) {
    const Ref<PartsManager> ships = PartsManager::instance();
    if (HasMoved(pointer) || bZoom) {
        bMovedWindow = true;
        LetGoConstructionShip();
    }
    if (!firstSelectObj || bMovedWindow || bSelectConstructShip || ships->bPaintShowmode) return;
    // With firstSelectObj gone, sliding back onto the part picks nothing, and lifting the finger
    // does nothing either.
    if (!GetPartsOnMouse(pointer)) {  // the finger has slid off
        firstSelectObj = nullptr;
        return;
    }
    if (OpenAdvertAt(pointer)) {
        firstSelectObj = nullptr;  // The rest of this touch must not open it again.
        return;
    }
    // The time must be exceeded: with 2 seconds, a finger that went down at 10.0 still waits at
    // 12.0 and picks the part in the first frame after that.
    if (Clock::Now() - touchStartTime <= longTouchTime || ships->tempShopPartscontroller || TutorialLeadsTouch())
        return;
    bPartSelect = bLongTouch = true;
    firstSelectObj->SetDiffMouserAndGameObject(WorldPointOf(pointer));
    SelectTouchedParts(pointer);
}

void PartsMoveAndSelect::Release(Vec2 pointer) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<GameManager> game = GameManager::instance();
    // HasMoved is asked once more because Hold does not run in the frame in which the finger is
    // lifted, and that frame may bring the move.
    if (bMovedWindow || bZoom || HasMoved(pointer)) return;
    if (bSelectConstructShip) {
        if (!game->uiCargo->object->Shown()) game->OpenConstruction(EConstructPage::none, EConstructTap::none);
    } else if (firstSelectObj) {
        if (!ships->bPaintShowmode) TapParts(pointer);
    } else if (bTouchedBackground && !ships->tempShopPartscontroller) {
        ForcedUnSelectParts();
    }
}

// The tap goes to the bubble only if there is something to collect: finished work, or a part that
// is neither under work nor in repair. A producer whose harvest would be lost is not ripe, so the
// tap selects it instead.
void PartsMoveAndSelect::TapParts(Vec2 pointer) {
    const Ref<PartsController> part = firstSelectObj->partsController;
    const Parts& record = *part->dataParts;
    const bool done = record.IsBuildAndUpgrade() && record.IsCompleteCheck();
    // With a full store only the menu harvests.
    const bool ripe = !record.IsBuildAndUpgrade() && part->eState != EPartsState::repairing &&
                      !(kProducerParts.Has(record.kind_parts) && part->HarvestWouldBeLost());
    if (!BubbleTakesTap(*part) || !(done || ripe)) return SelectTouchedParts(pointer);

    if (secondSelectObj && secondSelectObj != firstSelectObj) ForcedUnSelectParts();
    if (done) return part->uiTouchPop->OnTouch();
    if (!kProducerParts.Has(record.kind_parts)) return;  // only its bubble gives core or uranium
    part->Harvest(true);
    part->uiTouchPop->SetVisible(false);
}

// The old part is let go of first, since it may go back to its place and rebuild the grid before
// the new one is selected. Tapping the selected part again skips that step.
void PartsMoveAndSelect::SelectTouchedParts(Vec2 pointer) {
    if (secondSelectObj && secondSelectObj != firstSelectObj) secondSelectObj->OnUnSelectParts();
    secondSelectObj = firstSelectObj;
    secondSelectObj->OnSelectedParts(WorldPointOf(pointer));
}

void PartsMoveAndSelect::LetGoConstructionShip() {
    // Clears the flag as it reads it, so Hold and ForgetTouch may both call this and the animation
    // back plays once. The shrinking is stopped first, or two routines would set the same scale.
    if (!std::exchange(bSelectConstructShip, false)) return;
    StopRoutine(&PartsMoveAndSelect::CoPressAnimationPress);
    StartRoutine(&PartsMoveAndSelect::CoPressAnimationUp,
                 Ref<Object>(GameManager::instance()->constructionShip->object));
}

bool PartsMoveAndSelect::DragSelectedParts(const Touch& finger) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<GameManager> game = GameManager::instance();
    if (!bPartSelect || ships->bEquipMode || ships->bPaintShowmode) return false;
    if (finger.phase == Touch::Phase::Ended) {
        bPartSelect = false;
        // bPartsMove is cleared before ForgetTouch, whose AbortDrag would otherwise take this drop
        // for a broken drag and send the part back.
        if (std::exchange(bPartsMove, false)) {
            game->ShowUI();
            game->EndDragParts();
            ForgetTouch();
            return true;
        }
        // A second tap on a part lets go of it.
        if (!ships->tempShopPartscontroller && !TutorialLeadsTouch()) ForcedUnSelectParts();
        // OnFrame goes on to Release after this. If the selection was dropped, firstSelectObj is
        // null by then, so the same lift doesn't select the part again.
        return false;
    }
    m_vpremouse = finger.position;  // should the part be lost on the way, the camera goes on from here
    if (!secondSelectObj || bZoom) {
        bMovedWindow = true;
        return true;
    }
    const Vec3 point = WorldPointOf(finger.position);
    if (!bPartsMove) {
        // Until the finger has gone further than a tap may slip, neither the part nor the camera
        // moves.
        if (!HasMoved(finger.position)) return true;
        if (!ships->legendShip) {
            game->HideUI();
            game->DragParts();
        }
        // Selecting it again stores its present place as the one to go back to, so this must
        // happen before the first MoveTheObject.
        secondSelectObj->OnSelectedParts(point);
        bPartsMove = bMovedWindow = true;
        Input::Carry(finger.finger);
    }
    if (ships->legendShip) return true;
    for (PartsController& part : ships->myShip->AllParts())
        if (part.constructToolParent) part.constructToolParent->ResetConstructTool();
    secondSelectObj->MoveTheObject(point);
    CheckPartsDrag();
    return true;
}

// A drag that ends without a drop leaves the part where it came from, and the interface comes back.
void PartsMoveAndSelect::AbortDrag() {
    // Does nothing unless a drag is under way, so callers needn't ask. They must call it before
    // they clear secondSelectObj, though, or RewindPos is not reached.
    if (!std::exchange(bPartsMove, false)) return;
    const Ref<GameManager> game = GameManager::instance();
    bPartSelect = false;
    game->ShowUI();
    if (PartsManager::instance()->legendShip) return;
    if (secondSelectObj) secondSelectObj->RewindPos();
    game->HideDragMarks();
}

// At the edge of the screen the part pushes the camera along.
void PartsMoveAndSelect::CheckPartsDrag() {
    const PartsController& part = *secondSelectObj->partsController;
    const ShipData& ship = *PartsManager::instance()->myShip;
    const Camera& camera = *Camera::Main();
    const Vec3 from = camera.object->Position(), place = part.object->Position();
    const Vec2 half(camera.size * camera.Aspect(), camera.size);
    // The camera makes up only a share of the overshoot each time: with a rate of 10, a part 2
    // cells outside moves it by 0.2. The greater the rate, the slower the push.
    const Vec2 push(Overshoot(place.x, part.bounds.size.x, from.x, half.x),
                    Overshoot(place.y, part.bounds.size.y, from.y, half.y));
    // With half a view of 20 and a ship 10 wide, the camera's middle may go 20 + 5 + 3 = 28 cells
    // to either side.
    const Vec2 reach = half + Vec2(ship.shipSizeX, ship.shipSizeY) * 0.5f + kCameraPushBeyondShip;
    camera.object->SetPosition(Vec3(glm::clamp(Vec2(from) + push / fCameraMoveRate, -reach, reach), from.z));
    CheckPartsDragWithConstruction();
}

void PartsMoveAndSelect::CheckPartsDragWithConstruction() {
    ConstructionShipController& builder = *GameManager::instance()->constructionShip;
    const Box &part = secondSelectObj->partsController->bounds, &ship = builder.bounds;
    const auto overlaps = [&](float shift) {
        return part.High().x > ship.Low().x + shift && ship.High().x + shift > part.Low().x &&
               part.High().y > ship.Low().y && ship.High().y > part.Low().y;
    };
    if (!overlaps(0)) return;
    // The ship is tried further and further to the right, where it must come clear in the end. If
    // the part reaches 6 cells past its left side, 3 and 5 still overlap and 7 does not, so the
    // target lies 7 + 5 = 12 cells away.
    float shove = kFirstShove;
    while (overlaps(shove)) shove += kShoveStep;
    builder.topos = builder.object->Position() + Vec3(shove + kShoveClearance, 0, 0);
}

bool PartsMoveAndSelect::IsTouchShip(Vec2 pos) const {
    return static_cast<bool>(PartsManager::instance()->CheckPartsInPosition(WorldPointOf(pos)));
}

void PartsMoveAndSelect::GrabLayout(Vec2 pointer) {
    // A finger that misses the ship leaves bPartSelect false, and OnFrame lets it move the camera
    // instead.
    if (!IsTouchShip(pointer)) return;
    v2DownPos = WorldPointOf(pointer);
    v2AllSelecttPos = Vec2(0);
    bPartSelect = true;
    Input::Carry(*fingerOnShip);
    GameManager::instance()->HideUI();
}

// A step that would take any part beyond the limit is not taken.
void PartsMoveAndSelect::DragLayout(Vec2 pointer) {
    const PartsManager& ships = *PartsManager::instance();
    // The way is counted from where the finger went down, not from the last frame, so rounding
    // errors don't add up. From 2.2 to 5.0 is 2.8, which makes 3 cells. Only the ship's object
    // moves; the parts keep their own places until DropLayout.
    const Vec2 way = Vec2(WorldPointOf(pointer)) - v2DownPos;
    const Vec3 cells(Round(way.x), Round(way.y), 0);
    for (PartsController& part : ships.myShip->AllParts())
        if (part.m_partsmoveandreoder->CheckBachedGridOut(part.object->LocalPosition() + cells)) return;
    v2AllSelecttPos = cells;
    ships.objMyShip->SetPosition(cells);
}

void PartsMoveAndSelect::DropLayout() {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Vec3 cells(std::exchange(v2AllSelecttPos, Vec2(0)), 0);
    bPartSelect = false;
    // The ship goes back to 0 before its parts take over the shift, or they would be moved twice.
    // After a drag of 3 cells, a part at 4 ends at 7.
    ships->objMyShip->SetPosition(Vec3(0));
    for (PartsController& part : ships->myShip->AllParts()) part.SetPosition(part.object->LocalPosition() + cells);
    ships->SetRePositionAllParts(*ships->myShip, false);
    GameManager::instance()->ShowUI();
}

Routine PartsMoveAndSelect::CoPressAnimation(Ref<Object> obj) {
    co_await CoScaleTo(obj, kPressedScale);
    co_await CoScaleTo(obj, 1);
}

// Press and Up are routines of their own because the finger may rest for any time between them,
// and LetGoConstructionShip stops the first by its name.
Routine PartsMoveAndSelect::CoPressAnimationPress(Ref<Object> obj) { return CoScaleTo(obj, kPressedScale); }

Routine PartsMoveAndSelect::CoPressAnimationUp(Ref<Object> obj) { return CoScaleTo(obj, 1); }
