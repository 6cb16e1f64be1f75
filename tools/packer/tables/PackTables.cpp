// The configuration tables: hand-written rows and generated ones, checked and written as the messages the game reads.
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/tables/TableRows.h"

using google::protobuf::Message;

namespace {
// Ids that other rows can name. Merged tables have many rows to a key, the others one.
void CollectKeys(PackJob& job, SourceTable& table) {
    for (const SourceRow& source : table.rows) {
        std::uint64_t key = SourceTable::KeyOf(*source.row);
        bool isMerged = source.row->GetDescriptor()->FindFieldByName("t_id");
        // KeyOf turns a negative int32 into a huge number, -1 into 18446744073709551615, so the
        // upper bound catches it too.
        if (!key || key > 0x7FFFFFFF)
            job.Complain(
                source.path, source.line,
                Format("{0}: a row needs {1} from 1 to 2147483647", table.asset, isMerged ? "a t_id" : "an id"));
        else if (!table.keys.insert(key).second && !isMerged)
            job.Complain(source.path, source.line, Format("{0} {1}: another row has this id", table.asset, key));
    }
}

std::string Bytes(const Message& list) {
    std::string bytes;
    google::protobuf::io::StringOutputStream stream(&bytes);
    google::protobuf::io::CodedOutputStream coded(&stream);
    // Map entries could otherwise come in varying order, and the same rows would give different
    // bytes.
    coded.SetSerializationDeterministic(true);
    list.SerializeToCodedStream(&coded);
    // Hands back the unused rest of the buffer; without it the string would end in spare bytes.
    coded.Trim();
    return bytes;
}

void PackTables(PackJob& job) {
    TableRows rows(job);
    GenerateRows(job, rows);
    // After the generators have run, so that a generated row with the id of a hand-written one is
    // found.
    for (const auto& [asset, table] : rows.All()) CollectKeys(job, *rows.Find(asset));
    CheckRows(job, rows);
    CheckRequiredIds(job, rows);
    for (const auto& [asset, table] : rows.All()) {
        std::string bytes = Bytes(*table.list);
        std::unique_ptr<Message> read(table.list->New());
        // Writes what was read a second time and compares the bytes, so a value that is lost or
        // changed on the way shows up.
        if (!read->ParseFromString(bytes) || Bytes(*read) != bytes)
            job.Complain("tables/" + asset + ".txtpb", 0, "does not read back as it was written");
        job.Add(Lower(asset) + ".bytes", std::move(bytes));
    }
}

// The initialiser registers PackTables as the step for its folder, so nothing here has to call it.
const bool known = Packer::AddStep(
    {.folder = "tables", .ending = "", .bundleOf = [](std::string_view) { return "tableres"; }, .pack = PackTables});
}  // namespace
