/*
 * Turns rows of the story, task, guide and unlock tables into the records the game keeps. Each
 * constructor copies plain numbers into its nested row struct and sends cells that pack several
 * numbers into one text through the Cells reader, together with the name of the column. Only the
 * task record reshapes its data: rates and conditions get fallbacks here, so their readers need
 * not deal with gaps.
 */
#include "game/core/tables/Stories.h"

#include "game/core/tables/RowParts.h"
#include "schema/tables/stories.pb.h"

namespace {
// Less than two rates mean that nothing is changed.
List<float> RatesOf(Cells& cells, const char* field, const std::string& text) {
    List<float> rates;
    cells.Each(field, text, ';', '\0', [&](const Cells::Item& item) { rates.push_back(item.Number(0)); });
    // A cell "0.5;0.8" is kept as two rates, while a single rate or an empty cell gives {1, 1}.
    // The result therefore has at least two entries.
    return rates.size() > 1 ? rates : List<float>{1, 1};
}
}  // namespace

ResStoryData::ResStoryData(const Res_Table::ResStoryInfo& row, Cells& cells)
    : name(TextsOf(row.name())),
      desc(TextsOf(row.desc())),
      image_vect(cells.Point("image_vect", row.image_vect(), {})),
      data{row.id(), row.next_id(), row.image()} {}

ResTaskData::ResTaskData(const Res_Table::ResTaskInfo& row, Cells& cells)
    : name(TextsOf(row.name())),
      desc(TextsOf(row.desc())),
      hp_rate(RatesOf(cells, "normal_hp_rate", row.normal_hp_rate())),
      attr_rate(RatesOf(cells, "normal_rate", row.normal_rate())),
      reward(RewardsOf(row.reward())),
      data{.id = row.id(),
           .type = row.type(),
           .task_type = row.task_type(),
           .end_npc_id = row.end_npc_id(),
           .begin_dialog_id = row.begin_dialog_id(),
           .end_dialog_id = row.end_dialog_id(),
           .get_pet = row.get_pet(),
           .npc_follow = row.npc_follow(),
           .npc_leave = row.npc_leave(),
           .next_task_id = row.next_task_id()} {
    for (const Res_Table::Condition& condition : row.condition()) {
        // Entries with id 0 are dropped, so positions in conditionData can differ from those in
        // the row.
        if (!condition.id()) continue;
        // Zero means "not filled in": in a task with task_type 3, a condition with type 0 and
        // count 0 becomes type 3, count 1.
        conditionData.push_back({.type = condition.type() ? condition.type() : row.task_type(),
                                 .count = condition.count() ? condition.count() : 1,
                                 .data = {condition.id(), condition.story_id(), condition.is_sub()}});
    }
}

// The scale cell supplies x and y only; z is fixed at 1.
ResGuideData::ResGuideData(const Res_Table::ResGuideInfo& row, Cells& cells)
    : button_vect(cells.Point("button_vect", row.button_vect(), {})),
      content_vect(cells.Point("content_vect", row.content_vect(), {})),
      anchor(cells.Point("anchor", row.anchor(), {0.5f, 0.5f})),
      scale_vect(cells.Point("x_y", row.x_y(), {1, 1}), 1),
      tab_data{row.id(), row.guide_content(), row.next_guide_id(), row.message_id()} {}

ResFuncUnlockData::ResFuncUnlockData(const Res_Table::ResFuncUnlockInfo& row, Cells&)
    : tab_data{row.id(), row.unlock_map(), row.message_tip()} {}
