#pragma once
// Runs frames on a clock that only the test moves. A test fails when an exception was logged that it did not expect.
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Text.h"
#include "tests/OwnFolder.h"

// Tests change preferences and saves: never those of somebody who plays on this machine.
inline const int ownHome = setenv("XDG_DATA_HOME", OwnFolder("home").c_str(), 1);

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

// Acts like a player: presses, drags and types what a page shows. Widgets are named by their path below the page, and
// one that is hidden or covered by something else cannot be used, which fails the test.
class PageTest : public EngineTest {
protected:
    PageTest() { Window::Open(Window::Mode::NoDrawing); }
    ~PageTest() override {
        FrameLoop::Clear();
        Window::Open(Window::Mode::NoDrawing);
    }

    // From the text of a template, or an asset such as "uiprefabs/uibag/uibag".
    Node& Open(std::string_view xml) { return Show(*Template::Read(xml, "page.xml")->Make()); }
    Node& OpenAsset(std::string_view path) { return Show(*Assets::Load<Prefab>(path)->Make()); }
    Node& Show(Node& shown) {
        page = shown;
        if (!shown.GetBelow<Canvas>() && !shown.GetAbove<Canvas>()) shown.Add<Canvas>();
        RunFrame();
        return shown;
    }

    Node& At(std::string_view path) {
        Node* found = path.empty() ? page.Get() : page->Find(path);
        if (!found) throw std::runtime_error("the page has no " + std::string(path));
        return *found;
    }
    template <class T>
    T& Get(std::string_view path) {
        T* found = At(path).template Get<T>();
        if (!found) throw std::runtime_error(std::string(path) + " is something else");
        return *found;
    }
    bool IsShown(std::string_view path) { return At(path).IsActive(); }
    // What can be read there: the text itself or the first one below; nothing while it is hidden.
    std::string Read(std::string_view path) {
        const Text* text = At(path).GetBelow<Text>(false);
        return text ? text->GetText() : "";
    }

    Vec2 MiddleOf(std::string_view path) {
        const Vec2 middle = At(path).GetRect()->GetWorldArea().Center();
        return Canvas::ToScreen(Vec3(middle, 0));
    }
    void Press(std::string_view path, InputEvent::Button button = InputEvent::Button::Left) {
        const Vec2 point = MiddleOf(path);
        Hold(path, button);
        Window::Push({.kind = InputEvent::Kind::Release, .position = point, .button = button});
        RunFrame();
    }
    void Hold(std::string_view path, InputEvent::Button button = InputEvent::Button::Left) {
        const Vec2 point = MiddleOf(path);
        const std::vector<Node*> hits = Pointers::HitsAt(point);
        const bool free = !hits.empty() && (hits[0] == &At(path) || hits[0]->IsBelow(At(path)));
        EXPECT_TRUE(free) << path << (hits.empty() ? " is not there to press" : " is covered by " + hits[0]->GetName());
        Window::Push({.kind = InputEvent::Kind::Press, .position = point, .button = button});
        RunFrame();
    }
    // From the middle of the widget, in page units, within some frames.
    void Drag(std::string_view path, Vec2 way, bool release = true) {
        constexpr int steps = 6;
        const Vec2 start = MiddleOf(path);
        Hold(path);
        for (int i = 1; i <= steps; ++i) MoveTo(start + way * Canvas::GetScale() * float(i) / float(steps));
        if (release) Release(start + way * Canvas::GetScale());
    }
    void MoveTo(Vec2 point) {
        Window::Push({.kind = InputEvent::Kind::Move, .position = point});
        RunFrame();
    }
    void Release(Vec2 point) {
        Window::Push({.kind = InputEvent::Kind::Release, .position = point});
        RunFrame();
    }
    void Type(std::string text) {
        Window::Push({.kind = InputEvent::Kind::Text, .text = std::move(text)});
        RunFrame();
    }
    void PressKey(std::string key) {
        Window::Push({.kind = InputEvent::Kind::KeyDown, .text = std::move(key)});
        RunFrame();
    }

    // What the next frame looks like. False where no picture can be drawn.
    bool TakePicture(const std::filesystem::path& file, int width = 750, int height = 1334) {
        if (!Window::Open(Window::Mode::Offscreen, width, height)) return false;
        RunFrame();
        const bool saved = RenderTarget::Screen().Read().Save(file);
        Window::Open(Window::Mode::NoDrawing, width, height);
        return saved;
    }

    Ref<Node> page;
};
