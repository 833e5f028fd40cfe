/*
 * Takes one game through the outcomes of the device's login: unsupported, linked, declined, linked
 * during the login, and revoked. The steps build on each other, as the session of one login is the
 * starting point of the next.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/testing/spy.h"
#include "engine/device/apple_sign_in.h"
#include "engine/files/preferences.h"
#include "messages/backend.h"
#include "messages/sign_in.h"
#include "services/signin/apple_login_handler.h"

namespace Velmora {
namespace {

TEST(AppleAccount, IsLinkedOnceItIsKnownAndADeclinedLoginEnds) {
    PlayedGame game;
    const std::string player = game.Ask(BackendPlayerInfoRequest{}).playerId;
    // A new handler for each call starts with its retries unused. The result is the player's id,
    // the number of the error or "cancelled".
    const auto login = [&] {
        std::string result;
        std::make_shared<AppleLoginHandler>()->Login(
            {}, {.success = [&](const LoginResult& login) { result = login.playerId; },
                 .failure = [&](const BackendError& error) { result = ToString(error.error); },
                 .cancel = [&] { result = "cancelled"; }});
        game.StepUntil([&] { return !result.empty(); }, 30);
        return result;
    };
    EXPECT_EQ(login(), "1038");

    Spy<SignInWithThirdPartyServiceSuccessful> links;
    auto& device = AppleSignIn::Use<LocalAppleSignIn>();
    device.isSupported = true;
    device.known = {"user", "token"};
    game.StepUntil([&] { return links.Heard(); });
    EXPECT_EQ(game.GetApplication().Get<Preferences>().GetText("AppleUserId"), "user");

    device.known.reset();
    EXPECT_EQ(login(), "1") << "the player declines";
    device.entered = {"user", "a token that the backend hasn't seen"};
    // The backend doesn't know this token, so the handler links it and logs in again, which gives
    // the same player.
    EXPECT_EQ(login(), player);
    device.state = AppleCredentialState::Revoked;
    EXPECT_EQ(login(), "cancelled");
}

}  // namespace
}  // namespace Velmora
