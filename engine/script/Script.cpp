/*
 * The game's side of the scripts: it translates names, sources and values into stack operations on
 * the shared LuaState. Functions are looked up, arguments pushed, the call made and the result
 * read and popped, so the stack ends as it began.
 */
#include "engine/script/Script.h"

#include "engine/base/Log.h"
#include "engine/script/LuaState.h"

Script::Script() : state(std::make_shared<LuaState>()) {}
Script::~Script() = default;

void Script::AddSource(Source source) { state->sources.push_back(std::move(source)); }

bool Script::Run(std::string_view text, std::string_view name) { return state->Load(text, name) && state->Call(0, 0); }

bool Script::RunFile(std::string_view name) {
    // The first source that has the text decides, even if that text then fails to load or run;
    // older sources are not tried after it.
    for (auto source = state->sources.rbegin(); source != state->sources.rend(); ++source)
        if (const std::optional<std::string> text = (*source)(name)) return Run(*text, name);
    Log::Error("there is no script {0}", name);
    return false;
}

FunctionValue Script::Find(std::string_view name) const {
    if (!state->PushByName(name)) return {};
    const Value found = state->Read(-1);
    lua_pop(state->lua, 1);
    // PushByName answers true only for a function, so the value read holds a FunctionValue and the
    // pointer is not null.
    return *found.As<FunctionValue>();
}

std::optional<Value> Script::Call(std::string_view name, std::span<const Value> args) {
    if (!state->PushByName(name)) return {};
    for (const Value& arg : args) state->Push(arg);
    if (!state->Call(int(args.size()), 1)) return {};
    Value result = state->Read(-1);
    lua_pop(state->lua, 1);
    return result;
}

// Without a global function of this name the call finds nothing and the frame goes on.
void Script::Update() { Call("UpdateRoutines"); }
void Script::CollectGarbage() { lua_gc(state->lua, LUA_GCCOLLECT); }
void Script::SetLongestCall(double seconds) { state->longestCall = seconds; }
std::size_t Script::GetMemory() const { return state->memory; }
