/*
 * Keeps the looks of tab buttons in step with a toggle and sends the chosen tab out as a game
 * message. Created finds the toggle, Started begins to listen to it and Destroyed stops. From then
 * on a change runs through OnValueChanged, which switches the nodes and announces the tab if it
 * was turned on. WorkTypeBtn adds a hover look that covers the other two for as long as the
 * pointer stays.
 */
#include "game/core/widgets/TabTypeBtn.h"

#include "engine/scene/Describe.h"

DESCRIBED(TabTypeBtn);
DESCRIBED(ItemTypeBtn);
DESCRIBED(WorkTypeBtn);
DESCRIBED(PententTypeBtn);

namespace {
// The same list that makes the enum in the header is expanded here into pairs of name and number,
// so a tab added there is described too.
std::vector<std::pair<std::string, std::int64_t>> ListTabs() {
    return {
#define TAB(name, id) {#name, id},
#include "game/core/widgets/TabType.inc"
#undef TAB
    };
}
DESCRIBED_ENUM(TabType, ListTabs());

void Announce(GameMsgID message, TabType type) {
    Notify::Event::Firedelay(message, GameNotify(int(type), 0, false, "", nullptr));
}
void ShowIfThere(const Ref<Node>& node, bool on) {
    if (node) node->Show(on);
}
}  // namespace

void TabTypeBtn::Describe(Class<TabTypeBtn>& c) {
    c.base<Component>()
        .field("Type", &TabTypeBtn::Type)
        .field("OnObj", &TabTypeBtn::OnObj)
        .field("OffObj", &TabTypeBtn::OffObj)
        .field("onObjlist", &TabTypeBtn::onObjlist)
        .field("offObjlist", &TabTypeBtn::offObjlist)
        .field("msgID", &TabTypeBtn::msgID)
        .field("RedPoint", &TabTypeBtn::RedPoint)
        .field("ExtraTxt1", &TabTypeBtn::ExtraTxt1)
        .field("ExtraTxt2", &TabTypeBtn::ExtraTxt2)
        .method("SetState", &TabTypeBtn::SetState)
        .method("SetRedPoint", &TabTypeBtn::SetRedPoint)
        .method("SetExtraTxt1", &TabTypeBtn::SetExtraTxt1)
        .method("SetExtraTxt2", &TabTypeBtn::SetExtraTxt2);
}

void TabTypeBtn::Created() {
    m_tabTog = GetNode().Get<Toggle>();
    // Takes over the toggle's first state without announcing it.
    if (m_tabTog) ActiveObj(m_tabTog->IsOn());
}

void TabTypeBtn::Started() {
    started = true;
    if (m_tabTog) m_tabTog->onValueChanged.Add(this, [this](bool checked) { OnValueChanged(checked); });
}

void TabTypeBtn::Destroyed() {
    // The listener holds a bare pointer to this button, so it must not outlive it.
    if (m_tabTog) m_tabTog->onValueChanged.Remove(this);
}

void TabTypeBtn::ActiveObj(bool active) {
    ShowIfThere(OnObj, active);
    for (const Ref<Node>& node : onObjlist) ShowIfThere(node, active);
    ShowIfThere(OffObj, !active);
    for (const Ref<Node>& node : offObjlist) ShowIfThere(node, !active);
}

void TabTypeBtn::OnValueChanged(bool checked) {
    ActiveObj(checked);
    if (checked) Announce(msgID, Type);
}

// A change reaches the handler through the toggle, once this button listens to it.
void TabTypeBtn::SetState(bool flag) {
    if (!m_tabTog) return;
    // Must be worked out before SetOn, which makes both sides equal. If the toggle is already on
    // and SetState(true) comes, heard is false and the handler is called by hand; if it was off
    // and the button has started, the listener does it. Either way it runs once.
    const bool heard = started && m_tabTog->IsOn() != flag;
    m_tabTog->SetOn(flag);
    if (!heard) OnValueChanged(flag);
}

void TabTypeBtn::SetRedPoint(bool flag) { ShowIfThere(RedPoint, flag); }
void TabTypeBtn::SetExtraTxt1(std::string text) {
    if (ExtraTxt1) ExtraTxt1->SetText(std::move(text));
}
void TabTypeBtn::SetExtraTxt2(std::string text) {
    if (ExtraTxt2) ExtraTxt2->SetText(std::move(text));
}

void ItemTypeBtn::Describe(Class<ItemTypeBtn>& c) {
    c.base<Component>().field("Type", &ItemTypeBtn::Type).method("SetState", &ItemTypeBtn::SetState);
}

void ItemTypeBtn::Created() {
    m_tabTog = GetNode().Get<Toggle>();
    m_normalObj = GetNode().Find("NormalBg");
    m_checkObj = GetNode().Find("CheckmarkBg");
}

void ItemTypeBtn::BindFunc() {
    // OnValueChanged is virtual, so this one listener also reaches the version in WorkTypeBtn.
    if (m_tabTog) m_tabTog->onValueChanged.Add(this, [this](bool checked) { OnValueChanged(checked); });
}
void ItemTypeBtn::DeBindFunc() {
    if (m_tabTog) m_tabTog->onValueChanged.Remove(this);
}

void ItemTypeBtn::SetState(bool flag) {
    // Sets the toggle and nothing else: the look and the message come from the listener, so
    // neither follows before BindFunc.
    if (m_tabTog) m_tabTog->SetOn(flag);
}

void ItemTypeBtn::ShowLook(bool checked) {
    ShowIfThere(m_normalObj, !checked);
    ShowIfThere(m_checkObj, checked);
}

void ItemTypeBtn::OnValueChanged(bool checked) {
    if (checked) Announce(GameMsgID::E_GroupTab, Type);
    ShowLook(checked);
}

void WorkTypeBtn::Describe(Class<WorkTypeBtn>& c) { c.base<ItemTypeBtn>(); }
void PententTypeBtn::Describe(Class<PententTypeBtn>& c) { c.base<WorkTypeBtn>(); }

void WorkTypeBtn::Created() {
    ItemTypeBtn::Created();
    m_highlightObj = GetNode().Find("HighLightBg");
}

// Starts without the highlight and takes the look from the toggle again, since the last OnPointer
// may have left both looks hidden.
void WorkTypeBtn::Enabled() {
    if (!m_highlightObj) return;
    m_highlightObj->Show(false);
    ShowLook(m_tabTog && m_tabTog->IsOn());
}

void WorkTypeBtn::OnValueChanged(bool checked) {
    // Keeps the look to return to up to date when the toggle changes under the pointer: turned on
    // there, check becomes false and the exit shows the checkmark look.
    check = !checked;
    ItemTypeBtn::OnValueChanged(checked);
}

// OnPointer uses m_highlightObj without testing it and relies on this refusal when the node is
// missing.
bool WorkTypeBtn::Takes(PointerEvent::Kind kind) const {
    return m_highlightObj && (kind == PointerEvent::Enter || kind == PointerEvent::Exit);
}

void WorkTypeBtn::OnPointer(const PointerEvent& event) {
    const bool over = event.kind == PointerEvent::Enter;
    // Has to be read before the lines below hide the normal look. An exit leaves check alone and
    // uses it to choose which look comes back.
    if (over) check = m_normalObj && m_normalObj->IsShown();
    m_highlightObj->Show(over);
    ShowIfThere(m_normalObj, !over && check);
    ShowIfThere(m_checkObj, !over && !check);
}
