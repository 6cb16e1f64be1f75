#include "tests/game/support/GameTest.h"

#include <unistd.h>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/start/GameStart.h"

namespace {
constexpr double popupSeconds = 0.3;

int OrderOf(const Node& node) {
    const Canvas* canvas = node.GetAbove<Canvas>();
    return canvas ? canvas->sortingOrder : -1;
}

void Search(Node& node, std::string_view first, std::string_view rest, Node*& best) {
    if (!node.IsActive()) return;
    if (node.GetName() == first) {
        Node* found = rest.empty() ? &node : node.Find(rest);
        if (found && found->IsActive() && found->GetRect() && (!best || OrderOf(*found) > OrderOf(*best))) best = found;
    }
    for (Node* child : node.GetChildren()) Search(*child, first, rest, best);
}
}  // namespace

GameTest::GameTest() : dataBefore(Device::GetDataFolder()) {
    const std::filesystem::path memory = "/dev/shm";
    folder = (exists(memory) ? memory : std::filesystem::temp_directory_path()) / Format("tarnholt-{0}", getpid());
    remove_all(folder);
    Device::SetPackageFolder(BUILD_FOLDER "/content");
    Device::SetDataFolder(folder / "data");
    Preferences::Reload();
    Settings::Reload();
    Window::Resize(750, 1334);
    MessageTipSys::onShown.Add(&listener, [this](const std::string& text) { tips.push_back(text); });
}

GameTest::~GameTest() {
    EndGame();
    Pointers::SetEnabled(true);
    SetCurrentLanguage(Language::Chinese);
    Device::SetDataFolder(dataBefore);
    Preferences::Reload();
    Settings::Reload();
    remove_all(folder);
}

void GameTest::Start() {
    StartGame("_app");
    if (!RunUntil(IsPlaying, 30)) throw std::runtime_error("the game did not start");
}

void GameTest::Launch(Guide guide) {
    Start();
    if (guide == Guide::On) return;
    for (const Rec<ResGuideData>& step : GetAllRecord<ResGuideData>()) Net().RecordGuidID(step->tab_data.id);
    CGameRoot::CloseAllOverlapState();
    RunFrame();
}

void GameTest::Restart(double awaySeconds) {
    EndGame();
    deviceStart += awaySeconds;
    Start();
}

bool GameTest::IsPlaying() {
    return MapSceneSys::Instance() && MapSceneSys::Instance()->HasEnterMap() && Pointers::IsEnabled();
}

bool GameTest::RunUntil(const std::function<bool()>& condition, double seconds) {
    for (const double end = now + seconds; !condition(); RunFrame()) {
        if (now < end) continue;
        ADD_FAILURE() << "waited " << seconds << " seconds in vain";
        return false;
    }
    return true;
}

void GameTest::PassLamp(std::uint32_t mainMap) {
    Net().SetMainMap(GetRecordById<ResMapData>(mainMap)->next_id);
    MapSceneSys::Instance()->ChangeMap(Net().GetCurMapId(), true);
    RunUntil(IsPlaying);
}

void GameTest::GoToMap(std::uint32_t mapId) {
    Net().SetPlayMapEnter(mapId);
    MapSceneSys::Instance()->ChangeMap(mapId, true);
    RunUntil(IsPlaying);
}

Node* GameTest::Find(std::string_view widget) {
    const std::size_t slash = widget.find('/');
    Node* best = nullptr;
    for (Node* root : Scenes::GetRoots())
        Search(*root, widget.substr(0, slash), slash == widget.npos ? "" : widget.substr(slash + 1), best);
    return best;
}

std::string GameTest::TextOf(std::string_view widget) {
    const Node* node = Find(widget);
    const Text* text = node ? node->GetBelow<Text>(false) : nullptr;
    return text ? text->GetText() : "";
}

Node& GameTest::Aim(std::string_view widget) {
    RunSeconds(popupSeconds);
    page = Find(widget);
    if (!page) throw std::runtime_error(std::string(widget) + " is not shown");
    return *page;
}

void GameTest::Tap(std::string_view widget) {
    SCOPED_TRACE(widget);
    Tap(Aim(widget));
}

// A ground that closes its window is pressed beside the window.
void GameTest::Tap(Node& widget) {
    const Area area = widget.GetRect()->GetWorldArea();
    const Vec2 corner = Canvas::ToScreen(Vec3(area.x + 4, area.y + 4, 0));
    const bool isGround = area.height * Canvas::GetScale() >= float(Window::GetHeight() - 1);
    page = widget;
    if (!isGround) return Press("");
    EXPECT_EQ(Pointers::HitsAt(corner).at(0), &widget);
    Window::Push({.kind = InputEvent::Kind::Press, .position = corner});
    RunFrame();
    Release(corner);
}

bool GameTest::WasTold(int pageText) {
    const std::string text = GameItemHelper::GetPageValue(pageText);
    const std::size_t open = text.find('{'), close = text.rfind('}');
    return std::ranges::any_of(std::exchange(tips, {}), [&](const std::string& told) {
        if (open == text.npos) return told == text;
        return told.starts_with(text.substr(0, open)) && told.ends_with(text.substr(close + 1));
    });
}

void GameTest::Picture(std::string_view name, int height) {
    const char* pictures = std::getenv("PICTURES");
    if (!pictures) return;
    Window::Resize(750, height);
    RunSeconds(popupSeconds);
    std::filesystem::create_directories(pictures);
    EXPECT_TRUE(TakePicture(Format("{0}/{1}.png", pictures, name), 750, height));
    Window::Resize(750, 1334);
}

void GameTest::SetLanguage(Language language) {
    CGameRoot::Instance()->SetLanguage(language);
    Notify::Event::Fire(GameMsgID::E_Language_Set);
}
