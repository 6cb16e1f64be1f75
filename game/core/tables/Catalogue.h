#pragma once
// Which tables exist, and what becomes of their rows.
#include <memory>
#include <string>
#include <vector>

#include "game/core/tables/TableIdx.h"

class CRecordTable;

struct TableEntry {
    TableIdx index;
    const char* asset;  // in the bundle "tableres"
    bool isMerged;      // rows with the same t_id make one record
    std::unique_ptr<CRecordTable> (*build)(const TableEntry& entry, const std::string& bytes);  // null: not readable
};

const TableEntry* FindTable(TableIdx index);  // null for the numbers without a table
// Reads every table, and names those whose bytes are missing or are not theirs.
std::vector<std::string> FindDamagedTables();
