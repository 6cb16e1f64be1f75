#pragma once
// The notice board of the town: a column of the events that run, for new players or for everybody, each with its time
// left and its red dot.

#include "game/core/resources/PageSys.h"

class UIPartyPageView;
struct ActivityData;

enum class PartyType : int { NewerParty = 0, HotParty = 1, RechargeParty = 2 };

class PartySys : public OverlapPageSys<PartySys, UIPartyPageView> {
public:
    PartySys();
    ~PartySys() override;
    static void Describe(Class<PartySys>& c);

    static void OpenSys(PartyType partyType);
    // Whether an entry of the group has a dot. Gift and exchange activities have none until the board was opened once.
    static bool RedNewNode() { return HasRed(PartyType::NewerParty); }
    static bool RedHotNode() { return HasRed(PartyType::HotParty); }

protected:
    void BindFunc() override;
    void Draw() override;

private:
    struct Entry;
    static std::span<const Entry> Entries();
    static bool HasRed(PartyType group);
    bool HasRed(const Entry& entry) const;
    Rec<ActivityData> ModelOf(const Entry& entry) const;

    PartyType currentType = PartyType::NewerParty;
};
