// Battles: targets looked at, fights begun and their results reported.
#pragma once

#include "net/Requests.h"

class InterceptorController;
class PartsController;
struct DoColonyOutput;
struct DoMonsterOutput;
struct DoNamedPowerBattleOutput;
struct DoNpcOutput;
struct DoPvPDummyOutput;
struct DoPvPOutput;
struct DoPvPRevengeOutput;
struct NewResultPvpOutput;
struct ReqBattleEndCheckOutput;
struct ReqColonyOutput;
struct ReqMonsterArenaOutput;
struct ReqMonsterOutput;
struct ReqNPCOutput;
struct ReqPvPDummyOutput;
struct ReqPvPOutput;
struct ResultPvpOutput;

class BattleRequests : protected Requests {
public:
    // A target of the map, by its `id_object`
    void ReqPvP(int id_object, Reply<ReqPvPOutput> done, Refused refused = {});
    void ReqPvPRevenge(int id_object, Reply<ReqPvPOutput> done, Refused refused = {});
    void ReqPvPDummy(int id_object, Reply<ReqPvPDummyOutput> done, Refused refused = {});
    void ReqColony(int id_object, Reply<ReqColonyOutput> done, Refused refused = {});
    void ReqNPC(int id_object, Reply<ReqNPCOutput> done, Refused refused = {});
    void ReqMonster(int id_object, Reply<ReqMonsterOutput> done, Refused refused = {});

    // A fight begins. The flag pays what is missing of the food in uranium.
    void DoPvp(bool is_uranium_enter, int id_sector, int id_object, Reply<DoPvPOutput> done, Refused refused = {});
    void DoPvpRevenge(int id_sector, int id_object, int id_revenge, Reply<DoPvPRevengeOutput> done,
                      Refused refused = {});
    void DoPvpDummy(bool is_uranium_enter, int id_sector, int id_object, Reply<DoPvPDummyOutput> done,
                    Refused refused = {});
    void DoColony(bool is_uranium_enter, int id_sector, int id_object, Reply<DoColonyOutput> done,
                  Refused refused = {});
    void DoNpc(bool is_uranium_enter, int id_sector, int id_object, Reply<DoNpcOutput> done, Refused refused = {});
    void DoMonster(bool is_uranium_enter, int id_sector, int id_object, Reply<DoMonsterOutput> done,
                   Refused refused = {});
    void DoNamedPowerBattle(int id_named, Reply<DoNamedPowerBattleOutput> done, Refused refused = {});

    // Results. Those against players are kept on the phone until the server has confirmed one. `listSkill` names a
    // skill's part once for each use.
    using PartsList = List<Ref<PartsController>>;
    using Fleet = List<Ref<InterceptorController>>;
    void DoResultNpc(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                     Reply<NewResultPvpOutput> done, Refused refused = {});
    void DoResultMonster(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                         Reply<NewResultPvpOutput> done, Refused refused = {});
    void DoResultPvp(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                     Reply<NewResultPvpOutput> done, Refused refused = {});
    void DoResultPvpRevenge(bool win, int idPvpStart, int id_revenge, const PartsList& parts, const Fleet& itct,
                            const PartsList& listYouParts, const Fleet& listYouItct, const List<int>& listSkill,
                            Reply<ResultPvpOutput> done, Refused refused = {});
    void DoResultPvpDummy(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct,
                          const List<int>& listSkill, Reply<ResultPvpOutput> done, Refused refused = {});
    // `itct` are those that took off.
    void DoResultColony(bool bGiveup, bool win, const Fleet& itct, const Fleet& listYouItct, Reply<BaseOutput> done,
                        Refused refused = {});
    // Sends a result again that an earlier run of the game kept, with the type that was kept beside it. `ended` hears
    // of any answer.
    void ResendResult(int type, JsonObject kept, std::function<void()> ended);

    // What happened to the ship while the player was away; read once its notice is closed.
    void ReqBattleEndCheck(Reply<ReqBattleEndCheckOutput> done, Refused refused = {});
    void DoReadBattleNoti(Refused refused = {});

    // Nothing calls these at present.
    void ReqMonsterArena(int id_object, Reply<ReqMonsterArenaOutput> done, Refused refused = {});
};
