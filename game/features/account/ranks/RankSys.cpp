/*
 * Runs the rank page: it asks the server for lists, keeps the last answers and hands them to
 * ShowRanks or to the chapter ring. Opening a tab sends its request, and a chapter on which the
 * ring comes to rest sends one for that chapter's list. Answers come back through TakeAnswer,
 * which stores the rows before it draws. The kept rows let the page show something while a new
 * answer is awaited, and be redrawn when the link breaks.
 */
#include "game/features/account/ranks/RankSys.h"

#include "game/features/account/network/NetworkLite.h"
#include "game/features/account/ranks/ChapterRing.h"
#include "game/features/account/ranks/RankPanel.h"
#include "game/features/account/ranks/RankRoleSys.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hosting/MapCells.h"
#include "schema/net/rank.pb.h"
#include "twins/SGUtils.h"
#include "twins/rank.h"
#include "views/uirank/ChapterRankTopCell.h"
#include "views/uirank/UIRank.h"

DESCRIBED(RankSys);

namespace {
constexpr RankKind endlessRanks{.scoreText = 804602, .detailText = 804603},
    chapterRanks{.scoreText = 804604, .detailText = 0};
constexpr int chapterText = 804605, championRateText = 804606, noChampionText = 804607;
constexpr int allChapter = 22;
constexpr std::uint32_t mapBeforeChapters = 420000;
const Color nearestColor = Color::FromBytes(255, 168, 148), otherColor = Color::FromBytes(248, 236, 210);

// The ring begins with the last chapter.
int ChapterAt(int index) { return allChapter - index; }
// Chapter 3 is map 420003. The same number goes out with a chapter's request and is looked for in
// the champions' rows.
int MapOf(int chapter) { return int(mapBeforeChapters) + chapter; }

std::string NameOf(int chapter) {
    const auto map = GetRecordById<ResMapData>(std::uint32_t(MapOf(chapter)));
    const std::string name = map ? map->name() : "";
    // Keeps what stands before the first '-'. Without one, find gives npos and substr keeps the
    // whole name; a map without a record gives an empty name.
    return name.substr(0, name.find('-'));
}

void Ask(Command list, int argument = 0) { NetworkLite::SendNetworkMsg(list, Pb::LoginCS(), argument); }

List<Rec<SGRankOneCS>> RowsOf(const MsgEntity& answer) {
    return SGUtils::ToSafe(Protocol::ProtoBufDeserialize<Pb::RankCS>(answer.MsgBody))->list;
}
}  // namespace

RankSys::RankSys() = default;
RankSys::~RankSys() = default;

void RankSys::Describe(Class<RankSys>& c) { c.base<CGameSystem>().function("OpenSys", &OpenSys); }

void RankSys::AddListener() {
    NetworkLite::Listen(scope, CommandListener::Ranks, [this](const MsgEntity& answer) { TakeAnswer(answer); });
    // Redrawing is enough here: ShowRanks asks for the state of the link itself and shows the
    // notice if the list is empty.
    scope.Listen(NetworkLite::linkBroken, [this] { ShowLists(); });
    scope.Listen(CtrlUI->ChapterLoopListSlide->onRest, [this](int index) { ChooseChapter(index); });
}

void RankSys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Close, [] { CGameRoot::SwitchStateSington(SystemEnum::Battle); }}});
    tabs.Bind(scope, {{TabType::EndlessRank100, CtrlUI->EndlessRankTab, CtrlUI->EndlessRankPanel,
                       [] { Ask(Command::CMD_EndlessRank100); }},
                      {TabType::ChapterRankTop, CtrlUI->ChapterRankTab, CtrlUI->ChapterRankPanel,
                       [] { Ask(Command::CMD_AllChapterTop); }}});
    CtrlUI->ChapterLoopListSlide->Bind(
        allChapter, [this](Node& cell, int index, bool nearest) { FillChapter(cell, index, nearest); });
}

void RankSys::Draw() {
    // Shows the rows kept from before first; the tab opened next asks for fresh ones.
    ShowLists();
    tabs.Open(TabType::EndlessRank100);
}

void RankSys::ShowLists() {
    ShowRanks(*CtrlUI->EndlessRankPanel, endlessRanks, endless100, RankAnswer::Awaited);
    ShowRanks(*CtrlUI->ChapterRanks, chapterRanks, chapter100, RankAnswer::Awaited);
}

void RankSys::TakeAnswer(const MsgEntity& answer) {
    switch (Command(answer.MsgID)) {
        case Command::CMD_EndlessRank100:
            return ShowRanks(*CtrlUI->EndlessRankPanel, endlessRanks, endless100 = RowsOf(answer), RankAnswer::Here);
        case Command::CMD_Chapter100:
            return ShowRanks(*CtrlUI->ChapterRanks, chapterRanks, chapter100 = RowsOf(answer), RankAnswer::Here);
        case Command::CMD_AllChapterTop:
            // Must be stored before the refresh, since FillChapter reads the champions from
            // chapterTop.
            chapterTop = RowsOf(answer);
            return CtrlUI->ChapterLoopListSlide->Refresh();
        // What is left is the answer to a press on a row, which carries one player's hero.
        default:
            return RankRoleSys::OpenSys(
                SGUtils::ToSafe(Protocol::ProtoBufDeserialize<Pb::RankRoleOneCS>(answer.MsgBody)));
    }
}

void RankSys::FillChapter(Node& cell, int index, bool nearest) const {
    const ChapterRankTopCellView& view = *cell.Get<ChapterRankTopCellView>();
    const int chapter = ChapterAt(index);
    // In these rows int1 is the map and int2 the rate. Index 19 is chapter 3, so its champion is
    // the row with int1 = 420003.
    const auto champion = std::ranges::find(chapterTop, MapOf(chapter), [](const auto& row) { return row->int1; });
    const bool known = champion != chapterTop.end();
    view.ChapterNo->SetText(PageText(chapterText, chapter));
    view.ChapterName->SetText(NameOf(chapter));
    ShowRankedName(*view.TOPPlayerName,
                   known ? (*champion)->nickname : PageText(chapterTop.empty() ? TextId::vacantRank : noChampionText));
    view.NumPerMinute->SetText(PageText(championRateText, known ? (*champion)->int2 : 0));
    Show(view.Chosen, nearest);
    for (const Ref<Text>& text : {view.ChapterNo, view.ChapterName, view.TOPPlayerName, view.NumPerMinute})
        text->SetColor(nearest ? nearestColor : otherColor);
}

void RankSys::ChooseChapter(int index) {
    const int chapter = ChapterAt(index);
    ShowChapterPicture(CtrlUI->ChapterRanks->BgImg, chapter);
    CtrlUI->ChapterRanks->NameTxt->SetText(NameOf(chapter));
    // Empties the list first, so that the rows of the chapter before do not stand under the new
    // name while the answer is awaited.
    ShowRanks(*CtrlUI->ChapterRanks, chapterRanks, chapter100 = {}, RankAnswer::Awaited);
    Ask(Command::CMD_Chapter100, MapOf(chapter));
}
