// What each assist is worth in every main skill that takes it: the same fight with and without it. And whether each
// skill deals what its page says.
#include <numeric>

#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/SGAttrData.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/heroes/HeroDataCache.h"
#include "tests/game/support/SkillTest.h"

namespace {
using Stone = Rec<ResSkillStoneData>;
using Stones = std::vector<Stone>;

class AssistsTest : public SkillTest {
protected:
    static constexpr double frame = 1.0 / 30;
    static constexpr std::uint32_t assistLevel = 100;

    // Chance would hide small differences: every blow is critical, and all foes are as strong each time.
    AssistsTest() {
        SGAttrInfo& edwin = GetRecordById<ResAttrData>(60001)->attr;
        edwin.dam = 100;
        edwin.crit = 100;
    }

    static void ForEachPair(const std::function<void(const Stone& main)>& begin,
                            const std::function<void(const Stone& main, const Stone& assist)>& fight) {
        const auto kindOf = [](const Stone& stone) { return AppHelper::GetItemData(stone->id)->sub_type; };
        for (const Stone& main : GetAllRecord<ResSkillStoneData>()) {
            if (kindOf(main) < ItemType::E_SkillNormal || kindOf(main) > ItemType::E_SkillCurse) continue;
            begin(main);
            for (const Stone& assist : GetAllRecord<ResSkillStoneData>())
                if (kindOf(assist) == ItemType::E_SkillAssist &&
                    AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main))
                    fight(main, assist);
        }
    }

    // A wounded hero who has only this skill. Auras and dashes show beside his plain attack.
    Ref<SkillInstance> Prepare(const Stone& main, const Stones& assists) {
        Random::Seed(1);
        StartOn(AppHelper::firstMap);
        RunFrames(3);
        std::vector<int> ids;
        for (const Stone& assist : assists) ids.push_back(int(assist->id));
        const auto skill = Equip(main->id, ids);
        for (const Stone& assist : assists) Net().GetRoleUnLockedSkillDataReal(assist->id)->level = assistLevel;
        RoleSys::Instance()->OnUpdateHero();
        if (skill->HasTag(SGTagEnum::E_TagHit) || skill->HasTag(SGTagEnum::E_TagCurse))
            hero->m_roleSkill->RemoveSkill(strike);
        hero->m_roleData->HP = 1;
        hero->m_roleAi->EnableAI(true);
        return skill;
    }

    // The foe comes back when he is pushed away.
    double DamageToOne(const Stone& main, const Stones& assists = {}, double seconds = 80) {
        Prepare(main, assists);
        const auto foe = AddTarget({0, 2});
        foe->m_roleSkill->LoadSkill();
        for (const auto& blow : foe->m_roleSkill->GetUsedSkills()) blow->exhurt = 0;
        for (const double end = now + seconds; now < end;) RunFrame(frame);
        const Hurts& blows = HurtsOf(foe);
        return std::accumulate(blows.begin(), blows.end(), 0.0);
    }

    static bool IsHarmful(const Ref<BuffBase>& buff) {
        return buff && buff->resData && buff->resData->buffEnum == BuffEnum::E_BuffSub;
    }

    // Damage, how long the foes stand and bear harmful states, the hero's life and spent mana, how long he casts, and
    // when the last cast ended.
    using Outcome = std::array<double, 7>;

    // Five of six die, one after the other. They stand where some are just out of reach of each skill.
    Outcome FightSix(const Stone& main, const Stones& assists = {}) {
        constexpr Vec2 places[] = {{0, 3}, {1.2f, 3.3f}, {-3.4f, 3}, {4.2f, 3}, {0, 4.9f}, {-5.1f, 3}};
        constexpr int seconds = 40;
        const auto skill = Prepare(main, assists);
        Outcome outcome{};
        auto& [damage, standing, harm, life, mana, casting, lastCast] = outcome;
        std::vector<Ref<Monster>> foes;
        for (const Vec2 place : places) {
            foes.push_back(AddTarget(place));
            if (place != places[5]) foes.back()->m_roleData->HP = 150 * std::int64_t(foes.size());
            foes.back()->roleHurtDispatcher.Add([&](auto, std::int64_t hurt) { damage += double(hurt); });
        }
        const double begin = Clock::Game();
        const bool isDash = skill->HasTag(SGTagEnum::E_TagTravel);
        for (int left = int(seconds / frame), before = hero->m_roleData->MP; left > 0; --left) {
            // A dash is for the way to a foe, so the last one runs from side to side.
            if (isDash && left % 45 == 0) foes.back()->SetPosition(Ground({0, left % 2 ? 6.f : -6.f}));
            RunFrame(frame);
            life += double(hero->m_roleData->HP);
            mana += std::max(0, before - hero->m_roleData->MP);
            before = hero->m_roleData->MP;
            casting += skill->Isusing;
            for (const auto& foe : foes) {
                if (!foe || foe->mIsDead) continue;
                ++standing;
                harm += double(std::ranges::count_if(foe->m_buffMgr->GetBuffs(), IsHarmful));
            }
        }
        lastCast = skill->recordCD - begin;
        return outcome;
    }
};
}  // namespace

TEST_F(AssistsTest, EachHelpsEverySkillThatTakesItAndNoneWeakensOne) {
    constexpr double noticed = 0.005, borne = 0.1;
    const auto change = [](double with, double without) { return (with - without) / std::max(1.0, without); };
    double againstOne = 0;
    Outcome againstSix;
    ForEachPair(
        [&](const Stone& main) {
            againstOne = DamageToOne(main);
            againstSix = FightSix(main);
        },
        [&](const Stone& main, const Stone& assist) {
            const double gain = change(DamageToOne(main, {assist}), againstOne);
            EXPECT_GT(gain, -borne) << assist->id << " weakens " << main->id;
            const Outcome outcome = FightSix(main, {assist});
            double most = std::abs(gain);
            for (std::size_t i = 0; i < outcome.size(); ++i)
                most = std::max(most, std::abs(change(outcome[i], againstSix[i])));
            EXPECT_GT(most, noticed) << assist->id << " does nothing in " << main->id;
        });
}

// Without critical hits, or chance would decide.
TEST_F(AssistsTest, ThePagesPromiseWhatEachSkillDealsToOneAndMoreWithEveryAssistThatAddsShots) {
    constexpr double seconds = 300;
    GetRecordById<ResAttrData>(60001)->attr.crit = 0;
    const Stone multishot = GetRecordById<ResSkillStoneData>(3200005);
    const Stone volley = GetRecordById<ResSkillStoneData>(AppHelper::volleyAssitSkilll);
    for (const Stone& main : GetAllRecord<ResSkillStoneData>()) {
        if (AppHelper::GetItemData(main->id)->sub_type != ItemType::E_SkillNormal) continue;
        std::array<std::uint64_t, 3> most{};  // promised with so many assists
        for (const Stones& assists : {Stones{}, {multishot}, {volley}, {multishot, volley}}) {
            const bool fit = std::ranges::all_of(assists, [&](const Stone& assist) {
                return AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main);
            });
            if (!fit) continue;
            const double dealt = DamageToOne(main, assists, seconds) / seconds;
            const std::uint64_t promised = RoleSys::Instance()->GetSkillData(main->id)->DPS;
            SCOPED_TRACE(Format("{0} with {1} assists deals {2} a second", main->id, assists.size(), dealt));
            EXPECT_GT(double(promised), 0.95 * dealt);
            EXPECT_LT(double(promised), 1.2 * dealt);
            if (!assists.empty()) EXPECT_GT(promised, most[assists.size() - 1]);
            most[assists.size()] = std::max(most[assists.size()], promised);
        }
    }
}

// A curse deals no damage: only these do something there, and the poison of one assist.
TEST_F(AssistsTest, EachGainsByItsLevelsInACurse) {
    constexpr std::uint32_t venom = 3200036;
    const auto read = [](const Ref<SkillInstance>& skill) {
        std::vector<float> values;
        for (const auto id : {SGAttrEnum::E_skillCD, SGAttrEnum::E_mpUse, SGAttrEnum::E_range})
            values.push_back(skill->Getvalue(SGAttrData::GetAttrValue(skill->attr(), id) + 100, id));
        return values;
    };
    ForEachPair([](const Stone&) {},
                [&](const Stone& main, const Stone& assist) {
                    if (AppHelper::GetItemData(main->id)->sub_type != ItemType::E_SkillCurse) return;
                    if (assist->id == venom) return;
                    const auto skill = Prepare(main, {assist});
                    const std::vector<float> high = read(skill);
                    Net().GetRoleUnLockedSkillDataReal(assist->id)->level = 1;
                    RoleSys::Instance()->OnUpdateHero();
                    EXPECT_NE(read(skill), high) << assist->id << " in " << main->id;
                });
}
