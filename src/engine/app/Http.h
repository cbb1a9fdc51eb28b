// Exchanges with servers, any number at once. They travel on a thread of their own; everything here is called on the
// main thread, and what has arrived is handed over there, at the start of a frame. No reply arrives in the frame that
// sent its request. Only http and https addresses are followed.
//
//     auto exchange = Http::Post(url, {{"p", cipher}});
//     while (!exchange->done) co_await NextFrame{};
//     if (exchange->networkError) ...
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/basics/Ref.h"

struct HttpExchange {
    std::string url;
    bool done = false;
    float progress = 0;         // of the download, 0 to 1; stays 0 while the length is unknown
    int status = 0;             // of the reply, 0 when none came
    bool networkError = false;  // no reply: no route, no connection, no such name, broken off, took too long
    bool reached = false;       // the server may have read the request, with or without a reply
    std::string error;          // why there is no reply, or the status line when it tells of a failure
    std::string body;
    double waited = 0;  // seconds for which the reply lay here while the game was in the background

    // A reply came, and it tells of a failure.
    bool HttpError() const { return status >= 400; }
    bool Succeeded() const { return done && !networkError && !HttpError(); }
    // Nothing will arrive any more, not even the end. Does nothing after the end.
    void Cancel();

private:
    friend class Http;
    int number = 0;
};

class Http {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;
    using Done = std::function<void(HttpExchange& exchange)>;
    struct Options {
        std::string contentType;  // in place of the usual one of a form
        float seconds = 60;       // for the whole exchange
        // The server may get this form twice. It then travels on a connection that is already open, and once more when
        // that turns out to be closed. Every other form gets a new connection, on which nothing is repeated.
        bool repeatable = false;
        size_t mostBytes = 64u << 20;  // a longer reply is a network error
    };

    static Shared<HttpExchange> Get(const std::string& url, Done done = {}, const Options& options = Defaults());
    // Sends a form, its values escaped.
    static Shared<HttpExchange> Post(const std::string& url, const Fields& form, Done done = {},
                                     const Options& options = Defaults());

    // Sends a header, such as "X-Key: 7", with each request to an address that begins so.
    static void SendAlways(const std::string& address, const std::string& header);

    // The web address that is meant by "127.0.0.1:4711"; empty when there can be none.
    static std::string AddressOf(const std::string& text);
    // As texts stand in addresses and forms.
    static std::string Escape(const std::string& text);

    // A slow line, for tests: what is sent from now on is handed over no sooner than so many seconds of the game later.
    static void DelayReplies(float seconds);

    // Once a frame: hands over what has arrived.
    static void Update();
    // Exchanges that have been neither handed over nor cancelled.
    static int Pending();
    // Blocks until something has arrived; false when nothing came in time or nothing is pending. For runs whose clock
    // must not pass while a server thinks.
    static bool WaitForReply(float seconds);
    // The same, until all that is pending has arrived.
    static bool WaitForAll(float seconds);
    // Each exchange begins when the one before it has ended, so that a server sees them in the order of sending.
    static void SendInTurn(bool inTurn);
    // Before the process ends: lets what has been sent leave, at most for so long, and drops the rest.
    static void Finish(float seconds);

private:
    static const Options& Defaults();
    static Shared<HttpExchange> Send(const std::string& url, const Fields* form, Done done, const Options& options);
};
