/*
 * Keeps an activator switched off until a chosen moment of loading, then switches it on once.
 * OnCreated disables it, and LaunchActivator is reached from OnStart or from the one message
 * subscribed to for the chosen event.
 */
#include "features/tutorials/game_loading_activator.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "core/services/game_init_activator.h"
#include "engine/scene/field_kinds.h"
#include "messages/player.h"

namespace Velmora {

void GameLoadingActivator::Describe(Description& component) {
    using Self = GameLoadingActivator;
    component.Add<&Self::activationEvent, &Self::activator>();
}

void GameLoadingActivator::SetupCommunicatorCallback() {
    if (activationEvent == ActivationEvent::Immediately) return;
    if (activationEvent == ActivationEvent::GameLoadingFirstTime)
        return On<GameLoadingFirstTimeLoadingNotice>(&GameLoadingActivator::LaunchActivator);
    On<PlayerSessionOpen>([this](const PlayerSessionOpen& session) {
        // The hub has to match exactly, while a city is any context with the CityName tag.
        if (activationEvent == ActivationEvent::PlayerSessionOpenHub ? session.context == ConstsFilter::Hub
                                                                     : session.context.Is(Tags::CityName))
            LaunchActivator();
    });
}

void GameLoadingActivator::OnCreated() {
    activator->SetEnabled(false);
}

void GameLoadingActivator::OnStart() {
    if (activationEvent == ActivationEvent::Immediately) LaunchActivator();
}

void GameLoadingActivator::LaunchActivator() {
    activator->SetEnabled(true);
    // The work is done, so this component goes idle and drops its subscriptions; a later session
    // doesn't launch again.
    SetEnabled(false);
    CommunicatorCleanUp();
}

}  // namespace Velmora
