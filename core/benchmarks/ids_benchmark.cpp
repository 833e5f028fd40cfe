/*
 * Times ids against plain strings: looking up a known text, copying and comparing, and matching a
 * kind against a dynamic cast.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <unordered_map>
#include <vector>

#include "core/ids/unique_id.h"

// Ids stand beside what they are measured against: one look-up of the same texts in a hash map, and a copy or
// a comparison of the plain texts.

namespace Velmora {
namespace {

// The texts share a long beginning and differ only in the number at the end, so a comparison can't
// stop early. At 26 to 28 characters they exceed the inline buffer of common string
// implementations, so copying one allocates.
std::vector<std::string> Texts() {
    std::vector<std::string> texts;
    for (int i = 0; i < 1000; ++i) texts.push_back("AC_Property_Brown_Terrain" + std::to_string(i));
    return texts;
}

// Walks the texts in a circle; the compiler must not drop the unused result.
template <class Step>
void ForEachText(benchmark::State& state, Step step) {
    const auto texts = Texts();
    std::size_t i = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(step(texts[i]));
        if (++i == texts.size()) i = 0;
    }
}

void KnownText_HashMap(benchmark::State& state) {
    std::unordered_map<std::string, int> map;
    for (const auto& text : Texts()) map.emplace(text, 1);
    ForEachText(state, [&](const std::string& text) { return map.find(text)->second; });
}
BENCHMARK(KnownText_HashMap);

void KnownText_UniqueId(benchmark::State& state) {
    // Makes every id once before timing starts, so that the loop meets only known texts.
    for (const auto& text : Texts()) UniqueId{text};
    ForEachText(state, [](const std::string& text) { return UniqueId(text); });
}
BENCHMARK(KnownText_UniqueId);

template <class Value>
void CopyAndCompare(benchmark::State& state) {
    std::vector<Value> values;
    for (const auto& text : Texts()) values.push_back(Value(text));
    std::size_t i = 0;
    for (auto _ : state) {
        const Value copy = values[i];
        // The index moves on before the comparison, so the copy meets its neighbour, 0 against 1
        // and finally 999 against 0, and the two always differ.
        if (++i == values.size()) i = 0;
        benchmark::DoNotOptimize(copy == values[i]);
    }
}
BENCHMARK(CopyAndCompare<std::string>);
BENCHMARK(CopyAndCompare<UniqueId>);

void Match_DynamicCast(benchmark::State& state) {
    struct Building {
        virtual ~Building() = default;
    };
    // The cast asks for the class in the middle, not for the object's own.
    struct Residential : Building {};
    struct House final : Residential {};
    const std::unique_ptr<Building> building = std::make_unique<House>();
    for (auto _ : state) benchmark::DoNotOptimize(dynamic_cast<const Residential*>(building.get()));
}
BENCHMARK(Match_DynamicCast);

void Match_UniqueId(benchmark::State& state) {
    const UniqueId pattern("AC_Building"), id("AC_Residential_House_s1_Villa");
    for (auto _ : state) benchmark::DoNotOptimize(pattern.Match(id));
}
BENCHMARK(Match_UniqueId);

}  // namespace
}  // namespace Velmora
