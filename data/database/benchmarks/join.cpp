// Joining the game's own tables, and ten times as many of them. Each row of the larger set belongs to a copy
// of its thing, so that ten times the rows make ten times the contents.

#include <benchmark/benchmark.h>

#include <chrono>

#include "data/database/database_content_registry.h"
#include "data/testing/sample_content.h"
#include "engine/app/application.h"
#include "engine/files/folders.h"
#include "schema/tables/database_container.h"

namespace Velmora {
namespace {

// The ids of things end in a name, so the copy's number goes to the end.
void Rename(IDatabaseEntryGuid& row, const std::string& ending) {
    for (const FieldDescriptor& field : row.Descriptor().fields) {
        if (field.shape != FieldShape::Single || field.type.kind != FieldKind::String) continue;
        auto& text = *static_cast<std::string*>(field.In(row));
        if (field.name == "uniqueId" || (field.name.ends_with("UniqueId") && !text.empty())) text += ending;
    }
}

RowStore LoadRows(int copies) {
    RowStore rows;
    const Path bundle = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() /
                        "content/DatabaseBundle";
    for (const Path& path : ListFiles(bundle, "*.bytes")) {
        const auto container = ProtocolDatabaseContainer::CreateInstance(ReadFile(path));
        for (int copy = 0; copy < copies; ++copy) {
            DatabaseTable::Entries entries;
            DatabaseUnpackerHelper::TryUnpack(*container)->GetEntries(entries);
            if (copy > 0) {
                for (const auto& row : entries) Rename(*row, "x" + std::to_string(copy));
            }
            rows.SetEntries(entries);
        }
    }
    rows.Sort();
    return rows;
}

void JoinSampleContent(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    Application application;
    application.Get<Folders>().persistentData = std::filesystem::temp_directory_path() / "velmora_join";
    const RowStore rows = LoadRows(static_cast<int>(state.range(0)));
    const auto identifiers = SampleContent::Identifiers();
    DatabaseContentRegistry registry;
    SortedContent published;
    Clock::duration longest{};
    int frames = 0;
    for (auto _ : state) {
        published.Clear();
        registry.StartRebuild(identifiers);
        for (bool isDone = false; !isDone; ++frames) {
            const auto start = Clock::now();
            isDone = registry.RefreshContentRebuild(rows, published);
            longest = std::max(longest, Clock::now() - start);
        }
    }
    state.counters["contents"] = static_cast<double>(published.Count());
    state.counters["frames"] = static_cast<double>(frames) / static_cast<double>(state.iterations());
    state.counters["longest frame, ms"] = std::chrono::duration<double, std::milli>(longest).count();
}
BENCHMARK(JoinSampleContent)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
