#pragma once

#include "messages/currency.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct AuctionBidContentPrice;
struct AuctionBidMinPrice;
struct AuctionBuyoutPrice;
struct AuctionPrice;
struct AuctionWeights;

// What so many copies of a property cost at an auction. Levels beyond a table have its last price.
class AuctionPriceModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    Currency CalculateMinimumPrice(int count, int level) const;
    Currency CalculateContentPrice(int count, int level) const;
    Currency CalculateBuyoutPrice(int count, int level) const;
    // From a plain price that knows no levels.
    Currency CalculateMinimumPrice(int count) const;
    Currency CalculateContentPrice(int count) const;
    Currency CalculateBuyoutPrice(int count) const;

private:
    TableRow<AuctionPrice> price;
    TableRow<AuctionBidMinPrice> auctionBidMinPrice;
    TableRow<AuctionBidContentPrice> auctionBidContentPrice;
    TableRow<AuctionBuyoutPrice> auctionBuyoutPrice;
};

// In which brackets of city levels a property is offered. One without weights is offered in all.
class AuctionWeightsModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    bool HasWeight() const;
    int GetWeightByBracket(int index) const;  // 0 beyond the table

private:
    TableRow<AuctionWeights> weights;
};

}  // namespace Velmora
