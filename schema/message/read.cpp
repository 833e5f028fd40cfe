// Reads the protobuf wire format.
#include <bit>

#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

// Fixed copies floating-point bytes straight from the message, where they are little-endian, so
// the machine has to use the same order.
static_assert(std::endian::native == std::endian::little);

namespace {

enum WireType : std::uint32_t {
    Varint = 0,
    Fixed64 = 1,
    Bytes = 2,
    GroupStart = 3,
    GroupEnd = 4,
    Fixed32 = 5
};

// Skip calls itself for each group inside a group, so this bounds the stack it uses: 100 nested
// groups pass, the 101st is refused.
constexpr int DeepestGroup = 100;

class Reader {
public:
    explicit Reader(std::string_view bytes) : at(bytes.data()), end(at + bytes.size()) {}

    bool AtEnd() const { return at == end; }
    const char* Place() const { return at; }

    // Seven bits per byte, the lowest first, with the high bit set while more follow: 0x96 0x01
    // gives 22 + (1 << 7) = 150. Ten bytes are the most, and of the tenth only the lowest bit
    // still fits.
    std::uint64_t Number() {
        if (at != end && !(*at & 0x80)) return static_cast<std::uint8_t>(*at++);
        std::uint64_t value = 0;
        for (int shift = 0; shift < 70; shift += 7) {
            if (at == end) throw InvalidMessageError("The message ends in the middle of a number");
            const auto byte = static_cast<std::uint8_t>(*at++);
            value |= static_cast<std::uint64_t>(byte & 0x7F) << shift;
            if (!(byte & 0x80)) return value;
        }
        throw InvalidMessageError("A number of the message is too long");
    }

    // A tag is the field's number shifted left by three with the wire type below: 0x12 is field 2,
    // wire type 2. Field number 0 is refused.
    std::uint32_t Tag() {
        const std::uint64_t tag = Number();
        if (tag > UINT32_MAX || tag >> 3 == 0) throw InvalidMessageError("The message holds an invalid tag");
        return static_cast<std::uint32_t>(tag);
    }

    std::string_view Piece(std::uint64_t size) {
        // Compares with what is left before moving, so that a huge size can't carry the pointer
        // past the end.
        if (size > static_cast<std::uint64_t>(end - at)) {
            throw InvalidMessageError("The message ends in the middle of a value");
        }
        at += size;
        return {at - size, static_cast<std::size_t>(size)};
    }
    std::string_view Piece() { return Piece(Number()); }

    template <class T>
    T Fixed() {
        T value;
        std::memcpy(&value, Piece(sizeof(T)).data(), sizeof(T));
        return value;
    }

    void Skip(std::uint32_t tag) { Skip(tag, 0); }

private:
    void Skip(std::uint32_t tag, int depth) {
        switch (tag & 7) {
            case Varint:
                Number();
                return;
            case Fixed64:
                Piece(8);
                return;
            case Bytes:
                Piece();
                return;
            case Fixed32:
                Piece(4);
                return;
            case GroupStart:
                if (depth == DeepestGroup) throw InvalidMessageError("The message is nested too deeply");
                // Ends at the group's own end tag, the same number with wire type 4: for 0x0B that
                // is 0x0F - 3 = 0x0C. An end tag of another number goes to Skip and is refused
                // there.
                for (std::uint32_t inner = Tag(); inner != (tag | 7) - 3; inner = Tag())
                    Skip(inner, depth + 1);
                return;
            default:
                throw InvalidMessageError("The message holds an invalid wire type");
        }
    }

    const char* at;
    const char* end;
};

constexpr WireType WireTypeOf(SchemaKind kind) {
    switch (kind) {
        case SchemaKind::Float:
            return Fixed32;
        case SchemaKind::Double:
            return Fixed64;
        case SchemaKind::String:
        case SchemaKind::Bytes:
        case SchemaKind::Message:
            return Bytes;
        default:
            return Varint;
    }
}

void ReadMessage(ProtocolMessage& message, std::string_view bytes);

template <class T>
void ReadInto(T& value, Reader& in) {
    if constexpr (std::is_same_v<T, std::string>) {
        value = in.Piece();
    } else if constexpr (std::is_same_v<T, bool>) {
        value = in.Number() != 0;
    } else if constexpr (std::is_floating_point_v<T>) {
        value = in.Fixed<T>();
    } else {
        // A negative std::int32_t comes extended to 64 bits, in ten bytes; the cast keeps the low
        // 32, so -1 stays -1.
        value = static_cast<T>(in.Number());
    }
}

void ReadValue(const ValueType& type, void* value, Reader& in) {
    if (type.kind == SchemaKind::Message) {
        ReadMessage(*static_cast<ProtocolMessage*>(value), in.Piece());
    } else {
        Detail::WithValue(type.kind, value, [&](auto& known) { ReadInto(known, in); });
    }
}

void ReadMapEntry(const FieldDescriptor& field, void* map, std::string_view bytes) {
    // An entry is a small message with the key as field 1 and the value as field 2. A key that is
    // missing stays 0 or empty.
    const std::uint32_t keyTag = 1 << 3 | WireTypeOf(field.map->keyKind);
    const std::uint32_t valueTag = 2 << 3 | WireTypeOf(field.type.kind);
    std::int32_t number = 0;
    std::string text;
    void* const key = field.map->keyKind == SchemaKind::String ? static_cast<void*>(&text) : &number;

    // The key may come after the value.
    for (Reader in(bytes); !in.AtEnd();) {
        const std::uint32_t tag = in.Tag();
        if (tag == keyTag) {
            ReadValue({field.map->keyKind}, key, in);
        } else {
            in.Skip(tag);
        }
    }
    // The value starts at its default, so a later entry with the same key replaces the earlier
    // one, and an entry without a value still adds its key.
    void* const value = field.map->reset(map, key);
    for (Reader in(bytes); !in.AtEnd();) {
        const std::uint32_t tag = in.Tag();
        if (tag == valueTag) {
            ReadValue(field.type, value, in);
        } else {
            in.Skip(tag);
        }
    }
}

// How many elements of a list follow each other from here on, the current one included.
std::size_t CountElements(std::uint32_t tag, Reader in) {
    // in is a copy, so the caller's Reader stays where it is. The first tag has been read already,
    // hence the loop begins with a piece.
    std::size_t count = 0;
    try {
        do {
            in.Piece();
            ++count;
        } while (!in.AtEnd() && in.Tag() == tag);
    } catch (const InvalidMessageError&) {
        // Whoever reads the elements meets the same error.
    }
    return count;
}

// False when the wire type isn't one that the field can have.
bool ReadField(const FieldDescriptor& field, void* place, std::uint32_t tag, Reader& in) {
    // Wire types are checked before the value is touched: after false, in still stands behind the
    // tag and ReadMessage can skip the value.
    const std::uint32_t wireType = tag & 7;
    if (field.shape == FieldShape::Map) {
        if (wireType != Bytes) return false;
        ReadMapEntry(field, place, in.Piece());
        return true;
    }
    if (field.shape == FieldShape::Single) {
        if (wireType != WireTypeOf(field.type.kind)) return false;
        if (field.type.kind == SchemaKind::Message) place = &field.single->create(place);
        ReadValue(field.type, place, in);
        return true;
    }
    if (field.type.kind == SchemaKind::Message) {
        if (wireType != Bytes) return false;
        // Counts just for the first element; doing so for each would go over the rest of the list
        // again and again.
        if (field.list->size(place) == 0) field.list->reserve(place, CountElements(tag, in));
        ReadMessage(field.list->add(place), in.Piece());
        return true;
    }
    return Detail::WithList(field.type.kind, place, [&]<class T>(std::vector<T>& list) {
        // Numbers may come one per tag or packed, many in one piece, and both forms append.
        // Strings have wire type Bytes themselves, so the first branch takes them.
        if (wireType == WireTypeOf(field.type.kind)) {
            ReadInto(list.emplace_back(), in);
        } else if (wireType == Bytes) {
            for (Reader packed(in.Piece()); !packed.AtEnd();) ReadInto(list.emplace_back(), packed);
        } else {
            return false;
        }
        return true;
    });
}

void GroupByNumber(std::string& unknownFields) {
    std::vector<std::pair<std::uint32_t, std::string_view>> fields;
    for (Reader in(unknownFields); !in.AtEnd();) {
        const char* const start = in.Place();
        const std::uint32_t tag = in.Tag();
        in.Skip(tag);
        fields.emplace_back(tag >> 3, std::string_view(start, in.Place() - start));
    }
    const auto number = [](const auto& field) { return field.first; };
    if (std::ranges::is_sorted(fields, {}, number)) return;
    // Stable, to keep the order within a number: 9, 7, 9 becomes 7, 9, 9 with the nines as they
    // came. The views point into unknownFields, so the result is built apart before it replaces
    // them.
    std::ranges::stable_sort(fields, {}, number);
    std::string grouped;
    for (const auto& field : fields) grouped += field.second;
    unknownFields = std::move(grouped);
}

void ReadMessage(ProtocolMessage& message, std::string_view bytes) {
    const std::span<const FieldDescriptor> fields = message.Descriptor().fields;
    std::size_t next = 0;  // fields mostly come by ascending number
    bool anyUnknown = false;
    for (Reader in(bytes); !in.AtEnd();) {
        const char* const start = in.Place();
        const std::uint32_t tag = in.Tag();
        const std::uint32_t number = tag >> 3;
        // The search goes on from the last field and starts over when the number is lower: with
        // fields 1, 3 and 5, a 3 after the 5 goes back to index 0 and stops at 1.
        if (next == fields.size() || fields[next].number > number) next = 0;
        while (next < fields.size() && fields[next].number < number) ++next;
        const bool known = next < fields.size() && fields[next].number == number;
        if (known && ReadField(fields[next], fields[next].In(message), tag, in)) continue;

        in.Skip(tag);
        // Tag and value are kept as raw bytes, also for a known field whose wire type doesn't fit.
        message.unknownFields.append(start, in.Place());
        anyUnknown = true;
    }
    if (anyUnknown) GroupByNumber(message.unknownFields);
}

}  // namespace

void ProtocolMessage::MergeFrom(std::string_view bytes) {
    ReadMessage(*this, bytes);
}

namespace Detail {

void MergeUnknownFields(ProtocolMessage& message, const ProtocolMessage& other) {
    if (other.unknownFields.empty()) return;
    // The target's own bytes come first, so within a number they stay ahead of the other's.
    message.unknownFields += other.unknownFields;
    GroupByNumber(message.unknownFields);
}

}  // namespace Detail

}  // namespace Velmora
