/*
 * Shows the tip of one item: equipment in up to two panels, with the worn piece on the left and
 * the viewed one on the right, and other things in a small panel. OpenItemTip stores the flags,
 * the callback and the item, and Take decides which of m_putItem and m_nowItem is filled. Draw
 * chooses the panels by these two fields, and the buttons act on them through CNetSys or open
 * another window. Leaving the tip runs the opener's callback.
 */
#include "game/features/items/tip/ItemTipSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/Gate.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/items/bag/GemCompSys.h"
#include "game/features/items/popups/ItemSelectSys.h"
#include "game/features/items/rebuild/EquipRebuildSys.h"
#include "game/features/items/rebuild/Workbench.h"
#include "game/features/items/replace/EquipReplaceSys.h"
#include "game/features/items/replace/GemReplaceSys.h"
#include "game/features/items/tip/TipPanels.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "views/uibag/UIItemTipPanel.h"

DESCRIBED(ItemTipSys);

namespace {
constexpr int slotAtHeroLevelText = 100024;
constexpr int materialMissingText = 100025;
constexpr int unlockFirstText = 100100;

constexpr std::uint32_t rebuildSteps[] = {4003, 5003, 6003};  // of the guide
constexpr std::int64_t mostAtOnce = 500;

// A bundle of gear holds one piece. With a full bag one can still be chosen, and its refusal says why.
std::int64_t MostToOpen(const ItemBase& package) {
    // Of 800 owned, 500 can be opened at once; of 30, all 30.
    const std::int64_t most = std::min(package.ItemNum(), mostAtOnce);
    if (package.SubType() != ItemType::E_Equip) return most;
    // The room is counted in places, the result in bundles. With 3 places free and 10 bundles to a
    // place up to 30 can be opened, and with none free the 0 is raised to 1.
    const std::int64_t room = Net().GetLastBagEquipCapacity();
    return std::min(most, std::max<std::int64_t>(room * CNetSys::GetBoxesAPlace(package), 1));
}

// The package goes when the player takes his choice, whichever tips he has opened meanwhile.
void OfferChoice(const ItemBase& package, std::int64_t count) {
    List<SGReward> rewards;
    // One choice holds for the whole count: opening 4 packages that offer 10 of a thing offers 40
    // of it.
    for (const SGReward& line : package.selectPackage) rewards.emplace_back(line.id, line.count * count, 1);
    ItemSelectSys::OpenItemsPreview(ItemSelectType::ItemPackageSelect, std::uint32_t(package.ItemIndex()), rewards,
                                    [id = package.ItemID, count] { Net().ReduceItemOne(id, count, true); });
}
}  // namespace

ItemTipSys::ItemTipSys() = default;
ItemTipSys::~ItemTipSys() = default;

void ItemTipSys::Describe(Class<ItemTipSys>& c) {
    c.base<CGameSystem>().function(
        "OpenItemTip", +[](Rec<ItemBase> item, std::function<void()> func, bool slotClick, std::string showBtmBtns,
                           std::string showLeftBtns, bool showRightRebuild, bool showRightPuton, int warehouseFlag,
                           int bookFlag, bool showRightGems, bool onlyshow) {
            if (!item) return;
            const auto isOn = [](const std::string& flag) {
                return flag.empty() || Value(flag).AsBool();
            };  // or left out
            // The values reach TipFlags by position, so a new order of its fields has to be
            // followed here.
            OpenItemTip(*item,
                        {slotClick, isOn(showBtmBtns), isOn(showLeftBtns), showRightRebuild, showRightPuton,
                         TipFlags::Store(warehouseFlag), TipFlags::Store(bookFlag), showRightGems, onlyshow},
                        std::move(func));
        });
}

void ItemTipSys::OpenItemTip(const ItemBase& item, TipFlags flags, std::function<void()> onLeave) {
    const Ref<ItemTipSys> tip = Instance();
    if (!tip || item.IsNullData()) return;
    // Stored before Take, which reads fromSlotClick.
    tip->flags = flags;
    // Over an open tip this replaces the earlier callback, which then does not run.
    tip->OnCallback = std::move(onLeave);
    tip->Take(item);
    // An open tip is drawn again in place. Closing it first would make SysLeave run the callback
    // that was just stored.
    if (CGameRoot::SystemIsOn(SystemEnum::ItemTip))
        tip->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::ItemTip);
}

void ItemTipSys::Take(const ItemBase& item) {
    m_nowItem = item;
    // Emptied first, so that a thing or a piece without a worn counterpart does not keep the left
    // panel of the tip before.
    m_putItem = {};
    if (item.Type() != ItemType::E_Equip) return;
    // The clicked piece is the worn one: the swap moves it to the left panel and leaves the right
    // one empty.
    if (flags.fromSlotClick) return std::swap(m_nowItem, m_putItem);
    const ItemBase worn(Net().GetCurrentRoleSlotData(int(item.Slot())));
    // The same guid means that the viewed piece is itself the worn one, so there is nothing to
    // compare it with.
    if (worn.ItemGuid() != item.ItemGuid()) m_putItem = worn;
}

void ItemTipSys::SysLeave() {
    Page::SysLeave();
    // The field is emptied before the call, so a callback that opens a tip can store a new one
    // without losing it.
    if (const auto callback = std::exchange(OnCallback, nullptr)) callback();
}

void ItemTipSys::Draw() {
    if (!CtrlUI) return;
    ShowSignature(*CtrlUI->PlayerIDText, *CtrlUI->VersionText);
    // After a click on a slot m_nowItem is empty, so the worn piece has to be asked as well.
    const bool equipment = !m_putItem.IsNullData() || m_nowItem.Type() == ItemType::E_Equip;
    CtrlUI->Horizontal->Show(equipment);
    Show(CtrlUI->SmallPanel, !equipment);
    if (!equipment) return DrawThing();
    DrawEquipment();
    // Going back to the top belongs to a full Draw. Locking, enhancing or changing a gem calls
    // DrawEquipment alone, and the player stays where he was reading.
    for (const Ref<UIEquipTipPanelView>& panel : {CtrlUI->LeftPanel, CtrlUI->RightPanel}) {
        panel->ScrollLooper->Stop();
        panel->ScrollLooper->content->SetAnchoredPosition(Vec2(0));
    }
}

void ItemTipSys::DrawEquipment() {
    // GemReplaceSys calls this when its window closes, and the tip may have lost its view by then.
    if (!CtrlUI) return;
    Show(CtrlUI->LeftPanel, !m_putItem.IsNullData());
    Show(CtrlUI->RightPanel, !m_nowItem.IsNullData());
    if (!m_putItem.IsNullData()) DrawWorn(TipControls::For(m_putItem, flags));
    if (!m_nowItem.IsNullData()) DrawViewed(TipControls::For(m_nowItem, flags));
    // Comes after both panels have been shown or hidden and filled, as it fits them to what they
    // now hold.
    TipPanels::FitEquipPanels(*CtrlUI);
}

// The levels of slot and skill are the player's own, so another player's piece is shown without them.
void ItemTipSys::DrawWorn(const TipControls& controls) {
    TipPanels::EquipOptions options{
        .lock = controls.leftLock, .skillLevel = !flags.onlyshow, .weaponFit = !flags.onlyshow, .gems = true};
    if (controls.leftSockets) options.onSocket = [this](int socket) { ReplaceGem(socket); };
    TipPanels::FillEquip(*CtrlUI->LeftPanel, m_putItem, options);
    CtrlUI->SlotPart->Show(!flags.onlyshow);
    if (!flags.onlyshow) TipPanels::FillSlot(*CtrlUI, m_putItem);
    CtrlUI->LeftBtm->Show(controls.leftBar);
}

void ItemTipSys::DrawViewed(const TipControls& controls) {
    UIItemTipPanelView& view = *CtrlUI;
    // With its gems it is shown as one that some hero wears, and the notes would judge it by him who fights.
    const bool mayBePutOn = !flags.onlyshow && !controls.rightGems;
    TipPanels::FillEquip(*view.RightPanel, m_nowItem,
                         {.lock = controls.rightLock, .weaponFit = mayBePutOn, .gems = controls.rightGems});
    view.BtnRightFuncGrid->Show(controls.rebuild || controls.decompose);
    const std::pair<Ref<Node>, bool> others[] = {{view.PutInWareHouse, controls.intoWarehouse},
                                                 {view.TakeOutWareHouse, controls.outOfWarehouse},
                                                 {view.BtnActive, controls.intoBook},
                                                 {view.BtnTakeOut, controls.outOfBook},
                                                 {view.BtnPutOn, controls.putOn}};
    for (const auto& [button, shown] : others) button->Show(shown);
    // The frame around these buttons would stand empty if none of them were shown.
    view.BtnRightOtherFunc->Show(std::ranges::any_of(others, [](const auto& other) { return other.second; }));
}

void ItemTipSys::DrawThing() {
    UIThingTipPanelView& panel = *CtrlUI->SmallPanel;
    const TipControls controls = TipControls::For(m_nowItem, flags);
    TipPanels::FillThing(panel, m_nowItem);
    // Set even when the picker stays hidden, because Use takes its count from it.
    panel.BatchUse->Set({.most = MostToOpen(m_nowItem)});
    Show(panel.BatchUse, controls.batch);
    panel.BtnFenjie->Show(controls.decompose);
    panel.BtnCom->Show(controls.compose);
    panel.BtnUse->Show(controls.use);
    panel.Btm->Show(controls.decompose || controls.compose || controls.use);
}

// The handlers read m_nowItem and m_putItem at the press, so one binding serves whichever items
// the tip shows later.
void ItemTipSys::BindFunc() {
    const auto compose = [] {
        GemCompSys::OpenGemComp();
        Close();
    };
    // Hands over the stack as it stands; the picker's count plays no part here.
    const auto decomposeStack = [this] {
        Net().ItemDecomp({m_nowItem});
        Close();
    };
    for (Ref<Node> way :
         {CtrlUI->CloseBG, CtrlUI->LeftPanel->CloseBtn, CtrlUI->RightPanel->CloseBtn, CtrlUI->SmallPanel->CloseBtn})
        Bind({{way, ClickSound::Close, Close}});
    Bind({{CtrlUI->SmallPanel->BtnFenjie, SoundId::dismantle, decomposeStack},
          {CtrlUI->SmallPanel->BtnCom, ClickSound::Button, compose},
          {CtrlUI->SmallPanel->BtnUse, ClickSound::Button, [this] { Use(); }}});
    BindWorn();
    BindViewed();
}

void ItemTipSys::BindWorn() {
    // The worn piece is on the left, so its slot is the one the list is opened for.
    const auto replace = [this] {
        EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forSlot, m_putItem.Slot());
        Close();
    };
    Bind({{CtrlUI->LeftPanel->LockClick, ClickSound::None, [this] { LockWorn(); }},
          {CtrlUI->BtnEnhance, ClickSound::None, [this] { Enhance(); }},
          {CtrlUI->BtnChange, ClickSound::Button, replace},
          Gate::Row(CtrlUI->BtnLeftCreate, ClickSound::Button, FunctionId::rebuild, [this] { Rebuild(m_putItem); })});
    // Each of these steps points at the same button, the one that rebuilds the worn piece.
    for (std::uint32_t step : rebuildSteps) GuideSteps::Offer(scope, {{step, CtrlUI->BtnLeftCreate}});
}

void ItemTipSys::BindViewed() {
    // The action comes first, while the tip still shows its item, and the tip closes whatever
    // comes of it.
    const auto andClose = [](std::function<void()> action) {
        return [action] {
            action();
            Close();
        };
    };
    // The book's list is closed too, since its pieces were fixed when it was opened and it would
    // go on offering this one.
    const auto intoBook = [this] {
        Net().PutInEquipBook(m_nowItem.ItemGuid());
        Close();
        CGameRoot::CloseOverlapState(SystemEnum::EquipReplace);
    };
    constexpr ClickSound click = ClickSound::Button;
    Bind({{CtrlUI->RightPanel->LockClick, ClickSound::None, [this] { LockViewed(); }},
          {CtrlUI->BtnFenjie, SoundId::dismantle, [this] { Decompose(); }},
          Gate::Row(CtrlUI->BtnRightCreate, click, FunctionId::rebuild, [this] { Rebuild(m_nowItem); }),
          {CtrlUI->BtnPutOn, click, andClose([this] { Net().PutOnEquip(m_nowItem, true); })},
          {CtrlUI->PutInWareHouse, click, andClose([this] { Net().PutInWareHouse(m_nowItem.ItemGuid()); })},
          {CtrlUI->TakeOutWareHouse, click, andClose([this] { Net().TakeOutWareHouseOne(m_nowItem.ItemGuid()); })},
          {CtrlUI->BtnActive, click, intoBook},
          {CtrlUI->BtnTakeOut, click, andClose([this] { Net().PutOutEquipBook(m_nowItem.ItemID); })}});
}

// Unlike the workbench, the tip plays the sound of the state that the piece leaves.
void ItemTipSys::LockWorn() {
    PlayLockSound(m_putItem.IsLock());
    // A piece that is only shown gets no further than the sound, and its lock stays as it is.
    if (flags.onlyshow) return;
    Net().LockCurrentRoleEquip(m_putItem, !m_putItem.IsLock());
    DrawEquipment();
}

void ItemTipSys::LockViewed() {
    PlayLockSound(m_nowItem.IsLock());
    Net().LockBagEquip(m_nowItem, !m_nowItem.IsLock());
    DrawEquipment();
}

void ItemTipSys::Enhance() {
    const int result = Net().RoleSlotStreng(Net().GetCurrentRoleSlotData(int(m_putItem.Slot())), 1, true);
    PlayClick(result == SlotResult::Done ? SoundId::enhance : SoundId::failure);
    // The result is either a code of SlotResult or a number that goes into the message about the
    // missing material. What remains at or below Refused gives the failure sound and no text.
    if (result == SlotResult::Done)
        DrawEquipment();
    else if (result == SlotResult::AtPlayerLevel)
        MessageTipSys::ShowMessage(slotAtHeroLevelText);
    else if (result > SlotResult::Refused)
        MessageTipSys::ShowMessage(materialMissingText, std::uint32_t(result), 0);
}

void ItemTipSys::Rebuild(const ItemBase& piece) {
    // The callback has to be handed on before Close, since SysLeave empties the field.
    if (!piece.IsNullData()) EquipRebuildSys::OpenEquipRebuild(piece, OnCallback);
    Close();
}

void ItemTipSys::Decompose() {
    // A locked piece is kept, and the tip stays open so that the player can unlock it there.
    if (m_nowItem.IsLock()) return MessageTipSys::ShowMessage(unlockFirstText);
    Net().ItemDecomp({m_nowItem});
    Close();
}

void ItemTipSys::ReplaceGem(int socket) {
    // The tip stays open beneath the gem window and draws itself again when that closes. A piece
    // that is only shown is left out, as GemReplaceSys works on the player's own slots.
    if (!flags.onlyshow) GemReplaceSys::OpenGemReplace(m_putItem.Slot(), socket, [this] { DrawEquipment(); });
}

void ItemTipSys::Use() {
    const std::int64_t count = CtrlUI->SmallPanel->BatchUse->GetCount();
    // For a package the subtype tells what it holds. The first four kinds are opened at once, a
    // package to choose from asks first, and any other subtype leaves the tip open.
    switch (m_nowItem.SubType()) {
        case ItemType::E_Item:
        case ItemType::E_Map:
        case ItemType::E_Equip:
        case ItemType::E_Pet:
            Net().UseItemBox(m_nowItem.ItemGuid(), std::uint32_t(count));
            return Close();
        case ItemType::E_SelectPackage:
            // The choice keeps its own id and count, so the tip can close before the player has
            // decided.
            OfferChoice(m_nowItem, count);
            return Close();
        default:
            return;
    }
}
