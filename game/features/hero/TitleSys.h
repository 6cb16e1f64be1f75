#pragma once
// The page of titles: all of them in a list, and under it the chosen one, to be worn or raised for coins.
#include <optional>

#include "game/core/resources/PageSys.h"
#include "game/features/hero/TitleData.h"

class UITitleView;

class TitleSys : public OverlapPageSys<TitleSys, UITitleView> {
public:
    TitleSys();
    ~TitleSys() override;
    static void Describe(Class<TitleSys>& c);

    static void OpenSys() { CGameRoot::SwitchOverLapState(SystemEnum::Title); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void UpdateData(bool backToStart);
    void Select(int index);
    void DrawDetail();
    void LevelUp();

    List<TitleData> updateDataLst;
    std::optional<TitleData> selectedData;
};
