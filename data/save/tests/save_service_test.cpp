/*
 * Plays whole games on a temporary folder and checks what comes back after saving, quitting,
 * damage, logins and resets. A SaveGame in its own scope stands for one run of the program: when
 * it goes, just the files are left, and the next SaveGame on the same folder shows what was really
 * stored. Run() wraps such a run, so many tests write with one call and read with the return value
 * of the next, where "clean" means that no saved line was found. Answers take some frames, so
 * checks need a Step() before them.
 */
#include "data/save/save_service.h"

#include <gmock/gmock.h>

#include "data/save/debug_save_service_provider.h"
#include "data/save/save_helper.h"
#include "data/save/save_storage.h"
#include "data/save/save_transaction.h"
#include "data/save/tests/save_game.h"
#include "engine/files/temporary_folder.h"
#include "engine/maths/random.h"
#include "engine/testing/expect_log.h"
#include "messages/backend.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

struct SaveServiceTest : testing::Test {
    // A run that loads, writes one line after the other, and ends.
    std::string Run(const std::vector<std::string>& lines = {}) {
        SaveGame game(folder);
        game.Play();
        const std::string loaded = game.diary.line;
        // The frames after each request let it be stored on its own; requests close together would
        // share one save. So Run({"older", "newer"}) leaves "newer" in the current folder and
        // "older" in the previous one.
        for (const auto& line : lines) {
            game.diary.line = line;
            game.diary.Save();
            game.Step(15);
        }
        EXPECT_EQ(game.diary.answers, std::string(lines.size(), '+'));
        popups = game.diary.popups;
        return loaded;
    }
    void Damage(const char* save, const std::function<void(const Path& pack)>& damage) const {
        damage(player / save / "SaveData000.vlmpak");
    }

    const TemporaryFolder folder;
    const Path player = folder / "SavedDatas" / "Default";
    int popups = 0;
};

TEST_F(SaveServiceTest, SavesEvery15SecondsOfPlayButNeverWhileLoading) {
    SaveGame game(folder);
    Diary& diary = game.diary;
    diary.Save();
    game.Step(5);
    EXPECT_EQ(diary.answers, "-");
    game.Tell<GameLoadingFirstTimeLoadingNotice>();
    diary.Save();
    game.Step(60, 1);
    EXPECT_EQ(diary.answers, "--");

    game.Tell<GameLoadingFinishedNotice>();
    diary.answers.clear();
    game.Step(14, 1);
    EXPECT_EQ(diary.answers, "");
    // With the 14 seconds before, these 50 seconds of 60 frames each make 64, so saves are due at
    // 15, 30, 45 and 60.
    game.Step(50 * 60);
    EXPECT_EQ(diary.answers, "++++");

    game.Tell<GameLoadingPrerequisiteNotice>();
    game.Step(60, 1);
    EXPECT_EQ(diary.answers, "++++");
}

TEST_F(SaveServiceTest, WhatWasSavedComesBack) {
    EXPECT_EQ(Run({"one", "two"}), "clean");
    EXPECT_EQ(Run({"three"}), "two");
    EXPECT_EQ(Run(), "three");
    EXPECT_EQ(popups, 0);
}

// Loading waits for everybody who has asked for records.
TEST_F(SaveServiceTest, WhoeverAsksOutsideOfLoadingIsAnsweredToo) {
    Run({"kept"});
    SaveGame game(folder);
    game.diary.Load();
    game.Step(15);
    EXPECT_EQ(game.diary.line, "") << "nobody knows yet who plays";
    game.Tell<GameLoadingFirstTimeLoadingNotice>();
    game.Step(15);
    EXPECT_EQ(game.diary.line, "kept");

    game.Play();
    // Once this notice has been dealt with, saves are refused, but loads are still answered. The
    // line is cleared before asking, so that the old text can't pass for an answer.
    game.Tell<GameLoadingSaveNotice>();
    game.Step(40);
    game.diary.line.clear();
    game.diary.Load();
    game.Step(15);
    EXPECT_EQ(game.diary.line, "kept");
}

TEST_F(SaveServiceTest, RequestsThatComeTogetherAreDoneTogether) {
    SaveGame game(folder);
    game.Play();
    std::string operations;
    struct Listener : CommunicatorBehaviour {
        void SetupCommunicatorCallback() override {
            On<SaveServiceOperationStatusChange>([this](const auto& change) {
                if (change.isActive) *heard += change.operationType == OperationType::Saving ? 'S' : 'L';
            });
        }
        std::string* heard;
    };
    game.Add<Listener>().heard = &operations;
    game.Step(3);
    game.diary.Load("A");
    game.diary.Save("A");
    game.Step(2);
    game.diary.Save("B");
    game.Step(30);
    // The save comes first although the load was asked for before it, and "B", two frames late,
    // still joins "A": three requests, two operations.
    EXPECT_EQ(operations, "SL");

    // Somebody who saves in every frame keeps nobody waiting for ever.
    for (int frame = 0; frame < 90; ++frame) {
        game.diary.Save();
        game.Step();
    }
    // Two letters are left from above, so at least two more operations must have started during
    // the 90 frames, though new requests never stopped coming.
    EXPECT_GE(operations.size(), 4u);
}

TEST_F(SaveServiceTest, ATransactionIsStoredWholeAlsoWhenTheGameQuitsInTheMiddle) {
    const struct {
        bool quits, commits;
        std::string stored;
    } cases[] = {{false, true, "paid and got"},
                 {true, true, "paid and got"},
                 {true, false, "paid"}};  // one that never ends mustn't cost the rest of the progress
    for (const auto& [quits, commits, stored] : cases) {
        SCOPED_TRACE(Format("quits: {0}, commits: {1}", quits, commits));
        {
            SaveGame game(folder);
            game.Play();
            game.Send(Synchronous(BeginSaveTransaction{}));
            game.diary.line = "paid";
            game.diary.Save();
            // A last save waits for an open transaction, but not for ever: without a commit it
            // gives up waiting and stores what there is, "paid".
            if (quits) SaveService::Instance()->BeginLastSave();
            game.Step(60);
            EXPECT_EQ(game.diary.answers, "");
            if (commits) {
                // No Save() follows this change, yet this text, and not the "paid" requested
                // above, must be what is stored when the transaction ends.
                game.diary.line = "paid and got";
                game.Send(CommitSaveTransactionRequest{});
            }
            game.Step(120);
            EXPECT_FALSE(SaveService::Instance()->IsInLastSave());
        }
        // Reads the result and then stores "before", so that the next case can't pass with the
        // text that this one left.
        EXPECT_EQ(Run({"before"}), stored);
    }
}

TEST_F(SaveServiceTest, ACommitThatComesTooLateEndsNobodyElsesTransaction) {
    {
        SaveGame game(folder);
        game.Play();
        // Both are 0, as owners are told apart by address and not by value.
        const int slow = 0, quick = 0;
        game.Send(Synchronous(BeginSaveTransaction{.owner = &slow}));
        // These 660 frames, 11 seconds, are enough for the first transaction to run out, so its
        // commit below comes too late.
        game.Step(60 * 11);
        game.Send(Synchronous(BeginSaveTransaction{.owner = &quick}));
        game.diary.line = "paid";
        game.diary.Save();
        game.Send(CommitSaveTransactionRequest(&slow));
        game.Step(60);
        EXPECT_EQ(game.diary.answers, "");
    }
    // The game ended with the second transaction open and without a last save, so its half-done
    // state must not be on the disk.
    EXPECT_NE(Run({"before"}), "paid");
}

TEST_F(SaveServiceTest, BeforeARestartEverythingIsStored) {
    struct Loading : CommunicatorBehaviour {
        void SetupCommunicatorCallback() override {
            On<TaskLoadingMessage>([this](const auto& message) {
                if (message.trackerState.SubTask() == LoadingTaskOf<SaveService>()) {
                    status = message.trackerState.Status();
                    answersWhenDone = answers();
                }
            });
        }
        LoadingTrackingStatus status = LoadingTrackingStatus::Nothing;
        std::size_t answersWhenDone = 0;
        std::function<std::size_t()> answers;
    };
    SaveGame game(folder);
    Loading& loading = game.Add<Loading>();
    loading.answers = [&] { return game.diary.answers.size(); };
    game.Play();
    game.diary.line = "last words";
    game.diary.Save("Other");
    game.Step(3);
    game.Tell<GameLoadingSaveNotice>();
    EXPECT_EQ(loading.status, LoadingTrackingStatus::StartedLoading);
    game.Step(40);
    EXPECT_EQ(loading.status, LoadingTrackingStatus::Finished);
    // The requested "Other" and the diary, which is asked because of the notice, were both
    // answered before Finished was told.
    EXPECT_EQ(loading.answersWhenDone, 2u);
    game.diary.Save();
    game.Step(5);
    EXPECT_EQ(game.diary.answers, "++-");

    game.Play();
    game.diary.line = "very last words";
    game.Restart();
    EXPECT_EQ(game.diary.line, "very last words");

    // Where nobody has anything to store, the restart doesn't wait for it.
    game.diary.Object().Destroy();
    loading.answers = [] { return 0; };
    game.Tell<GameLoadingSaveNotice>();
    game.Step(20);
    EXPECT_EQ(loading.status, LoadingTrackingStatus::Finished);
}

TEST_F(SaveServiceTest, DamageCostsNoMoreThanItMust) {
    ExpectLog("LocalSaveServiceProvider_AUTOSAVE");
    ExpectLog("salvaging a save");
    ExpectLog("No whole save is left");
    const std::pair<const char*, std::function<void(const Path&)>> damages[] = {
        {"deleted", DeleteFile},
        {"empty", [](const Path& pack) { WriteFile(pack, ""); }},
        {"truncated", [](const Path& pack) { WriteFile(pack, ReadFile(pack).substr(0, 25)); }},
        {"flipped",
         [](const Path& pack) {
             auto file = ReadFile(pack);
             file[21] ^= 1;
             WriteFile(pack, file);
         }},
        {"all deleted",
         [](const Path& pack) {
             for (const Path& file : ListFiles(pack.parent_path())) DeleteFile(file);
         }},
    };
    for (const auto& [name, damage] : damages) {
        SCOPED_TRACE(name);
        DeleteFolder(folder);
        Run({"older", "newer"});
        Damage(SaveStorage::CURRENT, damage);
        // The damaged current save is passed over for the previous one, at the cost of one save
        // and without a popup. This run stores nothing, so the previous folder is still there for
        // the second damage.
        EXPECT_EQ(Run(), "older");
        EXPECT_EQ(popups, 0);

        Damage(SaveStorage::PREVIOUS, damage);
        // With both folders damaged nothing whole is left. The player is told once, and both old
        // folders are set aside instead of being replaced by the new saves.
        Run({"next", "and next"});
        EXPECT_EQ(popups, 1);
        EXPECT_EQ(ListFolders(player, "*-unreadable-*").size(), 2u);
        EXPECT_EQ(Run(), "and next");
        EXPECT_EQ(popups, 0);
    }
}

TEST_F(SaveServiceTest, EveryRecordThatIsWholeInEitherFolderComesBack) {
    ExpectLog("LocalSaveServiceProvider_AUTOSAVE");
    ExpectLog("salvaging a");
    ExpectLog("No whole save is left");
    const std::vector<std::string> names = {"Diary", "Atlas", "Ledger", "Recipes"};
    const auto textOf = [](const std::string& name) { return name + std::string(300, '.'); };
    Random random(7);
    for (int round = 0; round < 40; ++round) {
        SCOPED_TRACE(round);
        DeleteFolder(folder);
        // Each run saves the four records together, so both folders hold the same four texts and
        // each can fill the gaps of the other.
        for (int generation = 0; generation < 2; ++generation) {
            SaveGame game(folder);
            game.Play();
            for (const std::string& name : names) game.diary.line = textOf(name), game.diary.Save(name);
            game.Step(15);
        }
        std::set<std::string> whole;
        for (const char* save : {SaveStorage::CURRENT, SaveStorage::PREVIOUS}) {
            const std::vector<Path> files = ListFiles(player / save);
            const Path file = files[random.Range(0, static_cast<int>(files.size()))];
            std::string bytes = ReadFile(file);
            // Half of the time in the header, which a random place would seldom hit.
            const int place = random.Range(0, round % 2 ? 20 : static_cast<int>(bytes.size()));
            bytes[place] ^= 1 << random.Range(0, 8);
            WriteFile(file, bytes);
            for (const Path& path : ListFiles(player / save, "*.vlmpak")) {
                PakSave pack;
                try {
                    pack.SetFileData(ReadFile(path));
                } catch (const Error&) {
                    // What could be read stays in the pack.
                }
                // A record with changed text may still be read, so only those equal to what was
                // written count. Records missing from the set aren't checked below, as neither
                // folder has a whole copy of them.
                for (const RawSave& entry : pack.rawDatas)
                    if (entry.byteData == textOf(entry.name)) whole.insert(entry.name);
            }
        }
        {
            SaveGame game(folder);
            game.Play();
            for (const std::string& name : whole) {
                game.diary.Load(name);
                game.Step(15);
                EXPECT_EQ(game.diary.line, textOf(name));
            }
        }
        Run({"goes on"});
        EXPECT_EQ(Run(), "goes on") << "no damage outlives the next save";
    }
}

TEST_F(SaveServiceTest, AFolderThatCantBeReadIsNoNewPlayer) {
    ExpectLog("LocalSaveServiceProvider_AUTOSAVE");
    ExpectLog("An invalid save was detected");
    Run({"progress"});
    // A link to itself can't be entered, whatever rights the test has.
    Move(player, folder / "elsewhere");
    std::filesystem::create_symlink(player, player);
    {
        SaveGame game(folder);
        game.Play();
        // Play() stopped waiting after its 15 frames: the load brings no line, not even "clean",
        // since that would start a new game in place of the old one.
        EXPECT_EQ(game.diary.line, "");
        EXPECT_TRUE(game.diary.onPopupClosed);
    }
    std::filesystem::remove(player);
    Move(folder / "elsewhere", player);
    EXPECT_EQ(Run(), "progress");
}

TEST_F(SaveServiceTest, TheCheckedLocalSaveWinsATieWithTheBackend) {
    struct Backend : SaveServiceProvider {
        std::vector<PakSave> copy;
        int Priority() const override { return 0; }
        bool IsBackendCopy() const override { return true; }
        bool ProcessSave(const Packs&) override { return true; }
        bool ProcessLoad(std::vector<PakSave>& packs) override { return packs = copy, true; }
    };
    Run({"right"});
    SaveGame game(folder);
    // The same packs as in the local folder, so neither side is newer by its timestamps. Only the
    // text differs, to show which one was taken. It has to be changed before Play(), which loads.
    auto& copy = game.Add<Backend>().copy = SaveStorage().Read(player / SaveStorage::CURRENT);
    copy.front().rawDatas.front().byteData = "wrong";
    game.Play();
    EXPECT_EQ(game.diary.line, "right");
}

TEST_F(SaveServiceTest, OneUnreadableRecordDoesntTakeTheOthersAlong) {
    ExpectLog("This note is broken");
    ExpectLog("No whole save is left");
    Run({"fine"});
    {
        SaveGame game(folder);
        game.Play();
        game.diary.line = "broken";
        // Two saves, so that the broken "Other" is in the current and in the previous folder, and
        // neither can stand in for the other. The diary's own record isn't saved here and stays
        // "fine".
        game.diary.Save("Other");
        game.Step(15);
        game.diary.Save("Another");
        game.Step(15);
    }
    SaveGame game(folder);
    game.Play();
    EXPECT_EQ(game.diary.line, "fine");
    game.diary.Load("Other");
    game.Step(15);
    EXPECT_EQ(game.diary.line, "clean");
    EXPECT_EQ(game.diary.popups, 1);
    game.diary.Load();
    game.Step(15);
    // The fall back to "clean" for one record must leave the others as they are, and the player
    // isn't told a second time.
    EXPECT_EQ(game.diary.line, "fine");
    EXPECT_EQ(game.diary.popups, 1);
    EXPECT_EQ(game.diary.lastPopup, "DATARESCUE_TITLE") << "nothing is lost to the player";
    EXPECT_FALSE(game.diary.onPopupClosed);
}

TEST_F(SaveServiceTest, WhenARecordTurnsOutToBeUnreadableLaterTheOthersStayThoseOfTheSameSave) {
    ExpectLog("This note is broken");
    ExpectLog("No whole save is left");
    Run({"older"});
    {
        SaveGame game(folder);
        game.Play();
        game.diary.line = "broken";
        game.diary.Save("Other");
        game.diary.line = "newer";
        // Requested in the same frame, both lines go into one save, with "older" in the save
        // before it.
        game.diary.Save();
        game.Step(15);
    }
    SaveGame game(folder);
    game.Play();
    // When "Other" fails, going back to the previous save would turn the diary into "older" and
    // mix two states; the third load shows that this doesn't happen.
    for (const auto& [record, line] : {std::pair("Diary", "newer"), {"Other", "clean"}, {"Diary", "newer"}}) {
        game.diary.Load(record);
        game.Step(15);
        EXPECT_EQ(game.diary.line, line);
    }
}

TEST_F(SaveServiceTest, AFullResetStartsAnew) {
    Run({"old"});
    {
        SaveGame game(folder);
        game.Play();
        Bus().Send(ForceNukeSave{});
        game.Step(3);
        // The restart asks for a save while the diary still has the old line; after a reset that
        // must not bring the line back.
        game.Restart();
        EXPECT_EQ(game.diary.line, "clean");
    }
    EXPECT_EQ(Run({"new"}), "old");  // nothing was saved after the reset
    EXPECT_EQ(Run(), "new");
}

TEST_F(SaveServiceTest, EachPlayerHasAFolder) {
    ExpectLog("can't be a player's folder");
    const auto login = [](SaveGame& game, const std::string& player) {
        auto message = Message::Create<PlayerLoggedIn>();
        message->playerId = player;
        Bus().Broadcast(message);
        game.Step(3);
    };
    Run({"nobody's"});
    SaveGame game(folder);
    login(game, "A1B2");
    game.Play();
    EXPECT_EQ(game.diary.line, "clean");
    EXPECT_EQ(LocalSaveServiceProvider::GameSavePath(), folder / "SavedDatas" / "A1B2");
    // Names that don't give a folder of their own below SavedDatas: ".." is the folder above, and
    // joining "/tmp" to a path replaces the path. Each is refused, and the last good login stays
    // in force.
    for (const char* id : {"..", "", ".", "../A1B2", "/tmp", "a\\b"}) {
        login(game, id);
        EXPECT_EQ(LocalSaveServiceProvider::GameSavePath(), folder / "SavedDatas" / "A1B2") << id;
    }
}

TEST_F(SaveServiceTest, AnUnreadableCopyOnTheBackendIsntReplacedByANewGame) {
    ExpectLog("not today");
    ExpectLog("An invalid save was detected");
    struct Backend : SaveServiceProvider {
        int Priority() const override { return 0; }
        bool IsBackendCopy() const override { return true; }
        bool ProcessSave(const Packs&) override { return true; }
        bool ProcessLoad(std::vector<PakSave>&) override { throw Error("not today"); }
    };
    {
        SaveGame game(folder);
        game.Add<Backend>();
        game.Play();
        EXPECT_EQ(game.diary.line, "");
        ASSERT_TRUE(game.diary.onPopupClosed);
        // Closing the popup quits the game, so no new game gets played and stored over a copy that
        // might only be out of reach for now.
        game.diary.onPopupClosed();
        game.Step();
        EXPECT_TRUE(game.application.HasQuit());
    }
    Run({"here"});
    SaveGame game(folder);
    game.Add<Backend>();
    game.Play();
    EXPECT_EQ(game.diary.line, "here");
    EXPECT_EQ(game.diary.popups, 0);
}

TEST_F(SaveServiceTest, DevelopersKeepSavesAndPlayOnFromAnyOfThem) {
    {
        SaveGame game(folder);
        game.Play();
        const Ref<LocalSaveServiceProvider> provider =
            game.application.GetWorld().FindFirst<LocalSaveServiceProvider>();
        provider->backupSnapshotRequested = true;
        game.diary.line = "kept";
        game.diary.Save();
        game.Step(15);
        // The reset clears the player's save, but not the snapshot that was made along with it.
        provider->ResetAllDatas(true);
    }
    ASSERT_EQ(Run({"mine"}), "clean");
    const auto kept = ListFolders(folder / "SavedDatas", "BACKUP-*", Search::AllBelow);
    ASSERT_EQ(kept.size(), 1u);

    const Path saves = folder / DebugSaveServiceProvider::DEBUG_PATH;
    CopyFolder(kept[0], saves / "Snapshot");
    // Parts are divided by an empty line: first the table with the file names, then for each pack
    // its name and its text form.
    std::string backend = "SaveData.TableOfContent\nSaveData000.vlmpak;SaveDataMaster.vlmpak\n\n";
    for (const PakSave& pack : SaveHelper::LoadAllPakSave(kept[0])) {
        backend += pack.filename + "\n" + SaveHelper::SaveToString(pack) + "\n\n";
    }
    WriteFile(saves / "Backend.txt", backend);
    // Found as a save, yet it names a pack without giving its content, so selecting it leaves the
    // local "mine" in play.
    WriteFile(saves / "Invalid.txt", "Player 7\nINVALID_SAVE_BACKUP\n\nSaveData000.vlmpak\n");
    WriteFile(saves / "Notes.txt", "nothing to load");
    for (const std::string selected : {"", "Snapshot", "Backend.txt", "Invalid.txt"}) {
        SaveGame game(folder);
        DebugSaveServiceProvider& provider = game.Add<DebugSaveServiceProvider>();
        EXPECT_THAT(provider.FoundLocalSaves(), ElementsAre(saves / "Snapshot"));
        EXPECT_THAT(provider.FoundBackendSaves(), ElementsAre(saves / "Backend.txt", saves / "Invalid.txt"));
        game.Play();
        if (!selected.empty()) {
            EXPECT_EQ(game.diary.line, "");
            provider.SelectSave(saves / selected);
            game.Step(5);
        }
        EXPECT_EQ(game.diary.line, selected.empty() || selected == "Invalid.txt" ? "mine" : "kept");
        // Written after the first round, which therefore loads by itself. In the later rounds the
        // diary stays empty until a save is selected.
        WriteFile(saves / "DEBUG_SAVE_STATUS_IS-ON.txt", "");
    }
}

}  // namespace
}  // namespace Velmora
