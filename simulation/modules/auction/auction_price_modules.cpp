/*
 * Computes auction prices by multiplying the price of one copy by the count and pairing the amount
 * with a currency. The overloads with a level read the price from lists through AtLevel, and those
 * without take it from the single AuctionPrice row. The weights module works apart from this and
 * answers from an optional row.
 */
#include "simulation/modules/auction/auction_price_modules.h"

#include "schema/database/auction/auction_bid_content_price.h"
#include "schema/database/auction/auction_bid_min_price.h"
#include "schema/database/auction/auction_buyout_price.h"
#include "schema/database/auction/auction_price.h"
#include "schema/database/auction/auction_weights.h"
#include "schema/rows/lookup.h"

namespace Velmora {

void AuctionPriceModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(price);
    identifier.Join(auctionBidMinPrice);
    identifier.Join(auctionBidContentPrice);
    identifier.Join(auctionBuyoutPrice);
}

Currency AuctionPriceModule::CalculateMinimumPrice(int count, int level) const {
    return {auctionBidMinPrice->bidCurrencyType, AtLevel(auctionBidMinPrice->bidMinimumValue, level) * count};
}

Currency AuctionPriceModule::CalculateContentPrice(int count, int level) const {
    // The currency comes from the minimum price row and only the amount from the content price
    // row, so both prices are in the same currency.
    return {auctionBidMinPrice->bidCurrencyType,
            AtLevel(auctionBidContentPrice->bidContentValue, level) * count};
}

Currency AuctionPriceModule::CalculateBuyoutPrice(int count, int level) const {
    return {auctionBuyoutPrice->buyoutCurrencyType, AtLevel(auctionBuyoutPrice->buyoutPrice, level) * count};
}

Currency AuctionPriceModule::CalculateMinimumPrice(int count) const {
    // A bidMinimumValue of 50 and a count of 3 make an amount of 150.
    return {price->bidCurrencyType, price->bidMinimumValue * count};
}

Currency AuctionPriceModule::CalculateContentPrice(int count) const {
    return {price->bidCurrencyType, price->bidContentValue * count};
}

Currency AuctionPriceModule::CalculateBuyoutPrice(int count) const {
    return {price->buyoutCurrencyType, price->buyoutContentValue * count};
}

void AuctionWeightsModule::Join(ICompositeIdentifier& identifier) {
    // An entity without this row has a null weights, which is why both readers below test it
    // first.
    identifier.Join(weights, IdentifierStatus::Optional);
}

bool AuctionWeightsModule::HasWeight() const {
    return weights && !weights->weight.empty();
}

int AuctionWeightsModule::GetWeightByBracket(int index) const {
    // With three weights, the indexes 0 to 2 read the list, while -1 and 3 give 0, as does a
    // missing row.
    return weights && index >= 0 && index < std::ssize(weights->weight) ? weights->weight[index] : 0;
}

}  // namespace Velmora
