/*
 * Shows what a part gains from its next level, what that costs and whether it can be started now.
 * SetUpgradePanel stores the part, derives the rows of the present, next and last level from it,
 * and then fills costs, statistics and button from these shared rows. The statistics are chosen by
 * the type of the part. The button is decided separately and can be decided again later, but it
 * relies on the level rows being in place. Its handlers pass the upgrade itself on to GameManager.
 */
#include "base/construction/UIUpgradePanel.h"

#include "base/PanelButtons.h"
#include "base/construction/PartOffers.h"
#include "base/construction/PartStatistics.h"
#include "base/construction/SubUIUpgradeItem.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "partsui/SkillPartsDetail.h"
#include "shared/replies/PlayerReplies.h"

// The explicit instantiation has the compiler generate the template's members for this panel here,
// even if nothing else in the file uses them.
template struct Registered<UIUpgradePanel>;

namespace {

constexpr float kUnlockListMargin = 10;

// A part counts as needing repair when it has no whole point of durability left, and also while
// its repair is running or queued.
bool NeedsRepairFirst(const PartsController& part) {
    return part.dataParts->durability < 1 || part.eState == EPartsState::repairing ||
           part.eState == EPartsState::repairingqueue;
}

// The number fills the placeholder of the message; what it means depends on the obstacle, such as
// a level or a command centre level.
std::string ObstacleText(EErrorMessage obstacle, int number) {
    return Format(ResManager::instance()->GetStringErrorMessage(obstacle), number);
}

}  // namespace

UIUpgradePanel::UIUpgradePanel() = default;

// Only the exit is bound once. The upgrade button gets its handler in ShowUpgradeButton, since
// that depends on the state of the part.
void UIUpgradePanel::Init() {
    Utills::AddButtonEvent(m_btn_upgrade_exit, [this] { ClickExitBtn(); });
}

void UIUpgradePanel::ClickExitBtn() { GM()->OnBack(); }

void UIUpgradePanel::SetUpgradePanel(Ref<PartsController> parts) {
    // A missing part or row leaves the panel with what it showed before.
    if (!parts || !parts->generalLutParts) return;
    partsController = parts;
    // Must come first: everything below reads the rows it finds.
    FindLevels();
    m_txt_upgrade_title->text = Format(Localized("STRKEY#UPGRADE#TITLE"), nowLevelInfo->level + 1);
    txtPartsName->text = RESM()->GetPartsName(*parts->dataParts, *nowLevelInfo);
    imgPartsIcon->sprite = RESM()->GetPartsIcon(nowLevelInfo->kind_parts, nowLevelInfo->level);
    imgPartsIcon->SetNativeSize();
    imgNextIcon->sprite = RESM()->GetPartsIcon(nextLevelInfo->kind_parts, nextLevelInfo->level);
    imgNextIcon->SetNativeSize();

    ShowCostsOfLevel(resTextList, {m_img_upgrade_costicon1, m_img_upgrade_costicon2, m_img_upgrade_costicon3},
                     {m_txt_upgrade_cost1, m_txt_upgrade_cost2, m_txt_upgrade_cost3}, *nextLevelInfo);
    m_txt_upgrade_upgradetime->text = Utills::GetTime(nextLevelInfo->upgrade_sec);
    // Without an item set the line gets id 0 and number 0.
    const Shared<LUTBpSet> items = WWWS()->GetLUTBpSet(nextLevelInfo->upgrade_bp_set);
    subUIUpgradeItem->SetItem(items ? items->id_lut_item_1 : 0, items ? items->item_num_1 : 0);
    ShowStatisticsOfType();
    ShowUpgradeButton();
}

// Next and last level fall back to the present row, so the rest of the panel can read all three
// without testing for null.
void UIUpgradePanel::FindLevels() {
    nowLevelInfo = partsController->generalLutParts;
    const int kind = nowLevelInfo->kind_parts;
    nextLevelInfo = WWWS()->GetGeneralParts(kind, nowLevelInfo->level + 1);
    if (!nextLevelInfo) nextLevelInfo = nowLevelInfo;
    lastLevelInfo = nowLevelInfo;
    // Climbs from level 2 until a row is missing or a row needs the highest command centre level,
    // which still counts. If that level is 8 and the row of level 7 is the first to need 8, the
    // last level is 7, even if rows for 8 and 9 exist.
    for (int level = 2; const Shared<GeneralLUTParts> row = WWWS()->GetGeneralParts(kind, level); ++level) {
        lastLevelInfo = row;
        if (row->cc_level_limit == WWWS()->nx_basic->cc_max_level) break;
    }
}

// Built anew on each call, so it carries the rows of the part shown now.
PartStatistics UIUpgradePanel::Statistics() const {
    // The part's own hit point bonuses go into every row that is computed, so the levels are
    // compared on equal terms.
    const auto hpWithEquipment = [part = partsController](const GeneralLUTParts& row) {
        return PublicFunc::instance()->GetHPGeneralParts(row, part->nSteelBulletproofPadAddHp,
                                                         part->fSteelBulletproofPadAddHpPer, 0);
    };
    return {gageObjects, nowLevelInfo, nextLevelInfo, lastLevelInfo, hpWithEquipment};
}

void UIUpgradePanel::ShowStatisticsOfType() {
    // The panel is reused for parts of different types, so everything optional is hidden first and
    // each branch switches on only what its type needs.
    Statistics().HideAll();
    objUpgradeCost->SetActive(true);
    objUnLockList->SetActive(false);
    skillPartsDetail->object->SetActive(false);
    switch (partsController->parts_type) {
        case EPartsType::comandcenter: return SetConmandcenter();
        case EPartsType::product_resource: return SetProductionRes();
        case EPartsType::product_itct: return SetProductionInterceptor();
        case EPartsType::study_itct: return SetStudyInterceptor();
        case EPartsType::hangar_itct: return SetHangarInterceptor();
        case EPartsType::attack: return SetAttack();
        case EPartsType::defence:
        case EPartsType::recovery: return SetDef();
        case EPartsType::skill: return SetSkill();
        default: return SetPowerSystem();  // All other parts have nothing to show but hit points.
    }
}

void UIUpgradePanel::SetConmandcenter() {
    Statistics().ShowCommandCentre();
    // Asks for what the level after the present one opens; an empty result keeps the whole list
    // hidden.
    const PartRows unlocked = PartsUnlockedAt(*WWWS(), nowLevelInfo->level + 1);
    objUnLockList->SetActive(!unlocked.empty());
    txtUnlocksPartsOfShip->text = Localized("STRKEY#UPGRADE#UNLOCKSPARTSOFSHIP");
    CreateUnLockScrollview(m_rect_upgrade_unlockscrollview, unlocked);
}

void UIUpgradePanel::CreateUnLockScrollview(Ref<Rect> parent, const List<Shared<GeneralLUTParts>>& list) {
    // The cells of the previous call go before new ones are added to the same parent.
    parent->object->DestroyChildrenNow();
    parent->at.x = 0;
    // x is the left edge of the next cell and finally the width of the content. Two cells of width
    // 100 stand at 10 and 110, and the content becomes 210 wide.
    float x = kUnlockListMargin;
    for (const Shared<GeneralLUTParts>& row : list) {
        const Ref<ScrollViewItem> cell = Instantiate(objListItem, Ref<Object>(parent->object));
        cell->SetUpgradeItem(row, {});
        cell->GetRect()->at = {x, 0};
        x += cell->GetRect()->Width();
    }
    parent->size.x = x;
}

void UIUpgradePanel::SetProductionRes() { Statistics().ShowProducer("/ " + Localized("STRKEY#HOUR")); }

void UIUpgradePanel::SetProductionInterceptor() { Statistics().ShowCraftFactory("%"); }

void UIUpgradePanel::SetHangarInterceptor() { Statistics().ShowHangar(); }

void UIUpgradePanel::SetPowerSystem() { Statistics().ShowHp(0); }

// Hit points take the first line; the rest is left to skillPartsDetail, which ShowStatisticsOfType
// had hidden. SetSkill works the same way.
void UIUpgradePanel::SetStudyInterceptor() {
    Statistics().ShowHp(0);
    skillPartsDetail->object->SetActive(true);
    skillPartsDetail->SetItctStudyDetail(nowLevelInfo, nextLevelInfo, lastLevelInfo);
}

void UIUpgradePanel::SetSkill() {
    Statistics().ShowHp(0);
    skillPartsDetail->object->SetActive(true);
    skillPartsDetail->SetSkillPartsDetail(nowLevelInfo, nextLevelInfo, lastLevelInfo, false);
}

void UIUpgradePanel::SetAttack() {
    using enum EGageListType;
    const PartStatistics statistics = Statistics();
    // The damage is computed for a row with the bonuses the part has now. The two damage bonuses
    // are added together before they are passed on.
    statistics.ShowNumber(0, DPS, [part = partsController](const GeneralLUTParts& row) {
        return PublicFunc::instance()->GetDPS(row, part->fExplosiveAddDamagePer + part->fPowerSupplyAddDamagePer,
                                              part->fDecreaseMissileDelay);
    });
    statistics.ShowHp(1);
    const Shared<LUTMissile> missile = partsController->GetLUTMissile();
    // A part without a missile row is treated as range type 1.
    const int rangeType = missile ? ToInt(missile->range_type) : 1;
    statistics.ShowWords(4, WordsForNumber(rangeType, DAMAGE_TYPE_NONE, 3, DAMAGE_TYPE_NONE));
    statistics.ShowWords(5, SkillPartsDetail::TargetLine(nowLevelInfo->atk_target));
    statistics.ShowWords(6, SkillPartsDetail::FavouriteLine(nowLevelInfo->atk_first_target));
}

void UIUpgradePanel::SetDef() {
    using enum EGageListType;
    const auto shield = static_cast<int>(partsController->shield_type);
    Statistics().ShowShield(WordsForNumber(shield, SHIELD_TYPE_NONE, 3, SHIELD_TYPE_NONE));
}

// Goes from lasting obstacles to passing ones. Each early return leaves note, handler and button
// in a state that fits together, so a new case should do the same.
void UIUpgradePanel::ShowUpgradeButton() {
    using enum EErrorMessage;
    // This can run before a part has been set.
    if (!partsController) return SetUsable(m_btn_upgrade_upgrade, false);
    const Ref<PartsController> part = partsController;
    const int level = part->dataParts->level;
    // These two cases are settled before CheckUpgrade: a power system has no further level, and
    // the command centre stops at the highest level the server allows.
    if (part->parts_type == EPartsType::power_system) return ShowObstacle(ObstacleText(part_level_max, 1));
    if (part->parts_type == EPartsType::comandcenter && level >= WWWS()->nx_basic->cc_max_level)
        return ShowObstacle(ObstacleText(part_level_max, level));

    // CheckUpgrade writes the amounts through these references; the table at the end uses the one
    // that belongs to the reported error.
    int core = 0, uranium = 0, artefacts = 0, pulseDrives = 0, jets = 0;
    const EErrorMessage err = GM()->CheckUpgrade(part, core, uranium, artefacts, pulseDrives, jets);
    // Damage is mentioned only when nothing else prevents the upgrade; any other error takes
    // precedence.
    if (err == none && NeedsRepairFirst(*part)) return ShowObstacle(Localized("STRKEY#DESTROYED#PARTS"));
    const Ref<Button> button = m_btn_upgrade_upgrade;
    // The handler keeps the verdict of this moment, so the button has to be decided again when the
    // conditions change.
    Utills::AddButtonEvent(button, [this, part, err] { GM()->OnUpgradeParts(part, err); });
    // Replaces the handler above: with all robots busy, the tap asks about their work instead of
    // starting the upgrade.
    if (err == robot_busy) Utills::AddButtonEvent(button, [this] { AskLevelUpConstructShip(); });
    if (err == none || err == robot_busy) {
        m_rect_upgrade_note->object->SetActive(false);
        txtOutOfAction->object->SetActive(true);
        return SetUsable(button, true);
    }

    // CheckUpgrade names a single shortage. If it reports iron while food is short too, say 100 of
    // 300, the common text for resources is shown.
    const bool both = err == need_more_iron && WWWS()->nx_basic->food_num < nextLevelInfo->upgrade_food;
    // The level limit of the next row is put into the message only for need_core_level_build; the
    // others get the present level.
    ShowObstacle(both ? Localized("STRKEY#NEED#MORE#RES")
                      : ObstacleText(err, err == need_core_level_build ? nextLevelInfo->cc_level_limit : level));
    // ShowObstacle has hidden this line and switched the button off, so both may be changed only
    // after it.
    txtUpgradeErrNote->object->SetActive(true);
    txtUpgradeErrNote->text = Localized("STRKEY#UPGARDE#ENABLENOTE");
    if (err == need_more_food || err == need_more_iron)
        return SetUsable(button, true);  // They are offered for uranium.
    const std::tuple<EErrorMessage, EBMPop, int> shortages[] = {{need_more_core, EBMPop::eLessCore, core},
                                                                {need_more_uranium, EBMPop::eLessUra, uranium},
                                                                {need_more_cclass, EBMPop::eLessCClass, artefacts},
                                                                {need_more_pulsed, EBMPop::eLessPD, pulseDrives},
                                                                {need_more_jet, EBMPop::eLessJet, jets}};
    // At most one entry matches. With need_more_core and a core of 50, the button is bound to the
    // eLessCore offer for 50. An error outside the table leaves the button off.
    for (const auto& [message, offer, needed] : shortages)
        if (message == err) BindToOffer(button, offer, needed);
}

// Note and txtOutOfAction exclude each other. The hint below the message is off by default, and
// ShowUpgradeButton turns it on again where it applies.
void UIUpgradePanel::ShowObstacle(const std::string& message) {
    m_rect_upgrade_note->object->SetActive(true);
    txtOutOfAction->object->SetActive(false);
    txtUpgradeErrNote->object->SetActive(false);
    m_txt_upgrade_errmsg->text = message;
    SetUsable(m_btn_upgrade_upgrade, false);
}

void UIUpgradePanel::AskLevelUpConstructShip() {
    if (EventManager::instance()->GetCheckConstructionLvUpEvent()) return;
    // Afterwards the button is decided afresh, because a robot may have become free. IfAlive
    // covers a panel that has gone in the meantime.
    GM()->AskConstructShipWorkDone(IfAlive(this, &UIUpgradePanel::ShowUpgradeButton));
}

void UIUpgradePanel::OpenPopAnimation(Action action) {
    // The callback is stored before the animation starts, so it is in place whenever the opening
    // ends. Closing does the same.
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::upgrade_show});
}

void UIUpgradePanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::upgrade_hide});
}

// Renews the cost texts only; the button is decided by ShowUpgradeButton.
void UIUpgradePanel::RefreshPanel() { resTextList.Refresh(); }
