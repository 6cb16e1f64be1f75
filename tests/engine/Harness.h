#pragma once
// Runs frames on a clock that only the test moves. A test fails when an exception was logged that it did not expect.
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"

class EngineTest : public testing::Test {
protected:
    static constexpr double frame = 1.0 / 60;

    EngineTest() {
        FrameLoop::Clear();
        Clock::Reset();
        Clock::SetSources([this] { return now; }, [this] { return deviceStart + now; }, [](double) { return 0; });
        Random::Seed(1);
        Log::SetQuiet(true);
        listener = Log::AddListener([this](const LogLine& line) { lines.push_back(line); });
    }
    ~EngineTest() override {
        FrameLoop::Clear();
        Log::RemoveListener(listener);
        Log::SetQuiet(false);
        Clock::Reset();
        for (const LogLine& line : lines)
            if (line.kind == LogKind::Exception) ADD_FAILURE() << "not expected: " << line.text << "\n" << line.stack;
        if (HasFailure())
            for (const LogLine& line : lines) std::fprintf(stderr, "logged: %s\n", line.text.c_str());
    }

    void RunFrame(double seconds = frame) {
        now += seconds;
        FrameLoop::Run(seconds);
    }
    void RunFrames(int count) {
        for (int i = 0; i < count; ++i) RunFrame();
    }
    void RunSeconds(double seconds) { RunFrames(int(std::lround(seconds / frame))); }

    // Whether a line with this text was logged since the last call; takes it off the list.
    bool TookLine(LogKind kind, std::string_view text) {
        for (auto line = lines.begin(); line != lines.end(); ++line) {
            if (line->kind != kind || line->text.find(text) == std::string::npos) continue;
            lines.erase(line);
            return true;
        }
        return false;
    }
    bool TookException(std::string_view text) { return TookLine(LogKind::Exception, text); }
    bool TookError(std::string_view text) { return TookLine(LogKind::Error, text); }

    double now = 0;                   // real time since the start
    double deviceStart = 1767225600;  // 1 January 2026
    std::vector<LogLine> lines;

private:
    int listener;
};
