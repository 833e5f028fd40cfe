/*
 * Runs small games against a local backend and checks which downloaded texts and tables they end
 * up using. TextGame fills the backend's title data, logs in and lets two seconds pass; a test
 * then reads the text of HELLO or counts the downloads. Games made one after another share the
 * folder on the device, so what an earlier one kept decides what a later one has to fetch. That is
 * why a test deletes the folder before its first game, and why the order of its games matters.
 */
#include <gmock/gmock.h>

#include "engine/testing/expect_log.h"
#include "schema/core/proto_database_container.h"
#include "schema/database/basic_infos.h"
#include "schema/message/base64.h"
#include "services/backend/content/backend_localization_provider.h"
#include "services/backend/content/backend_resources_provider.h"
#include "services/backend/tests/backend_game.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

// The device and the title data are filled in before the provider is added and the player logs in,
// because those steps work from them. The 20 steps of 0.1 seconds at the end give a download time
// to arrive before the constructor returns.
struct TextGame : BackendGame {
    explicit TextGame(const std::string& listed, const std::string& appVersion = "1.4.0") {
        application.Get<Device>().appVersion = appVersion;
        application.Get<Device>().language = DeviceLanguage::English;
        backend.titleData["Localization.TableOfContent"] = listed;
        for (const std::string version : {"1.4.2", "1.4.3", "1.5.0"}) {
            backend.titleData["Localization/English-" + version] =
                R"({"kvps": [{"k": "HELLO", "v": "Hello from )" + version + R"("}]})";
        }
        // The JSON breaks off inside a string, so 1.4.8 can be listed and delivered like the
        // others but not parsed.
        backend.titleData["Localization/English-1.4.8"] = R"({"kvps": [{"k": "HELLO", "v": "Hel)";
        backend.titleData["Localization/French-1.4.2"] = R"({"kvps": [{"k": "HELLO", "v": "Bonjour"}]})";
        Add<BackendRemoteLocalizationProvider>();
        LocalizationService::InitLanguage();
        Login();
        Step(20, 0.1);
    }
    // Counts requests by their name in the backend's list of calls. A game that makes do with the
    // copy on the device gives 0.
    int Downloads() const { return static_cast<int>(std::ranges::count(backend.calls, "GetTitleData")); }
};

// Each game finds what the one before has left on the device.
TEST(BackendContent, DownloadsOnlyWhatIsNewerAndForThisVersionOfTheGame) {
    ExpectLog("is no version");
    struct Case {
        const char* listed;
        const char* appVersion;
        int downloads;
        const char* text;
    };
    // The rows build on each other. In the third, app 1.4.0 passes over 1.5.0 and takes 1.4.3,
    // which is newer than the 1.4.2 kept so far; in the fifth, app 1.5.7 takes 1.5.0 from the same
    // list. In the last, neither entry ends in a readable version, so nothing is fetched.
    const Case cases[] = {
        {"Localization/English-1.4.2", "1.4.0", 1, "Hello from 1.4.2"},
        {"Localization/English-1.4.2", "1.4.0", 0, "Hello from 1.4.2"},
        {"Localization/English-1.5.0;Localization/English-1.4.3", "1.4.0", 1, "Hello from 1.4.3"},
        {"Localization/English-1.5.0", "1.4.0", 0, ""},  // no longer listed for this version
        {"Localization/English-1.5.0;Localization/English-1.4.3", "1.5.7", 1, "Hello from 1.5.0"},
        {"nonsense;Localization/English-1.x", "1.5.7", 0, ""},
    };
    // Deleted once and not per row: the second row expects 0 downloads because the first has left
    // 1.4.2 behind.
    DeleteFolder(BackendGame::Folder());
    for (const Case& each : cases) {
        SCOPED_TRACE(each.listed);
        const TextGame game(each.listed, each.appVersion);
        EXPECT_EQ(game.Downloads(), each.downloads);
        EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), each.text);
    }
}

TEST(BackendContent, NeedsNoPlaceOnTheDevice) {
    ExpectLog("downloaded content");
    DeleteFolder(BackendGame::Folder());
    CreateFolder(BackendGame::Folder());
    // A plain file under the name of the cache folder keeps that folder from being created, so the
    // text must be served without having been stored.
    WriteFile(BackendGame::Folder() / "LocalCache", "a file in the folder's place");
    const TextGame game("Localization/English-1.4.2");
    EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Hello from 1.4.2");
}

TEST(BackendContent, WhatArrivesAfterTheWaitCountsAtTheNextStart) {
    ExpectLog("doesn't answer");
    DeleteFolder(BackendGame::Folder());
    {
        const TextGame game("Localization/English-1.4.2");
    }
    {
        TextGame game("Localization/English-1.4.2");
        LocalizationManipulator& texts = *game.login->Get<LocalizationManipulator>();
        // The running game is handed a newer list, and the language is switched away and back
        // while the backend is silent, so 1.4.3 can't arrive yet.
        texts.SetLoginData("Localization/English-1.4.3");
        game.backend.isSilent = true;
        LocalizationService::ChangeLanguage(DeviceLanguage::French, true);
        LocalizationService::ChangeLanguage(DeviceLanguage::English, true);
        // These 65 seconds outlast the wait for an answer, and the 35 after them let the answer
        // come in late. The text in use stays at 1.4.2 both times.
        game.Step(650, 0.1);
        EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Hello from 1.4.2");
        game.backend.isSilent = false;
        game.Step(350, 0.1);
        EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Hello from 1.4.2");
    }
    const TextGame game("Localization/English-1.4.3");
    // No download and yet the text of 1.4.3: the game before has stored its late answer.
    EXPECT_EQ(game.Downloads(), 0);
    EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Hello from 1.4.3");
}

TEST(BackendContent, AnUpdateThatCannotBeUsedChangesNothing) {
    ExpectLog("can't be used");
    DeleteFolder(BackendGame::Folder());
    // The game ends when the lambda returns, so the next call finds the folder as this one left
    // it. The text is read while the game still lives.
    const auto hello = [](const char* listed) {
        const TextGame game(listed);
        return LocalizationService::GetDynamicValue("HELLO");
    };
    EXPECT_EQ(hello("Localization/English-1.4.2"), "Hello from 1.4.2");
    EXPECT_EQ(hello("Localization/English-1.4.9"), "Hello from 1.4.2") << "there is nothing";
    EXPECT_EQ(hello("Localization/English-1.4.8"), "Hello from 1.4.2") << "it is torn";
    // 1.4.3 is lower than the torn 1.4.8. If 1.4.8 had been recorded as held, 1.4.3 would count as
    // older and not be fetched.
    EXPECT_EQ(hello("Localization/English-1.4.3"), "Hello from 1.4.3") << "the torn one left no trace";
}

TEST(BackendContent, TablesThatCannotBeReadAreNoneOfTheGames) {
    ProtocolDatabaseEnvelope whole;
    BasicInfosDatabase rows;
    rows.list.emplace_back().uniqueId = "House_A";
    whole.innerMessage = Any::Pack(rows);
    ProtocolDatabaseEnvelope torn = whole;
    // The byte is taken from the packed message and not from the envelope, so the envelope still
    // reads well and the damage lies in the rows inside.
    torn.innerMessage->value.pop_back();
    const std::pair<std::string, bool> cases[] = {
        {ToBase64(whole.Serialize()), true},
        {ToBase64(torn.Serialize()), false},
        {ToBase64(whole.Serialize()).substr(0, 8), false},
        {ToBase64("{}"), false},
        {"no table", false},
    };
    for (const auto& [text, isTaken] : cases) {
        SCOPED_TRACE(text);
        if (!isTaken) ExpectLog("can't be used");
        DeleteFolder(BackendGame::Folder());
        BackendGame game;
        game.application.Get<Device>().appVersion = "1.4.0";
        game.backend.titleData["Database.TableOfContent"] = "Tables/Things-1.4.2";
        game.backend.titleData["Tables/Things-1.4.2"] = text;
        game.Add<BackendRemoteDatabaseProvider>();
        game.Login();
        game.Step(20, 0.1);
        const auto tables = game.application.GetWorld().FindFirst<BackendResourcesProvider>();
        // A refused table must not keep the provider from getting ready. It then simply has no
        // rows, while the whole table brings the one for House_A.
        EXPECT_TRUE(tables->IsInitialized());
        EXPECT_EQ(tables->Content().Cache().cachedInfos.size(), isTaken ? 1u : 0u);
    }
}

TEST(BackendContent, WhatWasWithdrawnStaysAwayWithoutTheBackend) {
    DeleteFolder(BackendGame::Folder());
    {
        const TextGame game("Localization/English-1.4.2");
    }
    {
        const TextGame game("");
    }
    // The file is read directly after both games have ended, so this is what a start without a
    // backend would find.
    EXPECT_TRUE(ContentLocalSave::Load(BackendGame::Folder() / "LocalCache/LocalLocalization.protopak")
                    .cachedInfos.empty());
}

TEST(BackendContent, ADamagedCopyOnTheDeviceIsDownloadedAgain) {
    ExpectLog("reading downloaded content");
    DeleteFolder(BackendGame::Folder());
    {
        const TextGame game("Localization/English-1.4.2");
    }
    auto kept = ContentLocalSave::Load(BackendGame::Folder() / "LocalCache/LocalLocalization.protopak");
    // Shortens the stored contents and writes the file anew, so the file itself still loads and
    // the damage shows when a text is used.
    for (auto& [key, info] : kept.cachedInfos) info.localData.pop_back();
    kept.Save();
    const TextGame game("Localization/English-1.4.2");
    EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Hello from 1.4.2");
}

TEST(BackendContent, FollowsTheLanguage) {
    DeleteFolder(BackendGame::Folder());
    TextGame game("Localization/English-1.4.2;Localization/French-1.4.2");
    LocalizationService::ChangeLanguage(DeviceLanguage::French, true);
    EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "")
        << "the game's own French serves until this is here, and not the English";
    game.Step(20, 0.1);
    EXPECT_EQ(LocalizationService::GetDynamicValue("HELLO"), "Bonjour");
}

}  // namespace
}  // namespace Velmora
