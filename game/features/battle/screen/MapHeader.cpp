/*
 * Fills the map's card and the banner that greets the player. Draw sets what stays the same for a
 * loaded map and ends with DrawWave, which a respawn repeats for the wave and the monsters' level.
 * Update follows monsters, kills and clock, and decides on each step whether the banner is seen
 * and how high it hangs. The card of rules is written only while it is open, so DrawWave refreshes
 * it there.
 */
#include "game/features/battle/screen/MapHeader.h"

#include "game/core/framework/CUility.h"
#include "game/core/names/SharedId.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/UIManager.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/MapAffixLines.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hosting/MapNumbers.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/skills/Damage.h"
#include "game/player/CNetSys.h"
#include "game/player/maps/DropRoll.h"
#include "game/player/platform/RemoteSetControl.h"
#include "views/uibattle/UIBattle.h"
#include "views/uibattle/UIBattleBanners.h"

namespace {
constexpr int yieldText = 10031, waveText = 10039, leftText = 10167;
constexpr int killsText = 10405, recordText = 10406, noRulesText = 801725;
constexpr int levelBonusText = 10119, lootCutText = 10122, dropRateText = 100075, dropNumText = 100076;
constexpr const char* lootCutColor = "E32624";
constexpr double bannerSeconds = 3;
constexpr float bannerHeight = 110, shortBannerHeight = 84;  // with and without the English name
constexpr float bannerTop = -268, bannerBelowBoss = -390;
constexpr float cardPadding = 7;
constexpr float wordsFrame = 50, leastWordsHeight = 112, mostWordsHeight = 440;

const Rec<ResMapData>& GetMap() { return MapSceneSys::Instance()->mapTab; }

// Offline and record maps go by their true_name. Of the others, only an E_AlineMap with a valid
// quality is coloured; the rest show their plain name.
std::string GetHeaderName(const ResMapData& map) {
    if (map.map_type == MapTypeEnum::E_OffMap || map.map_type == MapTypeEnum::E_RecordMap) return map.true_name();
    const int quality = MapNumbers::QualityOfRow(map.data.id);
    if (map.map_type != MapTypeEnum::E_AlineMap || !MapNumbers::IsQuality(quality)) return map.name();
    return GameItemHelper::GetStrWithColor(map.name(), TextColor(quality));
}

std::string GetLevelGapWords() {
    const MapKind& kind = MapKind::Current();
    const int gap = int(Net().GetLevel()) - AppHelper::GetCurMapMonsterLevel();
    // Hero level 50 against monsters of 45 is a gap of 5. Without a lead, or on a map that sums
    // damage, there are no lines at all, not even an empty one.
    if (kind.sumsDamage || gap <= 0) return "";
    // The bonus is a factor, so 1.25 reads as 25 percent.
    const std::string bonus = PageText(levelBonusText, FloatInt((CalLevelBonus(gap) - 1) * 100)) + "\n";
    // A cut that comes to 0 percent as a whole number gets no line, and without a map none is
    // reckoned.
    const int cut = GetMap() ? FloatInt(DropRoll::LevelGapCut(*GetMap(), AppHelper::GetCurMapMonsterLevel()) * 100) : 0;
    if (cut == 0) return bonus;
    return bonus + GameItemHelper::GetStrWithColor(PageText(lootCutText, cut), lootCutColor) + "\n";
}

std::string GetBonusWords(int text, float factor) {
    // A factor of 1.5 gives 50 percent; 1 or less gives no line.
    const int percent = FloatInt((factor - 1) * 100);
    return percent > 0 ? PageText(text, percent) + "\n" : "";
}
}  // namespace

MapHeader::MapHeader(UIBattleView& view) : view(view) {
    view.MapWordPanel->Show(false);
    scope.Listen(GameMsgID::E_Respawn, [this] { DrawWave(); });
}

std::string MapHeader::GetChapterName() {
    const ResMapData& map = *GetMap();
    // A normal map of chapter 0 belongs to no chapter and gets an empty name. The map must be
    // loaded before this is called.
    if (map.map_type == MapTypeEnum::E_NormalMap && map.data.chapter == 0) return "";
    return PageText(MapKind::Current().chapterText, map.data.chapter);
}

std::string MapHeader::GetMapWords() {
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    // Each part brings its own line ends or is empty, so parts that do not apply leave no gap;
    // DrawWords trims the ends of the whole.
    return GetLevelGapWords() + GetBonusWords(dropRateText, remote.GlobalDropRate) +
           GetBonusWords(dropNumText, remote.GlobalDropNum) +
           GetMapAffixLines(SceneLoader::Instance()->GetAffixs(), TextColor::Normal_Blue);
}

void MapHeader::Draw() {
    if (!GetMap()) return;
    const ResMapData& map = *GetMap();
    const bool rests = map.map_type == MapTypeEnum::E_OffMap, records = MapKind::Current().recordsKills;
    UIManager::Instance()->LoadUITextrue(*view.MapIcon, map.icon_bundle, map.icon_asset);
    view.MapNameText1->SetText(GetChapterName());
    view.MapNameText2->SetText(GetHeaderName(map));
    view.BossRhythm->Show(rests);
    view.OfflinePanel->Show(rests);
    view.BtnCamera->Show(!rests && GameItemHelper::CheckFuncUnlock(FunctionId::camera));
    // There is no way out to offer when the player is already on his offline map.
    view.BtnGoOut->Show(!Net().IsInOffMap(map.data.id));

    view.GoldCell->Show(!rests && !records);
    view.ExpCell->Show(!rests && !records);
    view.TextCoin->SetText(PageText(yieldText, map.data.coin));
    view.TextExp->SetText(PageText(yieldText, map.data.exp));
    Show(view.ThisBattleNum, records);
    Show(view.MaxBattleNum, records);
    if (records) view.MaxBattleNum->SetText(PageText(recordText, OfflineRewards::GetMapRecordData(map.data.id, true)));
    // Without its last line the card ends after the one before.
    const Rect& lastLine = rests ? view.MapLeftNum->GetRect() : *view.GoldCell->GetRect();
    view.MapWordBtn->GetRect()->SetHeight(lastLine.GetHeight() - lastLine.GetAnchoredPosition().y + cardPadding);

    // Makes the next Update write both texts again, even if the new map happens to have the same
    // numbers as the last.
    monstersLeft.Forget();
    kills.Forget();
    DrawWave();
}

void MapHeader::DrawWave() {
    view.MapLevel->SetText(PageText(TextId::mapLevel, GetMap()->level));
    // A new save is at wave 0 until its first is over.
    view.MapWave->SetText(PageText(waveText, std::max(Net().GetCurMapWave(), 1)));
    view.MonsterLevel->SetText(PageText(TextId::monsterLevel, AppHelper::GetCurMapMonsterLevel()));
    // The words depend on the monsters' level, which may have changed with the wave.
    if (view.MapWordPanel->IsShown()) DrawWords();
}

void MapHeader::DrawWords() {
    const std::string words(Trim(GetMapWords()));
    Text& text = *view.MapWrodText;
    text.SetText(words.empty() ? PageText(noRulesText) : words);
    // Measured after the text is set, since the height depends on how it wraps. A wanted height of
    // 300 gives a panel of 350; 40 is raised to 112 and 600 held at 440.
    const float height = text.GetWantedHeight(text.GetRect().GetWidth());
    view.MapWordPanel->GetRect()->SetHeight(std::clamp(height + wordsFrame, leastWordsHeight, mostWordsHeight));
}

void MapHeader::ToggleWords() {
    view.MapWordPanel->Show(!view.MapWordPanel->IsShown());
    // Comes after the switch, because DrawWave writes the words only if the panel is already
    // shown.
    DrawWave();
}

void MapHeader::ShowMapName() {
    const UIBattleBannersView& banner = *view.Banners;
    const ResMapData& map = *GetMap();
    banner.EnterMap_Text->SetText(map.name());
    banner.EngMap_Text->SetText(map.true_name.en);
    // In English the second line would only repeat the name, so it is left out and the banner is
    // lower.
    const bool translates = CurrentLanguage() != Language::English;
    Show(banner.EngMap_Text, translates);
    banner.EnterMapTip->GetRect()->SetHeight(translates ? bannerHeight : shortBannerHeight);
    banner.Chat_Text->SetText(GetChapterName());
    bannerEnd = Clock::Game() + bannerSeconds;
    AudioMgr::PlaySound(SharedId::gongSound);
    // Shows and places the banner at once instead of on the next step.
    Update();
}

void MapHeader::Update() {
    const int left = RoleManager::Instance()->GetLeftNum(CampType::E_RED);
    if (monstersLeft.Take(left)) view.MapLeftNum->SetText(PageText(leftText, left));
    const int killed = int(Net().offlineRewards.killMonsterNum);
    if (kills.Take(killed)) view.ThisBattleNum->SetText(PageText(killsText, killed));
    const int clock = BattleBarSys::Instance()->mapCountdown;
    if (seconds.Take(clock)) view.PlayTime->SetText(CUility::FormatTimeSecond(clock));
    // A countdown of 0 hides the clock, so a map without a limit shows none.
    view.MapPlay->Show(clock > 0);
    // The open card would hide the boss's name and life.
    if (const bool boss = view.BossHpImg->IsShown(); bossBar.Take(boss) && boss) view.MapWordPanel->Show(false);
    Node& banner = *view.Banners->EnterMapTip;
    // The banner gives way to the boss's appearance, but its three seconds run on: afterwards it
    // returns only for what is left of them.
    banner.Show(Clock::Game() < bannerEnd && !view.Banners->BossAppearAnimation->IsShown());
    if (banner.IsShown())
        banner.GetRect()->SetAnchoredPosition({0, view.BossHpImg->IsShown() ? bannerBelowBoss : bannerTop});
}
