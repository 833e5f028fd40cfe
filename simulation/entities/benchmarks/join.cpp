// Joining the game's own tables, and ten times as many of them. Each row of the larger set belongs to a copy
// of its thing, so that ten times the rows make ten times the contents.

#include <benchmark/benchmark.h>
#include <malloc.h>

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

struct JoinFigures {
    double seconds = 0;
    double longestFrame = 0;
    int frames = 0;
    std::size_t contents = 0;
};

// As at the start of the game, the rows are fresh: nobody has read their ids yet.
JoinFigures Join(const DatabaseContentRegistry::Identifiers& identifiers, int copies) {
    const RowStore rows = LoadRows(copies);
    SortedContent published;
    DatabaseContentRegistry registry;
    JoinFigures figures;
    for (bool isDone = false; !isDone; ++figures.frames) {
        PassAFrame();
        const auto start = std::chrono::steady_clock::now();
        if (figures.frames == 0) registry.StartRebuild(identifiers, rows);
        isDone = registry.RefreshContentRebuild(published);
        const std::chrono::duration<double> frame = std::chrono::steady_clock::now() - start;
        figures.seconds += frame.count();
        figures.longestFrame = std::max(figures.longestFrame, frame.count());
    }
    figures.contents = published.Count();
    return figures;
}

double Median(std::vector<JoinFigures> runs, double JoinFigures::* figure) {
    std::ranges::sort(runs, {}, figure);
    return runs[runs.size() / 2].*figure;
}

// Ten times the rows may take twelve times as long: the counter "ratio". The two sizes take turns, so that
// a busy machine slows both.
void JoinTables(benchmark::State& state) {
    // The first touch of a page can cost as much as the join. The small set fits into what the booted game has
    // freed, so the large one alone would pay for that, unless the heap keeps its pages from run to run.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);

    const auto identifiers = PlayedGame().Ask(DatabaseIdentifierRequest{}).identifiers;
    const TemporaryFolder folder;
    Application application;
    application.Get<Folders>().persistentData = folder;
    std::vector<JoinFigures> small, large;
    for (auto _ : state) {
        small.push_back(Join(identifiers, 1));
        large.push_back(Join(identifiers, 10));
        state.SetIterationTime(large.back().seconds);
    }
    state.counters["ratio"] = Median(large, &JoinFigures::seconds) / Median(small, &JoinFigures::seconds);
    state.counters["contents"] = static_cast<double>(large.back().contents);
    state.counters["frames"] = large.back().frames;
    state.counters["longest frame, ms"] = Median(large, &JoinFigures::longestFrame) * 1000;
}
BENCHMARK(JoinTables)->Iterations(30)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
