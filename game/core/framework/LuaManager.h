#pragma once
// The game's scripts. They may take over the enter and leave steps of every game system: CGameSystem asks here for the
// function "LuaBagSys.SysEnter" and runs its own step when there is none.
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/script/Script.h"

class Bundle;

// Finds scripts in bundles: "Main" is the entry Main.lua of one of them.
class LuaLoader {
public:
    void AddBundle(std::string_view name);  // skipped when there is none
    std::vector<std::string> GetBundles() const;
    std::optional<std::string> ReadFile(std::string_view entry) const;

private:
    std::map<std::string, std::shared_ptr<Bundle>, std::less<>> searchBundles;
};

class LuaManager : public Component {
public:
    static void Describe(Class<LuaManager>& c);
    static Ref<LuaManager> Instance() { return instance; }  // the first one

    void InitLua();
    // False when there is no such function; then the caller does its own step.
    bool CallFunction(std::string_view name);
    bool CallString(std::string_view text, std::string_view chunkName);
    FunctionValue GetLuaFunction(std::string_view name) const;
    void LuaGC();

    // Runs a text of the remote settings and asks its function, such as "CheckLimit", whether this game may go on.
    // True for an empty text, and when it has nothing to say. A text from outside runs only when the download key has
    // signed it, with the signature in its first line: "-- BASE64".
    bool PassesRemote(std::string_view text, std::string_view function);

    void Created() override;
    void Frame() override;
    void Destroyed() override;

private:
    inline static Ref<LuaManager> instance;
    std::shared_ptr<LuaLoader> m_loader;
    std::unique_ptr<Script> lua;
};
