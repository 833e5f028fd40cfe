/*
 * Splits texts such as "CARDSET_S1_HOTEL" into tags in capitals and decides with them which cards
 * a draw may give. Lists of weighted texts pass through SharesOf, which builds a set from each
 * entry and scales the weights to shares of 1. For a single card, ValidateCardUniqueIdMatch first
 * rules out locked and ignored ones and then asks Fits about every tag.
 */
#include "store/gacha/item_sets.h"

#include "core/text/upper_case.h"
#include "store/bridges/card_inventory_bridge.h"
#include "store/database/table_text.h"

namespace Velmora {
namespace {

template <class Set>
WeightedItems<Set> SharesOf(const std::vector<std::string>& texts) {
    WeightedItems<Set> sets;
    for (const auto& [text, weight] : ParseWeightedItemStringArray(texts))
        sets.push_back({Set(text), weight});
    return GetNormalizedWeights(std::move(sets));
}

bool Fits(const StoreCardData& card, const std::string& tag) {
    if (tag == CardSet::CARD_SET_IDENTIFIER) return true;
    if (tag == "NEW") return card.cardCount == 0;
    if (tag == "UPGRADE") return card.cardCount != 0;
    if (tag == "AC") return card.cityType == CityType::AtlanticCity;
    if (tag == "PARIS") return card.cityType == CityType::Paris;
    if (tag == "LONDON") return card.cityType == CityType::London;
    // "S3" asks for rarity '3' - '0' = 3. Something like "S6" is no star tag and is looked up in
    // the id below.
    if (tag.size() == 2 && tag[0] == 'S' && tag[1] >= '1' && tag[1] <= '5')
        return card.rarity == tag[1] - '0';
    // The id is split like a set: "AC_Hotel_s1_Inn" has the tag HOTEL, whatever its case.
    return ItemSet(card.uniqueId).Tags().contains(tag);
}

}  // namespace

ItemSet::ItemSet(std::string_view text, char separator) {
    for (const std::string& piece : TableText::Split(text, {&separator, 1}))
        tags.insert(ToUpperAscii(TableText::Trim(piece)));
}

bool ItemSet::Contains(std::string_view tag) const {
    return tags.contains(ToUpperAscii(TableText::Trim(tag)));
}

std::optional<CardSet> CardSet::TryParseCardSet(std::string_view text) {
    CardSet set(text);
    return set.ItemSetType() == CARD_SET_IDENTIFIER ? std::optional(std::move(set)) : std::nullopt;
}

WeightedItems<CardSet> CardSet::GetCardSetWeightedItems(const std::vector<std::string>& texts) {
    return SharesOf<CardSet>(texts);
}

bool CardSet::IsGuaranteedStarCardSet(const std::vector<std::string>& texts) {
    OrderedSet<int> named;
    for (const auto& [set, weight] : GetCardSetWeightedItems(texts)) {
        for (int stars = 1; stars <= MaxStars; ++stars) {
            if (set.HasStars(stars)) named.insert(stars);
        }
    }
    // Sets without stars are passed over, and if none names any, the answer is true as well.
    return named.size() <= 1;
}

bool CardSet::ValidateCardUniqueIdMatch(const StoreCardData& card,
                                        const std::vector<StoreCardData>& cardsToIgnore,
                                        bool checkMax) const {
    if (!card.isUnlocked || (checkMax && card.cardCount >= card.maxLevel)) return false;
    if (std::ranges::count(cardsToIgnore, card.uniqueId, &StoreCardData::uniqueId) > 0) return false;
    return std::ranges::all_of(Tags(), [&](const std::string& tag) { return Fits(card, tag); });
}

bool CardSet::CanGiveOneOf(const std::vector<StoreCardData>& cards) const {
    // Checks without the maximum, so a card that already has all its copies still counts as one to
    // give.
    return std::ranges::any_of(
        cards, [this](const StoreCardData& card) { return ValidateCardUniqueIdMatch(card, {}, false); });
}

WeightedItems<ItemContentGachaSet> ItemContentGachaSet::GetBonusWeightedItems(
    const std::vector<std::string>& texts) {
    return SharesOf<ItemContentGachaSet>(texts);
}

}  // namespace Velmora
