/*
 * Plays the doll's animations and compares the states it reports with an expected string.
 * Auctioneer writes down each entry with a plus and each exit with a minus, in the order they
 * come. The last part turns to time and checks that the idle breaker waits its second.
 */
#include "engine/base/enum.h"
#include "ui/characters/character_animation.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

class Auctioneer : public CharacterStateController {
public:
    std::string seen;
    void OnStateEnter(CharacterStates state) override { seen += "+" + EnumName(state); }
    void OnStateExit(CharacterStates state) override { seen += "-" + EnumName(state); }
};

using CharacterTest = WidgetTest;

TEST_F(CharacterTest, TheDollReportsEachOfItsStates) {
    SceneObject& doll = Author("template: Dolls/Doll");
    auto& director = doll.Add<Auctioneer>();
    director.characterAnimator = doll.Get<Animator>();
    director.idleAnimDuration = {1, 1};
    game.Step();
    doll.Get<CharacterStateReceiver>()->SetCharacterStateController(&director);

    for (const std::string act : {"Speak", "Bid", "Buyout", "Sold", "Presentation", "Enter"}) {
        director.characterAnimator->SetTrigger(act);
        game.StepUntil([&] { return director.seen.ends_with("+Idle"); });
        // The record is emptied here, since a "+Idle" left in it would end the next wait at once.
        EXPECT_EQ(std::exchange(director.seen, {}), "-Idle+" + act + "-" + act + "+Idle");
    }
    director.characterAnimator->SetInt("Speech", 2);
    director.characterAnimator->SetTrigger("Speak");
    game.StepUntil([&] { return director.characterAnimator->IsIn("Explain"); });
    game.StepUntil([&] { return director.seen.ends_with("+Idle"); });
    EXPECT_EQ(std::exchange(director.seen, {}), "-Idle+Speak-Speak+Idle");
    director.hasIdleBreakers = true;
    // With both bounds at 1 the end lies one second from here: 0.9 s is too early, and 1.2 s is
    // past it.
    director.ResetIdleTime();
    game.Wait(0.9);
    EXPECT_EQ(director.seen, "");
    game.Wait(0.3);
    EXPECT_EQ(director.seen, "-Idle+IdleBreaker");
    director.characterAnimator->SetTrigger("Exit");
    game.StepUntil([&] { return director.seen.ends_with("-Exit"); });
}

}  // namespace
}  // namespace Velmora
