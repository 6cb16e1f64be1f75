/*
 * Shows the page on top of the current one for a single piece, lets the shared MainSkillPanel hold
 * the choice, and sends the change when the replace button is pressed. The piece and callback are
 * stored before the page is stacked, because Draw and SysLeave read them.
 */
#include "game/features/items/rebuild/SkillRebuildSys.h"

#include "game/features/common/names/SoundId.h"
#include "game/player/ScriptValues.h"
#include "views/uiequiprebuild/UISkillRebuild.h"

DESCRIBED(SkillRebuildSys);

namespace {
void Close() { CGameRoot::CloseOverlapState(SystemEnum::SkillRebuild); }
}  // namespace

SkillRebuildSys::SkillRebuildSys() = default;
SkillRebuildSys::~SkillRebuildSys() = default;

void SkillRebuildSys::Describe(Class<SkillRebuildSys>& c) {
    c.base<CGameSystem>().function("OpenSkillRebuild", &OpenSkillRebuild);
}

void SkillRebuildSys::OpenSkillRebuild(const ItemBase& piece, std::function<void()> callback) {
    const Ref<SkillRebuildSys> page = Instance();
    if (!page || piece.IsNullData()) return;
    // Comes before the new callback is stored, so that leaving a page still open cannot use it up.
    Close();
    page->m_curEquip = piece;
    page->OnCallback = std::move(callback);
    CGameRoot::OverlapState(SystemEnum::SkillRebuild);
}

void SkillRebuildSys::BindFunc() {
    const auto replace = [this] {
        skills.Replace(m_curEquip);
        Close();
    };
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close}, {CtrlUI->SkillPanel->BtnReplace, SoundId::replace, replace}});
    skills.Bind(CtrlUI->SkillPanel);
}

void SkillRebuildSys::Draw() {
    FillEquipHead(*CtrlUI->TopArea, m_curEquip);
    skills.Draw(m_curEquip, true);
}

void SkillRebuildSys::SysLeave() {
    Page::SysLeave();
    // The field is emptied before the call, so a callback that opens this page again can store a
    // new one.
    if (const auto callback = std::exchange(OnCallback, nullptr)) callback();
}
