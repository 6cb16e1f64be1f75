/*
 * Declares the records that the buff tables are turned into, each naming its table index and built
 * from one row. Only a buff can go on over further rows, through Combine. Columns that are copied
 * as they stand are mostly grouped in a nested Row, while parsed ones are members of the record.
 */
#pragma once
// Buffs, bonuses for watching an advertisement, and curses.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"

namespace Res_Table {
// Declared only, so that users of the records need not include the generated protobuf headers.
class ResBuffInfo;
class ResBuffEffectInfo;
class ResAdBuffInfo;
class ResCurseInfo;
}  // namespace Res_Table

struct ResBuffData {
    static constexpr TableIdx table = TableIdx::cIdxBuff;
    ResBuffData(const Res_Table::ResBuffInfo& row, Cells& cells);
    // The catalogue detects this method: its presence makes rows with the same t_id join one
    // record instead of being logged as duplicates.
    void Combine(const Res_Table::ResBuffInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name, desc;
    std::uint32_t icon, icon_mask;
    int overlay_count;  // most copies on one role; 0: no limit
    SGTriggerEnum get_trigger;
    BuffTypeEnum buff_type;
    BuffEnum buffEnum;
    List<std::uint32_t> effect;
    List<std::uint32_t> remove_ids;  // buffs that it takes away when it comes
    GroupList buffGroup;
    struct Row {
        std::uint32_t transfer_id = 0;  // takes over at the limit of copies
        std::uint32_t buff_fx = 0, buff_clip = 0;
        bool hurt_remove = false, is_mask = false;
        float duration = 0;  // seconds
    } data;
};

struct ResBuffEffectData {
    static constexpr TableIdx table = TableIdx::cIdxBuffEffect;
    ResBuffEffectData(const Res_Table::ResBuffEffectInfo& row, Cells& cells);

    std::uint32_t id;
    std::string name;
};

struct ResAdBuffData {
    static constexpr TableIdx table = TableIdx::cIdxAdBuff;
    ResAdBuffData(const Res_Table::ResAdBuffInfo& row, Cells& cells);

    LocalText name, desc;
    std::string icon;
    // Copied from the first group of buffGroup; later groups do not change it.
    float lastTime = 0;  // seconds
    AdBuffTypeEnum typeEnum;
    GroupList buffGroup;
    struct Row {
        std::uint32_t id = 0;
    } tab;
};

struct ResCurseData {
    static constexpr TableIdx table = TableIdx::cIdxCurse;
    ResCurseData(const Res_Table::ResCurseInfo& row, Cells& cells);

    // Gives the text, while data.content is only its number.
    std::string content() const;
    std::string description() const;
    struct Row {
        std::uint32_t id = 0, title_id = 0;
        std::uint32_t content = 0, description = 0;  // page texts
    } data;
};
