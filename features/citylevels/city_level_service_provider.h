#pragma once

#include <cstdint>
#include <vector>

#include "core/ids/identifiable.h"
#include "core/services/service_provider.h"
#include "messages/entities.h"
#include "simulation/city/level.h"

namespace Velmora {

class CityLevelUpCeremony;
class MessageCommunicator;
struct CityLevelAndWealthResponse;
struct CityLevelData;

// Turns the wealth of the open city into levels. All levels that a gain reaches are counted at once, and then
// played one at a time: the next one follows when the ceremonies of the last are over.
class CityLevelServiceProvider final : public ServiceProviderBehaviour, public IIdentifiable, public ILevel {
public:
    static constexpr int MIN_LEVEL = 1;

    int Priority() const override { return 0; }
    UniqueId GetUniqueId() const override { return cityId; }
    void SetUniqueId(const UniqueId& id) override { cityId = id; }
    int Level() const override { return level; }
    std::uint64_t Wealth() const { return wealth; }  // as far as it counts towards levels
    bool IsInitialized() const { return isInitialized; }
    bool IsLevelUpInProgress() const { return levelReachedCount > 0; }
    bool IsCityLevelUpProcessing() const { return isCityLevelUpProcessing; }
    CityLevelAndWealthResponse LevelAndWealth(bool isForCeremonyWidget) const;

    // --- the table of levels, level 1 first ---
    void SetCityLevels(std::vector<GameEntityPtr> levels) { cityLevels = std::move(levels); }
    const std::vector<GameEntityPtr>& GetAllCityLevels() const { return cityLevels; }
    const CityLevelData* GetLevelRow(int ofLevel) const;  // logs an error when there is none
    // The wealth at which that level is left; 0 for the last one, and below the first.
    std::uint64_t GetWealthRequiredToReachLevelForLevel(int ofLevel) const;

    // --- loading: the saved level, then the city's wealth. Levels that lag behind it are played again. ---
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadCityLevelData(int savedLevel);
    void SetVisit(std::uint32_t number) { visit = number; }
    void ProcessNewWealthAtLoading(std::uint64_t cityWealth);
    void RetrieveSaveData(AppSaveList& saves) override;
    void Clean() override;

    // --- playing ---
    // The ceremony of a level opens at once when a property has brought it; otherwise the top bar counts first.
    void ProcessNewWealth(std::uint64_t cityWealth, bool isFromProperty);
    // For the properties that a level-up gives away while further levels are pending.
    void AddPropertyWealth(std::uint64_t cityWealth, std::uint64_t wealthGained);
    void ContinueLevelUp();
    void CompleteCityLevelUpCeremony(int ofLevel);
    void OnCeremoniesOver() { isCityLevelUpProcessing = false; }
    // Jumps up without rewards or ceremonies.
    void SetLevel(int newLevel);

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override { Clean(); }
    static MessageCommunicator& Communicator();
    int LevelCount() const { return static_cast<int>(cityLevels.size()); }

    void CountLevels(std::uint64_t cityWealth);
    void ShowWealth(std::uint64_t shown);
    void ClaimRewardsForLevel() const;
    void ShowCeremony();
    void SendLevelActions() const;
    void SendLevelUpNotifications() const;

    UniqueId cityId;
    std::vector<GameEntityPtr> cityLevels;
    int level = MIN_LEVEL;
    std::uint32_t visit = 0;             // counts the player's journeys
    int levelReachedBefore = MIN_LEVEL;  // saved, though today's tables may not have it
    int levelReachedCount = 0;           // counted, and not played yet
    std::uint64_t wealth = 0;
    std::uint64_t wealthDisplayed = 0;  // stays at the threshold of the last level until its party is over
    bool isInitialized = false;
    bool isCityLevelUpProcessing = false;
    bool isWealthFromPropertyImprovement = false;
    std::vector<std::shared_ptr<CityLevelUpCeremony>> ceremonies;  // whose views haven't closed yet
};

}  // namespace Velmora
