// The game's numbers: 34 tables that come as texts from the server and that the whole game looks things up in.
#pragma once

#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/ItemRecords.h"
#include "shared/tables/PartRecords.h"
#include "shared/tables/StoryRecords.h"
#include "shared/tables/Tuple.h"

// Rows are shared with whoever looked them up, and some are tuned in place. Every dictionary is walked in the order of
// its text. Reading a table again replaces its dictionary and leaves rows handed out before as they were.
class StaticTables {
public:
    enum EDBLUT {
        e_lut_atk_parts,
        e_lut_cc_parts,
        e_lut_itct_pd_parts,
        e_lut_itct_strg_parts,
        e_lut_itct_study_parts,
        e_lut_itct,
        e_lut_missile,
        e_lut_parts,
        e_lut_pd_parts,
        e_lut_skill_parts,
        e_lut_spt,
        e_lut_item,
        e_lut_bp_set,
        e_lut_res_shop,
        e_lut_quest,
        e_lut_event,
        e_lut_black_box,
        e_lut_rumor,
        e_lut_dialog,
        e_lut_parts_num_limit,
        e_lut_modal,
        e_lut_black_box_goal,
        e_lut_item_mix,
        e_lut_arrest,
        e_lut_arrest_acc_rwd,
        e_lut_rank,
        e_lut_rank_rwd,
        e_lut_equip,
        e_lut_attend_newbie,
        e_lut_attend_monthly,
        e_lut_levelup,
        e_lut_stay,
        e_lut_ad,
        e_lut_guild_parts
    };
    static constexpr int kTableCount = 34;
    static const std::array<std::string, kTableCount> url_db_lut;  // the scripts that serve the tables
    static const std::array<std::string, kTableCount> PATH_LUT;    // the files that keep them on the phone

    template <class Row>
    using ById = OrderedMap<int, Shared<Row>>;
    template <class Row>
    using ByLevel = OrderedMap<Tuple<int, int>, Shared<Row>>;  // (kind, level)

    ByLevel<LUTAtkParts> dicLUTAtkParts;
    ByLevel<LUTCCParts> dicLUTCCParts;
    ByLevel<LUTItctPdParts> dicLUTItctPdParts;
    ByLevel<LUTItctStrgParts> dicLUTItctStrgParts;
    ByLevel<LUTItctStudyParts> dicLUTItctStudyParts;
    ByLevel<LUTItct> dicLUTItct;
    ByLevel<LUTMissile> dicLUTMissile;
    ById<LUTParts> dicLUTParts;  // by kind
    ByLevel<LUTPdParts> dicLUTPdParts;
    ByLevel<LUTSkillParts> dicLUTSkillParts;
    ById<LUTSPT> dicLUTSPT;  // by level
    ById<LUTItem> dicLUTItem;
    ById<LUTBpSet> dicLUTBpSet;
    ById<LUTResShop> dicLUTResShop;
    ById<LUTQuest> dicLUTQuest;
    ById<LUTEvent> dicLUTEvent;
    ById<LUTBlackBox> dicLUTBlackBox;
    ById<LUTRumor> dicLUTRumor;
    OrderedMap<int, List<Shared<LUTDialog>>> dicLUTDialog;  // by pack
    OrderedMap<Tuple<int, int>, int> dicLUTPartsNumLimit;   // (command-centre level, kind)
    ById<LUTModal> dicLUTModal;
    ById<LUTBlackBoxGoal> dicLUTBlackBoxGoal;
    ById<LUTItemMix> dicLUTItemMix;
    ById<LUTArrest> dicLUTArrest;
    ById<LUTArrestAccRwd> dicLUTArrestAccRwd;
    ById<LUTRank> dicLUTRank;           // by tier
    ByLevel<LUTRankRwd> dicLUTRankRwd;  // (tier, rank)
    ById<LUTEquip> dicLUTEquip;         // by item
    ById<LUTAttendNewbie> dicLUTAttendNewbie;
    ById<LUTAttendMonthly> dicLUTAttendMonthly;
    ById<LUTLevelup> dicLUTLevelup;
    ById<LUTStay> dicLUTStay;
    ById<LUTAd> dicLUTAd;
    ByLevel<LUTGuildParts> dicLUTGuildParts;

    // Reads the text of one table and replaces its dictionary. False when any of its records can't be read: the
    // dictionary then stays as it was, and the log names the record.
    bool GetLutData(std::string_view str_lut, int idx);
    // Called after each reading of the missile table, which may then be tuned in place.
    std::function<void()> onMissilesRead;

    // The stored row, or none.
    Shared<LUTAtkParts> GetLUTAtkParts(int kind_parts, int level) const;
    Shared<LUTSkillParts> GetLUTSkillParts(int kind_parts, int level) const;
    Shared<LUTPdParts> GetLUTPdParts(int kind_parts, int level) const;
    Shared<LUTItctStudyParts> GetLUTItctStudyParts(int kind_parts, int level) const;
    Shared<LUTItctPdParts> GetLUTItctPdParts(int kind_parts, int level) const;
    Shared<LUTItctStrgParts> GetLUTItctStrgParts(int kind_parts, int level) const;
    Shared<LUTCCParts> GetLUTCCParts(int kind_parts, int level) const;
    Shared<LUTGuildParts> GetLUTGuildParts(int kind_parts, int level) const;
    Shared<LUTMissile> GetLUTMissile(int kind_missile, int level) const;
    Shared<LUTItct> GetLUTItct(int kind_itct, int level) const;
    Shared<LUTParts> GetLUTParts(int kind_parts) const;
    Shared<LUTSPT> GetLUTSPT(int level) const;
    Shared<LUTItem> GetLUTItem(int id) const;
    Shared<LUTBpSet> GetLUTBpSet(int id) const;
    Shared<LUTResShop> GetLUTResShop(int id) const;

    // How many parts of a kind a player may own at a level of the command centre; 0 when the table says nothing.
    int GetLutPartsNumLimit(int kind_parts, int level) const;
    // A new record of all that is known about a kind at a level; none when no family of parts has that level.
    Shared<GeneralLUTParts> GetGeneralParts(int kind_parts, int level) const;
};
