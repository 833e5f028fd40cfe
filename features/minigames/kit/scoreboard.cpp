/*
 * Keeps two totals for a game of points: the true score, which rises at once and decides the win,
 * and the displayed one, which rises when a floating label has flown to the score text. Init has
 * to come before the other calls, because they read the game and the goal it stores. A free
 * function at the end helps to choose the next level without a repeat.
 */
#include "features/minigames/kit/scoreboard.h"

#include "engine/assets/template.h"
#include "engine/maths/random.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

void Scoreboard::Init(TimedGameController& newGame, int goal) {
    // Destroying labels still in flight ends their Float routines at the null check, so points of
    // the old level can't reach the new display.
    for (const Ref<SceneObject>& floating : std::exchange(floatingScores, {})) {
        if (floating) floating->Destroy();
    }
    game = &newGame;
    goalScore = goal;
    currentScore = currentDisplayedScore = 0;
    UpdateDisplay();
}

int Scoreboard::Points() const {
    // One action never gives more than the configured goal: 10 points with a goal of 5 give 5.
    // Zero or less falls back to the default.
    const int configured = std::min(game->Config().pointsPerAction, goalScore);
    return configured > 0 ? configured : DEFAULT_POINTS_VALUE;
}

std::string Scoreboard::PointsText() const {
    return game->Text("GENERIC_RENTCOLLECTNUMBER", {std::to_string(Points())});
}

void Scoreboard::Score(const Vector3& from) {
    const int points = Points();
    SceneObject& floating = Instantiate(*floatingScore, floatingScore->Parent());
    floating.SetActive(true);
    floating.GetTransform().SetPosition(from);
    floating.Get<Label>()->SetText(PointsText());
    floatingScores.push_back(&floating);
    StartRoutine(*this, Float(&floating, points));
    currentScore += points;
    if (currentScore >= goalScore) game->Win();
}

// It pops up, then flies on a curve: sideways it slows down, upwards it doesn't.
Routine Scoreboard::Float(Ref<SceneObject> floating, int points) {
    const Vector3 from = floating->GetTransform().Position(),
                  way = scoreboardText->GetTransform().Position() - from;
    for (double time = 0; floating && time < popDuration + flightDuration; co_await NextFrame()) {
        time += Application::Current().GetClock().DeltaTime();
        const auto flown = static_cast<float>(std::clamp((time - popDuration) / flightDuration, 0.0, 1.0));
        // The label starts at 0.4 of its size and is full after 0.09 of the default 0.3 seconds.
        floating->GetTransform().SetLocalScale(Vector3(std::min(1.0, 0.4 + 2 * time / popDuration)));
        // Halfway through the flight, flown is 0.5: the label has covered 0.75 of the way sideways
        // and 0.5 upwards.
        floating->GetTransform().SetPosition(from + way * Vector3(flown * (2 - flown), flown, 0));
    }
    if (!floating) co_return;  // a new level has begun
    std::erase(floatingScores, floating);
    floating->Destroy();
    currentDisplayedScore += points;
    UpdateDisplay();
}

void Scoreboard::UpdateDisplay() {
    scoreboardText->SetText(
        game->Text("GENERIC_FRACTION", {std::to_string(currentDisplayedScore), std::to_string(goalScore)}));
    bar->SetFillAmount(std::min(1.0f, static_cast<float>(currentDisplayedScore) / goalScore));
}

void Scoreboard::Describe(Description& scoreboard) {
    using Self = Scoreboard;
    scoreboard.Add<&Self::scoreboardText, &Self::bar, &Self::floatingScore>();
}

int DrawLevelOrNext(const std::vector<int>& candidates, int lastIndex, int levelCount) {
    // The candidates must not be empty. If the last of five levels, index 4, is drawn again, the
    // result wraps to 0.
    const int index = candidates[SharedRandom().Range(0, static_cast<int>(candidates.size()))];
    return index == lastIndex ? (index + 1) % levelCount : index;
}

}  // namespace Velmora
