// What Facebook answers to a sign-in, and to the question for the player's profile.
#pragma once

#include "engine/basics/Fields.h"

struct FBLoginData {
    std::string permissions, expiration_timestamp, access_token, user_id, last_refresh;
    FIELDS(permissions, expiration_timestamp, access_token, user_id, last_refresh)

    // Empty when the answer names nobody.
    static std::string UserOf(const std::string& answer);
};

struct FBEmailData {
    std::string id, name, email;
    FIELDS(id, name, email)
};
