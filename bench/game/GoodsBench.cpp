// The authority on the real tables, without a game around it and without saving.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/assets/Bundle.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/platform/RemoteSetControl.h"
#include "game/start/JoinFloors.h"
#include "twins/account.h"
#include "twins/heroes.h"

namespace {
// The weapon slot, 6, gives 510956.
constexpr std::uint32_t lateSet = 510950;  // plus the slot
constexpr std::uint32_t pink = 4, weaponSlot = 6;

// Sets up a new player for one benchmark, in an order that matters: the folders and the source of
// the tables come first, then the parts that look up records, and the player's data last. The node
// holds net, so the pointer is good until the destructor clears the frame loop.
struct NewPlayer {
    NewPlayer() {
        // A save left by an earlier run would be loaded below in place of a new player.
        std::filesystem::remove_all(folder);
        Log::SetQuiet(true);
        Device::SetPackageFolder({});  // the content beside the program
        Device::SetDataFolder(folder);
        std::shared_ptr<Bundle> tables = Bundle::Open(Device::GetPackageFolder() / "gameassetbundle/tableres");
        // The function keeps its own share of the bundle, so the tables stay readable after this
        // constructor has ended.
        TableResMgr::Instance()->SetSource(
            [tables](const std::string& asset) { return tables->Read(asset + ".bytes"); });
        AppHelper::CacheTab();
        JoinCore();
        JoinPlayer();
        Node& root = *Node::Create("Player");
        root.Add<RemoteSetControl>()->LoadCfg();
        root.Add<AdController>();
        net = root.Add<CNetSys>();
        // Called by hand, since no game is running that would do it.
        net->_SysAwake();
        net->LoadData();
        net->WriteData();
        // The new player is written once and saving then ends, so the timed steps contain no
        // writing of files.
        net->EndSaving();
    }
    ~NewPlayer() {
        FrameLoop::Clear();
        std::filesystem::remove_all(folder);
    }
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-goods";
    CNetSys* net;
};

// One pink piece with its affixes into a bag of 300. Budget: 30 µs.
void GrantEquipment(benchmark::State& state) {
    const NewPlayer player;
    CNetSys& net = *player.net;
    // Room for the 300 pieces and the one that each step adds.
    net.bagEquipCS->capacity = 301;
    net.AddItemOne(lateSet + weaponSlot, 300, pink);
    for (auto _ : state) {
        if (!net.AddItemOne(lateSet + weaponSlot, 1, pink)) return state.SkipWithError("nothing was granted");
        // Takes away the piece just granted, so each step meets a bag of 300. When nothing was
        // granted this would remove one of the 300 instead, which is why the step above stops
        // first.
        net.bagEquipCS->array.pop_back();
    }
}
BENCHMARK(GrantEquipment)->Unit(benchmark::kMicrosecond);

// A hero of level 200 with every talent, pink pieces, gems, and an assist in every socket. Budget: 300 µs.
void HeroCacheRebuild(benchmark::State& state) {
    const NewPlayer player;
    CNetSys& net = *player.net;
    net.expCS->level = 200;
    for (const auto& talent : GetAllRecord<ResTalentData>()) net.SetUnlockTalentOne(0, talent->id);
    const auto& assists = SkillCatalogue::GetSkillItems(ItemType::E_SkillAssist);
    for (const auto& slot : net.GetCurrentRoleSlotListData()) {
        net.AddItemOne(lateSet + std::uint32_t(slot->slot), 1, pink);
        // A granted piece is appended, so the last one in the bag is the one made for this slot.
        const ItemBase piece(net.bagEquipCS->array.back());
        piece.oneCS->use_skill.clear();
        // A piece with three holes gets the first three assists. The catalogue must hold at least
        // as many as a piece has holes.
        for (int i = 0; i < piece.equipTab->equip_holes; ++i) piece.oneCS->use_skill.Add(assists[std::size_t(i)]->id);
        net.PutOnEquip(piece);
        // The slots count from 1 but this call counts from 0, so slot 6 is passed as 5.
        net.StrengthLevel(slot->slot - 1, 200, false);
        slot->gem_lst = {110010, 120010, 130010};
    }
    // Unlocked first, because the next loop raises only the skills that are in the book by then.
    for (const auto& stone : GetAllRecord<ResSkillStoneData>()) net.UnlockSkillBook(stone->id);
    for (const auto& skill : net.GetSkillBookList()) skill->level = 200, skill->quality = 20;
    // Made once, after the equipment is complete. The steps reload this same cache, so creating it
    // is not timed.
    HeroDataCache cache(net.GetRolePlayer());
    for (auto _ : state) cache.ReloadHero(false);
    state.counters["skills"] = double(cache.skillList.size());
}
BENCHMARK(HeroCacheRebuild)->Unit(benchmark::kMicrosecond);
}  // namespace
