// A game that plays, saves and is killed at random moments, again and again. Briefly with the other tests; at
// length with KILLS=1000, see docs/saves.md.

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <random>

#include "data/save/tests/save_game.h"
#include "engine/base/log.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

// What the game tells before it is killed: which line it found at its start, and each one that it was told
// to be stored.
struct Report {
    enum Kind { Loaded, Damaged, Stored } kind;
    int line;
};

// The same line once more, in a pack of its own: both must be of one save.
struct Album : CommunicatorBehaviour {
    void SetupCommunicatorCallback() override {
        On<MandatorySaveMessage>([this] {
            auto message = Create<SaveDataMessage>();
            message->appSaves = {std::make_shared<Note>("Album", *line + std::string(1500, '.'))};
            Send(message);
        });
        On<LoadDataResponse>(
            [this](const auto& response) { text = static_cast<Note&>(*response.Records()[0]).text; });
    }
    void Load() {
        auto request = Create<LoadDataRequest>();
        request->appSaves = {std::make_shared<Note>("Album")};
        Send(request);
    }
    const std::string* line = nullptr;
    std::string text;
};

[[noreturn]] void PlayUntilKilled(const Path& folder, int reports) {
    SetLogPrinted(false);
    const auto tell = [reports](Report::Kind kind, int line) {
        const Report report{kind, line};
        if (write(reports, &report, sizeof report) != sizeof report) _exit(1);
    };
    SaveGame game(folder, std::make_unique<FreeTime>());
    game.diary.onStored = [&](const std::string& line) { tell(Report::Stored, std::stoi(line)); };
    game.Play(1'000'000'000);
    Album& album = game.Add<Album>();
    album.line = &game.diary.line;
    album.Load();
    game.application.StepUntil([&] { return !album.text.empty(); }, 1'000'000'000);
    const bool isWhole = game.diary.popups == 0 && album.text.starts_with(game.diary.line);
    int line = game.diary.line == "clean" ? 0 : std::stoi(game.diary.line);
    tell(isWhole ? Report::Loaded : Report::Damaged, line);
    while (true) {
        game.diary.line = std::to_string(++line);
        game.Step(1, 1);
    }
}

TEST(SaveCrash, AKilledGameComesBackWithTheLastSaveThatWasDone) {
    const TemporaryFolder folder;
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 25;
    std::mt19937 random(std::random_device{}());
    int stored = 0;
    for (int kill = 0; kill < kills; ++kill) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const pid_t game = fork();
        if (game == 0) PlayUntilKilled(folder, pipes[1]);
        close(pipes[1]);

        // Some saves later, on a busy machine too.
        const auto hear = [&](Report& report) {
            return read(pipes[0], &report, sizeof report) == sizeof report;
        };
        Report start, report;
        const int expected = stored;
        const bool hasStarted = hear(start);
        for (auto left = random() % 3; left > 0 && hear(report); --left) stored = report.line;
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 10'000));
        ::kill(game, SIGKILL);
        while (hear(report)) stored = report.line;
        close(pipes[0]);
        int status = 0;
        waitpid(game, &status, 0);
        ASSERT_TRUE(hasStarted && WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "the game crashed";
        ASSERT_EQ(start.kind, Report::Loaded) << "its save is damaged";
        ASSERT_GE(start.line, expected) << "after " << kill << " kills";
    }
}

}  // namespace
}  // namespace Velmora
