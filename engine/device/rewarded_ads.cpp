/*
 * Plays rewarded ads and the watch over them without showing a video. Show fires opened and
 * impression in a posted answer; the reward and the closing then come from timers, or from
 * EndSheet when a sheet is shown instead.
 */
#include "engine/device/rewarded_ads.h"

namespace Velmora {

std::unique_ptr<RewardedAds> RewardedAds::MakeDefault() {
    auto ads = std::make_unique<LocalRewardedAds>();
    ads->showsSheet = true;
    return ads;
}

void LocalRewardedAds::Start(const std::string&, const std::string& userId) {
    Record("Start " + userId);
}

void LocalRewardedAds::Show(const std::string& placement) {
    constexpr double pause = 0.1;  // between the two last events of a video
    Record("Show " + placement);
    if (failure) {
        Answer([this, error = *failure] { showFailed(error.first, error.second); });
        return;
    }
    AnswerAfter(0, [this] {
        opened();
        impression(std::nullopt);
    });
    if (showsSheet && !sheetWanted.IsEmpty()) return sheetWanted(placement);
    // Whichever of the two is to come last waits the extra pause: with a delay of 30 and
    // closesBeforeReward, closed comes at 30 seconds and rewarded at 30.1.
    AnswerAfter(closesBeforeReward ? delay + pause : delay,
                [this, placement] { rewarded({placement, "Reward", 1}); });
    AnswerAfter(closesBeforeReward ? delay : delay + pause, [this] { closed(); });
}

void LocalRewardedAds::EndSheet(const std::string& placement, bool wasWatched) {
    if (wasWatched) rewarded({placement, "Reward", 1});
    closed();
}

std::unique_ptr<AdQuality> AdQuality::MakeDefault() {
    return std::make_unique<LocalAdQuality>();
}

void LocalAdQuality::Start(const std::string&, OnFailure onFailure) {
    Record("Start");
    if (!failure) return;
    Answer([error = *failure, onFailure = std::move(onFailure)] { onFailure(error.first, error.second); });
}

}  // namespace Velmora
