#pragma once
// All roles of the map: builds them, steps them, and finds the ones that a role or a skill may hit. The lists keep the
// order in which roles were born. An entry is empty from its role's clean-up until the next frame: test it.
//
//     Ref<Hero> hero = RoleManager::Instance()->mainRole;
//     RoleManager::GetCircleTargets(targets, hero->camp, hero->m_position, 5);
#include <span>

#include "game/core/framework/Singleton.h"
#include "game/fight/roles/RoleBase.h"

class Hero;
class Monster;
class Monster2D;
class Pet;
struct RangeData;

using RoleSpan = std::span<const Ref<RoleBase>>;

class RoleManager : public TSingleton<RoleManager> {
public:
    static void Describe(Class<RoleManager>& c);

    Ref<Hero> mainRole;
    RoleList heroRoles, monsterRoles;

    // Whether roles, their walks and their skills stand still.
    static bool IsGamePause();

    // The lists (RoleManager.cpp). The counts of monsters are those of the last frame.
    void AddRole(RoleBase& role);
    void RemoveRole(RoleBase& role, bool immediately);
    void UpdateImp();
    void CleanMgr();
    void KillAllMonsterExceptBoss();                    // without deaths, notices or drops
    int GetLeftNum(CampType camp) const;                // living monsters, or all of the hero's side
    int GetLeftNumExceptFakeDead(CampType camp) const;  // despite its name: the monsters that ARE fake-dead
    int GetLeftNumBox() const { return boxMonsterLeftNum; }
    const RoleList& GetRolesByCamp(CampType camp) const { return camp == CampType::E_RED ? monsterRoles : heroRoles; }
    const RoleList& GetOther(CampType camp) const { return camp == CampType::E_BLUE ? monsterRoles : heroRoles; }
    bool ShowsMonsterBars() const { return monsterBars; }  // in this frame
    bool AreBarsCrowded() const { return barsCrowded; }
    Ref<Monster> GetBoss() const;
    Ref<Monster> Getmonster(int uid) const;
    static bool ContainRole(RoleSpan roles, const RoleBase* role);

    // Fighters (RoleBuilders.cpp). Every builder answers nothing when a row or model is missing.
    Ref<GopoolRes> BuildMainRole(std::uint32_t heroId, Vec3 position, Vec3 forward);
    static Ref<Pet> BuildPetRole(std::uint32_t petId, std::uint32_t modelId, Vec3 position, Vec3 forward);
    // Below the spawn's object, on the ground. The model's Monster is the role.
    static Ref<GopoolRes> BuildMonster(Monster2D& spawn, MonsterTypeEnum type, MonsterBornEnum born);
    // The same below any node, for a monster that no spawn looks after.
    static Ref<Monster> BuildMonster(std::uint32_t monsterId, Node& parent, MonsterTypeEnum type, MonsterBornEnum born,
                                     Ref<Monster2D> spawn = {});

    // Models without a role. The caller gives them back with ResMgr::UnloadCreate.
    static Ref<GopoolRes> BuildPet(std::uint32_t petId, Vec3 position, Node* parent);
    static Ref<GopoolRes> BuildPet(std::uint32_t petId, std::uint32_t modelId, Vec3 position, Node* parent);
    static Ref<GopoolRes> BuildWing(std::uint32_t wingId, Node* parent);
    static Ref<GopoolRes> BuildNpc(std::uint32_t modelId, Vec3 position, Node& parent);
    static Ref<GopoolRes> BuildResource(std::uint32_t modelId, Vec3 position, Node* parent);
    // For pages. `modelId` is the resource of a skin (ResHeroSkinData's model_id); the weapon is the one in use, or
    // that of an equipment row, 0 being the plain one.
    static Ref<GopoolRes> BuildRoleModelUI(std::uint32_t modelId, Node& parent);
    static Ref<GopoolRes> BuildRoleModelUI(std::uint32_t modelId, std::uint32_t weaponId, std::uint32_t wingId,
                                           Node& parent);
    static Ref<GopoolRes> BuildMonsterModelUI(std::uint32_t monsterId, Node& parent);
    static void BuildLayer(Node& node, int layer, bool withChildren) { node.SetLayer(layer, withChildren); }

    // Whom to hit (RoleQueries.cpp): the enemies of `camp` that can be picked and are not in `except`, in the order of
    // their list. Distances lie on the ground, and a role counts with the circle of his body.
    static Ref<RoleBase> GetNearestTarget(CampType camp, Vec3 position, float distance, RoleSpan except = {});
    static Ref<RoleBase> GetNearestTarget(RoleSpan roles, Vec3 position);  // of any list, the dead too, within 50
    // Where a strike jumps: the enemy farthest from one of `struck`, but nearer than `spacing`.
    static Ref<RoleBase> GetTargetOne(CampType camp, RoleSpan struck, float spacing);
    // These add to `targets`.
    static void GetCircleTargets(RoleList& targets, CampType camp, Vec3 center, float radius, RoleSpan except = {});
    static void GetAngleTarget(RoleList& targets, const RoleBase& caster, CampType camp, Vec3 apex, float radius,
                               float angle);
    static void GetRectTarget(RoleList& targets, const RoleBase& caster, Vec3 start, float across, float ahead);
    // The range's cap keeps the oldest enemies, not the nearest. `camp` is that of the skill's owner.
    static void GetskillTarget(RoleList& targets, CampType camp, const RangeData& range, Vec3 position, Vec3 direction,
                               RoleSpan except = {});
    // This empties `targets` first.
    static void GetRectangle(RoleList& targets, CampType camp, Vec3 start, Vec3 direction, float length, float width,
                             RoleSpan except = {});
    static RoleList GetCircleExcept(CampType camp, Vec3 center, float radius, RoleSpan except = {});
    static RoleList GetCircleExceptTarget(CampType camp, Vec3 center, float radius, Ref<RoleBase> except);

private:
    void Step(RoleList& roles);
    void Count(const RoleBase& monster);

    RoleList stepping;
    bool monsterBars = false, barsCrowded = false;
    int monsterBarNum = 0;
    int monsterLeftNum = 0, monsterLeftNumExceptFakeDead = 0, boxMonsterLeftNum = 0;
};
