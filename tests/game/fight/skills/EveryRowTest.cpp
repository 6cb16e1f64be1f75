// All skills and buffs of the tables, in a fight in which anybody may die, rise or vanish at any moment.
#include <set>

#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/looks/spare/AnimatorCfg.h"
#include "tests/game/support/SkillTest.h"

namespace {

struct BattleScreen : CGameSystem {};  // hit effects are only shown while it is on

class EveryRowTest : public SkillTest {
protected:
    // Battle is registered with the fixture and then switched on. Without it no hit effects would
    // be shown, and the search for effects left behind would prove less.
    EveryRowTest()
        : SkillTest(
              {{SystemEnum::Battle, "Battle", [](Node& node) -> CGameSystem* { return node.Add<BattleScreen>(); }}}) {
        CGameRoot::OverlapState(SystemEnum::Battle);
    }

    // Returns a copy, since whoever walks it may remove roles on the way. The heroes come first,
    // which the test below uses to pick a monster from the end.
    RoleList Everybody() {
        RoleList all;
        for (const RoleList* camp : {&Roles().heroRoles, &Roles().monsterRoles})
            std::ranges::copy_if(*camp, std::back_inserter(all), [](const auto& role) { return bool(role); });
        return all;
    }
    // Does one random thing to one random role: kill, raise, remove, interrupt or reload its
    // skills, or else release the red camp's events. It may run in the middle of a hurt, so
    // callers cannot count on any role afterwards.
    void Misfortune() {
        const RoleList all = Everybody();
        if (all.empty()) return;
        const Ref<RoleBase> role = PickAny(all);
        switch (Random::Range(0, 6)) {
            case 0:
                return role->ChangeHP(-role->m_roleData->HP);
            case 1:
                // Both branches must be of type void, hence the void() for a role that is not
                // dead.
                return role->mIsDead ? role->Revive() : void();
            case 2:
                return role->RoleClear();
            case 3:
                return role->m_mainAttack->Interrupt();
            case 4:
                return role->m_roleSkill->LoadSkill();
            case 5:
                return SkillEvtMgr::Instance().ReleaseRedCamp();
        }
    }
    // Misfortune comes between the frames, and from inside the hurts.
    void Fill() {
        // The reference to the hero becomes empty once he is removed, so both ways of losing him
        // lead to a new start.
        if (!hero || hero->mIsDead) StartOn(AppHelper::firstMap);
        while (Everybody().size() < 6) {
            const auto monster = AddMonster(PickAny<std::uint32_t>({mudling, tusker, hedgeCrone}),
                                            {Random::Range(-3.f, 3.f), Random::Range(1.f, 4.f)});
            // Lets the misfortune strike while the damage code is still at work on this monster,
            // where a role or event that disappears is hardest to bear.
            monster->roleHurtDispatcher.Add([this](auto...) {
                if (Random::Range(0, 8) == 0) Misfortune();
            });
        }
        RunFrame();
    }
    void Fight(int frames) {
        for (int i = 0; i < frames; ++i) {
            if (Random::Range(0, 15) == 0) Misfortune();
            RunFrame(1.0 / 30);
        }
    }
    void ClearAll() {
        // Clearing one role may empty a reference further on in the copied list, so each is
        // checked when its turn comes.
        for (const Ref<RoleBase>& role : Everybody())
            if (role) role->RoleClear();
        // Gives whatever outlives the roles time to run out before anything is counted.
        RunSeconds(6);
    }
    // Looks for two kinds of leftovers: an effect in the pool that is still shown, and a state
    // effect still hanging below some other pooled node, such as a model that was returned with
    // it.
    static std::vector<std::string> EffectsInUse() {
        std::vector<std::string> found;
        const Node& shelf = GopoolMgr::Instance().GetNode();
        for (const auto& resource : GetAllRecord<ResGameResData>()) {
            if (resource->path != "fxs/skills" && resource->path != "fxs/states" && resource->path != "fxs/marks")
                continue;
            for (const Node* pooled : shelf.GetChildren()) {
                const bool isIt = pooled->GetName() == resource->name;
                const bool leftOnAModel = resource->path == "fxs/states" && !isIt && pooled->FindDeep(resource->name);
                if ((isIt && pooled->IsShown()) || leftOnAModel) found.push_back(resource->name);
            }
        }
        return found;
    }
};

TEST_F(EveryRowTest, AllPooledThingsComeBack) {
    // Clears before counting, so that the idle number holds just what stays in use without any
    // roles.
    ClearAll();
    ASSERT_TRUE(CGameRoot::SystemIsOn(SystemEnum::Battle));
    const int idle = ObpoolMgr::CountInUse();
    std::vector<int> assists;
    for (const auto& stone : GetAllRecord<ResSkillStoneData>())
        if (AppHelper::GetItemData(stone->id)->sub_type == ItemType::E_SkillAssist) assists.push_back(int(stone->id));

    for (const auto& row : GetAllRecord<ResSkillData>()) {
        if (row->data.duration == 0) continue;  // an assist
        SCOPED_TRACE(row->id);
        Fill();
        // Rows without an item cannot be equipped and are cast by the monster alone, as are pet
        // skills. The plain strike is left out for the hero too.
        const auto item = AppHelper::GetItemData(row->id);
        if (item && item->sub_type != ItemType::E_PetSkill && row->id != strike) {
            // Clears what earlier rounds laid on him, which could otherwise keep him from casting.
            hero->m_roleHurt->stateNeg = {};
            Cast(Equip(row->id, assists));
            hero->m_roleAi->EnableAI(true);
        }
        // The list is fetched anew after the hero's cast, because that cast may already have
        // changed it.
        const Ref<RoleBase> monster = Everybody().back();
        const auto skill = monster->m_roleSkill->AddSkill(row->id);
        // With the cooldown and the current attack out of the way, the row is cast now and not
        // skipped.
        skill->recordCD = 0;
        monster->m_mainAttack->Interrupt();
        monster->m_roleSkill->CastSkill(skill);
        Fight(50);
    }
    for (const auto& row : GetAllRecord<ResBuffData>()) {
        Fill();
        for (const Ref<RoleBase>& holder : Everybody()) {
            // An earlier buff of this same round may have removed the holder.
            if (!holder) continue;
            // The caster may be the holder himself, and one without skills lays the buff with no
            // skill at all.
            const Ref<RoleBase> caster = PickAny(Everybody());
            const SkillList& skills = caster->m_roleSkill->m_skillList;
            holder->m_buffMgr->AddBuff(caster, skills.empty() ? nullptr : skills[0], row->id, Random::Range(0.f, 60.f));
        }
        Fight(20);
    }

    ClearAll();
    EXPECT_EQ(SkillEvtMgr::Instance().Count(), 0);
    EXPECT_EQ(TriggerAttacks::CountInUse(), 0);
    // Compared with the count from the start, so a single object not given back by any row fails
    // here.
    EXPECT_EQ(ObpoolMgr::CountInUse(), idle);
    EXPECT_EQ(EffectsInUse(), std::vector<std::string>());
    EXPECT_FALSE(TookError(""));
}

TEST_F(EveryRowTest, EverySkillThatDealsDamageReachesATargetAtItsOwnDistance) {
    for (const auto& row : GetAllRecord<ResSkillData>()) {
        if (!row->tagList.Contains(int(SGTagEnum::E_TagHit)) || row->id == 3150011) continue;  // Grit falls at random
        StartOn(AppHelper::firstMap);
        RunFrames(3);
        Pacify();
        // Just inside the skill's own reach, but not beyond 7: a distance of 5 puts the target at
        // 4.95, one of 10 at 7. One skill is held to 4.
        const float distance = std::min(row->data.distance - 0.05f, row->id == 3150008 ? 4.f : 7.f);
        const auto target = AddTarget({0, distance});
        Cast(Teach(row->id));
        EXPECT_TRUE(RunUntil([&] { return !HurtsOf(target).empty(); }, 4)) << row->id;
    }
}

TEST_F(EveryRowTest, EverySkillOfTheHeroHasItsClip) {
    const AnimatorCfg& clips = *hero->GetNode().Add<AnimatorCfg>();
    for (const auto& stone : GetAllRecord<ResSkillStoneData>()) {
        // A stone and its skill share one id, so the stones give the list of skills the hero can
        // own.
        const std::string& clip = GetRecordById<ResSkillData>(stone->id)->animation;
        if (!clip.empty()) EXPECT_GT(clips.GetDuration(clip, "body"), 0) << clip;
    }
    // A name without a clip yields 0, which shows that the check above can fail.
    EXPECT_EQ(clips.GetDuration("juggle", "body"), 0);
}

TEST_F(EveryRowTest, APlayerMeetsEveryFlightKindAndEveryBuffWithARule) {
    // Sets, because many monsters and stones share skills and buffs, and each kind should count
    // once.
    std::set<std::uint32_t> skills, buffs;
    std::set<SkillFlyEnum> flights;
    for (const auto& monster : GetAllRecord<ResMonsterData>())
        for (const auto& entry : monster->skills) skills.insert(entry.id);
    for (const auto& stone : GetAllRecord<ResSkillStoneData>()) {
        skills.insert(stone->id);
        // Buffs are gathered from the stones alone, flights from the skills of stones and monsters
        // together.
        for (const auto& group : stone->buffGroup) buffs.insert(group->id);
    }
    for (std::uint32_t id : skills)
        for (const auto& fly : GetRecordById<ResSkillData>(id)->fly_list) flights.insert(fly->fly_enum);
    // If a table change takes the last skill of some flight kind away from the players, this count
    // drops.
    EXPECT_EQ(flights.size(), 12u);
    using namespace BuffId;
    for (std::uint32_t id : {protect, snare, chainBurst, healMissing, manaByMissingHp, trueDamage, mark, markBurst,
                             trap, poison, knockUp, knockBack, healTenth, redBall, greenBall, blueBall})
        EXPECT_TRUE(buffs.contains(id)) << id;
}

}  // namespace
