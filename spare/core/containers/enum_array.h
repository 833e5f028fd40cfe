#pragma once

#include <array>
#include <bitset>
#include <utility>

#include "core/containers/filled_slots.h"
#include "core/containers/static_list.h"
#include "engine/base/enum.h"
#include "engine/base/error.h"

namespace Velmora {

// One slot of content for each value of an enumeration, in ascending order; SIZE is the most it can have. The
// slots live inside it, so it never allocates. Filled slots are walked as pairs of key and content.
template <class Key, class Content, int SIZE>
class EnumArray {
public:
    // How many values the enumeration has, filled or not.
    static int Count() { return static_cast<int>(EnumValues<Key>().size()); }

    // An empty slot, or none, reads as the default content.
    const Content& operator[](Key key) const { return (*this)[SlotOf(key)]; }
    const Content& operator[](int slot) const {
        static const Content absent{};
        return HasSlot(slot) ? slots[slot] : absent;
    }

    void Set(Key key, Content content) { Set(SlotOf(key), std::move(content)); }
    void Set(int slot, Content content) {
        if (!HasSlot(slot)) return;
        slots[slot] = std::move(content);
        filled.set(slot);
    }

    bool IsValid(Key key) const { return IsValid(SlotOf(key)); }
    bool IsValid(int slot) const { return HasSlot(slot) && filled[slot]; }

    void ClearAt(Key key) { ClearAt(SlotOf(key)); }
    void ClearAt(int slot) {
        if (!HasSlot(slot)) return;
        slots[slot] = Content();
        filled.reset(slot);
    }
    void Clear() { *this = EnumArray(); }

    // The key that owns a slot.
    static Key GetAccessor(int slot) {
        if (slot < 0 || slot >= Count()) throw IndexError("The enumeration has no value for this slot");
        return EnumValues<Key>()[slot];
    }

    // The first slot with this content, or -1.
    int IndexOf(const Content& content) const {
        for (int slot = 0; slot < SlotCount(); ++slot) {
            if (IsSameValue(content, slots[slot])) return slot;
        }
        return -1;
    }
    bool Contains(const Content& content) const { return IndexOf(content) >= 0; }

    // Empty slots are copied as the default content.
    void CopyTo(std::span<Content> destination, int start = 0) const {
        for (int i = 0; i < SlotCount(); ++i) CopyPlace(destination, start, i, SlotCount()) = slots[i];
    }

    auto begin() const { return Iterator(*this, 0); }
    auto end() const { return Iterator(*this, SlotCount()); }

private:
    using Iterator = Detail::FilledSlotIterator<EnumArray>;
    friend Iterator;

    static bool HasSlot(int slot) { return slot >= 0 && slot < SIZE; }
    static int SlotCount() { return std::min(Count(), SIZE); }
    bool IsFilled(int slot) const { return filled[slot]; }
    std::pair<Key, const Content&> Entry(int slot) const { return {GetAccessor(slot), slots[slot]}; }

    static int SlotOf(Key key) {
        const auto& values = EnumValues<Key>();
        const auto found = std::ranges::find(values, key);
        if (found == values.end()) throw ArgumentError("The enumeration has no such value");
        return static_cast<int>(found - values.begin());
    }

    std::array<Content, SIZE> slots{};
    std::bitset<SIZE> filled;
};

template <class Key, class Content>
using EnumArray3 = EnumArray<Key, Content, 3>;
template <class Key, class Content>
using EnumArray4 = EnumArray<Key, Content, 4>;
template <class Key, class Content>
using EnumArray6 = EnumArray<Key, Content, 6>;

}  // namespace Velmora
