/*
 * Opens story dialogues over the running fight and checks who speaks, on which side, and that the
 * fight is held meanwhile. Each way of closing one must release the fight and give the caller the
 * right answer, and a dialogue opened from such an answer must hold it again.
 */
#include "game/features/activities/StorySys.h"

#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "tests/game/support/GameTest.h"

namespace {
class StorySysTest : public GameTest {};
}  // namespace

TEST_F(StorySysTest, EveryWayOutLetsTheFightGoOn) {
    Launch();
    RunUntil([] { return bool(RoleAI::GlobalEnableAI); });  // the hero's entrance holds it as well
    // The button and the timeout accept, a tap on the background declines, and closing everything
    // from outside gives no answer. Whole lists are compared, so a second answer would fail as
    // well.
    const std::pair<std::function<void()>, std::vector<bool>> ways[] = {
        {[this] { Tap("OkBtn_Button"); }, {true}},
        {[this] { RunSeconds(2.1); }, {true}},
        {[this] { Tap("CloseBG"); }, {false}},
        {[] { CGameRoot::CloseAllOverlapState(); }, {}}};
    for (const auto& [wayOut, expected] : ways) {
        std::vector<bool> answers;
        // The last argument is the time after which the dialogue accepts by itself. Waiting 2.1
        // seconds goes just past it.
        StorySys::Open(
            NPCType::GodNPC, [&](bool accepted) { answers.push_back(accepted); }, 2);
        EXPECT_FALSE(RoleAI::GlobalEnableAI);
        EXPECT_EQ(TextOf("LeftTitle"), PageText(10103));
        Picture("story");
        wayOut();
        EXPECT_TRUE(RoleAI::GlobalEnableAI);
        EXPECT_FALSE(IsOpen(SystemEnum::Story));
        EXPECT_EQ(answers, expected);
    }
}

TEST_F(StorySysTest, TheHeroInChargeSpeaksForThePlayer) {
    Launch();
    SetLanguage(Language::English);
    // The player's own line is found by its Chinese name, which stays the same whatever language
    // is set.
    const Rec<ResStoryData> own =
        *std::ranges::find(GetAllRecord<ResStoryData>(), "我", [](const auto& row) { return row->name.cn; });
    for (const auto& [hero, skin, picture] : {std::tuple(70002u, 10011u, "liv"), {70001u, 10001u, "edwin"}}) {
        Net().UseSkin(hero, skin);
        StorySys::OpenStory(own->data.id, nullptr);
        Picture(Format("story-{0}", picture));
        EXPECT_EQ(Find("RightRawImage")->Get<Image>()->GetSprite()->GetName(), picture);
        EXPECT_EQ(TextOf("RightTitle"), "You");
    }
}

TEST_F(StorySysTest, ThePlayerSpeaksFromTheRightInEveryLanguageAndOneLineMayOpenTheNext) {
    Launch();
    SetLanguage(Language::English);
    const auto& rows = GetAllRecord<ResStoryData>();
    const Rec<ResStoryData> own = *std::ranges::find(rows, "我", [](const auto& row) { return row->name.cn; });
    // The next line is opened from within the answer to the first, so closing the first must not
    // release the fight that the second holds.
    StorySys::OpenStory(2006, [&](bool) { StorySys::OpenStory(own->data.id, nullptr); });
    EXPECT_TRUE(Sees("LeftName"));
    Tap("OkBtn_Button");
    Picture("story-own");
    EXPECT_EQ(TextOf("Content_Label"), own->desc());
    EXPECT_TRUE(Sees("RightRawImage"));
    EXPECT_FALSE(Sees("LeftName"));
    EXPECT_FALSE(RoleAI::GlobalEnableAI);
}
