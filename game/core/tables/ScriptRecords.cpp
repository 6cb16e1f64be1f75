// The table records that scripts see, by the names of their members. Texts read in the language of the moment; what
// is nested is handed out as a copy, numbers by id as lines with `id` and `value`, and a date as the records keep it.
//     local name = TableResMgr.GetTable(TableIdx.cIdxItem):FindItem(210001).name
#include "engine/scene/Describe.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"

namespace {
// True for a member type to which KindOf gives no value kind. AddMember does not bind such a
// member directly but sends it through Shown at each read.
template <class F>
constexpr bool isPlain = KindOf<F>() == ValueKind::None;
// False unless the specialization below matches, so a type that is no List never takes the list
// branch of Shown.
template <class F>
constexpr bool isListOfPlain = false;
// Looks at the item type, not at the list: a List whose items have a kind of their own stays false
// and is bound as it stands, while a List of bare structs is copied item by item.
template <class Item>
constexpr bool isListOfPlain<List<Item>> = isPlain<Item>;

// Gives a script the form of a value that has no kind. With if constexpr only the branch that fits
// F is compiled, so each F has its own return type. The last branch takes whatever the others
// leave, so a type that needs special treatment must be tested before it.
template <class F>
auto Shown(const F& value) {
    // Also holds for a class publicly derived from LocalText, so such a class reads as text too
    // and not as a record.
    if constexpr (std::derived_from<F, LocalText>) {
        // The text is picked when the member is read, and auto returns it by value. A string that
        // a script keeps does not follow a later change of language; the script has to read the
        // member again.
        return value();
    } else if constexpr (std::is_same_v<F, DateTime>) {
        return value.ToBinary();
    } else if constexpr (requires { typename F::mapped_type; }) {
        // Any type with a mapped_type lands here, whatever its key and number types. The lines
        // come in the order in which the map is iterated.
        List<Rec<SGKeyValue>> lines;
        // The casts bring every map to one line type. A float holds whole numbers exactly up to
        // 16777216, so a value of 16777217 arrives as 16777216. A negative key would wrap: -1
        // becomes 4294967295.
        for (const auto& [id, number] : value) lines.Add(Rec<SGKeyValue>::Make(std::uint32_t(id), float(number)));
        return lines;
    } else if constexpr (isListOfPlain<F>) {
        // The list is built anew at each read, so adding to it or removing from it in a script
        // leaves the record's own list as it was. Its items are Rec of the item type, which is
        // what the last branch makes of a bare struct.
        List<Rec<typename F::value_type>> copies;
        for (const auto& item : value) copies.Add(Shown(item));
        return copies;
    } else {
        // Each read makes a new object. Two reads of the same member therefore give two separate
        // copies, and a script that needs several fields of it does better to keep one copy in a
        // local.
        return Rec<F>::Make(value);
    }
}

// Exposes one member under the given name in one of three ways: a member function as a read-only
// value, a type without a kind through Shown, and the rest as a direct field. Owner is deduced
// apart from T because a pointer to an inherited member names the base: &EvtFlyData::tag is a
// member of EvtBaseData. With T alone the call would not match.
template <class T, class F, class Owner>
void AddMember(Class<T>& c, const char* name, F Owner::*member) {
    // F is a function type when the member is a method. This test has to come first, since
    // record.*member of a method can only be called, not handed to Shown as a value. The lambda
    // below captures the member pointer by value, so it stays valid after AddMember returns.
    if constexpr (std::is_function_v<F>)
        c.readOnly(name, member);
    else if constexpr (isPlain<F> || isListOfPlain<F>)
        c.readOnly(name, [member](const T& record) { return Shown(record.*member); });
    else
        c.field(name, member);
}

// One table as scripts hold it, whatever the class of its records.
struct ScriptTable {
    // The key of this entry in Tables() and the index by which Count finds the table in
    // TableResMgr; the two have to agree.
    TableIdx index;
    // A plain function pointer with the record class already fixed inside it, so ScriptTable needs
    // no template and can be copied freely. The 64-bit key holds every unsigned 32-bit id without
    // a change of sign.
    Value (*find)(std::int64_t key);
    Value (*all)();
};
// The tables that GetTable can hand to scripts, by index. The map is created at the first call, so
// AddTable can fill it while the static objects of the program are still being set up. After that
// it is only read.
std::map<TableIdx, ScriptTable>& Tables() {
    static std::map<TableIdx, ScriptTable> tables;
    return tables;
}

// Enters a record class in Tables() if it names a table. A nested struct such as
// ResRewardData::Row has no table member, so for it the function does nothing and only its class
// is registered. An index holds one entry: if two classes named the same table, the later call
// would replace the earlier one. The lambdas capture nothing, which is what lets them become the
// function pointers of ScriptTable.
template <class T>
void AddTable() {
    if constexpr (requires { T::table; })
        Tables()[T::table] = {T::table, [](std::int64_t key) { return ToValue(GetRecordById<T>(key)); },
                              [] { return ToValue(GetAllRecord<T>()); }};
}

// Describes the one class that stands for every table in scripts. It works only through the index
// and the two function pointers, so a new table needs no change here. Count asks TableResMgr at
// each read instead of keeping a number that could go stale.
void DescribeTable(ClassInfo& info) {
    Class<ScriptTable>(info).readOnly("tableIdx", &ScriptTable::index).readOnly("Count", [](const ScriptTable& table) {
        return TableResMgr::Instance()->GetTable(table.index)->Count();
    });
    using Args = std::span<const Value>;
    // Fits a function of a table and one number to the general form of a script method. The first
    // argument is read as a whole number, a missing one counts as 0, and further ones are ignored,
    // so FindItem() looks up key 0. The inner lambda copies the pointer call because it outlives
    // this function; info is used by reference only while the methods are being added.
    const auto add = [&](const char* name, Value (*call)(const ScriptTable&, std::int64_t number)) {
        info.methods.push_back({name, [call](void* self, Args args) {
                                    return call(*static_cast<ScriptTable*>(self), args.empty() ? 0 : args[0].AsWhole());
                                }});
    };
    add("FindItem", [](const ScriptTable& table, std::int64_t key) { return table.find(key); });
    // The number is there only to fit the shape that add expects; it has no effect.
    add("GetAllRecord", [](const ScriptTable& table, std::int64_t) { return table.all(); });
    // Finds a record by its place in the list of GetAllRecord, not by its id. Places count from 0,
    // unlike those of a Lua sequence, and a call without an argument gives the first record. The
    // list is fetched again at each call, so a script that walks the whole table should call
    // GetAllRecord once and loop over the result.
    add("GetRecord", [](const ScriptTable& table, std::int64_t position) {
        // The ListValue is copied because the Value that all() returns is a temporary and ends
        // with this statement; a pointer into it would not outlast the line.
        const ListValue records = *table.all().As<ListValue>();
        // The cast lets one test cover both ends: a negative position becomes a huge unsigned
        // number and fails it. With 3 records, 2 gives the last one, while 3 and -1 give an empty
        // Value.
        return std::size_t(position) < records->size() ? (*records)[std::size_t(position)] : Value();
    });
}

// Uses the C++ name of the member as its script name, so renaming a member here also renames it
// for scripts. c and T come from the lambda in RECORD, and the semicolon is part of the macro,
// which is why the entries stand side by side without separators.
#define M(name) AddMember(c, #name, &T::name);
// Enters the table, if the type has one, and registers the class under its name as written, so a
// nested struct is called "ResBuffData::Row". The members are one macro argument: a comma in them
// must stand inside round brackets, since braces do not shield it from the preprocessor. The
// lambda captures nothing and works on the ClassInfo it is given.
#define RECORD(type, members)                                    \
    AddTable<type>();                                            \
    Classes::Register(#type, typeid(type), [](ClassInfo& info) { \
        using T = type;                                          \
        Class<T> c(info);                                        \
        members                                                  \
    });

// Holds one entry for each class whose members scripts can name. A struct inside a record needs
// its own entry beside that of its owner: ResRewardData lists data, and ResRewardData::Row lists
// level, so that a script can read data.level. A member left out of its list is not described to
// scripts.
void DescribeRecords() {
    // Scripts know ScriptTable by this name, not by its C++ name. The typeid ties the description
    // to the type that GetTable returns and that the methods cast self to.
    Classes::Register("CRecordTable", typeid(ScriptTable), DescribeTable);
    // clang-format off
    RECORD(ResGroupData, M(frompool) M(id) M(trigger) M(tgtType) M(tgtState) M(cd) M(valueType) M(last_time) M(value)
           M(rate) M(value1) M(value2) M(is_more) M(equip_only) M(impactTags) M(impact_tags) M(desc)
           c.method("Getvalue", &T::Getvalue).method("Getdesc", &T::Getdesc);)
    RECORD(ResBuffData, M(id) M(name) M(desc) M(icon) M(icon_mask) M(overlay_count) M(get_trigger) M(buff_type)
           M(buffEnum) M(effect) M(remove_ids) M(buffGroup) M(data))
    RECORD(ResBuffData::Row, M(transfer_id) M(buff_fx) M(buff_clip) M(hurt_remove) M(is_mask) M(duration))
    RECORD(ResBuffEffectData, M(id) M(name))
    RECORD(ResGameResData, M(id) M(scene) M(path) M(name) M(img_name) M(suffix) M(scale) M(pos))
    RECORD(ResTexResData, M(id) M(path) M(name))
    RECORD(ResControlValData, M(id) M(control_val))
    RECORD(ResPageValueData, M(id) M(content))
    RECORD(ResHeroData, M(id) M(name) M(title) M(desc) M(radiu) M(foot_clips) M(buffGroup) M(skin_lst) M(data))
    RECORD(ResHeroData::Row, M(model_id) M(icon) M(head_icon) M(base_attr) M(price) M(foot_interval))
    RECORD(ResAttrData, M(id) M(attr) M(grow_type) M(grow_id))
    RECORD(ResMonsterData, M(id) M(name) M(desc) M(words) M(scale) M(res_id) M(hit_resist) M(idle) M(skills)
           M(lock_distance) M(attr_elite_fixed) M(attr_boss_fixed) M(affix_id) M(map_ids) M(drop) M(buffGroup) M(data))
    RECORD(ResMonsterData::Skill, M(id) M(cd) M(damRate))
    RECORD(ResMonsterData::Row, M(base_distance) M(own_fx) M(star) M(chip_id))
    RECORD(ResHeroExpData, M(id) M(player_exp) M(hero_exp))
    RECORD(ResHeroAttrData, M(data))
    RECORD(ResHeroAttrData::Line, M(type) M(value) M(enhance))
    RECORD(ResHeroAttrData::Row, M(id) M(type) M(grow_type) M(attr))
    RECORD(ResHeroTypeGrowData, M(id) M(desc) M(type_rate))
    RECORD(ResHeroStarGrowData, M(id) M(start_value) M(stage_one) M(stage_two) M(stage_three) M(stage_four)
           M(star_rate))
    RECORD(ResMapData, M(name) M(true_name) M(map_desc) M(level) M(equip_level_min) M(equip_level_max) M(map_level_min)
           M(map_level_max) M(monster_list) M(monster_fog_list) M(elite_list) M(elite_fog_list) M(boss_fog_list)
           M(next_id) M(boss_id) M(icon_bundle) M(icon_asset) M(name_icon) M(map_type) M(mapRes_id) M(monster_drop)
           M(monster_fog_drop) M(elite_drop) M(elite_fog_drop) M(boss_drop) M(boss_fog_drop) M(offline_drop)
           M(monster_min_area) M(monster_max_area) M(elite_min_area) M(elite_max_area) M(boss_min_area) M(boss_max_area)
           M(dropCoin) M(dropExp) M(dropCoinRange) M(spawn_time) M(map_time) M(boss_time) M(auto_boss) M(boss_kill_num)
           M(map_affix) M(first_pass_reward) M(clear_award) M(camera_pos) M(data))
    RECORD(ResMapData::Row, M(id) M(chapter) M(gate) M(level) M(boss_id) M(bg_clip) M(guide_id) M(challenge_guide_id)
           M(spawn_time) M(auto_boss) M(exp) M(coin) M(auto_level) M(spwan_num) M(map_stage) M(open_talent_point)
           M(spawn_duration))
    RECORD(ResDropData, M(id) M(name) M(drop) M(drop_area_min) M(drop_area_max) M(quality) M(package_type) M(period_id)
           M(is_circle))
    RECORD(SGDropItem, M(id) M(rate) M(minNum) M(maxNum))
    RECORD(ResItemData, M(id) M(name) M(desc) M(icon_bundle) M(icon_name) M(model_id) M(quality) M(type) M(sub_type)
           M(only) M(drop_fx) M(tab))
    RECORD(ResItemData::Row, M(id) M(type) M(sub_type) M(quality) M(only) M(package_id) M(stage) M(level) M(decomp)
           M(decomp_num) M(stack_num) M(put_level) M(equip_stage) M(boss_equip) M(order) M(shop_gold) M(shop_diamond)
           M(shop_ad) M(smelt_id) M(smelt_value) M(smelt_coin) M(day_fort_max) M(fort_num))
    RECORD(ResEquipData, M(id) M(slot) M(equipType) M(e_pos) M(cloth_id) M(equip_holes) M(fixed_affixs) M(equip_affixs)
           M(wash_affixs) M(skill_list) M(attrType))
    RECORD(ResItemCompData, M(Materials) M(type) M(itemData) M(data))
    RECORD(ResItemCompData::Row, M(id) M(num) M(learn_time) M(tool) M(skill1) M(skill2) M(skill3) M(skill1_level)
           M(skill2_level) M(skill3_level) M(success_rate) M(make_time))
    RECORD(ResStoryData, M(name) M(desc) M(image_vect) M(data))
    RECORD(ResStoryData::Row, M(id) M(next_id) M(image))
    RECORD(ResConditionData, M(type) M(count) M(data))
    RECORD(ResConditionData::Row, M(id) M(story_id) M(is_sub))
    RECORD(ResTaskData, M(name) M(desc) M(hp_rate) M(attr_rate) M(conditionData) M(reward) M(data))
    RECORD(ResTaskData::Row, M(id) M(type) M(task_type) M(end_npc_id) M(begin_dialog_id) M(end_dialog_id) M(get_pet)
           M(npc_follow) M(npc_leave) M(next_task_id))
    RECORD(ResRewardData, M(rewards) M(data))
    RECORD(ResRewardData::Row, M(id) M(level) M(offset) M(level_min) M(level_max) M(reward_num) M(icon) M(stage))
    RECORD(ResAdBuffData, M(name) M(desc) M(icon) M(lastTime) M(typeEnum) M(buffGroup) M(tab))
    RECORD(ResAdBuffData::Row, M(id))
    RECORD(ResPetData, M(id) M(name) M(head_icon) M(res_id) M(quality) M(cost) M(skills) M(spc_talent_lst))
    RECORD(ResPetPropertyData, M(id) M(value_type) M(mutex_group) M(name) M(icon) M(desc) M(buffGroup))
    RECORD(ResPetAwakenData, M(tier) M(skillPos) M(skillLv) M(addTalentNum) M(extraBonus) M(desc))
    RECORD(ResPetSkinData, M(pet_id) M(skins))
    RECORD(PetSkinData, M(index) M(model_id) M(default_unlock) M(unlock_type) M(awaken_tier) M(name) M(icon))
    RECORD(ResPetConnData, M(id) M(pet_ids) M(conn_name) M(rewards))
    RECORD(ResPetSkillData, M(pet_id) M(skills))
    RECORD(PetSkillData, M(skill_id) M(desc))
    RECORD(ResAttrUIData, M(attrEnum) M(affix_show) M(point_num) M(min) M(max) M(cheat_max) M(skill_tag) M(auto_attr)
           M(auto_type) M(auto_enum) M(attrType) M(is_hide) M(ui_show))
    RECORD(ResAttrTagData, M(id) M(auto_enum) M(melee_weapon) M(auto_show))
    RECORD(ResAttrTriggerData, M(id) M(auto_show) M(auto_enum))
    RECORD(ResAttrFixedData, M(id) M(tags) M(buffGroup))
    RECORD(ResSlotAttrData, M(id) M(slot) M(buffGroup))
    RECORD(ResCurseData, M(content) M(description) M(data))
    RECORD(ResCurseData::Row, M(id) M(title_id))
    RECORD(ResExpData, M(id) M(exp) M(slotup) M(slotbreak) M(skillup) M(skillbreak))
    RECORD(ResHeroAttrStarGrowData, M(id) M(attackValue) M(defValue))
    RECORD(ResHeroSkinData, M(id) M(name) M(desc) M(attrdesc) M(buffGroup) M(data))
    RECORD(ResHeroSkinData::Row, M(model_id) M(icon) M(price) M(main_skin))
    RECORD(ResTalentData, M(id) M(name) M(desc) M(linkDict) M(buffGroup) M(talentTypeEnum) M(icon_bundle) M(icon_name)
           M(data))
    RECORD(ResTalentData::Row, M(open_level) M(first))
    RECORD(ResTitleData, M(id) M(exp) M(name) M(icon_path) M(quality_path) M(titleEnum) M(condition_desc) M(buffGroup)
           M(equipGroup) M(base_attr_desc) M(wear_attr_desc) M(data))
    RECORD(ResTitleData::Row, M(next_id) M(is_first) M(consume_coin) M(nb_title))
    RECORD(ResGemData, M(slot) M(buffGroup) M(tab))
    RECORD(ResGemData::Row, M(id) M(comp_material) M(comp_count) M(comp_id))
    RECORD(ResSkillStoneData, M(id) M(tag) M(assistTag) M(noAssistTag) M(tagList) M(assistTagList) M(noAssistTagList)
           M(buffGroup))
    RECORD(ResEquipAffixData, M(id) M(name) M(priority) M(need_quality) M(affixPosEnum) M(need_slot) M(mutex_group)
           M(need_equipType) M(types) M(buffGroup) M(attrDesc) M(data))
    RECORD(ResEquipAffixData::Row, M(need_level) M(score))
    RECORD(ResMapAffixData, M(buffs) M(mutex_group) M(affixTarget) M(buffGroup) M(rate) M(quality) M(is_lvup)
           M(bornEnum) M(data) c.readOnly("desc", [](const T& row) {
               // A row may have no group. The script then gets an empty string, and the null
               // pointer is not followed.
               return row.buffGroup ? row.buffGroup->desc() : std::string();
           });)
    RECORD(ResMapAffixData::Row, M(id) M(level) M(pre_id) M(drop_rate) M(drop_num))
    RECORD(ResEndlessMapAttrData, M(data))
    RECORD(ResEndlessMapAttrData::Row, M(id) M(attrcondition))
    RECORD(ResEndlessMapAttrData::AttrCondition, M(id) M(condition) M(value))
    RECORD(ResMapBoxData, M(name) M(desc) M(autor) M(icon_bundle) M(icon_name) M(model_id) M(quality) M(drop)
           M(drop_min_area) M(drop_max_area) M(tab))
    RECORD(ResMapBoxData::Row, M(id))
    RECORD(ResPlayData, M(id) M(name) M(desc) M(eng_name) M(icon) M(ticket) M(degree))
    RECORD(ResDegreeData, M(drops) M(affixs) M(data))
    RECORD(ResDegreeData::Row, M(degree) M(map_id))
    RECORD(ResLoadingData, M(id) M(content))
    RECORD(ResAchieveData, M(task_type) M(desc) M(icon) M(type) M(rewards) M(data))
    RECORD(ResAchieveData::Row, M(id) M(need_num) M(map))
    RECORD(ResGuideData, M(button_vect) M(content_vect) M(anchor) M(scale_vect) M(tab_data))
    RECORD(ResGuideData::Row, M(id) M(guide_content) M(next_guide_id) M(message_id))
    RECORD(ResFuncUnlockData, M(tab_data))
    RECORD(ResFuncUnlockData::Row, M(id) M(unlock_map) M(message_tip))
    RECORD(ResDealData, M(data))
    RECORD(ResDealData::Row, M(id) M(good_id) M(good_num_min) M(good_num_max) M(group) M(deal_id) M(deal_price)
           M(per_good_num))
    RECORD(ResActivityGiftData, M(condition) M(name) M(reward) M(reward_ad) M(tab_data))
    RECORD(ResActivityGiftData::Row, M(id) M(mapid) M(menu_icon) M(menu_txt) M(activity_bg) M(msg_id))
    RECORD(ResActivitySwapData, M(title) M(material) M(reward) M(tab_data))
    RECORD(ResActivitySwapData::Row, M(id) M(max) M(menu_icon) M(menu_txt) M(activity_bg) M(msg_id))
    RECORD(ResRechargeData, M(id) M(activity_id) M(condition_rewards) M(start_time) M(end_time) M(icon_id))
    RECORD(ConditionRewards, M(condition) M(desc) M(rewards))
    RECORD(ResDateGiftData, M(activity_id) M(dategift_type) M(rewards))
    RECORD(ResTermData, M(id) M(desc) M(icon) M(type) M(map) M(need_num) M(priority) M(rewards))
    RECORD(ResDayTermData, M(day) M(termids))
    RECORD(ResFestivalData, M(activityid) M(desc) M(start_time) M(end_time) M(icon_id) M(days))
    RECORD(ResFestivalRewardData, M(activityid) M(scoreRewards))
    RECORD(ScoreRewardData, M(score) M(icon) M(rewards))
    RECORD(ResWarorderData, M(id) M(activity_id) M(warorder_type) M(lastdays) M(money_china) M(money_overseas)
           M(money_hongkong) M(money_taiwan) M(money) M(desc) M(start_time) M(end_time) M(icon_id) M(endcontinue)
           M(condition_rewards))
    RECORD(ResConditionId, M(condition) M(id))
    RECORD(ResWarorderRewardData, M(id) M(bases) M(more))
    RECORD(ResSkillData, M(id) M(tag) M(tagList) M(desc) M(name) M(animation) M(fire_count) M(fly_list) M(hit_list)
           M(travel_list) M(conjure_res) M(fire_res) M(hit_res) M(buff_group) M(data))
    RECORD(ResSkillData::Row, M(need_target) M(is_loop) M(is_continue) M(range2dist) M(cd) M(enter_cd) M(duration)
           M(fire_time) M(fire_interval) M(distance))
    RECORD(ResData, M(fx) M(clip) M(follow) M(scale))
    RECORD(EvtFlyData, M(taglist) M(tag) M(fly_enum) M(fly_max) M(data))
    RECORD(EvtFlyData::Row, M(fly_num) M(fly_step) M(fly_hurtNum) M(fly_speed) M(fly_time) M(fly_dist))
    RECORD(EvtHitData, M(taglist) M(tag) M(loop_num) M(rate) M(data))
    RECORD(EvtHitData::Row, M(duration) M(delay) M(loop_interval))
    RECORD(EvtTravelData, M(taglist) M(tag) M(data))
    RECORD(EvtTravelData::Row, M(dist) M(distH) M(speed) M(duration))
    // clang-format on
}
// Nothing reads this constant; its initializer is what counts, as it runs DescribeRecords once
// while static objects are set up. Without it Tables() would stay empty and GetTable would find no
// table. Code called from DescribeRecords must not count on global objects of other sources being
// ready, as the order between sources is not fixed.
[[maybe_unused]] const bool described = (DescribeRecords(), true);
}  // namespace

// Other tables are read as they were packed:
//     for _, gem in ipairs(pb.decode("Res_Table.ResGemList", TableResMgr.ReadTable("Gem")).list) do
void TableResMgr::Describe(Class<TableResMgr>& c) {
    // Gives a script its own small ScriptTable, not the records themselves; those are fetched when
    // a method is called.
    const auto getTable = [](TableIdx index) {
        // contains has to be asked first: operator[] alone would insert an entry with null
        // function pointers for an unknown index. Such an index gives a null result, which a
        // script should test before it calls a method.
        return Tables().contains(index) ? Rec<ScriptTable>::Make(Tables()[index]) : nullptr;
    };
    // Wraps the member function as a free one and hands nothing back, so the call itself tells a
    // script nothing about the outcome.
    const auto loadBinary = [](TableIdx index) { Instance()->LoadBinary(index); };
    // Returns the bytes of a table as a string, which can hold zero bytes. Without a source, or
    // when the source has no such asset, the result is an empty string, so a script cannot tell a
    // missing table from an empty one.
    const auto readTable = [](const std::string& asset) {
        const Source& source = Instance()->m_source;
        return source ? source(asset).value_or("") : std::string();
    };
    // The plus turns each lambda into a plain function pointer. That works only while the lambdas
    // capture nothing, which is why they reach the manager through Instance().
    c.function("GetTable", +getTable).function("LoadBinary", +loadBinary).function("ReadTable", +readTable);
}
DESCRIBED(TableResMgr);
