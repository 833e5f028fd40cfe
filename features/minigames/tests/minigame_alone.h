#pragma once

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/kit/debug/practice_host.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

// Mini-games without the city, which start much faster.
//
//   MinigameAlone alone;
//   auto& game = alone.Open<SchoolGameController>({.game = "SchoolGame", .level = 3});
//   alone.Play("- win minigame:");
class MinigameAlone : public PlayedGame {
public:
    MinigameAlone();

    PracticeHost& Host();

    template <class TGame = TimedGameController>
    TGame& Open(PracticeSetup setup) {
        Host().Open(std::move(setup));
        StepUntil([&] { return Host().IsOpen(); });
        Step(2);
        return *GetWorld().FindFirst<TGame>();
    }
};

}  // namespace Velmora
