/*
 * Runs the bus in a small test game with two Persons and a Worker, and compares what each has
 * heard. Say creates and sends a message, the callbacks append words to heard, and game.Step lets
 * the frames pass that queued messages need, while synchronous ones are checked without a step.
 * Since heard is one running text, it shows the order of the handlers as well as which of them
 * ran. Worker adds callbacks for the targeted messages, so in the fixture only it takes an Order
 * or a Question.
 */
#include "core/messaging/message_service.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/messaging/communicator_behaviour.h"
#include "core/testing/test_game.h"
#include "engine/base/log.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

struct Shout : BroadcastMessage {
    int number = 0;
};
struct Order : DirectMessage {
    int number = 0;
};
struct Answer : ResponseMessage {};
struct Question : RequestMessageFor<Answer> {};
// FamilyMember inherits the alias Family, and so reaches callbacks that were registered for
// FamilyHead.
struct FamilyHead : BroadcastMessage {
    using Family = FamilyHead;
};
struct FamilyMember : FamilyHead {};

class Person : public CommunicatorBehaviour {
public:
    std::string heard;
    std::function<void(Person&)> onShout;

    using MessageOwner::Broadcast;
    using MessageOwner::Create;
    using MessageOwner::Send;

    template <class T>
    void Say(bool synchronous = false, int number = 0) {
        auto message = Create<T>();
        message->SetSynchronous(synchronous);
        // Messages without a number field skip this, and the argument is ignored.
        if constexpr (requires { message->number; }) message->number = number;
        if constexpr (std::is_base_of_v<BroadcastMessage, T>)
            Broadcast(message);
        else
            Send(message);
    }

protected:
    void SetupCommunicatorCallback() override {
        On<Shout>([this](const auto& shout) {
            heard += "shout" + std::to_string(shout.number) + " ";
            if (onShout) onShout(*this);
            // Written after onShout has returned: a missing dot marks a handler that threw, and a
            // second shout before the dot would mark a nested one.
            heard += ". ";
        });
        On<Answer>([this] { heard += "answer "; });
        On<FamilyHead>([this](const auto& member) { heard += std::string(member.GetType().Name()) + " "; });
    }
};

class Worker : public Person {
protected:
    void SetupCommunicatorCallback() override {
        Person::SetupCommunicatorCallback();
        On<Order>([this](const auto& order) { heard += "order" + std::to_string(order.number) + " "; });
        // The response is taken from the question itself. Each Person has a callback for Answer,
        // yet only the one who asked may hear this one.
        On<Question>([this](const auto& question) { Send(question.GetResponse()); });
    }
};

class MessageServiceTest : public testing::Test {
protected:
    TestGame game;
    Person& first = game.Add<Person>();
    Person& second = game.Add<Person>();
    Worker& worker = game.Add<Worker>();
};

TEST_F(MessageServiceTest, ABroadcastReachesEverybodyOnceInTheNextFrame) {
    first.Say<Shout>();
    EXPECT_EQ(second.heard, "");
    game.Step(2);
    for (const Person* person : {&first, &second, static_cast<Person*>(&worker)})
        EXPECT_EQ(person->heard, "shout0 . ");
}

TEST_F(MessageServiceTest, OnlyTheAskerHearsTheAnswer) {
    first.Say<Question>();
    // Twice the two steps that a one-way message gets, since the question and the answer each make
    // a trip.
    game.Step(4);
    EXPECT_EQ(first.heard, "answer ");
    EXPECT_EQ(second.heard, "");
}

TEST_F(MessageServiceTest, ASecondReceiverOfAnOrderIsRefused) {
    ExpectLog("Another communicator is already registered");
    std::vector<std::string> errors;
    // Has to listen before Late is added, because the refusal is logged while Late subscribes,
    // without a step in between.
    const LogListener listener([&](const LogEntry& entry) { errors.push_back(entry.text); });
    Worker& late = game.Add<Worker>("Late");
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors.front().find(
                  "'Late' -> Order: Another communicator is already registered on this message !!!!"),
              std::string::npos);
    first.Say<Order>();
    game.Step(2);
    EXPECT_EQ(worker.heard, "order0 ");
    EXPECT_EQ(late.heard, "");

    // AddReceiver looks only for receivers whose owner still exists, so the heir is accepted
    // although no frame has passed since the worker was destroyed.
    worker.Object().Destroy();
    Worker& heir = game.Add<Worker>("Heir");  // in the same frame
    first.Say<Order>();
    game.Step(2);
    EXPECT_EQ(heir.heard, "order0 ");
}

TEST_F(MessageServiceTest,
       ASynchronousMessageWaitsForTheHandlerThatSentItAndIsDoneBeforeTheOuterSendReturns) {
    first.onShout = [](Person& person) {
        // Without this condition each shout would send another, and the loop over synchronous
        // messages would never end.
        if (person.heard.find("shout2") == std::string::npos) person.Say<Shout>(true, 2);
        person.heard += "after ";
    };
    first.Say<Shout>(false, 9);  // overtaken
    second.Say<Shout>(true, 1);
    // Shout 2 is queued while first still handles shout 1, so "after . " is written before shout 2
    // goes round. It then finds itself in heard and sends no third one. Shout 9 is missing because
    // it sits in the inbox and no step has run.
    EXPECT_EQ(first.heard, "shout1 after . shout2 after . ");
}

TEST_F(MessageServiceTest, ReceiversMayComeAndGoWhileAMessageIsHandled) {
    first.onShout = [&](Person& self) {
        // Enough newcomers to make a vector grow several times. They must land in a copy of the
        // receiver list, as the one in use is still being walked through.
        for (int i = 0; i < 50; ++i) game.Add<Person>("Newcomer");
        second.Object().Destroy();
        self.Object().Destroy();
    };
    for (int number : {1, 2}) worker.Say<Shout>(true, number);
    // The handler of first runs to its end after Destroy, so its dot is there. For shout 1, second
    // is still in the list being walked through but is skipped as gone, and shout 2 finds only
    // worker of these three.
    EXPECT_EQ(first.heard, "shout1 . ");
    EXPECT_EQ(second.heard, "");
    EXPECT_EQ(worker.heard, "shout1 . shout2 . ");
}

TEST_F(MessageServiceTest, AnErrorInACallbackCostsOnlyThatMessage) {
    ExpectLog("hoarse");
    int calls = 0;
    first.onShout = [&](Person&) {
        if (++calls == 1) throw StateError("hoarse");
    };
    std::string trace;
    const LogListener listener([&](const LogEntry& entry) { trace += entry.trace; });
    first.Say<Shout>(false, 1);
    first.Say<Shout>(false, 2);
    game.Step(3);
    EXPECT_EQ(trace, "in callback of Message <Shout> from <Person> to <Person>");
    // The first call throws after "shout1 " and before the dot; the second shout is handled as
    // usual and adds "shout2 . ".
    EXPECT_EQ(first.heard, "shout1 shout2 . ");
    EXPECT_EQ(second.heard, "shout1 . shout2 . ");

    // Counting starts again, so shout 3 throws inside a synchronous send. Shout 4 is handled at
    // once only if the bus isn't still marked as busy.
    calls = 0;
    second.Say<Shout>(true, 3);
    second.Say<Shout>(true, 4);
    EXPECT_NE(first.heard.find("shout3 shout4 . "), std::string::npos) << "no lock stays behind";
}

TEST_F(MessageServiceTest, OtherThreadsSendInOrderOnTheDefaultLineToo) {
    // Fetched here on the main thread; the other thread only sends on it, and is joined before the
    // frames in which the orders are expected.
    MessageCommunicator& line = Bus();
    std::thread([&] {
        for (int number : {1, 2, 3}) {
            auto order = Message::Create<Order>();
            order->number = number;
            line.Send(order);
        }
    }).join();
    game.Step(2);
    EXPECT_EQ(worker.heard, "order1 order2 order3 ");
}

TEST_F(MessageServiceTest, AFamilyIsHeardUnderItsHead) {
    first.Say<FamilyMember>();
    game.Step(2);
    EXPECT_EQ(second.heard, "FamilyMember ");
}

TEST_F(MessageServiceTest, ACallbackCanBeReplacedAndTakenBack) {
    MessageCommunicator& line = first.Communicator();
    line.RemoveCallback<Shout>();
    line.AddCallback<Shout>([&] { first.heard += "new "; });
    second.Say<Shout>();
    game.Step(2);
    EXPECT_EQ(first.heard, "new ");

    line.RemoveCallback<Shout>();
    // HasCallback stays true after the removal, so it doesn't tell whether messages are still
    // heard. That shows in heard, which the next shout leaves unchanged.
    EXPECT_TRUE(line.HasCallback<Shout>());
    second.Say<Shout>();
    game.Step(2);
    EXPECT_EQ(first.heard, "new ");
}

TEST_F(MessageServiceTest, APlainObjectThatForgetsToCleanUpIsHarmless) {
    struct Plain : MessageOwner {
        std::string OwnerName() const override { return "Plain"; }
        Plain() {
            On<Shout>([this] { ++heard; });
        }
        int heard = 0;
    };
    // Plain never calls CommunicatorCleanUp. An unchanged count shows that its subscription has
    // ended with the object, and the shout afterwards must not reach the dead one.
    const std::size_t before = MessageService::Instance()->RegistrationCount();
    {
        Plain plain;
    }
    EXPECT_EQ(MessageService::Instance()->RegistrationCount(), before);
    first.Say<Shout>();
    game.Step(2);
}

TEST_F(MessageServiceTest, WhoeverSaysGoodbyeWhenTheGameQuitsIsNotHeardButFine) {
    struct Leaver : Component {
        // This message is lost, as the game is quitting. The test asks only that nothing is logged
        // about it.
        void OnDestroyed() override { Bus().Broadcast(Shout{}); }
    };
    game.Add<Leaver>();
    int errors = 0;
    const LogListener listener([&](const LogEntry&) { ++errors; });
    game.application.Quit();
    game.Step();
    EXPECT_EQ(errors, 0);
}

TEST_F(MessageServiceTest, WithoutAProviderMessagesAreLost) {
    ExpectLog("doesn't have active providers");
    // With its provider disabled the bus finds no valid one, so ReceiveMessage logs the error and
    // returns before anything is queued.
    game.application.GetWorld().FindFirst<LocalMessageServiceProvider>()->SetEnabled(false);
    first.Say<Shout>();
    game.Step(2);
    EXPECT_EQ(second.heard, "");
}

}  // namespace
}  // namespace Velmora
