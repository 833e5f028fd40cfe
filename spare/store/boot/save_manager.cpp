/*
 * Boots the save system with the offline service and then lets its updates run. The order matters:
 * the service is registered before Initialize, and new games are loaded before the local save.
 */
#include "spare/store/boot/save_manager.h"

#include "spare/store/framework/saves/save_services.h"
#include "spare/store/framework/saves/save_system.h"

namespace Velmora {

void SaveManager::CoreItemInitializeTask(ScenarioTask task) {
    SaveSystem::RegisterService(std::make_shared<OfflineSaveService>());
    SaveSystem::Initialize();
    if (SaveSystem::IsFirstGame()) SaveSystem::LoadNewGames();
    SaveSystem::TryLoadLocal();
    isRunning = true;
    task.Resolve();
}

void SaveManager::OnUpdate() {
    if (isRunning) SaveSystem::Update();
}

}  // namespace Velmora
