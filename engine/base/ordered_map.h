#pragma once

#include <initializer_list>
#include <tuple>

#include "engine/base/error.h"
#include "engine/base/ordered_table.h"

namespace Velmora {

namespace Detail {

struct FirstOfPair {
    template <class Pair>
    static const auto& Get(const Pair& pair) {
        return pair.first;
    }
};

}  // namespace Detail

// A map that is walked in the order in which its keys first came in; removing one keeps the order of the
// rest. It is used like std::map. Entries never move, so a reference to a value holds until that entry is
// removed. Removing entries while walking: erase_if, or place = map.erase(place).
template <class Key, class Value>
class OrderedMap : public Detail::OrderedTable<Key, std::pair<const Key, Value>, Detail::FirstOfPair> {
    using Table = Detail::OrderedTable<Key, std::pair<const Key, Value>, Detail::FirstOfPair>;

public:
    using mapped_type = Value;
    using typename Table::iterator;
    using typename Table::LookUpKey;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<const Key, Value>> entries) {
        for (const auto& entry : entries) insert(entry);
    }

    Value& operator[](LookUpKey key) {
        const auto found = this->find(key);
        return found != this->end() ? found->second : try_emplace(Key(key)).first->second;
    }

    Value& at(LookUpKey key) { return const_cast<Value&>(std::as_const(*this).at(key)); }
    const Value& at(LookUpKey key) const {
        const auto found = this->find(key);
        if (found == this->end()) throw KeyError("The map has no such key");
        return found->second;
    }

    // These leave an entry that is already there as it is.
    template <class... Arguments>
    std::pair<iterator, bool> try_emplace(Key key, Arguments&&... arguments) {
        return this->Append(key, std::piecewise_construct, std::forward_as_tuple(std::move(key)),
                            std::forward_as_tuple(std::forward<Arguments>(arguments)...));
    }
    template <class... Arguments>
    std::pair<iterator, bool> emplace(Key key, Arguments&&... arguments) {
        return try_emplace(std::move(key), std::forward<Arguments>(arguments)...);
    }
    std::pair<iterator, bool> insert(std::pair<const Key, Value> entry) {
        return try_emplace(entry.first, std::move(entry.second));
    }

    template <class Given>
    std::pair<iterator, bool> insert_or_assign(Key key, Given&& value) {
        if (const auto found = this->find(key); found != this->end()) {
            found->second = std::forward<Given>(value);
            return {found, false};
        }
        return try_emplace(std::move(key), std::forward<Given>(value));
    }
};

}  // namespace Velmora
