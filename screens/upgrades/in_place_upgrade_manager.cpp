/*
 * Runs an upgrade ceremony on the card itself, driven by a timeline. OnCreated binds the signals,
 * Play sets the state and starts the timeline, and the signals then change level, text and needs,
 * send off the wealth and end the ceremony. isRunning and wealthValue are cleared as they are
 * used, so the ending and the flight happen at most once per play.
 */
#include "screens/upgrades/in_place_upgrade_manager.h"

#include "core/messaging/message_service.h"
#include "engine/animation/director.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/flying_props.h"
#include "messages/input_blocking.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void InPlaceUpgradeManager::Describe(Description& manager) {
    using Self = InPlaceUpgradeManager;
    manager.Add<&Self::timeline, &Self::flyingVfxAnchor, &Self::speedSkip, &Self::sound>();
}

void InPlaceUpgradeManager::OnCreated() {
    OnSignal("ChangeLevelText", [this] {
        ShowLevel(levelPreUpgrade + 1);
        AudioService::Post(sound, upgradedBuilding);
    });
    OnSignal("ChangeText", [this] { ChangeTextSignal(); });
    // Each signal moves on to the next need, counting from 0 after a Play.
    OnSignal("ChangeNeedValue", [this] { ChangeNeedValue(nextNeed++); });
    OnSignal("InstantiateFlyingVisual", [this] { InstantiateFlyingVisualSignal(); });
    OnSignal("EndCeremony", [this] { EndCeremony(); });
}

void InPlaceUpgradeManager::OnSignal(std::string_view signal, std::function<void()> reaction) {
    timeline->Object().Get<SignalReceiver>()->Add(signal, this, std::move(reaction));
}

void InPlaceUpgradeManager::Play(const UpgradeCeremonyData& data, std::uint64_t wealth) {
    // The state is set before the timeline starts, because its signals read it.
    isRunning = true;
    levelPreUpgrade = data.levelPreUpgrade;
    nextNeed = 0;
    wealthValue = wealth;
    ShowLevel(levelPreUpgrade);
    timeline->Stop();
    timeline->Object().SetActive(true);
    timeline->Play();
}

void InPlaceUpgradeManager::SkipCeremony() {
    // Speeds the timeline up instead of stopping it, so the signals still ahead get their turn.
    if (timeline->IsPlaying()) timeline->SetSpeed(speedSkip);
}

void InPlaceUpgradeManager::InstantiateFlyingVisualSignal() {
    // Zero means that there was no gain or that it has already been sent.
    if (wealthValue == 0) return;
    Bus().Send(
        InstantiateFlyingVfxFromUI{.origin = flyingVfxAnchor,
                                   .duration = FLYING_XP_MAX_DURATION,
                                   .quantity = std::exchange(wealthValue, 0),
                                   .widgetType = WidgetType::Wealth,
                                   .onInstanceCreatedCallback = [](FlyingPropVisual&) {
                                       CeremonyInputBlockerProxy::DeactivateBlockerIfNoActiveCeremony();
                                   }});
}

void InPlaceUpgradeManager::EndCeremony() {
    if (!std::exchange(isRunning, false) || Application::Current().IsQuitting()) return;
    // Sends the wealth if the timeline's own signal hasn't done so; otherwise it does nothing.
    InstantiateFlyingVisualSignal();
    link.CompleteAndUnregisterCeremony();
    // The timeline can be gone by now, so it is tested before it is stopped and hidden.
    if (timeline) {
        timeline->Stop();
        timeline->Object().SetActive(false);
    }
    // Comes after the ceremony is unregistered, or this one could still count as active and keep
    // the blocker up.
    CeremonyInputBlockerProxy::DeactivateBlockerIfNoActiveCeremony();
    Bus().Broadcast(UpgradeCardCeremonyEnd{});
}

}  // namespace Velmora
