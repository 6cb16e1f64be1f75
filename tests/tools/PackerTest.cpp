/*
 * Runs the packer over a small content folder and checks the bundles, the manifest and the
 * messages it leaves. Two steps registered here handle the folder notes, and packedNotes shows how
 * many notes a run really packed. The later tests use scripts, sounds, icons and pages instead.
 * Each test starts with an empty folder, but the output stays between its calls of Pack, which the
 * checks of repeated runs depend on.
 */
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
// The bool only gives the call a place: AddStep runs while the globals are initialised, before
// main starts the tests.
const bool known =
    Packer::AddStep({.folder = "notes",
                     .ending = ".note",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("notes", path); },
                     .pack =
                         [](PackJob& job) {
                             // Asks for the file even when it is missing; a file that appears
                             // later can then repack the bundles that asked for it.
                             std::string shared = job.Has("notes/shared") ? *job.Read("notes/shared") : "";
                             for (const std::string& path : job.GetSources()) {
                                 ++packedNotes;
                                 std::string text = job.Read(path).value_or("");
                                 if (text == "wrong") job.Complain(path, 3, "a wrong note");
                                 if (text == "far") job.NeedBundle("notes/far");
                                 job.Add(std::filesystem::path(path).stem().string() + ".txt", text + shared);
                             }
                         }});
// The file notes/shared lacks the ending .note, so the step above does not pack it. This step has
// no ending and no pack function and answers with an empty bundle name.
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
        // Starts from zero, so that the count belongs to the latest run alone.
        packedNotes = 0;
        return Packer::Pack({content}, out);
    }
    std::string Read(const std::string& bundle, const std::string& name) {
        // A missing bundle and a missing entry both read as "(none)", so a failed pack shows up as
        // a wrong text and not as a null pointer.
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
    // The entry was added as One.txt; neither the case nor the ending matters when it is looked
    // up.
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
    // A bundle has to disappear together with its last source.
    EXPECT_FALSE(std::filesystem::exists(out / "notes/uia"));

    std::filesystem::remove_all(content / "notes/uib");
    Write("notes/uib/deep/Two.note", "2");  // a folder now has the name of the old bundle
    EXPECT_TRUE(Pack().good);
    std::filesystem::remove_all(content / "notes/uib");
    // The same clash the other way round: the bundle is a file again where the output had a
    // folder. The text ends in "!" because notes/shared is still there.
    Write("notes/uib/Two.note", "3");
    EXPECT_TRUE(Pack().good);
    EXPECT_EQ(Read("notes/uib", "two"), "3!");
}

TEST_F(PackerTest, NamesFileAndLineAndKeepsTheOldBundleWhenContentIsWrong) {
    Write("notes/uia/One.note", "1");
    Pack();
    // The second run meets the same wrong text. It must fail again, which it would not if the
    // first failure had been recorded as done.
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

    // The note in uia is unchanged and still needs notes/far; now that a source fills that bundle,
    // the same note packs.
    Write("notes/far/Two.note", "2");
    EXPECT_TRUE(Pack().good);
    auto manifest = Bundle::Open(out / "gameassetbundle")->Load<Manifest>("AssetBundleManifest");
    ASSERT_TRUE(manifest);
    EXPECT_THAT(manifest->GetBundles(), ElementsAre("notes/far", "notes/uia"));
    EXPECT_THAT(manifest->GetAllDependencies("notes/uia"), ElementsAre("notes/far"));
}

TEST_F(PackerTest, NamesTheLineOfEveryKindOfMistake) {
    Write("scripts/lua/Main.lua", "function Main()\n  local x = = 3\nend\n");
    Write("sounds/ui/bad.txt", "voice sine volume 0.5\n    C4 1  H4 1\n");
    Write("theme/theme.xml", "<Theme><Color name='gold' value='#ffcc00'/></Theme>");
    Write("icons/things.txt", "sword  -  gold  nowhere\n");
    Write("pages/uia/Page.xml",
          "<Page>\n<Image sprite='uis/things/axe'/>\n<Use template='none'/>\n<Text style='none'/>\n</Page>");
    Write("pages/uib/Page.xml", "<Page>\n<Node>\n</Page>");
    PackResult result = Pack();
    EXPECT_FALSE(result.good);
    // The list is complete: three mistakes in one page get a message each, and none brings others
    // in its wake. The order is left open.
    EXPECT_THAT(result.messages,
                testing::UnorderedElementsAre(HasSubstr("Main.lua:2: error: unexpected symbol"),
                                              HasSubstr("bad.txt:2: error: \"H4\" is no note"),
                                              HasSubstr("things.txt:1: error: there is no frame"),
                                              HasSubstr("uia/Page.xml:2: error: there is no sprite \"uis/things/axe\""),
                                              HasSubstr("uia/Page.xml:3: error: there is no piece \"none\""),
                                              HasSubstr("uia/Page.xml:4: error: the theme has no style none"),
                                              HasSubstr("uib/Page.xml:3: error:")));
}

TEST_F(PackerTest, PiecesTakeArgumentsAndHoldChildrenAndOrdersGoByName) {
    Write("theme/theme.xml", "<Theme><Order value='7' pages='Bag Shop'/></Theme>");
    // No caller passes bold and it has no default, so the attribute is dropped from the result,
    // while big falls back to 20.
    Write("theme/pieces/box.xml",
          "<Node><Text text='$title' fontSize='$big=20' bold='$bold'/><Node name='In' holds='1'/></Node>");
    Write("theme/pieces/outer.xml", "<Use template='box' title='$name=none'/>");
    Write("pages/uia/Page.xml",
          "<Page order='Shop'><Use template='box' title='$5' big='30' at='1 2'><ClipArea/><Node name='Own'/></Use>"
          "<Use template='outer'/></Page>");
    EXPECT_THAT(Pack().messages, ElementsAre());
    // The argument $5 stays plain text and is not looked up as another argument. Own goes into the
    // node marked with holds, while ClipArea stays at the root of the piece. The order 7 comes
    // from the theme, which lists Shop under it.
    EXPECT_EQ(
        Read("uiprefabs/uia", "page.xml"),
        R"(<Node name="Page" fill="0"><Canvas order="7"/><Node at="1 2" name="Node">)"
        R"(<Text text="$5" fontSize="30" name="Text"/><Node name="In"><Node name="Own"/></Node><ClipArea/></Node>)"
        R"(<Node name="Node"><Text text="none" fontSize="20" name="Text"/><Node name="In"/></Node></Node>)");

    Write("pages/uia/Page.xml", "<Page order='Bog'/>");
    EXPECT_THAT(Pack().messages, ElementsAre(HasSubstr("the theme has no order Bog")));
}

TEST_F(PackerTest, PutsSharedPiecesIntoPages) {
    Write("theme/theme.xml",
          "<Theme><Color name='gold' value='#ffcc00'/><Style name='base' size='10 20'/>"
          "<Style name='big' based='base' fontSize='40' color='gold'/></Theme>");
    Write("theme/pieces/button.xml",
          "<Button size='5 5'><Text slot='1' name='Label' style='big'/><Node name='Dot'/></Button>");
    Write("pages/uia/Cell.xml", "<Page view='CellView' size='9 9'><Text name='Count' bind=''/></Page>");
    Write("pages/uia/Page.xml", R"(<Page view='PageView' order='3'>
<Use template="button" name="Ok" style="base"><Text name="Ok_Text" text="a &lt; {0}"/><Set path="Dot" hidden="1"/></Use>
<Use template="button" name="Plain"/>
<Row name="Line" gap="4"><Use template="Cell" name="Cell1"/></Row>
</Page>)");
    PackResult result = Pack();
    EXPECT_THAT(result.messages, ElementsAre());
    // Ok takes the size 10 20 from its style over the 5 5 of the piece, and its Text fills the
    // slot, keeping the style big with what that inherits from base. Plain brings no Text, so its
    // slot disappears. Set reaches Dot by its path, and Cell, a page of the same folder, serves as
    // a piece.
    EXPECT_EQ(Read("uiprefabs/uia", "page.xml"),
              R"(<Node name="Page" fill="0"><Canvas order="3"/><PageView/>
<Button size="10 20" name="Ok"><Text size="10 20" fontSize="40" color="#ffcc00" name="Ok_Text" text="a &lt; {0}"/>)"
              R"(<Node name="Dot" hidden="1"/></Button>
<Button size="5 5" name="Plain"><Node name="Dot"/></Button>
<Node name="Line"><HorizontalGroup gap="4 4"/><Node size="9 9" name="Cell1"><CellView/><Text name="Count"/></Node></Node></Node>)");
}
