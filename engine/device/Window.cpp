#include "engine/device/Window.h"

#include <SDL.h>
#include <malloc.h>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/DrawPace.h"

namespace {
struct {
    Window::Mode mode = Window::Mode::NoDrawing;
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    int width = 750, height = 1334;
    bool closing = false;
    std::vector<InputEvent> events;
    std::vector<InputEvent> held;       // the press of every finger and button that is down
    std::vector<SDL_FingerID> fingers;  // by index, 0 when free
    Uint32 believedDown = 0;            // mouse buttons whose release went to another window
    double resizedAt = -1;              // in real time; below 0 once its memory was given back
} state;

bool Fail(const char* what, const char* why = SDL_GetError()) {
    Log::Error("{0}: {1}", what, why);
    const int width = state.width, height = state.height;
    Window::Close();
    state.width = width;
    state.height = height;
    return false;
}

void ReadSize() {
    // Off-screen, pictures of any size are drawn into a target of our own: the hidden window's size says nothing.
    if (state.mode == Window::Mode::Shown) SDL_GL_GetDrawableSize(state.window, &state.width, &state.height);
}

// A tall phone does not fit on most desktop screens.
void FitToDesktop(int& width, int& height) {
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0 || free.h <= 0) return;
    const int limit = free.h * 92 / 100;
    if (height <= limit) return;
    width = width * limit / height;
    height = limit;
}

// Drawing in software takes tens of megabytes for each frame and gives them back after it. They stay with the program:
// to get them anew from the system would cost each frame up to ten milliseconds.
void KeepFreedMemory() {
    constexpr int largestBlock = 32 << 20;
    mallopt(M_MMAP_THRESHOLD, largestBlock);
    mallopt(M_TRIM_THRESHOLD, largestBlock * 2);
}

// Without a display SDL takes a driver that shows nothing, and calls that a success.
bool HasScreen() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

// While the window's edge is dragged, each size leaves its freed pictures behind: half a gigabyte in some seconds.
void GiveBackAfterResizing() {
    constexpr double restSeconds = 1;
    if (state.resizedAt < 0 || Clock::Real() - state.resizedAt < restSeconds) return;
    state.resizedAt = -1;
    malloc_trim(0);
}

bool OpenContext(Window::Mode mode, int width, int height, const std::string& title) {
    const bool shown = mode == Window::Mode::Shown;
    KeepFreedMemory();
    SDL_SetHint(SDL_HINT_VIDEODRIVER, shown ? nullptr : "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the window to the front counts too
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail("no video");
    if (shown && !HasScreen()) return Fail("no window", "there is no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    if (shown) {
        FitToDesktop(width, height);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 1);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 4);
    }
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    const int middle = SDL_WINDOWPOS_CENTERED;
    state.window = SDL_CreateWindow(title.c_str(), middle, middle, width, height, flags);
    if (!state.window) return Fail("no window");
    state.context = SDL_GL_CreateContext(state.window);
    if (!state.context) return Fail("no GLES 3 context");
    if (shown) SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput();
    return true;
}

Vec2 FromWindow(int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(state.window, &width, &height);
    return {(x + 0.5f) * float(state.width) / float(width), float(state.height) * (1 - (y + 0.5f) / float(height))};
}

void AddPointer(InputEvent event) {
    using Kind = InputEvent::Kind;
    if (event.kind != Kind::Move)
        std::erase_if(state.held, [&](const InputEvent& press) {
            return press.finger == event.finger && press.button == event.button;
        });
    if (event.kind == Kind::Press) state.held.push_back(event);
    state.events.push_back(std::move(event));
}

// Another window has come up, and the releases go there. All is let go now, far outside, where nothing is clicked.
void LetGo() {
    for (InputEvent& event : std::exchange(state.held, {})) {
        event.kind = InputEvent::Kind::Release;
        event.position = Vec2(-1e6f);
        state.events.push_back(std::move(event));
    }
    state.fingers.clear();
}

// Fingers are numbered by the lowest free place, so the first one down is 0.
void AddFinger(InputEvent::Kind kind, const SDL_TouchFingerEvent& touch) {
    const SDL_FingerID id = touch.fingerId + 1;
    auto place = std::ranges::find(state.fingers, id);
    if (place == state.fingers.end()) {
        if (kind != InputEvent::Kind::Press) return;  // it was let go when another window came up
        place = std::ranges::find(state.fingers, 0);
        if (place == state.fingers.end()) place = state.fingers.insert(place, 0);
    }
    *place = kind == InputEvent::Kind::Release ? 0 : id;
    InputEvent event;
    event.kind = kind;
    event.finger = int(place - state.fingers.begin());
    event.isTouch = true;
    event.position = {touch.x * float(state.width), (1 - touch.y) * float(state.height)};
    AddPointer(std::move(event));
}

void AddMouse(InputEvent::Kind kind, int x, int y, int button) {
    InputEvent event;
    event.kind = kind;
    event.position = FromWindow(x, y);
    if (button == SDL_BUTTON_RIGHT) event.button = InputEvent::Button::Right;
    if (button == SDL_BUTTON_MIDDLE) event.button = InputEvent::Button::Middle;
    AddPointer(std::move(event));
}

// SDL takes a button for held whose release it missed, and keeps the next press to itself: its release tells of both.
void AddMouseButton(const SDL_MouseButtonEvent& event) {
    const bool isFirstHeard = (state.believedDown & SDL_BUTTON(event.button)) != 0;
    state.believedDown &= ~SDL_BUTTON(event.button);
    if (event.type == SDL_MOUSEBUTTONDOWN || isFirstHeard)
        AddMouse(InputEvent::Kind::Press, event.x, event.y, event.button);
    if (event.type == SDL_MOUSEBUTTONUP) AddMouse(InputEvent::Kind::Release, event.x, event.y, event.button);
}

void AddWheel(const SDL_MouseWheelEvent& wheel) {
    InputEvent event;
    event.kind = InputEvent::Kind::Scroll;
    event.position = FromWindow(wheel.mouseX, wheel.mouseY);
    event.scroll = {wheel.preciseX, wheel.preciseY};
    state.events.push_back(std::move(event));
}

void AddKey(InputEvent::Kind kind, const SDL_KeyboardEvent& key) {
    InputEvent event;
    event.kind = kind;
    event.text = key.keysym.sym == SDLK_AC_BACK ? "Escape" : SDL_GetKeyName(key.keysym.sym);
    event.control = (key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0;
    event.shift = (key.keysym.mod & KMOD_SHIFT) != 0;
    state.events.push_back(std::move(event));
}

void AddText(const char* text) {
    InputEvent event;
    event.kind = InputEvent::Kind::Text;
    event.text = text;
    state.events.push_back(std::move(event));
}

void Resized() {
    ReadSize();
    state.resizedAt = Clock::Real();
}

void Read(const SDL_Event& event) {
    using Kind = InputEvent::Kind;
    switch (event.type) {
        case SDL_QUIT:
            state.closing = true;
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Resized();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LetGo();
            DrawPace::SetHidden(SDL_GetWindowFlags(state.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            AddMouseButton(event.button);
            break;
        case SDL_MOUSEMOTION:
            AddMouse(Kind::Move, event.motion.x, event.motion.y, 0);
            break;
        case SDL_MOUSEWHEEL:
            AddWheel(event.wheel);
            break;
        case SDL_FINGERDOWN:
            AddFinger(Kind::Press, event.tfinger);
            break;
        case SDL_FINGERMOTION:
            AddFinger(Kind::Move, event.tfinger);
            break;
        case SDL_FINGERUP:
            AddFinger(Kind::Release, event.tfinger);
            break;
        case SDL_TEXTINPUT:
            AddText(event.text.text);
            break;
        case SDL_KEYDOWN:
            AddKey(Kind::KeyDown, event.key);
            break;
        case SDL_KEYUP:
            AddKey(Kind::KeyUp, event.key);
            break;
        default:
            break;
    }
}

// While another window is in front, a release may go there. The screen is asked before the events are taken: those tell
// of every release that it knew and that comes here.
void ReadAll() {
    const bool isBehind = (SDL_GetWindowFlags(state.window) & SDL_WINDOW_INPUT_FOCUS) == 0;
    const Uint32 held = isBehind ? SDL_GetMouseState(nullptr, nullptr) : 0;
    const Uint32 missed = held != 0 ? held & ~SDL_GetGlobalMouseState(nullptr, nullptr) : 0;
    for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
    state.believedDown |= missed & SDL_GetMouseState(nullptr, nullptr);
}
}  // namespace

bool Window::Open(Mode mode, int width, int height, std::string_view title) {
    state.events.clear();
    state.width = width;
    state.height = height;
    state.mode = Mode::NoDrawing;
    if (mode == Mode::NoDrawing) return true;
    if (!state.context && !OpenContext(mode, width, height, std::string(title))) return false;
    state.mode = mode;
    ReadSize();
    return true;
}

void Window::Close() {
    if (state.context) SDL_GL_DeleteContext(state.context);
    if (state.window) SDL_DestroyWindow(state.window);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    state = {};
}

Window::Mode Window::GetMode() { return state.mode; }
bool Window::CanDraw() { return state.mode != Mode::NoDrawing; }
bool Window::HasContext() { return state.context != nullptr; }
int Window::GetWidth() { return state.width; }
int Window::GetHeight() { return state.height; }

void Window::Resize(int width, int height) {
    if (state.mode == Mode::Shown) {
        SDL_SetWindowSize(state.window, width, height);
        ReadSize();
        return;
    }
    state.width = std::max(width, 1);
    state.height = std::max(height, 1);
}

std::vector<InputEvent> Window::TakeEvents() {
    if (state.window) ReadAll();
    GiveBackAfterResizing();
    return std::exchange(state.events, {});
}

void Window::Push(InputEvent event) { state.events.push_back(std::move(event)); }
bool Window::WantsToClose() { return state.closing; }

void Window::StartTextInput(Area field) {
    if (state.mode != Mode::Shown) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(state.window, &width, &height);
    const float scale = float(width) / float(state.width);
    const SDL_Rect place{int(field.x * scale), int((float(state.height) - field.y - field.height) * scale),
                         int(field.width * scale), int(field.height * scale)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void Window::StopTextInput() {
    if (state.mode == Mode::Shown) SDL_StopTextInput();
}

void Window::Present() {
    if (state.mode == Mode::Shown) SDL_GL_SwapWindow(state.window);
}

void Window::Alert(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}
