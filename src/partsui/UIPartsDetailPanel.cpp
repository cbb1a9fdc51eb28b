/*
 * Shows one part in a panel: title, icon, figures, description and equipment. SetDetailPanel
 * stores the part with its present and top level rows, then picks a Set method by parts_type. That
 * method calls ShowSection to choose the visible rows and text block, and fills the rows by index.
 * The rows are shared between the kinds of part, so a method has to list those that it fills.
 * SetItctStrgList is a separate step that lists the craft stored in the hangar.
 */
#include "partsui/UIPartsDetailPanel.h"

#include "base/construction/PartStatistics.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/GageListChildObject.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/PartFacts.h"
#include "partsui/SkillPartsDetail.h"
#include "partsui/equipment/Equipment.h"
#include "shared/CraftFields.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

template struct Registered<UIPartsDetailPanel>;

namespace {

constexpr float kBestLegendBonusPercent = 15;
constexpr float kHangarCellPitch = 160, kHangarListMargin = 10;

template <class Value, class Most>
void ShowStat(const Ref<GageListChildObject>& row, const std::string& text, Value value, Most most,
              EGageListType type) {
    row->SetObject(text, static_cast<float>(value), static_cast<float>(most), type);
}

EGageListType DamageTypeLine(const Shared<LUTMissile>& missile) {
    // Without a missile row the range counts as 1, which gives the line for a single target.
    const float range_type = missile ? missile->range_type : 1;
    if (range_type == 1) return EGageListType::DAMAGE_TYPE_SINGLE;
    return range_type == 2 ? EGageListType::DAMAGE_TYPE_MULTI : EGageListType::DAMAGE_TYPE_NONE;
}

EGageListType ShieldTypeLine(EShieldType type) {
    if (type == EShieldType::All) return EGageListType::SHIELD_TYPE_ALL;
    return type == EShieldType::section ? EGageListType::SHIELD_TYPE_SECTION : EGageListType::SHIELD_TYPE_NONE;
}

}  // namespace

void UIPartsDetailPanel::Init() {
    Utills::AddButtonEvent(m_btn_detail_exit, [this] { GM()->OnBack(); });
}

void UIPartsDetailPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::partsinfo_show});
}

void UIPartsDetailPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::partsinfo_hide});
}

// The part and its generalLutParts must be set, for both are dereferenced at once. The fields have
// to be stored before the switch, because the Set methods take no arguments and read them.
void UIPartsDetailPanel::SetDetailPanel(Ref<PartsController> parts) {
    partsController = parts;
    nowLevelInfo = parts->generalLutParts;
    lastLevelInfo = PartFacts::TopLevel(nowLevelInfo->kind_parts);
    // Later code dereferences the top level unchecked. Where there is none, the present level
    // stands in, and bars measured against it come out full.
    if (!lastLevelInfo) lastLevelInfo = nowLevelInfo;
    m_txt_detail_title->text = Concat("Lv.", nowLevelInfo->level, " ", Localized(nowLevelInfo->name));
    txtPartsName->text = RESM()->GetPartsName(*parts->dataParts, *nowLevelInfo);
    imgPartsIcon->sprite = RESM()->GetPartsIcon(nowLevelInfo->kind_parts, nowLevelInfo->level);
    imgPartsIcon->SetNativeSize();

    switch (parts->parts_type) {
        case EPartsType::comandcenter: SetConmandcenter(); break;
        case EPartsType::product_resource: SetProductionRes(); break;
        case EPartsType::product_itct: SetProductionInterceptor(); break;
        case EPartsType::study_itct: SetStudyInterceptor(); break;
        case EPartsType::hangar_itct: SetHangarInterceptor(); break;
        case EPartsType::attack: SetAttack(); break;
        case EPartsType::defence:
        case EPartsType::upgrade:
        case EPartsType::recovery: SetDef(); break;
        case EPartsType::skill: SetSkill(); break;
        case EPartsType::power_system:
        case EPartsType::kind_guild: SetPowerSystem(); break;
        case EPartsType::legend_parts: SetLegendParts(); break;
        default: ShowSection({}, Block::None); break;  // Decoration has no numbers.
    }
    // Equipment is shown for every kind of part, so this stands outside the switch.
    SetEquipIcon(*parts);
}

// An empty list hides every row. The three labels get the same description, and block decides
// which of them is seen; interceptor labs use the Skill block too.
void UIPartsDetailPanel::ShowSection(std::initializer_list<size_t> rows, Block block) {
    for (size_t row = 0; row < gageObjects.size(); ++row)
        gageObjects[row]->SetActive(std::ranges::count(rows, row) > 0);
    txtDescription->object->SetActive(block == Block::None);
    txtDescription2->object->SetActive(block == Block::Skill);
    txtInterceptorHangarScript->object->SetActive(block == Block::Hangar);
    skillPartsDetail->object->SetActive(block == Block::Skill);
    objInterceptorHanger->SetActive(block == Block::Hangar);
    txtDescription->text = txtDescription2->text = txtInterceptorHangarScript->text = Localized(nowLevelInfo->desc);
}

// The second and third arguments are the same, so the bar ends at the equipped value and not at
// that of a higher level. With 1000 plain and 1200 equipped, the 200 between them is the
// equipment's share.
void UIPartsDetailPanel::ShowHitPoints(size_t row) {
    const Ref<PublicFunc> values = PublicFunc::instance();
    const auto plain = static_cast<float>(values->GetHPGeneralParts(*nowLevelInfo, 0, 0, 0));
    const auto equipped = static_cast<float>(values->GetHPGeneralParts(
        *nowLevelInfo, partsController->nSteelBulletproofPadAddHp, partsController->fSteelBulletproofPadAddHpPer, 0));
    gageObjects[row]->SetObjectEquip(plain, equipped, equipped, EGageListType::HP);
}

void UIPartsDetailPanel::SetConmandcenter() {
    ShowSection({0, 1, 2, 3}, Block::None);
    const GeneralLUTParts& now = *nowLevelInfo;
    const NxBasic& player = *WWWS()->nx_basic;
    const int used = PM()->GetAllPartsPopulation();
    ShowStat(gageObjects[0], Format("{0:N0} / {1:N0}", used, now.max_population_parts), used, now.max_population_parts,
             EGageListType::POWER);
    // The label gives the capacity alone, while the bar compares the player's stock with it; iron
    // works the same way.
    ShowStat(gageObjects[1], Format("{0:N0}", now.max_food_num), player.food_num, now.max_food_num,
             EGageListType::FOOD_CAPA);
    ShowStat(gageObjects[2], Format("{0:N0}", now.max_iron_num), player.iron_num, now.max_iron_num,
             EGageListType::IRON_CAPA);
    ShowHitPoints(3);
}

void UIPartsDetailPanel::SetLegendParts() {
    ShowSection({0, 1, 2}, Block::None);
    ShowHitPoints(0);
    const auto showBonus = [this](size_t row, float percent, EGageListType type) {
        ShowStat(gageObjects[row], Format("{0:F2}%", percent), percent, kBestLegendBonusPercent, type);
    };
    // The ship holds fractions: 0.05 becomes 5, is printed as 5.00% and makes a third of the 15
    // that the bar is measured against.
    const float damage = partsController->thisShip->addLegendPartsDamage * 100;
    const float health = partsController->thisShip->addLegendPartsHealth * 100;
    // The first rank has both bonuses, the second only the damage, the third only the health.
    const bool healthOnly = partsController->kind_parts == LEGEND_RANK3;
    const float first = healthOnly ? health : damage;
    showBonus(1, first, healthOnly ? EGageListType::ADD_HP : EGageListType::ADD_DAMAGE);
    showBonus(2, health, EGageListType::ADD_HP);
    // Row 2 is filled in any case and then hidden unless the part is of the first rank. This has
    // to follow ShowSection, which switches the row on.
    gageObjects[2]->SetActive(partsController->kind_parts == LEGEND_RANK1);
    // Replaces the unformatted text that ShowSection wrote, now with the bonuses put in.
    txtDescription->text = Format(Localized(nowLevelInfo->desc), first, health);
}

void UIPartsDetailPanel::SetPowerSystem() {
    ShowSection({0}, Block::None);
    ShowHitPoints(0);
}

void UIPartsDetailPanel::SetProductionRes() {
    ShowSection({0, 1, 2}, Block::None);
    const GeneralLUTParts& now = *nowLevelInfo;
    const Parts& data = *partsController->dataParts;
    const bool food = EPdType{now.pd_type} == EPdType::food;
    // At 0.5 per second, 101 seconds give 50.5, rounded up to 51; with a pd_num of 40 the next
    // line limits that to 40. While is_complete is 0 the stock shows as 0.
    const int made = CeilToInt(HarvestPerSecond(now) * static_cast<float>(data.GetPdTime()));
    const int stored = data.is_complete == 0 ? 0 : Clamp(made, 0, now.pd_num);
    ShowStat(gageObjects[0], Format("{0:N0} / {1:N0}", stored, now.pd_num), stored, now.pd_num,
             food ? EGageListType::FOOD_CAPA : EGageListType::IRON_CAPA);
    const float perHour = HarvestPerHour(now);
    ShowStat(gageObjects[1], Format("{0:N0} / ", perHour) + Localized("STRKEY#HOUR"), perHour,
             HarvestPerHour(*lastLevelInfo), food ? EGageListType::FOOD_PD_PER_HOUR : EGageListType::IRON_PD_PER_HOUR);
    ShowHitPoints(2);
}

void UIPartsDetailPanel::SetProductionInterceptor() {
    ShowSection({0, 1, 2}, Block::None);
    ShowStat(gageObjects[0], Format("{0:N0}", nowLevelInfo->itct_pd_num), nowLevelInfo->itct_pd_num,
             lastLevelInfo->itct_pd_num, EGageListType::ITCT_PD_LINE);
    const int speed = CraftProductionSpeed(*nowLevelInfo);
    ShowStat(gageObjects[1], Format("{0:N0} %", speed), speed, CraftProductionSpeed(*lastLevelInfo),
             EGageListType::ITCT_PD_SPEED);
    ShowHitPoints(2);
}

void UIPartsDetailPanel::SetStudyInterceptor() {
    ShowSection({0}, Block::Skill);
    // skillPartsDetail has its own gageObjects, so they don't clash with row 0 of this panel,
    // which holds the lab's hit points.
    skillPartsDetail->SetItctStudyDetail(nowLevelInfo, lastLevelInfo);
    ShowHitPoints(0);
}

void UIPartsDetailPanel::SetHangarInterceptor() {
    // Covers a call made before a level row is set: the hangar is looked up through the
    // PartsManager, and without one the panel is left alone. partsController has to change along
    // with the level row, since ShowHitPoints reads both.
    if (!nowLevelInfo) {
        partsController = PM()->GetMyItctStrgParts(false);
        if (!partsController) return;
        nowLevelInfo = partsController->generalLutParts;
    }
    ShowSection({0, 1}, Block::Hangar);
    const int used = PM()->GetAllItctPopulation(), room = nowLevelInfo->max_population_itct;
    ShowStat(gageObjects[0], Format("{0:N0} / {1:N0}", used, room), used, room, EGageListType::ITCT_POPULATION);
    ShowHitPoints(1);
}

void UIPartsDetailPanel::SetAttack() {
    ShowSection({0, 1, 4, 5, 6}, Block::None);
    PartsController& part = *partsController;
    const Ref<PublicFunc> values = PublicFunc::instance();
    // The two damage bonuses are added, so 0.1 and 0.05 give 0.15, and the cut in missile delay
    // goes into the same call. The top level is figured with the same equipment, which keeps it
    // comparable with the present one.
    const auto equipped = [&](const GeneralLUTParts& row) {
        const float bonus = part.fExplosiveAddDamagePer + part.fPowerSupplyAddDamagePer;
        return static_cast<float>(values->GetDPS(row, bonus, part.fDecreaseMissileDelay));
    };
    gageObjects[0]->SetObjectEquip(static_cast<float>(values->GetDPS(*nowLevelInfo, 0, 0)), equipped(*lastLevelInfo),
                                   equipped(*nowLevelInfo), EGageListType::DPS);
    ShowHitPoints(1);
    gageObjects[4]->SetObject(DamageTypeLine(part.GetLUTMissile()), true);
    gageObjects[5]->SetObject(SkillPartsDetail::TargetLine(nowLevelInfo->atk_target), true);
    gageObjects[6]->SetObject(SkillPartsDetail::FavouriteLine(nowLevelInfo->atk_first_target), true);
}

void UIPartsDetailPanel::SetDef() {
    ShowSection({0, 1, 4}, Block::None);
    const int shield = nowLevelInfo->shield_point;
    // The shield is its own maximum, so this row makes no comparison with other levels.
    ShowStat(gageObjects[0], Format("{0:N0}", shield), shield, shield, EGageListType::SP);
    ShowHitPoints(1);
    gageObjects[4]->SetObject(ShieldTypeLine(partsController->shield_type), true);
}

void UIPartsDetailPanel::SetSkill() {
    ShowSection({0}, Block::Skill);
    skillPartsDetail->SetSkillPartsDetail(nowLevelInfo, lastLevelInfo);
    ShowHitPoints(0);
}

// Does nothing unless the shown part is the hangar. The population row is redone first so that it
// agrees with the list.
void UIPartsDetailPanel::SetItctStrgList() {
    if (!partsController || partsController->kind_parts != IC_hangar) return;
    SetHangarInterceptor();
    const Shared<StrgItct> stored = PM()->strgItct;
    CreateStrgScrollview(m_rect_hangar_scrollview, m_item_hangar_scrollitem, stored ? *stored : StrgItct{});
}

// The cells stand side by side: a kind that is not in the hangar leaves no gap.
void UIPartsDetailPanel::CreateStrgScrollview(Ref<Rect> content, Ref<ScrollViewItem> pattern, const StrgItct& stored) {
    // Cells of an earlier list are hidden first; otherwise a shorter list would leave old ones
    // standing at its end.
    HideCellsFrom(listItctStrgItem, 0);
    size_t shown = 0;
    for (const int kind : kBuiltCraft) {
        const int count = CraftCountOf(stored, kind);
        if (count < 1) continue;
        ScrollViewItem& cell = *ShowPooledCell(listItctStrgItem, shown, pattern, content->object);
        // With counts of 3, 0 and 5 the cells stand at 0 and 160, and the content becomes 2 * 160
        // + 10 = 330 wide. shown is raised only here, after it has picked the pooled cell.
        cell.object->rect->at = {kHangarCellPitch * static_cast<float>(shown++), 0};
        cell.SetItctQueueCount(count);
        cell.SetItctStrg(kind, {});
    }
    content->size.x = kHangarCellPitch * static_cast<float>(shown) + kHangarListMargin;
    content->at.x = 0;
    txtHangarEmpty->object->SetActive(shown == 0);
}

void UIPartsDetailPanel::SetEquipIcon(const PartsController& parts) {
    std::string effects;
    int slot = 0;
    for (const Ref<Image>& icon : imgEquip) {
        // Slots count from 1, and empty ones are counted too, so each icon keeps to its own slot.
        const Shared<MyItem> item = Equipment::InSlot(parts, ++slot);
        icon->object->SetActive(item != nullptr);
        if (!item) continue;
        icon->sprite = RESM()->GetItemIcon(item->id_lut_item);
        // The last slot adds no line break: items in slots 1 and 3 of three give two lines with
        // nothing after them.
        effects +=
            Format(slot < imgEquip.Count() ? "- {0}\n" : "- {0}", PublicFunc::instance()->GetDescriptEquip(*item));
    }
    txtEquipDesc->text = effects;
    // The text is empty only when no slot held an item, as each item adds at least its dash.
    txtNoEquip->object->SetActive(effects.empty());
}
