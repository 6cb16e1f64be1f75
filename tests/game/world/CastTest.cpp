/*
 * Checks that the figure of every monster and pet in the packed tables can play its part in a
 * fight. Each row leads to its skills, each skill to the clip it plays, and the set of these clips
 * goes to Check together with the id of the figure's resource. Check loads the prefab from the
 * bundles in the build folder, to which the fixture points Assets for as long as a test lives.
 */
#include <set>

#include "engine/assets/Assets.h"
#include "engine/draw/ModelView.h"
#include "engine/scene/Scene.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/Skills.h"
#include "tests/game/world/PackedWorld.h"

class Cast : public PackedWorld {
protected:
    Cast() {
        Assets::SetLocator([](std::string_view bundle) {
            return std::filesystem::path(BUILD_FOLDER "/content/gameassetbundle") / bundle;
        });
    }
    // The frame loop is emptied first; then bundles are looked for in their usual place again, so
    // that later tests don't read from the build folder.
    ~Cast() override {
        FrameLoop::Clear();
        Assets::SetLocator([](std::string_view bundle) { return AssetPath::GetBundlePath(bundle); });
    }
    // What a fight asks of a figure: places for effects, a clip for all that it does, and its bar right above it.
    static void Check(std::uint32_t resource, std::set<std::string> clips) {
        const auto row = GetRecordById<ResGameResData>(resource);
        ASSERT_TRUE(row) << resource;
        const auto prefab = Assets::Load<Prefab>(row->path + "/" + row->name);
        ASSERT_TRUE(prefab) << row->name;
        Node* figure = prefab->Make();
        // ASSERT returns from Check alone, so one bad figure does not stop the loop over the
        // others, and the bar is not read below unless it was found here.
        for (const char* place : {"e_body", "e_head", "e_foot", "e_front", "e_fire", "e_shadow", "bloodBar"})
            ASSERT_TRUE(figure->Find(place)) << row->name << " has no " << place;
        const Animator* animator = figure->GetBelow<Animator>();
        clips.insert({"idle", "run", "hurt", "stun", "dead"});
        for (const std::string& clip : clips) EXPECT_TRUE(animator->HasState(clip)) << row->name << ": " << clip;
        const float top = figure->GetBelow<ModelView>()->GetModel()->GetData().high.y;
        const float bar = figure->Find("bloodBar")->GetPosition().y;
        // A model whose top is at 2 needs its bar between 1.9 and 2.8.
        EXPECT_GT(bar, top * 0.95f) << row->name;
        EXPECT_LT(bar, top * 1.4f) << row->name;
    }
};

TEST_F(Cast, MonstersAndPetsCanDoWhatTheirSkillsAsk) {
    for (const auto& monster : GetAllRecord<ResMonsterData>()) {
        std::set<std::string> clips;
        for (const auto& skill : monster->skills) clips.insert(GetRecordById<ResSkillData>(skill.id)->animation);
        Check(monster->res_id, clips);
    }
    for (const auto& pet : GetAllRecord<ResPetData>()) {
        std::set<std::string> clips;
        for (std::uint32_t skill : pet->skills) clips.insert(GetRecordById<ResSkillData>(skill)->animation);
        Check(pet->res_id, clips);
    }
}
