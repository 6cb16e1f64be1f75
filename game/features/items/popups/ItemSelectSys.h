#pragma once
// The popup of rewards of which the player ticks one and takes it.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UIBagItemView;
class UIItemsSelectView;

enum class ItemSelectType { SignSelect = 0, ItemPackageSelect = 1 };

class ItemSelectSys : public OverlapPageSys<ItemSelectSys, UIItemsSelectView> {
public:
    ItemSelectSys();
    ~ItemSelectSys() override;
    static void Describe(Class<ItemSelectSys>& c);

    // Nothing without rewards. `index` is the step of the sign-in that pays; the callback runs after the grant.
    static void OpenItemsPreview(ItemSelectType selectType, std::uint32_t index, const List<SGReward>& rewards,
                                 std::function<void()> callback);
    static void Close() { CGameRoot::CloseOverlapState(SystemEnum::ItemSelect); }

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void FillTick(UIBagItemView& cell, int index);
    void Take();

    ItemSelectType m_selectType = ItemSelectType::SignSelect;
    std::uint32_t m_index = 0;
    List<SGReward> m_rewardsPool;
    List<ItemBase> m_cachelist;  // the rewards with an item and a count
    int ticked = -1;
    std::function<void()> onCallBack;
};
