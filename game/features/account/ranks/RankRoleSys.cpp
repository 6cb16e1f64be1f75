/*
 * Shows one ranked player's hero in an overlay drawn from serverData, the record that OpenSys last
 * stored. Draw wraps this record as a player state, so that the shared helpers for equipment,
 * skills and titles read the ranked player and not the local one. The buttons pass parts of the
 * same record on to the talent tree and the monster book. OpenSys stores the record before it asks
 * for the overlay, since drawing takes its data from there.
 */
#include "game/features/account/ranks/RankRoleSys.h"

#include "game/features/account/ranks/RankPanel.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/MonthCardFrame.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/items/books/UImbAttrSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/account/MonthCardTerms.h"
#include "game/player/heroes/HeroDataCache.h"
#include "schema/net/rank.pb.h"
#include "twins/SGUtils.h"
#include "twins/rank.h"
#include "views/uirank/UIRankRoleInfo.h"
#include "views/uirole/WearEquipCell.h"

DESCRIBED(RankRoleSys);

namespace {
constexpr int ownPage = -1;  // of talents and of the monster book: the one that the suit uses
constexpr SuitCells::SkillWords skillWords{.name = 806201, .damage = 10584, .noSkill = 806202, .noDamage = 806203};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::RankRoleInfo); }

// The first title marked as worn counts. The result is null when none is worn, and DrawHead then
// hides the icon.
Rec<ResTitleData> WornTitle(const PlayerState& player) {
    for (const Rec<SGTitleOneCS>& title : player.GetTitleData())
        if (title->is_wear) return GetRecordById<ResTitleData>(title->id);
    return {};
}
}  // namespace

// Starts with an empty record instead of null, because BindFunc and Draw read serverData without a
// check, and OpenSys can be called without data.
RankRoleSys::RankRoleSys() : serverData(SGUtils::ToSafe(Pb::RankRoleOneCS())) {}
RankRoleSys::~RankRoleSys() = default;

void RankRoleSys::Describe(Class<RankRoleSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).method("GetRolePlayer", &RankRoleSys::GetRolePlayer);
}

void RankRoleSys::OpenSys(Rec<SGRankRoleOneCS> data) {
    // Through the message, so that it is a copy and a missing part is an empty record.
    if (data) Instance()->serverData = SGUtils::ToSafe(SGUtils::SafeTo(*data));
    CGameRoot::OverlapState(SystemEnum::RankRoleInfo);
}

Rec<SGRolePlayerOneCS> RankRoleSys::GetRolePlayer() const { return RankedPlayer(serverData).GetRolePlayer(); }

void RankRoleSys::BindFunc() {
    // The buttons hold this record themselves. OpenSys puts a new record into serverData and does
    // not change the old one, so an open page's buttons stay with the player they were bound for.
    const Rec<SGRankRoleOneCS> shown = serverData;
    // The talent tree closes every overlay, so this one comes back after it.
    const auto showTalents = [shown] {
        TalentSys::Open(shown->talent, shown->rolePlayerCS, true, ownPage, [] { OpenSys(); });
    };
    Bind({{CtrlUI->CloseRoleViewBtn, ClickSound::Close, Close},
          {CtrlUI->TalentBtn, ClickSound::Close, showTalents},
          {CtrlUI->MonsterBtn, ClickSound::Close,
           [shown] { UImbAttrSys::OpenSys(true, shown->monsterbook, shown->rolePlayerCS, ownPage); }}});
}

void RankRoleSys::Draw() {
    const RankedPlayer player(serverData);
    DrawHead(player);
    ShowRankedHero(*CtrlUI->model, serverData->rolePlayerCS);
    DrawEquipment(player);
    const HeroDataCache mainRole(GetRolePlayer(), serverData);
    for (const Ref<SkillHoleCellView>& cell : CtrlUI->Skills)
        SuitCells::SetSkillHoleView(*cell, mainRole, player, skillWords);
}

void RankRoleSys::DrawHead(const PlayerState& player) {
    const SGAccountDataCS& account = *serverData->account;
    const DateTime now = PlatformTime::Now();
    const Rec<SGRolePlayerOneCS> suit = GetRolePlayer();
    // 0 stands for no portrait, and the image is then hidden instead of loaded.
    const std::uint32_t portrait = suit ? SuitCells::PortraitOf(*suit) : 0;
    Show(CtrlUI->HeadImg, portrait != 0);
    if (portrait != 0) SetPicture(CtrlUI->HeadImg, portrait);
    CtrlUI->LevelText->SetText(ToText(serverData->level));
    ShowMonthCardFrame(*CtrlUI->MonthCard,
                       IsFreeOfVideos(account, now) ? BestMonthCard(account, now) : MonthCardType::None);

    const Rec<ResTitleData> title = WornTitle(player);
    Show(CtrlUI->TheTItleIcon, bool(title));
    if (!title) return;
    UIManager::Instance()->LoadUITextrue(*CtrlUI->TheTItleIcon, title->icon_path);
    CtrlUI->TitleName->SetText(title->name());
}

void RankRoleSys::DrawEquipment(const PlayerState& player) {
    // An empty suit takes the place of a missing one, so that each cell is still drawn and the
    // slot lookup has a record to search.
    const Rec<SGRolePlayerOneCS> suit = GetRolePlayer() ? GetRolePlayer() : Rec<SGRolePlayerOneCS>::Make();
    for (WearEquipCellView* cell : CtrlUI->BtnEquipGrid->GetAllBelow<WearEquipCellView>()) {
        SuitCells::SetSlotEquipView(*cell, *suit, true, player);
        // The slot is looked up now and kept by the handler. An empty slot opens no tip, but its
        // cell is still marked as chosen.
        const auto press = [this, cell, slot = SuitCells::FindSlot(*suit, EquipSlot::Of(*cell))] {
            if (slot) ItemTipSys::OpenItemTip(ItemBase(slot), TipFlags::Ranked());
            Select(cell);
        };
        Bind({{cell->ImageClick, ClickSound::Button, press}});
    }
    // No cell equals null, so this takes the mark off all of them.
    Select(nullptr);
}

void RankRoleSys::Select(const WearEquipCellView* chosen) {
    // A call while the page has no view does nothing.
    if (!CtrlUI) return;
    for (WearEquipCellView* cell : CtrlUI->BtnEquipGrid->GetAllBelow<WearEquipCellView>())
        Show(cell->UIBagItem->Select_Image, cell == chosen);
}
