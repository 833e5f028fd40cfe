#pragma once

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "messages/currency.h"
#include "messages/entities.h"
#include "messages/missions.h"
#include "messages/player.h"
#include "messages/rewards.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/player/wallet.h"

// What the tests of unlocks, missions, achievements and city levels share.
namespace Velmora::ProgressionTest {

// As if the player had done it.
template <Tag verb>
void Act(std::string_view goal, double value = 1, std::string_view context = "AC") {
    GameActionMessage::Broadcast<verb>(Bus(), {UniqueId(goal), UniqueId(context)}, value);
}

inline bool IsUnlocked(std::string_view id) {
    const auto* set = ContentAvailabilityService::GetConditionSet(Tags::ContentUnlockable, UniqueId(id));
    return set && set->result.Satisfied();
}

// The ids of the current episode's missions that have a status, each followed by a blank: "M01 M02 ".
inline std::string StoryMissions(PlayedGame& game, MissionStatus status) {
    std::string numbers;
    if (const auto missions = game.Ask(GetNarrativeMissionsRequest{}).missions) {
        for (const GameEntityPtr& mission : (*missions)[status])
            numbers += UniqueId::Filter(Tags::MissionType, mission->ContentId()).RawValue() + " ";
    }
    return numbers;
}

// With what ceremonies still keep hidden.
inline std::uint64_t Money(PlayedGame& game, CurrencyType::Enum type) {
    const IReadOnlyWallet& wallet = game.Ask(PlayerProxyRequest{}).playerProxy->WalletLocked();
    return dynamic_cast<const Wallet&>(wallet).GetRealCurrencyAmount(type);
}

// Meets the objectives of the running mission and claims it.
inline void FinishMission(PlayedGame& game) {
    auto* episode = MissionService::Instance()->CurrentEpisode();
    ASSERT_TRUE(episode && episode->CurrentMission());
    const UniqueId id = episode->CurrentMission()->ContentId();
    episode->DebugMeetObjectives(id);
    game.Step(3);
    game.Send(GrantAvailableReward{.rewardId = id});
    game.Wait(0.4);
}

}  // namespace Velmora::ProgressionTest
