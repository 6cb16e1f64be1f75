// Values on their way between the program and its scripts.
#include "engine/script/LuaState.h"

// A script's function in the hands of the program. Calling it after the state has ended does nothing.
class LuaFunction {
public:
    // The reference is weak so that a function kept by the program does not keep the whole state
    // alive. luaL_ref pops what it stores, hence the copy: the caller's value stays at its place.
    LuaFunction(LuaState& state, int at) : state(state.weak_from_this()) {
        lua_pushvalue(state.lua, at);
        reference = luaL_ref(state.lua, LUA_REGISTRYINDEX);
    }
    ~LuaFunction() {
        // While the state is being destroyed the lock already fails, so functions released by
        // lua_close do not touch it. The registry is common to all threads, so whichever one runs
        // now will do.
        if (auto held = state.lock()) luaL_unref(held->lua, LUA_REGISTRYINDEX, reference);
    }
    Value operator()(std::span<const Value> args) const {
        const auto held = state.lock();
        if (!held) return {};
        lua_rawgeti(held->lua, LUA_REGISTRYINDEX, reference);
        for (const Value& arg : args) held->Push(arg);
        // A failed Call has already cleared the stack, so there is nothing to pop here.
        if (!held->Call(int(args.size()), 1)) return {};
        Value result = held->Read(-1);
        lua_pop(held->lua, 1);
        return result;
    }

private:
    std::weak_ptr<LuaState> state;
    int reference;
};

namespace {
void PushNumbers(lua_State* lua, std::initializer_list<std::pair<const char*, float>> fields) {
    lua_createtable(lua, 0, int(fields.size()));
    for (const auto& [name, number] : fields) {
        lua_pushnumber(lua, number);
        lua_setfield(lua, -2, name);
    }
}

// The index must be absolute, since the pushed name would shift a relative one. Text that reads as
// a number, such as "1.5", counts as a number too; other values give nothing, as a missing field
// does.
std::optional<float> NumberField(lua_State* lua, int table, const char* name) {
    lua_pushstring(lua, name);
    lua_rawget(lua, table);
    std::optional<float> number;
    if (lua_isnumber(lua, -1)) number = float(lua_tonumber(lua, -1));
    lua_pop(lua, 1);
    return number;
}

// The entry point of each closure that PushFunction makes. Guarded first makes the calling thread
// the current one, so that the arguments are read from, and the result pushed to, the stack of the
// routine that called. A refused argument leaves an empty Value, which the script sees as nil.
int CallProgram(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const Value* function = static_cast<Value*>(lua_touserdata(lua, lua_upvalueindex(1)));
        const std::vector<Value> args = state.ReadArguments(1);
        state.Push(state.CallWith(
            args, [] { return "a function of the game"; }, [&] { return (**function->As<FunctionValue>())(args); }));
        return 1;
    });
}
}  // namespace

void LuaState::Push(const Value& value) {
    // Asked for anew at each level, because a nested list leaves its unfinished table on the stack
    // while its elements are pushed.
    luaL_checkstack(lua, 4, "too many values");
    switch (value.Kind()) {
        case ValueKind::None:
            return lua_pushnil(lua);
        case ValueKind::Bool:
            return lua_pushboolean(lua, value.AsBool());
        case ValueKind::Whole:
            return lua_pushinteger(lua, value.AsWhole());
        case ValueKind::Number:
            return lua_pushnumber(lua, value.AsNumber());
        case ValueKind::Text: {
            const std::string& text = *value.As<std::string>();
            lua_pushlstring(lua, text.data(), text.size());
            return;
        }
        case ValueKind::Vec2: {
            const Vec2 v = *value.As<Vec2>();
            return PushNumbers(lua, {{"x", v.x}, {"y", v.y}});
        }
        case ValueKind::Vec3: {
            const Vec3 v = *value.As<Vec3>();
            return PushNumbers(lua, {{"x", v.x}, {"y", v.y}, {"z", v.z}});
        }
        case ValueKind::Color: {
            const Color c = *value.As<Color>();
            return PushNumbers(lua, {{"r", c.r}, {"g", c.g}, {"b", c.b}, {"a", c.a}});
        }
        case ValueKind::Object:
        case ValueKind::Record:
            return PushHeld(value);
        case ValueKind::List: {
            const ListValue& list = *value.As<ListValue>();
            // A null list becomes an empty table, not nil, so that a script can still take its
            // length or loop over it.
            lua_createtable(lua, list ? int(list->size()) : 0, 0);
            for (std::size_t i = 0; list && i < list->size(); ++i) {
                Push((*list)[i]);
                // Lua counts from 1: the element at 0 is stored under 1. The store also pops it,
                // leaving the table on top for the next one.
                lua_rawseti(lua, -2, lua_Integer(i + 1));
            }
            return;
        }
        case ValueKind::Function:
            return PushFunction(*value.As<FunctionValue>());
    }
}

Value LuaState::Read(int at, int level) {
    // Reading a table pushes its fields, after which a relative index such as -1 would point at
    // something else.
    at = lua_absindex(lua, at);
    switch (lua_type(lua, at)) {
        case LUA_TBOOLEAN:
            return bool(lua_toboolean(lua, at));
        case LUA_TNUMBER:
            // Whole and fractional numbers stay apart: 2 arrives as a whole number, 2.0 as a
            // floating one.
            if (lua_isinteger(lua, at)) return std::int64_t(lua_tointeger(lua, at));
            return lua_tonumber(lua, at);
        case LUA_TSTRING: {
            std::size_t length = 0;
            const char* text = lua_tolstring(lua, at, &length);
            return std::string(text, length);
        }
        case LUA_TTABLE:
            return ReadTable(at, level);
        case LUA_TFUNCTION:
            return ReadFunction(at);
        case LUA_TUSERDATA: {
            // Userdata with another metatable does not hold a Value, so it is not cast but read as
            // empty.
            const auto* held = static_cast<Value*>(luaL_testudata(lua, at, heldName));
            return held ? *held : Value();
        }
        default:
            return {};
    }
}

// Decides by the fields what a table stands for: x and y make a Vec2, with z a Vec3; r, g and b
// make a Color, whose missing a becomes 1. Anything else is a list of the elements from 1 to the
// raw length, so other named fields are dropped and an empty table gives an empty list.
Value LuaState::ReadTable(int at, int level) {
    // The outermost table has level 0, so 17 nested ones pass and the next throws. Without the
    // limit a table that contains itself would recurse until the C++ stack ran out. Inside Guarded
    // the throw becomes the script's error.
    if (level > 16) throw Error("a table that holds itself, or too many others, is no value");
    luaL_checkstack(lua, 4, "too many values");
    const auto x = NumberField(lua, at, "x"), y = NumberField(lua, at, "y"), z = NumberField(lua, at, "z");
    if (x && y) return z ? Value(Vec3(*x, *y, *z)) : Value(Vec2(*x, *y));
    const auto r = NumberField(lua, at, "r"), g = NumberField(lua, at, "g"), b = NumberField(lua, at, "b");
    if (r && g && b) return Color{*r, *g, *b, NumberField(lua, at, "a").value_or(1)};
    auto list = std::make_shared<std::vector<Value>>();
    for (lua_Integer i = 1, count = lua_Integer(lua_rawlen(lua, at)); i <= count; ++i) {
        lua_rawgeti(lua, at, i);
        list->push_back(Read(-1, level + 1));
        lua_pop(lua, 1);
    }
    return list;
}

// The same function of a script is the same value as long as the program keeps it, so that it can be found again.
FunctionValue LuaState::ReadFunction(int at) {
    // An address identifies the function only while it exists. The registry reference inside a
    // living value prevents its collection, so an entry that still locks cannot belong to a later
    // function at the same address.
    auto& known = functions[lua_topointer(lua, at)];
    if (FunctionValue held = known.lock()) return held;
    auto made = std::make_shared<FunctionValue::element_type>();
    // Shared because std::function copies its target: a copied LuaFunction would release the same
    // registry reference twice.
    auto function = std::make_shared<LuaFunction>(*this, at);
    *made = [function](std::span<const Value> args) { return (*function)(args); };
    // Must come before the sweep: until then the new entry is an expired weak pointer and would be
    // erased along with the old ones.
    known = made;
    std::erase_if(functions, [](const auto& entry) { return entry.second.expired(); });
    return made;
}

// Wraps the function in a userdata that becomes the closure's first upvalue, where CallProgram
// looks for it. It therefore lives as long as the closure does. A null pointer and an empty
// std::function both become nil.
void LuaState::PushFunction(const FunctionValue& function) {
    if (!function || !*function) return lua_pushnil(lua);
    new (lua_newuserdatauv(lua, sizeof(Value), 0)) Value(function);
    luaL_setmetatable(lua, heldName);
    lua_pushcclosure(lua, &CallProgram, 1);
}
