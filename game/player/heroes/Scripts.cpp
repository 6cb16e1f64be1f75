// What scripts see of suits, skills, talents, titles and the monster book. They know one function by a name, so a
// second form has a name of its own.
#include "engine/scene/LeftOut.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Heroes.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/heroes/HeroDataCache.h"
#include "twins/account.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace {
using Skill = Rec<SGSkillDataOneCS>;
// Scripts hold a record by its handle, while the rules take the object itself, so this form and
// the next two unwrap it. The handle must not be empty, as it is dereferenced without a test.
bool IsGroupChosen(Rec<ResGroupData> group) { return Net().Checkmb_lock(*group); }
List<SGReward> LevelCost(Skill skill) { return SkillSteps::GetLevelCost(*skill); }
// What scripts call quality is the breakthrough of SkillSteps. A change to that cost belongs
// there, and this line only joins the two names.
List<SGReward> QualityCost(Skill skill) { return SkillSteps::GetBreakthroughCost(*skill); }
// The list for a suit of the script's choice. It is registered as GetUsedSkillLstOf, because the
// plain name belongs to the form that takes just the two flags.
List<Rec<SGSkillDetailDataCS>> UsedSkillsOf(Rec<SGRolePlayerOneCS> suit, bool withBaseAttack, bool orderUp) {
    // HeroDataCache::ReloadSkill asks for the same list with both flags true. A script that does
    // so too gets the skills in the order of that cache's skillList.
    return CNetSys::GetCurrentRoleUsedSkillLst(suit, withBaseAttack, orderUp);
}
}  // namespace

// Ties script names to C++ functions. The strings are what scripts call, so a C++ method can be
// renamed freely as long as its string stays, while a changed string breaks the scripts that use
// it. An entry made with `function` is called without a CNetSys, one made with `method` works on
// the object.
void CNetSys::DescribeHeroes(Class<CNetSys>& c) {
    // The first four entries point to the wrappers above, not to the rules themselves.
    // GetRolePlayerAt is the form of GetRolePlayer that takes an int; the form without arguments
    // keeps the plain name below.
    c.function("Checkmb_lock", &IsGroupChosen)
        .function("GetSkillLvUpCost", &LevelCost)
        .function("GetSkillQualityUpCost", &QualityCost)
        .function("GetUsedSkillLstOf", &UsedSkillsOf)
        .function("CheckSlotCanPutSkill", &CheckSlotCanPutSkill)
        .method("GetRolePlayerAt", Overload<int>(&CNetSys::GetRolePlayer))
        .method("GetRole", &CNetSys::GetRole)
        .method("GetmbLockList", &CNetSys::GetmbLockList);
    // The pointer names the virtual function of the base, which still reaches an override in the
    // object it is called on. It also picks the form without arguments, so no Overload is needed
    // here.
    c.method("GetRolePlayer", &PlayerState::GetRolePlayer)
        .method("GetRolePlayerCs", &CNetSys::GetRolePlayerCs)
        .method("GetAllRolePlayers", &CNetSys::GetAllRolePlayers)
        .method("GetCurrentRoleHeroID", &CNetSys::GetCurrentRoleHeroID)
        .method("GetIfOwnHero", &CNetSys::GetIfOwnHero)
        .method("GetIfOwnSkin", &CNetSys::GetIfOwnSkin)
        .method("UseSkin", &CNetSys::UseSkin)
        .method("UnLockHero", &CNetSys::UnLockHero)
        .method("UnLockSkin", &CNetSys::UnLockSkin)
        .method("CreateNewRole", &CNetSys::CreateNewRole)
        .method("UnLockNewRolePlayer", &CNetSys::UnLockNewRolePlayer)
        .method("UnLockRolePos", &CNetSys::UnLockRolePos)
        .method("GetRolePospRice", &CNetSys::GetRolePospRice)
        .method("ChangeRole", &CNetSys::ChangeRole)
        .method("ChangeRolePlayer", &CNetSys::ChangeRolePlayer)
        .method("ChangeRoleName", &CNetSys::ChangeRoleName)
        .method("SetRolePlayerName", &CNetSys::SetRolePlayerName);
    // A pointer to a function carries no default arguments. PutOnEquip and GetSlotStrengCost
    // therefore go through lambdas, whose last parameter has a type of its own for that and is
    // handed on as a plain value.
    c.method("GetCurrentRoleSlotListData", &CNetSys::GetCurrentRoleSlotListData)
        .method("CheckEquipIsSharedByGUID", &CNetSys::CheckEquipIsSharedByGUID)
        .method("GetOtherRolePlayerEquips", &CNetSys::GetOtherRolePlayerEquips)
        .method("PutOnEquip", [](CNetSys& net, ItemBase item, OnByDefault refresh) { net.PutOnEquip(item, refresh); })
        .method("PutOnEquipAll", &CNetSys::PutOnEquipAll)
        .method("LockCurrentRoleEquip", &CNetSys::LockCurrentRoleEquip)
        .method("LockBagEquip", &CNetSys::LockBagEquip)
        .method("UpdateRoleSlotByGuid", &CNetSys::UpdateRoleSlotByGuid)
        .method("ResetCurrentSlotSkillLst", &CNetSys::ResetCurrentSlotSkillLst)
        .method("StrengthLevel", &CNetSys::StrengthLevel)
        .method("GetSlotStrengCost",
                [](CNetSys& net, int slot, OneByDefault level) {
                    // The cast to an unsigned type keeps no sign, so the number must not be
                    // negative.
                    return net.GetSlotStrengCost(slot, std::uint32_t(level.number));
                })
        .method("RoleSlotStreng", &CNetSys::RoleSlotStreng)
        .method("PutOnGem", &CNetSys::PutOnGem);
    // GetCurrentRoleUsedSkillLst has more than one form, and its bare address would be ambiguous.
    // Overload names the parameter types and so picks the one with two flags.
    c.method("GetSkillBookList", &CNetSys::GetSkillBookList)
        .method("GetRoleUnLockedSkillLv", &CNetSys::GetRoleUnLockedSkillLv)
        .method("CheckTakedSkillReward", &CNetSys::CheckTakedSkillReward)
        .method("GetSkillListBySlot", &CNetSys::GetSkillListBySlot)
        .method("GetCurrentRoleSlotSkillIDByHole", &CNetSys::GetCurrentRoleSlotSkillIDByHole)
        .method("GetCurrentRoleUsedSkill", &CNetSys::GetCurrentRoleUsedSkill)
        .method("GetCurrentRoleUsedSkillLst", Overload<bool, bool>(&CNetSys::GetCurrentRoleUsedSkillLst))
        .method("PutOnSkill", &CNetSys::PutOnSkill)
        .method("PutOffSkill", &CNetSys::PutOffSkill)
        .method("OpenOrCloseAutoSkill", &CNetSys::OpenOrCloseAutoSkill)
        .method("TakeUnlockedSkillReward", &CNetSys::TakeUnlockedSkillReward)
        .method("SkillLvUpOne", &CNetSys::SkillLvUpOne)
        .method("SkillQualityUpOne", &CNetSys::SkillQualityUpOne)
        .method("SkillLvQualityReduce", &CNetSys::SkillLvQualityReduce)
        .method("SkillLvUpAll", &CNetSys::SkillLvUpAll)
        .method("SkillQualityUpAll", &CNetSys::SkillQualityUpAll);
    // GetTalentOneCS stands among methods but is a `function`: it is called with its arguments
    // alone, without a CNetSys.
    c.method("SetTalentPoint", &CNetSys::SetTalentPoint)
        .method("GetTalentCs", &CNetSys::GetTalentCs)
        .method("GetTalentPageCount", &CNetSys::GetTalentPageCount)
        .method("GetTalentPageByIndex", &CNetSys::GetTalentPageByIndex)
        .method("GetTalentPageIndex", &CNetSys::GetTalentPageIndex)
        .function("GetTalentOneCS", &CNetSys::GetTalentOneCS)
        .method("GetIsunlock", &CNetSys::GetIsunlock)
        .method("GetTalentUsedPoint", &CNetSys::GetTalentUsedPoint)
        .method("GetTalentLeftPoint", &CNetSys::GetTalentLeftPoint)
        .method("SetUnlockTalentOne", &CNetSys::SetUnlockTalentOne)
        .method("SetLockTalentOne", &CNetSys::SetLockTalentOne)
        .method("SetLockTalentAll", &CNetSys::SetLockTalentAll)
        .method("SetChangeTalentPage", &CNetSys::SetChangeTalentPage)
        .method("ClearTalent", &CNetSys::ClearTalent);
    // TitleRecord and GetTitleOne each come in two forms, by id and by kind. The id form keeps the
    // plain name and the other ends in ByKind, so the name decides and not the type of the
    // argument, which for an id and an enum may look alike in a script.
    c.method("TitleRecord", Overload<std::uint32_t>(&CNetSys::TitleRecord))
        .method("TitleRecordByKind", Overload<TitleEnum, int>(&CNetSys::TitleRecord))
        .method("TitleEggRecord", &CNetSys::TitleEggRecord)
        .method("TitleLevelupOne", &CNetSys::TitleLevelupOne)
        .method("TheTitleWear", &CNetSys::TheTitleWear)
        .method("GetTitleOne", Overload<std::uint32_t>(&CNetSys::GetTitleOne))
        .method("GetTitleOneByKind", Overload<TitleEnum>(&CNetSys::GetTitleOne))
        .method("GetTitleWearId", &CNetSys::GetTitleWearId);
    // Setmbone_update takes a record under its plain name and an id under Setmbone_updateById. The
    // points left are worked out right here, as the total less those used on the page: of 30
    // points with 12 used, 18 are left. Every page is measured against the same total, and
    // monsterBookCS must be there, since it is read without a test.
    c.method("SetMonsterBookPoint", &CNetSys::SetMonsterBookPoint)
        .method("GetmbCs", &CNetSys::GetmbCs)
        .method("Getmblist", &CNetSys::Getmblist)
        .method("Setmblist_num", &CNetSys::Setmblist_num)
        .method("Setmbone_update", Overload<const Rec<SGMonsterBookOneCS>&, int>(&CNetSys::Setmbone_update))
        .method("Setmbone_updateById", Overload<std::uint32_t, int>(&CNetSys::Setmbone_update))
        .method("GetMonsterBookTtoalPoint", &CNetSys::GetMonsterBookTtoalPoint)
        .method("GetmbpageNum", &CNetSys::GetmbpageNum)
        .method("GetmbpageIndex", &CNetSys::GetmbpageIndex)
        .method("Getmbpage", &CNetSys::Getmbpage)
        .method("GetmbpageName", &CNetSys::GetmbpageName)
        .method("GetMonsterBookPageByIndex", &CNetSys::GetMonsterBookPageByIndex)
        .method("GetMonsterBookUsedPoint", &CNetSys::GetMonsterBookUsedPoint)
        .method("GetMonsterBookLeftPoint",
                [](CNetSys& net, int page) { return net.monsterBookCS->point - net.GetMonsterBookUsedPoint(page); })
        .method("Setmb_lock", &CNetSys::Setmb_lock)
        .method("Setmb_NewPage", &CNetSys::Setmb_NewPage)
        .method("Setmb_PageName", &CNetSys::Setmb_PageName)
        .method("Setmbpage", &CNetSys::Setmbpage);
    // A plain pointer like these compiles only while the method has a single form. Once a second
    // one is added, the entry needs Overload, and the new form a name of its own.
    c.method("GetLevel", &CNetSys::GetLevel)
        .method("GetCurrentRoleSlotData", &CNetSys::GetCurrentRoleSlotData)
        .method("GetCurrentSlotEquip", &CNetSys::GetCurrentSlotEquip)
        .method("GetCurrentRoleSlotSkillData", &CNetSys::GetCurrentRoleSlotSkillData)
        .method("GetsCurrentRoleWeaponType", &CNetSys::GetsCurrentRoleWeaponType)
        .method("GetCurrentRoleSkinID", &CNetSys::GetCurrentRoleSkinID)
        .method("GetRoleSlotEnhanceLv", &CNetSys::GetRoleSlotEnhanceLv)
        .method("GetRoleUnLockedSkillDataReal", &CNetSys::GetRoleUnLockedSkillDataReal)
        .method("GetRoleUnLockedSkillData", &CNetSys::GetRoleUnLockedSkillData)
        .method("GetTitleData", &CNetSys::GetTitleData)
        .method("GetTalentPageUselst", &CNetSys::GetTalentPageUselst)
        .method("GetmboneCS", &CNetSys::GetmboneCS)
        .method("SetNewTalentPage", &CNetSys::SetNewTalentPage);
}

// Scripts read the results but cannot set them, as the next rebuild would overwrite them anyway.
// The steps that rebuild a skill are not offered, so a script cannot run them out of order.
void SkillCache::Describe(Class<SkillCache>& c) {
    // The figures are those of the last Updateattr. A script that keeps a SkillCache sees new
    // numbers after a rebuild, and perhaps another skill, since caches are used again by position.
    c.method("IsContain", &SkillCache::IsContain)
        .readOnly("id", &SkillCache::id)
        .readOnly("skillCS", &SkillCache::skillCS)
        .readOnly("assitSkill", &SkillCache::assitSkill)
        .readOnly("rangePt", &SkillCache::rangePt)
        .readOnly("mpUse", &SkillCache::mpUse)
        .readOnly("mpStay", &SkillCache::mpStay)
        .readOnly("HURT", &SkillCache::HURT)
        .readOnly("DPS", &SkillCache::DPS);
}
DESCRIBED(SkillCache);

// Offers the lookups and the lists of a suit's cache, but no reload: when the numbers are worked
// out again is decided in C++.
void HeroDataCache::Describe(Class<HeroDataCache>& c) {
    // Of the two forms only the one by id is offered; the one by record stays with C++ callers.
    // Both lookups give null when no skill matches, so a script has to test the result.
    c.method("GetSkillData", Overload<std::uint32_t>(&HeroDataCache::GetSkillData))
        .method("GetSkillDataBySlot", &HeroDataCache::GetSkillDataBySlot)
        .readOnly("roleCS", &HeroDataCache::roleCS)
        .readOnly("skillList", &HeroDataCache::skillList);
}
DESCRIBED(HeroDataCache);
