// From the first question to the server until the player is logged in, and out again.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/services/CrashReporter.h"
#include "engine/storage/Preferences.h"
#include "net/EcodeManager.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

void WWWServer::GetServerVersion(std::function<void(int version)> done) {
    WWWQueueData data{"sc_server.php", {.heardInBattle = true}, requests::WithSession({})};
    data.toFirstServer = true;
    // Holds the same `done`, so whoever asked first still gets the version when a later attempt
    // succeeds.
    data.retry.again = [this, done] { GetServerVersion(done); };
    data.method = [done](const std::string& text) {
        ReqServerVersion reply;
        // An answer that can't be read returns false and leaves `done` uncalled.
        if (!FromJson(text, reply)) return false;
        done(reply.version);
        return true;
    };
    POST2(std::move(data));
}

void WWWServer::ReqLogin(int login_type, const std::string& input_id, const std::string& push_token,
                         Reply<ReqLoginOutput> done, Refused refused) {
    // The old records go before the request does, so they are gone even when the login is refused.
    ResetUserInfo();
    // A new guest names neither an account nor the device, or the server would find the old one.
    const bool newGuest = std::exchange(bNewGuestAcctount, false);
    // The guest flag counts for one call only, since the exchange has cleared it. The login after
    // that names the account and the device again.
    const JsonObject fields{{"login_type", login_type},
                            {"input_id", newGuest ? "" : input_id},
                            {"push_token", push_token},
                            {"app_version", PublicVar::APP_VERSION},
                            {"app_os", PublicVar::APP_OS},
                            {"language_code", PublicFunc::instance()->GetLanguage()},
                            {"uuid", newGuest ? "" : PublicFunc::instance()->GetUUID()}};
    const Reply<ReqLoginOutput> loggedIn = [this, done, refused](ReqLoginOutput& reply) {
        // The exchange stores the new id and hands back the last player's, which ResetUserInfo has
        // kept. Going from 7 to 9 sets the camera size to 0, while 7 after 7 leaves it.
        if (std::exchange(id_user, reply.id_user) != reply.id_user)
            PublicVar::mainCameraSize = 0;  // The view was that of another player's ship.
        PublicFunc::instance()->ForgetNotificationsOfOthers();
        user_name = reply.user_name;
        skey = reply.skey;
        CrashReporter::Get().SetUser(std::to_string(id_user));
        // The id and the key are in place before this next request is made. `done` isn't called
        // here: ReqParts passes it on and calls it when the parts have come.
        ReqParts(reply, done, refused);
    };
    Post({"do_login.php", {.repeatable = true}}, fields, loggedIn, refused, {.bare = true});
}

// The ship stands before anybody hears of the login.
void WWWServer::ReqParts(ReqLoginOutput login, Reply<ReqLoginOutput> done, Refused refused) {
    // The check stands before the handover, so a list without a command centre throws and never
    // reaches PartsManager.
    const auto build = [](ReqPartsOutput& reply) {
        if (std::ranges::count(reply.arr_parts, Comandcenter, &Parts::kind_parts) == 0)
            throw std::runtime_error("the command centre of the player's ship");
        PartsManager::instance()->SetReqPartsMyShip(reply.arr_parts);
    };
    // The login's answer is kept as a copy until the parts arrive. The lambda is mutable because
    // `done` takes a reference that it may change, and it gets this copy, not the parts.
    const Reply<ReqPartsOutput> built = [login, done](ReqPartsOutput&) mutable { done(login); };
    Post({"sc_parts.php", {.needed = true}}, {}, built, refused, {.before = build});
}

void WWWServer::DoSocialIDAdd(int social_type, const std::string& social_id, int id_replace, Reply<BaseOutput> done,
                              Refused refused) {
    // Type and id are noted in memory and in the preferences before the server has agreed, so they
    // are there whether the request succeeds, is refused or gets no answer.
    tempsocialtype = social_type;
    tempsocialid = social_id;
    Preferences::SetInt("TEMP_SOCIALADDTYPE", social_type);
    Preferences::SetText("TEMP_SOCIALADDID", social_id);
    Preferences::Save();
    // A refusal can bring an account along, which goes to EcodeManager together with the code and
    // the message.
    const auto tellOfOwner = [](const BaseOutput& reply) {
        EcodeManager::instance()->EcodeMsg(reply.ecode, reply.ecode_detail, reply.msg, reply.market_url, reply.account);
        return true;
    };
    Post("do_add_social_id.php", {{"social_type", social_type}, {"social_id", social_id}, {"id_replace", id_replace}},
         done, refused, {.onRefusal = tellOfOwner, .loading = true});
}

// The last tap on the switch holds: requests go out in turn, and OK on the message of a lost answer sends what the
// switch says by then.
void WWWServer::DoUpdatePush(bool bPushOn) {
    WWWQueueData data{"do_update_push.php",
                      {.repeatable = true, .inTurn = true, .leavesGameAsItIs = true},
                      requests::WithSession({{"is_push_on", bPushOn}})};
    // Reads the setting when the retry runs instead of capturing bPushOn, which may be out of date
    // by then.
    data.retry.again = [this] { DoUpdatePush(PublicFunc::instance()->GetUsePush()); };
    POST2(std::move(data));
}

void WWWServer::ReLogin() { PublicFunc::instance()->MoveScene("ReLoginScene", false); }

// Type and id are stored first and the scene changes last, so they are already set when the move
// to ReLoginScene is asked for.
void WWWServer::ReLogin(int type, const std::string& id) {
    PublicFunc::instance()->SetLoginType(type);
    PublicFunc::instance()->SetLoginID(id);
    ReLogin();
}

void WWWServer::GoBackLoginScene() { PublicFunc::instance()->MoveScene("LoginScene", true); }

void WWWServer::ReLoad() { PublicFunc::instance()->ReLoadScene(); }

// Signs out of all four services, whichever of them the player used. The stored type and id are
// emptied before the scene changes. The session's own fields aren't touched here: the next
// ReqLogin clears the records, and its answer replaces id_user and skey.
void WWWServer::LogOut() {
    const Ref<PublicFunc> player = PublicFunc::instance();
    player->LogOutFaceBook();
    player->LogOutGoogle();
    player->LogOutGPGS();
    player->LogOutApple();
    PartsManager::instance()->DestroyLegnedShip();
    PartsManager::instance()->SetLegendShip({}, 0);
    player->SetLoginType(0);
    player->SetLoginID("");
    player->SetLogOutState(true);
    GoBackLoginScene();
}
