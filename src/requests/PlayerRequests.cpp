/*
 * Sends the requests about the player as a whole and spreads the answers over the shared state in
 * WWWServer, PartsManager, PublicFunc and GuildManager. Each method names a page, its fields and
 * the caller's `done` and `refused`; steps given along with them store the answer or deal with a
 * refusal in a special way. ReqBasic matters most: it fills `nx_basic`, which other requests read,
 * and it finishes only after a second request has brought the formations. An `onRefusal` step that
 * returns true has dealt with the refusal itself, while false leaves it to the usual handling.
 */
#include "requests/PlayerRequests.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Split.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "requests/Packed.h"
#include "resources/ResManager.h"
#include "shared/ItemKinds.h"
#include "shared/Trade.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"

namespace {

// What holds where the server names no value.
constexpr std::pair<int NxBasic::*, int> kBasicDefaults[] = {{&NxBasic::change_color_uranium, Trade::kPaintPrice},
                                                             {&NxBasic::change_flag_uranium, Trade::kFlagPrice},
                                                             {&NxBasic::change_collector_uranium, 300},
                                                             {&NxBasic::hide_revenge_time, 86400},
                                                             {&NxBasic::max_tron_itct, 2},
                                                             {&NxBasic::creation_guild_uranium, Trade::kGuildPrice},
                                                             {&NxBasic::max_guild_personnel, 20},
                                                             {&NxBasic::max_guild_imit_remark, 150},
                                                             {&NxBasic::max_inven_count, 500}};
// Put into `national_flag` when the server sends an empty one.
constexpr const char* kNoFlag = "00";

// Why a name can't be had.
constexpr std::pair<int, const char*> kNameFaults[] = {
    {2, "STRKEY#ERR#ALREADY#EXIST#NAME"}, {3, "STRKEY#ERR#ALREADY#EXIST#NAME"}, {33, "STRKEY#ERR#NICKNAME#EMPTY"}};

// Home screens open behind pictures that cover the change; they would hide the message.
template <class T>
bool UncoverScreen(const T&) {
    // Used as an `onRefusal` step for its effect alone: it takes the pictures away and returns
    // false, so the usual message still follows.
    const Ref<PopupManager> popups = PopupManager::instance();
    if (popups->IsShowEffectLoading()) popups->OpenEffectLoadingPopup(false, true, 0);
    return false;
}

void TakeBasic(const ReqBasicOutput& reply) {
    const Ref<WWWServer> server = WWWServer::instance();
    const Ref<PartsManager> ships = PartsManager::instance();
    NxBasic& basic = *reply.arr_basic;
    // A 0 counts as not named, so the server can't switch one of these off by sending 0: a
    // `hide_revenge_time` of 0 becomes 86400, while 3600 stays as it is.
    for (const auto& [field, value] : kBasicDefaults)
        if (basic.*field == 0) basic.*field = value;
    // Must be read before the next line fills in the flag; after that the text is no longer empty
    // and every player would seem to have chosen one.
    basic.is_changed_flag = !basic.national_flag.empty();
    if (basic.national_flag.empty()) basic.national_flag = kNoFlag;
    // Both are reset with each basic record taken, not just with the first.
    server->gameStartTime = Utills::GetTimeStamp();
    server->gameIngTime = 0;
    server->nx_basic = reply.arr_basic;

    PublicFunc::instance()->SetMyItem(basic.arr_item);
    // PartsManager gets the number as the server sent it. Below `kFirstPaint` the record itself
    // then says 0, so the two may differ, and swapping these lines would lose the sent number.
    ships->my_id_painting = basic.id_painting;
    if (basic.id_painting < kFirstPaint) basic.id_painting = 0;
    // Emptied first, or slots from an earlier record would stay unlocked. The key is the slot
    // number, so of two entries for one slot the later counts.
    server->dicEquipSlotUnLock.Clear();
    for (const Shared<NxEquipSlotUnLock>& slot : basic.arr_equip_slot_unlock)
        server->dicEquipSlotUnLock[slot->id_slot_num] = slot;
    ships->SetPdItct(reply.arr_pd_itct, reply.arr_pd_itct_queue);
    ships->SetStrgItct(reply.arr_itct);
}

// Turns the packed text into a notice. An empty text gives a notice with its initial values, not
// null, so the caller can read it without a check.
Shared<HomeNotice> ReadNotice(std::string_view packed) {
    auto notice = Make<HomeNotice>();
    if (packed.empty()) return notice;
    const auto readCrafts = [](HomeNotice& into, std::string_view ids) {
        // Comes before the ids are read, so the list is marked even when no id ends up in it.
        into.list_equip_craft_notice.MarkSent();
        for (const std::string_view id : Split<std::string_view>(ids, '@'))
            if (int number = 0; Packed::Read(id, number)) into.list_equip_craft_notice.push_back(number);
        // Reports success whatever the ids held: one that can't be read is left out, and the rest
        // of the list stays.
        return true;
    };
    // The members are named in the order in which the text holds them, with the list of ids last;
    // a new one has to go in at its own place. A failure is only logged, and the notice is still
    // returned.
    if (!Packed::Fill(*notice, packed, &HomeNotice::is_rumor_notice, &HomeNotice::is_black_box_notice,
                      &HomeNotice::is_battle_log_notice, &HomeNotice::is_mail_notice, &HomeNotice::is_arrest_notice,
                      readCrafts))
        Log::Error("The home notice can't be read.");
    return notice;
}

// Unpacks the text fields into the reply itself, which is why it is not const: whoever gets the
// reply afterwards finds lists and a notice instead of packed text. CheckGuildAccept runs before
// that and sees the reply still packed.
void TakeSubHome(ReqSubHomeOutput& reply) {
    const Ref<WWWServer> server = WWWServer::instance();
    GuildManager::instance()->CheckGuildAccept(reply);
    server->my_tier = reply.my_tier;
    server->my_medal = reply.medal;
    // As in ReadNotice, the order of the members is the order of the values within a record.
    reply.arrColonyMail = Packed::Records<ColonyMail>(reply.ret_colony_mail, &ColonyMail::id_mail, &ColonyMail::name,
                                                      &ColonyMail::type, &ColonyMail::strg_num);
    reply.homeNotice = ReadNotice(reply.ret_home_notice);
    reply.arrServerModal = Packed::Records<ServerModal>(
        reply.ret_server_modal, &ServerModal::id_modal_server, &ServerModal::title, &ServerModal::msg,
        &ServerModal::move_location, &ServerModal::dt_show_end, &ServerModal::modal_type, &ServerModal::npc_type_1,
        &ServerModal::npc_type_2, &ServerModal::id_bg);
}

}  // namespace

// Two requests in a row. The first answer is stored by TakeBasic, then `fetchLayouts` asks for the
// formations, and only their arrival calls `done`, with the reply of the first. `refused` is
// handed to both, so it may stem from either.
void PlayerRequests::ReqBasic(Reply<ReqBasicOutput> done, Refused refused) {
    const Reply<ReqBasicOutput> fetchLayouts = [done, refused](ReqBasicOutput& reply) {
        // The basic reply is captured as a copy, since the formations arrive after the callback
        // that received it has returned. `mutable` lets `done` take that copy by a non-const
        // reference.
        const auto fitted = [done, reply](ReqFormationNewOutput& formations) mutable {
            // The formations are set first and the equipped items refreshed after them; `done`
            // comes last and may rely on both.
            PartsManager::instance()->SetForamtionInfo(formations.arr_formation);
            PublicFunc::instance()->RefreshFormationMyEquipItem();
            if (done) done(reply);
        };
        WWWServer::instance()->ReqFormationNew(fitted, refused);
    };
    Post({"sc_basic.php", {.heardInBattle = true, .needed = true}}, {}, fetchLayouts, refused,
         {.before = TakeBasic, .onRefusal = UncoverScreen<ReqBasicOutput>});
}

void PlayerRequests::ReqHomeOne(Reply<ReqHomeOneOutput> done, Refused refused) {
    const auto take = [](ReqHomeOneOutput& reply) {
        // Checked before anything is unpacked or stored, so an answer without home data leaves the
        // former `nx_home` in place.
        if (!reply.arr_home) MissingReference::Throw(TypeName<NxHomeData>());
        reply.Unpack();
        WWWServer::instance()->nx_home = reply.arr_home;
    };
    // Without it there is no home screen.
    const auto logInAgain = [](const ReqHomeOneOutput& reply) {
        // Called only to clear the view for the error below; its false is dropped, because this
        // step returns true and so replaces the usual message.
        UncoverScreen(reply);
        requests::ShowError(reply, false, {[] { WWWServer::instance()->ReLogin(); }});
        return true;
    };
    Post({"sc_home.php", {.needed = true}}, {LanguageCode()}, done, refused, {.before = take, .onRefusal = logInAgain});
}

void PlayerRequests::ReqSubHome(Reply<ReqSubHomeOutput> done, Refused refused) {
    Post("sc_sub_home.php", {}, done, refused, {.before = TakeSubHome});
}

void PlayerRequests::DoChangeInfo(ECHANGEINFO type, const std::string& value, bool is_uranium, Reply<BaseOutput> done,
                                  Refused refused) {
    // Settled when the request is made: without a `refused` the step returns true and the refusal
    // passes in silence. With one it returns false, and the refusal takes its usual course.
    const auto nothingToTakeBack = [silent = !refused](const BaseOutput&) { return silent; };
    Post({"do_change_info.php", {.changesStocks = true}},
         {{"change_type", type}, {"change_value", value}, {"is_uranium", is_uranium}}, done, refused,
         {.onRefusal = nothingToTakeBack});
}

// Uses the same page as DoChangeInfo, with `change_value2` naming the part that gets the new name.
// Here a refusal is not silenced.
void PlayerRequests::DoChangePartsName(int id_parts, const std::string& value, Reply<BaseOutput> done,
                                       Refused refused) {
    Post({"do_change_info.php", {.changesStocks = true}},
         {{"change_type", ECHANGEINFO::parts_name}, {"change_value", value}, {"change_value2", id_parts}}, done,
         refused);
}

void PlayerRequests::DoChangePainting(int id_lut_item, Reply<DoChangePaointingOutput> done, Refused refused) {
    Post({"do_change_painting.php", {.changesStocks = true}}, {{"id_painting", id_lut_item}}, done, refused,
         {.loading = true});
}

void PlayerRequests::DoNicknameChange(const std::string& nickname, Reply<BaseOutput> done, Refused refused) {
    // Codes 2, 3 and 33 get a text of the game's own, which replaces the server's; other codes
    // keep `msg`. The refusal is copied into the popup's callback because the popup outlives this
    // call. As `done` then receives a refused reply, callers have to look at its `ecode` before
    // they take the name as changed.
    const auto explain = [done](const BaseOutput& reply) {
        std::string text = reply.msg;
        for (const auto& [ecode, key] : kNameFaults)
            if (ecode == reply.ecode) text = Localized(key);
        if (text.empty()) return false;  // It is not about the name, as when the session is over.
        PopupManager::instance()->OpenBasePopup(text, [done, refusal = BaseOutput(reply)]() mutable {
            if (done) done(refusal);
        });
        return true;
    };
    Post("do_nickname_change.php", {{"nickname", nickname}}, done, refused, {.onRefusal = explain, .loading = true});
}

void PlayerRequests::ReqSkillParts(int id_parts, Reply<ReqSkillPartsOutput> done, Refused refused) {
    Post("sc_skill_parts.php", {{"id_parts", id_parts}}, done, refused, {.withoutStore = true});
}

void PlayerRequests::DoChangeUseSkill(int id_parts, bool bOn, Reply<BaseOutput> done, Refused refused) {
    Post({"do_change_use_skill.php", {.inTurn = true}}, {{"id_parts", id_parts}, {"use_skill", bOn}}, done, refused,
         {.withoutStore = true});
}

void PlayerRequests::GetSupportWQ(Reply<GetSupportOutput> done, Refused refused) {
    const auto setTime = [](GetSupportOutput& reply) {
        // A time of 0 or less leaves the world quest time as it was.
        if (reply.worldquest_time > 0) WWWServer::instance()->SetWorldQuestTime(reply.worldquest_time);
    };
    Post("support_get.php", {}, done, refused, {.before = setTime, .withoutStore = true});
}

// On other servers nothing is sent and `action` is not called; the player only sees a notice that
// quests can be changed on the QA server alone.
void PlayerRequests::SetSupportWQ(int wq_id, int wq_have_value, std::function<void()> action) {
    if (!WWWServer::instance()->IsQAServer())
        return PopupManager::instance()->OpenNoticePopup("퀘스트는 QA서버에서만 변경 가능합니다!", false);
    Post<DefaultMsg>("support_set.php", {{"wq_id", wq_id}, {"wq_have_value", wq_have_value}}, {}, {},
                     {.onAnswer = std::move(action), .unchecked = true});
}

void PlayerRequests::DoSesCheck(Reply<BaseOutput> done, Refused refused) {
    Post({"do_ses_check.php", {.repeatable = true, .heardInBattle = true}}, {}, done, refused);
}
