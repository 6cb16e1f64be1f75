#pragma once
// Short messages that rise and fade: what failed, what was gained. Newer ones push the older ones up.
//
//     MessageTipSys::ShowMessage(10055, {chapter, stage});
#include "engine/base/Format.h"
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIMessageTipItem.h"
#include "views/uimessagetip/uimessagetip.h"

class MessageTipSys : public OverlapPageSys<MessageTipSys, UIMessageTipView> {
public:
    using Args = std::initializer_list<FormatArg>;
    static void ShowMessage(std::string_view text, Args args = {});
    static void ShowMessage(int pageText, Args args = {});
    // With the item's name in the colour of its quality, and the count behind it unless that is 0.
    static void ShowMessage(int pageText, std::uint32_t item, std::uint32_t count);

    inline static Signal<const std::string&> onShown;  // every message, also while this system is not there

    void Frame() override;

protected:
    void SysEnter() override;

private:
    static constexpr int m_totalItemCount = 10;
    static constexpr double mStayTime = 1.5;
    struct MessageItem {
        Ref<UIMessageTipItemView> view;
        double addTimer = 0;    // unscaled time when it was shown
        bool isReturn = false;  // on its way out
    };
    void Init();
    void Show(const std::string& text);
    void MoveUp();
    MessageItem Take();
    void Leave(MessageItem& item);
    void Free(Ref<UIMessageTipItemView> view);

    float mConstRaiseY = 80;                    // an item's height
    std::vector<MessageItem> items, usedItems;  // free ones; those on the screen, oldest first
};
