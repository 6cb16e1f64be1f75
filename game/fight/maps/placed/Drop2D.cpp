/*
 * Shows items on the ground, with model, glow and coloured name, and takes them away again. Throw
 * makes a node, fills in the reward and plants it; OnPlant builds the looks, enters the drop in
 * the map's layout and starts Lie, which decides how long it stays and how it goes. Prop2D owns
 * the looks, Drop2D also the node they hang on, and clearing returns both. No item is granted
 * here.
 */
#include "game/fight/maps/placed/Drop2D.h"

#include "engine/ui/Tween.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/names/SharedId.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Language.h"
#include "game/fight/display/Bars.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/account/AccountMag.h"

namespace {
constexpr float jumpHeight = 2;
constexpr double jumpSeconds = 1, lieSeconds = 3;
constexpr double gatherSeconds = 0.4;  // the last of those, in which it flies to the hero
constexpr float gatheredScale = 0.3f;

// Places the new object exactly on its parent, whatever transform it came with. Gives null when
// the resource cannot be created.
Ref<GopoolRes> TakeBelow(Node& parent, std::uint32_t resource) {
    const Ref<GopoolRes> taken = ResMgr::CreateGoRes(resource);
    if (!taken) return taken;
    taken->obj()->SetParent(&parent, false);
    taken->obj()->SetLocalPosition(Vec3(0));
    taken->obj()->SetLocalEuler(Vec3(0));
    taken->obj()->SetLocalScale(1);
    return taken;
}
}  // namespace

void Prop2D::Build(std::string_view prefix, std::int64_t count) {
    // Prop2D::OnClear2D sets quality to 0, so the drop's own quality is carried over the clearing.
    const std::uint32_t ownQuality = quality;
    DropBar();
    // Named with its class on purpose: the virtual call would reach Drop2D::OnClear2D, which
    // unloads root, the very node that is being built upon.
    Prop2D::OnClear2D();
    quality = ownQuality;
    Name(prefix, id);
    const Rec<ResItemData> item = AppHelper::GetItemData(id);
    if (!item) return Log::Error("物品表加载出错 id={0},UID={1}", id, AccountMag::Instance()->PlayerID());
    plantName = item->name();
    model = TakeBelow(GetNode(), item->model_id);
    // Coins end here, with a model but without glow or name.
    if (AppHelper::IsCoinType(id)) return;
    if (model && item->drop_fx)
        model_fx = TakeBelow(GetNode(), quality ? SharedId::dropEffects + quality : item->drop_fx);
    // Five pieces read "Name x5" in English and "Namex5" without the gap in other languages; a
    // single piece has no number.
    const char* gap = CurrentLanguage() == Language::English ? " " : "";
    const std::string text = count > 1 ? Format("{0}{1}x{2}", plantName, gap, count) : plantName;
    nameBar = ObpoolMgr::Get<NameBar2D>();
    nameBar->InitName(&GetNode(),
                      GameItemHelper::GetStringColorByQuality(text, int(quality ? quality : item->quality)));
}

void Prop2D::OnClear2D() {
    quality = 0;
    ResMgr::UnloadCreate(std::exchange(model, nullptr));
    ResMgr::UnloadCreate(std::exchange(model_fx, nullptr));
}

// ---- A drop

void Drop2D::Throw(const SGReward& reward, const Node& from, Vec3 goal) {
    const Ref<GopoolRes> node =
        ResMgr::CreateGoRes("prefabs/battle", AppHelper::dropName, from.GetPosition(), from.GetForward());
    if (!node) return;
    Drop2D& drop = *node->AddComponent<Drop2D>();
    // FlyToHero shrinks the node to 0.3, so the scale is set anew for each throw.
    drop.GetNode().SetLocalScale(1);
    drop.root = node;
    // These must be set before Plant(), since GetPlantID, Build and the glow read them.
    drop.id = reward.id;
    drop.num = reward.count;
    drop.quality = reward.quality;
    drop.Plant();
    Tween::Jump(drop.GetNode(), goal, jumpHeight, 1, jumpSeconds).Ease(EaseKind::Linear);
}

void Drop2D::OnPlant(std::uint32_t item) {
    Build("drop_", num);
    if (SceneLoader::Layout()) SceneLoader::Layout()->AddMapData(this);
    Lie();
}

// The keeper's pay lies there until the next wave is called.
Routine Drop2D::Lie() {
    // Held for the whole stay, so that the drop is removed from this layout even if another map
    // has been loaded meanwhile.
    const Ref<MapData> layout = SceneLoader::Layout();
    if (MapKind::Current().wavesByNpc) {
        co_await Until([layout] { return !layout || layout->CanSpawn; });
    } else if (AppHelper::IsCoinType(id)) {
        co_await Seconds(lieSeconds);
    } else {
        // The lying time runs from planting, so it includes the jump: 1 second in the air, about
        // 1.6 at rest and 0.4 in flight make the 3 seconds.
        co_await Seconds(lieSeconds - gatherSeconds);
        DropBar();
        const Vec3 from = GetNode().GetPosition();
        const double began = Clock::Game();
        // The references stay valid because from and began live in the routine's frame while it
        // waits.
        co_await Until([&] { return FlyToHero(from, float((Clock::Game() - began) / gatherSeconds)); });
    }
    if (layout) layout->RemoveMapData(this);
    if (AppHelper::IsCoinType(id) && CGameRoot::SystemIsOn(SystemEnum::Battle))
        MapDrops::rewardFlies.Raise(MapDrops::coinFlight, GetNode().GetPosition());
    Clean();
}

// True when it has arrived.
bool Drop2D::FlyToHero(Vec3 from, float share) {
    // Without a hero the flight counts as finished, or Lie would wait on and the drop would never
    // be cleaned.
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return true;
    // Asked at each step, so the drop follows a hero who moves.
    const Vec3 goal = hero->GetPos(E_RolePos::E_Body).GetPosition();
    // The squared share makes it start slowly: at half the time it has covered a quarter of the
    // way, while its scale, which falls evenly, is 0.65.
    GetNode().SetPosition(glm::mix(from, goal, std::min(share * share, 1.f)));
    GetNode().SetLocalScale(Lerp(1.f, gatheredScale, std::min(share, 1.f)));
    if (share >= 1 && CGameRoot::SystemIsOn(SystemEnum::Battle)) FightSounds::Play(FightSounds::pickUp, goal);
    return share >= 1;
}

void Drop2D::OnClear2D() {
    Prop2D::OnClear2D();
    Tween::StopAll(GetNode());
    // Comes last, because the looks and the tween cleared above belong to this node.
    ResMgr::UnloadCreate(std::exchange(root, nullptr));
}
