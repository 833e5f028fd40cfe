/*
 * Fills the declared pools step by step. OnCreated copies the declarations and adds a pool
 * component for each, the loading notice starts the filling if the session is a city, and OnUpdate
 * fills one pool a call until the index reaches the end. Pools therefore have to be declared
 * before this component is created.
 */
#include "screens/cards/blueprint_pools.h"

#include "core/ids/unique_id.h"
#include "core/loading/loading_messages.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "messages/game_session.h"

namespace Velmora {

namespace {

std::vector<BlueprintPools::PoolInfo>& DeclaredPools() {
    static std::vector<BlueprintPools::PoolInfo> declared;
    return declared;
}

}  // namespace

void BlueprintPools::Declare(PoolInfo info) {
    // Declaring a type again replaces its entry, so OnCreated adds one pool of each type.
    std::erase_if(DeclaredPools(), [&](const PoolInfo& other) { return other.type == info.type; });
    DeclaredPools().push_back(std::move(info));
}

void BlueprintPools::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) { sessionContext = open.sessionContext; });
    On<GameLoadingFinalizeNotice>(&BlueprintPools::TryResetInitialization);
    On<GameLoadingRestartNotice>(&BlueprintPools::CleanUp);
    On<GameLoadingDestroyServicesNotice>([this] { Object().Destroy(); });
}

void BlueprintPools::OnCreated() {
    pools = DeclaredPools();
    // The cast throws if the declared type isn't an ICommonBlueprintPool.
    for (PoolInfo& info : pools) info.pool = &dynamic_cast<ICommonBlueprintPool&>(Object().Add(*info.type));
}

void BlueprintPools::TryResetInitialization() {
    // A filling that has begun, or is done, isn't started again.
    if (poolInitIndex >= 0 || pools.empty() || !sessionContext.Is(Tags::CityName)) return;
    poolInitIndex = 0;
    TaskLoadingMessage::SendStatusUpdate<BlueprintPools>(LoadingTrackingStatus::StartedLoading);
}

void BlueprintPools::OnUpdate() {
    if (poolInitIndex < 0 || poolInitIndex >= std::ssize(pools)) return;
    // Counted first: a broken template is an error in the log, and doesn't hold the loading.
    PoolInfo& info = pools[poolInitIndex++];
    if (poolInitIndex == std::ssize(pools))
        TaskLoadingMessage::SendStatusUpdate<BlueprintPools>(LoadingTrackingStatus::Finished);
    info.blueprint = Application::Current().Get<Assets>().Get<Template>(info.path);
    info.pool->Initialize(info.initialSize, info.blueprint->Root(), Object());
}

void BlueprintPools::CleanUp() {
    poolInitIndex = -1;
    // The list is emptied before the loop, so a restart followed by OnDestroyed disposes of each
    // pool once.
    for (const PoolInfo& info : std::exchange(pools, {})) {
        if (info.pool) info.pool->Dispose();
    }
}

}  // namespace Velmora
