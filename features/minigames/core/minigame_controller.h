#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

class BasicMinigameSave;
class MinigameFacade;

// The flow of one game. Its BaseMinigameFacade calls it for the host, and passes its events on.
class MinigameController : public Component {
public:
    static constexpr const char* REWARD_SCREEN_AUDIO_EVENT = "Evt_CP_RewardScreen";

    Event<> onGameOver, onGameWon, onGameLost, onGameExited;

    virtual void Initialize() {}
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void Help() = 0;
    virtual void ForceLoss() = 0;
    virtual void ExtendPlay() = 0;

    void SetFacade(MinigameFacade& facade) { minigameFacade = &facade; }
    void SetMinigameSave(BasicMinigameSave& save) { minigameSave = &save; }
    void SetAudioPlayer(IAudio& audio) { audioPlayer = &audio; }
    void SetLocalization(ILocalization& texts) { localization = &texts; }

protected:
    void DispatchGameStartAnalytics(int levelIndex);
    void ShowRewardsHud();
    void HideRewardsHud();

    // The facade component, which owns or is these, stands in the same scene.
    MinigameFacade* minigameFacade = nullptr;
    BasicMinigameSave* minigameSave = nullptr;
    IAudio* audioPlayer = nullptr;
    ILocalization* localization = nullptr;
};

// A screen of a game, which hears of the back key once for each press.
class MinigameView : public Component {
public:
    bool canUseAndroidBackButton = false;

    void BeforeUpdate() override;

protected:
    virtual void OnAndroidBackButtonPressed() = 0;

private:
    bool isBackButtonPressed = false;
};

}  // namespace Velmora
