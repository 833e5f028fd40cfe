/*
 * Turns satisfied unlocks into ceremonies. The service forwards three notices to its providers: an
 * unlock, the end of loading and a change of context. Each provider filters by entity type, stores
 * a ceremony in its own queue and sends it from OnUpdate once loading has finished, so an unlock
 * met during loading waits rather than being lost.
 */
#include "screens/unlocks/content_unlock_handlers.h"

#include "core/actions/game_action_message.h"
#include "messages/content_access.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/ceremonies/feature_ceremony_module.h"

namespace Velmora {

namespace {

// An entity without the module counts as not celebrated, so the pointer is tested before its
// setting is read.
bool IsCelebrated(const GameEntity& entity, GameEntityTypes type) {
    const auto* module = entity.GetModule<FeatureCeremonyModule>();
    return entity.Type() == type && module && module->ShowCeremonyOnUnlock();
}

}  // namespace

void ContentUnlockHandlerService::SetupCommunicatorCallback() {
    On<UnlockabilitySatisfied>([this](const UnlockabilitySatisfied& unlock) {
        for (auto& provider : GetAllProviders()) provider.OnUnlockSatisfied(unlock.gameEntity);
    });
    On<GameLoadingFinishedNotice>([this] {
        for (auto& provider : GetAllProviders()) provider.OnLoadingFinished();
    });
    On<GameLoadingChangeContextNotice>([this] {
        for (auto& provider : GetAllProviders()) provider.Clean();
    });
}

// Ceremonies still waiting are dropped, and the gate stays shut until the next
// GameLoadingFinishedNotice.
void ContentUnlockHandlerServiceProvider::Clean() {
    pendingCeremonyMessages.clear();
    isFinishedLoading = false;
}

void ContentUnlockHandlerServiceProvider::EnqueuePendingCeremony(FeatureUnlockType type,
                                                                 const GameEntityPtr& entity) {
    pendingCeremonyMessages.push_back({.ceremony = std::make_shared<FeatureUnlockCeremony>(type, entity)});
}

void ContentUnlockHandlerServiceProvider::OnUpdate() {
    if (!isFinishedLoading || pendingCeremonyMessages.empty()) return;
    // One message leaves per call: with three waiting, three updates empty the queue, oldest
    // first.
    Bus().Send(std::move(pendingCeremonyMessages.front()));
    pendingCeremonyMessages.pop_front();
}

void CityUnlockHandlerServiceProvider::OnUnlockSatisfied(const GameEntityPtr& entity) {
    if (entity->Type() != GameEntityTypes::Cities) return;
    EnqueuePendingCeremony(FeatureUnlockType::City, entity);
    // Cities don't ask the ceremony module, and this broadcast goes out at once, even while the
    // ceremony still waits for loading to end.
    GameActionMessage::Broadcast<Tags::Unlock>(Bus(), {entity->ContentId()});
}

void FeatureUnlockHandlerServiceProvider::OnUnlockSatisfied(const GameEntityPtr& entity) {
    if (IsCelebrated(*entity, GameEntityTypes::FeatureUnlock))
        EnqueuePendingCeremony(FeatureUnlockType::Feature, entity);
}

void PlayerTokenUnlockHandlerServiceProvider::OnUnlockSatisfied(const GameEntityPtr& entity) {
    if (IsCelebrated(*entity, GameEntityTypes::PlayerToken))
        EnqueuePendingCeremony(FeatureUnlockType::PlayerToken, entity);
}

}  // namespace Velmora
