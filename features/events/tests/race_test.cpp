/*
 * Plays whole games through the rent race, some against an EventServer over HTTP and others
 * against the local service within the game. CollectRent broadcasts rent that the race turns into
 * score, Poll fetches the list of events anew, and WaitForBoard steps until the current race has
 * its opponents. Time is the game's own and is moved by waiting, going away or restarting, with
 * SecondsTo giving the distance to a phase. Errors that a test provokes are announced with
 * ExpectLog before the game starts. The last two tests check phases and timetable without a game.
 */
#include <gmock/gmock.h>

#include "core/time/time_service.h"
#include "engine/device/device_notifications.h"
#include "engine/scene/json.h"
#include "features/events/bots/bot_app_save.h"
#include "features/events/event_service.h"
#include "features/events/kill_switches.h"
#include "features/events/race/vuruvodir.h"
#include "features/events/race/vuruvodir_service_provider.h"
#include "features/events/tests/event_server.h"
#include "messages/city.h"
#include "messages/local_notifications.h"
#include "simulation/metrics/world_metrics_service.h"

namespace Velmora {

namespace {

using Fault = EventServer::Fault;
using testing::HasSubstr;

// The real races alone, from the start.
PlayedGameSetup WithRaces() {
    // Each pair is a text in the tables and what replaces it. Without the opening conditions,
    // neither the mission nor the profile has to be completed first.
    return {.tableEdits = {{"event Event_Vuruvodir: {opens: Complete AC_Mission_S01_C01_E03_M03}",
                            "event Event_Vuruvodir:"},
                           {"Feature_Vuruvodir: {opens: Complete PlayerProfile}", "Feature_Vuruvodir:"}}};
}

VuruvodirServiceProvider* Races() {
    return EventGameplayService::Instance()->GetFirstValidProvider<VuruvodirServiceProvider>();
}

// Null as long as the provider, a current event or its race is lacking, which lets StepUntil take
// this function itself as its condition. The tests call it again after a restart rather than keep
// the pointer.
Vuruvodir* CurrentRace() {
    LiveEvent event;
    return Races() && Races()->TryGetCurrentEvent(event) ? Races()->RaceOf(event.id) : nullptr;
}

Vuruvodir& WaitForBoard(PlayedGame& game) {
    game.StepUntil([] { return CurrentRace() && CurrentRace()->IsBoardComplete(); });
    return *CurrentRace();
}

void CollectRent(PlayedGame& game, std::uint64_t amount, double thenWait) {
    game.Broadcast(PropertyMoneyCollected{.rentCollected = amount});
    game.Wait(thenWait);
}

// As the turn of a minute would.
void Poll(PlayedGame& game) {
    EventService::Instance()->GetFirstValidProvider()->RetrieveEventsList({});
    game.Wait(0.5);
}

double SecondsTo(const LiveEvent& event, EventPhases phase) {
    return event.GetRemainingTimeToPhase(phase, TimeService::UtcNowTime()).TotalSeconds();
}

// Needs at least one recorded SetScore call, because back() on an empty list is undefined. Tests
// wait out the sending delay before they ask.
std::int64_t LastScoreSent(const EventServer& server) {
    SetScoreDataRequest request;
    ReadJson(server.Calls("SetScore").back().body, request);
    return request.newScore;
}

TEST(RentRace, IsJoinedRunAndFinishedOverHttp) {
    EventServer server;
    PlayedGame game(server.Setup());
    // One level for each city, in the order of the providers. There are three, so a fourth
    // provider would read past the array. They are set before the unlock, to be in place when the
    // lobby is entered.
    for (int city = 0; auto& provider : WorldMetricsService::Instance()->GetAllValidProviders())
        provider.metrics.level = std::array{4, 6, 5}[city++];
    game.Play("- unlock: Event_Vuruvodir");
    Poll(game);
    const LiveEvent event = WaitForBoard(game).GetEvent();
    ASSERT_EQ(server.Calls("EnterLobby").size(), 1u);
    EXPECT_EQ(server.Calls("InitScore").size(), 1u);
    EXPECT_EQ(server.Calls("EnterLobby")[0].contentType, "application/json");
    EXPECT_THAT(
        server.Calls("EnterLobby")[0].body,
        testing::MatchesRegex(
            R"(\{"eventId": ?"race-[0-9-]+", ?"bracket": ?"2", ?"playerId".*"playerName".*"token".*)"));

    // Five payments a second apart must lead to a single call with 500, about 3 seconds after the
    // last one. Each payment therefore starts the delay again.
    for (int rent = 0; rent < 4; ++rent) CollectRent(game, 100, 1);
    const DateTime lastRent = TimeService::UtcNowTime();
    CollectRent(game, 100, 5);
    ASSERT_EQ(server.Calls("SetScore").size(), 1u);
    EXPECT_NEAR((server.Calls("SetScore")[0].time - lastRent).TotalSeconds(), 3, 0.1);
    EXPECT_EQ(LastScoreSent(server), 500);

    game.Restart(SecondsTo(event, EventPhases::Reward) - 40);
    WaitForBoard(game);
    game.Away(SecondsTo(event, EventPhases::Reward) - 2);
    game.StepUntil([&] { return SecondsTo(event, EventPhases::Reward) < 1; });
    // Less than a second of play is left, so the 70 still counts. The wait of 1.5 seconds passes
    // the end, and the 1000 is ignored: 500 + 70 = 570.
    CollectRent(game, 70, 1.5);
    CollectRent(game, 1000, 4);  // too late
    EXPECT_EQ(LastScoreSent(server), 570);
    EXPECT_EQ(CurrentRace()->Score(), 570);
}

TEST(RentRace, SurvivesEveryFaultOfTheService) {
    ExpectLog("Could not retrieve current list of events. Error:");
    ExpectLog("Could not set the score. Error: ");
    // The bad answers and the error text both contain "Gone fishing", so three texts cover four of
    // the faults.
    for (const char* text : {"status 500", "transfer closed", "Gone fishing"}) ExpectLog(text);
    EventServer server;
    PlayedGame game(server.Setup(WithRaces()));
    WaitForBoard(game);

    std::int64_t total = 0;
    for (const Fault fault :
         {Fault::Status500, Fault::CutOff, Fault::Nonsense, Fault::ErrorText, Fault::Silent}) {
        SCOPED_TRACE(EnumName(fault));
        // Time-outs pass in real time, and those of the races are long.
        const bool isBrief = fault == Fault::Silent && !std::getenv("VELMORA_LONG_TESTS");
        if (fault == Fault::Silent && !isBrief) ExpectLog("timed out");
        // Unless the long tests are asked for, only the list of events is really silent, and these
        // two calls fail with a status instead.
        for (const char* call : {"GetScores", "SetScore"})
            server.SetFault(call, isBrief ? Fault::Status500 : fault);
        // Longer than the 3 seconds for which a score is held back, so the call is really made and
        // meets the fault.
        CollectRent(game, 10, 3.5);

        server.SetFault("GetEvents", fault);
        // Now the list fails as well, so the race and its score have to come back without any help
        // from the service.
        game.Restart();
        game.StepUntil(CurrentRace);
        CollectRent(game, 1, 0.5);
        // Each round adds 10 before the restart and 1 after it, which makes 55 after all five
        // faults.
        EXPECT_EQ(CurrentRace()->Score(), total += 11);
        EXPECT_FALSE(CurrentRace()->IsBoardComplete());

        for (const char* call : {"GetEvents", "GetScores", "SetScore"}) server.SetFault(call, Fault::None);
        Poll(game);
        WaitForBoard(game);
        game.Wait(3);
        // The whole total is sent once the service is back, not just the latest payment, so a
        // failed call loses nothing.
        EXPECT_EQ(LastScoreSent(server), total);
    }
}

TEST(RentRace, KeepsRentUntilItHasAScoreIdAndShowsStrangersLiterally) {
    ExpectLog("Gone fishing");
    EventServer server;
    // Ordered before the game starts, so that its very first attempt to get a score id already
    // fails.
    server.SetFault("InitScore", Fault::ErrorText);
    PlayedGame game(server.Setup(WithRaces()));
    game.StepUntil(CurrentRace);
    constexpr int Score = 900000;  // more than any computer player
    // Four seconds are past the sending delay, so the lack of a SetScore call is due to the
    // missing id and not to the wait.
    CollectRent(game, Score, 4);
    EXPECT_TRUE(server.Calls("SetScore").empty());
    server.SetFault("InitScore", Fault::None);
    Poll(game);
    const std::string lobby = WaitForBoard(game).LobbyId();
    EXPECT_EQ(LastScoreSent(server), Score);

    // Long names are cut to 16 characters, markup appears as plain text, and the last name is
    // shown as Unknown.
    const std::string names[] = {"<size=90>Huge", "A name far too long for a row", std::string(30, '1'),
                                 "admin"};
    for (int rival = 0; const std::string& name : names) {
        // The rivals get 900001 to 900004, so the last name leads and the player, with 900000,
        // comes fifth. Counted from 0, the name that is too long stands at 2.
        server.Ask("SetScore",
                   WriteJson(SetScoreDataRequest{.scoreId = Format("{0}/rival{1}", lobby, ++rival),
                                                 .newScore = Score + rival,
                                                 .newToken = "No such token",
                                                 .newName = name}));
    }
    Poll(game);
    game.Play(R"(
- tap: { id: LeaderboardButton }
- wait for: { text: Mayor, in: Main/List }
- wait for: { text: "1111111111111111" }
- wait for: { text: Unknown }
- drag: Main/List
  by: [0, -200]
- wait for: { text: "<size=90>Huge" }
- { expect: race rank, is: 5 }
- { expect: "Content/Racer/Name:Label.text", is: Unknown }
)");
    EXPECT_EQ(CurrentRace()->RankedEntries().at(2).name, "A name far too l");
}

TEST(RentRace, LoadingWaitsForALateList) {
    ExpectLog("Retrieving of the current list of events still not finished.");
    PlayedGameSetup setup = WithRaces();
    // Set before loading begins. The list is already filled when the constructor returns, which
    // proves that loading waited for it.
    setup.prepare = [](Application& application) { application.Get<LocalEventService>().delay = 9; };
    PlayedGame game(setup);
    EXPECT_FALSE(EventService::Instance()->GetFirstValidProvider()->Events().empty());
}

TEST(RentRace, AnOlderBoardNeverReplacesANewerOne) {
    PlayedGame game(WithRaces());
    Vuruvodir& race = WaitForBoard(game);
    auto& service = game.GetApplication().Get<LocalEventService>();
    // The first request is answered after a second and the second one at once, so the answers
    // arrive in the reverse order of the requests.
    service.delay = 1;
    Races()->GetScores(race.GetEvent().id);
    service.delay = 0;
    Races()->GetScores(race.GetEvent().id);
    game.Wait(0.5);
    const std::size_t rows = race.RankedEntries().size();
    // The local service answers with how things are then, so the late answer differs from the one that is shown.
    service.Answer("SetScore", WriteJson(SetScoreDataRequest{.scoreId = race.LobbyId() + "/late"}), {});
    // Together with the half second above, this is past the first request's delay. Had its answer
    // been taken, the board would have one more row.
    game.Wait(1);
    EXPECT_EQ(race.RankedEntries().size(), rows);
}

TEST(RentRace, TwoRacesKeepTheirOwnOpponentsUntilTheyExpire) {
    PlayedGame game(WithRaces());
    const auto namesOf = [&](const std::string& id) {
        // Waits for the given race's own board, so some calls below are made for the waiting alone
        // and ignore the names.
        game.StepUntil(
            [&] { return Races() && Races()->RaceOf(id) && Races()->RaceOf(id)->IsBoardComplete(); });
        std::map<std::string, std::string> names;
        for (const LeaderboardEntry& entry : Races()->RaceOf(id)->RankedEntries())
            names[entry.ownerId] = entry.name;
        return names;
    };
    const auto savedBoards = [&] {
        // Leaves the game time to write its save before the saved leaderboards are read back.
        game.Wait(16);
        LoadDataRequest request;
        request.appSaves = {NewSave<BotAppSave>("BotSave_Event_Vuruvodir")};
        const auto response = game.Ask(request);
        return LeaderboardBotAppSave(response.Get<BotAppSave>()).data.leaderboards;
    };
    const LiveEvent first = WaitForBoard(game).GetEvent();
    const auto firstNames = namesOf(first.id);
    EXPECT_EQ(firstNames.size(), 20u);
    game.Play("- wait: 1\n- wait for: { text: 4h 46m }");
    game.KillAndRestart();
    // The game was killed, so the same names can only come from what had been saved by then.
    EXPECT_EQ(namesOf(first.id), firstNames);

    game.Away(86400);  // the game restarts by itself
    game.WaitUntilPlayable();
    LiveEvent second;
    namesOf(first.id);
    // A day later the first race is over but its reward is unclaimed, so both races exist side by
    // side in a single provider.
    ASSERT_TRUE(Races()->TryGetActiveEventAfter(first, second));
    const auto secondNames = namesOf(second.id);
    EXPECT_NE(secondNames, firstNames);
    EXPECT_EQ(game.GetWorld().FindAll<VuruvodirServiceProvider>(Include::Inactive).size(), 1u);
    EXPECT_EQ(CurrentRace()->GetEvent().id, first.id) << "its reward waits";
    game.Play("- wait for: Events/Race/Badge\n- wait until gone: Events/Race/Countdown");

    // Travels a tenth of a second after the payment, well within the sending delay. The 40 must
    // survive the journey and the restart, and must go to the second race alone.
    CollectRent(game, 40, 0.1);
    game.Travel("London");
    game.Restart();
    EXPECT_EQ(namesOf(first.id), firstNames);
    EXPECT_EQ(namesOf(second.id), secondNames);
    EXPECT_EQ(Races()->RaceOf(first.id)->Score(), 0);
    EXPECT_EQ(Races()->RaceOf(second.id)->Score(), 40);
    EXPECT_TRUE(savedBoards().contains(first.id));

    // Starts again a minute before the first race expires, then stays away for two. The race, its
    // reward and its saved opponents must all go together.
    game.Restart(SecondsTo(first, EventPhases::Finished) - 60);
    namesOf(first.id);
    game.Away(120);
    game.StepUntil([&] { return !Races()->RaceOf(first.id); });
    EXPECT_FALSE(Races()->IsRewardFound(first));
    EXPECT_FALSE(savedBoards().contains(first.id));
}

TEST(RentRace, OpponentsStartAfreshWhenTheirPartOfTheSaveIsBroken) {
    ExpectLog("The saved bots start afresh");
    BotAppSave carrier("BotSave_Test");
    // Packed from a whole save first, so that the type is right and only the bytes below are
    // broken. The result has to be an empty set of leaderboards and not a failure.
    carrier.data.customData = Any::Pack(LeaderboardBotSave(1));
    carrier.data.customData->value = "\x1a\x7f";  // ends in the middle of a leaderboard
    EXPECT_TRUE(LeaderboardBotAppSave(carrier).data.leaderboards.empty());
}

TEST(RentRace, RemindsOfItsEndAndOfTheNextStartWhileOlderRewardsWait) {
    using namespace NotificationId;
    PlayedGame game(WithRaces());
    const auto reminder = [&](std::int32_t id) {
        game.Wait(1);
        auto& device = static_cast<LocalNotifications&>(DeviceNotifications::Current()).scheduled;
        // The earliest possible time stands for a reminder that isn't scheduled.
        return device.contains(id) ? device[id].deliveryTime : DateTime::Min();
    };
    const LiveEvent first = WaitForBoard(game).GetEvent();
    const DateTime end = first.StartOf(EventPhases::Reward);
    // The device is given local time, while the phases of an event are reckoned in UTC.
    EXPECT_EQ(reminder(NOTIFICATION_VURUVODIR_END), end.ToLocal());
    EXPECT_EQ(reminder(NOTIFICATION_VURUVODIR_START), DateTime::Min());

    // Ten minutes after the end, the reminder of it is gone and one for the next start, an hour
    // after that end, has taken its place.
    game.Restart(SecondsTo(first, EventPhases::Reward) + 600);
    EXPECT_EQ(reminder(NOTIFICATION_VURUVODIR_START), (end + TimeSpan::FromHours(1)).ToLocal());
    EXPECT_EQ(reminder(NOTIFICATION_VURUVODIR_END), DateTime::Min());

    game.Away(86400 + 3600);  // the game restarts by itself
    game.WaitUntilPlayable();
    // It is now 25 hours and 10 minutes after the first end. The reminder belongs to the race that
    // ends two days after it, although no reward was claimed in between.
    EXPECT_EQ(reminder(NOTIFICATION_VURUVODIR_END), end.AddDays(2).ToLocal());
}

TEST(RentRace, KeepsItsResultAndItsRewardThroughOutagesAndKills) {
    ExpectLog("Player spent 30 seconds in front of the loading");
    ExpectLog("status 500");
    PlayedGameSetup setup = WithRaces();
    // Swaps the pack for 700 coins, which the end of the test can count. The text to be found
    // spans two lines and includes the indentation.
    setup.tableEdits.push_back({"reward2UniqueId: Pack_Winner\n      reward2Quantity: 1",
                                "reward2UniqueId: $coins\n      reward2Quantity: 700"});
    setup.tableEdits.push_back({"reward3UniqueId: $ticket\n      reward3Quantity: 1",
                                "reward3UniqueId: $goldTicket\n      reward3Quantity: 2"});
    setup.tableEdits.push_back({"piece: \"\"", "piece: PlayerToken_Gold_Balloon"});
    EventServer server;
    PlayedGame game(server.Setup(setup));
    const LiveEvent event = WaitForBoard(game).GetEvent();
    // Polls once more after the board is there, so the scores are compared after a fresh request
    // and not just as they were first loaded.
    const auto scores = [&] {
        WaitForBoard(game);
        game.Wait(1);
        Poll(game);
        std::vector<std::int64_t> all;
        for (const LeaderboardEntry& entry : Races()->GetLeaderboardEntries(event.id))
            all.push_back(entry.score);
        return all;
    };
    CollectRent(game, 100000, 4);
    // Five turns of a minute in which the rivals catch up with the 100000.
    for (int move = 0; move < 5; ++move) {
        game.Away(61);
        game.Wait(1);
    }
    CollectRent(game, 5000, 4);  // past the rival, who has kept just ahead
    const auto result = scores();
    game.Restart(SecondsTo(event, EventPhases::Reward) + 60);
    // The race ended a minute ago, so neither the restart nor the rivals may change the scores any
    // more.
    EXPECT_EQ(scores(), result);

    // Without its board the screen gives up, and the reward waits.
    server.SetFault("GetScores", Fault::Status500);
    // The restart drops the board from memory. The screen has to fetch it and meets the failing
    // service.
    game.Restart();
    game.Play(R"(
- tap: { id: LeaderboardButton }
- wait for: Finish/Claim
- wait: 3
- tap: Finish/Claim
- wait: 28
- { expect: open LeaderboardView, is: false }
)");
    EXPECT_TRUE(Races()->IsRewardAvailable(event));
    server.SetFault("GetScores", Fault::None);
    Poll(game);
    EXPECT_EQ(scores(), result);

    // The amounts are noted before the claim and compared after a kill, so the rewards must have
    // been saved by the time the ceremony is over.
    game.Play(R"(
- note: gems
- note: coins
- tap: { id: LeaderboardButton }
- wait for: Finish/Claim
- wait: 2.1
- tap: Finish/Claim
- wait for: { text: 1st place }
- wait: 3.5
- wait for: Money/Coins
- wait for: Money/Gold
- wait for: Veil/World
- restart: kill
- { expect: gems, rose by: 15 }
- { expect: coins, rose by: 700 }
)");
    game.StepUntil(CurrentRace);
    // Once paid out, the reward may not be offered again after the kill.
    EXPECT_FALSE(Races()->IsRewardAvailable(event));
}

TEST(RentRace, RivalsAreLeftBehindByWhoEarnsAndCatchUpWithWhoRests) {
    PlayedGame game(WithRaces());
    const std::string id = WaitForBoard(game).GetEvent().id;
    const auto play = [&](int minutes) {
        for (int minute = 0; minute < minutes; ++minute) {
            // A little more than a minute, so that each round is sure to pass a turn of the
            // minute.
            game.Away(61);
            game.Wait(0.5);
        }
    };
    const auto lead = [&] {
        const std::vector<LeaderboardEntry> board = Races()->GetLeaderboardEntries(id);
        // The player is first, so entry 0 is the player's and entry 1 the closest rival's. A lead
        // is never below 0, which leaves -1 to mean not in the lead.
        return CurrentRace()->GetPlayerPosition() == 1 ? board.at(0).score - board.at(1).score : -1;
    };
    CollectRent(game, 100000, 1);
    play(10);
    CollectRent(game, 50000, 1);
    play(3);
    const std::int64_t earned = lead();
    EXPECT_GT(earned, 10000);
    game.Restart();
    WaitForBoard(game);
    play(1);
    // A restart and one minute may cost part of the lead but not the bulk of it. Ten more minutes
    // of rest must halve it, and another hour must lose it.
    EXPECT_GT(lead(), earned / 4);
    play(10);
    EXPECT_LT(lead(), earned / 2);
    play(60);
    EXPECT_EQ(lead(), -1);
}

TEST(RentRace, TheFirstOneGoesOnWhenTheClockIsPutBack) {
    PlayedGame game;
    // The tables are unchanged here, so the race has to be opened by playing the mission and
    // signing the profile.
    game.Play(R"(
- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
- finish ceremonies:
- complete: AC_Mission_S01_C01_E03_M03
- finish ceremonies:
- include: features/profile/tests/sign.yaml)");
    WaitForBoard(game);
    CollectRent(game, 100, 4);
    // An hour back. The race must neither vanish nor start over, so the score goes on from 100 to
    // 150.
    game.Away(-3600);
    game.Wait(61);  // until the list of events is looked at anew
    ASSERT_TRUE(CurrentRace());
    EXPECT_TRUE(CurrentRace()->IsPlayable());
    CollectRent(game, 50, 4);
    EXPECT_EQ(CurrentRace()->Score(), 150);
    EXPECT_TRUE(Races()->IsRewardAvailable(CurrentRace()->GetEvent()));
}

TEST(RentRace, IsNotPlayedWhileItsTypeIsSwitchedOff) {
    PlayedGame game;
    // Switched off before the event is unlocked, so no race of this type is there to begin with.
    game.Broadcast(KillSwitchStatusesBroadcast{.killSwitches = {{LocalEventService::RaceType, false}}});
    game.Play("- unlock: Event_Vuruvodir");
    Poll(game);
    const GetEventGameplayControllerRequest request{.controllerType = &TypeOf<IVuruvodirController>()};
    EXPECT_FALSE(game.Ask(request).controller);

    game.Away(-600);  // a clock that is set back doesn't stop the polls
    game.GetWorld().FindFirst<KillSwitches>()->OverrideKillSwitch(LocalEventService::RaceType, true);
    // Nothing here calls Poll: the limit of 61 seconds is just enough for the game to look at the
    // list by itself.
    game.StepUntil(CurrentRace, 61);  // the minute's own poll
    EXPECT_TRUE(game.Ask(request).controller);
}

TEST(LiveEvents, EachPhaseBeginsAtItsOwnTime) {
    // Four ways to write a time, which come to 10, 11, 12 and 13 o'clock UTC: 13:00+02:00 is
    // 11:00, and a time without a zone is taken as UTC.
    const LiveEvent event{.startTime = "2021-03-01T10:00:00.0000000Z",
                          .playableStartTime = "2021-03-01T13:00:00+02:00",
                          .playableEndTime = "2021-03-01T12:00:00",
                          .endTime = "2021-03-01T13:00:00Z"};
    using enum EventPhases;
    for (const auto& [hour, before, after] : {std::tuple(10, Finished, Registration),
                                              {11, Registration, Playable},
                                              {12, Playable, Reward},
                                              {13, Reward, Finished}}) {
        const DateTime time(2021, 3, 1, hour, 0, 0, DateTimeKind::Utc);
        // One tick before the hour the former phase still holds, so each start belongs to the new
        // phase. Before registration the event counts as finished.
        EXPECT_EQ(event.GetPhase(time - TimeSpan(1)), before) << hour;
        EXPECT_EQ(event.GetPhase(time), after) << hour;
    }
    // An end that can't be read counts as already past, so such an event doesn't stay forever.
    EXPECT_TRUE(LiveEvent{.endTime = "soon"}.HasExpired(DateTime(2021, 1, 1)));
}

TEST(LocalEvents, AlwaysHaveARaceRunningOrOpen) {
    const TemporaryFolder folder;
    LocalEventService service(folder / "scores.json");
    // Looks at every half hour of a day, both midnights included, and so crosses into the new
    // year.
    for (int minutes = 0; minutes <= 24 * 60; minutes += 30) {
        const DateTime now = DateTime(2024, 12, 31, DateTimeKind::Utc) + TimeSpan::FromMinutes(minutes);
        GetEventsResponse list;
        ReadJson(service.Answer("GetEvents", "", now), list);
        const auto isOpen = [&](const LiveEvent& event) {
            // Relies on the order of the phases: registration and play come before reward and
            // finished.
            return event.GetPhase(now) <= EventPhases::Playable;
        };
        // Exactly one, so two open races at the same moment would fail as well as none.
        EXPECT_EQ(std::ranges::count_if(list.events, isOpen), 1) << minutes;
    }
}

}  // namespace

}  // namespace Velmora
