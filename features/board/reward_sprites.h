#pragma once

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "messages/currency.h"

namespace Velmora {

// The pictures of what the squares give: "<name>.settings.yaml".
struct RewardSprites {
    const Sprite& Of(CurrencyType::Enum type) const;  // the pack for what is no money
    static void Describe(Description& sprites);

    Sprite softCurrency, hardCurrency, cardPack;
    Sprite bronzeGachaTicket, silverGachaTicket, goldGachaTicket, premiumGachaTicket;
};

}  // namespace Velmora
