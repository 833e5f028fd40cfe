/*
 * Plays the contract through as a player would and checks what is finally confirmed, then checks
 * that the token catalogue has its pictures. The first test works on one running game: refused
 * names come first, then a late filter answer, then a signature that is declined once and accepted
 * once. Each stage leaves the form open for the next.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/ui/input_field.h"
#include "messages/ceremonies.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

namespace {

// Opened by the ceremony that asks for another name.
TEST(Contract, TakesOnlyACleanNameWithAToken) {
    PlayedGame game;
    Spy<PlayerSettingsConfirmed> confirmed;
    game.Send(PlayerProfileEditMessage{});
    game.Broadcast(CutsceneViewExit{});
    game.Play(R"(
- tap: Form/Sign
- wait for: { text: choose a name and a token }
- back:
- tap: Content/Lantern
)");
    InputField& field = *game.GetWorld().FindFirst<InputField>();
    // Each name is meant for one rule. "Al" has 2 characters where 3 are needed. "4dm1n" is long
    // enough, and digits are allowed, as the sevens below show, so its refusal is about the word
    // itself.
    const std::pair<const char*, const char*> refusals[] = {
        {"Al", "at least 3 characters"}, {"Ann B.", "letters from A to Z"}, {"4dm1n", "can't be used"}};
    for (const auto& [name, refusal] : refusals) {
        game.Wait(6);  // the last toast goes
        field.SetText(name);
        game.Play(Format("- tap: Form/Sign\n- wait for: {{ text: \"{0}\" }}", refusal));
    }

    // The filter's answer for a clean name doesn't count for what has been typed since.
    field.SetText("Alice");
    // Set without a wait in between, so the answer for "Alice" can arrive when the field already
    // holds another text.
    field.SetText("Alice!");
    game.Wait(1);
    EXPECT_FALSE(field.Object().Find("../Good")->IsActive());

    // 30 characters go in and 14 come out in the confirmed name below.
    field.SetText(std::string(30, '7'));
    game.Play(R"(
- { wait for: Form/Good, within: 0.1 }
- tap: Form/Sign
- tap: Buttons/No
- wait: 1
- tap: Form/Sign
- tap: Buttons/Yes
- tap: PlayerProfileView/Signed
- { expect: in city, is: true }
- { expect: ceremony, is: none }
)");
    // Two taps on Sign but one message: the declined popup must not confirm anything.
    ASSERT_EQ(confirmed.Count(), 1u);
    EXPECT_EQ(confirmed.Last().name, std::string(14, '7'));
    EXPECT_EQ(confirmed.Last().token, "PlayerToken_Silver_Lantern");
}

TEST(TokenCollection, HasAPictureOfEachToken) {
    PlayedGame game;
    const Assets& assets = game.GetApplication().Get<Assets>();
    for (const auto& [category, pieces] : *game.Ask(PlayerTokenDataRequest{}).playerTokenData) {
        for (const auto& [piece, variants] : pieces) {
            // Goes through every variant, not just the one that OfferedVariant would pick.
            for (const GameEntityPtr& token : variants)
                EXPECT_TRUE(assets.Has<Template>("TokenVisual/" + token->ContentId().RawValue()));
        }
    }
}

}  // namespace

}  // namespace Velmora
