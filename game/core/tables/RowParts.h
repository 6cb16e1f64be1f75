#pragma once
// For the sources of the records: parts that the rows of several tables hold.
#include <google/protobuf/repeated_ptr_field.h>

#include "game/core/tables/Cells.h"
#include "game/core/tables/ResGroupData.h"
#include "schema/tables/shared.pb.h"

using GroupRows = google::protobuf::RepeatedPtrField<Res_Table::BuffGroup>;

// The groups of the row that makes a record, without empty ones (id 0); further rows add all of theirs.
GroupList GroupsOf(const GroupRows& rows, Cells& cells);
void AddGroups(GroupList& groups, const GroupRows& rows, Cells& cells);

List<SGReward> RewardsOf(const google::protobuf::RepeatedPtrField<Res_Table::Reward>& rows);  // without id 0
