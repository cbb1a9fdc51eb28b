// The scenario: events that the server sends and that react to what the player does.
#pragma once

#include "core/MonoSingleton.h"
#include "shared/Records.h"

// Places that the story knows.
enum class EPLACE {
    BlackMarket = 2,
    ConstructShip = 3,
    Interceptor = 4,
    Sector = 5,
    Universe = 6,
    BlackMarket_rumor = 14,
    Kiv = 32,
    HasteAd = 33,
    ConstructShip_painting = 34,
    Guild = 43
};
// What events wait for.
enum class ECondition { EnterPlace = 6, PartsSelect = 13, PartsConstructComplete = 16 };

class EventManager : public MonoSingleton<EventManager> {
public:
    List<Shared<NxEvent>> arrEvent;  // pending

    void SetEvents(const List<Shared<NxEvent>>& events);  // the pending ones, each with its row
    void MainCheckWithData(const List<Shared<NxEvent>>& events, bool afterBattle);
    int GetLutEventId(int id_event);
    bool IsEventIngCheck(int id_lut_event);
    bool IsEventIngCheck(int id_lut_event, int& id_event);
    void IsEventIngCheckAndNext() {}
    void CBattleResult(bool /*bWin*/, int /*objcet_type*/, int /*object_sub_type_1*/, int /*id_named*/) {}
    void CBattleResultLose(int /*objcet_type*/, int /*object_sub_type_1*/) {}
    void CEnterPlace(EPLACE) {}
    void CClickSectorObjcet(int /*object_type*/, int /*sub_type*/, int /*id_named*/) {}
    void CCheckRumor(int /*id_lut_rumor*/) {}
    void ConditionCheck(ECondition, int, int, int) {}
    void CheckNectEvent(std::function<void()>) {}
    void CompleteCheck() {}
    void CGetItem(int /*id_lut_item*/) {}
    // The story may have its say before and after a battle; `done` goes on with the battle in either case.
    void BattleStartDialog(int /*battleType*/, int /*subType*/, int /*idNamed*/, std::function<void(int, int)> done) {
        done(0, 0);
    }
    void BattleEndDialog(int /*battleType*/, int /*subType*/, int /*idNamed*/, int isWin,
                         std::function<void(int, int)> done) {
        done(isWin, 0);
    }
    void EOpenChangeNicName(int /*id_event*/) {}
    bool GetCheckConstructionLvUpEvent() { return {}; }  // true: the story holds upgrades back
    void GetCheckKIVDialog() {}
    // Whether the story takes over because all robots are busy.
};
