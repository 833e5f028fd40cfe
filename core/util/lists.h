#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/error.h"

namespace Velmora {

// Short ways with vectors. Where there is no element they answer the type's default: an empty handle or
// pointer, 0 for numbers.

template <class T>
T First(const std::vector<T>& list) {
    return list.empty() ? T() : list.front();
}

template <class T>
T Last(const std::vector<T>& list) {
    return list.empty() ? T() : list.back();
}

// Takes the last element away and answers it.
template <class T>
T Pop(std::vector<T>& list) {
    if (list.empty()) return T();
    T element = std::move(list.back());
    list.pop_back();
    return element;
}

template <class T>
T PopFirst(std::vector<T>& list) {
    if (list.empty()) return T();
    T element = std::move(list.front());
    list.erase(list.begin());
    return element;
}

template <class T, class Value>
bool Contains(const std::vector<T>& list, const Value& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

// The place of the first element that meets a condition, or -1.
template <class List, class Condition>
int FindIndex(const List& list, Condition condition) {
    const auto found = std::ranges::find_if(list, condition);
    return found == std::ranges::end(list) ? -1 : static_cast<int>(found - std::ranges::begin(list));
}

// Adds the value unless the list holds an equal one.
template <class T>
void AddUnique(std::vector<T>& list, std::type_identity_t<T> value) {
    if (!Contains(list, value)) list.push_back(std::move(value));
}

template <class T>
void Swap(std::vector<T>& list, int i0, int i1) {
    const int count = static_cast<int>(list.size());
    if (i0 < 0 || i1 < 0 || i0 >= count || i1 >= count) throw ArgumentError("indices are outside of list");
    if (i0 != i1) std::swap(list[i0], list[i1]);
}

// Gives the value of a key another key, in place of what stood there. False when the old key is missing.
template <class Map, class Key>
bool ChangeKey(Map& map, const Key& oldKey, const Key& newKey) {
    const auto found = map.find(oldKey);
    if (found == map.end()) return false;
    auto value = std::move(found->second);
    map.erase(found);
    map.insert_or_assign(newKey, std::move(value));
    return true;
}

}  // namespace Velmora
