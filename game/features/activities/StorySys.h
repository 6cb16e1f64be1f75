#pragma once
// Somebody speaks, while the fight stands still. The callback hears true when the player presses OK or lets
// the count-down run out, false when he presses beside the panel, and nothing when the page is closed from outside.
#include "game/core/resources/PageSys.h"
#include "game/fight/FightHold.h"
#include "views/uistory/UIStory.h"

struct ResStoryData;

enum class NPCType : int { DealNPC = 0, GodNPC = 1, MainStory = 2 };

class StorySys : public OverlapPageSys<StorySys, UIStoryView> {
public:
    static void Describe(Class<StorySys>& c);
    using Answer = std::function<void(bool accepted)>;
    static constexpr float storySeconds = 10;  // the count-down of a story line

    // One of the person's lines at random. Nothing while the hero is hosted on a map.
    static void Open(NPCType npc, Answer callback, float autoLeft);
    // A row of the story table and those that follow it, one after the other. The callback may open another.
    static void OpenStory(std::uint32_t id, Answer callback);
    static std::string GetDesc(std::uint32_t id);

    void Close() { hold.End(); }  // lets the fight go on
    void Reset() { callback = nullptr; }

protected:
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void Show(NPCType npc, std::uint32_t row, Answer answer, float seconds);
    void ShowLine(const std::string& speaker, std::uint32_t picture, const std::string& line, bool onTheRight);
    void GoOn();  // to the next line, or to the end
    void End(bool accepted);

    NPCType m_npcType = NPCType::GodNPC;
    Answer callback;
    Rec<ResStoryData> mStoryData;
    double autoLeftTimeRecord = 0;  // game time at which OK is pressed
    FightHold hold{FightHold::Owner::Page};
};
