/*
 * Takes one game round after round through another city, a mini-game, a restart and a full reset,
 * and compares what has piled up after each round.
 */
#include "app/testing/booted_game.h"
#include "messages/scenes.h"

namespace Velmora {
namespace {

TEST_F(BootedGame, NothingPilesUpWhileThePlayerTravelsPlaysAndRestarts) {
    EXPECT_TRUE(Shows("City/AC_Brown"));
    EXPECT_EQ(game.GetApplication().GetWorld().ActiveScene().Name(), "Scenes/AC_Lighting");
    std::string before;
    // Two is the fewest that compares anything: the first round only gives the figures for the
    // others.
    const int rounds = std::getenv("VELMORA_LONG_TESTS") ? 100 : 2;
    for (int i = 0; i < rounds; ++i) {
        Travel("London");
        EXPECT_TRUE(Shows("London_Gameplay"));
        EXPECT_FALSE(Shows("City"));
        Travel("AC");

        Ask<LoadSceneRequest>([](auto& request) { request.scene = "Electric"; });
        Ask<GameLoadingNeedLoadMinigame>();
        Load();
        EXPECT_TRUE(Shows("Electric_Gameplay"));
        Ask<UnloadSceneRequest>([](auto& request) { request.scene = "Electric"; });
        Ask<GameLoadingNeedUnloadMinigame>();
        Load();
        EXPECT_FALSE(Shows("Electric_Gameplay"));

        Ask<GameLoadingNeedRestart>();
        Load();
        Ask<GameFullReset>();
        Load();
        EXPECT_TRUE(Shows("City/AC_Brown"));
        // Taken after a full round, so that whatever is made once on a first visit doesn't count
        // as growth.
        if (before.empty()) before = Census();
        ASSERT_EQ(Census(), before) << "after round " << i;
    }
}

}  // namespace
}  // namespace Velmora
