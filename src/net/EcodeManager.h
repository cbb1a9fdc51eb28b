// Turns the codes of a refused request into what the player reads, and into the next step.
#pragma once

#include "core/MonoSingleton.h"
#include "net/Retry.h"
#include "shared/Records.h"

class EcodeManager : public MonoSingleton<EcodeManager> {
public:
    // `ecode` names the group of the request, `ecode_detail` the reason, 0 when only the group is known. The way to try
    // again holds unless the reason ends the session.
    void EcodeMsg(int ecode, int ecode_detail, const std::string& msg, const std::string& marketUrl = {},
                  Shared<SocialAccount> social = {}, const Retry& retry = {});
};
