#include "world/props/props_service.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/game_session.h"
#include "world/props/props_messages.h"
#include "world/props/visual_prop_instance.h"

namespace Velmora {

void PropsServiceProvider::BeforeCreated() {
    ResourceDependentServiceProvider::BeforeCreated();
    propsParent = &CreateEmptyChild(Object(), "PropsParent", false);
}

void PropsService::SetupCommunicatorCallback() {
    ResourceDependentService::SetupCommunicatorCallback();
    On<GameSessionOpen>([this](const GameSessionOpen& session) {
        activeCityId = ConstsFilter::City.Filter(session.sessionContext);
    });
    On<GameSessionClose>([this] {
        activeCityId = {};
        UpdateCity();
        ForgetContexts();
    });
    On<GameLoadingGameplayNotice>([this] { hasCityChanged = true; });
    On<GameLoadingChangeContextNotice>(&PropsService::ForgetContexts);
    // The same city comes back, and nobody would bring its contexts a second time.
    On<GameLoadingUnloadVisualCityNotice>([this] { pendingInstances.clear(); });
    On<NewPropInstancesAvailable>([this](const NewPropInstancesAvailable& message) {
        pendingInstances.insert(pendingInstances.end(), message.instances.begin(), message.instances.end());
    });
}

void PropsService::OnRegister(PropsServiceProvider& provider) {
    ResourceDependentService::OnRegister(provider);
    if (!activeCityId.IsEmpty()) provider.SetCityId(activeCityId);
}

void PropsService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    hasCityChanged = false;
    pendingPropsContexts.clear();
    ForgetContexts();
    ResourceDependentService::OnRestartNotice(notice);
}

void PropsService::ForgetContexts() {
    activePropsContexts.clear();
    propsContextsPerId.clear();
    pendingInstances.clear();
}

void PropsService::UpdateCity() {
    hasCityChanged = false;
    for (auto& provider : GetAllValidProviders()) provider.SetCityId(activeCityId);
}

void PropsService::OnUpdate() {
    if (hasCityChanged) UpdateCity();
    for (auto& provider : GetAllValidProviders())
        std::ranges::move(provider.TakeNewPropContexts(), std::back_inserter(pendingPropsContexts));
    std::erase_if(pendingPropsContexts, [this](const Context& context) {
        const ContextState state = context->State();
        if (state == ContextState::None) context->Load();
        if (state == ContextState::Active) Activate(context);
        return state == ContextState::Active || state == ContextState::Unloading;
    });
    AssignPlaceholders();
    for (const Context& context : activePropsContexts) context->UpdateGroups();
}

void PropsService::Activate(const Context& context) {
    for (const auto& [id, blueprint] : context->AvailableBlueprints()) {
        if (const auto [entry, isNew] = propsContextsPerId.try_emplace(id, context); !isNew) {
            DebugTools::LogError(
                "Trying to add {0} to {1}, {2} already there.\nThere may be a duplicate in the Props library",
                context->Name(), id, entry->second->Name());
        }
    }
    activePropsContexts.push_back(context);
}

void PropsService::AssignPlaceholders() {
    int budget = PENDING_INSTANCES_PER_FRAME;
    std::erase_if(pendingInstances, [&](const Ref<VisualPropInstance>& prop) {
        if (!prop) return true;
        const auto context = propsContextsPerId.find(prop->GetUniqueId());
        if (budget == 0 || context == propsContextsPerId.end()) return false;
        --budget;
        context->second->AddInstance(*prop);
        return true;
    });
}

}  // namespace Velmora
