#include "tools/packer/Packer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/Bundle.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// A step of the test's own: each ".note" becomes an entry that also holds the shared file's text.
std::atomic<int> packedNotes = 0;
const bool known =
    Packer::AddStep({.folder = "notes",
                     .ending = ".note",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("notes", path); },
                     .pack =
                         [](PackJob& job) {
                             std::string shared = job.Has("notes/shared") ? *job.Read("notes/shared") : "";
                             for (const std::string& path : job.GetSources()) {
                                 ++packedNotes;
                                 std::string text = job.Read(path).value_or("");
                                 if (text == "wrong") job.Complain(path, 3, "a wrong note");
                                 if (text == "far") job.NeedBundle("notes/far");
                                 job.Add(std::filesystem::path(path).stem().string() + ".txt", text + shared);
                             }
                         }});
const bool sharedKnown = Packer::AddStep({.folder = "notes", .bundleOf = [](std::string_view) { return ""; }});

class PackerTest : public testing::Test {
protected:
    PackerTest() { std::filesystem::remove_all(folder); }
    ~PackerTest() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& path, std::string_view text) {
        std::filesystem::create_directories((content / path).parent_path());
        std::ofstream(content / path) << text;
    }
    PackResult Pack() {
        packedNotes = 0;
        return Packer::Pack({content}, out);
    }
    std::string Read(const std::string& bundle, const std::string& name) {
        auto opened = Bundle::Open(out / bundle);
        auto bytes = opened ? opened->Load<Bytes>(name) : nullptr;
        return bytes ? bytes->text : "(none)";
    }
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("packer" + std::to_string(getpid()));
    std::filesystem::path content = folder / "in", out = folder / "out";
};
}  // namespace

TEST_F(PackerTest, PacksAFolderIntoABundleAndAgainOnlyWhatChanged) {
    Write("notes/uia/One.note", "1");
    Write("notes/uib/Two.note", "2");
    EXPECT_TRUE(Pack().good);
    EXPECT_EQ(Read("notes/uia", "ONE"), "1");
    EXPECT_EQ(packedNotes, 2);

    Pack();
    EXPECT_EQ(packedNotes, 0);
    Write("notes/uib/Two.note", "22");
    EXPECT_EQ(Pack().written, 1);
    EXPECT_EQ(Read("notes/uib", "two"), "22");

    Write("notes/shared", "!");  // a file that was missing when the steps asked for it
    Pack();
    EXPECT_EQ(Read("notes/uia", "one"), "1!");

    std::filesystem::remove(content / "notes/uia/One.note");
    Pack();
    EXPECT_FALSE(std::filesystem::exists(out / "notes/uia"));
}

TEST_F(PackerTest, NamesFileAndLineAndKeepsTheOldBundleWhenContentIsWrong) {
    Write("notes/uia/One.note", "1");
    Pack();
    for (int run = 0; run < 2; ++run) {
        Write("notes/uia/One.note", "wrong");
        PackResult result = Pack();
        EXPECT_FALSE(result.good);
        EXPECT_THAT(result.messages, ElementsAre(HasSubstr("notes/uia/One.note:3: error: a wrong note")));
        EXPECT_EQ(Read("notes/uia", "one"), "1");
    }
}

TEST_F(PackerTest, WritesDependenciesAndRefusesThoseThatNothingFills) {
    Write("notes/uia/One.note", "far");
    PackResult result = Pack();
    EXPECT_FALSE(result.good);
    EXPECT_THAT(result.messages, ElementsAre(HasSubstr("notes/uia needs the bundle notes/far")));

    Write("notes/far/Two.note", "2");
    EXPECT_TRUE(Pack().good);
    auto manifest = Bundle::Open(out / "gameassetbundle")->Load<Manifest>("AssetBundleManifest");
    ASSERT_TRUE(manifest);
    EXPECT_THAT(manifest->GetBundles(), ElementsAre("notes/far", "notes/uia"));
    EXPECT_THAT(manifest->GetAllDependencies("notes/uia"), ElementsAre("notes/far"));
}
