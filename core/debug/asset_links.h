#pragma once

#include <initializer_list>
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

#if VELMORA_DEVELOPER
// Logs an error for each reference that the component describes and its scene left empty, except for those
// that may be. Call it through DEV_ONLY.
void AssertAssetsAreLinked(const Component& component, std::string_view context = {},
                           std::initializer_list<std::string_view> mayStayEmpty = {});
#endif

}  // namespace Velmora
