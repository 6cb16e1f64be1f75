#pragma once
// A bar that runs out: what takes the hero a moment. The callback hears once whether it was completed.
#include "game/core/resources/PageSys.h"
#include "views/uiprogress/uiprogress.h"

class ProgressSys : public PageSys<ProgressSys, UIProgressView> {
public:
    static void Describe(Class<ProgressSys>& c);
    // Ends the bar that runs. When that one may not be interrupted, it goes on and the new callback hears false.
    static void OpenUI(std::string tip, float seconds, bool canBeInterrupt, std::function<void(bool done)> callback);
    // False when the running bar may not be interrupted. With `run` its callback is told; without, it hears nothing.
    static bool Interrupt(bool run);

protected:
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void Answer(bool done);
    void Finish();

    std::string mTips;
    double m_beginTime = 0;  // game time
    float duration = 1;
    bool canBeInterrupt = true;
    int turn = 0;  // of the bar that runs
    std::function<void(bool done)> callback;
};
