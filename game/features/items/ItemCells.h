#pragma once
// Writes an item into the item cell. Every part is set each time, so a recycled cell keeps nothing of its former item.
// The cells of particular pages have their fillers beside those pages and begin with these.
#include <string>
#include <string_view>

template <class T>
class Class;
class ItemBase;
class RightSkillHoleView;
class UIBagItemView;
class UIGemItemView;
class UITipHoleItemView;

struct CellFlags {
    bool showTog = false;       // the box to tick
    bool showOne = true;        // a count of 1, which on equipment stands in place of the level
    bool showTxtInfo = true;    // any count, level or stage
    bool marksPackage = false;  // a red dot on what can be opened
    std::string search;         // darkens all but the equipment whose name or affixes hold it; empty is no search
};

class ItemCells {
public:
    static void Describe(Class<ItemCells>& c);
    static void Fill(UIBagItemView& cell, const ItemBase& item, const CellFlags& flags = {});

    static void SetBagItemViewNil(UIBagItemView& cell);
    static void SetBagItemView(UIBagItemView& cell, const ItemBase& item, bool showTog, bool showOne, bool showTxtInfo,
                               const std::string& search = {});
    static void SetPackageItemView(UIBagItemView& cell, const ItemBase& item, bool showTog, bool showOne,
                                   const std::string& search = {});
    // The maps of a land look alike, so a filled cell gets the number of the chapter in place of the stage. It takes
    // the index so that it fits a grid's onFill.
    static void MarkChapter(UIBagItemView& cell, const ItemBase& item, int index = 0);

    // One skill socket of an owned piece: open with its colour and stone, closed, or hidden when the piece has fewer.
    static void SetHoleView(UITipHoleItemView& view, const ItemBase& piece, int hole);
    static void SetHolePanel(RightSkillHoleView& view, const ItemBase& piece);  // hidden for a piece without skills
    static void SetGemItemView(UIGemItemView& view, const ItemBase& item, std::string_view nameFormat = "{0}");

    static bool Matches(const ItemBase& item, std::string_view search);  // whatever the case of its letters
    static std::string ColoredName(const ItemBase& item);                // in the colour of its quality
    static std::string KindName(const ItemBase& item);                   // gem, skill, map, or item for all else
    // What a gem gives: each attribute behind the mark.
    static std::string DescribeGem(const ItemBase& gem, std::string_view mark, std::string_view between);
};
