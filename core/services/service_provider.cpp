/*
 * Carries out registration for component and plain providers, both of which reach their service
 * through OnIdentificationRequested. A component is registered once it is created, a plain object
 * by its Startup.
 */
#include "core/services/service_provider.h"

#include "core/log/debug_tools.h"

namespace Velmora {

bool ServiceProviderBehaviour::IsValid() const {
    if (IsDestroyed()) {
        DebugTools::LogError("Service Provider IsValid called after deletion of the provider {0}", Name());
        return false;
    }
    return IsEnabled() && IsProviderValid();
}

void ServiceProviderBehaviour::Register() {
    // Stays set after Unregister too. AfterCreated relies on it: a provider that registered itself
    // in OnCreated would otherwise register twice, and CheckNew throws on that.
    hasRegistered = true;
    OnIdentificationRequested(ServiceIdentificationAction::Register);
}

void ServiceProviderBehaviour::AfterCreated() {
    if (!hasRegistered) Register();
}

void ServiceProviderBehaviour::Reregister() {
    Unregister();
    Register();
}

void ServiceProvider::SoftRestart() {
    const auto self = shared_from_this();  // the service's list may hold the last reference
    OnSoftRestart();
    Unregister();
}

void ServiceProvider::Unregister() {
    const auto self = weak_from_this().lock();  // the service's list may hold the last reference
    OnIdentificationRequested(ServiceIdentificationAction::Unregister);
}

std::string ServiceProvider::ProviderName() const {
    return "plain provider";
}

}  // namespace Velmora
