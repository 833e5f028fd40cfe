#pragma once

#include <initializer_list>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/error.h"

namespace Velmora {

class Component;

// Something that a scene should have linked to a component is missing.
struct AssertAssetsAreLinkedException : Error {
    explicit AssertAssetsAreLinkedException(const std::string& message, const std::string& userMessage = {})
        : Error(message + "\n" + userMessage), userMessage(userMessage) {}
    std::string userMessage;
};

// Logs an error, in every build, when one thing isn't linked; it names the function that asked. Prefer
// AssertAssetsAreLinked.
void AssertAssetLinked(bool isLinked, std::string_view objectName,
                       std::source_location caller = std::source_location::current());

#if VELMORA_DEVELOPER
// Logs an error for each reference that the component describes and its scene left empty, except for those
// that may be. Call it through DEV_ONLY.
void AssertAssetsAreLinked(const Component& component, std::string_view context = {},
                           std::initializer_list<std::string_view> mayStayEmpty = {});

// These throw in place of logging. Call them through DEV_ONLY too.
inline void AssertLinkedIsTrue(bool condition, const std::string& message) {
    if (!condition) throw AssertAssetsAreLinkedException(message);
}
template <class T>
void AssertLinkedIsNotNull(const T& value, const std::string& message) {
    AssertLinkedIsTrue(static_cast<bool>(value), message);
}
#endif

}  // namespace Velmora
