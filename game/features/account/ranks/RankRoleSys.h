#pragma once
// A ranked player's hero, read from a copy of what the server sent: his gear, his skills, and ways to his talents and
// his monster book. Nothing of the one who plays is changed.
#include "game/core/resources/PageSys.h"

class PlayerState;
class UIRankRoleInfoView;
class WearEquipCellView;
struct SGRankRoleOneCS;
struct SGRolePlayerOneCS;

class RankRoleSys : public OverlapPageSys<RankRoleSys, UIRankRoleInfoView> {
public:
    RankRoleSys();
    ~RankRoleSys() override;
    static void Describe(Class<RankRoleSys>& c);

    // Without a record it opens on the last one. An open page shows a new one only at its next opening.
    static void OpenSys(Rec<SGRankRoleOneCS> data = {});
    Rec<SGRolePlayerOneCS> GetRolePlayer() const;  // his current suit, or none

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void DrawHead(const PlayerState& player);
    void DrawEquipment(const PlayerState& player);
    void Select(const WearEquipCellView* chosen);

    Rec<SGRankRoleOneCS> serverData;
};
