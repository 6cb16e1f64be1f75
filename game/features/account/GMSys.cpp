/*
 * Turns the buttons of the developer page into grants on the player's data. BindFunc ties each
 * button to an action; the amounts go through Read, which refuses text that is no fitting number,
 * and then through Grant or GrantItem to AddItemOne. Nothing is kept between presses.
 */
#include "game/features/account/GMSys.h"

#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "game/player/account/DeveloperGifts.h"
#include "views/uigm/UIGMPage.h"

DESCRIBED(GMSys);

namespace {
// Blanks may stand anywhere. What is no number of that type is nothing.
template <class Number>
std::optional<Number> Read(const InputField& field) {
    // Blanks are removed first, so "1 000" reads as 1000. The range check then refuses what the
    // cast would change, such as -1 for an unsigned type.
    const std::optional<std::int64_t> number = ParseInt(Replace(field.GetText(), " ", ""));
    if (!number || !std::in_range<Number>(*number)) return {};
    return Number(*number);
}

void Grant(std::uint32_t item, std::int64_t count) {
    // Callers turn an unreadable field into 0, which stops here together with negative amounts.
    if (count >= 1) Net().AddItemOne(item, std::uint32_t(count));  // the low 32 bits
}
}  // namespace

GMSys::GMSys() = default;
GMSys::~GMSys() = default;

void GMSys::Describe(Class<GMSys>& c) {
    c.base<CGameSystem>()
        .function("SetmbFull", &DeveloperGifts::SetmbFull)
        .function("ImproveAllSkill", &DeveloperGifts::ImproveAllSkill);
}

void GMSys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::GM); };
    // Reads the field when a button is pressed, not when the page is bound.
    const auto money = [this] { return Read<std::int64_t>(*CtrlUI->MoneyInputField).value_or(0); };
    constexpr ClickSound silent = ClickSound::None;
    Bind({{CtrlUI->CloseBG, SoundId::pageClose, close},
          {CtrlUI->CloseBtn, SoundId::pageClose, close},
          {CtrlUI->GoldButton, silent, [money] { Grant(AppHelper::coin_stone, money()); }},
          {CtrlUI->DiamondButton, silent, [money] { Grant(AppHelper::gold_stone, money()); }},
          {CtrlUI->ExpButton, silent,
           [this] { Grant(AppHelper::exp_stone, Read<int>(*CtrlUI->ExpInputField).value_or(0)); }},
          {CtrlUI->ItemButton, silent, [this] { GrantItem(); }},
          {CtrlUI->NiubiButton, silent, DeveloperGifts::GrantBundle},
          {CtrlUI->ChengbaoButton, silent, [] { CGameRoot::SwitchStateSington(SystemEnum::Map); }}});
}

void GMSys::GrantItem() {
    const auto id = Read<std::uint32_t>(*CtrlUI->ItemIDInputField);
    const auto count = Read<int>(*CtrlUI->ItemNumInputField);
    const InputField& qualityField = *CtrlUI->ItemQualityInputField;
    // A blank quality means 1. Text that cannot be read stays without a value and so prevents the
    // grant below.
    const auto quality = Trim(qualityField.GetText()).empty() ? 1u : Read<std::uint32_t>(qualityField);
    if (id && count && quality) Net().AddItemOne(*id, *count, *quality);
}
