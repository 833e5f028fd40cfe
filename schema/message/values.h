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
auto WithValue(FieldKind kind, Void* value, Function&& function) {
    const auto as = [&]<class T>(std::type_identity<T>) {
        return function(*static_cast<LikeConst<Void, T>*>(value));
    };
    switch (kind) {
        case FieldKind::Int64:
            return as(std::type_identity<std::int64_t>());
        case FieldKind::UInt32:
            return as(std::type_identity<std::uint32_t>());
        case FieldKind::UInt64:
            return as(std::type_identity<std::uint64_t>());
        case FieldKind::Bool:
            return as(std::type_identity<bool>());
        case FieldKind::Float:
            return as(std::type_identity<float>());
        case FieldKind::Double:
            return as(std::type_identity<double>());
        case FieldKind::String:
        case FieldKind::Bytes:
            return as(std::type_identity<std::string>());
        default:
            return as(std::type_identity<std::int32_t>());
    }
}

// Calls function with a list of anything but messages. These are the lists that the generator allows.
template <class Void, class Function>
auto WithList(FieldKind kind, Void* list, Function&& function) {
    const auto as = [&]<class T>(std::type_identity<T>) {
        return function(*static_cast<LikeConst<Void, std::vector<T>>*>(list));
    };
    switch (kind) {
        case FieldKind::UInt64:
            return as(std::type_identity<std::uint64_t>());
        case FieldKind::Float:
            return as(std::type_identity<float>());
        case FieldKind::Double:
            return as(std::type_identity<double>());
        case FieldKind::String:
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
