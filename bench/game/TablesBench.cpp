/*
 * Times two uses of the real packed tables: loading all of them, and finding single item records
 * by id. Both first read the table texts into memory, so the disk stays out of the timed loops,
 * and then make TableResMgr take its texts from that map. Without packed content both are skipped
 * with an error.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/assets/Bundle.h"
#include "game/core/tables/Catalogue.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"

namespace {
// All packed tables, as the program finds them when it runs from the build folder or the repository.
std::map<std::string, std::string> ReadAssets() {
    // Stays empty when neither folder has the bundle, which the benchmarks take as a sign to skip.
    // When both have it, build/content wins, as it is tried last.
    std::map<std::string, std::string> assets;
    std::shared_ptr<Bundle> bundle;
    for (const char* folder : {"content", "build/content"})
        if (std::string file = std::string(folder) + "/gameassetbundle/tableres"; std::filesystem::exists(file))
            bundle = Bundle::Open(file);
    for (int index = 0; bundle && index <= int(TableIdx::cIdxPetConn); ++index)
        if (const TableEntry* entry = FindTable(TableIdx(index)))
            assets[entry->asset] = bundle->Load<Bytes>(entry->asset)->text;
    return assets;
}

// The source keeps a reference to the map, so the map must outlive each table load that goes
// through it.
void UseAssets(const std::map<std::string, std::string>& assets) {
    TableResMgr::Instance()->SetSource([&assets](const std::string& asset) { return std::optional(assets.at(asset)); });
}
}  // namespace

static void TablesLoadAll(benchmark::State& state) {
    const std::map<std::string, std::string> assets = ReadAssets();
    if (assets.empty()) return state.SkipWithError("the content is not packed");
    std::size_t bytes = 0;
    for (const auto& [asset, text] : assets) bytes += text.size();
    int records = 0;
    for (auto _ : state) {
        UseAssets(assets);
        // Starts again in each round, so the counter shows the records of one full load.
        records = 0;
        for (int index = 0; index <= int(TableIdx::cIdxPetConn); ++index)
            if (FindTable(TableIdx(index))) records += TableResMgr::Instance()->GetTable(TableIdx(index))->Count();
    }
    state.counters["records"] = records;
    state.counters["bytes"] = double(bytes);
}
BENCHMARK(TablesLoadAll)->Unit(benchmark::kMillisecond);

static void TableFind(benchmark::State& state) {
    const std::map<std::string, std::string> assets = ReadAssets();
    if (assets.empty()) return state.SkipWithError("the content is not packed");
    UseAssets(assets);
    std::vector<std::uint32_t> ids;
    // Collected before the timed loop, so the lookups do not pay for reading through the whole
    // table.
    for (const Rec<ResItemData>& item : GetAllRecord<ResItemData>()) ids.push_back(item->id);
    std::size_t at = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(GetRecordById<ResItemData>(ids[at])->quality);
        // Walks through all ids and starts over: with three of them, 0, 1, 2, 0. The lookups thus
        // do not repeat a single record.
        at = at + 1 < ids.size() ? at + 1 : 0;
    }
}
BENCHMARK(TableFind);
