#pragma once

#include <cmath>
#include <span>
#include <vector>

#include "core/util/lists.h"
#include "engine/maths/random.h"

// Choosing by chance. Forms without a generator draw from SharedRandom. How many numbers each takes, and in
// which order, decides what players get, so it must stay.
namespace Velmora {

// Something that is chosen more often the more it weighs; never with a weight of 0 or less.
struct IWeightedElement {
    virtual ~IWeightedElement() = default;
    virtual float Weight() const = 0;
};

namespace Detail {

// Lists hold weighted elements themselves or pointers to them.
template <class T>
float WeightOf(const T& element) {
    if constexpr (requires { element.Weight(); }) {
        return element.Weight();
    } else {
        return element->Weight();
    }
}

template <class T>
T PickByWeight(const std::vector<T>& elements, float draw) {
    for (const T& element : elements) {
        const float weight = WeightOf(element);
        if (weight <= 0) continue;
        if (draw <= weight) return element;
        draw -= weight;
    }
    return T();
}

template <class T>
float TotalWeight(const std::vector<T>& elements) {
    float total = 0;
    for (const T& element : elements) total += std::max(0.0f, WeightOf(element));
    return total;
}

int OwnerOfSlot(std::span<const float> weights, int index, int totalCount);

}  // namespace Detail

// From a generator that its owner keeps: numbers in [minimum, maximum).
int GetRandomNumber(Random& random, int minimum, int maximum);
double GetRandomNumber(Random& random, double minimum, double maximum);
double GetRandomNumber(Random& random, float minimum, float maximum);

// A place in the list of weights, by their shares. Always takes one number; 0 when no weight counts.
int GetRandomWeightedIndex(Random& random, std::span<const int> weights);

// Any element, all alike. The list must hold one.
template <class T>
T RandomSelect(const std::vector<T>& elements) {
    if (elements.empty()) throw IndexError("Nothing to select from");
    return elements[SharedRandom().Range(0, static_cast<int>(elements.size()))];
}

// One element by weight; the type's default when none has a weight.
template <class T>
T RandomSelectWeighted(const std::vector<T>& elements) {
    return Detail::PickByWeight(elements, SharedRandom().Range(0.0f, Detail::TotalWeight(elements)));
}
template <class T>
T RandomSelectWeighted(const std::vector<T>& elements, Random& random) {
    const double draw = GetRandomNumber(random, 0.0f, Detail::TotalWeight(elements));
    return Detail::PickByWeight(elements, static_cast<float>(draw));
}

// Shares out totalCount slots by weight and answers who owns the one at index: first come the whole shares,
// in order of the list, then the rest by chance.
template <class T>
T SelectWeightedByIndex(const std::vector<T>& elements, int index, int totalCount) {
    std::vector<float> weights;
    for (const T& element : elements) weights.push_back(Detail::WeightOf(element));
    const int owner = Detail::OwnerOfSlot(weights, index, totalCount);
    return owner < 0 ? T() : elements[owner];
}

template <class T>
void Shuffle(std::vector<T>& list) {
    const int count = static_cast<int>(list.size());
    for (int i = 0; i < count; i++) Swap(list, i, SharedRandom().Range(i, count));
}
template <class T>
void Shuffle(Random& random, std::vector<T>& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; i--) Swap(list, i, random.Range(0, i + 1));
}

// Heavy elements tend to the front. Those without a weight take no part and stand at the end, in their order.
template <class T>
void ShuffleWeighted(std::vector<T>& list) {
    std::vector<std::pair<float, T>> keyed;
    for (T& element : list) {
        const float weight = Detail::WeightOf(element);
        const float key = weight > 0 ? std::pow(SharedRandom().Value(), 1 / weight) : -1;
        keyed.emplace_back(key, std::move(element));
    }
    std::stable_sort(keyed.begin(), keyed.end(),
                     [](const auto& a, const auto& b) { return a.first > b.first; });
    for (std::size_t i = 0; i < list.size(); i++) list[i] = std::move(keyed[i].second);
}

}  // namespace Velmora
