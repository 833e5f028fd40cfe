// Writes the C++ classes of the schema files: schema_generator PROTO_FOLDER LIBRARY_PROTO_FOLDER ROOM_FOLDER
// OUT_FOLDER
//
// Per schema file comes a header with its structs, and per top folder a source with their descriptors. Files
// that would stay the same aren't touched, so that nothing is compiled again without need.
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/descriptor.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <stdexcept>

namespace {

using namespace google::protobuf;
namespace fs = std::filesystem;

// CityProblems/SlotUIData -> city_problems/slot_ui_data; CMakeLists.txt does the same.
std::string LowerName(std::string name) {
    // Two passes are needed. The first splits where a small letter or digit meets a capital,
    // SlotUIData to Slot_UIData; the second splits a run of capitals before its last one if a
    // small letter follows, giving Slot_UI_Data. Lowering the case first would leave nothing to
    // split at.
    name = std::regex_replace(name, std::regex("([a-z0-9])([A-Z])"), "$1_$2");
    name = std::regex_replace(name, std::regex("([A-Z])([A-Z][a-z])"), "$1_$2");
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
    return name;
}

// Both the path a header is saved under and the includes that name it come from here, so they
// can't drift apart. CityProblems/SlotUIData.proto gives schema/city_problems/slot_ui_data.h.
std::string HeaderOf(const FileDescriptor& file) {
    return "schema/" + LowerName(file.name().substr(0, file.name().rfind('.'))) + ".h";
}

// The part before the first slash: google/protobuf/any.proto gives google. A name without a slash
// comes back whole, extension included.
std::string TopFolder(const FileDescriptor& file) {
    return LowerName(file.name().substr(0, file.name().find('/')));
}

// Needs a name that isn't empty, which field names in a schema never are.
std::string Capital(std::string name) {
    name[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(name[0])));
    return name;
}

// Collects the files with Add and writes all output in Run. The order matters: whether a message
// is a row is known only after the table listing it has been added, and that table may stand in
// another file. The descriptors aren't owned here, so the importer that made them must live as
// long as the generator.
class Generator {
public:
    Generator(fs::path room, fs::path out) : room(std::move(room)), out(std::move(out)) {}

    void Add(const FileDescriptor& file) {
        files.push_back(&file);
        for (int i = 0; i < file.message_type_count(); ++i) {
            if (const Descriptor* row = RowOf(*file.message_type(i))) rows.insert(row);
        }
    }

    // Headers come first, so a field of an unsupported kind throws there before any source is
    // written. The map sorts the folders, and inside a folder the files keep the order in which
    // they were added, which makes the output repeatable.
    void Run() {
        std::map<std::string, std::vector<const FileDescriptor*>> folders;
        for (const FileDescriptor* file : files) {
            WriteHeader(*file);
            folders[TopFolder(*file)].push_back(file);
        }
        for (const auto& [folder, inside] : folders) WriteSource(folder, inside);
        WriteRegistry();
    }

private:
    // What a table lists; null for all other messages.
    static const Descriptor* RowOf(const Descriptor& message) {
        // A table is recognised by shape, not by name: it stands in the database or core folder
        // and has a single field, a repeated one called list with number 1. BasicInfosDatabase
        // with its list of BasicInfos gives BasicInfos. For a list of plain values message_type is
        // null, so that isn't a table either.
        const std::string folder = TopFolder(*message.file());
        if ((folder != "database" && folder != "core") || message.field_count() != 1) return nullptr;
        const FieldDescriptor& list = *message.field(0);
        return list.name() == "list" && list.number() == 1 && list.is_repeated() ? list.message_type()
                                                                                 : nullptr;
    }

    static bool IsVersioned(const Descriptor& message) {
        // The count is tested first because field(1) may only be asked for if it exists. Both the
        // place in the message and the number have to fit: hashId first as 1, version second as 2.
        return message.field_count() >= 2 && message.field(0)->name() == "hashId" &&
               message.field(0)->number() == 1 && message.field(1)->name() == "version" &&
               message.field(1)->number() == 2;
    }

    bool HasTypedId(const FieldDescriptor& field) const {
        // Only rows get typed ids, and only for single strings. As this looks at rows, it gives
        // the right answer only after all files have been added.
        if (!rows.contains(field.containing_type()) || field.is_repeated() ||
            field.type() != FieldDescriptor::TYPE_STRING) {
            return false;
        }
        // The plain uniqueId needs its own test, since the ending is compared with a capital U.
        // The two full names are fields that hold ids although their names don't end that way.
        return field.name() == "uniqueId" || field.name().ends_with("UniqueId") ||
               field.full_name() == "Velmora.BasicInfos.templateId" ||
               field.full_name() == "Velmora.TutorialStepInfos.tutorialStep";
    }

    std::string ExtensionOf(const Descriptor& message) const {
        // A handwritten file decides by its mere existence: for BasicInfos it's
        // basic_infos.extension.h beside the place of the header. The path begins with schema/, so
        // it's looked up from the parent of the room folder, which therefore has to be given
        // without a slash at its end. An empty result means that there is none, as for nested
        // messages.
        const std::string header = HeaderOf(*message.file());
        const std::string path =
            header.substr(0, header.rfind('/') + 1) + LowerName(message.name()) + ".extension.h";
        return message.containing_type() || !fs::exists(room.parent_path() / path) ? "" : path;
    }

    // A nested message is named by the struct around it: the final class may not be complete yet.
    std::string ClassName(const Descriptor& message) const {
        // Calls itself through FieldsName for each level outwards. Inner in an Outer with an
        // extension becomes OuterFields::Inner, without one Outer::Inner.
        return message.containing_type() ? FieldsName(*message.containing_type()) + "::" + message.name()
                                         : message.name();
    }

    // The struct that holds the fields.
    std::string FieldsName(const Descriptor& message) const {
        // With an extension the generated struct of BasicInfos is BasicInfosFields, and the name
        // BasicInfos is left for the class in the extension file.
        return ClassName(message) + (ExtensionOf(message).empty() ? "" : "Fields");
    }

    std::string EnumName(const EnumDescriptor& type) const {
        // The enum has to stand inside a message, because containing_type is null for one at the
        // top level of a file.
        return ClassName(*type.containing_type()) + "::" + type.name();
    }

    // Gives the type of one value, without the list, map or optional around it; TypeName adds
    // those. Strings and bytes share std::string and are told apart later only by their kind in
    // the descriptor.
    std::string ValueName(const FieldDescriptor& field) const {
        switch (field.type()) {
            case FieldDescriptor::TYPE_INT32:
                return "std::int32_t";
            case FieldDescriptor::TYPE_INT64:
                return "std::int64_t";
            case FieldDescriptor::TYPE_UINT32:
                return "std::uint32_t";
            case FieldDescriptor::TYPE_UINT64:
                return "std::uint64_t";
            case FieldDescriptor::TYPE_BOOL:
                return "bool";
            case FieldDescriptor::TYPE_FLOAT:
                return "float";
            case FieldDescriptor::TYPE_DOUBLE:
                return "double";
            case FieldDescriptor::TYPE_STRING:
            case FieldDescriptor::TYPE_BYTES:
                return "std::string";
            case FieldDescriptor::TYPE_ENUM:
                return EnumName(*field.enum_type());
            case FieldDescriptor::TYPE_MESSAGE:
                return ClassName(*field.message_type());
            default:
                throw Unsupported(field);
        }
    }

    // Returns the exception instead of throwing it, so that the caller's throw shows the compiler
    // that the path ends there.
    static std::runtime_error Unsupported(const FieldDescriptor& field) {
        return std::runtime_error(field.full_name() + " is of a kind that the schema classes don't know yet");
    }

    std::string TypeName(const FieldDescriptor& field) const {
        // Must be asked before is_repeated, because protobuf treats a map field as a repeated one
        // of entry messages. A map from string to float becomes OrderedMap<std::string, float>.
        if (field.is_map()) {
            const FieldDescriptor& key = *field.message_type()->map_key();
            if (key.type() != FieldDescriptor::TYPE_INT32 && key.type() != FieldDescriptor::TYPE_STRING) {
                throw Unsupported(field);
            }
            return "OrderedMap<" + ValueName(key) + ", " + ValueName(*field.message_type()->map_value()) +
                   ">";
        }
        if (field.is_repeated()) {
            // Lists of other kinds, such as bool or enum, stop the generator with the name of the
            // field rather than yielding code for them.
            static const std::set<FieldDescriptor::Type> known = {
                FieldDescriptor::TYPE_INT32,  FieldDescriptor::TYPE_UINT64, FieldDescriptor::TYPE_FLOAT,
                FieldDescriptor::TYPE_DOUBLE, FieldDescriptor::TYPE_STRING, FieldDescriptor::TYPE_MESSAGE};
            if (!known.contains(field.type())) throw Unsupported(field);
            // The list of a table becomes a RowList; WriteField relies on the same RowOf test when
            // it picks the matching access.
            return (RowOf(*field.containing_type()) ? "RowList<" : "std::vector<") + ValueName(field) + ">";
        }
        // The optional keeps a message that isn't there apart from one that is there but empty.
        if (field.type() == FieldDescriptor::TYPE_MESSAGE) return "std::optional<" + ValueName(field) + ">";
        return ValueName(field);
    }

    // Strings, optionals, lists and maps start empty by themselves, while numbers would be left
    // without a value. Enums take braces because C++ doesn't turn the integer 0 into an enum
    // implicitly.
    static std::string Initial(const FieldDescriptor& field) {
        if (field.is_repeated()) return "";
        switch (field.cpp_type()) {
            case FieldDescriptor::CPPTYPE_STRING:
            case FieldDescriptor::CPPTYPE_MESSAGE:
                return "";
            case FieldDescriptor::CPPTYPE_BOOL:
                return " = false";
            case FieldDescriptor::CPPTYPE_ENUM:
                return "{}";
            default:
                return " = 0";
        }
    }

    // Protobuf hands over comment text without the slashes but with the blank after them, so none
    // is added here. An empty text gives an empty result.
    static std::string Comment(std::string text, const std::string& indent) {
        std::string result;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) result += indent + "//" + line + "\n";
        return result;
    }

    template <class Element>
    static std::string LeadingComment(const Element& element, const std::string& indent) {
        SourceLocation location;
        return element.GetSourceLocation(&location) ? Comment(location.leading_comments, indent) : "";
    }

    // The result ends with a line break in each case, since WriteStruct counts on it to finish the
    // line of the field.
    static std::string TrailingComment(const FieldDescriptor& field) {
        SourceLocation location;
        if (!field.GetSourceLocation(&location) || location.trailing_comments.empty()) return "\n";
        std::string text = Comment(location.trailing_comments, "  ");
        return text.ends_with('\n') ? text : text + "\n";
    }

    void WriteEnum(std::ostream& to, const EnumDescriptor& type, const std::string& indent) const {
        // The fixed base type lets a field hold a number that the schema doesn't list. The enum is
        // unscoped, so its values are also names of the struct around it.
        to << indent << "enum " << type.name() << " : std::int32_t {\n";
        for (int i = 0; i < type.value_count(); ++i) {
            to << indent << "    " << type.value(i)->name() << " = " << type.value(i)->number() << ",\n";
        }
        to << indent << "};\n";
    }

    // Writes one struct, calling itself for those nested in it. What fields need by value, enums
    // and nested structs, goes ahead of them; accessors and caches follow.
    void WriteStruct(std::ostream& to, const Descriptor& message, const std::string& indent) const {
        const std::string extension = ExtensionOf(message);
        const std::string name = message.name() + (extension.empty() ? "" : "Fields");
        const std::string inner = indent + "    ";
        const bool row = rows.contains(&message);
        const bool versioned = IsVersioned(message);
        // The first match wins, so a row stays a row whatever else its shape would fit. This is
        // the only place that chooses the base, and the accessors below have to suit it.
        const std::string base = row              ? "IDatabaseEntryGuid"
                                 : RowOf(message) ? "DatabaseTable"
                                 : versioned      ? "IVersionedData"
                                                  : "ProtocolMessage";
        to << LeadingComment(message, indent) << indent << "struct " << name << " : " << base << " {\n";
        // Once a struct declares the constructor with a version it loses the implicit default one,
        // which is why that is written out as well.
        if (versioned) {
            to << inner << name << "() = default;\n"
               << inner << "explicit " << name
               << "(std::uint32_t version);  // for saving: sets hashId too\n\n";
        }
        // Inside another struct its initial values aren't known yet where the compiler wants a constructor.
        if (message.containing_type()) to << inner << name << "();\n\n";
        for (int i = 0; i < message.enum_type_count(); ++i) WriteEnum(to, *message.enum_type(i), inner);
        for (int i = 0; i < message.nested_type_count(); ++i) {
            // Protobuf makes a hidden nested message for each map field. It gets no struct, since
            // the field itself is an OrderedMap.
            if (!message.nested_type(i)->options().map_entry()) {
                WriteStruct(to, *message.nested_type(i), inner);
                to << "\n";
            }
        }
        // Both are gathered during the loop over the fields and written after it, so that the
        // fields stay together and the caches can go into the private part.
        std::string accessors;
        std::string caches;
        for (int i = 0; i < message.field_count(); ++i) {
            const FieldDescriptor& field = *message.field(i);
            to << LeadingComment(field, inner) << inner << TypeName(field) << " " << field.name()
               << Initial(field) << ";" << TrailingComment(field);
            // The field uniqueId gives UniqueIdT, which reads through the cache t_uniqueId. Only
            // this one is marked final, because it overrides a method of the row base; the
            // accessors of other ids are new methods.
            if (HasTypedId(field)) {
                accessors += inner + "UniqueId " + Capital(field.name()) + "T() const " +
                             (field.name() == "uniqueId" ? "final " : "") + "{ return t_" + field.name() +
                             ".Get(" + field.name() + "); }\n";
                caches += inner + "CachedUniqueId t_" + field.name() + ";\n";
            }
        }
        if (versioned) {
            accessors += inner + "std::int32_t HashId() const final { return hashId; }\n" + inner +
                         "std::uint32_t Version() const final { return version; }\n";
        }
        if (!accessors.empty()) to << "\n" << accessors;
        if (message.field_count() + message.enum_type_count() > 0) to << "\n";
        to << inner << "static const MessageDescriptor descriptor;\n"
           << inner << "const MessageDescriptor& Descriptor() const override;\n";
        if (!caches.empty()) to << "\n" << indent << "private:\n" << caches;
        to << indent << "};\n";
        // The extension needs the finished Fields struct above it, and messages further down may
        // already use the final class, so the include goes between them. The namespace is closed
        // around it because an include inside would put the extension's content into a second,
        // nested Velmora.
        if (!extension.empty()) {
            to << "\n}  // namespace Velmora\n\n#include \"" << extension << "\"\n\nnamespace Velmora {\n";
        }
    }

    void WriteHeader(const FileDescriptor& file) const {
        // Sets keep the includes sorted and free of duplicates, so the same schema always gives
        // the same text and Save can leave the file alone.
        std::set<std::string> includes = {"schema/message/message.h"};
        std::set<std::string> standard = {"<cstdint>"};
        for (int i = 0; i < file.dependency_count(); ++i) includes.insert(HeaderOf(*file.dependency(i)));

        // The body is written first, into a buffer, because the includes above it depend on what
        // turns up in it.
        std::ostringstream body;
        // Messages may use others of the file that stand further down.
        std::vector<const Descriptor*> ordered;
        for (int i = 0; i < file.message_type_count(); ++i) Order(*file.message_type(i), ordered);
        for (const Descriptor* message : ordered) {
            if (rows.contains(message)) includes.insert("schema/tables/database_entry.h");
            if (RowOf(*message)) includes.insert("schema/tables/database_table.h");
            if (IsVersioned(*message)) includes.insert("schema/records/versioned_data.h");
            body << "\n";
            WriteStruct(body, *message, "");
        }
        const std::string text = body.str();
        // Looks for the type names in the finished text. A mention in a copied comment counts too,
        // which costs no more than a needless include.
        if (text.find("OrderedMap<") != std::string::npos) includes.insert("engine/base/ordered_map.h");
        for (const char* type : {"optional", "string", "vector"}) {
            if (text.find(std::string("std::") + type) != std::string::npos)
                standard.insert(std::string("<") + type + ">");
        }

        std::ostringstream to;
        to << "// Made from " << file.name() << ".\n#pragma once\n\n";
        for (const std::string& header : standard) to << "#include " << header << "\n";
        to << "\n";
        for (const std::string& header : includes) to << "#include \"" << header << "\"\n";
        to << "\nnamespace Velmora {\n" << text << "\n}  // namespace Velmora\n";
        Save(HeaderOf(file), to.str());
    }

    // Puts the messages that this one uses into the list before the message itself: if A holds a
    // B, the order is B, A. Messages mustn't use each other in a circle, as one is entered only
    // after all that it uses.
    static void Order(const Descriptor& message, std::vector<const Descriptor*>& ordered) {
        if (std::ranges::find(ordered, &message) != ordered.end()) return;
        OrderUsed(message, message, ordered);
        ordered.push_back(&message);
    }

    static void OrderUsed(const Descriptor& message, const Descriptor& top,
                          std::vector<const Descriptor*>& ordered) {
        // The nested types include the hidden entries of map fields. That is how the message used
        // as a map's value is found, through the value field of the entry.
        for (int i = 0; i < message.nested_type_count(); ++i)
            OrderUsed(*message.nested_type(i), top, ordered);
        for (int i = 0; i < message.field_count(); ++i) {
            const Descriptor* used = message.field(i)->message_type();
            while (used && used->containing_type()) used = used->containing_type();
            // A use inside the same top message needs no ordering, and messages of other files
            // come in through the includes. What gets ordered is the outermost struct, since a
            // nested one exists only within it.
            if (used && used != &top && used->file() == top.file()) Order(*used, ordered);
        }
    }

    static std::string Kind(const FieldDescriptor& field) {
        static const std::map<FieldDescriptor::Type, std::string> names = {
            {FieldDescriptor::TYPE_INT32, "Int32"},    {FieldDescriptor::TYPE_INT64, "Int64"},
            {FieldDescriptor::TYPE_UINT32, "UInt32"},  {FieldDescriptor::TYPE_UINT64, "UInt64"},
            {FieldDescriptor::TYPE_BOOL, "Bool"},      {FieldDescriptor::TYPE_FLOAT, "Float"},
            {FieldDescriptor::TYPE_DOUBLE, "Double"},  {FieldDescriptor::TYPE_STRING, "String"},
            {FieldDescriptor::TYPE_BYTES, "Bytes"},    {FieldDescriptor::TYPE_ENUM, "Enum"},
            {FieldDescriptor::TYPE_MESSAGE, "Message"}};
        // at throws for a kind that isn't in the table. Such fields don't get this far, because
        // TypeName refuses them while the headers are written.
        return "SchemaKind::" + names.at(field.type());
    }

    // Makes an identifier out of a qualified name. Each colon is replaced, so Outer::Kind becomes
    // Outer__Kind.
    static std::string Underscored(std::string name) {
        std::ranges::replace(name, ':', '_');
        return name;
    }

    // Writes one line of the field table, for instance {"count", 3, FieldShape::Single,
    // {SchemaKind::Int32}, offsetof(Holder, count)}. The holder is the struct that declares the
    // field, not the class that extends it.
    void WriteField(std::ostream& to, const FieldDescriptor& field, const std::string& holder) const {
        // The kind of a map field is that of its values; the key type appears only in the
        // arguments of the map access.
        const FieldDescriptor& value = field.is_map() ? *field.message_type()->map_value() : field;
        to << "    {\"" << field.name() << "\", " << field.number() << ", FieldShape::"
           << (field.is_map()        ? "Map"
               : field.is_repeated() ? "List"
                                     : "Single")
           << ", {" << Kind(value);
        if (value.message_type()) to << ", &" << ClassName(*value.message_type()) << "::descriptor";
        // The descriptor of an enum has the place after that of a message, hence the nullptr in
        // between.
        if (value.enum_type())
            to << ", nullptr, &" << Underscored(EnumName(*value.enum_type())) << "Descriptor";
        to << "}, offsetof(" << holder << ", " << field.name() << ")";
        const std::string type = TypeName(field);
        // After the offset come three places, for the access to a single message, a list and a
        // map, and the ones before the right place are filled with nullptr. For a map the
        // arguments are cut from the type: OrderedMap<std::string, float> gives
        // Detail::Map<std::string, float>. Single plain values and lists of them need no access,
        // so nothing is added.
        if (field.is_map()) {
            to << ", nullptr, nullptr, &Detail::Map" << type.substr(type.find('<'));
        } else if (RowOf(*field.containing_type())) {
            to << ", nullptr, &AnyRowList::access";
        } else if (value.message_type()) {
            to << (field.is_repeated() ? ", nullptr, &Detail::List<" : ", &Detail::Single<")
               << ValueName(field) << ">";
        }
        to << "},\n";
    }

    void WriteDescriptor(std::ostream& to, const Descriptor& message) const {
        for (int i = 0; i < message.nested_type_count(); ++i) {
            if (!message.nested_type(i)->options().map_entry()) WriteDescriptor(to, *message.nested_type(i));
        }
        const std::string name = ClassName(message);
        const std::string holder = FieldsName(message);
        const std::string fields = Underscored(name) + "FieldList";
        std::vector<const FieldDescriptor*> sorted;
        for (int i = 0; i < message.field_count(); ++i) sorted.push_back(message.field(i));
        // The table goes by field number, not by place in the schema: fields declared as 3, 1, 2
        // are listed as 1, 2, 3.
        std::ranges::sort(sorted, {}, &FieldDescriptor::number);
        // C++ has no arrays of length zero, so a message without fields gets no list and {} in its
        // descriptor.
        if (!sorted.empty()) {
            to << "\nstatic constexpr FieldDescriptor " << fields << "[] = {\n";
            for (const FieldDescriptor* field : sorted) WriteField(to, *field, holder);
            to << "};";
        }
        // The descriptor belongs to the struct with the fields, but Create gets the final class,
        // so that new objects have the additions of the extension.
        to << "\nconst MessageDescriptor " << holder << "::descriptor = {\"" << message.full_name() << "\", "
           << (sorted.empty() ? "{}" : fields) << ", Detail::Create<" << name << ">";
        // Only tables get a row type. For all others it stays null, and that is how tables can be
        // told apart at run time.
        if (const Descriptor* row = RowOf(message)) to << ", &" << ClassName(*row) << "::descriptor";
        to << "};\nconst MessageDescriptor& " << holder << "::Descriptor() const { return descriptor; }\n";
        // The header only declares the constructor of a nested struct. Here the struct around it
        // is complete, so it can be defaulted.
        if (message.containing_type()) to << holder << "::" << message.name() << "() = default;\n";
        if (IsVersioned(message)) {
            // The constructor's name is what follows the last colon; if there is none, rfind plus
            // one wraps to 0 and the whole name is taken. The hash is made from the schema name
            // without Fields, so adding an extension doesn't change it, whereas renaming the
            // message does.
            to << holder << "::" << holder.substr(holder.rfind(':') + 1)
               << "(std::uint32_t version) : hashId(StableStringHash(\"" << message.name()
               << "\")), version(version) {}\n";
        }
    }

    void WriteEnumDescriptors(std::ostream& to, const Descriptor& message,
                              std::set<const EnumDescriptor*>& known) const {
        // Also goes through the hidden map entries, which brings in the enums that are used as map
        // values.
        for (int i = 0; i < message.nested_type_count(); ++i)
            WriteEnumDescriptors(to, *message.nested_type(i), known);
        for (int i = 0; i < message.field_count(); ++i) {
            const EnumDescriptor* type = message.field(i)->enum_type();
            // Starts from the enums that fields use, not from those declared, and writes each one
            // once per source. Another folder may write its own copy: static gives it internal
            // linkage, so the two don't clash.
            if (!type || !known.insert(type).second) continue;
            const std::string name = Underscored(EnumName(*type));
            to << "\nstatic constexpr EnumDescriptor::Value " << name << "Values[] = {";
            for (int j = 0; j < type->value_count(); ++j) {
                to << (j ? ", " : "") << "{\"" << type->value(j)->name() << "\", " << type->value(j)->number()
                   << "}";
            }
            to << "};\nstatic constexpr EnumDescriptor " << name << "Descriptor = {\"" << type->full_name()
               << "\", " << name << "Values};\n";
        }
    }

    void WriteSource(const std::string& folder, const std::vector<const FileDescriptor*>& inside) const {
        std::ostringstream to;
        to << "#include <cstddef>\n\n#include \"engine/base/string_hash.h\"\n#include "
              "\"schema/message/access.h\"\n";
        for (const FileDescriptor* file : inside) to << "#include \"" << HeaderOf(*file) << "\"\n";
        // All these structs have the layout that the macro needs, although the standard promises it for
        // fewer.
        to << "\n#pragma clang diagnostic ignored \"-Winvalid-offsetof\"\n\nnamespace Velmora {\n";
        // Shared by all files of the folder, because an enum may be used in several of them. The
        // enum descriptors all come before the messages, whose field tables take their addresses;
        // message descriptors need no such order, as the headers declare them.
        std::set<const EnumDescriptor*> known;
        for (const FileDescriptor* file : inside) {
            for (int i = 0; i < file->message_type_count(); ++i)
                WriteEnumDescriptors(to, *file->message_type(i), known);
        }
        for (const FileDescriptor* file : inside) {
            for (int i = 0; i < file->message_type_count(); ++i) WriteDescriptor(to, *file->message_type(i));
        }
        to << "\n}  // namespace Velmora\n";
        Save("schema/" + folder + ".cpp", to.str());
    }

    // Lists a message ahead of those nested in it. Only map entries are left out, as they have no
    // struct and no descriptor.
    void ListMessages(const Descriptor& message, std::ostream& to) const {
        to << "        &" << ClassName(message) << "::descriptor,\n";
        for (int i = 0; i < message.nested_type_count(); ++i) {
            if (!message.nested_type(i)->options().map_entry()) ListMessages(*message.nested_type(i), to);
        }
    }

    void WriteRegistry() const {
        std::ostringstream to;
        to << "#include \"schema/message/descriptor.h\"\n";
        for (const FileDescriptor* file : files) to << "#include \"" << HeaderOf(*file) << "\"\n";
        // The array holds only addresses of static objects, which are constants, so the registry
        // is ready before any code runs. Its order is that of the added files.
        to << "\nnamespace Velmora {\n\nstd::span<const MessageDescriptor* const> AllMessages() {\n"
           << "    static constexpr const MessageDescriptor* messages[] = {\n";
        for (const FileDescriptor* file : files) {
            for (int i = 0; i < file->message_type_count(); ++i) ListMessages(*file->message_type(i), to);
        }
        to << "    };\n    return messages;\n}\n\n}  // namespace Velmora\n";
        Save("schema/all_messages.cpp", to.str());
    }

    void Save(const std::string& path, const std::string& text) const {
        const fs::path target = out / path;
        // Both files are opened as binary, so that line breaks aren't translated and the
        // comparison sees the exact bytes.
        std::ifstream old(target, std::ios::binary);
        if (old && std::string(std::istreambuf_iterator<char>(old), {}) == text) return;
        fs::create_directories(target.parent_path());
        std::ofstream file(target, std::ios::binary);
        // Flushing here brings up a write error, such as a full disk, while it can still be
        // reported; the destructor would swallow it.
        if (!(file << text) || !file.flush()) throw std::runtime_error("Can't write " + target.string());
    }

    // The folder searched for extension files; nothing is written there.
    fs::path room;
    fs::path out;
    std::vector<const FileDescriptor*> files;
    // The messages that some table lists, over all added files. It decides on base class, typed
    // ids and includes.
    std::set<const Descriptor*> rows;
};

struct Errors : compiler::MultiFileErrorCollector {
    void AddError(const std::string& file, int line, int column, const std::string& message) override {
        // Protobuf counts lines and columns from 0, while people and editors count from 1.
        std::cerr << file << ":" << line + 1 << ":" << column + 1 << ": error: " << message << "\n";
    }
};

}  // namespace

// The try spans the whole function, so an exception from the folder walk, the generator or Save
// ends as one message and the exit code 1.
int main(int argc, char** argv) try {
    if (argc != 5) throw std::runtime_error("It takes four folders.");
    const fs::path protos = argv[1];

    // These two come from the library's folder, which isn't walked below. They are named here
    // because they need structs as well: headers of files importing them include theirs.
    std::vector<std::string> names = {"google/protobuf/any.proto", "google/protobuf/timestamp.proto"};
    for (const auto& entry : fs::recursive_directory_iterator(protos)) {
        // The names must be written as the schema files import each other, relative to the root
        // and with forward slashes on any platform.
        if (entry.path().extension() == ".proto")
            names.push_back(fs::relative(entry.path(), protos).generic_string());
    }
    // The order of a folder walk isn't specified. Sorting keeps the registry and the sources the
    // same from run to run.
    std::ranges::sort(names);

    compiler::DiskSourceTree tree;
    // Both folders are mapped to the same root, and the one mapped first wins if a file exists in
    // both.
    tree.MapPath("", protos.string());
    tree.MapPath("", argv[2]);
    Errors errors;
    // Owns the descriptors that the generator points to. As it's declared earlier, it's also
    // destroyed later.
    compiler::Importer importer(&tree, &errors);
    Generator generator(argv[3], argv[4]);
    // A broken file doesn't end the loop, so that one run reports the errors of all files. Nothing
    // is written unless each of them could be imported.
    bool sound = true;
    for (const std::string& name : names) {
        if (const FileDescriptor* file = importer.Import(name)) {
            generator.Add(*file);
        } else {
            sound = false;
        }
    }
    if (!sound) return 1;
    generator.Run();
    return 0;
} catch (const std::exception& error) {
    std::cerr << "schema_generator: error: " << error.what() << "\n";
    return 1;
}
