/*
 * Fills the views of one rank list from rows that are already in the order of their places.
 * ShowRanks gives the first rows to the stands and the others to a scroll list, whose cells are
 * filled later through a callback holding its own copies. A press on a row sends its id to the
 * server; the answer is handled elsewhere, by the listener for rank messages.
 */
#include "game/features/account/ranks/RankPanel.h"

#include "game/core/types/Lists.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/features/account/settings/SettingSys.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hero/SuitCells.h"
#include "schema/net/rank.pb.h"
#include "twins/rank.h"
#include "views/uirank/UIRankCell.h"
#include "views/uirank/UIRankPanel.h"

namespace {
using Row = Rec<SGRankOneCS>;
constexpr int unrankedText = 804601;
constexpr std::size_t mostPlaces = 100;

void AskForHero(const Row& row) {
    if (row && NetworkLite::RequireLink())
        NetworkLite::SendNetworkMsg(Command::CMD_SearchRankStar, Pb::LoginCS(), row->id);
}

// A page text of 0 stands for no figure, as with the detail of a kind that has one figure only.
std::string Figure(int pageText, const Row& row) {
    return row && pageText != 0 ? PageText(pageText, row->int1, row->int2) : "";
}

void FillStand(RankTOPItemView& stand, int place, const RankKind& kind, const Row& row) {
    stand.NoTxt->SetText(ToText(place));
    ShowRankedName(*stand.NameTxt, row ? row->nickname : PageText(TextId::vacantRank));
    // The trim removes the two spaces that are left over when one of the figures is empty.
    const std::string figures = Figure(kind.scoreText, row) + "  " + Figure(kind.detailText, row);
    stand.ScoreTxt->SetText(row ? std::string(Trim(figures)) : "—");
    Show(stand.Vacant, !row);
    ShowRankedHero(*stand.Model, row ? row->rolePlayerCS : nullptr);
    OnPress(stand.GetNode(), ClickSound::Close, [row] { AskForHero(row); });
}

void FillCell(UIRankCellView& cell, int place, const RankKind& kind, const Row& row) {
    cell.No->SetText(ToText(place));
    ShowRankedName(*cell.ID, row->nickname);
    cell.Score->SetText(Figure(kind.scoreText, row));
    cell.Detail->SetText(Figure(kind.detailText, row));
    Show(cell.Mine, row->id == SettingSys::ServerID());
    OnPress(cell.CheckPlayerDetail, [row] { AskForHero(row); });
}
}  // namespace

// Cuts after turning the name into UTF-32, so that the limit counts code points and cannot split
// one that takes several bytes.
void ShowRankedName(Text& text, std::string_view name) {
    constexpr std::size_t longest = 15;
    SuitCells::ShowTyped(text, ToUtf8(ToUtf32(Replace(name, "\n", " ")).substr(0, longest)));
}

void ShowRankedHero(ModelSlot& slot, const Rec<SGRolePlayerCS>& suits) {
    const Rec<SGRolePlayerOneCS> suit = suits ? RecordAt(suits->roleplayers, suits->index) : nullptr;
    const auto skin = suit ? GetRecordById<ResHeroSkinData>(suit->skin_id) : nullptr;
    if (!skin) return slot.Clear();
    SuitCells::ShowHero(slot, skin->data.model_id, *suit, false);
}

void ShowRanks(UIRankPanelView& panel, const RankKind& kind, const List<Row>& rows, RankAnswer answer) {
    const std::size_t stands = panel.Stands.size(), count = std::min(rows.size(), mostPlaces);
    for (std::size_t i = 0; i < stands; ++i)
        FillStand(*panel.Stands[i], int(i) + 1, kind, i < count ? rows[i] : nullptr);

    std::vector<Row> others;
    // With 3 stands and 120 rows, count is 100 and rows 3 to 99 go here; cell 0 then shows place 0
    // + 3 + 1 = 4.
    for (std::size_t i = stands; i < count; ++i) others.push_back(rows[i]);
    panel.Places->onCellInit = [kind, others, stands](Ref<ScrollViewCell> cell, int index) {
        FillCell(*cell->GetNode().Get<UIRankCellView>(), index + int(stands) + 1, kind, others[std::size_t(index)]);
    };
    panel.Places->BindDataSource(std::vector<int>(others.size()), true);
    Show(panel.NoLink, others.empty() && !NetworkLite::IsConnected());
    // An empty list means "no places" only once the answer is here; while it is awaited, nothing
    // is claimed.
    Show(panel.NoPlaces, others.empty() && answer == RankAnswer::Here && NetworkLite::IsConnected());

    // Searches all rows, even those past mostPlaces; a row at index 4 gives place 5.
    const auto own = std::ranges::find(rows, SettingSys::ServerID(), [](const Row& row) { return row->id; });
    panel.MyRankNo->SetText(own != rows.end() ? ToText(own - rows.begin() + 1) : PageText(unrankedText));
}
