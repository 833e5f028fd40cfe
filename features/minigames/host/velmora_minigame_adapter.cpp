/*
 * Carries a mini-game's calls over to the city: results become events for the provider, while
 * rewards and the exit become bus messages. It also keeps what analytics needs about the play and
 * copies the game's record to and from the save proxy. A visit starts with BeginVisit, and SetSave
 * and SetSaveProxy must precede Save and Load.
 */
#include "features/minigames/host/velmora_minigame_adapter.h"

#include "core/analytics/analytics_message.h"
#include "core/messaging/message_service.h"
#include "features/minigames/core/minigame_save.h"
#include "features/minigames/host/minigame_analytics.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void VelmoraMinigameAdapter::BeginVisit(const PlayMinigameDirectMessage& request) {
    minigameId = request.minigameID;
    // Values of the previous visit must not reach this one's analytics; the game names its level
    // later.
    minigameLevelId = 0;
    hasWon = false;
    rewardDisplay = {.rewards = request.rewards, .doubleRewards = request.doubleRewards};
    SetMinigameDifficulty(static_cast<int>(request.difficulty));
}

void VelmoraMinigameAdapter::SetSave(MinigameSave& newSave) {
    save = &newSave;
    // A save may be handed over again. Without the clearing, one change would be reported twice.
    newSave.onSaveDirtied.Clear();
    newSave.onSaveDirtied.Add(this, [this] { onSaveDirtied(); });
}

void VelmoraMinigameAdapter::Save() {
    saveProxy->SaveFrom(*save);
    save->CleanSave();
}

void VelmoraMinigameAdapter::Load() {
    saveProxy->LoadTo(*save);
}

void VelmoraMinigameAdapter::DispatchGameStartAnalytics() {
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsMiniGameStarted>(minigameId.RawValue(), minigameLevelId));
}

void VelmoraMinigameAdapter::DispatchGameEndAnalytics() const {
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsMiniGameEnded>(minigameId.RawValue(), minigameLevelId, hasWon));
}

std::string VelmoraMinigameAdapter::GetLocalizedText(const std::string& key,
                                                     const std::vector<std::string>& formatItems) {
    return LocalizationService::GetDynamicValue(key, formatItems);
}

void VelmoraMinigameAdapter::HandleWin() {
    // Set before the event, because its listener may exit at once, and the exit sends hasWon to
    // analytics.
    hasWon = true;
    onMinigameWon();
}

void VelmoraMinigameAdapter::HandleLoss() {
    hasWon = false;
    onMinigameLost();
}

void VelmoraMinigameAdapter::HandlePlayAgain() {
    // Each further play ends the one before it in analytics, so a visit can send several end
    // messages.
    DispatchGameEndAnalytics();
    onPlayAgain();
}

void VelmoraMinigameAdapter::ShowRewardsHUD() {
    Bus().Send(ShowMinigameRewardsHudDirectMessage(rewardDisplay));
}

void VelmoraMinigameAdapter::HideRewardsHUD() {
    Bus().Send(HideMinigameRewardsHudDirectMessage{});
}

void VelmoraMinigameAdapter::ExitMinigame() {
    DispatchGameEndAnalytics();
    Bus().Send(FinishMinigameDirectMessage{});
}

void VelmoraMinigameAdapter::PlayMusic(const std::string& soundName) {
    // While a piece is still referenced a new name is ignored; StopMusic has to come first to
    // change it.
    if (!musicEvent.IsValid()) musicEvent = AudioService::Post(soundName);
}

void VelmoraMinigameAdapter::PlayAmbienceSound(const std::string& soundName) {
    if (!ambienceSound.IsValid()) ambienceSound = AudioService::Post(soundName);
}

}  // namespace Velmora
