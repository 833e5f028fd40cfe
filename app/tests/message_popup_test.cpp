#include <gtest/gtest.h>

#include "app/game.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/messaging/message_service.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

// Two messages at once are read one after the other, and their senders hear of it.
TEST(MessagePopup, ShowsWhatServicesHaveToTell) {
    const TemporaryFolder folder;
    const Path steps = folder / "popup.yaml";
    WriteFile(steps, R"(
- wait for: { text: "'Harbour' couldn't be loaded" }
- tap: MessagePopup/Panel/Card/Close
- wait for: { text: "'Market' couldn't be loaded" }
- tap: MessagePopup/Panel/Card/Close
- wait until gone: MessagePopup/Panel
)");
    Game game(Options::Parse({"--headless", "--play", steps.string()}));
    std::string closed;
    const auto tell = [&](const std::string& what) {
        auto request = Message::Create<DisplayMessagePopupRequest>();
        request->titleKey = "ERROR_LOADINGFAILED_TITLE";
        request->descriptionKey = "ERROR_LOADINGFAILED_TEXT";
        request->descriptionLocArgs = {what};
        request->onCompleteCallback = [&closed, what] { closed += what + " "; };
        MessageService::DefaultCommunicator().Send(request);
    };
    int frame = 0;
    game.GetApplication().At(FrameStep::Update).Add([&] {
        if (++frame != 10) return;  // the first scene is there
        tell("Harbour");
        tell("Market");
    });
    EXPECT_EQ(game.Run(), 0);
    EXPECT_EQ(closed, "Harbour Market ");
}

}  // namespace
}  // namespace Velmora
