/*
 * Wraps a message as its bytes plus a type name, and finds the type again by what follows the last
 * slash.
 */
#include "schema/google/protobuf/any.h"

#include "schema/message/descriptor.h"

namespace Velmora {

Any Any::Pack(const ProtocolMessage& message) {
    Any any;
    any.type_url = "type.googleapis.com/" + std::string(message.Descriptor().fullName);
    any.value = message.Serialize();
    return any;
}

const MessageDescriptor* Any::Type() const {
    const std::size_t slash = type_url.rfind('/');
    return slash == std::string::npos ? nullptr : FindMessage(std::string_view(type_url).substr(slash + 1));
}

}  // namespace Velmora
