/*
 * Defines the screens that need more than showing and hiding one view, and builds the state for
 * each id in UiState::Create. The special states mostly change one step of the base class: what
 * they do with incoming data, what they broadcast around Begin and End, or when their view really
 * goes. Triggers reach a state before the transition, also while another state is current, so a
 * state can have its data ready when Begin shows the view. The placement and selection states hand
 * out one shared object for good and update it in place.
 */
#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "messages/view_data.h"
#include "screens/states/selection_view_data.h"
#include "screens/states/ui_state.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

using Trigger = UiStateTrigger;

class MainHudUiState : public UiState {
public:
    using UiState::UiState;
    void Begin() override {
        UiState::Begin();
        // The filter is passed on just when this adds the view; a DooberView that is already open
        // keeps the data it has.
        ShowView(View::DooberView, DooberViewData{DooberFilter::All});
    }
};

// Buildings can't be touched behind it.
class MenuUiState : public UiState {
public:
    using UiState::UiState;
    void Begin() override {
        // Sent before the menu is shown, and the counterpart in End after it is removed, so that
        // the city can't be touched while the menu is up.
        Bus().Broadcast(DisableBuildingInteractions{});
        UiState::Begin();
    }
    void End() override {
        UiState::End();
        Bus().Broadcast(EnableBuildingInteractions{});
    }
};

class BuildMenuUiState : public MenuUiState {
public:
    using MenuUiState::MenuUiState;
    void End() override {
        MenuUiState::End();
        // Comes last, when the menu's view is gone and buildings can be touched again.
        GameActionMessage::Broadcast<Tags::Close>(Bus(), {ConstsFilter::BuildMenu});
    }
};

// For plots and for utilities: an open view shows the next one at once.
class PropertySelectionUiState : public UiState {
public:
    using UiState::UiState;
    void OnTrigger(Trigger trigger, const ViewData& data) override {
        // The base class keeps the data for the next Begin; the update below reaches a view that
        // is open now and would otherwise go on showing the previous plot.
        UiState::OnTrigger(trigger, data);
        if (trigger == screen.dataTrigger && ViewManager::Instance().IsViewActive(screen.view))
            ViewManager::Instance().UpdateData(screen.view, data);
    }
};

class BuildingPlacementUiState : public UiState {
public:
    // The shared object is created by its member initializer, before this body runs. The view data
    // refers to it from then on, and no trigger replaces it, since OnTrigger doesn't call the base
    // class.
    explicit BuildingPlacementUiState(Screen screen) : UiState(std::move(screen)) { viewData = placement; }
    void OnTrigger(Trigger, const ViewData& data) override {
        // This data belongs to the need shortcut's own screen. It is copied while passing by,
        // because the later placement message names just its source and doesn't carry it.
        if (const auto* shortcut = data.As<NeedShortcutViewData>()) lastNeedShortcutViewData = *shortcut;
        if (const auto* enter = data.As<BuildingPlacementEnter>()) {
            const bool isFromShortcut = enter->enterBuildingPlacementSource == BuildUxViewSource::Shortcut;
            // For a source other than Shortcut the data is reset, or cancelling would lead back to
            // a shortcut from an earlier placement.
            placement->needShortcutData = isFromShortcut ? lastNeedShortcutViewData : NeedShortcutViewData{};
            placement->Update(*enter);
        }
    }

private:
    const std::shared_ptr<BuildingPlacementViewData> placement =
        std::make_shared<BuildingPlacementViewData>();
    NeedShortcutViewData lastNeedShortcutViewData;
};

// Selecting another building leaves the view open; it follows its data.
class BuildingSelectionUiState : public UiState {
public:
    explicit BuildingSelectionUiState(Screen screen) : UiState(std::move(screen)) { viewData = selection; }
    void OnTrigger(Trigger, const ViewData& data) override {
        if (const auto* enter = data.As<BuildingSelectionEnter>()) selection->Update(*enter);
    }
    // Skips End, which would close the view. Begin clears the list and ShowView lists the open
    // view again, so it is there once and still gets removed in the end.
    void Restart() override { Begin(); }

private:
    const std::shared_ptr<BuildingSelectionViewData> selection =
        std::make_shared<BuildingSelectionViewData>();
};

// The video stays a moment longer, so that the next screen is ready below it.
class VideoUiState : public UiState {
public:
    static constexpr float VIDEO_VIEW_REMOVAL_DELAY = 0.4f;

    using UiState::UiState;
    void Begin() override {
        // Runs a pending close at once. Otherwise ShowView would find the old video still open and
        // add nothing, and the delayed call would then close it in the middle of the new one.
        removal.Complete(true);
        UiState::Begin();
    }
    void RemoveViews() override {
        const Ref<BaseView> video =
            viewsAdded.empty() ? nullptr : ViewManager::Instance().GetView(screen.view);
        // Without a view to close, because nothing was shown or it hasn't opened yet, the base
        // class removes what is listed without delay.
        if (!video) return UiState::RemoveViews();
        // The end of a context calls RemoveViews again after End; with the list empty, that second
        // call doesn't start another delay.
        viewsAdded.clear();
        // Closes this particular view rather than whatever is open under its id by then.
        removal =
            GetTweens().DelayedCall(video.TryGet(), VIDEO_VIEW_REMOVAL_DELAY, [video] { video->Close(); });
    }

private:
    Tween removal;
};

// Its HUD, and with it the globe, stays below the settings and a landmark's popup.
class WorldMapUiState : public UiState {
public:
    using UiState::UiState;
    void OnTrigger(Trigger trigger, const ViewData& data) override {
        UiState::OnTrigger(trigger, data);
        // Set anew by each trigger, before the transition that it may cause. Settings makes it
        // true and the following End keeps the HUD; the Default that closes the settings makes it
        // false again.
        keepViewInBackgroundOnEnd = trigger == Trigger::Settings || trigger == Trigger::WorldMapLandmark;
    }
    void End() override {
        // When End is skipped, viewsAdded stays filled, and so RemoveViews can still clear the HUD
        // away when the whole context ends.
        if (!keepViewInBackgroundOnEnd) UiState::End();
    }

private:
    bool keepViewInBackgroundOnEnd = false;
};

// Takes a Screen by its type because a braced list can't be forwarded through make_unique.
template <class State = UiState>
std::unique_ptr<UiState> Make(UiState::Screen screen) {
    return std::make_unique<State>(std::move(screen));
}

}  // namespace

std::unique_ptr<UiState> UiState::Create(UiStateId id) {
    using Id = UiStateId;
    switch (id) {
        case Id::DefaultUiState:
        case Id::MinigameHiddenRewardsState:
        case Id::ShopUiState:  // the game store shows its own screens
        case Id::FeatureUiState:
            break;  // made from the feature's screen

        case Id::MainHudUiState:
            return Make<MainHudUiState>(
                {.view = View::CityHudView, .opens = UniqueId::Create<Tags::BottomHud>()});
        case Id::BuildMenuUiState:
            return Make<BuildMenuUiState>({.view = View::BuildMenuView, .opens = ConstsFilter::BuildMenu});
        case Id::PropertyInventoryState:
            return Make<MenuUiState>({View::PropertyInventoryView, Trigger::PropertyInventory});
        case Id::BigCardUiState:
            return Make(
                {.view = View::BigCardView, .dataTrigger = Trigger::BigCard, .opens = ConstsFilter::BigCard});
        case Id::FeatureLockedUiState:
            return Make({View::FeatureLockedView, Trigger::FeatureLocked});

        case Id::BuildingPlacementUiState:
            // No data trigger here or for the building selection, since these states set their
            // view data themselves.
            return Make<BuildingPlacementUiState>({View::BuildingEditView});
        case Id::BuildingSelectionUiState:
            return Make<BuildingSelectionUiState>({View::ExpandableBuildingSelectionView});
        case Id::NeedShortcutUiState:
            return Make({.view = View::NeedShortcutView,
                         .dataTrigger = Trigger::NeedShortcut,
                         .opens = UniqueId::Create<Tags::NeedShortcutMenu>()});
        case Id::PropertySelectionUiState:
            return Make<PropertySelectionUiState>({View::PropertySelectionView, Trigger::PropertySelection});
        case Id::UtilitySelectionUiState:
            return Make<PropertySelectionUiState>({View::UtilitiesSelectionView, Trigger::UtilitySelection});

        case Id::CityLevelUpUiState:
            // The third value is the list of views to hide.
            return Make({View::LevelUpView, Trigger::CityLevelUp, {View::TopBarView}});
        case Id::PropertyUnlockCeremonyState:
            return Make({.view = View::PropertyUnlockCeremonyView, .hides = {View::TopBarView}});
        case Id::FeatureUnlockCeremonyUiState:
            return Make({.view = View::FeatureUnlockCeremonyView, .hides = {View::TopBarView}});
        case Id::PlayerTokenUnlockUiState:
            // The same view as for a feature, but here the top bar stays.
            return Make({View::FeatureUnlockCeremonyView});
        case Id::CutsceneState:
            // End brings them back in reverse: if both were open, DooberView returns first and
            // then TopBarView.
            return Make({.view = View::CutsceneView, .hides = {View::TopBarView, View::DooberView}});
        case Id::TimedPromoCeremonyUiState:
            return Make({View::TimedPromoCeremonyView});
        case Id::CascadePromoCeremonyUiState:
            return Make({.view = View::CascadePromoCeremonyView, .hides = {View::DooberView}});

        case Id::MissionUiState:
            return Make({View::MissionView});
        case Id::NarrativeIntroUiState:
            return Make({View::NarrativeIntroView});
        case Id::NarrativeOutroCeremonyUiState:
            return Make({View::NarrativeOutroCeremonyView});

        case Id::WorldMapUiState:
            return Make<WorldMapUiState>({.view = View::WorldMapHudView,
                                          .dataTrigger = Trigger::WorldMap,
                                          .opens = UniqueId::Create<Tags::WorldMap>()});
        case Id::WorldMapLandmarkUiState:
            return Make({View::OpenWorldMapLandmarkView, Trigger::WorldMapLandmark});
        case Id::SettingsUiState:
        case Id::HubSettingsUiState:
            // Each id gets an object of its own, so the two share the view but not the kept data.
            return Make({View::SettingsView, Trigger::Settings});
        case Id::VideoUiState:
            return Make<VideoUiState>({View::VideoView, Trigger::Video});

        case Id::AuctionHouseUiState:
            return Make({.view = View::AuctionHouseView, .opens = ConstsFilter::AuctionHouseMenu});
        case Id::PeepThoughtUiState:
            return Make({View::PeepThoughtDialogueView, Trigger::PeepThoughtDialog});
        case Id::CityProblemUiState:
            return Make({View::CityProblemView, Trigger::CityProblem});
        case Id::MinigameUiState:
            return Make({View::MinigameRewardHudView, Trigger::MinigameRewardHud});
    }
    // A state without a view: reaching it closes the previous screen and shows nothing in its
    // place.
    return Make({});
}

}  // namespace Velmora
