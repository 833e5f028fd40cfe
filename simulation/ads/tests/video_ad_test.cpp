/*
 * Checks video ads from the request to the reward, the cooldown and the save, within a running
 * economy game. The first test fires the ad network's events by hand in different orders and
 * compares the answer and the gems. The second plays an ad through AdsHandler with the sheet on
 * screen, then restarts the game to see what is left of the cooldown.
 */
#include <gtest/gtest.h>

#include "core/time/countdown_timer.h"
#include "engine/device/rewarded_ads.h"
#include "messages/video_ads.h"
#include "simulation/ads/ads_handler.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

const UniqueId Diamonds("Ad_ShopFreeTimedItem_FreeDiamonds");  // 3 gems

TEST(VideoAds, EveryWayThatAVideoEndsIsAnsweredAndRewardedOnceAtMost) {
    EconomyGame game({.prepare = [](Application&) { RewardedAds::Use<LocalRewardedAds>(); }});
    auto& ads = static_cast<LocalRewardedAds&>(RewardedAds::Current());
    const auto reward = [&] { ads.rewarded({}); };
    const auto close = [&] { ads.closed(); };
    const auto wait = [&](double seconds) { return [&, seconds] { game.Wait(seconds); }; };
    const auto fail = [&](int code) { return [&, code] { ads.showFailed(code, "no fill"); }; };
    // A reward 0.1 seconds after the close still turns the answer into a success. After 0.5
    // seconds the answer has already gone out as false, yet the 3 gems are still granted. Error
    // 509 counts as watched, error 1 does not.
    const struct {
        const char* name;
        std::vector<std::function<void()>> events;
        bool isSuccess;
        std::uint64_t gems;
    } cases[] = {
        {"rewarded, closed", {reward, close}, true, 3},
        {"closed, rewarded", {close, wait(0.1), reward}, true, 3},
        {"rewarded twice", {reward, close, reward, close}, true, 3},
        {"left early", {close}, false, 0},
        {"rewarded too late to be told", {close, wait(0.5), reward}, false, 3},
        {"the network's fault", {fail(509)}, true, 3},
        {"failed", {fail(1)}, false, 0},
    };
    ExpectLog("Rewarded player in spite of");
    ExpectLog("Rewarded video failed: error code: 1, description: no fill");
    ads.isSilent = true;
    for (const auto& [name, events, isSuccess, gems] : cases) {
        SCOPED_TRACE(name);
        // The cases share one game, so gems are compared with the amount before each case.
        const std::uint64_t before = game.Gems();
        Spy<PlayVideoAdResponse> answers;
        answers.Send(PlayVideoAdRequest{.videoAdId = Diamonds});
        game.Step(5);
        for (const auto& event : events) event();
        // A close without a reward is answered only after a short delay, so the answer needs this
        // time to arrive.
        game.Wait(0.5);
        // This must stop the test on failure, because Last needs an answer to read.
        ASSERT_EQ(answers.Count(), 1);
        EXPECT_EQ(answers.Last().isSuccess, isSuccess);
        EXPECT_EQ(game.Gems(), before + gems);
    }

    ExpectLog("There is no ad Ad_Nowhere");
    EXPECT_FALSE(game.Ask(PlayVideoAdRequest{.videoAdId = UniqueId("Ad_Nowhere")}).isSuccess);
    ads.isSilent = false;
    EXPECT_TRUE(game.Ask(PlayVideoAdRequest{.videoAdId = UniqueId("Ad_ExtraReward")}).isSuccess);
    game.Step(5);  // it names only itself as its reward, which is no error
}

TEST(VideoAds, TheSheetStandsInAndTheCooldownOutlivesARestart) {
    EconomyGame game({.tables = "ad Ad_Sample: {gives: {$gems: 2}, cooldown: 300}"});
    const UniqueId ad("Ad_Sample");
    {
        AdsHandler handler("Test");
        handler.UpdateVideoAdStatus(ad);
        game.StepUntil([&] { return handler.IsAdAvailable(ad); });
        std::vector<bool> results;
        const auto play = [&] {
            handler.SendPlayVideoAdRequest(ad, [&](bool isSuccess) { results.push_back(isSuccess); });
        };
        play();
        play();  // a double tap
        game.Play(R"(
- note: gems
- tap: { text: Leave without reward }
- wait: 1
- { expect: gems, rose by: 0 }
)");
        play();
        game.Play(R"(
- note: gems
- wait for: { text: A Word from Our Town }
- wait: 0.5
- back:
- wait until gone: { text: A Word from Our Town }
- { expect: gems, rose by: 2 }
- { expect: in city, is: true }  # the back key reached nothing behind the sheet
- wait: 0.1
)");
        // Three plays give two results: the handler refused the second tap and dropped its
        // callback. Leaving without reward gave false, and the ad watched to its end gave true.
        EXPECT_EQ(results, (std::vector{false, true}));
    }
    // Of the 300 seconds of cooldown, 200 away leave 100. Time spent in the running game takes off
    // a little more, hence 90 with 10 to either side.
    game.Restart(200);
    const auto status = game.Ask(GetVideoAdStatusRequest{.videoAdId = ad});
    ASSERT_EQ(status.adStatus, VideoAdStatus::OnCooldown);
    EXPECT_NEAR(status.cooldownTimer->TimeRemaining().TotalSeconds(), 90, 10);
    // An ad on cooldown is not accepted as pending, so the id asked for next is empty.
    game.Send(RegisterPendingVideoAdMessage{.videoAdId = ad});
    EXPECT_TRUE(game.Ask(GetPendingVideoAdRequest{}).pendingVideoAdId.IsEmpty());

    // Together with the 200 seconds before, this passes the end of the cooldown, so the same
    // message is now accepted.
    game.Restart(100);
    game.Send(RegisterPendingVideoAdMessage{.videoAdId = ad});
    EXPECT_EQ(game.Ask(GetPendingVideoAdRequest{}).pendingVideoAdId, ad);
}

}  // namespace
}  // namespace Velmora
