/*
 * Checks the menu's page for saves with games that keep their files in a temporary folder. Each
 * SaveGame on the same folder stands for a new start that finds what the one before has left. One
 * test forces a save and follows the service until the files exist, the other loads a save from
 * elsewhere and then makes sure that the player's own is still there.
 */
#include <gtest/gtest.h>

#include "data/registration.h"
#include "data/save/debug_save_service_provider.h"
#include "data/save/save_storage.h"
#include "data/save/tests/save_game.h"
#include "devtools/testing/menu_driver.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

struct SavePageTest : testing::Test {
    const bool isRegistered = (RegisterDataRoom(), true);
    const TemporaryFolder folder;
    const Path saved = folder / "SavedDatas" / "Default" / SaveStorage::CURRENT;
};

TEST_F(SavePageTest, ForcesASaveAndShowsTheMachine) {
    SaveGame game(folder);
    MenuDriver menu;
    game.Play();
    game.diary.line = "one";
    menu.Step(60);
    menu.Open({"Data", "Save Service", "+State machine status", "+Maintenance section"});
    EXPECT_TRUE(menu.Shows("--- IDLE ---"));
    EXPECT_TRUE(menu.Shows("Saving: Playing"));
    menu.Click("Force mandatory save");
    // The click only asks for the save: the service is seen active 70 steps later, and the folder
    // is there after 60 more.
    EXPECT_FALSE(FolderExists(saved));
    menu.Step(70);
    EXPECT_TRUE(menu.Shows("--> SERVICE ACTIVE <--"));
    menu.Step(60);
    EXPECT_TRUE(FolderExists(saved));
    EXPECT_EQ(game.diary.answers, "+");
}

TEST_F(SavePageTest, LoadsASaveThatSomebodyBrought) {
    const Path brought = folder / DebugSaveServiceProvider::DEBUG_PATH / "theirs";
    {
        SaveGame game(folder);
        game.Play();
        game.diary.line = "theirs";
        game.diary.Save();
        game.Step(15);
        CreateFolder(brought.parent_path());
        // Copied before "mine" is saved to the same place, so the two folders hold different
        // lines.
        CopyFolder(saved, brought);
        game.diary.line = "mine";
        game.diary.Save();
        game.Step(15);
    }
    {
        SaveGame game(folder);
        MenuDriver menu;
        game.Step();
        menu.Open({"Data", "Save Service", "+Developer saves", "Switch on"});
        game.Play();
        // With the switch on, Play loads nothing until a save is chosen in the menu.
        EXPECT_EQ(game.diary.line, "") << "loading waits";
        menu.Click("theirs");
        game.Step(15);
        EXPECT_EQ(game.diary.line, "theirs");
        // Switched off before the last start, which is to load the player's own save.
        menu.Click("Switch off");
    }
    SaveGame game(folder);
    MenuDriver menu;
    game.Play();
    EXPECT_EQ(game.diary.line, "mine");
}

}  // namespace
}  // namespace Velmora
