#pragma once

#include <string>

#include "core/ids/unique_id.h"

namespace Velmora {

// An id as it stands in a scene file. It keeps the text that was written there.
struct SerializableUniqueId {
    std::string rawValue;

    SerializableUniqueId() = default;
    SerializableUniqueId(std::string rawValue) : rawValue(std::move(rawValue)) {}
    SerializableUniqueId(const UniqueId& id) : rawValue(id.RawValue()) {}

    operator UniqueId() const { return UniqueId(rawValue); }
    const std::string& ToString() const { return rawValue; }
};

}  // namespace Velmora
