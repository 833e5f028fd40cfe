#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/random.h"

namespace Velmora {

template <class T>
struct WeightedItem {
    T item;
    float weight = 0;
};

template <class T>
using WeightedItems = std::vector<WeightedItem<T>>;

// "Soft_S[25]". Throws an ArgumentError when the weight is missing, negative or no finite number.
WeightedItem<std::string> ParseWeightedItemString(std::string_view text, std::string_view separators = "[]");
// Skips empty texts.
WeightedItems<std::string> ParseWeightedItemStringArray(const std::vector<std::string>& texts,
                                                        std::string_view separators = "[]");

template <class T>
float GetTotalWeight(const WeightedItems<T>& items) {
    float total = 0;
    for (const auto& entry : items) total += entry.weight;
    return total;
}

// Each weight as its share of the whole.
template <class T>
WeightedItems<T> GetNormalizedWeights(WeightedItems<T> items) {
    if (const float total = GetTotalWeight(items); total > 0) {
        for (auto& entry : items) entry.weight /= total;
    }
    return items;
}

// Draws from SharedRandom. Only an empty list gives nothing.
struct GachaModule {
    template <class T>
    static std::optional<T> TryGetRandomItem(const std::vector<T>& items) {
        if (items.empty()) return std::nullopt;
        return items[SharedRandom().Range(0, static_cast<int>(items.size()))];
    }

    template <class T>
    static std::vector<T> GetRandomItems(const std::vector<T>& items, int count) {
        std::vector<T> drawn;
        for (int i = 0; i < count && !items.empty(); ++i) drawn.push_back(*TryGetRandomItem(items));
        return drawn;
    }

    template <class T>
    static std::optional<T> TryGetRandomWeightedItems(const WeightedItems<T>& items) {
        if (items.empty()) return std::nullopt;
        float rest = GetTotalWeight(items) * static_cast<float>(SharedRandom().NextDouble());
        for (const auto& entry : items) {
            if ((rest -= entry.weight) <= 0) return entry.item;
        }
        // What rounding has left over belongs to the last entry that has a weight.
        for (auto entry = items.rbegin(); entry != items.rend(); ++entry) {
            if (entry->weight > 0) return entry->item;
        }
        return items.front().item;
    }

    template <class T>
    static std::vector<T> GetRandomWeightedItems(const WeightedItems<T>& items, int count) {
        std::vector<T> drawn;
        for (int i = 0; i < count && !items.empty(); ++i) drawn.push_back(*TryGetRandomWeightedItems(items));
        return drawn;
    }
};

}  // namespace Velmora
