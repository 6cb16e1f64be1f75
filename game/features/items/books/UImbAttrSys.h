#pragma once
// The pages of the book of monsters. All that the entries give is summed into lines, and only the lines that the player
// chooses ("locks"), for a point each, count for the hero. Choices that are not saved are dropped.
#include "game/core/resources/PageSys.h"
#include "game/core/tables/ResGroupData.h"

class UImbAttrLockItemView;
class UImbAttrPageView;
struct SGMonsterBookCS;
struct SGMonsterBookPageOneCS;
struct SGRolePlayerCS;

class UImbAttrSys : public OverlapPageSys<UImbAttrSys, UImbAttrPageView> {
public:
    UImbAttrSys();
    ~UImbAttrSys() override;
    static void Describe(Class<UImbAttrSys>& c);
    // With `outside` it only shows: page `page` of `book`, or with -1 that of the current one of `suits`. Records that
    // are not given are the player's own.
    static void OpenSys(bool outside = false, Rec<SGMonsterBookCS> book = {}, Rec<SGRolePlayerCS> suits = {},
                        int page = -1);
    static bool HasNewPoint();  // to choose a line with, which the player has not seen here yet

protected:
    void BindFunc() override;
    void Draw() override;

private:
    Rec<SGMonsterBookPageOneCS> GetPage() const;  // none when the book has no such page
    void SumLines();
    void DrawLines(bool backToStart);
    void FillLine(UImbAttrLockItemView& view, int index);
    GroupList::const_iterator FindLocked(const ResGroupData& line) const;
    int GetPointsLeft() const;
    void ToggleLine(int index);
    void Rename(const std::string& name);
    void Save();
    void BuyPage();

    bool useOutSourceData = false;
    Rec<SGMonsterBookCS> monsterBookCS;
    int pageIndex = 0;  // of an outside book
    GroupList grouplist, locklist;
};
