/*
 * Runs Lua text in a Script against a few described C++ classes and checks what crosses between
 * them: values, functions, errors and lifetimes. The fixture offers one actor through the static
 * ScriptActor::current and gathers the log in logged. A test typically runs a script that sets
 * globals and reads them back through Eval, which gives the result of an expression as text.
 * Failures show as false or \"failed\" together with a log line, so the tables of cases compare
 * the message as well as the outcome.
 */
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
    // Null until a script sets it.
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

// Described like ScriptItem but unrelated to it, so that handing one over for the other can be
// seen to be refused.
struct ScriptStone {
    static void Describe(Class<ScriptStone>& c) { c.constructor<>(); }
};
DESCRIBED(ScriptStone);

struct ScriptActor : Object {
    Vec3 place{1, 2, 3};
    Vec2 size;
    Color tint;
    ScriptColor color = ScriptColor::Red;
    // Reaches beyond Lua's signed 64-bit integers, so the upper half of its range has no exact
    // value in a script.
    std::uint64_t coins = 0;
    std::function<int(int)> onHit;
    // What Get hands to scripts. Tests point it elsewhere or set it to null, which a script sees
    // as nil.
    static ScriptActor* current;
    int Add(int a, int b) { return a + b; }
    // A null item leaves \"nothing\", so an empty taken means that the method was not called at
    // all.
    void Take(Rec<ScriptItem> item) { taken = item ? item->name : "nothing"; }
    std::string taken;
    // What was given, as far as it is something.
    std::string Count(std::uint8_t small, std::uint32_t id, std::uint64_t money, int owed) {
        return Format("{0} {1} {2} {3}", int(small), id, money, owed);
    }
    std::string Fill(List<int> numbers, List<Rec<ScriptItem>> items, std::function<void()> done, Ref<ScriptActor> to) {
        return Format("{0} {1} {2} {3}", numbers.Count(), items.Count(), bool(done), bool(to));
    }
    void Fail() { throw Error("the actor refused"); }
    static ScriptActor* Get() { return current; }
    static void Describe(Class<ScriptActor>& c) {
        c.field("place", &ScriptActor::place)
            .field("size", &ScriptActor::size)
            .field("tint", &ScriptActor::tint)
            .field("coins", &ScriptActor::coins)
            .field("color", &ScriptActor::color)
            .field("onHit", &ScriptActor::onHit)
            .method("Add", &ScriptActor::Add)
            .method("Take", &ScriptActor::Take)
            .method("Count", &ScriptActor::Count)
            .method("Fill", &ScriptActor::Fill)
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
    // Stands after logged, which it writes to: members are built in the order of their
    // declaration.
    int listener = Log::AddListener([this](const LogLine& line) { logged += line.text + "\n"; });
    ScriptTest() {
        ScriptActor::current = &actor;
        Log::SetQuiet(true);
    }
    ~ScriptTest() override {
        Log::SetQuiet(false);
        // The listener holds this fixture's address and must go before the fixture does.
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
    // The sum is 40 + 9 from Add and 3 * 2 from the C++ function, so 55. The result joins
    // \"inner\", the 3 counts and the 7 found with the item as a table key, which needs the same
    // object to be the same key again.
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
    // The script has put its own function in the field, and C++ calls it: 4 + 1.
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
    // The brace holds a pointer and a count, one argument here. This call and the next add 2 each,
    // which makes the 4.
    EXPECT_TRUE(script.Call("LuaBag.SysEnter", {&two, 1}));
    (*enter)({&two, 1});
    EXPECT_EQ(Eval("LuaBag.count"), "4");
    // A field that is missing, one that is no function, a table that is missing, a path through a
    // function and an empty name. All give null, and a failed search logs nothing.
    for (const char* missing : {"LuaBag.SysLeave", "LuaBag.count", "Nothing.SysEnter", "LuaBag.SysEnter.x", ""})
        EXPECT_FALSE(script.Find(missing)) << missing;
    EXPECT_EQ(logged, "");
}

TEST_F(ScriptTest, FailuresAreNamedAndTheGameRunsOn) {
    // Each script is paired with a part of the message it must log. The endless loop catches
    // errors with pcall, so the time limit has to get through that too. The text that starts with
    // an escape byte poses as compiled Lua, which Run must not load.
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
    // Keeps the endless loop short; the limit holds for the other cases as well.
    script.SetLongestCall(0.3);
    for (const Case& c : cases) {
        logged.clear();
        EXPECT_FALSE(script.Run(c.script, "test")) << c.script;
        EXPECT_TRUE(Logged(c.named)) << c.script << " logged " << logged;
        // The same state must still answer after each failure, also after running out of time or
        // memory.
        EXPECT_EQ(Eval("1 + 1"), "2");
    }
}

TEST_F(ScriptTest, AnArgumentThatDoesNotFitIsToldAndNothingIsDone) {
    // Several values stand just past a limit: 256 for 8 bits, and 1 << 31 = 2147483648 for an int
    // that ends at 2147483647. With 5 coins, taking 9 gives -4, which an unsigned field refuses.
    struct Case {
        const char *call, *refused;
    } cases[] = {
        {"actor:Add('x', 1)", "ScriptActor.Add takes a whole number as argument 1"},
        {"actor:Add(1, ScriptItem('x'))", "ScriptActor.Add takes a whole number as argument 2"},
        {"actor:Add(1, 1e300)", "ScriptActor.Add takes a whole number as argument 2"},
        {"actor:Add(1, 1 << 31)", "ScriptActor.Add takes a whole number from -2147483648 to 2147483647 as argument 2"},
        {"actor:Count(256)", "ScriptActor.Count takes a whole number from 0 to 255 as argument 1"},
        {"actor:Count(1, -1)", "ScriptActor.Count takes a whole number from 0 to 4294967295 as argument 2"},
        {"actor:Count(1, 1, -1)", "ScriptActor.Count takes a whole number from 0 on as argument 3"},
        {"actor:Take(ScriptStone())", "ScriptActor.Take takes a ScriptItem as argument 1"},
        {"actor:Take({name = 'x'})", "ScriptActor.Take takes a ScriptItem as argument 1"},
        {"actor:Take(actor)", "ScriptActor.Take takes a ScriptItem as argument 1"},
        {"actor:Fill(5)", "ScriptActor.Fill takes a list as argument 1"},
        {"actor:Fill('1')", "ScriptActor.Fill takes a list as argument 1"},
        {"actor:Fill({1, 'x'})", "ScriptActor.Fill takes a whole number as item 2 of argument 1"},
        {"actor:Fill({}, {{name = 'x'}})", "ScriptActor.Fill takes a ScriptItem as item 1 of argument 2"},
        {"actor:Fill({}, {}, 'print')", "ScriptActor.Fill takes a function as argument 3"},
        {"actor:Fill({}, {}, print, 7)", "ScriptActor.Fill takes a ScriptActor as argument 4"},
        {"ScriptItem({})", "ScriptItem takes a text as argument 1"},
        {"actor.onHit('x')", "a function of the game takes a whole number as argument 1"},
        {"Set('color', 'Blue')", "ScriptActor.color takes a whole number as argument 1"},
        {"Set('coins', actor.coins - 9)", "ScriptActor.coins takes a whole number from 0 on as argument 1"},
        {"Set('place', {x = 1, y = 2})", "ScriptActor.place takes a table with x, y and z as argument 1"},
        {"Set('size', {x = 1, y = 2, z = 3})", "ScriptActor.size takes a table with x and y alone as argument 1"},
        {"Set('tint', '#ff0000')", "ScriptActor.tint takes a table with r, g and b as argument 1"},
        {"Set('onHit', 'print')", "ScriptActor.onHit takes a function as argument 1"},
    };
    int hits = 0;
    actor.onHit = [&](int) { return ++hits; };
    actor.coins = 5;
    // An assignment is a statement and cannot stand in an expression, so Set makes it one that
    // Eval can run.
    ASSERT_TRUE(script.Run("actor = ScriptActor.Get(); function Set(name, value) actor[name] = value end", "test"));
    for (const Case& c : cases) {
        logged.clear();
        // A refused call gives nil and does not stop the script, so the comparison still yields a
        // result.
        EXPECT_EQ(Eval(Format("{0} == nil", c.call)), "true") << c.call;
        // The whole log is compared: one line for one refusal and nothing else.
        EXPECT_EQ(logged, Format("refused: {0}\n", c.refused)) << c.call;
    }
    // The refused calls left no trace: Take never ran, the fields kept their values and onHit was
    // not entered.
    EXPECT_EQ(actor.taken, "");
    EXPECT_EQ(actor.place, Vec3(1, 2, 3));
    EXPECT_EQ(actor.color, ScriptColor::Red);
    EXPECT_EQ(actor.coins, 5u);
    EXPECT_TRUE(actor.onHit);
    EXPECT_EQ(hits, 0);
}

TEST_F(ScriptTest, WhatIsLeftOutOrCanBeReadIsNoMistake) {
    // Texts that read as numbers are taken, fractions are cut, arguments too many are ignored and
    // missing ones count as 0 or empty. The first case is thus (40 + 2) + (1 + 0) = 43. A false,
    // which is what \"1 > 2 and print\" gives, passes for no function or no object.
    const std::pair<const char*, const char*> cases[] = {
        {"actor:Add('40', 2.9, 'more') + actor:Add(1)", "43"},
        {"actor:Count(255, 4294967295, math.maxinteger, -1)", "255 4294967295 9223372036854775807 -1"},
        {"actor:Count()", "0 0 0 0"},
        {"actor:Fill({1, '2', 3.0}, {ScriptItem('x')}, print, actor)", "3 1 True True"},
        {"actor:Fill(nil, {}, 1 > 2 and print, 1 > 2 and actor)", "0 0 False False"},
        {"actor:Fill()", "0 0 False False"},
        {"actor.coins", "9223372036854775807"},
        {"actor:Count(0, 0, actor.coins, 0)", "0 0 9223372036854775807 0"},
    };
    // Twice what Lua's integers hold and one more. A script sees their greatest value,
    // 9223372036854775807, and not the -1 that the same bits would mean.
    actor.coins = std::numeric_limits<std::uint64_t>::max();
    ASSERT_TRUE(script.Run("actor = ScriptActor.Get()", "test"));
    for (const auto& [call, answer] : cases) EXPECT_EQ(Eval(call), answer) << call;
    EXPECT_TRUE(script.Run("actor:Take()", "test"));
    EXPECT_EQ(actor.taken, "nothing");
    EXPECT_EQ(logged, "");
}

TEST_F(ScriptTest, ReachesNothingOfTheMachine) {
    // Asking for the type of a name that does not exist gives \"nil\" without an error.
    for (const char* name : {"io", "os", "debug", "package", "dofile", "loadfile", "string.dump"})
        EXPECT_EQ(Eval(std::string("type(") + name + ")"), "nil") << name;
    EXPECT_EQ(Eval("load('return 5')()"), "5");
    // The double brackets cut the two results of load, nil and a message, down to the first.
    // Asking for binary mode outright does not help the script.
    EXPECT_EQ(Eval("tostring((load('\\27Lua', 'x', 'b')))"), "nil");
    // Lua hands out the metatable's own answer here, false, so a script cannot get at the table
    // that guards the object.
    EXPECT_EQ(Eval("getmetatable(ScriptActor.Get())"), "false");
}

TEST_F(ScriptTest, ObjectsAndStatesMayGo) {
    // Declared outside the block, so that it outlives the state its function comes from.
    std::function<int(int)> kept;
    {
        auto gone = std::make_unique<ScriptActor>();
        ScriptActor::current = gone.get();
        ASSERT_TRUE(script.Run("held = ScriptActor.Get()", "test"));
        // The script still holds the actor that is freed here. Its call must end in an error that
        // names the class.
        gone.reset();
        EXPECT_FALSE(script.Run("held:Add(1, 2)", "test"));
        EXPECT_TRUE(Logged("this ScriptActor is gone"));
        // The actor it pointed to no longer exists, and Get would hand its address out again.
        ScriptActor::current = nullptr;
        EXPECT_EQ(Eval("type(ScriptActor.Get())"), "nil");

        Script other;
        ASSERT_TRUE(other.Run("function Double(a) return a * 2 end", "other"));
        kept = FromValue<std::function<int(int)>>(other.Find("Double"));
        EXPECT_EQ(kept(4), 8);
    }
    // A call into the ended state does nothing and gives the result type's zero value.
    EXPECT_EQ(kept(4), 0);  // its state has ended
}

TEST_F(ScriptTest, ScriptsComeFromSources) {
    int read = 0;
    // An empty answer means that this source does not have the script. With no other source to
    // ask, the name is reported as missing.
    script.AddSource([&](std::string_view name) -> std::optional<std::string> {
        if (name != "logic/bag") return {};
        ++read;
        return "return {size = 30}";
    });
    EXPECT_EQ(Eval("require('logic/bag').size + require('logic/bag').size"), "60");
    // The second require takes the result of the first, so the source was asked for the text once.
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
        // The clock moves first, so that Update sees the time of the new frame.
        Clock::BeginFrame(seconds);
        script.Update();
    };
    frame(0.4);
    EXPECT_EQ(Eval("steps"), "1");
    // 0.4 + 0.2 = 0.6 seconds have passed, which is beyond the 0.5 waited for.
    frame(0.2);
    EXPECT_EQ(Eval("steps"), "12");
    frame(0.1);
    // The global ready is still nil, so the condition holds the routine back however much time
    // passes.
    EXPECT_EQ(Eval("steps"), "12");
    ASSERT_TRUE(script.Run("ready = true", "test"));
    frame(0.1);
    EXPECT_EQ(Eval("steps"), "123");
    EXPECT_TRUE(Logged("test:9: at the end")) << logged;
    // The clock is shared with other tests and must not keep this one's time.
    Clock::Reset();
}

TEST_F(ScriptTest, ModulesForDataWork) {
    EXPECT_EQ(Eval("require('cjson').decode('{\"a\": [1, 2]}').a[2]"), "2");
    EXPECT_EQ(Eval("cjson.encode({1, 2})"), "[1,2]");
    EXPECT_EQ(Eval("tostring(require('cjson.safe').decode('{'))"), "nil");
    // A match gives the position after it: three digits, so 4.
    EXPECT_EQ(Eval("lpeg.match(lpeg.R('09')^1, '123a')"), "4");
    // A message type of protobuf itself, the one that describes a field. The test needs no schema
    // of its own for it.
    const char* message = "'google.protobuf.FieldDescriptorProto'";
    const std::string table = "{name = 'x', number = 5, type = 'TYPE_INT32', options = {deprecated = true}}";
    const std::string coded = Format("pb.decode({0}, pb.encode({0}, {1}))", message, table);
    EXPECT_EQ(Eval(coded + ".type"), "TYPE_INT32");
    EXPECT_EQ(Eval("tostring(" + coded + ".options.deprecated)"), "true");
    EXPECT_EQ(Eval(Format("pb.encode({0}, {nombre = 1})", message)), "failed");
    EXPECT_TRUE(Logged("has no field nombre"));
    EXPECT_EQ(Eval(Format("pb.encode({0}, {number = 'five'})", message)), "failed");
    EXPECT_TRUE(Logged("number cannot hold a string"));
    // The byte 255 announces that its number goes on in another byte, and none follows.
    EXPECT_EQ(Eval(Format("pb.decode({0}, '\\255')", message)), "failed");
}

TEST_F(ScriptTest, GarbageIsCollected) {
    // A first round lets tables and buffers reach their size before the memory is measured; the
    // second must come back to the same level.
    ASSERT_TRUE(script.Run("for i = 1, 20000 do local item = ScriptItem('a rather long name ' .. i) end", "test"));
    script.CollectGarbage();
    const std::size_t before = script.GetMemory();
    ASSERT_TRUE(script.Run("for i = 1, 20000 do local item = ScriptItem('a rather long name ' .. i) end", "test"));
    script.CollectGarbage();
    // Spread over 20000 items the allowance is about 3 bytes each, so items that stay behind
    // cannot hide in it.
    EXPECT_LE(script.GetMemory(), before + 65536);  // tables grow in steps; the items would take a million
}
