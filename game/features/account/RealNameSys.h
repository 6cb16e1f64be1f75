#pragma once
// The identity check: a web service says whether name and identity number belong together, and the number tells the
// age. Only that outcome is kept; name and number are neither stored nor logged. Only scripts open the page.
#include "game/core/resources/PageSys.h"

class UIRealNamePageView;

class RealNameSys : public OverlapPageSys<RealNameSys, UIRealNamePageView> {
public:
    RealNameSys();
    ~RealNameSys() override;
    static void Describe(Class<RealNameSys>& c);

    // The callback runs when an adult confirms. One who is known to be adult is not asked, and it does not run.
    static void OpenRealPage(std::function<void()> callback);
    static void OpenRealPage(int age, std::function<void()> callback);  // only shows what follows from the age

    // Page texts that say what is wrong; 0 when nothing is.
    static int CheckInput(std::string_view name, std::string_view number);
    static int CheckReply(std::string_view reply);

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void Check();
    void TakeVerdict(int fault, int age);
    void ShowResult(int age);
    void ShowOnly(const Ref<Node>& shown);
    void Confirm();

    int m_age = -1;  // given by the caller
    std::function<void()> OnCallback;
};
