/*
 * Checks the order in which ceremonies play, when touches are blocked, and what makes single
 * ceremonies open or end. Most tests use a queue in a small test game: they enqueue ceremonies,
 * step a few frames for messages to be handled, and read the result from a log or from spies. The
 * step controller is tested alone, and the upgrade data with cards from a whole game.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "core/testing/test_game.h"
#include "engine/ui/canvas.h"
#include "messages/city_levels.h"
#include "messages/entities.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/ceremony_step_controller.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/ceremonies/player_service_communicator.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/blocking/input_blocker.h"

namespace Velmora {
namespace {

// Writes its letter when it starts and a dot when it is cleaned. A log of "a.b." therefore proves
// that a was cleaned up before b began, where "ab.." would show an overlap.
class NamedCeremony : public BaseCeremony {
public:
    NamedCeremony(CeremonyType::Enum type, char name, std::string& log)
        : BaseCeremony(type), name(name), log(log) {}

private:
    void OnStartCeremony() override { log += name; }
    void OnCleanCeremony() override { log += '.'; }
    const char name;
    std::string& log;
};

struct CeremonyQueue : testing::Test {
    CeremonyQueue() { queue.SetInputBlockerProxy(&blocker); }
    // Not part of the constructor, so that a test can enqueue ceremonies before the queue knows
    // its priorities. The lower number plays first, and two types share priority 1.
    void LoadTable() {
        queue.InitializeQueues(
            {{CeremonyType::Gift, 5}, {CeremonyType::Cutscene, 1}, {CeremonyType::Orvane, 1}});
    }
    void Enqueue(CeremonyType::Enum type, char name) {
        game.Send(EnqueueCeremony{.ceremony = std::make_shared<NamedCeremony>(type, name, log)});
        // Gives the queue time to take the ceremony in before the test goes on.
        game.Step(2);
    }
    bool IsBlocking() const { return blocker.GetScreenBlocker().IsBlocking(); }

    TestGame game;
    CeremonyQueueServiceProvider& queue = game.Add<CeremonyQueueServiceProvider>();
    InputBlocker& blocker = InputBlocker::CreateIn(game.Add<Canvas>().Object());
    std::string log;
};

TEST_F(CeremonyQueue, PlaysByPriorityAndBlocksTouchesInBetween) {
    Spy<AllCeremoniesComplete> allComplete;
    LoadTable();
    // Paused, the queue collects all three before it starts any. The gift comes first but has
    // priority 5, so it plays last; the other two share priority 1 and keep the order in which
    // they came, which gives a, b, c.
    game.Send(PauseCeremonyProcess{});
    Enqueue(CeremonyType::Gift, 'c');
    Enqueue(CeremonyType::Cutscene, 'a');
    Enqueue(CeremonyType::Orvane, 'b');
    EXPECT_FALSE(IsBlocking());
    EXPECT_EQ(queue.PrintQueueStatus(),
              "Active ceremony: no active ceremony, canProcessEventQueue: False\n  Queue elements\n"
              "Priority 1 - ICeremony:\nNamedCeremony, NamedCeremony, \n"
              "Priority 5 - ICeremony:\nNamedCeremony, ");
    game.Send(ResumeCeremonyProcess{});

    CeremonyCommunicationComponent link;
    for (int played = 0; played < 3; ++played) {
        // Nobody has taken the ceremony for 30 frames, and touches must stay blocked for as long
        // as that lasts.
        game.Step(30);
        EXPECT_TRUE(IsBlocking());
        EXPECT_FALSE(allComplete.Heard());
        link.Initialize(game.application.GetWorld().Create("View"), [](ICeremony&) {});
        // The link receives the active ceremony some frames after Initialize, and from then on the
        // block is lifted.
        game.StepUntil([&] { return link.Ceremony() != nullptr; });
        EXPECT_FALSE(IsBlocking()) << "its own view can be touched";
        // Completing through the link lets the next ceremony start, so the link can be initialized
        // again in the next round.
        link.CompleteAndUnregisterCeremony();
    }
    game.Step(30);
    EXPECT_EQ(log, "a.b.c.");
    EXPECT_EQ(allComplete.Count(), 1u);
    EXPECT_FALSE(IsBlocking() || queue.IsOccupied());

    // This block comes from the test and not from the queue, which must not lift it when it has
    // nothing to play.
    blocker.Block();
    game.Step(30);
    EXPECT_TRUE(IsBlocking()) << "an idle queue leaves the block of a screen alone";
}

// The ceremony without a row in the table is kept as well, and plays after the one with priority
// 1. The one that arrives after the minigame notice never reaches the log.
TEST_F(CeremonyQueue, KeepsWhatComesBeforeItsTableAndDropsWhatComesDuringAMinigame) {
    Enqueue(CeremonyType::Interstitial, 'b');  // has no row
    Enqueue(CeremonyType::Cutscene, 'a');
    game.Broadcast(GameLoadingLoadMinigameNotice{});
    Enqueue(CeremonyType::Cutscene, 'x');
    // Nothing may start while there is no table, although two ceremonies are already waiting.
    EXPECT_EQ(log, "");
    while (LoadTable(), game.Step(3), queue.ActiveCeremony()) queue.ActiveCeremony()->CompleteCeremony();
    EXPECT_EQ(log, "a.b.");
}

// The active ceremony is a NamedCeremony, so a link that asks for an OrvaneCeremony must not be
// called. As it holds no ceremony, completing through it must leave the active one running.
TEST_F(CeremonyQueue, ALinkTakesNoCeremonyOfAnotherClass) {
    LoadTable();
    Enqueue(CeremonyType::Gift, 'a');
    CeremonyCommunicationComponent link;
    link.Initialize<OrvaneCeremony>(game.application.GetWorld().Create("View"),
                                    [](OrvaneCeremony&) { FAIL(); });
    game.Step(5);
    link.CompleteAndUnregisterCeremony();
    EXPECT_EQ(queue.ActiveCeremony()->GetCeremonyStatus(), CeremonyStatus::Running);
}

TEST_F(CeremonyQueue, ALevelUpWaitsForTheTopBarUnlessItIsForced) {
    Spy<OpenCityLevelUpView> opened;
    Spy<PlayerLevelUp> levels;
    LoadTable();
    for (const bool isForced : {false, true}) {
        opened.Clear();
        game.Broadcast(ShowCityLevelUpCeremony{.cityLevelUpCeremony = std::make_shared<CityLevelUpCeremony>(
                                                   4, UniqueId("AC"), nullptr, isForced)});
        game.Step(5);
        EXPECT_EQ(opened.Heard(), isForced);
        // The top bar's message is sent twice, yet the view may open only once. In the forced
        // round it has already opened, and the messages must not open it again.
        for (int i = 0; i < 2; ++i) game.Broadcast(Synchronous(CityLevelAndWealthWidgetUpdatedMessage{}));
        game.Step(3);
        ASSERT_EQ(opened.Count(), 1u);
        EXPECT_EQ(opened.Last().cityLevel, 4);
        queue.ActiveCeremony()->CompleteCeremony();
        game.Step(3);
    }
    // One level-up is announced for each round, whether it was forced or not.
    EXPECT_EQ(levels.Count(), 2u);
}

// The refused name alone opens nothing; the end of a cutscene must follow. The second cutscene
// shows that the request is used up, since the profile isn't opened again.
TEST_F(CeremonyQueue, ARefusedNameOpensTheProfileOnceAfterACutscene) {
    game.Add<PlayerServiceCommunicator>();
    Spy<OpenPlayerProfileView> opened;
    LoadTable();
    game.Send(PlayerProfileEditMessage{});
    game.Step(8);
    EXPECT_FALSE(opened.Heard());
    for (int cutscene = 0; cutscene < 2; ++cutscene) {
        game.Broadcast(CutsceneViewExit{});
        game.Step(8);
        game.Broadcast(ClosePlayerProfileView{});
        game.Step(8);
    }
    EXPECT_EQ(opened.Count(), 1u);
    EXPECT_FALSE(queue.IsOccupied());
}

// No screen is there to take the ceremony, so it has to leave the queue without help within five
// frames.
TEST_F(CeremonyQueue, ACompletedMissionWhoseScreenHasGoneHoldsNobodyUp) {
    LoadTable();
    game.Send(EnqueueCeremony{.ceremony = std::make_shared<MissionCompleteCeremony>()});
    game.Step(5);
    EXPECT_FALSE(queue.IsOccupied());
}

// Skipping to C cleans A, which was running, skips B without cleaning it, and runs C. Skipping the
// rest then skips C and D and cleans only D, after which no step is left to execute.
TEST(CeremonyStepController, RunsAndSkipsItsStepsInOrder) {
    struct Step final : ICeremonyStep {
        Step(std::string name, std::string& log) : name(std::move(name)), log(log) {}
        void Run() override { log += " run" + name; }
        void Clean() override { log += " clean" + name; }
        void Skip() override { log += " skip" + name; }
        void ResetStep() override {}
        std::string name;
        std::string& log;
    };
    std::string log;
    Step steps[] = {{"A", log}, {"B", log}, {"C", log}, {"D", log}};
    CeremonyStepController controller;
    for (Step& step : steps) controller.AddCeremonyStep(step);
    EXPECT_TRUE(controller.TryExecuteNextStep());
    controller.SkipToStep(steps[2]);
    controller.SkipAllSteps();
    EXPECT_FALSE(controller.TryExecuteNextStep());
    EXPECT_EQ(log, " runA cleanA skipB runC skipC skipD cleanD");
}

TEST(UpgradeCeremony, KeepsTheCardAsItWasAlsoBeforeItsLastLevel) {
    PlayedGame game;
    const auto cardOf = [&](const char* id) {
        return game.Ask(RequestEntities({UniqueId(id)})).content.at(0);
    };
    const GameEntityPtr house = cardOf("AC_House_s1_Cottage");
    CardModule& card = house->Require<CardModule>();
    // Taken at level 1, before the card's level is changed, so the checks below show that the data
    // doesn't follow the card.
    const CardUpgradeCeremonyData first(house);
    card.SetLevel(card.MaxLevel() - 1);
    EXPECT_EQ(first.levelPreUpgrade, 1);
    EXPECT_GT(first.TryGetIncomeUpgradeAmount().value(), 0);
    EXPECT_GT(first.copiesNeedPostUpgrade, 0u);
    EXPECT_FALSE(first.TryGetPostUpgradeMaxRent());
    // One level below the highest, the coming upgrade is the last, so no copies are needed after
    // it.
    EXPECT_EQ(CardUpgradeCeremonyData(house).copiesNeedPostUpgrade, 0u);

    // A lot is the opposite case: it has a rent after the upgrade but no stats that increase,
    // while the house above has no such rent.
    const CardUpgradeCeremonyData plot(cardOf("AC_Property_Brown_Terrain01"));
    EXPECT_FALSE(plot.HasStatsToIncrease());
    EXPECT_EQ(plot.wealthValue, 0u);
    EXPECT_GE(plot.TryGetPostUpgradeMaxRent().value(), plot.rentCapacity);
}

}  // namespace
}  // namespace Velmora
