/*
 * Shows short texts stacked above one another and lets each fade once its stay time is over. The
 * ShowMessage forms all end in the one that takes a text, which raises onShown and then hands the
 * finished text to the running system, or to the log when there is none. A fixed set of views
 * travels between two lists: Take pulls one out, Show puts it at the bottom, Frame finds those
 * whose time is up, Leave animates them out and Free makes them available again.
 */
#include "game/core/resources/MessageTipSys.h"

#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"

namespace {
constexpr double slideSeconds = 0.2;
constexpr float aboveGoods = 48;  // from the usual place to above the title of that window
constexpr float leavesBy = 200, screenTop = 550, secondsPerUnit = 0.002f;  // the higher, the sooner it is gone

// More messages than have room above each other move down together, so that the oldest can still be read.
void KeepOnScreen(const Node& table, int count, float step) {
    Rect& page = *table.GetParent()->GetRect();
    // With the table at 0, a step of 80 and five messages, the top is at 360. On a page 600 high
    // that is 60 too far, so the page goes to -60; while there is room, the min gives 0.
    const float top = table.GetRect()->GetAnchoredPosition().y + step * (float(count) - 0.5f);
    const float below = std::min(page.GetHeight() / 2 - top, 0.f);
    Tween::StopAll(page);
    // A first message has no older ones to slide along with, so the page jumps to its place from
    // wherever the last messages left it.
    if (count == 1)
        page.SetAnchoredPosition({0, below});
    else
        Tween::MoveY(page, below, slideSeconds);
}

// The window of what was gained shows all that a message for each line tells, so that the oldest may go off the screen.
void LeaveGoodsFree(const Node& table) {
    Rect& page = *table.GetParent()->GetRect();
    Tween::StopAll(page);
    page.SetAnchoredPosition({0, aboveGoods});
}
}  // namespace

void MessageTipSys::ShowMessage(std::string_view text, Args args) {
    const std::string message = FormatList(text, args);
    onShown.Raise(message);
    if (Instance())
        Instance()->Show(message);
    else
        Log::Info(message);
}

void MessageTipSys::ShowMessage(int pageText, Args args) { ShowMessage(GameItemHelper::GetPageValue(pageText), args); }

void MessageTipSys::ShowMessage(int pageText, std::uint32_t item, std::uint32_t count) {
    std::string name;
    // An item without a row leaves the name empty, and the message is still shown.
    if (Rec<ResItemData> row = GetRecordById<ResItemData>(item)) {
        name = count ? Format("{0} ×{1}", row->name(), count) : row->name();
        name = GameItemHelper::GetStringColorByQuality(name, row->quality);
    }
    ShowMessage(pageText, {name});
}

void MessageTipSys::SysEnter() { Init(); }

void MessageTipSys::Init() {
    if (!CtrlUI) CtrlUI = UIManager::Instance()->GetUI<UIMessageTipView>(UIMessageTipView::pagePath);
    // Counts both lists, because Show calls this for each message and views on the screen must not
    // be made a second time.
    for (int i = int(items.size() + usedItems.size()); i < m_totalItemCount; ++i) {
        Ref<UIMessageTipItemView> view =
            UIManager::Instance()->GetItemUI<UIMessageTipItemView>(UIMessageTipItemView::pagePath, *CtrlUI->Table);
        view->GetNode().SetName(Format("item{0}", i));
        view->GetNode().Show(false);
        items.push_back({view});
        mConstRaiseY = view->GetNode().GetRect()->GetSize().y;
    }
}

void MessageTipSys::Show(const std::string& text) {
    Init();
    // Has to come before the push_back below: only the older items move, and place 0 is left to
    // the new one.
    MoveUp();
    MessageItem item = Take();
    item.view->Text->SetText(text);
    item.view->UIEnter();
    item.view->GetNode().GetRect()->SetAnchoredPosition({0, 0});
    item.view->GetNode().Get<CanvasGroup>()->alpha = 1;
    item.addTimer = Clock::Unscaled();
    usedItems.push_back(item);
    KeepOnScreen(*CtrlUI->Table, int(usedItems.size()), mConstRaiseY);
}

void MessageTipSys::MoveUp() {
    const int count = int(usedItems.size());
    // The target follows from the place in the list, not from where an item stands now: three
    // items with a step of 80 go to 240, 160 and 80. Items on their way out are not moved but
    // still count.
    for (int i = 0; i < count; ++i)
        if (!usedItems[i].isReturn)
            Tween::MoveY(*usedItems[i].view->GetNode().GetRect(), mConstRaiseY * float(count - i), slideSeconds);
}

// A free one, or the oldest on the screen.
MessageTipSys::MessageItem MessageTipSys::Take() {
    std::vector<MessageItem>& from = items.empty() ? usedItems : items;
    MessageItem item{from.front().view};
    from.erase(from.begin());
    // A view taken from the screen may still be rising or fading, which would pull the new message
    // from its place or make it transparent.
    Tween::StopAll(*item.view->GetNode().GetRect());
    Tween::StopAll(*item.view->GetNode().Get<CanvasGroup>());
    return item;
}

void MessageTipSys::Frame() {
    // Done again each frame, so it wins over the slide that KeepOnScreen starts for a new message.
    if (!usedItems.empty() && CGameRoot::SystemIsOn(SystemEnum::ItemShow)) LeaveGoodsFree(*CtrlUI->Table);
    for (MessageItem& item : usedItems)
        if (!item.isReturn && Clock::Unscaled() - item.addTimer >= mStayTime) Leave(item);
}

void MessageTipSys::Leave(MessageItem& item) {
    item.isReturn = true;
    Rect& rect = *item.view->GetNode().GetRect();
    const float y = rect.GetAnchoredPosition().y;
    // At a height of 150 this gives (550 - 150) * 0.002 = 0.8 seconds; from 550 upwards it is 0.
    const double seconds = std::max(0.0f, (screenTop - y) * secondsPerUnit);
    Tween::StopAll(rect);
    Tween::Fade(*item.view->GetNode().Get<CanvasGroup>(), 0, seconds);
    // Captures the view and not the item, which is a reference into usedItems and may have shifted
    // or gone by the time the tween ends.
    Tween::MoveY(rect, y + leavesBy, seconds).Then(this, [this, view = item.view] { Free(view); });
}

void MessageTipSys::Free(Ref<UIMessageTipItemView> view) {
    view->UILeave();
    std::erase_if(usedItems, [&](const MessageItem& item) { return item.view == view; });
    items.push_back({view});
}
