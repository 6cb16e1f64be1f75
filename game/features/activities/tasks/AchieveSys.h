#pragma once
// The page of the day's tasks, whose points open five boxes, and of the achievements. The rows of one kind follow one
// another, and only the first that is not taken shows.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"

class UIAchieveView;
struct ResAchieveData;

class AchieveSys : public OverlapPageSys<AchieveSys, UIAchieveView> {
public:
    AchieveSys();
    ~AchieveSys() override;
    static void Describe(Class<AchieveSys>& c);

    static void OpenAchieveSys() { CGameRoot::OverlapState(SystemEnum::Achieve); }
    static bool RedPoint();
    static Rec<ResAchieveData> GetAchieveData(std::uint32_t id);
    static List<Rec<ResAchieveData>> GetOpenGoals(bool daily);  // the furthest first
    void UpdatePanel();

protected:
    void SysInit() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;

private:
    struct Dots {
        bool day = false, achievements = false;
    };
    const Dots& GetDots();
    void ShowGoals(bool daily);

    // Every kill changes a count, so both are renewed only when they are next needed.
    std::optional<Dots> dots;
    bool pageIsStale = false;
    std::optional<bool> shownList;  // whether that of the day, since the page opened
    TabSet tabs;
    Scope lifeScope;
};
