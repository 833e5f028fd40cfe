/*
 * Chooses the sprite that stands for a currency, and lists the sprite fields so that a settings
 * record can fill them.
 */
#include "features/board/reward_sprites.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

const Sprite& RewardSprites::Of(CurrencyType::Enum type) const {
    switch (type) {
        case CurrencyType::SoftCurrency:
            return softCurrency;
        case CurrencyType::HardCurrency:
            return hardCurrency;
        case CurrencyType::BronzeGachaTicket:
            return bronzeGachaTicket;
        case CurrencyType::SilverGachaTicket:
            return silverGachaTicket;
        case CurrencyType::GoldGachaTicket:
            return goldGachaTicket;
        case CurrencyType::PremiumGachaTicket:
            return premiumGachaTicket;
        // Whatever has no case of its own, CurrencyType::Nothing included, shows the card pack. A
        // new currency therefore needs a case here, or it will look like a pack.
        default:
            return cardPack;
    }
}

void RewardSprites::Describe(Description& sprites) {
    using Self = RewardSprites;
    sprites.Add<&Self::softCurrency, &Self::hardCurrency, &Self::cardPack, &Self::bronzeGachaTicket,
                &Self::silverGachaTicket, &Self::goldGachaTicket, &Self::premiumGachaTicket>();
}

}  // namespace Velmora
