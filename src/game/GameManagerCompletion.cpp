// The end of work on a part: its time has run out, or the player pays to have it done at once.
#include "base/construction/Repairs.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/WorkEnd.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/LevelupEffect.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/UITouchPop.h"

namespace {

constexpr int kCentreLevelOfStarterOffer = 3;
constexpr int kFirstCountedCentreLevel = 3, kLastCountedCentreLevel = 11;

// Null unless the part is on the player's ship and still under work. The callers return on null,
// so a request that comes after the work has ended changes nothing.
Ref<PartsController> PartsUnderWork(GameManager& game, int id_parts) {
    const Ref<PartsController> part = game.PM()->GetPartsController(id_parts, *game.PM()->myShip);
    return part && part->dataParts->IsBuildAndUpgrade() ? part : nullptr;
}

// The tutorial step is read once, so both tests judge the step that was current at the start, even
// if the first call moves the tutorial on. A finished timer can satisfy either test, work that was
// paid for just the one that fits it.
void AfterLevelCelebration(GameManager& game, WorkEnd end, int kind, int level) {
    const int step = PublicVar::tutoIdx;
    if (step == TutorialManager::kFinishesPart && end != WorkEnd::UpgradedNow)
        TutorialManager::instance()->Tutorial416();
    if (step == TutorialManager::kUpgrades && end != WorkEnd::ConstructedNow)
        TutorialManager::instance()->Tutorial610();
    if (kind != Comandcenter || end == WorkEnd::ConstructedNow) return;
    if (level == kCentreLevelOfStarterOffer)
        PublicFunc::instance()->CheckBMPop(EBMPop::eCCLv2, level, [&game](bool buyable, Shared<PackageShopItem> offer) {
            if (buyable) game.StartRoutine(&GameManager::CheckOpenBMPop, offer);
        });
    // Both ends count. Level 3 sends "Command Upgrade3", level 4 "Command 4", and level 12
    // nothing.
    if (level >= kFirstCountedCentreLevel && level <= kLastCountedCentreLevel)
        game.WWWS()->SendEventSingular(
            Concat(level == kFirstCountedCentreLevel ? "Command Upgrade" : "Command ", level));
}

// Red dots lead the player to what the new level allows.
void MarkWhatLevelUnlocks(GameManager& game, const GeneralLUTParts& row) {
    if (kStudyParts.Has(row.kind_parts)) {
        PublicFunc::instance()->ShowITCTNewMark(row.itct_pd_type);
        game.uiInterceptor->ResetMakeItctScrollView();
    } else if (row.kind_parts == Comandcenter) {
        PublicFunc::instance()->ReSetNewMarkWithCCUpgrade(row);
    } else {
        return;
    }
    game.CheckNewMark();
}

// Shows the next level ahead of the server's answer: a refusal puts part and uranium back, and only a good reply is
// reported.
struct WorkEndAnswers {
    Action accepted;
    Refused refused;
};
// Used by both ways of ending work. Raising the level and taking the uranium happen at once,
// before the request is sent; the returned pair settles the change when the answer comes.
WorkEndAnswers ShowNextLevelAhead(GameManager& game, const Shared<Parts>& record, WorkEnd end, int uranium) {
    // Holds the id and not the controller, because ShowNextLevel may replace the controller.
    const Action show = [&game, id = record->id_parts, end] { ShowNextLevel(game, id, end); };
    // The copy in before is taken here, ahead of show(), and so holds the old values. What
    // ShowNextLevel changes in the record has to be put back here as well.
    const Action undo = [&game, record, before = *record] {
        record->level = before.level;
        record->is_complete = before.is_complete;
        record->dt_upgrade_end = before.dt_upgrade_end;
        record->dt_skill_charge_end = before.dt_skill_charge_end;
        record->timeGetParts = before.timeGetParts;
        ShowLostLevel(game, *record);
    };
    const ChangesAhead::Answers answers = game.workAhead.Note(record->id_parts, show, undo);
    const auto accepted = [answers, record] {
        answers.accepted();
        ReportNewLevel(record->kind_parts, record->level);
    };
    // Gives back exactly what is taken below: a price of 30 is booked as -30 now and as +30 on
    // refusal. CompleteParts passes 0.
    const auto refused = [&game, answers, uranium](const DefaultMsg&) {
        game.AddResUpdate(0, 0, 0, uranium);
        answers.refused();
    };
    game.AddResUpdate(0, 0, 0, -uranium);
    show();
    return {accepted, IfAlive(&game, refused)};
}

// The rewards of a level wait among the events.
void ReportLevelRewards(GameManager& game, int level) {
    const Ref<WWWServer> server = game.WWWS();
    const Shared<ReqEventOutput> events = server->tempEventoutput;
    const Shared<NxLevelUp> page = events && events->arr_event ? events->arr_event->levelup : nullptr;
    if (!page) return;
    // Goes through the whole table because more than one row may carry the same level. Rows
    // already in either list of rewards are skipped, so a reward on record is not asked for again.
    for (const auto& entry : server->dicLUTLevelup) {
        const int id = entry.second->id_lut_levelup;
        if (entry.second->level != level || page->ids_get_reward.Contains(id) || page->ids_got_reward.Contains(id))
            continue;
        server->DoEventGetReward(EEventReward::Levelup, id, [=, kiv = game.uiKiv](BaseOutput& reply) {
            if (reply.rst != 1) return;
            page->ids_get_reward.push_back(id);
            if (kiv) kiv->Redraw();
        });
    }
}

Ref<PartsController> CentreWithId(GameManager& game, int id_parts) {
    const Ref<PartsController> centre = game.PM()->GetMyCCPartsController();
    return centre && centre->dataParts->id_parts == id_parts ? centre : nullptr;
}

template <class Output>
void TakeNewsOfNewLevel(GameManager& game, const Output& reply) {
    // ShowNextLevel has already raised the record, so the level read here is the new one: a centre
    // that went from 4 to 5 asks for the rewards of 5.
    if (const Ref<PartsController> centre = CentreWithId(game, reply.id_parts)) {
        game.SM()->ChangeNPCMONwhenCCLvup();
        ReportLevelRewards(game, centre->dataParts->level);
    }
    if (reply.is_event_update != 1) return;
    BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
    EventManager::instance()->SetEvents(reply.arrEvent);
    EventManager::instance()->CompleteCheck();
    game.modalPopScrollView->SetModalPopScrollViewQuestOnly();
}

// Of the parts under work the one that is done first.
Ref<PartsController> PartsDoneFirst(const ShipData& ship) {
    Ref<PartsController> first;
    for (PartsController& part : ship.AllParts()) {
        if (!part.dataParts->IsBuildAndUpgrade()) continue;
        // Strictly less keeps the first of equals: with 40, 15 and 15 seconds left, the second
        // part is chosen.
        if (!first || part.dataParts->GetBuildRemainTime() < first->dataParts->GetBuildRemainTime()) first = &part;
    }
    return first;
}

}  // namespace

void ShowNextLevel(GameManager& game, int id_parts, WorkEnd end) {
    Ref<PartsController> part = PartsUnderWork(game, id_parts);
    if (!part || !game.WWWS()->GetGeneralParts(part->kind_parts, part->dataParts->level + 1)) return;
    if (part == game.selectParts) game.DropSelection();
    // An own share in the record, which keeps it alive when ReplaceParts exchanges the controller.
    const Shared<Parts> record = part->dataParts;
    ++record->level;
    record->dt_upgrade_end = 0;
    record->is_complete = 1;
    record->dt_skill_charge_end = record->GetSkillChargeRemainTime();  // The charge goes on from now.
    record->GetTimeSet();
    record->SetTimeDtPD();  // nothing was produced during the work, and the server begins anew too
    part->InitPart(record, false);
    // A part built at once keeps its controller, and just its menu and tool are closed. Otherwise
    // ReplaceParts may return another one, and everything below must use that.
    if (end == WorkEnd::ConstructedNow) {
        if (part->uiTouchPop) part->uiTouchPop->SetVisible(false);
        part->CloseTool(false, false);
    } else {
        part = game.PM()->ReplaceParts(part, true);
    }
    if (record->kind_parts == IC_hangar) game.PM()->myShip->hangarParts = part;
    game.PM()->myShip->CheckPowerSuplyEquip(false);
    Repairs::Reprice(*record);
    Repairs::ShowRest(id_parts);
    MarkWhatLevelUnlocks(game, *part->generalLutParts);
    game.RefreshStocksAndGauges();
    if (end != WorkEnd::Completed && game.uiUpgrade->object->Active()) game.uiUpgrade->ShowUpgradeButton();
    game.uiFormationSideBtn->InitFormationBtns();
    // Kind and level are copied, so the follow-up deals with the level that was celebrated even if
    // the record changes meanwhile.
    const auto celebrated = [&game, end, kind = record->kind_parts, level = record->level] {
        AfterLevelCelebration(game, end, kind, level);
    };
    PopupManager::instance()->OpenLevelUpPopup(part, IfAlive(&game, celebrated));
}

// Called after the old values are back in the record. The whole ship is rebuilt because the part's
// controller may have been replaced.
void ShowLostLevel(GameManager& game, const Parts& record) {
    if (const Ref<LevelupEffect> celebration = PopupManager::instance()->levelupEffect) celebration->Abandon();
    Repairs::Reprice(record);
    game.RebuildHomeShip();
    game.uiResouce->ShowResInfo();  // The stores of a lower command centre are smaller.
}

// Runs after the server has agreed. Level 1 means a finished construction, since a new part starts
// at level 0; from 2 on it is an upgrade.
void ReportNewLevel(int kind, int level) {
    if (kind == Comandcenter) PublicFunc::instance()->CheckLevelAchievement();
    if (level == 1) BlackBoxManager::instance()->PartsConstruct(kind);
    else BlackBoxManager::instance()->PartsUpgrade(kind, level);
}

// For work whose time is up, so it costs nothing. The action done runs last and after a good reply
// alone: not on refusal, nor when the part is no longer under work.
void GameManager::CompleteParts(int id_parts, Action done) {
    const Ref<PartsController> part = PartsUnderWork(*this, id_parts);
    if (!part) return;
    const WorkEndAnswers answers = ShowNextLevelAhead(*this, Shared<Parts>(part->dataParts), WorkEnd::Completed, 0);
    const auto accepted = [this, answers, done](DoPartsUpgradeComeleteOutput& reply) {
        answers.accepted();
        ReceivedUpgradeComplete(reply);
        if (done) done();
    };
    WWWS()->DoPartsUpgradeComplete(id_parts, IfAlive(this, accepted), {}, answers.refused);
}

// The caller has to make sure that the player can pay, since the uranium is taken without a test.
void GameManager::FinishPartsNow(int id_parts, int uranium) {
    const Ref<PartsController> part = PartsUnderWork(*this, id_parts);
    if (!part) return;
    const Shared<Parts> record = part->dataParts;
    // Has to be read before ShowNextLevelAhead raises the level from 0 to 1; afterwards a new part
    // would be sent as an upgrade.
    const bool isNew = record->level == 0;
    const WorkEndAnswers answers =
        ShowNextLevelAhead(*this, record, isNew ? WorkEnd::ConstructedNow : WorkEnd::UpgradedNow, uranium);
    const auto constructed = [this, answers](BaseOutputWithPartsID& reply) {
        answers.accepted();
        ReceivedConstructFinishNow(reply);
    };
    const auto upgraded = [this, answers](DoPartsUpgradeFinishOutput& reply) {
        answers.accepted();
        ReceivedUpgradeFinishNow(reply);
    };
    if (isNew) WWWS()->DoPartsConstructionFinish(id_parts, IfAlive(this, constructed), answers.refused);
    else WWWS()->DoPartUpgradeFinish(id_parts, IfAlive(this, upgraded), answers.refused);
}

void GameManager::ReceivedConstructFinishNow(const BaseOutputWithPartsID& reply) {
    TakeStocks(reply);
    if (CentreWithId(*this, reply.id_parts)) SM()->ChangeNPCMONwhenCCLvup();
}

void GameManager::ReceivedUpgradeFinishNow(const DoPartsUpgradeFinishOutput& reply) {
    TakeStocks(reply);
    TakeNewsOfNewLevel(*this, reply);
}

void GameManager::ReceivedUpgradeComplete(const DoPartsUpgradeComeleteOutput& reply) {
    TakeNewsOfNewLevel(*this, reply);
    uiFormationSideBtn->InitFormationBtns();
}

void GameManager::ReceivedSkillChargeFinishNow(const BaseOutputWithPartsID& reply) {
    TakeStocks(reply);
    // The charge is cleared in the ship's list of records and in the controller's record, so that
    // both agree whichever is read next.
    for (const Shared<Parts>& record : PM()->listReqPartsMyShip)
        if (record->id_parts == reply.id_parts) record->dt_skill_charge_end = 0;
    if (const Ref<PartsController> part = PM()->GetPartsController(reply.id_parts, *PM()->myShip)) {
        part->dataParts->dt_skill_charge_end = 0;
        part->dataParts->GetTimeSet();
        part->InitPart(Shared<Parts>(part->dataParts), false);
        if (part->uiTouchPop) part->uiTouchPop->SetVisible(false);
        Repairs::ShowRest(reply.id_parts);
    }
    if (selectParts && selectParts->dataParts->id_parts == reply.id_parts) DropSelection();
    PM()->RefreshBubbles();
}

// Offers to finish the work that ends soonest. errDel runs at once if there is none, or after the
// server has accepted a completion that was due; the paid way does not call it.
void GameManager::AskConstructShipWorkDone(Action errDel) {
    const Ref<PartsController> part = PM()->myShip ? PartsDoneFirst(*PM()->myShip) : nullptr;
    if (!part) {
        if (errDel) errDel();
        return;
    }
    const Ref<PopupManager> popups = PopupManager::instance();
    // The answers hold the id, and the part is looked up anew when the player decides, as it may
    // be gone or finished by then.
    const int id = part->dataParts->id_parts;
    const int64_t seconds = part->dataParts->GetBuildRemainTime();
    const std::string question =
        Format(Localized("STRKEY#ROBOT#BUSY#ASK#FINISH#ROBOTJOB"), Localized(part->generalLutParts->name));
    if (seconds <= 0)
        return popups->OpenBaseSelectPopup(question, IfAlive(this, [this, id, errDel] { CompleteParts(id, errDel); }),
                                           {});

    // Worked out once, so the price shown is the price paid, even if the player thinks it over
    // while the time runs on.
    const int price = PublicFunc::instance()->GetUraniumFromTime(seconds, true);
    const Action finish = IfAlive(this, [this, id, price] {
        if (!PublicFunc::instance()->CheckNeedMoreUranium(price)) FinishPartsNow(id, price);
    });
    // Without a whole unit to pay there is no price to show, and a plain message leads to the same
    // finish.
    if (price < 1) return popups->OpenBasePopup("STRKEY#NOTICETITLE", question, finish);
    popups->OpenBaseSelectResPopup("STRKEY#NOTICETITLE", question, "", "STRKEY#NOTHANKS", price, 0, EResType::uranium,
                                   EResType::none, finish, {}, {});
}
