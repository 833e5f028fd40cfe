/*
 * Turns the need objectives of running missions into hints on buildings, and sends these together
 * with the list of properties they touch. Messages drive it: once loading has finished the service
 * asks for the city, hands it to its provider and asks for the missions, and later changes to
 * buildings or missions ask for them again. The answer arrives in OnMissions, where the provider
 * builds the whole list from nothing, so no hints carry over from one round to the next.
 */
#include "world/hints/mission_hint_service.h"

#include <unordered_set>

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "messages/cards.h"
#include "messages/world.h"
#include "simulation/city/simulation_building.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/missions/mission_modules.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

// A needed amount of zero or less gives a fill of 0 instead of a division by zero. The share isn't
// clamped: 60 of 50 gives 1.2.
MissionNeedHint Filled(MissionNeedHint hint, double value, double needed) {
    hint.needFillAmount = needed > 0 ? static_cast<float>(value / needed) : 0;
    return hint;
}

// Takes out the hints for this need on whichever building they are, including those that an
// earlier objective put into the shared list.
void ClearMissionNeedHintsSelectively(std::vector<MissionNeedHint>& hints, const UniqueId& needId) {
    std::erase_if(hints, [&](const MissionNeedHint& hint) { return hint.needId == needId; });
}

}  // namespace

std::vector<MissionNeedHint> MissionHintServiceProvider::FindHints(const MissionLists& missions) const {
    std::vector<MissionNeedHint> hints;
    std::unordered_set<UniqueId> goals;  // the first objective of each counts
    for (const GameEntityPtr& mission : missions[MissionStatus::InProgress]) {
        for (const MissionObjective* objective : mission->Require<MissionObjectiveModule>().Objectives()) {
            if (objective->result.IsMet()) continue;  // the player may have paid to skip it
            const bool isSupply = objective->TargetVerb() == ConstsFilter::SupplyNeeds;
            const bool isExchange = objective->TargetVerb() == UniqueId::Create<Tags::NeedExchange>();
            // Both verbs share one set, so a supply and an exchange objective with the same target
            // goal count as one, and the first wins. The insert stands last so that an objective
            // with another verb doesn't use up a goal.
            if (!(isSupply || isExchange) || !goals.insert(objective->TargetGoal()).second) continue;
            isSupply ? ScanForSupplyNeeds(*objective, hints) : ScanForNeedExchange(*objective, hints);
        }
    }
    return hints;
}

auto MissionHintServiceProvider::FindConsumers(const UniqueId& needId, double needed) const
    -> std::vector<ConsumedNeed> {
    std::vector<ConsumedNeed> found;
    for (const auto& [propertyId, property] : city->GetPropertiesDictionary()) {
        for (const auto& building : property->Buildings()) {
            const Ref<SimulationBuilding> simulated = building ? building->LayerBelow() : nullptr;
            if (!simulated || simulated->BuildingNeedUsage() != NeedUsage::Consume) continue;
            for (const SimulationNeed& need : simulated->Needs()) {
                // Compares the capacity and not the current amount: with 50 needed, a building
                // that holds at most 40 is left out, while an empty one that can hold 50 is found.
                if (need.GetUniqueId() != needId || need.NeedTotalMaxValue() < needed) continue;
                found.push_back({{city->GetUniqueId(), propertyId, building->GetUniqueId(), needId},
                                 static_cast<double>(need.NeedCurrentValue())});
            }
        }
    }
    return found;
}

// One building that has enough is all that it takes.
void MissionHintServiceProvider::ScanForNeedExchange(const MissionObjective& objective,
                                                     std::vector<MissionNeedHint>& hints) const {
    const UniqueId buildings = objective.TargetContext();
    for (const auto& [hint, value] : FindConsumers(objective.TargetGoal(), objective.TargetValue())) {
        // An empty context lets every building that was found count.
        if (!buildings.IsEmpty() && !hint.buildingId.Is(buildings)) continue;
        // Ends the scan as well. With 10 needed and values of 4, 12 and 3, the hint for 4 is
        // added, 12 clears it, and 3 isn't looked at.
        if (value >= objective.TargetValue()) return ClearMissionNeedHintsSelectively(hints, hint.needId);
        hints.push_back(Filled(hint, value, objective.TargetValue()));
    }
}

void MissionHintServiceProvider::ScanForSupplyNeeds(const MissionObjective& objective,
                                                    std::vector<MissionNeedHint>& hints) const {
    // The entries at index 1 are the need and the amount per building. The target goal is matched
    // with the building, and the first value is the number of buildings.
    const UniqueId needId = EntryOrDefault(objective.TargetGoals(), 1);
    const double needed = EntryOrDefault(objective.TargetValues(), 1);
    int satisfied = 0;
    for (const auto& [hint, value] : FindConsumers(needId, needed)) {
        if (objective.TargetGoal().Match(hint.buildingId) != TagMatchResultType::MatchFull) continue;
        satisfied += value >= needed;
        hints.push_back(Filled(hint, value, needed));
    }
    // With target values 2 and 50, amounts of 60 and 20 satisfy one building, and both keep their
    // hints, the full one too. Once the second reaches 50, all hints for the need go.
    if (satisfied >= objective.TargetValues().First()) ClearMissionNeedHintsSelectively(hints, needId);
}

void MissionHintService::SetupCommunicatorCallback() {
    On<GameLoadingFinishedNotice>([this] { Send(MainWorldCityRequest{}); });
    On<WorldCityResponse>([this](const WorldCityResponse& response) {
        // The city has to be set before the missions are asked for, because OnMissions drops an
        // answer while the provider has none.
        if (auto* provider = GetFirstValidProvider()) provider->SetCity(response.worldCity);
        RequestMissions();
    });
    On<GameActionMessage>([this](const GameActionMessage& action) {
        const bool isProgress = action.Verb().Is(Tags::Complete) || action.Verb().Is(Tags::ObjectiveComplete);
        if (isProgress && action.Goal().Is(Tags::Mission)) RequestMissions();
    });
    OnAny<BuildingWasRegistered, BuildingWasUnregistered, UpgradeCompleted, NewMissionsActivated>(
        &MissionHintService::RequestMissions);
    On(&MissionHintService::OnMissions);
}

void MissionHintService::RequestMissions() {
    Send(GetNarrativeMissionsRequest{});
}

void MissionHintService::OnMissions(const GetMissionsResponse& response) {
    const auto* provider = GetFirstValidProvider();
    if (!provider || !provider->HasCity() || !response.missions) return;
    RefreshMissionHints hints{.missionNeedHints = provider->FindHints(*response.missions)};
    RefreshPeepThoughtsBlockedByHints blocked;
    for (const MissionNeedHint& hint : hints.missionNeedHints) {
        // Several hinted buildings can stand on one property, which goes on the list once.
        if (std::ranges::count(blocked.blockedProperties, hint.propertyId) == 0)
            blocked.blockedProperties.push_back(hint.propertyId);
    }
    // Both messages go out even when they are empty. Otherwise nothing here would tell a receiver
    // that the last hint is gone.
    Send(std::move(hints));
    Send(std::move(blocked));
}

}  // namespace Velmora
