#pragma once
// The pet page: the player's pets with their places, recruiting and the book, and over them the five tabs of one pet.
// Every change goes through the authority, whose notice E_Pet draws what is open again. The rules are PetRules.
#include <set>

#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/player/pets/PetRules.h"
#include "views/uipet/uipet.h"

class CNetSys;
class ConnPet2View;

class PetSys : public PageSys<PetSys, UIPetView>, public PetRules {
public:
    static void Describe(Class<PetSys>& c);
    static void OpenSys(bool openSource);  // true from the town, false from the hero's page; Back returns there

    static bool Red();  // any of the three tabs
    static bool LstRed();
    static bool RecruitRed();
    static bool RelateRed();

    static bool HighValuePet(const SGPetOneCS& one);  // worth a question before it is given for a star
    static std::string HighValuePetTxt(const SGPetOneCS& one);
    static bool BetterTalents(const PetTalents& before, const PetTalents& after, int index);
    static bool PetSameType(std::int64_t uid, const SGPetOneCS& pet);  // the player has `uid`, and it is of that kind
    static std::string GetStr(const SGPetOneCS& pet);  // for the log: the levels of its slots, then its talents

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    static constexpr ClickSound click = ClickSound::Close;  // of all the page's buttons
    static bool IsShown(Widget panel) { return panel->IsShown(); }
    void BindClose(Widget window, Widget button, Widget ground);
    void BindTabs();
    void Fresh();
    void ClosePopUps();

    // One pet's tabs.
    Rec<SGPetOneCS> runningpet() const;  // of the open detail
    void OpenPetDetailPanel(std::int64_t uid);
    void ClosePetDetailPanel();
    bool RefiningCheck() const;  // these two tell the player why not
    bool AwakenFuncCheck() const;

    // The list and the places (PetSysPlaces.cpp). `index` 0 is the main pet's place.
    void BindPlaces();
    void UpdateDefaultUI();
    void ShowPlace(PetPlaceView& place, int index);
    void ShowCards(GridLayoutHelper& cards, const PetList& pets);
    void PetClick(int index);
    void UpdateDeployPanel(std::int64_t chosen);

    // Tips and explanations (PetSysInfo.cpp).
    void BindInfo();
    void ShowSkills(Node& row, const Rec<SGPetOneCS>& pet, bool showLevels = true);  // a tap opens the skill's tip
    void UpdateSkillView(const SGSkillDataOneCS& skill);
    void UpdateTalentDetailPanel(const Rec<SGPetTalentOneCS>& talent);  // nothing without one
    void PetTalentInfoPanel();
    void ShowInEveryQuality(GridLayoutHelper& grid, const List<std::uint32_t>& talents);
    void PetRecruitRateInfoPanel();

    // Levels, talent pages, resetting and giving up (PetSysLevelUp.cpp).
    void BindLevelUp();
    void UpdateLvupPanel();
    void PetLvupTalents(const Rec<SGPetOneCS>& pet);
    void LevelupbtnClick();
    void ExilebtnClick();
    void ResetbtnClick();

    // Stars (PetSysStarUp.cpp).
    void BindStarUp();
    void UpdateStarupPanel(std::int64_t chosen);
    void StarupChoosePanelEnter();
    void StarupbtnClick();
    void Starup(std::int64_t origin, std::int64_t material);
    void UpdateStarupSuccessPanel(const PetGrowth& growth);
    void CloseStarupSuccessPanel();

    // Refining (PetSysRefining.cpp).
    void BindRefining();
    void UpdateRefiningPanel();  // without any lock
    void UpdateRefiningPanel_NoRelease();
    void RefiningItemClick(int slot);
    void RefiningbtnClick();
    void UpdateAfterRefiningUI(const PetTalents& before);
    void DropRefiningResult();

    // Awakening and skins (PetSysAwaken.cpp, PetSysSkins.cpp).
    void BindAwaken();
    void UpdateAwakenPanel();
    void BindSkins();
    void UpdateSkinPanel();
    void SkinItemClick(int index);

    // Offers and the wish (PetSysRecruit.cpp).
    void BindRecruit();
    void CallOthers(bool byVideo);
    void UpdateRecruitUI();
    void MustRateRecruit();
    void UpdateRecruitPOPPanel(int index);
    void UpdateMustPetPanel(std::uint32_t marked);

    // The book (PetSysBook.cpp).
    void BindBook();
    void UpdatePetBookUI();
    void ShowConnection(ConnPet2View& view, int index);
    void UpdateBookDetailPanel(std::uint32_t petid);

    TabSet rootTabs, innerTabs;
    bool m_openFlag = false;          // opened from the town
    std::int64_t clicked_pet_id = 0;  // 0 while the detail is closed
    int deployIndex = 0;
    std::int64_t deploy_choosen_petid = 0;
    std::int64_t star_choosen_pet_id = 0;
    Rec<PetGrowth> starup;                   // while its result is shown
    std::set<int> lockstat;                  // the slots that refining leaves alone
    List<std::uint32_t> needFreshTalentids;  // what the shown result replaces
    PetTalents afterrefreshList;             // and with what
    int clicked_skin_index = 0;              // stays from pet to pet
    int cache_recruit_index = 0;
    std::uint32_t must_click_petid = 0;
};
