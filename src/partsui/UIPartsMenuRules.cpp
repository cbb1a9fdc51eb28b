// Which buttons the selected part gets, by its kind and its state, at home and in the hold.
#include "base/construction/Repairs.h"
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/PartFacts.h"
#include "partsui/UIPartsMenu.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/UIGuild.h"

namespace {

// kIconCancel also marks the buttons whose action is refused, such as an upgrade at the highest
// level; pressing them brings up a notice instead.
constexpr const char *kIconInfo = "btn_main_parts_detail_03_01", *kIconUpgrade = "btn_main_parts_detail_03_02",
                     *kIconRepair = "btn_main_parts_detail_03_03", *kIconHarvestIron = "btn_main_parts_detail_03_04",
                     *kIconHarvestFood = "btn_main_parts_detail_03_05", *kIconCancel = "btn_main_parts_detail_03_06",
                     *kIconSell = "btn_main_parts_detail_03_07", *kIconSetAside = "btn_main_parts_detail_03_08",
                     *kIconCargo = "btn_main_parts_detail_03_09", *kIconDefenceOn = "btn_main_parts_detail_03_10",
                     *kIconDefenceOff = "btn_main_parts_detail_03_11", *kIconUranium = "icon_uranium_01";

// The game is looked up when the button is pressed, not when the menu is built.
Action OfGame(void (GameManager::*operation)()) {
    return [operation] { (*GameManager::instance().*operation)(); };
}

Action OfHold(void (UICargoPanel::*operation)()) {
    return [operation] { (*GameManager::instance()->uiCargo.*operation)(); };
}

// Null both for a part without a damage record and for one whose repair is not running. A repair
// that is ordered but not running is found by Repairs::IsOrdered, so callers ask here first.
Shared<BrokenParts> RunningRepair(int id_parts) {
    const Shared<BrokenParts> damage = Repairs::Of(id_parts);
    return damage && damage->IsRepiar() ? damage : nullptr;
}

bool IsDamaged(const Parts& data) { return data.durability < PartFacts::kFullDurability; }

// The label reads as charges ready out of the most possible, such as 2/3. The icon's number counts
// from the first skill kind: that one gives 1 and so btn_main_skill_reload_01_01, the next gives
// 2.
PartsMenuEntry SkillEntry(PartsController& part) {
    const GeneralLUTParts& row = *part.generalLutParts;
    const int64_t left = part.dataParts->GetSkillChargeRemainTime();
    PartsMenuEntry entry{
        Concat(PartFacts::SkillCharges(row.skill_charge_num, row.skill_charge_time, left), "/", row.skill_charge_num),
        Concat("btn_main_skill_reload_0", part.kind_parts - kSkillParts.first + 1, "_01"),
        IfAlive(&part, &PartsController::SkillChargeComplete)};
    // The time is left off during a repair and once the charging is done.
    if (left > 0 && part.eState != EPartsState::repairing) entry.time = Utills::GetTime(left);
    return entry;
}

// What the part is there for; empty for most kinds.
PartsMenuEntry FunctionEntry(PartsController& part) {
    if (kSkillParts.Has(part.kind_parts)) return SkillEntry(part);
    if (kProducerParts.Has(part.kind_parts)) {
        const auto resource = static_cast<EResType>(part.generalLutParts->pd_type);
        const char* icon = resource == EResType::food   ? kIconHarvestFood
                           : resource == EResType::iron ? kIconHarvestIron
                                                        : "";
        // The action holds a reference to the part, so IfAlive has to guard it in case the part
        // goes before the button is pressed.
        return {Localized("STRKEY#BOTTOMINFO#HARVERST"), icon, IfAlive(&part, [&part] { part.Harvest(true); })};
    }
    if (part.kind_parts == IC_production)
        return {Localized("STRKEY#BOTTOMINFO#ITCT"), "btn_main_interceptor_01", OfGame(&GameManager::ShowPdItct)};
    if (part.kind_parts == GUILD_PARTS01)
        return {Localized("STRKEY#GUILD"), "btn_main_menu_detail_06",
                [] { GameManager::instance()->OpenGuild(EGuildUIPage::info); }};
    return {};
}

PartsMenuEntry UpgradeEntry(const Parts& data) {
    const std::string label = Localized("STRKEY#BOTTOMINFO#UPGRADE");
    const Shared<GeneralLUTParts> top = PartFacts::TopLevel(data.kind_parts);
    // Without a row for the highest level the part is treated as if it had reached it, and the
    // button only gives the notice.
    if (top && data.level < top->level) return {label, kIconUpgrade, OfGame(&GameManager::ShowPartsUpgrade)};
    return {label, kIconCancel, [level = data.level] { GameManager::instance()->MaxLevelNotice(level); }};
}

PartsMenuEntry CancelBuildEntry(const Parts& data) {
    // Level 0 means that the first construction is still under way; from level 1 on the running
    // work is an upgrade.
    const auto cancel = data.level == 0 ? &GameManager::CancelPartsConstruct : &GameManager::CancelPartsUpgrade;
    return {Localized("STRKEY#BOTTOMINFO#CANCEL"), kIconCancel,
            [cancel, id_parts = data.id_parts] { (*GameManager::instance().*cancel)(id_parts); }};
}

PartsMenuEntry CancelRepairEntry(const PartsController& part) {
    return {Localized("STRKEY#BOTTOMINFO#CANCELREPAIR"), kIconCancel,
            [id_parts = part.dataParts->id_parts] { Repairs::Cancel(id_parts); }};
}

// Every ship keeps one working food factory and one iron works.
bool IsLastProducer(int kind_parts) {
    if (!kProducerParts.Has(kind_parts)) return false;
    // Parts at level 0 do not count. Two built factories give 2 and the answer false; one built
    // and one still at level 0 give 1 and the answer true.
    const auto built = [kind_parts](const PartsController& part) {
        return part.kind_parts == kind_parts && part.dataParts->level > 0;
    };
    return std::ranges::count_if(PartsManager::instance()->myShip->AllParts(), built) == 1;
}

// The reasons against stowing are checked in turn, and the first that holds decides which notice
// the button brings. Only a part that passes them all gets the real action.
PartsMenuEntry StowEntry(const PartsController& part) {
    const std::string label = Localized("STRKEY#BOTTOMINFO#CARGO");
    if (Repairs::IsOrdered(part.dataParts->id_parts))
        return {label, kIconCancel,
                [] { PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#PARTS#REPAIRING"), false); }};
    // Go by the use, not the name: true here leads to the refusal.
    if (PublicFunc::IsAbleCargoIn(part.kind_parts))
        return {label, kIconCancel, OfGame(&GameManager::DontPushInvenNotice)};
    if (IsLastProducer(part.kind_parts)) return {label, kIconCancel, OfGame(&GameManager::DontSellFoodIronParts)};
    if (part.dataParts->is_complete == 0) return {label, kIconCancel, OfGame(&GameManager::NeedUpgradeCompleteNotice)};
    return {label, kIconCargo, OfHold(&UICargoPanel::OnPartsCargo)};
}

PartsMenuEntry SellEntry(const PartsController& part) {
    const std::string label = Localized("STRKEY#BOTTOMINFO#SELL");
    if (IsLastProducer(part.kind_parts)) return {label, kIconCancel, OfGame(&GameManager::DontSellFoodIronParts)};
    // A part in its first construction cannot be sold. One that is being upgraded has a level
    // above 0 and is not stopped by this.
    const bool neverBuilt = part.dataParts->is_complete == 0 && part.dataParts->level == 0;
    // As in StowEntry, a true answer from PublicFunc means refusal.
    if (PublicFunc::IsAbleSellParts(part.kind_parts) || kStudyParts.Has(part.kind_parts) || neverBuilt)
        return {label, kIconCancel, OfGame(&GameManager::DontSellNotice)};
    return {label, kIconSell, OfHold(&UICargoPanel::OnPartsDelete)};
}

}  // namespace

// Sets the places that depend on the kind first, then lets the state of the part fill the second
// place and, where needed, overwrite the third or fourth. The order of the branches is their rank:
// building comes before destruction, and a running repair before one that is merely ordered. Leave
// no gap among the labels that must show, since the row ends at the first empty one from the third
// place on.
UIPartsMenu::Entries UIPartsMenu::HomeEntries(PartsController& part) {
    const Shared<Parts> data = part.dataParts;
    const bool destroyed = data->durability < 1 && part.eState == EPartsState::destroyed;
    const bool makesCraft = part.kind_parts == IC_production;

    Entries entries;
    // These are references into the array, so assigning to them fills `entries` itself.
    auto& [info, second, third, fourth, fifth] = entries;
    info = {Localized("STRKEY#BOTTOMINFO#INFO"), kIconInfo, OfGame(&GameManager::ShowPartsInfo)};
    third = FunctionEntry(part);
    // A damaged part leaves the fourth place to its repair button. A damaged skill part at rest
    // thus shows info, upgrade, charges, repair and defence, all five.
    if (kSkillParts.Has(part.kind_parts) && part.eState != EPartsState::building)
        (IsDamaged(*data) ? fifth : fourth) = DefenceEntry(data);

    if (data->IsBuildAndUpgrade()) {
        // An interceptor factory that has been built before keeps its production button in the
        // third place during an upgrade, so the cancel button moves to the fourth.
        second = FinishBuildEntry(data);
        (makesCraft && data->level > 0 ? fourth : third) = CancelBuildEntry(*data);
    } else if (destroyed) {
        second = RepairEntry(data);
        // A destroyed part offers nothing but its numbers and its repair, so the function set
        // above is taken back.
        third = {};
    } else if (const Shared<BrokenParts> repair = RunningRepair(part.dataParts->id_parts)) {
        // The factory for interceptors and the guild part stay usable during a repair and keep
        // their third button; for other kinds the cancel button replaces it.
        second = FinishRepairEntry(repair);
        (makesCraft || part.kind_parts == GUILD_PARTS01 ? fourth : third) = CancelRepairEntry(part);
    } else if (Repairs::IsOrdered(data->id_parts)) {
        // A repair that has not begun has no remaining time to buy off, so cancelling takes the
        // second place.
        second = CancelRepairEntry(part);
        if (!makesCraft) third = {};
    } else {
        second = UpgradeEntry(*data);
        // Repair goes right behind the last button in use: third for a part without a function,
        // fourth otherwise.
        if (IsDamaged(*data)) (third.label.empty() ? third : fourth) = RepairEntry(data);
    }
    return entries;
}

// While the layout is being edited there is no selling and no new repair, but a button to set the
// part aside. It takes the second place if that is empty, and the third otherwise. During a
// running repair it therefore stands where the cancel button would be.
UIPartsMenu::Entries UIPartsMenu::CargoEntries(PartsController& part) {
    const bool editing = PartsManager::instance()->bEditLayoutMode;
    Entries entries;
    PartsMenuEntry &second = entries[1], &third = entries[2];
    entries[0] = StowEntry(part);
    if (const Shared<BrokenParts> repair = RunningRepair(part.dataParts->id_parts)) {
        second = FinishRepairEntry(repair);
        third = CancelRepairEntry(part);
    } else if (Repairs::IsOrdered(part.dataParts->id_parts)) {
        second = CancelRepairEntry(part);
    } else if (!editing) {
        second = SellEntry(part);
        if (IsDamaged(*part.dataParts)) third = RepairEntry(part.dataParts);
    }
    if (editing) {
        const auto setAside = IfAlive(&part, [&part] { GameManager::instance()->uiCargo->DoRemoveParts(&part); });
        (second.label.empty() ? second : third) = {Localized("STRKEY#FORMATIONREMOVE"), kIconSetAside, setAside};
    }
    return entries;
}

PartsMenuEntry UIPartsMenu::FinishBuildEntry(const Shared<Parts>& data) {
    // The price is fixed when the menu is built and travels with the question, so the player pays
    // what was shown even if the remaining time has shrunk meanwhile.
    const int price = PublicFunc::instance()->GetUraniumFromTime(data->GetBuildRemainTime(), true);
    const auto type = data->level == 0 ? EUraniumBuyType::PartsBuild : EUraniumBuyType::PartsUpgrade;
    const Action finish = [data, price] { GameManager::instance()->FinishPartsNow(data->id_parts, price); };
    // The work may end by itself while the player is being asked.
    const QuestionCause goesOn = [data] { return data->IsBuildAndUpgrade(); };
    return {Localized("STRKEY#BOTTOMINFO#FINISH"), "", [=, this] { UraniumFinishPopup(type, price, finish, goesOn); },
            kIconUranium, price};
}

PartsMenuEntry UIPartsMenu::FinishRepairEntry(const Shared<BrokenParts>& repair) {
    const int price = PublicFunc::instance()->GetUraniumFromTime(repair->GetRepairRemainTime(), false);
    const Action finish = IfAlive(this, [price, id_parts = repair->id_parts] { Repairs::FinishNow(id_parts, price); });
    // After a pause the server may have told all repairs anew.
    const QuestionCause goesOn = [id_parts = repair->id_parts] { return RunningRepair(id_parts) != nullptr; };
    return {Localized("STRKEY#BOTTOMINFO#FINISH"), "",
            [=, this] { UraniumFinishPopup(EUraniumBuyType::PartsRepair, price, finish, goesOn); }, kIconUranium,
            price};
}

PartsMenuEntry UIPartsMenu::RepairEntry(const Shared<Parts>& data) {
    return {Localized("STRKEY#BOTTOMINFO#REPAIR"), kIconRepair, [this, data] { RepairParts(data); }};
}

PartsMenuEntry UIPartsMenu::DefenceEntry(const Shared<Parts>& data) {
    // The ship may have no flag for this kind; that counts as not used. The icon shows the present
    // state, while pressing the button asks for the opposite one.
    const bool* flag = PartsManager::instance()->myShip->DefenceFlag(data->kind_parts);
    const bool used = flag && *flag;
    return {Localized("STRKEY#USEFORDEF"), used ? kIconDefenceOn : kIconDefenceOff,
            [this, data, used] { SetDefenceUse(data, !used); }};
}
