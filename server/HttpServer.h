// The HTTP side of the local server. It keeps connections open between requests, as real game servers do. Each has a
// thread of its own, so one that lies idle delays nobody.
//
//     HttpServer server([](const HttpRequest& request) { return HttpReply{.body = "You sent " + request.body}; });
//     server.Start();
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

struct MHD_Connection;

struct HttpRequest {
    std::string method, path;  // "POST", "/nx/sc_home.php"
    std::string body;
    MHD_Connection* connection = nullptr;

    std::optional<std::string> Header(const char* name) const;
    // The body read as a form, whatever content type it was declared with.
    std::multimap<std::string, std::string> Form() const;
    std::string FormField(const std::string& name) const;  // empty when it is missing
};

struct HttpReply {
    // An answer may get lost on its way: it breaks off in the middle, or the connection closes without one.
    enum class Fate { Arrives, BreaksOff, NeverBegins };

    int status = 200;
    std::string body;
    std::map<std::string, std::string> headers = {{"Content-Type", "text/plain"}};
    Fate fate = Fate::Arrives;
};

class HttpServer {
public:
    // Called on several threads at a time.
    using Handler = std::function<HttpReply(const HttpRequest& request)>;
    // Asked before the body of a request is read. What it turns away gets 403, and the connection closes.
    using Filter = std::function<bool(const HttpRequest& request)>;

    explicit HttpServer(Handler handler, Filter filter = {});
    ~HttpServer();

    // Listens on the loopback interface alone. Port 0 takes any that is free. False when the port is taken.
    bool Start(int port = 0);
    // Requests that are being answered end first; idle connections are closed.
    void Stop();
    std::string Address() const;  // "http://127.0.0.1:4711"

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};
