#pragma once

#include "schema/records/versioned_data.h"

namespace Velmora {

struct SaveUnpackerHelper {
    // The record in the bytes, told by the hash of its type's name; null when they hold none.
    static std::unique_ptr<IVersionedData> TryUnpack(std::string_view bytes);
};

}  // namespace Velmora
