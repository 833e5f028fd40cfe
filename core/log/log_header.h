#pragma once

// Only for developer builds: headers are costly to build.
#if VELMORA_DEVELOPER

#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/type.h"

namespace Velmora {

class Component;
class IService;
class IServiceProvider;

// Who writes a log line: an object, or a type alone.
class LogSender {
public:
    LogSender(const Type& type) : typeName(type.Name()) {}

    template <class Sender>
        requires std::is_class_v<Sender>
    LogSender(const Sender* sender) : typeName(TypeNameOf(*sender)) {
        constexpr bool isProvider = std::is_base_of_v<IServiceProvider, Sender>;
        if constexpr (isProvider || std::is_base_of_v<IService, Sender>) {
            kind = "SERVICE";
        } else if constexpr (std::is_base_of_v<Component, Sender>) {
            kind = "COMPONENT";
        }
        if constexpr (isProvider && std::is_base_of_v<Component, Sender>) objectName = "> <" + sender->Name();
    }

    // "T12.50s> SERVICE <Wallet>" in the colour of the type, then the message on the same line.
    std::string Header(std::string_view message) const;

private:
    std::string_view kind = "TYPE";
    std::string typeName;
    std::string objectName;
};

}  // namespace Velmora

#endif
