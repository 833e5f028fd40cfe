/*
 * Gives code that knows only a descriptor a way into typed fields. Each function gets the address
 * of a field as a void pointer and casts it back to the type of its template, so a descriptor must
 * name the very type that the field has; nothing checks this at run time.
 */
#pragma once

#include "engine/base/ordered_map.h"
#include "schema/message/descriptor.h"
#include "schema/message/message.h"

// The functions that descriptors point to, for the generated sources alone.
namespace Velmora::Detail {

// The caller owns the object; MessageDescriptor::New puts it into a unique_ptr.
template <class T>
ProtocolMessage* Create() {
    return new T;
}

// Reading gives null for an unset field. Writing creates the message when there is none and
// otherwise returns the present one with its contents.
template <class T>
inline constexpr SingleAccess Single = {
    [](const void* field) -> const ProtocolMessage* {
        const auto& value = *static_cast<const std::optional<T>*>(field);
        return value ? &*value : nullptr;
    },
    [](void* field) -> ProtocolMessage& {
        auto& value = *static_cast<std::optional<T>*>(field);
        return value ? *value : value.emplace();
    },
};

// The reference to an added element holds only until the next one is added, which may move the
// list.
template <class T>
inline constexpr ListAccess List = {
    [](const void* field) { return static_cast<const std::vector<T>*>(field)->size(); },
    [](const void* field, std::size_t index) -> const ProtocolMessage& {
        return (*static_cast<const std::vector<T>*>(field))[index];
    },
    [](void* field) -> ProtocolMessage& { return static_cast<std::vector<T>*>(field)->emplace_back(); },
    [](void* field, std::size_t count) { static_cast<std::vector<T>*>(field)->reserve(count); },
};

// A message inside a map is passed on as the address of its base, like everywhere else.
template <class Value>
auto Address(Value* value) {
    if constexpr (std::is_base_of_v<ProtocolMessage, Value>) {
        // The cast has to happen while the type is still known, because a void pointer can't be
        // adjusted to the base later.
        return static_cast<
            std::conditional_t<std::is_const_v<Value>, const ProtocolMessage*, ProtocolMessage*>>(value);
    } else {
        return value;
    }
}

// Every key type but std::string is described as Int32.
template <class Key, class Value>
inline constexpr MapAccess Map = {
    std::is_same_v<Key, std::string> ? SchemaKind::String : SchemaKind::Int32,
    [](const void* field) { return static_cast<const OrderedMap<Key, Value>*>(field)->size(); },
    [](const void* field, const MapAccess::Visitor& visitor) {
        for (const auto& [key, value] : *static_cast<const OrderedMap<Key, Value>*>(field)) {
            visitor(&key, Address(&value));
        }
    },
    [](const void* field, const void* key) -> const void* {
        const auto& map = *static_cast<const OrderedMap<Key, Value>*>(field);
        const auto found = map.find(*static_cast<const Key*>(key));
        return found == map.end() ? nullptr : Address(&found->second);
    },
    [](void* field, const void* key) -> void* {
        // Adds the key when it is new. The value is then made afresh, so a key that comes twice
        // starts empty the second time instead of mixing with the first.
        auto& value = (*static_cast<OrderedMap<Key, Value>*>(field))[*static_cast<const Key*>(key)];
        // As value = Value(), without compiling assignments for every message.
        std::destroy_at(&value);
        std::construct_at(&value);
        return Address(&value);
    },
};

}  // namespace Velmora::Detail
