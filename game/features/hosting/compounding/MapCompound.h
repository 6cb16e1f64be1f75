#pragma once
// Three map items of a chapter make one of the next, again and again up to a last chapter. Three of one quality keep
// it; a mixed three comes out in the quality of one of them. What makes no three comes back.
//
//     MapCompound compound(Net().GetMainMapChapter());
//     compound.Put(600011, 9);
//     List<SGReward> made = compound.Draw();   // one 600031
#include <array>
#include <vector>

#include "game/core/types/SGReward.h"
#include "game/features/hosting/MapNumbers.h"

class MapCompound {
public:
    explicit MapCompound(int lastChapter = 0) : preview(std::size_t(lastChapter)) {}

    bool Put(std::uint32_t mapItem, std::int64_t count);  // false for a red one, and one beyond the last chapter
    const List<SGReward>& GetPutIn() const { return putIn; }
    // Converted after each Put, with every mixed three shown as white: it promises no quality that a draw may not give.
    List<SGReward> GetPreview() const { return LinesOf(preview); }
    List<SGReward> Draw() const;  // the real outcome, anew at each call

    using Counts = std::array<std::int64_t, MapNumbers::orange>;  // of one chapter, from white

private:
    using Table = std::vector<Counts>;  // from chapter 1
    static List<SGReward> LinesOf(const Table& table);

    List<SGReward> putIn;
    Table preview;
};
