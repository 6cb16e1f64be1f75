#pragma once
// Chooses the gem of one socket of a slot. Gems belong to the slot, whichever piece is worn in it.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class UIGemItemReplaceView;
class UIGemReplacePanelView;

class GemReplaceSys : public OverlapPageSys<GemReplaceSys, UIGemReplacePanelView> {
public:
    GemReplaceSys();
    ~GemReplaceSys() override;
    static void Describe(Class<GemReplaceSys>& c);

    // Nothing for a socket that the slot lacks. The callback runs however the window closes.
    static void OpenGemReplace(ItemSlot slot, int gemIndex, std::function<void()> callback);

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void FillCell(UIGemItemReplaceView& view, int index);

    ItemSlot slot = ItemSlot::E_Null;
    int gemIndex = 0;
    List<ItemBase> m_cachelist;
    bool leadsWithSet = false;  // the first row is the gem in the socket
    std::function<void()> OnCallBack;
};
