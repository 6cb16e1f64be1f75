#pragma once
// The temporary bag: the drops of the running map, until the battle result moves them into the real bag, and equipment
// that found no room there. It is kept in the device's preferences after every change, so a game that ends during a run
// loses none of them.
//
//     CDropTempCS::Current().Merge(drops);  …  CDropTempCS::Current().TakeAll(false);
#include "game/core/types/SGReward.h"

class CDropTempCS {
public:
    static CDropTempCS& Current();  // the authority's, read at its first use
    static CDropTempCS Get();       // what the preferences hold; empty when they cannot be read
    void Save() const;

    void Merge(const List<SGReward>& rewards);
    void TakeAll(bool show);  // grants every row, the best first; equipment without room waits on
    void Clean();             // of the running map's drops

    List<SGReward> GetGivenToday() const;  // `list` without the rows that the day's limits would refuse

    std::int64_t CountWaiting() const;
    bool HasRoomForWaiting() const;   // for one piece at least
    std::string TellWaiting() const;  // that the bag is full, and how many pieces wait; empty when none does

    // One row for each item and quality, in the order they first came.
    List<SGReward> list;     // of the running map
    List<SGReward> waiting;  // equipment from earlier ones
};
