#pragma once
// The talent tree: the player's own, where points are spent and pages bought, or any page of any record to look at.
#include "game/core/resources/PageSys.h"

class TalentRules;
class UITalentView;
struct SGRolePlayerCS;
struct SGTalentTreeCS;

class TalentSys : public OverlapPageSys<TalentSys, UITalentView> {
public:
    TalentSys();
    ~TalentSys() override;
    static void Describe(Class<TalentSys>& c);

    // In place of the other overlays. Absent records are the player's own, and page -1 is that of the current suit in
    // `suits`. `onClose` runs when the player closes it.
    static void Open(Rec<SGTalentTreeCS> tree = {}, Rec<SGRolePlayerCS> suits = {}, bool onlyshow = false,
                     int page = -1, std::function<void()> onClose = nullptr);
    // One more page, of talents or of the monster book: its price, and the question that sells it.
    static int GetDiamondCountByUnlockTalent(int pagesOwned);
    static void OfferPage(int pagesOwned, std::function<bool()> allowed, std::function<void()> add);
    static bool RedPoint();  // the page in use has a point left
    int GetCurPage() const { return talentIndex; }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    TalentRules Rules() const;
    void InitTree();
    void Search(const std::string& text);
    void TurnTo(int page);
    void BuyPage();

    void ItemClick(std::uint32_t id);
    void DrawNodePanel();
    void Learn();
    void Forget();
    void OpenResetPanel();
    void ResetWithStones();
    void ResetByVideo();
    void ClosePanels();

    Rec<SGTalentTreeCS> talentTreeCS;
    int talentIndex = 0;
    bool onlyshow = false;
    std::function<void()> callBack;
    std::uint32_t checkId = 0;  // of the node panel
};
