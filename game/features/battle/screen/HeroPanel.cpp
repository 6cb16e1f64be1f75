/*
 * Keeps the top of the battle screen in step with two sources. Experience, money, face and month
 * card come from the player's data and are redrawn by Draw and by the messages the constructor
 * listens to. Bars, buffs and pet come from the main hero and are read afresh in Update, where
 * remembered values spare texts and icons that would not change. The buff list and the card's
 * description are panels that open on demand; the open buff list follows the buffs from then on.
 */
#include "game/features/battle/screen/HeroPanel.h"

#include "game/core/framework/PlatformTime.h"
#include "game/core/framework/SceneHelpers.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/resources/UIManager.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/HeroFace.h"
#include "game/features/common/hud/MonthCardFrame.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Pet.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/CNetSys.h"
#include "views/uibattle/BuffItem.h"
#include "views/uibattle/UIBattle.h"
#include "views/uiheadbar/UIHeadBarBuff.h"

namespace {
constexpr int buffsInRow = 7, buffLines = 7;  // more lines scroll
constexpr float buffLineHeight = 112, buffWindowFrame = 78;
constexpr std::uint32_t levelUpEffect = 11200019;
constexpr float levelUpSeconds = 3;
constexpr int foreverText = 10417, daysText = 10418, hoursText = 10419;
constexpr int cardOneText = 10413, cardTwoText = 10414, cardThreeText = 10415, cardForeverText = 10416;
constexpr int alsoCardOneText = 10430, alsoCardTwoText = 10431;

const BuffList& GetHeroBuffs() {
    // The result is a reference, so the empty list must outlive the call. It lets callers treat a
    // missing hero like one without buffs.
    static const BuffList none;
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    return hero ? hero->m_buffMgr->GetIconBuff() : none;
}

// A maximum of 0 gives an empty bar instead of a division by zero.
float Share(double part, double whole) { return whole > 0 ? float(part / whole) : 0; }

void ShowLevelUp() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return;
    AudioMgr::PlaySound(std::uint32_t(SoundId::rise));
    const Ref<GopoolRes> effect = ResMgr::CreateGoRes(levelUpEffect, false, hero->m_position, {0, 0, 1});
    if (!effect) return;
    effect->obj()->SetParent(&hero->GetPos(E_RolePos::E_Foot));
    // The effect hangs at the hero's foot and moves with him; this component ends it after three
    // seconds.
    effect->AddComponent<ObjectDelayDestroy>()->Init(effect, levelUpSeconds);
    hero->modelRes->AddChild(effect);
}

std::string GetCardTimeText(MonthCardType card) {
    if (card == MonthCardType::CardForever) return PageText(foreverText);
    // Whole hours, cut down: 23 and a half hours read as 23 hours, and 50 hours as 2 days. The
    // forever card has returned before this, so its end is not reckoned.
    const int hours = int((Net().GetNoAdEndTime() - PlatformTime::Now()) / 3600);
    return hours < 24 ? PageText(hoursText, hours) : PageText(daysText, hours / 24);
}

// The best card, then the lesser ones that still run.
std::string GetCardDesc(MonthCardType card) {
    const CNetSys& net = Net();
    const auto dated = [](int text, DateTime end) { return PageText(text, end.Year(), end.Month(), end.Day()); };
    // Brings its own line break, so a lesser card that has ended leaves no empty line behind.
    const auto also = [&](int text, DateTime end) { return end > PlatformTime::Now() ? "\n" + dated(text, end) : ""; };
    switch (card) {
        case MonthCardType::CardOne:
            return dated(cardOneText, net.GetNoAdEndTime());
        case MonthCardType::CardTwo:
            return dated(cardTwoText, net.GetAdCardEndTimeTwo()) + also(alsoCardOneText, net.GetAdCardEndTimeOne());
        case MonthCardType::CardThree:
            return dated(cardThreeText, net.GetAdCardEndTimeThree()) +
                   also(alsoCardTwoText, net.GetAdCardEndTimeTwo()) + also(alsoCardOneText, net.GetAdCardEndTimeOne());
        default:
            return PageText(cardForeverText);
    }
}
}  // namespace

HeroPanel::HeroPanel(UIBattleView& view) : view(view), buffRow(*view.BuffTable, buffsInRow) {
    view.BuffDescPanel->Show(false);
    view.AdMonthCardDesc->Show(false);
    scope.Listen(Pb::CNetMsgID::E_UpdateExp, [this] { DrawExp(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { DrawMoney(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateLevel, ShowLevelUp);
    scope.Listen(Pb::CNetMsgID::E_UpdateVIP, [this] { DrawMonthCard(); });
    // The time left is counted in hours, so the hourly message is enough to keep its text current.
    scope.Listen(Pb::CNetMsgID::E_Time_OneHour, [this] { DrawMonthCard(); });
    scope.Listen(GameMsgID::E_UpdateHero, [&view = view] { ShowHeroFace(view.HeadImg); });
}

void HeroPanel::Draw() {
    ShowHeroFace(view.HeadImg);
    DrawExp();
    DrawMoney();
    DrawMonthCard();
}

void HeroPanel::DrawExp() {
    const CNetSys& net = Net();
    view.ExpText->SetText(net.IsAtHighestLevel() ? PageText(TextId::highestLevel)
                                                 : Format("{0}/{1}", net.GetExp(), net.GetExpMax()));
    view.ImageSliderExp->SetFill(net.GetExpShare());
    view.LevelText->SetText(ToText(net.GetLevel()));
}

void HeroPanel::DrawMoney() {
    view.TextCoinTotal->SetText(ShortNumber(std::int64_t(Net().GetCoin())));
    view.TextDiamondTotal->SetText(ShortNumber(std::int64_t(Net().GetDiamond())));
}

void HeroPanel::DrawMonthCard() {
    const MonthCardType card = GetShownMonthCard();
    ShowMonthCardFrame(*view.MonthCard, card);
    view.AdCardBtn->Show(card != MonthCardType::None);
    // Without a card the button is hidden, and the text keeps what it last said.
    if (card != MonthCardType::None) view.LastDay->SetText(GetCardTimeText(card));
}

void HeroPanel::OpenCardDesc() {
    DrawMonthCard();  // it may have run out since it was drawn
    // DrawMonthCard has just set this button by the card that is shown, so a hidden button means
    // there is nothing to describe.
    if (!view.AdCardBtn->IsShown()) return;
    view.CardDescTxt->SetText(GetCardDesc(GetShownMonthCard()));
    view.AdMonthCardDesc->Show(true);
}

void HeroPanel::Update() {
    const Hero* hero = RoleManager::Instance()->mainRole.Get();
    if (hero) UpdateBars(*hero);
    // Called without a hero too, so that the pet's part is hidden then.
    UpdatePet(hero);
    const BuffList& buffs = GetHeroBuffs();
    // The button and the open list depend on the same ids and rounded times as the row, so they
    // can wait until the row reports a change.
    if (!buffRow.Update(buffs)) return;
    view.BuffBtn->Show(!buffs.empty());
    // If the last buff has just ended, filling the list also closes its panel.
    if (view.BuffDescPanel->IsShown()) FillBuffList(buffs);
}

void HeroPanel::UpdateBars(const Hero& hero) {
    const RoleData& data = *hero.m_roleData;
    const float life = hero.mIsDead ? 0 : data.hpRate();  // the fallen regenerate too
    view.ImageSliderHP->SetFill(life);
    // The bar is set on each step, but its text is built only when the share differs from the one
    // last taken.
    if (hpRate.Take(life)) view.HPText->SetText(GetPercentText(life));
    view.ImageSliderPool->SetFill(data.mpRate());
    if (mpRate.Take(data.mpRate())) view.MPText->SetText(GetPercentText(data.mpRate()));
    view.SliderHPPool->SetFill(Share(double(data.hpPool()), double(data.MaxHpPool())));
    view.SliderMPPool->SetFill(Share(data.mpPool(), data.MaxMpPool()));
    view.MgStayImg->GetNode().Show(data.stayMP > 0);
    // With 30 held back out of a total of 120, a quarter of this image is filled.
    view.MgStayImg->SetFill(Share(data.stayMP, data.MaxTotalMP()));
}

void HeroPanel::UpdatePet(const Hero* hero) {
    // A missing hero, a missing pet holder, an empty role in it or a role that is no Pet all end
    // in null, and the pet's part is hidden.
    RoleBase* companion = hero && hero->m_rolePet ? hero->m_rolePet->petRole.Get() : nullptr;
    const Pet* pet = companion ? CastTo<Pet>(*companion) : nullptr;
    view.PetBlood->Show(pet);
    if (!pet) return;
    // The pair is new when another pet comes or the same one rises a level; either way both the
    // level and the picture are set. It is kept while the part is hidden, so the same pet returns
    // without loading its picture again.
    if (petAndLevel.Take({pet->m_resId, pet->level})) {
        view.PetLv->SetText(ToText(pet->level));
        UIManager::Instance()->LoadUITextrue(*view.PetHeadImg, pet->resData->head_icon);
    }
    view.PetBloodImg->SetFill(pet->mIsDead ? 0 : pet->m_roleData->hpRate());
    view.PetHeadImg->SetGrey(pet->mIsDead);
    view.PetDeadCD->Show(pet->mIsDead);
    // Rounded up, so that 0.2 seconds still read as 1, and 0 appears only when the time is over.
    const int seconds = int(std::ceil(pet->reviveLeftTime));
    if (petSeconds.Take(seconds)) view.PetDeadCDNum->SetText(ToText(seconds));
}

void HeroPanel::OpenBuffList() { FillBuffList(GetHeroBuffs()); }

void HeroPanel::FillBuffList(const BuffList& buffs) {
    // With no buffs the panel closes, whether the player asked for it or the last buff ran out
    // while it was open.
    view.BuffDescPanel->Show(!buffs.empty());
    // Three buffs give 78 + 3 * 112 = 414. From seven on the height stays at 78 + 7 * 112 = 862.
    view.BuffWindow->GetRect().SetHeight(buffWindowFrame + buffLineHeight * float(std::min(buffs.Count(), buffLines)));
    // The callback holds its own list, as the parameter is a reference that may not last until a
    // cell is filled.
    view.BuffGrid->BindDataSource(buffs.Count(), [buffs](Node& cell, int index) {
        const BuffBase& buff = *buffs[std::size_t(index)];
        const UIBuffCellView& line = *cell.Get<UIBuffCellView>();
        // Green is kept for gains; a buff of another kind gets the other colour.
        const bool helps = buff.resData->buffEnum == BuffEnum::E_BuffGain;
        FillBuff(*line.UIHeadBarBuff, buff);
        line.BuffName->SetText(GreenOrRed(buff.resData->name(), helps));
        line.BuffDesc->SetText(buff.resData->desc());
    });
}
