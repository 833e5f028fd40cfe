#pragma once

// More of JSON for the framework's files: dates, vectors, and texts or maps on their own.

#include "engine/base/date_time.h"
#include "store/database/json.h"

namespace Velmora {

template <>
struct FieldKind<DateTime> {
    static void Read(DateTime& value, const TextNode& text, FieldContext&) {
        const std::optional<DateTime> time = DateTime::Parse(text.Word());
        if (!time) text.Fail("'" + text.Word() + "' is no date");
        value = *time;
    }
    static std::string Write(DateTime value) { return value.ToString("o"); }
};

// A text or a map on its own is JSON too.
template <class T>
std::string ObjectToCompactJson(const T& value) {
    using Detail::ToJson;
    return ToJson(value);
}

// One member or item a line, two blanks a level.
std::string IndentJson(std::string_view json);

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
