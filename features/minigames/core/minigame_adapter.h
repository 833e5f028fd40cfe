#pragma once

#include <string>
#include <vector>

#include "engine/base/event.h"

namespace Velmora {

class MinigameSave;
class MinigameSaveProxy;

// All that a mini-game needs of whoever hosts it. Games reach it through the MinigameFacade.
class IMinigameAdapter {
public:
    virtual ~IMinigameAdapter() = default;

    Event<> onMinigameReady;  // raised by the host when the loaded game may start

    virtual void SetSave(MinigameSave& save) = 0;
    virtual void SetSaveProxy(MinigameSaveProxy* saveProxy) = 0;
    virtual void Save() = 0;
    virtual void Load() = 0;

    // Levels and configuration are JSON; the difficulty is a value of Difficulties.
    virtual std::string GetMinigameLevelData() = 0;
    virtual std::string GetMinigameConfiguration() = 0;
    virtual int GetMinigameDifficulty() = 0;
    virtual void SetMinigameLevelData(const std::string& data) = 0;
    virtual void SetMinigameConfiguration(const std::string& jsonData) = 0;
    virtual void SetMinigameDifficulty(int difficulty) = 0;
    virtual void SetMinigameLevelId(int levelId) = 0;
    virtual void DispatchGameStartAnalytics() = 0;
    virtual std::string GetLocalizedText(const std::string& key,
                                         const std::vector<std::string>& formatItems) = 0;

    virtual void HandleWin() = 0;
    virtual void HandleLoss() = 0;
    virtual void HandleGameOver() = 0;  // may come before or after the result
    virtual void HandlePlayAgain() = 0;
    virtual void HandleExtendPlay() = 0;
    virtual void ShowRewardsHUD() = 0;
    virtual void HideRewardsHUD() = 0;
    virtual void ExitMinigame() = 0;

    virtual void PlaySound(const std::string& soundName) = 0;
    virtual void StopSound(const std::string& soundName) = 0;
    virtual void PlayMusic(const std::string& soundName) = 0;  // one at a time
    virtual void StopMusic() = 0;
    virtual void PlaySuccessSound(const std::string& soundName) = 0;
    virtual void StopSuccessSound() = 0;
    virtual void PlayAmbienceSound(const std::string& soundName) = 0;  // one at a time
    virtual void StopAmbienceSound() = 0;
};

}  // namespace Velmora
