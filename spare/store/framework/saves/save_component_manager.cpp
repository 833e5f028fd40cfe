/*
 * Creates the framework's own save components, which register themselves, and disposes of them
 * with the singleton.
 */
#include "spare/store/framework/saves/save_component_manager.h"

#include "spare/store/framework/content/content_availability_save.h"
#include "spare/store/framework/content/context_trigger_system.h"

namespace Velmora {

void SaveComponentManager::OnInitialize() {
    saveComponents.push_back(std::make_unique<ContentAvailabilitySaveComponent>());
    saveComponents.push_back(std::make_unique<ContextTriggerSystemSaveComponent>());
}

void SaveComponentManager::DestroySingleton() {
    // The member is emptied first, so GetSaveComponent finds none of them while they are being
    // disposed.
    for (const auto& component : std::exchange(saveComponents, {})) component->Dispose();
    BaseSingleton::DestroySingleton();
}

}  // namespace Velmora
