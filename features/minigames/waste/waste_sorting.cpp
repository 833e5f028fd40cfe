/*
 * Picks the kinds of waste for a level, then tracks where each item lies. The constructor makes
 * three items of every chosen kind, and from then on an item is known by its index. Select moves
 * one from the yard into a slot; CheckForMatches then takes whole triples out of the row, or sends
 * everything back. An item's place and its slot have to change together.
 */
#include "features/minigames/waste/waste_sorting.h"

#include <algorithm>
#include <map>

#include "engine/maths/random.h"

namespace Velmora {

namespace {

constexpr int SubsectorColumns = 7, SubsectorRows = 4;

// Each in a part of the yard of its own.
std::vector<Vector2> GetGridCoordinatesForPairings(int count, Random& random) {
    const Vector2Int counts(SubsectorColumns, SubsectorRows);
    std::vector<Vector2Int> sectors;
    std::vector<Vector2> places;
    for (int i = 0; i < count; ++i) {
        Vector2Int sector{random.Range(0, counts.x), random.Range(0, counts.y)};
        // Steps diagonally with wrap-around, from (0, 0) to (6, 3) to (5, 2). As 7 and 4 share no
        // factor, this passes all 28 sectors before it repeats, so count must not exceed 28.
        do sector = (sector + counts - 1) % counts;
        while (std::ranges::count(sectors, sector) > 0);
        sectors.push_back(sector);
        places.push_back((Vector2(sector) + Vector2{random.Value(), random.Value()}) / Vector2(counts));
    }
    return places;
}

}  // namespace

std::vector<WasteItemId> ChooseItemsForLevel(const WasteManagementLevelData& level,
                                             const std::vector<WasteItemId>& offered, Random& random) {
    std::vector<WasteItemId> pool = offered, chosen;
    const auto draw = [&] {
        const auto drawn = pool.begin() + random.Range(0, static_cast<int>(pool.size()));
        chosen.push_back(*drawn);
        pool.erase(drawn);
    };
    const int most = std::min(level.maxWasteTypeCount, static_cast<int>(offered.size()));
    for (int count = random.Range(std::min(level.minWasteTypeCount, most), most); count > 0; --count) draw();
    const std::vector<WasteItemId> first = chosen;
    // With five kinds offered, three drawn first and 12 triples needed, the two unused kinds
    // follow and then the first three in rounds: 3 + 2 + 3 + 3 + 1.
    while (!first.empty() && std::ssize(chosen) < level.matchCount) {
        if (pool.empty()) pool = first;
        draw();
    }
    return chosen;
}

WasteSorting::WasteSorting(const std::vector<WasteItemId>& triples, Random& random) {
    for (const WasteItemId kind : triples) {
        for (const Vector2& place : GetGridCoordinatesForPairings(ITEMS_PER_PAIRING, random))
            items.push_back({kind, place});
    }
}

bool WasteSorting::IsYardEmpty() const {
    return std::ranges::none_of(items, [](const Item& item) { return item.place == Place::Yard; });
}

// Matched is not enough: each item must have gone through DisposeOfItem. True if there are no
// items.
bool WasteSorting::IsCleared() const {
    return std::ranges::all_of(items, [](const Item& item) { return item.place == Place::Bin; });
}

std::optional<int> WasteSorting::Select(int item) {
    const auto slot = std::ranges::find(itemSlots, std::optional<int>());
    if (slot == itemSlots.end() || items[item].place != Place::Yard) return {};
    *slot = item;
    items[item].place = Place::Slot;
    return static_cast<int>(slot - itemSlots.begin());
}

void WasteSorting::Deselect(int item) {
    if (items[item].place == Place::Slot) Release(item, Place::Yard);
}

// The item must be in a slot, as the result of the search is used unchecked.
void WasteSorting::Release(int item, Place next) {
    std::ranges::find(itemSlots, std::optional(item))->reset();
    items[item].place = next;
}

WasteSorting::Outcome WasteSorting::CheckForMatches() {
    Outcome outcome;
    std::map<WasteItemId, std::vector<int>> waiting;
    for (const std::optional<int> item : itemSlots) {
        if (!item) continue;
        std::vector<int>& alike = waiting[items[*item].kind];
        alike.push_back(*item);
        if (alike.size() < ITEMS_PER_PAIRING) continue;
        outcome.matches.push_back({alike[0], alike[1], alike[2]});
        // Emptying the group lets a fourth item of the kind start a new one.
        for (const int matched : std::exchange(alike, {})) Release(matched, Place::Matched);
    }

    const auto emptySlots = std::ranges::count(itemSlots, std::optional<int>());
    for (const auto& [kind, alike] : waiting) {
        // Two alike and one empty slot can still make three. Six different kinds cannot, as 1 + 1
        // is 2, so the row goes back. After a match at least three slots are empty, so nothing is
        // returned.
        if (std::ssize(alike) + emptySlots >= ITEMS_PER_PAIRING) return outcome;
    }
    for (const std::optional<int> item : itemSlots) {
        if (!item) continue;
        outcome.returned.push_back(*item);
        Release(*item, Place::Yard);
    }
    return outcome;
}

}  // namespace Velmora
