// Buttons in cells get their sound from OnPress, so their actions must not play one as well.
#include "game/features/hosting/OfflineMapSys.h"
#include "game/features/shop/RechargeSys.h"
#include "game/player/maps/OfflineRewards.h"
#include "tests/game/features/hosting/HostingTest.h"
#include "tests/game/support/Echoes.h"

namespace {
class PressSoundsTest : public MapPagesTest {
protected:
    // Calls the click listener of the button directly. Button and close sounds are added up, so an
    // action that plays either kind on top of the button's own sound makes the result 2.
    int CountClicks(std::string_view widget) {
        RunSeconds(1);
        const Echoes echoes;
        Node& button = *Ref(Find(widget));
        UIEventListener::Get(button)->onClick(button);
        return Echoes::Count(std::uint32_t(ClickSound::Button)) + Echoes::Count(std::uint32_t(ClickSound::Close));
    }
};

TEST_F(PressSoundsTest, AButtonInACellSoundsOnce) {
    LaunchWith(60, {{600011, 5}});
    OpenHosting();
    Tap("WhiteMapItem/Cell");
    EXPECT_EQ(CountClicks("BtnPut"), 1);

    // The former page is closed before the next one opens, so that the widget name is looked up on
    // the page under test.
    CGameRoot::CloseAllOverlapState();
    RechargeSys::OpenSys();
    EXPECT_EQ(CountClicks("Btn"), 1);

    CGameRoot::CloseAllOverlapState();
    OfflineMapSys::OpenOfflineMap(OfflineRewards::CreateMapsList());
    EXPECT_EQ(CountClicks("RefreshBtn"), 1);
}
}  // namespace
