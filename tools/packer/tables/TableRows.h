#pragma once
// All rows of content/tables, with the place where each was written. Hand-written rows come first, in the order of the
// file; then those of the generators.
#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>

#include <deque>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "tools/packer/Packer.h"

struct SourceRow {
    const google::protobuf::Message* row;
    std::string path;
    int line;
    const google::protobuf::TextFormat::ParseInfoTree* places = nullptr;  // of its fields, when it was written by hand
};

struct SourceTable {
    std::string asset;
    std::unique_ptr<google::protobuf::Message> list;  // Res_Table.Res<asset>List
    std::vector<SourceRow> rows;
    std::set<std::uint64_t> keys;

    const google::protobuf::Descriptor* RowType() const { return list->GetDescriptor()->field(0)->message_type(); }
    // A new row at the end of the table.
    google::protobuf::Message* AddRow(const std::string& path, int line);
    static std::uint64_t KeyOf(const google::protobuf::Message& row);  // its t_id when rows are merged, else its id
};

class TableRows {
public:
    explicit TableRows(PackJob& job);
    SourceTable* Find(std::string_view asset);  // null when there is no such table
    const SourceTable* Find(std::string_view asset) const { return const_cast<TableRows*>(this)->Find(asset); }
    const std::map<std::string, SourceTable, std::less<>>& All() const { return tables; }

private:
    void ReadText(PackJob& job, const std::string& path);
    std::map<std::string, SourceTable, std::less<>> tables;
    std::deque<google::protobuf::TextFormat::ParseInfoTree> places;
};

// Runs the Lua files among the sources. Every table is a function that takes a row: Exp { id = 1, exp = 60 }.
// The files run in the order of their names and share what they define.
void GenerateRows(PackJob& job, TableRows& rows);

// Says where a cell, a key, a group or an asset is not what the game relies on.
void CheckRows(PackJob& job, const TableRows& rows);

// Which pictures, models, effects, scenes and sounds there will be, told from their sources.
class KnownAssets {
public:
    explicit KnownAssets(PackJob& job) : job(job) {}
    bool Has(std::string_view bundle, std::string_view name);

private:
    std::set<std::string> NamesIn(const std::string& bundle) const;
    PackJob& job;
    std::map<std::string, std::set<std::string>> bundles;
};

// Text files among the sources list the rows that code asks for by id: "Item 210006 220001-220020 # why".
void CheckRequiredIds(PackJob& job, const TableRows& rows);
