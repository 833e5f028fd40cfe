/*
 * Turns the bytes of a ranking file into a map from graphics processor names to ranks. The bytes
 * are decoded to text, read as JSON into a list of rows and put into the map one by one.
 */
#include "world/settings/gpu_rankings.h"

#include "data/packing/packed_text.h"
#include "engine/scene/json.h"

namespace Velmora {

namespace {

struct GPURankingsStaticData {
    std::string gpu;
    int rank = 0;

    static void Describe(Description& row) {
        row.Add("GPU", &GPURankingsStaticData::gpu);
        row.Add("Rank", &GPURankingsStaticData::rank);
    }
};

struct RankingTable {
    std::vector<GPURankingsStaticData> rows;

    static void Describe(Description& table) { table.Add("Data", &RankingTable::rows); }
};

}  // namespace

GPURankings ReadGPURankings(const GPURankingsFile& file) {
    RankingTable table;
    ReadJson(DecodeResourceText(file.bytes), table);
    GPURankings rankings;
    for (const GPURankingsStaticData& row : table.rows) {
        // emplace keeps the first entry and gives false for a name already there, so a repeated
        // name throws even when both ranks are equal.
        if (!rankings.emplace(row.gpu, row.rank).second)
            throw KeyError("The graphics processor '" + row.gpu + "' is ranked twice");
    }
    return rankings;
}

}  // namespace Velmora
