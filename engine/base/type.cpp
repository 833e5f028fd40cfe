#include "engine/base/type.h"

#include <atomic>

namespace Velmora {

namespace {

// The last part of a qualified name; template arguments stay as they are.
std::string_view ShortName(std::string_view fullName) {
    const auto arguments = fullName.find('<');
    const auto separator = fullName.substr(0, arguments).rfind("::");
    return separator == std::string_view::npos ? fullName : fullName.substr(separator + 2);
}

std::atomic<std::uint32_t> lastId = 0;

}  // namespace

Type::Type(std::string_view fullName) : fullName(fullName), name(ShortName(fullName)), id(++lastId) {}

}  // namespace Velmora
