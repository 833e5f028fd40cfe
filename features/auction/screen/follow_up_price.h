#pragma once

#include "ui/text/localized_text.h"

namespace Velmora {

class GameEntity;
class IBuffController;

// The coins for the purchase or the upgrade that follows a win of this card, on top of the winning bid.
std::uint64_t FollowUpPriceOf(const GameEntity& property, const IBuffController* buffs);

// Tells that price before the player bids. It is hidden when there is nothing to pay.
class AuctionHouseFollowUpPrice : public Component {
public:
    void Show(const GameEntity& property, const IBuffController* buffs);
    void SetBudget(std::uint64_t coins, std::uint64_t bid);  // warns when the bid would leave too little

    static void Describe(Description& followUp);

private:
    Ref<LocalizedText> txtCaption, txtAmount;
    Color normalColor = White, lackColor = White;
    std::uint64_t price = 0;
};

}  // namespace Velmora
