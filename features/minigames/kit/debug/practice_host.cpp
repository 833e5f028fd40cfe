/*
 * Acts as the host of a single mini-game: it is the facade's adapter while it exists, and answers
 * the game's questions from the current PracticeSetup. Open unloads the last game, resets the
 * counters and loads the new scene; the load callback then applies the forced choices and starts
 * the game. Wins, losses, exits and started sounds are only recorded.
 */
#include "features/minigames/kit/debug/practice_host.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/assets/text_asset.h"
#include "engine/scene/json.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/core/minigame_save.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void PracticeHost::OnCreated() {
    MinigameFacade::GetInstance().SetAdapter(*this);
}

void PracticeHost::OnDestroyed() {
    MinigameFacade::GetInstance().RemoveAdapter();
}

void PracticeHost::Open(PracticeSetup wanted) {
    LocalizationService::InitLanguage();
    Scenes& scenes = Application::Current().Get<Scenes>();
    // Has to come before setup is replaced, since it needs the name of the last game. That name is
    // empty on the first call.
    if (!setup.game.empty()) scenes.Unload("Scenes/" + setup.game);
    setup = std::move(wanted);
    wins = losses = exits = 0;
    sounds.clear();
    // Stays false until the new game has started, so that a caller who waits on IsOpen doesn't
    // take the last game for it.
    isOpen = false;
    scenes.LoadOnTop("Scenes/" + setup.game)
        .OnCompleted([this, self = Ref<Component>(this)](SceneTask& task) {
            // The host may be gone by the time the scene is loaded. After a failed load isOpen
            // stays false.
            if (!self || task.HasFailed()) return;
            if (const auto game = Application::Current().GetWorld().FindFirst<TimedGameController>()) {
                // Level and mirroring are forced before onMinigameReady, which starts the game.
                // Without a value the game chooses for itself.
                if (setup.level) game->Levels().SetForcedLevelIndex(*setup.level);
                if (setup.mirrored) game->Levels().SetForcedMirror(*setup.mirrored);
            }
            onMinigameReady();
            isOpen = true;
        });
}

void PracticeHost::Load() {
    // Takes the pointer and clears it, so the save is used for one load only. A save of another
    // kind gives null here and is left alone.
    auto* const basic = dynamic_cast<BasicMinigameSave*>(std::exchange(save, nullptr));
    if (!basic || setup.isFirstPlay) return;
    basic->SetWasTutorialAlreadyOpened(true);
    basic->SetLastPlayedLevelIndex(0);
}

std::string PracticeHost::GetMinigameLevelData() {
    // Levels from the setup go before the text asset, which for "SchoolGame" is
    // "Minigames/SchoolGame".
    if (setup.levels) return *setup.levels;
    return Application::Current().Get<Assets>().Get<TextAsset>("Minigames/" + setup.game)->text;
}

std::string PracticeHost::GetMinigameConfiguration() {
    return WriteJson(MinigameConfig{.uniqueId = setup.game,
                                    .extraTimeAmount = setup.extraTimeAmount,
                                    .pointsPerAction = setup.pointsPerAction});
}

std::string PracticeHost::GetLocalizedText(const std::string& key,
                                           const std::vector<std::string>& formatItems) {
    return LocalizationService::GetDynamicValue(key, formatItems);
}

void PracticeHost::Log(const std::string& operation, const std::string& argument) {
    if (operation.starts_with("Play")) sounds.push_back(argument);
}

}  // namespace Velmora
