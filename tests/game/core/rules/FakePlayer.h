/*
 * Answers the questions that the rules ask of a player from plain public fields. Rec handles share
 * their record, so a test may change one at any time and the next call of a rule sees it. Building
 * the object makes it the current player, which is why tests hardly ever pass it on.
 */
#pragma once
// A player made of records that a test fills. The one who plays while it lives.
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/PlayerState.h"
#include "twins/account.h"
#include "twins/maps.h"

struct FakePlayer : EmptyPlayer {
    // The role is also put into the heroes' list, and main_map and cur_map are one shared record,
    // so a new id on either moves both.
    FakePlayer() {
        role->slot_lst = {};
        heroes->roleplayers = {role};
        maps->main_map = maps->cur_map = Rec<SGMapOneCS>::Make();
        SetCurrent(this);
    }
    // Leaves no current player behind and does not bring back an earlier one. With two alive, the
    // one built last is current.
    ~FakePlayer() override { SetCurrent(nullptr); }

    // Puts a piece into a slot of the role.
    SGRoleSlotDataCS& Wear(int slot, std::uint32_t itemId) {
        auto data = Rec<SGRoleSlotDataCS>::Make();
        data->slot = slot;
        data->one = Rec<SGItemOneCS>::Make();
        data->one->id = itemId;
        data->skill_lst = Rec<SGSkillDetailDataCS>::Make();
        data->skill_lst->slot = slot;
        // The list shares the record, so the returned reference stays valid after later calls. A
        // second call for the same slot adds another entry and replaces nothing.
        role->slot_lst.push_back(data);
        return *data;
    }
    // Skills that were not added here count as not owned. Nothing looks for an earlier entry with
    // the same id.
    void Unlock(std::uint32_t skillId, std::uint32_t skillLevel, std::uint32_t quality) {
        auto skill = Rec<SGSkillDataOneCS>::Make();
        skill->id = skillId, skill->level = skillLevel, skill->quality = quality;
        heroes->get_skill.push_back(skill);
    }

    std::uint32_t level = 1;
    Rec<SGRolePlayerOneCS> role = Rec<SGRolePlayerOneCS>::Make();
    Rec<SGRolePlayerCS> heroes = Rec<SGRolePlayerCS>::Make();
    Rec<SGAccountDataCS> account = Rec<SGAccountDataCS>::Make();
    Rec<SGTalentTreeCS> talents = Rec<SGTalentTreeCS>::Make();
    Rec<SGMonsterBookCS> book = Rec<SGMonsterBookCS>::Make();
    Rec<SGMapCS> maps = Rec<SGMapCS>::Make();
    std::map<std::uint32_t, std::int64_t> bag;
    List<SGKeyValue> pets;
    Yield yield;

    std::uint32_t GetLevel() const override { return level; }
    Rec<SGRolePlayerCS> RolePlayerRecord() const override { return heroes; }
    Rec<SGAccountDataCS> AccountRecord() const override { return account; }
    Rec<SGTalentTreeCS> TalentRecord() const override { return talents; }
    Rec<SGMonsterBookCS> MonsterBookRecord() const override { return book; }
    Rec<SGMapCS> MapRecord() const override { return maps; }
    // Looks the item up without adding it, as the const method requires. What is not in the bag
    // counts as 0.
    std::int64_t GetNum(std::uint32_t itemId) const override {
        auto found = bag.find(itemId);
        return found == bag.end() ? 0 : found->second;
    }
    List<SGKeyValue> PetAdd() const override { return pets; }
    Yield GetBestYield() const override { return yield; }
};
