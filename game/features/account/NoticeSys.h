#pragma once
// The notice: one text of any length, shown once at the start and whenever the town asks for it.
#include "game/core/resources/PageSys.h"

class UINoticeView;

class NoticeSys : public OverlapPageSys<NoticeSys, UINoticeView> {
public:
    NoticeSys();
    ~NoticeSys() override;
    static void Describe(Class<NoticeSys>& c);
    // With `goesOn`, closing it shows a returning player what he earned while he was away.
    static void OpenNoticePage(const std::string& content, bool goesOn);
    static bool LeadsToEarnings();  // it is open, and closing it shows them if there are any

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void Close();
    std::string content;
    bool gona = false;
};
