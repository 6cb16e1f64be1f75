#pragma once
// The book of monsters: an entry for each monster that has a card, raised with its cards and coins.
#include "game/core/resources/PageSys.h"

class UIMonsterBookPageView;
class UIMonsterFaceView;
struct ResMonsterData;
struct SGMonsterBookOneCS;

class UIMonsterBookSys : public PageSys<UIMonsterBookSys, UIMonsterBookPageView> {
public:
    UIMonsterBookSys();
    ~UIMonsterBookSys() override;
    static void Describe(Class<UIMonsterBookSys>& c);
    static void OpenSys() { CGameRoot::SwitchOverLapState(SystemEnum::MonsterBook); }

    // What it costs to leave a level.
    static int GetneedChip(int level) { return 5 * level + 10; }
    static std::uint32_t GetneedCoin(int level) { return 200'000 * std::uint32_t(level) + 100'000; }
    static int GetHighestLevel();
    static bool CheckRedOne(const Rec<SGMonsterBookOneCS>& entry);  // it can be raised now
    static bool CheckRed();
    // What the player's own entry gives at a level; grey while it is not among the bonuses in use.
    static std::string DescribeBonuses(const ResMonsterData& monster, int level);

    static void FillFace(UIMonsterFaceView& face, const ResMonsterData& monster, int level);
    // "12/15", with what is owned in green when it is enough and in red when not.
    static std::string DescribeStock(std::int64_t owned, std::int64_t needed);

    void UpdateUI(bool backToStart);  // nothing while the page is closed

protected:
    void BindFunc() override;
    void Draw() override { UpdateUI(true); }

private:
    void DrawPrice();
    void RaiseAll();
};
