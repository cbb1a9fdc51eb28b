/*
 * Sends requests to a real server inside the same process and checks what the exchanges report.
 * Answer chooses the reply by path, and Arrive lets frames pass until nothing is pending, since
 * handlers run in frames and not while a request is being sent. The cases cover forms, headers
 * bound to one address, failures of several kinds, and cancelling.
 */
#include "engine/app/Http.h"
#include "tests/Environment.h"

#include <thread>

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "server/HttpServer.h"

namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest() { EXPECT_TRUE(server.Start()); }
    ~HttpTest() override {
        // The answer to /slow leaves its loop only when this is set, so it comes before whatever
        // waits for that answer.
        ending = true;
        Http::Finish(5);
    }
    HttpReply Answer(const HttpRequest& request) const {
        const auto header = [&request](const char* name) { return request.Header(name).value_or(""); };
        if (request.path == "/form")
            return {.body = header("Content-Type") + "|" + request.FormField("p") + "|" + header("Expect")};
        if (request.path.ends_with("/key")) return {.body = header("X-Key")};
        if (request.path == "/long") return {.body = std::string(100000, 'x')};
        if (request.path == "/away") return {.status = 302, .headers = {{"Location", "file:///etc/passwd"}}};
        if (request.path != "/slow") return {.status = 404};
        while (!ending) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return {};
    }
    std::string Url(const std::string& path) const { return server.Address() + path; }
    // Lets frames pass until everything is answered.
    static void Arrive() {
        while (Http::Pending() > 0 && Http::WaitForReply(10)) App::Frame();
    }

    // Declared before the server, so it exists before the first request and outlives the server
    // whose answers read it. It is atomic because those answers may run on another thread.
    std::atomic<bool> ending = false;
    HttpServer server{[this](const HttpRequest& request) { return Answer(request); }};
};

TEST_F(HttpTest, FormsComeBackAndNeverInTheFrameThatSentThem) {
    std::string body;
    const auto exchange =
        Http::Post(Url("/form"), {{"p", "a+/=&b 가"}}, [&](HttpExchange& reply) { body = reply.body; });
    ASSERT_TRUE(Http::WaitForReply(10));
    // The reply is already there, but no frame has passed since Post, so Update must hold it back.
    Http::Update();
    EXPECT_FALSE(exchange->done);
    Arrive();
    EXPECT_TRUE(exchange->Succeeded());
    EXPECT_EQ(exchange->progress, 1);
    // Nothing follows the last bar because no Expect header was sent.
    EXPECT_EQ(body, "application/x-www-form-urlencoded|a+/=&b 가|");
    const auto other = Http::Post(Url("/form"), {{"p", "1"}}, {}, {.contentType = "text/json"});
    Arrive();
    EXPECT_EQ(other->body.substr(0, 9), "text/json");
}

TEST_F(HttpTest, AKeyGoesToItsServerAlone) {
    Http::SendAlways(Url("/key"), "X-Key: 7");
    const auto there = Http::Get(Url("/key")), posted = Http::Post(Url("/key"), {{"p", "1"}});
    const auto elsewhere = Http::Get(Url("/other/key"));
    Arrive();
    // Both requests to /key bring back a 7, and /other/key adds nothing, although the server would
    // have returned a key there too.
    EXPECT_EQ(there->body + posted->body + elsewhere->body, "77");
    // An empty header takes the key back, since Http keeps it beyond this test.
    Http::SendAlways(Url("/key"), "");
}

TEST_F(HttpTest, TellsNoReplyFromABadOne) {
    const auto missing = Http::Get(Url("/missing"));
    const auto refused = Http::Get("http://127.0.0.1:1/");
    const auto tooLong = Http::Get(Url("/long"), {}, {.mostBytes = 1000});
    const auto tooSlow = Http::Get(Url("/slow"), {}, {.seconds = 0.05f});
    const auto file = Http::Get("file:///etc/passwd");
    const auto away = Http::Get(Url("/away"));
    Arrive();
    EXPECT_TRUE(missing->HttpError());
    EXPECT_FALSE(missing->networkError);
    EXPECT_EQ(missing->error, "HTTP/1.1 404 Not Found");
    EXPECT_EQ(refused->error, "Couldn't connect to server");
    EXPECT_FALSE(refused->reached);
    EXPECT_TRUE(missing->reached && tooLong->reached);
    // A 404 is a reply and keeps its status. These five count as network errors with status 0 and
    // no body, even tooLong, whose server was reached and had begun to answer.
    for (const auto& exchange : {refused, tooLong, tooSlow, file, away}) {
        EXPECT_TRUE(exchange->done && exchange->networkError && exchange->status == 0) << exchange->url;
        EXPECT_EQ(exchange->body, "");
        EXPECT_NE(exchange->error, "");
    }
}

// A missing scheme becomes http, a scheme in capitals is written small, and a path is added if
// there is none. Other schemes and ports above 65535 give an empty text.
TEST_F(HttpTest, UnderstandsAddressesAsPeopleWriteThem) {
    for (const auto& [text, address] :
         std::map<std::string, std::string>{{"127.0.0.1:4711", "http://127.0.0.1:4711/"},
                                            {"HTTPS://fleet.example/nx/", "https://fleet.example/nx/"},
                                            {"ftp://fleet.example/", ""},
                                            {"127.0.0.1:99999", ""},
                                            {"", ""}})
        EXPECT_EQ(Http::AddressOf(text), address) << text;
}

TEST_F(HttpTest, NothingArrivesAfterCancelling) {
    ExpectExceptions(1);
    int calls = 0;
    const auto slow = Http::Get(Url("/slow"), [&](HttpExchange&) { ++calls; });
    Shared<HttpExchange> second;
    // A handler may send, cancel and fail.
    const auto first = Http::Get(Url("/long"), [&](HttpExchange&) {
        second->Cancel();
        throw std::runtime_error("handler");
    });
    second = Http::Get(Url("/long"), [&](HttpExchange&) { ++calls; });
    slow->Cancel();
    slow->Cancel();
    Arrive();
    EXPECT_TRUE(first->done);
    // The two replies may come in either order: if second was first, its handler has run once,
    // otherwise the cancelling kept it from running at all.
    EXPECT_EQ(calls, second->done ? 1 : 0);
    EXPECT_FALSE(slow->done);
    EXPECT_EQ(Http::Pending(), 0);
}

}  // namespace
