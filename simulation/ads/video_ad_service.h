#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "simulation/ads/video_ad_service_provider.h"

namespace Velmora {

// Tells whether an ad can be shown and has its provider show it, one at a time.
class VideoAdService : public ServiceCommunicatorBehaviour<VideoAdService, VideoAdServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void OnRegister(VideoAdServiceProvider& provider) override;

    void OnLoadDataResponse(const LoadDataResponse& response);
    void OnGameLoadingFinalizeNotice();
    void OnAdEntities(const GameEntityByIdResponse& response);

    VideoAdStatus StatusOf(const UniqueId& ad);
    void OnGetVideoAdStatusRequest(const GetVideoAdStatusRequest& request);
    void OnPlayVideoAdRequest(const PlayVideoAdRequest& request);
    void OnPlayPendingVideoAd();
    void OnOutcome(bool isSuccess);
    void DispatchPlayVideoAdResponse(bool isSuccess);

    std::shared_ptr<const PlayVideoAdRequest> currentRequest;
    UniqueId pendingAvailableAd;
};

}  // namespace Velmora
