/*
 * Writes small zip files and reads them back through Bundle, to check how assets are shared, how
 * failures are told and what damage can do. A kind of asset made up here, with the ending .word,
 * counts how often its maker runs, which tells a fresh load from one that found the asset still
 * held. The tests write to one path, and the fixture removes the file afterwards.
 */
#include "engine/assets/Bundle.h"

#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "tools/packer/Zip.h"

namespace {
struct Word : Asset {
    std::string text;
};
int wordsMade = 0;
// Registered while the program starts, before a test can load a word. The bytes "throw" make the
// maker fail.
const bool known = AssetKind::Register<Word>(".word", [](Bundle&, std::string_view, std::string bytes) {
    if (bytes == "throw") throw Error("no word");
    auto word = std::make_shared<Word>();
    word->text = std::move(bytes);
    ++wordsMade;
    return word;
});

class BundleTest : public testing::Test {
protected:
    BundleTest() { Log::SetQuiet(true); }
    ~BundleTest() override {
        Log::SetQuiet(false);
        std::filesystem::remove(file);
    }
    std::shared_ptr<Bundle> Write(const ZipEntries& entries) {
        EXPECT_EQ(WriteZip(file, entries), "");
        return Bundle::Open(file);
    }
    std::filesystem::path file = std::filesystem::temp_directory_path() / ("bundle" + std::to_string(getpid()));
    std::string longText = std::string(100'000, 'a') + "end";
};
}  // namespace

TEST_F(BundleTest, LoadsAnAssetOnceWhileItIsHeld) {
    auto bundle = Write({{"long.word", longText}, {"plain.json", "{}"}});
    // The count is shared by the whole program, and other tests load words too.
    wordsMade = 0;
    auto word = bundle->Load<Word>("Long");
    ASSERT_TRUE(word);
    EXPECT_EQ(word->text, longText);
    bundle.reset();
    EXPECT_EQ(Bundle::Open(file)->Load<Word>("long"), word);  // found again although the bundle was let go
    EXPECT_EQ(wordsMade, 1);
    // The last holder lets go, so the next load has to make the word again and the count reaches
    // 2.
    word.reset();
    EXPECT_TRUE(Bundle::Open(file)->Load<Word>("long"));
    EXPECT_EQ(wordsMade, 2);
    EXPECT_EQ(Bundle::Open(file)->Load<Bytes>("plain")->text, "{}");
    EXPECT_EQ(Bundle::Open(file)->Load<Bytes>("plain.json")->text, "{}");
}

TEST_F(BundleTest, NamesWhatIsMissingOrBroken) {
    auto bundle = Write({{"bad.word", "throw"}, {"good.word", "x"}});
    int errors = Log::Count(LogKind::Error);
    EXPECT_FALSE(bundle->Load<Word>("none"));
    EXPECT_FALSE(bundle->Load<Bytes>("good"));
    EXPECT_FALSE(bundle->Load<Word>("bad"));
    EXPECT_FALSE(Bundle::Open("/none"));
    // One error each for the missing name, the wrong kind, the maker that throws and the file that
    // is not there.
    EXPECT_EQ(Log::Count(LogKind::Error), errors + 4);
    EXPECT_TRUE(bundle->Load<Word>("good"));
}

TEST_F(BundleTest, AnyDamageIsFoundAndNothingElseHappens) {
    Write({{"long.word", longText}, {"short.png", "not packed"}});
    std::string whole = *ReadFile(file);
    for (std::size_t at = 0; at < whole.size(); ++at) {
        std::string broken = whole;
        // 0x55 is not zero, so the byte surely changes: 'a', 0x61, becomes 0x34.
        broken[at] = char(broken[at] ^ 0x55);
        std::filesystem::remove(file);
        std::ofstream(file) << broken;
        auto bundle = Bundle::Open(file);
        if (!bundle) continue;
        for (const auto& [name, content] : ZipEntries{{"long.word", longText}, {"short.png", "not packed"}}) {
            auto read = bundle->Read(name);
            // Damage may cost an entry, but wrong content must not come out as if it were right.
            EXPECT_TRUE(!read || *read == content) << at;
        }
    }
    std::filesystem::remove(file);
    std::ofstream(file) << whole.substr(0, whole.size() / 2);
    EXPECT_FALSE(Bundle::Open(file));
}

TEST_F(BundleTest, SlowLoadsArriveWhenPolledAndOutliveTheBundle) {
    auto bundle = Write({{"long.word", longText}});
    auto request = bundle->LoadSlowly("long", typeid(Word));
    auto missing = bundle->LoadSlowly("none", typeid(Word));
    // Both the bundle and its file go while the load may still run, so the request has to keep
    // alive what it reads from.
    bundle.reset();
    std::filesystem::remove(file);
    while (!request->IsDone()) std::this_thread::yield();
    ASSERT_TRUE(request->Get());
    EXPECT_EQ(static_cast<Word&>(*request->Get()).text, longText);
    EXPECT_TRUE(missing->IsDone());
    EXPECT_FALSE(missing->Get());
}
