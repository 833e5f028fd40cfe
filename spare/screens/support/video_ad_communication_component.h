#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

// Lets a screen offer the video ad that was put aside for the player.
class VideoAdCommunicationComponent : public CommunicatorBehaviour {
public:
    void GetPendingVideoAd();  // asks whether there is one
    // False, and no popup, when the last answer said that there is none.
    bool TryShowPlayPendingVideoAd(std::function<void()> onAccept, std::function<void()> onDecline);

    static void Describe(Description& component);

private:
    void SetupCommunicatorCallback() override;

    std::string pendingVideoAdConfirmationTitleLoc = "SHOP_POPUP_BONUSPACK_HEADER";
    std::string pendingVideoAdConfirmationDescLoc = "SHOP_POPUP_BONUSPACK_TEXT";
    bool isPendingAdAvailable = false;
};

}  // namespace Velmora
