#include <gtest/gtest.h>

#include <cstdlib>

#include "app/testing/played_game.h"
#include "core/save/save_messages.h"
#include "core/testing/spy.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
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
         EXPECT_EQ(Card(game, Bungalow).Level() == 2, Money(game, CurrencyType::SoftCurrency) < 1000);
     }},
    {"LotWithItsHouse", "- wait: 0.1", [](PlayedGame& game) { Buy(game, Home); },
     [](PlayedGame& game) {
         EXPECT_EQ(Card(game, "AC_House_s1_Cottage").CopiesCount(), Card(game, Home).Purchased() ? 1 : 0);
     }},
    {"LotLevelAndFeature", "- unlock: AC_Property_Brown_Terrain02",
     [](PlayedGame& game) { Buy(game, Neighbour); },
     [](PlayedGame& game) {
         const bool isBought = Card(game, Neighbour).Purchased();
         game.Play(Format("- {{ expect: city level, is: {0} }}\n- {{ expect: gems, is: {1} }}",
                          isBought ? 2 : 1, isBought ? 5 : 0));
         EXPECT_EQ(Money(game, CurrencyType::HardCurrency), isBought ? 5u : 0u);
     }},
};

// One frame of a player who presses whatever leads on.
void StepImpatiently(PlayedGame& game) {
    for (const Ref<Button>& button : game.GetWorld().FindAll<Button>()) {
        if (!button || !button->IsActiveAndEnabled() || !button->IsInteractable()) continue;
        const auto names = {"Skip", "Hurry", "Claim", "Collect", "Continue"};
        if (CeremonyQueueServiceProvider::Playing() && std::ranges::count(names, button->Name()))
            button->Click();
    }
    game.Step();
}

struct KillDuringCeremony : testing::TestWithParam<Story> {
    std::unique_ptr<PlayedGame> Begin() const {
        auto game = std::make_unique<PlayedGame>(
            PlayedGameSetup{.tableEdits = {{"untilWealth: 1000,", "untilWealth: 40,"}}});
        game->Play(std::string(GetParam().preparation) + "\n- wait: 2");
        GetParam().begin(*game);
        return game;
    }

    void KillAndCheck(PlayedGame& game) const {
        game.KillAndRestart();
        game.Play("- finish ceremonies:\n- { expect: in city, is: true }");
        GetParam().check(game);
    }
};

// What a kill leaves can only change around the frames in which something is saved, so those stand for all.
TEST_P(KillDuringCeremony, LeavesPriceAndGoodsOrNeither) {
    std::set<int> frames;
    int firstSave = 0;
    {
        const auto game = Begin();
        Spy<SavePendingNotice> saves;
        for (int frame = 1, quiet = 0; quiet < 60; ++frame) {
            ASSERT_LT(frame, 3600);
            StepImpatiently(*game);
            quiet = CeremonyQueueServiceProvider::IsIdle() ? quiet + 1 : 0;
            if (saves.Heard()) frames.insert({frame - 1, frame, frame + 1, frame + 2, frame + 3});
            if (saves.Heard() && !firstSave) firstSave = frame;
            if (frame % 60 == 0) frames.insert(frame);
            saves.Clear();
        }
        KillAndCheck(*game);
    }
    ASSERT_GT(firstSave, 0);
    if (!std::getenv("VELMORA_LONG_TESTS")) frames = {firstSave + 2};
    for (const int last : frames) {
        SCOPED_TRACE(Format("killed after frame {0}", last));
        const auto game = Begin();
        for (int frame = 0; frame < last; ++frame) StepImpatiently(*game);
        KillAndCheck(*game);
    }
}

INSTANTIATE_TEST_SUITE_P(, KillDuringCeremony, testing::ValuesIn(stories),
                         [](const auto& story) { return story.param.name; });

}  // namespace
}  // namespace Velmora
