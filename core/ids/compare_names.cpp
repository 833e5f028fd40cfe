#include <unicode/ucol.h>

#include "core/ids/unique_id.h"
#include "engine/base/error.h"

namespace Velmora {

int CompareNames(std::string_view a, std::string_view b) {
    // The root collation, so that lists have the same order on every device. Comparing is safe on any thread.
    static const icu::LocalUCollatorPointer collator = [] {
        UErrorCode status = U_ZERO_ERROR;
        icu::LocalUCollatorPointer opened(ucol_open("", &status));
        if (U_FAILURE(status)) throw StateError(std::string("No collation: ") + u_errorName(status));
        return opened;
    }();
    UErrorCode status = U_ZERO_ERROR;
    return ucol_strcollUTF8(collator.getAlias(), a.data(), static_cast<std::int32_t>(a.size()), b.data(),
                            static_cast<std::int32_t>(b.size()), &status);
}

}  // namespace Velmora
