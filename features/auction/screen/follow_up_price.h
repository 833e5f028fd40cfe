#pragma once

#include "ui/text/localized_text.h"

namespace Velmora {

class GameEntity;
class IBuffController;

// The coins for the purchase or the upgrade that follows a win of this card, on top of the winning bid.
std::uint64_t FollowUpPriceOf(const GameEntity& property, const IBuffController* buffs);

// Tells what a win gives, and what it costs with that price. It is hidden when the bid is all there is to pay. Below it
// stands what a lot of the player's earns: an upgrade only lets it hold more of that.
class AuctionHouseFollowUpPrice : public Component {
public:
    void Show(const GameEntity& property, const IBuffController* buffs);
    void ShowTotal(std::uint64_t bid, std::uint64_t coins);  // warns when the player has too little
    std::uint64_t Price() const { return price; }

    static void Describe(Description& followUp);

private:
    void ShowRent(const GameEntity& property);

    Ref<LocalizedText> txtCaption, txtAmount, txtRent;
    Color normalColor = White, lackColor = White;
    std::uint64_t price = 0;
};

}  // namespace Velmora
