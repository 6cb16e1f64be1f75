#pragma once
// Scenes and the frame. One scene is current; nodes marked to stay live through every load.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Node.h"

// Light and air of a scene. A scene brings its own; all can be read and set afterwards.
struct Surroundings {
    Color ambient{0.45f, 0.47f, 0.55f, 1};
    bool fog = false;
    Color fogColor{0.6f, 0.7f, 0.8f, 1};
    float fogStart = 30, fogEnd = 90;
    std::string sky;  // name of a sky material; empty for a plain colour
};

class Template;

class SceneLoad {  // a load in progress; a routine may wait for it
public:
    virtual ~SceneLoad() = default;
    virtual float GetProgress() const = 0;
    virtual bool IsDone() const = 0;
    virtual bool HasFailed() const = 0;  // there was no such scene; the old one stays
};

class Scenes {
public:
    // Ends the current scene and opens another by the name of its template, at the end of this frame's callbacks. When
    // there is none, that is logged and the current one stays.
    static void Load(std::string_view name);
    static std::shared_ptr<SceneLoad> LoadSlowly(std::string_view name);  // over several frames
    static const std::string& GetCurrent();
    // Makes it a root that lives until the program ends or it is destroyed.
    static void Keep(Node& node);

    static std::vector<Node*> GetRoots();
    static Node* Find(std::string_view path);  // from the roots, hidden nodes included
    static Node* FindByTag(std::string_view tag);
    template <class T>
    static T* FindFirst(bool hiddenToo = true) {
        for (Node* root : GetRoots())
            if (T* found = root->GetBelow<T>(hiddenToo)) return found;
        return nullptr;
    }
    static Surroundings& GetSurroundings();

    static int GetLayer(std::string_view name);  // number of a named layer; named at first use, 31 at most
    static std::uint32_t GetLayerMask(std::initializer_list<std::string_view> names);

    // Where templates come from; the asset library fills it in. Null when there is no such scene. Answers the loader
    // before.
    using Loader = std::function<std::shared_ptr<Template>(std::string_view scene)>;
    static Loader SetLoader(Loader loader);
};

// The frame loop's order: fixed steps, pointer events, Frame, due routines, LateFrame, drawing, end-of-frame
// waits, destruction. Other libraries hook their work in by stage.
class FrameLoop {
public:
    enum class Stage { FixedStep, Input, AfterFrame, Draw, End };
    static void AddWork(Stage stage, std::function<void()> work);
    // From any thread: runs once on the main thread, at the start of the next frame.
    static void Post(std::function<void()> call);
    // One frame of so many real seconds; at most 5 fixed steps are caught up after a stall.
    static void Run(double unscaledDelta);
    // What the program's loop calls: a frame for each sixtieth of a second since the last call, six at most, which
    // share that time. Only the last is drawn, so the game is the same however slow the drawing is. After a stall, or
    // when the device slept, a third of a second counts, so that nothing jumps far ahead.
    static void RunPassedTime();
    // Whether this frame is the last of those, and has opened no scene: its components begin in the next one.
    static bool IsWorthDrawing();
    static void Quit();  // ends the program after this frame; listeners of Quitting run first
    static bool IsQuitting();
    static void OnQuit(std::function<void()> work);
    // Destroys every node, routine and timer, kept ones too, and forgets listeners of quitting and posted calls:
    // between tests and at the program's end. Never from inside a frame.
    static void Clear();
};
