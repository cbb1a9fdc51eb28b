/*
 * Binds a panel to one part, shows its figures and passes changes from the slider, the buttons and
 * the keys on to the ship manager. Init must run first, as it fetches the manager and connects the
 * controls; SetParts then loads a part, and ShowSideInfo makes the panel visible. From there
 * OnLateFrame fades it, keeps it beside the part and reads the keys. A change of level can put
 * another part object in place of the bound one, so partsController is replaced with what the
 * manager returns.
 */
#include "tools/editor/UIShipMakeSideInfo.h"

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerSelectEquip.h"

template struct Registered<UIShipMakeSideInfo>;

namespace {

constexpr float kSideFadeSeconds = 0.2f, kUnitsPerCell = 32, kSideGap = 20;
constexpr float kToolPanelHeight = 146;  // The panel of tools lies over the top of the screen.
const std::pair<const char*, Vec2> kArrowSteps[] = {
    {"Up", {0, 1}}, {"Down", {0, -1}}, {"Right", {1, 0}}, {"Left", {-1, 0}}};

}  // namespace

void UIShipMakeSideInfo::Init() {
    mgr = ShipMakerManager::instance();
    Utills::AddButtonEvent(rectCancel, [this] { mgr->DeletePartsController(); });
    Utills::AddButtonEvent(btnFlip, [this] { FlipX(); });
    Utills::AddButtonEvent(btnRotateR, [this] { RotateR(); });
    Utills::AddButtonEvent(btnRotateL, [this] { RotateL(); });
    sliderLv->onChange = [this](float value) { ChangeValue(value); };
}

// Switches on the object that OnLateFrame switches off at the end of a fade-out. The opacity then
// rises from where it stands, so a panel that is still fading out turns back without a jump.
void UIShipMakeSideInfo::ShowSideInfo() {
    sliderLv->object->SetActive(!mgr->uiShipMaker->bShowMode);
    rectCancel->object->SetActive(!mgr->uiShipMaker->bShowMode);
    object->SetActive(true);
    CrossFadeAlpha(true);
}

void UIShipMakeSideInfo::SetParts(Ref<PartsController> part) {
    partsController = part;
    // A 1 typed for the former part must not add ten to a digit typed for this one.
    partskeyLevel = 0;
    const bool decoration = part->parts_type == EPartsType::deco || part->parts_type == EPartsType::deco2;
    // Decorations and monster heads can be turned, as long as their kind lies below FirstColony;
    // for other parts the three buttons are hidden.
    const bool turns = (decoration || kMonsterHeads.Has(part->kind_parts)) && part->kind_parts < FirstColony;
    for (const Ref<Button>& button : {btnFlip, btnRotateR, btnRotateL}) button->object->SetActive(turns);
    // Silently: a part above its limit keeps its level until somebody changes it.
    sliderLv->high = static_cast<float>(GetPartsMaxLevelWithCC(*part));
    sliderLv->Set(static_cast<float>(part->generalLutParts->level), false);
    uiShipMakerSelectEquip->SetPartsEquip(mgr->RecordOf(part));
    ShowFigures();
    ReDrawRect(0);
}

void UIShipMakeSideInfo::ShowFigures() {
    const GeneralLUTParts& row = *partsController->generalLutParts;
    txtLv->text = Concat("Lv. ", row.level, "\n", Localized(row.name));
    txtInfo->text = Format("HP:{0}\nSP:{1}\nDPS:{2}\nPOPULATION{3}", row.hp, row.shield_point,
                           PublicFunc::instance()->GetDPS(row, 0, 0), row.population_parts);
}

// Climbs from level 1 until the next level has no row or asks for a higher command centre. With a
// centre of level 3 and limits of 2, 3 and 4 for the levels 2, 3 and 4, it passes 2 and 3, stops
// at 4 and returns 3.
int UIShipMakeSideInfo::GetPartsMaxLevelWithCC(const PartsController& part) const {
    const int kind = part.dataParts->kind_parts;
    if (kind == POWER_system) return 1;
    // 0 stands for no limit. The command centre itself gets it, since its level can't depend on
    // itself.
    const int centre = mgr->bIgnoreCCparts || part.parts_type == EPartsType::comandcenter ? 0 : mgr->GetCCLevel();
    int level = 1;  // A part that is on the grid has at least this one.
    while (const Shared<GeneralLUTParts> next = WWWServer::instance()->GetGeneralParts(kind, level + 1)) {
        if (centre > 0 && next->cc_level_limit > centre) break;
        ++level;
    }
    return level;
}

void UIShipMakeSideInfo::ChangeValue(float value) {
    if (!partsController) return;
    // The returned part has to be kept: ShowFigures and the next frames read partsController, and
    // the former object may have been replaced.
    partsController = mgr->ChangePartsLevel(partsController, RoundToInt(value));
    ShowFigures();
    mgr->uiShipMaker->RefreshPartsScrollViewItem();
}

// Sets how far the two blocks stand from the part, in the panel's own units. A part 3 cells wide
// counts as 1 + 1 + 1 = 3 cells, so with no extra distance x is 1 + 96 + 20 = 117.
void UIShipMakeSideInfo::ReDrawRect(float diff) {
    const int cells = partsController->partsSizeX / 2 + 1 + partsController->partsSizeX % 2;
    const float x = std::max(diff, 1.0f) + static_cast<float>(cells) * kUnitsPerCell + kSideGap;
    // Half of both heights puts the upper block right on top of the lower one. With heights of 100
    // and 60 its centre is at 80, its lower edge at 30, and that is the upper edge of the other.
    rectRight->at = {x, (rectRight->Height() + rectLeft->Height()) / 2};
    rectLeft->at = {x + rectLeft->Width(), 0};
}

void UIShipMakeSideInfo::FlipX() {
    partsController->bDecoFlip = !partsController->bDecoFlip;
    UIShipMaker::FlipX(*partsController);
    UIShipMaker::RotateParts(*partsController);
    mgr->FlipParts();
}

void UIShipMakeSideInfo::Rotate(int quarters) {
    // The 4 keeps the remainder from going negative: from 0 a turn to the left gives (0 - 1 + 4) %
    // 4 = 3.
    partsController->decoRotate = (partsController->decoRotate + quarters + 4) % 4;
    // FlipX comes first because it sets the turn to which RotateParts adds; otherwise the new
    // quarters would come on top of the old ones.
    UIShipMaker::FlipX(*partsController);
    UIShipMaker::RotateParts(*partsController);
    mgr->RotateParts();
}

void UIShipMakeSideInfo::OnLateFrame() {
    group->alpha = MoveTowards(group->alpha, bShown ? 1 : 0, Clock::Delta() / kSideFadeSeconds);
    // Tested before the part, so that a panel whose part is gone still fades out and switches
    // itself off.
    if (!bShown && group->alpha == 0) return object->SetActive(false);
    if (!partsController) return;
    FollowPart();
    if (bShown && !mgr->uiShipMaker->bShowMode && UIShipMaker::AreShortcutsOn()) ReadKeys();
}

void UIShipMakeSideInfo::FollowPart() {
    const float zoom = mgr->moveAndSelect->cameraScale, scale = Clamp(zoom, minUizoom, maxUizoom);
    // Beyond maxUizoom the panel stops growing but the ship doesn't, so the distance has to grow
    // instead. At a zoom of 2 with a maximum of 1 that is 2 * 2 * 32 = 128.
    if (zoom != scale) ReDrawRect(zoom > maxUizoom ? zoom * (zoom - maxUizoom + 1) * kUnitsPerCell : 0);
    object->SetLocalScale(scale);
    Rect& rect = *object->rect;
    const Vec2 share = Camera::Main()->ToScreen(partsController->object->Position()) / App::WindowSize();
    rect.anchorMin = rect.anchorMax = share;

    // It stays on the screen as a whole; without room to the right of the part it goes to its left.
    const Vec2 screen = object->Parent()->rect->RealSize(), place = share * screen;
    const float left = rectRight->at.x * scale, right = rectLeft->at.x * scale;
    const float below = rectLeft->Height() / 2 * scale, above = below + rectRight->Height() * scale;
    // Shifting by both distances mirrors the panel. With 117 and 317 and a part at 900 on a screen
    // 1000 wide, 900 + 317 is too far, so x becomes 466 and the panel covers 583 to 783, again 117
    // from the part.
    const float x = place.x + right > screen.x ? place.x - left - right : place.x;
    // The clamp works in screen coordinates, but the anchor already stands on the part, so the
    // part's place is taken off at the end.
    rect.at =
        Vec2(Clamp(x, -left, screen.x - right), Clamp(place.y, below, screen.y - kToolPanelHeight - above)) - place;
}

void UIShipMakeSideInfo::ReadKeys() {
    if (Input::KeyPressed("Delete")) return mgr->DeletePartsController();
    for (const auto& [key, step] : kArrowSteps)
        if (Input::KeyPressed(key)) return MoveBy(step);
    for (int digit = 0; digit <= 9; ++digit) {
        if (!Input::KeyPressed(Concat(digit))) continue;
        // The limit is worked out again for each digit, because the level of the command centre
        // enters into it.
        sliderLv->high = static_cast<float>(GetPartsMaxLevelWithCC(*partsController));
        // Set silently, as onChange would call ChangeValue and the level would be changed twice.
        sliderLv->Set(static_cast<float>(LevelOfDigit(digit)), false);
        return ChangeValue(sliderLv->value);
    }
}

// Each digit holds at once, and 0 stands for 10. After a 1 the next digit counts ten more: "1 5" is 15, "1 0" is 20.
int UIShipMakeSideInfo::LevelOfDigit(int digit) {
    // Read before it is overwritten. A second digit leaves 0 behind, so typing 1 three times gives
    // 1, 11 and 1 again.
    const int before = partskeyLevel;
    partskeyLevel = before == 0 && digit <= 2 ? digit : 0;
    return (digit == 0 ? 10 : digit) + (before == 1 ? 10 : 0);
}

// Plays a whole drag in one call, from StartMove to EndDragParts. The grip is taken at the part's
// own place, so the target lies exactly one step away, and the end is the same as in
// ReleaseArmedPart.
void UIShipMakeSideInfo::MoveBy(Vec2 step) {
    PartsMoveAndReOder& mover = *partsController->m_partsmoveandreoder;
    const Vec3 place = partsController->object->Position();
    mover.StartMove(place);
    mover.SetDiffMouserAndGameObject(place);  // The last drag's grip must not shift the step.
    mover.MoveTheEtObject(place + Vec3(step, 0));
    mgr->ShowUI();
    mgr->EndDragParts();
}
