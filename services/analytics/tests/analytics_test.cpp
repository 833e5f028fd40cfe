/*
 * Plays a game against a slow local backend and checks what reaches the analytics client. Events
 * sent before the login must be held back, then leave in the order they were made, between the
 * game's own start events. A purchase then shows which values are filled in for an event and how
 * its content is written.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/analytics/analytics_message.h"
#include "engine/device/local_backend_client.h"
#include "engine/device/outside_services.h"
#include "engine/testing/expect_log.h"
#include "messages/analytics_events.h"

namespace Velmora {
namespace {

// Keeps the records in the order of their arrival, for the test to read.
struct KeepingClient : LocalAnalyticsClient {
    void Send(const AnalyticsRecord& record, bool) override { records.push_back(record); }
    std::vector<AnalyticsRecord> records;
};

TEST(Analytics, EventsWaitForTheLoginAndLeaveInOrderWithThePlayersState) {
    KeepingClient* client = nullptr;
    PlayedGame game({.prepare =
                         [&](Application&) {
                             // The pointer is set while the game is being prepared, so it may be
                             // used only once the game is constructed.
                             client = &AnalyticsClient::Use<KeepingClient>();
                             BackendClient::Use<LocalBackendClient>().delay = 2;
                         },
                     .waitsUntilPlayable = false});
    // 1.5 is less than the backend's delay of 2, so both events are made before the login is
    // answered.
    game.Wait(1.5);
    for (const char* system : {"first", "second"})
        AnalyticsMessage::Send(std::make_shared<AnalyticsSystemDebugDiagnostic>(system, ""));
    game.Step(5);
    EXPECT_TRUE(client->records.empty());

    game.WaitUntilPlayable();
    game.Step(5);
    std::vector<std::string> order;
    for (const AnalyticsRecord& record : client->records) {
        EXPECT_FALSE(record.name.starts_with("af_")) << "that is for advertisers";
        // The name is read by its position, so a change to the event's parameter list can break
        // this line.
        if (record.name == "systemDebugDiagnostic")
            order.push_back(std::get<std::string>(record.parameters.at(42).second));
        if (record.name == "gameStarted" || record.name == "appStarted") order.push_back(record.name);
    }
    EXPECT_EQ(order, (std::vector<std::string>{"gameStarted", "first", "second", "appStarted"}));

    // The unknown item is logged and doesn't stop the transaction, which is still looked for
    // below.
    ExpectLog("Item cannot be added id 'Nameless'");
    const std::vector<std::pair<UniqueId, std::uint32_t>> content{{UniqueId("Nameless"), 1},
                                                                  {UniqueId("Resource_Hard_Currency"), 80}};
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsTransaction>(UniqueId("Offer"), "EUR", 1.99, content, "fake", "", ""));
    game.Step(2);
    const auto sent = std::ranges::find(client->records, "transaction", &AnalyticsRecord::name);
    // The iterator is dereferenced next, so the test must end here if there is no such record.
    ASSERT_NE(sent, client->records.end());
    std::map<std::string, AnalyticsValue> values(sent->parameters.begin(), sent->parameters.end());
    EXPECT_EQ(values["gameContext"], AnalyticsValue(std::string("AC")));
    EXPECT_EQ(values["sessionCount"], AnalyticsValue(std::int64_t(1)));
    // The price of 1.99 is expected in hundredths: 199.
    EXPECT_EQ(values["productsSpent"], AnalyticsValue(std::string("199 EUR")));
}

}  // namespace
}  // namespace Velmora
