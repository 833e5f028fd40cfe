/*
 * Runs one visit to a mini-game as a state machine, from the play request until the scene is gone.
 * PlayMinigame checks the content, fills the adapter and asks for the scene; once that is loaded
 * and the loading view has left, play begins. The running game reports through the adapter's
 * events, and a win or a loss leads to an offer or to the exit. Exits pass through the adapter and
 * return as a message to FinishMinigame, which starts the unloading. EndVisit then makes room for
 * the next request.
 */
#include "features/minigames/host/minigame_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/host/minigame_reward_hud_view.h"
#include "features/minigames/host/minigame_service.h"
#include "messages/dialogs.h"
#include "simulation/ads/ads_handler.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/minigames/minigame_modules.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

UniqueId AdId() {
    return UniqueId::Create<Tags::Ad, Tags::Minigame>();
}

// The entity must both match the id exactly and carry the module, so callers may Require that
// module on the result. Without a match they get null.
template <class TModule>
GameEntityPtr FindEntity(const std::vector<GameEntityPtr>& entities, const UniqueId& id) {
    const auto found = std::ranges::find_if(entities, [&](const GameEntityPtr& entity) {
        return entity->GetModule<TModule>() && entity->ContentId().Match(id).MatchExactly();
    });
    return found == entities.end() ? nullptr : *found;
}

}  // namespace

MinigameServiceProvider::MinigameServiceProvider() = default;
MinigameServiceProvider::~MinigameServiceProvider() = default;

void MinigameServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    MinigameService::ReceiveIdentificationFor(*this, action);
}

MessageCommunicator& MinigameServiceProvider::Communicator() {
    return MinigameService::Instance()->Communicator();
}

AdsHandler& MinigameServiceProvider::Ads() {
    // Created on first use, which is why OnDestroyed checks for it before the cleanup.
    if (!adsHandler) adsHandler = std::make_unique<AdsHandler>("MinigameServiceProvider");
    return *adsHandler;
}

void MinigameServiceProvider::OnCreated() {
    MinigameFacade::GetInstance().SetAdapter(minigameAdapter);
    minigameAdapter.SetSaveProxy(&minigameSaveProxy);
    minigameAdapter.onSaveDirtied.Add(this, [this] {
        // The game's values go into the proxy first, because RetrieveSaveData reads them from
        // there when the save is collected.
        minigameAdapter.Save();
        MarkAsNeedsSaving();
    });
    minigameAdapter.onMinigameWon.Add(this, &MinigameServiceProvider::OnWon);
    minigameAdapter.onMinigameLost.Add(this, &MinigameServiceProvider::OnLost);
    minigameAdapter.onMinigameOver.Add(this, [this] {
        // isResultDue stays untouched here, so a win or loss reported after the end still counts.
        if (IsPlaying()) currentGameState = GameState::Over;
    });
    minigameAdapter.onPlayAgain.Add(this, &MinigameServiceProvider::WatchAd);
    minigameAdapter.onExtendPlay.Add(this, [this] {
        // Clearing hasLost lets one loss be extended once; a repeated call does nothing.
        if (!IsPlaying() || !std::exchange(hasLost, false)) return;
        currentGameState = GameState::InProgress;
        isResultDue = true;
    });
}

void MinigameServiceProvider::OnDestroyed() {
    minigameAdapter.StopMusic();
    minigameAdapter.StopAmbienceSound();
    MinigameFacade& facade = MinigameFacade::GetInstance();
    // Another adapter may have taken this one's place in the facade by now, and that one has to
    // stay.
    if (facade.Uses(minigameAdapter)) facade.RemoveAdapter();
    if (adsHandler) adsHandler->Cleanup();
}

// --- content and saves ---

void MinigameServiceProvider::SetLevelData(const std::map<std::string, std::string>& texts) {
    // The new texts replace the old set, so a name that is no longer delivered disappears.
    minigameLevelData.clear();
    for (const auto& [name, text] : texts) minigameLevelData[UniqueId(name)] = text;
}

void MinigameServiceProvider::NoteFeature(const GameEntity& feature) {
    const auto* unlockability = feature.GetModule<UnlockabilityModule>();
    // Locked features are passed over, and the flags below are only ever raised, so an unrelated
    // feature can't switch an offer off.
    if (!unlockability || !unlockability->Satisfied()) return;
    isShopUnlocked |= ConstsFilter::GameStoreFeature.Match(feature.ContentId()).MatchExactly();
    isWatchAdForMinigameAvailable |= ConstsFilter::WatchAdMinigame.Match(feature.ContentId()).MatchExactly();
}

const TimeBasedMinigameSettings& MinigameServiceProvider::Configuration() const {
    // Needs a configuration found by PlayMinigame; before that there is nothing to dereference.
    return currentConfiguration->Require<TimeBasedMinigameModule>().TimeBasedMinigameSettings();
}

void MinigameServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(std::make_shared<MinigameAppSave>(currentMinigameId.RawValue()));
}

void MinigameServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Hands out a copy, so play that goes on doesn't change a record already collected. Before the
    // first visit there is none.
    if (minigameSaveProxy.appSave)
        saves.push_back(std::make_shared<MinigameAppSave>(*minigameSaveProxy.appSave));
}

// --- going in ---

void MinigameServiceProvider::PlayMinigame(const PlayMinigameDirectMessage& request,
                                           std::shared_ptr<MinigameAppSave> record) {
    // A refusal is logged and leaves the state at None, so the service accepts the next request.
    const auto refuse = [&](std::string_view lack) {
        DebugTools::LogError("[MinigameServiceProvider] - There {0} defined for: {1}", lack,
                             currentMinigameId.RawValue());
    };
    // Level texts are keyed without the mini-game tag: Minigame_SchoolGame is looked up as
    // SchoolGame.
    const auto levels = minigameLevelData.find(UniqueId::Remove(Tags::Minigame, currentMinigameId));
    if (levels == minigameLevelData.end() || levels->second.empty()) return refuse("is no JSON level data");
    const GameEntityPtr game = FindEntity<MinigameSettingModule>(minigames, currentMinigameId);
    if (!game) return refuse("are no settings");
    const MinigameSettingsInfo& settings = game->Require<MinigameSettingModule>().MinigameSettingsInfo();
    currentConfiguration =
        FindEntity<TimeBasedMinigameModule>(configurations, UniqueId(settings.configurationId));
    if (!currentConfiguration) return refuse("is no JSON configuration");

    sceneId = settings.sceneId;
    gamesWonAmount = 0;
    isSceneLoaded = isResultDue = hasLost = false;
    minigameSaveProxy.appSave = std::move(record);
    // The adapter gets its rewards, levels and configuration before the scene is asked for, so the
    // game finds them when it starts.
    minigameAdapter.BeginVisit(request);
    minigameAdapter.SetMinigameLevelData(levels->second);
    minigameAdapter.SetMinigameConfiguration(Configuration().ToString());
    Communicator().Send(MinigameUxStateEnter{});
    Communicator().Broadcast(GameLoadingNeedLoadMinigame{
        .minigameID = currentMinigameId, .loadingViewRemovalDelay = LOADING_VIEW_REMOVAL_DELAY});
    Ads().UpdateVideoAdStatus(AdId());
    currentGameState = GameState::Loading;
}

void MinigameServiceProvider::OnSceneLoaded() {
    // Noted even when the visit is already Leaving, because Leave waits for it. Only a visit that
    // is still Loading goes on into play.
    isSceneLoaded = true;
    if (currentGameState == GameState::Loading) transition = StartRoutine(*this, StartGameAfterDelay());
}

void MinigameServiceProvider::OnSceneMissing() {
    DebugTools::LogError("The mini-game {0} has no scene", currentMinigameId);
    Exit();
}

// The clock starts when the loading view leaves.
Routine MinigameServiceProvider::StartGameAfterDelay() {
    co_await Seconds(LOADING_VIEW_REMOVAL_DELAY);
    currentGameState = GameState::InProgress;
    // From here on a result counts. The flag is set before the game hears that it is ready, so
    // even an immediate result is taken.
    isResultDue = true;
    minigameAdapter.SetMinigameLoadFinished();
}

// --- results ---

bool MinigameServiceProvider::IsPlaying() const {
    // Relies on the order of GameState: InProgress, Win, Loss and Over lie between Loading and
    // Leaving.
    return currentGameState >= GameState::InProgress && currentGameState <= GameState::Over;
}

void MinigameServiceProvider::OnWon() {
    // Each play yields one result. A second report of the same win, or a loss after it, finds the
    // flag cleared and is ignored.
    if (!IsPlaying() || !std::exchange(isResultDue, false)) return;
    currentGameState = GameState::Win;
    Communicator().Broadcast(MinigameWonBroadcast{.minigameId = currentMinigameId});
    // With a limit of 1, the first win makes the amount 1 and leads to the offer; the second makes
    // it 2 and ends the visit.
    if (++gamesWonAmount > MAX_GAMES_TO_WIN) return Exit();
    OfferPlayAgain();
}

void MinigameServiceProvider::OfferPlayAgain() {
    if (!isWatchAdForMinigameAvailable) return Exit();
    Ads().UpdateVideoAdStatus(AdId());
    Communicator().Send(ShowPlayAgainPopupDirectMessage{.minigameID = currentMinigameId});
}

void MinigameServiceProvider::WatchAd() {
    const auto onAdWatched = [this](bool isSuccess) {
        // The visit may have ended while the advertisement ran.
        if (!IsPlaying()) return;
        if (!isSuccess) return OfferPlayAgain();
        currentGameState = GameState::InProgress;
        // The new play needs its own result, and the flag must be up before the game starts again.
        isResultDue = true;
        minigameAdapter.ShowDoubleRewards();
        MinigameFacade::GetInstance().PlayAgain();
        Communicator().Send(ShowDoubleRewardsInHudDirect{});
    };
    Ads().SendPlayVideoAdRequest(AdId(), onAdWatched, currentMinigameId);
}

void MinigameServiceProvider::OnLost() {
    if (!IsPlaying() || !std::exchange(isResultDue, false)) return;
    currentGameState = GameState::Loss;
    hasLost = true;
    Communicator().Send(OnMinigameLostDirectMessage{.minigameId = currentMinigameId});
    OfferExtraTime();
}

void MinigameServiceProvider::OfferExtraTime() {
    if (!isShopUnlocked) return Exit();
    Communicator().Send(ShowMinigameOutOfTimePopupDirectMessage{.extraTime = Configuration().extraTimeAmount,
                                                                .cost = Configuration().extraTimeCost,
                                                                .minigameID = currentMinigameId});
}

void MinigameServiceProvider::OfferExtraTimeAgain() {
    // Shop and popup messages also come when no game is lost. hasLost stays set until time is
    // bought, so the offer can return repeatedly.
    if (IsPlaying() && hasLost) OfferExtraTime();
}

void MinigameServiceProvider::ForceLoss() {
    // Time away during loading, or while an offer is open, causes no further loss.
    if (currentGameState == GameState::InProgress) MinigameFacade::GetInstance().ForceLose();
}

// --- going out ---

void MinigameServiceProvider::Exit() {
    // The adapter reports the end to analytics and sends the message that brings control back to
    // FinishMinigame.
    minigameAdapter.ExitMinigame();
}

void MinigameServiceProvider::FinishMinigame() {
    if (!IsVisiting() || currentGameState == GameState::Leaving) return;
    currentGameState = GameState::Leaving;
    // Otherwise a start still waiting for its delay would set the state back to InProgress during
    // the exit.
    transition.Stop();
    transition = StartRoutine(*this, Leave());
}

// A second loading view would wait behind the first, miss the end of its own load, and never close.
Routine MinigameServiceProvider::Leave() {
    while (!isSceneLoaded || ViewManager::Instance().GetViewIdOnLayer(Layer::Loading) != NoView)
        co_await NextFrame();
    UniqueId outcome = currentMinigameId;
    // Wins count over the whole visit: a win followed by a lost second play still gives the Win
    // tag. Without one, Minigame_SchoolGame becomes Minigame_SchoolGame_Loss.
    outcome.AddTag(gamesWonAmount > 0 ? Tag(Tags::Win) : Tag(Tags::Loss));
    Communicator().Send(MinigameUxStateExit{});
    Communicator().Broadcast(GameLoadingNeedUnloadMinigame{
        .minigameID = outcome, .loadingViewRemovalDelay = LOADING_VIEW_REMOVAL_DELAY});
}

void MinigameServiceProvider::EndVisit() {
    currentGameState = GameState::None;
    // After a restart or a change of context a routine may still be waiting, and it must not touch
    // the next visit.
    transition.Stop();
}

}  // namespace Velmora
