#pragma once
// Between two maps: won or not, and what was found. It closes by itself after a while, and however it is closed, the
// opener's action runs once, unless the map is changing already.
#include "game/core/resources/PageSys.h"
#include "game/core/types/SGReward.h"
#include "views/uimessagetip/UIBattleResultPage.h"

class BattleResultSys : public OverlapPageSys<BattleResultSys, UIBattleResultPageView> {
public:
    static void Describe(Class<BattleResultSys>& c);
    // Only shows the rewards: the fight has put them into the bag.
    static void OpenBattleResult(const List<SGReward>& rewards, bool won, std::function<void()> closed);

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    Routine CloseLater();

    List<SGReward> m_cachelist;
    bool win = false;
    std::function<void()> callback;
    Routine timer;
};
