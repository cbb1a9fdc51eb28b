// The game server on the player's own machine. It speaks the game's protocol over the loopback interface, remembers one
// player in one file, and can be told to misbehave:
//
//     GameServer server;
//     server.Start();
//     server.Refuse("do_parts_repair.php", 31, 13);
//     server.Pass(3600);
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

struct Captain;

class GameServer {
public:
    struct Options {
        std::filesystem::path file;  // where the state is kept; without one it ends with the server
        bool advanced = false;       // new players start with a large ship
        bool tutorial = false;       // new players are shown around
        bool controllable = false;   // whoever is on this machine may use Control
        std::string key;             // of the game that brings the server along; who doesn't send it is turned away
    };
    static constexpr const char* kKeyHeader = "X-Fleet-Key";
    static constexpr const char* kAllScripts = "";

    GameServer();
    // Throws std::runtime_error, in words for the player, when another server has the file.
    explicit GameServer(const Options& options);
    ~GameServer();

    // Port 0 takes any that is free. False when the port is taken.
    bool Start(int port = 0);
    void Stop();
    // What the game puts in front of a script's name: "http://127.0.0.1:4711/nx/".
    std::string Address() const;

    // Lets time pass at once: what should have finished by then has finished.
    void Pass(int64_t seconds);
    int64_t Now() const;

    // From now on, until Behave, a script (or all of them) answers so:
    void Refuse(const std::string& script, int ecode, int detail = 0);
    void Stall(const std::string& script, double seconds);
    bool Stalls() const;  // at any script
    void AnswerGarbage(const std::string& script);
    // These do what was asked, and only the answer gets lost: it is empty, breaks off in the middle, or never begins.
    void AnswerNothing(const std::string& script);
    void BreakOff(const std::string& script);
    void HangUp(const std::string& script);
    void AnswerStatus(const std::string& script, int status);
    void Behave(const std::string& script = kAllScripts);  // for all: every script
    // The same wishes by name; false for one that it doesn't know. From outside where the options allow it, and in a
    // tour:
    //     curl -d do=refuse -d script=do_npc.php -d ecode=30 http://127.0.0.1:4711/control
    //     server do=refuse script=do_npc.php ecode=30
    // Gifts go to the player who logged in last, whose game sees them when it next asks:
    //     server do=part kind=504 level=3 x=4 y=0      without a place into the hold
    //     server do=item kind=100 count=5              equipment also with grade=1 to 4
    //     server do=level level=5                      of the command centre, or with kind=504 of all such parts
    //     server do=damage count=6 durability=40       the first so many whole parts on the ship
    //     server do=stocks iron=0 uranium=500          sets those that are named
    //     server do=medals count=6300                  enough for the first rank
    //     server do=lock menu=6                        an entry of the menu, which is then introduced anew
    //     server do=attack                             a rival wins against the ship
    //     server do=story event=20 mission=4           the story goes on with that event, and she holds that mission
    bool Control(const std::multimap<std::string, std::string>& wish);
    // A wish as a tour writes it; throws std::runtime_error for one that can't be granted.
    void Obey(const std::string& wish);
    // From now on the same requests meet the same luck in every run.
    void Seed(uint32_t seed);
    // How often a script was called.
    int Calls(const std::string& script) const;
    // How many fields scripts have asked for that the game didn't send. The log names them.
    int MissingFields() const;

    // The player who logged in last, for tests that look at the state or arrange it.
    void Arrange(const std::function<void(Captain& captain)>& change);

    // Answers without the network: the reply to a request as plain text.
    std::string Answer(const std::string& script, const std::string& json);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};
