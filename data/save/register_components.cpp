/*
 * Registers the local save provider, so that saves can be kept.
 */
#include "data/save/local_save_service_provider.h"

namespace Velmora {

void RegisterDataSaveComponents() {
    RegisterComponents<LocalSaveManagerServiceProvider>();
}

}  // namespace Velmora
