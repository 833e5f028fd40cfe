/*
 * Stands between a game and its host so that neither needs to know the other's type. Calls from
 * the game go through Adapter() to the current adapter, while the host's news reaches the game
 * through the four events. An adapter has to be set before the first forwarded call, and nothing
 * is queued for one that comes later.
 */
#pragma once

#include "features/minigames/core/minigame_adapter.h"

namespace Velmora {

// The one object that a mini-game talks to. It forwards to the host's adapter, and throws while there is none.
class MinigameFacade {
public:
    // Looked up in the current Application on each call, so one must be running with a facade
    // registered.
    static MinigameFacade& GetInstance();

    // What the host tells the game.
    Event<> onMinigameReady, onPlayAgain, onExtendPlay, onForceLose;

    // --- for the host ---

    void SetAdapter(IMinigameAdapter& adapter);  // the host owns it, and removes it before it goes
    // Does nothing when no adapter is set.
    void RemoveAdapter();
    bool HasAdapter() const { return minigameAdapter != nullptr; }
    // Lets a host check that the adapter in place is still its own before removing it.
    bool Uses(const IMinigameAdapter& adapter) const { return minigameAdapter == &adapter; }

    // Only asks the host. The game hears nothing until PlayAgain raises the event.
    void RequestPlayAgain() { Adapter().HandlePlayAgain(); }
    // Needs no adapter, unlike the two calls below, which tell the adapter first and the game
    // second.
    void PlayAgain() { onPlayAgain(); }
    void ExtendPlay();
    void ForceLose();

    // --- for the game ---

    void SetSave(MinigameSave& save) { Adapter().SetSave(save); }
    void LoadSave() { Adapter().Load(); }
    std::string GetMinigameLevelData() { return Adapter().GetMinigameLevelData(); }
    std::string GetMinigameConfiguration() { return Adapter().GetMinigameConfiguration(); }
    int GetMinigameDifficulty() { return Adapter().GetMinigameDifficulty(); }
    void SetMinigameLevelId(int levelId) { Adapter().SetMinigameLevelId(levelId); }
    void DispatchGameStartAnalytics() { Adapter().DispatchGameStartAnalytics(); }
    std::string GetLocalizedText(const std::string& key, const std::vector<std::string>& formatItems = {}) {
        return Adapter().GetLocalizedText(key, formatItems);
    }

    void HandleWin() { Adapter().HandleWin(); }
    void HandleLoss() { Adapter().HandleLoss(); }
    void HandleGameOver() { Adapter().HandleGameOver(); }
    void ShowRewardsHUD() { Adapter().ShowRewardsHUD(); }
    void HideRewardsHUD() { Adapter().HideRewardsHUD(); }
    void ExitMinigame() { Adapter().ExitMinigame(); }

    void PlaySound(const std::string& soundName) { Adapter().PlaySound(soundName); }
    void StopSound(const std::string& soundName) { Adapter().StopSound(soundName); }
    void PlayMusic(const std::string& soundName) { Adapter().PlayMusic(soundName); }
    void StopMusic() { Adapter().StopMusic(); }
    void PlaySuccessSound(const std::string& soundName) { Adapter().PlaySuccessSound(soundName); }
    void StopSuccessSound() { Adapter().StopSuccessSound(); }
    void PlayAmbienceSound(const std::string& soundName) { Adapter().PlayAmbienceSound(soundName); }
    void StopAmbienceSound() { Adapter().StopAmbienceSound(); }

private:
    IMinigameAdapter& Adapter() const;

    // Not owned: the facade never deletes it.
    IMinigameAdapter* minigameAdapter = nullptr;
};

}  // namespace Velmora
