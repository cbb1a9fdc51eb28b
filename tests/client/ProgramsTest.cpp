// The two programs as somebody starts them from a shell.
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <string>

#include <gtest/gtest.h>
#include <sys/wait.h>

#include "engine/basics/Format.h"

namespace {

// Runs while it lives.
class Program {
public:
    // The shell prints its own process id and is then replaced by the program, which keeps that
    // id. So the first line read is the id to signal, and what follows is the program's own
    // output, errors included. The words after the name stand outside the quotes so that the shell
    // splits them.
    explicit Program(const std::string& nameAndWords)
        : output(popen(Concat("echo $$; exec '", Folder(), "'/", nameAndWords, " 2>&1").c_str(), "r")),
          process(std::stoi(Line())) {}
    // After Wait or End the stream is gone and there is nothing left to stop. Otherwise a server
    // must be told to end first, or pclose would wait for it without end.
    ~Program() {
        if (output) End();
    }
    // The line without its newline, or an empty text once the output has ended.
    std::string Line() {
        char line[1000] = "";
        if (!std::fgets(line, sizeof line, output)) return {};
        return std::string(line).substr(0, std::string(line).find('\n'));
    }
    // Its exit status.
    int Wait() { return WEXITSTATUS(pclose(std::exchange(output, nullptr))); }
    // The id stays reserved until pclose has waited for the process, so the signal can't reach a
    // stranger even if the program has ended by itself. Like Wait, it may be called once, as it
    // gives up the stream.
    int End() {
        kill(process, SIGTERM);
        return Wait();
    }

private:
    static std::string Folder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path(); }
    // Must stay ahead of process: members are initialized in this order, and process is read from
    // output.
    FILE* output;
    pid_t process;
};

TEST(Programs, SayWhatIsWrongWithTheirOptions) {
    const struct {
        const char *command, *answer;
        int status;
    } cases[] = {
        {"fleet --help", "play [options]", 0},
        {"fleet --size", "--size needs a value", 2},
        {"fleet --size 800", "no size: 800", 2},
        {"fleet --size 0x600", "no size: 0x600", 2},
        {"fleet --seed 3x", "no seed: 3x", 2},
        {"fleet --state rich", "no state rich; there are skip, advanced and tutorial", 2},
        {"fleet --language xx", "no language xx; there are zh-cn, de, en", 2},
        {"fleet --server ftp://fleet.example", "no address of a server: ftp://fleet.example", 2},
        {"fleet --larger", "no option --larger", 2},
        // These are fine, up to the last one.
        {"fleet --size 800x600 --seed 3 --state skip --language DE --offscreen --super-user --server 127.0.0.1:1 "
         "--screen Nowhere",
         "no screen Nowhere; there are BattleScene", 2},
        {"fleet-server --help", "fleet-server [--port N]", 0},
        {"fleet-server --port", "--port needs a value", 2},
        {"fleet-server --port 80x", "no port: 80x", 2},
        {"fleet-server --port 70000", "no port: 70000", 2},
        {"fleet-server --state rich", "no state rich; there are skip, advanced and tutorial", 2},
        {"fleet-server --forget --larger", "no option --larger", 2}};
    for (const auto& [command, answer, status] : cases) {
        SCOPED_TRACE(command);
        Program program(command);
        // Just the beginning is compared, so a usage text may go on after it.
        EXPECT_EQ(program.Line().substr(0, std::string(answer).size()), answer);
        EXPECT_EQ(program.Wait(), status);
    }
}

// The first server runs without a port, and the one that it announces is then asked for by name.
TEST(Programs, TheServerListensWhereItIsTold) {
    std::string address;
    {
        Program server("fleet-server --forget");
        address = server.Line();
        EXPECT_EQ(server.End(), 0);
    }
    const std::string start = "./play --server http://127.0.0.1:";
    ASSERT_TRUE(address.starts_with(start)) << address;
    const std::string port = address.substr(start.size(), address.find('/', start.size()) - start.size());
    Program server(Concat("fleet-server --forget --port ", port));
    // Reading the address also waits until the first server is up, so that the other one finds the
    // port taken. The first one runs on until the end of the test.
    EXPECT_EQ(server.Line(), address);
    Program other(Concat("fleet-server --forget --port ", port));
    EXPECT_EQ(other.Line(), Concat("port ", port, " is taken"));
    EXPECT_EQ(other.End(), 1);
}

}  // namespace
