#pragma once
// One Lua state that runs the game's scripts. They see every described class and enumeration under its name, the
// modules cjson, lpeg and pb, and nothing of the machine: no files, no processes, no native libraries. A script that
// fails, runs longer than some seconds or wants too much memory ends with a named error in the log; the game runs on.
//
//     LuaBagSys = {}
//     function LuaBagSys.SysEnter()
//         local bag = CNetSys.Instance()
//         StartRoutine(function() Wait(0.5); bag:Sort(ItemType.E_Equip) end)
//     end
//
// Fields are read and set with a dot, methods called with a colon, records made with ClassName(arguments). Lists are
// copied: change one, then set the field to it. Places and colours are tables with x, y, z or r, g, b, a.
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/scene/Value.h"

class Script {
public:
    Script();
    ~Script();

    // Where require and RunFile look for a script, the latest first. Only text is accepted.
    using Source = std::function<std::optional<std::string>(std::string_view name)>;
    void AddSource(Source source);

    bool Run(std::string_view text, std::string_view name);
    bool RunFile(std::string_view name);

    // A function by its full name: "LuaBagSys.SysEnter". Empty when there is none.
    FunctionValue Find(std::string_view name) const;
    // What it returned, which may be an empty value; nothing when it is missing or failed.
    std::optional<Value> Call(std::string_view name, std::span<const Value> args = {});

    void Update();  // once a frame: goes on with waiting routines
    void CollectGarbage();
    void SetLongestCall(double seconds);  // 3 at first
    std::size_t GetMemory() const;        // bytes in use

private:
    std::shared_ptr<class LuaState> state;
};
