#include "game/features/hero/skills/SkillReplaceSys.h"

#include "game/core/records/SGSkillDataOneCS.h"
#include "game/features/account/GuideSys.h"
#include "game/features/common/GuideSteps.h"
#include "game/features/hero/skills/SkillCells.h"
#include "game/features/hero/skills/SkillInfoSys.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/player/CNetSys.h"
#include "views/uiskill/UISkillItemReplace.h"
#include "views/uiskill/UISkillReplacePanel.h"

DESCRIBED(SkillReplaceSys);

namespace {
constexpr std::uint32_t placeSound = 11300117;

// What the guide puts into the first two sockets, whatever their colours.
struct GuideAssist {
    std::uint32_t step, skill;
};
constexpr GuideAssist guideAssists[] = {{5018, 3200042}, {5020, 3200011}};

void Close() { CGameRoot::CloseOverlapState(SystemEnum::SkillReplace); }

void OnPlace(const Ref<Node>& button, std::function<void()> action) {
    UIEventListener::Get(*button)->onClick = [action = std::move(action)] {
        AudioMgr::PlaySound(placeSound);
        action();
    };
}

// What the guide will put in next, when its step on a socket is what opens the list; else 0.
std::uint32_t GuidedSkill() {
    for (const GuideAssist& assist : guideAssists)
        if (GuideSys::IsShowing(assist.step - 1)) return assist.skill;
    return 0;
}
}  // namespace

SkillReplaceSys::SkillReplaceSys() = default;
SkillReplaceSys::~SkillReplaceSys() = default;

void SkillReplaceSys::Describe(Class<SkillReplaceSys>& c) {
    c.base<CGameSystem>().function("OpenSkillReplace", &SkillReplaceSys::OpenSkillReplace);
}

void SkillReplaceSys::OpenSkillReplace(int slot, int hole) {
    Instance()->equipSlot = slot;
    Instance()->skillHole = hole;
    Instance()->guidedSkill = GuidedSkill();
    CGameRoot::SwitchOverLapState(SystemEnum::SkillReplace);
}

void SkillReplaceSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close}, {CtrlUI->CloseBtn, ClickSound::Close, Close}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        Fill(*cell->GetNode().Get<UISkillItemReplaceView>(), index);
    };
    for (const auto [step, skill] : guideAssists)
        GuideSteps::Offer(scope, {{step, [this, skill] { return Widget(FindButton(skill)); },
                                   [this, skill] {
                                       AudioMgr::PlaySound(placeSound);
                                       PutOn(skill);
                                   }}});
}

void SkillReplaceSys::UpdatePanel(bool backToStart) {
    if (!CtrlUI) return;
    m_cachelist = SkillRules::Candidates(equipSlot, skillHole);
    if (guidedSkill != 0 && guidedSkill != SkillRules::SkillIn(equipSlot, skillHole)->id) {
        std::erase_if(m_cachelist, [this](const ItemBase& skill) { return skill.ItemID == guidedSkill; });
        m_cachelist.insert(m_cachelist.begin(), ItemBase(guidedSkill, 1));
    }
    if (const std::uint32_t current = SkillRules::SkillIn(equipSlot, skillHole)->id)
        m_cachelist.insert(m_cachelist.begin(), ItemBase(current, 1));
    CtrlUI->BtmNotice->Show(Net().GetLevel() <= SkillRules::lastLevelOnLoan);
    CtrlUI->NoSkills->Show(m_cachelist.empty());
    Layout::Now(*CtrlUI->BtmNotice->GetParent()->GetRect());  // the list counts its cells by its height
    CtrlUI->ScrollLooper->BindDataSource(this, m_cachelist, backToStart);
}

void SkillReplaceSys::Fill(UISkillItemReplaceView& cell, int index) {
    const ItemBase& skill = m_cachelist[std::size_t(index)];
    const std::uint32_t id = skill.ItemID;
    const bool inHole = id == SkillRules::SkillIn(equipSlot, skillHole)->id, isMain = skillHole == SkillRules::mainHole;
    SkillCells::SetSkillItemReplaceView(cell, skill);
    cell.Equiped->Show(inHole && isMain);
    cell.BtnPutoff->Show(inHole && !isMain);
    cell.BtnReplace->Show(!inHole);
    cell.WatchBtn->Show(!inHole);
    OnPlace(cell.BtnReplace, [this, id] { PutOn(id); });
    OnPlace(cell.BtnPutoff, [this] {
        Net().PutOffSkill(equipSlot, skillHole);
        Close();
    });
    OnPlace(cell.WatchBtn,
            [this, id] { SkillInfoSys::OpenSkillInfo(id, true, true, false, true, [this] { UpdatePanel(false); }); });
}

void SkillReplaceSys::PutOn(std::uint32_t skill) {
    Net().PutOnSkill(equipSlot, skillHole, skill);
    Close();
}

// Of that skill's row, else of the first row; in an empty list, the note that says so.
Ref<Node> SkillReplaceSys::FindButton(std::uint32_t skill) const {
    Ref<Node> button;
    for (const Ref<ScrollViewCell>& cell : CtrlUI->ScrollLooper->GetCellsInUse()) {
        if (!CtrlUI->ScrollLooper->HasItem(cell->dataIndex)) continue;
        const Ref<Node>& own = cell->GetNode().Get<UISkillItemReplaceView>()->BtnReplace;
        if (own->IsShown() && (!button || m_cachelist[std::size_t(cell->dataIndex)].ItemID == skill)) button = own;
    }
    return button ? button : CtrlUI->NoSkills;
}
