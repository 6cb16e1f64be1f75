/*
 * Plays the equipment, skill and monster books through a launched game. The tests grant goods or
 * write player records through Net(), open a panel, tap nodes by name and compare what the panel
 * shows with what Net() holds. Three of them call Restart() and check again, so their results must
 * outlast the running game. Taps go to whatever is open, so popups have to be closed and panels
 * opened in the order written.
 */
#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Monsters.h"
#include "game/core/types/SGAttrData.h"
#include "game/features/common/PageTabs.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/features/items/books/SkillBookSys.h"
#include "game/features/items/books/UIMonsterBookSys.h"
#include "game/features/items/books/UImbAttrSys.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/items/SkillCatalogue.h"
#include "tests/game/support/GameTest.h"
#include "twins/heroes.h"
#include "views/uimonsterbook/UImbAttrPage.h"

namespace {
class BooksTest : public GameTest {
protected:
    BooksTest() { Launch(); }

    // Grants without the item popup, which would otherwise lie over the panel that the next tap is
    // meant for.
    static void Give(std::uint32_t item, std::int64_t count) { Net().AddItems(List<SGReward>{{item, count}}, false); }
    static std::int64_t Diamonds() { return Net().GetNum(AppHelper::gold_stone); }
    // The node is brought up to date before it is read, because the goods are given through Net()
    // and not through the book's own panel.
    static bool EquipRed() {
        EquipBookSys::UpdateEquipBookRedNode();
        return EquipBookSys::EquipBookRedNode();
    }
    // Takes the first cell in use without checking that there is one, so the list must be open and
    // already filled.
    void TapFirst(std::string_view list) { Tap(Find(list)->Get<ScrollViewLooper>()->GetCellsInUse()[0]->GetNode()); }
    // The reward brings up the ItemShow popup. It is closed here so that later taps reach the book
    // again.
    void TakeReward() {
        Tap("RewardCell");
        RunSeconds(0.1);
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
    }
};

TEST_F(BooksTest, APieceOpensItsEntryPaysOnceAndComesBackOut) {
    constexpr int noPieceText = 100089;
    const std::uint32_t sword = EquipBookSys::GetEntries(ItemSlot::E_Weapon)[0]->id;
    const auto putIn = [&] {
        TapFirst("EquipBookScroll");
        Tap("BtnActive");  // of the listed piece, and then of its tip
        Tap("BtnActive");
        RunSeconds(0.1);
    };
    EquipBookSys::OpenEquipBookPanel();
    TapFirst("EquipBookScroll");
    EXPECT_TRUE(WasTold(noPieceText));
    EXPECT_FALSE(EquipRed());

    Give(sword, 1);
    EXPECT_TRUE(EquipRed());
    putIn();
    Picture("equip-book");
    EXPECT_EQ(Net().GetEquipNumByID(sword), 0);
    // The rate is a whole percentage, cut and not rounded: one entry out of 8 would read 100 / 8 =
    // 12, so "12%".
    EXPECT_EQ(TextOf("WeaponType/Rate"), Format("{0}%", 100 / EquipBookSys::GetEntries(ItemSlot::E_Weapon).Count()));
    const std::int64_t before = Diamonds();
    TakeReward();
    EXPECT_GT(Diamonds(), before);
    EXPECT_FALSE(EquipRed());

    Restart();
    CGameRoot::CloseAllOverlapState();
    EquipBookSys::OpenEquipBookPanel();
    TapFirst("EquipBookScroll");
    Picture("equip-book-entry");
    Tap("BtnTakeOut");
    EXPECT_EQ(Net().GetEquipNumByID(sword), 1);
    // The reward belongs to the entry and not to each insertion: after the piece was taken out,
    // putting it in again offers no RewardCell and lights no red mark.
    putIn();
    EXPECT_FALSE(Sees("RewardCell"));
    EXPECT_FALSE(EquipRed());
}

TEST_F(BooksTest, ALearnedSkillMarksItsTabUntilItsRewardIsTaken) {
    // The book is unlocked before the panel opens, and only the tab that lists this kind of skill
    // may carry the mark.
    const std::uint32_t aura = SkillCatalogue::GetSkillItems(ItemType::E_SkillHole)[0]->id;
    Net().UnlockSkillBook(aura);
    SkillBookSys::OpenSkillBookPanel();
    EXPECT_TRUE(Sees("ButtonBuffSkill/Red"));
    EXPECT_FALSE(Sees("ButtonPassiveSkill/Red"));
    Tap("ButtonBuffSkill");
    TakeReward();
    EXPECT_TRUE(Net().CheckTakedSkillReward(aura));
    EXPECT_FALSE(Sees("RewardCell"));
    EXPECT_FALSE(Sees("ButtonBuffSkill/Red"));
}

TEST_F(BooksTest, AnEntryRisesOnlyForItsWholePrice) {
    const std::uint32_t card = MonsterBook::GetmonsterbookList()[0]->data.chip_id;
    // These 24 pieces pay for the first level and then fall one short of the second. The 25th,
    // given below, completes the price, which is why level 2 ends with chip_num at 0.
    Give(card, 24);
    Give(AppHelper::coin_stone, 400'000);
    // Read after the grant, so that the later differences contain only what was spent, less what
    // came in meanwhile.
    const std::uint64_t coins = Net().GetCoin();
    UIMonsterBookSys::OpenSys();
    TapFirst("ScrollLooper");
    Tap("BtnLvUp");
    EXPECT_FALSE(Sees("BtnLvUp"));
    Tap("CloseBtn");
    EXPECT_EQ(TextOf("Lv_Text"), "LV:1");
    Tap("UpAllBtn");
    EXPECT_FALSE(UIMonsterBookSys::CheckRed());

    Give(card, 1);
    EXPECT_TRUE(UIMonsterBookSys::CheckRed());
    // The last piece arrives while the panel is open, so the panel is redrawn before its price is
    // read.
    UIMonsterBookSys::Instance()->UpdateUI(false);
    EXPECT_EQ(TextOf("UpAllBtn/Price"), ShortNumber(UIMonsterBookSys::GetneedCoin(1)));
    Tap("UpAllBtn");
    // The subtraction is unsigned: had the coins grown, it would wrap to a huge number and fail
    // here. If 400,000 are spent while 1,200 come in, it gives 398,800, which lies between both
    // bounds.
    EXPECT_LE(coins - Net().GetCoin(), 400'000u);
    EXPECT_GT(coins - Net().GetCoin(), 390'000u);  // the hero earns a little meanwhile
    Restart();
    EXPECT_EQ(Net().GetmboneCS(card)->lv, 2);
    EXPECT_EQ(Net().GetmboneCS(card)->chip_num, 0);
}

TEST_F(BooksTest, AnEntryAtItsHighestLevelSaysSoAndTakesNothing) {
    constexpr int highestLevelText = 100238;
    const std::uint32_t card = MonsterBook::GetmonsterbookList()[0]->data.chip_id;
    Give(card, 9999);
    Give(AppHelper::coin_stone, 100'000'000);
    // The level is written straight into the record, and pieces and coins are plentiful, so a
    // refusal can only come from the level.
    Net().GetmboneCS(card)->lv = UIMonsterBookSys::GetHighestLevel();
    UIMonsterBookSys::OpenSys();
    Tap("UpAllBtn");
    EXPECT_TRUE(WasTold(highestLevelText));
    EXPECT_EQ(Net().GetmboneCS(card)->chip_num, 9999);
    EXPECT_FALSE(UIMonsterBookSys::CheckRed());
    Picture("monster-book");
    TapFirst("ScrollLooper");
    EXPECT_TRUE(Sees("MaxLv"));
    EXPECT_FALSE(Sees("UpCost") || Sees("BtnLvUp") || Sees("BtnNoLvUp"));
    Picture("monster-full");
}

TEST_F(BooksTest, LinesAreChosenForPointsOnEachPageAndAnOutsideBookIsOnlyShown) {
    constexpr int noPointText = 100167, badNameText = 100098;
    const ResMonsterData monster = *MonsterBook::GetmonsterbookList()[0];
    const auto counts = [&] { return Net().Checkmb_lock(*monster.buffGroup[0]); };
    Give(monster.data.chip_id, 1);
    Net().GetmboneCS(monster.data.chip_id)->lv = 3;
    UIMonsterBookSys::OpenSys();
    EXPECT_FALSE(Sees("NewPointRed"));
    // Looks for the colour tag inside the raw text, since a line that does not count differs from
    // one that does only by this markup.
    const auto isGrey = [] { return TextOf("attr_Text").find("<color=#888888>") != std::string::npos; };
    EXPECT_TRUE(isGrey());
    UImbAttrSys::OpenSys();
    TapFirst("ScrollLooper");
    EXPECT_TRUE(WasTold(noPointText));

    Tap("CloseBtn");
    Net().GetmbCs()->point = 1;
    RunSeconds(0.1);
    EXPECT_TRUE(Sees("NewPointRed"));
    Tap("BtnBookAttr");
    RunSeconds(0.1);
    EXPECT_FALSE(Sees("NewPointRed")) << "who has seen the choice may leave it";
    // The third tap matters: it leaves the line chosen and the only point spent, which the save
    // below relies on.
    for (const bool chosen : {true, false, true}) {
        TapFirst("ScrollLooper");
        EXPECT_EQ(Sees("unLock"), chosen) << "a second tap gives the point back";
    }
    // A choice that is not yet saved has no effect. Only BtnSave makes the line count and raises
    // the hero's attribute.
    EXPECT_FALSE(counts());
    const auto heroHas = [&] {
        return SGAttrData::GetAttrValue(RoleManager::Instance()->mainRole->m_roleData->attrBase(),
                                        SGAttrEnum(monster.buffGroup[0]->id));
    };
    const float before = heroHas();
    Tap("BtnSave");
    RunSeconds(0.1);
    EXPECT_TRUE(counts());
    EXPECT_GT(heroHas(), before);
    Tap("CloseBtn");
    EXPECT_FALSE(isGrey());
    EXPECT_EQ(TextOf("MonsterBookPoint"), "1/1");
    Picture("monster-book-one");

    // The same record is opened for reading only. The tap on the chosen line would give its point
    // back in the editable page; here the line must stay chosen.
    UImbAttrSys::OpenSys(true, Net().GetmbCs(), {}, 0);
    TapFirst("ScrollLooper");
    Picture("lines-read-only");
    EXPECT_TRUE(Sees("unLock"));
    EXPECT_FALSE(Sees("BtnSave") || Sees("PageGrid") || Sees("TalentPoint") || Sees("NameInput"));
    // With 9 in place of 0 the chosen line is not shown, so the choice belongs to one page.
    UImbAttrSys::OpenSys(true, Net().GetmbCs(), {}, 9);
    EXPECT_FALSE(Sees("unLock"));

    UImbAttrSys::OpenSys();
    Give(AppHelper::gold_stone, 100'000);
    Tap("UnlockPageBtn");
    Tap("OkBtn_Button");
    // Pages are counted from 0, so this is the new second page. It has no lines of its own yet,
    // and the first page's choice stops counting while another page is in use.
    Tap(*Find("PageGrid")->Get<GridLayoutHelper>()->Find(1));
    EXPECT_FALSE(counts());
    InputField& name = *UImbAttrSys::Instance()->GetView()->NameInput;
    EXPECT_TRUE(name.usable && Sees("NameInput"));
    // Raises the end of editing directly. The name "x" is refused with a text, and the following
    // one is kept over the restart.
    name.onEndEdit.Raise("x");
    EXPECT_TRUE(WasTold(badNameText));
    name.onEndEdit.Raise("Bosses");

    Restart();
    EXPECT_EQ(Net().GetmbpageName(), "Bosses");
    // Returning to page 0 makes its saved line count again. That page was never named, so the
    // message calls it by its number, 1.
    Net().Setmbpage(0);
    EXPECT_TRUE(std::ranges::count(tips, PageText(100180, PageText(803997, 1)))) << "the first page has no name";
    EXPECT_TRUE(counts());
}
}  // namespace
