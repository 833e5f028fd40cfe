#pragma once

#include <string>
#include <vector>

#include "schema/message/descriptor.h"

namespace Velmora::Detail {

// A type that goes with Given, const if that is const.
template <class Given, class T>
using LikeConst = std::conditional_t<std::is_const_v<Given>, const T, T>;

// Calls function with the value as its own type. Enumerations come as std::int32_t; messages don't come here.
template <class Void, class Function>
auto WithValue(SchemaKind kind, Void* value, Function&& function) {
    const auto as = [&]<class T>(std::type_identity<T>) {
        return function(*static_cast<LikeConst<Void, T>*>(value));
    };
    switch (kind) {
        case SchemaKind::Int64:
            return as(std::type_identity<std::int64_t>());
        case SchemaKind::UInt32:
            return as(std::type_identity<std::uint32_t>());
        case SchemaKind::UInt64:
            return as(std::type_identity<std::uint64_t>());
        case SchemaKind::Bool:
            return as(std::type_identity<bool>());
        case SchemaKind::Float:
            return as(std::type_identity<float>());
        case SchemaKind::Double:
            return as(std::type_identity<double>());
        case SchemaKind::String:
        case SchemaKind::Bytes:
            return as(std::type_identity<std::string>());
        default:
            return as(std::type_identity<std::int32_t>());
    }
}

// Calls function with a list of anything but messages. These are the lists that the generator allows.
template <class Void, class Function>
auto WithList(SchemaKind kind, Void* list, Function&& function) {
    const auto as = [&]<class T>(std::type_identity<T>) {
        return function(*static_cast<LikeConst<Void, std::vector<T>>*>(list));
    };
    switch (kind) {
        case SchemaKind::UInt64:
            return as(std::type_identity<std::uint64_t>());
        case SchemaKind::Float:
            return as(std::type_identity<float>());
        case SchemaKind::Double:
            return as(std::type_identity<double>());
        case SchemaKind::String:
            return as(std::type_identity<std::string>());
        default:
            return as(std::type_identity<std::int32_t>());
    }
}

// Whether a value counts as not set. Negative zero does, too.
template <class T>
bool IsDefault(const T& value) {
    return value == T();
}

void MergeUnknownFields(ProtocolMessage& message, const ProtocolMessage& other);

}  // namespace Velmora::Detail
