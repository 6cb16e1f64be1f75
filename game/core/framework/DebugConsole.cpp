/*
 * Gathers log lines into a short queue and shows them on a page that is built at the first toggle.
 * The log listener only fills the queue and raises a flag under the mutex; Frame later carries the
 * text over to the page. While the page is open, Frame also averages the time between drawn
 * frames.
 */
#include "game/core/framework/DebugConsole.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "engine/draw/Gpu.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

DESCRIBED(DebugConsole);

void DebugConsole::Describe(Class<DebugConsole>& c) { c.base<Component>().method("Toggle", &DebugConsole::Toggle); }

namespace {
constexpr std::size_t shownLines = 48, longestLine = 400;
// Indexed by the number of the line's kind, so a new kind needs a colour here, at the matching
// position.
constexpr const char* colors[] = {"#d8d8d8", "#ffd257", "#ff8a70", "#ff5d5d"};  // by kind of line

// MakePage and Frame look up Close, Lines and Frame by these names. Close fills the whole page as
// its dark background.
constexpr char pageTemplate[] = R"(
<Node name="DebugConsole" fill="0">
    <Canvas order="30000"/>
    <Button name="Close" fill="0" color="#101010e0"/>
    <Text name="Lines" fill="16" fontSize="17" align="LowerLeft"/>
    <Text name="Frame" fill="16" fontSize="17" align="UpperLeft"/>
</Node>)";
}  // namespace

void DebugConsole::Create() {
    if (Instance() || !Settings::Flag("debug.console")) return;
    Node* node = Node::Create("DebugConsole");
    Scenes::Keep(*node);
    node->Add<DebugConsole>();
}

void DebugConsole::Created() {
    TUSingleton::Created();
    // May run on any thread, so it touches no nodes. Line breaks become spaces to keep one entry
    // to one line, and the text is prepared before the lock is taken to hold it briefly.
    listener = Log::AddListener([this](const LogLine& line) {
        std::string text = Replace(line.text, "\n", " ");
        // Cut between characters.
        if (text.size() > longestLine) text = ToUtf8(ToUtf32(text.substr(0, longestLine))) + "…";
        std::lock_guard lock(mutex);
        lines.push_back(Format("<color={0}>{1}</color>", colors[int(line.kind)], text));
        if (lines.size() > shownLines) lines.pop_front();
        changed = true;
    });
}

void DebugConsole::Destroyed() {
    // The listener captures `this`, so it has to go before the console does. The page is a node of
    // its own and would otherwise stay behind.
    Log::RemoveListener(listener);
    if (page) page->Destroy();
    TUSingleton::Destroyed();
}

void DebugConsole::Toggle() {
    if (!page)
        MakePage();
    else
        page->Show(!page->IsShown());
    changed = true;
    // Counting starts afresh, or the time the page was closed would go into the average.
    counted = Clock::Real();
    frames = 0;
}

void DebugConsole::MakePage() {
    // Read once and kept for later calls.
    static const std::shared_ptr<Template> tree = Template::Read(pageTemplate, "DebugConsole");
    page = tree->Make();
    Scenes::Keep(*page);
    page->Find("Close")->Get<Button>()->onClick.Add(this, [this] { Toggle(); });
}

void DebugConsole::Frame() {
    if (!IsOpen() || !FrameLoop::IsWorthDrawing()) return;  // only frames that are drawn count
    if (const std::string text = GetText(); !text.empty()) page->Find("Lines")->Get<Text>()->SetText(text);
    ++frames;
    const double now = Clock::Real(), passed = now - counted;
    if (passed < 0.5) return;
    // `frames` is at least 1 here, as this frame was just counted. 30 frames in 0.6 seconds make
    // 20.0 ms.
    const std::string cost = Format("{0} draw calls, {1:0.0} ms a frame", Gpu::CountDraws(), passed * 1000 / frames);
    page->Find("Frame")->Get<Text>()->SetText(cost);
    counted = now;
    frames = 0;
}

// Empty while there is nothing new.
std::string DebugConsole::GetText() {
    std::lock_guard lock(mutex);
    // The flag is cleared under the same lock that covers the lines, so a line arriving afterwards
    // raises it again for the next frame.
    if (!std::exchange(changed, false)) return {};
    std::string text;
    for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + line;
    return text;
}
