/*
 * Tests the local backend, the ads, the purchases and the check on web addresses. Answers of the
 * services are posted, so their tests ask, let the application step some seconds and look at the
 * outcome after that. Two OneRun objects on the same folder, one after the other, play two starts
 * of the program that share nothing but files.
 */
#include "engine/device/device.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/local_backend_client.h"
#include "engine/device/purchases.h"
#include "engine/device/rewarded_ads.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

// One run of the program, with files that a later one finds again.
struct OneRun {
    explicit OneRun(const Path& folder) {
        application.Get<Folders>() = {.persistentData = folder, .content = folder / "content"};
    }

    // Lets a second pass so that the answer is in before it returns. If the login is refused, the
    // result stays as it was made and the message goes to errors.
    LoginResult Login(const std::string& credential) {
        LoginResult result;
        backend.Login(
            {.credential = credential, .createAccount = true},
            [&](const LoginResult& login) { result = login; }, Refuse());
        application.Step(1);
        return result;
    }
    BackendClient::OnFailure Refuse() {
        return [this](const BackendError& error) { errors.push_back(error.errorMessage); };
    }

    Application application;
    LocalBackendClient& backend = BackendClient::Use<LocalBackendClient>();
    std::vector<std::string> errors;
};

TEST(LocalBackendClient, WithstandsHostileKeysAndFiles) {
    const TemporaryFolder folder;
    CreateFolder(folder / "content/backend/TitleData");
    WriteFile(folder / "secret.txt", "secret");
    OneRun run(folder);
    for (const std::string& key : {std::string("../../../secret"), (folder / "secret").string()})
        run.backend.GetTitleData({key}, [](const BackendTexts&) { ADD_FAILURE(); }, run.Refuse());
    // The step inside Login also brings the two refusals counted below.
    const std::string anna = run.Login("anna").playerId;
    EXPECT_EQ(run.errors.size(), 2u);

    // Half a million nested arrays: a parser that calls itself for each level would run out of
    // stack.
    WriteFile(
        folder / "Backend/Accounts" / (anna + ".json"),
        R"({"logins": )" + std::string(500'000, '[') + std::string(500'000, ']') + R"(, "userData": {}})");
    EXPECT_EQ(run.Login("anna").playerId, anna);
}

TEST(LocalBackendClient, KeepsPlayersApartAndForLater) {
    ExpectLog("keeping a new account");
    const TemporaryFolder folder;
    std::string anna;
    {
        // Ends with this block, so that the second run can know anna from the files alone.
        OneRun run(folder);
        anna = run.Login("anna").playerId;
        BackendTexts eleven;
        // Refused as a whole: none of these keys shows up in the second run.
        for (int i = 0; i < 11; ++i) eleven[std::to_string(i)] = "";
        run.backend.UpdateUserData({.data = {{"a", "1"}, {"b", "2"}}}, {}, run.Refuse());
        run.backend.UpdateUserData({.data = {{"c", "3"}}, .keysToRemove = {"a"}}, {}, run.Refuse());
        run.backend.UpdateUserData({.data = eleven}, {}, run.Refuse());
        run.application.Step(1);
        EXPECT_THAT(run.errors, ElementsAre("Too many keys at once"));
    }
    OneRun run(folder);
    const LoginResult ben = run.Login("ben");
    EXPECT_TRUE(ben.newlyCreated);
    EXPECT_NE(ben.playerId, anna);
    // Logged in after ben, as GetUserData names no player and gives the data of the last login.
    EXPECT_FALSE(run.Login("anna").newlyCreated);
    std::vector<std::string> keys;
    run.backend.GetUserData({},
                            [&](const BackendTexts& data) {
                                for (const auto& [key, value] : data) keys.push_back(key);
                            },
                            {});
    EXPECT_TRUE(keys.empty()) << "no answer comes inside the call";
    run.application.Step(1);
    EXPECT_THAT(keys, ElementsAre("b", "c"));

    // What is on the device goes by the id, so it has to be the same after the account was lost.
    WriteFile(folder / "Backend/Accounts" / (anna + ".json"), "{ broken");
    EXPECT_EQ(run.Login("anna").playerId, anna);

    // Nor does a disk that takes nothing keep anybody out.
    DeleteFolder(folder / "Backend");
    WriteFile(folder / "Backend", "in the way");
    EXPECT_EQ(run.Login("anna").playerId, anna);
    EXPECT_TRUE(run.errors.empty());
}

TEST(LocalBackendClient, ALinkedLoginLeadsToWhoeverLinkedItLast) {
    const TemporaryFolder folder;
    OneRun run(folder);
    // Anna comes twice to show that a link taken over by ben can be taken back.
    for (const char* player : {"anna", "ben", "anna"}) {
        const std::string id = run.Login(player).playerId;
        run.backend.LinkAccount(LoginKind::CustomId, "phone", {}, run.Refuse());
        run.application.Step(1);
        const LoginResult phone = run.Login("phone");
        EXPECT_EQ(phone.playerId, id);
        EXPECT_FALSE(phone.newlyCreated);
    }
    EXPECT_TRUE(run.errors.empty());
}

TEST(LocalBackendClient, AnswersLateNeverOrWithAFailure) {
    const TemporaryFolder folder;
    OneRun run(folder);
    std::vector<std::string> seen;
    const auto ask = [&](const std::string& name) {
        run.backend.GetTime([&seen, name](const DateTime&) { seen.push_back(name); },
                            [&seen, name](const BackendError& error) { seen.push_back(name + "!"); });
    };
    // The delay counts from the asking, so "late" is due at five seconds, though the delay is set
    // back right afterwards.
    run.backend.delay = 5;
    ask("late");
    run.backend.delay = 0;
    ask("first");
    run.backend.isSilent = true;
    ask("never");
    run.backend.isSilent = false;
    run.application.Step(1);
    EXPECT_THAT(seen, ElementsAre("first"));
    run.backend.failure = [](const std::string& call) { return BackendError{.errorMessage = call}; };
    ask("failed");
    run.application.Step(3);
    // 1 + 3 + 1 seconds reach the five. The request "late" went out before failure was set and
    // fails all the same: failure is looked at when the answer is due.
    run.application.Step(1);
    EXPECT_THAT(seen, ElementsAre("first", "failed!", "late!"));
}

TEST(Device, OpensWebPagesOnly) {
    // An address has to begin with http or https in either case, name something after the slashes
    // and hold no blank.
    const std::pair<const char*, bool> cases[] = {
        {"https://velmora.example/privacy", true},
        {"HTTP://velmora.example", true},
        {"file:///etc/passwd", false},
        {"javascript:alert(1)", false},
        {"https://", false},
        {"https://a b", false},
        {"-x https://velmora.example", false},
        {"", false},
    };
    Device device;
    for (const auto& [address, isOpened] : cases) EXPECT_EQ(device.OpenAddress(address), isOpened) << address;
}

TEST(RewardedAds, MayCloseBeforeTheReward) {
    Application application;
    auto& ads = RewardedAds::Use<LocalRewardedAds>();
    std::string events;
    ads.opened.Add([&] { events += "opened "; });
    ads.closed.Add([&] { events += "closed "; });
    ads.rewarded.Add([&](const AdPlacement& placement) { events += placement.name + " "; });
    ads.delay = 30;
    ads.closesBeforeReward = true;
    // Nothing listens to sheetWanted, so timers end the video: closed is due at 1 + 29 seconds and
    // the reward 0.1 later.
    ads.Show("Coins");
    application.Step(1);
    application.Step(29);
    EXPECT_EQ(events, "opened closed ");
    application.Step(0.1);
    EXPECT_EQ(events, "opened closed Coins ");
}

TEST(Purchases, ComeAgainUntilTheyAreConfirmed) {
    const TemporaryFolder data;
    Application application;
    application.Get<Folders>().persistentData = data;
    Purchases& purchases = Purchases::Current();
    int count = 0;
    purchases.purchased.Add([&](const StoreProduct&) { ++count; });
    const auto start = [&] {
        purchases.Start({"gems"});
        application.Step(1);
    };
    start();
    purchases.InitiatePurchase("gems");
    application.Step(1);
    start();
    // Once for the purchase itself and once more at the next start, as it wasn't confirmed.
    EXPECT_EQ(count, 2);
    purchases.ConfirmPendingPurchase("gems");
    start();
    EXPECT_EQ(count, 2);
}

}  // namespace
}  // namespace Velmora
