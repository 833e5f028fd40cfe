/*
 * Registers the provider that signs in with the device's account after the login.
 */
#include "engine/scene/component_type.h"
#include "services/signin/sign_in_flow_service.h"

namespace Velmora {

void RegisterServicesSigninComponents() {
    RegisterComponents<AppleSignFlowServiceProvider>();
}

}  // namespace Velmora
