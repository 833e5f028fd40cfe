#pragma once

#include <string>

#include "core/ids/unique_id.h"
#include "messages/gameplay.h"

namespace Velmora {

// --- to the tutorial service; see also tutorial_control.h ---

struct StartTutorialByIdMessage : DirectMessage {
    UniqueId tutorialUniqueId;
    UniqueId contextUniqueId;  // not consulted: a tutorial names its own context
};
struct SkipCurrentTutorialMessage : DirectMessage {};
struct CancelCurrentTutorialMessage : DirectMessage {
    UniqueId tutorialUniqueId;  // empty: whichever runs
};

// --- from the steps of a tutorial to the screens ---

// For a ButtonControlComponent. An id without a name means all elements that have its tags.
struct EnableButton : GameplayMessage {
    UniqueId uiComponentID;
};
struct DisableButton : GameplayMessage {
    UniqueId uiComponentID;
};
struct ShowTempCityHudViewButton : BroadcastMessage {};  // nobody handles it

// The auctioneer keeps this text on the screen until it is released.
struct OverrideSpeechBubble : BroadcastMessage {
    std::string localizationKey;
};
struct ReleaseSpeechBubble : BroadcastMessage {};

// Each is answered by its screen once that is so far.
struct WaitAuctionHouseInitializeResponse : ResponseMessage {};
struct WaitAuctionHouseInitializeRequest : RequestMessageFor<WaitAuctionHouseInitializeResponse> {};
struct WaitShopInitializeResponse : ResponseMessage {};
struct WaitShopInitializeRequest : RequestMessageFor<WaitShopInitializeResponse> {};
struct WaitForGameStoreViewReadyResponse : ResponseMessage {};
struct WaitForGameStoreViewReadyRequest : RequestMessageFor<WaitForGameStoreViewReadyResponse> {};
struct WaitForGachaRewardSummaryResponse : ResponseMessage {};
struct WaitForGachaRewardSummaryRequest : RequestMessageFor<WaitForGachaRewardSummaryResponse> {};
// Each active tab of the shop brings its free pack into view, holds its list still and answers.
struct LockScrollersResponse : ResponseMessage {};
struct LockScrollersRequest : RequestMessageFor<LockScrollersResponse> {};
struct UnlockScrollersResponse : ResponseMessage {};
struct UnlockScrollersRequest : RequestMessageFor<UnlockScrollersResponse> {};

}  // namespace Velmora
