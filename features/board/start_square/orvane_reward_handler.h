#pragma once

#include <array>
#include <string>

#include "features/board/start_square/orvane_app_save.h"
#include "messages/currency.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// The kind of money that a reward of the start square is; Nothing for a pack.
CurrencyType::Enum CurrencyOfDailyReward(const UniqueId& rewardId);
std::string PictureOfDailyReward(const UniqueId& rewardId);  // a pack for all that is no money
bool IsCardPack(const UniqueId& rewardId);

// Draws the week's rewards and grants them. Amounts are fixed when the week is drawn.
class OrvaneRewardHandler {
public:
    static constexpr std::array DAY_NAMES = {"Day1", "Day2", "Day3", "Day4", "Day5", "Day6", "Day7"};

    explicit OrvaneRewardHandler(OrvaneProgress& progress) : progress(progress) {}

    void SetRewardEntities(std::vector<GameEntityPtr> entities) { rewardEntities = std::move(entities); }
    bool HasContent() const { return !rewardEntities.empty(); }
    std::vector<UniqueId> CardPackIds() const;
    void SetCardPacks(std::vector<GameEntityPtr> packs) { cardPacks = std::move(packs); }
    GameEntityPtr FindCardPack(const UniqueId& id) const;
    // A pack that the tables lack today would be claimed for nothing.
    bool Exists(const UniqueId& rewardId) const { return !IsCardPack(rewardId) || FindCardPack(rewardId); }

    bool HasWholeWeek() const;
    // Throws when the tables lack a day.
    void GenerateRewardSelection(int cityLevel);
    // Moves on to the next day. After the last one the week is empty.
    void ClaimReward(const Reward& reward);

private:
    OrvaneReward DrawDay(int index, int cityLevel) const;
    template <class TModule>
    std::vector<TModule*> ModulesOf(const std::string& day) const;
    void Grant(const Reward& reward) const;

    OrvaneProgress& progress;
    std::vector<GameEntityPtr> rewardEntities, cardPacks;
};

}  // namespace Velmora
