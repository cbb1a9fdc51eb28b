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
#include "shared/Refusals.h"

struct Refusal {
    int ecode = 0, detail = 0;
    Shared<SocialAccount> account = {};
    std::string msg = {};  // in words, where no number says why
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
