#pragma once
// One rank list as the page shows it: three stands, the other places in a list, and the player's own. What the server
// sent is shown as far as it makes sense: names as plain text, and no model for a suit or skin that does not exist.
#include <string_view>

#include "engine/base/Rec.h"

class ModelSlot;
class Text;
class UIRankPanelView;
struct SGRankOneCS;
struct SGRolePlayerCS;

struct RankKind {
    int scoreText, detailText;  // page texts of {0} = int1 and {1} = int2; the second may be 0
};

enum class RankAnswer { Awaited, Here };  // the rows of an awaited one are those of the answer before, or none
void ShowRanks(UIRankPanelView& panel, const RankKind& kind, const List<Rec<SGRankOneCS>>& rows, RankAnswer answer);
void ShowRankedName(Text& text, std::string_view name);  // no longer than an account's name can be
// The hero of the current suit, with its weapon.
void ShowRankedHero(ModelSlot& slot, const Rec<SGRolePlayerCS>& suits);
