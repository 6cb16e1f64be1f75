#pragma once
// The rank lists of the server: the endless tower's, and one for each chapter. The page takes the battle screen's place
// and asks anew for whatever tab or chapter is chosen.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"

class UIRankView;
struct MsgEntity;
struct SGRankOneCS;

class RankSys : public PageSys<RankSys, UIRankView> {
public:
    RankSys();
    ~RankSys() override;
    static void Describe(Class<RankSys>& c);
    static void OpenSys() { CGameRoot::SwitchStateSington(SystemEnum::Rank); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void TakeAnswer(const MsgEntity& answer);
    void ShowLists();
    void FillChapter(Node& cell, int index, bool nearest) const;
    void ChooseChapter(int index);

    TabSet tabs;
    List<Rec<SGRankOneCS>> endless100, chapter100, chapterTop;  // the last answers
};
