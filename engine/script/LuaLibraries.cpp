// What a script may use besides the game's own classes.
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/script/LuaState.h"

// These modules are C code, so their openers must be declared with C linkage for the linker to
// find them.
extern "C" int luaopen_cjson(lua_State* lua);
extern "C" int luaopen_cjson_safe(lua_State* lua);
extern "C" int luaopen_lpeg(lua_State* lua);

namespace {
// Runs before every script. Routines wait like those of the program: in game time, frame by frame.
constexpr char prelude[] = R"lua(
local plainLoad = load
load = function(chunk, name, mode, ...) return plainLoad(chunk, name, "t", ...) end
dofile, loadfile, string.dump = nil, nil, nil

local waiting = {}
local function resume(routine, ...)
    local good, due = coroutine.resume(routine, ...)
    if not good then ReportError(routine, due)
    elseif coroutine.status(routine) ~= "dead" then waiting[#waiting + 1] = {routine = routine, due = due or 0} end
end
function StartRoutine(body, ...) resume(coroutine.create(body), ...) end
function Wait(seconds) coroutine.yield(GameTime() + (seconds or 0)) end
function WaitUntil(condition) repeat coroutine.yield(0) until condition() end
function UpdateRoutines()
    if #waiting == 0 then return end
    local before = waiting
    waiting = {}
    for _, one in ipairs(before) do
        if GameTime() >= one.due then resume(one.routine) else waiting[#waiting + 1] = one end
    end
end
)lua";

int Print(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        std::string line;
        for (int i = 1; i <= lua_gettop(lua); ++i) {
            line += (i > 1 ? "\t" : "") + std::string(luaL_tolstring(lua, i, nullptr));
            // luaL_tolstring pushes its text. Left there, it would raise lua_gettop with each turn
            // and the loop would not end.
            lua_pop(lua, 1);
        }
        Log::Info("script: {0}", line);
        return 0;
    });
}

int ReportError(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        // The prelude passes the failed routine and its error. A routine that ended in an error
        // keeps its stack, so the traceback is taken from it and not from the caller, beginning
        // with the innermost function at level 0.
        luaL_traceback(lua, lua_tothread(lua, 1), luaL_tolstring(lua, 2, nullptr), 0);
        Log::Error("script: {0}", lua_tostring(lua, -1));
        return 0;
    });
}

// The clock of the routines: Wait(2) at time 10 yields 12, and the first UpdateRoutines at 12 or
// later resumes the routine. Wait() yields the present time and so lasts until the next update.
int GameTime(lua_State* lua) {
    lua_pushnumber(lua, Clock::Game());
    return 1;
}

// Modules and scripts are run once, whoever asks for them.
int Require(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const std::string name = luaL_checkstring(lua, 1);
        luaL_getsubtable(lua, LUA_REGISTRYINDEX, LUA_LOADED_TABLE);
        // Finds the opened libraries as well as scripts that have already run.
        if (lua_getfield(lua, -1, name.c_str()) != LUA_TNIL) return 1;
        // The source added last is asked first, so it can replace a script of an earlier one.
        for (auto source = state.sources.rbegin(); source != state.sources.rend(); ++source) {
            const std::optional<std::string> text = (*source)(name);
            if (!text) continue;
            // The "@" makes Lua treat the name as that of a file in messages. Mode "t" takes
            // source text and refuses precompiled chunks.
            if (luaL_loadbufferx(lua, text->data(), text->size(), ("@" + name).c_str(), "t") != LUA_OK)
                return lua_error(lua);
            lua_call(lua, 0, 1);
            // A script that returns nothing is remembered as true; with nil it would run again at
            // the next require.
            if (lua_isnil(lua, -1)) lua_pushboolean(lua, true);
            lua_pushvalue(lua, -1);
            lua_setfield(lua, 2, name.c_str());
            return 1;
        }
        throw Error("there is no script " + name);
    });
}
}  // namespace

void LuaState::OpenLibraries() {
    // The libraries io, os, debug and package are not opened, which is why require is defined
    // here.
    const luaL_Reg modules[] = {
        {LUA_GNAME, &luaopen_base},       {LUA_STRLIBNAME, &luaopen_string},
        {LUA_TABLIBNAME, &luaopen_table}, {LUA_MATHLIBNAME, &luaopen_math},
        {LUA_UTF8LIBNAME, &luaopen_utf8}, {LUA_COLIBNAME, &luaopen_coroutine},
        {"cjson", &luaopen_cjson},        {"cjson.safe", &luaopen_cjson_safe},
        {"lpeg", &luaopen_lpeg},          {"pb", &OpenProtobuf},
    };
    for (const luaL_Reg& module : modules) {
        // A name with a dot does not become a global: "cjson.safe" is reached through require.
        luaL_requiref(lua, module.name, module.func, !std::strchr(module.name, '.'));
        lua_pop(lua, 1);
    }
    // Set after the base library, whose own print would otherwise replace this one.
    lua_register(lua, "print", &Print);
    lua_register(lua, "require", &Require);
    lua_register(lua, "GameTime", &GameTime);
    lua_register(lua, "ReportError", &ReportError);
    // Objects of the program are remembered only while a script holds them.
    luaL_getsubtable(lua, LUA_REGISTRYINDEX, "known objects");
    lua_newtable(lua);
    lua_pushliteral(lua, "v");
    lua_setfield(lua, -2, "__mode");
    lua_setmetatable(lua, -2);
    lua_pop(lua, 1);
    // Comes last, since the prelude changes load and string.dump, which the libraries above have
    // to provide first.
    if (Load(prelude, "prelude")) Call(0, 0);
}
