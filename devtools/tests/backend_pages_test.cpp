/*
 * Checks that the debug menu shows what a test backend lists and that the language can be changed
 * from it. The title data and the device's language are set before the provider is added, the
 * language initialised and the player logged in, so that these steps find them. The menu is then
 * opened, read and clicked through a MenuDriver.
 */
#include "devtools/testing/menu_driver.h"
#include "engine/files/preferences.h"
#include "services/backend/content/backend_localization_provider.h"
#include "services/backend/tests/backend_game.h"
#include "services/registration.h"

namespace Velmora {
namespace {

TEST(BackendPages, ShowWhatTheBackendListsAndChangeTheLanguage) {
    RegisterServicesRoom();
    DeleteFolder(BackendGame::Folder());
    BackendGame game;
    // Entries are parted by semicolons, with the version after the dash. The device speaks
    // English, so the page is expected to show 1.0.3 and not the 1.0.1 of French.
    game.backend.titleData["Localization.TableOfContent"] =
        "Localization/English-1.0.3;Localization/French-1.0.1";
    game.backend.titleData["Localization/English-1.0.3"] = R"({"kvps": []})";
    game.application.Get<Device>().language = DeviceLanguage::English;
    game.Add<BackendRemoteLocalizationProvider>();
    LocalizationService::InitLanguage();
    game.Login();
    game.Step(100);

    MenuDriver menu;
    menu.Open({"Backend", "Backend Versions", "BackendLocalizationProvider", "+Distant cache",
               "+Table of Content", "+Local cache"});
    EXPECT_TRUE(menu.Shows("Localization version: 1.0.3")) << menu.Text();
    EXPECT_TRUE(menu.Shows("-- IsUpToDate HAS DATA: v1.0.3")) << menu.Text();
    EXPECT_TRUE(menu.Shows("Localization/English-1.0.3"));

    // Clicking a title with "> " closes it, the inner one first, before another page is opened.
    menu.Click("> BackendLocalizationProvider");
    menu.Click("> Backend Versions");
    menu.Click("Localization");
    menu.Click("+Change Language");
    menu.Click("French");
    EXPECT_EQ(game.application.Get<Preferences>().GetText("language"), "French");
    menu.Click("+Number Debug Test");
    menu.Click("+Number Compacting");
}

}  // namespace
}  // namespace Velmora
