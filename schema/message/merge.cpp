/*
 * Merges one message into another of the same type by walking the field descriptors instead of
 * knowing the class. MergeFields hands each field of the source to the function for its shape, and
 * these come back to MergeFields for messages inside, so the recursion follows the nesting of the
 * data. The Defaults value passed along is what separates a merge from a clone. Source and target
 * have to be different objects while this runs.
 */
#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

namespace {

enum class Defaults { Keep, Copy };  // what a source's value at its default does to the target's

void MergeFields(ProtocolMessage& target, const ProtocolMessage& source, Defaults defaults);

void MergeSingle(const FieldDescriptor& field, void* target, const void* source, Defaults defaults) {
    if (field.type.kind == SchemaKind::Message) {
        const ProtocolMessage* message = field.single->get(source);
        // A message absent from the source creates nothing in the target, while one that is
        // present but empty does.
        if (message) MergeFields(field.single->create(target), *message, defaults);
        return;
    }
    Detail::WithValue(field.type.kind, source, [&]<class T>(const T& value) {
        // With Keep, a 0 in the source leaves a 5 in the target. Copy writes it, which also
        // carries over a negative zero, as that counts as a default.
        if (defaults == Defaults::Copy || !Detail::IsDefault(value)) *static_cast<T*>(target) = value;
    });
}

void MergeList(const FieldDescriptor& field, void* target, const void* source) {
    if (field.type.kind == SchemaKind::Message) {
        const std::size_t size = field.list->size(source);
        field.list->reserve(target, field.list->size(target) + size);
        for (std::size_t i = 0; i < size; ++i) {
            ProtocolMessage& added = field.list->add(target);
            MergeFields(added, field.list->get(source, i), Defaults::Copy);
        }
        return;
    }
    Detail::WithList(field.type.kind, source, [&]<class T>(const std::vector<T>& list) {
        auto& merged = *static_cast<std::vector<T>*>(target);
        merged.insert(merged.end(), list.begin(), list.end());
    });
}

void MergeMap(const FieldDescriptor& field, void* target, const void* source) {
    field.map->visit(source, [&](const void* key, const void* value) {
        // reset drops what the target had under the key, so the source's value replaces it even
        // where both are messages.
        void* const added = field.map->reset(target, key);
        if (field.type.kind == SchemaKind::Message) {
            MergeFields(*static_cast<ProtocolMessage*>(added), *static_cast<const ProtocolMessage*>(value),
                        Defaults::Copy);
        } else {
            Detail::WithValue(field.type.kind, value,
                              [&]<class T>(const T& known) { *static_cast<T*>(added) = known; });
        }
    });
}

void MergeFields(ProtocolMessage& target, const ProtocolMessage& source, Defaults defaults) {
    for (const FieldDescriptor& field : source.Descriptor().fields) {
        void* const to = field.In(target);
        const void* const from = field.In(source);
        switch (field.shape) {
            case FieldShape::Single:
                MergeSingle(field, to, from, defaults);
                break;
            case FieldShape::List:
                MergeList(field, to, from);
                break;
            case FieldShape::Map:
                MergeMap(field, to, from);
                break;
        }
    }
    Detail::MergeUnknownFields(target, source);
}

}  // namespace

void ProtocolMessage::MergeFrom(const ProtocolMessage& other) {
    if (&Descriptor() != &other.Descriptor()) return;
    // A list can't be appended from itself while it grows, so the source becomes a copy that lives
    // until the call returns.
    if (&other == this) return MergeFrom(*Clone());
    MergeFields(*this, other, Defaults::Keep);
}

std::unique_ptr<ProtocolMessage> ProtocolMessage::Clone() const {
    auto clone = Descriptor().New();
    MergeFields(*clone, *this, Defaults::Copy);
    return clone;
}

}  // namespace Velmora
