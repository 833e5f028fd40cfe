// Messages, a service, its provider and a routine, without the rest of the game.

#include <gtest/gtest.h>

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/testing/test_game.h"
#include "engine/routine/routine.h"

namespace Velmora {
namespace {

// --- messages/rent.h: what others may say and hear ---
struct RentCollected : BroadcastMessage {
    std::string property;
    int amount = 0;
};
struct CollectRent : DirectMessage {
    std::string property;
};
struct RentResponse : ResponseMessage {
    int waiting = 0;
};
struct RentRequest : RequestMessageFor<RentResponse> {};

// --- the provider says where rent comes from; another city brings another one ---
class RentService;
class RentServiceProvider : public ProviderFor<RentService, RentServiceProvider> {
public:
    int Priority() const override { return 0; }
    virtual int TakeRent(const std::string& property) = 0;
};

// --- the service: its callbacks in one place, each a plain function ---
class RentService : public ServiceCommunicatorBehaviour<RentService, RentServiceProvider> {
    void SetupCommunicatorCallback() override {
        On(&RentService::OnCollectRent);
        On(&RentService::OnRentRequest);
    }
    void OnCollectRent(const CollectRent& request) {
        ++waiting;
        StartRoutine(*this, Collect(request.property));
    }
    void OnRentRequest(const RentRequest& request) { Reply(request, {.waiting = waiting}); }
    Routine Collect(std::string property) {
        co_await Seconds(0.5);  // the coins fly
        --waiting;
        RentServiceProvider* provider = GetFirstValidProvider();
        if (!provider) co_return;
        Broadcast(RentCollected{.property = property, .amount = provider->TakeRent(property)});
    }
    int waiting = 0;
};

// --- a test plays with real services and no window ---
class TestRent : public RentServiceProvider {
    int TakeRent(const std::string& property) override { return property == "Inn" ? 70 : 0; }
};

class Purse : public CommunicatorBehaviour {
public:
    int coins = 0;
    int waiting = -1;

    void Collect(const std::string& property) {
        Send(CollectRent{.property = property});
        Send(RentRequest{});
    }

private:
    void SetupCommunicatorCallback() override {
        On<RentCollected>([this](const auto& message) { coins += message.amount; });
        On<RentResponse>([this](const auto& response) { waiting = response.waiting; });
    }
};

TEST(RentExample, ACollectedRentReachesThePurse) {
    TestGame game;
    game.Add<TestRent>();  // brings the service along
    Purse& purse = game.Add<Purse>();
    purse.Collect("Inn");
    game.Step(10);
    EXPECT_EQ(purse.waiting, 1);
    EXPECT_EQ(purse.coins, 0);
    game.Step(60);
    EXPECT_EQ(purse.coins, 70);
}

}  // namespace
}  // namespace Velmora
