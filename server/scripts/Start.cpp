// The road from the game's first question to a session.
#include "engine/storage/Crypto.h"
#include "server/Accounts.h"
#include "server/Script.h"
#include "server/rules/Attacks.h"
#include "server/rules/Occasions.h"
#include "server/rules/Ship.h"
#include "server/rules/Time.h"
#include "server/tables/Tables.h"
#include "shared/Version.h"

namespace {

constexpr int kServerVersion = kAppVersion;
constexpr int kGuest = 100;

const Script scServer(
    "sc_server.php",
    [](Captain&, const Asked&) {
        ReqServerVersion reply;
        reply.version = kServerVersion;
        return reply;
    },
    Script::For::Anybody);

const Script doVersionAndLutCheck(
    "do_version_and_lut_check.php",
    [](Captain&, const Asked& asked) {
        ReqCheckVersionAndLut reply;
        reply.md5_change_idx.MarkSent();
        for (int i = 0; i < StaticTables::kTableCount; ++i) {
            if (asked["md5_" + std::to_string(i)].AsText() == Crypto::Hex(Crypto::Md5(TableText(i)))) continue;
            if (!reply.md5_change_idx.empty()) reply.md5_change_idx += '_';
            reply.md5_change_idx += std::to_string(i);
        }
        return reply;
    },
    Script::For::Anybody);

// The game brings all its texts itself.
const Script scTranslate(
    "sc_translate.php",
    [](Captain&, const Asked& asked) {
        ReqTranslateOutput reply;
        reply.version = asked["translate_version"].AsInt();
        return reply;
    },
    Script::For::Anybody);

// The game may have lost all that it knew her by: the device's name, and with it her account, which is named after it.
// Only a new guest names no device, and who has played on this one has lost nothing.
Captain* WhoLostHerSettings(const std::string& device) {
    Accounts& accounts = Accounts::Here();
    if (!accounts.ofOneGame || accounts.captains.Count() != 1 || device.empty()) return nullptr;
    Captain& only = accounts.captains[0];
    return only.device != device && only.signedInFrom != device ? &only : nullptr;
}

// Whether the captain whose number a guest brings is herself. Every server counts its players from the same number on,
// so she may have it from another one. A new guest names no device until she comes back.
bool IsGuest(const Captain& captain, const std::string& device) {
    if (!captain.device.empty()) return captain.device == device;
    return captain.links.Empty() && captain.signedInFrom.empty();
}

// A guest is known by his device or by the id that he was given, everybody else by the account that he signed in with.
Captain& Whoever(int provider, const std::string& id, const std::string& device) {
    Accounts& accounts = Accounts::Here();
    if (provider != kGuest) {
        if (id.empty()) Refuse(91, Why::NoUser);
        if (Captain* captain = accounts.ByLogin(provider, id)) return *captain;
        Captain* const known = WhoLostHerSettings(device);
        if (known && !known->device.empty()) known->device = device;  // It is her ship as a guest, too.
        Captain& captain = known ? *known : accounts.Add("");
        captain.links[std::to_string(provider)] = id;
        return captain;
    }
    Captain* const numbered = accounts.ById(std::atoi(id.c_str()));
    if (numbered && IsGuest(*numbered, device)) return *numbered;
    if (Captain* captain = accounts.ByDevice(device)) return *captain;
    // In her own game she may have lost no more than the device's name.
    if (Captain* captain = numbered && accounts.ofOneGame ? numbered : WhoLostHerSettings(device)) {
        captain->device = device;
        return *captain;
    }
    return accounts.Add(device);
}

const Script doLogin(
    "do_login.php",
    [](Captain&, const Asked& asked) {
        const int provider = asked["login_type"].AsInt() > 0 ? asked["login_type"].AsInt() : kGuest;
        const std::string id = asked["input_id"].AsText(), device = asked["uuid"].AsText();
        Captain& captain = Whoever(provider, id, device);
        captain.now = Accounts::Here().now;
        captain.skey = Crypto::NewKey();
        Settle(captain);
        if (captain.lastStay > 0) SufferAttacks(captain, captain.lastStay);  // Others have had their chance meanwhile.
        OfferWorldQuest(captain);
        OfferDailyErrand(captain);
        captain.lastStay = captain.now;
        if (provider != kGuest) captain.signedInFrom = device;
        else if (captain.device.empty()) captain.device = device;
        Accounts::Here().latest = captain.id;

        ReqLoginOutput reply;
        reply.skey = captain.skey;
        reply.id_user = captain.id;
        reply.user_name = captain.name;
        reply.login_type = provider;
        reply.login_id = provider == kGuest ? std::to_string(captain.id) : id;
        reply.image_url = "Null";
        return reply;
    },
    Script::For::Anybody);

const Script scParts("sc_parts.php", [](Captain& captain, const Asked&) {
    ReqPartsOutput reply;
    reply.arr_parts = TellShip(captain);
    return reply;
});

// An account that already belongs to somebody else is only moved when the player has said so.
const Script doAddSocialId("do_add_social_id.php", [](Captain& captain, const Asked& asked) {
    const int provider = asked["social_type"].AsInt();
    const std::string id = asked["social_id"].AsText();
    if (id.empty() || provider <= 0 || provider == kGuest) Refuse(98);
    Captain* owner = Accounts::Here().ByLogin(provider, id);
    if (owner && owner->id != captain.id) {
        if (asked["id_replace"].AsInt() != owner->id) {
            auto account = Make<SocialAccount>();
            account->id_user = owner->id;
            account->name = owner->name;
            account->cc_level = CentreLevel(*owner);
            throw Refusal{98, Why::Account, account};
        }
        owner->links.Remove(std::to_string(provider));
    }
    captain.links[std::to_string(provider)] = id;
    return BaseOutput{};
});

const Script doUpdatePush("do_update_push.php", [](Captain& captain, const Asked& asked) {
    captain.push = asked["is_push_on"].AsInt() > 0;
    return BaseOutput{};
});

const Script doSesCheck("do_ses_check.php", [](Captain&, const Asked&) { return BaseOutput{}; });
const Script doLogging(
    "do_logging.php", [](Captain&, const Asked&) { return BaseOutput{}; }, Script::For::Anybody);

// Time counts only while the game reports itself.
const Script scStay("sc_stay.php", [](Captain& captain, const Asked&) {
    constexpr int64_t longestPause = 90;
    const int64_t passed = captain.now - captain.lastStay;
    if (passed > 0 && passed <= longestPause) captain.stay += passed;
    captain.lastStay = captain.now;
    ReqStayOutput reply;
    reply.stay = static_cast<int>(captain.stay);
    return reply;
});

}  // namespace
