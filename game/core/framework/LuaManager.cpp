/*
 * Loads the game's scripts from bundles and runs them. InitLua builds the loader and the script
 * engine and starts Main; until then calls by name find nothing and Frame does nothing. The engine
 * asks the loader for each script by name, and the loader searches its open bundles. Texts of the
 * remote settings come in through PassesRemote, which runs them in the same engine as the game's
 * own scripts.
 */
#include "game/core/framework/LuaManager.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/DownloadKey.h"
#include "game/core/resources/AssetPath.h"

DESCRIBED(LuaManager);

void LuaManager::Describe(Class<LuaManager>& c) { c.base<Component>().method("LuaGC", &LuaManager::LuaGC); }

namespace {
constexpr std::string_view baseBundles[] = {
    "lua/lua",          "lua/lua_jit",    "lua/lua_cjson",  "lua/lua_lpeg",   "lua/lua_misc",
    "lua/lua_protobuf", "lua/lua_socket", "lua/lua_system", "lua/lua_engine", "lua/lua_system_reflection",
    "lua/lua_uiview",
};

// One bundle a line; what follows the last line feed is no line.
std::vector<std::string> ReadBundleList(std::string_view text) {
    std::vector<std::string> names;
    std::vector<std::string_view> lines = Split(text, '\n');
    lines.pop_back();
    // The length is given because the literal holds a null character, at which the view would
    // otherwise end after three characters. Only line ends are trimmed: "lua/a\r" becomes "lua/a",
    // and a blank line is skipped.
    constexpr std::string_view dropped("'\"\\\0\a\b\f\n\r\t\v ", 12);
    for (std::string_view line : lines)
        if (const std::size_t end = line.find_last_not_of(dropped); end != line.npos)
            names.emplace_back(line.substr(0, end + 1));
    return names;
}
}  // namespace

void LuaLoader::AddBundle(std::string_view name) {
    // Names are kept in lower case, so two spellings of one bundle open it once. A file that is
    // absent or does not open is not remembered, and a later call tries it again.
    const std::string lower = Lower(name);
    if (searchBundles.contains(lower)) return;
    const std::string file = AssetPath::GetBundlePath(lower);
    std::error_code error;
    if (!std::filesystem::exists(file, error)) return;
    if (auto bundle = Bundle::Open(file)) searchBundles.emplace(lower, std::move(bundle));
}

std::vector<std::string> LuaLoader::GetBundles() const {
    std::vector<std::string> names;
    for (const auto& [name, bundle] : searchBundles) names.push_back(name);
    return names;
}

std::optional<std::string> LuaLoader::ReadFile(std::string_view entry) const {
    // Searched in the order of the names, not in the order added: when two bundles hold the same
    // entry, the first by name wins. A damaged one is logged and the search goes on.
    for (const auto& [name, bundle] : searchBundles)
        if (bundle->Has<Bytes>(entry)) {
            const std::shared_ptr<Bytes> script = bundle->Load<Bytes>(entry);
            if (script) return script->text;
            Log::Error("the script {0} in {1} is damaged", entry, name);
        }
    return {};
}

void LuaManager::Created() {
    if (!instance) instance = this;
}
void LuaManager::Destroyed() {
    lua.reset();
    m_loader.reset();
}

void LuaManager::InitLua() {
    m_loader = std::make_shared<LuaLoader>();
    lua = std::make_unique<Script>();
    lua->AddSource([loader = m_loader](std::string_view name) { return loader->ReadFile(std::string(name) + ".lua"); });
    // The base bundles come first because the list of the further ones is itself read through the
    // loader.
    for (std::string_view bundle : baseBundles) m_loader->AddBundle(bundle);
    for (const std::string& bundle : ReadBundleList(m_loader->ReadFile("luabundlelist.txt").value_or("")))
        m_loader->AddBundle(bundle);
    // Running the file defines the function Main, which is then called. If the file fails, the
    // call is left out.
    if (lua->RunFile("Main") && !CallFunction("Main")) Log::Error("Main.lua has no function Main");
}

bool LuaManager::CallFunction(std::string_view name) {
    const FunctionValue function = lua ? lua->Find(name) : nullptr;
    if (function) (*function)({});
    // True means that the function was found, not that it succeeded.
    return function != nullptr;
}

bool LuaManager::CallString(std::string_view text, std::string_view chunkName) {
    return lua && lua->Run(text, chunkName);
}

FunctionValue LuaManager::GetLuaFunction(std::string_view name) const {
    const FunctionValue function = lua ? lua->Find(name) : nullptr;
    // Warns, unlike CallFunction, whose callers have a step of their own for a missing function.
    if (lua && !function) Log::Warning("there is no script function {0}", name);
    return function;
}

void LuaManager::LuaGC() {
    if (lua) lua->CollectGarbage();
}

void LuaManager::Frame() {
    if (lua) lua->Update();
}

namespace {
// What the local stand-in for the remote settings answers came with the game.
bool IsFromTheGame() {
    const std::string service = Settings::Text("service.remote");
    return service.empty() || service == "local";
}
// Leaves the script without the signature in its first line. False when that is not the game's.
bool TakeSigned(std::string_view& text) {
    // The text must not be empty, or size() - 1 wraps around; PassesRemote sees to that. For "--
    // AB\nx = 1" the line feed is at 5, six characters are removed, "x = 1" remains as the script
    // and " AB" is passed on as the signature.
    const std::size_t end = std::min(text.find('\n'), text.size() - 1);
    const std::string_view first = text.substr(0, end);
    text.remove_prefix(end + 1);
    return StartsWith(first, "--") && DownloadKey::HasSigned(text, first.substr(2));
}
}  // namespace

bool LuaManager::PassesRemote(std::string_view text, std::string_view function) {
    if (!lua || text.empty()) return true;
    if (!IsFromTheGame() && !TakeSigned(text)) {
        Log::Error("the remote script for {0} is not signed by the game's key and is not run", function);
        return true;
    }
    // The text has to run first, since it defines the function called next.
    if (!CallString(text, function)) return true;
    const std::optional<Value> answer = lua->Call(function);
    // Only a plain false stops the game; no answer or one of another kind, such as the number 0,
    // lets it go on.
    return !answer || answer->Kind() != ValueKind::Bool || answer->AsBool();
}
