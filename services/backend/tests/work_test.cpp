/*
 * Checks how changed data travels between a game and the backend: which status an entry has, how
 * uploads and downloads are cut into calls, and what happens when calls fail or stay unanswered.
 * Notes and its provider are a minimal feature with one store for the player and one for title
 * data. A test marks entries or names them in a table of content, lets time pass with Run, and
 * compares the recorded calls with what the listener heard. Asking ContentIsLoaded is more than a
 * question, as it also sets off the download of what is missing.
 */
#include <gmock/gmock.h>

#include "engine/testing/expect_log.h"
#include "services/backend/backend_work_service_provider.h"
#include "services/backend/data/backend_data_manipulator.h"
#include "services/backend/requests/backend_request.h"
#include "services/backend/tests/backend_game.h"

namespace Velmora {
namespace {

using enum BackendDataStatus;
using testing::ElementsAre;

// IsUpToDate never combines with other states: adding a need replaces it, and removing the last
// need brings it back. Swap changes nothing when the state to be replaced isn't set, and otherwise
// leaves the other states alone.
TEST(BackendDataStatus, UpToDateStandsAlone) {
    EXPECT_EQ(Add(IsUpToDate, NeedUpload), NeedUpload);
    EXPECT_EQ(Add(NeedDownload, IsUpToDate), NeedDownload);
    EXPECT_EQ(Remove(NeedUpload, NeedUpload), IsUpToDate);
    EXPECT_EQ(Swap(NeedUpload, NeedDownload, PendingDownload), NeedUpload);
    EXPECT_EQ(Swap(NeedUpload | NeedDownload, NeedDownload, PendingDownload), NeedUpload | PendingDownload);
}

// What a feature would write to keep notes with the backend.
struct Notes : BackendDataManipulator {
    // The using lines below make these members of the base public, so that tests can write entries
    // and tables of content directly.
    explicit Notes(StringPairType kind) : BackendDataManipulator(kind, "Notes") {}
    using BackendDataManipulator::Storage;
    using BackendDataManipulator::tableOfContent;
};
struct NotesProvider : BaseBackendServiceProvider {
    // Both stores already exist here, as their initializers run when the provider is constructed.
    void OnCreated() override { backendDataManipulators = {player, title}; }
    void OnPostLoginProcess(BackendUserServiceProvider&) override {}
    std::shared_ptr<Notes> player = std::make_shared<Notes>(StringPairType::UserTitle);
    std::shared_ptr<Notes> title = std::make_shared<Notes>(StringPairType::TitleData);
};

class Work : public testing::Test {
protected:
    Work() {
        DeleteFolder(BackendGame::Folder());
        game = std::make_unique<BackendGame>();
        notes = &game->Add<NotesProvider>();
        game->Login();
        Run(2);
        // Login and start-up leave messages and calls behind. They are dropped here, so tests can
        // compare complete lists from zero.
        game->listener->heard.clear();
        game->backend.calls.clear();
    }
    // Steps of 0.1 seconds: Run(2.5) makes 25 of them.
    void Run(double seconds) { game->Step(static_cast<int>(seconds * 10), 0.1); }

    std::unique_ptr<BackendGame> game;
    NotesProvider* notes;
};

TEST_F(Work, UploadsFirstTenAtATime) {
    auto& storage = notes->player->Storage();
    notes->title->tableOfContent = {"News"};
    game->backend.titleData["News"] = "Hello";
    // 21 notes at ten per call need three calls, for 10, 10 and 1. The removal adds a fourth, and
    // the download comes after them although it was asked for before any time had passed.
    for (int i = 0; i < 21; ++i) storage.Set(Format("note {0}", i), "text", NeedUpload);
    storage.Mark("old note", NeedRemoval);
    EXPECT_FALSE(notes->title->ContentIsLoaded());
    Run(6);
    EXPECT_THAT(game->backend.calls, ElementsAre("UpdateUserData", "UpdateUserData", "UpdateUserData",
                                                 "UpdateUserData", "GetTitleData"));
    EXPECT_THAT(game->listener->heard, ElementsAre("upload", "download"));
    EXPECT_TRUE(notes->title->ContentIsLoaded());
    EXPECT_EQ(notes->title->Storage().GetData("News")->value, "Hello");
    EXPECT_EQ(storage.GetStatus("note 20"), IsUpToDate);
    EXPECT_EQ(storage.GetData("old note"), nullptr);
}

TEST_F(Work, GoesOnAfterFailuresAndSilence) {
    ExpectLog("UpdateUserData with ID");
    ExpectLog("Work has failed");
    ExpectLog("The backend doesn't answer");
    // Without repeats in the queue a failed call reaches the work at once, which then has to try
    // again itself. It is set here because the login sets its own count.
    BackendRequestManager::Instance().SetMaxRetryCount(0);
    int answers = 0;
    game->backend.failure = [&answers](const std::string&) {
        // Fails the second answer alone. Of the 11 notes the first ten have arrived by then, so
        // the third call carries just the one that is left.
        return ++answers == 2 ? std::optional(BackendError()) : std::nullopt;
    };
    auto& storage = notes->player->Storage();
    for (int i = 0; i < 11; ++i) storage.Set(Format("note {0}", i), "text", NeedUpload);
    Run(5);
    EXPECT_EQ(game->backend.calls.size(), 3u) << "the first ten arrived, and aren't sent again";
    EXPECT_THAT(game->listener->heard, ElementsAre("upload failed", "upload"));

    // The answer to the first attempt comes when the second one is under way.
    game->listener->heard.clear();
    // 31 seconds is just beyond the wait of 30. After 31.5 seconds the first attempt has been
    // given up and its answer has come in, but it must not pass for the second attempt's, which
    // takes 3 seconds more.
    game->backend.delay = 31;
    storage.Set("late", "text", NeedUpload);
    Run(29);
    game->backend.delay = 3;
    Run(2.5);
    EXPECT_THAT(game->listener->heard, ElementsAre("upload failed"));
    Run(3);
    EXPECT_THAT(game->listener->heard, ElementsAre("upload failed", "upload"));
}

TEST_F(Work, AcceptsEmptyTitleDataOnlyAtTheFourthAnswer) {
    ExpectLog("The backend answered with an empty value");
    notes->title->tableOfContent = {"News", "Sports", "Weather"};
    game->backend.titleData["Sports"] = "";
    game->backend.titleData["News"] = "";
    game->backend.titleData["Weather"] = "Sun";
    for (int answer = 1; answer <= 4; ++answer) {
        EXPECT_FALSE(notes->title->ContentIsLoaded());
        // The first call goes out at once and later ones keep a distance, so each turn lets one
        // more answer in. The three keys share a call, which is why four answers mean four calls.
        Run(answer == 1 ? 0.3 : 0.8);
    }
    EXPECT_TRUE(notes->title->ContentIsLoaded());
    EXPECT_EQ(game->backend.calls.size(), 4u);
}

TEST_F(Work, ADownloadThatFailsHoldsNothingElseBack) {
    ExpectLog("GetTitleData with ID");
    ExpectLog("Work has failed");
    BackendRequestManager::Instance().SetMaxRetryCount(0);
    game->backend.failure = [](const std::string& call) {
        return call == "GetTitleData" ? std::optional(BackendError()) : std::nullopt;
    };
    notes->title->tableOfContent = {"News"};
    notes->player->tableOfContent = {"mine"};
    game->backend.titleData["News"] = "Hello";
    // The first operand is false, so the second is evaluated too, and both downloads are started.
    EXPECT_FALSE(notes->title->ContentIsLoaded() || notes->player->ContentIsLoaded());
    Run(3);
    EXPECT_TRUE(notes->player->ContentIsLoaded());
    // The title download keeps failing meanwhile; an upload written now must still get its turn.
    notes->player->Storage().Set("late", "text", NeedUpload);
    Run(3);
    EXPECT_EQ(notes->player->Storage().GetStatus("late"), IsUpToDate);

    game->backend.failure = nullptr;
    // Nobody asks again before this, so the work itself has to repeat the failed download.
    Run(3);
    EXPECT_TRUE(notes->title->ContentIsLoaded());
}

TEST_F(Work, WhatTheGameWritesDuringADownloadStays) {
    auto& storage = notes->player->Storage();
    notes->player->tableOfContent = {"mine"};
    game->backend.delay = 1;
    // Called for its effect: it starts the download, which is half way when "mine" is written
    // below.
    notes->player->ContentIsLoaded();
    Run(0.5);
    storage.Set("mine", "new", NeedUpload);
    Run(5);
    // The answer to the download must not replace an entry that still waits for its upload, or the
    // player's newest change would be lost.
    EXPECT_EQ(storage.GetData("mine")->value, "new");
    EXPECT_THAT(game->listener->heard, ElementsAre("download", "upload"));
}

}  // namespace
}  // namespace Velmora
