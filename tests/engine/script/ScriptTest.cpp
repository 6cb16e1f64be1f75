#include "engine/script/Script.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Describe.h"

enum class ScriptColor { Red = 1, Green = 2 };
DESCRIBED_ENUM(ScriptColor, {{"Red", 1}, {"Green", 2}});

struct ScriptItem {
    std::string name;
    List<int> counts;
    Rec<ScriptItem> inner;
    ScriptItem() = default;
    ScriptItem(std::string name) : name(std::move(name)) {}
    static void Describe(Class<ScriptItem>& c) {
        c.constructor<std::string>()
            .field("name", &ScriptItem::name)
            .field("counts", &ScriptItem::counts)
            .field("inner", &ScriptItem::inner);
    }
};
DESCRIBED(ScriptItem);

struct ScriptStone {
    static void Describe(Class<ScriptStone>& c) { c.constructor<>(); }
};
DESCRIBED(ScriptStone);

struct ScriptActor : Object {
    Vec3 place{1, 2, 3};
    ScriptColor color = ScriptColor::Red;
    std::function<int(int)> onHit;
    static ScriptActor* current;
    int Add(int a, int b) { return a + b; }
    void Take(Rec<ScriptItem> item) { taken = item ? item->name : "nothing"; }
    std::string taken;
    void Fail() { throw Error("the actor refused"); }
    static ScriptActor* Get() { return current; }
    static void Describe(Class<ScriptActor>& c) {
        c.field("place", &ScriptActor::place)
            .field("color", &ScriptActor::color)
            .field("onHit", &ScriptActor::onHit)
            .method("Add", &ScriptActor::Add)
            .method("Take", &ScriptActor::Take)
            .method("Fail", &ScriptActor::Fail)
            .function("Get", &ScriptActor::Get)
            .constant("Most", 9);
    }
};
ScriptActor* ScriptActor::current = nullptr;
DESCRIBED(ScriptActor);

namespace {
struct ScriptTest : testing::Test {
    Script script;
    ScriptActor actor;
    std::string logged;
    int listener = Log::AddListener([this](const LogLine& line) { logged += line.text + "\n"; });
    ScriptTest() {
        ScriptActor::current = &actor;
        Log::SetQuiet(true);
    }
    ~ScriptTest() override {
        Log::SetQuiet(false);
        Log::RemoveListener(listener);
    }
    // What an expression gives, as text.
    std::string Eval(const std::string& expression) {
        EXPECT_TRUE(script.Run("function Eval() return " + expression + " end", "eval")) << logged;
        const std::optional<Value> value = script.Call("Eval");
        return value ? value->AsText() : "failed";
    }
    bool Logged(std::string_view text) const { return logged.find(text) != std::string::npos; }
};
}  // namespace

TEST_F(ScriptTest, SeesDescribedClasses) {
    actor.onHit = [](int a) { return a * 2; };
    ASSERT_TRUE(script.Run(R"(
        local actor = ScriptActor.Get()
        assert(actor == ScriptActor.Get())
        actor.place = {x = actor.place.z, y = 0, z = -1.5}
        actor.color = ScriptColor.Green
        sum = actor:Add(40, ScriptActor.Most) + actor.onHit(3)
        actor.onHit = function(a) return a + 1 end
        local item = ScriptItem("outer")
        item.inner = ScriptItem("inner")
        item.inner.counts = {1, 2, 3}
        seen = {[item] = 7}
        result = item.inner.name .. #item.inner.counts .. seen[item])",
                           "test"))
        << logged;
    EXPECT_EQ(actor.place, Vec3(3, 0, -1.5f));
    EXPECT_EQ(actor.color, ScriptColor::Green);
    EXPECT_EQ(actor.onHit(4), 5);
    EXPECT_EQ(Eval("sum"), "55");
    EXPECT_EQ(Eval("result"), "inner37");
}

TEST_F(ScriptTest, FindsFunctionsByFullName) {
    ASSERT_TRUE(
        script.Run("LuaBag = {count = 0}; function LuaBag.SysEnter(by) LuaBag.count = LuaBag.count + by end", "bag"));
    const FunctionValue enter = script.Find("LuaBag.SysEnter");
    EXPECT_EQ(enter, script.Find("LuaBag.SysEnter"));  // the same function is the same value
    const Value two = std::int64_t(2);
    EXPECT_TRUE(script.Call("LuaBag.SysEnter", {&two, 1}));
    (*enter)({&two, 1});
    EXPECT_EQ(Eval("LuaBag.count"), "4");
    for (const char* missing : {"LuaBag.SysLeave", "LuaBag.count", "Nothing.SysEnter", "LuaBag.SysEnter.x", ""})
        EXPECT_FALSE(script.Find(missing)) << missing;
    EXPECT_EQ(logged, "");
}

TEST_F(ScriptTest, FailuresAreNamedAndTheGameRunsOn) {
    struct Case {
        const char *script, *named;
    } cases[] = {
        {"local x = \n", "test:2: unexpected symbol"},
        {"local x = nil; x.y = 1", "test:1: attempt to index"},
        {"ScriptActor.Get():Fail()", "the actor refused"},
        {"ScriptActor.Get():Missing()", "a ScriptActor has no Missing"},
        {"ScriptActor.Get().Add(1, 2)", "call Add with a colon"},
        {"ScriptActor.Get().Add = 1", "has no Add that can be set"},
        {"while true do pcall(function() while true do end end) end", "runs too long"},
        {"local t = {} while true do t[#t + 1] = ('x'):rep(1000000) .. #t end", "not enough memory"},
        {"local t = {}; t[1] = t; ScriptItem('x').counts = t", "a table that holds itself"},
        {"\x1bLua", "attempt to load a binary chunk"},
        {"error({})", "script: table"},
    };
    script.SetLongestCall(0.3);
    for (const Case& c : cases) {
        logged.clear();
        EXPECT_FALSE(script.Run(c.script, "test")) << c.script;
        EXPECT_TRUE(Logged(c.named)) << c.script << " logged " << logged;
        EXPECT_EQ(Eval("1 + 1"), "2");
    }
}

TEST_F(ScriptTest, AnArgumentThatDoesNotFitIsToldAndNothingIsDone) {
    struct Case {
        const char *call, *refused;
    } cases[] = {
        {"Add('x', 1)", "ScriptActor.Add takes a whole number as argument 1"},
        {"Add(1, ScriptItem('x'))", "ScriptActor.Add takes a whole number as argument 2"},
        {"Take(ScriptStone())", "ScriptActor.Take takes a ScriptItem as argument 1"},
    };
    for (const Case& c : cases) {
        logged.clear();
        EXPECT_EQ(Eval(Format("ScriptActor.Get():{0} == nil", c.call)), "true") << c.call;
        EXPECT_TRUE(Logged(Format("refused: {0}", c.refused))) << logged;
        EXPECT_EQ(actor.taken, "");
    }
    logged.clear();
    EXPECT_FALSE(script.Run("ScriptActor.Get().color = 'Blue'; error('still here')", "test"));
    EXPECT_TRUE(Logged("refused: ScriptActor.color takes a whole number"));
    EXPECT_EQ(actor.color, ScriptColor::Red);
    logged.clear();
    EXPECT_EQ(Eval("ScriptActor.Get():Add('40', 2.9, 'more') + ScriptActor.Get():Add(1)"), "43");
    EXPECT_TRUE(script.Run("ScriptActor.Get():Take()", "test"));
    EXPECT_EQ(actor.taken, "nothing");
    EXPECT_EQ(logged, "");
}

TEST_F(ScriptTest, ReachesNothingOfTheMachine) {
    for (const char* name : {"io", "os", "debug", "package", "dofile", "loadfile", "string.dump"})
        EXPECT_EQ(Eval(std::string("type(") + name + ")"), "nil") << name;
    EXPECT_EQ(Eval("load('return 5')()"), "5");
    EXPECT_EQ(Eval("tostring((load('\\27Lua', 'x', 'b')))"), "nil");
    EXPECT_EQ(Eval("getmetatable(ScriptActor.Get())"), "false");
}

TEST_F(ScriptTest, ObjectsAndStatesMayGo) {
    std::function<int(int)> kept;
    {
        auto gone = std::make_unique<ScriptActor>();
        ScriptActor::current = gone.get();
        ASSERT_TRUE(script.Run("held = ScriptActor.Get()", "test"));
        gone.reset();
        EXPECT_FALSE(script.Run("held:Add(1, 2)", "test"));
        EXPECT_TRUE(Logged("this ScriptActor is gone"));
        ScriptActor::current = nullptr;
        EXPECT_EQ(Eval("type(ScriptActor.Get())"), "nil");

        Script other;
        ASSERT_TRUE(other.Run("function Double(a) return a * 2 end", "other"));
        kept = FromValue<std::function<int(int)>>(other.Find("Double"));
        EXPECT_EQ(kept(4), 8);
    }
    EXPECT_EQ(kept(4), 0);  // its state has ended
}

TEST_F(ScriptTest, ScriptsComeFromSources) {
    int read = 0;
    script.AddSource([&](std::string_view name) -> std::optional<std::string> {
        if (name != "logic/bag") return {};
        ++read;
        return "return {size = 30}";
    });
    EXPECT_EQ(Eval("require('logic/bag').size + require('logic/bag').size"), "60");
    EXPECT_EQ(read, 1);
    EXPECT_EQ(Eval("require('absent')"), "failed");
    EXPECT_TRUE(Logged("there is no script absent"));
    EXPECT_TRUE(script.RunFile("logic/bag"));
    EXPECT_FALSE(script.RunFile("absent"));
}

TEST_F(ScriptTest, RoutinesWaitInGameTime) {
    ASSERT_TRUE(script.Run(R"(
        steps = ""
        StartRoutine(function(name)
            steps = steps .. name
            Wait(0.5)
            steps = steps .. "2"
            WaitUntil(function() return ready end)
            steps = steps .. "3"
            error("at the end")
        end, "1"))",
                           "test"));
    const auto frame = [&](double seconds) {
        Clock::BeginFrame(seconds);
        script.Update();
    };
    frame(0.4);
    EXPECT_EQ(Eval("steps"), "1");
    frame(0.2);
    EXPECT_EQ(Eval("steps"), "12");
    frame(0.1);
    EXPECT_EQ(Eval("steps"), "12");
    ASSERT_TRUE(script.Run("ready = true", "test"));
    frame(0.1);
    EXPECT_EQ(Eval("steps"), "123");
    EXPECT_TRUE(Logged("test:9: at the end")) << logged;
    Clock::Reset();
}

TEST_F(ScriptTest, ModulesForDataWork) {
    EXPECT_EQ(Eval("require('cjson').decode('{\"a\": [1, 2]}').a[2]"), "2");
    EXPECT_EQ(Eval("cjson.encode({1, 2})"), "[1,2]");
    EXPECT_EQ(Eval("tostring(require('cjson.safe').decode('{'))"), "nil");
    EXPECT_EQ(Eval("lpeg.match(lpeg.R('09')^1, '123a')"), "4");
    const char* message = "'google.protobuf.FieldDescriptorProto'";
    const std::string table = "{name = 'x', number = 5, type = 'TYPE_INT32', options = {deprecated = true}}";
    const std::string coded = Format("pb.decode({0}, pb.encode({0}, {1}))", message, table);
    EXPECT_EQ(Eval(coded + ".type"), "TYPE_INT32");
    EXPECT_EQ(Eval("tostring(" + coded + ".options.deprecated)"), "true");
    EXPECT_EQ(Eval(Format("pb.encode({0}, {nombre = 1})", message)), "failed");
    EXPECT_TRUE(Logged("has no field nombre"));
    EXPECT_EQ(Eval(Format("pb.encode({0}, {number = 'five'})", message)), "failed");
    EXPECT_TRUE(Logged("number cannot hold a string"));
    EXPECT_EQ(Eval(Format("pb.decode({0}, '\\255')", message)), "failed");
}

TEST_F(ScriptTest, GarbageIsCollected) {
    ASSERT_TRUE(script.Run("for i = 1, 20000 do local item = ScriptItem('a rather long name ' .. i) end", "test"));
    script.CollectGarbage();
    const std::size_t before = script.GetMemory();
    ASSERT_TRUE(script.Run("for i = 1, 20000 do local item = ScriptItem('a rather long name ' .. i) end", "test"));
    script.CollectGarbage();
    EXPECT_LE(script.GetMemory(), before + 65536);  // tables grow in steps; the items would take a million
}
