// Pictures of models, effects and scenes without starting the game:
//     look OUT.png models/monsters/lampthief models/monsters/tusker          side by side on a plain ground
//     look OUT.png --scene meadow --at 3,-2 --distance 14 --pitch 35 models/heroes/edwin@0,0,180,attack1,weapons/sword
// Behind an @: place on the ground, facing in degrees, clip, what it holds (weapons/bow:weaponL in the other hand). An
// effect may say how old it is: fxs/skills/slash@0,0,180,0.1. A scene alone is walked by a hero among monsters, in a
// window: drag turns the camera, the wheel zooms:  look --scene meadow
#include <cmath>
#include <cstdio>
#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelView.h"
#include "engine/scene/Scene.h"
#include "engine/world/Nav.h"
#include "tools/look/Walk.h"

namespace {

// What the command line asks for, with the values that hold when it is silent. A distance of 0 is
// replaced in Read() by one that suits the number of things, and 0 frames lets a walk last until
// the window closes.
struct Wishes {
    std::string out, clip = "idle", scene;
    int width = 720, height = 1280, frames = 0;
    float time = 0.3f, turn = 205, distance = 0, lift = 0.8f, pitch = 14, gap = 1.5f, view = 32;
    Vec3 at{0};
    std::vector<std::string> things;
};

Wishes Read(int count, char** words) {
    Wishes wishes;
    // Options that take a plain number, each with the field it fills. A number that cannot be read
    // leaves the default in the field.
    const std::pair<const char*, float*> numbers[] = {{"--time", &wishes.time},         {"--turn", &wishes.turn},
                                                      {"--distance", &wishes.distance}, {"--lift", &wishes.lift},
                                                      {"--pitch", &wishes.pitch},       {"--gap", &wishes.gap},
                                                      {"--view", &wishes.view}};
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (!StartsWith(word, "--")) {
            if (EndsWith(word, ".png"))
                wishes.out = word;
            else
                wishes.things.push_back(word);
            continue;
        }
        // An option takes the next word whatever it looks like, so a negative number works as a
        // value. As the last word, an option gets an empty one.
        const std::string value = i + 1 < count ? words[++i] : "";
        if (word == "--size")
            std::sscanf(value.c_str(), "%dx%d", &wishes.width, &wishes.height);
        else if (word == "--at")
            std::sscanf(value.c_str(), "%f,%f", &wishes.at.x, &wishes.at.z);
        else if (word == "--clip")
            wishes.clip = value;
        else if (word == "--scene")
            wishes.scene = value;
        else if (word == "--frames")
            wishes.frames = int(ParseInt(value).value_or(0));
        else
            for (const auto& [name, target] : numbers)
                if (word == name) *target = float(ParseNumber(value).value_or(*target));
    }
    // Far enough that all who stand side by side are in the picture.
    if (wishes.distance <= 0) wishes.distance = 5 * float(wishes.things.size());
    return wishes;
}

// One thing of the command line, with what its words behind the @ say.
struct Thing {
    Node* node = nullptr;
    float age = -1;  // of an effect: it is shown that long before the picture
};

// Makes one thing from "PREFAB@x,z,facing,clip,held,lift", where words may be missing from the
// end. A prefab that does not load gives a Thing without a node, on which TakePicture gives up.
// The fallback is its place in the row.
Thing Place(const Wishes& wishes, const std::string& text, Vec3 fallback) {
    const std::size_t mark = text.find('@');
    const std::shared_ptr<Prefab> prefab = Assets::Load<Prefab>(text.substr(0, mark));
    if (!prefab) return {};
    Thing thing{prefab->Make()};
    std::vector<std::string_view> words;
    if (mark != text.npos) words = Split(std::string_view(text).substr(mark + 1), ',');
    const auto number = [&](std::size_t i) {
        return i < words.size() ? float(ParseNumber(words[i]).value_or(0)) : 0.0f;
    };
    // A place needs both numbers; a single one is ignored.
    const Vec3 wanted = words.size() >= 2 ? Vec3(number(0), 0, number(1)) : fallback;
    const float lift = words.size() > 5 ? number(5) : 0;
    // The lift is added after the ground is found, so that a thing can hover above it.
    thing.node->SetPosition(Nav::FindNearest(wanted, 20).value_or(wanted) + Vec3(0, lift, 0));
    thing.node->SetEuler({0, number(2), 0});
    const std::string clip(words.size() > 3 ? words[3] : std::string_view(wishes.clip));
    // A number in place of a clip is the age of an effect. It stays hidden until TakePicture shows
    // it that long before the end.
    if (const std::optional<double> age = ParseNumber(clip)) {
        thing.age = float(*age);
        thing.node->Show(false);
    } else if (Animator* animator = thing.node->GetBelow<Animator>()) {
        const std::size_t when = clip.find(':');
        animator->Play(clip.substr(0, when), 0);
        // The clip runs on for wishes.time before the picture, so it starts that much earlier.
        // With attack1:0.5 and a time of 0.3 it starts at 0.2 and reaches 0.5 in the picture.
        if (when != clip.npos) animator->SetTime(float(ParseNumber(clip.substr(when + 1)).value_or(0)) - wishes.time);
    }
    const std::string held(words.size() > 4 ? words[4] : "");
    const std::size_t where = held.find(':');
    // "weapons/bow:weaponL" hangs the bow on the node weaponL; without a colon the node is
    // "weapon".
    Node* hand = thing.node->FindDeep(where == held.npos ? "weapon" : held.substr(where + 1));
    if (hand && !held.empty())
        if (const std::shared_ptr<Prefab> model = Assets::Load<Prefab>("models/" + held.substr(0, where)))
            model->Make(hand);
    return thing;
}

void OpenStage(const Wishes& wishes) {
    if (!wishes.scene.empty()) {
        Scenes::Load(wishes.scene);
        // One frame passes before anyone asks Nav for a place in the new scene.
        FrameLoop::Run(1 / 60.0);
        return;
    }
    Node* sun = Node::Create("sun");
    // The sun turns along with the camera, 40 degrees aside, so figures are lit from the same side
    // at every --turn.
    sun->SetEuler({48, wishes.turn + 40, 0});
    sun->Add<Sun>();
    Scenes::GetSurroundings().ambient = {0.62f, 0.66f, 0.78f, 1};

    ModelData floor;
    floor.low = {-60, 0, -60}, floor.high = {60, 0, 60};
    for (Vec3 corner : {Vec3(-60, 0, -60), Vec3(-60, 0, 60), Vec3(60, 0, 60), Vec3(60, 0, -60)})
        floor.vertices.push_back({.place = corner});
    // Two triangles share the corners 0 and 2 and together cover the square.
    floor.triangles = {0, 1, 2, 0, 2, 3};
    ModelView* view = Node::Create("floor")->Add<ModelView>();
    view->SetModel(std::make_shared<Model>(std::move(floor)));
    view->tint = Color::FromBytes(98, 128, 84);
}

bool TakePicture(const Wishes& wishes) {
    std::vector<Thing> things;
    // Numbers the row around its middle: three things give middle = 1 and, with a gap of 1.5,
    // offsets of -1.5, 0 and 1.5 along the right-hand side of the picture.
    const float middle = (float(wishes.things.size()) - 1) / 2, turn = wishes.turn * toRadians;
    const Vec3 right{std::cos(turn), 0, -std::sin(turn)};
    for (std::size_t i = 0; i < wishes.things.size(); ++i) {
        things.push_back(Place(wishes, wishes.things[i], wishes.at + right * (float(i) - middle) * wishes.gap));
        if (!things.back().node) return false;
    }
    Node* eye = Node::Create("eye");
    eye->SetEuler({wishes.pitch, wishes.turn, 0});
    const Vec3 focus = Nav::FindNearest(wishes.at, 20).value_or(wishes.at) + Vec3(0, wishes.lift, 0);
    eye->SetPosition(focus - eye->GetForward() * wishes.distance);
    Camera* camera = eye->Add<Camera>();
    camera->fieldOfView = wishes.view;
    camera->background = Color::FromBytes(126, 158, 110);
    // main() comes here only with at least one thing, so the first exists.
    camera->watched = things[0].node;
    constexpr float frame = 1 / 60.0f;
    // left is the time that remains until the picture. An effect of age 0.1 appears once left has
    // fallen to 0.1, and an age above the whole time shows it from the first frame. The -1 of
    // other things never reaches left, which stays above 0 in the loop.
    for (float left = wishes.time; left > 0; left -= frame) {
        for (const Thing& thing : things)
            if (thing.age >= left) thing.node->Show(true);
        // Only the last frame is worth a picture.
        Window::Open(left > frame ? Window::Mode::NoDrawing : Window::Mode::Offscreen, wishes.width, wishes.height);
        FrameLoop::Run(frame);
    }
    Log::Info("{0} draw calls", Gpu::CountDraws());
    return RenderTarget::Screen().Read().Save(wishes.out);
}

}  // namespace

int main(int count, char** words) {
    const Wishes wishes = Read(count, words);
    // A scene alone is enough for a walk. Without one, both a picture to write and something to
    // show are needed.
    if (wishes.scene.empty() && (wishes.out.empty() || wishes.things.empty())) {
        std::puts(
            "look OUT.png [--size WxH] [--scene NAME] [--at X,Z] [--distance D] [--pitch DEG] [--turn DEG] THING…");
        return 2;
    }
    // A scene without things is walked. If a picture is named too, the walk runs offscreen and its
    // last frame is saved.
    const bool walks = !wishes.scene.empty() && wishes.things.empty();
    const bool shown = walks && wishes.out.empty();
    if (!Window::Open(shown ? Window::Mode::Shown : Window::Mode::Offscreen, wishes.width, wishes.height, "look"))
        return 1;
    // The content is found from the program's own place, not from the working folder: DIR/bin/look
    // reads DIR/content/gameassetbundle.
    Assets::SetFolder(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() /
                      "content/gameassetbundle");
    OpenStage(wishes);
    if (!walks) return TakePicture(wishes) ? 0 : 1;
    RunWalk(wishes.frames);
    // Read as (no picture wanted, or picture saved) ? 0 : 1.
    return wishes.out.empty() || RenderTarget::Screen().Read().Save(wishes.out) ? 0 : 1;
}
