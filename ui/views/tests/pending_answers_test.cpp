/*
 * Checks that PendingAnswers hands each reply to its own callback, reports completion after the
 * last one, and stays silent for questions that were cleared or whose owner is gone.
 */
#include "ui/views/pending_answers.h"

#include <gmock/gmock.h>

#include "core/testing/test_game.h"

namespace Velmora {
namespace {

struct NumberResponse : ResponseMessage {
    int number = 0;
};
struct NumberRequest : RequestMessageFor<NumberResponse> {};

TEST(PendingAnswers, CallsBackOnceAllAreAnsweredAndNeverForForgottenQuestions) {
    TestGame game;
    Spy<NumberRequest> service;
    Component& owner = game.Add<CommunicatorBehaviour>();
    PendingAnswers answers(owner);
    std::string heard;
    // Both sides are cleared first, so service[0] and service[1] are the "a" and "b" of the latest
    // round.
    const auto askTwice = [&] {
        answers.Clear();
        service.Clear();
        for (const char* name : {"a", "b"})
            answers.Ask(NumberRequest{},
                        [&, name](const auto& answer) { heard += name + std::to_string(answer.number); });
        answers.WhenAllAnswered([&] { heard += "!"; });
        game.Step(2);
    };
    const auto answer = [&](const NumberRequest& request, int number) {
        service.Reply(request, {.number = number});
        game.Step(3);
    };

    askTwice();
    const auto forgotten = service.Messages().front();
    askTwice();
    // This 9 answers the first round's "a", which Clear has dropped, so the text still starts with
    // "b2".
    answer(*forgotten, 9);
    answer(service[1], 2);
    EXPECT_EQ(heard, "b2");
    answer(service[0], 1);
    EXPECT_EQ(heard, "b2a1!");

    askTwice();
    // Without the owner, neither the 3 nor the 4 may be heard.
    owner.Object().Destroy();
    answer(service[0], 3);
    answer(service[1], 4);
    EXPECT_EQ(heard, "b2a1!");
}

}  // namespace
}  // namespace Velmora
