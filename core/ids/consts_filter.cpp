/*
 * Defines the ids that code names directly, the lists made of them, and the questions asked of an
 * id with their help. The single ids come from the rows of predefined_ids.inc, and the lists below
 * copy them. The methods keep no state: they match an id against one of these constants or hand a
 * list to ExtractId, which picks the matching category.
 */
#include "core/ids/consts_filter.h"

namespace Velmora {

// Ready before the static objects of other files, which may use them.
#define READY_EARLY [[gnu::init_priority(102)]]

// Each row of the table becomes one definition, with #text turning its second column into a
// string.
#define ID(name, text) READY_EARLY const UniqueId ConstsFilter::name(#text);
#include "core/ids/predefined_ids.inc"
#undef ID

// Objects of equal priority in one file are made from top to bottom, so the lists of ids must stay
// below the table whose ids they copy.
READY_EARLY const std::vector<UniqueId> ConstsFilter::PlayerTokenVariants = {Bronze, Silver, Gold};
READY_EARLY const std::vector<UniqueId> ConstsFilter::BuildingCards = {Business, Decoration, House, Hotel};
READY_EARLY const std::vector<UniqueId> ConstsFilter::RarityIds = {s1, s2, s3, s4, s5};
READY_EARLY const std::vector<Tag> ConstsFilter::RarityTags = {Tags::s1, Tags::s2, Tags::s3, Tags::s4,
                                                               Tags::s5};
READY_EARLY const std::vector<Tag> ConstsFilter::Empty;
READY_EARLY const std::vector<Tag> ConstsFilter::LandmarkTags = {Tags::Landmark};
READY_EARLY const std::vector<UniqueId> ConstsFilter::Cities = {AtlanticCity, London, Paris};

READY_EARLY const OrderedMap<UniqueId, Color> ConstsFilter::PropertyColors = {
    {UniqueId("Brown"), Color::FromHex(0x955436)},   {UniqueId("LightBlue"), Color::FromHex(0xABE1FA)},
    {UniqueId("Purple"), Color::FromHex(0xD83D96)},  {UniqueId("Orange"), Color::FromHex(0xED7B21)},
    {UniqueId("Red"), Color::FromHex(0xED1C24)},     {UniqueId("Yellow"), Color::FromHex(0xFDE703)},
    {UniqueId("Green"), Color::FromHex(0x13A55B)},   {UniqueId("Blue"), Color::FromHex(0x0072BC)},
    {UniqueId("Grey"), Color::FromHex(0x486776)},    {UniqueId("Dark"), Color::FromHex(0x484848)},
    {UniqueId("Utility"), Color::FromHex(0x486776)}, {UniqueId("Railroad"), Color::FromHex(0x484848)},
};

UniqueId ConstsFilter::ExtractId(std::span<const UniqueId> filters, const UniqueId& id) {
    // The order of the list decides when an id matches several filters. The result is the filter
    // and not the id: a card that matches House gives House.
    const auto found = std::ranges::find_if(filters, [&](const UniqueId& filter) { return id.Is(filter); });
    return found == filters.end() ? UniqueId() : *found;
}

bool ConstsFilter::HasRarity(const UniqueId& id) {
    return id.Is(Tags::Rarity);
}

bool ConstsFilter::IsUtilityOrRailroad(const UniqueId& id) {
    return id.Is(Tags::Utility) || id.Is(Tags::Railroad);
}

UniqueId ConstsFilter::RemovePlayerTokenVariantTag(const UniqueId& id) {
    return UniqueId::Remove(PlayerTokenVariant, id);
}

bool ConstsFilter::IsBuildingCard(const UniqueId& id) {
    // Relies on ExtractId giving the empty id when none of the four categories matches.
    return !ExtractBuildingId(id).IsEmpty();
}

UniqueId ConstsFilter::ExtractBuildingId(const UniqueId& id) {
    return ExtractId(BuildingCards, id);
}

UniqueId ConstsFilter::ExtractBuildingSpriteId(const UniqueId& id) {
    return BuildingIcon.Filter(id);
}

}  // namespace Velmora
