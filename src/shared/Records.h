// The records that the server's replies carry and many screens share. Their fields are the protocol's own names. Times
// come as seconds left (or passed) at the moment of the reply; each record is stamped on receipt and counts from there.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/basics/Fields.h"

class Missile;
class Modalpop;
class StaticTables;
struct LUTBlackBox;
struct LUTDialog;
struct LUTEquip;
struct LUTEvent;

// The base of every reply.
struct DefaultMsg {
    int rst = 0;  // 1: success
    int ecode = 0, ecode_detail = 0;
    Text msg, market_url;
    FIELDS(rst, ecode, ecode_detail, msg, market_url)
};

struct SocialAccount {
    int id_user = 0;
    Text name;
    int cc_level = 0;
    FIELDS(id_user, name, cc_level)
};

struct BaseOutput : DefaultMsg {
    Shared<SocialAccount> account;
    FIELDS(account)
};

// One owned item: a piece of equipment, or a stack of a kind.
struct MyItem {
    int id_item = 0, id_lut_item = 0, item_num = 0;
    int id_parts = 0, equip_order = 0;  // the part that carries it, and its slot from 1 to 3
    int equip_value_1 = 0, equip_value_2 = 0, equip_value_3 = 0;
    int grade = -1;  // 1 to 4, -1 not yet known
    // Ours
    int bonusRes = 0;
    bool bused_formation = false, bNew = false;

    int GetEquipGrade(const StaticTables& tables, bool refresh = false);
    int GetEquipGrade(const LUTEquip& row);
    bool IsBluePrint(const StaticTables& tables) const;
    bool IsEquip(const StaticTables& tables) const;
    void TakeOff() { id_parts = equip_order = 0; }
    FIELDS(id_item, id_lut_item, item_num, id_parts, equip_order, equip_value_1, equip_value_2, equip_value_3, grade)
};

// A change of items that a reply brings.
struct NewMyItem {
    int id_item = 0, item_num = 0, id_lut_item = 0;
    int equip_value_1 = 0, equip_value_2 = 0, equip_value_3 = 0;
    int grade = 0;
    FIELDS(id_item, item_num, id_lut_item, equip_value_1, equip_value_2, equip_value_3, grade)
};

// One part of a ship.
struct Parts {
    int id_parts = 0, kind_parts = 0, level = 0;
    int durability = 0;  // 0 to 100
    int x = 0, y = 0, is_flip = 0, rotate = 0;
    int64_t dt_upgrade_end = 0, dt_pd = 0, dt_skill_charge_end = 0;
    int is_in_cargo = 0, is_complete = 0;
    List<Shared<MyItem>> arr_my_item;  // by slot
    int use_skill = 0;
    Text parts_name;
    int damaged = 0, sp_damaged = 0;
    // Ours
    int64_t timeGetParts = GetUTCSec();  // Its times count from when it was read or made.
    int partsSizeX = 0, partsSizeY = 0, is_in_tempLayout = 0;
    int hp = 0, hp_max = 0, sp = 0, sp_max = 0;

    void GetTimeSet();
    void SetTimeDtPD() { dt_pd = 0; }
    static int64_t GetUTCSec();
    int64_t GetPdTime() const;
    int64_t GetBuildRemainTime() const;
    int64_t GetSkillChargeRemainTime() const;
    bool IsBuildAndUpgrade() const { return is_complete != 1; }
    bool IsCompleteCheck() const;
    void SetTutorialParts(int kind, int atX, int atY, int turned);
    FIELDS(id_parts, kind_parts, level, durability, x, y, is_flip, rotate, dt_upgrade_end, dt_pd, dt_skill_charge_end,
           is_in_cargo, is_complete, arr_my_item, use_skill, parts_name, damaged, sp_damaged)
};

// One entry of interceptor production, running or queued.
struct PdItct {
    int id_itct_users_pd = 0, id_itct_users_pd_queue = 0;
    int pd_index = 0;  // the line it runs on, 0 while it waits
    int type = 0;
    int64_t dt_pd_end = 0;
    int queue_index = 0;                // below 1: the running entry
    int64_t timeGetItct = GetUTCSec();  // It counts from when it was read or made.
    bool isUnanswered = false;          // ours: the server may not have begun it yet

    void GetTimeSet();
    bool IsTimeZero() const { return timeGetItct == 0; }
    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    int64_t GetConstructRemainTime() const;
    bool IsConstruct() const;
    bool IsConstructCompleteCheck() const;
    FIELDS(id_itct_users_pd, id_itct_users_pd_queue, pd_index, type, dt_pd_end, queue_index)
};

struct StrgItct {
    int id_itct_users = 0, itct_num_401 = 0, itct_num_402 = 0, itct_num_403 = 0, id_users = 0;
    FIELDS(id_itct_users, itct_num_401, itct_num_402, itct_num_403, id_users)
};

struct ItctMe {
    int id_itct = 0, itct_type = 0, itct_level = 0;
    FIELDS(id_itct, itct_type, itct_level)
};

struct BlackBoxGoal {
    int id_lut_black_box_goal = 0, id_black_box = 0, have_value = 0;
    FIELDS(id_lut_black_box_goal, id_black_box, have_value)
};

// One mission of the logbook.
struct BlackBox {
    int id_black_box = 0, id_lut_black_box = 0, id_user = 0;
    int64_t dt = 0;
    int is_complete = 0, is_get_rwd = 0, is_check_notice = 0;
    List<Shared<BlackBoxGoal>> arr_black_box_goal;
    Shared<LUTBlackBox> lut;  // ours: its row
    FIELDS(id_black_box, id_lut_black_box, id_user, dt, is_complete, is_get_rwd, is_check_notice, arr_black_box_goal)
};

// One card of the notice drawer.
struct QuestModal {
    int id_modal = 0, id_lut_modal = 0;
    // Ours
    bool bOpenAnimation = false, battleLogShip = false, battleLogCln = false;
    int battlecount = 0, battlemedal = 0;
    std::string clnname;
    int is_cln_win = 0, idx = 0, id_lut_black_box = 0;
    FIELDS(id_modal, id_lut_modal)
};

// A finished mission whose reward waits in the notice drawer.
struct CompleteQuestModal {
    int idx = 0;
    Shared<BlackBox> blackbox;
    Shared<QuestModal> questmodal;
    Ref<Modalpop> modalpop;  // its card
};

struct HomeNotice {
    int is_rumor_notice = 0, is_black_box_notice = 0, is_battle_log_notice = 0;
    int is_mail_notice = 0;    // how many mails wait
    int is_arrest_notice = 0;  // the newest entry of the wanted list
    List<int> list_equip_craft_notice;
    FIELDS(is_rumor_notice, is_black_box_notice, is_battle_log_notice, is_mail_notice, is_arrest_notice,
           list_equip_craft_notice)
};

struct NxEvent {
    int id_event = 0, id_lut_event = 0, match_count = 0;
    Shared<LUTEvent> lut;  // ours: its row
    FIELDS(id_event, id_lut_event, match_count)
};

struct Ship {
    int sp = 0, max_sp = 0;
    FIELDS(sp, max_sp)
};

// A timed effect of equipment that runs on a part during a battle, such as freezing or acid.
struct EquipBattleListItem : MyItem {
    int idx = 0;  // the part whose equipment applied it
    bool bActive = false;
    float timeTick = 0, timeEnd = 0, checkTimeValue = 0;
    int caledDamage = 0;
    Ref<Missile> missile;
    int nAccAcidCount = 0, nMaxAccAcidCount = 0, nAcidCount = 0, nMaxAcidCount = 0, nAcidLaserTickCount = 0;

    EquipBattleListItem() = default;
    explicit EquipBattleListItem(const MyItem& source);
    void FlowTime(float seconds) { timeTick += seconds, timeEnd += seconds; }
    bool IsTimeFull();
    float GetEffectTime() const { return checkTimeValue - timeTick; }
    void SetCheckTime(float seconds) { timeTick = 0, checkTimeValue = seconds; }
};

struct DamageSecData {
    int idAttackObject = 0;
    float time = 0;
};

// Battle statistics of one kind of part, summed over the ship.
struct CBattleInfomaionPartsData {
    int kind = 0, level = 0;
    float damage = 0, damaged = 0, recovery = 0, durapre = 0, duranow = 0, duraper = 0;
};

struct CReqPartsOriginPos {
    int id_parts = 0, x = 0, y = 0;
};

// A call that waits for its turn.
struct CPhonePopup {
    int id_event = 0, id_dialog_pack = 0;
    List<Shared<LUTDialog>> listDialog;
    std::function<void(int id_event, int id_dialog_pack)> del;
};

struct NoticePopMsg {
    std::string msg;
    bool bgreen = false;
    std::function<void()> callback;
};

// Progress of a mission's goal that waits to be sent.
struct BlackBoxQueueData {
    int id_black_box = 0, id_lut_black_box = 0, id_lut_black_box_goal = 0, have_value = 0;
};
