// The program as a process of its own: signals, exit codes, and runs that share a data folder.

#include <fcntl.h>
#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "engine/files/files.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

using testing::HasSubstr;

// Runs the velmora binary that lies beside the test binary as a child process, and owns it: the
// destructor kills and collects it, so it doesn't outlive its test. Standard output and errors
// share one log in a temporary folder. Once the end of the process has been collected, its result
// is kept in status, so the exit code can be asked for again.
class Program {
public:
    Program(const Path& data, std::vector<std::string> words = {}) {
        const Path file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "velmora";
        words.insert(words.begin(), {file, "--headless", "--data", data});
        // The pointers lead into the strings of words, so the list must be complete before they
        // are taken. An insertion afterwards could move the strings.
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        // The argument list of a process ends with a null pointer.
        arguments.push_back(nullptr);

        const Path log = folder / "log";
        posix_spawn_file_actions_t output;
        posix_spawn_file_actions_init(&output);
        // The child carries out these actions in the order they were added: standard output must
        // already be the log when standard error becomes a copy of it.
        posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, log.c_str(), O_WRONLY | O_CREAT, 0600);
        posix_spawn_file_actions_adddup2(&output, STDOUT_FILENO, STDERR_FILENO);
        const int error = posix_spawn(&id, file.c_str(), &output, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&output);
        if (error != 0) throw StateError("The program can't be started");
    }
    ~Program() {
        // SIGKILL ends a frozen process too, so the wait that follows can't hang on one. The wait
        // also keeps the child from staying behind as a zombie.
        Signal(SIGKILL);
        ExitCode();
    }

    void Signal(int signal) {
        // After the process has been collected, its id may be given to another one, which must not
        // be hit.
        if (!status) kill(id, signal);
    }
    bool IsRunning() { return !Wait(WNOHANG); }
    // Until SIGCONT.
    void Freeze() {
        Signal(SIGSTOP);
        // WUNTRACED lets waitpid return when the process stops, so it really stands still when
        // Freeze returns.
        Wait(WUNTRACED);
    }
    // Waits for its end; -1 when a signal has killed it.
    int ExitCode() { return Wait(0) && WIFEXITED(*status) ? WEXITSTATUS(*status) : -1; }
    std::string Log() const { return ReadFile(folder / "log"); }

private:
    // Tells whether the process has ended. With WNOHANG, waitpid returns 0 while the process runs,
    // and status stays empty. A stop isn't stored either, so a later call can still wait for the
    // real end.
    bool Wait(int options) {
        int found = 0;
        if (!status && waitpid(id, &found, options) == id && !WIFSTOPPED(found)) status = found;
        return status.has_value();
    }

    // Members are destroyed after the body of the destructor, so the folder with the log is there
    // until the process is gone.
    const TemporaryFolder folder;
    pid_t id = 0;
    std::optional<int> status;
};

// Each save has another stamp in it. Empty without a save, and while folders are being renamed.
std::string LastMasterPack(const Path& data) {
    try {
        for (const Path& player : ListFolders(data / "SavedDatas"))
            return ReadFile(player / "AUTOSAVE0/SaveDataMaster.vlmpak");
    } catch (const std::exception&) {
    }
    return {};
}

// The three rounds share one data folder, so from the second on a save is already there at the
// start. Each round waits for a new save, freezes the game, lets a second program fail on the
// folder, and then ends the first with the signal.
TEST(Program, KeepsASecondOneOutAndSavesOnceMoreAtASignal) {
    const TemporaryFolder data;
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) {
        SCOPED_TRACE(strsignal(signal));
        const std::string atStart = LastMasterPack(data);
        Program game(data);
        // Right after a regular save, the next one is as far away as it can be.
        std::string regular;
        // In the first round atStart is empty as well, and later a pack can be unreadable for a
        // moment. Neither may pass for a new save.
        while (regular.empty() || regular == atStart) {
            ASSERT_TRUE(game.IsRunning()) << game.Log();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            regular = LastMasterPack(data);
        }
        // A frozen game writes nothing, so regular remains the last save while the second program
        // is tried.
        game.Freeze();

        Program second(data, {"--frames", "1"});
        EXPECT_EQ(second.ExitCode(), 2);
        EXPECT_THAT(second.Log(), HasSubstr("Another program is using the folder"));

        game.Signal(signal);
        // SIGTERM, SIGINT and SIGHUP wait while the process is stopped. SIGCONT lets it go on and
        // receive them.
        game.Signal(SIGCONT);
        EXPECT_EQ(game.ExitCode(), 0) << game.Log();
        EXPECT_THAT(LastMasterPack(data), testing::AllOf(testing::Ne(regular), testing::Ne("")));
    }
}

// The folder was left by a version that reckoned rent on the player's clock.
TEST(Program, ASaveFromBeforeIsWorthWhatItWas) {
    const TemporaryFolder folder;
    // The run writes to its data folder, so it gets a copy and the stored save stays as it is. The
    // path is relative: the test has to be started from the folder that holds app.
    std::filesystem::copy("app/tests/old_save", folder / "data", std::filesystem::copy_options::recursive);
    WriteFile(folder / "steps.yaml", R"(
- wait for: playable
- { expect: coins, is: 186 }
- { expect: gems, is: 37 }
- { expect: city level, is: 5 }
- { expect: wealth, is: 16800 }
- { expect: buildings, is: 16 }
- { expect: running mission, is: AC_Mission_S01_C01_E02_M06 }
- away: 1200
- { expect: rent to collect, at least: 27700, at most: 27830 }
)");
    Program game(folder / "data", {"--play", folder / "steps.yaml", "--pictures", folder / "pictures"});
    EXPECT_EQ(game.ExitCode(), 0) << game.Log();
}

// The folder was left in the middle of the story, before London's bus depot existed: it now opens with a lot that has long
// been the player's.
TEST(Program, ASaveFromBeforeOpensWhatIsNew) {
    const TemporaryFolder folder;
    std::filesystem::copy("app/tests/old_london", folder / "data", std::filesystem::copy_options::recursive);
    WriteFile(folder / "steps.yaml", R"(
- wait for: playable
- { expect: running mission, is: London_Mission_S01_C02_E02_M04 }
- { expect: coins, is: 214628 }
- { expect: unlocked London_Property_Utility_PublicTransport, is: true }
)");
    Program game(folder / "data", {"--play", folder / "steps.yaml", "--pictures", folder / "pictures"});
    EXPECT_EQ(game.ExitCode(), 0) << game.Log();
}

TEST(Program, ASecondRunGoesOnWhereTheFirstEnded) {
    const TemporaryFolder folder;
    // Each call is a new process on the same data folder. Its script includes start.yaml, which
    // must be written before the first call.
    const auto play = [&](const std::string& steps) {
        WriteFile(folder / "steps.yaml", "- include: start.yaml\n" + steps);
        Program game(folder / "data", {"--play", folder / "steps.yaml", "--pictures", folder / "pictures",
                                       "--size", "320x180"});
        const int code = game.ExitCode();
        return std::pair(code, game.Log());
    };
    const auto clock = [&] { return std::stoll(ReadFile(folder / "data/headless_clock.txt")); };
    WriteFile(folder / "start.yaml", "- wait for: playable\n- note: coins\n");

    const auto [first, firstLog] = play(R"(
- { repeat: 3, steps: [ give: { coins: 1000000 } ] }
- { expect: coins, rose by: 3000000 }
- away: 86400
)");
    EXPECT_EQ(first, 0) << firstLog;
    const std::int64_t firstEnd = clock();

    const auto [second, secondLog] =
        play("- { expect: coins, at least: 3000000 }\n- { tap: Tpyo/Nothing, within: 1 }");
    EXPECT_EQ(second, 1);
    EXPECT_THAT(secondLog, testing::AllOf(HasSubstr("--seed 1"), HasSubstr("steps.yaml:3")));
    EXPECT_TRUE(FileExists(folder / "pictures/steps_failed.png"));
    // The clock file lies in the data folder, so the second run goes on from the time the first
    // one left, a day's absence included.
    EXPECT_GT(clock(), firstEnd);
}

}  // namespace
}  // namespace Velmora
