/*
 * Lists the monsters of the book with their levels, bonuses and cards, and sums the levels up for
 * the whole page. The rules of raising live here as well: the prices, the highest level and
 * CheckRedOne, on which the info window's buttons and its TryLvup rely. Raising the whole book
 * also goes through TryLvup, which calls back into UpdateUI, so a raise redraws whichever of the
 * two is open. Levels and cards are read from Net() at each drawing and not stored.
 */
#include "game/features/items/books/UIMonsterBookSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/tables/Monsters.h"
#include "game/features/common/Prices.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/books/BookCells.h"
#include "game/features/items/books/UIMonsterBookInfoSys.h"
#include "game/features/items/books/UImbAttrSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/ScriptValues.h"
#include "twins/heroes.h"
#include "views/uimonsterbook/UIMonsterBookItem.h"
#include "views/uimonsterbook/UIMonsterBookPage.h"

DESCRIBED(UIMonsterBookSys);

namespace {
using Book = UIMonsterBookSys;
constexpr int notWrittenText = 10412;
constexpr Color blackColor{7 / 255.f, 7 / 255.f, 7 / 255.f, 1};

void FillRow(UIMonsterBookItemView& view, const ResMonsterData& monster) {
    const auto entry = Net().GetmboneCS(monster.data.chip_id);
    const int level = entry ? entry->lv : 0, needed = Book::GetneedChip(level);
    const std::int64_t chips = entry ? entry->chip_num : 0;
    Book::FillFace(*view.Face, monster, level);
    view.name_Text->SetText(monster.name());
    view.Lv_Text->SetText(level > 0 ? Format("LV:{0}", level) : "LV:-");
    view.attr_Text->SetText(level > 0 ? Book::DescribeBonuses(monster, level) : PageText(notWrittenText));
    view.Progress_Text->SetText(Book::DescribeStock(chips, needed));
    // Capped for cards to spare: 12 of 15 give 0.8, while 20 of 15 would give 1.33. The need is at
    // least 10 from level 0 on, so it never divides by zero.
    view.Progress_Image->SetFill(std::min(float(chips) / float(needed), 1.f));
    view.Red->Show(Book::CheckRedOne(entry));
}

// Looks at level and cards but not at coins, so that PriceOfAll can name a price that the player
// cannot pay yet.
bool HasCards(const Rec<SGMonsterBookOneCS>& entry) {
    return entry && entry->lv < Book::GetHighestLevel() && entry->chip_num >= Book::GetneedChip(entry->lv);
}

// The coins that raising all takes now; when they don't suffice for any entry, the least that one asks.
std::int64_t PriceOfAll() {
    // Walks the list in the order of RaiseAll and spends from a running balance. With 350,000
    // coins and entries at levels 0, 1 and 0, it takes 100,000, passes over 300,000 and takes
    // 100,000, so the price is 200,000. With 50,000 coins nothing fits, and the least, 100,000, is
    // the answer.
    std::int64_t left = std::int64_t(Net().GetCoin()), price = 0, least = 0;
    for (const auto& monster : MonsterBook::GetmonsterbookList()) {
        const auto entry = Net().GetmboneCS(monster->data.chip_id);
        if (!HasCards(entry)) continue;
        const std::int64_t coins = Book::GetneedCoin(entry->lv);
        if (coins <= left) left -= coins, price += coins;
        // Zero stands for no entry seen yet, as every level has a price. It stays zero when no
        // entry has its cards.
        least = least ? std::min(least, coins) : coins;
    }
    return price ? price : least;
}
}  // namespace

UIMonsterBookSys::UIMonsterBookSys() = default;
UIMonsterBookSys::~UIMonsterBookSys() = default;

void UIMonsterBookSys::Describe(Class<UIMonsterBookSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSys", &OpenSys)
        .function("GetmonsterbookList", &MonsterBook::GetmonsterbookList)
        .function("GetMonsterChips", &MonsterBook::GetMonsterChips)
        .function("GetneedChip", &GetneedChip)
        .function("GetneedCoin", &GetneedCoin)
        .function("CheckRed", &CheckRed)
        .method("UpdateUI", &UIMonsterBookSys::UpdateUI);
}

int UIMonsterBookSys::GetHighestLevel() { return Config(ConfigId::highestMonsterBookLevel); }

bool UIMonsterBookSys::CheckRedOne(const Rec<SGMonsterBookOneCS>& entry) {
    return HasCards(entry) && Net().GetCoin() >= GetneedCoin(entry->lv);
}

bool UIMonsterBookSys::CheckRed() { return std::ranges::any_of(Net().Getmblist(), CheckRedOne); }

std::string UIMonsterBookSys::DescribeBonuses(const ResMonsterData& monster, int level) {
    std::string text;
    for (const Rec<ResGroupData>& group : monster.buffGroup) {
        // Each group is described alone, so that it can be greyed on its own. One that yields no
        // text at this level leaves no blank line.
        const std::string line = AppHelper::GetbuffgroupDesc({group}, level, 1);
        if (line.empty()) continue;
        if (!text.empty()) text += '\n';
        text += Net().Checkmb_lock(*group) ? line : GameItemHelper::GetStrWithColor(line, TextColor::Normal_Gray);
    }
    return text;
}

void UIMonsterBookSys::FillFace(UIMonsterFaceView& face, const ResMonsterData& monster, int level) {
    SetItemIcon(face.ItemIcon_Image, monster.data.chip_id);
    face.ItemIcon_Image->SetColor(level > 0 ? Color{} : blackColor);
    face.Lock->Show(level == 0);
    // Only the number of stars matters, so the cells have nothing to fill in.
    face.Stars->BindDataSource(monster.data.star, [](Node&, int) {});
}

std::string UIMonsterBookSys::DescribeStock(std::int64_t owned, std::int64_t needed) {
    // Just enough counts as enough: 15 of 15 is green, 14 of 15 red.
    return Format("<color={0}>{1}</color>/{2}", owned < needed ? "#FF0000" : "#00FF00", ShortNumber(owned),
                  ShortNumber(needed));
}

void UIMonsterBookSys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::MonsterBook); }},
          {CtrlUI->BtnBookAttr, ClickSound::Button, [] { UImbAttrSys::OpenSys(); }},
          {CtrlUI->UpAllBtn, ClickSound::Button, [this] { RaiseAll(); }}});
    RedDots::Show(scope, {{CtrlUI->NewPointRed, {UImbAttrSys::HasNewPoint}}});
    CtrlUI->ScrollLooper->onCellInit = [](Ref<ScrollViewCell> cell, int index) {
        FillRow(*cell->GetNode().Get<UIMonsterBookItemView>(), *MonsterBook::GetmonsterbookList()[index]);
    };
    CtrlUI->ScrollLooper->onCellClick = [](Ref<ScrollViewCell>, int index) {
        PlayClick();
        UIMonsterBookInfoSys::OpenSys(MonsterBook::GetmonsterbookList()[index]);
    };
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { DrawPrice(); });
    scope.Listen(Pb::CNetMsgID::E_UpdateHero, [this] { UpdateUI(false); });  // other bonuses may be in use
    ShowPlayerId(*CtrlUI->PlayerIDText);
}

void UIMonsterBookSys::DrawPrice() { CtrlUI->UpAllPrice->ShowPrice(AppHelper::coin_stone, PriceOfAll()); }

void UIMonsterBookSys::UpdateUI(bool backToStart) {
    if (!CtrlUI) return;
    const auto& monsters = MonsterBook::GetmonsterbookList();
    // Progress counts levels, not entries: with 40 monsters and a highest level of 10, a sum of
    // 100 levels reads 100/400 and fills a quarter.
    const int most = monsters.Count() * GetHighestLevel();
    int levels = 0;
    for (const auto& monster : monsters)
        if (const auto entry = Net().GetmboneCS(monster->data.chip_id)) levels += entry->lv;
    CtrlUI->Progress_Text->SetText(Format("{0}/{1}", levels, most));
    CtrlUI->Progress_Image->SetFill(most > 0 ? float(levels) / float(most) : 0);
    CtrlUI->MonsterBookPoint->SetText(
        Format("{0}/{1}", Net().GetMonsterBookUsedPoint(Net().GetmbpageIndex()), Net().GetMonsterBookTtoalPoint()));
    DrawPrice();
    CtrlUI->ScrollLooper->BindDataSource(monsters, backToStart);
}

void UIMonsterBookSys::RaiseAll() {
    // Each entry is tried once per press. One that cannot be paid doesn't end the pass, since a
    // later one may be cheaper.
    for (const auto& monster : MonsterBook::GetmonsterbookList())
        UIMonsterBookInfoSys::TryLvup(Net().GetmboneCS(monster->data.chip_id));
}
