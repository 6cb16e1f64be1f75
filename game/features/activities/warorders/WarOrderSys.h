#pragma once
// The page of the three war orders: tracks of steps, each with rewards for everybody and more for who bought the track.
// The authority keeps, renews and pays them.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"

class UIWarOrderView;

class WarOrderSys : public OverlapPageSys<WarOrderSys, UIWarOrderView> {
public:
    WarOrderSys();
    ~WarOrderSys() override;
    static void Describe(Class<WarOrderSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::WarOrder); }
    static bool RedPoint();  // a track that is over counts too

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    TabSet tabs;
    TabType shown = TabType::Null;  // its list is the player's to scroll
};
