#pragma once
// The window of one skill: what it does, what its next step brings and costs, and the buttons that take that step.
#include "game/core/resources/PageSys.h"

class UISkillInfoPanelView;

class SkillInfoSys : public OverlapPageSys<SkillInfoSys, UISkillInfoPanelView> {
public:
    SkillInfoSys();
    ~SkillInfoSys() override;
    static void Describe(Class<SkillInfoSys>& c);

    // The skill in a socket of the hero in use; hole -1 is the main skill. Nothing for an empty socket. Unless it is
    // `stacked`, the other overlays close.
    static void OpenSkillInfo(int slot, int hole, bool equiped, bool showReplace, bool stacked);
    // Any skill, over what is open. `equiped` offers its next step, `unlock` tells what that brings and costs.
    static void OpenSkillInfo(std::uint32_t skillId, bool equiped, bool showBtmBtns, bool showReplace, bool unlock,
                              std::function<void()> onLeave = nullptr);

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    struct Request {
        std::uint32_t skillId = 0;
        bool equiped = false, showBtmBtns = true, showReplace = false, unlock = true;
        int slot = 0, hole = 0;  // slot 0: it was not opened from a socket
        std::function<void()> onLeave;
    };
    static void Open(Request request);
    void DrawNextStep();
    void FitWindow();
    void AskToStepBack();
    void Replace();

    Request shown;
    bool isFitted = false;
};
