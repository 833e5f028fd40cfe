#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/maths/vector.h"
#include "features/minigames/waste/waste_management_level_data.h"

namespace Velmora {

class Random;

enum class WasteItemId {
    Apple,
    Banana,
    Chicken,
    Fish,
    Leaves,
    Bag,
    Paper,
    Bottle,
    Box,
    Can,
    Shoe,
    Tire,
    Toothbrush,
    Trashbag,
    Wrapper,
};

// One kind for each triple. Kinds only come twice when all that are offered have been used.
std::vector<WasteItemId> ChooseItemsForLevel(const WasteManagementLevelData& level,
                                             const std::vector<WasteItemId>& offered, Random& random);

// The rules: items go from the yard into a row of slots, and three of a kind go on into their bin.
class WasteSorting {
public:
    static constexpr int ITEMS_PER_PAIRING = 3, SlotCount = 7;

    enum class Place { Yard, Slot, Matched, Bin };
    struct Item {
        WasteItemId kind;
        Vector2 originalPosition;  // as shares of the yard
        Place place = Place::Yard;
    };
    using Triple = std::array<int, ITEMS_PER_PAIRING>;
    struct Outcome {
        std::vector<Triple> matches;
        std::vector<int> returned;  // all that were in the slots, when no kind could reach three any more
    };

    WasteSorting() = default;
    WasteSorting(const std::vector<WasteItemId>& triples, Random& random);

    const std::vector<Item>& Items() const { return items; }
    bool IsYardEmpty() const;  // what is left in the slots then makes whole triples
    bool IsCleared() const;

    std::optional<int> Select(int item);  // its slot; none when all are taken
    void Deselect(int item);
    Outcome CheckForMatches();
    void DisposeOfItem(int item) { items[item].place = Place::Bin; }

private:
    void Release(int item, Place next);

    std::vector<Item> items;
    std::array<std::optional<int>, SlotCount> itemSlots;
};

}  // namespace Velmora
