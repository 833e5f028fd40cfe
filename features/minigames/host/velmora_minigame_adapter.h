/*
 * Declares the adapter through which a mini-game reaches the city without knowing its services.
 * Two sides use it: the provider prepares level data, configuration and rewards and listens to the
 * events, while the game reads that data and reports its results, sounds and exit. Level data and
 * configuration pass through as plain text, unread here.
 */
#pragma once

#include "features/minigames/core/minigame_adapter.h"
#include "messages/minigames.h"
#include "services/audio/audio_service.h"

namespace Velmora {

// The city as a mini-game sees it. It holds what the service has prepared for the visit.
class VelmoraMinigameAdapter final : public Tracked, public IMinigameAdapter {
public:
    // MinigameServiceProvider subscribes to these in OnCreated, and its state decides whether a
    // report counts.
    Event<> onSaveDirtied, onMinigameWon, onMinigameLost, onMinigameOver, onPlayAgain, onExtendPlay;

    void BeginVisit(const PlayMinigameDirectMessage& request);
    void ShowDoubleRewards() { rewardDisplay.showDoubleRewards = true; }  // from the next ShowRewardsHUD on
    void SetMinigameLoadFinished() { onMinigameReady(); }

    void SetSave(MinigameSave& newSave) override;
    void SetSaveProxy(MinigameSaveProxy* proxy) override { saveProxy = proxy; }
    void Save() override;
    void Load() override;

    std::string GetMinigameLevelData() override { return currentMinigameLevelData; }
    std::string GetMinigameConfiguration() override { return currentMinigameConfiguration; }
    int GetMinigameDifficulty() override { return currentMinigameDifficulty; }
    void SetMinigameLevelData(const std::string& data) override { currentMinigameLevelData = data; }
    void SetMinigameConfiguration(const std::string& jsonData) override {
        currentMinigameConfiguration = jsonData;
    }
    void SetMinigameDifficulty(int difficulty) override { currentMinigameDifficulty = difficulty; }
    // Only analytics uses this id; BeginVisit sets it back to 0.
    void SetMinigameLevelId(int levelId) override { minigameLevelId = levelId; }
    void DispatchGameStartAnalytics() override;
    std::string GetLocalizedText(const std::string& key,
                                 const std::vector<std::string>& formatItems) override;

    void HandleWin() override;
    void HandleLoss() override;
    // Leaves hasWon alone, since the end of a game says nothing about its result.
    void HandleGameOver() override { onMinigameOver(); }
    void HandlePlayAgain() override;
    void HandleExtendPlay() override { onExtendPlay(); }
    void ShowRewardsHUD() override;
    void HideRewardsHUD() override;
    void ExitMinigame() override;

    void PlaySound(const std::string& soundName) override { AudioService::Post(soundName); }
    void StopSound(const std::string& soundName) override { AudioService::Stop(soundName); }
    void PlayMusic(const std::string& soundName) override;
    // The exchange empties the reference, so PlayMusic can start a piece again and a second stop
    // has nothing left to name.
    void StopMusic() override { AudioService::Stop(std::exchange(musicEvent, {})); }
    void PlaySuccessSound(const std::string& soundName) override {
        // Unlike the music, this is posted on each call, and the reference follows the latest one.
        successSound = AudioService::Post(soundName);
    }
    void StopSuccessSound() override { AudioService::Stop(successSound); }
    void PlayAmbienceSound(const std::string& soundName) override;
    void StopAmbienceSound() override { AudioService::Stop(std::exchange(ambienceSound, {})); }

private:
    void DispatchGameEndAnalytics() const;

    UniqueId minigameId;
    int minigameLevelId = 0;
    int currentMinigameDifficulty = 0;
    std::string currentMinigameLevelData, currentMinigameConfiguration;
    // Kept for the whole visit, so the display can be shown repeatedly with the same rewards.
    ShowMinigameRewardsHudDirectMessage rewardDisplay;
    bool hasWon = false;  // the last result of the visit
    AudioEventReference musicEvent, ambienceSound, successSound;
    // Refers to the game's own save object, so Save reads its current values and Load writes into
    // it.
    Ref<MinigameSave> save;
    // Not owned. The provider sets it to its own member in OnCreated, before a game can save.
    MinigameSaveProxy* saveProxy = nullptr;
};

}  // namespace Velmora
