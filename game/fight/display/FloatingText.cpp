/*
 * Turns a kind of number or a state into a pooled text above a role. Show looks up the template
 * and tint by kind, ShowState takes a fixed template and the caller's colour, and both end in
 * Float, which fills the text and hands it its own pooled object.
 */
#include "game/fight/display/FloatingText.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/ResMgr.h"
#include "game/fight/AboveFight.h"
#include "game/fight/display/BloodText.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr Color plain{1, 1, 1, 1}, red{1, 0, 0, 1}, yellow{1, 235 / 255.f, 4 / 255.f, 1};
constexpr char criticalMark = '~';

// In the order of ETextType.
constexpr struct {
    const char* asset;
    Color color;
} kinds[] = {
    {"bt_dam", plain},        {"bt_damCrit", plain},      {"bt_dam_red", red},
    {"bt_dam_redCrit", red},  {"bt_mdam", plain},         {"bt_mdamCrit", plain},
    {"bt_dam_red", red},      {"bt_dam_redCrit", red},    {"bt_eleDam", plain},
    {"bt_eleDamCrit", plain}, {"bt_truedam", plain},      {"bt_cure", plain},
    {"bt_cureCrit", plain},   {"bloodtextshield", plain}, {"bloodtextshielddamage", plain},
    {"bloodtext", yellow},    {"bloodtext", red},
};

void Float(const Node& anchor, const char* asset, Color color, const std::string& text, bool raise) {
    // Asked before the pool is touched, so a text that is not to be seen takes no object. It also
    // makes text[0] below valid.
    if (text.empty() || !FloatingText::AreShown()) return;
    const Ref<GopoolRes> object = ResMgr::CreateGoRes("prefabs/tmtext", asset);
    if (!object) return;
    // The mark moves to the end as an exclamation mark: "~120" is shown as "120!".
    const std::string shown = text[0] == criticalMark ? text.substr(1) + "!" : text;
    object->GetComponent<BloodText>()->SetValue(object, anchor, color, shown, raise);
}
}  // namespace

bool FloatingText::AreShown() {
    return CUility::IsBattleView({}) && GameSettings::DamToggle() && !AboveFight::Get().IsScreenDarkened();
}

void FloatingText::Show(const Node& anchor, ETextType kind, const std::string& text, bool raise) {
    const auto index = std::size_t(kind);
    // The kind is the place in the table, so both must grow in step: E_State is 15 and gets the
    // yellow "bloodtext". A value outside the table shows nothing, and a negative one becomes a
    // huge index that is turned away too.
    if (index < std::size(kinds)) Float(anchor, kinds[index].asset, kinds[index].color, text, raise);
}

void FloatingText::ShowState(const Node& anchor, Color color, const std::string& text, bool raise) {
    Float(anchor, "bt_state", color, text, raise);
}
