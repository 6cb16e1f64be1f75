/*
 * Runs the one page shared by the places that are entered for a ticket. Each system opens under
 * its own id; BindFunc makes an AreaPanel for that id, Draw fills the page through it and SysLeave
 * drops it. The chosen stage and level are asked of PlayArea at each draw: a tap changes them
 * there and then draws again. Messages about language, map progress and the bag refresh the page
 * while the panel lives.
 */
#include "game/features/modes/AreaSys.h"

#include "game/core/tables/Maps.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hosting/HomeHostWinSys.h"
#include "game/features/items/ItemCells.h"
#include "game/features/modes/PlayArea.h"
#include "game/player/CNetSys.h"
#include "views/uihome/UIAreaCell.h"
#include "views/uihome/UIAreaPage.h"

namespace {
constexpr int firstStageText = 10451, noAffixesText = 803325;
}  // namespace

// Holds the view by reference, and its handlers capture this, so it must go before the page does.
class AreaPanel {
public:
    AreaPanel(SystemEnum system, UIAreaPageView& view) : area(system), view(view) {
        const auto close = [system] { CGameRoot::CloseOverlapState(system); };
        buttons.Bind(
            {{view.CloseBG, ClickSound::Close, close},
             {view.CloseBtn, ClickSound::Close, close},
             {view.BtnOpen, ClickSound::Button, [this] { PlayArea(area).Enter(); }},  // entering ends this panel
             {view.BtnTuoGuan, ClickSound::Button, [this] { Host(); }},
             {view.LeftArrow, ClickSound::Button, [this] { TurnStage(-1); }},
             {view.RightArrow, ClickSound::Button, [this] { TurnStage(1); }}});
        scope.Listen(GameMsgID::E_Language_Set, [this] { Draw(); });
        scope.Listen(GameMsgID::E_UpdateMainMap, [this] { Draw(); });
        // A change in the bag touches only the ticket's count, so the rest is not drawn again.
        scope.Listen(Pb::CNetMsgID::E_UpdateBagItem, [this] { DrawTicket(); });
    }

    void Draw() {
        const Rec<ResPlayData> row = area.GetPlayRow();
        if (!row) return;
        for (Node* picture : view.Pictures->GetChildren()) picture->Show(picture->GetName() == area.settings.picture);
        view.DescText->SetText(row->desc());
        view.BtnTuoGuan->Show(area.HasStages());
        UpdateStage();
        UpdateLevels();
        UpdatePanel();
        DrawTicket();
    }

private:
    void UpdateStage() {
        view.Stages->Show(area.HasStages());
        view.NoStages->Show(!area.HasStages());
        const int stage = area.selectStage();
        // Stages count from 1: stage 3 shows text 10453.
        view.MapStageTxt->SetText(PageText(firstStageText + stage - 1));
        view.MapStage1->Show(stage == 1);
        view.MapStage2->Show(stage == 2);
        view.MapStage3->Show(stage == 3);
        view.LeftArrow->Get<Image>()->SetGrey(stage == 1);
        // Grey from the last stage reached: with a main map stage of 2, stage 2 already greys it.
        view.RightArrow->Get<Image>()->SetGrey(stage >= Net().GetMainMapStage());
    }

    void UpdateLevels() {
        const List<MapDifficultyData> levels = area.GetLevels();
        // The cells of the page are a given number: with ten cells and six levels the last four
        // are hidden, and levels beyond the cells are not shown.
        for (int place = 0; place < int(view.Cells.size()); ++place) {
            UIAreaCellView& cell = *view.Cells[std::size_t(place)];
            Show(cell.GetNode(), place < levels.Count());
            if (place < levels.Count()) FillLevel(cell, levels[std::size_t(place)]);
        }
    }

    void FillLevel(UIAreaCellView& cell, MapDifficultyData level) {
        // Here a true result is what greys the icon and shows the lock.
        const bool locked = level.FuncOpen(area.settings.unlockBase);
        SetPicture(cell.IconImg, level.icon());
        cell.IconImg->SetGrey(locked);
        cell.Lock->Show(locked);
        cell.MapLevel->SetText(level.difficultyName());
        cell.CheckImg->Show(level.mapType == area.selectLevel());
        // Binding again at each draw gives the cell the level that now stands in it; the level is
        // captured by value, since the list ends with UpdateLevels.
        buttons.Bind({{Ref<Node>(cell.GetNode()), SoundId::choose, [this, level] {
                           area.ChooseLevel(level.mapType);
                           Draw();
                       }}});
    }

    void UpdatePanel() {
        const std::optional<RewardAndWords> level = area.GetSelected();
        if (!level) return;
        const std::string words = level->words();
        view.NameText->SetText(level->mapData->true_name());
        view.LvText->SetText(PageText(TextId::monsterLevel, level->mapData->level));
        view.MapWordTxt->SetText(words.empty() ? PageText(noAffixesText) : words);
        view.RewardsLooper->Show(level->rewards,
                                 {.showOne = false, .tip = area.HasStages() ? TipFlags::Reward() : TipFlags::Owned()});
    }

    void DrawTicket() {
        const ItemBase ticket(area.GetTicket(), 1);
        if (ticket.IsNullData()) return;
        SetItemIcon(view.CostItem, area.GetTicket());
        view.TipText2->SetText(Format("{0}×1", ItemCells::ColoredName(ticket)));
        view.Held->SetText(PageText(TextId::ticketsHeld, Net().GetItemNum(area.GetTicket())));
    }

    void TurnStage(int step) {
        area.TurnStage(step);
        Draw();
    }

    void Host() {
        if (const auto level = area.AskForSelected()) HomeHostWinSys::OpenMapHostWin(area.GetTicket(), *level);
    }

    // Members end in reverse order, so the listeners and buttons go before the area and view that
    // their handlers use.
    PlayArea area;
    UIAreaPageView& view;
    BoundButtons buttons;
    Scope scope;
};

template <class Self, SystemEnum id>
AreaSys<Self, id>::AreaSys() = default;
template <class Self, SystemEnum id>
AreaSys<Self, id>::~AreaSys() = default;

template <class Self, SystemEnum id>
void AreaSys<Self, id>::BindFunc() {
    panel.reset();  // it releases its buttons, which must be over before the next one binds them
    panel = std::make_unique<AreaPanel>(id, *this->CtrlUI);
}

template <class Self, SystemEnum id>
void AreaSys<Self, id>::Draw() {
    // Needs BindFunc to have run since the last SysLeave; otherwise the panel is null.
    panel->Draw();
}

template <class Self, SystemEnum id>
void AreaSys<Self, id>::SysLeave() {
    // Done before the base class leaves, so that the panel does not outlast the page it refers to.
    panel.reset();
    PageSys<Self, UIAreaPageView>::SysLeave();
}

// The constructors and destructors are defined here, where AreaPanel is complete: the unique_ptr
// in the base cannot delete an incomplete type, and the template bodies are instantiated from this
// file.
#define AREA(System, open)                                                                            \
    System::System() = default;                                                                       \
    System::~System() = default;                                                                      \
    void System::Describe(Class<System>& c) { c.base<CGameSystem>().function(#open, &System::open); } \
    DESCRIBED(System)

AREA(DremwickAreaSys, OpenDremwickArea);
AREA(SkarnowAreaSys, OpenSkarnowArea);
AREA(GodAreaSys, OpenArea);
AREA(AncientTreeSys, OpenAncientTree);
