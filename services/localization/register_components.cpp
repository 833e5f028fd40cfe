/*
 * Hands the bootstrap and the local provider to the component registry.
 */
#include "services/localization/localization_service.h"

namespace Velmora {

void RegisterServicesLocalizationComponents() {
    RegisterComponents<LocalizationBootstrap, LocalLocalizationServiceProvider>();
}

}  // namespace Velmora
