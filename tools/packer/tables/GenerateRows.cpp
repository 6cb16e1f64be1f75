/*
 * Turns Lua tables into protobuf rows. GenerateRows opens one Lua state, OpenLibraries gives it a
 * function per table, and a call of such a function lands in AddRow. From there Fill, SetField and
 * SetValue walk the Lua table by reflection and call each other for nested parts. They work on the
 * value on top of the Lua stack and must leave it there, as Fill and SetField pop it themselves. A
 * wrong value raises a Lua error which, unless the script catches it, ends the file and reaches
 * Complain.
 */
#include <lua.hpp>

#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "schema/tables/cells.pb.h"
#include "tools/packer/tables/TableRows.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
void Fill(lua_State* lua, int table, Message& message);

// Lua also converts floats and strings that spell a whole number, so 3.0 and "3" pass and 3.5 does
// not. The range is compared before the cast could wrap: for a uint32, -1 fails and 4294967295
// passes.
template <class T>
T WholeNumber(lua_State* lua, const FieldDescriptor* field) {
    int isWhole = 0;
    lua_Integer number = lua_tointegerx(lua, -1, &isWhole);
    bool fits = isWhole && (sizeof(T) == 8 || (number >= lua_Integer(std::numeric_limits<T>::min()) &&
                                               number <= lua_Integer(std::numeric_limits<T>::max())));
    if (!fits)
        luaL_error(lua, "%s takes a whole number, not %s", field->name().c_str(), luaL_tolstring(lua, -1, nullptr));
    return T(number);
}

// For a text in all languages a list is one cell with "|" between them.
std::string Text(lua_State* lua, const FieldDescriptor* field) {
    std::string joined;
    // {"a", "b"} becomes "a|b" in a field marked as texts. An empty list has count 0 and ends at
    // the error below, like a list in any other field.
    bool takesList = field->options().GetExtension(Res_Table::cell) == "texts" && lua_istable(lua, -1);
    lua_Integer count = takesList ? luaL_len(lua, -1) : 0;
    for (lua_Integer i = 1; i <= count; ++i) {
        lua_geti(lua, -1, i);
        joined += (i > 1 ? "|" : "") + std::string(luaL_checkstring(lua, -1));
        lua_pop(lua, 1);
    }
    if (count) return joined;
    if (lua_istable(lua, -1)) luaL_error(lua, "%s takes one text, not a list", field->name().c_str());
    std::size_t size = 0;
    const char* text = luaL_checklstring(lua, -1, &size);
    return std::string(text, size);
}

// Sets or adds the value on top of the stack.
void SetValue(lua_State* lua, Message& message, const FieldDescriptor* field) {
    const google::protobuf::Reflection& fields = *message.GetReflection();
    switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return fields.SetInt32(&message, field, WholeNumber<std::int32_t>(lua, field));
        case FieldDescriptor::CPPTYPE_UINT32:
            return fields.SetUInt32(&message, field, WholeNumber<std::uint32_t>(lua, field));
        case FieldDescriptor::CPPTYPE_INT64:
            return fields.SetInt64(&message, field, WholeNumber<std::int64_t>(lua, field));
        case FieldDescriptor::CPPTYPE_UINT64:
            return fields.SetUInt64(&message, field, WholeNumber<std::uint64_t>(lua, field));
        case FieldDescriptor::CPPTYPE_FLOAT:
            return fields.SetFloat(&message, field, float(luaL_checknumber(lua, -1)));
        case FieldDescriptor::CPPTYPE_BOOL:
            // By Lua's rule only nil and false are false, so 0 sets true.
            return fields.SetBool(&message, field, lua_toboolean(lua, -1));
        case FieldDescriptor::CPPTYPE_STRING:
            return fields.SetString(&message, field, Text(lua, field));
        default:
            luaL_checktype(lua, -1, LUA_TTABLE);
            // An absolute index, because Fill pushes keys and values, after which -1 would mean
            // one of those.
            Fill(lua, lua_gettop(lua),
                 *(field->is_repeated() ? fields.AddMessage(&message, field) : fields.MutableMessage(&message, field)));
    }
}

bool IsEmptyTable(lua_State* lua) {
    if (!lua_istable(lua, -1)) return false;
    lua_pushnil(lua);
    // lua_next takes the nil away and, unless the table is empty, leaves a key and a value. The
    // length is no test for this: { id = 1 } has length 0 and yet holds something.
    bool isEmpty = !lua_next(lua, -2);
    if (!isEmpty) lua_pop(lua, 2);
    return isEmpty;
}

// A list of parts may be written as one part when there is only one.
void SetField(lua_State* lua, Message& message, const FieldDescriptor* field) {
    // Without this an empty list would go on as one part and add a blank message.
    if (field->is_repeated() && IsEmptyTable(lua)) return;
    // { id = 1 } has length 0 and is added as one part; { { id = 1 }, { id = 2 } } has length 2
    // and is added part by part.
    lua_Integer count = field->is_repeated() && lua_istable(lua, -1) ? luaL_len(lua, -1) : 0;
    if (count == 0) return SetValue(lua, message, field);
    for (lua_Integer i = 1; i <= count; ++i) {
        lua_geti(lua, -1, i);
        SetValue(lua, message, field);
        lua_pop(lua, 1);
    }
}

void Fill(lua_State* lua, int table, Message& message) {
    luaL_checkstack(lua, 8, "rows nest too deep");
    for (lua_pushnil(lua); lua_next(lua, table); lua_pop(lua, 1)) {
        // The type is asked first, since lua_tostring would turn a number key into a string in
        // place, which confuses lua_next. The words used instead match no field and end up in the
        // error.
        const char* name = lua_type(lua, -2) == LUA_TSTRING ? lua_tostring(lua, -2) : "a value without a name";
        const FieldDescriptor* field = message.GetDescriptor()->FindFieldByName(name);
        if (!field) luaL_error(lua, "%s has no field %s", message.GetDescriptor()->name().c_str(), name);
        SetField(lua, message, field);
    }
}

// Where the row is written: the statement of the file itself, not the function that makes rows of its words.
int FindStatement(lua_State* lua, lua_Debug& statement) {
    // Level 0 is AddRow itself. When no main chunk is on the stack the result is 0, and
    // `statement` tells nothing about the row.
    for (int level = 1; lua_getstack(lua, level, &statement); ++level)
        if (lua_getinfo(lua, "Sl", &statement) && std::string_view(statement.what) == "main")
            return statement.currentline;
    return 0;
}

int AddRow(lua_State* lua) {
    auto* table = static_cast<SourceTable*>(lua_touserdata(lua, lua_upvalueindex(1)));
    luaL_checktype(lua, 1, LUA_TTABLE);
    lua_Debug statement;
    int line = FindStatement(lua, statement);
    // Filled apart from the table, so that a wrong row leaves nothing behind in it.
    std::unique_ptr<Message> row(
        table->list->GetReflection()->GetMessageFactory()->GetPrototype(table->RowType())->New());
    Fill(lua, 1, *row);  // leaves by an exception when the row is wrong
    // Skips the "@" that GenerateRows puts before the path.
    table->AddRow(line ? statement.source + 1 : "", line)->CopyFrom(*row);
    return 0;
}

void OpenLibraries(lua_State* lua, TableRows& rows) {
    for (const luaL_Reg& library : {luaL_Reg{"_G", luaopen_base},
                                    {"string", luaopen_string},
                                    {"table", luaopen_table},
                                    {"math", luaopen_math},
                                    {"utf8", luaopen_utf8}}) {
        luaL_requiref(lua, library.name, library.func, 1);
        lua_pop(lua, 1);
    }
    for (const char* reachesFiles : {"dofile", "loadfile"}) {
        lua_pushnil(lua);
        lua_setglobal(lua, reachesFiles);
    }
    for (const auto& [asset, table] : rows.All()) {
        // A bare pointer: `rows` must outlive the Lua state.
        lua_pushlightuserdata(lua, rows.Find(asset));
        lua_pushcclosure(lua, AddRow, 1);
        lua_setglobal(lua, asset.c_str());
    }
}

// "tables/stones.lua:12: Item has no field nmae"
void Complain(PackJob& job, const std::string& path, std::string_view text) {
    int line = 0;
    if (StartsWith(text, path + ":")) {
        text.remove_prefix(path.size() + 1);
        std::size_t end = text.find(':');
        line = int(ParseInt(text.substr(0, end)).value_or(0));
        text = Trim(text.substr(std::min(end + 1, text.size())));
    }
    job.Complain(path, line, text);
}
}  // namespace

void GenerateRows(PackJob& job, TableRows& rows) {
    std::unique_ptr<lua_State, void (*)(lua_State*)> lua(luaL_newstate(), lua_close);
    OpenLibraries(lua.get(), rows);
    for (const std::string& path : job.GetSources()) {
        if (!EndsWith(path, ".lua")) continue;
        luaL_dostring(lua.get(), "math.randomseed(1)");  // the same content gives the same bundle
        std::string source = job.Read(path).value_or("");
        // The "@" marks the name as that of a file, so messages start with the path, as Complain
        // expects. "t" refuses precompiled chunks. Rows added before an error stay, and the next
        // file still runs.
        if (luaL_loadbufferx(lua.get(), source.data(), source.size(), ("@" + path).c_str(), "t") != LUA_OK ||
            lua_pcall(lua.get(), 0, 0, 0) != LUA_OK)
            Complain(job, path, luaL_tolstring(lua.get(), -1, nullptr));
        lua_settop(lua.get(), 0);
    }
}
