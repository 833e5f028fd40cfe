#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class GameEntity;

struct CityLevelWealthData {
    UniqueId cityId;
    int cityLevel = 0;
    std::uint64_t cityWealthTotal = 0;
};

// Always answered, also for a city that isn't loaded.
struct CityLevelAndWealthResponse : ResponseMessage {
    UniqueId cityId;
    int level = 0;
    std::uint64_t wealth = 0;
    std::uint64_t wealthRequiredToReachNextLevel = 0;
    std::uint64_t wealthAcquiredForCurrentLevel = 0;  // where the current level began
    bool showAnimation = false;
};
struct CityLevelAndWealthRequest : RequestMessageFor<CityLevelAndWealthResponse> {
    UniqueId cityId;
    bool isCeremonyWidget = false;
};

struct GetAllCityLevelsResponse : ResponseMessage {
    std::vector<std::shared_ptr<GameEntity>> cityLevels;
};
struct GetAllCityLevelsRequest : RequestMessageFor<GetAllCityLevelsResponse> {
    UniqueId cityId;
};

// These two are broadcast synchronously.
struct CityWealthUpdateMessage : BroadcastMessage {
    std::uint64_t wealth = 0;
    std::uint64_t wealthRequiredToReachNextLevel = 0;
    std::uint64_t wealthAcquiredForCurrentLevel = 0;
};
struct CityLevelUpdateMessage : BroadcastMessage {
    int level = 0;
    std::uint64_t wealthThreshold = 0;  // what the previous level required
    std::uint64_t wealthRequiredToReachNextLevel = 0;
    std::uint64_t wealthBeforeLevelUp = 0;
};

struct CityLevelUp : BroadcastMessage {
    UniqueId cityUniqueId;
    int newLevel = 0;
    std::uint64_t newWealthTotal = 0;
};

// The city has reached a level at which the player may be asked for a review.
struct TriggerUserSatisfactionPopupUnlock : BroadcastMessage {};
struct DisableRatingPopup : BroadcastMessage {};
struct EnableRatingPopup : BroadcastMessage {};

// The widget has finished showing a gain of wealth.
struct CityLevelAndWealthWidgetUpdatedMessage : BroadcastMessage {};

struct ForceClosePropertyUnlockCeremonyViewMessage : DirectMessage {};

// The game keeps no experience, so nobody receives these.
struct GiftCityExperience : DirectMessage {
    std::uint64_t experience = 0;
};
struct CollectCityExperience : DirectMessage {
    std::uint64_t experienceAmount = 0;
};

}  // namespace Velmora
