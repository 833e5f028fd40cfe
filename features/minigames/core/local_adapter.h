/*
 * Lets a game run with no real host behind it. Almost every call ends in the one protected Log
 * method, and no state is kept between calls. What a setter receives is therefore never given back
 * by the matching getter, and nothing here raises onMinigameReady.
 */
#pragma once

#include "features/minigames/core/minigame_adapter.h"

namespace Velmora {

// Stands in for a host: it answers with neutral values and logs every call.
class LocalAdapter : public IMinigameAdapter {
public:
    // Neither the save nor the proxy is kept, so Save and Load below move no data.
    void SetSave(MinigameSave&) override { Log("SetSave"); }
    void SetSaveProxy(MinigameSaveProxy*) override { Log("SetSaveProxy"); }
    void Save() override { Log("Save"); }
    void Load() override { Log("Load"); }

    std::string GetMinigameLevelData() override;
    std::string GetMinigameConfiguration() override;
    int GetMinigameDifficulty() override;
    // The whole text goes to the log, but GetMinigameLevelData still answers with an empty one.
    void SetMinigameLevelData(const std::string& data) override { Log("SetMinigameLevelData", data); }
    void SetMinigameConfiguration(const std::string& json) override { Log("SetMinigameConfiguration", json); }
    void SetMinigameDifficulty(int) override { Log("SetMinigameDifficulty"); }
    void SetMinigameLevelId(int levelId) override { Log("SetMinigameLevelId", std::to_string(levelId)); }
    void DispatchGameStartAnalytics() override { Log("DispatchGameStartAnalytics"); }
    // The key itself serves as the text, the format items are ignored, and this call isn't logged.
    std::string GetLocalizedText(const std::string& key, const std::vector<std::string>&) override {
        return key;
    }

    // The result calls answer with nothing: no event comes back to the game after them.
    void HandleWin() override { Log("HandleWin"); }
    void HandleLoss() override { Log("HandleLoss"); }
    void HandleGameOver() override { Log("HandleGameOver"); }
    void HandlePlayAgain() override { Log("HandlePlayAgain"); }
    void HandleExtendPlay() override { Log("HandleExtendPlay"); }
    void ShowRewardsHUD() override { Log("ShowRewardsHUD"); }
    void HideRewardsHUD() override { Log("HideRewardsHUD"); }
    void ExitMinigame() override { Log("ExitMinigame"); }

    void PlaySound(const std::string& soundName) override { Log("PlaySound", soundName); }
    void StopSound(const std::string& soundName) override { Log("StopSound", soundName); }
    void PlayMusic(const std::string& soundName) override { Log("PlayMusic", soundName); }
    void StopMusic() override { Log("StopMusic"); }
    void PlaySuccessSound(const std::string& soundName) override { Log("PlaySuccessSound", soundName); }
    void StopSuccessSound() override { Log("StopSuccessSound"); }
    void PlayAmbienceSound(const std::string& soundName) override { Log("PlayAmbienceSound", soundName); }
    void StopAmbienceSound() override { Log("StopAmbienceSound"); }

protected:
    // Virtual, so a subclass can redirect the lines of all the methods above by overriding this
    // alone.
    virtual void Log(const std::string& operation, const std::string& argument = {});
};

}  // namespace Velmora
