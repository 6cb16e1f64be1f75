#pragma once
// The guide for new players. A step darkens the screen but for a hole; a tap there fires the step's message, whose
// listener does what the step says and records it as done, and the next step of the chain follows.
//
// A page offers the steps that it answers for as long as it is open. A step that nobody offers waits, so the guide
// never points at what is not there:
//
//     GuideSys::Offer(2002, scope.GetOwner(), [this] { return CtrlUI->WeaponSlot; });
#include <map>

#include "game/core/resources/PageSys.h"
#include "views/uisetting/UIGuidePage.h"

struct ResGuideData;

class GuideSys : public OverlapPageSys<GuideSys, UIGuidePageView> {
public:
    static void Describe(Class<GuideSys>& c);

    // Nothing for 0, a step that is done or one without a row. While another step is shown, that one stays.
    // After a fight it waits for the next map, so that the victory and its loot are seen first. It also waits
    // until the player closes a window that lies over its widget.
    static void OpenGuidePage(std::uint32_t step);
    // At a start: the chain of the newest lamp begins again if its last step is not done, after the notice and what he
    // earned meanwhile. It shows the steps that are done too, since they are the way to the page of the others.
    static void Resume();
    static bool IsShowing(std::uint32_t step);

    // The hole follows the widget; without one that is shown it lies where the step's row says.
    using FindWidget = std::function<Ref<Node>()>;
    static void Offer(std::uint32_t step, Ref<Object> owner, FindWidget widget);

    void LateFrame() override;

protected:
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    struct Offered {
        Ref<Object> owner;
        FindWidget widget;
    };
    const Offered* FindOffer(std::uint32_t step) const;
    bool IsDone(const ResGuideData& step) const;
    void Ask(std::uint32_t step, bool beginsChain);
    void ShowWaitingStep();
    void PassOver(std::uint32_t to);
    void Place();
    void TakeStep();

    Rec<ResGuideData> mNowData;  // the step that is shown
    Rec<ResGuideData> waiting;   // the one that was asked for last, until its page is there
    bool waitsForMap = false;
    List<std::uint32_t> repeated;  // the steps of a resumed chain that are still to be shown
    std::map<std::uint32_t, Offered> offers;
};
