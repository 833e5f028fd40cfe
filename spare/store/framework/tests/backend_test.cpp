/*
 * Checks how user data writes are batched and paced, how the connection is watched, how logins are
 * retried and where the time comes from. Each test talks to local fakes: it makes its requests,
 * lets simulated time pass with Run, and then compares what reached the fake or came back to the
 * callers.
 */
#include "spare/store/framework/backend/backend_manager.h"
#include "spare/store/framework/backend/connection_monitor.h"
#include "spare/store/framework/backend/ping_service.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/time/application_state.h"
#include "spare/store/framework/time/time_manager.h"
#include "spare/store/framework/time/time_utils.h"

namespace Velmora {
namespace {

class FrameworkBackend : public FrameworkTest {
protected:
    // Keys from `first` on, all with one value.
    std::vector<std::uint32_t> Write(int first, int count, std::string value = "x",
                                     UserDataPermission permission = UserDataPermission::Private,
                                     bool force = false) {
        UserDataWrite write{.permission = permission};
        for (int key = first; key < first + count; ++key) write.data[std::to_string(key)] = value;
        // Plays the backend: it notes the size and time of the request, applies its entries and
        // reports success at once. As entries overwrite each other in stored, the last request
        // with a key decides its value.
        const auto endpoint = [this](const UserDataWrite& request, auto success, auto) {
            sizes.push_back(request.data.size());
            times.push_back(game->application.GetClock().RealTime());
            for (const auto& [key, text] : request.data) stored[key] = text;
            success({});
        };
        const auto onDone = [this](const BackendClient::Done&) { ++answers; };
        return dispatcher.Enqueue(
            std::make_unique<UserDataWriteContainer>(write, endpoint, onDone, nullptr, true), force);
    }

    BackendRequestDispatcher dispatcher;
    std::vector<std::size_t> sizes;
    std::vector<double> times;
    BackendTexts stored;
    int answers = 0;
};

TEST_F(FrameworkBackend, WritesAreMergedSplitAndPacedEvenWhenTheClockGoesBack) {
    const auto first = Write(0, 4);
    EXPECT_EQ(Write(4, 4), first);
    // The first two writes share a request of eight keys. The third fills it up to ten and needs a
    // second request for its other two, so its result differs. The answers are then 1 + 1 + 2 = 4.
    EXPECT_NE(Write(8, 4), first);
    // Pacing that went by this clock would now hold the second request back for an hour.
    game->Time().utcTicks -= TimeSpan::FromHours(1).Ticks();
    Run(3);
    EXPECT_THAT(sizes, ElementsAre(10, 2));
    EXPECT_GE(times[1] - times[0], 0.8);
    EXPECT_EQ(answers, 4);  // the third caller hears of both

    sizes.clear();
    EXPECT_THAT(Write(0, 25), testing::SizeIs(3));
    // These twenty keys first top up the five left over from the 25, so the 45 keys leave as 10,
    // 10, 10, 10 and 5. The public write and the private one after it get requests of their own,
    // which keeps "last" behind "public" for key 49.
    Write(30, 20);
    Write(49, 1, "public", UserDataPermission::Public);
    Write(49, 1, "last");
    Run(9);
    EXPECT_THAT(sizes, ElementsAre(10, 10, 10, 10, 5, 1, 1));
    EXPECT_EQ(stored.at("49"), "last");
}

TEST_F(FrameworkBackend, APauseRefusesWhatIsNotForcedAndTheQueueCanBeCleared) {
    Write(0, 3);
    MessageRelay::Dispatch(DispatcherEvents::ClearQueue);
    MessageRelay::Dispatch(SaveEvent::Pause);
    EXPECT_THAT(Write(0, 2), IsEmpty());
    Write(0, 1, "x", UserDataPermission::Private, true);
    Run(3);
    // The three cleared keys and the two refused ones never reach the endpoint; the forced key is
    // the one request.
    EXPECT_THAT(sizes, ElementsAre(1));
}

TEST_F(FrameworkBackend, TheMonitorTellsOfEachChangeOnce) {
    auto& pings = PingService::Use<LocalPingService>();
    RelayLog<ConnectionEvent> log;
    ConnectionMonitor& monitor = ConnectionMonitor::Instance();
    Run(89);
    EXPECT_THAT(pings.calls, testing::SizeIs(1));
    pings.isSilent = true;
    Run(2);
    int answers = 0;
    for (int i = 0; i < 2; ++i) monitor.RequestCheckForInternetConnection([&] { ++answers; });
    Run(24);
    // Both requests made during the silence are answered, though just three pings were added to
    // the first one.
    EXPECT_EQ(answers, 2);
    EXPECT_THAT(pings.calls, testing::SizeIs(4));
    EXPECT_NE(pings.calls[1], pings.calls[2]);
    pings.isSilent = false;
    Run(13);
    // Several pings went unanswered in a row, yet the loss is reported once.
    EXPECT_THAT(log.lines, ElementsAre("ConnectionEstablished", "ConnectionLost", "ConnectionEstablished"));
}

TEST_F(FrameworkBackend, AFailedLoginWaitsForTheConnectionAndThenKeepsTrying) {
    auto& pings = PingService::Use<LocalPingService>();
    pings.isSilent = true;
    FailCalls("Login");
    ExpectLog("without an internet connection");
    ExpectLog("The login went wrong");
    BackendManager& manager = BackendManager::Instance();
    int failures = 0;
    manager.LoginFailure.Add([&] { ++failures; });
    manager.Login();
    Run(8);
    // While the pings are silent the login is not repeated, so eight seconds bring a single
    // failure.
    EXPECT_EQ(failures, 1);
    pings.isSilent = false;
    Run(9);
    // The backend still refuses, but with the connection back the attempts go on by themselves.
    EXPECT_GT(failures, 2);
    // No new call to Login is needed: the next attempt succeeds.
    backend->failure = nullptr;
    Run(2);
    EXPECT_TRUE(manager.IsLoggedIn() && manager.IsNewPlayer() && !manager.BackendId().empty());

    backend->calls.clear();
    manager.Login();
    manager.UploadSavefile("a", "1");
    manager.UploadSavefile("b", "2");
    manager.DeleteSaveFiles({"a"}, nullptr, nullptr);
    BackendTexts files;
    manager.GetSaveFiles({}, [&](const BackendTexts& answer) { files = answer; }, nullptr);
    Run(3);
    // Five requests cost two calls. The player is logged in already, and the uploads and the
    // deletion travel together ahead of the read.
    EXPECT_THAT(backend->calls, testing::SizeIs(2));
    // The deleted "a" reads as an empty text, so the sum is b's "2"; had it survived, this would
    // be "12".
    EXPECT_EQ(files["a"] + files["b"], "2");
}

TEST_F(FrameworkBackend, EachKindOfLoginReachesItsOwnAccountAndOptionsGoWithTheirCall) {
    BackendManager& manager = BackendManager::Instance();
    std::set<std::string> accounts;
    for (const auto login : {&BackendManager::LoginWithAndroidDeviceId, &BackendManager::LoginWithIOSDeviceId,
                             &BackendManager::LoginWithCustomId}) {
        (manager.*login)();
        Run(2);
        accounts.insert(manager.BackendId());
    }
    // A set drops duplicates, so three entries mean that no two kinds of login share an account.
    EXPECT_THAT(accounts, testing::SizeIs(3));
    EXPECT_EQ(BackendManager::GetAccountType({{LoginKind::CustomId}, {LoginKind::IOSDeviceId}}, true), "ios");

    const auto& extras = BackendExtras::Use<LocalBackendExtras>();
    std::vector<std::string> carried;
    // The options are read as each answer arrives. The empty second entry shows that "first" does
    // not linger for a call that passed none.
    const auto note = [&](const auto&) { carried.push_back(extras.lastOptions.customData); };
    manager.GetSaveFiles({}, note, nullptr, {.customData = "first"});
    manager.GetTitleKeys({}, note, nullptr);
    manager.DeleteSaveFiles({"a"}, note, nullptr, {.customData = "third"});
    Run(4);
    EXPECT_THAT(carried, ElementsAre("first", "", "third"));
}

TEST_F(FrameworkBackend, TimeIsTheBackendsOrAfterThreeFailuresTheDevices) {
    backend->clockIsAheadBy = TimeSpan::FromHours(1);
    const auto lead = [] {
        return (TimeManager::Instance().CurrentTime() - TimeUtils::DeviceUtcNow()).TotalSeconds();
    };
    // The backend has not answered yet, so the device's own time is used and the lead is zero.
    EXPECT_EQ(lead(), 0);
    Run(1);
    EXPECT_NEAR(lead(), 3600, 0.5);

    ApplicationStateMonitor::Initialize();
    FailCalls("GetTime");
    backend->calls.clear();
    // Coming back from the pause makes the time be asked for again. After the third failed call
    // the hour's lead is given up for the device's clock.
    game->application.ReportPause(true);
    game->Step();
    game->Time().Advance(1);
    game->application.ReportPause(false);
    Run(1);
    EXPECT_THAT(backend->calls, testing::SizeIs(3));
    EXPECT_EQ(lead(), 0);
}

}  // namespace
}  // namespace Velmora
