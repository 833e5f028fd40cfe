/*
 * Sends two popup requests while the game is still loading and confirms each popup before the next
 * request goes out. The callbacks of both requests add to one string, which at the end shows
 * whether they ran and in which order.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/loading/loading_messages.h"
#include "core/messaging/display_message_popup_request.h"

namespace Velmora {
namespace {

// While the game still loads, one message after the other is read, and their senders hear of it.
TEST(MessagePopup, ShowsWhatServicesHaveToTell) {
    PlayedGame game({.waitsUntilPlayable = false});
    Spy<GameLoadingFirstTimeLoadingNotice> loading;
    game.StepUntil([&] { return loading.Heard(); });
    std::string closed;
    for (const std::string what : {"Harbour", "Market"}) {
        game.Send(
            DisplayMessagePopupRequest{.titleKey = "ERROR_LOADINGFAILED_TITLE",
                                       .descriptionKey = "ERROR_LOADINGFAILED_TEXT",
                                       .descriptionLocArgs = {what},
                                       .onCompleteCallback = [&closed, what] { closed += what + " "; }});
        // The word of this round is part of the awaited text, so the popup of the round before
        // can't satisfy the step.
        game.Play("- wait for: { text: \"" + what + R"(” couldn't be loaded" }
- tap: DisplayMessagePopupView/Panel/Buttons/Yes
- wait until gone: DisplayMessagePopupView
)");
    }
    EXPECT_EQ(closed, "Harbour Market ");
}

}  // namespace
}  // namespace Velmora
