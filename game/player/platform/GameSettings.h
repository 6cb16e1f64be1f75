#pragma once
// What the player chose on the settings page. The values belong to this device, not to the save, and are stored at
// once; music and sound are the authority's.
//
//     if (GameSettings::DamToggle()) …          GameSettings::DamToggle.Set(false);
#include <cstdint>

template <class T>
class Class;

struct SettingSwitch {
    const char* preference;
    bool initial;
    void (*apply)(bool on) = nullptr;  // what a change does at once

    bool operator()() const;
    void Set(bool on) const;
};

struct SettingNumber {
    const char* preference;
    int initial, least, most;
    void (*apply)(int value) = nullptr;

    int operator()() const;
    void Set(int value) const;  // held between the bounds
};

class GameSettings {
public:
    static void Describe(Class<GameSettings>& c);

    static const SettingSwitch NeverSleepToggle;
    static const SettingSwitch DamToggle;           // numbers and states over the roles
    static const SettingSwitch MonsterBloodToggle;  // head bars of monsters
    static const SettingSwitch HitFxToggle;
    static const SettingSwitch SixHolesToggle;  // off: new equipment with six sockets is locked
    static const SettingSwitch AutoWhiteToggle, AutoGreenToggle, AutoBlueToggle, AutoPinkToggle;
    static const SettingSwitch WhiteToggle, GreenToggle, BlueToggle, PinkToggle, OrangeToggle, RedToggle;
    static const SettingNumber SkillDist, SkillInterval;  // only stored; the interval in tenths of a second
    static const SettingNumber LanguageSetting;           // 1 simplified Chinese, 2 traditional, 3 English
    static constexpr bool SkillAssitToggle() { return true; }

    static bool ShowDropEffect(std::uint32_t quality);  // a drop of this quality is seen and heard
    static bool AutoDecompose(std::uint32_t quality);   // new equipment of this quality is taken apart at once

    static void ApplyToDevice();  // when the game starts
};
