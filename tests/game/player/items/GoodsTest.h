/*
 * Gives item tests a common vocabulary: constants for item ids, slots and qualities, and helpers
 * that act at once on the player behind Net(). A piece from Make() lies in the bag first;
 * WithSockets() changes its record directly, and Wear() moves it to its slot.
 */
#pragma once
// A player with short ways to own things, and a look at what operations queue.
#include "game/core/framework/NotifyNet.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/items/ItemBase.h"
#include "tests/game/support/PlayerTest.h"

class GoodsTest : public PlayerTest {
protected:
    using Piece = Rec<SGItemOneCS>;
    // Equipment of level 1, and a sword of level 110.
    static constexpr std::uint32_t helm = 510101, mail = 510102, sword = 510106, bow = 510109, lateSword = 510656;
    static constexpr int headSlot = 1, weaponSlot = 6;
    // Used as numbers too: a piece taken apart gives as many enhancement stones as its quality.
    static constexpr std::uint32_t white = 1, green = 2, blue = 3, pink = 4, orange = 5;
    static constexpr std::uint32_t coins = AppHelper::coin_stone, diamonds = AppHelper::gold_stone;
    static constexpr std::uint32_t stone = AppHelper::chaos_stone_1;
    static constexpr std::uint32_t earthsplitter = 3000001, whirlwind = 3000002, might = 3200001, haste = 3200002;

    static int Config(std::uint32_t id) { return GameItemHelper::GetConfigValueInt(id); }
    static void Give(std::uint32_t id, std::int64_t count) { Net().AddItemOne(id, count); }
    static CNetSys::Items& Bag() { return Net().bagEquipCS->array; }
    static Piece Make(std::uint32_t id, std::uint32_t quality = white) {
        return Net().AddNewEquipMed(id, 1, quality, AppHelper::GetItemData(id)->tab.level);
    }
    static Piece WithSockets(Piece piece, int sockets) {
        // Count, colours and skills have to agree, so the three are set together.
        piece->equip_hole = sockets;
        piece->hole_color.assign(std::size_t(sockets), 1);
        piece->use_skill.assign(std::size_t(sockets), 0);
        return piece;
    }
    // Answers the piece as it is worn.
    static ItemBase Wear(const Piece& piece) {
        const ItemBase item(piece);
        Net().PutOnEquip(item);
        return ItemBase(Net().GetCurrentRoleSlotData(int(item.Slot())));
    }
    // Leaves no free place; with an empty bag the capacity is 0.
    static void FillBag() { Net().bagEquipCS->capacity = Bag().Count(); }
    static void ChangeToNewSuit() {
        Net().CreateNewRole(AppHelper::playerID, "second");
        // The new suit is the last in the list.
        Net().ChangeRole(Net().GetAllRolePlayers().Count() - 1);
    }
    // Chapter 10, for example, gives map 120001.
    static void ReachChapter(std::uint32_t chapter) { Net().mapCS->main_map->id = 110001 + 1000 * chapter; }
    static bool WasQueued(GameMsgID save) { return Notify::Event::TakeQueued(save); }

    // How often the notice arrives for what `act` does.
    template <class Act>
    static int Notices(Pb::CNetMsgID notice, Act act) {
        // Drains what was queued earlier, so that only the notices of act are heard.
        Pump();
        int heard = 0;
        Node& listener = *Node::Create("Listener");
        NotifyNet::Event::Register(notice, &listener, [&] { ++heard; });
        act();
        Pump();
        // The callback refers to the local heard and must not outlive it.
        NotifyNet::Event::Deregister(listener);
        return heard;
    }
};
