#pragma once
// A package folder with bundles of the test's own, and the frames of the root that drive pools and bundles.
#include <filesystem>

#include "engine/device/Device.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/types/Language.h"
#include "tests/engine/Harness.h"
#include "tools/packer/Zip.h"

class BundleFolderTest : public EngineTest {
protected:
    BundleFolderTest() {
        ResMgr::UnloadAll(true);  // what a game before it left open
        std::filesystem::remove_all(folder);
        Device::SetPackageFolder(folder / "package");
        Device::SetDataFolder(folder / "data");
    }
    ~BundleFolderTest() override {
        ResMgr::UnloadAll(true);
        AssetPath::InitBundlepath({});
        std::filesystem::remove_all(folder);
    }

    void WriteBundle(const std::string& name, const ZipEntries& entries) {
        std::filesystem::path file = folder / "package" / AssetPath::bundleConfig / name;
        std::filesystem::create_directories(file.parent_path());
        ASSERT_EQ(WriteZip(file, entries), "");
    }
    // Lines "bundle dependency dependency".
    void WriteManifest(const std::string& lines) {
        WriteBundle("gameassetbundle", {{"assetbundlemanifest.manifest", lines}});
        ABManager::TryReLoadManifest();
    }
    void Play(double seconds) {
        for (double end = now + seconds; now < end - Clock::tolerance;) {
            RunFrame();
            GopoolMgr::UpdateImp();
        }
    }
    static int Refs(std::string_view bundle) {
        Rec<AssetBundleInfo> info = ABManager::Find(bundle);
        return info ? info->refCount : -1;  // not open
    }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("game" + std::to_string(getpid()));
};
