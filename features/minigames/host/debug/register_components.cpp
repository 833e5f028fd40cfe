/*
 * Adds the debug page for minigames and registers the robot's steps beside it. The page lists the
 * games that the service's provider knows and starts them through PlayForFun. While a timed game
 * runs, it also shows controls that act directly on that game's controller and timer.
 */
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "features/minigames/host/debug/minigame_steps.h"
#include "features/minigames/host/minigame_service.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "messages/rewards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/minigames/minigame_modules.h"

namespace Velmora {

namespace {

class MinigameMenuPage final : public DebugMenuPageOf<MinigameService> {
public:
    MinigameMenuPage() : DebugMenuPageOf("Minigames") {}

    void Draw(MinigameService& service, DebugMenuContext& context) override {
        for (const GameEntityPtr& game : service.Provider().Minigames()) {
            if (!game->GetModule<MinigameSettingModule>()) continue;  // the advertisement has the same tag
            // The label drops the tag and a trailing Game, so HospitalGame reads as Hospital. The
            // id passed to PlayForFun stays whole.
            std::string name = UniqueId::Remove(Tags::Minigame, game->ContentId()).RawValue();
            if (name.ends_with("Game")) name.resize(name.size() - 4);
            if (context.AddButton(name == "DummyMinigame" ? "Play Dummy Minigame"
                                                          : "Play " + name + " minigame"))
                PlayForFun(game->ContentId(), MinigameDifficulty::Easy);
        }
        if (context.AddButton("Finish Minigame")) service.Communicator().Send(FinishMinigameDirectMessage{});
        // This one is started by its tags, whether or not the loop above listed it.
        if (context.AddButton("Play Electric"))
            PlayForFun(UniqueId::Create<Tags::Minigame, Tags::Electric>(), MinigameDifficulty::Easy);
        if (context.AddButton("Store test rewards"))
            service.Communicator().Send(
                RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("MinigameMenuPage"), TestRewards()));
        // Looked up again on every draw and not kept, because the controller exists only as long
        // as its game does.
        const auto game = Application::Current().GetWorld().FindFirst<TimedGameController>();
        if (game && game->IsRunning()) DrawGame(*game, context);
    }

private:
    // Needs a running game; Draw checks that first.
    static void DrawGame(TimedGameController& game, DebugMenuContext& context) {
        context.AddLabel(game.LevelLabel());
        if (context.AddButton("Autocomplete")) game.Win();
        if (context.AddButton("Add time")) game.GetTimer().AddTime(30);
        if (context.AddButton("Imminent loss")) game.GetTimer().SetImminentLossTimeLeft();
        if (context.AddButton("Play next level")) game.ChangeToNextLevel();
        // A game without fake data gets no button, since the first test fails before AddButton is
        // called. Pressing it flips the current choice, and the second text names the source it
        // would switch to.
        if (game.HasFakeData() &&
            context.AddButton("Fake data", game.UsesFakeData() ? "Use the host's levels" : "Use fake data"))
            game.SetUseFakeData(!game.UsesFakeData());
        if (const auto levels = context.AddCategory("Levels")) {
            // Levels count from zero, so a game with three offers Level 0 to Level 2.
            for (int level = 0; level < game.Levels().LevelCount(); ++level) {
                if (context.AddButton(Format("Level {0}", level))) game.ChangeToLevel(level);
            }
        }
    }
};

}  // namespace

void RegisterFeaturesMinigamesHostDebugComponents() {
    RegisterDebugPages<MinigameMenuPage>("CITY:City");
    AddMinigameHostSteps();
}

}  // namespace Velmora
