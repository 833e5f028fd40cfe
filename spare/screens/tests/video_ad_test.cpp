/*
 * Plays the offer of a pending video ad through the real popup, from no ad at all to a played one.
 * The answers are gathered in one string, which shows their order too.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "messages/video_ads.h"
#include "spare/screens/support/video_ad_communication_component.h"

namespace Velmora {
namespace {

TEST(PendingVideoAd, IsOfferedWhileThereIsOneAndPlaysWhenThePlayerAgrees) {
    PlayedGame game;
    auto& offer = game.GetWorld().Create("Offer").Add<VideoAdCommunicationComponent>();
    std::string answers;
    // The wait lets the answer arrive, since the offer goes by the last one received.
    const auto tryShowing = [&] {
        offer.GetPendingVideoAd();
        game.Wait(0.2);
        return offer.TryShowPlayPendingVideoAd([&] { answers += "yes "; }, [&] { answers += "no "; });
    };
    EXPECT_FALSE(tryShowing());

    game.Send(RegisterPendingVideoAdMessage{.videoAdId = UniqueId("Ad_AC_ShopFreeTimedItem_FreePack")});
    EXPECT_TRUE(tryShowing());
    game.Play("- tap: ConfirmationPopupView/Panel/Buttons/No\n- wait until gone: ConfirmationPopupView");
    // Declining leaves the ad pending, so it can be offered again; playing it uses it up.
    EXPECT_TRUE(tryShowing());
    game.Play("- tap: ConfirmationPopupView/Panel/Buttons/Yes\n- wait for: { text: A Word from Our Town }");
    EXPECT_EQ(answers, "no yes ");
    EXPECT_FALSE(tryShowing());
}

}  // namespace
}  // namespace Velmora
