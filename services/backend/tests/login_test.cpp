/*
 * Checks how a game logs in to the backend, how it copes with refusals, silence and late answers,
 * and how the request queue spaces and repeats its calls. A local backend stands in for the real
 * one: tests set its delay, silence, failure or clock, move time on with Step, and compare the
 * recorded calls and what the listener heard. Step takes a number of steps and, optionally, their
 * length in seconds, so long waits pass without real waiting. An unanswered login is given up
 * after 30 seconds and asked three times in all, and many of the numbers below follow from that.
 */
#include <gmock/gmock.h>

#include "core/time/time_service.h"
#include "engine/device/outside_services.h"
#include "engine/files/preferences.h"
#include "engine/testing/expect_log.h"
#include "services/backend/data/metadata_manipulator.h"
#include "services/backend/data/resource_manipulator.h"
#include "services/backend/requests/backend_request.h"
#include "services/backend/tests/backend_game.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class Login : public testing::Test {
protected:
    // Runs before the body of a test and so before its BackendGame exists, which therefore finds
    // no player or preferences from another test.
    void SetUp() override { DeleteFolder(BackendGame::Folder()); }
};

TEST_F(Login, TellsWhoPlaysAndAnswersThoseWhoWaited) {
    BackendGame game;
    game.login = &game.Add<BackendUserServiceProvider>();
    // Both questions are asked before the login. The first is answered at once, the second has to
    // wait until the player is known, which is why "5 manipulators" comes last.
    game.listener->Ask(Message::Create<BackendPlayerInfoRequest>());
    game.listener->Ask(Message::Create<BackendDataAccessRequestFor<ResourceManipulator>>());
    game.Step(5);
    EXPECT_THAT(game.listener->heard, ElementsAre("info  velmora-local"));
    game.BeginLoading();
    game.Step(10);
    EXPECT_TRUE(game.login->IsLoggedIn());
    EXPECT_THAT(game.listener->heard,
                ElementsAre(testing::_, "player " + game.login->PlayerId(), "5 manipulators"));
    // The login sets this count, so a test that wants another one has to set it after logging in.
    EXPECT_EQ(BackendRequestManager::Instance().MaxRetryCount(), 3);
}

TEST_F(Login, IsRefusedByTheBackendsSettings) {
    ExpectLog("is below the server min version");
    ExpectLog("LoadingMetadata");
    struct Case {
        const char* metadata;
        std::optional<FailureReason> refusal;
        bool hasButton = false;
    };
    // The app is version 1.2. The first row would pass by its minimum of 1.0, so its refusal comes
    // from the kill switch. A minimum of 1.2.0 refuses 1.2 while 1.2 accepts it: a missing third
    // part counts as lower than 0. Null entries count as not given, but metadata that can't be
    // parsed refuses the login.
    const Case cases[] = {
        {R"({"androidKillSwitch": true, "androidMinVersion": "1.0"})", FailureReason::ServerUnavailable},
        {R"({"androidMinVersion": "9.9", "androidStoreUrl": "https://velmora.example"})",
         FailureReason::LocalVersionBelowServerVersion, true},
        {R"({"androidMinVersion": "1.2.0"})", FailureReason::LocalVersionBelowServerVersion, true},
        {R"({"androidMinVersion": "1.2"})", {}},
        {"{}", {}},
        {R"({"androidMinVersion": null, "killSwitches": [null, {"feature": null}], "androidKillSwitch": null})",
         {}},
        {"{ broken", FailureReason::ServerUnavailable},
        {"", FailureReason::ServerUnavailable},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.metadata);
        BackendGame game(each.metadata);
        Device& device = game.application.Get<Device>();
        device.appVersion = "1.2";
        game.Login();
        EXPECT_EQ(game.login->IsLoggedIn(), !each.refusal);
        // An ASSERT and not an EXPECT, because the lines below dereference the refusal.
        ASSERT_EQ(game.listener->refusal != nullptr, each.refusal.has_value());
        if (!each.refusal) continue;
        EXPECT_EQ(game.listener->refusal->reason, *each.refusal);
        EXPECT_EQ(game.listener->refusal->estimatedRetryTime.TimeOfDay(), TimeSpan());
        ASSERT_EQ(game.listener->refusal->dialogCallback != nullptr, each.hasButton);
        // The button is pressed also in the row that names no store address, so the callback has
        // to cope with that.
        if (each.hasButton) game.listener->refusal->dialogCallback();
    }
}

// Also one that begins in the first moments of the program.
TEST_F(Login, ASilentBackendIsAskedThreeTimes) {
    ExpectLog("The backend doesn't answer");
    BackendGame game;
    game.backend.isSilent = true;
    game.Login();
    std::vector<double> times;
    for (int second = 0; second < 100 && !game.listener->refusal; ++second) {
        // Growing the list stamps just the new calls with the current second and leaves the
        // earlier times alone. With one call after Login and a second one 30 steps later, the list
        // reads 0, 30.
        times.resize(game.backend.calls.size(), second);
        game.Step(1, 1);
    }
    EXPECT_THAT(times, ElementsAre(0, 30, 60));
    ASSERT_TRUE(game.listener->refusal);
    EXPECT_EQ(game.listener->refusal->reason, FailureReason::LoginFailed);
    EXPECT_THAT(game.listener->heard, ElementsAre("refused"));
}

TEST_F(Login, ALateAnswerCountsNoMore) {
    BackendGame game;
    // An answer after 35 seconds misses the wait of 30. The second login goes out at 30 with no
    // delay and succeeds, and the first answer, due at 35, must not report the player again.
    game.backend.delay = 35;
    game.Login();
    game.Step(20, 1);
    game.backend.delay = 0;
    game.Step(60, 1);
    EXPECT_EQ(game.backend.calls.size(), 3u) << "two logins, and the time";
    EXPECT_THAT(game.listener->heard, ElementsAre(StartsWith("player ")));
}

TEST_F(Login, FailsWhenTheBackendRefuses) {
    ExpectLog("Login with ID");
    BackendGame game;
    // The function is asked about each call and fails it by returning an error, so this login is
    // refused by an answer and not by silence.
    game.backend.failure = [](const std::string&) { return BackendError{.errorMessage = "no"}; };
    game.Login();
    EXPECT_THAT(game.listener->heard, ElementsAre("refused"));
}

// The first login by the games service links its account to the player whom the device knows.
TEST_F(Login, ByTheGamesServiceFollowsThatOfTheDevice) {
    std::string player;
    for (const bool isFirst : {true, false}) {
        BackendGame game;
        game.application.Get<Device>().platform = DevicePlatform::Android;
        auto& signIn = AccountSignIn::Use<LocalAccountSignIn>();
        signIn.status = SignInStatus::Success;
        signIn.serverAuthCode = "code";
        // Only the first game signs in by hand. The second has to find in the preferences that
        // this login is wanted.
        if (isFirst) GoogleLoginHandler::Authenticate({}, {});
        game.Step(2);
        game.Login();
        game.Step(300);
        ASSERT_TRUE(game.login->IsLoggedIn());
        EXPECT_THAT(game.listener->heard, ElementsAre("player " + game.login->PlayerId()));
        // Without this, two games that both had no player would pass the comparison below.
        EXPECT_NE(game.login->PlayerId(), "");
        if (isFirst) player = game.login->PlayerId();
        EXPECT_EQ(game.login->PlayerId(), player);
        // Written out explicitly, as the next round makes a new game that knows just what was
        // saved.
        game.application.Get<Preferences>().Save();
    }
}

TEST_F(Login, ByTheGamesServiceIsAskedThreeTimesToo) {
    ExpectLog("The backend doesn't answer");
    BackendGame game;
    game.application.Get<Device>().platform = DevicePlatform::Android;
    Preferences& preferences = game.application.Get<Preferences>();
    // These three entries put the device in the state after an earlier, linked login, so the game
    // starts with the games service right away.
    preferences.SetInt(GoogleLoginHandler::LOGIN_WANTED_KEY, 1);
    preferences.SetInt("DeviceLoginDone", 1);
    preferences.SetText("UserAccountIsLinkedWithGoogle", "somebody");
    auto& signIn = AccountSignIn::Use<LocalAccountSignIn>();
    signIn.status = SignInStatus::Success;
    signIn.serverAuthCode = "code";
    game.backend.isSilent = true;
    game.Login();
    // After 80 seconds the third attempt, begun at about 60, is still within its 30 seconds, so
    // there is no refusal yet. The 20 seconds further down take it past its end.
    game.Step(800, 0.1);
    EXPECT_EQ(std::ranges::count(game.backend.calls, "Login"), 3);
    EXPECT_FALSE(game.listener->refusal);
    game.Step(200, 0.1);
    EXPECT_TRUE(game.listener->refusal);
}

TEST_F(Login, FallsBackToTheDeviceWhenThePlayerCancels) {
    BackendGame game;
    game.application.Get<Device>().platform = DevicePlatform::Android;
    Preferences& preferences = game.application.Get<Preferences>();
    preferences.SetInt(GoogleLoginHandler::LOGIN_WANTED_KEY, 1);
    preferences.SetInt("DeviceLoginDone", 1);
    preferences.SetText("UserAccountIsLinkedWithGoogle", "somebody");
    AccountSignIn::Use<LocalAccountSignIn>().status = SignInStatus::Canceled;
    game.Login();
    game.Step(60);
    EXPECT_TRUE(game.login->IsLoggedIn());
    // A cancelled sign-in clears both the link and the wish for it, so the next start goes by the
    // device and doesn't ask the player again.
    EXPECT_FALSE(preferences.Has("UserAccountIsLinkedWithGoogle"));
    EXPECT_FALSE(GoogleLoginHandler::IsLoginWanted());
}

TEST_F(Login, TheGameGoesByTheBackendsClock) {
    BackendGame game;
    game.backend.clockIsAheadBy = TimeSpan(5, 0, 0);
    game.Login();
    // Taken once and kept, so later comparisons also contain the time that has passed in the test.
    // That is why the last one allows 0.01 hours, or 36 seconds, where the first allows 3.6.
    const DateTime device(game.application.GetClock().UtcTicks(), DateTimeKind::Utc);
    EXPECT_NEAR((TimeService::UtcNowTime() - device).TotalHours(), 5, 0.001);

    // An answer that was on its way for long tells an old time.
    game.backend.delay = 10;
    const auto resume = [&game] {
        Bus().Broadcast(ApplicationUnpausedBroadcast{});
        game.Step(5);
    };
    resume();
    game.backend.delay = 0;
    resume();
    // The lead is removed while the slow answer is still on its way. The 15 seconds then let it
    // arrive, and the game must keep the five hours it learned from the quicker one.
    game.backend.clockIsAheadBy = TimeSpan();
    game.Step(15, 1);
    EXPECT_NEAR((TimeService::UtcNowTime() - device).TotalHours(), 5, 0.01);
}

// --- the queue ---

TEST_F(Login, RequestsGoOutOneByOneAndAgainWhenTheyFail) {
    ExpectLog("failing with ID");
    BackendGame game;
    BackendRequestManager& queue = BackendRequestManager::Instance();
    queue.SetMaxRetryCount(3);
    int failures = 0;
    std::vector<std::string> answers;
    // The name is copied into the success callback, because the answer comes after this call has
    // returned and its argument is gone.
    const auto ask = [&](const std::string& name) {
        queue.Queue<DateTime>(
            name, [](auto success, auto failure) { BackendClient::Current().GetTime(success, failure); },
            [&answers, name](const DateTime&) { answers.push_back(name); },
            [&failures](const BackendError&) { ++failures; });
    };
    ask("first");
    ask("second");
    EXPECT_EQ(game.backend.calls.size(), 1u);
    // The second request has to keep a distance from the first: it is still held back after 0.7
    // seconds and out after 0.9.
    game.Step(7, 0.1);
    EXPECT_EQ(game.backend.calls.size(), 1u);
    game.Step(2, 0.1);
    EXPECT_EQ(game.backend.calls.size(), 2u);
    game.Step(10, 0.1);
    EXPECT_THAT(answers, ElementsAre("first", "second"));

    game.backend.failure = [](const std::string&) { return BackendError(); };
    ask("failing");
    game.Step(50, 0.1);
    // Two calls came before; the failing one adds its first attempt and three repeats, which makes
    // 6. The failure callback runs once, after the last of them.
    EXPECT_EQ(game.backend.calls.size(), 6u);
    EXPECT_EQ(failures, 1);
}

TEST_F(Login, ARequestThatCantBeAskedDoesntStopTheOthers) {
    ExpectLog("Broken with ID");
    BackendGame game;
    BackendRequestManager& queue = BackendRequestManager::Instance();
    std::vector<std::string> heard;
    // The request throws before anything is sent. The queue has to turn that into an error with
    // the same message and go on to the next entry, or everything behind it would be stuck.
    queue.Queue<DateTime>(
        "Broken", [](auto, auto) { throw StateError("no net"); }, nullptr,
        [&heard](const BackendError& error) { heard.push_back(error.errorMessage); });
    queue.Queue<DateTime>(
        "Next", [](auto success, auto failure) { BackendClient::Current().GetTime(success, failure); },
        [&heard](const DateTime&) { heard.push_back("next"); });
    game.Step(20, 0.1);
    EXPECT_THAT(heard, ElementsAre("no net", "next"));
}

}  // namespace
}  // namespace Velmora
