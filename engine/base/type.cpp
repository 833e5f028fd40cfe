/*
 * Shortens qualified type names and numbers each Type from a shared atomic counter, so threads
 * can't draw the same number.
 */
#include "engine/base/type.h"

#include <cxxabi.h>

#include <atomic>
#include <cstdlib>

namespace Velmora {

namespace {

std::atomic<std::uint32_t> lastId = 0;

}  // namespace

std::string_view ShortTypeName(std::string_view fullName) {
    const auto arguments = fullName.find('<');
    // Looks only before the first '<', so that Velmora::Ref<Velmora::Tracked> becomes
    // Ref<Velmora::Tracked>.
    const auto separator = fullName.substr(0, arguments).rfind("::");
    return separator == std::string_view::npos ? fullName : fullName.substr(separator + 2);
}

std::string ShortTypeName(const std::type_info& type) {
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    const std::string name(ShortTypeName(std::string_view(readable ? readable : type.name())));
    // The demangled text came from malloc and is the caller's to free; name holds a copy.
    std::free(readable);
    return name;
}

// Both names are views into the given text, which must outlive the Type.
Type::Type(std::string_view fullName) : fullName(fullName), name(ShortTypeName(fullName)), id(++lastId) {}

}  // namespace Velmora
