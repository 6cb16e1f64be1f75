/*
 * Runs the file, gzip and bundle path helpers, the file ones against real files in a temporary
 * folder. Trees are written below a, copied to b and read back; b is not made beforehand, so in
 * the second test it serves as what is missing. The last test changes the path table of AssetPath,
 * which the base fixture empties again at the end.
 */
#include "game/core/resources/FileHelper.h"

#include "engine/base/Files.h"
#include "tests/game/core/resources/BundleFolder.h"

namespace {
class FileHelperTest : public BundleFolderTest {
protected:
    std::string a = (folder / "a").string(), b = (folder / "b").string();
    void Write(const std::string& file, const std::string& text) {
        FileHelper::CreateFolder(std::filesystem::path(file).parent_path().string());
        ASSERT_TRUE(WriteFileSafely(file, text));
    }
};
}  // namespace

TEST_F(FileHelperTest, CopiesAndClearsFolders) {
    Write(a + "/x", "1");
    Write(a + "/deep/er/y", "22");
    EXPECT_TRUE(FileHelper::CopyFolder(a, b));
    // The files of a folder come before those of the folders below it.
    EXPECT_EQ(FileHelper::GetFolderAllFiles(b), (std::vector<std::string>{b + "/x", b + "/deep/er/y"}));
    Write(a + "/x", "changed");
    EXPECT_FALSE(FileHelper::CopyFolder(a, b));  // never over a file
    EXPECT_EQ(FileHelper::GetFileBytes(b + "/x"), "1");
    EXPECT_TRUE(FileHelper::CopyFilesDirectory(a, b));
    EXPECT_EQ(FileHelper::GetFileBytes(b + "/x"), "changed");
    EXPECT_EQ(FileHelper::GetSubFoldersNameWithoutPath(b), std::vector<std::string>{"deep"});
    FileHelper::ClearFolder(b);
    EXPECT_TRUE(FileHelper::FolderIsExist(b));
    EXPECT_TRUE(FileHelper::GetFolderAllFiles(b).empty());
    FileHelper::DeleteFolder(a);
    EXPECT_FALSE(FileHelper::FolderIsExist(a));
}

TEST_F(FileHelperTest, AnswersForWhatIsMissing) {
    EXPECT_EQ(FileHelper::CopyFile(a, b), FileHelper::NoSource);
    Write(a, std::string(2047, 'x'));
    // The size counts whole kilobytes: 2047 / 1024 is cut to 1.
    EXPECT_EQ(FileHelper::GetFileSize(folder.string(), "a"), 1);
    EXPECT_EQ(FileHelper::GetFileSize(b, "a"), 0);
    // The folder b/none is not there, and CopyFile does not make it.
    EXPECT_EQ(FileHelper::CopyFile(a, b + "/none/x"), FileHelper::CopyFailed);
    EXPECT_FALSE(FileHelper::GetFileBytes(b));
    EXPECT_TRUE(FileHelper::GetSubFoldersNameWithoutPath(b).empty());
    EXPECT_FALSE(FileHelper::DeleteFile(b));
}

TEST_F(FileHelperTest, GzipGivesBackWhatItTook) {
    std::string text;
    // The largest square, 49999 * 49999 = 2499900001, fits 32 bits unsigned but not signed.
    for (unsigned i = 0; i < 50000; ++i) text += char(i * i % 251);
    std::string packed = GzipHelper::GzipCompress(text);
    EXPECT_EQ(GzipHelper::GzipDecompress(packed), text);
    EXPECT_EQ(GzipHelper::GzipDecompress(GzipHelper::GzipCompress("")), "");
    // One flipped bit or a missing tail must give nothing at all, which is not the same as the
    // empty text above.
    packed[packed.size() / 2] ^= 1;
    EXPECT_FALSE(GzipHelper::GzipDecompress(packed));
    EXPECT_FALSE(GzipHelper::GzipDecompress(packed.substr(0, 100)));
}

TEST_F(FileHelperTest, DownloadedBundlesReplacePackagedOnes) {
    std::string packaged = (folder / "package/gameassetbundle/uiprefabs/uibag").string();
    EXPECT_EQ(AssetPath::GetBundlePath("uiprefabs/UIBag"), packaged);
    AssetHashCfg bundle{.abname = "uiprefabs/uibag", .isPersistPath = true, .version = "2"};
    AssetPath::InitBundlepath({{"uiprefabs/uibag", bundle}});
    // The version follows the name after a '#', so each version has a file of its own.
    EXPECT_EQ(AssetPath::GetBundlePath("uiprefabs/uibag"),
              (folder / "data/gameassetbundle/uiprefabs/uibag#2").string());
    bundle.isPersistPath = false;
    AssetPath::InitBundlepath({{"uiprefabs/uibag", bundle}});
    EXPECT_EQ(AssetPath::GetBundlePath("uiprefabs/uibag"), packaged);
}
