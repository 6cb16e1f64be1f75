// Scripts: content/scripts/lua_system/Bag.lua is in the bundle "lua/lua_system". They stay text, and are compiled here
// once so that a slip of the pen is named before the game starts.
#include <lua.hpp>

#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"

namespace {
void CheckScript(PackJob& job, const std::string& path, const std::string& text) {
    std::unique_ptr<lua_State, decltype(&lua_close)> lua(luaL_newstate(), lua_close);
    if (luaL_loadbufferx(lua.get(), text.data(), text.size(), "=s", "t") == LUA_OK) return;
    std::string_view message = lua_tostring(lua.get(), -1);  // "s:12: what is wrong"
    std::vector<std::string_view> parts = Split(message, ':');
    const int line = parts.size() > 2 ? int(ParseInt(parts[1]).value_or(0)) : 0;
    job.Complain(path, line, line > 0 ? Trim(message.substr(message.find(':', 2) + 1)) : message);
}

void PackScripts(PackJob& job) {
    for (const std::string& path : job.GetSources()) {
        std::string text = job.Read(path).value_or("");
        if (EndsWith(path, ".lua")) CheckScript(job, path, text);
        job.Add(std::filesystem::path(path).filename().string(), std::move(text));
    }
}

const bool known = Packer::AddStep({.folder = "scripts",
                                    .bundleOf = [](std::string_view path) { return Packer::FolderBundle("lua", path); },
                                    .pack = PackScripts});
}  // namespace
