/*
 * Sends actions to a small provider and compares its totals and deltas after each flush. The game
 * has to step after the provider is added, so that the service indexes its tags, and again before
 * a flush, so that the actions arrive.
 */
#include <gmock/gmock.h>

#include "core/actions/game_action_message.h"
#include "core/testing/test_game.h"
#include "services/statistics/statistics_service.h"

using namespace Velmora;

namespace {

class VerbCounter final : public StatisticsServiceProvider {
public:
    VerbCounter() {
        relevantTags = {TagContainer::Create({Tags::Open}), TagContainer::Create({Tags::Tap})};
        // Without this the service would not look at the tags, and nothing would be counted.
        relevantTagsAreDirty = true;
    }
    int Priority() const override { return 0; }
    void ProcessMessage(const GameActionMessage& action) override {
        AddPendingStatistic({action.Verb().GetTagContainer(), static_cast<int>(action.TargetValue())});
    }
    std::vector<std::pair<int, int>> TotalsAndDeltas() const {
        std::vector<std::pair<int, int>> figures;
        for (const StatisticReport& report : reports) figures.emplace_back(report.total.count, report.delta);
        return figures;
    }
};

TEST(Statistics, CountTheActionsThatAProviderTracks) {
    using testing::ElementsAre, testing::Pair;
    using enum StatisticFlushType;
    TestGame game;
    auto& counter = Application::Current().GetWorld().Create("Counter").Add<VerbCounter>();
    game.Step();
    MessageCommunicator& bus = Bus();
    GameActionMessage::Broadcast<Tags::Open>(bus, {}, 2);
    GameActionMessage::Broadcast<Tags::Open>(bus, {}, 3);
    GameActionMessage::Broadcast<Tags::Tap>(bus);
    // Nobody tracks Close, so the search ends there and the Tap behind it isn't counted.
    GameActionMessage::Broadcast<Tags::Close, Tags::Tap>(bus);
    game.Step(2);
    EXPECT_TRUE(counter.FlushPendingStatistics(BuildReport));
    // The two Open actions add up to 2 + 3 = 5, and Tap counts 1 by default.
    EXPECT_THAT(counter.TotalsAndDeltas(), ElementsAre(Pair(5, 5), Pair(1, 1)));

    GameActionMessage::Broadcast<Tags::Open>(bus);
    game.Step(2);
    counter.FlushPendingStatistics(BuildReport | IncludeUnchanged);
    // Open grows from 5 to 6, a delta of 1; Tap is listed unchanged with 0.
    EXPECT_THAT(counter.TotalsAndDeltas(), ElementsAre(Pair(6, 1), Pair(1, 0)));
    EXPECT_FALSE(counter.FlushPendingStatistics(BuildReport));
}

}  // namespace
