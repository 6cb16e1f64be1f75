/*
 * Shows the boss of the current BattleCourse in two ways. Names and banners change with the
 * course's events, through Draw and DrawBanner, while life, boxes and buffs are read from the boss
 * at each Update. BossLayers::Of cuts a long life into layers of BloodMaxHp, of which the bar
 * shows the top one and the colour of the next below. The layers and boxes members decide when
 * their texts are written again.
 */
#include "game/features/battle/screen/BossBar.h"

#include "game/core/tables/Monsters.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/common/Widgets.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/data/RoleData.h"
#include "views/uibattle/UIBattle.h"
#include "views/uibattle/UIBattleBanners.h"

namespace {
constexpr int bossNameText = 10320;
constexpr int buffsInRow = 10;
constexpr Color redColor{1, 0, 0, 1};
constexpr Color BloodBossColor[] = {{0.01171875f, 0.33203125f, 0.89453125f}, {0.76171875f, 0.08203125f, 0.52734375f},
                                    {0.328125f, 0.71484375f, 0.16015625f},   {0.91015625f, 0.44921875f, 0},
                                    {0.609375f, 0.08203125f, 0.76171875f},   {0.08203125f, 0.76171875f, 0.56640625f},
                                    {0.86328125f, 0.79296875f, 0},           {0.6875f, 0.390625f, 0.015625f}};

// The colours repeat after the eighth, so index 9 gives the second one. The index must not be
// negative.
Color ColorOfLayer(std::int64_t index) { return BloodBossColor[std::size_t(index) % std::size(BloodBossColor)]; }
}  // namespace

// With layers of 100 and a maximum of 250, a life of 220 has 2 whole layers under a top one of
// size 50: count 3, fill 20 / 50 = 0.4. At 120 one layer is gone: count 2, fill 0.2, and red
// below.
BossLayers BossLayers::Of(std::int64_t hp, std::int64_t maxHp) {
    const bool full = hp >= maxHp;
    // An unhurt boss whose layers are all whole has no empty one on top.
    const std::int64_t life = std::max<std::int64_t>(full && hp % BloodMaxHp == 0 ? hp - 1 : hp, 0);
    // Life may exceed the maximum, and gone is an index into the colours, so it is kept from
    // falling below zero.
    const std::int64_t whole = life / BloodMaxHp, gone = std::max<std::int64_t>(maxHp / BloodMaxHp - whole, 0);
    // The first layer to be lost is the one that may be smaller. When the maximum divides evenly
    // its size is 0, and the fill is set to 1 instead of dividing by it.
    const std::int64_t size = gone > 0 ? BloodMaxHp : maxHp % BloodMaxHp;
    return {.count = whole + 1,
            .fill = full || size == 0 ? 1 : float(life % BloodMaxHp) / float(size),
            .top = whole == 0 ? redColor : ColorOfLayer(gone),
            .below = whole <= 1 ? redColor : ColorOfLayer(gone + 1)};
}

BossBar::BossBar(UIBattleView& view) : view(view), buffRow(*view.BossBuffGrid, buffsInRow) {
    scope.Listen(BattleCourse::Instance()->bossChanged, [this] { Draw(); });
    scope.Listen(BattleCourse::Instance()->bannerChanged, [this] { DrawBanner(); });
}

void BossBar::Draw() {
    DrawBanner();
    const Ref<Monster> boss = BattleCourse::Instance()->GetBoss();
    // Without a boss the old texts stay, but Update hides the life bar.
    if (!boss) return;
    view.BossName->SetText(PageText(bossNameText, boss->resData->name()));
    view.BossTags->SetText(boss->tags());
    view.BossBox->Show(MapKind::Current().bossRises);
}

// Each banner is set from the one current value, so a new banner also takes the old one away. The
// arrival needs a boss as well, because its texts come from him.
void BossBar::DrawBanner() {
    using enum BattleCourse::Banner;
    const UIBattleBannersView& banners = *view.Banners;
    const BattleCourse::Banner banner = BattleCourse::Instance()->GetBanner();
    const Ref<Monster> boss = BattleCourse::Instance()->GetBoss();
    banners.BattleFinished->Show(banner == Won);
    banners.BattleFinishedfx->Show(banner == Won);
    banners.BattleFailed->Show(banner == Failed);
    banners.BossAppearAnimation->Show(banner == BossArrives && boss);
    if (banner != BossArrives || !boss) return;
    banners.BossNames->SetText(boss->resData->name());
    banners.BossSkillDesc->SetText(boss->resData->words());
    if (const auto& closeUp = CameraMotion::Instance()->GetBossPicture())
        banners.BossRT->SetTexture(closeUp->GetTexture());
}

void BossBar::Update() {
    const Ref<Monster> boss = BattleCourse::Instance()->GetBoss();
    view.BossHpImg->Show(boss && !boss->mIsDead);
    // The bar is shown only for a living boss, so this return also guards the uses of boss below.
    if (!view.BossHpImg->IsShown()) return;
    const RoleData& data = *boss->m_roleData;
    const BossLayers life = BossLayers::Of(data.HP, data.maxHP());
    view.BossHp->SetFill(life.fill);
    view.BossHp->SetColor(life.top);
    view.BossHp2->SetColor(life.below);
    // On the last layer nothing lies beneath, so the second bar is hidden.
    Show(view.BossHp2, life.count > 1);
    if (layers.Take(life.count)) view.BossHpNum->SetText(Format("x{0}", life.count));
    if (boxes.Take(data.reviveNum)) view.BossBoxNum->SetText(Format("x{0}", data.reviveNum));
    buffRow.Update(boss->m_buffMgr->GetIconBuff());
}
