#pragma once
// What holds for pets whoever owns them: limits, the rows of their tables, draws, costs and returns. The authority
// applies them to the player's pets (CNetSys, "Pets"), and the pages show the same numbers.
#include <cstdint>
#include <span>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

template <class T>
class Class;
struct ResPetAwakenData;
struct ResPetConnData;
struct ResPetData;
struct ResPetPropertyData;
struct ResPetSkinData;
struct ResGroupData;
struct SGPetOneCS;
struct SGPetTalentOneCS;
struct SGSkillDataOneCS;

using PetList = List<Rec<SGPetOneCS>>;
using PetTalents = List<Rec<SGPetTalentOneCS>>;

// What a level-up or a star-up did, for the page that shows it.
struct PetGrowth {
    Rec<SGPetOneCS> before, after;  // copies
    int skillIndex = -1;            // of the skill that a level-up raised; -1 for none
    List<SGReward> returns;         // what a star-up gave back; it is in the bag already
    static void Describe(Class<PetGrowth>& c);
};

// The owned pets by what they count for. Those that "come into" lend the hero their bonus.
struct PetGroups {
    PetList comeinto_fight;   // deployed
    PetList comeout_nofight;  // others of a deployed species
    PetList comeinto_other;   // the best of every other species
    PetList comeout_other;    // the rest
    static void Describe(Class<PetGroups>& c);
};

class PetRules {
public:
    static void Describe(Class<PetRules>& c);

    static constexpr std::uint32_t PetAssist1UnlockLevel = 50, PetAssist2UnlockLevel = 100;  // of the player
    static constexpr int mainINT = 10, assist1INT = 9, assist2INT = 8;                       // SGPetOneCS::pos
    static constexpr int places = 3;    // index 0 is the main pet's, 1 and 2 are the assists'
    static constexpr int noPlace = -1;  // the index of a pet that rests
    static constexpr int LevelMax = 40, TalentLevelMax = 10, TalentPageMax = 3, awaken_level_max = 10;
    static constexpr int HighQuality = 3;  // from here on a pet can awaken, and has more stars and talents
    static constexpr int Top_Quality = 4, PetQualityMax = 4, PetTalent_QualityMax = 5;
    static constexpr int PetStarMax = 5;                            // in one stack; refining and awakening need one
    static constexpr int FirstTalents = 2;                          // of a new pet
    static constexpr int TalentNumLimit1 = 4, TalentNumLimit2 = 8;  // by stars alone, and with all awakenings
    static constexpr int TopQuality_NumLimit = 20;                  // refreshes in a row without a top pet, at most
    static constexpr int highValuePet_Level = 10;                   // a material above it is worth a warning
    static constexpr int CommonWeight = 40;                         // of every ordinary talent in a draw

    struct Weight {
        int key, weight;
    };
    static constexpr Weight petqualityweightMap[] = {{1, 60}, {2, 30}, {3, 8}, {4, 2}};
    static constexpr Weight weightTalentQuality[] = {{1, 60}, {2, 20}, {3, 10}, {4, 8}, {5, 2}};

    // Rows, in the order of their tables. An id without one gives an empty answer.
    static const List<Rec<ResPetData>>& resPets();
    static const List<Rec<ResPetConnData>>& resPetConns();
    static const List<Rec<ResPetAwakenData>>& resPetAwakens();
    static const List<Rec<ResPetSkinData>>& resPetSkins();
    static Rec<ResPetData> GetResPet(std::uint32_t petid);
    static bool PetExist(std::uint32_t petid);
    static List<Rec<ResPetData>> GetAllTopPets();
    static Rec<ResPetConnData> GetConnByUid(std::uint32_t connid);
    static Rec<ResPetSkinData> GetSkin(std::uint32_t petid);
    static std::uint32_t GetModelId(const SGPetOneCS& pet);  // the game resource of the skin that it wears
    static List<std::uint32_t> GetPetSkills(std::uint32_t petid);
    static List<Rec<SGSkillDataOneCS>> GetPetBaseSkill(std::uint32_t petid);

    static List<Rec<ResPetPropertyData>> basePropertrices();    // what pets lend the hero
    static List<Rec<ResPetPropertyData>> petPropertrices();     // talents that any pet can draw
    static List<Rec<ResPetPropertyData>> spcPropertrices();     // talents of the pets that list them
    static List<Rec<ResPetPropertyData>> showupPropertrices();  // both kinds of talents
    static Rec<ResPetPropertyData> Property(std::uint32_t id);
    static Rec<ResPetPropertyData> Talent(std::uint32_t id);  // of either kind
    static Rec<ResPetPropertyData> SpcProperty(std::uint32_t id);

    // Draws. A quality without pets gives way to the nearest that has some.
    static int GetRandomInt(std::span<const Weight> weights);  // a key; 1 when nothing has weight
    static Rec<ResPetData> GetRandomPet();
    static Rec<ResPetData> GetTopQualityPet(std::uint32_t petid);  // that one; any top pet when it names none
    static int GetRandomTalentQuality();
    // Never one of `ignorelst` or of their groups. When the talents run out: 0, an empty talent, a shorter list.
    static std::uint32_t GetRandomTalentOneWithWeight(const List<std::uint32_t>& ignorelst, const ResPetData& pet);
    static Rec<SGPetTalentOneCS> GetOneTalent(const List<std::uint32_t>& ignorelst, const ResPetData& pet);
    static PetTalents GetNewPageTalent(int num, const ResPetData& pet);
    static PetTalents GetTwoTalent(const ResPetData& pet);
    static PetTalents GetMoreTalents(int num, List<std::uint32_t> held, const ResPetData& pet);

    // Costs.
    static int LvupCostNum(int quality, int currentLevel);  // level-up stones
    static int ResetCost(int quality);                      // diamonds
    static int AddTalentPageCost(int pageNumber);           // diamonds for the second, the third page
    static int RefiningMatNum(int locked);                  // refining stones
    static int GetAwakenlvupNum(int tolevel);               // awakening stones
    static int AwakenMatNum(int awakenlevel);               // the same, for the level after this one
    static int RefreshCost();                               // recruit stones for new offers
    static List<SGReward> GetLevelupCost(const SGPetOneCS& pet);
    static List<SGReward> GetAwakenCost(const SGPetOneCS& pet);

    // Steps of growth that several operations share.
    static int StarLimit(int quality);
    static int StarGain(const SGPetOneCS& pet, const SGPetOneCS& material);  // when it is fed with that one
    static Rec<ResPetAwakenData> GetNextAwakening(const SGPetOneCS& pet);    // none after the last
    static void AwakenSkill(SGPetOneCS& pet, const ResPetAwakenData& row);
    static bool OpenTalent(SGPetOneCS& pet);  // one more on every page; false, and no change, when they have run out
    // Every star opens or raises a talent. Those that find none wait for the talent of the next awakening; false then.
    static bool SpendStars(SGPetOneCS& pet);
    static List<std::uint32_t> IdsOf(const PetTalents& talents);

    // The standing groups of its talents, each with its value: those for itself (E_Self) or for the hero (E_Friend).
    using TalentGroups = List<std::pair<Rec<ResGroupData>, float>>;
    static TalentGroups GetTalentGroups(const SGPetOneCS& pet, SkillTargetTypeEnum receiver);

    // What comes back of a pet that is given up (`returnall`) or fed to another.
    static int PetReturnRecruitStone(const SGPetOneCS& pet, bool returnall);
    static int PetReturnLvupStone(const SGPetOneCS& pet, bool returnall);
    static int ExileReturnNum(const SGPetOneCS& pet);  // level-up stones
    static int GetAwakenReturnNum(int currentlevel);
    static int GetTalentPageReturnDiamond(int allPageNum);
    static List<SGReward> GetReturns(const SGPetOneCS& pet, bool returnall);  // all four, without those of 0
    static int ResetReturnNum(const SGPetOneCS& pet);                         // level-up stones of a level reset
};
