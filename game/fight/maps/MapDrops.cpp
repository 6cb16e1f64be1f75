/*
 * Turns deaths, finished waves and opened boxes into loot. The three entry points differ in how
 * they roll, and then meet in OnDropShow, which puts the rewards into the temporary bag and either
 * reports them as gathered or passes them to OnDropShow2. What lies on the ground is for the eye
 * alone, so settings and distance can hide it without costing the player anything.
 */
#include "game/fight/maps/MapDrops.h"

#include "game/core/framework/CUility.h"
#include "game/core/rules/CAttr.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/IdTables.h"
#include "game/core/tables/Items.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Drop2D.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/maps/DropRoll.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr int firstAngle = 40, angleStep = 30;  // degrees: to either side; more for each line
constexpr float firstDistance = 2;
constexpr int firstHeardQuality = int(ItemQualityEnum::E_QualityBlue);
constexpr std::uint32_t blueSound = 11300109, pinkSound = 11300111, orangeSound = 11300110, redSound = 11300138;

// The list runs upward from blue, so its order must follow the quality numbers; a quality below
// blue gets 0.
std::uint32_t SoundOf(std::uint32_t quality) {
    return Pick<std::uint32_t>({blueSound, pinkSound, orangeSound, redSound}, int(quality), firstHeardQuality, 0);
}

// Empty when there is no hero, and the callers then roll nothing, since each roll needs his
// attributes.
Rec<CAttr> HeroAttributes() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    return hero ? hero->m_roleData->cattr : nullptr;
}
}  // namespace

void MapDrops::OnMonsterDrop(std::uint32_t mapId, float dropExp, float dropNum, float dropRate, MonsterTypeEnum type,
                             MonsterBornEnum born, const Node& body, const List<SGDropItem>& own) {
    const MapKind::Loot loot = MapKind::Current().loot;
    if (loot != MapKind::Loot::None && loot != MapKind::Loot::PerWave)
        RollAndShow(mapId, {dropExp, dropNum, dropRate}, type, born, body, own);
}

void MapDrops::OnWaveDrop(std::uint32_t mapId, const Node& keeper) {
    // Rolled like a boss born with the map, but without bonuses or a drop list of its own.
    RollAndShow(mapId, {}, MonsterTypeEnum::E_Boss, MonsterBornEnum::E_MonsterBornMap, keeper, {});
}

void MapDrops::RollAndShow(std::uint32_t mapId, const DropBonus& bonus, MonsterTypeEnum type, MonsterBornEnum born,
                           const Node& from, const List<SGDropItem>& own) {
    if (const Rec<CAttr> hero = HeroAttributes())
        OnDropShow(DropRoll::OfMonster(mapId, *hero, bonus, type, born, own), from);
}

void MapDrops::OnBoxDrop(std::uint32_t mapId, std::uint32_t boxId, const Node& box) {
    List<Rec<SGKeyValue>> affixes;
    for (const SGKeyValue& affix : SceneLoader::Instance()->GetBoxAffixs(AffixTargetEnum::E_AffixBox))
        affixes.Add(affix.Clonenew());
    if (const Rec<CAttr> hero = HeroAttributes()) OnDropShow(DropRoll::OfBox(mapId, boxId, *hero, affixes), box);
}

void MapDrops::OnDropShow(const List<SGReward>& rewards, const Node& from) {
    if (rewards.empty()) return;
    // The bag comes before all showing, because the steps after it may return early or skip lines.
    CDropTempCS::Current().Merge(rewards);
    if (MapKind::Current().loot == MapKind::Loot::Gathered)
        gathered.Raise();
    else
        OnDropShow2(rewards, from);
}

void MapDrops::OnDropShow2(const List<SGReward>& rewards, const Node& from) {
    const Vec3 origin = from.GetPosition();
    if (!CUility::IsBattleView(origin)) return;
    // Raised once for each drop, whatever is in it. Experience is shown by this flight, which is
    // why the loop leaves out exp_stone.
    rewardFlies.Raise(expFlight, origin);
    int angle = Random::Range(-firstAngle, firstAngle);
    float distance = firstDistance;
    for (int index = 0; index < rewards.Count(); ++index) {
        const SGReward& reward = rewards[std::size_t(index)];
        const Rec<ResItemData> item = AppHelper::GetItemData(reward.id);
        if (!item || reward.id == AppHelper::exp_stone) continue;
        // A reward with quality 0 takes that of its item.
        const std::uint32_t quality = reward.quality ? reward.quality : item->quality;
        if (!GameSettings::ShowDropEffect(int(quality))) continue;
        FightSounds::Play(SoundOf(quality), origin);
        // The step grows with the index, skipped lines included. From a start of 0 the angles are
        // 0, 30, 90, 180 and 300; the sixth comes to 450, which becomes 90 and moves one unit
        // farther out, so it does not land on the third.
        angle += angleStep * index;
        if (angle >= 360) {
            angle %= 360;
            distance += 1;
        }
        const float turn = glm::radians(float(angle));
        // Angle 0 points along positive z, and 90 along positive x.
        const Vec3 goal = origin + Vec3(std::sin(turn), 0, std::cos(turn)) * distance;
        Drop2D::Throw(reward, from, CNav::GetMoveHeight(goal, 0));
    }
}
