/*
 * Describes each setting by a constant object that holds a key, a default and perhaps a hook,
 * while the value itself lies in SGPrefs and is read again at each call. Set stores the value and
 * then runs the hook; reading never runs it, so ApplyToDevice has to hand the stored sleep choice
 * to the device at the start. Questions by quality pick a switch from a table, and Describe offers
 * the same objects to scripts as properties.
 */
#include "game/player/platform/GameSettings.h"

#include "engine/device/Device.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/Notify.h"
#include "game/core/records/SGPrefs.h"

DESCRIBED(GameSettings);

namespace {
// Set clamps the value to 1 to 3 before it calls this, which keeps the index within the table: 2
// picks index 1, ComplexTaiWan. Without a game root the language is not switched here, but the
// event still goes out.
void ChangeLanguage(int setting) {
    constexpr Language languages[] = {Language::Chinese, Language::ComplexTaiWan, Language::English};
    if (CGameRoot::Instance()) CGameRoot::Instance()->SetLanguage(languages[setting - 1]);
    Notify::Event::Firedelay(GameMsgID::E_Language_Set);
}
}  // namespace

const SettingSwitch GameSettings::NeverSleepToggle{"NeverSleepToggle", false, Device::KeepAwake};
const SettingSwitch GameSettings::DamToggle{"DamToggle", true};
const SettingSwitch GameSettings::MonsterBloodToggle{"MonsterBloodToggle", true};
const SettingSwitch GameSettings::HitFxToggle{"HitFxToggle", true};
const SettingSwitch GameSettings::SixHolesToggle{"SixHolesToggle", true};
const SettingSwitch GameSettings::AutoWhiteToggle{"AutoWhiteToggle", false};
const SettingSwitch GameSettings::AutoGreenToggle{"AutoGreenToggle", false};
const SettingSwitch GameSettings::AutoBlueToggle{"AutoBlueToggle", false};
const SettingSwitch GameSettings::AutoPinkToggle{"AutoPinkToggle", false};
const SettingSwitch GameSettings::WhiteToggle{"WhiteToggle", true};
const SettingSwitch GameSettings::GreenToggle{"GreenToggle", true};
const SettingSwitch GameSettings::BlueToggle{"BlueToggle", true};
const SettingSwitch GameSettings::PinkToggle{"PinkToggle", true};
const SettingSwitch GameSettings::OrangeToggle{"OrangeToggle", true};
const SettingSwitch GameSettings::RedToggle{"RedToggle", true};
// The numbers are the default, the least and the most: 30 within 10 to 50.
const SettingNumber GameSettings::SkillDist{"SkillDist", 30, 10, 50};
const SettingNumber GameSettings::SkillInterval{"SkillInterval", 2, 1, 10};
const SettingNumber GameSettings::LanguageSetting{"LanguageSetting", 1, 1, 3, ChangeLanguage};

namespace {
using Chosen = GameSettings;
// Both by quality, from 1.
constexpr const SettingSwitch* dropFilters[] = {&Chosen::WhiteToggle, &Chosen::GreenToggle,  &Chosen::BlueToggle,
                                                &Chosen::PinkToggle,  &Chosen::OrangeToggle, &Chosen::RedToggle};
// Only qualities 1 to 4 have a switch here, so AutoDecompose answers false for 5 and 6.
constexpr const SettingSwitch* decomposers[] = {&Chosen::AutoWhiteToggle, &Chosen::AutoGreenToggle,
                                                &Chosen::AutoBlueToggle, &Chosen::AutoPinkToggle};

// Quality 1 is index 0. Zero has to be ruled out first, because the subtraction is unsigned and
// would wrap. Quality 5 finds OrangeToggle among the six drop filters, but lies beyond the four
// decomposers and gets the fallback.
bool OfQuality(std::span<const SettingSwitch* const> switches, std::uint32_t quality, bool otherwise) {
    return quality >= 1 && quality <= switches.size() ? (*switches[quality - 1])() : otherwise;
}

// The lambdas keep the pointer, so a setting must live as long as the class description; the
// static members do. Scripts write through Set and so get the same clamping and hooks as C++ code.
template <class Setting>
void Offer(Class<GameSettings>& c, const Setting* setting) {
    c.property(
        setting->preference, [setting](GameSettings&) { return (*setting)(); },
        [setting](GameSettings&, auto value) { setting->Set(value); });
}
}  // namespace

bool SettingSwitch::operator()() const { return SGPrefs::GetBool(preference, initial); }
void SettingSwitch::Set(bool on) const {
    SGPrefs::SetBool(preference, on);
    if (apply) apply(on);
}

// A stored number outside the bounds counts as the default, not as the nearest bound: for
// SkillDist a stored 60 reads as 30, whereas Set(60) stores 50.
int SettingNumber::operator()() const {
    const int stored = SGPrefs::GetInt(preference, initial);
    return stored >= least && stored <= most ? stored : initial;
}
void SettingNumber::Set(int value) const {
    value = std::clamp(value, least, most);
    SGPrefs::SetInt(preference, value);
    if (apply) apply(value);
}

// A quality without a switch is shown here but is not taken apart below, so an unknown one neither
// hides a drop nor costs an item.
bool GameSettings::ShowDropEffect(std::uint32_t quality) { return OfQuality(dropFilters, quality, true); }
bool GameSettings::AutoDecompose(std::uint32_t quality) { return OfQuality(decomposers, quality, false); }

void GameSettings::ApplyToDevice() { Device::KeepAwake(NeverSleepToggle()); }

// A script makes one to read and write the values: GameSettings().DamToggle = false
void GameSettings::Describe(Class<GameSettings>& c) {
    c.constructor<>().function("ShowDropEffect", &ShowDropEffect).function("AutoDecompose", &AutoDecompose);
    for (auto* one : {&NeverSleepToggle, &DamToggle, &MonsterBloodToggle, &HitFxToggle, &SixHolesToggle}) Offer(c, one);
    for (auto* one : dropFilters) Offer(c, one);
    for (auto* one : decomposers) Offer(c, one);
    for (auto* one : {&SkillDist, &SkillInterval, &LanguageSetting}) Offer(c, one);
}
