/*
 * Small containers and free templates for sorting, counting, filtering and summing. The sorted
 * list finds a place by the comparer on each insertion and relies on that order in its binary
 * search, so items whose keys change inside it need Sort before the next insertion or search. The
 * counter drops a key together with its last count. The functions leave the caller's lists as they
 * are and each have an answer for an empty list.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <vector>

#include "core/util/lists.h"
#include "engine/base/format.h"
#include "engine/base/ordered_map.h"

// SafeInvoke and Shuffle are those of core/util/.
namespace Velmora {

template <class T, class Less = std::less<T>>
class SortedCollection {
public:
    explicit SortedCollection(Less comparer = {}) : comparer(std::move(comparer)) {}

    int Count() const { return static_cast<int>(collection.size()); }
    auto begin() const { return collection.begin(); }
    auto end() const { return collection.end(); }
    // T's default where there is none.
    T operator[](int index) const { return index >= 0 && index < Count() ? collection[index] : T(); }
    // An empty collection asks for place -1 and so gets T's default.
    T Last() const { return (*this)[Count() - 1]; }

    void Add(T item) {
        // upper_bound puts an item behind its equals: into 1, 2, 2, 3 a new 2 goes to place 3, so
        // equal keys keep the order they came in.
        collection.insert(std::ranges::upper_bound(collection, item, comparer), std::move(item));
    }
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        if (index < 0 || index >= Count()) throw IndexError("The collection has no such place");
        collection.erase(collection.begin() + index);
    }
    void Clear() { collection.clear(); }
    void Sort() { std::ranges::stable_sort(collection, comparer); }  // after items have changed their keys

    // -1 where there is none; the first by equality, the second by the comparer.
    int IndexOf(const T& item) const {
        return FindIndex(collection, [&](const T& each) { return each == item; });
    }
    // Gives the first of several equivalent items, which needn't be the one that == would find.
    int IndexOfBinary(const T& item) const {
        const auto equal = std::ranges::equal_range(collection, item, comparer);
        return equal.empty() ? -1 : static_cast<int>(equal.begin() - begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

private:
    std::vector<T> collection;
    Less comparer;
};

// How often each key was added. A key is there while its count is at least 1.
template <class T>
class CountByTypeDictionary {
public:
    void Add(const T& key) { ++innerDictionary[key]; }
    void Remove(const T& key) {
        // The check comes first because the subscript would create an unknown key.
        if (ContainsKey(key) && --innerDictionary[key] == 0) innerDictionary.erase(key);
    }
    void Clear() { innerDictionary.clear(); }

    bool ContainsKey(const T& key) const { return innerDictionary.contains(key); }
    int operator[](const T& key) const { return innerDictionary.at(key); }
    int KeyCount() const { return static_cast<int>(innerDictionary.size()); }
    int TotalCount() const {
        int total = 0;
        for (const auto& [key, count] : innerDictionary) total += count;
        return total;
    }
    const OrderedMap<T, int>& Collection() const { return innerDictionary; }

private:
    OrderedMap<T, int> innerDictionary;
};

namespace ArrayUtils {

template <class T, class Match>
std::vector<T> FindAll(const std::vector<std::vector<T>>& arrays, Match match) {
    std::vector<T> found;
    for (const std::vector<T>& array : arrays) std::ranges::copy_if(array, std::back_inserter(found), match);
    return found;
}

// Comparing neighbours is enough, since equality passes along the row: 2, 2, 3 fails at the second
// pair. Lists of none or one have no pair and give true.
template <class T>
bool MultipleEquality(const std::vector<T>& values) {
    return std::ranges::adjacent_find(values, std::not_equal_to()) == values.end();
}

}  // namespace ArrayUtils

namespace ArrayExtensions {

// Whole numbers wrap around.
template <class Number>
Number GetSum(const std::vector<Number>& numbers) {
    // Unsigned, because signed overflow is undefined. The cast keeps the low bits: as 32-bit
    // integers 2147483647 and 1 give -2147483648, and -1 and 3 still give 2.
    std::conditional_t<std::is_integral_v<Number>, std::uint64_t, Number> sum = 0;
    for (const Number number : numbers) sum += number;
    return static_cast<Number>(sum);
}

// An empty list gives the largest Number, so it doesn't pull down a minimum taken over several
// results.
template <class Number>
Number GetMin(const std::vector<Number>& numbers) {
    return numbers.empty() ? std::numeric_limits<Number>::max() : std::ranges::min(numbers);
}

// Never below 0.
template <class Number>
Number GetMax(const std::vector<Number>& numbers) {
    return numbers.empty() ? 0 : std::max<Number>(0, std::ranges::max(numbers));
}

}  // namespace ArrayExtensions

namespace FrameworkListExtensions {

// All items with the largest key, in their order.
template <class T, class Accessor>
std::vector<T> FindMaxValue(const std::vector<T>& list, Accessor accessor) {
    std::vector<T> foundItems;
    for (const T& item : list) {
        // The first item found stands for the largest key so far. With keys 3, 5, 5, 4 the first 5
        // drops the 3, the second joins it and the 4 is passed over.
        if (!foundItems.empty() && accessor(item) < accessor(foundItems[0])) continue;
        if (!foundItems.empty() && accessor(foundItems[0]) < accessor(item)) foundItems.clear();
        foundItems.push_back(item);
    }
    return foundItems;
}

// The same among the keys that aren't above a bound.
template <class T, class Accessor, class Key>
std::vector<T> FindMaxValueBelow(std::vector<T> list, Accessor accessor, const Key& constraint) {
    // The list is a copy, so erasing doesn't touch the caller's. A key equal to the bound stays:
    // of 2, 5, 7 with bound 5 the item with 5 is found.
    std::erase_if(list, [&](const T& item) { return constraint < accessor(item); });
    return FindMaxValue(list, accessor);
}

}  // namespace FrameworkListExtensions

namespace DictionaryExtensions {

template <class Map, class Predicate>
std::vector<typename Map::mapped_type> FindAllValues(const Map& dictionary, Predicate predicate) {
    std::vector<typename Map::mapped_type> values;
    for (const auto& [key, value] : dictionary) {
        if (predicate(key, value)) values.push_back(value);
    }
    return values;
}

}  // namespace DictionaryExtensions

namespace ListUtils {

// Of the separator behind the last value only one character is taken off.
template <class T>
std::string GetValuesAsString(const std::vector<T>& values, std::string_view separator) {
    std::string text;
    for (const T& value : values) text.append(ToText(value)).append(separator);
    if (!text.empty()) text.pop_back();
    return text;
}

}  // namespace ListUtils

}  // namespace Velmora
