// What a deployment decides: where the game's servers are, the keys that both sides share, and where players find help.
// The defaults suit the game server of this machine. The file "settings.json" in the documents folder names others, and
// environment variables have the last word: FLEET_SERVER_1 for `server_1`. What has no address is not offered to
// players.
#pragma once

#include <string>

#include "engine/basics/Fields.h"

struct Settings {
    // Two regions and the QA server. Each address ends in "/nx/".
    std::string server_1 = "http://127.0.0.1:7331/nx/";
    std::string server_2 = "http://127.0.0.1:7331/nx/";
    std::string server_3 = "http://localhost:7331/nx/";
    std::string pass_phrase = "fleet-on-my-desk";  // 16 letters, the same on client and server
    std::string file_key =
        "what-a-fleet-keeps-on-its-own-desk-only";  // 39 letters, for the player's record on this device
    std::string qa_code;                            // unlocks the QA server; without one nothing does
    std::string support_mail = "support@fleet.example";
    std::string social_page;  // where players read why the game is closed
    std::string store_page_android, store_page_ios;
    std::string farewell_picture;  // address of what is shown when the player leaves; none: words alone
    std::string terms_page, terms_page_japan, privacy_page, privacy_page_japan;  // none: the game's own words
    std::string support_page, forum_page, facebook_page, twitter_page, discord_page, instagram_page;
    std::string pre_login_page = "https://fleet.example/early";  // where testers ask for an account
    std::string test_link = "https://fleet.example/";            // in the message by which they try links
    std::string test_bundle = "https://fleet.example/nx/file/Android/testab";
    // What the advert networks call this game and its videos; on the QA server the first one plays test videos.
    std::string advert_app = "fleet", advert_unit = "fleet-reward";
    std::string advert_test_app = "test", advert_test_unit = "test-reward", advert_test_device = "desk";
    std::string second_advert_app = "fleet";
    // What the sign-in providers call this game.
    std::string google_client = "fleet", facebook_app = "fleet";
    // What the games platform calls the command centre's levels from 2 on.
    List<std::string> level_achievements = {"command_centre_2", "command_centre_3", "command_centre_4",
                                            "command_centre_5", "command_centre_6", "command_centre_7",
                                            "command_centre_8", "command_centre_9", "command_centre_10"};
    std::string tuning_sheet;        // address of a table with a missile's strength, for balancing it
    List<std::string> table_sheets;  // addresses of the developers' tables, one for each tab
    bool log_requests = false;       // a line for each request, without what names or opens an account
    bool super_user = false;         // shows the QA panel, and the testers' buttons in a battle

    // Read at the first use; tests and the local server change it afterwards.
    static Settings& Get();
    const std::string& StorePage() const;  // in the store of this kind of phone
    FIELDS(server_1, server_2, server_3, pass_phrase, file_key, qa_code, support_mail, social_page, store_page_android,
           store_page_ios, terms_page, terms_page_japan, privacy_page, privacy_page_japan, support_page, forum_page,
           facebook_page, twitter_page, discord_page, instagram_page, farewell_picture, pre_login_page, test_link,
           test_bundle, advert_app, advert_unit, advert_test_app, advert_test_unit, advert_test_device,
           second_advert_app, google_client, facebook_app, level_achievements, tuning_sheet, table_sheets, log_requests,
           super_user)
};
