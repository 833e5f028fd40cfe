/*
 * Checks the path of a game action from sender to listener. Broadcasts go out on a communicator
 * and are written down by a listener as text, so one comparison covers both content and order. The
 * cache test holds values back and sends them through the same listener, and the last test looks
 * at how evaluation parameters build the number under which they are filed.
 */
#include <gtest/gtest.h>

#include "core/actions/game_action_cache.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

const UniqueId city("Bremen");
const UniqueId inn("Inn");

// Keeps the low 32 bits, because an address packs two hashes into 64 bits: the verb above, the
// goals below.
std::uint32_t Hash(const UniqueId& id) {
    return static_cast<std::uint32_t>(id.GetHashCode());
}

struct Listener : CommunicatorBehaviour {
    std::vector<std::string> log;
    void SetupCommunicatorCallback() override { On(&Listener::OnAction); }
    void OnAction(const GameActionMessage& action) {
        const EvaluationParameters& parameters = action.GetEvaluationParameters();
        log.push_back(Format("{0}({1}) in ({2}): {3}", parameters.TargetVerb(), parameters.TargetGoal(),
                             parameters.TargetContext(), parameters.TargetValue()));
    }
};

TEST(GameActionMessage, TellsWhatHappened) {
    TestGame game;
    Listener& listener = game.Add<Listener>();
    MessageCommunicator& line = listener.Communicator();
    GameActionMessage::Broadcast<Tags::Collect>(line, {inn, city}, 70);
    GameActionMessage::Broadcast<Tags::Reach, Tags::Wealth>(line);
    // The verb can also be an id picked at run time. The goal is left empty here, and 2.5 has to
    // arrive as a fraction.
    GameActionMessage::Broadcast(line, {UniqueId::Create<Tags::Open>(), {}, city}, 2.5);

    struct Win : GameActionMessage {  // a subclass reaches the same listeners
        void BuildEvaluationParameters() override {
            evaluationParameters = EvaluationParameters(UniqueId::Create<Tags::Win>(), inn, 3);
        }
    };
    line.Broadcast(Win{});
    game.Step(2);
    EXPECT_EQ(listener.log,
              (std::vector<std::string>{"Collect(Inn) in (Bremen): 70", "Reach(Wealth) in (): 1",
                                        "Open() in (Bremen): 2.5", "Win(Inn) in (): 3"}));
    EXPECT_TRUE(GameActionMessage::Create<Tags::Open>()->Item(5).IsEmpty());
}

TEST(GameActionCache, SendsTheLastValueAfterAQuietFrame) {
    TestGame game;
    Listener& listener = game.Add<Listener>();
    GameActionCache cache;
    {
        // The reporter is gone before the cache sends anything, so cached values must not depend
        // on their owner being alive.
        struct Reporter : Tracked, MessageOwner {
            std::string OwnerName() const override { return "Reporter"; }
        } reporter;
        cache.Cache<Tags::Reach, Tags::Wealth>(reporter.Communicator(), {city}, 100);
        cache.Cache<Tags::Collect>(reporter.Communicator(), {inn, city}, 5);
        // Same verb, goal and context as the first entry: 120 replaces 100 but keeps its place
        // ahead of Collect.
        cache.Cache<Tags::Reach, Tags::Wealth>(reporter.Communicator(), {city}, 120);
    }
    cache.CacheUpdate();
    game.Step(3);
    EXPECT_TRUE(listener.log.empty());
    // The update before came too soon after the values and sent nothing; by the end of these two,
    // both have gone out.
    cache.CacheUpdate();
    cache.CacheUpdate();
    game.Step(3);
    EXPECT_EQ(listener.log,
              (std::vector<std::string>{"Reach(Wealth) in (Bremen): 120", "Collect(Inn) in (Bremen): 5"}));
}

TEST(EvaluationParameters, AreFiledByVerbAndGoals) {
    const UniqueId verb = UniqueId::Create<Tags::Collect>();
    const std::uint64_t verbAlone = std::uint64_t{Hash(verb)} << 32;
    EvaluationParameters parameters(verb);
    EXPECT_EQ(parameters.ConditionAddress(), verbAlone);
    EXPECT_EQ(parameters.TargetValues().Count(), 1);
    EXPECT_EQ(parameters.TargetGoals().Count() + parameters.TargetContexts().Count(), 0);

    parameters.AddGoal(inn, city).AddContext(city);
    EXPECT_EQ(parameters.ConditionAddress(), verbAlone);
    parameters.BuildConditionAddress();
    // Xor gives the same result in either order, which is why the other parameters with city first
    // end at the same address. Added goals count only once the address is built.
    EXPECT_EQ(parameters.ConditionAddress(), verbAlone | (Hash(inn) ^ Hash(city)));
    // The hash code takes the verb and the first goal; city, the second goal, is left out.
    EXPECT_EQ(parameters.GetHashCode(), verb.GetHashCode() ^ inn.GetHashCode());
    EvaluationParameters other(verb, city);
    other.AddGoal(inn).BuildConditionAddress();
    EXPECT_EQ(other.ConditionAddress(), parameters.ConditionAddress());

    EXPECT_EQ(EvaluationParameters().ConditionAddress(), 0u);
    EXPECT_EQ(EvaluationParameters(UniqueId()).ConditionAddress(), std::uint64_t{1} << 32);
    EXPECT_EQ(EvaluationParameters(UniqueId()).ToString(), "[100000000] > \"Count = 1\" \"\" / \"\"");
}

}  // namespace
}  // namespace Velmora
