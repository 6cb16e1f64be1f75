#pragma once
// Dialogues, story tasks, the steps of the tutorial, and what unlocks a function.
#include "engine/base/Math.h"
#include "engine/base/Rec.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/SGReward.h"

class Cells;
namespace Res_Table {
class ResStoryInfo;
class ResTaskInfo;
class ResGuideInfo;
class ResFuncUnlockInfo;
}  // namespace Res_Table

struct ResStoryData {
    static constexpr TableIdx table = TableIdx::cIdxStory;
    ResStoryData(const Res_Table::ResStoryInfo& row, Cells& cells);

    LocalText name, desc;  // name.cn is "我" when the player himself speaks
    Vec2 image_vect;
    struct Row {
        std::uint32_t id = 0, next_id = 0;
        std::uint32_t image = 0;  // game resource
    } data;
};

struct ResConditionData {
    std::uint32_t type = 0;  // TaskType
    std::uint32_t count = 1;
    struct Row {
        std::uint32_t id = 0, story_id = 0;
        bool is_sub = false;  // the counted items are taken from the bag
    } data;
};

struct ResTaskData {
    static constexpr TableIdx table = TableIdx::cIdxTask;
    ResTaskData(const Res_Table::ResTaskInfo& row, Cells& cells);

    LocalText name, desc;
    List<float> hp_rate, attr_rate;
    List<ResConditionData> conditionData;
    List<SGReward> reward;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t type = 0;  // 1: main line
        std::uint32_t task_type = 0;
        std::uint32_t end_npc_id = 0, begin_dialog_id = 0, end_dialog_id = 0;
        std::uint32_t get_pet = 0, npc_follow = 0, npc_leave = 0;
        std::uint32_t next_task_id = 0;
    } data;
};

struct ResGuideData {
    static constexpr TableIdx table = TableIdx::cIdxGuid;
    ResGuideData(const Res_Table::ResGuideInfo& row, Cells& cells);

    Vec2 button_vect, content_vect, anchor;
    Vec3 scale_vect;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t guide_content = 0;  // page text
        std::uint32_t next_guide_id = 0;  // 0: the end
        int message_id = 0;               // GameMsgID that a click raises
    } tab_data;
};

struct ResFuncUnlockData {
    static constexpr TableIdx table = TableIdx::cIdxFuncUnlock;
    ResFuncUnlockData(const Res_Table::ResFuncUnlockInfo& row, Cells& cells);

    struct Row {
        std::uint32_t id = 0;
        std::uint32_t unlock_map = 0;   // opens behind this map of the main line; 0: never
        std::uint32_t message_tip = 0;  // page text
    } tab_data;
};
