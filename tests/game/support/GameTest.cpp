/*
 * Drives the launched game through its session: moves the player between maps, finds widgets by
 * name, presses them and saves pictures. The map methods change the player's records first, then
 * have MapSceneSys change the map and wait until it is playing. A tap by name goes through Aim,
 * and `page` stays on the widget afterwards, unlike in FeatureTest.
 */
#include "tests/game/support/GameTest.h"

#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"

bool GameTest::RunUntil(const std::function<bool()>& condition, double seconds) {
    const bool came = session.RunUntil(condition, seconds);
    // A failed wait does not end the test; callers that depend on the result must look at it.
    EXPECT_TRUE(came) << "waited " << seconds << " seconds in vain";
    return came;
}

void GameTest::PassLamp(std::uint32_t mainMap) {
    // The map after the given one becomes the main map, and the one entered is whatever
    // GetCurMapId then answers.
    Net().SetMainMap(GetRecordById<ResMapData>(mainMap)->next_id);
    MapSceneSys::Instance()->ChangeMap(Net().GetCurMapId(), true);
    RunUntil(IsPlaying);
}

void GameTest::GoToMap(std::uint32_t mapId) {
    Net().SetPlayMapEnter(mapId);
    MapSceneSys::Instance()->ChangeMap(mapId, true);
    RunUntil(IsPlaying);
}

std::string GameTest::TextOf(std::string_view widget) {
    const Node* node = Find(widget);
    return node ? Screen::TextOf(*node) : "";
}

Node& GameTest::Aim(std::string_view widget) {
    RunSeconds(Session::popupSeconds);
    page = Find(widget);
    // Throws rather than returning null, so the test ends here with the reason the widget was out
    // of reach.
    if (!page) throw std::runtime_error(Format("{0} {1}", widget, Screen::WhyNotReached(widget)));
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
    // The ground must be the first thing hit in its corner, or the press would go to something
    // else.
    EXPECT_EQ(Pointers::HitsAt(corner).at(0), &widget);
    Window::Push({.kind = InputEvent::Kind::Press, .position = corner});
    RunFrame();
    Release(corner);
}

bool GameTest::WasTold(int pageText) {
    const std::string text = GameItemHelper::GetPageValue(pageText);
    const std::size_t open = text.find('{'), close = text.rfind('}');
    // The exchange empties the list, so tips that do not match are dropped too, and a second call
    // sees only newer ones.
    return std::ranges::any_of(std::exchange(tips, {}), [&](const std::string& told) {
        if (open == text.npos) return told == text;
        return told.starts_with(text.substr(0, open)) && told.ends_with(text.substr(close + 1));
    });
}

void GameTest::Picture(std::string_view name, int height) {
    const char* pictures = std::getenv("PICTURES");
    if (!pictures) return;
    Window::Resize(750, height);
    RunSeconds(Session::popupSeconds);
    std::filesystem::create_directories(pictures);
    EXPECT_TRUE(TakePicture(Format("{0}/{1}.png", pictures, name), 750, height));
    // Back to the usual size, so that later presses meet the same layout whatever height was asked
    // for.
    Window::Resize(750, 1334);
}

void GameTest::SetLanguage(Language language) {
    CGameRoot::Instance()->SetLanguage(language);
    Notify::Event::Fire(GameMsgID::E_Language_Set);
}
