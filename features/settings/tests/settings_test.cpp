/*
 * Tests the version text by itself, and the satisfaction question and signing in by playing whole
 * games with scripted taps. The two phones are games run one after the other over a shared backend
 * folder.
 */
#include <gtest/gtest.h>

#include <mutex>

#include "app/testing/played_game.h"
#include "core/log/debug_tools.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/outside_services.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "features/settings/settings_view.h"
#include "messages/backend.h"
#include "messages/ceremonies.h"
#include "messages/city_levels.h"

namespace Velmora {
namespace {

Path DataFolder() {
    return Application::Current().Get<Folders>().persistentData;
}

TEST(Settings, TheBackendsVersionIsShownWhenItIsNotTheGamesOwn) {
    const Version game{1, 2, 0, 57};
    EXPECT_EQ(BackendVersionText(std::nullopt, game), "(Bundled)");
    // 3.4 is not the game's 1.2, so this answer rests on a build that is left out being negative.
    EXPECT_EQ(BackendVersionText(Version{3, 4}, game), "(Bundled)");
    EXPECT_EQ(BackendVersionText(Version{1, 2, 57}, game), "(Bundled)");
    EXPECT_EQ(BackendVersionText(Version{1, 2, 58}, game), "v1.2.58");
}

TEST(Settings, ThePlayerIsAskedOnceForEachTriggerAndLedOnByTheAnswer) {
    PlayedGame game;
    const auto trigger = [&] {
        game.Broadcast(TriggerUserSatisfactionPopupUnlock{});
        game.Broadcast(AllCeremoniesCompleted{});
    };
    const auto& opened = game.GetApplication().Get<Device>().openedAddresses;
    trigger();
    game.Play(R"(
- tap: UserSatisfactionPopupView/Panel/Buttons/No
- tap: SendFeedbackPopupView/Panel/Buttons/No
- { expect: in city, is: true }
)");
    // The preference does not silence the next trigger: the same popup is tapped again below.
    EXPECT_EQ(game.GetApplication().Get<Preferences>().GetInt("isReviewPopupDisabled"), 1);
    EXPECT_TRUE(opened.empty());

    trigger();
    game.Play("- tap: UserSatisfactionPopupView/Panel/Buttons/Yes");
    // Without a new trigger the end of the ceremonies must not ask again, so the game is still in
    // the city a second later.
    game.Broadcast(AllCeremoniesCompleted{});
    game.Play("[wait: 1, { expect: in city, is: true }]");
    ASSERT_EQ(opened.size(), 1u);
    EXPECT_NE(opened[0].find("/store/apps/details?id="), std::string::npos);
}

TEST(Settings, SigningInCarriesTheProgressToASecondPhone) {
    const TemporaryFolder backend;
    std::string log;
    std::mutex writing;
    const LogListener listener([&](const LogEntry& entry) {
        const std::scoped_lock lock(writing);
        log += entry.text;
    });
    const auto phone = [&](std::string id) {
        // The folder is captured by reference and must outlive both games; the id is copied,
        // because the parameter is gone when prepare runs.
        return PlayedGameSetup{.prepare = [&backend, id](Application& application) {
            application.Get<Device>().platform = DevicePlatform::Android;
            application.Get<Device>().identifier = id;
            DebugTools::SetLogLevel(LogLevel::Verbose);
            std::filesystem::create_directories(DataFolder());
            // The parent folder has to exist before the link can be made in it.
            std::filesystem::create_directory_symlink(backend, DataFolder() / "Backend");
            AccountSignIn::Use<LocalAccountSignIn>().serverAuthCode = "the player's account";
        }};
    };
    const auto signIn = [](PlayedGame& game, SignInStatus answer) {
        static_cast<LocalAccountSignIn&>(AccountSignIn::Current()).status = answer;
        game.Broadcast(KillSwitchStatusesBroadcast{.killSwitches = {{"GoogleSignIn", true}}});
        game.Play(
            "[tap: TopBarView/Settings, tap: Tabs/GeneralTab, tap: General/Buttons/SignIn, wait: 2, wait "
            "for: playable]");
    };
    {
        PlayedGame first(phone("first"));
        first.Play("- give: { gems: 4321 }");
        // A refusal must leave the game playable and the button usable for the next try.
        for (const SignInStatus refusal : {SignInStatus::Canceled, SignInStatus::Failed}) {
            signIn(first, refusal);
            first.Play("[back: , { expect: in city, is: true }]");
        }
        signIn(first, SignInStatus::Success);
        // The first game ends with this block, so the second one gets only what has reached the
        // shared folder by then.
        first.Play("[{ expect: gems, at least: 4321 }, wait: 40]");
    }
    PlayedGame second(phone("second"));
    // Proves that the 4321 gems expected below are not the second phone's own.
    second.Play("- { expect: gems, at most: 1000 }");
    signIn(second, SignInStatus::Success);
    second.Play("- { expect: gems, at least: 4321 }");

    // Even the most talkative log keeps the account's code and the keys of the services to itself.
    DebugTools::SetLogLevel(LogLevel::Normal);
    const std::scoped_lock lock(writing);
    // An empty log would pass the search below without proving anything.
    EXPECT_FALSE(log.empty());
    for (const char* secret :
         {"the player's account", "velmora00app", "q7bz2r", "0a1b2c3d", "8021730291", "7031820372"})
        EXPECT_EQ(log.find(secret), std::string::npos) << secret;
}

}  // namespace
}  // namespace Velmora
