#pragma once

#include <map>

#include "core/services/service_provider.h"
#include "engine/routine/routine.h"
#include "features/minigames/host/minigame_app_save.h"
#include "features/minigames/host/velmora_minigame_adapter.h"
#include "messages/entities.h"

namespace Velmora {

class AdsHandler;
class MessageCommunicator;
struct TimeBasedMinigameSettings;

// One visit to a mini-game, from its request until its scene is gone: what follows a win, a loss and the exit.
class MinigameServiceProvider final : public ServiceProviderBehaviour {
public:
    static constexpr int MAX_GAMES_TO_WIN = 1;  // one more ends the visit
    static constexpr float LOADING_VIEW_REMOVAL_DELAY = 1;

    // Games report that they are over before or after their result, so Over may follow or precede the other two.
    enum class GameState { None, Loading, InProgress, Win, Loss, Over, Leaving };

    MinigameServiceProvider();
    ~MinigameServiceProvider() override;

    int Priority() const override { return 100; }
    GameState State() const { return currentGameState; }
    bool IsVisiting() const { return currentGameState != GameState::None; }
    const std::string& SceneId() const { return sceneId; }
    const std::vector<GameEntityPtr>& Minigames() const { return minigames; }

    void SetLevelData(const std::map<std::string, std::string>& texts);
    void SetMinigames(std::vector<GameEntityPtr> entities) { minigames = std::move(entities); }
    void SetConfigurations(std::vector<GameEntityPtr> entities) { configurations = std::move(entities); }
    void NoteFeature(const GameEntity& feature);

    void SetCurrentMinigameId(const UniqueId& id) { currentMinigameId = id; }
    void PlayMinigame(const PlayMinigameDirectMessage& request, std::shared_ptr<MinigameAppSave> record);
    void OnSceneLoaded();
    void OnSceneMissing();
    void ForceLoss();
    void OfferExtraTimeAgain();
    void FinishMinigame();
    void EndVisit();

    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    static MessageCommunicator& Communicator();
    AdsHandler& Ads();
    const TimeBasedMinigameSettings& Configuration() const;
    bool IsPlaying() const;
    Routine StartGameAfterDelay();
    void OnWon();
    void OfferPlayAgain();
    void WatchAd();
    void OnLost();
    void OfferExtraTime();
    void Exit();
    Routine Leave();

    VelmoraMinigameAdapter minigameAdapter;
    VelmoraMinigameSaveProxy minigameSaveProxy;
    std::unique_ptr<AdsHandler> adsHandler;

    std::unordered_map<UniqueId, std::string> minigameLevelData;
    std::vector<GameEntityPtr> minigames, configurations;
    bool isShopUnlocked = false;
    bool isWatchAdForMinigameAvailable = false;

    UniqueId currentMinigameId;
    std::string sceneId;
    GameEntityPtr currentConfiguration;
    GameState currentGameState = GameState::None;
    bool isResultDue = false;  // a play has one
    bool hasLost = false;      // and hasn't bought time yet
    int gamesWonAmount = 0;
    bool isSceneLoaded = false;
    RoutineHandle transition;  // into the game, or out of it
};

}  // namespace Velmora
