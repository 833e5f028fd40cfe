/*
 * Converts numbers, rotations, colours and rectangles between text and value, and finds the object
 * that a path names. The FieldKind functions of rotations and rectangles pass their parts as plain
 * float arrays to ReadNumbers and WriteNumbers, so they share one list syntax. Unusable input ends
 * in text.Fail, and the lines after such a call rely on it not returning.
 */
#include "engine/scene/field_kinds.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/graphics/shapes/palette.h"

namespace Velmora {

namespace Detail {

SceneObject& ObjectAt(std::string_view path, const TextNode& text, const FieldContext& context) {
    if (!context.object) text.Fail("a reference to a scene object can't stand here");
    Ref<SceneObject> found;
    if (path.starts_with('/')) {
        // For "/House/Door" slash is 6: the root is compared with "House" and Find gets "/Door".
        // For "/House" the search gives npos, which min turns into the length, since substr would
        // throw on npos.
        const auto slash = std::min(path.find('/', 1), path.size());
        const auto look = [&](SceneObject& root) {
            if (!found && root.Name() == path.substr(1, slash - 1)) found = root.Find(path.substr(slash));
        };
        SceneObject* own = context.object;
        while (own->Parent()) own = own->Parent();
        // The object's own tree comes first, so it wins over another root of the same name; once
        // something is found, look does nothing more.
        look(*own);
        for (const auto& root : context.roots) look(*root);
    } else {
        found = context.object->Find(path);
    }
    if (!found)
        text.Fail(fmt::format("there is no object '{}' seen from '{}'", path, context.object->Path()));
    return *found;
}

std::string WriteJsonNumber(double value) {
    return std::isfinite(value) ? fmt::format("{}", value) : "0";
}
// Not widened to double: 0.1f stays "0.1" here, where the double overload would print
// 0.10000000149011612.
std::string WriteJsonNumber(float value) {
    return std::isfinite(value) ? fmt::format("{}", value) : "0";
}

std::string WriteNumber(double value) {
    // Six significant digits keep the text short but not exact: 1234567 becomes 1.23457e+06.
    return fmt::format("{:.6g}", value);
}

void ReadNumbers(const TextNode& text, float* values, int count) {
    if (text.IsWord()) {  // one number stands for all
        std::fill_n(values, count, static_cast<float>(text.AsNumber()));
        return;
    }
    const auto& items = text.Items();
    if (static_cast<int>(items.size()) != count)
        text.Fail(fmt::format("{} numbers were expected here", count));
    for (int i = 0; i < count; ++i) values[i] = static_cast<float>(items[i].AsNumber());
}

std::string WriteNumbers(const float* values, int count) {
    std::string text;
    // The opening bracket comes with the first number, so count has to be at least 1.
    for (int i = 0; i < count; ++i) text += (i ? ", " : "[") + WriteNumber(values[i]);
    return text + "]";
}

}  // namespace Detail

void FieldKind<Quaternion>::Read(Quaternion& value, const TextNode& text, FieldContext&) {
    Vector3 angles{0, 0, 0};
    Detail::ReadNumbers(text, &angles[0], 3);
    value = FromEuler(angles);
}

std::string FieldKind<Quaternion>::Write(const Quaternion& value) {
    // Several sets of angles can describe one rotation, so the text may differ from what was read.
    const Vector3 angles = ToEuler(value);
    return Detail::WriteNumbers(&angles[0], 3);
}

namespace {

// "Ink" or "Ink 25%".
bool ReadPaletteColor(std::string_view word, Color& value) {
    // In "Ink 25%" blank is 3, from_chars reads 25 and stops at "%", and alpha becomes 0.25. "Ink
    // 25" is refused, because the rest has to be exactly "%".
    const auto blank = word.find(' ');
    const Color* found = Palette::Find(word.substr(0, blank));
    if (!found) return false;
    value = *found;
    if (blank == std::string_view::npos) return true;
    int percent = 0;
    const auto [end, error] = std::from_chars(word.data() + blank + 1, word.data() + word.size(), percent);
    value.a = static_cast<float>(percent) / 100;
    return error == std::errc() && std::string_view(end, word.data() + word.size()) == "%";
}

}  // namespace

void FieldKind<Color>::Read(Color& value, const TextNode& text, FieldContext&) {
    const std::string& word = text.Word();
    if (ReadPaletteColor(word, value)) return;
    const std::optional<Color> parsed = ParseColor(word);
    if (!parsed)
        text.Fail("'" + word +
                  "' is no colour; write \"#RRGGBB\", \"#RRGGBBAA\", or a name of the palette, \"Ink\" or "
                  "\"Ink 25%\"");
    value = *parsed;
}

std::string FieldKind<Color>::Write(const Color& value) {
    // Clamping keeps each part within two hex digits; 0.5 gives 127.5, rounded to 128, written 80.
    const auto part = [](float share) { return std::lround(std::clamp(share, 0.0f, 1.0f) * 255); };
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", part(value.r), part(value.g), part(value.b),
                       part(value.a));
}

void FieldKind<Rect>::Read(Rect& value, const TextNode& text, FieldContext&) {
    float numbers[4];
    Detail::ReadNumbers(text, numbers, 4);
    value = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
}

std::string FieldKind<Rect>::Write(const Rect& value) {
    const float numbers[] = {value.position.x, value.position.y, value.size.x, value.size.y};
    return Detail::WriteNumbers(numbers, 4);
}

// Each line here answers an extern template line in the header; without it the linker would miss
// that kind's functions.
template class Detail::MemberField<bool>;
template class Detail::MemberField<int>;
template class Detail::MemberField<float>;
template class Detail::MemberField<double>;
template class Detail::MemberField<std::string>;
template class Detail::MemberField<Vector2>;
template class Detail::MemberField<Vector3>;
template class Detail::MemberField<Color>;
template class Detail::MemberField<Ref<SceneObject>>;

}  // namespace Velmora
