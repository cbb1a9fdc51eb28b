// What opponents of the story say before and after their battles.
#include "engine/storage/Preferences.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/ClientEventManager.h"
#include "missions/EventManager.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/SectorObject.h"

namespace {

constexpr int kBobGreeting = 16, kKaibaFirstGreeting = 40, kKaibaGreeting = 41;

// One row per named opponent. BattleEndDialog takes one pack from it by the outcome, so
// NAMED_kaiba answers a win with 43 and a loss with 42.
struct Farewell {
    int idNamed, afterWin, afterLoss;  // Dialogue packs; 0 none.
};
constexpr Farewell kFarewells[] = {
    {NAMED_bob, 17, 0}, {NAMED_eden_island, 45, 45}, {NAMED_kaiba, 43, 42}, {NAMED_noisy_pig, 26, 26}};

// The first battles against Zeta's patrols.
constexpr int kFirstZetaEvent = 27, kLastZetaEvent = 33, kZetaGoal = 12;
constexpr int kZetaGreeting = 9, kZetaBeaten = 10, kZetaGloats = 11, kZetaGivesUp = 14;
constexpr int kAfterZetaClientEvent = 7;

bool IsZetaBattle(int battleType, int crew) {
    return battleType == OBJ_npc && crew == static_cast<int>(ECrewType::zeta);
}

bool IsSilentOpponent(int objectSubType1, int idNamed) {
    // There may be no battle object, so it is tested before its type is read.
    const Shared<SectorObject>& target = SectorManager::instance()->battleObject;
    return (objectSubType1 == 0 && idNamed == 0) || (target && target->object_type == OBJ_event);
}

// `arg` comes back in the place of the event's id.
void OpenBattleDialog(int arg, int id_dialog_pack, const DialogPopupDel& del) {
    // Pack 0 means silence and skips the table lookup.
    const List<Shared<LUTDialog>> lines = id_dialog_pack == 0 ? List<Shared<LUTDialog>>() : DialogLines(id_dialog_pack);
    // With nothing to say, `del` runs at once with pack 0, so the battle or its result never waits
    // for a dialogue that does not open.
    if (lines.empty()) return del(arg, 0);
    // The talk runs at normal speed, whatever time scale was set before.
    Clock::SetScale(1);
    PopupManager::instance()->OpenDialogPopup(arg, id_dialog_pack, lines, del, true);
}

// The stored number serves as a flag: it is 0 until the first greeting, which sets it to 1 and
// saves it, so pack 40 is returned once and 41 from then on.
int KaibaGreeting() {
    if (Preferences::GetInt("NAMED_KAIBA_ATTACK_NUM") != 0) return kKaibaGreeting;
    Preferences::SetInt("NAMED_KAIBA_ATTACK_NUM", 1);
    Preferences::Save();
    return kKaibaFirstGreeting;
}

}  // namespace

void EventManager::BattleStartDialog(int battleType, int objectSubType1, int idNamed, DialogPopupDel del) {
    if (IsSilentOpponent(objectSubType1, idNamed)) return del(0, 0);
    if (idNamed == NAMED_bob) return OpenBattleDialog(0, kBobGreeting, del);
    if (idNamed == NAMED_kaiba) return OpenBattleDialog(0, KaibaGreeting(), del);
    // Other battles than Zeta's pass pack 0, which goes straight on to `del`.
    const bool firstZeta = IsZetaBattle(battleType, objectSubType1) && IsEventIngCheck(kFirstZetaEvent);
    OpenBattleDialog(0, firstZeta ? kZetaGreeting : 0, del);
}

// `isWin` travels through the dialogue in the place of the event's id and comes back as the first
// argument of `del`.
void EventManager::BattleEndDialog(int battleType, int objectSubType1, int idNamed, int isWin, DialogPopupDel del) {
    if (IsSilentOpponent(objectSubType1, idNamed)) return del(isWin, 0);
    const bool won = isWin == 1;
    // A listed opponent ends the search even when its pack is 0: after a loss to NAMED_bob, `del`
    // runs without a talk.
    if (const auto* named = std::ranges::find(kFarewells, idNamed, &Farewell::idNamed); named != std::end(kFarewells))
        return OpenBattleDialog(isWin, won ? named->afterWin : named->afterLoss, del);
    if (!IsZetaBattle(battleType, objectSubType1)) return del(isWin, 0);
    // The first event is tested before the last, so while it runs neither outcome reaches the
    // farewell below.
    if (IsEventIngCheck(kFirstZetaEvent)) return OpenBattleDialog(isWin, won ? kZetaBeaten : kZetaGloats, del);
    if (!won || !IsEventIngCheck(kLastZetaEvent) || !BlackBoxManager::instance()->IsBlackBoxGoalComplete(kZetaGoal, 1))
        return del(isWin, 0);

    // The tutorial skips client events without calling back, and the result has to show all the same.
    OpenBattleDialog(isWin, kZetaGivesUp, [del](int win, int pack) {
        // `del`, `win` and `pack` are captured by value, because the client event may end after
        // this callback has returned.
        if (ClientEventManager::AreSkipped()) return del(win, pack);
        ClientEventManager::instance()->StartClientEvent(0, kAfterZetaClientEvent,
                                                         [del, win, pack](int) { del(win, pack); });
    });
}
