#pragma once
// Always on: keeps the computed attributes of the suit in use. It rebuilds them whenever one of their sources changes,
// hands them to the hero on the map, and then tells the pages (E_UpdateHero or E_UpdateAttr on the game bus).
#include "engine/base/Rec.h"
#include "game/core/framework/GameSys.h"

class HeroDataCache;
class SkillCache;
struct SGSkillDetailDataCS;

class RoleSys : public GameSys<RoleSys> {
public:
    Rec<HeroDataCache> mainRole;  // from the entering on; rebuilt in place
    Rec<HeroDataCache> GetRole() const { return mainRole; }

    // The computed data of an equipped skill, or nothing.
    Rec<SkillCache> GetSkillData(const Rec<SGSkillDetailDataCS>& detail) const;
    Rec<SkillCache> GetSkillData(std::uint32_t skillId) const;
    Rec<SkillCache> GetSkillData(int slot) const;

    void OnChangeMap();
    void OnUpdateHero();
    void OnUpdateAttr();

protected:
    void SysInit() override;
    void SysEnter() override;
};
