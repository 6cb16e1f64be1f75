/*
 * Packs a tiny effect and a manifest that names its bundle into a temporary folder, then times
 * creating that effect through ResMgr and handing it back.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/device/Device.h"
#include "game/core/resources/ResMgr.h"
#include "tools/packer/Zip.h"

namespace {
// An effect by name, from its pool and back.
void PooledEffect(benchmark::State& state) {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-bundles";
    std::filesystem::create_directories(folder / "gameassetbundle");
    WriteZip(folder / "gameassetbundle/fxs", {{"fire.xml", "<Node><Node/><Node/></Node>"}});
    WriteZip(folder / "gameassetbundle/gameassetbundle", {{"assetbundlemanifest.manifest", "fxs\n"}});
    Device::SetPackageFolder(folder);
    for (auto _ : state) ResMgr::UnloadCreate(ResMgr::CreateGoRes("fxs", "fire", Vec3(1, 0, 0), Vec3(0, 0, 1)));
    // Whatever ResMgr still keeps is unloaded before the folder with its bundles is deleted.
    ResMgr::UnloadAll(true);
    std::filesystem::remove_all(folder);
}
BENCHMARK(PooledEffect);
}  // namespace
