/*
 * Makes an empty protobuf list for each table of the schema and fills it from text files. The
 * constructor first creates the tables that ListMessages finds, then ReadText parses a file into
 * the list whose name it bears. The rows live in that list; a SourceRow points at one and adds
 * where it was written. AddRow extends the list and the records together, which keeps both in the
 * same order.
 */
#include "tools/packer/tables/TableRows.h"

#include <google/protobuf/io/tokenizer.h>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "schema/tables/shared.pb.h"

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
class Complaints : public google::protobuf::io::ErrorCollector {
public:
    Complaints(PackJob& job, const std::string& path) : job(job), path(path) {}
    // Protobuf counts lines from 0 and gives -1 for an error without a place, which becomes 0
    // here.
    void AddError(int line, int column, const std::string& text) override { job.Complain(path, line + 1, text); }

private:
    PackJob& job;
    const std::string& path;
};

// Every list of rows in the schema is a table, except those that nothing loads.
std::vector<const Descriptor*> ListMessages() {
    std::vector<const Descriptor*> lists;
    const google::protobuf::DescriptorPool& pool = *google::protobuf::DescriptorPool::generated_pool();
    for (const char* family : {"activities", "attributes", "buffs", "growth", "heroes", "items", "maps", "monsters",
                               "pets", "resources", "rewards", "skills", "stories"}) {
        // A family that is not linked into the program gives null and is passed over.
        const auto* file = pool.FindFileByName(Format("schema/tables/{0}.proto", family));
        for (int i = 0; file && i < file->message_type_count(); ++i)
            if (EndsWith(file->message_type(i)->name(), "List") && file->message_type(i)->name() != "ResSkill2List")
                lists.push_back(file->message_type(i));
    }
    return lists;
}
}  // namespace

Message* SourceTable::AddRow(const std::string& path, int line) {
    // The first field of a list message has to be the repeated one that holds the rows; RowType
    // and ReadText rely on this too.
    const FieldDescriptor* field = list->GetDescriptor()->field(0);
    Message* row = list->GetReflection()->AddMessage(list.get(), field);
    rows.push_back({row, path, line});
    return row;
}

std::uint64_t SourceTable::KeyOf(const Message& row) {
    // The row type must have one of the two fields, as an int32 or a uint32.
    const FieldDescriptor* field = row.GetDescriptor()->FindFieldByName("t_id");
    if (!field) field = row.GetDescriptor()->FindFieldByName("id");
    return field->cpp_type() == FieldDescriptor::CPPTYPE_INT32
               ? std::uint64_t(row.GetReflection()->GetInt32(row, field))
               : row.GetReflection()->GetUInt32(row, field);
}

TableRows::TableRows(PackJob& job) {
    for (const Descriptor* type : ListMessages()) {
        const Message* prototype = google::protobuf::MessageFactory::generated_factory()->GetPrototype(type);
        // "Res" and "List" take 7 letters: ResItemList has 11, so 4 letters from position 3 give
        // "Item".
        std::string asset = type->name().substr(3, type->name().size() - 7);  // ResItemList
        tables[asset] = {.asset = asset, .list = std::unique_ptr<Message>(prototype->New()), .rows = {}, .keys = {}};
    }
    // The tables must exist by now, since ReadText looks them up by name. Lua files wait for
    // GenerateRows.
    for (const std::string& path : job.GetSources()) {
        if (EndsWith(path, ".txtpb"))
            ReadText(job, path);
        else if (!EndsWith(path, ".lua") && !EndsWith(path, ".txt"))
            job.Complain(path, 0, "tables are .txtpb files, generators .lua files, lists of needed rows .txt files");
    }
}

SourceTable* TableRows::Find(std::string_view asset) {
    // std::less<> lets the map search by string_view without making a string. The pointer stays
    // good, as map nodes do not move and no table is removed.
    auto found = tables.find(asset);
    return found == tables.end() ? nullptr : &found->second;
}

void TableRows::ReadText(PackJob& job, const std::string& path) {
    SourceTable* table = Find(std::filesystem::path(path).stem().string());
    if (!table) return job.Complain(path, 0, "no table has this name");
    google::protobuf::TextFormat::Parser parser;
    Complaints complaints(job, path);
    parser.RecordErrorsTo(&complaints);
    // A deque keeps its elements in place when it grows at the end, and the rows hold pointers
    // into these trees.
    auto& tree = places.emplace_back();
    parser.WriteLocationsTo(&tree);
    // The errors have gone to `complaints` by then, and no row of the file is recorded.
    if (!parser.ParseFromString(job.Read(path).value_or(""), table->list.get())) return;
    const FieldDescriptor* field = table->list->GetDescriptor()->field(0);
    const google::protobuf::Reflection& list = *table->list->GetReflection();
    for (int i = 0; i < list.FieldSize(*table->list, field); ++i)
        table->rows.push_back({&list.GetRepeatedMessage(*table->list, field, i), path,
                               tree.GetLocation(field, i).line + 1, tree.GetTreeForNested(field, i)});
}
