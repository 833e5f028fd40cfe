/*
 * Runs the save system through whole program lives: boot, change, wait, boot again, and then looks
 * at the files, the events and the values that came back. Boot rebuilds the game, the save
 * component and the event log in a fixed order, so what a test finds after a second Boot has come
 * from disk or from the backend and not from memory. The last test goes through the store's own
 * initializer instead.
 */
#include "spare/store/boot/core_database_loader.h"
#include "spare/store/boot/save_manager.h"
#include "spare/store/framework/backend/backend_manager.h"
#include "spare/store/framework/files/file_utils.h"
#include "spare/store/framework/saves/save_component.h"
#include "spare/store/framework/saves/save_services.h"
#include "spare/store/framework/saves/save_system.h"
#include "spare/store/framework/testing/framework_test.h"
#include "store/boot/secondary_core_initializer.h"
#include "store/database/game_database.h"

namespace Velmora {
namespace {

struct Purse : BaseSaveData {
    int coins = 0;
    static void Describe(Description& purse) {
        BaseSaveData::Describe(purse);
        purse.Add<&Purse::coins>();
    }
};

struct PurseSave : BaseTemplateSaveComponent<Purse> {
    PurseSave() : BaseTemplateSaveComponent("Purse.gd", "Purse") {}
    int Coins() { return SaveData().coins; }
    // Raises the dirty flag along with the change; the tests count on it to bring the new value to
    // disk.
    void SetCoins(int coins) { SaveData().coins = coins, SetIsDirty(true); }
};

class FrameworkSaves : public FrameworkTest {
protected:
    // A new run, in the order of the store's boot.
    template <class Service = OfflineSaveService>
    void Boot() {
        Restart();
        if (std::is_same_v<Service, BackendSaveService>) {
            // The login gets two seconds to finish before the service that depends on it is
            // registered.
            BackendManager::Instance().Login();
            Run(2);
        }
        // The component has to exist before the loading calls below, and the log too, or it would
        // miss their events. Emplacing destroys the old component before it builds the next, which
        // matters because two live ones for the same file raise a KeyError.
        purse.emplace();
        log.emplace();
        SaveSystem::RegisterService(std::make_shared<Service>());
        SaveSystem::Initialize();
        SaveSystem::LoadNewGames();
        SaveSystem::TryLoadLocal();
        game->application.At(FrameStep::Update).Add(SaveSystem::Update);
    }
    // Reads the file itself and not the component, which tells a value that was saved from one
    // that was merely set.
    int CoinsOnDisk() {
        return FileUtils::LoadFromJSON<Purse>(
                   FileUtils::LoadStringFromFile(SaveSystem::SavePath(), "Purse.gd", true))
            .coins;
    }

    std::optional<PurseSave> purse;
    std::optional<RelayLog<SaveEvent>> log;
};

TEST_F(FrameworkSaves, ARequestWaitsForThePeriodAndIsNeverDropped) {
    Boot();
    EXPECT_TRUE(SaveSystem::IsFirstGame());
    EXPECT_THROW(PurseSave(), KeyError);
    Run(2);
    purse->SetCoins(1);
    // Half a second is within the save period, so the disk still shows 0; one more second goes
    // past it and the 1 arrives.
    Run(0.5);
    EXPECT_EQ(CoinsOnDisk(), 0);
    Run(1);
    EXPECT_EQ(CoinsOnDisk(), 1);

    purse->SetCoins(2);
    SaveSystem::RequestImmediateSave();
    game->Step();
    // The request has written 2 in a single frame. The 3 is set with saving disabled, so the next
    // boot must find 2.
    SaveSystem::DisableSave();
    purse->SetCoins(3);
    Run(2);

    Boot();
    EXPECT_EQ(purse->Coins(), 2);
    EXPECT_FALSE(SaveSystem::IsFirstGame());
    EXPECT_THAT(log->lines, ElementsAre("NewGamesLoadComplete yes", "LocalLoadComplete yes"));

    FrameworkDebugTools::DumpLogAndSaveFiles();
    EXPECT_THAT(ListFiles(SaveSystem::BaseSavePath() / "Dump", "Purse.gd", Search::AllBelow),
                testing::SizeIs(1));
    SaveSystem::ResetAllSaves();
    Boot();
    EXPECT_EQ(purse->Coins(), 0);
}

TEST_F(FrameworkSaves, AnUnreadableFileIsSetAside) {
    // Two ways to be unreadable: bytes that are no envelope at all, and a proper envelope whose
    // JSON holds a word where coins needs a number.
    for (const std::string& bytes :
         {std::string("rubbish"), PutInEnvelope(PackText(R"({"coins": "many"})"))}) {
        Boot();
        Run(2);
        WriteFile(SaveSystem::SavePath() / "Purse.gd", bytes);
        Boot();
        Run(2);
        EXPECT_THAT(log->lines, testing::Contains("LocalLoadComplete no"));
        EXPECT_EQ(ReadFile(SaveSystem::SavePath() / "Purse.gd.broken"), bytes);
    }
}

TEST_F(FrameworkSaves, AFailedWriteAsksToCloseAndLeavesTheDataDirty) {
    ShipFolder("spare/content/store");
    Boot();
    // With a plain file in the folder's place, no save can be written below it.
    WriteFile(SaveSystem::BaseSavePath(), "a file where the folder should be");
    RelayLog<CoreMessages> closing;
    AllowAnyErrorInLog();
    ExpectLog("Failed to save local file for PurseSave, ABORT");
    Run(2);
    ASSERT_THAT(closing.lines, testing::Contains("CloseGame"));
    EXPECT_NE(std::any_cast<std::string>(closing.lastData[0]), "");
    // The flag must survive the failure, or the unsaved change would pass for a stored one.
    EXPECT_TRUE(purse->IsDirty());
}

TEST_F(FrameworkSaves, TheBackendsCopyCountsOnlyWhenItIsNewer) {
    Boot<BackendSaveService>();
    purse->SetCoins(5);
    game->Step(250, 0.5);
    EXPECT_FALSE(purse->IsBackendDirty());
    // The 6 reaches the local save but not yet the backend, which holds 5. Loading from the
    // service must therefore keep the local value.
    purse->SetCoins(6);
    Run(2);
    SaveSystem::TryLoadFromService();
    Run(2);
    EXPECT_EQ(purse->Coins(), 6);

    // Without the local file there is nothing newer to defend, so the backend's 5 comes in.
    SaveSystem::ResetSaveFile("Purse.gd");
    Boot<BackendSaveService>();
    SaveSystem::TryLoadFromService();
    Run(3);
    EXPECT_EQ(purse->Coins(), 5);
    EXPECT_EQ(log->lines.back(), "ServiceLoadComplete");
}

TEST_F(FrameworkSaves, AStoreThatBootsWithItsOwnItemsSavesUntilItEnds) {
    ShipFolder("content/store");
    purse.emplace();
    bool isBooted = false;
    SecondaryCoreInitializer& core = *SecondaryCoreInitializer::Instance();
    core.onInitializationComplete = [&] {
        isBooted = GameDatabase::Instance().GetDatabase<GameStoreDatabase>();
    };
    core.Boot([&] {
        core.AddEarlyItem(std::make_unique<CoreDatabaseLoader>());
        core.AddLateItem(*SaveManager::Instance());
    });
    EXPECT_TRUE(isBooted);
    purse->SetCoins(1);
    Run(2);
    core.OnSoftRestart();
    // Set after the soft restart has ended saving, so the disk keeps the 1.
    purse->SetCoins(2);
    Run(2);
    EXPECT_EQ(CoinsOnDisk(), 1);
}

}  // namespace
}  // namespace Velmora
