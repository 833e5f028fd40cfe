// Writes the JSON form that protobuf defines for its messages.
#include <charconv>
#include <nlohmann/json.hpp>

#include "schema/google/protobuf/any.h"
#include "schema/google/protobuf/timestamp.h"
#include "schema/message/base64.h"
#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

namespace {

// Writes the text as a quoted JSON string with its escapes. Bytes that aren't valid UTF-8 become
// the replacement character; without that setting dump would throw.
void WriteText(std::string& out, std::string_view text) {
    using nlohmann::json;
    out += json(text).dump(-1, ' ', false, json::error_handler_t::replace);
}

// The elements of a list or the members of an object.
class Group {
public:
    // The constructor opens the bracket and the destructor closes it, so leaving a scope early
    // still gives balanced text. An inner group has to end before the outer one goes on.
    Group(std::string& out, char open, char close) : out(out), close(close) { out += open; }
    ~Group() {
        // Nothing inside gives {}, while two numbers in a list give [ 1, 2 ].
        if (!empty) out += ' ';
        out += close;
    }

    // Call this before writing each element, since it puts the separator in front.
    void Next() {
        out += empty ? " " : ", ";
        empty = false;
    }
    void Next(std::string_view name) {
        Next();
        WriteText(out, name);
        out += ": ";
    }

private:
    std::string& out;
    char close;
    bool empty = true;
};

template <class T>
void WriteDigits(std::string& out, T value) {
    // As few digits as tell the value from its neighbours.
    char digits[32];
    // to_chars adds no terminating zero, so the returned end tells the length. Neither a 64-bit
    // integer nor the shortest form of a double fills the 32 characters.
    out.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

// The order of the branches matters: bool must not reach to_chars, which rejects it, and a double
// has to be caught before the size test, or it would get the quotes meant for 64-bit integers.
template <class T>
void WriteKnown(std::string& out, const T& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        WriteText(out, value);
    } else if constexpr (std::is_same_v<T, bool>) {
        out += value ? "true" : "false";
    } else if constexpr (std::is_floating_point_v<T>) {
        // JSON has no numbers for these, so they are written as strings.
        if (std::isnan(value)) {
            out += "\"NaN\"";
        } else if (std::isinf(value)) {
            out += value > 0 ? "\"Infinity\"" : "\"-Infinity\"";
        } else if (value == 0 && std::signbit(value)) {
            out += "-0.0";  // many readers take -0 for a whole number, which has no sign
        } else {
            WriteDigits(out, value);
        }
    } else if constexpr (sizeof(T) == 8) {
        // Readers that keep numbers as doubles would lose digits beyond 2^53, so 64-bit integers
        // travel as strings.
        out += '"';
        WriteDigits(out, value);
        out += '"';
    } else {
        WriteDigits(out, value);
    }
}

void WriteMessage(std::string& out, const ProtocolMessage& message);

// The kind must match what the pointer really refers to, because the casts check nothing.
void WriteValue(std::string& out, const ValueType& type, const void* value) {
    if (type.kind == SchemaKind::Message)
        return WriteMessage(out, *static_cast<const ProtocolMessage*>(value));
    if (type.kind == SchemaKind::Bytes)
        return WriteText(out, ToBase64(*static_cast<const std::string*>(value)));
    if (type.kind == SchemaKind::Enum) {
        const std::string_view name = type.enumeration->NameOf(*static_cast<const std::int32_t*>(value));
        // A number the enumeration has no name for falls through and is written as a number, so it
        // isn't lost.
        if (!name.empty()) return WriteText(out, name);
    }
    Detail::WithValue(type.kind, value, [&](const auto& known) { WriteKnown(out, known); });
}

void WriteSingle(Group& members, std::string& out, const FieldDescriptor& field, const void* place) {
    const bool isMessage = field.type.kind == SchemaKind::Message;
    // For a message the field's place is asked for the message itself, which is null when unset;
    // other kinds lie at the place directly.
    const void* const value = isMessage ? field.single->get(place) : place;
    // Defaults are left out, but a message that is set is written even if all its fields are
    // default, then as {}.
    if (!value || (!isMessage && Detail::WithValue(field.type.kind, value, [](const auto& known) {
            return Detail::IsDefault(known);
        }))) {
        return;
    }
    members.Next(field.name);
    WriteValue(out, field.type, value);
}

void WriteList(Group& members, std::string& out, const FieldDescriptor& field, const void* place) {
    if (field.type.kind == SchemaKind::Message) {
        const std::size_t size = field.list->size(place);
        // An empty list is left out together with its name, so this test comes before Next.
        if (size == 0) return;
        members.Next(field.name);
        Group elements(out, '[', ']');
        for (std::size_t i = 0; i < size; ++i) {
            elements.Next();
            WriteMessage(out, field.list->get(place, i));
        }
        return;
    }
    Detail::WithList(field.type.kind, place, [&](const auto& list) {
        if (list.empty()) return;
        members.Next(field.name);
        Group elements(out, '[', ']');
        for (const auto& value : list) {
            elements.Next();
            WriteKnown(out, value);
        }
    });
}

// Values equal to their default stay in a map, unlike in single fields, because the key alone
// already says something.
void WriteMap(Group& members, std::string& out, const FieldDescriptor& field, const void* place) {
    if (field.map->size(place) == 0) return;
    members.Next(field.name);
    Group entries(out, '{', '}');
    field.map->visit(place, [&](const void* key, const void* value) {
        // Names in JSON are strings, so a key of 7 is written as "7".
        entries.Next(field.map->keyKind == SchemaKind::String
                         ? *static_cast<const std::string*>(key)
                         : std::to_string(*static_cast<const std::int32_t*>(key)));
        WriteValue(out, field.type, value);
    });
}

// Writes members without brackets of its own, so that WriteAny can put them beside "@type".
void WriteFields(Group& members, std::string& out, const ProtocolMessage& message) {
    for (const FieldDescriptor& field : message.Descriptor().fields) {
        switch (field.shape) {
            case FieldShape::Single:
                WriteSingle(members, out, field, field.In(message));
                break;
            case FieldShape::List:
                WriteList(members, out, field, field.In(message));
                break;
            case FieldShape::Map:
                WriteMap(members, out, field, field.In(message));
                break;
        }
    }
}

// The message inside, or none when its type isn't known or its bytes don't hold it.
std::unique_ptr<ProtocolMessage> Unpack(const Any& any) {
    const MessageDescriptor* type = any.Type();
    if (!type) return nullptr;
    auto message = type->New();
    try {
        // Bytes that don't parse throw here; the half-filled message is dropped and the caller
        // falls back to the raw bytes.
        message->MergeFrom(any.value);
    } catch (const InvalidMessageError&) {
        return nullptr;
    }
    return message;
}

// The fields of the message inside stand at the same level as "@type". If it can't be unpacked,
// its bytes follow as base64 under "@value".
void WriteAny(std::string& out, const Any& any) {
    Group members(out, '{', '}');
    if (any.type_url.empty() && any.value.empty()) return;
    members.Next("@type");
    WriteText(out, any.type_url);
    const auto message = Unpack(any);
    if (!message) {
        members.Next("@value");
        WriteText(out, ToBase64(any.value));
    } else if (&message->Descriptor() == &Timestamp::descriptor ||
               &message->Descriptor() == &Any::descriptor) {
        members.Next("value");
        WriteMessage(out, *message);
    } else {
        WriteFields(members, out, *message);
    }
}

// False when it lies outside the calendar.
bool WriteTimestamp(std::string& out, const Timestamp& timestamp) {
    DateTime time;
    try {
        time = timestamp.ToDateTime();
    } catch (const ArgumentError&) {
        return false;
    }
    // The added billion keeps the leading zeros: 5,000,000 nanoseconds give 1005000000, then
    // 005000000, and without trailing groups of three zeros 005. Zero nanoseconds leave nothing,
    // and the point goes too.
    std::string fraction = std::to_string(1'000'000'000 + timestamp.nanos).substr(1);
    while (fraction.ends_with("000")) fraction.resize(fraction.size() - 3);
    WriteText(out, time.ToString("yyyy-MM-ddTHH:mm:ss") + (fraction.empty() ? "Z" : "." + fraction + "Z"));
    return true;
}

void WriteMessage(std::string& out, const ProtocolMessage& message) {
    if (&message.Descriptor() == &Any::descriptor) return WriteAny(out, static_cast<const Any&>(message));
    // WriteTimestamp adds nothing to the text before it returns false, so a time outside the
    // calendar can still be written below as an object with its plain fields.
    if (&message.Descriptor() == &Timestamp::descriptor &&
        WriteTimestamp(out, static_cast<const Timestamp&>(message))) {
        return;
    }
    Group members(out, '{', '}');
    WriteFields(members, out, message);
}

}  // namespace

std::string ProtocolMessage::ToString() const {
    std::string out;
    WriteMessage(out, *this);
    return out;
}

}  // namespace Velmora
