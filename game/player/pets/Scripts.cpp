// What scripts see of the pets. They hold records, so what takes a reference or answers a plain value is adapted.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/tables/Pets.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/pets/DescribePetRules.h"

DESCRIBED(PetGrowth);
DESCRIBED(PetGroups);
DESCRIBED(PetRules);

namespace {
using Pet = Rec<SGPetOneCS>;
using Species = Rec<ResPetData>;
using Ids = List<std::uint32_t>;

// A uid that finds no pet answers false, as does a pet on another place. `pos` is the code that
// the pet stores, 10, 9 or 8, not the index from 0 to 2.
bool StandsOn(CNetSys& net, int pos, std::int64_t uid) {
    const Pet pet = net.GetPetByUniqueID(uid);
    return pet && pet->pos == pos;
}

// The place is a template argument because the lambdas must capture nothing: only then does the
// unary plus turn them into plain function pointers. With an ordinary parameter they would need a
// capture and would not compile.
template <int pos>
void DescribePlace(Class<CNetSys>& c, const char* getPet, const char* getId, const char* holds) {
    c.function(
         getPet, +[] { return Net().GetPosPet(pos); })
        .function(
            getId, +[] { return Net().GetPetPosId(pos); })
        .function(
            holds, +[](std::int64_t uid) { return StandsOn(Net(), pos, uid); });
}

// The drawn talents come as a page, so that a refusal can be nil.
Rec<SGPetTalentPageCS> Refine(std::int64_t uid, Ids locked, Ids refreshed, int costNum) {
    // A list that was drawn but is empty still makes a page, so nil stands for the refusal alone.
    const std::optional<PetTalents> drawn = Net().PetRefining(uid, locked, refreshed, costNum);
    return drawn ? Rec<SGPetTalentPageCS>::Make(SGPetTalentPageCS{*drawn}) : nullptr;
}
}  // namespace

// The script name is the C++ name turned into text, so renaming a member here also renames it for
// scripts. An overloaded name needs a lambda instead, since its bare address does not tell which
// form is meant.
#define METHOD(name) method(#name, &CNetSys::name)
#define FUNCTION(name) function(#name, &name)

// Entries made with `method` are handed the CNetSys that they work on. Those made with `function`
// have no such receiver, so their lambdas fetch it through Net() at each call.
void CNetSys::DescribePets(Class<CNetSys>& c) {
    c.METHOD(FreshPetRecruitPoolOnly).METHOD(FreshPetRecruitPool).METHOD(RecruitPet);
    // Holding exactly `count` is enough: 5 held against 5 asked passes, 4 does not.
    c.method("MatFreshPetRecruitPoolOK",
             [](CNetSys& net, std::uint32_t item, int count) { return net.GetNum(item) >= count; });
    c.METHOD(GetRecruitPets).METHOD(GetRecruitPetByIndex).METHOD(AddUnlockPetPool).METHOD(PetUnlock);
    c.METHOD(GetUnlockPetids).METHOD(PetNotTopRefreshNum).METHOD(GetMustPetId).METHOD(MustPet);
    c.FUNCTION(GetNewPetOneCS).FUNCTION(GetTopPetOneCS).FUNCTION(GetNewFreshPetOneCS).FUNCTION(GetTopQualityPetOneCS);
    c.FUNCTION(GenerateIntId).METHOD(GMWINResetPetPool).function("PetIDValid", &PetRules::PetExist);
    // Nothing counts the record's own free refreshes; GetPetFreeLastNum has the real ones.
    c.function(
        "GetAdRefreshNum", +[] { return Net().rolePlayerCS->pet->recruit_freefreshnum_today; });
    // Reads the same field as GetAdRefreshNum: 0, 1 and 2 pass, 3 does not.
    c.function(
        "AdFreshPetRecruitPoolOK", +[] { return Net().rolePlayerCS->pet->recruit_freefreshnum_today < 3; });
    c.function(
        "Privilege", +[] { return 0; });

    c.METHOD(PetLevelup).METHOD(PetResetLv).METHOD(PetStarup).METHOD(GetStarupMaterialPet).METHOD(PetExile);
    c.METHOD(PetStarupAsMaterialInvalid);
    // This entry and the next two need a pet, not nil: the record is dereferenced to make the
    // reference that the C++ side takes.
    c.function(
        "PetStarupChoices", +[](Pet pet) { return PetStarupChoices(*pet); });
    c.function(
        "GetPetUnMaxTalentIndex", +[](Pet pet) { return GetPetUnMaxTalentIndex(*pet); });
    c.function(
        "FullTalentFullLevel", +[](Pet pet) { return FullTalentFullLevel(*pet); });

    c.METHOD(AddPetTalentPage).METHOD(ChangePetTalentPage).METHOD(RefiningResultKeep).METHOD(PetAwaken);
    c.METHOD(ChangeSkin).function("PetRefining", &Refine);
    // The ids of the held talents become the list to avoid, so the draw repeats neither them nor
    // their groups.
    c.function(
        "GetNewPetTalent",
        +[](PetTalents held, Species row) { return PetRules::GetOneTalent(PetRules::IdsOf(held), *row); });
    c.function(
        "GetPetTalentLevel", +[](Pet pet, std::uint32_t talent) { return GetPetTalentLevel(*pet, talent); });

    c.METHOD(GetPets).METHOD(GetPetByUniqueID).METHOD(GetTopPetByPetid).METHOD(GetPosPet).METHOD(GetPetPosId);
    // Takes the place as an argument, while the DescribePlace calls below fix it in the script
    // name.
    c.method("IsPosPet", &StandsOn)
        .METHOD(GetDeployPet)
        .METHOD(GetDeployId)
        .METHOD(GetPetDeployIndex)
        .FUNCTION(PetFighting);
    c.METHOD(GetFightPetQueue).METHOD(GetPetMainSkillData).METHOD(PetFightComeIn).METHOD(SetPetDeployValue);
    DescribePlace<PetRules::mainINT>(c, "GetPetMain", "GetPetMainId", "IsMainPet");
    DescribePlace<PetRules::assist1INT>(c, "GetPetAssist1", "GetPetAssist1Id", "IsAssist1Pet");
    DescribePlace<PetRules::assist2INT>(c, "GetPetAssist2", "GetPetAssist2Id", "IsAssist2Pet");
    c.function(
        "PetSplit", +[] { return Rec<PetGroups>::Make(Net().PetSplit()); });
    // PetAdd goes by two script names, so a change to it reaches the callers of both.
    c.METHOD(PetAdd).method("GetPet4MainRoleAdd", &CNetSys::PetAdd).METHOD(GetPetInHerit).METHOD(GetMainPetInHerit);
    c.METHOD(GetPetConnRewards).METHOD(PetConnRewardGetted);
    c.function(
        "PetConnComplete", +[](Rec<ResPetConnData> row) { return Net().PetConnComplete(*row); });

    c.METHOD(PetLvupRed).METHOD(PetStarupRed).METHOD(PetRefiningRed).METHOD(PetAwakenRed).METHOD(PetLstred);
    c.METHOD(PetRecruitRed)
        .METHOD(PetrelationRed)
        .function(
            "PetSkinRed", +[] { return false; });
    // One script name serves both forms: uid 0 asks without naming a pet, any other uid asks about
    // that pet.
    c.function(
        "PetRed", +[](std::int64_t uid) { return uid != 0 ? Net().PetRed(uid) : Net().PetRed(); });
}

void PetRules::Describe(Class<PetRules>& c) { DescribePetRules(c); }

void PetGrowth::Describe(Class<PetGrowth>& c) {
    c.field("before", &PetGrowth::before).field("after", &PetGrowth::after).field("skillIndex", &PetGrowth::skillIndex);
    c.field("returns", &PetGrowth::returns);
}

void PetGroups::Describe(Class<PetGroups>& c) {
    c.field("comeinto_fight", &PetGroups::comeinto_fight).field("comeout_nofight", &PetGroups::comeout_nofight);
    c.field("comeinto_other", &PetGroups::comeinto_other).field("comeout_other", &PetGroups::comeout_other);
}
