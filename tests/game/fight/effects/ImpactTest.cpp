// Blows land when the weapon does, and are seen and heard.
#include <set>

#include "engine/draw/ModelView.h"
#include "engine/sound/Sound.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Skills.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/roles/looks/RoleModel.h"
#include "game/fight/roles/looks/TakeModel.h"
#include "tests/game/support/Echoes.h"
#include "tests/game/support/SkillTest.h"
#include "tools/packer/sounds/Loudness.h"

namespace {
// Skills with ids from firstMonsterSkill to lastPetSkill, both ends included, are not tried on
// these two models. The monster and pet tables name the models that use them.
constexpr std::uint32_t heroModels[] = {91001, 91011}, firstMonsterSkill = 3150000, lastPetSkill = 3169999;

// FindSwing measures the clip itself and ExpectInTime compares the result with the skill's table
// data, so a changed animation or a changed fire_time can both break these tests.
class Impact : public SkillTest {
protected:
    // Seconds into the clip at which the limbs move fastest: the middle of its swing.
    static float FindSwing(Animator& animator, const Model& model) {
        constexpr float step = 1 / 60.f;
        // The point that is followed lies 0.3 away from the limb's own origin, because a limb that
        // only turns about its origin leaves that origin where it is.
        constexpr Vec3 alongLimb{0, -0.3f, 0};
        std::vector<Vec3> before;
        float fastest = 0, swing = 0;
        for (float time = 0; time < animator.GetLength(); time += step) {
            animator.SetTime(time);
            std::vector<Vec3> limbs;
            for (std::size_t i = 0; i < animator.GetPose().size(); ++i)
                limbs.push_back(animator.GetPose()[i] *
                                Vec3(glm::inverse(model.GetUnrest()[i].ToMatrix()) * Vec4(alongLimb, 1)));
            float way = 0;
            // At the first sample `before` is still empty, so the way is 0 and nothing is
            // compared.
            for (std::size_t i = 0; i < before.size(); ++i) way += glm::distance(limbs[i], before[i]);
            // The way was covered between two samples, so the moment is put halfway: samples at
            // 0.200 and 0.217 give about 0.208. Of equal ways the first wins, and a clip without
            // movement gives 0.
            if (way > fastest) fastest = way, swing = time - step / 2;
            before = limbs;
        }
        return swing;
    }

    // A bow is let go with two fingers, and a whirl or a dash has no one moment.
    void ExpectInTime(std::uint32_t modelId, const ResSkillData& skill) {
        // Monsters may share a model and a skill, so each pair is examined once. Skills without an
        // animation return before the insertion and do not count in `looked`.
        if (skill.animation.empty() || !looked.emplace(modelId, skill.id).second) return;
        const Ref<GopoolRes> figure = TakeModel(modelId, {});
        Animator& animator = *figure->GetComponentInChildren<Animator>();
        const std::string who = Format("{0}, {1} by {2}", skill.id, skill.animation, figure->obj()->GetName());
        EXPECT_TRUE(animator.Play(skill.animation, 0)) << who;
        const bool leaps = !skill.travel_list.empty(), loops = animator.GetClips()->Find(skill.animation)->loops;
        // A leaping skill strikes only after its first travel. With a fire_time of 0.3 and a
        // travel of 0.2, the blow is expected at 0.3 + 0.2 + 0.05 = 0.55 seconds.
        const float blow = skill.data.fire_time + (leaps ? skill.travel_list[0]->data.duration : 0) + blowDelay;
        if (skill.animation == "attack4") {
            // For a clip of one second the blow must come between 0.54 and 0.62.
            EXPECT_NEAR(blow, bowRelease * animator.GetLength(), 0.04) << who;
        } else if (!loops && skill.data.need_target) {
            // A swing at 0.40 allows a blow after 0.38 and before 0.52, so there is more room
            // behind the fastest moment than ahead of it.
            const float swing = FindSwing(animator, *animator.GetNode().Get<ModelView>()->GetModel());
            EXPECT_GT(blow, swing - 0.02) << who << ": it lands before the swing";
            EXPECT_LT(blow, swing + 0.12) << who << ": it lands after the swing";
        }
        // The checks above are EXPECT and not ASSERT, so a failed one still gets here and the
        // figure is unloaded.
        ResMgr::UnloadCreate(figure);
    }

    static constexpr float blowDelay = 3 / 60.f, bowRelease = 0.58f;
    std::set<std::pair<std::uint32_t, std::uint32_t>> looked;
};

TEST_F(Impact, EveryBlowOfHeroesMonstersAndPetsLandsAtTheEndOfItsSwing) {
    for (const auto& skill : GetAllRecord<ResSkillData>())
        if (skill->id < firstMonsterSkill || skill->id > lastPetSkill)
            for (const std::uint32_t model : heroModels) ExpectInTime(model, *skill);
    for (const auto& monster : GetAllRecord<ResMonsterData>())
        for (const auto& skill : monster->skills) ExpectInTime(monster->res_id, *GetRecordById<ResSkillData>(skill.id));
    for (const auto& pet : GetAllRecord<ResPetData>())
        for (const std::uint32_t skill : pet->skills) ExpectInTime(pet->res_id, *GetRecordById<ResSkillData>(skill));
    // Empty tables would let the loops pass without a single check; this bound demands that more
    // than 80 pairs were really looked at.
    EXPECT_GT(looked.size(), 80u);
}

// The same skill, strike, is cast each time. Only the equipped skill differs, so a different clip
// must come from what the hero holds.
TEST_F(Impact, ThePlainAttackLooksLikeTheWeaponThatIsHeld) {
    constexpr std::uint32_t fireball = 3000007;
    const std::pair<std::uint32_t, std::string_view> weapons[] = {
        {whirlwind, "attack1"}, {cloudpiercer, "snapshot"}, {fireball, "flick"}};
    const Ref<Monster> target = AddTarget({0, 2});
    for (const auto& [suitedSkill, clip] : weapons) {
        Equip(suitedSkill);
        hero->m_roleCloth->SwitchWeapon();
        RunSeconds(1);
        // Counted anew in each round, since the target keeps the blows of the earlier rounds.
        const std::size_t blows = HurtsOf(target).size();
        const Ref<SkillInstance> plain = Teach(strike);
        Cast(plain);
        // At 0.3 seconds the clip must still be playing and exactly one blow must have landed, so
        // a late blow fails as well as a double one.
        RunSeconds(0.3);
        EXPECT_TRUE(plain->m_role->m_roleAnim->IsInState(clip)) << clip;
        EXPECT_EQ(HurtsOf(target).size(), blows + 1) << clip;
    }
}

TEST_F(Impact, EverySkillThatStrikesIsHeardAndNoSoundOfAFightIsFaintOrDrownsTheOthers) {
    std::set<std::uint32_t> sounds{FightSounds::critical, FightSounds::death, FightSounds::pickUp,
                                   FightSounds::heroCry};
    for (const auto& skill : GetAllRecord<ResSkillData>()) {
        if (!skill->tagList.Contains(int(SGTagEnum::E_TagHit)) || skill->animation.empty()) continue;
        // This has to be an ASSERT, because the next lines read the first element.
        ASSERT_FALSE(skill->hit_res.empty()) << skill->id;
        EXPECT_NE(skill->hit_res[0].clip, 0u) << skill->id;
        sounds.insert(skill->hit_res[0].clip);
        for (const auto& hit : skill->hit_list) sounds.insert(hit->resData.clip);
        for (const ResData& fire : skill->fire_res) sounds.insert(fire.clip);
    }
    // Zero means no sound. The first hit may not have it, but further hits and shots may, and
    // loading it below would end the test.
    sounds.erase(0);
    for (const std::uint32_t id : sounds) {
        const std::shared_ptr<Sound> sound = ResMgr::LoadAsset<Sound>(id);
        ASSERT_TRUE(sound) << id;
        EXPECT_EQ(sound->GetChannels(), 1) << id << " is heard in the middle, wherever it happens";
        std::vector<float> samples;
        // Loudness is measured on samples between about -1 and 1, so the 16-bit values are scaled
        // down first.
        for (const std::int16_t sample : SoundReader(sound).Read(sound->GetLength()))
            samples.push_back(float(sample) / INT16_MAX);
        const double loudness = Loudness::Of(samples, 1, sound->GetRate()).strongest;
        EXPECT_GT(loudness, -26) << id;
        EXPECT_LT(loudness, -15) << id;
    }
}

TEST_F(Impact, EveryShotIsHeardBeforeItLands) {
    Echoes echoes;
    AddTarget({0, 1.5f});
    int shots = 0;
    for (const auto& row : GetAllRecord<ResSkillData>()) {
        // Only skills whose first missile has no trigger are cast here.
        if (row->fly_list.empty() || row->fly_list[0]->trigger != SkillTriggerEnum::E_TriggerNone) continue;
        Cast(Teach(row->id));
        Echoes::Names first;
        // The condition also stores what it takes, so `first` holds the earliest sounds that came,
        // or stays empty if three seconds pass in silence.
        RunUntil([&] { return !(first = echoes.TakeSounds()).empty(); }, 3);
        EXPECT_TRUE(!first.empty() && !first.contains("hit")) << row->id;
        ++shots;
        RunSeconds(4);  // until the last of it has landed
        // The sounds of the landing are thrown away, or the next skill would find this one's "hit"
        // among its first sounds.
        echoes.TakeSounds();
    }
    EXPECT_GT(shots, 15);
}
}  // namespace
