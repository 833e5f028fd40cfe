#pragma once

// What the engine's JSON (engine/scene/json.h) lacks for the framework's files: maps, dates, and enumerations
// that may stand by name or by number. Include it wherever a Describe function has such members.

#include <charconv>

#include "engine/base/date_time.h"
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

template <>
struct FieldKind<DateTime> {
    static void Read(DateTime& value, const TextNode& text, FieldContext&) {
        const std::optional<DateTime> time = DateTime::Parse(text.Word());
        if (!time) text.Fail("'" + text.Word() + "' is no date");
        value = *time;
    }
    static std::string Write(DateTime value) { return value.ToString("o"); }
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

// A text or a map on its own is JSON too.
template <class T>
std::string ObjectToCompactJson(const T& value) {
    using Detail::ToJson;
    return ToJson(value);
}

// One member or item a line, two blanks a level.
std::string IndentJson(std::string_view json);

// An authored text as JSON: what looks like a number or a truth value is one.
std::string TextNodeToJson(const TextNode& text);

// Vectors as objects, {"x":1,"y":2}; the engine's own form is a list.
template <int Size>
struct VectorConverter {
    using Vector = glm::vec<Size, float>;
    static constexpr const char* Names[] = {"x", "y", "z", "w"};

    static std::string WriteJson(const Vector& vector) {
        OrderedMap<std::string, float> members;
        for (int i = 0; i < Size; ++i) members[Names[i]] = vector[i];
        return ToJson(members);
    }
    static Vector ReadJson(const TextNode& text) {
        Vector vector(0);
        for (int i = 0; i < Size; ++i) {
            if (const TextNode* member = text.Find(Names[i]))
                vector[i] = static_cast<float>(member->AsNumber());
        }
        return vector;
    }
};
using Vec2Conv = VectorConverter<2>;
using Vec3Conv = VectorConverter<3>;
using Vec4Conv = VectorConverter<4>;

namespace ConverterKeys {
inline constexpr std::string_view STATIC_ID_KEY = "staticId";
}

}  // namespace Velmora
