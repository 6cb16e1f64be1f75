#pragma once
// The page on which map items become those of later chapters (MapCompound). It works on copies: nothing leaves the bag
// before the button is pressed.
#include <bitset>

#include "game/core/resources/PageSys.h"
#include "game/features/hosting/compounding/MapCompound.h"
#include "game/player/items/ItemBase.h"

class UIItemCompoundView;

class ItemCompoundSys : public PageSys<ItemCompoundSys, UIItemCompoundView> {
public:
    ItemCompoundSys();
    ~ItemCompoundSys() override;
    static void Describe(Class<ItemCompoundSys>& c);

    static void OpenPanel(const List<ItemBase>& maps);  // as the bag shows them
    void CompoundSelected();

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void ResetCached(const List<ItemBase>& maps);
    void DrawPreview();
    void DrawOffered(int selected);
    void Select(int index);
    void PutIn();
    SGReward* FindSelected();

    MapCompound compound;
    List<SGReward> m_origanList;  // the stacks of the bag, less what was put in
    List<int> offered;            // those of them that pass the filter, by their index
    int m_selectBtmIndex = 0;     // in `offered`
    std::bitset<6> filter;        // by quality, from white; with none ticked, all pass
};
