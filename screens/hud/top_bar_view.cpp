/*
 * Runs the bar of figures and the settings button by turning messages into calls on its widgets.
 * SetupCommunicatorCallback ties each message to its reaction, and OnCreated wires the two clicks
 * and then asks for the feature state, the ceremony queue and the world city. The answers come
 * back through those callbacks, so the city figures stay hidden and the settings stay shut until
 * theirs has arrived. OnUpdate measures on its own the parts gathered by FindParts and leaves
 * their screen areas in counters for callers of Counters().
 */
#include "screens/hud/top_bar_view.h"

#include "core/ids/unique_id.h"
#include "core/ui/canvas_group_extensions.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/ceremonies.h"
#include "messages/city.h"
#include "messages/content_access.h"
#include "messages/entities.h"
#include "messages/need_shortcut.h"
#include "messages/player_action.h"
#include "messages/properties.h"
#include "messages/tutorial_control.h"
#include "messages/world.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/hud/city_level_and_wealth_widget.h"
#include "screens/hud/top_bar_widgets.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/locations/unique_identification_component.h"
#include "world/city/world_city.h"

namespace Velmora {

void TopBarView::Describe(Description& view) {
    using Self = TopBarView;
    view.Add<&Self::mainCanvasGroup, &Self::settingsButton, &Self::settingsSound,
             &Self::cityLevelAndWealthWidget, &Self::currencyHudWidget, &Self::cityMetricsHudWidget,
             &Self::populationCanvasGroup, &Self::wealthCanvasGroup, &Self::uniqueIdComponent>();
}

void TopBarView::SetupCommunicatorCallback() {
    On<WorldCityResponse>([this](const WorldCityResponse& response) {
        // Without a world city the texts keep the hidden state OnCreated gave them, and the
        // metrics widget has no city to read.
        if (!response.worldCity) return;
        cityMetricsHudWidget->InitializeCityMetrics(response.worldCity->LayerBelow());
        cityMetricsHudWidget->ShowTexts();
    });
    On<CityMetricsUpdatedMessage>([this] { cityMetricsHudWidget->TryUpdatingMetrics(); });
    // This catches an unlock during play, while the response below gives the state at the time of
    // the request. Both end in OnFeature, so either may come first or repeat.
    On<UnlockabilitySatisfied>(
        [this](const UnlockabilitySatisfied& message) { OnFeature(*message.gameEntity, true); });
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        for (const auto& feature : response.content)
            OnFeature(*feature, feature->Require<UnlockabilityModule>().Satisfied());
    });
    On<UpdateDisplayedCurrency>([this] { currencyHudWidget->IncrementDisplayedCurrencies(); });
    On<GetCeremonyQueueResponse>([this](const GetCeremonyQueueResponse& response) {
        ceremonyQueue = response.ceremonyQueue;
        currencyHudWidget->SetCeremonyQueue(ceremonyQueue);
    });

    OnAny<BuildingSelectionEnter, BuildingPlacementEnter, PropertyGridSelectionEnter, NeedShortcutViewEnter>(
        [this] { mainCanvasGroup->interactable = false; });
    // The flag is a plain switch and not a count: the last message to arrive decides.
    // OpenCityLevelUpView turns input back on as well, without an exit message.
    OnAny<BuildingSelectionExit, BuildingPlacementExit, PropertyGridSelectionExit, NeedShortcutViewExit,
          OpenCityLevelUpView>([this] { mainCanvasGroup->interactable = true; });

    On<ShowUIComponent>([this](const ShowUIComponent& order) {
        if (IsNamedBy(order.uiComponentID)) ShowCityWidgets(true);
    });
    On<HideUIComponent>([this](const HideUIComponent& order) {
        if (IsNamedBy(order.uiComponentID)) ShowCityWidgets(false);
    });
    On<ShowAllUIComponents>([this] { ShowCityWidgets(true); });
}

void TopBarView::OnCreated() {
    cityLevelAndWealthWidget->onClick = [this] {
        // A full bar promises the party, which waits until the player is back in the city.
        if (CeremonyQueueServiceProvider::IsToCome(CeremonyType::PlayerLevelUp))
            return Send(MainHudViewEnter{});
        // The interaction is reported only on this path; the early return above leaves it out.
        Send(PropertyInventoryViewEnter{});
        AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::CityLevelMenuOpened);
    };
    settingsButton->clicked.Add(this, &TopBarView::OpenSettings);
    FindParts();
    // Hidden before the world city is requested, because the answer shows the texts again. Hiding
    // them after the request could undo an answer that came at once.
    cityMetricsHudWidget->HideTexts();
    // Must be set before the request below, since OnFeature compares each entity it gets with this
    // id.
    cityMetricsFeatureId = UniqueId::Create<Tags::Feature, Tags::CityMetrics>();
    Send(RequestEntities({cityMetricsFeatureId}, TagMatchResultType::MatchExact));
    Send(GetCeremonyQueueRequest{});
    Send(MainWorldCityRequest{});
}

// Collects the parts once, from OnCreated. A purse added to the currency widget later would not be
// measured unless this ran again; the assignment starts the list afresh, so running it again
// leaves no duplicates.
void TopBarView::FindParts() {
    parts = {&cityLevelAndWealthWidget->Object(), &settingsButton->Object(), &populationCanvasGroup->Object(),
             &wealthCanvasGroup->Object()};
    for (const Ref<SceneObject>& purse : currencyHudWidget->Object().Children()) {
        parts.push_back(purse);
        if (const auto more = purse->Find("GetMore")) parts.push_back(more);  // hangs out below it
    }
}

// Rebuilds the areas at each update, so a part that moves, fades or is switched off is right again
// one update later. A part counts only if it is active and its opacity is above 0: an active purse
// at opacity 0 gives no area. Indices in counters therefore don't match those in parts.
void TopBarView::OnUpdate() {
    counters.clear();
    for (const Ref<SceneObject>& part : parts) {
        if (part->IsActive() && CanvasGroup::OpacityAt(*part) > 0)
            counters.push_back(part->GetRect()->ScreenArea());
    }
}

// Unlock messages can concern other entities too, so anything but an exact match with the city
// metrics feature is ignored. Population and wealth share that one feature and change together.
void TopBarView::OnFeature(const GameEntity& feature, bool isUnlocked) {
    if (!cityMetricsFeatureId.Match(feature.ContentId()).MatchExactly()) return;
    CanvasGroupExtensions::SetState(*populationCanvasGroup, isUnlocked);
    CanvasGroupExtensions::SetState(*wealthCanvasGroup, isUnlocked);
}

void TopBarView::OpenSettings() {
    // An empty queue means the response hasn't come yet. Until then, and while a ceremony occupies
    // the queue, a press does nothing, without sound or analytics.
    if (!ceremonyQueue || ceremonyQueue->IsOccupied()) return;
    Broadcast(OpenSettingsView{});
    AudioService::Post(settingsSound);
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::SettingsButtonPressed);
}

// Switches the level gauge and the city metrics only; the settings button and the currencies are
// not touched. A gauge switched off also drops out of counters at the next update.
void TopBarView::ShowCityWidgets(bool show) {
    cityLevelAndWealthWidget->Object().SetActive(show);
    cityMetricsHudWidget->Object().SetActive(show);
}

bool TopBarView::IsNamedBy(const UniqueId& id) const {
    return id.Is(uniqueIdComponent->GetUniqueID());
}

}  // namespace Velmora
