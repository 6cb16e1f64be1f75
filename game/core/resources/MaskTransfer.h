#pragma once
// A black page that closes over the game, lets it change, and opens again. It keeps the state and everything loaded.
#include "game/core/resources/TransitionSys.h"
#include "views/uiloading/uimasktransfer.h"

class MaskTransfer : public TransitionSys<MaskTransfer, UIMaskTransferView> {
public:
    static constexpr float durtion = 0.5f;  // seconds, both ways together
    // False, and nothing changes, while a transfer runs.
    static bool OnShow3(std::function<void()> first, std::function<Routine()> load, std::function<void()> finish);

protected:
    void SysEnter() override;
    void SysLeave() override;

private:
    Routine Change();
    Routine FadeTo(float alpha);
    int turn = 0;  // of the transfer that runs
};
