/*
 * Draws the frame around the selected part and the blocks beside it: name and slots on the left,
 * hit points, power and the values of its type on the right. SetParts takes a part and fills
 * everything, HideSideInfo lets go of it and fades out. In between, OnLateFrame keeps the frame on
 * the part while the camera or the part moves, and RefreshDurability and SetRightInfo can be
 * called again to renew the numbers. partsController is the state they share; while it is null
 * these methods return early. A new name shows at once and is taken back if the server refuses it.
 */
#include "partsui/UIPartsSideInfo.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/FadingGroup.h"
#include "partsui/PartFacts.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/ChangesAhead.h"
#include "ship/HomeZoom.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"

template struct Registered<UIPartsSideInfo>;

namespace {

// Names shown before the server has answered, by the number of the part.
ChangesAhead namesAhead;

constexpr int kLongestPartName = 16;
constexpr int kCentreLevelForSlots = 6;  // Slots show from here on, even before their menu has been unlocked.
constexpr Vec2 kPowerRowLow{62.9f, -8.4f}, kPowerRowHigh{62.9f, 16.7f};
// The weapon icons move further down when a progress bar takes the space above them.
constexpr float kIconsBelowRow = -50, kIconsBelowBar = -84;
constexpr float kHarvestBarWidth = 99, kSkillBarWidth = 119, kSideBarHeight = 14;
constexpr float kHoldListWidth = 372;  // with its margins; the formation editor's list is as wide
constexpr float kSideBlockGap = 52;    // between the part and each block
constexpr float kLeftBlockWidth = 264, kRightBlockWidth = 176, kRightBlockX = 77;
// From the part's edge to the middle of a block that stands above it, or below it and its move pad.
constexpr float kSideBlockAbove = 117, kSideBlockBelow = 179;

// A tap on the icon tells what it stands for.
void ShowExplainedIcon(const Ref<Button>& button, const Sprite* sprite) {
    button->object->SetActive(sprite != nullptr);
    button->object->Get<Image>()->sprite = sprite;
    Utills::AddButtonEvent(
        button, [sprite] { PopupManager::instance()->OpenBubblePop(sprite, Vec3(Input::PointerPosition(), 0)); });
}

// The kind must allow slots, and then either sign is enough. With the menu still locked, a command
// centre at level 5 gives no block and one at level 6 does. The centre is that of the part's own
// ship.
bool HasEquipmentBlock(const PartsController& part) {
    if (!PublicFunc::CheckAblePartsEquipSlot(part.kind_parts)) return false;
    const Shared<NxHomeData> home = GameManager::instance()->home;
    const Shared<Parts> centre = part.thisShip ? part.thisShip->GetCCparts() : nullptr;
    return (home && home->is_menu_equip != 0) || (centre && centre->level >= kCentreLevelForSlots);
}

// How far a block with its left edge at `x` moves to bring that edge between `min` and `max`. Where that would cover
// the part in `frame`, it also goes above the part, or below it near the top of the screen.
Vec2 SideBlockShift(float x, float min, float max, const Rect& frame, float screenHeight) {
    // Written with min and max because std::clamp is undefined when its lower bound exceeds the
    // upper one, which a narrow screen can bring about. Here the lower bound wins.
    const float shift = std::max(min, std::min(x, max)) - x;
    // The gap of 52 between part and block absorbs a smaller shift. With a lower bound of 372, an
    // edge at 340 moves by 32 and stays level; one at 300 moves by 72 and must also leave the
    // height of the part.
    if (std::abs(shift) < kSideBlockGap) return {shift, 0};
    const float half = frame.size.y / 2;
    // With half a height of 100 on a screen 720 high, a part at 300 reaches 300 + 100 + 234 = 634,
    // so the block goes up by 217. At 450 the sum is 784, and it goes down by 279.
    const bool fitsAbove = frame.at.y + half + 2 * kSideBlockAbove <= screenHeight;
    return {shift, fitsAbove ? half + kSideBlockAbove : -half - kSideBlockBelow};
}

// The blocks stand at the sides of the part. In the hold they keep to the space that its lists leave free.
void PlaceSideBlocks(Rect& left, Rect& right, const Rect& frame, const Rect& screen) {
    // Both start anew from their usual places, since this runs every frame and the shifts below
    // are added on top.
    left.at = {-kSideBlockGap, 0};
    right.at = {kRightBlockX, 0};
    const Ref<PartsManager> ships = PartsManager::instance();
    const float reach = frame.size.x / 2 + kSideBlockGap;
    // On a high screen a wide part would push its slots over the edge.
    if (ships->bEquipMode) left.at.x += std::clamp(kLeftBlockWidth + reach - frame.at.x, 0.0f, kSideBlockGap);
    if (!ships->bCargoMode || ships->bEquipMode) return;
    // The furthest that the left edge of the right block may go. On a screen 1920 wide that is
    // 1744, or 1372 while the list of the formation editor is open.
    const float lastX = screen.Width() - (ships->bEditLayoutMode ? kHoldListWidth : 0) - kRightBlockWidth;
    // Each block leaves room for the other: the left one stops a block's width short of lastX, and
    // the right one starts a block's width after the list. Pushed to the same side, they stand
    // next to each other.
    left.at += SideBlockShift(frame.at.x - reach - left.size.x, kHoldListWidth, lastX - kLeftBlockWidth, frame,
                              screen.Height());
    right.at += SideBlockShift(frame.at.x + reach, kHoldListWidth + kLeftBlockWidth, lastX, frame, screen.Height());
}

// Both corners go through ToScreen, so the size comes out in screen units too and areas from
// different canvases can be compared.
Area AreaOnScreen(const Rect& rect) {
    const Area own = rect.Own();
    const Vec2 low = rect.ToScreen(own.low);
    return {low, rect.ToScreen(own.High()) - low};
}

}  // namespace

void UIPartsSideInfo::Init() {
    Utills::AddButtonEvent(btnMask, [this] { HideMaskImage(); });
    Utills::AddButtonEvent(btnAllUnEquip, [this] { OnAllEquipOff(); });
    inputPartsName->limit = kLongestPartName;
    inputPartsName->validate = std::bind_front(&UIPartsSideInfo::ValidateInput, this);
    inputPartsName->onChange = std::bind_front(&UIPartsSideInfo::CheckTextSize, this);
    inputPartsName->onEnd = std::bind_front(&UIPartsSideInfo::TextMeshUpdated, this);
    group->SetAlpha(0);
}

// Callers may pass the same part again and again; only a new part or `forced` rebuilds the panel.
// Null changes nothing, hiding is left to HideSideInfo.
void UIPartsSideInfo::SetParts(Ref<PartsController> parts, bool forced) {
    if (!parts || (parts == partsController && !forced)) return;
    const Ref<PartsManager> ships = PartsManager::instance();
    nSelectBtn = 0;
    objSlots->SetActive(HasEquipmentBlock(*parts));
    HideMaskImage();
    // Set before the calls below, because RefreshDurability, SizeFrame and SetRightInfo read the
    // member and not the argument.
    partsController = parts;

    // A part from the shop that is still being placed shows only the two buttons to confirm or
    // cancel, without the side blocks.
    const bool placing = parts == ships->tempShopPartscontroller;
    rectOK->object->SetActive(placing);
    rectCancel->object->SetActive(placing);
    rectLeft->object->SetActive(!placing);
    rectRight->object->SetActive(!placing && !ships->legendShip && !ships->bEquipMode);

    SetPartsName(*parts);
    ShowSlots();
    RefreshDurability();
    txtPower->text = Concat(parts->generalLutParts->population_parts);
    SizeFrame();
    // A hide that is still waiting would otherwise switch the panel off shortly after it has been
    // shown again.
    StopRoutine(&UIPartsSideInfo::CoHide);
    object->SetActive(true);
    group->FadeTo(1, GameManager::instance()->m_fuispeed);
    SetEquipMode(ships->bEquipMode);
    SetRightInfo();
}

void UIPartsSideInfo::HideSideInfo() {
    // Cleared at once, not after the fade: OnLateFrame stops following the part, and selecting the
    // same part again gets past the early return in SetParts.
    partsController = nullptr;
    group->FadeTo(0, GameManager::instance()->m_fuispeed);
    StopRoutine(&UIPartsSideInfo::CoHide);
    if (Shown()) StartRoutine(&UIPartsSideInfo::CoHide);
    else object->SetActive(false);
}

Routine UIPartsSideInfo::CoHide() {
    // Waits as long as the fade takes, so that the panel does not vanish halfway through it.
    co_await Seconds{GameManager::instance()->m_fuispeed};
    object->SetActive(false);
}

void UIPartsSideInfo::RefreshDurability() {
    if (!partsController) return;
    // The cast keeps the division from being one of whole numbers, which would give 0 for a
    // damaged part. Half the full durability fills half the bar and reads 50%.
    imgProgress->fill =
        Clamp01(static_cast<float>(partsController->dataParts->durability) / PartFacts::kFullDurability);
    txtPercentage->text = Concat(RoundToInt(imgProgress->fill * 100), "%");
}

void UIPartsSideInfo::SetEquipMode(bool equip) {
    // Each layout array holds two values: first the one for equipment mode, then the usual one.
    const size_t mode = equip ? 0 : 1;
    btnAllUnEquip->object->SetActive(equip);
    leftRect->at.y = leftrectposy[mode];
    leftRect->size.y = leftrectsizey[mode];
    leftLine->at.y = leftlineposy[mode];
    leftLine->size.y = leftlinesizey[mode];
    rectLeft->size.y = rectHeignt[mode];
    rectEquipbox->at.y = equipBoxposy[mode];
    inputRect->at.y = rectPartsNameLv->at.y = partsNameposy[mode];
}

void UIPartsSideInfo::SetPartsBuyButtonEnable(bool enable) {
    btnOk->interactable = enable;
    SetGrey(*btnOk->object, !enable);
}

// Tells whether something shown for another part, in `shown`, would collide with the move handle
// or the side blocks of the selected one. False when nothing is selected, and for the selected
// part itself.
bool UIPartsSideInfo::Crowds(const PartsController& part, const Rect& shown) const {
    constexpr float kClearance = 12;
    if (!partsController || partsController == &part) return false;
    Area wanted = AreaOnScreen(shown);
    const Vec2 around = Vec2(kClearance) * Canvas::Of(*object)->ScaleFactor();
    // The area grows on each side. At a canvas scale of 2 the clearance is 24, so a width of 100
    // becomes 148.
    wanted = {wanted.low - around, wanted.size + 2.0f * around};
    const Camera& camera = *Camera::Main();
    const PartsJoyStick& handle = *GameManager::instance()->partsjoystick;
    // The point of the area closest to the handle; if the handle's middle lies inside the area, it
    // is that middle itself.
    const Vec2 nearest = glm::clamp(camera.ToScreen(handle.object->Position()), wanted.low, wanted.High());
    if (handle.IsUnder(camera.ToWorld(nearest))) return true;
    for (const Ref<Rect>& block : {rectLeft, rectRight})
        for (const Ref<Object>& row : block->object->Children()) {
            // Tested row by row, since a block may have hidden rows that cover nothing. Areas that
            // merely touch have an overlap of zero in one direction and do not count.
            const Vec2 covered = AreaOnScreen(*row->rect).Clipped(wanted).size;
            if (row->Shown() && covered.x > 0 && covered.y > 0) return true;
        }
    return false;
}

// Hides the rows that depend on the type first and then lets the type show its own, so nothing
// remains from the part before. It can be repeated for the same part to renew the values.
void UIPartsSideInfo::SetRightInfo() {
    if (!partsController) return;
    PartsController& part = *partsController;
    txthp->text = Utills::GetComma1000(part.GetHP());
    imgProgress->colour = colsp;
    txtProgress2->text = "";
    rectPower->at = kPowerRowLow;
    for (const Ref<Object>& row : {dpsp->object->Parent(), imgProducticon->object->Parent()}) row->SetActive(false);
    for (Object* row : {rectProgress2->object, imgSkill->object, iconMissileType->object, iconDamageType->object})
        row->SetActive(false);

    switch (part.parts_type) {
        case EPartsType::attack:
            ShowValueRow("D.P.S", PublicFunc::instance()->GetDPS(part), coldps);
            if (const auto missile = part.GetLUTMissile()) ShowWeaponIcons(missile->kind_missile, missile->type);
            break;
        case EPartsType::defence: ShowValueRow("S.P", part.GetSP(), colsp); break;
        case EPartsType::product_resource: ShowHarvest(); break;
        case EPartsType::skill: ShowSkillCharges(); break;
        default: break;
    }
    // Has to follow the switch, which decides whether the progress bar is shown.
    iconMissileType->object->Parent()->rect->at.y = rectProgress2->object->Active() ? kIconsBelowBar : kIconsBelowRow;
}

void UIPartsSideInfo::ShowValueRow(const char* caption, int value, Colour colour) {
    dpsp->object->Parent()->SetActive(true);
    txtdpsp->text = caption;
    txtdpspval->text = Utills::GetComma1000(value);
    dpsp->colour = txtdpsp->colour = txtdpspval->colour = colour;
}

void UIPartsSideInfo::ShowWeaponIcons(int kind_missile, int damageType) {
    ShowExplainedIcon(iconMissileType, ResManager::instance()->GetMissileTypeIcon(kind_missile));
    ShowExplainedIcon(iconDamageType, ResManager::instance()->GetDamageTypeIcon(damageType));
}

void UIPartsSideInfo::ShowProgressRow(float width, float fill, Colour colour, const std::string& text) {
    // The power row moves up to make room for the bar; SetRightInfo puts it back down before each
    // refresh.
    rectPower->at = kPowerRowHigh;
    rectProgress2->object->SetActive(true);
    rectProgress2->size = {width, kSideBarHeight};
    imgProgress2->fill = Clamp01(fill);
    imgProgress2->colour = txtProgress2->colour = colour;
    txtProgress2->text = text;
}

void UIPartsSideInfo::ShowHarvest() {
    const bool food = partsController->kind_parts == PD_food;
    float rate = 0;
    // Fills `rate` as well, so it has to run before the bar is drawn.
    const int amount = partsController->GetHarvestAmount(rate);
    ShowProgressRow(kHarvestBarWidth, rate, food ? colfood : coliron, Utills::GetComma1000(amount));
    imgProducticon->object->Parent()->SetActive(true);
    imgProducticon->sprite = ResManager::instance()->GetResIcon(food ? EResType::food : EResType::iron);
}

void UIPartsSideInfo::ShowSkillCharges() {
    PartsController& part = *partsController;
    if (part.kind_parts == SKILL_nuclear)
        if (const auto missile = part.GetLUTMissile())
            ShowWeaponIcons(part.generalLutParts->missile_kind, missile->type);
    // A part in its first construction is at level 0; it is shown with the values of level 1.
    const auto row = WWWServer::instance()->GetLUTSkillParts(part.kind_parts, std::max(part.dataParts->level, 1));
    if (!row) return;
    ShowExplainedIcon(imgSkill, ResManager::instance()->GetSmallSkillIcon(part.kind_parts));
    const int64_t left = part.dataParts->GetSkillChargeRemainTime();
    // The time for charging from empty. With 3 charges of 600 seconds that is 1800, and with 450
    // seconds left the bar stands at 1 - 450 / 1800 = 0.75. A total of zero shows a full bar and
    // avoids dividing by it.
    const float total = static_cast<float>(row->skill_charge_num) * static_cast<float>(row->skill_charge_time);
    const int charged = PartFacts::SkillCharges(row->skill_charge_num, row->skill_charge_time, left);
    ShowProgressRow(kSkillBarWidth, total > 0 ? 1 - static_cast<float>(left) / total : 1, colsckil,
                    Format("{0}/{1}", charged, row->skill_charge_num));
    // ShowProgressRow has just given the text the colour of the bar, so the white must come after
    // it.
    txtProgress2->colour = PublicVar::colorDefaultWhite;
}

void UIPartsSideInfo::SizeFrame() {
    rectTransform->size = Vec2(partsController->partsSizeX, partsController->partsSizeY) * CellOnCanvas();
    // The two buttons stand evenly about the middle. With a width of 300 and distanceBtns at 100
    // they sit at 100 and -100. On a frame narrower than distanceBtns they would change sides.
    const float half = (rectTransform->size.x - distanceBtns) / 2;
    rectOK->at = {half, distanceRectY};
    rectCancel->at = {-half, distanceRectY};
}

void UIPartsSideInfo::OnLateFrame() {
    if (!partsController) return;
    // The size is worked out again each frame, because a cell's size on the canvas changes with
    // the zoom.
    SizeFrame();
    const Vec3 middle = partsController->object->Position() + partsController->GetOddOffset();
    // The camera answers in screen units; dividing by the scale of the canvas turns them into
    // those of the layout.
    rectTransform->at = Camera::Main()->ToScreen({middle.x, middle.y, 0}) / Canvas::Of(*object)->ScaleFactor();
    // Comes last, as it reads the position and size of the frame set just above.
    PlaceSideBlocks(*rectLeft, *rectRight, *rectTransform, *object->rect);
}

void UIPartsSideInfo::SetPartsName(const PartsController& parts) {
    const GeneralLUTParts& row = *parts.generalLutParts;
    // The player's own parts get a field to type in, those of another ship a plain label.
    const bool own = !PartsManager::instance()->legendShip;
    inputRect->object->SetActive(own);
    rectPartsNameLv->object->SetActive(!own);
    txtPartsLv->text = txtPartsLv2->text = Format("{0} {1}", Localized("STRKEY#LEVEL"), row.level);
    placeholderPartsName->text = Localized(row.name);
    txtPartsName->text = ResManager::instance()->GetPartsName(*parts.dataParts, row);
    const std::string& given = parts.dataParts->parts_name;  // The field takes it as typed, not escaped.
    inputPartsName->Set(given.empty() ? Localized(row.name) : given, false);
}

char32_t UIPartsSideInfo::ValidateInput(const std::string&, int charIndex, char32_t addedChar) {
    // Indices start at 0, so 16 is the seventeenth character. This only brings up the notice; the
    // character is handed back unchanged.
    if (charIndex >= kLongestPartName) {
        // The second line of the rules for names tells their length.
        const std::string rules = Format(Localized("STRKEY#CANTSPICALCHAR"), kLongestPartName);
        // If a translation has no line break, find gives npos, adding 1 wraps to 0, and the whole
        // text is shown.
        PopupManager::instance()->OpenNoticePopup(rules.substr(rules.find('\n') + 1), false, {}, true);
    }
    return addedChar;
}

void UIPartsSideInfo::CheckTextSize(const std::string& text) {
    std::string name = text;
    // Going byte by byte does not harm UTF-8 text, as these three values never occur inside a
    // longer character. "My Ship" becomes "MyShip".
    std::erase_if(name, [](char letter) { return letter == ' ' || letter == '\r' || letter == '\n'; });
    if (name != text) inputPartsName->Set(name, false);
}

void UIPartsSideInfo::TextMeshUpdated(const std::string& text) {
    if (!partsController) return;
    const Shared<Parts> data = partsController->dataParts;
    // Makes an action that gives the part a certain name. It holds the record, so the right part
    // is renamed even after the selection has changed, and it redraws only if the panel still
    // exists.
    const auto rename = [data, self = Ref(this)](const std::string& name) {
        return [data, self, name] {
            data->parts_name = name;
            if (self) self->ShowNewName();
        };
    };
    // Must come before the new name is applied: the action for a refusal is made from
    // data->parts_name, which at this point is still the old name.
    const ChangesAhead::Answers answers = namesAhead.Note(data->id_parts, rename(text), rename(data->parts_name));
    rename(text)();
    WWWServer::instance()->DoChangePartsName(
        data->id_parts, text, [answers](BaseOutput&) { answers.accepted(); },
        [answers](const DefaultMsg&) { answers.refused(); });
}

void UIPartsSideInfo::ShowNewName() {
    // An answer may arrive late, so this redraws whatever part is selected now, or none.
    if (partsController) SetPartsName(*partsController);
    const Ref<GameManager> game = GameManager::instance();
    if (game->IsOpen(game->uiEquip)) game->uiEquip->RefreshSelectedCell();
}
