#pragma once
// Offers the drops of a fight that was lost, or that the game did not live to finish, and the equipment that waits for
// room: whenever a piece of it fits, and once after a start or autoplay. The temporary bag itself is CDropTempCS.
#include "game/core/resources/PageSys.h"
#include "game/player/items/CDropTempCS.h"

class UIBagTempPanelView;

class UIBagTempSys : public OverlapPageSys<UIBagTempSys, UIBagTempPanelView> {
public:
    UIBagTempSys();
    ~UIBagTempSys() override;
    static void Describe(Class<UIBagTempSys>& c);

    static void OpenSysTry();  // only when something was left
    static void OfferLater() { Instance()->knowsWaiting = false; }
    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::BagTemp); }
    static void CloseSys() { CGameRoot::CloseOverlapState(SystemEnum::BagTemp); }

    static void SetmapDropTemp(const List<SGReward>& rewards) { CDropTempCS::Current().Merge(rewards); }
    static void SaveDropTemp(bool show) { CDropTempCS::Current().TakeAll(show); }
    static void CleanmapDropTemp() { CDropTempCS::Current().Clean(); }

protected:
    void BindFunc() override;
    void Draw() override;

private:
    List<SGReward> GetOffered() const;
    bool knowsWaiting = false;  // and that the bag is full
};
