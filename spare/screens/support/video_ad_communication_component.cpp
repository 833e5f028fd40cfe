/*
 * Asks whether a video ad is pending, remembers the answer, and offers the ad in a confirmation
 * popup. The request must have been answered before an offer can succeed: GetPendingVideoAd just
 * sends, the callback sets the flag, and TryShowPlayPendingVideoAd reads it.
 */
#include "spare/screens/support/video_ad_communication_component.h"

#include "engine/scene/field_kinds.h"
#include "messages/dialogs.h"
#include "messages/video_ads.h"

namespace Velmora {

void VideoAdCommunicationComponent::Describe(Description& component) {
    using Self = VideoAdCommunicationComponent;
    component.Add<&Self::pendingVideoAdConfirmationTitleLoc, &Self::pendingVideoAdConfirmationDescLoc>();
}

void VideoAdCommunicationComponent::SetupCommunicatorCallback() {
    // An answer with an empty id means none. The flag stays as it is until the next answer, even
    // after the ad was played, so ask again before each offer.
    On<GetPendingVideoAdResponse>(
        [this](const auto& response) { isPendingAdAvailable = !response.pendingVideoAdId.IsEmpty(); });
}

void VideoAdCommunicationComponent::GetPendingVideoAd() {
    Send(GetPendingVideoAdRequest{});
}

bool VideoAdCommunicationComponent::TryShowPlayPendingVideoAd(std::function<void()> onAccept,
                                                              std::function<void()> onDecline) {
    if (!isPendingAdAvailable) return false;
    // The popup may outlive this component, so both callbacks hold a Ref and do nothing once it
    // has gone.
    const auto accept = [self = Ref(this), onAccept = std::move(onAccept)] {
        if (!self) return;
        self->Send(PlayPendingVideoAdMessage{});
        if (onAccept) onAccept();
    };
    const auto decline = [self = Ref(this), onDecline = std::move(onDecline)] {
        if (self && onDecline) onDecline();
    };
    Send(ConfirmationPopupRequest{.titleKey = pendingVideoAdConfirmationTitleLoc,
                                  .descriptionKey = pendingVideoAdConfirmationDescLoc,
                                  .onAcceptCallback = accept,
                                  .onDeclineCallback = decline});
    return true;
}

}  // namespace Velmora
