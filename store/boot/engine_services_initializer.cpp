/*
 * Initializes the online services for production once the component is created; by default they
 * are the LocalOnlineServices.
 */
#include "store/boot/engine_services_initializer.h"

namespace Velmora {

std::unique_ptr<OnlineServices> OnlineServices::MakeDefault() {
    return std::make_unique<LocalOnlineServices>();
}

void EngineServicesInitializer::OnCreated() {
    OnlineServices::Current().Initialize("production");
}

}  // namespace Velmora
