#pragma once

#include "engine/base/ordered_set.h"
#include "store/gacha/weighted_item.h"

namespace Velmora {

struct StoreCardData;

// The tags of a text such as "CardSet_Paris_S2", in capitals.
class ItemSet {
public:
    explicit ItemSet(std::string_view text, char separator = '_');

    const OrderedSet<std::string>& Tags() const { return tags; }
    const std::string& ItemSetType() const { return *tags.begin(); }
    bool Contains(std::string_view tag) const;

    bool IsAC() const { return Contains("AC"); }
    bool IsParis() const { return Contains("PARIS"); }
    bool IsLondon() const { return Contains("LONDON"); }
    bool HasStars(int stars) const { return Contains("S" + std::to_string(stars)); }  // "S1" to "S5"

private:
    OrderedSet<std::string> tags;
};

// Which cards a draw may give: "CARDSET_AC_S3_NEW". A tag without a meaning of its own has to be a part of the
// card's id.
class CardSet : public ItemSet {
public:
    static constexpr std::string_view CARD_SET_IDENTIFIER = "CARDSET";
    static constexpr int MaxStars = 5;

    using ItemSet::ItemSet;
    static std::optional<CardSet> TryParseCardSet(std::string_view text);  // none without the identifier
    // With the weights as shares of 1.
    static WeightedItems<CardSet> GetCardSetWeightedItems(const std::vector<std::string>& texts);
    // Whether all sets that name a number of stars name the same.
    static bool IsGuaranteedStarCardSet(const std::vector<std::string>& texts);

    bool IsHouse() const { return Contains("HOUSE"); }
    bool IsHotel() const { return Contains("HOTEL"); }
    bool IsBusiness() const { return Contains("BUSINESS"); }
    bool IsDecoration() const { return Contains("DECORATION"); }
    bool IsNew() const { return Contains("NEW"); }
    bool IsUpgrade() const { return Contains("UPGRADE"); }

    // Whether a draw could give any of these cards now.
    bool CanGiveOneOf(const std::vector<StoreCardData>& cards) const;
    // Locked cards never match; with checkMax, nor do those of which more copies are of no use.
    bool ValidateCardUniqueIdMatch(const StoreCardData& card, const std::vector<StoreCardData>& cardsToIgnore,
                                   bool checkMax) const;
};

// The name of a content row that a content gacha can draw, read as tags for the screen that shows the odds.
class ItemContentGachaSet : public ItemSet {
public:
    using ItemSet::ItemSet;
    // With the weights as shares of 1.
    static WeightedItems<ItemContentGachaSet> GetBonusWeightedItems(const std::vector<std::string>& texts);

    bool IsCard() const { return Contains("CARD"); }
    bool IsGacha() const { return Contains("GACHA"); }
    bool IsSoftCurrency() const { return Contains("SOFT"); }
    bool IsHardCurrency() const { return Contains("HARD"); }
};

}  // namespace Velmora
