/*
 * Checks preferences, settings, web addresses, permissions and the lock of the data folder against
 * real files. The fixture points Device at an empty folder of its own and puts the former folders
 * back at the end. Time stands still unless a test moves now, so a test decides when a delayed
 * write falls due; the write itself may still need a moment of real time.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "tests/OwnFolder.h"

namespace {
struct DeviceTest : testing::Test {
    std::filesystem::path folder = OwnFolder("device");
    // Members are set before the constructor's body runs, so these still hold the folders from
    // before the test.
    std::filesystem::path dataBefore = Device::GetDataFolder(), packageBefore = Device::GetPackageFolder();
    double now = 100;
    DeviceTest() {
        std::filesystem::remove_all(folder);
        Device::SetDataFolder(folder);
        Preferences::Reload();
        Clock::SetSources([this] { return now; }, {}, {});
    }
    ~DeviceTest() override {
        Preferences::Reload();
        // The clock's source reads a member of this fixture and must not outlive it.
        Clock::SetSources({}, {}, {});
        Device::SetDataFolder(dataBefore);
        Device::SetPackageFolder(packageBefore);
        Settings::Reload();
    }
};
}  // namespace

TEST_F(DeviceTest, PreferencesOutliveTheProgram) {
    const std::string text = "two\nlines\tand a \\ \\n";
    Preferences::SetString("a name\twith a tab", text);
    Preferences::SetBool("seen", true);
    // Needs more than 32 bits, so a value cut to an int on the way would show.
    Preferences::SetInt("big", std::int64_t(1) << 62);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetString("a name\twith a tab"), text);
    EXPECT_TRUE(Preferences::GetBool("seen"));
    EXPECT_EQ(Preferences::GetInt("big"), std::int64_t(1) << 62);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetInt("volume", 7), 7);  // another kind

    Preferences::Remove("seen");
    EXPECT_FALSE(Preferences::Has("seen"));
    Preferences::Wipe();
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("volume"));
}

TEST_F(DeviceTest, PreferencesReachTheDiskWhenPromised) {
    const std::filesystem::path file = folder / "preferences.txt";
    // Reads the file itself, since Preferences would answer from what it holds in memory. A file
    // that is not there counts as empty.
    const auto onDisk = [&](const char* text) { return ReadFile(file).value_or("").find(text) != std::string::npos; };
    Preferences::SetInt("volume", 1);
    EXPECT_TRUE(onDisk("volume\t1"));  // a new name
    Preferences::SetInt("volume", 2);
    EXPECT_FALSE(onDisk("volume\t2"));  // a slider on the move
    Preferences::SetString("key", "secret");
    EXPECT_TRUE(onDisk("secret"));  // a new name again, and what waited goes along
    EXPECT_TRUE(onDisk("volume\t2"));
    Preferences::SetInt("volume", 3);
    // A frame alone does not write: the clock has not moved since the change.
    FrameLoop::Run(0.01);
    EXPECT_FALSE(onDisk("volume\t3"));
    now += 2;
    FrameLoop::Run(0.01);
    // The frame before may still be writing 3 on a thread. Save has to put 4 on the disk after
    // that, so that the older value does not win.
    Preferences::SetInt("volume", 4);
    EXPECT_TRUE(Preferences::Save());  // after what a thread still writes
    EXPECT_TRUE(onDisk("volume\t4"));
    Preferences::SetInt("volume", 5);
    now += 2;
    FrameLoop::Run(0.01);
    // The frame may return before the file is written, so this looks again for up to 5 seconds,
    // 500 times 10 ms.
    for (int i = 0; i < 500 && !onDisk("volume\t5"); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(onDisk("volume\t5"));
}

TEST_F(DeviceTest, DamagedPreferencesLoseOnlyTheDamagedLines) {
    // Five lines: a good number, a number that is a word, one without tabs, one of stray bytes and
    // a good text. The last must still be read after the three bad ones.
    std::ofstream(folder / "preferences.txt") << "i\tgood\t5\ni\tbad\tfive\nnonsense\n\x01\x02\t\ns\tlast\tyes\n";
    Preferences::Reload();
    Log::SetQuiet(true);
    EXPECT_EQ(Preferences::GetInt("good"), 5);
    Log::SetQuiet(false);
    EXPECT_FALSE(Preferences::Has("bad"));
    EXPECT_EQ(Preferences::GetString("last"), "yes");
}

TEST_F(DeviceTest, SettingsNameWhatIsWrong) {
    std::filesystem::create_directories(folder / "settings");
    std::ofstream(folder / "settings/a.txt") << "# note\nserver.port = 8096\nnotice = one\\ntwo = three\nbroken\n";
    std::ofstream(folder / "settings/b.txt") << "server.port = 1\nopen = yes\n";
    Device::SetPackageFolder(folder);
    Settings::Reload();
    std::string logged;
    const int listener = Log::AddListener([&](const LogLine& line) { logged += line.text + "\n"; });
    Log::SetQuiet(true);
    // The first file to set a name wins: 8096 from a.txt stays, and the 1 in b.txt is reported.
    EXPECT_EQ(Settings::Whole("server.port"), 8096);
    EXPECT_EQ(Settings::Text("notice"), "one\ntwo = three");
    EXPECT_TRUE(Settings::Flag("open"));
    EXPECT_EQ(Settings::Text("absent"), "");
    EXPECT_EQ(Settings::Whole("notice"), 0);
    Log::SetQuiet(false);
    Log::RemoveListener(listener);
    // Each wrong line or question must be named in the log, while the answers above fall back to
    // an empty text or 0.
    for (const char* expected :
         {"a.txt:4: expected", "b.txt:1: server.port is set twice", "setting absent", "notice is no number"})
        EXPECT_NE(logged.find(expected), std::string::npos) << expected << " in " << logged;
}

TEST_F(DeviceTest, OpensWebAddressesOnly) {
    std::string opened;
    // The comma keeps the address and then returns true, as an opener that succeeded.
    Device::SetAddressOpener([&](const std::string& address) { return opened = address, true; });
    EXPECT_TRUE(Device::OpenAddress("https://example.org/?a=b"));
    Log::SetQuiet(true);
    EXPECT_FALSE(Device::OpenAddress("file:///etc/passwd"));
    Log::SetQuiet(false);
    // Still the first address: the refused one did not reach the opener.
    EXPECT_EQ(opened, "https://example.org/?a=b");
    // The opener refers to a local text of this test.
    Device::SetAddressOpener({});
}

TEST_F(DeviceTest, PermissionsCanBeRefusedForTrial) {
    EXPECT_TRUE(Device::HasPermission("storage"));
    Settings::Set("device.refuses", "camera storage");
    EXPECT_FALSE(Device::HasPermission("storage"));
    // Asking grants this one permission and leaves the other on the list refused.
    Device::AskPermission("storage");
    EXPECT_TRUE(Device::HasPermission("storage"));
    EXPECT_FALSE(Device::HasPermission("camera"));
}

TEST_F(DeviceTest, KnowsItself) {
    EXPECT_EQ(Device::GetVersion().substr(0, 2), "2.");
    EXPECT_EQ(Device::GetId().size(), 32u);
    EXPECT_EQ(Device::GetId(), Device::GetId());
}

TEST_F(DeviceTest, ADataFolderIsLockedOnceHoweverItIsSpelled) {
    EXPECT_TRUE(Device::LockDataFolder());
    // The slash at the end is dropped, so both spellings mean one folder, and a second lock on it
    // fails even within the same program.
    Device::SetDataFolder(folder.string() + "/");
    EXPECT_EQ(Device::GetDataFolder(), folder);  // the backups lie beside it, under its name with an ending
    EXPECT_FALSE(Device::LockDataFolder());
}
