/*
 * Checks the town that is shown over a running fight: taps on its people, dragging the view, and
 * whose music, sounds, light and camera count at the moment. Button_Fourt leads into the town and
 * Button_Battle back, while Course() keeps fighting and may even change maps in between. The
 * people are found by projecting them through the town's controller to a screen point, so
 * TapPerson sends raw input there instead of tapping a widget by name.
 */
#include "engine/sound/SoundDevice.h"
#include "game/core/names/SharedId.h"
#include "game/features/modes/MainCityController.h"
#include "game/fight/display/CameraMotion.h"
#include "tests/game/features/modes/ModesTest.h"
#include "tests/game/support/Echoes.h"

namespace {
class MainCitySysTest : public ModesTest {
protected:
    static MainCityController& Town() { return *MainCityController::Instance(); }
    // The point is computed after the wait, to fit the view as it stands then. The person has to
    // be found on the screen, since value() is taken without a check. A frame between press and
    // release keeps them two separate events.
    void TapPerson(const char* name, float height = 1) {
        RunSeconds(0.3);
        const Vec2 point = Town().FindOnScreen(name, height).value();
        Window::Push({.kind = InputEvent::Kind::Press, .position = point});
        RunFrame();
        Release(point);
    }
};
}  // namespace

TEST_F(MainCitySysTest, EachOfThePeopleOpensHisPage) {
    using S = SystemEnum;
    const std::pair<const char*, S> people[] = {
        {"SkillMaster", S::SkillBook}, {"ShopMaster", S::Shop},           {"PetMaster", S::Pet},
        {"JewelMaster", S::Smelt},     {"MonsterMaster", S::MonsterBook}, {"TravelMaster", S::Deal},
        {"SkinMaster", S::ChooseSkin}, {"WeaponMaster", S::EquipBook}};
    Launch(30);
    Tap("Button_Fourt");
    Picture("town");
    Picture("town-tall", 1624);
    for (const auto& [name, system] : people)
        for (const float height : {1.0f, 2.15f}) {  // himself, and his sign
            // Goes back to the town before each tap, as the page opened by the previous one would
            // lie over the people.
            CGameRoot::SwitchStateSington(S::MainCity);
            TapPerson(name, height);
            EXPECT_TRUE(IsOpen(system)) << name << " at " << height;
        }
}

TEST_F(MainCitySysTest, OnlyATapOnTheTownItselfCounts) {
    Launch(5);
    Tap("Button_Fourt");
    TapPerson("PetMaster");
    EXPECT_TRUE(WasTold(400104));
    EXPECT_FALSE(Sees("PetMaster/Red")) << "nothing can be taken from him yet";
    // With another page laid over the town, a tap at the guide's place must not reach him. The
    // same tap tells 803370 at the end of the test, which shows that the silence here is due to
    // the page.
    CGameRoot::OverlapState(SystemEnum::BossArea);
    TapPerson("GuideMaster");
    EXPECT_FALSE(WasTold(803370));
    CGameRoot::CloseAllOverlapState();

    const Vec2 before = Town().FindOnScreen("GuideMaster", 1).value();
    Aim("DragImg");
    Drag("", {120, 0});
    EXPECT_GT(glm::distance(Town().FindOnScreen("GuideMaster", 1).value(), before), 10);
    // The release that ends a drag must not count as a tap on whoever stands under it.
    EXPECT_TRUE(tips.empty());
    TapPerson("GuideMaster");
    EXPECT_TRUE(WasTold(803370));
}

TEST_F(MainCitySysTest, WhoLooksIntoTheTownComesBackToTheMusicOfTheBoss) {
    // Wraps the name of the current clip in a set, so that it can be compared directly with what
    // Echoes::Sounds returns.
    const auto played = [] { return Echoes::Names{Music().GetClip()->GetName()}; };
    const Echoes::Names boss = Echoes::Sounds({SharedId::bossMusic}), town = Echoes::Sounds({SharedId::townMusic});
    Launch(60);
    GoToMap(111001);
    Tap("Button_Fourt");
    RunSeconds(0.1);  // the music follows a frame later
    Course().SearchBoss();
    ASSERT_TRUE(RunUntil([] { return bool(Course().GetBoss()); }, 120));
    // Keeps the boss alive, for his death would end the music that the rest of the test switches
    // back to.
    Course().GetBoss()->m_roleHurt->stateNeg.immunehurt = 1;
    RunSeconds(1);
    EXPECT_EQ(played(), town) << "his arrival is not heard there";
    Tap("Button_Battle");
    EXPECT_EQ(played(), boss);
    RunSeconds(1);
    Tap("Button_Fourt");
    RunSeconds(1);
    EXPECT_EQ(played(), town);
    Tap("Button_Battle");
    EXPECT_EQ(played(), boss);
    // The boss's music ran for one second before the second look into the town. A restarted clip
    // would stand near zero here, a resumed one at about one second.
    EXPECT_GT(Music().GetTime(), 0.9) << "it goes on";
    Course().BtnExitPlayMap();
    ASSERT_TRUE(IsBack());
    EXPECT_EQ(played(), Echoes::Sounds({Maps().mapTab->data.bg_clip}));
}

TEST_F(MainCitySysTest, TheLandsMusicGoesOnOverManyMapsAndTheTownsUnderThem) {
    Launch(60);
    GoToMap(111001);
    RunSeconds(20);
    GoToMap(111002);
    // The music had 20 seconds behind it before the change of map, so a larger time means that the
    // clip was not started anew.
    EXPECT_GT(Music().GetTime(), 20);
    Tap("Button_Fourt");
    RunSeconds(5);
    Course().BtnExitPlayMap();
    ASSERT_TRUE(IsBack());
    EXPECT_GT(Music().GetTime(), 5);
}

TEST_F(MainCitySysTest, BehindThePagesOfTheBarTheFightIsSilentButTheirButtonsAreNot) {
    Launch(60);
    GoToMap(firstRest);
    WaitForHero();
    Echoes::Names heard;
    // The witness holds a reference to the local set, so it has to be removed before the test
    // returns. The checks until then are EXPECT, because a failed ASSERT would return with it
    // still in place.
    SoundDevice::SetWitness([&](const Sound& sound, float) { heard.insert(sound.GetName()); });
    RunSeconds(5);
    EXPECT_GE(heard.size(), 3u) << "nobody fights";
    for (const char* tab : {"Button_Bag", "Button_Skills", "Button_Role", "Button_HomePage", "Button_Fourt"}) {
        heard.clear();
        Tap(tab);
        // Asks only that the click is among the sounds, since the fight may still be heard in the
        // moment of the tap.
        EXPECT_TRUE(std::ranges::includes(heard, Echoes::Sounds({std::uint32_t(ClickSound::Button)}))) << tab;
        RunSeconds(0.5);
        heard.clear();
        const std::int64_t kills = Course().allKills;
        // Three more kills prove that the fight really goes on, without which the empty set below
        // would mean nothing.
        EXPECT_TRUE(RunUntil([&] { return Course().allKills > kills + 2; }, 60));
        EXPECT_EQ(heard, Echoes::Names()) << tab;
    }
    SoundDevice::SetWitness({});
}

TEST_F(MainCitySysTest, TheFightGoesOnUnderTheTownAndKeepsItsOwnLight) {
    Launch(60);
    const Color restLight = Scenes::GetSurroundings().ambient;
    GoToMap(trainingYard);
    // The two maps must differ in light, or the comparisons after the change of map could not tell
    // one from the other.
    ASSERT_NE(Scenes::GetSurroundings().ambient, restLight);
    WaitForHero();
    Tap("Button_Fourt");
    const Color townLight = Scenes::GetSurroundings().ambient;
    // The map changes while the town is in front, so its light, sun and camera are set up unseen
    // and must not replace the town's.
    Course().BtnExitPlayMap();
    ASSERT_TRUE(IsBack());
    const std::int64_t kills = Course().allKills;
    EXPECT_TRUE(RunUntil([kills] { return Course().allKills > kills; }, 40));

    EXPECT_EQ(CGameRoot::GetState(), SystemEnum::MainCity);
    EXPECT_EQ(Scenes::GetSurroundings().ambient, townLight);
    EXPECT_TRUE(Sun::GetCurrent()->GetNode().IsBelow(*Town().city));
    EXPECT_EQ(Camera::GetMain(), Town().gameCamera.Get());
    EXPECT_FALSE(BattleBarSys::Instance()->BarCanva()->IsActive());
    Picture("town-after-change");

    Tap("Button_Battle");
    // The light is that of the map fought on now, not that of the training yard from which the
    // town was entered.
    EXPECT_EQ(Scenes::GetSurroundings().ambient, restLight);
    EXPECT_FALSE(Sun::GetCurrent()->GetNode().IsBelow(*Town().city));
    EXPECT_EQ(Camera::GetMain(), CameraMotion::Main());
    EXPECT_TRUE(BattleBarSys::Instance()->BarCanva()->IsActive());
}
