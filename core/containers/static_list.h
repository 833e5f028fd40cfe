#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"
#include "engine/base/type.h"

namespace Velmora {

namespace Detail {

[[noreturn]] void ThrowListIndexError(int index, int count);
[[noreturn]] void ThrowListFullError(int count, int size);
[[noreturn]] void ThrowListEmptyError(int count);
[[noreturn]] void ThrowListCopyError(std::size_t length, int index, int count);
std::string ListText(int size, int count, std::string_view elementType, const std::string& elements);

}  // namespace Detail

// Where containers copy their elements to: what fits is copied before a destination that is too short fails.
template <class T>
T& CopyPlace(std::span<T> destination, int start, int index, int count) {
    const auto place = static_cast<std::size_t>(start + index);
    if (place >= destination.size()) Detail::ThrowListCopyError(destination.size(), start, count);
    return destination[place];
}

// How fixed-capacity containers compare their elements: as == does, but a NaN equals a NaN, so that it is
// found.
template <class T>
bool IsSameValue(const T& a, const T& b) {
    if constexpr (std::floating_point<T>)
        return a == b || (a != a && b != b);
    else
        return a == b;
}

// A list of at most SIZE elements that live inside it: it never allocates, and a copy is a plain copy.
// Owners hand it out as const StaticList5<T>&. Only developer builds complain about a wrong index or a full
// list; a player's build reads the default value there and stores nothing.
template <class T, int SIZE>
class StaticList {
public:
    static constexpr int MaxSize() { return SIZE; }
    int Count() const { return count; }

    T First() const { return count > 0 ? slots[0] : T(); }
    T Last() const { return count > 0 ? slots[count - 1] : T(); }

    const T& operator[](int index) const {
        CheckIndex(index);
        static const T absent{};
        return IsInside(index) ? slots[index] : absent;
    }
    void Set(int index, T value) {
        CheckIndex(index);
        if (IsInside(index)) slots[index] = std::move(value);
    }

    void Add(T value) { Insert(count, std::move(value)); }

    template <class Range>
    void AddRange(const Range& values) {
        for (const auto& value : values) Add(value);
    }

    void Insert(int index, T value) {
#if VELMORA_DEVELOPER
        if (count >= SIZE) Detail::ThrowListFullError(count, SIZE);
        if (index != count) CheckIndex(index);
#endif
        if (count >= SIZE || index < 0 || index > count) return;
        for (int i = count++; i > index; --i) slots[i] = std::move(slots[i - 1]);
        slots[index] = std::move(value);
    }

    void RemoveAt(int index) {
#if VELMORA_DEVELOPER
        if (count == 0) Detail::ThrowListEmptyError(count);
#endif
        CheckIndex(index);
        if (!IsInside(index)) return;
        for (int i = index; i < count - 1; ++i) slots[i] = std::move(slots[i + 1]);
        slots[--count] = T();
    }

    // Removes the first equal element; false when there is none.
    bool Remove(const T& value) {
        const int index = IndexOf(value);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }

    void Clear() { *this = StaticList(); }

    // The place of the first equal element, or -1.
    int IndexOf(const T& value) const {
        for (int i = 0; i < count; ++i) {
            if (IsSameValue(value, slots[i])) return i;
        }
        return -1;
    }
    bool Contains(const T& value) const { return IndexOf(value) >= 0; }

    void CopyTo(std::span<T> destination, int start = 0) const {
        for (int i = 0; i < count; ++i) CopyPlace(destination, start, i, count) = slots[i];
    }

    // A loop walks the list itself, not a copy: removing inside it skips an element.
    const T* begin() const { return slots.data(); }
    const T* end() const { return slots.data() + count; }

    std::string ToString() const {
        std::string elements;
        for (int i = 0; i < count; ++i) elements += (i > 0 ? ", " : "") + ToText(slots[i]);
        return Detail::ListText(SIZE, count, TypeName<T>(), elements);
    }

    friend bool operator==(const StaticList& a, const StaticList& b) {
        if (a.count != b.count) return false;
        for (int i = 0; i < a.count; ++i) {
            if (!IsSameValue(a.slots[i], b.slots[i])) return false;
        }
        return true;
    }

private:
    bool IsInside(int index) const { return index >= 0 && index < count; }

    void CheckIndex([[maybe_unused]] int index) const {
#if VELMORA_DEVELOPER
        if (!IsInside(index)) Detail::ThrowListIndexError(index, count);
#endif
    }

    std::array<T, SIZE> slots{};  // those past count hold the default value
    int count = 0;
};

template <class T>
using StaticList5 = StaticList<T, 5>;
template <class T>
using StaticList10 = StaticList<T, 10>;
template <class T>
using StaticList20 = StaticList<T, 20>;

}  // namespace Velmora
