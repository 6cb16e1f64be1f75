/*
 * Plays the part of a download source and of repeated starts of the game. Offer puts a bundle into
 * the source folder and remembers its line, Sign or SignAs turns the remembered lines into a
 * signed list, and Update runs one start and answers which text the game then sees. Offers must
 * come before the signing, and each list holds only those made since the previous one.
 */
#include "game/core/resources/ABUpdate.h"

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/resources/FileHelper.h"
#include "tests/game/core/resources/BundleFolder.h"
#include "tests/game/core/resources/SigningKey.h"

namespace {
// A packaged bundle "pets" and a source that holds others.
class ABUpdateTest : public BundleFolderTest {
protected:
    ABUpdateTest() {
        Settings::Set("update.source", (folder / "source").string());
        WriteBundle("pets", {{"wolf.txt", "packaged"}});
        WriteManifest("pets\n");
    }
    // The tests overwrite the source, the key and the game's version; they must not carry over
    // into other tests.
    ~ABUpdateTest() override { Settings::Reload(); }

    // Offers a bundle with one text; `listed` stands in the list in place of its digest.
    void Offer(const std::string& name, const std::string& text, std::string listed = {}) {
        std::filesystem::path file = folder / "source" / name;
        std::filesystem::create_directories(file.parent_path());
        ASSERT_EQ(WriteZip(file, {{"wolf.txt", text}}), "");
        // Digest and size are those of the zipped file, not of the text in it, since the file is
        // what gets downloaded.
        std::string bytes = *ReadFile(file);
        lines += Format("{0},{1},{2}\n", name, listed.empty() ? RecordCodec::GetMD5(bytes) : listed, bytes.size());
    }
    // The list is named after this version of the game and the letter, unless another name is given.
    void Sign(const std::string& letter) { SignAs(Device::GetVersion() + letter); }
    void SignAs(const std::string& version) {
        // The exchange empties the lines while it reads them, so a bundle that should stay on
        // offer has to be offered again before the next signing.
        const std::string list = "version," + version + "\n" + std::exchange(lines, {});
        WriteFileSafely(folder / "source/assetbundleConfig_Android", list);
        // The signature covers the exact bytes of the list, its version line included; even one
        // more line break makes it invalid.
        WriteFileSafely(folder / "source/assetbundleConfig_Android.sig", key.Sign(list));
    }
    // Runs an update, as at a start of the game, and answers what the wolf says then.
    std::string Update(const char* path = "pets/wolf") {
        // Closes resident bundles too, so that nothing from the previous start answers the load
        // below. What was downloaded earlier is then taken into use before the update looks for
        // more, in the order of a real start.
        ResMgr::UnloadAll(true);
        ABUpdate::UseDownloaded();
        Ref<ABUpdate> update = Node::Create("Update")->Add<ABUpdate>();
        // An update that never finishes stops after 100 frames and fails the check below instead
        // of hanging.
        for (int i = 0; i < 100 && !update->m_bLoaded; ++i) RunFrame();
        EXPECT_TRUE(update->m_bLoaded);
        update->GetNode().Destroy();
        auto wolf = ResMgr::LoadAsset<Bytes>(path);
        return wolf ? wolf->text : "";
    }
    std::size_t CountDownloaded() {
        return FileHelper::GetFolderAllFiles(AssetPath::persistBundleCfgDataPath()).size();  // with the list
    }

    SigningKey key;
    std::string lines;
};
}  // namespace

TEST_F(ABUpdateTest, NewerBundlesTakeThePlaceOfTheirOwn) {
    EXPECT_EQ(Update(), "packaged");
    Offer("pets", "second");
    Offer("fxs/new", "new");
    Sign("a");
    EXPECT_EQ(Update(), "second");
    EXPECT_EQ(Update("fxs/new/wolf"), "new");
    // Two bundles and the list.
    EXPECT_EQ(CountDownloaded(), 3u);
    std::filesystem::remove_all(folder / "source");
    EXPECT_EQ(Update(), "second");  // without network
    Offer("pets", "packaged");
    Sign("b");
    // The offer equals the packaged bundle, so no download is needed for it, and the older ones
    // are cleared away: of three files only the list is left.
    EXPECT_EQ(Update(), "packaged");
    EXPECT_EQ(CountDownloaded(), 1u);
}

TEST_F(ABUpdateTest, AFailureLeavesAllAsItWas) {
    Offer("pets", "second");
    Sign("a");
    EXPECT_EQ(Update(), "second");
    Offer("pets", "third");
    // The digest in the list does not fit the file, so this bundle is refused after download.
    Offer("fxs", "damaged", std::string(32, '0'));
    Sign("b");
    // The new pets bundle is sound, but one bad bundle stops the whole list; otherwise the game
    // would run with a mixture of two.
    EXPECT_EQ(Update(), "second");
    EXPECT_TRUE(TookError("fxs is not the one of the list"));
    Offer("pets", "third");
    Offer("fxs", "good");
    Sign("b");
    // The list still names it but the source no longer has it, so "third" can only come from what
    // the failed update kept.
    std::filesystem::remove(folder / "source/pets");  // it waits beside the old one since the last time
    EXPECT_EQ(Update(), "third");
}

TEST_F(ABUpdateTest, BundlesForAnotherVersionOfTheGameAreLeftAlone) {
    Offer("pets", "second");
    Sign("a");
    EXPECT_EQ(Update(), "second");
    const std::string own = Device::GetVersion();
    // The last two begin with the game's own version, so comparing only the beginning would let
    // them in. What may follow it is a letter, as in Sign.
    for (const std::string& version : {std::string("1.0a"), std::string("99.0a"), own + "1", own + ".1"}) {
        Offer("pets", "another");
        SignAs(version);
        EXPECT_EQ(Update(), "second") << version;
    }
    std::filesystem::remove_all(folder / "source");
    // The list on disk was made for the former version, so its bundles no longer count, even with
    // no source to replace them.
    Settings::Set("app.version", "99.0");  // installed over it, with newer bundles of its own
    EXPECT_EQ(Update(), "packaged");
}

TEST_F(ABUpdateTest, ADownloadedBundleThatWasCutShortGivesWayToThePackagedOne) {
    Offer("pets", "second");
    Sign("a");
    EXPECT_EQ(Update(), "second");
    std::filesystem::remove_all(folder / "source");
    // The source is already gone, so the shortened file cannot be fetched again and the update has
    // to fall back.
    for (const std::string& file : FileHelper::GetFolderAllFiles(AssetPath::persistBundleCfgDataPath()))
        if (file.find("pets") != file.npos) std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1);
    EXPECT_EQ(Update(), "packaged");
}

TEST_F(ABUpdateTest, WhatWasDownloadedNeedsTheKeyAtEveryStart) {
    Offer("pets", "second");
    Sign("a");
    EXPECT_EQ(Update(), "second");
    const std::string own = Settings::Text("download.key");
    Settings::Set("download.key", "");
    EXPECT_EQ(Update(), "packaged");
    Settings::Set("download.key", own);
    EXPECT_EQ(Update(), "second");

    // Without the source the stored list cannot be replaced. The line break added to it spoils its
    // signature, and the downloaded bundle is dropped along with it.
    std::filesystem::remove_all(folder / "source");
    for (const std::string& file : FileHelper::GetFolderAllFiles(AssetPath::persistBundleCfgDataPath()))
        if (file.find("assetbundleConfig") != file.npos) WriteFileSafely(file, *ReadFile(file) + "\n");
    EXPECT_EQ(Update(), "packaged");
    EXPECT_TRUE(TookError("not signed"));
}

TEST_F(ABUpdateTest, OnlyTheGamesOwnListsCount) {
    Offer("pets", "stranger");
    Sign("a");
    std::string list = *ReadFile(folder / "source/assetbundleConfig_Android");
    // Changed after signing, while the signature file stays as it was.
    WriteFileSafely(folder / "source/assetbundleConfig_Android", list + "\n");
    EXPECT_EQ(Update(), "packaged");
    EXPECT_TRUE(TookError("not signed"));
    // Names become paths, so a step upwards, an absolute path, an empty part, a leading dot, a
    // capital, a backslash and a foreign sign each spoil the list.
    for (const char* name : {"../pets", "/etc/pets", "a//b", ".pets", "Pets", "a\\b", "pets#2"}) {
        EXPECT_FALSE(ABUpdate::ReadList(Format("{0},00,1", name))) << name;
        EXPECT_TRUE(TookError("wrong line"));
    }
    // In turn: no size, a size that is no number, a negative one, the same bundle twice, and a
    // version that contains a path.
    for (const char* text : {"pets,00", "pets,00,x", "pets,00,-1", "pets,00,1\npets,00,1", "version,../1"})
        EXPECT_FALSE(ABUpdate::ReadList(text)) << text;
    // Windows line ends and empty lines are accepted, and the bundle takes its version from the
    // line above it.
    EXPECT_EQ(ABUpdate::ReadList("version,7\r\n\r\npets,00,1\r\n")->at("pets").version, "7");
}
