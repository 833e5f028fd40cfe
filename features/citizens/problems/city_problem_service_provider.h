#pragma once

#include "core/services/service_provider.h"
#include "engine/maths/vector.h"
#include "features/citizens/problems/city_problem_slots.h"
#include "messages/entities.h"
#include "messages/rewards.h"

namespace Velmora {

class CityProblemsAppSave;
class GameActionMessage;
class MessageCommunicator;
class SimulationCity;

// The problems of all cities: it fills slots that fall due, shows those of the open city, and follows one from
// its mini-game to its reward. The view grants the reward.
class CityProblemServiceProvider final : public ServiceProviderBehaviour {
public:
    using CityData = CityProblemSlots;
    static constexpr int NUMBER_OF_GAMES_TO_WIN = 2;  // for the better rewards

    int Priority() const override { return 100; }
    const OrderedMap<UniqueId, CityData>& CityDatas() const { return cityDatas; }
    CityData& GetCityData(const UniqueId& cityId);  // made when it is missing
    bool HasPlayedMinigame() const { return hasPlayedMinigame; }
    void SetHasPlayedMinigame(bool value) { hasPlayedMinigame = value; }
    void SetCanProcessCityProblems(bool value) { canProcessCityProblems = value; }

    // --- loading ---
    bool IsLoaded() const { return isLoaded; }
    void StoreGameEntities(const std::vector<GameEntityPtr>& entities);
    void SetActiveCity(Ref<SimulationCity> city);
    void Load(const CityProblemsAppSave& save);
    void OnLoadingFinished();  // also after a mini-game
    void StorePropertyFocusLocation(const UniqueId& propertyId, const Vector3& position);
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void Clean() override;

    // --- a problem's way ---
    void CreateProblemForPurchasedUtility(const GameActionMessage& action);
    void BeginProblem(const CityProblemPtr& problem);
    void HandleMinigameWon(const UniqueId& minigameId);
    void EndActiveProblem();
    void ClearProblem(const CityProblemModule& problem);

    // --- for others ---
    std::vector<Reward> GetRewards(const CityProblemModule& problem, bool isAlternate) const;
    bool HasPropertyProblem(const UniqueId& propertyId) const;
    bool HasProblemsInActiveCity() const;
    TimeSpan GetHighestProblemCooldown() const;
    void RefreshHudButtonVisibility() const;
    void RefreshDeviceNotification() const;
    void FocusCameraOnActiveCityProblem();

    void OnUpdate() override;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override { Clean(); }
    static MessageCommunicator& Communicator();

    const CityData* FindCity(const UniqueId& cityId) const;
    const CityData* ActiveCity() const;
    void RefreshVisual(const CityData& city, const CityProblemPtr& problem) const;
    void ShowBubble(const CityData& city, const CityProblemPtr& problem) const;
    void SendProblematicPropertiesToCity() const;
    void EndWaitInActiveCity();
    void ResumeSolvedProblem(const CityData& city);
    void TryShowPendingRewardCeremony();
    int CityLevel() const;

    OrderedMap<UniqueId, CityData> cityDatas;
    OrderedMap<UniqueId, GameEntityPtr> scalableRewards;
    Ref<SimulationCity> simulationCity;
    OrderedMap<UniqueId, Vector3> propertyFocusLocations;
    UniqueId lastFocusedProblem;
    bool isPlaceAwaited = false;  // by the camera

    CityProblemPtr currentlyPlayedProblem;
    int gamesWon = 0;
    bool isPendingRewardCeremony = false;
    bool hasPlayedMinigame = false;
    bool hasSavedSlots = false;  // until they are loaded, a save would replace them with fresh ones
    bool isLoaded = false;
    bool canProcessCityProblems = false;
};

}  // namespace Velmora
