/*
 * Keeps the list of pending events from the server and plays each one when its condition is met.
 * Reports from the game and CompleteCheck put matching events into immiEventQueue; StartNext takes
 * the first that can play now, EventStart carries it out, and Complete tells the server. The reply
 * brings a new list and sets off the next check, so events chain from one to the next. SetEvents
 * has to come first, as the other methods read the table row it attaches to each event. The set
 * completing holds the ids whose reply is still due and keeps them from running twice.
 */
#include "missions/EventManager.h"

#include "battle/parts/PartsController.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/AttackedAlarmPopup.h"
#include "game/home/KivAD.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "map/SectorManager.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/BlackBoxManager.h"
#include "missions/ClientEventManager.h"
#include "missions/events/UIKivPannel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

template struct Registered<EventManager>;

namespace {

// Rows of the tables that have rules of their own.
constexpr int kBusyRobotsEvent = 1, kRichPlayerEvent = 122, kFoodRaisedEvent = 146;
constexpr int kFoodRaisedGoal = 69;
constexpr int kRichPlayerUranium = 100;
constexpr int kWeaponsAtStart = 4, kMostWeaponsCounted = 2;
constexpr float kLookForFreeScreenSeconds = 0.1f;
constexpr int kNarrator = 100;  // What she says is a notice, not a dialogue.

bool WaitsFor(const LUTEvent& row, CONDITION_TYPE condition) { return row.condition_type == condition; }

bool WaitsForHome(const LUTEvent& row) {
    return WaitsFor(row, CONDITION_TYPE::ENTER_PLACE) && row.cv_1 == static_cast<int>(EPLACE::Main);
}

// Both tests are needed: a GameManager alone doesn't tell that no battle is running.
bool IsAtHomeOutsideBattle() { return GameManager::IsCreate() && !PublicFunc::instance()->bBattleIng; }

bool IsHomeViewOpen() { return IsAtHomeOutsideBattle() && GameManager::instance()->IsMain(); }

// Somebody else speaks, asks or guides. A second dialogue would take the place of the first.
bool IsScreenBusy() {
    if (!GameManager::IsCreate()) return true;  // She is on her way to a new login, which brings all that is pending.
    // A tutoIdx of -1 means that no tutorial step is active.
    if (!PopupManager::instance()->MayInterrupt() || PublicVar::tutoIdx != -1) return true;
    if (ClientEventManager::instance()->IsGuiding()) return true;
    return IsAtHomeOutsideBattle() && GameManager::instance()->objCantTouchImage->Active();
}

// Tells which event types need a free screen. Types not named here start at once, even those that
// put up a short notice, such as RUMOR_ACTIVE.
bool HasToWait(const LUTEvent& row) {
    switch (static_cast<EVENT_TYPE>(row.event_type)) {
        // IsScreenBusy has to come first: it is true without a GameManager, so the right side is
        // reached only when there is one.
        case EVENT_TYPE::BOTTOM_MENU_ADD: return IsScreenBusy() || GameManager::instance()->bChangeUIAnimation;
        case EVENT_TYPE::DIALOG_POP:
        case EVENT_TYPE::PHONE_POP:
        case EVENT_TYPE::TYPO_POP:
        case EVENT_TYPE::CLIENT_EVNET:
        case EVENT_TYPE::SHOW_KIVDIALOG:
        case EVENT_TYPE::SHOW_CHANGENICKNAME: return IsScreenBusy();
        default: return false;
    }
}

// A mission that BlackBoxManager doesn't have counts as not complete.
bool IsMissionComplete(int id_lut_black_box) {
    const Shared<BlackBox> mission = BlackBoxManager::instance()->GetBlackBox(id_lut_black_box);
    return mission && mission->is_complete == 1;
}

// Compares what was reported with the row's cv_1 to cv_3. In the ordinary case a 0 in the row
// accepts whatever was reported: a row with 3, 0, 0 fits the report 3, 7, 12 but not 4, 7, 12.
bool ReportSatisfies(const LUTEvent& row, int value1, int value2, int value3) {
    const auto fits = [](int wanted, int value) { return wanted == 0 || wanted == value; };
    switch (static_cast<CONDITION_TYPE>(row.condition_type)) {
        // No report fulfils these. IMMEDIATELY is picked up by CompleteCheck, and
        // BLACKBOX_COMPLETE by CheckNectEvent and IsEventIngCheckAndNext.
        case CONDITION_TYPE::NONE:
        case CONDITION_TYPE::IMMEDIATELY:
        case CONDITION_TYPE::BLACKBOX_COMPLETE:
        case CONDITION_TYPE::BATTLE_WIN_100: return false;
        case CONDITION_TYPE::ITEM_HAVE_AND_ENTER_PLACE:
            // The place comes in value2, because cv_1 holds the item. An item of 0 means that none
            // is needed, but the place must match exactly, even when it is 0.
            return (row.cv_1 == 0 || PublicFunc::instance()->GetHaveItem(row.cv_1)) && value2 == row.cv_2;
        // The reported values don't count here; the state of the part is looked up at this moment.
        case CONDITION_TYPE::PARTS_CONSTRUCT_COMPLETE: return GameManager::instance()->IsConstructParts(row.cv_1);
        // cv_1 is an upper limit: a row with 30 fits a reported 30 or 12, but not 31.
        case CONDITION_TYPE::CHECK_PARTS_DURABILITY: return row.cv_1 >= value1;
        // Here a 0 in cv_2 is a real value and not a wildcard, so such a row fits only a reported
        // 0.
        case CONDITION_TYPE::BATTLE_RESULT_LOSE: return fits(row.cv_1, value1) && value2 == row.cv_2;
        default:
            // This row has a demand beyond its condition: with 99 uranium it doesn't fit, with 100
            // it goes on to the ordinary comparison.
            if (row.id_lut_event == kRichPlayerEvent &&
                WWWServer::instance()->nx_basic->uranium_num < kRichPlayerUranium)
                return false;
            return fits(row.cv_1, value1) && fits(row.cv_2, value2) && fits(row.cv_3, value3);
    }
}

// The red marks learn of it only when the home view asks again, and the list of rumours when she opens it again.
void ShowNewRumour() {
    if (!GameManager::IsCreate() || !GameManager::instance()->homeNotice) return;
    GameManager& game = *GameManager::instance();
    game.homeNotice->is_rumor_notice = 1;
    game.CheckNewMark();
    const Ref<UIBlackMarketPanel> market = game.uiBlackMarket;
    // The list is asked for again only while the rumours are in view.
    if (game.IsOpen(market) && market->page == EBlackMenu::eRumor)
        WWWServer::instance()->ReqRumor(IfAlive(market.Get(), &UIBlackMarketPanel::SetRumor));
}

}  // namespace

// A pack that the table doesn't know gives an empty list, so callers needn't check for null but
// must check before they read the first line.
List<Shared<LUTDialog>> DialogLines(int id_dialog_pack) {
    const auto* lines = WWWServer::instance()->dicLUTDialog.Find(id_dialog_pack);
    return lines ? *lines : List<Shared<LUTDialog>>();
}

// Needs an existing GameManager; EventCompleteEnd checks for one before it calls.
void AnnounceCompletedMission(bool withNotice) {
    if (withNotice) PopupManager::instance()->OpenNoticePopup("STRKEY#BLACKBOXCOMQUEST", true);
    GameManager& game = *GameManager::instance();
    if (game.homeNotice) game.homeNotice->is_black_box_notice = 1;  // or the next look at all marks would hide it
    game.uiMainSideBtn->btnLogBook->object->Get<UIButton>()->newMark->SetActive(true);
    WWWServer::instance()->DoCheckBlackboxCompleteNotice();
    SectorManager::instance()->bMissionEnded = true;
}

// Events that the tables don't know can never play.
void EventManager::SetEvents(const List<Shared<NxEvent>>& events) {
    // The list is copied but the events are shared, so the rows attached below show up in the
    // caller's events too. Events already queued come from an older list and keep their own rows.
    arrEvent = events;
    std::erase_if(arrEvent, [](const Shared<NxEvent>& event) {
        const auto* row = event ? WWWServer::instance()->dicLUTEvent.Find(event->id_lut_event) : nullptr;
        if (row) event->lut = *row;
        return !row;
    });
}

// After a battle the events are only stored; they wait until a later check or report queues them.
void EventManager::MainCheckWithData(const List<Shared<NxEvent>>& events, bool bBattleReturn) {
    SetEvents(events);
    if (!bBattleReturn) CompleteCheck();
}

// Queues what needs no report: immediate events wherever the player is, and events for the home
// view only if it is open now.
void EventManager::CompleteCheck() {
    const bool atHome = IsHomeViewOpen();  // A revenge is fought with no panel open, too.
    QueueAndStart([atHome](const LUTEvent& row) {
        return WaitsFor(row, CONDITION_TYPE::IMMEDIATELY) || (atHome && WaitsForHome(row));
    });
}

void EventManager::ConditionCheck(CONDITION_TYPE cType, int value1, int value2, int value3) {
    QueueAndStart(
        [=](const LUTEvent& row) { return WaitsFor(row, cType) && ReportSatisfies(row, value1, value2, value3); });
}

// Adds the pending events that fit, at most once per id_event, and starts something only after the
// walk, since starting an event could change the lists. StartNext runs even when nothing fits, so
// each report also gives waiting events a chance.
void EventManager::QueueAndStart(const std::function<bool(const LUTEvent&)>& fits) {
    for (const Shared<NxEvent>& event : arrEvent) {
        const bool waits =
            std::ranges::any_of(immiEventQueue, [&](const auto& other) { return other->id_event == event->id_event; });
        if (!waits && fits(*event->lut)) immiEventQueue.push_back(event);
    }
    StartNext();
}

// Events that need the screen let the silent ones pass.
void EventManager::StartNext() {
    // An event can be finished by other means while it waits. Once it has left arrEvent, or its
    // completion is under way, playing it would repeat it.
    std::erase_if(immiEventQueue, [this](const Shared<NxEvent>& event) {
        return GetLutEventId(event->id_event) == 0 || completing.contains(event->id_event);
    });
    // With a dialogue first and an item event second, a busy screen lets the item event start
    // while the dialogue keeps its place. One event starts per call; the reply to its completion
    // leads back here for the next.
    const auto ready = std::ranges::find_if(immiEventQueue, [](const auto& event) { return !HasToWait(*event->lut); });
    if (ready == immiEventQueue.end()) {
        // One routine is enough to watch the screen, and it calls StartNext itself, so without
        // this test each look could start another.
        if (!immiEventQueue.empty() && !RoutineRuns(&EventManager::CoStartWhenScreenIsFree))
            StartRoutine(&EventManager::CoStartWhenScreenIsFree);
        return;
    }
    // The shared pointer keeps the event alive after the erase, and the event leaves the queue
    // before it starts, so a nested StartNext can't pick it again.
    const Shared<NxEvent> next = *ready;
    immiEventQueue.erase(ready);
    EventStart(*next);
}

Routine EventManager::CoStartWhenScreenIsFree() {
    // The routine ends with the queue. StartNext starts a new one when something has to wait
    // again.
    while (!immiEventQueue.empty()) {
        co_await Seconds{kLookForFreeScreenSeconds};
        if (!GameManager::IsCreate()) immiEventQueue.clear();  // The next login brings all that is pending.
        // What waited for the home view is queued again when the player is back there.
        std::erase_if(immiEventQueue, [](const auto& event) { return WaitsForHome(*event->lut) && !IsHomeViewOpen(); });
        StartNext();
    }
}

void EventManager::AskForAttacks() {
    if (!IsHomeViewOpen()) return;
    WWWServer::instance()->ReqBattleEndCheck(IfAlive(this, [this](ReqBattleEndCheckOutput& reply) {
        // A newer reply replaces an alarm that is still waiting for a free screen.
        StopRoutine(&EventManager::CoAlarm);
        // Both kinds of attack count together: 0 and 0 leave no alarm, 1 and 2 give one alarm for
        // both.
        if (reply.pvpResult->pvp_battle_count + reply.pvpResult->colony_battle_count > 0)
            StartRoutine(&EventManager::CoAlarm, reply.pvpResult);
    }));
}

// If she leaves the home view first, it is asked for again when she is back.
Routine EventManager::CoAlarm(Shared<PvpResult> attacks) {
    while (IsHomeViewOpen() && IsScreenBusy()) {
        // An open alarm would keep the screen busy itself, and once closed it would be followed by
        // a second one.
        if (PopupManager::IsOpenPop(PopupManager::instance()->attakedAlarmPopup)) co_return;
        co_await Seconds{kLookForFreeScreenSeconds};
    }
    // The loop also ends when the player leaves the home view, so that is tested once more.
    if (IsHomeViewOpen()) GameManager::instance()->PvpNotiShow(attacks);
}

void EventManager::CClickSectorObjcet(int object_type, int sub_type, int id_named) {
    // A named object is reported by its id alone, as 0, 0, id. A row that asks for an object type
    // then doesn't fit, while a row with three zeros does.
    if (id_named != 0) ConditionCheck(CONDITION_TYPE::SECTOR_OBJECT_CLICK, 0, 0, id_named);
    else ConditionCheck(CONDITION_TYPE::SECTOR_OBJECT_CLICK, object_type, sub_type);
}

// Entering a place makes two reports, since rows that also ask for an item expect the place in the
// second value.
void EventManager::CEnterPlace(EPLACE ePlace) {
    ConditionCheck(CONDITION_TYPE::ENTER_PLACE, static_cast<int>(ePlace));
    CItemHaveAndEnterPlace(ePlace);
}

void EventManager::CItemHaveAndEnterPlace(EPLACE ePlace) {
    ConditionCheck(CONDITION_TYPE::ITEM_HAVE_AND_ENTER_PLACE, 0, static_cast<int>(ePlace));
}

// A win is reported twice, once as a result and once as a win. A defeat makes just the first
// report here; BATTLE_RESULT_LOSE comes from CBattleResultLose.
void EventManager::CBattleResult(bool bWin, int object_type, int sub_type, int id_named) {
    ConditionCheck(CONDITION_TYPE::BATTLE_RESULT, object_type, sub_type, id_named);
    if (bWin) ConditionCheck(CONDITION_TYPE::BATTLE_RESULT_WIN, object_type, sub_type, id_named);
}

void EventManager::CBattleResultLose(int object_type, int enemyHadCraft) {
    ConditionCheck(CONDITION_TYPE::BATTLE_RESULT_LOSE, object_type, enemyHadCraft);
}

// An action that can't play now leaves its event pending until it matches again.
void EventManager::EventStart(const NxEvent& event) {
    // What ev_1 means depends on the event type: a dialogue pack, a chapter or the number of a
    // scene, for example.
    const int id = event.id_event, value = event.lut->ev_1;
    const Ref<PopupManager> popups = PopupManager::instance();
    // Takes and ignores whatever arguments a popup passes, so one callback serves them all, and it
    // completes the id captured here.
    const auto complete = IfAlive(this, [this, id](auto...) { Complete(id); });
    switch (static_cast<EVENT_TYPE>(event.lut->event_type)) {
        case EVENT_TYPE::NONE:
            // Other rows without an action stay pending; a check by mission may complete them.
            if (WaitsFor(*event.lut, CONDITION_TYPE::RUMOR_CONFIRM)) Complete(id);
            return;
        case EVENT_TYPE::DIALOG_POP: return EOpenDialogPopup(id, value);
        case EVENT_TYPE::PHONE_POP: return popups->OpenPhonePopup(id, value, DialogLines(value), complete);
        case EVENT_TYPE::TYPO_POP:
            // A value of 3 looks up the text STRKEY#CHAPTER#3.
            return popups->OpenTypoPopup(value, id, Localized(Concat("STRKEY#CHAPTER#", value)), complete);
        case EVENT_TYPE::RUMOR_ACTIVE:
            popups->OpenNoticePopup("STRKEY#ADD#RUMOR", true, {}, true);
            // The notice shows at once, but the marks and the list change only after the server
            // has confirmed the event.
            return Complete(id, ShowNewRumour);
        case EVENT_TYPE::BOTTOM_MENU_ADD:
            if (GameManager::IsCreate() && !GameManager::instance()->bChangeUIAnimation)
                GameManager::instance()->uiMain->SetShowAnimationButton(id, value, complete);
            return;
        // If the scene can't play, the callback is not run. The id then never enters completing,
        // and the event can be queued again.
        case EVENT_TYPE::CLIENT_EVNET: return ClientEventManager::instance()->StartClientEvent(id, value, complete);
        case EVENT_TYPE::SHOW_KIV:
            return EShowVisitor(id, "STRKEY#NOTICESHOWKIVAD", [value] { GameManager::instance()->ShowKivAd(value); });
        case EVENT_TYPE::SHOW_HEAST:
            return EShowVisitor(id, "STRKEY#NOTICESHOWHASTEAD", [] { GameManager::instance()->ShowCargoAD(); });
        case EVENT_TYPE::SHOW_KIVDIALOG:
            // In a closed studio it could not end, and would hold the back key for good.
            if (IsAtHomeOutsideBattle() && GameManager::instance()->IsOpen(GameManager::instance()->uiKiv))
                GameManager::instance()->uiKiv->StartDialog(value, complete);
            return;
        case EVENT_TYPE::SHOW_CHANGENICKNAME: return EOpenChangeNicName(id);
        // These happen on the server.
        case EVENT_TYPE::BLACKBOX_TASK_ADD:
        case EVENT_TYPE::MODAL_POP:
        case EVENT_TYPE::BLACKBOX_POWER_COMPLETE:
        case EVENT_TYPE::EVENT_CHECK:
        case EVENT_TYPE::ITEM_ADD:
        case EVENT_TYPE::ITEM_DEL: return Complete(id);
        default: return;
    }
}

void EventManager::EOpenDialogPopup(int id_event, int id_dialog_pack) {
    const List<Shared<LUTDialog>> lines = DialogLines(id_dialog_pack);
    // The first line decides. With the narrator, only that line is shown and the event completes
    // without waiting for the player; with no lines it completes silently, so a missing text can't
    // hold up the story.
    if (lines.empty() || lines[0]->npc == kNarrator) {
        if (!lines.empty()) PopupManager::instance()->OpenNoticePopup(lines[0]->dialog_text, false);
        return Complete(id_event);
    }
    PopupManager::instance()->OpenDialogPopup(id_event, id_dialog_pack, lines,
                                              IfAlive(this, [this](int ended, int) { Complete(ended); }), true);
}

// Away from home the visitor isn't shown, but the event completes all the same.
void EventManager::EShowVisitor(int id_event, const char* notice, const Action& show) {
    if (IsAtHomeOutsideBattle()) {
        PopupManager::instance()->OpenNoticePopup(notice, true);
        show();
    }
    Complete(id_event);
}

void EventManager::EOpenChangeNicName(int id_event) {
    // Complete would ignore a repeated id without a word, so it is tested here too; otherwise the
    // name popup could open twice for one event.
    if (!IsAtHomeOutsideBattle() || IsScreenBusy() || completing.contains(id_event)) return;
    // The event counts from the moment the popup opens, whatever the player does in it.
    Complete(id_event);
    GameManager::instance()->OpenNickName();
}

void EventManager::Complete(int id_event, Action completed) {
    // The insert fails while a request for this id is under way. The call then ends here, and its
    // completed action is dropped.
    if (!completing.insert(id_event).second) return;
    const auto done = [this, id_event, completed](DoEventCompleteOutput& reply) {
        // Freed before the reply is worked through, because that runs StartNext: an event that the
        // server still lists may then play again.
        completing.erase(id_event);
        EventCompleteEnd(reply);
        if (completed) completed();
    };
    WWWServer::instance()->DoEventComplete(
        id_event, IfAlive(this, done),
        IfAlive(this, [this, id_event](const DefaultMsg&) { completing.erase(id_event); }));
}

void EventManager::EventCompleteEnd(DoEventCompleteOutput& reply) {
    // The new list goes in first, since every check below works on it.
    SetEvents(reply.arrEvent);
    if (GameManager::IsCreate()) {
        if (reply.is_black_box_complete_notice == 1) AnnounceCompletedMission(true);
        // The items are booked only while there is a GameManager; the events and missions are
        // taken over in either case.
        if (!reply.add_item.empty()) PublicFunc::instance()->AddMyItem(reply.add_item);
        if (!reply.del_item.empty()) PublicFunc::instance()->DelMyItem(reply.del_item);
    }
    const Ref<BlackBoxManager> missions = BlackBoxManager::instance();
    // The missions have to be stored before the checks that follow, which read their state.
    missions->SetBlackBox(reply.arrBlackBox);  // The drawer's cards follow.
    CImmediately();
    CompleteCheck();
    PushWeaponCount();
    if (missions->GetBlackBoxHaveValue(kFoodRaisedGoal) <= 0) return;
    WWWServer::instance()->DoCheckBlackboxCompleteNotice();
    // If the event of the raised food is due, it is completed, and 0.2 seconds after its reply the
    // ship's construction is reported as entered. That reply passes through here as well, but once
    // the event has left the list CheckNectEvent finds nothing more to do.
    CheckNectEvent([this] { CallLater(0.2f, [this] { CEnterPlace(EPLACE::ConstructShip); }); });
}

// Weapons that were built before the mission asked for them count too.
void EventManager::PushWeaponCount() {
    const Shared<BlackBox> mission = BlackBoxManager::instance()->GetBlackBox(BlackBoxManager::kWeaponsMission);
    const Shared<ShipData>& ship = PartsManager::instance()->myShip;
    if (!mission || mission->is_complete == 1 || !ship) return;
    // The reply may come when the screen with the ship has gone.
    const auto isWeapon = [](const PartsController& part) { return part.parts_type == EPartsType::attack; };
    // The four weapons of the start don't count. Five weapons report 1, nine would give 5 and are
    // cut to 2, and four or fewer report nothing.
    const int more = static_cast<int>(std::ranges::count_if(ship->AllParts(), isWeapon)) - kWeaponsAtStart;
    if (more > 0) BlackBoxManager::instance()->ForcedConstructAttackParts(std::min(more, kMostWeaponsCounted));
}

// Returns 0 for an event that is no longer pending, which is how StartNext recognizes one to drop.
int EventManager::GetLutEventId(int id_event) {
    for (const Shared<NxEvent>& event : arrEvent)
        if (event->id_event == id_event) return event->id_lut_event;
    return 0;
}

bool EventManager::IsEventIngCheck(int id_lut_event) {
    int id_event = 0;
    return IsEventIngCheck(id_lut_event, id_event);
}

// id_event is set to 0 when nothing is found. If several pending events share the row, the first
// in the list is taken.
bool EventManager::IsEventIngCheck(int id_lut_event, int& id_event) {
    const auto found = std::ranges::find(arrEvent, id_lut_event, [](const auto& event) { return event->id_lut_event; });
    id_event = found == arrEvent.end() ? 0 : (*found)->id_event;
    return found != arrEvent.end();
}

// Completes one event at most. If none is due, the completed action is dropped without being
// called.
void EventManager::CheckNectEvent(Action completed) {
    for (const Shared<NxEvent>& event : arrEvent)
        if (event->id_lut_event == kFoodRaisedEvent && WaitsFor(*event->lut, CONDITION_TYPE::BLACKBOX_COMPLETE) &&
            IsMissionComplete(event->lut->cv_1))
            return Complete(event->id_event, std::move(completed));
}

// Only the newest event of each quest counts.
void EventManager::IsEventIngCheckAndNext() {
    for (const Shared<NxEvent>& event : arrEvent) {
        // With events 11 and 14 of one quest, only 14 is looked at. If its mission isn't complete,
        // 11 stays pending too, even if its own mission is.
        const bool isHead = std::ranges::none_of(arrEvent, [&](const Shared<NxEvent>& other) {
            return other->lut->id_lut_quest == event->lut->id_lut_quest && other->id_event > event->id_event;
        });
        if (isHead && WaitsFor(*event->lut, CONDITION_TYPE::BLACKBOX_COMPLETE) && IsMissionComplete(event->lut->cv_1))
            Complete(event->id_event);
    }
}

// Brings up the construction ship in any case. The result is true only if the event is pending and
// no robot is free, and the need for a robot has then been reported.
bool EventManager::GetCheckConstructionLvUpEvent() {
    GameManager::instance()->ShowConstructionShip(true);
    if (!IsEventIngCheck(kBusyRobotsEvent) || GameManager::instance()->FreeBuildRobots() > 0) return false;
    CNeedConstructRobot();
    return true;
}

// Only looks and starts nothing. The result also goes to the kivAD sprite, with false as well, so
// an old mark doesn't remain.
bool EventManager::GetCheckKIVDialog() {
    const bool waits = std::ranges::any_of(arrEvent, [](const Shared<NxEvent>& event) {
        const LUTEvent& row = *event->lut;
        return WaitsFor(row, CONDITION_TYPE::ENTER_PLACE) && row.cv_1 == static_cast<int>(EPLACE::Kiv) &&
               row.event_type == EVENT_TYPE::SHOW_KIVDIALOG && row.ev_1 > 0;
    });
    if (GameManager::IsCreate() && GameManager::instance()->kivAD)
        GameManager::instance()->kivAD->SetKivADNewSprite(waits);
    return waits;
}
