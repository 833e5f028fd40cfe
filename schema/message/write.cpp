// Writes the protobuf wire format.
#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

namespace {

// The counterpart of Reader::Number: low seven bits first, the high bit set on all but the last
// byte. 300 becomes 0xAC 0x02.
void WriteNumber(std::string& out, std::uint64_t value) {
    while (value >= 0x80) {
        out.push_back(static_cast<char>(value | 0x80));
        value >>= 7;
    }
    out.push_back(static_cast<char>(value));
}

void WriteMessage(std::string& out, const ProtocolMessage& message);

// The tag, the size of what write appends, and that.
template <class Write>
void WriteSized(std::string& out, std::uint32_t number, Write&& write) {
    WriteNumber(out, number << 3 | 2);
    // An index and not a pointer, because out may move its memory as it grows. Nested calls change
    // only what lies behind it, so it stays right.
    const std::size_t start = out.size();
    out.push_back(0);  // room for the size, which mostly fits
    write();
    const std::size_t size = out.size() - start - 1;
    if (size < 0x80) {
        out[start] = static_cast<char>(size);
    } else {
        // A size of 200 takes the two bytes 0xC8 0x01, so everything behind the reserved byte
        // moves up by one.
        std::string number;
        WriteNumber(number, size);
        out.replace(start, 1, number);
    }
}

template <class T>
void WriteBare(std::string& out, const T& value) {
    // Writes no tag, so that packed lists can put value after value.
    if constexpr (std::is_floating_point_v<T>) {
        out.append(reinterpret_cast<const char*>(&value), sizeof(T));
    } else {
        WriteNumber(out, static_cast<std::uint64_t>(value));  // extends the sign
    }
}

template <class T>
constexpr std::uint32_t WireTypeOf = std::is_same_v<T, float>    ? 5
                                     : std::is_same_v<T, double> ? 1
                                                                 : 0;

template <class T>
void WriteTagged(std::string& out, std::uint32_t number, const T& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        WriteNumber(out, number << 3 | 2);
        WriteNumber(out, value.size());
        out += value;
    } else {
        WriteNumber(out, number << 3 | WireTypeOf<T>);
        WriteBare(out, value);
    }
}

void WriteMap(std::string& out, const FieldDescriptor& field, const void* map) {
    field.map->visit(map, [&](const void* key, const void* value) {
        WriteSized(out, field.number, [&] {
            const auto part = [&](std::uint32_t number) {
                return [&out, number](const auto& known) { WriteTagged(out, number, known); };
            };
            // Key and value are written even at their defaults: for integers, key 0 with value 0
            // becomes 0x08 0x00 0x10 0x00.
            Detail::WithValue(field.map->keyKind, key, part(1));
            if (field.type.kind == SchemaKind::Message) {
                WriteSized(out, 2, [&] { WriteMessage(out, *static_cast<const ProtocolMessage*>(value)); });
            } else {
                Detail::WithValue(field.type.kind, value, part(2));
            }
        });
    });
}

void WriteList(std::string& out, const FieldDescriptor& field, const void* place) {
    if (field.type.kind == SchemaKind::Message) {
        for (std::size_t i = 0, size = field.list->size(place); i < size; ++i) {
            WriteSized(out, field.number, [&] { WriteMessage(out, field.list->get(place, i)); });
        }
        return;
    }
    // Strings get a tag each, numbers share one: field 4 with 1, 2 and 300 becomes 0x22 0x04 0x01
    // 0x02 0xAC 0x02. Zeros are written too, as leaving them out would shift the others. An empty
    // list writes nothing.
    Detail::WithList(field.type.kind, place, [&]<class T>(const std::vector<T>& list) {
        if constexpr (std::is_same_v<T, std::string>) {
            for (const std::string& text : list) WriteTagged(out, field.number, text);
        } else if (!list.empty()) {
            WriteSized(out, field.number, [&] {
                for (const T value : list) WriteBare(out, value);
            });
        }
    });
}

void WriteSingle(std::string& out, const FieldDescriptor& field, const void* place) {
    if (field.type.kind == SchemaKind::Message) {
        // A message that is present but empty is still written, as a tag and size 0, so that
        // reading creates it again.
        if (const ProtocolMessage* message = field.single->get(place)) {
            WriteSized(out, field.number, [&] { WriteMessage(out, *message); });
        }
        return;
    }
    Detail::WithValue(field.type.kind, place, [&](const auto& value) {
        if (!Detail::IsDefault(value)) WriteTagged(out, field.number, value);
    });
}

void WriteMessage(std::string& out, const ProtocolMessage& message) {
    for (const FieldDescriptor& field : message.Descriptor().fields) {
        switch (field.shape) {
            case FieldShape::Single:
                WriteSingle(out, field, field.In(message));
                break;
            case FieldShape::List:
                WriteList(out, field, field.In(message));
                break;
            case FieldShape::Map:
                WriteMap(out, field, field.In(message));
                break;
        }
    }
    // These bytes carry their own tags and so go out as they are, behind the known fields whatever
    // their numbers.
    out += message.unknownFields;
}

}  // namespace

std::string ProtocolMessage::Serialize() const {
    // The result gets just the memory that it needs: large ones grow here, in memory that is there already.
    static thread_local std::string buffer;
    // Drops the text but keeps the memory, which stays with the thread for the next call.
    // WriteMessage must not call Serialize, which would empty the buffer that is being filled.
    buffer.clear();
    WriteMessage(buffer, *this);
    return {buffer.data(), buffer.size()};
}

}  // namespace Velmora
