#pragma once

#include <initializer_list>

#include "engine/base/ordered_table.h"

namespace Velmora {

namespace Detail {

struct Itself {
    template <class Value>
    static const Value& Get(const Value& value) {
        return value;
    }
};

}  // namespace Detail

// A set that is walked in the order in which its elements first came in; removing one keeps the order of the
// rest. It is used like std::set.
template <class Value>
class OrderedSet : public Detail::OrderedTable<Value, Value, Detail::Itself> {
    using Table = Detail::OrderedTable<Value, Value, Detail::Itself>;

public:
    using typename Table::iterator;

    OrderedSet() = default;
    OrderedSet(std::initializer_list<Value> values) : OrderedSet(values.begin(), values.end()) {}
    template <std::input_iterator Iterator>
    OrderedSet(Iterator first, Iterator last) {
        for (; first != last; ++first) insert(*first);
    }

    // Returns where the element is, and whether it is new.
    std::pair<iterator, bool> insert(Value value) { return this->Append(value, std::move(value)); }
    template <class... Arguments>
    std::pair<iterator, bool> emplace(Arguments&&... arguments) {
        return insert(Value(std::forward<Arguments>(arguments)...));
    }
};

}  // namespace Velmora
