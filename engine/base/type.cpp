#include "engine/base/type.h"

#include <atomic>

namespace Velmora {

namespace {

std::atomic<std::uint32_t> lastId = 0;

}  // namespace

std::string_view ShortTypeName(std::string_view fullName) {
    const auto arguments = fullName.find('<');
    const auto separator = fullName.substr(0, arguments).rfind("::");
    return separator == std::string_view::npos ? fullName : fullName.substr(separator + 2);
}

Type::Type(std::string_view fullName) : fullName(fullName), name(ShortTypeName(fullName)), id(++lastId) {}

}  // namespace Velmora
