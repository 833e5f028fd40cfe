/*
 * Turns the wealth read for the open city into levels, pays their money rewards and reports the
 * results in messages. A new figure is first counted against the table, which may find several
 * levels at once; ContinueLevelUp then plays one of them per call, while the others wait in
 * levelReachedCount. Meanwhile wealth runs ahead with the count, and wealthDisplayed lags behind
 * until the ceremonies have caught up. The table and the saved level have to be set before
 * ProcessNewWealthAtLoading, which ends the loading.
 */
#include "features/citylevels/city_level_service_provider.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "features/citylevels/city_level_app_save.h"
#include "features/citylevels/city_level_service.h"
#include "messages/analytics.h"
#include "messages/ceremonies.h"
#include "messages/city_levels.h"
#include "messages/progression_analytics.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/city/city_modules.h"
#include "simulation/modules/missions/review_popup_level_trigger_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/rewards/rewards_handler.h"

namespace Velmora {

void CityLevelServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    CityLevelService::ReceiveIdentificationFor(*this, action);
}

MessageCommunicator& CityLevelServiceProvider::Communicator() {
    return CityLevelService::Instance()->Communicator();
}

const CityLevelData* CityLevelServiceProvider::GetLevelRow(int ofLevel) const {
    if (ofLevel >= MIN_LEVEL && ofLevel <= LevelCount())
        return &cityLevels[ofLevel - 1]->Require<CityLevelDataModule>().CityLevelData();
    DebugTools::LogError("Error : Cannot find LevelModule for city level : {0}", ofLevel);
    return nullptr;
}

std::uint64_t CityLevelServiceProvider::GetWealthRequiredToReachLevelForLevel(int ofLevel) const {
    // LevelAndWealth asks for level - 1, which is 0 at level 1. That is answered with 0 here,
    // before GetLevelRow could log an error.
    const CityLevelData* row = ofLevel < MIN_LEVEL ? nullptr : GetLevelRow(ofLevel);
    return row ? row->totalWealthRequired : 0;
}

CityLevelAndWealthResponse CityLevelServiceProvider::LevelAndWealth(bool isForCeremonyWidget) const {
    return {.cityId = cityId,
            .level = level,
            .wealth = wealthDisplayed,
            .wealthRequiredToReachNextLevel = GetWealthRequiredToReachLevelForLevel(level),
            .wealthAcquiredForCurrentLevel = GetWealthRequiredToReachLevelForLevel(level - 1),
            .showAnimation = IsLevelUpInProgress() && !isForCeremonyWidget};
}

// --- loading and saving ---

void CityLevelServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    for (const UniqueId& city : {ConstsFilter::AtlanticCity, ConstsFilter::Paris, ConstsFilter::London})
        saves.push_back(NewSave<CityLevelAppSave>(city));
}

void CityLevelServiceProvider::LoadCityLevelData(int savedLevel) {
    // A saved level 12 with a table of 10 plays as 10. The lower bound is applied last, so that an
    // empty table still gives level 1.
    level = std::max(std::min(savedLevel, LevelCount()), MIN_LEVEL);
    // The unclamped level is kept, so that RetrieveSaveData writes 12 back and a shorter table
    // doesn't lower the record.
    levelReachedBefore = savedLevel;
    if (level != savedLevel)
        DebugTools::LogError("Error : Cannot find LevelModule for city level : {0}", savedLevel);
}

void CityLevelServiceProvider::ProcessNewWealthAtLoading(std::uint64_t cityWealth) {
    const std::uint64_t threshold = GetWealthRequiredToReachLevelForLevel(level);
    if (level < LevelCount() && threshold != 0 && cityWealth >= threshold) {
        // Starts at the end of the saved level, as the ceremonies play on from there: saved level
        // 2, thresholds 100, 250 and 500 and a city worth 300 begin at 250 and rise to level 3.
        wealth = wealthDisplayed = threshold;
        ProcessNewWealth(cityWealth, false);
    } else {
        wealth = wealthDisplayed = cityWealth;
    }
    // Set after the level-ups above, since ShowCeremony recognizes a level caught up on at loading
    // by this flag being still false.
    isInitialized = true;
    SendLevelActions();
}

void CityLevelServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before loading has ended the level may be just the default, and saving it would overwrite
    // the record.
    if (!isInitialized) return;
    const auto record = NewSave<CityLevelAppSave>(cityId);
    record->data.level = std::max(level, levelReachedBefore);
    record->data.visit = visit;
    saves.push_back(record);
}

void CityLevelServiceProvider::Clean() {
    cityLevels.clear();
    ceremonies.clear();
    level = levelReachedBefore = MIN_LEVEL;
    levelReachedCount = 0;
    wealth = wealthDisplayed = 0;
    isInitialized = isCityLevelUpProcessing = isWealthFromPropertyImprovement = false;
}

// --- wealth ---

void CityLevelServiceProvider::ProcessNewWealth(std::uint64_t cityWealth, bool isFromProperty) {
    isWealthFromPropertyImprovement = isFromProperty;
    CountLevels(cityWealth);
    if (IsLevelUpInProgress())
        ContinueLevelUp();
    else
        ShowWealth(wealth);
}

void CityLevelServiceProvider::CountLevels(std::uint64_t cityWealth) {
    // From level 1 at 80, with thresholds 100, 250 and 500, a city worth 300 passes 100 and 250
    // and stops below 500: levelReachedCount becomes 2 and wealth 300. Counting starts behind the
    // levels that are pending already, so a second gain doesn't count them twice.
    for (int counted = level + levelReachedCount; counted <= LevelCount(); ++counted) {
        const std::uint64_t next = GetWealthRequiredToReachLevelForLevel(counted);
        if (next == 0) {  // the highest level has no threshold to stop at
            wealth = std::max(wealth, cityWealth);
            return;
        }
        wealth = std::max(wealth, std::min(next, cityWealth));
        if (cityWealth < next) return;
        if (counted < LevelCount()) ++levelReachedCount;
    }
}

void CityLevelServiceProvider::AddPropertyWealth(std::uint64_t cityWealth, std::uint64_t wealthGained) {
    isWealthFromPropertyImprovement = false;
    // The inner min keeps the unsigned difference from wrapping when the city is worth less than
    // what has counted. At wealth 280 in a city of 300, a gift of 30 adds 20. No levels are
    // counted here.
    const std::uint64_t gain = std::min(wealthGained, cityWealth - std::min(wealth, cityWealth));
    wealth += gain;
    ShowWealth(wealthDisplayed + gain);
}

void CityLevelServiceProvider::ShowWealth(std::uint64_t shown) {
    wealthDisplayed = shown;
    Communicator().Broadcast(Synchronous(CityWealthUpdateMessage{
        .wealth = shown,
        .wealthRequiredToReachNextLevel = GetWealthRequiredToReachLevelForLevel(level),
        .wealthAcquiredForCurrentLevel = GetWealthRequiredToReachLevelForLevel(level - 1)}));
}

// --- level-ups ---

void CityLevelServiceProvider::ContinueLevelUp() {
    if (!IsLevelUpInProgress()) return;
    --levelReachedCount;
    ++level;
    isCityLevelUpProcessing = true;
    // In the same save as the wallet, or the rewards would be paid again after a kill.
    MarkAsNeedsSaving();

    const std::uint64_t threshold = GetWealthRequiredToReachLevelForLevel(level - 1);
    Communicator().Broadcast(Synchronous(
        CityLevelUpdateMessage{.level = level,
                               .wealthThreshold = threshold,
                               .wealthRequiredToReachNextLevel = GetWealthRequiredToReachLevelForLevel(level),
                               .wealthBeforeLevelUp = wealthDisplayed}));
    // Changed after the message, whose wealthBeforeLevelUp needs the old figure: on the way from
    // 80 to 300 that is 80 for the first level and 100 for the second.
    wealthDisplayed = threshold;
    ClaimRewardsForLevel();
    ShowCeremony();
    SendLevelUpNotifications();
}

void CityLevelServiceProvider::ClaimRewardsForLevel() const {
    for (const Reward& reward : cityLevels[level - 1]->Require<RewardModule>().Rewards()) {
        // Hidden, until the ceremony has shown them.
        if (RewardKindOf(reward.id).IsMoney())
            RewardsHandler(Communicator()).ClaimReward(reward, UniqueId("RewardForCityLevelUp"), true);
    }
}

void CityLevelServiceProvider::ShowCeremony() {
    const GameEntityPtr& entity = cityLevels[level - 1];
    // The pointer to the module shares ownership of its entity, so the ceremony can outlive a
    // Clean() of the table.
    const auto ceremony = std::make_shared<CityLevelUpCeremony>(
        level, ConstsFilter::CurrentCity,
        std::shared_ptr<RewardModule>(entity, &entity->Require<RewardModule>()),
        !isInitialized || isWealthFromPropertyImprovement);
    ceremonies.push_back(ceremony);
    Communicator().Broadcast(Synchronous(ShowCityLevelUpCeremony{.cityLevelUpCeremony = ceremony}));
}

void CityLevelServiceProvider::CompleteCityLevelUpCeremony(int ofLevel) {
    if (ceremonies.empty()) return;
    auto shown = std::ranges::find(ceremonies, ofLevel, &CityLevelUpCeremony::cityLevel);
    if (shown == ceremonies.end()) shown = ceremonies.begin();
    // Copied before the erase, which removes the list's own pointer. The ceremony is completed
    // last, when the list and wealthDisplayed are up to date for whoever reacts.
    const auto ceremony = *shown;
    ceremonies.erase(shown);
    // The top bar comes back, and shows what goes beyond the new level's beginning.
    if (ceremonies.empty() && !IsLevelUpInProgress()) wealthDisplayed = wealth;
    ceremony->CompleteCeremony();
}

void CityLevelServiceProvider::SetLevel(int newLevel) {
    if (newLevel <= level || newLevel > LevelCount()) return;
    wealth = wealthDisplayed = GetWealthRequiredToReachLevelForLevel(level);
    // Needs the old level, so it comes before the assignment. Level 1 with two pending that jumps
    // to 2 keeps one pending; a jump to 3 or beyond leaves none.
    levelReachedCount = std::max(level + levelReachedCount - newLevel, 0);
    level = newLevel;
    MarkAsNeedsSaving();
    SendLevelUpNotifications();
}

void CityLevelServiceProvider::SendLevelActions() const {
    // Loading sends these two even without a rise, while CityLevelUp goes out for a rise alone.
    GameActionMessage::Broadcast<Tags::Reach, Tags::CityLevel>(Communicator(), {cityId}, level);
    GameActionMessage::Broadcast<Tags::Is, Tags::CityLevel>(Communicator(), {cityId}, level);
}

void CityLevelServiceProvider::SendLevelUpNotifications() const {
    const auto* review = cityLevels.front()->GetModule<ReviewPopupLevelTriggerModule>();
    if (review && review->TriggersAt(level)) Communicator().Broadcast(TriggerUserSatisfactionPopupUnlock{});
    SendLevelActions();
    Communicator().Broadcast(
        CityLevelUp{.cityUniqueId = cityId, .newLevel = level, .newWealthTotal = wealth});
    Communicator().Send(AnalyticsCityLevelReport{.level = level});
    AnalyticsMessage::Send(std::make_shared<AnalyticsCityLevelUp>(level));
}

}  // namespace Velmora
