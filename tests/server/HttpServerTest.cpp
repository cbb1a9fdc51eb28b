/*
 * Checks how HttpServer decodes form fields, how large a body it takes and what it still answers
 * when stopped. The form cases call FormField on a bare request, while the other tests start a
 * server and compare what Fetch brings back from its address.
 */
#include "server/HttpServer.h"

#include <chrono>
#include <cstring>
#include <future>
#include <thread>

#include <gtest/gtest.h>

#include "tests/support/Fetch.h"

namespace {

TEST(HttpServer, ReadsForms) {
    const struct {
        std::string form, value;
    } cases[] = {
        {"a=1&p=x&b", "x"},
        {"p=a+b%20c%2B%26%3d", "a b c+&="},
        {"p=YQ==", "YQ=="},
        {"p=%zz%-1%+1%4", "%zz%-1% 1%4"},
        {"p=a%00b", std::string("a\0b", 3)},
        {"&&%70=1", "1"},
        {"p", ""},
        {"q=1", ""},
    };
    for (const auto& [form, value] : cases) EXPECT_EQ(HttpRequest{.body = form}.FormField("p"), value) << form;
}

TEST(HttpServer, TakesFormsOfUpToFourMegabytes) {
    HttpServer server(
        [](const HttpRequest& request) { return HttpReply{.body = std::to_string(request.FormField("p").size())}; });
    ASSERT_TRUE(server.Start());
    // The name and the equals sign count too: of 4,194,304 bytes, 4,194,302 are left for the
    // value.
    const size_t longest = (4u << 20) - std::strlen("p=");
    EXPECT_EQ(Fetch(server.Address(), {{"p", std::string(longest, 'x')}}).body, std::to_string(longest));
    EXPECT_EQ(Fetch(server.Address(), {{"p", std::string(longest + 1, 'x')}}).status, 413);
}

TEST(HttpServer, GivesTheAnswersThatItOwesBeforeItStops) {
    std::promise<void> asked;
    HttpServer server([&](const HttpRequest&) {
        asked.set_value();
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return HttpReply{.body = "done"};
    });
    ASSERT_TRUE(server.Start());
    auto answer = std::async(std::launch::async, [&] { return Fetch(server.Address()).body; });
    // Stopping before the handler has begun would leave no answer owed, so the test waits for the
    // request first.
    asked.get_future().wait();
    server.Stop();
    EXPECT_EQ(answer.get(), "done");
    EXPECT_EQ(Fetch(server.Address()).status, 0);
}

}  // namespace
