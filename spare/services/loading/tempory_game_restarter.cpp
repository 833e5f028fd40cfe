/*
 * Waits for the end of a save, then empties the world in passes and loads the first scene again.
 * The restarter lives through all this as a kept root, with the message service as its child, so
 * that dying objects can still send. The passes go on until one finds nothing left, or until their
 * limit.
 */
#include "spare/services/loading/tempory_game_restarter.h"

#include "core/save/save_messages.h"
#include "core/services/service_singleton.h"
#include "engine/assets/scenes.h"

namespace Velmora {

void TemporyGameRestarter::SetupCommunicatorCallback() {
    On<SaveServiceOperationStatusChange>([this](const auto& change) {
        // The end of a save counts, not its start or another kind of operation.
        if (change.operationType == OperationType::Saving && !change.isActive) hasSaved = true;
    });
}

void TemporyGameRestarter::OnCreated() {
    World& world = Application::Current().GetWorld();
    // The first restarter is already in the world when a second is created, so the newcomer leaves
    // and just one routine runs.
    if (world.FindAll<TemporyGameRestarter>().size() > 1) return Object().Destroy();
    world.Keep(Object());
    StartRoutine(*this, Restart());
}

Routine TemporyGameRestarter::Restart() {
    co_await Until([this] { return hasSaved; });
    co_await RealSeconds(0.5);
    // What is destroyed may still send messages, so the bus goes last.
    const Ref<SceneObject> bus = &Application::Current().GetWorld().Create("Bus", &Object());
    if (auto* provider = MessageService::Instance()->GetFirstValidProvider())
        provider->Object().SetParent(&*bus);
    MessageService::Instance()->Object().SetParent(&*bus);
    co_await LoadAlone("InitTemporaryGameRestart");
    // Within one frame, since something may come back in each. What is destroyed may create a service again.
    constexpr int MostPasses = 10;
    for (int pass = 0; pass < MostPasses; ++pass) {
        const bool hadNoServices = CleanupServicesAndProvidersInScene();
        // DestroyTheRest stands first in the condition, so it runs in each pass, even when
        // services were found.
        if (DestroyTheRest() && hadNoServices) break;
    }
    bus->Destroy();
    co_await LoadAlone("InitMain");
    // This comes last, since the routine runs on this object.
    Object().Destroy();
}

Routine TemporyGameRestarter::LoadAlone(std::string scene) {
    const SceneTask task = Application::Current().Get<Scenes>().LoadAlone("Scenes/" + scene);
    co_await Until([task] { return task.IsDone(); });
}

// Providers go first: they take leave of their services.
bool TemporyGameRestarter::CleanupServicesAndProvidersInScene() {
    const World& world = Application::Current().GetWorld();
    auto providers = world.FindAll<ServiceProviderBehaviour>();
    std::erase_if(providers,
                  [](const auto& provider) { return bool(provider.template As<MessageServiceProvider>()); });
    for (const auto& provider : providers) {
        // An earlier provider may have taken this one with it, so the Ref is checked first.
        if (provider) provider->Object().Destroy();
    }
    auto services = world.FindAll<IService>();
    std::erase(services, Ref<IService>(MessageService::Instance()));
    for (const auto& service : services) {
        if (service) dynamic_cast<Component&>(*service).Object().Destroy();
    }
    // Tells what was found before the destroying, so a pass that had work to do is followed by
    // another.
    return providers.empty() && services.empty();
}

bool TemporyGameRestarter::DestroyTheRest() {
    const auto kept = Object().GetScene()->Roots();
    for (const auto& root : kept) {
        if (root && &*root != &Object()) root->Destroy();
    }
    // Just this object was left when the pass began.
    return kept.size() == 1;
}

}  // namespace Velmora
