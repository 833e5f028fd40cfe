/*
 * Kills the game at chosen moments around a purchase, pack or upgrade and checks after the restart
 * that price and goods fit together. A story prepares the game, begins one exchange, and later
 * judges the loaded state. In between, the game is stepped by an impatient player, saved, stepped
 * a little further and killed. The sampled frames move the save through the whole show.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/testing/played_game.h"
#include "core/save/save_messages.h"
#include "data/save/save_service.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "messages/cards.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/testing/progression.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

using ProgressionTest::Money;

GameEntityPtr Entity(PlayedGame& game, const char* id) {
    return game.Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards().at(UniqueId(id));
}

const CardModule& Card(PlayedGame& game, const char* id) {
    return Entity(game, id)->Require<CardModule>();
}

void Buy(PlayedGame& game, const char* lot) {
    game.Send(PurchasePropertyRequest{.cardEntity = Entity(game, lot),
                                      .playerProxy = game.Ask(PlayerProxyRequest{}).playerProxy});
}

constexpr auto Bungalow = "AC_House_s1_Bungalow", Home = "AC_Property_Brown_Terrain01",
               Neighbour = "AC_Property_Brown_Terrain02";

// The functions are plain pointers and can't carry anything over the kill. A check must therefore
// accept both outcomes and judge from the loaded game alone whether they agree.
struct Story {
    const char* name;
    const char* preparation;
    void (*begin)(PlayedGame&);
    void (*check)(PlayedGame&);  // after the next start
};

const Story stories[] = {
    {"Pack", "- wait: 0.1",
     [](PlayedGame& game) {
         game.Send(
             RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"), {{UniqueId("Pack_FTUE"), 1}}));
     },
     [](PlayedGame& game) {
         // A save from before the pack leaves no copies and a later one leaves one of each. A
         // bungalow without a bakery would mean that half a pack was saved.
         EXPECT_LE(Card(game, Bungalow).CopiesCount(), 1);
         EXPECT_EQ(Card(game, Bungalow).CopiesCount(), Card(game, "AC_Business_s1_Bakery").CopiesCount());
     }},
    {"Upgrade", "- give: { coins: 1000, AC_House_s1_Bungalow: 5 }",
     [](PlayedGame& game) {
         const GameEntityPtr card = Entity(game, Bungalow);
         game.Send(EnqueueCeremony{.ceremony = std::make_shared<CardUpgradeCeremony>(card)});
         game.Broadcast(UpgradeRequest{.cardEntity = card});
         ViewManager::Instance().AddView(View::CardUpgradeCeremonyView);
     },
     [](PlayedGame& game) {
         EXPECT_LE(Card(game, Bungalow).Level(), 2);
         // Level 2 and fewer than 1000 coins must come together: neither a free upgrade nor a
         // payment without one is allowed.
         EXPECT_EQ(Card(game, Bungalow).Level() == 2, Money(game, CurrencyType::SoftCurrency) < 1000);
     }},
    {"LotWithItsHouse", "- wait: 0.1", [](PlayedGame& game) { Buy(game, Home); },
     [](PlayedGame& game) {
         // The cottage belongs to the lot's purchase, so it must be there exactly when the lot is.
         EXPECT_EQ(Card(game, "AC_House_s1_Cottage").CopiesCount(), Card(game, Home).Purchased() ? 1 : 0);
     }},
    {"LotLevelAndFeature", "- unlock: AC_Property_Brown_Terrain02",
     [](PlayedGame& game) { Buy(game, Neighbour); },
     [](PlayedGame& game) {
         // The purchase decides everything else: with the lot come city level 2 and 5 gems, and
         // without it the city stays at level 1 with none.
         const bool isBought = Card(game, Neighbour).Purchased();
         game.Play(Format("- {{ expect: city level, is: {0} }}\n- {{ expect: gems, is: {1} }}",
                          isBought ? 2 : 1, isBought ? 5 : 0));
         EXPECT_EQ(Money(game, CurrencyType::HardCurrency), isBought ? 5u : 0u);
     }},
};

// One frame of a player who presses whatever leads on.
void StepImpatiently(PlayedGame& game) {
    for (const Ref<Button>& button : game.GetWorld().FindAll<Button>()) {
        // The list was made before the first click, and a click can remove or disable the buttons
        // after it, so each is tested when its turn comes.
        if (!button || !button->IsActiveAndEnabled() || !button->IsInteractable()) continue;
        const auto names = {"Skip", "Hurry", "Claim", "Collect", "Continue"};
        // The queue is asked for each button, since an earlier click may have ended the ceremony.
        // Buttons outside ceremonies aren't pressed.
        if (CeremonyQueueServiceProvider::Playing() && std::ranges::count(names, button->Name()))
            button->Click();
    }
    game.Step();
}

struct KillDuringCeremony : testing::TestWithParam<Story> {
    // The regular save may fall on any frame, so one is made shortly before the kill. Returns whether a ceremony
    // was still to be seen then.
    bool KillAfter(int frames) const {
        SCOPED_TRACE(Format("saved after frame {0}", frames));
        // Lowers the wealth needed for the first city level from 1000 to 40, so that buying a
        // single lot is enough to reach level 2.
        PlayedGame game({.tableEdits = {{"AC_CityLevel_Step01:\n  untilWealth: 1000",
                                         "AC_CityLevel_Step01:\n  untilWealth: 40"}}});
        game.Play(GetParam().preparation);
        game.Wait(0.3);
        GetParam().begin(game);
        for (int frame = 0; frame < frames; ++frame) StepImpatiently(game);
        game.Broadcast(MandatorySaveMessage{});
        // These frames come after the save, so the kill happens in a game that may be further on
        // than what was stored.
        for (int frame = 0; frame < 4; ++frame) StepImpatiently(game);
        // Must be read before the kill, because the restarted game has a queue state of its own.
        const bool wasShowing = !CeremonyQueueServiceProvider::IsIdle();

        game.KillAndRestart();
        // Ceremonies that come up after the restart are played out first, since they may still
        // hand over something that the check counts.
        game.Play("- finish ceremonies:\n- { expect: in city, is: true }");
        GetParam().check(game);
        return wasShowing;
    }
};

// Price and goods change hands within the first frames; the show that follows is sampled.
TEST_P(KillDuringCeremony, LeavesPriceAndGoodsOrNeither) {
    // A normal run takes one sample, at frame 3; the full series needs the environment variable.
    if (!std::getenv("VELMORA_LONG_TESTS")) return void(KillAfter(3));
    for (int frames = 0; frames < 12; ++frames) KillAfter(frames);
    // Samples frames 30, 120, 210 and so on until a save finds no ceremony left. The assertion
    // stops a show that never ends.
    for (int frames = 30; KillAfter(frames); frames += 90) ASSERT_LT(frames, 3600);
}

// The story's name becomes part of the test's name, so names must be unique and hold nothing but
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(, KillDuringCeremony, testing::ValuesIn(stories),
                         [](const auto& story) { return story.param.name; });

// Missions count an action when it happens. Nothing tells them of it again after a kill.
TEST(KillAfterPurchase, TheFirstSaveWithAnUpgradeHasWhatMissionsCountOfIt) {
    // Replaces the purchase goal with a house upgrade, so that the request below is what fulfils
    // the mission.
    PlayedGame game(
        {.tableEdits = {{"goals: Purchase AC_Property_Brown_Terrain01\n", "goals: Upgrade House 1\n"}}});
    game.Play("- give: { coins: 1000, AC_House_s1_Bungalow: 5 }\n- wait: 2");
    // Remembers the save made so far. The wait below ends with the first newer one, and the kill
    // follows at once, so level and mission must both be in that same save.
    const std::int64_t before = SaveService::Instance()->StoredTimestamp();
    game.Broadcast(UpgradeRequest{.cardEntity = Entity(game, Bungalow)});
    game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != before; });
    game.KillAndRestart();
    ASSERT_EQ(Card(game, Bungalow).Level(), 2);
    EXPECT_EQ(ProgressionTest::StoryMissions(game, MissionStatus::PendingReward), "M01 ");
}

}  // namespace
}  // namespace Velmora
