// A player without a screen: asks the local server as the game does, and waits for the answer.
#pragma once

#include <gtest/gtest.h>

#include "core/PublicVar.h"
#include "engine/storage/Json.h"
#include "server/Captain.h"
#include "server/GameServer.h"
#include "shared/Envelope.h"
#include "tests/support/Fetch.h"

// Calls go down through Do or Refused, Ask and Text to Post, and each of these can be used alone
// by a test that needs the raw answer. The session key from Login is kept in skey and goes along
// with the requests after it.
class ServerTest : public testing::Test {
protected:
    explicit ServerTest(const GameServer::Options& options = {}) : server(options) { server.Seed(1); }
    // A fatal failure in SetUp keeps the test's body from running against a server that isn't
    // there.
    void SetUp() override { ASSERT_TRUE(server.Start()); }

    // The body as it came; nothing when the connection broke.
    std::optional<std::string> Post(const std::string& script, const std::string& json,
                                    const char* type = "application/x-www-form-urlencoded") {
        const Fetched reply = Fetch(server.Address() + script, {{"p", Envelope::EncryptString(json)}},
                                    {std::string("Content-Type: ") + type});
        status = reply.status;
        // Only status 0 counts as a broken connection; an error status still returns its body.
        if (status == 0) return {};
        return reply.body;
    }
    std::string Text(const std::string& script, const JsonObject& fields = {}) {
        JsonObject all = {{"skey", skey}, {"app_version", PublicVar::APP_VERSION}, {"app_os", PublicVar::APP_OS}};
        for (const auto& [key, value] : fields) all.Add(key, value);
        const auto body = Post(script, all.ToJson());
        // EXPECT notes the failure and goes on, so value_or is needed below where there may be no
        // value.
        EXPECT_TRUE(body) << script;
        const auto json = Envelope::DecryptString(body.value_or(""));
        EXPECT_TRUE(json) << script;
        return json.value_or("");
    }
    JsonValue Ask(const std::string& script, const JsonObject& fields = {}) {
        return JsonValue::Parse(Text(script, fields));
    }
    // The same, and the server must agree.
    JsonValue Do(const std::string& script, const JsonObject& fields = {}) {
        const JsonValue reply = Ask(script, fields);
        EXPECT_EQ(reply["rst"].AsInt(), 1) << script << ": " << reply.ToJson();
        return reply;
    }
    // Gives the detailed error code, for the test to compare.
    int Refused(const std::string& script, const JsonObject& fields = {}) {
        const JsonValue reply = Ask(script, fields);
        EXPECT_NE(reply["rst"].AsInt(), 1) << script;
        return reply["ecode_detail"].AsInt();
    }
    JsonValue Login(int provider = 100, const std::string& id = "", const std::string& device = "my phone") {
        const JsonValue reply = Do("do_login.php", {{"login_type", provider}, {"input_id", id}, {"uuid", device}});
        skey = reply["skey"].AsText();
        return reply;
    }
    // The test gets a copy, and changing it changes nothing on the server. Changes go through
    // server.Arrange.
    Captain Me() {
        Captain me;
        server.Arrange([&](Captain& captain) { me = captain; });
        return me;
    }

    GameServer server;
    std::string skey;
    int status = 0;
};
