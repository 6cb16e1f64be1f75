/*
 * Shows one chest and runs what is pressed on its page. clickedUID is the key: Draw and UseStone
 * each build a new MapBoxOffer from it, so they work with the stones and affixes of that moment.
 * Using a stone redraws nothing here; the page follows the E_UpdateBox message. The chosen stone
 * outlives a redraw while it is still offered. Otherwise DrawStones picks another and marks that
 * in otherStone, which holds UseStone back.
 */
#include "game/features/battle/MapBoxSys.h"

#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Stages.h"
#include "game/features/common/names/TextId.h"
#include "game/fight/maps/MapBoxOffer.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIBagItem.h"

namespace {
constexpr std::pair<std::uint32_t, int> stoneTips[] = {
    {AppHelper::green_stone_1, 10227}, {AppHelper::blue_stone_1, 10228},   {AppHelper::pink_stone_1, 10229},
    {AppHelper::touch_stone_1, 10230}, {AppHelper::recast_stone_1, 10231}, {AppHelper::map_wash_stone_1, 10232}};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::MapBox); }
bool Offers(const MapBoxOffer& offer, std::uint32_t stone) {
    return std::ranges::count(offer.stones, stone, &SGReward::id) > 0;
}
}  // namespace

DESCRIBED(MapBoxSys);

void MapBoxSys::Describe(Class<MapBoxSys>& c) {
    c.base<CGameSystem>()
        .function("OpenMapBox", &MapBoxSys::OpenMapBox)
        .function("GetTipText", &MapBoxSys::GetTipText)
        .method("UpdatePanel", &MapBoxSys::Draw);
}

// Close comes first because SysLeave clears the callback, and one stored earlier could be lost
// with the old page. Both values are set before the page is opened, since Draw reads clickedUID.
void MapBoxSys::OpenMapBox(int uid, std::function<void()> opened) {
    Close();
    Instance()->clickedUID = uid;
    Instance()->callback = std::move(opened);
    CGameRoot::OverlapState(SystemEnum::MapBox);
}

// Zero means that no stone is chosen. The name in the text is that of the stone asked for, not of
// the table entry that it matched. A stone without an entry gets an empty tip.
std::string MapBoxSys::GetTipText(std::uint32_t stone) {
    if (stone == 0) return PageText(TextId::nothing);
    for (const auto& [item, text] : stoneTips)
        if (Stages::IsAny(stone, item)) return PageText(text, GameItemHelper::GetItemNameColorByItemId(stone));
    return "";
}

void MapBoxSys::SysEnter() {
    Page::SysEnter();
    // A change marked before this point would hold back the first press, although the player has
    // not seen another choice yet.
    otherStone.End();
    Rest();
    if (CtrlUI) hold.Take(FightHold::Both);  // or the boss would be called under the page
}

// Leaving the map or a decided fight closes the page without opening the chest, because SysLeave
// drops the callback.
void MapBoxSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_UpdateBox, [this] { Draw(); });
    scope.Listen(GameMsgID::E_LeaveMap, Close);
    scope.Listen(BattleCourse::Instance()->fightDecided, Close);
}

// Both stone buttons run UseStone, as the chosen stone decides what happens; DrawStones shows at
// most one of them.
void MapBoxSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->BtnChange, SoundId::level, [this] { UseStone(); }},
          {CtrlUI->BtnRebuild, SoundId::level, [this] { UseStone(); }},
          {CtrlUI->BtnEnter, SoundId::level, [this] { OpenBox(); }}});
}

void MapBoxSys::Draw() {
    const MapBoxOffer offer(clickedUID);
    // Scripts can call this as UpdatePanel while the page is closed, and the chest may be gone.
    // What was drawn before then stays.
    if (!CtrlUI || !offer.box) return;
    const ResMapBoxData& box = *offer.box;
    const int quality = int(box.quality);
    CtrlUI->MapWordTxt->SetText(offer.affixText);
    CtrlUI->LvText->SetText(PageText(TextId::monsterLevel, MapSceneSys::Instance()->mapTab->level));
    SetPicture(CtrlUI->RightTopGemFlag, GameItemHelper::GetQualityFlagStr(quality));
    SetPicture(CtrlUI->Quality_Image, GameItemHelper::GetQualityPath(quality));
    UIManager::Instance()->LoadUITextrue(*CtrlUI->ItemIcon_Image, box.icon_bundle, box.icon_name);
    CtrlUI->NameText->SetText(GameItemHelper::GetStringColorByQuality(box.name(), quality));
    CtrlUI->DescText->SetText(box.desc());
    CtrlUI->Desc2Text->SetText(box.autor());
    DrawStones(offer);
}

// With nothing chosen yet, the wash stone is tried first. If the choice is not on offer, the first
// stone replaces it, or 0 when there are none, which hides both buttons. SysLeave keeps the
// choice, so the next chest starts from it.
void MapBoxSys::DrawStones(const MapBoxOffer& offer) {
    if (m_selectStone == 0) m_selectStone = offer.washStone;
    if (!Offers(offer, m_selectStone)) {
        m_selectStone = offer.stones.empty() ? 0 : offer.stones[0].id;
        otherStone.Begin();
    }
    // The list is copied into the function, since offer belongs to the caller and may be gone when
    // a cell is filled later.
    CtrlUI->ItemPanel->BindDataSource(offer.stones.Count(), [this, stones = offer.stones](Node& cell, int index) {
        FillStone(cell, stones[std::size_t(index)]);
    });
    CtrlUI->TipText->SetText(GetTipText(m_selectStone));
    CtrlUI->BtnRebuild->Show(m_selectStone == AppHelper::map_wash_stone_1);
    CtrlUI->BtnChange->Show(m_selectStone != AppHelper::map_wash_stone_1 && m_selectStone != 0);
}

void MapBoxSys::FillStone(Node& cell, const SGReward& stone) {
    // A press is the player's own choice, so it ends the hold on UseStone. Draw then renews the
    // mark, the tip and the buttons together.
    FillStoneCell(cell, stone, stone.id == m_selectStone, [this, id = stone.id] {
        m_selectStone = id;
        otherStone.End();
        Draw();
    });
}

// While otherStone is fresh, the stone under the button was swapped without the player choosing
// it, and a press must not spend it. A stone that is no longer offered ends quietly; a failed Use
// is reported as too few.
void MapBoxSys::UseStone() {
    if (otherStone.IsFresh()) return;
    const MapBoxOffer offer(clickedUID);
    if (!Offers(offer, m_selectStone) || offer.Use(m_selectStone)) return;
    MessageTipSys::ShowMessage(PageText(SharedText::tooFew, GameItemHelper::GetItemNameColorByItemId(m_selectStone)));
}

void MapBoxSys::OpenBox() {
    // The callback is emptied before it runs, so it cannot run a second time if it leads back
    // here. Without one, the page just closes.
    if (const auto open = std::exchange(callback, nullptr)) open();
    Close();
}

void MapBoxSys::SysLeave() {
    hold.End();
    callback = nullptr;
    Page::SysLeave();
}
