/*
 * Works out what a player pays in coins after winning a property card and shows it together with
 * the bid. Show must run first for a property: it stores the price, which ShowTotal then adds to
 * whatever bid it is given. ShowTotal can therefore be called on each update without asking the
 * modules again.
 */
#include "features/auction/screen/follow_up_price.h"

#include "engine/scene/scene_object.h"
#include "simulation/city/simulation_neighbourhood.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

// A card not yet owned costs its purchase price. An owned one costs its next upgrade with buffs
// applied, or 0 at the highest level, where no upgrade is left to pay for.
std::uint64_t FollowUpPriceOf(const GameEntity& property, const IBuffController* buffs) {
    const auto& card = property.Require<CardModule>();
    if (!card.Purchased()) return card.ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
    const auto& upgrade = property.Require<UpgradeModule>();
    return upgrade.IsMaxLevel(card, card.Level()) ? 0 : upgrade.GetCurrencyCost(card, buffs).finalCost;
}

void AuctionHouseFollowUpPrice::Describe(Description& followUp) {
    using Self = AuctionHouseFollowUpPrice;
    followUp.Add<&Self::txtCaption, &Self::txtAmount, &Self::txtRent, &Self::normalColor, &Self::lackColor>();
}

void AuctionHouseFollowUpPrice::Show(const GameEntity& property, const IBuffController* buffs) {
    price = FollowUpPriceOf(property, buffs);
    Object().SetActive(price > 0);
    txtCaption->LocalizeKey(property.Require<CardModule>().Purchased() ? "AUCTIONHOUSE_TOTAL_LEVEL"
                                                                       : "AUCTIONHOUSE_TOTAL_LOT");
    ShowRent(property);
}

void AuctionHouseFollowUpPrice::ShowRent(const GameEntity& property) {
    const auto& info = property.Require<PropertyModule>();
    // Rent is shown only for an owned property that earns its own, not for one that boosts the
    // rent of others.
    const bool earnsRent = property.Require<CardModule>().Purchased() && !info.IsRentBonusGenerator();
    // Both the neighbourhood and the lot in it may be missing; either way the line is hidden.
    const auto lot = earnsRent && info.Neighbourhood()
                         ? info.Neighbourhood()->FindProperty(property.ContentId())
                         : nullptr;
    txtRent->Object().SetActive(lot != nullptr);
    if (!lot) return;
    const auto rent = static_cast<std::int64_t>(lot->HourlyCurrencyProduction());
    txtRent->LocalizeKeyWithParameters("AUCTIONHOUSE_RENT_NOW", {std::to_string(rent)});
}

void AuctionHouseFollowUpPrice::ShowTotal(std::uint64_t bid, std::uint64_t coins) {
    const std::uint64_t total = bid + price;
    txtAmount->SetNumber(static_cast<std::int64_t>(total));
    // Having exactly enough counts as enough: a bid of 500 and a price of 300 make 800, so 800
    // coins keep the normal colour and 799 don't.
    txtAmount->SetColor(coins >= total ? normalColor : lackColor);
}

}  // namespace Velmora
