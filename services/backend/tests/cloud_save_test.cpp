/*
 * Tests the way of a save to the backend and back, with uploads cut off, late, failing or damaged
 * answers, and lost devices. The first half works on SaveDataManipulator alone through CopyGame;
 * the second half plays whole games with SaveGame, where a line in a diary stands for the
 * progress. Games of one test share BackendGame::Folder() and so continue one another, as starts
 * of one installation do; each test, or each round of its loop, therefore deletes the folder
 * first.
 */
#include <gmock/gmock.h>

#include "core/text/string_extensions.h"
#include "data/save/save_helper.h"
#include "data/save/tests/save_game.h"
#include "engine/files/preferences.h"
#include "engine/testing/expect_log.h"
#include "services/backend/data/resource_manipulator.h"
#include "services/backend/save/backend_save_service_provider.h"
#include "services/backend/save/save_data_manipulator.h"
#include "services/backend/tests/backend_game.h"

namespace Velmora {
namespace {

// One record with the text in each pack, and no master pack. Stored() joins the records again, so
// 25 packs of "old " come back as 100 characters.
std::vector<PakSave> MakeSave(const std::string& text, int packs = 3) {
    std::vector<PakSave> save;
    for (int i = 0; i < packs; ++i) {
        PakSave& pack = save.emplace_back();
        pack.filename = Format("SaveData{0:D3}.vlmpak", i);
        pack.rawDatas.push_back({.format = RawSave::FormatType::Byte, .name = "Record", .byteData = text});
    }
    return save;
}

// Calls the manipulator directly, so copies can follow one another without the provider's waiting
// time.
struct CopyGame : BackendGame {
    CopyGame() {
        Login();
        copy = login->Get<SaveDataManipulator>();
    }
    // What another device would find now.
    std::string Stored() {
        SaveDataManipulator& other = *copy;
        if (!StepUntilLoaded(other)) return "never loaded";
        std::string text;
        for (const PakSave& pack : other.GetSaveData()) text += *pack.rawDatas.at(0).Data();
        return text;
    }
    bool StepUntilLoaded(SaveDataManipulator& manipulator) {
        return application.StepUntil([&] { return manipulator.ContentIsLoaded(); }, 200, 0.1);
    }
    std::shared_ptr<SaveDataManipulator> copy;
};

TEST(CloudSave, StaysLoadableWhereverAnUploadIsInterrupted) {
    // The game ends once the backend has been called this many times since the second copy began,
    // from not at all up to seven times.
    for (int answers = 0; answers < 8; ++answers) {
        SCOPED_TRACE(answers);
        DeleteFolder(BackendGame::Folder());
        {
            CopyGame game;
            game.copy->SetSaveData(MakeSave("old ", 25));
            game.Step(100, 0.1);
            ASSERT_FALSE(game.copy->IsUploading());
            game.copy->SetSaveData(MakeSave("new ", 25));
            const auto before = game.backend.calls.size();
            game.application.StepUntil([&] { return game.backend.calls.size() >= before + answers; }, 200,
                                       0.1);
        }
        CopyGame game;
        const std::string stored = game.Stored();
        // Either save is right, but one alone: the first four characters tell which, and all 25
        // packs must agree.
        std::string expected;
        for (int i = 0; i < 25; ++i) expected += stored.substr(0, 4);
        EXPECT_EQ(stored, expected);
        // Nothing stored would agree with itself as well, so the length is checked too.
        EXPECT_EQ(stored.size(), 100u);
    }
}

TEST(CloudSave, StaysLoadableWhenARequestArrivesLongAfterItWasGivenUp) {
    ExpectLog("The backend doesn't answer");
    for (int late = 0; late < 6; ++late) {
        SCOPED_TRACE(late);
        DeleteFolder(BackendGame::Folder());
        {
            CopyGame game;
            for (const char* text : {"1st ", "2nd ", "3rd "}) {
                const std::size_t before = game.backend.calls.size();
                const auto stepUntilCalls = [&](std::size_t count) {
                    game.application.StepUntil([&] { return game.backend.calls.size() >= before + count; },
                                               50, 0.1);
                };
                game.copy->SetSaveData(MakeSave(text, 25));
                stepUntilCalls(late);
                // One call is held back for 45 seconds. The 40 seconds below are too short for it,
                // so it arrives when the next copy has begun.
                game.backend.delay = 45;
                stepUntilCalls(late + 1);
                game.backend.delay = 0;
                game.Step(400, 0.1);  // the game lets half a minute pass between two copies
                EXPECT_FALSE(game.copy->IsUploading());
            }
        }
        const std::string stored = CopyGame().Stored();
        EXPECT_EQ(stored.size(), 100u) << stored;
        // A text that equals itself moved on by four characters repeats its first four to the end;
        // one pack of another save would break that.
        EXPECT_EQ(stored, std::string(stored.substr(0, 4)) + stored.substr(0, 96)) << "parts of two saves";
    }
}

TEST(CloudSave, StaysLoadableWhenTheLastListArrivesAfterTheNextLogin) {
    for (int copiesBefore = 0; copiesBefore < 3; ++copiesBefore) {
        SCOPED_TRACE(copiesBefore);
        DeleteFolder(BackendGame::Folder());
        {
            CopyGame game;
            const auto save = [&](const char* text) {
                game.copy->SetSaveData(MakeSave(text, 25));
                game.application.StepUntil([&] { return !game.copy->IsUploading(); }, 200, 0.1);
                return StringExtensions::Concatenate(game.copy->TableOfContent(), ";");
            };
            const std::string list = save("1st "), lateList = save("2nd ");
            // As if a login had found the first list while the second was still on its way. From
            // the listed folder n, with n + 1 begun last, the next copy goes to n + 2 and leaves
            // the second one whole.
            game.copy->SetLoginData(list);
            for (int i = 0; i < copiesBefore; ++i) save("3rd ");
            // Straight to the backend, past the manipulator, which goes on with the list it knows.
            game.backend.UpdateUserData({.data = {{game.copy->ContentKey(), lateList}}}, {}, {});
            game.Step(1);
            game.copy->SetSaveData(MakeSave("4th ", 25));
            const std::size_t before = game.backend.calls.size();
            game.application.StepUntil([&] { return game.backend.calls.size() > before + 1; }, 200, 0.1);
            EXPECT_TRUE(game.copy->IsUploading());
        }
        const std::string stored = CopyGame().Stored();
        EXPECT_EQ(stored.size(), 100u) << stored;
        EXPECT_EQ(stored, std::string(stored.substr(0, 4)) + stored.substr(0, 96)) << "parts of two saves";
    }
}

TEST(CloudSave, StaysLoadableWhenAListArrivesSeveralStartsLater) {
    struct Case {
        std::vector<int> listed;  // which copy each start after the first finds listed; each makes one
        int late;                 // the copy whose list arrives in the end
    };
    for (const bool isLastComplete : {false, true}) {
        // The first case makes copy 0, puts list 0 back after copy 1, and lets list 1 arrive after
        // copy 2. If copy 0 lies in folder n, copy 1 goes to n + 2 and copy 2 to n + 3, because
        // the last folder begun is remembered; else copy 2 would take n + 2 again and overwrite
        // copy 1.
        for (const Case& c : {Case{{0, 0}, 1}, {{0, 0, 0}, 1}, {{0, 0, 0}, 2}, {{0, 0, 2}, 1}}) {
            SCOPED_TRACE(Format("{0} starts, copy {1} is late", c.listed.size(), c.late));
            DeleteFolder(BackendGame::Folder());
            std::vector<std::string> lists;
            const auto setList = [&](CopyGame& game, int copy) {
                game.backend.UpdateUserData({.data = {{game.copy->ContentKey(), lists.at(copy)}}}, {}, {});
                game.Step(1);
            };
            for (std::size_t start = 0; start <= c.listed.size(); ++start) {
                CopyGame game;
                const bool isLast = start == c.listed.size();
                const std::size_t before = game.backend.calls.size();
                game.copy->SetSaveData(MakeSave(ToText(static_cast<int>(start)), 25));
                game.application.StepUntil(
                    [&] {
                        const bool isHalfWay = game.backend.calls.size() > before + 1;
                        return !game.copy->IsUploading() || (isLast && !isLastComplete && isHalfWay);
                    },
                    200, 0.1);
                // SetSaveData fills in the list at once, so it is known even of a copy that is cut
                // off.
                lists.push_back(StringExtensions::Concatenate(game.copy->TableOfContent(), ";"));
                setList(game, isLast ? c.late : c.listed.at(start));
            }
            EXPECT_EQ(CopyGame().Stored(), std::string(25, static_cast<char>('0' + c.late)));
        }
    }
}

TEST(CloudSave, ALoadLeavesACopyAloneThatWaitsBehindADownload) {
    DeleteFolder(BackendGame::Folder());
    {
        CopyGame game;
        game.copy->SetSaveData(MakeSave("old "));
        game.Step(40, 0.1);

        const auto texts = game.login->Get<LocalizationManipulator>();
        texts->SetLoginData("Localization/German-" + ResourceManipulator::AppVersion().ToString() + ".1");
        texts->MarkAllContentForLoading();
        game.backend.delay = 2;
        ASSERT_FALSE(texts->ContentIsLoaded());
        game.Step(10, 0.1);
        ASSERT_EQ(game.backend.calls.back(), "GetTitleData");

        // What a change of city does: a last save, then a load.
        game.copy->SetSaveData(MakeSave("new "));
        // The packs just set are in the storage already, so the load needs no answer from the
        // backend, and it must leave them waiting for their upload.
        EXPECT_TRUE(game.copy->ContentIsLoaded());
        EXPECT_EQ(game.Stored(), "new new new ");
        game.Step(150, 0.1);
        EXPECT_FALSE(game.copy->IsUploading());
    }
    EXPECT_EQ(CopyGame().Stored(), "new new new ");
}

TEST(CloudSave, ASnapshotIsNoPartOfTheCopyAndGoesWithTheNextUpload) {
    DeleteFolder(BackendGame::Folder());
    const auto account = [] { return ReadFile(ListFiles(BackendGame::Folder() / "Backend/Accounts").at(0)); };
    {
        CopyGame game;
        game.copy->SetSaveData(MakeSave("a", 1));
        // After SetSaveData, as the other order would mark the snapshot for removal at once.
        game.copy->SetSnapshot(MakeSave("a", 1));
        game.Step(40, 0.1);
    }
    CopyGame game;
    // One "a", not two: the snapshot is listed, but GetSaveData passes over it.
    EXPECT_EQ(game.Stored(), "a");
    EXPECT_THAT(account(), testing::HasSubstr("\"2022-"));
    // This game has the snapshot's key from the login's list, and SetSaveData removes listed keys
    // that have no folder.
    game.copy->SetSaveData(MakeSave("b", 1));
    game.Step(40, 0.1);
    EXPECT_THAT(account(), testing::Not(testing::HasSubstr("2022-")));
}

TEST(CloudSave, KeepsTheLastCopyWhenANewOneIsTooLarge) {
    ExpectLog("Data exceeds max container size");
    DeleteFolder(BackendGame::Folder());
    {
        CopyGame game;
        game.copy->SetSaveData(MakeSave("small "));
        game.Step(40, 0.1);
        // The text alone is as long as the limit, and the pack around it adds to that.
        game.copy->SetSaveData(MakeSave(std::string(300'000, 'x')));
        game.Step(40, 0.1);
    }
    EXPECT_EQ(CopyGame().Stored(), "small small small ");
}

void BeginToLoad(SaveGame& game) {
    game.Add<BackendUserServiceProvider>();
    game.Tell<GameLoadingFirstTimeLoadingNotice>();
    game.Step(10);
    game.Tell<GameLoadingPrerequisiteNotice>();
    game.diary.Load();
}

// A record that the game asks for later than for the diary.
constexpr char LateRecord[] = "TutorialSave";
// The second character is the length, so "a city" becomes z, a character of value 6, and the six
// characters themselves. A line has to be short enough for its length to fit into one.
std::string AsMessage(const std::string& line) {
    return "z" + std::string(1, static_cast<char>(line.size())) + line;  // one field of text
}

// One run of the game, an hour after the last, which ends with this line saved in two records. Returns what it had
// loaded.
std::string PlayAndSave(const std::string& line, int popups = 0) {
    // Lives as long as the test program, so each run's save is newer than the one before, also
    // across tests.
    static std::int64_t now = ManualTime().utcTicks;
    auto time = std::make_unique<ManualTime>();
    time->utcTicks = now += TimeSpan::FromHours(1).Ticks();
    SaveGame game(BackendGame::Folder(), std::move(time));
    BeginToLoad(game);
    game.Step(300);
    const std::string loaded = game.diary.line;
    game.diary.Load(LateRecord);
    game.Step(300);
    // Both records were saved with the same line, so the late one has to match what the first load
    // brought. In a new game both are "clean".
    EXPECT_EQ(game.diary.line, loaded == "clean" ? loaded : AsMessage(loaded)) << "parts of two saves";
    game.Tell<GameLoadingFinishedNotice>();
    game.diary.line = AsMessage(line);
    game.diary.Save(LateRecord);
    game.diary.line = line;
    game.diary.Save();
    game.Step(300);
    EXPECT_EQ(game.diary.answers, "++");
    EXPECT_EQ(game.diary.popups, popups);
    return loaded;
}

TEST(CloudSave, BringsProgressBackAfterTheDeviceHasLostIt) {
    DeleteFolder(BackendGame::Folder());
    EXPECT_EQ(PlayAndSave("a bakery"), "clean");
    EXPECT_EQ(PlayAndSave("a bakery and a hotel"), "a bakery");
    // The second run could read the device's own files; the third has the backend's copy alone.
    DeleteFolder(BackendGame::Folder() / "SavedDatas");
    EXPECT_EQ(PlayAndSave("more"), "a bakery and a hotel");
}

// What happens to a pack that the backend keeps, or to one record of it.
using Damage = std::function<std::string(const std::string& pack)>;

// An unreadable value is still a value: IsMissing is false for it, but true for what Lose leaves.
std::string CutOff(const std::string& pack) {
    return pack.substr(0, pack.size() / 2);
}
std::string Lose(const std::string&) {
    return {};
}
// Takes the pack apart and writes it again with one bad record, so the pack as such can be read
// and the damage shows when its records are looked at. A pack without that record keeps its
// contents.
Damage Break(const std::string& name) {
    return [name](const std::string& text) {
        PakSave pack = SaveHelper::LoadPakSave("SaveData000.vlmpak", text);
        for (RawSave& record : pack.rawDatas)
            if (record.name == name) record.byteData = "broken";
        return SaveHelper::SaveToString(pack);
    };
}

// Reads the packs from the backend and writes them back damaged, past the manipulator. The list
// isn't touched, so the game still takes this copy for its last one.
void DamageListedCopy(const Damage& damage, bool isWholeCopyHit = false) {
    CopyGame game;
    std::vector<std::string> keys = game.copy->TableOfContent();
    if (!isWholeCopyHit) keys.resize(1);
    const auto store = [&](BackendTexts texts) {
        for (auto& [key, text] : texts) text = damage(text);
        game.backend.UpdateUserData({.data = texts}, {}, {});
    };
    game.backend.GetUserData(keys, store, {});
    // The answers come within these steps; store refers to this game, which must not end before.
    game.Step(5);
}

void LoseDevice() {
    DeleteFolder(BackendGame::Folder() / "SavedDatas");
}

TEST(CloudSave, DamagedCopiesGiveWayToTheNewestWholeOne) {
    for (const char* text :
         {"SaveData000.vlmpak", "from backend", "don't make a whole save", "note is broken"})
        ExpectLog(text);
    const struct {
        const char* name;
        Damage damage;
        bool isWholeCopyHit = false;
    } damages[] = {{"cut off", CutOff},
                   {"lost", Lose},
                   {"lost with all others", Lose, true},
                   {"unreadable", Break("Diary")},
                   {"unreadable in a late record", Break(LateRecord)}};
    for (const auto& [name, damage, isWholeCopyHit] : damages) {
        SCOPED_TRACE(name);
        DeleteFolder(BackendGame::Folder());
        PlayAndSave("a bakery");
        PlayAndSave("a hotel");
        // Two damaged copies in a row, so the search has to rule out the lighthouse, then the
        // harbour, before it comes to the hotel.
        for (const char* line : {"a harbour", "a lighthouse"}) {
            PlayAndSave(line);
            DamageListedCopy(damage, isWholeCopyHit);
        }
        LoseDevice();
        EXPECT_EQ(PlayAndSave("a steamer"), "a hotel");
        LoseDevice();
        EXPECT_EQ(PlayAndSave("a port"), "a steamer");
    }
}

// What the backend says in one start of the game.
enum class Answers { Good, Slow, Late, Failing, Empty, Unlisted };

struct MoodyBackend : LocalBackendClient {
    Answers answers = Answers::Good;

    void Login(const LoginQuery& query, OnSuccess<LoginResult> success, OnFailure onFailure) override {
        const auto answer = [success, isListed = answers != Answers::Unlisted](LoginResult result) {
            if (!isListed) result.info.userData.clear();
            success(result);
        };
        LocalBackendClient::Login(query, answer, onFailure);
    }
    void GetUserData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                     OnFailure onFailure) override {
        // Set at each request for copies; the login before it is answered without this delay.
        delay = answers == Answers::Slow ? 20 : answers == Answers::Late ? 45 : 0;
        if (answers == Answers::Failing) return onFailure({.errorMessage = "not now"});
        const bool isEmpty = answers == Answers::Empty || answers == Answers::Unlisted;
        const auto answer = [=](const BackendTexts& texts) { success(isEmpty ? BackendTexts() : texts); };
        LocalBackendClient::GetUserData(keys, answer, onFailure);
    }
};

// A start on a device without a save, and what the player sees. Closing the message ends the game.
std::string SeenAtStart(Answers answers, bool isMessageClosed = true) {
    SaveGame game(BackendGame::Folder());
    BackendClient::Use<MoodyBackend>().answers = answers;
    BeginToLoad(game);
    game.Step(200, 1);
    if (game.diary.onPopupClosed && isMessageClosed) game.diary.onPopupClosed();
    if (game.diary.popups == 0) return game.diary.line.empty() ? "nothing yet" : game.diary.line;
    // The line is added to the warning, so that a save loaded in spite of it would spoil the
    // comparison.
    return game.diary.lastPopup == "DATALOSS_TITLE" ? "a new game" : "a warning" + game.diary.line;
}

// Of all copies: the parts with this in their names.
void DamageCopies(const std::string& part, const Damage& damage) {
    CopyGame game;
    const auto store = [&](BackendTexts texts) {
        BackendTexts damaged;
        for (const auto& [key, text] : texts) {
            if (key.find(part) != key.npos) damaged[key] = damage(text);
        }
        game.backend.UpdateUserData({.data = damaged}, {}, {});
    };
    game.backend.GetUserData({}, store, {});
    game.Step(5);
}

TEST(CloudSave, ANewGameReplacesNoCopyThatOnlyOneStartHasMissed) {
    for (const char* text :
         {"from backend", "No whole save is left", "An invalid save was detected", "not now",
          "The backend doesn't answer", "has lost the list", "don't make a whole save"})
        ExpectLog(text);
    using enum Answers;
    const std::string city = "a city", warning = "a warning", anew = "a new game", nothing = "nothing yet";
    // Each start finds the device as the one before left it, so their order counts. After a start
    // with Empty answers has given the warning, a second one makes a new game; but a Good start in
    // between, which loads the city, brings back the warning. Late and Failing starts show nothing
    // and don't undo a warning: Empty, Late, Failing, Empty still ends in a new game.
    const struct {
        const char* lost;  // of the copies, for good
        std::vector<std::pair<Answers, std::string>> starts;
    } cases[] = {
        {"", {{Empty, warning}, {Good, city}, {Empty, warning}}},
        {"", {{Empty, warning}, {Empty, anew}, {Empty, anew}}},
        {"", {{Unlisted, warning}, {Good, city}, {Unlisted, warning}}},
        {"", {{Unlisted, warning}, {Unlisted, anew}}},
        {"", {{Slow, city}, {Slow, city}}},
        {"", {{Late, nothing}, {Late, nothing}, {Good, city}}},
        {"", {{Failing, nothing}, {Failing, nothing}, {Good, city}}},
        {"", {{Empty, warning}, {Late, nothing}, {Failing, nothing}, {Empty, anew}}},
        {"/", {{Good, warning}, {Good, anew}}},
        {"/", {{Empty, warning}, {Unlisted, anew}}},
        {"/", {{Slow, warning}, {Slow, anew}}},
        {"/", {{Late, nothing}, {Late, nothing}, {Good, warning}}},
        {"/", {{Failing, nothing}, {Failing, nothing}, {Good, warning}}},
        {"/SaveDataMaster", {{Good, warning}, {Good, anew}}},
        {"/SaveData0", {{Good, warning}, {Good, anew}}},
    };
    for (const auto& [lost, starts] : cases) {
        DeleteFolder(BackendGame::Folder());
        for (const char* line : {"a village", "a city"}) PlayAndSave(line);
        LoseDevice();
        if (*lost) DamageCopies(lost, Lose);
        std::string history = lost;
        for (const auto& [answers, seen] : starts) {
            history += " " + EnumName(answers);
            EXPECT_EQ(SeenAtStart(answers), seen) << history;
        }
    }
}

TEST(CloudSave, ANewGameWaitsUntilThisPlayerHasReadTheWarning) {
    for (const char* text : {"from backend", "An invalid save was detected"}) ExpectLog(text);
    DeleteFolder(BackendGame::Folder());
    // Writes the id under which the device logs in next, in a game of its own that doesn't log in.
    const auto changePlayer = [](const std::string& id) {
        BackendGame game;
        game.application.Get<Preferences>().SetText(DeviceLoginHandler::DEVICE_KEY_ID, id);
        game.application.Get<Preferences>().Save();
    };
    for (const char* player : {"Anna", "Ben"}) {
        changePlayer(player);
        PlayAndSave("a city");
    }
    LoseDevice();
    // The message stays open, so the warning doesn't count as read and the next start gives it
    // again.
    EXPECT_EQ(SeenAtStart(Answers::Empty, false), "a warning");
    EXPECT_EQ(SeenAtStart(Answers::Empty), "a warning");
    // Ben has read his warning by now, but Anna hasn't read hers.
    changePlayer("Anna");
    EXPECT_EQ(SeenAtStart(Answers::Empty), "a warning");
}

TEST(CloudSave, WhoHasSeenACopyIsNoNewPlayerAnyMore) {
    for (const char* text : {"from backend", "has lost the list", "An invalid save was detected"})
        ExpectLog(text);
    DeleteFolder(BackendGame::Folder());
    PlayAndSave("a city");
    LoseDevice();
    // The list comes with this login, so OnUpdate takes away a new player's mark. An empty list
    // afterwards means a loss.
    EXPECT_EQ(SeenAtStart(Answers::Good), "a city");
    EXPECT_EQ(SeenAtStart(Answers::Unlisted), "a warning");
}

TEST(CloudSave, WhoHasNothingToLoseIsWarnedOfNothing) {
    ExpectLog("The backend doesn't answer");
    DeleteFolder(BackendGame::Folder());
    {
        SaveGame game(BackendGame::Folder());
        BackendClient::Use<LocalBackendClient>().delay = 45;
        BeginToLoad(game);
        game.Step(120, 1);  // each login is answered too late
    }
    // An empty list with the mark still set is no loss, however often it is met.
    for (int start = 0; start < 3; ++start) EXPECT_EQ(SeenAtStart(Answers::Good), "clean") << "never saved";
    PlayAndSave("a city");
    {
        SaveGame game(BackendGame::Folder());
        BeginToLoad(game);
        game.Step(300);
        // Empties the list and sets the mark again, so the next start is that of a new player.
        game.application.GetWorld().FindFirst<BackendSaveServiceProvider>()->ResetAllDatas(false);
        game.Step(300);
    }
    LoseDevice();
    EXPECT_EQ(SeenAtStart(Answers::Good), "clean") << "a developer has reset it";
}

TEST(CloudSave, DamagedCopiesMayStillBeRepaired) {
    for (const char* text : {"from backend", "ends too early", "An invalid save was detected"})
        ExpectLog(text);
    DeleteFolder(BackendGame::Folder());
    PlayAndSave("a city");
    LoseDevice();
    DamageCopies("/", CutOff);
    // For lost copies the second start would make a new game. These still have master and packs,
    // so IsEveryCopyGone stays false however often the player has been warned.
    for (int start = 0; start < 3; ++start) EXPECT_EQ(SeenAtStart(Answers::Good), "a warning");
}

TEST(CloudSave, ADeviceKeepsItsOwnGameBesideOneThatBeganElsewhere) {
    for (const char* text : {"from backend", "An invalid save was detected", "No whole save is left"})
        ExpectLog(text);
    const Path saves = BackendGame::Folder() / "SavedDatas", elsewhere = BackendGame::Folder() / "Elsewhere";
    // Swaps the saves of two devices. The rest of the folder is shared, so both belong to the same
    // account.
    const auto changeDevice = [&] {
        const Path here = BackendGame::Folder() / "Here";
        Move(saves, here);
        Move(elsewhere, saves);
        Move(here, elsewhere);
    };
    const auto setAside = [&] { return ListFolders(saves, "*-unreadable-*", Search::AllBelow); };
    DeleteFolder(BackendGame::Folder());
    for (const char* line : {"a village", "a city"}) PlayAndSave(line);
    CreateFolder(elsewhere);
    changeDevice();
    EXPECT_EQ(PlayAndSave("a larger city"), "a city");
    changeDevice();
    EXPECT_EQ(PlayAndSave("a capital"), "a larger city");
    EXPECT_THAT(setAside(), testing::IsEmpty()) << "it is the same game";

    DeleteFolder(elsewhere);
    CreateFolder(elsewhere);
    changeDevice();
    DamageCopies("/", Lose);
    EXPECT_EQ(SeenAtStart(Answers::Good), "a warning");
    // The second start after the loss: one message, then a new game.
    EXPECT_EQ(PlayAndSave("a tent", 1), "clean");
    changeDevice();
    // The copy of the tent is newer, but belongs to another game, so the device's own "a capital"
    // must be set aside and not replaced.
    EXPECT_EQ(PlayAndSave("two tents"), "a tent");
    ASSERT_THAT(setAside(), testing::Not(testing::IsEmpty()));
    const std::vector<PakSave> kept = SaveHelper::LoadAllPakSave(setAside().front());
    EXPECT_EQ(*kept.front().rawDatas.front().Data(), "a capital");
}

TEST(CloudSave, WhoWaitsForAnOlderCopyOfASlowBackendIsntToldThatThereIsNoConnection) {
    ExpectLog("from backend");
    ExpectLog("ends too early");
    struct SlowBackend : LocalBackendClient {
        void GetUserData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                         OnFailure failure) override {
            // The listed copy, the masters of the others and the packs of the older copy are asked
            // for one after another, so at least 75 seconds go by.
            delay = 25;
            LocalBackendClient::GetUserData(keys, success, failure);
        }
    };
    struct Listener : CommunicatorBehaviour {
        int failures = 0;
        void SetupCommunicatorCallback() override {
            // ProcessLoad sends this when patience is over and the device has no save either.
            On<LoginFailed>([this] { ++failures; });
        }
    };
    DeleteFolder(BackendGame::Folder());
    PlayAndSave("a bakery");
    PlayAndSave("a hotel");
    DamageListedCopy(CutOff);
    LoseDevice();
    SaveGame game(BackendGame::Folder());
    BackendClient::Use<SlowBackend>();
    const Listener& listener = game.Add<Listener>();
    BeginToLoad(game);
    // Enough for the three rounds; BeginLoadingOlder starts the patience anew after the first of
    // them.
    game.Step(110, 1);
    EXPECT_EQ(game.diary.line, "a bakery");
    EXPECT_EQ(listener.failures, 0);
}

TEST(CloudSave, ABackendThatFallsSilentAfterTheLoginKeepsNobodyFromTheSaveOnHisDevice) {
    ExpectLog("The backend doesn't answer");
    struct Forgetful : LocalBackendClient {
        // Takes the request and calls neither success nor failure, while the login still works.
        void GetUserData(const std::vector<std::string>&, OnSuccess<BackendTexts>, OnFailure) override {}
    };
    const auto loadedWithin = [](int seconds) {
        SaveGame game(BackendGame::Folder());
        BackendClient::Use<Forgetful>();
        BeginToLoad(game);
        game.Step(seconds, 1);
        return game.diary.line;
    };
    DeleteFolder(BackendGame::Folder());
    PlayAndSave("a bakery");
    EXPECT_EQ(loadedWithin(40), "");  // the copy may be newer
    // Patience is over and the device has a save, so ProcessLoad throws and that save is used.
    EXPECT_EQ(loadedWithin(80), "a bakery");
    DeleteFolder(BackendGame::Folder() / "SavedDatas");
    EXPECT_EQ(loadedWithin(200), "");  // a new game would replace the copy
}

}  // namespace
}  // namespace Velmora
