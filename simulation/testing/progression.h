#pragma once

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "messages/currency.h"
#include "messages/entities.h"
#include "messages/missions.h"
#include "messages/player.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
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

}  // namespace Velmora::ProgressionTest
