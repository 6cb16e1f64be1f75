#pragma once
// Buttons of a tab strip. Each stands beside a toggle, switches its own looks with it and announces its tab on the game
// bus when it is turned on.
#include "engine/base/Rec.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/framework/Notify.h"

enum class TabType : int {
#define TAB(name, id) name = id,
#include "game/core/widgets/TabType.inc"
#undef TAB
};

// The general one: shows and hides lists of objects, and has a red dot and two more texts.
class TabTypeBtn : public Component {
public:
    static void Describe(Class<TabTypeBtn>& c);
    Ref<Toggle> m_tabTog;
    TabType Type = TabType::Null;
    Ref<Node> OnObj, OffObj;  // shown while it is on, and while it is off
    List<Ref<Node>> onObjlist, offObjlist;
    GameMsgID msgID = GameMsgID::E_GroupTab;
    Ref<Node> RedPoint;
    Ref<Text> ExtraTxt1, ExtraTxt2;

    void SetState(bool flag);  // announces an active tab once, also when it was on before
    void SetRedPoint(bool flag);
    void SetExtraTxt1(std::string text);
    void SetExtraTxt2(std::string text);
    void ActiveObj(bool active);
    void OnValueChanged(bool checked);

    void Created() override;
    void Started() override;
    void Destroyed() override;

private:
    bool started = false;
};

// Two looks: its children "NormalBg" and "CheckmarkBg".
class ItemTypeBtn : public Component {
public:
    static void Describe(Class<ItemTypeBtn>& c);
    Ref<Toggle> m_tabTog;
    Ref<Node> m_normalObj, m_checkObj;
    TabType Type = TabType::Null;

    void SetState(bool flag);
    virtual void OnValueChanged(bool checked);
    void BindFunc();
    void DeBindFunc();

    void Created() override;
    void Started() override { BindFunc(); }
    void Destroyed() override { DeBindFunc(); }

protected:
    void ShowLook(bool checked);
};

// A third look, "HighLightBg", while the pointer is over it.
class WorkTypeBtn : public ItemTypeBtn, public PointerTarget {
public:
    static void Describe(Class<WorkTypeBtn>& c);
    Ref<Node> m_highlightObj;
    bool check = false;  // the normal look was showing

    void OnValueChanged(bool checked) override;
    void Created() override;
    void Enabled() override;
    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
};

class PententTypeBtn : public WorkTypeBtn {
public:
    static void Describe(Class<PententTypeBtn>& c);
};
