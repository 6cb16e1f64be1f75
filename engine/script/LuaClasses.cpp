// Described classes and enumerations as scripts see them.
#include "engine/base/Strings.h"
#include "engine/script/LuaState.h"

namespace {
// A member with the class that declares it, found once for each name.
struct Found {
    // At most one of `field` and `method` is set. `owner` stays null when neither the class nor
    // its bases have the name.
    const FieldInfo* field = nullptr;
    const MethodInfo* method = nullptr;
    const std::type_info* owner = nullptr;
};
// Keeps the answer for each type and name, failed searches included. The nodes of a std::map do
// not move, so the reference stays good, and GetMember relies on that when it puts the address
// into a closure. Entries must therefore not be erased, and the class descriptions they point into
// must stay in place.
const Found& FindOnce(const std::type_info& type, std::string_view name) {
    static std::map<const std::type_info*, std::map<std::string, Found, std::less<>>> known;
    auto& members = known[&type];
    if (auto found = members.find(name); found != members.end()) return found->second;
    Found member;
    // Goes from the class itself towards its bases and stops at the first that has the name, so a
    // derived member hides one of its base. Within one class a method replaces a field of the same
    // name, as methods are searched later.
    for (const ClassInfo* info = Classes::Find(type); info && !member.owner; info = info->Base()) {
        for (const FieldInfo& field : info->fields)
            if (field.name == name) member = {&field, nullptr, info->type};
        for (const MethodInfo& method : info->methods)
            if (method.name == name) member = {nullptr, &method, info->type};
    }
    return members.emplace(name, member).first->second;
}

// The value must hold an object or a record; with another kind the second As gives null and may
// not be followed.
const std::type_info* TypeOf(const Value& held) {
    const ObjectValue* object = held.As<ObjectValue>();
    return object ? object->type : held.As<RecordValue>()->type;
}
std::string NameOf(const Value& held) {
    const ClassInfo* info = Classes::Find(*TypeOf(held));
    return info ? info->name : "object";
}

// The object as the class that declares the member. It may have gone since the script got it.
void* SeeAs(const Value& held, const std::type_info& owner) {
    const ObjectValue* object = held.As<ObjectValue>();
    // Tested before the cast, because a gone object would also give a null `self` and be reported
    // as lacking the member.
    if (object && !object->object) throw Error("this " + NameOf(held) + " is gone");
    // The shared_ptr returned for a record ends with this statement. The bare pointer stays valid
    // because `held` still owns the record.
    void* self = object ? detail::SeeAs(*object, owner) : detail::SeeAs(*held.As<RecordValue>(), owner).get();
    if (!self) throw Error("a " + NameOf(held) + " has no such member");
    return self;
}

// Runs a method that GetMember handed out. The closure carries the Found entry, while the object
// comes as the first Lua argument, which is what the colon in object:method() passes.
int CallMethod(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const auto& found = *static_cast<const Found*>(lua_touserdata(lua, lua_upvalueindex(1)));
        const auto* held = static_cast<Value*>(luaL_testudata(lua, 1, heldName));
        if (!held) throw Error("call " + found.method->name + " with a colon, on an object");
        // Starts at 2 to leave out the object. The same vector goes to CallWith and to the method,
        // since a misread is located by the address of the argument.
        const std::vector<Value> args = state.ReadArguments(2);
        void* self = SeeAs(*held, *found.owner);
        state.Push(state.CallWith(
            args, [&] { return NameOf(*held) + "." + found.method->name; },
            [&] { return found.method->call(self, args); }));
        return 1;
    });
}

// No object is involved, so arguments count from 1 and the method gets a null self. The closure
// carries the method and, for the name in messages, its class.
int CallStatic(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const auto& method = *static_cast<const MethodInfo*>(lua_touserdata(lua, lua_upvalueindex(1)));
        const auto& owner = *static_cast<const ClassInfo*>(lua_touserdata(lua, lua_upvalueindex(2)));
        const std::vector<Value> args = state.ReadArguments(1);
        state.Push(state.CallWith(
            args, [&] { return owner.name + "." + method.name; }, [&] { return method.call(nullptr, args); }));
        return 1;
    });
}

// Called through the __call entry that BindClass sets, so that Name(...) makes a record.
int MakeRecord(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const auto& info = *static_cast<const ClassInfo*>(lua_touserdata(lua, lua_upvalueindex(1)));
        const std::vector<Value> args = state.ReadArguments(2);  // the first is the class table
        state.Push(state.CallWith(
            args, [&] { return info.name; }, [&] { return info.make(args); }));
        return 1;
    });
}

int GetMember(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const auto& held = *static_cast<Value*>(luaL_checkudata(lua, 1, heldName));
        const Found& found = FindOnce(*TypeOf(held), luaL_checkstring(lua, 2));
        if (found.field) {
            // Reading a field needs the living object, so one that has gone is an error here.
            state.Push(found.field->get(SeeAs(held, *found.owner)));
        } else if (found.method) {
            // A method is handed out without touching the object; CallMethod checks that it still
            // lives. The entry is passed as a bare address, which Lua neither copies nor frees.
            lua_pushlightuserdata(lua, const_cast<Found*>(&found));
            lua_pushcclosure(lua, &CallMethod, 1);
        } else {
            throw Error("a " + NameOf(held) + " has no " + lua_tostring(lua, 2));
        }
        return 1;
    });
}

int SetMember(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState& state) {
        const auto& held = *static_cast<Value*>(luaL_checkudata(lua, 1, heldName));
        const Found& found = FindOnce(*TypeOf(held), luaL_checkstring(lua, 2));
        // A field without a setter can be read but not written.
        if (!found.field || !found.field->set)
            throw Error("a " + NameOf(held) + " has no " + lua_tostring(lua, 2) + " that can be set");
        const Value value = state.Read(3);
        void* self = SeeAs(held, *found.owner);
        // The setter gets the very `value` that the span covers, not a copy, so that a misread can
        // be found by its address.
        state.CallWith(
            {&value, 1}, [&] { return NameOf(held) + "." + found.field->name; },
            [&] { return found.field->set(self, value), Value(); });
        return 0;
    });
}

// Two userdata are equal when they stand for the same object or the same record, not when their
// contents are alike. Other userdata can reach this too, hence the test that gives null instead of
// an error.
int IsSame(lua_State* lua) {
    const auto* a = static_cast<Value*>(luaL_testudata(lua, 1, heldName));
    const auto* b = static_cast<Value*>(luaL_testudata(lua, 2, heldName));
    bool same = false;
    if (a && b && a->Kind() == b->Kind())
        same = a->Kind() == ValueKind::Object ? a->As<ObjectValue>()->object == b->As<ObjectValue>()->object
                                              : a->As<RecordValue>()->record == b->As<RecordValue>()->record;
    lua_pushboolean(lua, same);
    return 1;
}

int ToName(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        lua_pushstring(lua, NameOf(*static_cast<Value*>(luaL_checkudata(lua, 1, heldName))).c_str());
        return 1;
    });
}

// Lua frees the memory of a userdata but knows nothing of the C++ value in it. This ends the value
// that PushHeld built there, and with it its share in a record.
int Release(lua_State* lua) {
    static_cast<Value*>(lua_touserdata(lua, 1))->~Value();
    return 0;
}

// Leaves the table of a dotted name on the stack, made where it is missing.
void PushTable(lua_State* lua, const std::string& name) {
    lua_pushglobaltable(lua);
    for (std::string_view part : Split(name, '.')) {
        const std::string key(part);
        // For "ui.Button" this goes from the globals to ui and then to Button. Something there
        // that is not a table is replaced by a new one.
        if (lua_getfield(lua, -1, key.c_str()) != LUA_TTABLE) {
            lua_pop(lua, 1);
            lua_newtable(lua);
            // One copy is stored in the parent and the other stays on the stack for the next step.
            lua_pushvalue(lua, -1);
            lua_setfield(lua, -3, key.c_str());
        }
        // Drops the parent, so that just one table is left at the end.
        lua_remove(lua, -2);
    }
}

void BindClass(LuaState& state, const ClassInfo& info) {
    lua_State* lua = state.lua;
    PushTable(lua, Replace(info.name, "::", "."));
    for (const MethodInfo& method : info.methods) {
        // Other methods need an object and are found through GetMember.
        if (!method.isStatic) continue;
        lua_pushlightuserdata(lua, const_cast<MethodInfo*>(&method));
        lua_pushlightuserdata(lua, const_cast<ClassInfo*>(&info));
        lua_pushcclosure(lua, &CallStatic, 2);
        lua_setfield(lua, -2, method.name.c_str());
    }
    for (const auto& [name, value] : info.constants) {
        state.Push(value);
        lua_setfield(lua, -2, name.c_str());
    }
    // Makes the class table itself callable. The metatable goes on this table alone and has
    // nothing to do with the one shared by held values.
    if (info.make) {
        lua_newtable(lua);
        lua_pushlightuserdata(lua, const_cast<ClassInfo*>(&info));
        lua_pushcclosure(lua, &MakeRecord, 1);
        lua_setfield(lua, -2, "__call");
        lua_setmetatable(lua, -2);
    }
    lua_pop(lua, 1);
}
}  // namespace

void BindClasses(LuaState& state) {
    lua_State* lua = state.lua;
    // PushHeld attaches this metatable by its name, so it must be registered before a held value
    // is pushed.
    luaL_newmetatable(lua, heldName);
    const luaL_Reg operations[] = {{"__index", &GetMember}, {"__newindex", &SetMember}, {"__eq", &IsSame},
                                   {"__tostring", &ToName}, {"__gc", &Release},         {nullptr, nullptr}};
    luaL_setfuncs(lua, operations, 0);
    // With this entry getmetatable returns false and setmetatable raises an error.
    lua_pushboolean(lua, false);
    lua_setfield(lua, -2, "__metatable");  // out of the scripts' reach
    lua_pop(lua, 1);
    for (const ClassInfo* info : Classes::All()) BindClass(state, *info);
    for (const EnumInfo* info : Classes::AllEnums()) {
        PushTable(lua, Replace(info->name, "::", "."));
        for (const auto& [name, value] : info->members) {
            lua_pushinteger(lua, value);
            lua_setfield(lua, -2, name.c_str());
        }
        lua_pop(lua, 1);
    }
}

// Weakly remembered, so that a script gets the same thing for the same object and may use it as a key.
void LuaState::PushHeld(Value held) {
    if (const ObjectValue* value = held.As<ObjectValue>()) {
        Object* object = value->object.Get();
        // A script gets nil for an object that has gone.
        if (!object) return lua_pushnil(lua);
        // Seen as what it really is, not as what it was passed on as.
        if (const std::type_info& real = typeid(*object); Classes::Find(real))
            held = ObjectValue{*object, dynamic_cast<void*>(object), &real};
    }
    // Looked up again because `held` may just have been replaced. Its type is also taken now,
    // before the value is moved away.
    const ObjectValue* object = held.As<ObjectValue>();
    const void* record = object ? nullptr : held.As<RecordValue>()->record.get();
    const std::type_info* type = TypeOf(held);
    luaL_getsubtable(lua, LUA_REGISTRYINDEX, "known objects");
    // Objects are keyed by a number and records by a light userdata, so the two cannot collide in
    // the table. A record's address cannot be used anew while its entry exists, as the userdata
    // owns the record.
    const auto pushKey = [&] {
        if (object)
            lua_pushinteger(lua, lua_Integer(object->object->GetId()));
        else
            lua_pushlightuserdata(lua, const_cast<void*>(record));
    };
    pushKey();
    lua_rawget(lua, -2);
    const auto* known = static_cast<Value*>(luaL_testudata(lua, -1, heldName));
    // A record and its first member can share an address, so the type must agree as well.
    // Otherwise a new userdata takes over the entry.
    if (!known || TypeOf(*known) != type) {
        lua_pop(lua, 1);
        // The key is pushed before the move, because pushKey reads from `held`.
        pushKey();
        new (lua_newuserdatauv(lua, sizeof(Value), 0)) Value(std::move(held));
        // Attached after the value is built, so that __gc does not meet raw memory.
        luaL_setmetatable(lua, heldName);
        lua_pushvalue(lua, -1);
        // Puts one reference below the key: the other goes into the table with it, and this one is
        // left as the result.
        lua_insert(lua, -3);
        lua_rawset(lua, -4);
    }
    lua_remove(lua, -2);
}
