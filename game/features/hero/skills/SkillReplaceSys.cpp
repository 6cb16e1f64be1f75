/*
 * Shows a list of skills in one of two modes, set by m_type. One offers the candidates for a
 * socket, to be put on, taken off or looked at; the other just lists skills handed in by the
 * caller. Both ways of opening fill the fields of the single instance first and switch the overlay
 * on afterwards, since the page reads those fields when it binds and draws. The guide can move a
 * proposed skill forward in the first mode and point at its button.
 */
#include "game/features/hero/skills/SkillReplaceSys.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/SkillSteps.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/skills/SkillCells.h"
#include "game/features/hero/skills/SkillInfoSys.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/HeroDataCache.h"
#include "views/uiskill/UISkillItemReplace.h"
#include "views/uiskill/UISkillReplacePanel.h"

DESCRIBED(SkillReplaceInfo);
DESCRIBED(SkillReplaceSys);

namespace {
constexpr int assistsText = 803929, skillsText = 502;

// What the guide proposes for the first two sockets. Where it does not fit, the first of the list takes its place.
struct GuideAssist {
    std::uint32_t step, skill;
};
constexpr GuideAssist guideAssists[] = {{5018, 3200042}, {5020, 3200011}};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::SkillReplace); }

// What the guide will propose, when its step on a socket is what opens the list; else 0.
std::uint32_t GuidedSkill() {
    // The list is opened from the step before the one in the table, so the proposals belong to
    // steps 5017 and 5019: while 5017 is showing, 3200042 is returned.
    for (const GuideAssist& assist : guideAssists)
        if (GuideSys::IsShowing(assist.step - 1)) return assist.skill;
    return 0;
}
}  // namespace

// The detail must not be null. A negative main skill is raised to 0, since the cast to unsigned
// would turn -1 into a huge id.
SkillReplaceInfo::SkillReplaceInfo(int index, Rec<SGSkillDetailDataCS> detail, bool used)
    : index(index),
      skillDataCs(detail),
      skillData(RoleSys::Instance()->GetSkillData(detail)),
      itemBase(std::uint32_t(std::max(detail->main, 0)), 1),
      used(used) {}

void SkillReplaceInfo::Describe(Class<SkillReplaceInfo>& c) {
    c.constructor<int, Rec<SGSkillDetailDataCS>, bool>()
        .field("index", &SkillReplaceInfo::index)
        .field("skillDataCs", &SkillReplaceInfo::skillDataCs)
        .field("skillData", &SkillReplaceInfo::skillData)
        .field("used", &SkillReplaceInfo::used);
}

SkillReplaceSys::SkillReplaceSys() = default;
SkillReplaceSys::~SkillReplaceSys() = default;

void SkillReplaceSys::Describe(Class<SkillReplaceSys>& c) {
    c.base<CGameSystem>()
        .function(
            "OpenSkillReplace", +[](int slot, int hole) { OpenSkillReplace(slot, hole); })
        .function(
            "OpenSkillReplaceByList",
            +[](List<Rec<SkillReplaceInfo>> skills, int startIndex) { OpenSkillReplace(skills, startIndex); });
}

void SkillReplaceSys::OpenSkillReplace(int slot, int hole) {
    Instance()->m_type = SkillReplaceType::SkillEdit;
    Instance()->equipSlot = slot;
    Instance()->skillHole = hole;
    // Asked before the overlay opens, while the guide still shows its step on the socket.
    Instance()->guidedSkill = GuidedSkill();
    CGameRoot::SwitchOverLapState(SystemEnum::SkillReplace);
}

void SkillReplaceSys::OpenSkillReplace(const List<Rec<SkillReplaceInfo>>& skills, int startIndex) {
    Instance()->m_type = SkillReplaceType::RoleEquip;
    Instance()->origan_index = startIndex;
    Instance()->m_skilllist = skills;
    // Works on the instance's own copy, so the caller's list stays whole. Missing entries must go
    // because FillListed is given a reference to each one.
    std::erase_if(Instance()->m_skilllist, [](const auto& skill) { return !skill || skill->itemBase.IsNullData(); });
    CGameRoot::SwitchOverLapState(SystemEnum::SkillReplace);
}

void SkillReplaceSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close}, {CtrlUI->CloseBtn, ClickSound::Close, Close}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        // The index counts into the list that UpdatePanel bound for the same mode, so both places
        // must choose by m_type in the same way.
        UISkillItemReplaceView& view = *cell->GetNode().Get<UISkillItemReplaceView>();
        if (m_type == SkillReplaceType::SkillEdit)
            FillCandidate(view, m_cachelist[std::size_t(index)]);
        else
            FillListed(view, *m_skilllist[std::size_t(index)]);
    };
    // The guide's steps concern sockets alone; a list handed in has no button to put a skill on.
    if (m_type != SkillReplaceType::SkillEdit) return;
    for (const GuideAssist& assist : guideAssists)
        GuideSteps::Offer(scope, {{assist.step, [this] { return Widget(FindFirstButton()); }}});
}

void SkillReplaceSys::UpdatePanel(bool backToStart) {
    // This is also called when the skill window opened from here is left, and by then this page
    // may have no view.
    if (!CtrlUI) return;
    const bool forSocket = m_type == SkillReplaceType::SkillEdit;
    // Must come before the lines below, which test and bind the list made here.
    if (forSocket) ListCandidates();
    CtrlUI->TitleText->SetText(PageText(forSocket ? assistsText : skillsText));
    CtrlUI->BtmNotice->Show(forSocket && Net().GetLevel() <= SkillSteps::lastLevelOnLoan);
    // The skill in the socket is part of the list, so the notice appears only when the socket is
    // empty and there is no candidate either.
    CtrlUI->NoSkills->Show(forSocket && m_cachelist.empty());
    if (forSocket)
        CtrlUI->ScrollLooper->BindDataSource(this, m_cachelist, backToStart);
    else
        CtrlUI->ScrollLooper->BindDataSource(this, m_skilllist, backToStart);
}

// The order is the skill in the socket, then the guide's proposal, then the other candidates as
// SkillRules gave them.
void SkillReplaceSys::ListCandidates() {
    const std::uint32_t current = SkillRules::SkillIn(equipSlot, skillHole)->id;
    m_cachelist = SkillRules::Candidates(equipSlot, skillHole);
    const auto guided = std::ranges::find(m_cachelist, guidedSkill, &ItemBase::ItemID);
    // Moves the proposal to the front without disturbing the rest: A, B, G, C becomes G, A, B, C.
    if (guided != m_cachelist.end()) std::rotate(m_cachelist.begin(), guided, guided + 1);
    // Inserted after the rotation, or the proposal would stand before it. Its cell has no replace
    // button, so the first such button still belongs to the proposal.
    if (current != 0) m_cachelist.insert(m_cachelist.begin(), ItemBase(current, 1));
}

void SkillReplaceSys::FillListed(UISkillItemReplaceView& cell, const SkillReplaceInfo& skill) const {
    SkillCells::SetSkillItemReplaceView(cell, skill.itemBase);
    // A line on damage takes the place of the description just written; without one the
    // description stays.
    if (const std::string damage = SuitCells::DamageLine(skill.skillData); !damage.empty())
        cell.DescText->SetText(damage);
    // Compares the index stored in the entry and not its place in the list, which shifts when
    // entries are dropped at the opening.
    cell.On->Show(skill.index == origan_index);
    cell.Equiped->Show(skill.used);
    cell.BtnPutoff->Show(false);
    cell.BtnReplace->Show(false);
    cell.WatchBtn->Show(true);
    // With the flags false the window has neither buttons nor a next step: this mode is for
    // looking only.
    OnPress(cell.WatchBtn, SoundId::skill,
            [id = skill.itemBase.ItemID] { SkillInfoSys::OpenSkillInfo(id, false, false, false, false, {}); });
}

void SkillReplaceSys::FillCandidate(UISkillItemReplaceView& cell, const ItemBase& skill) {
    const std::uint32_t id = skill.ItemID;
    // The skill in the socket gets a put off button if it is an assist; a main skill is just
    // marked as equipped. Any other skill can be put on or looked at.
    const bool inHole = id == SkillRules::SkillIn(equipSlot, skillHole)->id, isMain = skillHole == SkillRules::mainHole;
    SkillCells::SetSkillItemReplaceView(cell, skill);
    cell.On->Show(false);
    cell.Equiped->Show(inHole && isMain);
    cell.BtnPutoff->Show(inHole && !isMain);
    cell.BtnReplace->Show(!inHole);
    cell.WatchBtn->Show(!inHole);
    OnPress(cell.BtnReplace, SoundId::skill, [this, id] { PutOn(id); });
    OnPress(cell.BtnPutoff, SoundId::skill, [this] {
        Net().PutOffSkill(equipSlot, skillHole);
        Close();
    });
    // The skill can be raised in that window, so the list is drawn again when it is left, without
    // going back to the start.
    OnPress(cell.WatchBtn, SoundId::skill,
            [this, id] { SkillInfoSys::OpenSkillInfo(id, true, true, false, true, [this] { UpdatePanel(false); }); });
}

void SkillReplaceSys::PutOn(std::uint32_t skill) {
    Net().PutOnSkill(equipSlot, skillHole, skill);
    Close();
}

// Returns the first replace button that is shown among the cells in use, which passes over the
// skill already in the socket. Null when there is no such button.
Ref<Node> SkillReplaceSys::FindFirstButton() const {
    for (const Ref<ScrollViewCell>& cell : CtrlUI->ScrollLooper->GetCellsInUse())
        if (const Ref<Node>& button = cell->GetNode().Get<UISkillItemReplaceView>()->BtnReplace; button->IsShown())
            return button;
    return nullptr;
}
