#pragma once

#include <array>
#include <optional>
#include <utility>

#include "core/containers/filled_slots.h"
#include "core/containers/static_list.h"
#include "engine/base/error.h"
#include "engine/base/format.h"

namespace Velmora {

// A map of at most five entries that live inside it, so it never allocates. Entries are walked as pairs, in
// the order in which they came; one that follows a removal takes the free place.
template <class Key, class Value>
class StaticDictionary5 {
public:
    static constexpr int MaxSize() { return 5; }
    int Count() const { return count; }

    // The value of a key that is there; a missing key throws.
    const Value& operator[](const Key& key) const {
        if (const Value* value = TryGetValue(key)) return *value;
        throw KeyError(Format("Key {0} is not inside the container", key));
    }
    Value& operator[](const Key& key) { return const_cast<Value&>(std::as_const(*this)[key]); }

    // The value, or nullptr when the key is missing.
    const Value* TryGetValue(const Key& key) const {
        const int slot = Find(key);
        return slot < 0 ? nullptr : &slots[slot]->second;
    }
    bool ContainsKey(const Key& key) const { return Find(key) >= 0; }

    void Add(const Key& key, Value value) {
        if (count == MaxSize()) {
            throw ArgumentError(Format("Container has already reached it full capacity of {0}", count));
        }
        if (ContainsKey(key)) {
            throw ArgumentError(Format("Container already possessed an entry with key {0}", key));
        }
        int free = 0;
        while (slots[free]) ++free;
        slots[free].emplace(key, std::move(value));
        ++count;
    }

    // False when the key is missing.
    bool Remove(const Key& key) {
        const int slot = Find(key);
        if (slot < 0) return false;
        slots[slot].reset();
        --count;
        return true;
    }

    void Clear() { *this = StaticDictionary5(); }

    StaticList5<Key> Keys() const {
        StaticList5<Key> keys;
        for (const auto& [key, value] : *this) keys.Add(key);
        return keys;
    }
    StaticList5<Value> Values() const {
        StaticList5<Value> values;
        for (const auto& [key, value] : *this) values.Add(value);
        return values;
    }

    void CopyTo(std::span<std::pair<Key, Value>> destination, int start = 0) const {
        int copied = 0;
        for (const auto& entry : *this) CopyPlace(destination, start, copied++, count) = entry;
    }

    // A loop walks the dictionary itself, not a copy: don't add or remove inside it.
    auto begin() const { return Iterator(*this, 0); }
    auto end() const { return Iterator(*this, MaxSize()); }

private:
    using Iterator = Detail::FilledSlotIterator<StaticDictionary5>;
    friend Iterator;

    static constexpr int SlotCount() { return MaxSize(); }
    bool IsFilled(int slot) const { return slots[slot].has_value(); }
    const std::pair<Key, Value>& Entry(int slot) const { return *slots[slot]; }

    int Find(const Key& key) const {
        for (int slot = 0; slot < MaxSize(); ++slot) {
            if (slots[slot] && IsSameValue(slots[slot]->first, key)) return slot;
        }
        return -1;
    }

    std::array<std::optional<std::pair<Key, Value>>, 5> slots;
    int count = 0;
};

}  // namespace Velmora
