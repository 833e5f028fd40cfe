/*
 * Turns the written forms of a curve into Curve objects and writes a curve back as text.
 * ReadCurves picks the form, reads the points with all their numbers at once, and then splits them
 * into one curve per number. The field kind for a single curve is the same path with a count of 1.
 */
#include "engine/animation/curve_text.h"

#include <fmt/format.h>

#include <charconv>
#include <limits>

namespace Velmora {

namespace {

using Points = std::vector<std::pair<float, std::vector<float>>>;

// The whole word has to be a number: "0.5" is accepted, while "0.5s" leaves a rest behind and
// fails.
float ReadTime(const TextNode::Entry& entry) {
    float time = 0;
    const std::string& word = entry.first;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), time);
    if (error != std::errc() || end != word.data() + word.size()) {
        entry.second.Fail("'" + word + "' is no time; a curve is written { 0: first, 0.5: next }");
    }
    return time;
}

// A truth value becomes 1 or 0 in every number, which lets a switch such as an object's activity
// be moved by a curve.
std::vector<float> ReadValues(const TextNode& text, int count) {
    if (text.IsWord() && (text.Word() == "true" || text.Word() == "false"))
        return std::vector<float>(count, text.AsBool());
    std::vector<float> values(count);
    Detail::ReadNumbers(text, values.data(), count);
    return values;
}

Points ReadPoints(const TextNode& text, int count) {
    Points points;
    for (const TextNode::Entry& entry : text.Entries()) {
        points.emplace_back(ReadTime(entry), ReadValues(entry.second, count));
    }
    return points;
}

// The tangent is put on the outgoing side of each key. With 0 both ends of a segment are flat,
// which eases; with infinity Curve::At holds the value until the next key.
std::vector<Curve> WithTangents(const Points& points, int count, float tangent) {
    std::vector<Curve> curves;
    for (int i = 0; i < count; ++i) {
        std::vector<CurveKey> keys;
        for (const auto& [time, values] : points) keys.push_back({time, values[i], 0, tangent});
        curves.emplace_back(std::move(keys));
    }
    return curves;
}

Curve ReadKeys(const TextNode& text) {
    std::vector<CurveKey> keys;
    for (const TextNode& item : text.Items()) {
        float numbers[4];
        Detail::ReadNumbers(item, numbers, 4);
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    return Curve(std::move(keys));
}

}  // namespace

std::vector<Curve> ReadCurves(const TextNode& text, int count) {
    // A plain value becomes one key at time 0, which Curve::At extends in both directions.
    if (!text.HasEntries()) return WithTangents({{0, ReadValues(text, count)}}, count, 0);
    if (const TextNode* smooth = text.Find("smooth"))
        return WithTangents(ReadPoints(*smooth, count), count, 0);
    if (const TextNode* steps = text.Find("steps")) {
        return WithTangents(ReadPoints(*steps, count), count, std::numeric_limits<float>::infinity());
    }
    if (const TextNode* keys = text.Find("keys")) {
        // One row of keys holds a single value with its two slopes, so it can't be spread over
        // several numbers.
        if (count != 1) keys->Fail("keys with slopes belong to a single number, such as position.x");
        return {ReadKeys(*keys)};
    }
    const Points points = ReadPoints(text, count);
    std::vector<Curve> curves;
    for (int i = 0; i < count; ++i) {
        std::vector<std::pair<float, float>> line;
        for (const auto& [time, values] : points) line.emplace_back(time, values[i]);
        curves.push_back(Curve::Through(line));
    }
    return curves;
}

void FieldKind<Curve>::Read(Curve& value, const TextNode& text, FieldContext&) {
    // A count of 1 gives exactly one curve in each form, so there is a front to take.
    value = ReadCurves(text, 1).front();
}

// Uses the keys form because it is the one that states both slopes. Numbers are rounded to six
// significant digits, so a curve read back may differ slightly from the one written.
std::string FieldKind<Curve>::Write(const Curve& value) {
    std::string text;
    for (const CurveKey& key : value.Keys()) {
        text += fmt::format("{}[{:.6g}, {:.6g}, {:.6g}, {:.6g}]", text.empty() ? "" : ", ", key.time,
                            key.value, key.inTangent, key.outTangent);
    }
    return "{ keys: [" + text + "] }";
}

}  // namespace Velmora
