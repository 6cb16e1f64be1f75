// Skins, weapons, companions, and the figures that pages show.
#include "engine/draw/Animator.h"
#include "engine/draw/ModelView.h"
#include "engine/world/NavAgent.h"
#include "game/core/framework/CUility.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/looks/ClothCombine.h"
#include "game/fight/roles/looks/RoleModel.h"
#include "game/fight/roles/looks/spare/ModelInfo.h"
#include "tests/game/support/FightTest.h"
#include "twins/account.h"

// Drives the hero, his pet, his follower and his wings through the game's own calls, then looks at
// the nodes that come of it: their parents, names, active state, meshes and pictures. The usual
// path is to change the player's records through Net(), let a notice reach the fight, and read the
// hero's parts again. A notice sent with Announce() is expected to act at once, while changes made
// through calls such as ChangeSkin() are looked at after a Pump(). The later tests build figures
// and previews apart from the hero and check that these get a weapon and cloths of their own.
class RoleLooks : public FightTest {
protected:
    static constexpr std::uint32_t woodFox = 800001, greyOwl = 800002, coatedPet = 800007, bowModel = 92036;
    static Rec<ResEquipData> Bow() {
        // The iterator is dereferenced directly, so the equipment table must hold a row whose
        // cloth_id is bowModel. If several do, the first one is taken.
        return *std::ranges::find(GetAllRecord<ResEquipData>(), bowModel, [](auto& row) { return row->cloth_id; });
    }
    static void Announce(Pb::CNetMsgID notice) { NotifyNet::Event::Fire(notice); }
};

TEST_F(RoleLooks, ANewSkinTakesOverTheWeaponAndTheClipButNotWhatTheCameraFollows) {
    // These nodes are fetched before the change because modelRes leads to the new skin afterwards.
    const Ref<Node> oldSkin = hero->m_roleModel->modelRes->obj(), followed = hero->GetPos(E_RolePos::E_Model);
    const Ref<Node> weapon = hero->m_roleCloth->GetWeaponByWeaponType().res->obj();
    // He has to be walking when the skin changes, or the "run" state expected below would prove
    // nothing about the clip being handed over.
    hero->OnSetDestination(Ground({0, 6}), 0.1f);
    hero->m_roleModel->ChangeModel(hero->tableData->skin_lst[1]);

    const Node& skin = *hero->m_roleModel->modelRes->obj();
    // The old skin is switched off but still exists, which is why its Ref can still be asked.
    EXPECT_FALSE(oldSkin->IsActive());
    EXPECT_TRUE(weapon->IsActive() && weapon->IsBelow(skin));
    EXPECT_EQ(skin.GetBelow<Animator>()->GetState(), "run");
    // The addresses are compared: the node that is followed has to be the very same one before and
    // after, not an equal one under the new skin.
    EXPECT_TRUE(followed->IsActive() && followed == &hero->GetPos(E_RolePos::E_Model));

    hero->m_roleModel->ChangeModel(12345);
    EXPECT_TRUE(skin.IsActive()) << "a skin that is in no table leaves him as he is";
}

TEST_F(RoleLooks, ABowIsHeldInItsHandAndShotsLeaveFromIt) {
    const auto piece = Rec<SGItemOneCS>::Make();
    piece->id = Bow()->id;
    // The slot record is filled by hand, so OnUpdateWeapon() is also called by hand to make the
    // hero look at it.
    Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))->one = piece;
    int changes = 0;
    hero->roleWeaponDispatcher.Add([&] { ++changes; });
    hero->OnUpdateWeapon();
    // The second call finds the same weapon in the slot and must not dispatch again, hence one
    // change for two calls.
    hero->OnUpdateWeapon();
    EXPECT_EQ(changes, 1);
    Node& bow = *hero->m_roleCloth->GetWeaponByWeaponType().res->obj();
    EXPECT_EQ(bow.GetParent()->GetName(), "weaponL");
    // The firing point comes from the weapon itself. Points that nothing supplies fall back:
    // E_Fire2 to the body, E_Follow to the role's own node.
    EXPECT_TRUE(hero->GetPos(E_RolePos::E_Fire).IsBelow(bow));
    EXPECT_EQ(&hero->GetPos(E_RolePos::E_Fire2), &hero->GetPos(E_RolePos::E_Body));
    EXPECT_EQ(&hero->GetPos(E_RolePos::E_Follow), &hero->GetNode());
}

TEST_F(RoleLooks, ThePetOnTheMapIsTheDeployedOne) {
    const Ref<RoleBase> fox = AddPet(woodFox);
    EXPECT_FALSE(fox->GetNode().Get<NavAgent>()->IsActive());
    // A notice without a change of the deployed pet must leave the role standing. A rebuild would
    // destroy it and turn this Ref false.
    Announce(Pb::CNetMsgID::E_UpdatePet);
    EXPECT_TRUE(fox);
    const Ref<RoleBase> owl = AddPet(greyOwl);
    EXPECT_FALSE(fox);
    EXPECT_EQ(owl->m_resId, greyOwl);
    // With pos at 0 the pet no longer counts as deployed, so the next notice takes the owl off the
    // map without a successor.
    Net().GetPetMain()->pos = 0;
    Announce(Pb::CNetMsgID::E_Pet);
    EXPECT_FALSE(owl);
}

TEST_F(RoleLooks, ThePetOnTheMapWearsItsSkinAndStaysTheSameUntilThatChanges) {
    const Ref<RoleBase> before = AddPet(coatedPet);
    const Rec<SGPetOneCS> pet = Net().GetPetMain();
    // The name is copied into a string because the role is expected to be gone by the time the
    // names are compared.
    const std::string plain = before->GetNode().GetName();
    pet->skin_unlock_topnum = 2;
    Net().ChangeSkin(pet->id, 0);
    Pump();
    // Choosing skin 0, which it wears already, must not rebuild the pet: the same role is still
    // there after the Pump().
    EXPECT_EQ(hero->m_rolePet->petRole, before);
    Net().ChangeSkin(pet->id, 1);
    Pump();
    ASSERT_TRUE(hero->m_rolePet->petRole);
    EXPECT_NE(hero->m_rolePet->petRole, before);
    EXPECT_NE(hero->m_rolePet->petRole->GetNode().GetName(), plain);
    // Refs to destroyed roles count as false, so this counts the living: the hero and one pet. A
    // third would mean that the old pet was left behind.
    EXPECT_EQ(std::ranges::count_if(Roles().heroRoles, [](const Ref<RoleBase>& role) { return bool(role); }), 2);
}

TEST_F(RoleLooks, AFollowerComesAlongToTheNextMap) {
    // The follower is chosen before the map starts, so the new map has to bring it in from the
    // record.
    Net().ChangeFollow(woodFox);
    StartOn(112001);
    EXPECT_TRUE(hero->m_roleFollow->mRes);
    Net().ChangeLeave(woodFox);
    Pump();
    EXPECT_FALSE(hero->m_roleFollow->mRes);
}

TEST_F(RoleLooks, FollowerAndWingsGoWithHimAndEverythingGoesBackToItsPool) {
    constexpr std::uint32_t featherWings = 94501;
    GetRecordById<ResPetData>(greyOwl)->res_id = featherWings;  // no row is a wing yet
    // This record is written directly and therefore needs its notice fired by hand, whereas
    // ChangeWing() below is followed by a Pump().
    Net().accountCS->follower = woodFox;
    Announce(Pb::CNetMsgID::E_UpdateFollow);
    Net().ChangeWing(greyOwl);
    Pump();
    // Skin and weapon change while follower and wings are already out, so both have to come
    // through the change of model beneath them.
    hero->m_roleModel->ChangeModel(hero->tableData->skin_lst[1]);
    hero->m_roleCloth->ChangeEquip(1, int(Bow()->id));
    hero->OnSetDestination(Ground({0, -10}), 0.1f);
    EXPECT_EQ(hero->m_roleModel->modelRes->obj()->GetBelow<Animator>()->GetState(), "run") << "and not the wings";
    EXPECT_EQ(hero->m_roleWing->mRes->obj()->GetName(), "feather");
    // The walk has to be over and the follower caught up before the distances are measured.
    RunSeconds(6);
    const Vec3 follower = hero->m_roleFollow->mRes->obj()->GetPosition();
    EXPECT_LE(CUility::GetVectorLengthXZ(follower, hero->m_roleFollow->GetFollowPos()), 2);
    EXPECT_LT(
        glm::distance(hero->m_roleWing->mRes->obj()->GetPosition(), hero->GetPos(E_RolePos::E_Wing).GetPosition()),
        0.05);

    Roles().CleanMgr();
    // After the clean-up, this search beneath the pool's node must come back empty.
    EXPECT_FALSE(GopoolMgr::Instance().GetNode().GetBelow<ModelView>(false));
}

TEST_F(RoleLooks, AFigureForAPageHoldsItsWeaponAndStaysWhereItIsPut) {
    Node& slot = *Node::Create("slot");
    // The slot hangs 4 above the ground, so a figure that walked or dropped to the ground would no
    // longer be at local zero.
    slot.SetPosition(Ground({0, 0}) + Vec3(0, 4, 0));
    const std::uint32_t skin = GetRecordById<ResHeroSkinData>(Net().GetCurrentRoleSkinID())->data.model_id;
    // Weapon 0 has to give the figure the sword in "weapon", and the bow's id has to put a bow in
    // "weaponL".
    for (const auto& [weapon, path] : {std::pair{0u, "weapon/sword"}, {Bow()->id, "weaponL/bow"}}) {
        const Ref<GopoolRes> figure = RoleManager::BuildRoleModelUI(skin, weapon, 0, slot);
        const std::vector<ModelView*> views = slot.GetAllBelow<ModelView>();
        // The two views are the body and then its weapon. The indexing below relies on both being
        // there.
        ASSERT_EQ(views.size(), 2);
        EXPECT_EQ(views[0]->GetNode().Find(path), &views[1]->GetNode());
        EXPECT_EQ(views[1]->GetNode().GetLayer(), AppHelper::Layer_UI());
        // Without this the first figure would still hang in the slot, and the second round would
        // find more than two views.
        ResMgr::UnloadCreate(figure);
    }
    const Ref<GopoolRes> monster = RoleManager::BuildMonsterModelUI(millstone, slot);
    RunSeconds(1);
    EXPECT_EQ(monster->obj()->GetLocalPosition(), Vec3(0));
    // No monster has the id 1, so the result is empty and the id appears in the reported error.
    EXPECT_FALSE(RoleManager::BuildMonsterModelUI(1, slot));
    EXPECT_TRUE(TookError("monsterData == null 1"));
}

TEST_F(RoleLooks, APreviewWearsTheHerosPartsAsOneMeshAndHisPiecesInItsOwnHands) {
    Node& stand = *Node::Create("preview");
    ResMgr::CreateGo(91001, false, &stand)->Add<ClothCombine>();
    ModelView& view = *stand.GetBelow<ModelView>();
    const int bare = view.GetModel()->GetIndexCount();
    // The same part is given twice, so the combined mesh must have exactly twice its indices: a
    // part of 300 would make 600.
    hero->combineCloths = {91001, 91001};
    hero->equipCloths = {0, int(Bow()->id)};
    stand.Add<ModelInfo>()->Open({});
    EXPECT_EQ(view.GetModel()->GetIndexCount(), 2 * bare);
    // The search starts at the stand, so a bow in the hero's own hand would not satisfy it.
    EXPECT_TRUE(stand.FindDeep("weaponL")->Find("bow"));
}

TEST_F(RoleLooks, PaintedPartsShareOnePictureAndComeOffAgain) {
    constexpr int shirt = 91002, hood = 91011;
    for (const auto& [part, side] : {std::pair(shirt, 256), {hood, 128}}) {
        const Ref<GopoolRes> cloth = ResMgr::CreateGoRes(std::uint32_t(part));
        cloth->obj()->GetBelow<ModelView>()->OwnMaterial().SetPicture(
            "_MainTex",
            Texture::FromPicture({side, side, std::vector<std::uint8_t>(std::size_t(side * side) * 4, 255)}, {}));
        // The painted cloth is handed back so that BuildCloths() below is served it with its
        // picture on.
        ResMgr::UnloadCreate(cloth);
    }
    Node& skin = *hero->m_roleModel->modelRes->obj();
    skin.Add<ClothCombine>();
    ModelView& view = *skin.GetBelow<ModelView>();
    const auto bare = view.GetModel();
    RoleCloth clothes(*hero);
    clothes.BuildCloths({shirt, hood});
    const auto dressed = view.GetModel();
    EXPECT_NE(dressed, bare);
    // Pictures 256 and 128 wide need 384 side by side, more than the larger one offers, and the
    // shared picture comes out 512 wide.
    EXPECT_EQ(view.GetMaterial()->GetPicture("_MainTex")->GetWidth(), 512);
    // The hood is part of what he has on, so the call changes nothing and the shirt stays on as
    // well.
    clothes.BuildCloths({hood});
    EXPECT_EQ(view.GetModel(), dressed) << "he wears it already";
    clothes.Clean();
    EXPECT_EQ(view.GetModel(), bare);
    EXPECT_FALSE(view.GetMaterial()->GetPicture("_MainTex"));
}

TEST_F(RoleLooks, ElitesAndBossesOfEveryMapLookUnlikeItsOrdinaryMonsters) {
    const auto lookOf = [](std::uint32_t id) {
        const Rec<ResMonsterData> row = GetRecordById<ResMonsterData>(id);
        // Model and scale together make the look, so the same model at another scale already
        // counts as different.
        return std::pair(row->res_id, row->scale);
    };
    for (const Rec<ResMapData>& map : GetAllRecord<ResMapData>()) {
        List<std::uint32_t> ranked = map->elite_list;
        // A boss_id of 0 means that the map has no boss.
        if (map->boss_id) ranked.Add(map->boss_id);
        for (std::uint32_t id : ranked)
            for (std::uint32_t ordinary : map->monster_list) ASSERT_NE(lookOf(id), lookOf(ordinary)) << map->data.id;
    }
}
