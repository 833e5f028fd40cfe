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
        default:
            return cardPack;
    }
}

void RewardSprites::Describe(Description& sprites) {
    sprites.Add("softCurrency", &RewardSprites::softCurrency);
    sprites.Add("hardCurrency", &RewardSprites::hardCurrency);
    sprites.Add("cardPack", &RewardSprites::cardPack);
    sprites.Add("bronzeGachaTicket", &RewardSprites::bronzeGachaTicket);
    sprites.Add("silverGachaTicket", &RewardSprites::silverGachaTicket);
    sprites.Add("goldGachaTicket", &RewardSprites::goldGachaTicket);
    sprites.Add("premiumGachaTicket", &RewardSprites::premiumGachaTicket);
}

}  // namespace Velmora
