/*
 * Compares and hashes messages of any type by walking the fields of their descriptor. Equals and
 * GetHashCode split up by the same shapes, lists, maps and single fields, and go down into nested
 * messages by calling themselves. They have to change together: whatever Equals takes as the same
 * must give the same hash, or hashed containers would lose messages.
 */
#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

namespace {

// Floating point goes by its bytes, so a NaN equals its own copy while 0.0 and -0.0 differ. HashOf
// reads the same bytes, which keeps the two in agreement.
template <class T>
bool SameBits(const T& a, const T& b) {
    if constexpr (std::is_floating_point_v<T>) {
        return std::memcmp(&a, &b, sizeof(T)) == 0;
    } else {
        return a == b;
    }
}

// For a message, both pointers must be addresses of the ProtocolMessage base, since that is what
// they are cast to.
bool SameValue(const ValueType& type, const void* a, const void* b) {
    if (type.kind == SchemaKind::Message)
        return static_cast<const ProtocolMessage*>(a)->Equals(*static_cast<const ProtocolMessage*>(b));
    return Detail::WithValue(
        type.kind, a, [&]<class T>(const T& value) { return SameBits(value, *static_cast<const T*>(b)); });
}

bool SameList(const FieldDescriptor& field, const void* a, const void* b) {
    if (field.type.kind == SchemaKind::Message) {
        const std::size_t size = field.list->size(a);
        if (field.list->size(b) != size) return false;
        for (std::size_t i = 0; i < size; ++i) {
            if (!field.list->get(a, i).Equals(field.list->get(b, i))) return false;
        }
        return true;
    }
    return Detail::WithList(field.type.kind, a, [&]<class T>(const std::vector<T>& list) {
        return std::ranges::equal(list, *static_cast<const std::vector<T>*>(b), SameBits<T>);
    });
}

// With equal sizes it is enough to find each key of a in b with the same value, so the order of
// entries doesn't count. The visit can't be stopped early; after the first difference, other stays
// null and same stays false.
bool SameMap(const FieldDescriptor& field, const void* a, const void* b) {
    bool same = field.map->size(a) == field.map->size(b);
    field.map->visit(a, [&](const void* key, const void* value) {
        const void* other = same ? field.map->find(b, key) : nullptr;
        same = other && SameValue(field.type, value, other);
    });
    return same;
}

bool SameField(const FieldDescriptor& field, const void* a, const void* b) {
    switch (field.shape) {
        case FieldShape::List:
            return SameList(field, a, b);
        case FieldShape::Map:
            return SameMap(field, a, b);
        default:
            break;
    }
    if (field.type.kind != SchemaKind::Message) return SameValue(field.type, a, b);
    const ProtocolMessage* x = field.single->get(a);
    const ProtocolMessage* y = field.single->get(b);
    // When one is missing, they are the same only if both are. An unset message thus differs from
    // one that is set but empty.
    return x && y ? x->Equals(*y) : x == y;
}

template <class T>
std::size_t HashOf(const T& value) {
    if constexpr (std::is_floating_point_v<T>) {
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(&value), sizeof(T)});
    } else {
        return std::hash<T>()(value);
    }
}

// Multiplying before adding makes the order count, as lists need it: 1 then 2 gives another hash
// than 2 then 1.
std::size_t Mix(std::size_t hash, std::size_t next) {
    return hash * 1099511628211u + next;
}

std::size_t HashValue(const ValueType& type, const void* value) {
    if (type.kind == SchemaKind::Message) return static_cast<const ProtocolMessage*>(value)->GetHashCode();
    return Detail::WithValue(type.kind, value, [](const auto& known) { return HashOf(known); });
}

std::size_t HashField(const FieldDescriptor& field, const void* place) {
    std::size_t hash = 0;
    if (field.shape == FieldShape::Map) {
        field.map->visit(place, [&](const void* key, const void* value) {
            // Pairs are added up rather than mixed into each other, because SameMap accepts
            // entries in another order.
            hash += Mix(HashValue({field.map->keyKind}, key), HashValue(field.type, value));  // in any order
        });
    } else if (field.shape == FieldShape::Single && field.type.kind == SchemaKind::Message) {
        const ProtocolMessage* message = field.single->get(place);
        // The 1 mixed in sets a present message apart from an absent one, which counts as 0.
        hash = message ? Mix(1, message->GetHashCode()) : 0;
    } else if (field.shape == FieldShape::Single) {
        hash = HashValue(field.type, place);
    } else if (field.type.kind == SchemaKind::Message) {
        for (std::size_t i = 0, size = field.list->size(place); i < size; ++i) {
            hash = Mix(hash, field.list->get(place, i).GetHashCode());
        }
    } else {
        Detail::WithList(field.type.kind, place, [&](const auto& list) {
            for (const auto& value : list) hash = Mix(hash, HashOf(value));
        });
    }
    return hash;
}

}  // namespace

bool ProtocolMessage::Equals(const ProtocolMessage& other) const {
    if (this == &other) return true;
    // The types must match before the fields are compared, because the fields of one descriptor
    // are used to find the places in both objects. Unknown fields are compared as they are stored.
    if (&Descriptor() != &other.Descriptor() || unknownFields != other.unknownFields) return false;
    return std::ranges::all_of(Descriptor().fields, [&](const FieldDescriptor& field) {
        return SameField(field, field.In(*this), field.In(other));
    });
}

std::size_t ProtocolMessage::GetHashCode() const {
    std::size_t hash = HashOf(unknownFields);
    for (const FieldDescriptor& field : Descriptor().fields)
        hash = Mix(hash, HashField(field, field.In(*this)));
    return hash;
}

}  // namespace Velmora
