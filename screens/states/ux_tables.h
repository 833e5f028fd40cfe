#pragma once

#include <span>
#include <vector>

#include "messages/navigation.h"

namespace Velmora {

// The interface is in one context, and within it in one state, which shows a few views. Here are all of them,
// and the ways between them. A trigger for which there is no way changes nothing. Features add screens of their own
// with AddScreen (feature_screens.h).

// Their names are what tutorials know them by.
enum class UxStateId {
    DefaultUxState,
    OverviewUxState,
    BuildUxState,
    PropertyUxState,
    AuctionHouseUxState,
    MissionUxState,
    WorldMapUxState,
    MinigameUxState,
    ShopUxState,
    PeepThoughtUxState,
    SettingsUxState,
    CityProblemUxState,
    VideoUxState,
    FeatureUxState,  // one for each feature's screen, with a name of its own
};

// What each one shows is in ui_states.cpp.
enum class UiStateId {
    DefaultUiState,  // where every context starts; shows nothing
    AuctionHouseUiState,
    BigCardUiState,
    BuildingPlacementUiState,
    BuildingSelectionUiState,
    BuildMenuUiState,
    CascadePromoCeremonyUiState,
    CityLevelUpUiState,
    CityProblemUiState,
    CutsceneState,
    FeatureLockedUiState,
    FeatureUiState,
    FeatureUnlockCeremonyUiState,
    HubSettingsUiState,
    MainHudUiState,
    MinigameHiddenRewardsState,
    MinigameUiState,
    MissionUiState,
    NarrativeIntroUiState,
    NarrativeOutroCeremonyUiState,
    NeedShortcutUiState,
    PeepThoughtUiState,
    PlayerTokenUnlockUiState,
    PropertyInventoryState,
    PropertySelectionUiState,
    PropertyUnlockCeremonyState,
    SettingsUiState,
    ShopUiState,
    TimedPromoCeremonyUiState,
    UtilitySelectionUiState,
    VideoUiState,
    WorldMapLandmarkUiState,
    WorldMapUiState,
};

enum class UiStateTrigger {
    Default,
    MainHud,
    BuildMenu,
    BigCard,
    Missions,
    NarrativeIntro,
    NarrativeOutroCeremony,
    BuildingPlacement,
    BuildingSelection,
    CityLevelUp,
    PropertyInventory,
    AuctionHouseCardSelection,
    AuctionHouseBiddingRoom,
    PropertyUnlockCeremony,
    TimedPromoCeremony,
    CascadePromoCeremony,
    Cutscene,
    WorldMap,
    WorldMapSwitchState,
    Shop,
    WorldMapLandmark,
    FeatureUnlock,
    FeatureLocked,
    Feature,
    PropertySelection,
    PeepThoughtDialog,
    NeedShortcut,
    Settings,
    UtilitySelection,
    MinigameRewardHud,
    MinigameBackFromShop,
    MinigameRewardsHidden,
    CityProblem,
    Video,
};

struct UxTransition {
    UxStateId from;
    UxStateTrigger trigger;
    UxStateId to;
};

struct UiTransition {
    UiStateId from;
    UiStateTrigger trigger;
    UiStateId to;
};

std::span<const UxTransition> UxTransitions();
std::vector<UiTransition> UiTransitionsOf(UxStateId context);

}  // namespace Velmora
