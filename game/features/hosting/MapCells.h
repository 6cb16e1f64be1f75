#pragma once
// What the map pages draw alike.
#include "game/features/common/Widgets.h"
#include "game/player/items/ItemBase.h"

class ItemGrid;
class Scope;
class UIStoneUseCellView;
class UIHostRulesView;

void ShowChapterPicture(const Ref<Image>& image, int chapter);
void SetHostStoneView(UIStoneUseCellView& cell, const ItemBase& item);  // frame and picture; the count is the page's

enum class GridTap { OpensTip, OnlySelects };
List<ItemBase> ItemsOf(const List<Rec<SGKeyValue>>& lines);
void ShowHostGrid(ItemGrid& grid, List<ItemBase> items, GridTap tap, bool backToStart);  // empty cells follow
void ShowMapGrid(ItemGrid& grid, List<ItemBase> maps, GridTap tap, bool backToStart);    // the highest first

// Shows the four hosting rules, and stores what the player changes until the scope ends.
void BindHostRules(Scope& scope, UIHostRulesView& view);
void ShowRevivePrice(Toggle& rule);  // what each fall costs
std::string OnlineTimeText();        // the minutes that are left today
void WatchVideoForOnlineTime();
