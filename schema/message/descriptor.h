#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string_view>

namespace Velmora {

class ProtocolMessage;
struct MessageDescriptor;

enum class SchemaKind : std::uint8_t {
    Int32,
    Int64,
    UInt32,
    UInt64,
    Bool,
    Enum,
    Float,
    Double,
    String,
    Bytes,
    Message
};
enum class FieldShape : std::uint8_t { Single, List, Map };

struct EnumDescriptor {
    struct Value {
        std::string_view name;
        std::int32_t number;
    };
    std::string_view fullName;
    std::span<const Value> values;

    std::string_view NameOf(std::int32_t number) const;  // empty when the number has no name
    const Value* Find(std::string_view name) const;
};

// What a field, a list element or a map value is.
struct ValueType {
    SchemaKind kind;
    const MessageDescriptor* message = nullptr;
    const EnumDescriptor* enumeration = nullptr;
};

// How to reach messages inside a field without knowing their class. Each works on the field itself.
struct SingleAccess {
    const ProtocolMessage* (*get)(const void* field);  // null when absent
    ProtocolMessage& (*create)(void* field);           // the one that is there, or a new one
};
struct ListAccess {
    std::size_t (*size)(const void* field);
    const ProtocolMessage& (*get)(const void* field, std::size_t index);
    ProtocolMessage& (*add)(void* field);
    void (*reserve)(void* field, std::size_t count);
};
struct MapAccess {
    using Visitor = std::function<void(const void* key, const void* value)>;

    SchemaKind keyKind;  // Int32 or String
    std::size_t (*size)(const void* field);
    void (*visit)(const void* field, const Visitor& visitor);
    const void* (*find)(const void* field, const void* key);  // null when absent
    void* (*reset)(void* field, const void* key);             // the key's value, at its default
};

struct FieldDescriptor {
    std::string_view name;
    std::uint32_t number;
    FieldShape shape;
    ValueType type;
    std::size_t offset;  // from the start of the message
    const SingleAccess* single = nullptr;
    const ListAccess* list = nullptr;
    const MapAccess* map = nullptr;

    const void* In(const ProtocolMessage& message) const {
        return reinterpret_cast<const char*>(&message) + offset;
    }
    void* In(ProtocolMessage& message) const { return reinterpret_cast<char*>(&message) + offset; }
};

// What a message class is called and holds. Each class has exactly one, so descriptors compare by address.
struct MessageDescriptor {
    std::string_view fullName;                // "Velmora.BasicInfos"
    std::span<const FieldDescriptor> fields;  // by ascending number
    ProtocolMessage* (*create)();
    const MessageDescriptor* row = nullptr;  // of a table: what it lists

    std::string_view Name() const { return fullName.substr(fullName.rfind('.') + 1); }
    const FieldDescriptor* Find(std::string_view name) const;
    std::unique_ptr<ProtocolMessage> New() const;
};

// All messages of the schema, in the order of their files; and one by its full name, or null.
std::span<const MessageDescriptor* const> AllMessages();
const MessageDescriptor* FindMessage(std::string_view fullName);

}  // namespace Velmora
