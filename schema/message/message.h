#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/error.h"

namespace Velmora {

struct MessageDescriptor;

// Bytes or text that don't hold the message that was expected in them.
struct InvalidMessageError : Error {
    using Error::Error;
};

// What all tables, rows and save records share. The generated structs hold nothing but their fields;
// everything here works through their descriptors.
class ProtocolMessage {
public:
    virtual ~ProtocolMessage() = default;
    virtual const MessageDescriptor& Descriptor() const = 0;

    std::string Serialize() const;
    std::size_t CalculateSize() const { return Serialize().size(); }
    std::string ToString() const;  // JSON without the fields that are at their defaults
    std::unique_ptr<ProtocolMessage> Clone() const;

    // Single values are replaced, lists and maps added to, messages merged. After an error the message
    // holds what was read up to there.
    void MergeFrom(std::string_view bytes);
    void MergeFromJson(std::string_view text);
    // Values at their defaults replace nothing. A message of another type changes nothing.
    void MergeFrom(const ProtocolMessage& other);

    // The same type with the same values; floating-point numbers by their bits, maps in any order.
    bool Equals(const ProtocolMessage& other) const;
    friend bool operator==(const ProtocolMessage& a, const ProtocolMessage& b) { return a.Equals(b); }
    std::size_t GetHashCode() const;

    // Fields that the schema doesn't know, as they came, grouped by number. They are written back.
    std::string unknownFields;

protected:
    ProtocolMessage() = default;
    ProtocolMessage(const ProtocolMessage&) = default;
    ProtocolMessage(ProtocolMessage&&) = default;
    ProtocolMessage& operator=(const ProtocolMessage&) = default;
    ProtocolMessage& operator=(ProtocolMessage&&) = default;
};

template <class T>
T Parse(std::string_view bytes) {
    T message;
    message.MergeFrom(bytes);
    return message;
}

template <class T>
T ParseJson(std::string_view text) {
    T message;
    message.MergeFromJson(text);
    return message;
}

}  // namespace Velmora
