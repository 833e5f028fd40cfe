/*
 * Pairs a feature's ad questions and play requests with their answers. Both request methods record
 * the ad's id before sending, and the two callbacks set up in the constructor act only on ids that
 * are still recorded. Cleanup forgets those ids, which is what silences late answers.
 */
#include "simulation/ads/ads_handler.h"

#include "core/log/debug_tools.h"
#include "messages/video_ads.h"

namespace Velmora {

AdsHandler::AdsHandler(std::string_view ownerName) : name(std::string(ownerName) + "-AdsHandler") {
    On<GetVideoAdStatusResponse>([this](const GetVideoAdStatusResponse& response) {
        // Taking the id out here is also what lets UpdateVideoAdStatus ask about the same ad
        // again.
        if (!requestedStatuses.erase(response.videoAdId)) return;
        if (response.adStatus == VideoAdStatus::Available)
            availableAds.insert(response.videoAdId);
        else
            availableAds.erase(response.videoAdId);
    });
    On<PlayVideoAdResponse>([this](const PlayVideoAdResponse& response) {
        const auto found = requestedAds.find(response.videoAdId);
        if (found == requestedAds.end()) return;
        // The callback is moved out and its entry erased before it runs, so it can request the
        // same ad again without being refused.
        const auto onAdWatched = std::move(found->second);
        requestedAds.erase(found);
        if (onAdWatched) onAdWatched(response.isSuccess);  // last: it may destroy this handler
    });
    Send(RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryFrame});
}

void AdsHandler::UpdateVideoAdStatus(const UniqueId& ad) {
    if (requestedStatuses.insert(ad).second) return Send(GetVideoAdStatusRequest{.videoAdId = ad});
    DebugTools::LogError(
        "{0} - Status of Video ad with ID {1} has already been requested without a response. Will not "
        "request again.",
        name, ad);
}

void AdsHandler::SendPlayVideoAdRequest(const UniqueId& ad, std::function<void(bool)> onAdWatched,
                                        const UniqueId& source) {
    // An id that is already recorded keeps its first callback; the new one is dropped and never
    // called.
    if (requestedAds.try_emplace(ad, std::move(onAdWatched)).second) {
        return Send(PlayVideoAdRequest{.videoAdId = ad, .videoAdSource = source});
    }
    DebugTools::LogRefusal(
        "{0} - Video ad with ID {1} has already been requested without a response. Will not request again.",
        name, ad);
}

void AdsHandler::Cleanup() {
    requestedStatuses.clear();
    availableAds.clear();
    requestedAds.clear();
    Send(UnregisterForUpdate{.updatableObject = this});
}

}  // namespace Velmora
