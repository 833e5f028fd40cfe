// The mistakes that everyday code makes with the bus and its bases: each is harmless, or is reported.

#include <gtest/gtest.h>

#include "core/services/service_communicator_behaviour.h"
#include "core/testing/test_game.h"
#include "core/time/timer.h"
#include "core/update/update_service.h"
#include "engine/scene/assembly.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {
namespace {

struct Bell : BroadcastMessage {
    int strokes = 0;
};
struct PriceResponse : ResponseMessage {
    int price = 0;
};
struct PriceRequest : RequestMessageFor<PriceResponse> {
    int count = 0;
};
struct OwnPriceResponse : PriceResponse {};
// Family leads this request to callbacks for PriceRequest, so a service that knows only the base
// can answer it, while Response lets the asker name a type of its own.
struct OwnPriceRequest : PriceRequest {
    using Response = OwnPriceResponse;
    using Family = PriceRequest;
};

// Overrides every hook and calls no base.
class Forgetful : public CommunicatorBehaviour {
public:
    using MessageOwner::Off;
    using MessageOwner::On;
    int heard = 0;

    void SetupCommunicatorCallback() override {
        On<Bell>([this](const Bell& bell) { heard += bell.strokes; });
    }
    void OnCreated() override {}
    void OnUpdate() override {}
    void OnDestroyed() override {}
};

TEST(Slips, AForgottenBaseHookMakesNobodyDeaf) {
    TestGame game;
    Forgetful& listener = game.Add<Forgetful>();
    const std::size_t registrations = MessageService::Instance()->RegistrationCount();
    game.Broadcast(Bell{.strokes = 3});
    game.Step(3);
    EXPECT_EQ(listener.heard, 3);
    listener.Object().Destroy();
    // The count was taken with the listener included. One less means that its only subscription
    // went with it, although OnDestroyed is overridden without a call to the base.
    EXPECT_EQ(MessageService::Instance()->RegistrationCount(), registrations - 1);
}

TEST(Slips, OnWorksAtAnyTimeButOnceForEachType) {
    ExpectLog("subscribes to Bell twice");
    TestGame game;
    Forgetful& listener = game.Add<Forgetful>();
    // Refused, because SetupCommunicatorCallback has subscribed to Bell already. The hundred must
    // not turn up in the sum.
    listener.On<Bell>([&] { listener.heard += 100; });
    game.Broadcast(Synchronous(Bell{.strokes = 1}));
    listener.Off<Bell>();
    game.Broadcast(Synchronous(Bell{.strokes = 1}));
    listener.On<Bell>([&] { listener.heard += 10; });
    game.Broadcast(Synchronous(Bell{}));
    // The first bell adds 1 through the original callback, the second finds no callback, and the
    // third has no strokes but runs the new callback, which adds 10.
    EXPECT_EQ(listener.heard, 11);
}

TEST(Slips, OneBadMessageCostsOnlyItself) {
    ExpectLog("sends a message that wasn't made with Message::Create");
    ExpectLog("Nobody receives PriceRequest");
    TestGame game;
    Forgetful& listener = game.Add<Forgetful>();
    game.Broadcast(Bell{.strokes = 1});
    // Made without Message::Create, so it is reported and not delivered. The bells sent before and
    // after it still give 1 + 2 = 3.
    game.Broadcast(std::make_shared<Bell>());
    // Nobody in this game subscribes to the request, and it is targeted, so the bus warns about
    // it.
    game.Send(PriceRequest{});
    game.Broadcast(Bell{.strokes = 2});
    game.Step(3);
    EXPECT_EQ(listener.heard, 3);
}

class ShopService;
class ShopProvider : public ProviderFor<ShopService, ShopProvider> {
public:
    int Priority() const override { return 0; }
    // Neither hook calls its base. The provider must be counted all the same, which the test below
    // checks in each round.
    void OnCreated() override {}
    void OnDestroyed() override {}
};

// Lives with its scene, and answers from a copy of the request one frame later.
class ShopService : public ServiceCommunicatorBehaviour<ShopService, ShopProvider> {
public:
    std::vector<std::shared_ptr<const PriceRequest>> waiting;
    void SetupCommunicatorCallback() override {
        // The callback gets a mere reference, and the answer is given in a later update, so the
        // request has to be kept beyond this call.
        On<PriceRequest>([this](const PriceRequest& request) { waiting.push_back(Keep(request)); });
    }
    void OnUpdate() override {
        // The list is emptied before the loop, so each request is answered once. Braces don't
        // deduce a type, so the response is the default PriceRequest::Response, even for an
        // OwnPriceRequest.
        for (const auto& request : std::exchange(waiting, {})) Reply(*request, {.price = 5 * request->count});
    }
    bool SurvivesSceneLoads() const override { return false; }
};

TEST(Slips, ASceneWithAServiceAndItsProviderComesAndGoes) {
    TestGame game;
    World& world = game.application.GetWorld();
    // Lighting stays active throughout, so City can come and go without taking the active scene
    // with it.
    world.SetActiveScene(world.AddScene("Lighting"));
    for (int round = 0; round < 100; ++round) {
        std::vector<std::unique_ptr<SceneObject>> objects;
        // Odd rounds bring a service that stands before its provider; even rounds bring the
        // provider alone. Both must end up with exactly one service.
        if (round % 2) objects.emplace_back(std::make_unique<SceneObject>("Service"))->Add<ShopService>();
        objects.emplace_back(std::make_unique<SceneObject>("Provider"))->Add<ShopProvider>();
        Scene& city = world.AddScene("City", std::move(objects));
        ASSERT_EQ(world.FindAll<ShopService>().size(), 1u);
        ASSERT_EQ(ShopService::Instance()->ProviderCount(), 1u);
        OwnPriceRequest request;
        // Differs in each round, so an answer left over from an earlier one would show: round 7
        // has to give 35.
        request.count = round;
        ASSERT_EQ(game.Ask(request).price, 5 * round);
        world.RemoveScene(city);
        ASSERT_TRUE(world.FindAll<ShopService>().empty());
    }
}

struct Lamp : Component {
    Ref<SceneObject> bulb, shade;
    static void Describe(Description& lamp) {
        using Self = Lamp;
        lamp.Add<&Self::bulb>();
        lamp.AddOptional<&Self::shade>();
    }
};

TEST(Slips, AMissingLinkNamesFileLineAndField) {
    TestGame game;
    RegisterComponents<Lamp>();
    const auto read = [](const std::string& values) -> std::string {
        try {
            // The values stand on the third line of this text, which is where the 3 in the
            // expected error comes from.
            ReadObject(TextNode::Parse("name: Lamp\ncomponents:\n  - Lamp: " + values, "Lamp.yaml"), {});
            return "";
        } catch (const TextError& error) {
            return error.what();
        }
    };
    EXPECT_EQ(read("{ bulb: . }"), "");
    EXPECT_EQ(read("{ shade: . }"), "Lamp.yaml:3: Lamp needs the link 'bulb'");
}

TEST(Slips, WhatGoesAwayInMidCallDoesNoHarm) {
    TestGame game;
    struct Ticker : Component, IUpdatable {
        void OnRegularUpdate() override { ADD_FAILURE() << "it was destroyed"; }
    };
    game.Add<UpdateProvider>();
    Ticker& ticker = game.Add<Ticker>();
    game.Send(RegisterForUpdate{.updatableObject = &ticker, .updateFrequency = UpdateFrequency::EveryFrame});
    // Destroyed after the registration was sent but before a frame could deliver it, so the
    // message arrives with a link to something that has gone.
    ticker.Object().Destroy();
    game.Step(4);

    std::unique_ptr<Timer> timer;
    std::string said;
    // The callback destroys the timer that is running it and then reads word, which is stored in
    // the callback itself. That works only while Timer keeps the callback alive until it returns.
    // Forty characters exceed the usual in-place buffer of a string, so word has memory of its own
    // that would be freed too early.
    timer =
        std::make_unique<Timer>(0, nullptr, [&, word = std::string(40, 'x')] { timer.reset(), said = word; });
    timer->End();
    EXPECT_EQ(said.size(), 40u);
}

TEST(Slips, AnIdIsFoundByItsHashHoweverItWasSpeltBefore) {
    const UniqueId parsed("AC_Property_Brown_0742");
    const UniqueId made = UniqueId::Create<Tags::AC, Tags::Property, Tags::Brown>("0742");
    // Only the hash goes into the new id, so its text has to be found again by that hash, after
    // the id was first parsed whole and then put together from tags.
    EXPECT_EQ(UniqueId(made.GetHashCode()).RawValue(), made.RawValue());
}

}  // namespace
}  // namespace Velmora
