// A full hero rebuilt from every source: eight pieces of equipment with twelve affixes and three gems each, titles,
// talents, pets and the monster book. Budget: 50 µs.
#include <benchmark/benchmark.h>

#include "engine/base/Format.h"
#include "game/core/rules/RoleDataHelper.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

namespace {
// FullTables and Equip share these sizes, so each talent and monster id given to the player has
// its row. The first 20 of the 120 monsters also go into the page's lock_list.
constexpr int talents = 60, monsters = 120, chosen = 20;

// Writes the row once for each i from 1 to count, with {0} as i and {1} as i % 60 + 1. So {1}
// stays within 1 to 60 whatever the count: row 1 gets 2, row 59 gets 60, row 60 gets 1 and row 61
// gets 2 again.
std::string Rows(int count, std::string_view row) {
    std::string rows;
    for (int i = 1; i <= count; ++i) rows += Format("list { " + std::string(row) + " }", i, i % 60 + 1);
    return rows;
}

// Table text by table name. The ids must cover those that Equip hands out, so the two change
// together.
std::map<std::string, std::string> FullTables() {
    return {
        {"Hero", "list { t_id: 70001 base_attr: 1 }"},
        {"Attr", "list { id: 1 grow_id: 2 attr { hp: 100 dam: 10 power: 5 } } list { id: 2 attr { hp: 10 dam: 1 } }"},
        {"AttrUI", Rows(209, "id: {0} point_num: 1 max: 1000000")},
        {"AttrFixed", "list { t_id: 10001 buffGroup { id: 6 value_type: 2 value: 100 } }"},
        {"Gem", Rows(8, "id: {0} buffGroup { id: {1} value_type: 2 value: 7 }")},
        {"Equip", Rows(8, "id: {0} slot: {0}")},
        {"EquipAffix", Rows(40, "t_id: {0} buffGroup { id: {1} value_type: 1 value: 1 impact_tags: '剑;拳;斧' }")},
        {"SlotAttr", "list { id: 1 slot: 'E_Weapon' buffGroup { id: 4 value_type: 2 value: 10 lvup_value: 5 } }"},
        {"PetProperty", Rows(3, "id: {0} buffGroup { id: {0} }")},
        {"Title", Rows(7, "id: {0} buffGroup { id: {1} value_type: 2 value: 5 }")},
        {"Talent", Rows(talents, "t_id: {0} buffGroup { id: {1} value_type: 1 value: 5 }")},
        {"Monster", Rows(monsters,
                         "t_id: {0} chip_id: {0} buffGroup { id: {1} value_type: 1 value: 2 }"
                         "buffGroup { id: 4 value_type: 2 value: 2 }")},
    };
}

void Equip(FakePlayer& player) {
    player.role->hero_id = 70001;
    player.heroes->slotLevel = List<std::uint32_t>(8, 20);
    for (std::uint32_t slot = 1; slot <= 8; ++slot) {
        SGRoleSlotDataCS& data = player.Wear(int(slot), slot);
        // The third gem follows the slot up to 8, the last row of Gem. Slots 1 and 2 therefore
        // hold one gem twice.
        data.gem_lst = {1, 2, slot};
        // Slot 1 gets the affixes 3 to 14 and slot 8 gets 24 to 35, all within the 40 rows of
        // EquipAffix. Neighbouring slots share nine of their twelve.
        for (std::uint32_t i = 0; i < 12; ++i) data.one->wash_attr.push_back(Rec<SGKeyValue>::Make(slot * 3 + i, 10.f));
    }
    for (std::uint32_t id = 1; id <= 3; ++id) player.pets.push_back({id, 10});
    for (std::uint32_t id = 1; id <= 7; ++id) {
        player.account->title_lst.push_back(Rec<SGTitleOneCS>::Make());
        player.account->title_lst.back()->id = id;
    }
    player.talents->pages = {Rec<SGTalentPageCS>::Make()};
    for (std::uint32_t id = 1; id <= talents; ++id) {
        player.talents->pages[0]->list.push_back(Rec<SGTalentOneCS>::Make());
        player.talents->pages[0]->list.back()->id = id;
    }
    player.book->page = {Rec<SGMonsterBookPageOneCS>::Make()};
    for (std::uint32_t id = 1; id <= monsters; ++id) {
        player.book->list.push_back(Rec<SGMonsterBookOneCS>::Make());
        player.book->list.back()->chip_id = id;
        player.book->list.back()->lv = 10;
        if (id <= chosen) player.book->page[0]->lock_list.push_back(Rec<SGKeyValue>::Make(id, 0.f));
    }
}
}  // namespace

static void HeroAttributes(benchmark::State& state) {
    TestTables tables(FullTables());
    FakePlayer player;
    Equip(player);
    SGAttrInfo base;
    GroupList groups;
    CAttr attr;
    for (auto _ : state) {
        // Emptied in each round, so the counter after the loop tells the groups of one rebuild and
        // not a sum over the rounds.
        groups.clear();
        RoleDataHelper::CalculateTableAttr(base, *player.role);
        RoleDataHelper::CalHeroGrouplist(groups, *player.role);
        // Needs the base computed above, and must come before CalHeroAttr, which works on attr
        // with the collected groups.
        attr.Init(base);
        RoleDataHelper::CalHeroAttr(attr, groups, *player.role);
        benchmark::DoNotOptimize(attr.data.hp);
    }
    state.counters["groups"] = double(groups.size());
}
BENCHMARK(HeroAttributes)->Unit(benchmark::kMicrosecond);
