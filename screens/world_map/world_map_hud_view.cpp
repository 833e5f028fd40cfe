/*
 * Drives the world map: it gathers the state of the cities, builds the panels from it and leads
 * the player on to a city, a landmark or the achievements. TransitionIn sends the requests and
 * starts loading two libraries; once the counted answers are in, OnUpdate waits for the libraries
 * and calls Build. Afterwards taps switch between panels or reach GoToCity, which only notes the
 * destination for OnUpdate to broadcast. Feature unlocks and kill switches arrive separately, and
 * both end in RefreshGates.
 */
#include "screens/world_map/world_map_hud_view.h"

#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "messages/achievements.h"
#include "messages/backend.h"
#include "messages/content_access.h"
#include "messages/game_session.h"
#include "messages/input_blocking.h"
#include "messages/story_analytics.h"
#include "screens/achievements/achievement_view.h"
#include "screens/world_map/city_selection_panel.h"
#include "screens/world_map/city_stats_panels.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/globe/city_status.h"
#include "world/globe/world_map.h"

namespace Velmora {

void WorldMapHudView::Describe(Description& view) {
    using Self = WorldMapHudView;
    view.Add<&Self::globeBlueprint, &Self::citySelectionPanel, &Self::cityStatsPanel, &Self::ravostStatsPanel,
             &Self::playerProfileButton, &Self::achievementViewPanel, &Self::achievementsButton,
             &Self::achievementsNotification, &Self::achievementsCount, &Self::backgroundMusic,
             &Self::worldMapOpened, &Self::enterCity>();
}

void WorldMapHudView::SetupCommunicatorCallback() {
    On<UnlockabilitySatisfied>([this](const UnlockabilitySatisfied& unlocked) {
        if (unlocked.gameEntity) NoteFeature(*unlocked.gameEntity);
    });
    On<TapLandmark>([this](const TapLandmark& tap) { OpenLandmark(tap.landmarkId); });
    On<UpdateAchievementsNotification>([this](const UpdateAchievementsNotification& update) {
        achievementsNotification->SetActive(update.achievementsToClaim > 0);
        achievementsCount->SetNumber(update.achievementsToClaim);
    });
    On<FeatureAvailabilityResponse>([this](const FeatureAvailabilityResponse& response) {
        NoteKillSwitch(response.featureName, response.isAvailable);
    });
    // An override during play takes the same path as the answer to the request in TransitionIn, so
    // the later of the two counts.
    On<OverrideFeatureKillSwitch>([this](const OverrideFeatureKillSwitch& change) {
        NoteKillSwitch(change.killSwitch.feature, change.killSwitch.active);
    });
}

void WorldMapHudView::OnCreated() {
    // The globe is an object of its own beside the view, which is why DestroyView has to destroy
    // it.
    globe = &globeBlueprint->Instantiate();
    achievementViewPanel->SetOnBackButtonClickedCallback([this] { LeaveAchievements(); });
    citySelectionPanel->onBack = [this] { CloseView(); };
    citySelectionPanel->achievementViewClicked = [this] { OpenAchievements(false); };
    citySelectionPanel->ravostStatsClicked = [this] {
        citySelectionPanel->Hide();
        ravostStatsPanel->Show();
    };
    cityStatsPanel->onBack = ravostStatsPanel->onBack = [this] { ReturnToSelection(); };
    cityStatsPanel->onChangeCity = [this](const UniqueId& city) {
        // The player is already in this city, so closing the map is enough.
        if (city == currentSession) return CloseView();
        AudioService::Post(enterCity);
        GoToCity(city);
    };
    playerProfileButton->clicked.Add(this, [this] {
        // Keeps quick repeated taps from adding the view more than once.
        if (!profileButtonClickedCooldown.IsActionAllowed()) return;
        profileButtonClickedCooldown.ReactivateCooldown();
        ViewManager::Instance().AddView(View::TokenHubView);
    });
    // Brings the buttons in line with the flags before the first message arrives.
    RefreshGates();
    backgroundMusicId = AudioService::Post(backgroundMusic);
    AudioService::Post(worldMapOpened);
}

void WorldMapHudView::TransitionIn() {
    // The logos also serve as the mark that this has run. A second run would build again and so
    // add each city once more to the list and its sums.
    if (logos) return;  // it has stayed below the settings
    if (!viewData.cityTargeted.IsEmpty()) globe->Get<WorldMap>()->PointAt(viewData.cityTargeted);
    answers.Ask(GetSessionGameDataRequest{},
                [this](const auto& answer) { currentSession = UniqueId(answer.sessionId); });
    answers.Ask(CityStatus::RequestTravelEntities(), [this](const GameEntityByIdResponse& cities) {
        // Kept for the cards and also broadcast, because the banner waits for it.
        availability = CityStatus::ReadAvailability(cities);
        Broadcast(DispatchCityAvailabilityStatus{.cityAvailabilityStatusDict = availability});
    });
    answers.Ask(GetAllCityMetricsRequest{},
                [this](const auto& answer) { allCityMetrics = answer.cityMetricsData; });
    answers.Ask(GetMissionsRequest{.contentId = ConstsFilter::CityObjective},
                [this](const auto& answer) { cityObjectives = answer.missions; });
    // This one may stay unanswered.
    Send(FeatureAvailabilityRequest{.featureName = ConstsFilter::Achievements.RawValue()});
    answers.Ask(RequestEntities({ConstsFilter::PlayerProfileFeature, ConstsFilter::AchievementsFeature},
                                TagMatchResultType::MatchExact),
                [this](const GameEntityByIdResponse& features) {
                    for (const GameEntityPtr& feature : features.content) {
                        // Covers the features that are unlocked already; those that follow while
                        // the map is open come through UnlockabilitySatisfied.
                        if (feature->Require<UnlockabilityModule>().Satisfied()) NoteFeature(*feature);
                    }
                });
    // Just sets a flag, as the libraries may still be loading when the last answer comes.
    answers.WhenAllAnswered([this] { isBuildDue = true; });

    // One instance serves the view and both panels. The panels use it without a check, so it has
    // to be assigned before Build fills them.
    logos = cityStatsPanel->logos = ravostStatsPanel->logos =
        &Object().Add<FeatureUnlockAssetLibraryInstance>();
    logos->SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::City));
    colors = &Object().Add<ColorLibraryInstance>();
    colors->SetUniqueId(UniqueId(ColorLibraryConsts::City));
}

void WorldMapHudView::DestroyView() {
    AudioService::Stop(backgroundMusicId);
    if (globe) globe->Destroy();
}

void WorldMapHudView::OnUpdate() {
    // The flag comes first in the test: until TransitionIn has run there are no libraries to ask.
    if (isBuildDue && logos->IsLibraryAvailable() && colors->IsLibraryAvailable()) Build();
    // The flag is cleared as it is read, so the change of session is broadcast once for a journey.
    if (std::exchange(shouldSendChangeCityMessage, false)) {
        Broadcast(ChangeGameSession{.newSessionId = nextCityId.RawValue()});
        AchievementView::TryAddCityToVisitedList(nextCityId);
    }
}

void WorldMapHudView::Build() {
    // Cleared first, so that the next update doesn't build the rows a second time.
    isBuildDue = false;
    citySelectionPanel->FadeIn();
    // CloseView does nothing in the hub, so the button for it isn't offered there.
    citySelectionPanel->DisplayCloseButton(!IsInHub());
    // Must come before the loop, because it locks the cards that BuildCard then unlocks.
    citySelectionPanel->SetOnCitySelectedCallback([this](const UniqueId& city) { OnCitySelected(city); });
    for (const auto& [city, metrics] : allCityMetrics) {
        BuildCard(city, metrics);
        // The list goes by the objective: a city with one in progress counts as locked there,
        // whereas its card goes by availability.
        ravostStatsPanel->AddStatEntry(city, metrics, FindCityObjective(city) != nullptr);
    }
    ravostStatsPanel->ReorderStatEntries();
    AchievementView::TryAddCityToVisitedList(currentSession);
    // Comes last, since it hides the selection panel that was faded in above.
    if (viewData.reopenPreviousAchievementsTab) OpenAchievements(true);
}

void WorldMapHudView::BuildCard(const UniqueId& city, const CityMetricsData& metrics) {
    const std::optional<bool> isAvailable = CityStatus::IsAvailable(availability, city);
    // Availability can be yes, no or unknown, and when unknown, wealth decides: a city with 500 is
    // opened, while one with 0 enters neither branch and stays locked without a condition, as
    // Initialize left it. The current city is opened in any case.
    if (isAvailable.value_or(metrics.wealth > 0) || city.Match(currentSession).MatchExactly()) {
        // A city without wealth is marked as new. The count has to follow, so that full
        // properties, if there are some, replace that mark with their number.
        citySelectionPanel->UnlockCity(city, metrics.wealth == 0);
        citySelectionPanel->SetNotification(city, CityStatus::CountFullProperties(metrics));
    } else if (isAvailable.has_value()) {
        citySelectionPanel->LockCity(city);
        if (const Condition* condition = FindCityUnlockCondition(city))
            citySelectionPanel->ConfigureCityUnlockMessage(city, *condition);
    }
}

void WorldMapHudView::OnCitySelected(const UniqueId& city) {
    // Cities without metrics have nothing to show, and the lookup below relies on the entry being
    // there.
    if (!allCityMetrics.contains(city)) return;
    const CityMetricsData& metrics = allCityMetrics.at(city);
    // Unknown counts as available here, so only a definite no leads to the locked form of the
    // panel.
    const bool isAvailable = CityStatus::IsAvailable(availability, city).value_or(true);
    // Loading the city that the player is in would gain nothing.
    if (isAvailable && metrics.wealth == 0) return city == currentSession ? CloseView() : GoToCity(city);

    citySelectionPanel->Hide();
    // The order is fixed: the panel is shown, then filled, which also unlocks it, and only then
    // given its condition and its lock.
    cityStatsPanel->Show();
    cityStatsPanel->ConfigureCityStatsPanel(city, metrics, colors->GetLibraryElement(city));
    if (isAvailable) return;
    if (const Condition* condition = FindCityUnlockCondition(city))
        cityStatsPanel->ConfigureCityUnlockConditions(*condition);
    cityStatsPanel->SetAsLocked();
}

void WorldMapHudView::OpenLandmark(const UniqueId& city) {
    // A landmark stays closed when its city has no metrics, when a journey has already begun, or
    // when the achievements cover the map.
    if (!allCityMetrics.contains(city) || !nextCityId.IsEmpty() || achievementViewPanel->IsActiveAndEnabled())
        return;
    const auto landmark = std::make_shared<WorldMapLandmarkData>();
    landmark->cityId = city;
    landmark->missionEntity = FindCityObjective(city);
    landmark->isCityAvailable = CityStatus::IsAvailable(availability, city).value_or(true);
    landmark->currentSessionId = currentSession;
    // The popup gets a copy of the figures, so it doesn't depend on the table of this view.
    landmark->cityMetrics = std::make_shared<CityMetricsData>(allCityMetrics.at(city));
    // Without its objective the popup would offer the journey to a locked city.
    if (!landmark->isCityAvailable && !landmark->missionEntity) return;
    // Closes an open stats panel first, so that the selection is what remains beneath the popup.
    ReturnToSelection();
    Send(OpenWorldMapLandmarkViewEnter{.worldMapLandmarkData = landmark});
}

// Gives the first objective in progress whose id matches the city's in part; an exact match isn't
// required here. Null means that the missions haven't been answered yet or that none fits.
GameEntityPtr WorldMapHudView::FindCityObjective(const UniqueId& city) const {
    if (!cityObjectives) return nullptr;
    for (const GameEntityPtr& objective : (*cityObjectives)[MissionStatus::InProgress]) {
        if (city.Match(objective->ContentId()).MatchPartially()) return objective;
    }
    return nullptr;
}

// The condition returned isn't the caller's to own; callers show it at once and don't keep it. On
// null they leave the condition out but still show the city as locked.
const Condition* WorldMapHudView::FindCityUnlockCondition(const UniqueId& city) const {
    if (const GameEntityPtr objective = FindCityObjective(city)) {
        const auto& conditions = objective->Require<MissionObjectiveModule>().Objectives();
        // Of several conditions the first alone is shown, as the card and the panel each have room
        // for one text.
        if (!conditions.empty()) return conditions.front();
        DebugTools::LogError(
            "cityId({0}) found in FindCityUnlockCondition. But the condition result is null for this entity "
            "{1}",
            city, objective->ContentId());
        return nullptr;
    }
    DebugTools::LogError("cityId({0}) not found in FindCityUnlockCondition. cityObjectives.Count = {1}", city,
                         MissionLists::Statuses.size());
    return nullptr;
}

void WorldMapHudView::GoToCity(const UniqueId& city) {
    // A destination that is set means a journey is under way, so a second tap can't change it or
    // send the analytics again. OpenLandmark goes by the same sign.
    if (!nextCityId.IsEmpty()) return;
    AnalyticsMessage::Send(std::make_shared<AnalyticsCityTravel>(city.RawValue()));
    ScheduleUiInputPause::Schedule();
    nextCityId = city;
    // The broadcast is left to OnUpdate, so it doesn't happen in the middle of handling the tap.
    shouldSendChangeCityMessage = true;
}

bool WorldMapHudView::IsInHub() const {
    return currentSession.Is(Tags::Hub);
}

void WorldMapHudView::CloseView() {
    // The hub has no city behind the map to go back to, so the request is dropped.
    if (!IsInHub()) Send(WorldMapViewExit{});
}

void WorldMapHudView::OpenAchievements(bool reopensPreviousTab) {
    // A visit by button starts on the global tab; when reopening, the tab chosen before is left
    // alone.
    if (!reopensPreviousTab) AchievementView::SetInitialTab(AchievementView::GLOBAL_CONTENT_INDEX);
    citySelectionPanel->Hide();
    achievementViewPanel->Object().SetActive(true);
}

// Who came from a celebration in the city hasn't asked for the map.
void WorldMapHudView::LeaveAchievements() {
    // In the hub CloseView would do nothing and leave the player in the achievements, so the
    // selection is shown instead.
    viewData.reopenPreviousAchievementsTab && !IsInHub() ? CloseView() : ReturnToSelection();
}

// Hides all the other panels without asking which is open, so it can be called from each of them.
void WorldMapHudView::ReturnToSelection() {
    achievementViewPanel->Object().SetActive(false);
    cityStatsPanel->Hide();
    ravostStatsPanel->Hide();
    citySelectionPanel->Show();
}

void WorldMapHudView::NoteFeature(const GameEntity& feature) {
    // A flag once set stays set: a message about another feature adds false and changes nothing.
    isPlayerProfileUnlocked |= ConstsFilter::PlayerProfileFeature.Match(feature.ContentId()).MatchExactly();
    isAchievementsUnlocked |= ConstsFilter::AchievementsFeature.Match(feature.ContentId()).MatchExactly();
    RefreshGates();
}

void WorldMapHudView::NoteKillSwitch(const std::string& feature, bool isActive) {
    // Switches of other features leave the flag as it is; the refresh is then without effect.
    if (feature == ConstsFilter::Achievements.RawValue()) isAchievementsFeatureActive = isActive;
    RefreshGates();
}

void WorldMapHudView::RefreshGates() {
    playerProfileButton->Object().SetActive(isPlayerProfileUnlocked);
    // Achievements need both the unlock and the switch: a player who has unlocked them still sees
    // no button while the feature is turned off.
    achievementsButton->SetActive(isAchievementsUnlocked && isAchievementsFeatureActive);
}

void WorldMapHudView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button mustn't change panels under it, so it just asks about
    // closing the app.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Goes back one level at a time: the achievements handle the button themselves, a stats panel
    // gives way to the selection, and from the selection the map closes.
    if (achievementViewPanel->IsActiveAndEnabled())
        achievementViewPanel->OnAndroidBackButtonPressed();
    else if (cityStatsPanel->IsVisible() || ravostStatsPanel->IsVisible())
        ReturnToSelection();
    else
        CloseView();
}

}  // namespace Velmora
