// A protoc plugin that writes the in-memory twin SG… of every record message. For schema/records/items.proto:
//   twins/items.h           the twins, plain structs with the message's fields
//   twins/items.cpp         converters to and from the messages, deep copy and comparison
//   twins/items.fields.cpp  the fields as scripts see them
// and once for all files twins/SGUtils.h, which declares the converters.
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/printer.h>
#include <google/protobuf/io/zero_copy_stream.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "schema/records/options.pb.h"

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;
using google::protobuf::compiler::GeneratorContext;
using google::protobuf::io::Printer;

namespace {

// Directories are dropped: "schema/records/items.proto" gives "items". Output names and includes
// are built from this stem alone, so it has to be unique among the files of one run.
std::string StemOf(const FileDescriptor& file) { return std::filesystem::path(file.name()).stem().string(); }

// The package has to be exactly "Pb". Messages of imported files in other packages therefore count
// as having no twin, and WriteHeader uses this to leave out includes for such files.
bool HasTwin(const Descriptor& message) {
    return message.file()->package() == "Pb" && !message.options().GetExtension(Pb::no_twin);
}
// Gives the messages at file level in the order they are declared. Messages nested in others are
// not visited, so they get no twin.
std::vector<const Descriptor*> TwinnedIn(const FileDescriptor& file) {
    std::vector<const Descriptor*> found;
    for (int i = 0; i < file.message_type_count(); ++i)
        if (HasTwin(*file.message_type(i))) found.push_back(file.message_type(i));
    return found;
}

// The short name without the package, so Pb.Item becomes SGItem. ElementType uses it for a field's
// message without asking HasTwin, so a record field must refer to a message that has a twin.
std::string TwinOf(const Descriptor& message) { return "SG" + message.name(); }
// The header of a class that derives from the generated data. When it is set, WriteStruct names
// the struct SGItemData instead of SGItem, and the derived class supplies SGItem itself.
const std::string& OwnClass(const Descriptor& message) { return message.options().GetExtension(Pb::own_class); }
// The header of a twin written by hand. When it is set, no struct is generated and this header is
// included in its place, but converters and script fields are still written for it.
const std::string& OwnTwin(const Descriptor& message) { return message.options().GetExtension(Pb::own_twin); }

// Looks at the type alone, not at repetition: a list of records is a record here too. Callers that
// treat lists differently have to test is_repeated() first.
bool IsRecord(const FieldDescriptor& field) { return field.type() == FieldDescriptor::TYPE_MESSAGE; }
bool IsText(const FieldDescriptor& field) { return field.type() == FieldDescriptor::TYPE_STRING; }

std::string ElementType(const FieldDescriptor& field) {
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return "std::int32_t";
        case FieldDescriptor::CPPTYPE_UINT32:
            return "std::uint32_t";
        case FieldDescriptor::CPPTYPE_INT64:
            return "std::int64_t";
        case FieldDescriptor::CPPTYPE_UINT64:
            return "std::uint64_t";
        case FieldDescriptor::CPPTYPE_FLOAT:
            return "float";
        case FieldDescriptor::CPPTYPE_DOUBLE:
            return "double";
        case FieldDescriptor::CPPTYPE_BOOL:
            return "bool";
        case FieldDescriptor::CPPTYPE_STRING:
            return "std::string";
        case FieldDescriptor::CPPTYPE_MESSAGE:
            // Records are held through Rec, so a twin can have a field whose struct is only
            // declared at that point.
            return "Rec<" + TwinOf(*field.message_type()) + ">";
        default:
            return {};
    }
}

// The message's accessors are named in lower case.
std::string Accessor(const FieldDescriptor& field) {
    std::string name = field.name();
    // A field itemId is read with message.itemid(), while the twin keeps the spelling itemId. The
    // parameter is an unsigned char because std::tolower is undefined for negative values other
    // than EOF.
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return name;
}

// Carries the comment behind a field over to the twin. For "int32 id = 1; // key" protoc keeps "
// key" with its leading space and a line end; the line end is cut off and the result is "  //
// key". Without source information or a comment the result is empty.
std::string CommentOf(const FieldDescriptor& field) {
    google::protobuf::SourceLocation location;
    if (!field.GetSourceLocation(&location) || location.trailing_comments.empty()) return {};
    std::string text = location.trailing_comments;
    while (!text.empty() && text.back() == '\n') text.pop_back();
    return "  //" + text;
}

// Writes the three outputs of one proto file. The methods share the list of twinned messages and
// one stream, which Open replaces each time, so one output must be finished before the next is
// begun. The context and the file are held by reference and must outlive the writer.
class TwinWriter {
public:
    TwinWriter(GeneratorContext& context, const FileDescriptor& file)
        : context(context), file(file), twinned(TwinnedIn(file)) {}

    void WriteAll() {
        WriteHeader();
        WriteConverters();
        WriteFields();
    }

private:
    // The order of the parts matters. Headers that the structs need come first, then declarations
    // of all structs generated here, so that fields may refer to later ones or to each other, then
    // the structs, and last the classes that derive from them.
    void WriteHeader() {
        auto out = Open(".h");
        out->Print("#pragma once\n#include <cstdint>\n#include <string>\n\n#include \"engine/base/Rec.h\"\n");
        std::set<std::string> own;  // headers of classes that derive from what stands here come last
        for (const Descriptor* message : twinned) {
            if (!OwnTwin(*message).empty()) out->Print("#include \"$header$\"\n", "header", OwnTwin(*message));
            // The set drops repeats, so messages whose classes share a header give a single
            // include.
            if (!OwnClass(*message).empty()) own.insert(OwnClass(*message));
        }
        // Goes through the direct imports only. One without twins is skipped, as nothing in the
        // structs can refer to it.
        for (int i = 0; i < file.dependency_count(); ++i)
            if (!TwinnedIn(*file.dependency(i)).empty())
                out->Print("#include \"twins/$stem$.h\"\n", "stem", StemOf(*file.dependency(i)));
        out->Print("\n");
        // The plain name is declared even when the struct below is called SGItemData: fields
        // elsewhere use Rec<SGItem>, and the derived class is defined only in the header included
        // at the end.
        for (const Descriptor* message : twinned)
            if (OwnTwin(*message).empty()) out->Print("struct $twin$;\n", "twin", TwinOf(*message));
        for (const Descriptor* message : twinned)
            if (OwnTwin(*message).empty()) WriteStruct(*out, *message);
        if (!own.empty()) out->Print("\n");
        for (const std::string& header : own) out->Print("#include \"$header$\"\n", "header", header);
    }

    // A field becomes a line such as "std::int32_t itemId = 0;  // key". Numbers and bools get an
    // initializer because a plain member would otherwise start with an indeterminate value; lists,
    // records and texts get none.
    void WriteStruct(Printer& out, const Descriptor& message) {
        out.Print("\nstruct $twin$$data$ {\n", "twin", TwinOf(message), "data",
                  OwnClass(message).empty() ? "" : "Data");
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            std::string type = ElementType(field);
            std::string start;
            // Repetition is tested first because cpp_type() describes the element: a repeated bool
            // would otherwise get "= false" behind a List.
            if (field.is_repeated())
                type = "List<" + type + ">";
            else if (field.cpp_type() == FieldDescriptor::CPPTYPE_BOOL)
                start = " = false";
            else if (!IsRecord(field) && !IsText(field))
                start = " = 0";
            out.Print("    $type$ $name$$start$;$comment$\n", "type", type, "name", field.name(), "start", start,
                      "comment", CommentOf(field));
        }
        out.Print("};\n");
    }

    void WriteConverters() {
        auto out = Open(".cpp");
        // Six characters are cut off for ".proto". The directory stays, unlike in StemOf:
        // "schema/records/items.proto" leads to "schema/records/items.pb.h", but to
        // "twins/items.h".
        out->Print(
            "#include \"$proto$.pb.h\"\n#include \"game/core/records/TwinParts.h\"\n#include "
            "\"game/core/records/WireWriter.h\"\n#include \"twins/$stem$.h\"\n",
            "proto", file.name().substr(0, file.name().size() - 6), "stem", StemOf(file));
        for (const Descriptor* message : twinned) {
            WriteSafeTo(*out, *message);
            WriteBytes(*out, *message);
            WriteToSafe(*out, *message);
            WriteClone(*out, *message);
            WriteEqual(*out, *message);
        }
    }

    // Writes two overloads: the first makes a message and hands it to the second, which fills it.
    // Fields with default values are skipped and not cleared, so the message passed to the second
    // must be new, or old values would remain.
    static void WriteSafeTo(Printer& out, const Descriptor& message) {
        out.Print(
            "\nPb::$message$ SGUtils::SafeTo(const $twin$& twin) {\n"
            "    Pb::$message$ message;\n    SafeTo(twin, message);\n    return message;\n}\n"
            "void SGUtils::SafeTo(const $twin$& twin, Pb::$message$& message) {\n",
            "twin", TwinOf(message), "message", message.name());
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            // The order of the tests matters, since a repeated field can also be a record or a
            // text. The last form serves numbers and bools alike, because false compares equal to
            // 0.
            const char* form = field.is_repeated() ? "    PutList(twin.$name$, *message.mutable_$access$());\n"
                               : IsRecord(field)   ? "    PutRecord(twin.$name$, *message.mutable_$access$());\n"
                               : IsText(field) ? "    if (!twin.$name$.empty()) message.set_$access$(twin.$name$);\n"
                                               : "    if (twin.$name$ != 0) message.set_$access$(twin.$name$);\n";
            out.Print(form, "name", field.name(), "access", Accessor(field));
        }
        out.Print("}\n");
    }

    // Every field is passed to Put, with no test for defaults in the generated code. The calls run
    // from the highest field number to the lowest: fields 1, 2 and 5 give Put(5), Put(2), Put(1).
    // This order belongs together with the way WireWriter lays out its bytes, so neither should be
    // changed alone.
    static void WriteBytes(Printer& out, const Descriptor& message) {
        std::vector<const FieldDescriptor*> fields;
        // The descriptor lists fields in the order of declaration, which need not follow their
        // numbers, so they are gathered here for sorting. Numbers are unique within a message, so
        // there are no ties.
        for (int i = 0; i < message.field_count(); ++i) fields.push_back(message.field(i));
        std::sort(fields.begin(), fields.end(), [](auto* a, auto* b) { return a->number() > b->number(); });
        out.Print("void SGUtils::Write(const $twin$& twin, WireWriter& out) {\n", "twin", TwinOf(message));
        for (const FieldDescriptor* field : fields)
            out.Print("    out.Put($number$, twin.$name$);\n", "number", std::to_string(field->number()), "name",
                      field->name());
        out.Print("}\n");
    }

    // As with SafeTo, the first overload creates the object and the second fills it. Plain fields
    // are assigned without a test, so a default in the message overwrites what the twin held.
    static void WriteToSafe(Printer& out, const Descriptor& message) {
        out.Print(
            "Rec<$twin$> SGUtils::ToSafe(const Pb::$message$& message) {\n"
            "    auto twin = Rec<$twin$>::Make();\n    ToSafe(message, *twin);\n    return twin;\n}\n"
            "void SGUtils::ToSafe(const Pb::$message$& message, $twin$& twin) {\n",
            "twin", TwinOf(message), "message", message.name());
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            // Presence is not tested for a record. The accessor of an unset one returns the
            // default instance, which is converted like any other, so nested twins are there at
            // every depth. For the same reason a message must not contain itself through fields
            // that are not repeated: the conversion would never end.
            const char* form = field.is_repeated() ? "    TakeList(message.$access$(), twin.$name$);\n"
                               : IsRecord(field)   ? "    twin.$name$ = ToSafe(message.$access$());\n"
                                                   : "    twin.$name$ = message.$access$();\n";
            out.Print(form, "name", field.name(), "access", Accessor(field));
        }
        out.Print("}\n");
    }

    // Make(from) copies the struct, which is enough for numbers, texts and lists of them. Fields
    // that hold records, single or repeated, are then passed to Detach, so that the copy does not
    // share them with the original.
    static void WriteClone(Printer& out, const Descriptor& message) {
        out.Print("Rec<$twin$> SGUtils::Clone(const $twin$& from) {\n    auto copy = Rec<$twin$>::Make(from);\n",
                  "twin", TwinOf(message));
        for (int i = 0; i < message.field_count(); ++i)
            if (IsRecord(*message.field(i))) out.Print("    Detach(copy->$name$);\n", "name", message.field(i)->name());
        out.Print("    return copy;\n}\n");
    }

    // Joins one comparison per field with &&, so the generated function stops at the first
    // difference. Fields id and name give "a.id == b.id && a.name == b.name". Records and lists of
    // records go through SameRecords instead of ==.
    static void WriteEqual(Printer& out, const Descriptor& message) {
        out.Print("bool SGUtils::Equal(const $twin$& a, const $twin$& b) {\n    return ", "twin", TwinOf(message));
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            out.Print(IsRecord(field) ? "$and$SameRecords(a.$name$, b.$name$)" : "$and$a.$name$ == b.$name$", "and",
                      i ? " &&\n           " : "", "name", field.name());
        }
        out.Print(";\n}\n");
    }

    // For each twin this writes a chain of field() calls and a static object that registers the
    // twin under its name. A field's script name is its name in the proto file, so renaming it
    // there changes what scripts see.
    void WriteFields() {
        auto out = Open(".fields.cpp");
        out->Print("#include \"game/core/records/DescribeTwin.h\"\n#include \"twins/$stem$.h\"\n", "stem",
                   StemOf(file));
        for (const Descriptor* message : twinned) {
            out->Print("\nstatic void DescribeTwin(Class<$twin$>& c) {\n    c", "twin", TwinOf(*message));
            for (int i = 0; i < message->field_count(); ++i)
                out->Print("$line$.field(\"$name$\", &$twin$::$name$)", "line", i ? "\n        " : "", "name",
                           message->field(i)->name(), "twin", TwinOf(*message));
            out->Print(";\n}\nstatic const TwinRegistration<$twin$> the$twin$(\"$twin$\");\n", "twin",
                       TwinOf(*message));
        }
    }

    // The context hands over ownership of the stream, and the printer keeps only a pointer to it.
    // A printer gives unused buffer back when it is destroyed, so it must be gone before the next
    // Open deletes its stream; the callers ensure this by keeping it local.
    std::unique_ptr<Printer> Open(const std::string& ending) {
        stream.reset(context.Open("twins/" + StemOf(file) + ending));
        return std::make_unique<Printer>(stream.get(), '$');
    }

    GeneratorContext& context;
    const FileDescriptor& file;
    std::vector<const Descriptor*> twinned;
    // The output being written. It is a member so that it outlives the printer that Open returns.
    std::unique_ptr<google::protobuf::io::ZeroCopyOutputStream> stream;
};

// Writes the one header that declares the converters of all files. The stream is declared before
// the printer and so is destroyed after it, as the printer needs.
void WriteUtils(GeneratorContext& context, const std::vector<const FileDescriptor*>& files) {
    std::unique_ptr<google::protobuf::io::ZeroCopyOutputStream> stream(context.Open("twins/SGUtils.h"));
    Printer out(stream.get(), '$');
    out.Print(
        "#pragma once\n"
        "// Between the record messages and their twins. ToSafe gives a twin whose nested twins are all present. "
        "SafeTo\n"
        "// sets only fields that differ from their default; Write gives the same bytes without a message in between\n"
        "// (WireWriter::Encode). Clone copies at every depth, Equal compares so.\n"
        "#include \"engine/base/Rec.h\"\n\nnamespace Pb {\n");
    std::vector<const Descriptor*> all;
    for (const FileDescriptor* file : files)
        for (const Descriptor* message : TwinnedIn(*file)) all.push_back(message);
    // Declarations are enough for the signatures below, so this header includes neither the
    // messages nor the twins, and a change to a field does not touch it.
    for (const Descriptor* message : all) out.Print("class $name$;\n", "name", message->name());
    out.Print("}  // namespace Pb\n");
    for (const Descriptor* message : all) out.Print("struct $twin$;\n", "twin", TwinOf(*message));
    out.Print("\nclass WireWriter;\n\nclass SGUtils {\npublic:");
    // The functions are overloads told apart by their parameter types, so every message adds the
    // same seven names.
    for (const Descriptor* message : all)
        out.Print(
            "\n    static Rec<$twin$> ToSafe(const Pb::$name$& message);\n"
            "    static void ToSafe(const Pb::$name$& message, $twin$& twin);\n"
            "    static Pb::$name$ SafeTo(const $twin$& twin);\n"
            "    static void SafeTo(const $twin$& twin, Pb::$name$& message);  // into a new message\n"
            "    static void Write(const $twin$& twin, WireWriter& out);\n"
            "    static Rec<$twin$> Clone(const $twin$& from);\n"
            "    static bool Equal(const $twin$& a, const $twin$& b);\n",
            "name", message->name(), "twin", TwinOf(*message));
    out.Print("};\n");
}

// Works on all files of a run at once, because SGUtils.h lists the messages of all of them. A run
// with only some of the files would write an SGUtils.h that lacks the rest.
class TwinGenerator : public google::protobuf::compiler::CodeGenerator {
public:
    // The base class requires this method, but PluginMain calls GenerateAll, so it only reports an
    // error.
    bool Generate(const FileDescriptor*, const std::string&, GeneratorContext*, std::string* error) const override {
        *error = "twins are written for all files at once";
        return false;
    }
    bool GenerateAll(const std::vector<const FileDescriptor*>& files, const std::string&, GeneratorContext* context,
                     std::string*) const override {
        for (const FileDescriptor* file : files) TwinWriter(*context, *file).WriteAll();
        WriteUtils(*context, files);
        return true;
    }
};

}  // namespace

// PluginMain reads the request from standard input and writes the answer to standard output, so
// nothing else here may print there.
int main(int argc, char* argv[]) {
    TwinGenerator generator;
    return google::protobuf::compiler::PluginMain(argc, argv, &generator);
}
