/*
 * Declares the screen that lets the player pick a city on the globe, look at its statistics and
 * travel there. The view keeps what it has been told about cities, objectives and feature gates in
 * its own fields, next to references to the panels it switches between. Messages arrive through
 * the communicator callbacks, and the private methods build cards and open or leave panels from
 * that stored state.
 */
#pragma once

#include "core/time/action_cooldown.h"
#include "messages/city.h"
#include "messages/missions.h"
#include "messages/view_data.h"
#include "messages/world_map.h"
#include "services/audio/audio_service.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

// Forward declarations are enough here because the class holds these types through Ref, shared_ptr
// or a plain pointer.
class AchievementView;
class Button;
class ColorLibraryInstance;
class Condition;
class FeatureUnlockAssetLibraryInstance;
class LocalizedText;
class Template;
class WorldMapCityRavostStatsPanel;
class WorldMapCitySelectionPanel;
class WorldMapCityStatsPanel;

// The screen over the globe, from which the player travels. The globe lives as long as it does.
class WorldMapHudView : public BaseCommunicatorView, public IViewDataReceiver<WorldMapHudViewData> {
public:
    void GoToCity(const UniqueId& city);
    void CloseView();  // not in the hub, where there is no city to return to

    // Just keeps a copy. Nothing is built from it here, so code that reads viewData has to run
    // after this call.
    void SetViewData(const WorldMapHudViewData& data) override { viewData = data; }
    void TransitionIn() override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnCreated() override;
    void OnUpdate() override;

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void Build();
    void BuildCard(const UniqueId& city, const CityMetricsData& metrics);
    void OnCitySelected(const UniqueId& city);
    void OpenAchievements(bool reopensPreviousTab);
    void LeaveAchievements();
    void ReturnToSelection();
    void NoteFeature(const GameEntity& feature);
    void NoteKillSwitch(const std::string& feature, bool isActive);
    void RefreshGates();
    bool IsInHub() const;
    void OpenLandmark(const UniqueId& city);
    std::shared_ptr<GameEntity> FindCityObjective(const UniqueId& city) const;
    // Returns a raw pointer, unlike FindCityObjective, so holding the result does not keep the
    // condition alive.
    const Condition* FindCityUnlockCondition(const UniqueId& city) const;

    std::shared_ptr<Template> globeBlueprint;
    Ref<AchievementView> achievementViewPanel;
    Ref<WorldMapCitySelectionPanel> citySelectionPanel;
    Ref<WorldMapCityStatsPanel> cityStatsPanel;
    Ref<WorldMapCityRavostStatsPanel> ravostStatsPanel;
    Ref<Button> playerProfileButton;  // with the profile widget on it
    Ref<SceneObject> achievementsButton, achievementsNotification;
    Ref<LocalizedText> achievementsCount;
    std::string backgroundMusic, worldMapOpened, enterCity;

    WorldMapHudViewData viewData;
    Ref<SceneObject> globe;
    AudioEventReference backgroundMusicId;
    // Constructed from the view while the view itself is still under construction, before the
    // fields declared below it exist.
    PendingAnswers answers{*this};
    Ref<FeatureUnlockAssetLibraryInstance> logos;
    Ref<ColorLibraryInstance> colors;
    UniqueId currentSession;
    OrderedMap<UniqueId, CityMetricsData> allCityMetrics;
    CityAvailability availability;
    // Null until assigned, and const through this pointer: the view can read the lists but not
    // edit them.
    std::shared_ptr<const MissionLists> cityObjectives;
    bool isBuildDue = false;  // all is answered; the libraries may still be on their way
    // The gates start closed. Achievements have two flags, so a change to one leaves the other as
    // it was.
    bool isPlayerProfileUnlocked = false, isAchievementsUnlocked = false, isAchievementsFeatureActive = false;
    Cooldown profileButtonClickedCooldown{1};
    UniqueId nextCityId;
    bool shouldSendChangeCityMessage = false;
};

}  // namespace Velmora
