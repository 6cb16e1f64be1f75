#pragma once
// The inside of a Script, shared by the files that make it up. Functions that scripts hand out hold it weakly.
#include <chrono>
#include <lua.hpp>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Arguments.h"
#include "engine/scene/Describe.h"
#include "engine/script/Script.h"

class LuaState : public std::enable_shared_from_this<LuaState> {
public:
    LuaState();
    ~LuaState();
    static LuaState& Of(lua_State* lua) { return **static_cast<LuaState**>(lua_getextraspace(lua)); }

    // Runs the function that lies below its arguments; the results take their place. A failure is logged, leaves
    // nothing on the stack and answers false.
    bool Call(int args, int results);
    bool Load(std::string_view text, std::string_view name);  // leaves the function, or logs why there is none
    bool PushByName(std::string_view name);                   // leaves nothing when there is no such function

    void Push(const Value& value);
    Value Read(int at, int depth = 0);

    // Runs C++ code for a script: what it throws becomes the script's error.
    template <class F>
    static int Guarded(lua_State* lua, F body) {
        LuaState& state = Of(lua);
        const Running running(state, lua);
        try {
            return body(state);
        } catch (const std::exception& error) {
            lua_pushstring(lua, error.what());
        }
        return lua_error(lua);
    }
    std::vector<Value> ReadArguments(int first) {
        std::vector<Value> args;
        for (int i = first; i <= lua_gettop(lua); ++i) args.push_back(Read(i));
        return args;
    }
    // A call with an argument that the operation cannot take is told, by the name that `name` gives, and does nothing.
    template <class Name, class Work>
    static Value CallWith(std::span<const Value> args, Name name, Work call) {
        const Arguments checked(args);
        try {
            return call();
        } catch (const Arguments::Misread& wrong) {
            Log::Warning("refused: {0} takes {1} as {2}", name(), wrong.wanted, wrong.place);
            return {};
        }
    }

    lua_State* lua = nullptr;  // the thread that runs: the main one or a routine
    std::vector<Script::Source> sources;
    std::size_t memory = 0;
    double longestCall = 3;  // seconds, from the game into a script

private:
    friend class LuaFunction;
    struct Running {
        LuaState& state;
        lua_State* before;
        Running(LuaState& state, lua_State* now) : state(state), before(std::exchange(state.lua, now)) {}
        ~Running() { state.lua = before; }
    };

    void OpenLibraries();
    static void* Allocate(void* self, void* block, std::size_t oldSize, std::size_t newSize);
    static void CheckTime(lua_State* lua, lua_Debug*);

    void PushHeld(Value held);
    void PushFunction(const FunctionValue& function);
    FunctionValue ReadFunction(int at);
    Value ReadTable(int at, int depth);

    lua_State* main = nullptr;
    std::map<const void*, std::weak_ptr<FunctionValue::element_type>> functions;  // by the script's function
    int depth = 0;                                                                // of calls into the state
    std::chrono::steady_clock::time_point deadline;
};

void BindClasses(LuaState& state);        // every described class and enumeration
int OpenProtobuf(lua_State* lua);         // the module "pb"
constexpr const char* heldName = "held";  // metatable of objects and records
