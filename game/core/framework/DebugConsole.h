#pragma once
// Shows the last lines of the log and what a frame costs over everything, for developers. It exists where the setting
// "debug.console" says so; buttons open and close it, and so does a tap on it.
#include <deque>
#include <mutex>
#include <string>

#include "game/core/framework/Singleton.h"

class DebugConsole : public TUSingleton<DebugConsole> {
public:
    static void Describe(Class<DebugConsole>& c);
    // Makes one that lives through scene changes, unless the settings leave it out.
    static void Create();

    void Toggle();
    bool IsOpen() const { return page && page->IsShown(); }

    void Created() override;
    void Frame() override;
    void Destroyed() override;

private:
    std::string GetText();
    void MakePage();
    Ref<Node> page;
    int listener = 0;
    std::mutex mutex;  // lines come from every thread
    std::deque<std::string> lines;
    bool changed = false;
    double counted = 0;  // since when `frames` are counted
    int frames = 0;
};
