#pragma once

#include <span>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"
#include "engine/maths/color.h"

namespace Velmora {

// The ids that code names directly, most of them categories to match content against.
class ConstsFilter {
public:
#define ID(name, text) static const UniqueId name;
#include "core/ids/predefined_ids.inc"
#undef ID

    static const std::vector<UniqueId> PlayerTokenVariants;
    static const std::vector<UniqueId> BuildingCards;
    static const std::vector<UniqueId> RarityIds;
    static const std::vector<Tag> RarityTags;  // from one star to five
    static const std::vector<Tag> Empty;
    static const std::vector<Tag> LandmarkTags;
    static const OrderedMap<UniqueId, Color> PropertyColors;
    static const std::vector<UniqueId> Cities;

    // The first of the filters that the id matches fully, or the empty id.
    static UniqueId ExtractId(std::span<const UniqueId> filters, const UniqueId& id);

    static bool HasRarity(const UniqueId& id);
    static bool IsUtilityOrRailroad(const UniqueId& id);  // lots that raise rents and hold no buildings
    static UniqueId RemovePlayerTokenVariantTag(const UniqueId& id);

    static bool IsBuildingCard(const UniqueId& id);
    static UniqueId ExtractBuildingId(const UniqueId& id);  // Business, Decoration, House or Hotel

    // The id of a building's picture: the tags that say what kind of building it is.
    static UniqueId ExtractBuildingSpriteId(const UniqueId& id);
};

}  // namespace Velmora
