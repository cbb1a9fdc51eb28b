// What the server does when the game calls a script. Each registers itself where it is written:
//
//     const Script doPartsDelete("do_parts_delete.php", [](Captain& captain, const Asked& asked) {
//         ...
//         return With(captain.stocks, BaseOutputWithRes{});
//     });
//
// A script returns its reply, or throws a Refusal; then nothing that it changed stays changed.
#pragma once

#include "engine/storage/Json.h"
#include "server/Asked.h"
#include "server/Captain.h"

struct Refusal {
    int ecode = 0, detail = 0;
    Shared<SocialAccount> account = {};
    std::string msg = {};  // in words, where no number says why
};

// The numbers by which the game knows why it was refused.
enum class Why {
    Unknown = 0,  // the game then speaks of the group alone
    NoUser = 1,
    NameTaken = 3,
    TopLevel = 12,
    NoResources = 13,
    LowCentre = 14,
    WrongState = 15,
    TooManyParts = 16,
    NotBuilding = 18,
    NotRepairing = 19,
    NoLab = 20,
    RobotsBusy = 21,
    Unbroken = 22,
    Repairing = 25,
    NoFactory = 26,
    HoldFull = 29,
    SameSector = 30,
    TopShip = 32,
    NameEmpty = 33,
    Shielded = 35,
    ColonyShielded = 36,
    NotMyColony = 37,
    NotSellable = 39,
    StoresFull = 40,
    NothingMade = 41,
    MailTaken = 44,
    NoItem = 45,
    FewItems = 46,
    Commented = 47,
    NoCraft = 48,
    Rewarded = 49,
    NoReward = 50,
    NoUranium = 54,
    Account = 70,
    SlotsFull = 78,
    NoEquipment = 84,
    Charged = 62,
    TooManyColonies = 66,
    NoEvent = 105,
    SessionOver = 1001,
    Unexpected = 99999
};

[[noreturn]] void Refuse(int ecode, Why why = Why::Unknown);

// The places of a page in a list of that length, counted from 1: its first, and the one behind its last.
std::pair<int, int> PageOf(const JsonValue& first, const JsonValue& count, int length);

class Script {
public:
    // Whether a script needs the player's session key.
    enum class For { Player, Anybody };
    using Rule = std::function<std::string(Captain& captain, const Asked& asked)>;

    template <class F>
    Script(const std::string& name, F rule, For whom = For::Player) {
        Add(name, whom, [rule](Captain& captain, const Asked& asked) {
            auto reply = rule(captain, asked);
            if constexpr (std::is_same_v<decltype(reply), std::string>) {
                return reply;
            } else {
                if constexpr (requires { reply.rst; }) reply.rst = 1;
                return ToJson(reply);
            }
        });
    }

    struct Entry {
        For whom;
        Rule rule;
    };
    // None for a script that nobody wrote.
    static const Entry* Find(const std::string& name);

private:
    static void Add(const std::string& name, For whom, Rule rule);
};
