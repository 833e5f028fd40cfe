#pragma once

#include "schema/message/message.h"

namespace Velmora {

// A record that knows its own type and the version of its format. All records that saves store are this.
class IVersionedData : public ProtocolMessage {
public:
    virtual std::int32_t HashId() const = 0;  // StableStringHash of the type's name
    virtual std::uint32_t Version() const = 0;
};

}  // namespace Velmora
