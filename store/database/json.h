#pragma once

// What the engine's JSON (engine/scene/json.h) lacks for the store's tables and the player's record: maps, and
// enumerations that may stand by name or by number. Include it wherever a Describe function has such members.

#include <charconv>

#include "engine/base/ordered_map.h"
#include "engine/scene/json.h"

namespace Velmora {

//   template <>
//   struct FieldKind<ShopItemType> : JsonEnumKind<ShopItemType> {};
template <class Enum>
struct JsonEnumKind {
    static void Read(Enum& value, const TextNode& text, FieldContext&) {
        for (const Enum known : EnumValues<Enum>()) {
            const auto lower = [](unsigned char letter) { return std::tolower(letter); };
            if (std::ranges::equal(text.Word(), EnumName(known), {}, lower, lower) ||
                text.Word() == std::to_string(static_cast<std::int64_t>(known))) {
                value = known;
                return;
            }
        }
        text.Fail("'" + text.Word() + "' is no " + std::string(TypeName<Enum>()));
    }
    static std::string Write(Enum value) { return EnumName(value); }
};

// The keys are texts or whole numbers.
template <class Key>
Key ReadMapKey(const std::string& name, const TextNode& place) {
    if constexpr (std::is_integral_v<Key>) {
        Key key{};
        const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), key);
        if (error != std::errc() || end != name.data() + name.size())
            place.Fail("'" + name + "' is no whole number");
        return key;
    } else {
        return name;
    }
}

template <class Key, class Value>
std::string ToJson(const OrderedMap<Key, Value>& map) {
    using Detail::ToJson;
    std::string text;
    for (const auto& [key, value] : map)
        text += (text.empty() ? "" : ",") + QuoteJson(FieldKind<Key>::Write(key)) + ":" + ToJson(value);
    return "{" + text + "}";
}

template <class Key, class Value>
struct FieldKind<OrderedMap<Key, Value>> {
    static void Read(OrderedMap<Key, Value>& map, const TextNode& text, FieldContext& context) {
        map.clear();
        for (const auto& [name, entry] : text.Entries())
            FieldKind<Value>::Read(map[ReadMapKey<Key>(name, entry)], entry, context);
    }
    static std::string Write(const OrderedMap<Key, Value>& map) { return ToJson(map); }
};

// An authored text as JSON: what looks like a number or a truth value is one.
std::string TextNodeToJson(const TextNode& text);

}  // namespace Velmora
