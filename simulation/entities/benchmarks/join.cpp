// Joining the game's own tables, and ten times as many of them. Each row of the larger set belongs to a copy
// of its thing, so that ten times the rows make ten times the contents.

#include <benchmark/benchmark.h>

#include <chrono>

#include "app/testing/played_game.h"
#include "data/database/database_content_registry.h"
#include "data/database/database_messages.h"
#include "engine/app/application.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "schema/tables/database_container.h"

namespace Velmora {
namespace {

// The ids of things end in a name, so the copy's number goes to the end.
void Rename(IDatabaseEntryGuid& row, const std::string& ending) {
    for (const FieldDescriptor& field : row.Descriptor().fields) {
        if (field.shape != FieldShape::Single || field.type.kind != SchemaKind::String) continue;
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
                for (const auto& row : entries) {
                    Rename(*row, "x" + std::to_string(copy));
                    row->SetGuid(row->Guid() + (std::uint64_t(copy) << 56));  // one copy after the other
                }
            }
            rows.SetEntries(entries);
        }
    }
    rows.Sort();
    return rows;
}

// Between two steps the game runs and draws a frame, which leaves nothing of ours in the processor's caches.
void PassAFrame() {
    static std::vector<char> memory(8 << 20);
    for (std::size_t i = 0; i < memory.size(); i += 64) ++memory[i];
    benchmark::ClobberMemory();
}

// As at the start of the game, the rows are fresh each time: nobody has read their ids yet, and they lie in
// memory as they came. So nothing is freed until the end; used memory would scatter the next rows.
void JoinTables(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    const auto identifiers = PlayedGame().Ask(DatabaseIdentifierRequest{}).identifiers;
    const TemporaryFolder folder;
    Application application;
    application.Get<Folders>().persistentData = folder;
    std::deque<std::pair<RowStore, SortedContent>> runs;
    std::vector<double> longestFrames;
    int frames = 0;
    std::size_t contents = 0;
    for (auto _ : state) {
        auto& [rows, published] = runs.emplace_back();
        rows = LoadRows(static_cast<int>(state.range(0)));
        DatabaseContentRegistry registry;
        Seconds all{}, longest{};
        for (bool isDone = false; !isDone; ++frames) {
            PassAFrame();
            const auto start = Clock::now();
            if (all == Seconds{}) registry.StartRebuild(identifiers, rows);
            isDone = registry.RefreshContentRebuild(published);
            const Seconds frame = Clock::now() - start;
            all += frame;
            longest = std::max(longest, frame);
        }
        state.SetIterationTime(all.count());
        longestFrames.push_back(longest.count() * 1000);
        contents = published.Count();
    }
    std::sort(longestFrames.begin(), longestFrames.end());
    state.counters["contents"] = static_cast<double>(contents);
    state.counters["frames"] = static_cast<double>(frames) / static_cast<double>(state.iterations());
    state.counters["longest frame, ms"] = longestFrames[longestFrames.size() / 2];
}
BENCHMARK(JoinTables)->Arg(1)->Arg(10)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
