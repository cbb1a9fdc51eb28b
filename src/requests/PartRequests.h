// The ship's parts: built, upgraded, repaired, moved and sold; interceptors in production; the hold.
#pragma once

#include "net/Requests.h"

struct BaseOutputWithMyItem;
struct BaseOutputWithPartsID;
struct BaseOutputWithRes;
struct BrokenParts;
struct ConstructOutput;
struct DoGetPdOutput;
struct DoItctFuncOutput;
struct DoPartsRepairOutput;
struct DoPartsUpgradeComeleteOutput;
struct DoPartsUpgradeFinishOutput;
struct DoRepairFinishOutput;
struct LegendPartsConstructOutput;
struct ReqItctConstructOutput;
struct ReqItctStrgOutput;
struct ReqPartsRedesignOutput;
struct SptUpgradeOutput;

class PartRequests : protected Requests {
public:
    // Building and upgrading. A kind or part below 1 leads to a new login. The flag pays what is missing in uranium.
    void DoPartsConstruct(bool is_uranium_buy, int kind_parts, int x, int y, Reply<ConstructOutput> done,
                          Refused refused = {});
    void DoPartsUpgrade(bool is_uranium_upgrade, int id_parts, Reply<ConstructOutput> done, Refused refused = {});
    void DoLegendPartsConstruct(int kind_parts, int x, int y, Reply<LegendPartsConstructOutput> done,
                                Refused refused = {});
    void DoPartsConstructCancel(int id_parts, Reply<BaseOutputWithMyItem> done, Refused refused = {});
    void DoPartsUpgradeCancel(int id_parts, Reply<BaseOutputWithMyItem> done, Refused refused = {});
    // Finishing at once, for uranium
    void DoPartsConstructionFinish(int id_parts, Reply<BaseOutputWithPartsID> done, Refused refused = {});
    void DoPartUpgradeFinish(int id_parts, Reply<DoPartsUpgradeFinishOutput> done, Refused refused = {});
    // The time of an upgrade has passed. `endDel` follows `done`.
    void DoPartsUpgradeComplete(int id_parts, Reply<DoPartsUpgradeComeleteOutput> done,
                                std::function<void()> endDel = {}, Refused refused = {});

    // Moving, storing and selling
    void DoPartsRedesignOne(int id_parts, int x, int y, Reply<BaseOutput> done, Refused refused = {});
    void DoPartsRedesignSesCheck(Refused refused = {});  // whether the session still counts, before parts are moved
    void DoPartsDelete(int id_parts, Reply<BaseOutputWithRes> done, Refused refused = {});
    void DoPartsCargoIn(int id_parts, Reply<BaseOutput> done, Refused refused = {});
    void DoPartsCargoOut(int id_parts, int pos_x, int pos_y, Reply<BaseOutput> done, Refused refused = {});
    void DoCargoEnterAble();  // the hold was opened for the first time

    // Repairs
    void ReqSptRepair(Reply<List<Shared<BrokenParts>>> done, Refused refused = {});
    void DoPartsRepair(bool is_uranium_repair, int id_parts, Reply<DoPartsRepairOutput> done, Refused refused = {});
    void DoPartsRepairCancel(int id_parts, Reply<DoPartsRepairOutput> done, Refused refused = {});
    void DoPartsRepairAll(bool is_uranium_repair, Reply<DoPartsRepairOutput> done, Refused refused = {});
    void DoPartRepairFinish(int id_parts_one, Reply<DoRepairFinishOutput> done, Refused refused = {});
    void DoSptUpgrade(Reply<SptUpgradeOutput> done, Refused refused = {});  // of the construction ship

    // What parts make
    void DoGetPd(int id_parts, Reply<DoGetPdOutput> done, Refused refused = {});
    void DoSkillChargeFinish(int id_parts, Reply<BaseOutputWithPartsID> done, Refused refused = {});

    // Interceptors: `index` is the production line, `q_index` the place in its queue, 0 for the running one.
    void DoItctConstruct(bool isUraniumBuy, int itct_type, int index, int q_index, Reply<DoItctFuncOutput> done,
                         Refused refused = {});
    void DoItctConstructCancel(int kind_itct, int index, int q_index, Reply<DoItctFuncOutput> done,
                               Refused refused = {});
    void DoItctConstructFinish(int64_t uranium, Reply<DoItctFuncOutput> done, Refused refused = {});  // all at once
    void ReqItctConstruct(Reply<ReqItctConstructOutput> done, Refused refused = {});

    // Nothing calls these at present.

    // A whole layout is saved as a formation instead.
    void DoPartsRedesign(const List<int>& /*id_parts*/, const List<int>& /*x*/, const List<int>& /*y*/,
                         const Reply<BaseOutput>&) {}  // does nothing
    void ReqPartsRedesign(Reply<ReqPartsRedesignOutput> done, Refused refused = {});
    void DoItctConstructQueue();
    void ReqItctStrg(Reply<ReqItctStrgOutput> done, Refused refused = {});
};
