/*
 * Keeps the design as two parallel lists, the part objects and their records, where the same index
 * means the same part. Adding, deleting and moving a part change both sides and then rewrite the
 * grid from the object list. A part is first built from a record and belongs to the design only
 * once it is in the lists. At the start the panels wait for the server's data before they fill,
 * while grid, camera and tool panel are set up at once. Selection runs through here too, so that
 * the side panel follows the part that is selected.
 */
#include "tools/editor/ShipMakerManager.h"

#include "battle/parts/MonsterImgChangeObject.h"
#include "battle/parts/PartsController.h"
#include "boot/DontDestroyObject.h"
#include "engine/drawing/Camera.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"
#include "tools/editor/UIShipMakeSideInfo.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerColorArea.h"
#include "tools/editor/UIShipMakerSelectEquip.h"

template struct Registered<ShipMakerManager>;

namespace {

constexpr Vec3 kStartCameraPosition{-20, 0, 0};  // The ship stands to the right of the lists.
constexpr float kStartCameraSize = 30, kFocusSizeTolerance = 0.1f, kFocusCameraDepth = -10;

}  // namespace

// bRunning is a reference to PartsController::bInShipEditor, so setting it here tells the parts'
// own code that it runs in the editor.
void ShipMakerManager::OnCreate() {
    MonoSingleton::OnCreate();
    bRunning = true;
}

void ShipMakerManager::OnDestroy() {
    bRunning = false;
    MonoSingleton::OnDestroy();
}

void ShipMakerManager::OnStart() {
    DontDestroyObject::Provide();
    PopupManager::instance()->OpenLoadingPopup(0);
    const Ref<WWWServer> www = WWWServer::instance();
    www->cur_server = www->server_3;
    www->VersionAndLutCheck(IfAlive(this, [this](int done, int total) {
        // The callback reports progress, so every call before the last, such as 3 of 5, does
        // nothing. The loading popup stays open until the two numbers meet.
        if (done == total) ReceivedLoadData();
    }));
    uiSideInfo->Init();
    uiSideInfo->object->SetActive(false);
    BindToolPanel();
    ResetGridAndCamera();
}

void ShipMakerManager::ReceivedLoadData() {
    WWWServer::instance()->bLoadData = true;
    PopupManager::instance()->CloseLoadingPopup();
    uiShipMaker->ReceivedLoadData();
    uiSideEquip->InitItem();
}

// Copies the records themselves and not the pointers, so SavePartsToTempParts can strip the
// equipment from its copy while the design keeps its own.
List<EtParts> ShipMakerManager::CopyRecords() const {
    List<EtParts> records;
    for (const Shared<EtParts>& record : listEtParts) records.push_back(*record);
    return records;
}

// The part must be in listPartsController, since its index there picks the record. For any other
// part the search ends one past the last record.
Shared<EtParts> ShipMakerManager::RecordOf(const Ref<PartsController>& part) const {
    return listEtParts[static_cast<size_t>(std::ranges::find(listPartsController, part) - listPartsController.begin())];
}

Ref<PartsController> ShipMakerManager::CreatePartsController(const EtParts& record, int id) {
    const std::string name = ResManager::instance()->GetPartsPath(record.kind_parts, record.level);
    // A kind and level needs both a prefab path and a row in the tables. Callers must expect an
    // empty result, here or when the prefab can't be made.
    if (name.empty() || !WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level)) return {};
    const auto part = Instantiate<PartsController>("Prefabs/Parts/" + name, uiShipMaker->transformShip);
    if (!part) return {};
    part->object->name = name;
    for (const auto& picture : part->object->GetAllInChildren<MonsterImgChangeObject>(Hidden::Include))
        picture->SetPartsImgWithLevel(record.level);
    part->InitPart(record.kind_parts, record.level, id, false);
    part->SetPosition(Vec3(record.x, record.y, 0));
    part->idObject = id;
    // The flip and rotation are set before FlipX and RotateParts, which get nothing but the part
    // and so have to read them from it.
    part->bDecoFlip = record.is_flip != 0;
    part->decoRotate = record.rotate;
    UIShipMaker::FlipX(*part);
    UIShipMaker::RotateParts(*part);
    return part;
}

void ShipMakerManager::CreatePartsController(const GeneralLUTParts& row, int level) {
    const auto record = Make<EtParts>(EtParts{.kind_parts = row.kind_parts, .level = level});
    // Added ids count down from the largest int, so the first is 2147483646 and stays far from
    // loaded ids, which count up from 1. A failed attempt uses up an id as well, which does no
    // harm because ids need not be consecutive.
    const Ref<PartsController> part = CreatePartsController(*record, --lastAddedId);
    if (!part)
        return PopupManager::instance()->OpenBasePopup("This is only a picture on the map, and can't be placed.");
    part->m_partsmoveandreoder->ChangePainting(0, 0);
    // The search needs the part to be absent from the grid, or it would collide with itself. The
    // first part has no ship to touch and stays where its record puts it.
    if (!listPartsController.empty()) part->SetPosition(Vec3(FindFreePlace(*part), 0));
    // Both lists must have grown before StorePosition, which finds the record by the part's index
    // and writes the place just found into it.
    listEtParts.push_back(record);
    listPartsController.push_back(part);
    StorePosition(part);
    uiShipMaker->RefreshPartsScrollViewItem();
}

void ShipMakerManager::DeletePartsController() {
    // Held in a local because UnSelectParts clears selectParts, and the part is still needed
    // below.
    const Ref<PartsController> part = selectParts;
    if (!part) return;
    moveAndSelect->ForcedUnSelectParts();
    // The record goes first: RecordOf looks up the part's index, which is lost once the part has
    // left its own list.
    listEtParts.Remove(RecordOf(part));
    listPartsController.Remove(part);
    part->object->DestroyNow();
    ReSetPartsControllerBatch();
    uiShipMaker->RefreshPartsScrollViewItem();
}

void ShipMakerManager::DestroyAllParts() {
    moveAndSelect->ForcedUnSelectParts();
    uiShipMaker->transformShip->DestroyChildrenNow();
    listPartsController.clear();
    listEtParts.clear();
    // New parts start with their intact pictures, so the flag has to fall back with the old ones.
    bshowbroken = false;
    rect2dIcon->Parent()->SetActive(false);
    ReSetPartsControllerBatch();
}

Ref<PartsController> ShipMakerManager::ChangePartsLevel(Ref<PartsController> part, int level) {
    const Shared<EtParts> record = RecordOf(part);
    const int paint = uiShipMaker->uiColorArea->nSelectIdLutItem;
    // Both levels must match to keep the object. A part that wears the looks of another level is
    // rebuilt even if its record already has the wanted one.
    if (level == part->costumeLevel && level == record->level) {
        part->m_partsmoveandreoder->ChangePainting(paint, 0);
        return part;
    }
    // Works on a copy, so that a level without a prefab or row leaves the record and the old part
    // as they were. The new part gets the old id, and the cells already written in the grid still
    // name it.
    EtParts changed = *record;
    changed.level = level;
    const Ref<PartsController> rebuilt = CreatePartsController(changed, part->dataParts->id_parts);
    if (!rebuilt) return part;
    // The record object stays and the new part takes the old one's index, which keeps the two
    // lists in step.
    record->level = level;
    *std::ranges::find(listPartsController, part) = rebuilt;
    if (selectParts == part) {
        selectParts = rebuilt;
        uiSideInfo->partsController = rebuilt;
        // Must come before the old object is destroyed, since the selection is taken over from its
        // component.
        moveAndSelect->HandOverSelection(*part->m_partsmoveandreoder, *rebuilt->m_partsmoveandreoder);
    }
    part->object->DestroyNow();
    if (bshowbroken) rebuilt->m_partsmoveandreoder->DestroyObjectImage();
    rebuilt->m_partsmoveandreoder->ChangePainting(paint, 0);
    return rebuilt;
}

void ShipMakerManager::SelectParts(Ref<PartsController> part, bool) {
    if (part == selectParts) return;
    selectParts = part;
    ShowSelectPartsInfoAndMenu();
}

void ShipMakerManager::UnSelectParts() {
    selectParts = nullptr;
    HideSelectPartsInfoAndMenu();
}

void ShipMakerManager::ShowSelectPartsInfoAndMenu() {
    uiSideInfo->SetParts(selectParts);
    uiSideInfo->ShowSideInfo();
}

void ShipMakerManager::HideSelectPartsInfoAndMenu() { uiSideInfo->HideSideInfo(); }

void ShipMakerManager::StartDragParts() {
    if (selectParts) selectParts->m_partsmoveandreoder->ShowGrid();
    ShowPartsRedGrid();
}

void ShipMakerManager::EndDragParts() {
    HidePartsRedGrid();
    if (!selectParts) return;
    StorePosition(selectParts);
    // A part that lies on another keeps its red cells, since it is going to jump back.
    if (CheckRedesignOK()) selectParts->m_partsmoveandreoder->HideGrid();
}

void ShipMakerManager::StorePosition(Ref<PartsController> part) {
    // The place comes from the part's dataParts. Rewriting the whole grid afterwards also clears
    // the cells that the part has left.
    const Shared<EtParts> record = RecordOf(part);
    record->x = part->dataParts->x;
    record->y = part->dataParts->y;
    ReSetPartsControllerBatch();
}

void ShipMakerManager::ShowPartsRedGrid() {
    for (const Ref<PartsController>& part : listPartsController) part->m_partsmoveandreoder->ShowRedGrid();
}

void ShipMakerManager::HidePartsRedGrid() {
    for (const Ref<PartsController>& part : listPartsController) part->m_partsmoveandreoder->HideRedGrid();
}

// Turns nothing itself. It copies the flip that the part already has into the record, and
// RotateParts does the same for the rotation.
void ShipMakerManager::FlipParts() {
    if (selectParts) RecordOf(selectParts)->is_flip = selectParts->bDecoFlip;
}

void ShipMakerManager::RotateParts() {
    if (selectParts) RecordOf(selectParts)->rotate = selectParts->decoRotate;
}

bool ShipMakerManager::CheckRedesignOK() const {
    return std::ranges::none_of(listPartsController, [](const Ref<PartsController>& part) {
        return part->m_partsmoveandreoder->eBatchState == EPartsBatchState::contain;
    });
}

// Only the selected part can lie on another, and it jumps back when it is let go.
void ShipMakerManager::PutBackOverlappingPart() {
    if (!CheckRedesignOK()) moveAndSelect->ForcedUnSelectParts();
}

void ShipMakerManager::ResetGridAndCamera() {
    std::ranges::fill(arrBatchPartsGrid, 0);
    Camera::Main()->object->SetPosition(kStartCameraPosition);
    Camera::Main()->size = kStartCameraSize;
}

Routine ShipMakerManager::FocusCamera(Ref<PartsController> part) {
    const Ref<Camera> camera = Camera::Main();
    // The way is cut into equal steps. If a step lasted 0.02 seconds, 0.3 seconds would give 15,
    // and going from size 30 to 11.25 would take off 1.25 each time.
    const float steps = focusTime / FixedStep::kLength;
    const float distance = glm::length(Vec2(part->object->Position() - camera->object->Position()));
    const float sizeChange = kNormalCameraSize - camera->size;
    for (float elapsed = 0; elapsed <= focusTime; elapsed += FixedStep::kLength) {
        co_await FixedStep{};
        // The part can be destroyed while the routine waits, for example when ChangePartsLevel
        // rebuilds it.
        if (!part) co_return;
        // Once within 0.1 of the normal size the camera takes it exactly, so rounding or an extra
        // pass can't carry it beyond.
        const bool arrived = std::abs(kNormalCameraSize - camera->size) <= kFocusSizeTolerance;
        camera->size = arrived ? kNormalCameraSize : camera->size + sizeChange / steps;
        // Read anew in each step, so the camera follows a part that moves meanwhile, though the
        // speed stays as set at the start.
        const Vec3 goal(Vec2(part->object->Position()), kFocusCameraDepth);
        camera->object->SetPosition(MoveTowards(camera->object->Position(), goal, distance / steps));
    }
}
