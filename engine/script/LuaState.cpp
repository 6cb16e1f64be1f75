/*
 * Runs scripts inside limits of time and memory. Call sets a deadline at the outermost level,
 * CheckTime compares the clock with it as instructions pass, and Allocate counts bytes and refuses
 * growth only while a call is in progress. The two callbacks find their LuaState through the
 * allocator's argument and through the extra space, which Lua copies from the main thread into
 * each new routine.
 */
#include "engine/script/LuaState.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
constexpr std::size_t mostMemory = 128 << 20;
constexpr int checkedEvery = 100'000;  // instructions

// Runs before the failed call's stack unwinds, so the traceback still shows where the error arose.
// An error value that is no string is turned into text first.
int DescribeFailure(lua_State* lua) {
    const char* text = luaL_tolstring(lua, 1, nullptr);
    luaL_traceback(lua, lua, text, 1);
    return 1;
}
}  // namespace

LuaState::LuaState() {
    lua = main = lua_newstate(&LuaState::Allocate, this);
    *static_cast<LuaState**>(lua_getextraspace(lua)) = this;
    lua_sethook(lua, &LuaState::CheckTime, LUA_MASKCOUNT, checkedEvery);
    OpenLibraries();
    BindClasses(*this);
}

LuaState::~LuaState() { lua_close(main); }

void* LuaState::Allocate(void* self, void* block, std::size_t oldSize, std::size_t newSize) {
    LuaState& state = *static_cast<LuaState*>(self);
    if (!block) oldSize = 0;  // the library tells the kind of object instead
    // Outside of a call nobody would catch the refusal.
    if (newSize > oldSize && state.depth > 0 && state.memory + newSize - oldSize > mostMemory) return nullptr;
    void* moved = newSize ? std::realloc(block, newSize) : (std::free(block), nullptr);
    // Unsigned arithmetic wraps, so shrinking from 100 to 40 bytes takes 60 off the count. A
    // failed realloc leaves both block and count as they were.
    if (moved || !newSize) state.memory += newSize - oldSize;
    return moved;
}

void LuaState::CheckTime(lua_State* lua, lua_Debug*) {
    const bool over = std::chrono::steady_clock::now() > Of(lua).deadline;
    // Once over, every instruction fails, so that a script cannot catch the error and go on.
    const int every = over ? 1 : checkedEvery;
    if (lua_gethookcount(lua) != every) lua_sethook(lua, &LuaState::CheckTime, LUA_MASKCOUNT, every);
    if (over) luaL_error(lua, "the script runs too long");
}

bool LuaState::Call(int args, int results) {
    const int function = lua_gettop(lua) - args;
    lua_pushcfunction(lua, &DescribeFailure);
    // The handler must lie below the function: with a function at 1 and two arguments, it lands at
    // 1 and the function moves to 2, where the results will begin.
    lua_insert(lua, function);
    using std::chrono::steady_clock;
    // Nested calls keep the outermost deadline, so a script cannot gain time by going through the
    // program and back.
    if (depth++ == 0) deadline = steady_clock::now() + std::chrono::milliseconds(int(longestCall * 1000));
    const bool good = lua_pcall(lua, args, results, function) == LUA_OK;
    if (--depth == 0) deadline = steady_clock::time_point::max();
    if (!good) {
        const char* text = lua_tostring(lua, -1);
        Log::Error("script: {0}", text ? text : "an error without a text");
        lua_pop(lua, 1);
    }
    lua_remove(lua, function);
    return good;
}

bool LuaState::Load(std::string_view text, std::string_view name) {
    const std::string chunk = "@" + std::string(name);
    if (luaL_loadbufferx(lua, text.data(), text.size(), chunk.c_str(), "t") == LUA_OK) return true;
    Log::Error("script: {0}", lua_tostring(lua, -1));
    lua_pop(lua, 1);
    return false;
}

bool LuaState::PushByName(std::string_view name) {
    lua_pushglobaltable(lua);
    for (std::string_view part : Split(name, '.')) {
        if (lua_istable(lua, -1)) {
            lua_pushlstring(lua, part.data(), part.size());
            // Each part replaces the table it was found in, so one value stays on the stack. Raw
            // access runs no metamethod, which could raise an error outside a protected call.
            lua_rawget(lua, -2);
        } else {
            lua_pushnil(lua);
        }
        lua_remove(lua, -2);
    }
    if (lua_isfunction(lua, -1)) return true;
    lua_pop(lua, 1);
    return false;
}
