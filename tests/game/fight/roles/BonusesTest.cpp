// What titles, videos and mana are worth in a fight.
#include <map>

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/maps/DropRoll.h"
#include "tests/game/support/SkillTest.h"
#include "tools/playtest/play/Grow.h"
#include "twins/account.h"

namespace {
using enum SGAttrEnum;

// A hero who has talents, gear and pets, beside which a new bonus must still show.
class BonusesTest : public SkillTest {
protected:
    // The player is grown before the map starts, so that the hero is built with his gear, and the
    // baselines are measured last, after his values are brought up to date.
    BonusesTest() {
        GrowPlayer(Net(), 100);
        StartOn(AppHelper::firstMap);
        RunFrames(3);
        Refresh();
        for (SGAttrEnum attribute : {E_hurtPt, E_hp, E_atkSpeed, E_moveSpeed, E_dropExp, E_dropNum, E_dropRate})
            without[attribute] = Measure(attribute);
    }
    void Refresh() {
        Pump();
        RoleSys::Instance()->OnUpdateHero();
        Pacify();
    }

    // Turns each attribute into a number that grows with the bonus, taken from its effect and not
    // from the attribute itself. Attack speed is the inverse of the blow's length: from 1 second
    // to 0.8 is a gain of 25 percent.
    double Measure(SGAttrEnum attribute) {
        const auto blow = hero->m_roleSkill->GetSkillById(strike);
        // The blow keeps its times until they are rebuilt, so its duration would otherwise still
        // be that of the former speed.
        blow->ReBuildSkillTimes();
        switch (attribute) {
            case E_hurtPt:
                return double(RoleSys::Instance()->GetSkillData(strike)->HURT);
            case E_hp:
                return double(hero->m_roleData->MaxTotalHP());
            case E_atkSpeed:
                return 1 / blow->duration;
            case E_moveSpeed:
                return hero->moveSpeed();
            case E_dropExp:
                // Experience is the last line of what a kill brings.
                return double(Kill().back().count);
            default:
                return Loot();
        }
    }
    // Rolls the drops of one normal monster straight from the hero's attributes, without a fight.
    List<SGReward> Kill() const {
        constexpr std::uint32_t openedMap = 320003;  // of his level
        FakePlayerPages().sceneMap = openedMap;
        return DropRoll::OfMonster(openedMap, *hero->m_roleData->cattr, {}, MonsterTypeEnum::E_Normal,
                                   MonsterBornEnum::E_MonsterBornMap);
    }
    // Counts lines found beyond the two that every kill brings, so 5 lines from a kill add 3. The
    // fixed seed starts each measurement from the same luck, and the many kills keep chance small
    // beside the bonus.
    double Loot() const {
        constexpr int kills = 300000, wage = 2;  // lines of coins and experience
        Random::Seed(1);
        int found = 0;
        for (int i = 0; i < kills; ++i) found += Kill().Count() - wage;
        return found;
    }

    // As the bearer has it now, for all that the groups promise of these attributes.
    void ExpectKept(const std::string& name, const GroupList& groups) {
        // A promise of 20 percent is kept by a gain between 15 and 25: from a baseline of 200, 236
        // is 18 percent and passes.
        constexpr float least = 0.75f, most = 1.25f;  // of a promise, since percentages add up with others
        std::map<SGAttrEnum, float> promised;
        // Promises for one attribute are summed over the groups, and attributes without a baseline
        // are passed over, as Measure has no number for them.
        for (const auto& group : groups)
            if (without.contains(SGAttrEnum(group->id))) promised[SGAttrEnum(group->id)] += group->value;
        for (const auto& [attribute, percent] : promised) {
            const double gain = 100 * (Measure(attribute) / without[attribute] - 1);
            EXPECT_GE(gain, least * percent) << name << ", attribute " << int(attribute);
            EXPECT_LE(gain, most * percent) << name << ", attribute " << int(attribute);
            ++checked;
        }
    }

    // Taken once in the constructor, before any video or title, and never renewed. Each bonus must
    // therefore be gone before the next is measured.
    std::map<SGAttrEnum, double> without;
    int checked = 0;
};

class ManaTest : public SkillTest {
protected:
    static constexpr int weapon = 6, body = 2, shoes = 5, ring = 7, necklace = 8;

    // Within three minutes, by a hero whose gear brings no mana.
    int CountCasts(const std::map<int, std::uint32_t>& skills, float moreMana) {
        constexpr int level = 100, skillLevel = 85, seconds = 180;
        Random::Seed(1);
        Net().expCS->level = level;
        // The map must name a skill for the weapon slot, since at throws when the key is absent.
        Equip(skills.at(weapon));
        for (const auto& [slot, id] : skills) {
            Net().UnlockSkillBook(id);
            Net().GetRoleUnLockedSkillDataReal(id)->level = skillLevel;
            Net().GetSkillListBySlot(slot)->skill_lst->main = int(id);
            Net().GetSkillListBySlot(slot)->skill_lst->isauto = true;
        }
        StartOn(AppHelper::firstMap);
        RunFrames(3);
        AddTarget({0, 2});
        // The buff lasts twice as long as the count, so it cannot run out on the way. It comes
        // before the mana is filled below, so that the larger maximum is filled too.
        hero->m_buffMgr->AddBuff(hero, nullptr,
                                 Group({.id = std::uint32_t(E_mp),
                                        .valueType = BuffValueEnum::E_Percent,
                                        .last_time = 2 * seconds,
                                        .value = moreMana,
                                        .is_more = true}));
        Pump();
        RoleSys::Instance()->OnUpdateHero();
        hero->m_roleData->MP = hero->m_roleData->maxMP();
        hero->m_roleAi->EnableAI(true);
        int casts = 0;
        std::map<std::uint32_t, double> ended;
        for (const double end = now + seconds; now < end;) {
            RunFrame(1.0 / 30);
            // A skill's recordCD changes when it is cast, so each change from the value last seen
            // counts as one cast. Unseen skills start from 0.
            for (const auto& skill : hero->m_roleSkill->GetUsedSkills())
                casts += std::exchange(ended[skill->skillid], skill->recordCD) != skill->recordCD;
        }
        return casts;
    }
};
}  // namespace

TEST_F(BonusesTest, TitlesAndVideosBringAboutWhatTheySay) {
    for (const auto& video : GetAllRecord<ResAdBuffData>()) {
        AdInfo::UseAdBuff(video->typeEnum, video);
        Refresh();
        ExpectKept(video->name(), video->buffGroup);
        // The time is cleared and the change announced, or the next video would be measured on top
        // of this one.
        AdInfo(video->typeEnum).ClearBuffTime();
        AdInfo::onChanged.Raise();
    }
    for (const auto& row : GetAllRecord<ResTitleData>()) {
        const auto title = Rec<SGTitleOneCS>::Make();
        title->id = row->id;
        title->is_wear = true;
        // The list is replaced, not added to, so just one title is worn at a time.
        Net().accountCS->title_lst = {title};
        Refresh();
        GroupList groups = row->buffGroup;
        // Fixed values cannot be held against a gain in percent, so they are dropped before the
        // title's equipGroup is added.
        std::erase_if(groups, [](const auto& group) { return group->valueType == BuffValueEnum::E_Fixed; });
        groups.insert(groups.end(), row->equipGroup.begin(), row->equipGroup.end());
        ExpectKept(row->name(), groups);
    }
    // Guards against a test that passes because the tables were empty or promised nothing
    // measurable.
    EXPECT_GE(checked, 18);
}

TEST_F(ManaTest, MoreManaBringsMoreCastsToWhoCastsAllFiveSkillsAndNoneToWhoCastsTwo) {
    constexpr std::uint32_t charge = 3000000, earthsplitter = 3000001, lightfear = 3100003, marchingSong = 3300002;
    const std::map<int, std::uint32_t> two{{weapon, earthsplitter}, {body, whirlwind}};
    std::map<int, std::uint32_t> five = two;
    five.insert({{shoes, charge}, {ring, lightfear}, {necklace, marchingSong}});
    constexpr float third = 33;
    // The two-skill runs have to come first: CountCasts fills slots and empties none, so after a
    // run with five the other three would still cast. One cast of slack allows for a shift in
    // timing.
    EXPECT_LE(CountCasts(two, third), CountCasts(two, 0) + 1);
    EXPECT_GE(CountCasts(five, third), 1.1 * CountCasts(five, 0));
}
