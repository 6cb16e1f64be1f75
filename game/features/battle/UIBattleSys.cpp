#include "game/features/battle/UIBattleSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "twins/heroes.h"

namespace {
constexpr int notOpenYet = 100900;
constexpr std::uint64_t shortenFrom = 100000;
}  // namespace

void UIBattleSys::AddListener() {
    for (Pb::CNetMsgID id : {Pb::CNetMsgID::E_UpdateCoin, Pb::CNetMsgID::E_UpdateExp, Pb::CNetMsgID::E_UpdateLevel})
        scope.Listen(id, [this] { Draw(); });
    scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
}

void UIBattleSys::BindFunc() {
    const std::pair<Ref<Node>, SystemEnum> buttons[] = {
        {CtrlUI->HeroBtn, SystemEnum::RoleEquip}, {CtrlUI->BagBtn, SystemEnum::Bag},
        {CtrlUI->MapBtn, SystemEnum::Map},        {CtrlUI->PetBtn, SystemEnum::Pet},
        {CtrlUI->ShopBtn, SystemEnum::Shop},      {CtrlUI->SettingBtn, SystemEnum::Setting}};
    std::vector<ButtonRow> rows;
    for (const auto& [button, system] : buttons)
        rows.emplace_back(button, ClickSound::Button, [system] { Open(system); });
    Bind(std::move(rows));
}

void UIBattleSys::Open(SystemEnum id) {
    CGameSystem* system = CGameRoot::GetSystem(id);
    if (system && system->HasPage())
        CGameRoot::OverlapState(id);
    else
        MessageTipSys::ShowMessage(notOpenYet);
}

void UIBattleSys::Draw() {
    if (!CtrlUI) return;
    const CNetSys& net = *CNetSys::Instance();
    const SGExpCS& exp = *net.expCS;
    Rec<SGRolePlayerOneCS> player = net.GetRolePlayer();
    Rec<ResHeroData> hero = player ? GetRecordById<ResHeroData>(player->hero_id) : nullptr;
    CtrlUI->NameText->SetText(hero ? hero->name() : "");
    CtrlUI->LevelText->SetText(ToText(exp.level));
    const double grown = exp.levelUp_exp ? double(exp.exp) / double(exp.levelUp_exp) : 0;
    CtrlUI->ExpFill->SetFill(float(grown));
    CtrlUI->ExpText->SetText(Format("{0:0}%", std::floor(grown * 100)));
    CtrlUI->CoinText->SetText(GameItemHelper::LongNumToStr(exp.coin, shortenFrom));
    CtrlUI->DiamondText->SetText(GameItemHelper::LongNumToStr(exp.gold, shortenFrom));
}
