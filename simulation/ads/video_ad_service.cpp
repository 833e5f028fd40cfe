/*
 * Answers requests about video ads by way of the first valid provider. While the game loads, it
 * hands over the saved cooldowns, then asks for the player info and the ad entities, and reports
 * itself finished once the entities are stored. A play request is kept in currentRequest until the
 * provider raises its outcome, which becomes the reply. A pending ad is played without such a
 * request, so it adds no reply of its own.
 */
#include "simulation/ads/video_ad_service.h"

#include "core/log/debug_tools.h"
#include "core/synchronization/synchronization_messages.h"
#include "messages/backend.h"
#include "simulation/ads/video_ad_app_save.h"

namespace Velmora {

void VideoAdService::SetupCommunicatorCallback() {
    LoadOn<GameLoadingGameplayNotice>(&VideoAdService::OnLoadDataResponse);
    On<GameLoadingFinalizeNotice>(&VideoAdService::OnGameLoadingFinalizeNotice);
    On(&VideoAdService::OnAdEntities);
    On<BackendPlayerInfoResponse>([this](const BackendPlayerInfoResponse& player) {
        if (auto* provider = GetFirstValidProvider()) provider->Initialize(player.playerId);
    });
    On<GameLoadingChangeContextNotice>([this] {
        // Without its entities the provider reports each ad as Unavailable until new ones are
        // stored.
        if (auto* provider = GetFirstValidProvider()) provider->Clean();
    });

    On(&VideoAdService::OnGetVideoAdStatusRequest);
    On(&VideoAdService::OnPlayVideoAdRequest);
    On<RegisterPendingVideoAdMessage>([this](const RegisterPendingVideoAdMessage& message) {
        // An ad that is not available leaves an earlier pending one in place.
        if (StatusOf(message.videoAdId) == VideoAdStatus::Available) pendingAvailableAd = message.videoAdId;
    });
    On<GetPendingVideoAdRequest>(
        [this](const auto& request) { Reply(request, {.pendingVideoAdId = pendingAvailableAd}); });
    On<PlayPendingVideoAdMessage>(&VideoAdService::OnPlayPendingVideoAd);
}

void VideoAdService::OnRegister(VideoAdServiceProvider& provider) {
    // This event is how the service learns that a video has ended; PlayVideoAd returns only
    // whether the ad exists.
    provider.outcome.Add(this, &VideoAdService::OnOutcome);
}

void VideoAdService::OnLoadDataResponse(const LoadDataResponse& response) {
    if (auto* provider = GetFirstValidProvider()) provider->LoadData(response.Get<VideoAdAppSave>());
}

void VideoAdService::OnGameLoadingFinalizeNotice() {
    Send(BackendPlayerInfoRequest{});
    Send(RequestEntities({UniqueId::Create<Tags::Ad>()}, TagMatchResultType::MatchPartial));
    TaskLoadingMessage::SendStatusUpdate<VideoAdService>(LoadingTrackingStatus::StartedLoading);
}

void VideoAdService::OnAdEntities(const GameEntityByIdResponse& response) {
    if (auto* provider = GetFirstValidProvider()) provider->StoreGameEntities(response.content);
    // Sent even without a provider, so that the loading step reported as started also ends.
    TaskLoadingMessage::SendStatusUpdate<VideoAdService>(LoadingTrackingStatus::Finished);
}

VideoAdStatus VideoAdService::StatusOf(const UniqueId& ad) {
    VideoAdServiceProvider* provider = GetFirstValidProvider();
    return provider ? provider->GetVideoAdStatus(ad) : VideoAdStatus::Unavailable;
}

void VideoAdService::OnGetVideoAdStatusRequest(const GetVideoAdStatusRequest& request) {
    GetVideoAdStatusResponse response{.videoAdId = request.videoAdId,
                                      .adStatus = StatusOf(request.videoAdId)};
    if (response.adStatus == VideoAdStatus::OnCooldown) {
        // The provider needs no check here: StatusOf can return OnCooldown only if there is one.
        response.cooldownTimer = GetFirstValidProvider()->GetCooldownTimer(request.videoAdId);
    }
    Reply(request, std::move(response));
}

void VideoAdService::OnPlayVideoAdRequest(const PlayVideoAdRequest& request) {
    // Only an unknown ad or a missing provider is refused; an ad on cooldown passes and is played.
    if (StatusOf(request.videoAdId) == VideoAdStatus::Unavailable) {
        DebugTools::LogError("There is no ad {0}", request.videoAdId);
        return Reply(request, {.isSuccess = false, .videoAdId = request.videoAdId});
    }
    DispatchPlayVideoAdResponse(false);  // to an earlier request, which this one replaces
    // The request must be stored before PlayVideoAd is called: a provider that raises its outcome
    // within that call would otherwise find nothing to answer.
    currentRequest = Keep(request);
    // The time in the ad must not count as time away from the game.
    Send(PauseSynchronization{.pausedBy = std::string(TypeName<VideoAdService>())});
    GetFirstValidProvider()->PlayVideoAd(request.videoAdId, request.videoAdSource,
                                         request.cooldownTimerOverride);
}

void VideoAdService::OnPlayPendingVideoAd() {
    // The pending ad is taken out before it is played, so a second message without a new
    // registration plays nothing.
    const UniqueId ad = std::exchange(pendingAvailableAd, {});
    if (auto* provider = GetFirstValidProvider(); provider && !ad.IsEmpty()) provider->PlayVideoAd(ad, {});
}

void VideoAdService::OnOutcome(bool isSuccess) {
    DispatchPlayVideoAdResponse(isSuccess);
    Send(ResumeSynchronization{.resumedBy = std::string(TypeName<VideoAdService>())});
}

void VideoAdService::DispatchPlayVideoAdResponse(bool isSuccess) {
    // The request is emptied before the reply, so a second outcome for the same video, such as a
    // late reward after a close, sends no second answer.
    if (const auto request = std::exchange(currentRequest, nullptr)) {
        Reply(*request, {.isSuccess = isSuccess, .videoAdId = request->videoAdId});
    }
}

}  // namespace Velmora
