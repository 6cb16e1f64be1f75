/*
 * Turns repeated protobuf rows into lists, keeping the order of the rows. GroupsOf starts a new
 * list, while AddGroups appends to the caller's list, so groups already there keep their
 * positions.
 */
#include "game/core/tables/RowParts.h"

GroupList GroupsOf(const GroupRows& rows, Cells& cells) {
    GroupList groups;
    for (const Res_Table::BuffGroup& row : rows)
        if (row.id()) groups.push_back(Rec<ResGroupData>::Make(row, cells));
    return groups;
}

void AddGroups(GroupList& groups, const GroupRows& rows, Cells& cells) {
    for (const Res_Table::BuffGroup& row : rows) groups.push_back(Rec<ResGroupData>::Make(row, cells));
}

List<SGReward> RewardsOf(const google::protobuf::RepeatedPtrField<Res_Table::Reward>& rows) {
    List<SGReward> rewards;
    for (const Res_Table::Reward& row : rows)
        if (row.id()) rewards.emplace_back(row.id(), row.count(), row.quality());
    return rewards;
}
