// Upgrades of parts and of the construction ship, and work that is called off.
#include "base/construction/Repairs.h"
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/hold/UIFormationSide.h"
#include "base/robots/ConstructToolParent.h"
#include "base/robots/ConstructionShipController.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/WorkEnd.h"
#include "market/Shopping.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Materials.h"
#include "shared/Prices.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/UITouchPop.h"

namespace {

// Upgrades of parts, and the calling off of upgrades and constructions, are shown at once and
// settled with the server afterwards. They share one order of steps: workAhead.Note takes the step
// and its reverse and hands back what the reply handlers call, then the request goes out, then the
// step is carried out here. ShowUpgrade is the common way to bring a part's record and its look
// into line. The construction ship is different: nothing changes there until the reply has come.
constexpr size_t kPairsCheckedForUpgrade = 3;  // of its blueprint set; only the first is used up
constexpr KindRange kKindsHarvestedBeforeUpgrade{PD_food, 200};
constexpr int kLastConstructionShipLevel = 5;
// If the server reports 600 seconds left and the screen shows 597, nothing is corrected, as 597 +
// 5 is more than 600. With 560 on the screen the server's time is taken over.
constexpr int64_t kUnnoticedDelay = 5;  // seconds by which the server may begin an upgrade later than the screen

// Null stands for a part that has no higher level.
Shared<GeneralLUTParts> NextLevelOf(const Parts& record) {
    return WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level + 1);
}

// Null if there is no row, if the row names no set, or if the set isn't found. Callers that pay or
// give back blueprints then skip that step.
Shared<LUTBpSet> BlueprintSetOf(const Shared<GeneralLUTParts>& row) {
    return row && row->upgrade_bp_set > 0 ? WWWServer::instance()->GetLUTBpSet(row->upgrade_bp_set) : nullptr;
}

// The tools fly home by themselves, whatever becomes of their part.
void SendToolsHome(GameManager& game, PartsController& part, bool partStays) {
    if (part.uiTouchPop) part.uiTouchPop->SetVisible(false);
    // The tools are kept in a variable of their own because they are still needed after CloseTool.
    // They leave the part for the world first, so that a caller can delete the part without taking
    // them along.
    const Ref<ConstructToolParent> tools = part.constructToolParent;
    if (tools) tools->ChangeParentToWorld();
    part.CloseTool(false, !partStays);
    // Entries whose tools are gone by now are cleared out here, so the list doesn't grow with each
    // finished piece of work.
    std::erase(game.listConstructToolParent, nullptr);
    if (tools) game.listConstructToolParent.push_back(tools);
}

// The work on a part ends in so many seconds from now.
void SetWorkTime(Parts& record, int64_t secondsLeft) {
    // GetTimeSet renews the stamp from which the times of a record count, so the others must first
    // be turned into what holds now. A skill charge of 100 seconds that was stamped 40 seconds ago
    // is stored as 60; without this it would start again at 100.
    record.dt_pd = record.GetPdTime();  // it counts from the stamp too
    record.dt_skill_charge_end = record.GetSkillChargeRemainTime();
    record.dt_upgrade_end = secondsLeft;
    record.GetTimeSet();
}

// Shows a part as being upgraded for so many more seconds, or, without any, as finished at the level that it has.
void ShowUpgrade(GameManager& game, Parts& record, std::optional<int64_t> secondsLeft) {
    // The record is brought up to date before anything else, because InitPart builds the part from
    // it. It is also all that changes during a battle or when the part has no object on the ship.
    SetWorkTime(record, secondsLeft.value_or(0));
    // Having seconds left and being complete exclude each other. Zero seconds still count as work
    // going on; the empty optional is what ends it.
    record.is_complete = !secondsLeft;
    if (PublicFunc::instance()->IsBattleIng()) return;
    const Ref<PartsController> part = game.PM()->GetPartsController(record.id_parts, *game.PM()->myShip);
    if (!part) return;
    if (part == game.selectParts) game.DropSelection();
    part->InitPart(part->dataParts, false);
    if (secondsLeft) part->ShowTool(true, true);
    else SendToolsHome(game, *part, true);
    Repairs::ShowRest(record.id_parts);
    game.PM()->RefreshBubbles();
    game.RefreshStocksAndGauges();
    game.uiFormationSideBtn->InitFormationBtns();
}

// After a refusal. Work that was finished meanwhile, ahead of the server too, is taken back with it.
void TakeBackUpgrade(GameManager& game, Parts& record, int level, std::optional<int64_t> secondsLeft) {
    // An upgrade from level 3 may have run out on the screen before the refusal arrives, so that
    // the record says 4. It is set back to 3, and the lost level is reported after the part has
    // been shown again.
    const bool risen = std::exchange(record.level, level) != level;
    ShowUpgrade(game, record, secondsLeft);
    if (risen) ShowLostLevel(game, record);
}

// The work may end while the question is open. The part's object may be another one by then.
void AskToCancelWork(GameManager& game, int id_parts, void (*cancel)(GameManager&, PartsController&)) {
    // Looks the part up by its id at every call, so no reference to an object is held while the
    // popup is open.
    const auto find = [id_parts, &game] { return game.PM()->GetPartsController(id_parts, *game.PM()->myShip); };
    const Ref<PartsController> asked = find();
    if (!asked) return;
    // The level is compared too, because being at work is not enough: if the upgrade from level 3
    // ends and the next one begins while the question is open, the record is at work again, but at
    // level 4. The old question must not cancel that.
    const QuestionCause goesOn = [record = asked->dataParts, level = asked->dataParts->level] {
        return record->IsBuildAndUpgrade() && record->level == level;
    };
    // Tested once more on confirmation, since the work may have ended just before; nothing is
    // cancelled then.
    const auto confirmed = [=, &game] {
        if (const Ref<PartsController> part = find(); part && goesOn()) cancel(game, *part);
    };
    PopupManager::instance()->OpenBaseSelectPopup("STRKEY#BATTEL#ASK#CANCEL", IfAlive(&game, confirmed), {},
                                                  EButtonTone::Destroys, goesOn);
}

// What puts a part back among the player's records and into all formations that hold it now.
Action RememberRecord(PartsManager& ships, const Shared<Parts>& record) {
    // The places are gathered at the call and not when the returned action runs, so this has to be
    // called while the record is still in the lists. The shared pointers keep formations and
    // entries alive until then.
    std::vector<std::pair<Shared<FormationInfoNew>, Shared<FormationParts>>> places;
    for (const Shared<FormationInfoNew>& formation : ships.listFormatonInfoNew)
        for (const Shared<FormationParts>& entry : formation->arr_parts)
            if (entry->id_parts == record->id_parts) places.emplace_back(formation, entry);
    return [&ships, record, places] {
        // Record and entries return at the end of their lists, not at their former positions.
        ships.listReqPartsMyShip.push_back(record);
        ships.listVReqPartsMyShip.push_back({record->id_parts, record->x, record->y});
        for (const auto& [formation, entry] : places) formation->arr_parts.push_back(entry);
    };
}

// The selection goes before the part does, and the tools are detached before DelParts. The power
// is worked out last, when the part no longer counts. The object may be missing; the record is
// removed even so.
void RemoveUnbuiltParts(GameManager& game, const Parts& record) {
    const Ref<PartsManager> ships = game.PM();
    game.DropSelection();
    ships->DelReqPartsMyShip(record);
    if (const Ref<PartsController> part = ships->GetPartsController(record.id_parts, *ships->myShip)) {
        SendToolsHome(game, *part, false);
        ships->DelParts(part);
    }
    ships->CheckPartsPower(*ships->myShip);
    game.RefreshStocksAndGauges();
}

void CancelConstruction(GameManager& game, PartsController& part) {
    // RemoveUnbuiltParts deletes the part at the end of this method, while the answers come later.
    // So record, cost and blueprint set are taken from it now, and the handlers use these copies.
    const Shared<Parts> record = part.dataParts;
    const Prices::Amounts cost = Prices::OfStep(*part.generalLutParts);
    const Shared<LUTBpSet> set = BlueprintSetOf(part.generalLutParts);
    // RememberRecord runs here, as the lambda is made, and thus before the removal.
    const auto putBack = [&game, restoreRecord = RememberRecord(*game.PM(), record)] {
        restoreRecord();
        game.RebuildHomeShip();
    };
    const auto answers = game.workAhead.Note(
        record->id_parts, [&game, record] { RemoveUnbuiltParts(game, *record); }, putBack);
    // Must be known before the refund is added below. By the time of the reply the stocks already
    // contain it.
    const bool fits = Shopping::FitsIntoStores(cost.food, cost.iron);
    const auto accepted = [&game, answers, record, fits](BaseOutputWithMyItem& reply) {
        answers.accepted();
        game.ReceivedConstructCancel(reply, record->id_parts);
        if (!fits) Shopping::TellOfMail();
    };
    // Takes back the refund that was given ahead: 300 iron added below are subtracted again here,
    // and the blueprints with them. Then the part itself returns through `putBack`.
    const auto refused = [=, &game](const DefaultMsg&) {
        game.AddResUpdate(-cost.food, -cost.iron, -cost.core, -cost.uranium);
        if (set) PublicFunc::instance()->DelMyItem(*set);
        answers.refused();
    };
    game.WWWS()->DoPartsConstructCancel(record->id_parts, IfAlive(&game, accepted), IfAlive(&game, refused));
    game.AddResUpdate(cost.food, cost.iron, cost.core, cost.uranium);
    if (set) PublicFunc::instance()->AddMyItem(*set);
    RemoveUnbuiltParts(game, *record);
}

void CancelUpgrade(GameManager& game, PartsController& part) {
    const Shared<Parts> record = part.dataParts;
    const Action stop = [&game, record] { ShowUpgrade(game, *record, std::nullopt); };
    // `before` is a full copy, as `stop` overwrites the times in the record. Its remaining time is
    // read at the refusal and not now, so the waiting counts: 100 seconds left and an answer after
    // 4 give 96.
    const Action goOn = [&game, record, before = *record] {
        TakeBackUpgrade(game, *record, before.level, before.GetBuildRemainTime());
    };
    const auto answers = game.workAhead.Note(record->id_parts, stop, goOn);
    // Unlike a cancelled construction, the refund isn't given ahead; stocks and blueprints come
    // with the reply. `next` is fixed at the order, when the record still has the level that the
    // upgrade started from.
    const auto accepted = [&game, answers, next = NextLevelOf(*record)](BaseOutputWithMyItem& reply) {
        answers.accepted();
        // Compares the refund with the stocks from before the reply, so it stands ahead of
        // TakeStocks.
        const bool fits = !next || Shopping::FitsIntoStores(next->upgrade_food, next->upgrade_iron);
        game.TakeStocks(reply);
        // Gives back the first pair of the set, which is what RealPartsUpgrade took.
        if (const Shared<LUTBpSet> set = BlueprintSetOf(next))
            PublicFunc::instance()->AddMyItem(set->id_lut_item_1, set->item_num_1, true);
        game.RefreshStocksAndGauges();
        if (!fits) Shopping::TellOfMail();
    };
    game.WWWS()->DoPartsUpgradeCancel(record->id_parts, IfAlive(&game, accepted),
                                      IfAlive(&game, [answers](const DefaultMsg&) { answers.refused(); }));
    stop();
}

void ShowRaisedConstructionShip(GameManager& game, const SptUpgradeOutput& reply) {
    // The new level is stored first, because what is refreshed below reads it.
    game.WWWS()->nx_basic->spt_level = reply.spt_level;
    game.TakeStocks(reply);
    PopupManager::instance()->OpenNoticePopup("STRKEY#COMPLETE#LEVELUP#CONSTRUCTION#SHIP", true);
    game.uiUpgradeSpt->SetUpgradeSptPanel();
    game.SettingUI();  // The title names the level.
    game.uiConstruction->SetUpgradeBtn();
    game.ResetRepairList();  // there may be a slot more for the queue
    // At level 5 there is nothing left to upgrade, so the panel closes, but not if another one
    // lies on top of it.
    if (reply.spt_level == kLastConstructionShipLevel && game.IsOnTop(game.uiUpgradeSpt)) game.LeavePanel();
    game.constructionShip->SetLevelChangeAnimaionOn();
    BlackBoxManager::instance()->ConstructShipUpgrade();
}

}  // namespace

// Of the shortages the one that is tested last counts.
EErrorMessage GameManager::CheckUpgrade(Ref<PartsController> parts, int& needcore, int& needura, int& needcclass,
                                        int& needpulse, int& needjet) {
    using enum EErrorMessage;
    // These report the whole amount needed, not what is missing: with 20 core in stock and 50
    // needed, needcore becomes 50. Several can be set at once, though a single code is returned.
    // Food and iron have no amount here.
    needcore = needura = needcclass = needpulse = needjet = 0;
    const GeneralLUTParts& row = *parts->generalLutParts;
    const Shared<GeneralLUTParts> next = WWWS()->GetGeneralParts(row.kind_parts, row.level + 1);
    if (!next) return part_level_max;
    if (parts->parts_type != EPartsType::comandcenter && GetCCLevel() < next->cc_level_limit)
        return need_core_level_build;

    EErrorMessage result = none;
    const auto lack = [&result](EErrorMessage code, int& amount, int needed) {
        result = code;
        amount = needed;
    };
    const NxBasic& stocks = *WWWS()->nx_basic;
    if (stocks.food_num < next->upgrade_food) result = need_more_food;
    if (stocks.iron_num < next->upgrade_iron) result = need_more_iron;
    if (stocks.core_num < next->upgrade_core) lack(need_more_core, needcore, next->upgrade_core);
    if (stocks.uranium_num < next->upgrade_uranium) lack(need_more_uranium, needura, next->upgrade_uranium);
    // Replaces a shortage of stocks found above, and is itself replaced by a missing blueprint
    // below.
    if (FreeBuildRobots() <= 0) result = robot_busy;
    if (next->upgrade_bp_set < 1) return result;

    const Shared<LUTBpSet> set = BlueprintSetOf(next);
    if (!set) return need_more_item;
    const auto pairs = set->Items();
    // The set has to yield at least three pairs, or first() would reach past its end.
    for (const auto& [item, count] : std::span(pairs).first(kPairsCheckedForUpgrade)) {
        const Shared<MyItem> owned = PublicFunc::instance()->GetHaveItem(item);
        // An id of 0 or less marks an unused place. An item that isn't owned counts as 0.
        if (item <= 0 || (owned ? owned->item_num : 0) >= count) continue;
        if (item == kHull) lack(need_more_cclass, needcclass, count);
        else if (item == kPulse) lack(need_more_pulsed, needpulse, count);
        else if (item == kEngine) lack(need_more_jet, needjet, count);
        else result = need_more_item;
    }
    return result;
}

// Each part at work takes one from the limit: 3 robots and 2 parts leave 1. The result can fall
// below zero, for instance without a row for the level, so compare it with <= 0.
int GameManager::FreeBuildRobots() {
    const Shared<LUTSPT> yard = WWWS()->GetLUTSPT(WWWS()->nx_basic->spt_level);
    int free = yard ? yard->max_build_num : 0;
    for (const PartsController& part : PM()->myShip->AllParts()) free -= part.dataParts->IsBuildAndUpgrade();
    return free;
}

void GameManager::OnUpgradeParts(Ref<PartsController> parts, EErrorMessage, Action callback) {
    if (EventManager::instance()->GetCheckConstructionLvUpEvent() || !parts) return;
    const Shared<GeneralLUTParts> next = NextLevelOf(*parts->dataParts);
    if (!next) return MaxLevelNotice(parts->dataParts->level);
    // Started from one of two places: if food or iron is short, the popup has taken `upgrade` over
    // and the method ends; otherwise it runs at once with 0 uranium.
    const auto upgrade = [this, parts, callback](int uranium) { RealPartsUpgrade(parts, callback, uranium); };
    if (!ShowBuyResByUraniumPopup(next->upgrade_food, next->upgrade_iron, upgrade)) upgrade(0);
}

void GameManager::RealPartsUpgrade(Ref<PartsController> parts, Action callback, int isUraniumUpgrade) {
    // The part may have gone while the popup was open.
    if (!parts) return;
    const Shared<Parts> record = parts->dataParts;
    const Shared<GeneralLUTParts> next = NextLevelOf(*record);
    // Keeps a second order from going out for a part that is already being worked on.
    const bool possible = next && !record->IsBuildAndUpgrade();
    // Into a full store only the server harvests, together with the upgrade: nothing is lost then.
    if (possible && kKindsHarvestedBeforeUpgrade.Has(record->kind_parts) && !parts->HarvestWouldBeLost())
        parts->Harvest(false);
    // The panel closes even if the upgrade turns out not to be possible.
    if (IsOnTop(uiUpgrade)) LeavePanel();
    if (!possible) return;

    const Action start = [this, record, next] { ShowUpgrade(*this, *record, next->upgrade_sec); };
    // Holds the level from before the work, because the record's own may have risen by the time of
    // a refusal.
    const Action undo = [this, record, level = record->level] { TakeBackUpgrade(*this, *record, level, std::nullopt); };
    const auto answers = workAhead.Note(record->id_parts, start, undo);
    const auto answered = [this, answers, record, set = BlueprintSetOf(next)](ConstructOutput& reply) {
        answers.accepted();
        record->SetTimeDtPD();  // The server has emptied the factory.
        // The order may have waited behind another one while the game was in the background.
        if (record->IsBuildAndUpgrade() && reply.dt_upgrade_end > record->GetBuildRemainTime() + kUnnoticedDelay)
            SetWorkTime(*record, reply.dt_upgrade_end);
        // The price leaves the stocks with the reply and not ahead of it, so a refusal has no
        // stocks or blueprints to return.
        TakeStocks(reply);
        if (set) PublicFunc::instance()->DelMyItem(set->id_lut_item_1, set->item_num_1, true);
        RefreshStocksAndGauges();
    };
    // The server learns whether uranium is used, but not how much.
    WWWS()->DoPartsUpgrade(isUraniumUpgrade > 0, record->id_parts, IfAlive(this, answered),
                           IfAlive(this, [answers](const DefaultMsg&) { answers.refused(); }));
    PM()->tempShopLut = nullptr;
    start();
    DropSelection();
    if (callback) callback();
}

void GameManager::OnUpgradeSpt() {
    const auto order = [this] {
        WWWS()->DoSptUpgrade(
            IfAlive(this, [this](SptUpgradeOutput& reply) { ShowRaisedConstructionShip(*this, reply); }));
    };
    PopupManager::instance()->OpenBaseSelectPopup("STRKEY#UPGRADEFORURANIUM", IfAlive(this, order), {},
                                                  EButtonTone::Spends);
}

void GameManager::CancelPartsConstruct(int idParts) { AskToCancelWork(*this, idParts, CancelConstruction); }

void GameManager::CancelPartsUpgrade(int idParts) { AskToCancelWork(*this, idParts, CancelUpgrade); }

void GameManager::ReceivedConstructCancel(const BaseOutputWithMyItem& reply, int) { TakeStocks(reply); }

// Runs on the reply, so there is nothing to take back. The selection is dropped before its part is
// deleted, and power and effect are worked out for the ship that remains.
void GameManager::ReceivedDelParts(const BaseOutputWithRes& reply, Ref<PartsController> parts) {
    TakeStocks(reply);
    DropSelection();
    PM()->DelParts(parts);
    PM()->CheckPartsPower(*PM()->myShip);
    PM()->myShip->CheckNightinGaleEffect(false);
    RefreshStocksAndGauges();
}
