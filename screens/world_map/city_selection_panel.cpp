/*
 * Shows a card for each city and passes taps on, leaving it to the owner to say which cities are
 * open. The owner first hands in the tap callback, which puts the cards back to locked, and then
 * unlocks, locks or marks single cities by their id. Each of these calls looks up the card and
 * does nothing for a city without one.
 */
#include "screens/world_map/city_selection_panel.h"

#include "core/ids/field_kinds.h"
#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "services/audio/audio_service.h"
#include "simulation/conditions/condition.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void Polaroid::Describe(Description& card) {
    using Self = Polaroid;
    card.Add<&Self::cityId, &Self::cityIcon, &Self::cityLogo, &Self::lockIcon, &Self::notificationGroup,
             &Self::notificationLabel, &Self::unlockConditionLabel, &Self::button, &Self::locked,
             &Self::unlocked>();
}

// Locks the card and hides its badge, so it has to come before Unlock, SetAsNew and
// SetNotification, whose effect it would undo.
void Polaroid::Initialize(std::function<void(const UniqueId&)> onTap) {
    Lock();
    notificationGroup->SetActive(false);
    button->clicked.Add(this, [this, onTap = std::move(onTap)] {
        // The lock is read at the moment of the tap, so the sound follows later changes. A locked
        // card passes its tap on as well; what happens then is up to the callback.
        AudioService::Post(isLocked ? locked : unlocked);
        onTap(cityId);
    });
}

void Polaroid::SetLocked(bool value) {
    isLocked = value;
    cityIcon->SetGrey(isLocked);
    cityLogo->SetGrey(isLocked);
    lockIcon->SetActive(isLocked);
    // Unlocking hides the condition, but locking doesn't bring it up: that takes SetLockCondition,
    // which has a text to show.
    if (!isLocked) unlockConditionLabel->Object().SetActive(false);
}

void Polaroid::SetAsNew() {
    notificationGroup->SetActive(true);
    notificationLabel->SetText("!");
}

// Writes to the same label as SetAsNew, so the later call wins: a 3 replaces the exclamation mark.
void Polaroid::SetNotification(int count) {
    notificationGroup->SetActive(true);
    notificationLabel->SetNumber(count);
}

void Polaroid::SetLockCondition(const Condition& condition) {
    unlockConditionLabel->Object().SetActive(true);
    CityPresentation::ShowCondition(*unlockConditionLabel, condition, condition.TargetContext());
}

void WorldMapCitySelectionPanel::Describe(Description& panel) {
    using Self = WorldMapCitySelectionPanel;
    WorldMapPanel::Describe(panel);
    panel.Add<&Self::polaroids, &Self::closeButton, &Self::ravostStatsButton, &Self::achievementViewButton,
              &Self::settingsButton>();
}

void WorldMapCitySelectionPanel::OnCreated() {
    // The callback is looked up at the click, so the owner can assign it after this has run.
    closeButton->clicked.Add(this, [this] { onBack(); });
    ravostStatsButton->clicked.Add(this, [this] { ravostStatsClicked(); });
    achievementViewButton->clicked.Add(this, [this] { achievementViewClicked(); });
    settingsButton->clicked.Add(this, [] {
        Bus().Broadcast(OpenSettingsView{.uxStateTrigger = UxStateTrigger::WorldMap});
        AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::SettingsButtonPressed);
    });
}

Polaroid* WorldMapCitySelectionPanel::CardOf(const UniqueId& city) const {
    const auto found =
        std::ranges::find_if(polaroids, [&](const auto& card) { return card->City() == city; });
    return found == polaroids.end() ? nullptr : found->TryGet();
}

void WorldMapCitySelectionPanel::SetOnCitySelectedCallback(
    const std::function<void(const UniqueId&)>& onSelected) {
    for (const Ref<Polaroid>& card : polaroids) card->Initialize(onSelected);
}

void WorldMapCitySelectionPanel::UnlockCity(const UniqueId& city, bool isCityNew) {
    Polaroid* card = CardOf(city);
    if (card) card->Unlock();
    if (card && isCityNew) card->SetAsNew();
}

void WorldMapCitySelectionPanel::LockCity(const UniqueId& city) {
    if (Polaroid* card = CardOf(city)) card->Lock();
}

void WorldMapCitySelectionPanel::ConfigureCityUnlockMessage(const UniqueId& city,
                                                            const Condition& condition) {
    if (Polaroid* card = CardOf(city)) card->SetLockCondition(condition);
}

void WorldMapCitySelectionPanel::SetNotification(const UniqueId& city, int count) {
    // A count of 0 leaves the badge as it is, so the mark of a new city survives.
    if (Polaroid* card = CardOf(city); card && count > 0) card->SetNotification(count);
}

void WorldMapCitySelectionPanel::DisplayCloseButton(bool isShown) {
    closeButton->Object().SetActive(isShown);
}

}  // namespace Velmora
