/*
 * Names the things a player can press, tap, open or move, and offers one static hook that takes
 * such a value and ignores it.
 */
#pragma once

namespace Velmora {

enum class PlayerAction {
    // Being first, this is 0, and so also what a value-initialised PlayerAction{} holds.
    None,
    PropertiesHudButtonPressed,
    CityProblemsHudButtonPressed,
    LockedPropertyWorldPressed,
    PropertyPanelExpandPressed,
    PropertyLocatorUsed,
    PropertyCardTapped,
    NeedsTappedInBuildingSelection,
    BuildMenuHudButtonPressed,
    BuildMenuCategoryChanged,
    BuildMenuSubcategoryChanged,
    BuildingLocatorUsed,
    BuildingCardTapped,
    MissionMenuHudButtonPressed,
    WorldBuildingSelected,
    BuildingPanelExpandPressed,
    CardBuildButtonPressed,
    CardUpgradeButtonPressed,
    BigCardBuildButtonPressed,
    BigCardUpgradeButtonPressed,
    BuildingMoveButtonPressed,
    AirportHudButtonPressed,
    ChanceAndDrummetHudButtonPressed,
    StillyardHudButtonPressed,
    LeaderboardHudButtonPressed,
    RentDooberTapped,
    PeepThoughtBubbleTapped,
    MissionHintBubbleTapped,
    StoreOpened,
    SettingsButtonPressed,
    CameraMoved,
    CameraZoomed,
    CameraRotated,
    CityLevelMenuOpened,
    CityLevelMenuCategoryChanged
};

// Marks the places where the player uses something. Analytics doesn't ask for these, so nothing is sent.
struct AnalyticsFirstInteraction {
    // The body is empty and keeps no record of earlier calls, so calling it twice with one action
    // is the same as not calling it.
    static void SendEventIfFirstOccurence(PlayerAction) {}
};

}  // namespace Velmora
