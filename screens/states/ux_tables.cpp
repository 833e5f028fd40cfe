/*
 * Holds the two levels of rules by which screens may follow one another, each row giving the state
 * left, the trigger and the state entered. UxTransitions links the contexts, such as the city's
 * overview, the build mode and the shop. UiTransitionsOf picks the table that applies inside one
 * context, where each table has rows out of DefaultUiState. So Build takes OverviewUxState to
 * BuildUxState, and there BuildingSelection takes DefaultUiState to BuildingSelectionUiState. The
 * data is constant, and a pair of state and trigger occurs at most once in a table, so the order
 * of the rows decides nothing.
 */
#include "screens/states/ux_tables.h"

namespace Velmora {

// Every context but OverviewUxState itself has a row for Overview, so the overview can be reached
// from anywhere in one step and is the way between contexts without a direct row. The rows go one
// way: PropertyUxState leads straight to BuildUxState, but the way back is Overview and then
// Property. UxStateTrigger is opened inside the function because it shares names such as Shop and
// Settings with UiStateTrigger, which is opened below for the tables; side by side in one scope
// they would be ambiguous.
std::span<const UxTransition> UxTransitions() {
    using enum UxStateId;
    using enum UxStateTrigger;
    // Static, because the returned span only points at the array, which must outlive the call.
    static constexpr UxTransition transitions[] = {
        {DefaultUxState, Overview, OverviewUxState},
        {DefaultUxState, WorldMap, WorldMapUxState},
        {DefaultUxState, Video, VideoUxState},
        {OverviewUxState, Default, DefaultUxState},
        {OverviewUxState, Build, BuildUxState},
        {OverviewUxState, Property, PropertyUxState},
        {OverviewUxState, Mission, MissionUxState},
        {OverviewUxState, AuctionHouse, AuctionHouseUxState},
        {OverviewUxState, WorldMap, WorldMapUxState},
        {OverviewUxState, Minigame, MinigameUxState},
        {OverviewUxState, CityProblem, CityProblemUxState},
        {OverviewUxState, Shop, ShopUxState},
        {OverviewUxState, PeepThoughtDialog, PeepThoughtUxState},
        {OverviewUxState, Settings, SettingsUxState},
        {OverviewUxState, Video, VideoUxState},
        {OverviewUxState, Feature, FeatureUxState},
        {BuildUxState, Overview, OverviewUxState},
        {BuildUxState, Shop, ShopUxState},
        {PropertyUxState, Overview, OverviewUxState},
        {PropertyUxState, Build, BuildUxState},
        {MissionUxState, Overview, OverviewUxState},
        {AuctionHouseUxState, Overview, OverviewUxState},
        {AuctionHouseUxState, Shop, ShopUxState},
        {PeepThoughtUxState, AuctionHouse, AuctionHouseUxState},
        {PeepThoughtUxState, Overview, OverviewUxState},
        {PeepThoughtUxState, Build, BuildUxState},
        {ShopUxState, AuctionHouse, AuctionHouseUxState},
        {ShopUxState, Overview, OverviewUxState},
        {ShopUxState, Build, BuildUxState},
        {WorldMapUxState, Overview, OverviewUxState},
        {WorldMapUxState, Settings, SettingsUxState},
        {MinigameUxState, Overview, OverviewUxState},
        {CityProblemUxState, Overview, OverviewUxState},
        {SettingsUxState, Overview, OverviewUxState},
        {VideoUxState, Overview, OverviewUxState},
        {VideoUxState, WorldMap, WorldMapUxState},
        {FeatureUxState, Overview, OverviewUxState},
        {FeatureUxState, Shop, ShopUxState},
    };
    return transitions;
}

namespace {

using enum UiStateId;
using enum UiStateTrigger;

// The ceremonies end at the HUD by MainHud, whichever screen they came from. A level-up can also
// end at BigCard, but has no row for BuildMenu: one that began in BuildMenuUiState gets back there
// by MainHud and then BuildMenu. PropertyInventoryState has no rows for FeatureUnlock or the promo
// ceremonies, so these need a step to the HUD or the card first.
constexpr UiTransition InOverview[] = {
    {DefaultUiState, MainHud, MainHudUiState},
    {DefaultUiState, BigCard, BigCardUiState},
    {DefaultUiState, Cutscene, CutsceneState},
    {DefaultUiState, BuildMenu, BuildMenuUiState},
    {DefaultUiState, PropertyUnlockCeremony, PropertyUnlockCeremonyState},
    {MainHudUiState, BuildMenu, BuildMenuUiState},
    {MainHudUiState, PropertyInventory, PropertyInventoryState},
    {MainHudUiState, CityLevelUp, CityLevelUpUiState},
    {MainHudUiState, PropertyUnlockCeremony, PropertyUnlockCeremonyState},
    {MainHudUiState, FeatureUnlock, FeatureUnlockCeremonyUiState},
    {MainHudUiState, FeatureLocked, FeatureLockedUiState},
    {MainHudUiState, TimedPromoCeremony, TimedPromoCeremonyUiState},
    {MainHudUiState, CascadePromoCeremony, CascadePromoCeremonyUiState},
    {MainHudUiState, Cutscene, CutsceneState},
    {MainHudUiState, NarrativeOutroCeremony, NarrativeOutroCeremonyUiState},
    {BuildMenuUiState, MainHud, MainHudUiState},
    {BuildMenuUiState, BigCard, BigCardUiState},
    {BuildMenuUiState, CityLevelUp, CityLevelUpUiState},
    {BuildMenuUiState, FeatureUnlock, FeatureUnlockCeremonyUiState},
    {BuildMenuUiState, TimedPromoCeremony, TimedPromoCeremonyUiState},
    {BuildMenuUiState, CascadePromoCeremony, CascadePromoCeremonyUiState},
    {BigCardUiState, BuildMenu, BuildMenuUiState},
    {BigCardUiState, CityLevelUp, CityLevelUpUiState},
    {BigCardUiState, PropertyInventory, PropertyInventoryState},
    {BigCardUiState, FeatureUnlock, FeatureUnlockCeremonyUiState},
    {BigCardUiState, TimedPromoCeremony, TimedPromoCeremonyUiState},
    {BigCardUiState, CascadePromoCeremony, CascadePromoCeremonyUiState},
    {BigCardUiState, MainHud, MainHudUiState},
    {PropertyInventoryState, MainHud, MainHudUiState},
    {PropertyInventoryState, BigCard, BigCardUiState},
    {PropertyInventoryState, CityLevelUp, CityLevelUpUiState},
    {PropertyInventoryState, PropertyUnlockCeremony, PropertyUnlockCeremonyState},
    {CityLevelUpUiState, MainHud, MainHudUiState},
    {CityLevelUpUiState, BigCard, BigCardUiState},
    {FeatureUnlockCeremonyUiState, MainHud, MainHudUiState},
    {TimedPromoCeremonyUiState, MainHud, MainHudUiState},
    {CascadePromoCeremonyUiState, MainHud, MainHudUiState},
    {FeatureLockedUiState, MainHud, MainHudUiState},
    {PropertyUnlockCeremonyState, MainHud, MainHudUiState},
    {CutsceneState, MainHud, MainHudUiState},
    {NarrativeOutroCeremonyUiState, MainHud, MainHudUiState},
    {BuildingSelectionUiState, CityLevelUp, CityLevelUpUiState},
};

// MainHud leads to DefaultUiState here, as this context has no HUD state of its own. Repeating a
// trigger has three meanings: BuildingSelection enters its state anew, so that another building
// can be selected; BigCard goes from the card back to the selection; NeedShortcut goes on to
// BuildingPlacementUiState. CityLevelUpUiState has no row out, so it is left by changing the
// context.
constexpr UiTransition InBuild[] = {
    {DefaultUiState, BuildingSelection, BuildingSelectionUiState},
    {DefaultUiState, BuildingPlacement, BuildingPlacementUiState},
    {DefaultUiState, NeedShortcut, NeedShortcutUiState},
    {BuildingPlacementUiState, BuildingSelection, BuildingSelectionUiState},
    {BuildingPlacementUiState, NeedShortcut, NeedShortcutUiState},
    {NeedShortcutUiState, BuildingSelection, BuildingSelectionUiState},
    {NeedShortcutUiState, BuildingPlacement, BuildingPlacementUiState},
    {NeedShortcutUiState, NeedShortcut, BuildingPlacementUiState},
    {NeedShortcutUiState, MainHud, DefaultUiState},
    {NeedShortcutUiState, CityLevelUp, CityLevelUpUiState},
    {BuildingSelectionUiState, BuildingPlacement, BuildingPlacementUiState},
    {BuildingSelectionUiState, BuildingSelection, BuildingSelectionUiState},
    {BuildingSelectionUiState, NeedShortcut, NeedShortcutUiState},
    {BuildingSelectionUiState, CityLevelUp, CityLevelUpUiState},
    {BuildingSelectionUiState, BigCard, BigCardUiState},
    {BigCardUiState, CityLevelUp, CityLevelUpUiState},
    {BigCardUiState, BigCard, BuildingSelectionUiState},
    {BigCardUiState, MainHud, DefaultUiState},
};

// Either selection can follow itself or the other without passing DefaultUiState. No row leads
// back to DefaultUiState: the selection ends with the context.
constexpr UiTransition InProperty[] = {
    {DefaultUiState, PropertySelection, PropertySelectionUiState},
    {DefaultUiState, UtilitySelection, UtilitySelectionUiState},
    {PropertySelectionUiState, PropertySelection, PropertySelectionUiState},
    {PropertySelectionUiState, UtilitySelection, UtilitySelectionUiState},
    {UtilitySelectionUiState, UtilitySelection, UtilitySelectionUiState},
    {UtilitySelectionUiState, PropertySelection, PropertySelectionUiState},
    {UtilitySelectionUiState, CityProblem, CityProblemUiState},
};

// Settings opened here return to the map by Default, whereas SettingsUxState leads only to the
// overview. FeatureUnlock also has its own target here, PlayerTokenUnlockUiState, not the ceremony
// state it leads to in the overview.
constexpr UiTransition InWorldMap[] = {
    {DefaultUiState, WorldMap, WorldMapUiState},
    {WorldMapUiState, WorldMapLandmark, WorldMapLandmarkUiState},
    {WorldMapUiState, Settings, HubSettingsUiState},
    {WorldMapUiState, FeatureUnlock, PlayerTokenUnlockUiState},
    {WorldMapLandmarkUiState, WorldMap, WorldMapUiState},
    {HubSettingsUiState, Default, WorldMapUiState},
    {PlayerTokenUnlockUiState, WorldMap, WorldMapUiState},
};

constexpr UiTransition InVideo[] = {
    {DefaultUiState, Video, VideoUiState},
    {VideoUiState, Video, DefaultUiState},
};

// Missions both opens and closes the mission screen, and also skips the rest of an intro. The shop
// is a state of this context, since MissionUxState has no row to ShopUxState; Missions leads back
// from it. A level-up ends in DefaultUiState, not in MissionUiState, so the mission screen needs
// Missions again.
constexpr UiTransition InMission[] = {
    {DefaultUiState, NarrativeIntro, NarrativeIntroUiState},
    {DefaultUiState, Missions, MissionUiState},
    {NarrativeIntroUiState, NarrativeIntro, DefaultUiState},
    {NarrativeIntroUiState, Missions, MissionUiState},
    {MissionUiState, Missions, DefaultUiState},
    {MissionUiState, NarrativeOutroCeremony, NarrativeOutroCeremonyUiState},
    {MissionUiState, CityLevelUp, CityLevelUpUiState},
    {MissionUiState, TimedPromoCeremony, TimedPromoCeremonyUiState},
    {MissionUiState, CascadePromoCeremony, CascadePromoCeremonyUiState},
    {MissionUiState, Shop, ShopUiState},
    {NarrativeOutroCeremonyUiState, NarrativeOutroCeremony, MissionUiState},
    {CityLevelUpUiState, MainHud, DefaultUiState},
    {ShopUiState, Missions, MissionUiState},
};

// Repeating MinigameRewardHud or MinigameRewardsHidden stays in the same state instead of closing
// it, so either may be sent twice. The shop is a state here too, and only MinigameBackFromShop
// leaves it.
constexpr UiTransition InMinigame[] = {
    {DefaultUiState, MinigameRewardHud, MinigameUiState},
    {MinigameUiState, MinigameRewardsHidden, MinigameHiddenRewardsState},
    {MinigameUiState, MinigameRewardHud, MinigameUiState},
    {MinigameUiState, Shop, ShopUiState},
    {MinigameHiddenRewardsState, MinigameRewardsHidden, MinigameHiddenRewardsState},
    {MinigameHiddenRewardsState, MinigameRewardHud, MinigameUiState},
    {ShopUiState, MinigameBackFromShop, MinigameUiState},
};

// Both triggers open the same state, but only AuctionHouseCardSelection closes it.
constexpr UiTransition InAuctionHouse[] = {
    {DefaultUiState, AuctionHouseCardSelection, AuctionHouseUiState},
    {DefaultUiState, AuctionHouseBiddingRoom, AuctionHouseUiState},
    {AuctionHouseUiState, AuctionHouseCardSelection, DefaultUiState},
};

// The screens that follow a thought are entered from its dialog and have no row back to it.
constexpr UiTransition InPeepThought[] = {
    {DefaultUiState, PeepThoughtDialog, PeepThoughtUiState},
    {PeepThoughtUiState, CityLevelUp, CityLevelUpUiState},
    {PeepThoughtUiState, NeedShortcut, NeedShortcutUiState},
    {PeepThoughtUiState, AuctionHouseCardSelection, AuctionHouseUiState},
};

constexpr UiTransition InCityProblem[] = {
    {DefaultUiState, CityProblem, CityProblemUiState},
};

constexpr UiTransition InFeature[] = {
    {DefaultUiState, Feature, FeatureUiState},
};

// Copies the rows, so that tables of different lengths and the pairs made by Toggling come back as
// the same type.
std::vector<UiTransition> Listed(std::span<const UiTransition> transitions) {
    return {transitions.begin(), transitions.end()};
}

// A context of one screen, which the same trigger opens and closes.
std::vector<UiTransition> Toggling(UiStateTrigger trigger, UiStateId screen) {
    return {{DefaultUiState, trigger, screen}, {screen, trigger, DefaultUiState}};
}

}  // namespace

// The caller gets its own copy. An empty list means that no trigger changes the screen within that
// context.
std::vector<UiTransition> UiTransitionsOf(UxStateId context) {
    using enum UxStateId;
    // There is no default label, so that compilers can warn about a context without a case; at run
    // time such a value gets the empty list at the end.
    switch (context) {
        case DefaultUxState:
            return {};
        case OverviewUxState:
            return Listed(InOverview);
        case BuildUxState:
            return Listed(InBuild);
        case PropertyUxState:
            return Listed(InProperty);
        case WorldMapUxState:
            return Listed(InWorldMap);
        case VideoUxState:
            return Listed(InVideo);
        case MissionUxState:
            return Listed(InMission);
        case MinigameUxState:
            return Listed(InMinigame);
        case AuctionHouseUxState:
            return Listed(InAuctionHouse);
        case PeepThoughtUxState:
            return Listed(InPeepThought);
        case CityProblemUxState:
            return Listed(InCityProblem);
        case FeatureUxState:
            return Listed(InFeature);
        case ShopUxState:
            // Shop is the UiStateTrigger here, as only UxStateId is opened in this function. The
            // rows are DefaultUiState to ShopUiState and back, both by Shop.
            return Toggling(Shop, ShopUiState);
        case SettingsUxState:
            return Toggling(Settings, SettingsUiState);
    }
    return {};
}

}  // namespace Velmora
