#pragma once
// A chest that the hero has walked up to: its affixes, the stones that change it (MapBoxOffer), and the button that
// opens it. The fight stands still meanwhile.
#include "game/core/resources/PageSys.h"
#include "game/features/items/rebuild/StoneCell.h"
#include "game/fight/FightHold.h"
#include "views/uibattle/UIBoxPanel.h"

class MapBoxOffer;

class MapBoxSys : public PageSys<MapBoxSys, UIBoxPanelView> {
public:
    static void Describe(Class<MapBoxSys>& c);
    static void OpenMapBox(int uid, std::function<void()> opened);  // the action runs only when the player opens it
    static std::string GetTipText(std::uint32_t stone);

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void DrawStones(const MapBoxOffer& offer);
    void FillStone(Node& cell, const SGReward& stone);
    void UseStone();
    void OpenBox();

    FightHold hold{FightHold::Owner::Page};
    int clickedUID = 0;
    std::function<void()> callback;
    std::uint32_t m_selectStone = 0;  // an item; what it costs is read anew each time
    StoneChange otherStone;
};
