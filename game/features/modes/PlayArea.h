#pragma once
// The rules of a place that is entered for a ticket: which stage and level the player has chosen, which the device
// remembers, and what entering takes. The four places differ only in their settings.
#include <optional>

#include "game/core/framework/SystemEnum.h"
#include "game/features/modes/RewardAndWords.h"

struct ResPlayData;

struct AreaSettings {
    SystemEnum system;
    std::uint32_t playRow;
    std::uint32_t unlockBase;  // plus a level: the function that opens it
    const char* stageKey;      // null: one stage holds all levels, and none is hosted
    const char* levelKey;
    void (*report)(std::uint32_t playerLevel, const std::string& map);
    const char* picture;  // its node on the page
};

// One cell of the list of levels.
struct MapDifficultyData {
    int mapType;  // the level, from 1
    std::string difficultyName() const;
    std::uint32_t icon() const;
    bool FuncOpen(std::uint32_t base) const;  // true while it is locked
    void ShowMsg(std::uint32_t base) const;   // says what opens it
};

class PlayArea {
public:
    explicit PlayArea(SystemEnum system);

    bool HasStages() const { return settings.stageKey; }
    Rec<ResPlayData> GetPlayRow() const;
    // What is stored, put right first when it names no stage, or no level of that stage.
    int selectStage() const;
    int selectLevel() const;
    List<MapDifficultyData> GetLevels() const;  // of the stage
    std::optional<RewardAndWords> GetSelected() const { return Find(selectLevel()); }
    // The same to be played: none while it is locked, since the arrows lead to levels that nothing has opened yet.
    std::optional<RewardAndWords> AskForSelected() const;
    std::uint32_t GetTicket() const;  // the item of the stage

    // A refusal is told to the player.
    void ChooseLevel(int level);
    void TurnStage(int step);  // to the first level of the next or the former one
    void Enter();

    const AreaSettings& settings;

private:
    int GetFirstLevel() const;
    int CountLevels() const;
    bool MayPlay(int level) const;
    std::optional<RewardAndWords> Find(int level) const;
};
