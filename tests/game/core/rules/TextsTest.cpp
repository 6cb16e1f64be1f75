/*
 * Checks the texts a player reads: page texts and settings by id, shortened large numbers,
 * attribute values, and the descriptions of affixes and skills. The tests load small tables and
 * compare whole strings, colour tags included. The language is state shared by the process, so the
 * test that changes it sets Chinese again at its end.
 */
#include <gtest/gtest.h>

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

TEST(Texts, MissingOnesReadAsTheirId) {
    TestTables tables(
        {{"PageValue", "list { id: 1 chinese: 'one' }"}, {"ControlVal", "list { id: 1 control_val: -2.9 }"}});
    EXPECT_EQ(GameItemHelper::GetPageValue(1), "one");
    // A missing text shows its id, which makes the gap visible, while id 0 stands for no text and
    // stays empty.
    EXPECT_EQ(GameItemHelper::GetPageValue(10676), "#10676");
    EXPECT_EQ(GameItemHelper::GetPageValue(0), "");
    // The fraction is cut towards zero; rounding down would give -3.
    EXPECT_EQ(GameItemHelper::GetConfigValueInt(1), -2);
    EXPECT_EQ(GameItemHelper::GetConfigValue(2), 0);
}

TEST(Texts, LargeNumbersTakeTheUnitsOfTheLanguage) {
    // The digits after the first decimal are cut, not rounded: 234567 / 10000 = 23.4567 reads
    // 23.4. The limit of 10000 itself is already shortened, 9999 is not. The largest 64-bit number
    // checks that nothing overflows on the way.
    struct Case {
        Language language;
        std::uint64_t number;
        const char* expected;
    } cases[] = {
        {Language::Chinese, 234567, "23.4万"},
        {Language::ComplexTaiWan, 234567, "23.4萬"},
        {Language::English, 234567, "234.5k"},
        {Language::Chinese, 9999, "9999"},
        {Language::English, 2345678901, "2.3b"},
        {Language::Chinese, 876543210, "8.7亿"},
        {Language::Chinese, 18446744073709551615u, "1844.6京"},
        {Language::English, 10000, "10.0k"},
    };
    for (const Case& c : cases) {
        SetCurrentLanguage(c.language);
        EXPECT_EQ(GameItemHelper::LongNumToStr(c.number, 10000), c.expected);
    }
    SetCurrentLanguage(Language::Chinese);
}

TEST(Texts, ValuesOfAttributesFollowTheirDisplay) {
    TestTables tables(
        {{"AttrUI", "list { id: 40 affix_show: 1 point_num: 1 max: 75 } list { id: 100 affix_show: 4 }"}});
    // E_fireDef has a row with a maximum of 75, so 80 reads as the capped value with the real one
    // in brackets, and a negative value turns red. E_hp has no row and is written as a plain
    // number without a limit. An unknown TextColor gives an empty string, but an unknown quality
    // leaves the text as it was.
    struct Case {
        std::string text;
        const char* expected;
    } cases[] = {
        {GameItemHelper::GetAttrValueStr(SGAttrEnum::E_fireDef, 12.345f), "12.3%"},
        {GameItemHelper::GetAttrValueStr(SGAttrEnum::E_damImmune, 0), "#10266"},
        {GameItemHelper::GetAttrValueStr(SGAttrEnum::E_hp, 1.25f), "1.2"},
        {GameItemHelper::GetAttrValueStrWithArea2(SGAttrEnum::E_fireDef, 80), "75%(80%)"},
        {GameItemHelper::GetAttrValueStrWithArea2(SGAttrEnum::E_fireDef, -5), "<color=#ff0000>-5%(-5%)</color>"},
        {GameItemHelper::GetAttrValueStrWithArea2(SGAttrEnum::E_hp, 80), "80"},
        {GameItemHelper::GetAttrValueStrWithArea(SGAttrEnum::E_fireDef, 10), "10%【75%】"},
        {GameItemHelper::GetStrWithColor("x", TextColor(7)), ""},
        {GameItemHelper::GetStrWithColor("x", TextColor::Normal_Yellow), "<color=#FFED00>x</color>"},
        {GameItemHelper::GetStringColorByQuality("x", 7), "x"},
    };
    for (const Case& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Texts, AffixesOfAPieceInWords) {
    TestTables tables(
        {{"EquipAffix",
          "list { id: 1 t_id: 1 affix_pos: 'E_AffixPosFront'"
          "  buffGroup { id: 4 value_type: 2 value: 10 lvup_value: 2 enhance_value: 100 desc: 'HP {0}' } }"
          "list { id: 2 t_id: 1 buffGroup { id: 5 value_type: 2 value: 1 desc: 'MP {0}' } }"
          "list { id: 3 t_id: 2 buffGroup { id: 4 value_type: 2 desc: 'HP {0}' } }"
          "list { id: 4 t_id: 3 affix_pos: 'E_AffixBase'"
          "  buffGroup { id: 6 value_type: 2 value: 10 lvup_value: 2 enhance_value: 100 desc: 'Armour {0}' } }"}});
    SGItemOneCS item;
    item.quality = 3, item.equip_level = 60;
    auto first = Rec<SGKeyValue>::Make(1u, 12.5f), second = Rec<SGKeyValue>::Make(1u, 1.f);
    // id2 picks the row among those that share a t_id, counted from 0, so the second line reads
    // the MP row of affix 1.
    first->level = 48, second->id2 = 1;
    auto rotten = Rec<SGKeyValue>::Make(2u, 7.5f);
    rotten->is_rot = true;
    item.wash_attr = {first, second, rotten, Rec<SGKeyValue>::Make(99u, 1.f)};
    auto value = [](const char* number) { return Format("<color=#1accbd>{0}</color>", number); };
    // The range starts at 10 + 2 * 48 = 106 and ends at 1.2 times that, 127.2. The second line has
    // no growth and shows no range.
    EXPECT_EQ(AppHelper::GetEquipAffixStr(item, item.wash_attr, 1),
              "△T2(1).HP " + value("12.5") + "(106-127.2)\n△T0(2).MP " + value("1"));
    auto base = Rec<SGKeyValue>::Make(3u, 110.f);
    base->level = 48;
    EXPECT_EQ(AppHelper::GetEquipAffixStr(item, {base}, 3), "▼T2.Armour " + value("110") + "(106-127.2)")
        << "a base affix that came as a random one is rolled as such";
    EXPECT_EQ(AppHelper::CalAffixsToStr({rotten}), "<color=#ff0000>HP " + value("7.5") + "</color>");
    // Lines that give the same attribute are added up, the rotten one too: 12.5 + 7.5 = 20. The
    // line with id 99 has no row and adds nothing.
    EXPECT_EQ(AppHelper::GetEquipWashAffixStr(item), "HP " + value("20") + "\nMP " + value("1"));
}

TEST(Texts, ASkillSaysAllThatItsAssistsDoButNoNumberThatCameToNothing) {
    TestTables tables({{"SkillStone",
                        "list { t_id: 100 skillTag: '5' buffGroup { id: 4 value_type: 2 value: 10 desc: 'HP {0}' } }"
                        "list { t_id: 201 buffGroup { id: 5 value_type: 2 desc: 'MP {0:0.#}' } "
                        "buffGroup { id: 10041 value_type: 2 desc: 'A trap, every 6 s' } }"}});
    FakePlayer player;
    SGSkillDetailDataCS& skill = *player.Wear(6, 9001).skill_lst;
    skill.main = 100;
    skill.array = {201};
    // The MP group has no value, so its line is left out. The trap has none either, but its words
    // hold no placeholder and stay.
    EXPECT_EQ(AppHelper::GetSkillsDesc(skill), "HP 10\nA trap, every 6 s");
}
