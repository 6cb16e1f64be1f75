/*
 * Builds labels and colored numbers that pages share, and fills in the player's id and the
 * version.
 */
#include "game/features/common/names/Wordings.h"

#include "engine/ui/Text.h"
#include "game/core/framework/CUility.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/player/account/AccountMag.h"

std::string LevelLabel(std::int64_t level) { return Format("Lv.{0}", level); }

// Damage is unsigned and goes straight to the shortener, as a detour through ShortNumber would
// turn the largest values negative.
std::string ShortDamage(std::uint64_t damage) { return GameItemHelper::LongNumToStr(damage, firstShortNumber); }

std::string ChapterTitle(const ResMapData& map) {
    constexpr int titleText = 10393;
    return PageText(titleText, map.data.chapter, map.true_name());
}

std::string GreenOrRed(std::string_view text, bool green) {
    return GameItemHelper::GetStrWithColor(text, green ? TextColor::Normal_Green : TextColor::Normal_Red);
}

std::string NeededOfOwned(std::int64_t needed, std::int64_t owned) {
    // The color follows the full numbers, since shortened ones can look alike: 10001 needed and
    // 10000 owned is red. Having exactly enough, such as 30 of 30, is green.
    return GreenOrRed(Format("{0}/{1}", ShortNumber(needed), ShortNumber(owned)), owned >= needed);
}

void ShowPlayerId(Text& playerId) { playerId.SetPlainText(Format("ID:{0}", AccountMag::Instance()->PlayerID())); }

void ShowSignature(Text& playerId, Text& version) {
    ShowPlayerId(playerId);
    version.SetText(PageText(TextId::version, CUility::GetApplicationVersion()));
}
