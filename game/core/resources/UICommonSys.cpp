/*
 * Plays an effect on the user interface and gives it back to its pool when its time is over. The
 * form with a place picks a node of the shared page, which Init fetches at first use, and passes
 * it to the form with a parent, which does the work and needs no instance of this system.
 */
#include "game/core/resources/UICommonSys.h"

#include "engine/draw/Animator.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/GameCountDown.h"
#include "game/core/resources/ResMgr.h"

DESCRIBED(UICommonSys);
DESCRIBED_ENUM(EFxPos, {{"E_Top", 0}, {"E_Center", 1}, {"E_Bottom", 2}});

namespace {
constexpr float plainSeconds = 2;  // of an effect without an animation
}  // namespace

void UICommonSys::Describe(Class<UICommonSys>& c) {
    c.base<CGameSystem>().function("ShowCommonUIFx", static_cast<void (*)(std::uint32_t, EFxPos)>(&ShowCommonUIFx));
}

void UICommonSys::ShowCommonUIFx(std::uint32_t resource, Ref<Node> parent, float x, float y) {
    // Checked before an effect is taken: without the count-down nothing would give it back.
    if (!parent || !GameCountDown::Instance()) return;
    Ref<GopoolRes> effect = ResMgr::CreateGoRes(resource);
    if (!effect) return;
    effect->obj()->SetParent(parent.Get());
    effect->obj()->SetLocalPosition({x, y, 0});
    effect->obj()->SetLocalScale(1);
    Ref<Animator> animator = effect->GetComponentInChildren<Animator>();
    // The callback holds the effect until it ends, after the animation's length or else after two
    // seconds.
    GameCountDown::Instance()->AddTimer(animator ? animator->GetLength() : plainSeconds, false,
                                        [effect](bool) { ResMgr::UnloadCreate(effect); });
}

void UICommonSys::ShowCommonUIFx(std::uint32_t resource, EFxPos place) {
    Ref<UICommonSys> common = Instance();
    if (!common) return;
    common->Init();
    UICommonView& page = *common->CtrlUI;
    // In the order of EFxPos, whose value is the index; a value outside it falls back to the
    // page's own node.
    const Ref<Node> places[] = {page.Top, page.Center, page.Bottom};
    const bool known = place >= EFxPos::E_Top && place <= EFxPos::E_Bottom;
    ShowCommonUIFx(resource, known ? places[int(place)] : Ref<Node>(page.GetNode()), 0, 0);
}

void UICommonSys::Init() {
    if (!CtrlUI) CtrlUI = UIManager::Instance()->GetUI<UICommonView>(UICommonView::pagePath);
}
