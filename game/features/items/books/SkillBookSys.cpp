/*
 * Shows the skills of the catalogue in five sections spread over three tabs, and marks the tabs
 * where something can be done. The tabs, the notice of a changed skill book and the callback given
 * to the skill window all lead to UpdateSkillBook, which works out redTabs, then draws the dots,
 * then fills the sections of the open tab. UpdateSkillBookRedNode uses no view, so the dot can be
 * brought up to date without the page.
 */
#include "game/features/items/books/SkillBookSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hero/skills/SkillInfoSys.h"
#include "game/features/items/books/BookCells.h"
#include "game/player/CNetSys.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/items/WornSkills.h"
#include "twins/heroes.h"
#include "views/uibag/UISkillBookPage.h"
#include "views/uiskill/UISkillBookCell.h"

DESCRIBED(SkillBookSys);

namespace {
constexpr int notLearnedText = 805430;

struct Section {
    ItemType kind;
    TabType tab;
};
// In the order of the page's titles and grids.
constexpr Section sections[] = {{ItemType::E_SkillNormal, TabType::SkillBook_Normal},
                                {ItemType::E_SkillHole, TabType::SkillBook_Buff},
                                {ItemType::E_SkillCurse, TabType::SkillBook_Buff},
                                {ItemType::E_SkillTravel, TabType::SkillBook_Normal},
                                {ItemType::E_SkillAssist, TabType::SkillBook_Assist}};

TabType TabOf(std::uint32_t skill) {
    const auto item = AppHelper::GetItemData(skill);
    if (!item) return TabType::Null;
    // Attack skills have no section of their own, yet their red dot belongs on this tab.
    if (item->sub_type == ItemType::E_SkillAttack) return TabType::SkillBook_Normal;
    const auto section = std::ranges::find(sections, item->sub_type, &Section::kind);
    return section == std::end(sections) ? TabType::Null : section->tab;
}

// Levels of a skill that the worn weapon silences are spent for nothing, so no dot calls for them.
bool CallsForLevels(std::uint32_t skill) {
    return WornSkills::WorksNow(skill) && GameItemHelper::JudegCanImproveSkill(skill);
}
}  // namespace

SkillBookSys::SkillBookSys() = default;
SkillBookSys::~SkillBookSys() = default;

void SkillBookSys::Describe(Class<SkillBookSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSkillBookPanel", &OpenSkillBookPanel)
        .function("UpdateSkillBookRedNode", &UpdateSkillBookRedNode)
        .function("SkillBookRedNode", &SkillBookRedNode)
        .function("GetSkillsByType", &SkillCatalogue::GetSkillsByType)
        .function("GetAllSkillsByType", &SkillCatalogue::GetAllSkillsByType)
        .function("JudgeMainSkillValid", &SkillCatalogue::JudgeMainSkillValid);
}

void SkillBookSys::UpdateSkillBookRedNode() {
    if (!Instance()) return;
    List<TabType>& red = Instance()->redTabs;
    red.clear();
    for (const auto& skill : Net().GetSkillBookList()) {
        // Base skills raise no dot. A tab that is already red needs no further look, so each
        // stands in the list once.
        if (!skill || AppHelper::IsBaseSkill(skill->id)) continue;
        const TabType tab = TabOf(skill->id);
        if (red.Contains(tab)) continue;
        if (!Net().CheckTakedSkillReward(skill->id) || CallsForLevels(skill->id)) red.Add(tab);
    }
}

void SkillBookSys::AddListener() {
    scope.Listen(GameMsgID::E_UpdateSkillBook, [this] {
        PlayClick(SoundId::lock);
        UpdateSkillBook();
    });
}

void SkillBookSys::BindFunc() {
    Bind({{CtrlUI->BackBtn, ClickSound::Button, [] { CGameRoot::CloseOverlapState(SystemEnum::SkillBook); }}});
    // The three tabs share this. Opening one also sets the scroll's place, which the other
    // refreshes leave alone, so that taking a reward doesn't move the list.
    const auto draw = [this] {
        UpdateSkillBook();
        CtrlUI->SkillBookScrollLooper->SetPlace({0, 1});
    };
    tabs.Bind(scope, {{TabType::SkillBook_Normal, CtrlUI->ButtonNativeSkill, nullptr, draw},
                      {TabType::SkillBook_Buff, CtrlUI->ButtonBuffSkill, nullptr, draw},
                      {TabType::SkillBook_Assist, CtrlUI->ButtonPassiveSkill, nullptr, draw}});
    ShowPlayerId(*CtrlUI->PlayerIDText);
}

void SkillBookSys::UpdateSkillBook() {
    // Without a view nothing is done, and redTabs is left as it was too.
    if (!CtrlUI) return;
    UpdateSkillBookRedNode();
    for (const auto& tab : {CtrlUI->ButtonNativeSkill, CtrlUI->ButtonBuffSkill, CtrlUI->ButtonPassiveSkill})
        tab->SetRedPoint(redTabs.Contains(tab->Type));
    // The index ties a section to its title and grid. With the Buff tab open, sections 1 and 2 can
    // be shown while 0, 3 and 4 are hidden; a section without skills is hidden on its own tab as
    // well.
    for (std::size_t i = 0; i < std::size(sections); ++i) {
        const SkillCatalogue::Rows& skills = SkillCatalogue::GetSkillItems(sections[i].kind);
        const bool shown = sections[i].tab == tabs.GetOpen() && !skills.empty();
        Show(CtrlUI->Titles[i], shown);
        Show(CtrlUI->Frames[i], shown);
        if (!shown) continue;
        // The lambda holds its own copy of the list, so a cell that is filled later doesn't depend
        // on the reference from this loop.
        CtrlUI->Frames[i]->BindDataSource(skills.Count(),
                                          [this, skills](Node& cell, int index) { FillCell(cell, *skills[index]); });
    }
}

void SkillBookSys::FillCell(Node& node, const ResItemData& skill) {
    const std::uint32_t id = skill.id;
    // Empty for a skill not yet learned. The checks below then keep its level from being read and
    // leave it without a dot or a reward.
    const auto learned = Net().GetRoleUnLockedSkillDataReal(id);
    BookCell cell{.unlocked = bool(learned),
                  .level = learned ? LevelLabel(learned->level) : PageText(notLearnedText),
                  .red = learned && CallsForLevels(id)};
    if (learned && !Net().CheckTakedSkillReward(id)) cell.takeReward = [id] { Net().TakeUnlockedSkillReward(id); };
    UISkillBookCellView& view = *node.Get<UISkillBookCellView>();
    FillBookCell(view, skill, cell);
    SetPicture(view.SkillType, GameItemHelper::GetSkillType(skill));
    OnPress(node, [this, id, own = cell.unlocked] {
        SkillInfoSys::OpenSkillInfo(id, own, own, false, own, [this] { UpdateSkillBook(); });
    });
}
