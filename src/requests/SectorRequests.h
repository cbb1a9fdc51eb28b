// The objects of the sector, the universe, and the player's colonies.
#pragma once

#include "net/Requests.h"

struct ReqColonyItctOutput;
struct ReqColonyOutput;
struct ReqMyColonyOutput;
struct ReqSectorNewOutput;
struct ReqUniverseOutput;
struct SectorMoveOutput;

class SectorRequests : protected Requests {
public:
    // All objects of the player's sector, or one kind anew. Lists that were not asked for are absent.
    void ReqSectorNew(Reply<ReqSectorNewOutput> done, Refused refused = {});
    void ReqSectorRefreshUserDeath(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused = {});
    void ReqSectorRefreshNPCMON(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused = {});
    void ReqSectorRefreshQuest(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused = {});

    void ReqUniverse(Reply<ReqUniverseOutput> done, Refused refused = {});
    void DoSectorMove(bool is_uranium_move, int id_sector, bool is_free_move, Reply<SectorMoveOutput> done,
                      Refused refused = {});

    // Colonies. A change of the garrison is told as differences by kind; negative ones come home.
    void ReqMyColony(Reply<ReqMyColonyOutput> done, Refused refused = {});
    void DoColonyWithdraw(int id_colony, Reply<ReqColonyOutput> done, Refused refused = {});
    void DoColonyItctChange(int id_colony, int itctN1, int itctN2, int itctN3, Reply<ReqColonyItctOutput> done,
                            Refused refused = {});

    // Nothing calls these at present.
    void ReqColonyItct(int id_colony, Reply<ReqColonyItctOutput> done, Refused refused = {});
};
