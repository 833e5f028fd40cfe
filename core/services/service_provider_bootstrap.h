#pragma once

#include "core/services/service_provider.h"

namespace Velmora {

// Lets a scene bring a provider that is a plain object.
template <std::derived_from<ServiceProvider> T>
class ServiceProviderBootstrap : public Component {
public:
    void OnCreated() override { std::make_shared<T>()->Startup(); }
};

}  // namespace Velmora
