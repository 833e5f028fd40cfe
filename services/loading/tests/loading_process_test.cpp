/*
 * Runs a small game frame by frame and checks which notices loading sends, in what order, and when
 * the game becomes playable. The fixture supplies the scenes and the first provider, while Witness
 * writes down what it hears and can hold loading back by reporting an unfinished task. A typical
 * test steps the game, broadcasts a request, steps on and compares the list with the expected
 * sequence.
 */
#include "services/loading/loading_process_service.h"

#include <gmock/gmock.h>

#include "core/registration.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/testing/expect_log.h"
#include "services/loading/game_init_service_provider.h"
#include "services/localization/localization_service.h"
#include "services/registration.h"

namespace Velmora {
namespace {

using enum LoadingTrackingStatus;
using testing::ElementsAre;
using testing::HasSubstr;

// Hears every notice, and can hold the game at one of them.
class Witness : public CommunicatorBehaviour {
public:
    // In order of arrival. Tests clear it to compare only what comes afterwards.
    std::vector<std::string> heard;
    // The type name of a notice. It is compared when a notice arrives, so it has to be set before
    // that.
    std::string blockAt;

    // The status is sent with Witness as the task, which is why StuckAt names it.
    void Report(LoadingTrackingStatus status) { TaskLoadingMessage::SendStatusUpdate<Witness>(status); }

private:
    void SetupCommunicatorCallback() override {
        OnAny<GameLoadingFirstTimeLoadingNotice, GameLoadingPrerequisiteNotice, GameLoadingGameplayNotice,
              GameLoadingFinalizeNotice, GameLoadingFinishedNotice, GameLoadingSaveNotice,
              GameLoadingChangeContextNotice, GameLoadingUnloadVisualCityNotice, GameLoadingRestartNotice,
              GameLoadingDestroyServicesNotice, GameLoadingLoadMinigameNotice,
              GameLoadingLoadMinigameFinishedNotice, GameLoadingUnloadMinigameNotice,
              GameLoadingUnloadMinigameFinishedNotice>([this](const auto& notice) {
            heard.push_back(std::string(notice.GetType().Name()));
            // StartedLoading is below HasLoadedPrerequisite, so the wait behind this notice stays
            // closed until a test reports more.
            if (heard.back() == blockAt) Report(StartedLoading);
        });
        On<ForceNukeSave>([this] { heard.push_back("ForceNukeSave"); });
    }
};

class Loading : public testing::Test {
protected:
    Loading() {
        RegisterCoreRoom();
        RegisterServicesRoom();
        AddScene("InitServices", R"(
objects:
  - name: Services
    components: [GameInitActivator]
    children:
      - name: Loading
        active: false
        components: [GameLoadingServiceProvider]
)");
        // An empty scene will do, as it only has to be found.
        AddScene("InitGame", "objects: []");
        game.Add<GameInitServiceProvider>();
    }

    void AddScene(const std::string& name, const std::string& text) {
        game.application.Get<Assets>().Add(
            "Scenes/" + name, std::make_shared<SceneText>(SceneText{TextNode::Parse(text, name)}));
    }
    LoadingProcessService& Service() { return *LoadingProcessService::Instance(); }
    // The number of frames is an upper limit. The game has moved on afterwards, whatever the
    // answer.
    bool PlayableWithin(int frames) {
        return game.application.StepUntil([this] { return Service().IsPlayable(); }, frames);
    }
    template <class TRequest>
    void Ask() {
        witness.Communicator().Broadcast(TRequest{});
    }

    TestGame game;
    // Has to be declared after game, which its initializer uses. It also exists before the
    // constructor's body adds the provider, so it is there for the first notice.
    Witness& witness = game.Add<Witness>();
};

TEST_F(Loading, FiveNoticesLeadToAPlayableGame) {
    EXPECT_TRUE(PlayableWithin(100));
    EXPECT_THAT(witness.heard, ElementsAre("GameLoadingFirstTimeLoadingNotice",
                                           "GameLoadingPrerequisiteNotice", "GameLoadingGameplayNotice",
                                           "GameLoadingFinalizeNotice", "GameLoadingFinishedNotice"));
}

TEST_F(Loading, ATaskHoldsTheGameUntilItsPrerequisitesAreLoaded) {
    // Announced beforehand, since the message comes while the game is stepping.
    ExpectLog("It waits for Witness");
    witness.blockAt = "GameLoadingGameplayNotice";
    EXPECT_FALSE(PlayableWithin(100));
    // A step forward, but still short of HasLoadedPrerequisite: the gameplay notice has to remain
    // the last one heard.
    witness.Report(LoadingPrerequisite);
    game.Step(500);
    EXPECT_EQ(witness.heard.back(), "GameLoadingGameplayNotice");
    EXPECT_EQ(Service().StuckAt(), "");

    // StuckAt is still empty 500 frames after the report and filled 200 frames later, so the limit
    // is reached in between.
    game.Step(200);
    EXPECT_EQ(Service().StuckAt(), "Witness - LoadingPrerequisite") << "after ten seconds the log tells";

    // The task needn't be Finished: HasLoadedPrerequisite is enough to open the wait.
    witness.Report(HasLoadedPrerequisite);
    EXPECT_TRUE(PlayableWithin(100));
    EXPECT_EQ(Service().StuckAt(), "");
}

TEST_F(Loading, AMissingSceneIsNamed) {
    ExpectLog("InitGame");
    // Taken out again after the fixture has added it, and before the first frame.
    game.application.Get<Assets>().Remove<SceneText>("Scenes/InitGame");
    game.Step(700);
    EXPECT_THAT(Service().StuckAt(), HasSubstr("InitGame"));
}

TEST_F(Loading, MissingTextsKeepNobodyOut) {
    ExpectLog("English");
    // No texts are added for this folder, so SetLanguage throws. LocalizationBootstrap still
    // reports Finished, and loading goes on.
    game.Add<LocalLocalizationServiceProvider>().localizationFolderLocation =
        LocalizationFolderLocation::Minimal;
    game.Add<LocalizationBootstrap>();
    EXPECT_TRUE(PlayableWithin(100));
}

TEST_F(Loading, ACityChangeSavesAndLoadsFromThePrerequisites) {
    PlayableWithin(100);
    witness.heard.clear();
    Ask<GameLoadingNeedChangeContext>();
    // The game is playable already, so without these frames PlayableWithin could answer before the
    // request has taken hold.
    game.Step(5);
    EXPECT_TRUE(PlayableWithin(100));
    EXPECT_THAT(witness.heard, ElementsAre("GameLoadingSaveNotice", "GameLoadingChangeContextNotice",
                                           "GameLoadingPrerequisiteNotice", "GameLoadingGameplayNotice",
                                           "GameLoadingFinalizeNotice", "GameLoadingFinishedNotice"));
}

TEST_F(Loading, RequestsWaitForTheEndOfALoad) {
    // Far enough for a load to be under way, so that both requests arrive in the middle of it.
    game.Step(20);
    Ask<GameLoadingNeedLoadMinigame>();
    Ask<GameLoadingNeedUnloadMinigame>();
    // Waits for the end of the first load, so that the list cleared next holds only what the two
    // requests cause.
    game.StepUntil([this] { return std::ranges::count(witness.heard, "GameLoadingFinishedNotice") > 0; });
    witness.heard.clear();
    EXPECT_TRUE(PlayableWithin(100)) << "but not between two loads";
    // Both minigame requests are served in the order they came, yet only one
    // GameLoadingFinishedNotice closes them.
    EXPECT_THAT(witness.heard,
                ElementsAre("GameLoadingLoadMinigameNotice", "GameLoadingLoadMinigameFinishedNotice",
                            "GameLoadingUnloadMinigameNotice", "GameLoadingUnloadMinigameFinishedNotice",
                            "GameLoadingFinishedNotice"));
}

TEST_F(Loading, AFullResetDuringALoadRestartsOnceFromACleanSave) {
    game.Step(20);
    Ask<GameFullReset>();
    Ask<GameFullReset>();
    // The load under way ends playable before the reset begins, and its notices are cleared away
    // below.
    EXPECT_TRUE(PlayableWithin(100));
    witness.heard.clear();
    game.Step(5);
    Ask<GameLoadingNeedRestart>();  // covered by the one under way
    EXPECT_TRUE(PlayableWithin(300));
    // Time for a second restart to show itself. ElementsAre allows no extra notice, so two resets
    // and a restart request must add up to one run.
    game.Step(200);
    EXPECT_THAT(
        witness.heard,
        ElementsAre("ForceNukeSave", "GameLoadingSaveNotice", "GameLoadingUnloadVisualCityNotice",
                    "GameLoadingRestartNotice", "GameLoadingDestroyServicesNotice",
                    "GameLoadingFirstTimeLoadingNotice", "GameLoadingPrerequisiteNotice",
                    "GameLoadingGameplayNotice", "GameLoadingFinalizeNotice", "GameLoadingFinishedNotice"));
}

}  // namespace
}  // namespace Velmora
