#pragma once
// The page of the endless stair: its layers, the highest on top, a window for one of them, the best times and the
// sweep.
#include "game/core/resources/PageSys.h"
#include "game/features/modes/EndlessMapData.h"

class UIEndlessAreaPageView;

class EndLessAreaSys : public PageSys<EndLessAreaSys, UIEndlessAreaPageView> {
public:
    EndLessAreaSys();
    ~EndLessAreaSys() override;
    static void Describe(Class<EndLessAreaSys>& c);
    static void OpenEndlessArea() { CGameRoot::SwitchOverLapState(SystemEnum::EndlessArea); }
    static List<ItemBase> GetEndlessClearRewards();  // of all passed layers, one line for each item
    static void OfferSweep(int nothingText);  // their preview, which counts the sweep; the text when there are none

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    void UpdatePanel();
    void ScrollTo(std::uint32_t layer);
    void Select(std::uint32_t layer);
    void UpdateMapInfo();
    void UpdateRecordInfo();
    void FillRecord(Node& cell, int index);
    void EnterSelected();
    void AskForEntries();

    List<EndlessMapData> m_cachedData;  // layer n is at n - 1
    std::uint32_t selected = 0;         // the layer whose window is open
};
