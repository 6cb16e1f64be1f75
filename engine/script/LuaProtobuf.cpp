// The module "pb": messages of the program, or of descriptions that a script brings, as tables.
//     pb.load(descriptorSet)   pb.encode("package.Message", table) -> bytes   pb.decode("package.Message", bytes) ->
//     table
// Enumerations read as the names of their values; fields that are not set are left out.
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>

#include "engine/script/LuaState.h"

namespace {
using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

// The pool lies over the one with the program's compiled messages: a name is looked up in both,
// while new descriptions go into this one. The factory builds messages from descriptors at run
// time and refers to the pool, so it is declared after it and would be destroyed before it.
struct Messages {
    google::protobuf::DescriptorPool pool{google::protobuf::DescriptorPool::generated_pool()};
    google::protobuf::DynamicMessageFactory factory{&pool};
};
Messages& All() {
    // Not deleted, so descriptors and prototypes stay valid until the process ends. Lua states
    // share it: a description loaded by one is known to the others.
    static Messages* messages = new Messages;
    return *messages;
}

// Takes the full name with its package from the first argument. The prototype belongs to the
// factory, while the message that New makes belongs to the caller.
std::unique_ptr<Message> MakeMessage(lua_State* lua) {
    const std::string name = luaL_checkstring(lua, 1);
    const Descriptor* type = All().pool.FindMessageTypeByName(name);
    if (!type) throw Error("there is no message " + name);
    return std::unique_ptr<Message>(All().factory.GetPrototype(type)->New());
}

// Takes a name or a number, and gives null when the enumeration has no such value. The type is
// tested strictly, so the text "1" is looked up as a name.
const google::protobuf::EnumValueDescriptor* ReadEnum(lua_State* lua, const FieldDescriptor& field) {
    if (lua_type(lua, -1) == LUA_TSTRING) return field.enum_type()->FindValueByName(lua_tostring(lua, -1));
    return lua_isinteger(lua, -1) ? field.enum_type()->FindValueByNumber(int(lua_tointeger(lua, -1))) : nullptr;
}

// Declared ahead because ReadField and ReadMessage call each other for nested messages.
void ReadMessage(lua_State* lua, Message& message);

// Reads the value on top of the stack. One that does not fit is an error: it must not become a 0 in a record.
void ReadField(lua_State* lua, Message& message, const FieldDescriptor& field) {
    const Reflection& access = *message.GetReflection();
    // For a repeated field each call adds one value; ReadMessage calls once for each item of the
    // list.
    const bool many = field.is_repeated();
    const auto refuse = [&] { throw Error(field.full_name() + " cannot hold a " + luaL_typename(lua, -1)); };
    const auto put = [&](auto set, auto add, auto value) {
        if (many)
            (access.*add)(&message, &field, value);
        else
            (access.*set)(&message, &field, value);
    };
    // Neither test accepts a text such as "5". A float such as 2.0 is no integer to Lua and is
    // refused by whole fields, while float and double fields accept integers too.
    const bool whole = lua_isinteger(lua, -1), number = lua_type(lua, -1) == LUA_TNUMBER;
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            if (!whole) refuse();
            return put(&Reflection::SetInt32, &Reflection::AddInt32, std::int32_t(lua_tointeger(lua, -1)));
        case FieldDescriptor::CPPTYPE_UINT32:
            if (!whole) refuse();
            return put(&Reflection::SetUInt32, &Reflection::AddUInt32, std::uint32_t(lua_tointeger(lua, -1)));
        case FieldDescriptor::CPPTYPE_INT64:
            if (!whole) refuse();
            return put(&Reflection::SetInt64, &Reflection::AddInt64, std::int64_t(lua_tointeger(lua, -1)));
        case FieldDescriptor::CPPTYPE_UINT64:
            if (!whole) refuse();
            // Lua integers are signed, so the upper half of the range is written as negative
            // numbers: -1 is stored as 2^64 - 1. PushField turns it back into -1.
            return put(&Reflection::SetUInt64, &Reflection::AddUInt64, std::uint64_t(lua_tointeger(lua, -1)));
        case FieldDescriptor::CPPTYPE_FLOAT:
            if (!number) refuse();
            return put(&Reflection::SetFloat, &Reflection::AddFloat, float(lua_tonumber(lua, -1)));
        case FieldDescriptor::CPPTYPE_DOUBLE:
            if (!number) refuse();
            return put(&Reflection::SetDouble, &Reflection::AddDouble, double(lua_tonumber(lua, -1)));
        case FieldDescriptor::CPPTYPE_BOOL:
            // Only true and false are accepted. In Lua a 0 counts as true, so converting other
            // types would mislead.
            if (!lua_isboolean(lua, -1)) refuse();
            return put(&Reflection::SetBool, &Reflection::AddBool, bool(lua_toboolean(lua, -1)));
        case FieldDescriptor::CPPTYPE_ENUM: {
            const auto* value = ReadEnum(lua, field);
            // `refuse` throws, so `value` is not null afterwards.
            if (!value) refuse();
            return put(&Reflection::SetEnum, &Reflection::AddEnum, value);
        }
        case FieldDescriptor::CPPTYPE_STRING: {
            if (lua_type(lua, -1) != LUA_TSTRING) refuse();
            std::size_t length = 0;
            // The length is passed along because bytes fields come here too and may contain zeros.
            const char* bytes = lua_tolstring(lua, -1, &length);
            return put(&Reflection::SetString, &Reflection::AddString, std::string(bytes, length));
        }
        case FieldDescriptor::CPPTYPE_MESSAGE:
            if (!lua_istable(lua, -1)) refuse();
            // MutableMessage makes the inner message when it is asked for, so even an empty table
            // marks the field as set.
            return ReadMessage(lua,
                               many ? *access.AddMessage(&message, &field) : *access.MutableMessage(&message, &field));
    }
}

// Reads the table on top of the stack.
void ReadMessage(lua_State* lua, Message& message) {
    // Each nested message needs more room on the Lua stack, and Lua does not grow it for C code by
    // itself. When it cannot grow, this raises an error.
    luaL_checkstack(lua, 8, "a message holds too many others");
    // lua_next needs the previous key on top, so a turn must end with just the value above it; the
    // pop in the loop's head removes that value, also after `continue`.
    for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
        // lua_tostring would turn a number key into a text in place and confuse lua_next, so the
        // type is tested first.
        const std::string name = lua_type(lua, -2) == LUA_TSTRING ? lua_tostring(lua, -2) : "an unnamed field";
        const FieldDescriptor* field = message.GetDescriptor()->FindFieldByName(name);
        if (!field) throw Error(message.GetDescriptor()->full_name() + " has no field " + name);
        // Map fields count as repeated too: they are lists of tables with key and value.
        if (!field->is_repeated()) {
            ReadField(lua, message, *field);
            continue;
        }
        luaL_checktype(lua, -1, LUA_TTABLE);
        // The length is read once. A hole before the end comes up as nil, which ReadField refuses
        // instead of skipping it.
        for (lua_Integer i = 1, count = lua_Integer(lua_rawlen(lua, -1)); i <= count; ++i) {
            lua_rawgeti(lua, -1, i);
            ReadField(lua, message, *field);
            lua_pop(lua, 1);
        }
    }
}

void PushMessage(lua_State* lua, const Message& message);

// One value of a field; `index` is -1 when the field holds only one.
void PushField(lua_State* lua, const Message& message, const FieldDescriptor& field, int index) {
    // Reflection has separate getters for single and repeated fields; `get` chooses between them
    // by the sign of `index`.
    const Reflection& access = *message.GetReflection();
    const auto get = [&](auto one, auto ofMany) {
        return index < 0 ? (access.*one)(message, &field) : (access.*ofMany)(message, &field, index);
    };
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return lua_pushinteger(lua, get(&Reflection::GetInt32, &Reflection::GetRepeatedInt32));
        case FieldDescriptor::CPPTYPE_UINT32:
            return lua_pushinteger(lua, get(&Reflection::GetUInt32, &Reflection::GetRepeatedUInt32));
        case FieldDescriptor::CPPTYPE_INT64:
            return lua_pushinteger(lua, get(&Reflection::GetInt64, &Reflection::GetRepeatedInt64));
        case FieldDescriptor::CPPTYPE_UINT64:
            // Values from 2^63 on come out negative, and ReadField takes them back in that form.
            return lua_pushinteger(lua, lua_Integer(get(&Reflection::GetUInt64, &Reflection::GetRepeatedUInt64)));
        case FieldDescriptor::CPPTYPE_FLOAT:
            return lua_pushnumber(lua, get(&Reflection::GetFloat, &Reflection::GetRepeatedFloat));
        case FieldDescriptor::CPPTYPE_DOUBLE:
            return lua_pushnumber(lua, get(&Reflection::GetDouble, &Reflection::GetRepeatedDouble));
        case FieldDescriptor::CPPTYPE_BOOL:
            return lua_pushboolean(lua, get(&Reflection::GetBool, &Reflection::GetRepeatedBool));
        case FieldDescriptor::CPPTYPE_ENUM: {
            // The name belongs to the descriptor in the pool, so the reference outlives this call.
            const std::string& name = get(&Reflection::GetEnum, &Reflection::GetRepeatedEnum)->name();
            lua_pushlstring(lua, name.data(), name.size());
            return;
        }
        case FieldDescriptor::CPPTYPE_STRING: {
            const std::string text = get(&Reflection::GetString, &Reflection::GetRepeatedString);
            lua_pushlstring(lua, text.data(), text.size());
            return;
        }
        case FieldDescriptor::CPPTYPE_MESSAGE:
            return PushMessage(lua, index < 0 ? access.GetMessage(message, &field)
                                              : access.GetRepeatedMessage(message, &field, index));
    }
}

void PushMessage(lua_State* lua, const Message& message) {
    luaL_checkstack(lua, 8, "a message holds too many others");
    std::vector<const FieldDescriptor*> fields;
    // ListFields gives the fields that are set, and repeated ones when they have items. An empty
    // list is thus missing from the table: a script sees nil, not {}.
    message.GetReflection()->ListFields(message, &fields);
    lua_createtable(lua, 0, int(fields.size()));
    for (const FieldDescriptor* field : fields) {
        if (field->is_repeated()) {
            const int count = message.GetReflection()->FieldSize(message, field);
            lua_createtable(lua, count, 0);
            for (int i = 0; i < count; ++i) {
                PushField(lua, message, *field, i);
                // Protobuf counts items from 0 and Lua from 1.
                lua_rawseti(lua, -2, i + 1);
            }
        } else {
            PushField(lua, message, *field, -1);
        }
        // Takes the value off the stack, so the message's table is on top again for the next
        // field.
        lua_setfield(lua, -2, field->name().c_str());
    }
}

// The view looks into Lua's own string and is valid while that string stays on the stack.
std::string_view Bytes(lua_State* lua, int at) {
    std::size_t length = 0;
    const char* bytes = luaL_checklstring(lua, at, &length);
    return {bytes, length};
}

// Files are added in the order of the set, so one that imports another must come after it. Those
// added before a failure stay in the pool.
int LoadTypes(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        google::protobuf::FileDescriptorSet set;
        const std::string_view bytes = Bytes(lua, 1);
        if (!set.ParseFromArray(bytes.data(), int(bytes.size()))) throw Error("this is no set of descriptions");
        // A file name that is already known is skipped, so loading the same set twice does no
        // harm; a changed description under an old name is not taken up.
        for (const auto& file : set.file())
            if (!All().pool.FindFileByName(file.name()) && !All().pool.BuildFile(file))
                throw Error("the description " + file.name() + " does not fit");
        return 0;
    });
}

int Encode(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        luaL_checktype(lua, 2, LUA_TTABLE);
        // Drops further arguments, because ReadMessage expects the table on top of the stack.
        lua_settop(lua, 2);
        const std::unique_ptr<Message> message = MakeMessage(lua);
        ReadMessage(lua, *message);
        // The partial form accepts a message that lacks required fields; Decode does the same when
        // it reads.
        const std::string bytes = message->SerializePartialAsString();
        lua_pushlstring(lua, bytes.data(), bytes.size());
        return 1;
    });
}

int Decode(lua_State* lua) {
    return LuaState::Guarded(lua, [lua](LuaState&) {
        // The bytes stay at index 2 until the function returns, which keeps the view valid while
        // they are parsed.
        const std::string_view bytes = Bytes(lua, 2);
        const std::unique_ptr<Message> message = MakeMessage(lua);
        if (!message->ParsePartialFromArray(bytes.data(), int(bytes.size())))
            throw Error("these bytes are no " + message->GetDescriptor()->full_name());
        PushMessage(lua, *message);
        return 1;
    });
}
}  // namespace

// OpenLibraries hands this to luaL_requiref, which stores the returned table as the loaded module
// and as the global `pb`.
int OpenProtobuf(lua_State* lua) {
    const luaL_Reg functions[] = {{"load", &LoadTypes}, {"encode", &Encode}, {"decode", &Decode}, {nullptr, nullptr}};
    luaL_newlib(lua, functions);
    return 1;
}
