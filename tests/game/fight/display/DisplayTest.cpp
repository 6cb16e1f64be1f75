/*
 * Plays real maps and checks what the player sees and hears around the hero: the camera, the bars
 * and names over roles, flying numbers, loot, bodies and sounds. The fixture starts on a quiet
 * map; tests that need a boss move on to the yard. A test places roles, lets time pass and then
 * reads the views under the bar canvas, the camera rig or the texts being drawn. Bars, texts and
 * bodies come from pools, so several tests use one again to see that nothing of its last use is
 * left. Where a role must stay in its place, its AI is turned off first.
 */
#include "engine/draw/Flats.h"
#include "engine/draw/ModelView.h"
#include "engine/sound/SoundDevice.h"
#include "game/core/tables/Pets.h"
#include "game/fight/display/Bars.h"
#include "game/fight/display/BloodText.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/display/FloatingText.h"
#include "game/fight/display/spare/HeadBar3D.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/placed/Drop2D.h"
#include "game/fight/roles/Pet.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "tests/game/fight/maps/MapTest.h"
#include "views/uiheadbar/UIBoxBar.h"
#include "views/uiheadbar/UIHeadBar.h"
#include "views/uiheadbar/UINameBar.h"
#include "views/uiheadbar/UITitleBar.h"

namespace {
class DisplayTest : public MapTest {
protected:
    DisplayTest() {
        Enter(monument);  // nothing spawns until its keeper is answered
        Play(2);
    }
    static CameraMotion& Rig() { return *CameraMotion::Instance(); }
    static Hero& TheHero() { return *Roles().mainRole; }
    // Goes through the active renderers, so texts waiting in the pool are left out. A renderer
    // whose node carries no text is passed over.
    static std::vector<BloodText*> ShownTexts() {
        std::vector<BloodText*> texts;
        for (const Renderer* renderer : Renderer::GetActive())
            if (BloodText* text = renderer->GetNode().Get<BloodText>()) texts.push_back(text);
        return texts;
    }
    // Measured to the pivot on which the camera turns and not to the hero himself.
    static float Distance() { return glm::distance(Rig().cam->GetNode().GetPosition(), Rig().pivot->GetPosition()); }
};

TEST_F(DisplayTest, TheCameraZoomsAndTurnsWithinItsLimitsAndComesBackFromAnAnchor) {
    // Steps of 20 go far beyond either limit, so what remains is the limit itself: 2 at the
    // nearest and 10 at the farthest.
    for (const auto& [closer, distance] : {std::pair(20.f, 2.f), {-20.f, 10.f}}) {
        Rig().CamScale(closer);
        Play(3);
        EXPECT_NEAR(Distance(), distance, 0.05);
    }
    Rig().RotateCamFollow(0, -60);  // its spot lies below the ground
    Play(5);
    // The wish is still 10 from the loop above; being nearer than 9 shows that the ground has
    // drawn the camera in.
    EXPECT_LT(Distance(), 9);
    // 370 degrees are a whole turn and 10 more, so 10 remain. The tilt is pushed far past its end
    // and stops at 60.
    Rig().RotateCamFollow(370, 0);
    Rig().RotateCam(0, -100, false);
    Play(5);
    EXPECT_NEAR(Rig().GetNode().GetEuler().y, 10, 0.5);
    EXPECT_NEAR(Rig().GetNode().GetEuler().x, 60, 0.5);

    // Kept to compare with later: the anchor must give back the same direction.
    const Vec3 looking = Rig().cam->GetNode().GetForward();
    Rig().SetCamView(E_RolePos::E_Head);
    // Zooming while the camera sits at the head must neither move it away from there nor change
    // the distance of 10 to which it returns.
    Rig().CamScale(5);
    Play(1);
    EXPECT_LT(glm::distance(Rig().cam->GetNode().GetPosition(), TheHero().GetPos(E_RolePos::E_Head).GetPosition()),
              0.3);
    Rig().SetCamView(E_RolePos::E_Follow);
    Play(3);
    EXPECT_NEAR(Distance(), 10, 0.05);
    EXPECT_LT(glm::distance(Rig().cam->GetNode().GetForward(), looking), 0.01);
}

TEST_F(DisplayTest, TheJoystickLeadsTheHeroAsThePlayerSeesIt) {
    // Otherwise the camera would turn after the walking hero and the direction would change under
    // the test.
    Rig().CamAutoFollow = false;
    // The difference to the present turn brings the camera to exactly 90 degrees. It then looks
    // along x, so pushing the stick up has to lead the hero along x.
    Rig().RotateCam(90 - Rig().GetNode().GetEuler().y, 0, true);
    const Vec3 before = TheHero().m_position;
    MoveInput::Steer({0, 0.5f}, false);
    // A stick pushed halfway still gives a direction of full length.
    EXPECT_NEAR(MoveInput::InputMoveDir.x, 1, 0.01);
    Play(1);
    EXPECT_NEAR(TheHero().m_position.x - before.x, 2, 0.3);
    MoveInput::Steer({0, 0}, false);
    EXPECT_FALSE(MoveInput::Isjoymove);
}

TEST_F(DisplayTest, AMonsterIsThinnedOnlyWhileItHidesTheHero) {
    Enter(yard);
    Play(4);
    // Stops the roles' own moves and the camera's turning together, so that only the test decides
    // who stands where.
    RoleAI::GlobalEnableAI = Rig().CamAutoFollow = false;
    const Ref<Monster> boss = Roles().GetBoss();
    const Ref<ModelView> model = boss->GetNode().GetBelow<ModelView>();
    TheHero().StopMotion();
    // The distance runs along the camera's view from the hero: 1 is behind him, -1 between him and
    // the camera, and at -7 the boss no longer hides him. The last case repeats the hiding one, so
    // the body goes to the pool thinned and the check after RoleClear means something.
    for (const auto& [ahead, hides] : {std::pair(1.f, false), {-1.f, true}, {-7.f, false}, {-1.f, true}}) {
        // The place is worked out anew during the run, from where the hero and the camera are at
        // that moment.
        Play(2, [&] { boss->SetPosition(TheHero().m_position + Rig().GetNode().GetForward() * ahead); });
        EXPECT_EQ(model->tint.a < 1, hides) << ahead;
        Picture(Format("monster-at{0}", ahead));
    }
    boss->RoleClear();
    Play(1);
    EXPECT_EQ(model->tint.a, 1) << "the next one out of the pool is solid";
}

TEST_F(DisplayTest, AHeadBarFollowsItsRoleAndShowsHisLife) {
    const Ref<HeadBar2D> bar = ObpoolMgr::Get<HeadBar2D>();
    bar->Init(TheHero());
    const UIHeadBarView& view = *Rules().BarCanva()->GetBelow<UIHeadBarView>(false);
    TheHero().m_roleData->HP = TheHero().m_roleData->MaxTotalHP() / 4;
    bar->OnUpdate();
    EXPECT_NEAR(view.ImageSliderHP->GetFill(), 0.25, 0.01);
    // Only one frame follows the turn. A bar placed by the camera's former position would miss the
    // head by more than the one pixel allowed.
    Rig().RotateCam(40, 10, true);
    RunFrame();
    const Vec2 head = Rig().cam->WorldToScreen(TheHero().GetPos(E_RolePos::E_BloodBar).GetPosition());
    EXPECT_LT(glm::distance(Canvas::ToScreen(view.GetNode().GetPosition()), head), 1);
    bar->Clean();
    // After Clean the handle itself counts as empty, although the object lives on in its pool.
    EXPECT_FALSE(bar || view.IsActive());
}

TEST_F(DisplayTest, AShieldShowsOnTheBarUntilItIsSpentAndStripsMayGlide) {
    TheHero().HeadBarLoad();
    const UIHeadBarView& view = *Rules().BarCanva()->GetBelow<UIHeadBarView>(false);
    RoleHurt& hurt = *TheHero().m_roleHurt;
    // 40 less 10 leaves 30, and 30 / 40 = 0.75 of the strip. The 99 then exceed what is left,
    // which must hide the shield and not turn it negative.
    hurt.ShieldAdd(40);
    hurt.TryReduceShield(10);
    EXPECT_TRUE(view.ImageShield->IsShown());
    EXPECT_EQ(view.ImageSliderShield->GetFill(), 0.75);
    hurt.TryReduceShield(99);
    EXPECT_FALSE(view.ImageShield->IsShown());

    TheHero().m_bloodBar->SetBloodBarHP2(0.2f, true);
    RunSeconds(0.1);
    // The strip glides from full to 0.2. The wide range only asks that it is on its way after 0.1
    // seconds; after 0.25 it must have arrived.
    EXPECT_NEAR(view.ImageSliderHP->GetFill(), 0.6, 0.3);
    RunSeconds(0.15);
    EXPECT_FLOAT_EQ(view.ImageSliderHP->GetFill(), 0.2);
}

TEST_F(DisplayTest, ABarInTheWorldGlidesHidesWhenEmptyAndGoesBackAsItWasMade) {
    // The fill is made with a width of 4 and not 1, so a bar that sets its share without regard to
    // the authored scale is found out.
    Node& node = *Template::Read(R"(<Node name="bar"><HeadBar3D bloodRender="fill"/>
        <Node name="fill" scale="4 1 1"><SpriteView/></Node></Node>)",
                                 "bar.xml")
                      ->Make();
    HeadBar3D& bar = *node.Get<HeadBar3D>();
    const Node& fill = *node.Find("fill");
    // The second round repeats the first on the same node. It passes only if Clean has brought the
    // width back to 4, as 0.25 × 4 = 1 is expected again.
    for (int use = 0; use < 2; ++use) {
        bar.Init({}, 1, 7);
        EXPECT_EQ(fill.Get<SpriteView>()->GetSortingOrder(), 7);
        bar.SetBloodBar(0.25f);
        RunSeconds(0.3);
        EXPECT_FLOAT_EQ(fill.GetLocalScale().x, 1);
        // A value below zero counts as empty. The bar first glides to its end and hides only then,
        // so it is still shown directly after the call.
        bar.SetBloodBar(-1);
        EXPECT_TRUE(node.IsShown());
        RunSeconds(0.3);
        EXPECT_FALSE(node.IsShown());
        bar.Clean();
        EXPECT_FLOAT_EQ(fill.GetLocalScale().x, 4);
    }
}

TEST_F(DisplayTest, TheTitleBadgeNamesTheTitleInThePlayersLanguage) {
    constexpr std::uint32_t nianChaser = 400002;
    // The title has to be on record before it can be worn.
    Net().TitleRecord(nianChaser);
    Net().TheTitleWear(nianChaser);
    SetLanguage(Language::Chinese);
    Play(0.2);
    const UITitleBarView* badge = Rules().BarCanva()->GetBelow<UITitleBarView>(false);
    ASSERT_TRUE(badge);
    EXPECT_EQ(badge->TitleName->GetText(), "驱年人");
    SetLanguage(Language::English);
    Play(0.2);
    // The same badge is read again, so the text must change on the view already shown and not only
    // on one built later.
    EXPECT_EQ(badge->TitleName->GetText(), "Nian Chaser");
}

TEST_F(DisplayTest, TheTagsOverAnEliteFollowTheLanguage) {
    constexpr std::uint32_t tusker = 20102;
    SetLanguage(Language::Chinese);
    RoleManager::BuildMonster(tusker, TheHero().GetNode(), MonsterTypeEnum::E_Elite, MonsterBornEnum::E_MonsterBornMap);
    // The hero's bar may hang on the same canvas, so the bar is found by its visible tags. An
    // empty answer means that no bar shows any.
    const auto shown = [] {
        for (const UIHeadBarView* bar : Rules().BarCanva()->GetAllBelow<UIHeadBarView>())
            if (bar->TextTags->IsActive()) return bar->TextTags->GetText();
        return std::string();
    };
    Play(1);
    EXPECT_EQ(shown(), "强壮-迅捷");
    SetLanguage(Language::English);
    Play(0.2);
    EXPECT_EQ(shown(), "Strong-Swift");
}

TEST_F(DisplayTest, TheTitleFadesOnlyWhileItLiesAcrossTheTarget) {
    constexpr std::uint32_t nianChaser = 400002, mudling = 20101;
    Net().TitleRecord(nianChaser);
    Net().TheTitleWear(nianChaser);
    Play(0.2);
    const CanvasGroup& badge = *Rules().BarCanva()->GetBelow<UITitleBarView>(false)->GetNode().Get<CanvasGroup>();
    const Ref<Monster> target = RoleManager::BuildMonster(mudling, TheHero().GetNode(), MonsterTypeEnum::E_Normal,
                                                          MonsterBornEnum::E_MonsterBornMap);
    // Both must stand still, or the distances set below would not last through the second of play.
    target->m_roleAi->EnableAI(false);
    TheHero().m_roleAi->EnableAI(false);
    const Node& eye = Rig().cam->GetNode();
    // Beside the hero the target leaves the title whole. 3.5 behind him it comes under the title,
    // which fades away. The last case moves it out again to see the title return.
    for (const auto& [ahead, aside, alpha] : {std::tuple(0.f, 2.4f, 1.f), {3.5f, 0.f, 0.f}, {-1.f, 2.f, 1.f}}) {
        // The camera looks down at a slant. Without its height, and brought back to length one,
        // the direction measures the distance along the ground.
        const Vec3 way = eye.GetForward() * Vec3(1, 0, 1);
        target->SetPosition(TheHero().m_position + glm::normalize(way) * ahead + eye.GetRight() * aside);
        Play(1);
        EXPECT_EQ(badge.alpha, alpha) << ahead;
    }
}

TEST_F(DisplayTest, APetsBarLeavesTheTitleReadable) {
    constexpr std::uint32_t nianChaser = 400002, fox = 800001;
    const Ref<Pet> pet =
        RoleManager::BuildPetRole(fox, GetRecordById<ResPetData>(fox)->res_id, TheHero().m_position, Vec3(0, 0, 1));
    pet->m_roleAi->EnableAI(false);
    TheHero().m_roleAi->EnableAI(false);
    const Vec3 away = glm::normalize(Rig().cam->GetNode().GetForward() * Vec3(1, 0, 1));
    const auto alphaBehindHero = [&](float distance) {
        pet->SetPosition(TheHero().m_position + away * distance);
        Play(4);  // its name has gone too
        return Rules().BarCanva()->GetBelow<UIHeadBarView>()->GetNode().Get<CanvasGroup>()->alpha;
    };
    constexpr float acrossTheTitle = 1.25f, aboveIt = 2;
    // Without a title the bar stays visible at this very distance, so the fading below is due to
    // the title and not to the place.
    EXPECT_EQ(alphaBehindHero(acrossTheTitle), 1);
    Net().TitleRecord(nianChaser);
    Net().TheTitleWear(nianChaser);
    EXPECT_EQ(alphaBehindHero(acrossTheTitle), 0);
    EXPECT_EQ(alphaBehindHero(aboveIt), 1);
}

TEST_F(DisplayTest, InACrowdOnlyTheEliteKeepsItsName) {
    constexpr std::uint32_t mudling = 20101;
    const auto names = [] {
        return std::ranges::count_if(Rules().BarCanva()->GetAllBelow<UIHeadBarView>(),
                                     [](const UIHeadBarView* bar) { return bar->TextName->IsActive(); });
    };
    TheHero().m_roleAi->EnableAI(false);
    Node& spawn = *Node::Create("spawn");
    spawn.SetPosition(TheHero().m_position + Vec3(2, 0, 0));
    RoleList crowd;
    // All eight are built at one spot, the elite first, so crowd[0] is the one whose name must
    // stay.
    for (int i = 0; i < 8; ++i)
        crowd.Add(RoleManager::BuildMonster(mudling, spawn,
                                            i == 0 ? MonsterTypeEnum::E_Elite : MonsterTypeEnum::E_Normal,
                                            MonsterBornEnum::E_MonsterBornMap));
    Play(0.5);
    EXPECT_EQ(names(), 1);
    // Leaves the elite and two others. Three are no crowd any more, and each shows its name again.
    for (std::size_t i = 3; i < crowd.size(); ++i) crowd[i]->RoleClear();
    Play(0.5);
    EXPECT_EQ(names(), 3);
}

TEST_F(DisplayTest, NumbersCoverNeitherEachOtherNorTheHeroAndHisTitleAndALoneOneStaysItsWholeTime) {
    constexpr std::uint32_t nianChaser = 400002;
    Net().TitleRecord(nianChaser);
    Net().TheTitleWear(nianChaser);
    Play(0.2);
    const Node& title = Rules().BarCanva()->GetBelow<UITitleBarView>(false)->GetNode();
    const Node& body = TheHero().GetPos(E_RolePos::E_Foot);
    std::size_t most = 0;
    for (int frame = 0; frame < 60; ++frame) {
        // Three kinds at once in each frame press far more numbers on the spot than it can hold.
        for (int i = 0; i < 3; ++i) FloatingText::Show(body, ETextType(i), "16331", true);
        RunFrame();
        std::vector<ScreenBox> boxes;
        for (const BloodText* text : ShownTexts()) {
            // Each box is made one unit smaller on every side, so that numbers which just touch do
            // not count as overlapping.
            const ScreenBox box{text->GetBox().middle, text->GetBox().half - 1.f};
            ASSERT_TRUE(std::ranges::none_of(boxes, [&](const ScreenBox& other) { return box.Overlaps(other); }));
            ASSERT_FALSE(box.Overlaps(*ScreenBox::OfHero()));
            ASSERT_FALSE(box.Overlaps({Vec2(title.GetPosition()), {100, 10}}));
            boxes.push_back(box);
        }
        most = std::max(most, boxes.size());
    }
    // Without this, showing hardly any numbers would pass the checks above.
    EXPECT_GE(most, 5u);
    // Lets the crowd of numbers run out, so that the next one is alone and nothing may cut its
    // time short.
    RunSeconds(1.1);
    FloatingText::Show(body, ETextType::E_Dam, "1", true);
    RunSeconds(0.75);
    EXPECT_EQ(ShownTexts().size(), 1u);
}

TEST_F(DisplayTest, ANumberAtTheEdgeOfTheScreenKeepsOutFromUnderTheButtons) {
    constexpr float buttonsBegin = 285;
    // The hero's depth is used to turn a place on the canvas into one in the world at his
    // distance.
    const float depth = Rig().cam->WorldToScreen(TheHero().m_position).z;
    Node& edge = *Node::Create("edge");
    // 340 lies to the right of where the buttons begin, so the number has to be moved inwards to
    // pass.
    edge.SetPosition(Rig().cam->ScreenToWorld(Vec3(Canvas::ToScreen({340, 100, 0}), depth)));
    for (int i = 0; i < 2; ++i) FloatingText::Show(edge, ETextType::E_Dam, "16331", true);
    RunSeconds(0.3);
    // An empty list would let the loop below pass without checking a thing.
    ASSERT_FALSE(ShownTexts().empty());
    for (const BloodText* text : ShownTexts())
        EXPECT_LE(text->GetBox().middle.x + text->GetBox().half.x, buttonsBegin + 1);
}

TEST_F(DisplayTest, InAWideWindowAHitFarToTheSideShowsItsNumberThere) {
    // The size is put back at the end, because the window serves the tests that follow as well.
    const int width = Window::GetWidth(), height = Window::GetHeight();
    Window::Open(Window::Mode::NoDrawing, 1778, 1000);
    RunFrame();
    const float depth = Rig().cam->WorldToScreen(TheHero().m_position).z;
    Node& aside = *Node::Create("aside");
    aside.SetPosition(Rig().cam->ScreenToWorld(Vec3(Canvas::ToScreen({800, 100, 0}), depth)));
    FloatingText::Show(aside, ETextType::E_Dam, "16331", true);
    RunSeconds(0.3);
    ASSERT_EQ(ShownTexts().size(), 1u);
    // Far beyond the 285 that bounds numbers in the narrow window: with this much room, a number
    // must stay near its hit and not be drawn to the middle.
    EXPECT_GT(ShownTexts()[0]->GetBox().middle.x, 650);
    Window::Open(Window::Mode::NoDrawing, width, height);
}

TEST_F(DisplayTest, AChestsPlateStaysWholeBelowTheHerosOwnBars) {
    // How far the plate's lower edge stands above the chest on the canvas.
    constexpr float overChest = 44;
    Node& chest = *Node::Create("chest");
    const Ref<BoxBar2D> bar = ObpoolMgr::Get<BoxBar2D>();
    bar->InitName(&chest, "");
    bar->Refresh("Rotten crate", "Guards have 22.6% more life");
    const Area layer = Rules().BarCanva()->GetRect()->GetWorldArea();
    const float edge = layer.y + layer.height, depth = Rig().cam->WorldToScreen(TheHero().m_position).z;
    // At 10 below the edge the plate would begin 34 above it and is held down, whatever its
    // height. At 80 it begins 36 below and is held only if it is taller than that. At 400 there is
    // ample room and it stands over its chest.
    for (const float below : {10.f, 80.f, 400.f}) {
        chest.SetPosition(Rig().cam->ScreenToWorld(Vec3(Canvas::ToScreen({0, edge - below, 0}), depth)));
        RunSeconds(0.1);
        const Area plate = Rules().BarCanva()->GetBelow<UIBoxBarView>(false)->NameBar->GetRect()->GetWorldArea();
        EXPECT_NEAR(plate.y + plate.height, std::min(edge, edge - below + overChest + plate.height), 1) << below;
    }
}

TEST_F(DisplayTest, APetShowsItsNameOnlyOnArrivingAndTheNextUserOfItsBarKeepsHis) {
    constexpr std::uint32_t mudling = 20101;
    const auto nameAlpha = [] {
        return Rules().BarCanva()->GetBelow<UIHeadBarView>(false)->TextName->GetNode().Get<CanvasGroup>()->alpha;
    };
    const auto follow = [this](RoleBase& role, int frames) {
        const Ref<HeadBar2D> bar = ObpoolMgr::Get<HeadBar2D>();
        bar->Init(role);
        // The bar was fetched by the test itself, so it is moved by hand before each frame.
        for (int frame = 0; frame < frames; ++frame) bar->OnUpdate(), RunFrame();
        return bar;
    };
    // After 60 frames the name is still there, so the 0 after 300 frames is a fading and not a
    // name that never showed.
    Ref<HeadBar2D> bar = follow(TheHero(), 60);  // the pets' side
    EXPECT_EQ(nameAlpha(), 1);
    bar->Clean();
    bar = follow(TheHero(), 300);
    EXPECT_EQ(nameAlpha(), 0);
    bar->Clean();

    RoleAI::GlobalEnableAI = false;
    Node& spawn = *Node::Create("spawn");
    spawn.SetPosition(TheHero().m_position + Vec3(2, 0, 0));
    RoleManager::BuildMonster(mudling, spawn, MonsterTypeEnum::E_Elite, MonsterBornEnum::E_MonsterBornMap);
    // The monster's bar may be the one whose name has just faded. Its name must be back in full
    // and, unlike that of a pet, stay so after five seconds.
    Play(5);
    EXPECT_EQ(nameAlpha(), 1);
}

TEST_F(DisplayTest, LootOnOneSpotHasItsNamesOneAboveTheOtherAndFliesToTheHero) {
    Enter(yard);
    Play(2);
    RoleAI::GlobalEnableAI = false;
    TheHero().StopMotion();
    const Vec3 spot = TheHero().m_position + Vec3(2, 0, 2);
    for (int i = 0; i < 3; ++i) Drop2D::Throw(SGReward(AppHelper::green_stone_1, 1, 0), TheHero().GetNode(), spot);
    RunSeconds(2);
    std::vector<float> heights;
    for (const UINameBarView* plate : Rules().BarCanva()->GetAllBelow<UINameBarView>(false))
        heights.push_back(plate->GetNode().GetPosition().y);
    // The plates come in no promised order, so they are sorted before the gaps between neighbours
    // are measured.
    std::ranges::sort(heights);
    ASSERT_EQ(heights.size(), 3u);
    EXPECT_GT(std::min(heights[1] - heights[0], heights[2] - heights[1]), 30);
    // 2.97 seconds after the throw the loot has all but reached the body; at 3.07 it is gone. The
    // end of its flight lies between.
    RunSeconds(0.97);
    const Vec3 place = Scenes::FindFirst<Drop2D>(false)->GetNode().GetPosition();
    EXPECT_LT(glm::distance(place, TheHero().GetPos(E_RolePos::E_Body).GetPosition()), 1);
    RunSeconds(0.1);
    EXPECT_FALSE(Scenes::FindFirst<Drop2D>(false));
}

TEST_F(DisplayTest, ABodyAnswersBlowsAndDeathAndComesOutOfThePoolAsNew) {
    Enter(yard);
    const Ref<Monster> boss = Roles().GetBoss();
    const Ref<ModelView> model = boss->GetNode().GetBelow<ModelView>();
    // With the others gone and the hero beyond harm, the wait below can end only with a blow on
    // the boss.
    Roles().KillAllMonsterExceptBoss();
    TheHero().m_roleHurt->stateNeg.immunehurt = 1;
    ASSERT_TRUE(RunUntil([&] { return boss->m_roleData->HP < boss->m_roleData->maxHP(); }, 20));
    RunFrame();
    EXPECT_GT(model->shine.r, 0.1);
    // A positive product means that the body leans away from the hero, the way the blow drives it.
    EXPECT_GT(glm::dot(model->lean, boss->m_position - TheHero().m_position), 0);
    // Takes exactly the life that is left, so that the death begins at once.
    boss->ChangeHP(-boss->m_roleData->HP);
    ASSERT_TRUE(RunUntil([&] { return model->tint.a == 0; }, 5));
    EXPECT_LT(model->tint.r, 0.7);
    // The body goes back darkened, faded out and perhaps leaning; colour, shine and lean must all
    // be reset for its next user.
    boss->RoleClear();
    RunFrames(2);
    EXPECT_EQ(std::tuple(model->tint.r, model->tint.a, model->shine.r, model->lean), std::tuple(1, 1, 0, Vec3(0)));
}

TEST_F(DisplayTest, ACrowdThatFallsAtOnceIsHeardOnceAndShortSoundsLeaveALongOneItsSource) {
    constexpr std::uint32_t mudling = 20101, fanfare = 11300202, firstBlow = 99101;
    Node& spawn = *Node::Create("spawn");
    spawn.SetPosition(TheHero().m_position + Vec3(2, 0, 2));
    for (int i = 0; i < 20; ++i)
        RoleManager::BuildMonster(mudling, spawn, MonsterTypeEnum::E_Normal, MonsterBornEnum::E_MonsterBornMap);
    int heard = 0;
    SoundDevice::SetWitness([&heard](const Sound&, float) { ++heard; });
    const int fallen = FellAll();
    // The witness writes to a local variable, so it is taken away before that goes out of scope
    // and before the sounds below.
    SoundDevice::SetWitness({});
    EXPECT_EQ(std::pair(fallen, heard), std::pair(20, 1));

    RunSeconds(3);
    const SoundHandle victory = AudioMgr::PlaySound(fanfare);
    // Eight different blows in one go compete for sources. The handle stays valid only if none of
    // them took the one on which the fanfare plays.
    for (std::uint32_t blow = firstBlow; blow < firstBlow + 8; ++blow) FightSounds::Play(blow, Vec3(0));
    EXPECT_TRUE(victory);
}

TEST_F(DisplayTest, NoBlowSoundsLikeTheOneBeforeAndOtherSoundsStayInTune) {
    constexpr std::uint32_t blow = 99106, fanfare = 11300202;
    // A set keeps equal pitches once, so five entries after five blows mean that no two were
    // alike.
    std::set<float> pitches;
    for (int i = 0; i < 5; ++i) {
        FightSounds::Play(blow, Vec3(0));
        for (const SoundSource* source : AudioMgr::Instance()->GetNode().GetAllBelow<SoundSource>())
            if (source->GetClip() && source->GetClip()->GetName() == "hit") pitches.insert(source->GetPitch());
        RunSeconds(0.5);
    }
    EXPECT_EQ(pitches.size(), 5u);
    // As many sounds as there may be at once reach the sources used by the blows as well, where a
    // changed pitch could have been left behind.
    for (int i = 0; i < AudioMgr::maxCount; ++i) EXPECT_EQ(AudioMgr::PlaySound(fanfare)->GetPitch(), 1);
}

TEST_F(DisplayTest, EveryKindOfTextRisesAndGoesBackToItsPool) {
    const Node& head = TheHero().GetPos(E_RolePos::E_Head);
    // Runs through the kinds by number up to E_StateNeg; one placed after it in the enumeration
    // would not be covered.
    for (int kind = 0; kind <= int(ETextType::E_StateNeg); ++kind) {
        FloatingText::Show(head, ETextType(kind), "12", true);
        const BloodText* text = Scenes::FindFirst<BloodText>(false);
        ASSERT_TRUE(text) << kind;
        const float start = text->GetNode().GetPosition().y;
        Play(0.4);
        EXPECT_GT(text->GetNode().GetPosition().y, start) << kind;
        Play(1);
        // The text must be gone before the next kind starts, or the search above would find the
        // old one.
        ASSERT_FALSE(Scenes::FindFirst<BloodText>(false)) << kind;
    }
    // With another page in front, a state text must not appear at all.
    CGameRoot::SwitchStateSington(SystemEnum::Bag);
    FloatingText::ShowState(head, {}, "12", true);
    EXPECT_FALSE(Scenes::FindFirst<BloodText>(false));
}
}  // namespace
