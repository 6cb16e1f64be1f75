/*
 * Writes small tables as protobuf text and Lua, packs them for real and checks either the
 * complaints or the rows that come out. Write() puts files below in/tables, Pack() runs the packer
 * over in and shortens its messages, and Read() parses a table back from the tableres bundle in
 * out. A test therefore writes first, packs next and reads last. The fixture empties its folder
 * before and after each test, so no rows leak from one to the next.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/Bundle.h"
#include "engine/base/Strings.h"
#include "schema/tables/items.pb.h"
#include "schema/tables/maps.pb.h"
#include "schema/tables/skills.pb.h"
#include "tools/packer/Packer.h"

using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {
class PackTables : public testing::Test {
protected:
    PackTables() { std::filesystem::remove_all(folder); }
    ~PackTables() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& name, std::string_view text) {
        std::filesystem::path file = folder / "in/tables" / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    // The complaints, as "file:line: text".
    std::vector<std::string> Pack() {
        std::vector<std::string> complaints;
        // The 10 is the length of "in/tables/", so whatever stands before the file name is cut
        // off. A message ending in "in/tables/Map.txtpb:4: error: Map 2: ..." becomes
        // "Map.txtpb:4: Map 2: ...", and errors and warnings look alike afterwards.
        for (const std::string& message : Packer::Pack({folder / "in"}, folder / "out").messages)
            complaints.push_back(
                Replace(Replace(message.substr(message.find("in/tables/") + 10), "error: ", ""), "warning: ", ""));
        return complaints;
    }
    // A missing bundle, a missing asset or bytes that do not parse fail the test here, but the
    // list is still returned, so the caller goes on with what it holds.
    template <class List>
    List Read(const std::string& asset) {
        List list;
        auto bundle = Bundle::Open(folder / "out/tableres");
        auto bytes = bundle ? bundle->Load<Bytes>(asset) : nullptr;
        EXPECT_TRUE(bytes && list.ParseFromString(bytes->text));
        return list;
    }
    // The process id keeps test processes that run at the same time out of each other's folders.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("tables" + std::to_string(getpid()));
};
}  // namespace

TEST_F(PackTables, WritesHandWrittenRowsFirstAndThenGeneratedOnes) {
    Write("Item.txtpb", "list { id: 1 name: \"一\" name_ft: \"一\" name_en: \"One\" }\nlist { id: 2 }");
    Write("a_names.lua", "function NameOf(n) return 'no. ' .. n end");
    // NameOf comes from a_names.lua, so that file must have run before this one. In Lua, i // 1.0
    // yields a float such as 4.0, which a whole number field has to accept.
    Write("stones.lua", R"(
        for i = 3, 4 do
          Item { id = i, name = NameOf(i), quality = i // 1.0 }
          Gem { id = i, buffGroup = { { id = 4, value = 0.5 }, { id = 6 } } }
        end
        Gem { id = 1, buffGroup = { id = 4 }, slot = 'E_Ring' })");
    EXPECT_THAT(Pack(), IsEmpty());
    auto items = Read<Res_Table::ResItemList>("Item");
    // Two rows from the text file, then those for i = 3 and i = 4, which makes the last one
    // list(3).
    ASSERT_EQ(items.list_size(), 4);
    EXPECT_EQ(items.list(0).name(), "一");
    EXPECT_EQ(items.list(3).name(), "no. 4");
    EXPECT_EQ(items.list(3).quality(), 4u);
    auto gems = Read<Res_Table::ResGemList>("Gem");
    EXPECT_EQ(gems.list(0).buffgroup(0).value(), 0.5f);
    // Gems stay in the order they were written: ids 3, 4, 1. The first has two groups and the
    // third a single one, given without the outer braces, hence 2 * 10 + 1 = 21.
    EXPECT_EQ(gems.list(0).buffgroup_size() * 10 + gems.list(2).buffgroup_size(), 21);
    EXPECT_EQ(Read<Res_Table::ResMapList>("Map").list_size(), 0);  // every table has its asset
}

TEST_F(PackTables, NamesFileLineRowAndFieldOfWhatTheGameCannotUse) {
    // Item 5 and Drop 1 exist so that the references to them below pass and just the broken ones
    // are reported.
    Write("Item.txtpb", "list { id: 5 }");
    // The second group has two parts where the first has three, and no complaint about it is
    // expected. The same shortening in Map 3 is refused.
    Write("Drop.txtpb", "list { id: 1 drop: \"5;1;10#5;1\" }");
    Write("Map.txtpb", R"(list { id: 1 }
list {
  id: 2
  next_id: 9
}
list { id: 3 monster_drop: "1;1" }
list { id: 4 monster_drop: "1;1;50#2;1;50" }
list { id: 5 monster_drop: "1;x;50" }
list { id: 6 map_type: "E_BosMap" }
list { id: 7 icon: "forest" }
list { id: 1 }
list { name: "A" })");
    Write("Equip.txtpb", R"(list { id: 5 type: "E_powr" slot: 12 }
list { id: 7 })");
    // Within one cell each part is judged by itself: of the two tags, the second alone is
    // reported. Buff 4 passes although no Buff row is written here, while 20001 does not.
    Write("Gem.txtpb", R"(list { id: 5
  buffGroup { id: 4 impact_tags: "剑;刀" }
  buffGroup { value: 4 }
  buffGroup { id: 20001 }
})");
    // 2023 is not a leap year, so this date has the right form but does not exist.
    Write("Recharge.txtpb", "list { t_id: 1 start_time: \"2023-02-29\" }");
    Write("rows.lua", "local x =\nItem { id = 6, decomp = 9 }");
    EXPECT_THAT(
        Pack(),
        UnorderedElementsAre(
            "Map.txtpb:4: Map 2: next_id names 9, which the table Map does not have",
            "Map.txtpb:6: Map 3: monster_drop holds \"1;1\", which is not of the form \"Drop;uint;number #\"",
            "Map.txtpb:7: Map 4: monster_drop names 2, which the table Drop does not have",
            "Map.txtpb:8: Map 5: monster_drop holds \"x\", which is not of the kind \"uint\"",
            "Map.txtpb:9: Map 6: map_type holds \"E_BosMap\", which is not of the kind \"MapTypeEnum\"",
            "Map.txtpb:10: Map 7: icon holds \"forest\", which is not of the form \"folder/bundle/asset\"",
            "Map.txtpb:11: Map 1: another row has this id", "Map.txtpb:12: Map: a row needs an id from 1 to 2147483647",
            "Equip.txtpb:1: Equip 5: type holds \"E_powr\", which is not of the kind \"attribute\"",
            "Equip.txtpb:1: Equip 5: slot is 12, which ItemSlot does not have",
            "Equip.txtpb:2: Equip 7: id names 7, which the table Item does not have",
            "Gem.txtpb:2: Gem 5: impact_tags holds \"刀\", which is not of the kind \"tag\"",
            "Gem.txtpb:3: Gem 5: buffGroup has a group without an id",
            "Gem.txtpb:4: Gem 5: id names 20001, which the table Buff does not have",
            "Recharge.txtpb:1: Recharge 1: start_time holds \"2023-02-29\", which is not of the kind \"date\"",
            "rows.lua:2: Item 6: decomp names 9, which the table Item does not have"));
}

TEST_F(PackTables, MissesWhatARowCannotDoWithout) {
    Write("a.lua", R"(
        AdBuff { id = 1 }
        PetConn { id = 1, petids = '0' }
        Skill { t_id = 1, hit = { loop_num = 1 } }
        Skill { t_id = 1, cd = 1 })");
    EXPECT_THAT(Pack(), UnorderedElementsAre("a.lua:2: AdBuff 1: buffGroup needs at least 1",
                                             "a.lua:3: PetConn 1: petids needs at least 1",
                                             "a.lua:4: Skill 1: hit strikes nobody without a range"));
}

TEST_F(PackTables, NamesTheLineThatCannotBeRead) {
    Write("Map.txtpb", "list { id: 1 }\nlist { nmae: \"A\" }");
    Write("Maps.txtpb", "list { id: 1 }");
    Write("a.lua", "\nItem { id = 6, nmae = 'A' }");
    Write("b.lua", "Item { id = 6.5 }");
    Write("c.lua", "for");
    // For Map.txtpb:2 and c.lua:1 just the place is compared, and the wording after it is left
    // open.
    EXPECT_THAT(Pack(),
                UnorderedElementsAre(HasSubstr("Map.txtpb:2: "), HasSubstr("Maps.txtpb: no table has this name"),
                                     "a.lua:2: ResItemInfo has no field nmae",
                                     "b.lua:1: id takes a whole number, not 6.5", HasSubstr("c.lua:1: ")));
}

TEST_F(PackTables, PointsToTheStatementThatWroteAGeneratedRow) {
    Write("all.lua", "function Sword(id, icon) Item { id = id, icon = icon } end");
    Write("swords.lua", "Sword(1, '')\nSword(2, 'plain')\nGem { id = 1, buffGroup = {} }");
    EXPECT_THAT(Pack(), UnorderedElementsAre(HasSubstr("swords.lua:2: Item 2")));
}

TEST_F(PackTables, NamesAssetsAndRowsThatAreMissing) {
    // The ../ leads out of in/tables, so these files become content beside the tables that the
    // rows can name.
    Write("../theme/theme.xml", "<Theme/>");
    Write("../theme/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'/>");
    Write("../materials/dusk.material", "<Material/>");
    // "Dot" finds dot.svg, so case does not matter in the name. Row 3 leads nowhere, yet it still
    // counts as a row for required.txt.
    Write("GameRes.txtpb", R"(list { id: 1 path: "uis/theme" name: "Dot" }
list { id: 2 path: "materials" name: "dusk" }
list { id: 3 path: "models/monsters" name: "hydra" })");
    Write("Item.txtpb", R"(list { id: 7 icon: "uis/theme/dot" }
list { id: 8 icon: "uis/theme/dash" })");
    // A # starts a comment, and ids and ranges may overlap: 7 and 7-9 ask for 7, 8 and 9, of which
    // just 9 has no row.
    Write("required.txt", "# by the bag\nItem 7 7-9 # and more\nGameRes 1-3\nItems 1\nItem x");
    EXPECT_THAT(
        Pack(),
        UnorderedElementsAre(
            "GameRes.txtpb:3: GameRes 3: path and name lead to \"models/monsters/hydra\", which is not in the content",
            "Item.txtpb:2: Item 8: icon holds \"uis/theme/dash\", which is not in the content",
            "required.txt:2: the code asks for Item 9, and no row has this id",
            "required.txt:4: no table has the name Items", "required.txt:5: \"x\" is neither an id nor a range"));
}

TEST_F(PackTables, ACellHoldsATextInOneOrAllLanguages) {
    Write("a.lua", "Skill { t_id = 1, name = { '挥击', '揮擊', 'Strike' } }");
    // A text needs one part or all three: two parts are refused, "Strike" alone passes, and
    // Chinese alone is reported.
    Write("Skill.txtpb", R"(list { t_id: 2 name: "挥击|揮擊" }
list { t_id: 3 name: "Strike" }
list { t_id: 4 name: "挥击" })");
    Write("Item.txtpb", "list { id: 1 name: '磨石' name_ft: '磨石' }");
    EXPECT_THAT(Pack(), UnorderedElementsAre(HasSubstr("Skill.txtpb:1: Skill 2: name holds"),
                                             "Skill.txtpb:3: Skill 4: name is in Chinese only",
                                             "Item.txtpb:1: Item 1: name is not translated, name_en is empty"));
    // With both text files gone, the Lua row is the first skill, and packing again into the same
    // out folder must replace the old table.
    std::filesystem::remove(folder / "in/tables/Item.txtpb");
    std::filesystem::remove(folder / "in/tables/Skill.txtpb");
    EXPECT_THAT(Pack(), IsEmpty());
    // The three texts of the Lua list end up in one cell, joined by "|".
    EXPECT_EQ(Read<Res_Table::ResSkillList>("Skill").list(0).name(), "挥击|揮擊|Strike");
}
