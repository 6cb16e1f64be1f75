// The pets' and the videos' rows of RandomOperationsTest.
#include <gtest/gtest.h>

#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Pets.h"
#include "game/player/ads/AdController.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/pets/PetTexts.h"
#include "tests/game/player/RandomOperations.h"
#include "tests/game/support/FakeAbovePlayer.h"

namespace {
using enum RandomOperation::Trait;
using Ids = List<std::uint32_t>;
// With just two kinds added by id, repeated draws ask for the same species again, and CheckPets
// has doubles to look at.
constexpr std::uint32_t redtail = 800004, stoneOwl = 800007;

// Picks an owned pet nine times in ten. Otherwise, and also while there are no pets, it gives a
// small number that need not belong to a pet, so the operations meet such ids too.
std::int64_t AnyPet() {
    const PetList& pets = Net().GetPets();
    return pets.empty() || OneIn(10) ? Random::Range(0, 2) : PickAny(pets)->id;
}

// Both fields are unique ids of pets: the one to raise and the one to be used up for it.
struct Meal {
    std::int64_t pet, material;
};
// Mostly one that is allowed.
Meal AnyMeal() {
    const std::int64_t pet = AnyPet();
    // The materials are asked for the very pet that was drawn. With none to offer, or one time in
    // five, a second AnyPet takes their place, which can even be the same pet again.
    const PetList materials = Net().GetStarupMaterialPet(pet);
    return {pet, materials.empty() || OneIn(5) ? AnyPet() : PickAny(materials)->id};
}

// The ids in both lists are those of talents. AnyRefining puts a talent in one list or the other,
// not in both.
struct Refining {
    std::int64_t pet;
    Ids locked, refreshed;
};
Refining AnyRefining() {
    Refining refining{AnyPet(), {}, {}};
    const Rec<SGPetOneCS> pet = Net().GetPetByUniqueID(refining.pet);
    // Without a record for the id both lists stay empty. A talent is left out of both about one
    // time in twenty, so some requests do not cover all that the pet has.
    for (std::uint32_t id : pet ? PetRules::IdsOf(pet->Get_Talents()) : Ids())
        if (!OneIn(20)) (AnyBool() ? refining.locked : refining.refreshed).Add(id);
    return refining;
}

// PetRefining hands back a draw or nothing. A draw is written to the pet by the second call, which
// needs the same refreshed ids as the first.
bool RefineAndKeep(CNetSys& net, const Refining& asked, int cost) {
    const std::optional<PetTalents> drawn = net.PetRefining(asked.pet, asked.locked, asked.refreshed, cost);
    if (drawn) net.RefiningResultKeep(asked.pet, asked.refreshed, *drawn);
    return drawn.has_value();
}

void BuyPage(CNetSys& net, std::int64_t pet) {
    // Cleared first, so that a question left by an earlier operation is not answered here. If
    // AddPetTalentPage asks one, calling it stands for the player's yes.
    FakePlayerPages().sure = {};
    net.AddPetTalentPage(pet);
    if (FakePlayerPages().sure) FakePlayerPages().sure();
}

// The rules that hold for one pet after any operation; CheckPets adds those between pets.
void CheckPet(const SGPetOneCS& pet) {
    EXPECT_LE(pet.level, PetRules::LevelMax);
    EXPECT_LE(pet.star, PetRules::StarLimit(pet.quality));
    EXPECT_LE(pet.holeLevels.Count(), pet.talentNum);
    EXPECT_TRUE(pet.page_index >= 0 && pet.page_index < pet.pages.Count());
    EXPECT_TRUE(pet.skin_index >= 0 && pet.skin_index < pet.skin_unlock_topnum);
    // All pages share the pet's hole levels and differ in their talents. With hole levels 3 and 1,
    // the talents of each page must have the levels 3 and 1 as well.
    for (const Rec<SGPetTalentPageCS>& page : pet.pages) {
        List<int> levels;
        std::set<std::uint32_t> ids;
        for (const Rec<SGPetTalentOneCS>& talent : page->talents) {
            levels.Add(talent->level);
            // Fails for an id without a row in the talent table and for the second use of an id on
            // one page. The same talent on two pages is fine, since the set is new for each page.
            EXPECT_TRUE(PetRules::Talent(talent->id) && ids.insert(talent->id).second) << talent->id;
        }
        EXPECT_EQ(levels, pet.holeLevels);
    }
}

void CheckPets(const CNetSys& net) {
    std::set<std::int64_t> ids;
    std::set<std::uint32_t> places, fighting;
    for (const Rec<SGPetOneCS>& pet : net.GetPets()) {
        CheckPet(*pet);
        EXPECT_TRUE(ids.insert(pet->id).second) << "a pet is doubled";
        // Place 0 means not deployed. Any number of pets may have it, so they are left out of the
        // two checks below.
        if (pet->pos == 0) continue;
        EXPECT_TRUE(places.insert(pet->pos).second) << "two pets share a place";
        EXPECT_TRUE(fighting.insert(pet->pet_id).second) << "a species fights twice";
    }
}

// The makers of arguments follow the call in the order of its parameters. Those for numbers begin
// at -1, so that values below the valid ones are tried as well. CheckPets, given last, is what
// must hold for the pets.
const RandomFamily pets(
    {
        Op("AddPetByID of a few kinds", &CNetSys::AddPetByID, OneOf<std::uint32_t>({redtail, stoneOwl})),
        Op(
            "Grant pet stones", [](CNetSys& net, std::uint32_t stone) { net.AddItemOne(stone, 400); },
            OneOf<std::uint32_t>({AppHelper::PetStone, AppHelper::PetLvupStone, AppHelper::PetRefiningStone,
                                  AppHelper::PetAwakenStone})),
        Op("FreshPetRecruitPool", &CNetSys::FreshPetRecruitPool, AnyBool, Always(AppHelper::PetStone), Between(-1, 30)),
        Op("RecruitPet", &CNetSys::RecruitPet, Between(-1, 3)),
        Op(
            "MustPet", [](CNetSys& net, std::uint32_t petid) { net.MustPet(petid); }, AnyId<ResPetData>),
        Op("AddUnlockPetPool", &CNetSys::AddUnlockPetPool, AnyId<ResPetData>),
        Op(
            "PetLevelup", [](CNetSys& net, std::int64_t pet) { return bool(net.PetLevelup(pet)); }, AnyPet)
            .Often(2),
        Op("PetResetLv", &CNetSys::PetResetLv, AnyPet),
        Op(
            "PetStarup", [](CNetSys& net, Meal meal) { return bool(net.PetStarup(meal.pet, meal.material)); }, AnyMeal)
            .Often(2),
        Op(
            "PetExile", [](CNetSys& net, std::int64_t pet) { net.PetExile(pet); }, AnyPet),
        Op("AddPetTalentPage", BuyPage, AnyPet),
        Op("ChangePetTalentPage", &CNetSys::ChangePetTalentPage, AnyPet, Between(-1, 3)),
        Op("PetRefining", RefineAndKeep, AnyRefining, Between(-1, 20)),
        Op("PetAwaken", &CNetSys::PetAwaken, AnyPet),
        Op("ChangeSkin", &CNetSys::ChangeSkin, AnyPet, Between(-1, 2)),
        Op("PetFightComeIn", &CNetSys::PetFightComeIn, Between(-1, 3), AnyPet),
        Op("GetPetConnRewards", &CNetSys::GetPetConnRewards, Between(-1, 6)),
    },
    {PetText::noMaterial, PetText::noRefiningStones, PetText::noAwakenStones, PetText::noDiamonds, PetText::fullyAwake,
     PetText::highestLevel, PetText::speciesDeployed, PetText::materialDeployed, PetText::connectionIncomplete,
     PetText::connectionTaken},
    CheckPets);

// These rows leave the CNetSys they are given alone and work on AdController and AdInfo instead.
const RandomFamily videos({
    Op("NewDayCome", [](CNetSys&) { AdController::Instance()->NewDayCome(); }),
    Op("AdVideoBarClick", [](CNetSys&) { AdController::Instance()->AdVideoBarClick(); }),
    Op(
        "UseAdBuff",
        [](CNetSys&, AdBuffTypeEnum kind, std::uint32_t id) {
            // The kind and the row are drawn apart from each other, so any pairing of them can
            // come up.
            AdInfo::UseAdBuff(kind, GetRecordById<ResAdBuffData>(id));
        },
        Between<AdBuffTypeEnum>(1, 2), AnyId<ResAdBuffData>),
    Op(
        "ClearBuffTime", [](CNetSys&, AdBuffTypeEnum kind) { AdInfo(kind).ClearBuffTime(); },
        Between<AdBuffTypeEnum>(0, 2)),
});
}  // namespace
