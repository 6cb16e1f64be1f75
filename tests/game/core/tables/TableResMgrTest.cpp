/*
 * Checks how game tables turn from packed bytes into records, how they are looked up and what bad
 * data costs. The fixture tests put rows into the in-memory assets with Rows, and a later query
 * makes TableResMgr read and build the table, so rows must be in place before the query that needs
 * them. Results are then compared with the records, the read counts and the captured log. The last
 * test replaces the in-memory source with the packed bundle and loads the tables from there.
 */
#include "game/core/tables/TableResMgr.h"

#include <gmock/gmock.h>

#include "engine/assets/Bundle.h"
#include "engine/script/Script.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Catalogue.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Resources.h"
#include "schema/tables/attributes.pb.h"
#include "schema/tables/buffs.pb.h"
#include "schema/tables/cells.pb.h"
#include "schema/tables/heroes.pb.h"
#include "schema/tables/items.pb.h"
#include "schema/tables/maps.pb.h"
#include "schema/tables/monsters.pb.h"
#include "schema/tables/resources.pb.h"
#include "tests/game/core/tables/Tables.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST_F(Tables, APlainTableFindsItsRecordsByIdAndInOrder) {
    Rows<Res_Table::ResItemList>("Item", "list { id: 7 quality: 3 } list { id: 2 } list { id: 5 }");
    // GetRecordByIdWithNull looks only at what is already loaded, so it yields null here and the
    // record once GetRecordById has triggered the load.
    EXPECT_FALSE(TableResMgr::Instance()->GetRecordByIdWithNull<ResItemData>(TableIdx::cIdxItem, 7));  // not loaded yet
    EXPECT_EQ(GetRecordById<ResItemData>(7)->quality, 3u);
    EXPECT_TRUE(TableResMgr::Instance()->GetRecordByIdWithNull<ResItemData>(TableIdx::cIdxItem, 7));
    EXPECT_EQ(GetRecordById<ResItemData>(7), GetRecordById<ResItemData>(7));  // shared
    EXPECT_FALSE(GetRecordById<ResItemData>(3));
    // The largest 32-bit id, which is also what -1 becomes when unsigned, is simply not found and
    // logs nothing.
    EXPECT_FALSE(GetRecordById<ResItemData>(4294967295u));

    std::vector<std::uint32_t> ids;
    for (const Rec<ResItemData>& item : GetAllRecord<ResItemData>()) ids.push_back(item->id);
    // File order is kept; sorting by id would give 2, 5, 7.
    EXPECT_THAT(ids, ElementsAre(7, 2, 5));
    const CRecordTable* table = TableResMgr::Instance()->GetTable(TableIdx::cIdxItem);
    EXPECT_EQ(table->Count(), 3);
    // GetRecord takes a position counted from 0, so 2 is the third row with id 5, and 3 is one
    // past the end and yields null.
    EXPECT_EQ(table->GetRecord<ResItemData>(2)->id, 5u);
    EXPECT_FALSE(table->GetRecord<ResItemData>(3));
    EXPECT_EQ(reads["Item"], 1);
    EXPECT_THAT(log, IsEmpty());

    // Asking a table for a class it does not hold gives null plus one log line naming the class it
    // does hold, even though id 7 exists.
    EXPECT_FALSE(table->FindItem<ResMapData>(7));  // a record of another class
    EXPECT_THAT(log, ElementsAre(HasSubstr("ResItemData")));
}

TEST_F(Tables, RowsOfOneKeyMakeOneRecordInMergedTables) {
    // In this table t_id is the key and id only numbers the rows, so rows 1 and 3 form one record.
    // The first row supplies name and effect, and later rows with the same t_id only append their
    // groups.
    Rows<Res_Table::ResBuffList>("Buff", R"(
        list { id: 1 t_id: 5 name: "first" effect: "12010011;;7" buffGroup { id: 0 } buffGroup { id: 1 } }
        list { id: 2 t_id: 6 }
        list { id: 3 t_id: 5 name: "second" buffGroup { id: 2 } buffGroup { id: 0 } })");
    Rec<ResBuffData> buff = GetRecordById<ResBuffData>(5);
    EXPECT_EQ(GetAllRecord<ResBuffData>().size(), 2u);
    EXPECT_EQ(buff->name, "first");
    EXPECT_THAT(buff->effect, ElementsAre(12010011, 7));
    // Row 1 has groups 0 and 1 and its empty group 0 is dropped, leaving 1. Row 3 appends 2 and 0
    // unfiltered, so the list is 1, 2, 0 and index 1 holds id 2.
    ASSERT_EQ(buff->buffGroup.size(), 3u);  // a further row adds its empty groups too
    EXPECT_EQ(buff->buffGroup[1]->id, 2u);
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Tables, FurtherRowsOfHeroesSkinsAndMonstersBringTheirGroups) {
    // One text serves four tables because their row messages share the fields id, t_id and
    // buffGroup.
    const char* rows = "list { id: 1 t_id: 5 buffGroup { id: 1 } } list { id: 2 t_id: 5 buffGroup { id: 2 } }";
    Rows<Res_Table::ResHeroList>("Hero", rows);
    Rows<Res_Table::ResHeroSkinList>("HeroSkin", rows);
    Rows<Res_Table::ResAttrFixedList>("AttrFixed", rows);
    Rows<Res_Table::ResMonsterList>("Monster", rows);
    for (const GroupList& groups :
         {GetRecordById<ResHeroData>(5)->buffGroup, GetRecordById<ResHeroSkinData>(5)->buffGroup,
          GetRecordById<ResAttrFixedData>(5)->buffGroup, GetRecordById<ResMonsterData>(5)->buffGroup}) {
        ASSERT_EQ(groups.size(), 2u);
        EXPECT_EQ(groups[1]->id, 2u);
    }
}

TEST_F(Tables, ADuplicateIdIsNamedAndTheFirstRowStays) {
    // Item is keyed by id and does not merge, so the second row with 7 is dropped and logged. Two
    // records remain, 7 and 8.
    Rows<Res_Table::ResItemList>("Item", "list { id: 7 quality: 1 } list { id: 7 quality: 2 } list { id: 8 }");
    EXPECT_EQ(GetRecordById<ResItemData>(7)->quality, 1u);
    EXPECT_EQ(GetAllRecord<ResItemData>().size(), 2u);
    EXPECT_THAT(log, ElementsAre("加载表Res_Table.ResItemList时出现重复的资源ID：7"));
}

TEST_F(Tables, ABadCellCostsItsRowOnly) {
    // Row 1 shows that a 0 and a trailing separator in a list are skipped without complaint. Rows
    // 2 to 4 each hold one unreadable cell: a word among numbers, an unknown enum name, and a lone
    // number that monster_drop does not accept. Each loses its row and logs the column and text,
    // so rows 1 and 5 remain.
    Rows<Res_Table::ResMapList>("Map", R"(
        list { id: 1 monster_list: "101;0;102;" }
        list { id: 2 monster_list: "101;wolf" }
        list { id: 3 map_type: "E_BosMap" }
        list { id: 4 monster_drop: "9001" }
        list { id: 5 })");
    EXPECT_EQ(GetAllRecord<ResMapData>().size(), 2u);
    EXPECT_THAT(GetRecordById<ResMapData>(1)->monster_list, ElementsAre(101, 102));
    EXPECT_THAT(log, ElementsAre(HasSubstr("Map, row 2: monster_list holds \"wolf\""),
                                 HasSubstr("Map, row 3: map_type holds \"E_BosMap\""),
                                 HasSubstr("Map, row 4: monster_drop holds \"9001\"")));
}

TEST_F(Tables, ARecordWhoseFirstRowIsBadStaysAwayWhole) {
    // The unreadable skins cell spoils the first row of key 1. The good second row must not start
    // a record of its own, since it would lack the name and other values that come from the first
    // row. Key 2 is unaffected.
    Rows<Res_Table::ResHeroList>("Hero", R"(list { t_id: 1 name: "A" skins: "x" } list { t_id: 1 } list { t_id: 2 })");
    EXPECT_FALSE(GetRecordById<ResHeroData>(1));
    EXPECT_TRUE(GetRecordById<ResHeroData>(2));
}

TEST_F(Tables, AnEmptyTableIsLoadedOnceAndAMissingOneIsTriedAgain) {
    assets["Item"] = "";
    // These bytes do not parse as a table message. The table then counts as loaded with no
    // records, so it is neither read nor reported again.
    assets["Map"] = "no message";
    for (int i = 0; i < 2; ++i) {
        EXPECT_THAT(GetAllRecord<ResItemData>(), IsEmpty());
        EXPECT_FALSE(GetRecordById<ResMapData>(1));
        EXPECT_FALSE(GetRecordById<ResHeroData>(1));
    }
    EXPECT_EQ(reads["Item"], 1);
    EXPECT_EQ(reads["Map"], 1);
    // Hero has no entry in assets, so the source returns nothing and each of the two rounds asks
    // again. The log still holds a single complaint about it.
    EXPECT_EQ(reads["Hero"], 2);
    EXPECT_THAT(log, ElementsAre("table Map is damaged", HasSubstr("cannot be read")));

    // Because a failed read is not remembered as an empty table, the asset is picked up as soon as
    // it exists, without resetting the manager.
    Rows<Res_Table::ResHeroList>("Hero", "list { t_id: 1 }");
    EXPECT_TRUE(GetRecordById<ResHeroData>(1));
    EXPECT_EQ(TableResMgr::Instance()->GetTable(TableIdx::cIdxSoldier)->Count(), 0);  // no table has this number
}

TEST_F(Tables, ScriptsReadRowsAndNamedValues) {
    // Scripts have two ways to a row. Read decodes the raw bytes with the protobuf schema, where
    // list[1] is the first row as Lua counts from 1. Find uses the manager's records, where
    // GetRecord(0) is the first.
    Rows<Res_Table::ResItemList>("Item", "list { id: 7 type: 4 name: \"A\" }");
    Script script;
    ASSERT_TRUE(script.Run(R"(
        function Read()
            local item = pb.decode("Res_Table.ResItemList", TableResMgr.ReadTable("Item")).list[1]
            return item.name .. item.id .. tostring(item.type == ItemType.E_Gem)
        end
        function Find()
            local items = TableResMgr.GetTable(TableIdx.cIdxItem)
            local item = items:FindItem(7)
            return item.name .. item.tab.id .. items:GetRecord(0).id .. tostring(items:FindItem(12345))
        end)",
                           "test"));
    // The name A, then 7 from item.tab.id, 7 from GetRecord(0), and nil for an id that is not in
    // the table.
    EXPECT_EQ(script.Call("Find")->AsText(), "A77nil");
    EXPECT_EQ(script.Call("Read")->AsText(), "A7true");
}

TEST_F(Tables, TheAttributeSetFollowsTheListOfAttributes) {
    const google::protobuf::Descriptor& set = *Res_Table::AttrInfo::descriptor();
    int count = 0;
// Attributes.inc expands this macro once per attribute, comparing number, name and whether the
// type is floating with the protobuf field. The first check is an ASSERT because the next lines
// dereference the field.
#define ATTRIBUTE(id, attribute, type)                                                                   \
    ASSERT_TRUE(set.FindFieldByNumber(id));                                                              \
    EXPECT_EQ(set.FindFieldByNumber(id)->name(), #attribute);                                            \
    EXPECT_EQ(set.FindFieldByNumber(id)->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_FLOAT, \
              std::is_floating_point_v<type>);                                                           \
    ++count;
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    // The macro catches attributes that the message lacks; equal counts also catch message fields
    // that the list lacks.
    EXPECT_EQ(set.field_count(), count);

    // 5000000000 does not fit in 32 bits, so it proves that this value stays 64 bits wide from the
    // row to the record. Row 2 has no attr at all and must still give a set of zeros.
    Rows<Res_Table::ResAttrList>("Attr", R"(
        list { id: 1 attr { hp: 120.5 damImmune: -3 agile10ToIceDam: 5000000000 ballRedMin: 2 } }
        list { id: 2 grow_type: "E_Percent" })");
    const SGAttrInfo& attr = GetRecordById<ResAttrData>(1)->attr;
    EXPECT_EQ(attr.hp, 120.5f);
    EXPECT_EQ(attr.damImmune, -3);
    EXPECT_EQ(attr.agile10ToIceDam, 5000000000);
    EXPECT_EQ(attr.ballRedMin, 2);
    EXPECT_EQ(attr.ballRedMax, 0);
    EXPECT_EQ(GetRecordById<ResAttrData>(2)->attr.hp, 0);
}

// A row with 1 in every number and the same text in every cell.
static void Fill(google::protobuf::Message& message, const std::string& text) {
    using google::protobuf::FieldDescriptor;
    const google::protobuf::Reflection& fields = *message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = message.GetDescriptor()->field(i);
        // The least option in the schema tells how many entries a repeated group needs. Unset it
        // reads as 0, which is raised to 1 so that nested cells get tested too.
        const int least = std::max(1, int(field->options().GetExtension(Res_Table::least)));
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE)
            for (int entry = 0; entry < least; ++entry) Fill(*fields.AddMessage(&message, field), text);
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) fields.SetString(&message, field, text);
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_INT32) fields.SetInt32(&message, field, 1);
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_UINT32) fields.SetUInt32(&message, field, 1);
    }
}

// The packer lets both pass in every cell.
TEST_F(Tables, ABlankCellAndAZeroMeanNoneInEveryTable) {
    // The tables under test are passed to build directly. This is the only one the source can
    // deliver, should a build look up row 1 of it.
    Rows<Res_Table::ResEndlessMapAttrList>("EndlessMapAttr", "list { id: 1 }");
    for (const std::string none : {" ", "0"}) {
        for (int index = 0; index <= int(TableIdx::cIdxPetConn); ++index) {
            const TableEntry* entry = FindTable(TableIdx(index));
            // Not every number up to the last one has a table.
            if (!entry) continue;
            // The message type follows from the asset name: Item becomes Res_Table.ResItemList. A
            // new table must keep to this pattern to be found here.
            const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(
                std::string("Res_Table.Res") + entry->asset + "List");
            std::unique_ptr<google::protobuf::Message> list(
                google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
            Fill(*list, none);
            // A cell that cannot be read would cost the only row and make the count 0.
            EXPECT_EQ(entry->build(*entry, list->SerializeAsString())->Count(), 1) << entry->asset;
        }
    }
    EXPECT_THAT(log, IsEmpty());
}

TEST(PackedTables, AllLoadWithoutAComplaint) {
    std::shared_ptr<Bundle> bundle = Bundle::Open(BUILD_FOLDER "/content/gameassetbundle/tableres");
    ASSERT_TRUE(bundle);
    TableResMgr* manager = TableResMgr::Instance();
    // The source captures bundle by reference, so it has to be removed before this test returns.
    manager->SetSource([&](const std::string& asset) -> std::optional<std::string> {
        auto bytes = bundle->Load<Bytes>(asset);
        return bytes ? std::optional(bytes->text) : std::nullopt;
    });
    // Nothing in the game reads these.
    const std::set<std::string> unused = {"AttrTag",      "AttrTrigger",      "HeroExp", "HeroAttr", "HeroTypeGrow",
                                          "HeroStarGrow", "HeroAttrStarGrow", "TexRes",  "ItemComp"};
    // The error count is global and may already include earlier tests, so only its growth is
    // checked.
    int errors = Log::Count(LogKind::Error), tables = 0;
    for (int index = 0; index <= int(TableIdx::cIdxPetConn); ++index) {
        if (!FindTable(TableIdx(index))) continue;
        ++tables;
        const std::string asset(FindTable(TableIdx(index))->asset);
        int count = manager->GetTable(TableIdx(index))->Count();
        // An empty table fails the test unless its asset is listed as unused.
        EXPECT_TRUE(count || unused.contains(asset)) << asset;
    }
    // Adding or removing a table means changing this number, which also proves that the loop
    // really visited them.
    EXPECT_EQ(tables, 62);
    EXPECT_EQ(Log::Count(LogKind::Error), errors);
    manager->SetSource({});
}
