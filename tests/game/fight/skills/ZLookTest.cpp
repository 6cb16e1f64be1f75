/*
 * Takes pictures of skills while they play. Each entry of the SHOTS environment variable starts
 * the first map anew, stands the hero and a target d apart, lets one of them cast the skill and
 * saves a picture at each time the entry lists. Nothing is asserted about the pictures, so the
 * files are the result.
 */
#include "engine/draw/Camera.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/support/SkillTest.h"
namespace {
struct Screen : CGameSystem {};
struct Look : SkillTest {
    Look()
        : SkillTest({{SystemEnum::Battle, "Battle", [](Node& node) -> CGameSystem* { return node.Add<Screen>(); }}}) {
        CGameRoot::OverlapState(SystemEnum::Battle);
    }
};
TEST_F(Look, Strips) {
    Window::Open(Window::Mode::Offscreen, 400, 260);
    Node& cam = *Node::Create("Main Camera");
    cam.SetTag("MainCamera");
    cam.Add<Camera>();
    // Semicolons part the entries, blanks the fields. "7 0 2 4 0.2 0.5" casts skill 7 with assist
    // 2 by the hero (who is 0) over a distance of 4, with pictures at 0.2 and 0.5.
    std::istringstream in(getenv("SHOTS"));
    std::string line;
    while (std::getline(in, line, ';')) {
        std::istringstream w(line);
        std::uint32_t id, who;
        int assist;
        float d;
        w >> id >> who >> assist >> d;
        StartOn(MapSceneSys::firstMap);
        RunFrames(3);
        Pacify();
        hero->SetPosition(Ground({-d / 2, 0}));
        Ref<SkillInstance> skill;
        if (!who) {
            AddTarget({d / 2, 0}, [&](SGAttrInfo& a) {
                if (assist > 0) a.hp = 3;
            });
            AddTarget({d / 2 + 1.2f, 1.4f});
            skill = id == strike ? hero->m_roleSkill->GetSkillById(id) : Equip(id, {assist});
            RunSeconds(1.5);
            Cast(skill);
        } else {
            auto m = AddMonster(who, {d / 2, 0}, who % 10 == 9 ? MonsterTypeEnum::E_Boss : MonsterTypeEnum::E_Normal);
            m->m_roleSkill->Clean();
            RunSeconds(1.5);
            hero->m_roleData->HP = hero->m_roleData->cattr->data.hp = 1e6;
            skill = m->m_roleSkill->AddSkill(id);
            skill->recordCD = 0;
            m->m_roleSkill->CastSkill(skill);
        }
        // The camera stands about max(5.5, d + 1.5) away from a point near the middle: 5.5 for d =
        // 3, 7.5 for d = 6.
        Vec3 mid = Ground({0.3f, 0}) + Vec3(0, 0.8f, 0), off = Vec3(0, 0.5f, -0.87f) * std::max(5.5f, d * 1.0f + 1.5f);
        cam.SetPosition(mid + off);
        cam.SetForward(-off);
        double start = now;
        int n = 0;
        // Times count from the cast and must ascend, since a time already passed runs no more
        // frames.
        for (float t; w >> t; ++n) {
            Window::Open(Window::Mode::NoDrawing, 400, 260);
            while (now - start < t - frame * 1.5) RunFrame();
            TakePicture(Format("/tmp/of-skills/p/{0}_{1}_{2}.png", id, assist, n), 400, 260);
        }
    }
}
}  // namespace
