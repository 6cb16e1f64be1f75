// What scripts see of the pet page.
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "game/player/pets/DescribePetRules.h"

// Puts a set of PetSys functions within reach of scripts under fixed names, with thin wrappers
// where a script passes a record handle and the function wants a reference.
DESCRIBED(PetSys);

bool PetSys::PetSameType(std::int64_t uid, const SGPetOneCS& pet) {
    const Rec<SGPetOneCS> other = Net().GetPetByUniqueID(uid);
    return other && other->pet_id == pet.pet_id;
}

// Holes, a bar, then talents as id:level, with a comma after each entry: hole levels 1 and 2 and
// talent 7 at level 3 give "1,2,|7:3,".
std::string PetSys::GetStr(const SGPetOneCS& pet) {
    std::string text;
    for (const int level : pet.holeLevels) text += Format("{0},", level);
    text += "|";
    for (const Rec<SGPetTalentOneCS>& talent : pet.Get_Talents()) text += Format("{0}:{1},", talent->id, talent->level);
    return text;
}

void PetSys::Describe(Class<PetSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("Red", &Red).function("LstRed", &LstRed);
    c.function("RecruitRed", &RecruitRed).function("RelateRed", &RelateRed);
    c.function("PetData", &GetResPet);
    using Pet = Rec<SGPetOneCS>;
    // The plus sign turns a lambda without captures into a plain function pointer.
    c.function(
        "GetTopQuality", +[] { return int(Top_Quality); });
    // The first argument is accepted but not used.
    c.function(
        "GetTwoTalent", +[](int, Rec<ResPetData> row) { return GetTwoTalent(*row); });
    c.function(
        "PetSameType", +[](std::int64_t uid, Pet pet) { return PetSameType(uid, *pet); });
    c.function(
        "GetStr", +[](Pet pet) { return GetStr(*pet); });
    c.function(
        "HighValuePet", +[](Pet pet) { return HighValuePet(*pet); });
    c.function(
        "PetsUnlockall", +[](List<std::uint32_t> kinds) {
            // An empty list gives true, as all_of does.
            return std::ranges::all_of(kinds, [](std::uint32_t kind) { return Net().PetUnlock(kind); });
        });
    DescribePetRules(c);
}
