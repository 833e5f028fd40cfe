/*
 * Draws a week of rewards from the reward entities and pays them out one by one. The entities must
 * be set first, then the card packs that CardPackIds names, because a draw skips packs that cannot
 * be found. GenerateRewardSelection fills the shared progress with ids and amounts, and
 * ClaimReward grants one and moves the day on. When the seventh is claimed the week is emptied,
 * which is the sign for the owner to draw again.
 */
#include "features/board/start_square/orvane_reward_handler.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/unique_id.h"
#include "core/messaging/message_service.h"
#include "features/board/start_square/orvane_reward_module.h"
#include "messages/analytics_events.h"
#include "messages/local_notifications.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

CurrencyType::Enum CurrencyOfDailyReward(const UniqueId& rewardId) {
    const RewardKind& kind = RewardKindOf(rewardId);
    return kind.IsMoney() ? kind.currency : CurrencyType::Nothing;
}

std::string PictureOfDailyReward(const UniqueId& rewardId) {
    const RewardKind& kind = RewardKindOf(rewardId);
    return (kind.IsMoney() ? kind : RewardKindOf(RewardType::CardPack)).LargePicture();
}

bool IsCardPack(const UniqueId& rewardId) {
    return rewardId.Is(Tags::Pack);
}

// Gathers packs from both columns of the candidate rows, across the whole week. The set drops
// duplicates, so a pack offered on several days is requested once.
std::vector<UniqueId> OrvaneRewardHandler::CardPackIds() const {
    OrderedSet<UniqueId> packs;
    for (const auto* module : ModulesOf<OrvaneRewardModuleV2>("")) {
        for (const auto& row : module->Candidates()) {
            for (const UniqueId& id : {row->RewardUniqueIdT(), row->AlternateRewardUniqueIdT()})
                if (IsCardPack(id)) packs.insert(id);
        }
    }
    return {packs.begin(), packs.end()};
}

GameEntityPtr OrvaneRewardHandler::FindCardPack(const UniqueId& id) const {
    const auto pack = std::ranges::find(cardPacks, id, &GameEntity::ContentId);
    return pack == cardPacks.end() ? nullptr : *pack;
}

// Finds modules by a piece of the entity's name: "Day3" selects the entities of that day, and the
// empty string is found in any name, so it selects all days.
template <class TModule>
std::vector<TModule*> OrvaneRewardHandler::ModulesOf(const std::string& day) const {
    std::vector<TModule*> modules;
    for (const GameEntityPtr& entity : rewardEntities) {
        auto* module = entity->GetModule<TModule>();
        if (module && entity->ContentId().Name().find(day) != std::string::npos) modules.push_back(module);
    }
    return modules;
}

bool OrvaneRewardHandler::HasWholeWeek() const {
    return std::ranges::all_of(DAY_NAMES,
                               [this](const char* day) { return progress.generatedRewards.contains(day); });
}

// Clears first, so no day of an old week survives. If a draw throws, that day stays absent and
// HasWholeWeek keeps returning false.
void OrvaneRewardHandler::GenerateRewardSelection(int cityLevel) {
    progress.generatedRewards.clear();
    for (int index = 0; index < std::ssize(DAY_NAMES); ++index)
        progress.generatedRewards[DAY_NAMES[index]] = DrawDay(index, cityLevel);
}

OrvaneReward OrvaneRewardHandler::DrawDay(int index, int cityLevel) const {
    const std::string day = DAY_NAMES[index];
    const auto candidates = ModulesOf<OrvaneRewardModuleV2>(day);
    if (candidates.empty()) throw StateError("Could not find OrvaneReward for " + day);
    const auto [single, alternate] =
        candidates.front()->GetDailyReward([this](const UniqueId& id) { return Exists(id); });
    // None of this day's rows can be given, so the previous day's are used, amounts included: Day3
    // falls back to Day2, and then to Day1. Day1 has nothing before it.
    if (single.IsEmpty() && index > 0) return DrawDay(index - 1, cityLevel);
    // Packs come one at a time and need no scaling by city level.
    if (IsCardPack(single)) return {{single, 1}, {alternate, 1}};

    const auto scalables = ModulesOf<ScalableRewardModule>(day);
    if (scalables.empty()) throw StateError("Could not find any ScalableRewardModule data for " + day);
    // Takes the amount from the first module whose content id matches exactly. An empty id matches
    // none and ends in the throw.
    const auto generate = [&](const UniqueId& id) {
        for (auto* module : scalables) {
            if (!id.IsEmpty() && id.Match(module->Owner().ContentId()).MatchExactly())
                return module->GenerateRewards(cityLevel).at(0);
        }
        throw StateError(Format("Could not find Reward for {0}", id));
    };
    return {generate(single), generate(alternate)};
}

// Grant must run before the index moves, because its analytics report the day being claimed. From
// index 5 the day goes to 6 and the method returns; from 6 it reaches 7, wraps to 0 and empties
// the week.
void OrvaneRewardHandler::ClaimReward(const Reward& reward) {
    Grant(reward);
    Bus().Send(UpdateLocalNotificationMessage{.notificationId = NotificationId::DAILY_BONUS});
    if (++progress.dayIndex < std::ssize(DAY_NAMES)) return;
    progress.dayIndex = 0;
    progress.generatedRewards.clear();
}

void OrvaneRewardHandler::Grant(const Reward& reward) const {
    MessageCommunicator& bus = Bus();
    const auto report = [this](std::string_view type, std::uint64_t quantity) {
        AnalyticsMessage::Send(std::make_shared<AnalyticsOrvaneClaimed>(
            progress.dayIndex, std::string(type), static_cast<int>(quantity), "", 0, "", 0));
    };
    // Money is deposited straight into the balance and needs no reward container, so this branch
    // returns early.
    if (const auto currency = CurrencyOfDailyReward(reward.id); currency != CurrencyType::Nothing) {
        bus.Send(Synchronous(
            TransactionRequest{.transaction = {TransactionTypes::Deposit, reward.value, currency}}));
        return report(EnumName(currency), reward.value);
    }
    bus.Send(
        Synchronous(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("RewardForOrvane"), {reward})));
    if (!IsCardPack(reward.id)) {
        report(reward.id.RawValue(), reward.value);
    } else {
        // The preload goes out before the open action, so the ceremony's content is already asked
        // for when the pack opens.
        bus.Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = 1});
        GameActionMessage::Broadcast<Tags::Open>(bus, {reward.id});
        // Packs are reported under one common name with a count of 1, not by their id.
        report("Pack", 1);
    }
}

}  // namespace Velmora
