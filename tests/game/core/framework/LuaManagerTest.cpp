/*
 * Runs Lua scripts from bundles written to a test folder and checks how they join the game: as
 * replacements for system steps, as listeners on the event buses, and as remote checks that can
 * refuse. Start writes the main script and initialises the manager, which loads it and calls its
 * Main. The scripts keep their own counters, and Count reads them back.
 */
#include "game/core/framework/LuaManager.h"

#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/spare/LuaEventHandler.h"
#include "tests/game/core/resources/BundleFolder.h"
#include "tests/game/core/resources/SigningKey.h"

namespace {
struct LuaManagerTest : BundleFolderTest {
    LuaManager* lua = Node::Create("lua")->Add<LuaManager>();
    ~LuaManagerTest() override {
        Settings::Reload();
        // Script events are kept in a static place that outlives the manager, so they are cleaned
        // here for the next test.
        LuaEventHandler::CleanAllEvent();
    }
    void Start(const std::string& main) {
        WriteBundle("lua/lua", {{"Main.lua", main}});
        lua->InitLua();
    }
    // Calls the script's global Count without arguments; a test that uses this must define it.
    std::int64_t Count() { return (*lua->GetLuaFunction("Count"))({}).AsWhole(); }
};
}  // namespace

TEST_F(LuaManagerTest, ScriptsTakeOverSteps) {
    EXPECT_FALSE(lua->CallFunction("LuaBagSys.SysEnter"));
    Start(R"(
        count = 0
        LuaBagSys = {SysEnter = function() count = count + 1 end}
        function Main() count = 10 end
        function Count() return count end)");
    EXPECT_TRUE(lua->CallFunction("LuaBagSys.SysEnter"));
    EXPECT_FALSE(lua->CallFunction("LuaBagSys.SysLeave"));
    // Loading sets 0, Main sets 10, and the one step found adds 1. The missing SysLeave only
    // returns false.
    EXPECT_EQ(Count(), 11);
    lua->GetNode().Destroy();
    FrameLoop::Run(0);
    EXPECT_FALSE(LuaManager::Instance());
}

TEST_F(LuaManagerTest, ListedBundlesAreSearched) {
    WriteBundle("lua/pets", {{"Pets.lua", "return 5"}});
    WriteBundle("lua/last", {{"Last.lua", "return 7"}});
    // The listed name is matched after dropping the blank and the capital, and the absent bundle
    // is passed over. If the last line counted, Last would load and the result would be 105.
    WriteBundle("lua/lua", {{"luabundlelist.txt", "lua/Pets \r\nlua/absent\nlua/last"},
                            {"Main.lua", R"(function Main() pets = require("Pets") end
                                            function Count() return pets + (pcall(require, "Last") and 100 or 0) end)"}});
    lua->InitLua();
    EXPECT_EQ(Count(), 5);  // the line without an end is no line
}

TEST_F(LuaManagerTest, ScriptsHearAndRaiseEvents) {
    Start(R"(
        heard = 0
        local function onInit() heard = heard + 1 end
        LuaEventHandler.RegEvent(ELuaEvent.E_InitAudio, onInit)
        LuaEventHandler.RegEvent(ELuaEvent.E_InitAudio, onInit)
        function Listen(owner)
            Notify.LuaEvent.Register(GameMsgID.E_GroupTab, owner, function(tab) heard = heard + tab.intContent end)
        end
        function Main() end
        function Count() return heard end)");
    LuaEventHandler::TriggerEvent(ELuaEvent::E_InitAudio);
    // The same function registered twice for one event is called once.
    EXPECT_EQ(Count(), 1);
    auto owner = std::make_unique<Object>();
    // The script receives a C++ object as the owner, so its listener ends with that object: 1 + 20
    // = 21, and nothing more after the reset.
    const Value argument = ToValue(Ref<Object>(owner.get()));
    (*lua->GetLuaFunction("Listen"))({&argument, 1});
    Notify::Event::Fire(GameMsgID::E_GroupTab, GameNotify(20, 0, false, "", nullptr));
    EXPECT_EQ(Count(), 21);
    owner.reset();
    Notify::Event::Fire(GameMsgID::E_GroupTab, GameNotify(20, 0, false, "", nullptr));
    EXPECT_EQ(Count(), 21);
}

TEST_F(LuaManagerTest, RemoteScriptsRunOnlyWhenSigned) {
    Start("function Main() end");
    const std::string refuse =
        "ran = (ran or 0) + 1; function CheckLimit() return false end; function Count() return ran end";
    EXPECT_TRUE(lua->PassesRemote("", "CheckLimit"));
    // A script that cannot be run refuses nobody, so the check passes.
    EXPECT_TRUE(lua->PassesRemote("broken(", "CheckLimit"));
    EXPECT_FALSE(lua->PassesRemote(refuse, "CheckLimit"));  // the local stand-in belongs to the game
    EXPECT_EQ(Count(), 1);

    Settings::Set("service.remote", "partner");
    EXPECT_TRUE(lua->PassesRemote(refuse, "CheckLimit"));
    // The signature stands in a Lua comment on the first line and covers the text after it.
    const std::string good = "-- " + SigningKey().Sign(refuse) + "\n" + refuse;
    std::string changed = good;
    changed.back() = ' ';
    EXPECT_TRUE(lua->PassesRemote(refuse, "CheckLimit"));
    EXPECT_TRUE(lua->PassesRemote(changed, "CheckLimit"));
    // Neither the unsigned nor the changed script ran, since each run would raise ran by one. They
    // pass because their refusal was never asked.
    EXPECT_EQ(Count(), 1);
    EXPECT_FALSE(lua->PassesRemote(good, "CheckLimit"));
    EXPECT_EQ(Count(), 2);
}

TEST_F(LuaManagerTest, ADamagedScriptIsNamedAndLeftOut) {
    WriteBundle("lua/lua", {{"Main.lua", "function Main() end"}});
    const std::filesystem::path file = folder / "package" / AssetPath::bundleConfig / "lua/lua";
    std::string bytes = ReadFile(file).value_or("");
    // PK\1\2 opens a record in a zip archive's index. One flipped bit keeps the file's length, so
    // the index is still found and just the content is wrong.
    bytes[bytes.rfind("PK\1\2") - 3] ^= 1;  // the entry's content ends where the archive's index begins
    WriteFileSafely(file, bytes);
    lua->InitLua();
    EXPECT_TRUE(TookError("the script Main.lua in lua/lua is damaged"));
    // The damaged script was never run, so its Main does not exist.
    EXPECT_FALSE(lua->CallFunction("Main"));
}
