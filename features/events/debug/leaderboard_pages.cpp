/*
 * Draws the debug pages for the leaderboard service and for the local leaderboards. The service
 * page walks from controllers and their requirements to providers and their sources, then offers
 * buttons that broadcast a ceremony or collected rent. The local page shows the stored entries,
 * can send a higher player score, and can start the test leaderboard while there are no sources.
 * The free functions at the top each draw or format one item for these pages.
 */
#include <charconv>

#include "features/events/bots/leaderboard_gameplay_provider.h"
#include "features/events/debug/event_pages.h"

namespace Velmora {

namespace {

void DrawController(const std::string& list, const LeaderboardController& controller,
                    DebugMenuContext& context) {
    const std::string title = Format(
        "{0}: Rq: {1} / {2}, Fulfilled: {3}", controller.Name(), controller.SourcesRequirements().size(),
        controller.ExpectedRequirementCount(), !controller.HasUnfulfilledRequirements());
    // The list name is part of the key, so a controller of the same name among the pending and the
    // active ones gets two distinct categories.
    const auto category = context.AddCategory(list + controller.Name(), title);
    if (!category) return;
    for (const auto& requirement : controller.SourcesRequirements())
        context.AddLabel(Format("[{0}] {1}", requirement.fulfilled, requirement.name));
}

// A negative position means that the player has no entry; the entry argument is then ignored.
std::string PlayerLine(int position, const LeaderboardEntry& entry) {
    return position < 0 ? "NO PLAYER ENTRY"
                        : Format("Player: [{0}] {1} '{2}'", position, entry.score, entry.ownerId);
}

void DrawSource(const LeaderboardSource& source, DebugMenuContext& context) {
    const auto* main = dynamic_cast<const LeaderboardSourceMain*>(&source);
    const std::string key = "LeaderboardSource-" + source.Name();
    const auto category =
        context.AddCategory(key, Format("[{0}] {1}: [{2} - {3}]", main ? "MAIN" : "ADDI", source.Name(),
                                        source.Boundaries().start, source.Boundaries().End()));
    if (!category) return;
    if (main) {
        const int position = main->PlayerPosition();
        // PlayerEntry is asked only when there is a position; otherwise an empty entry fills the
        // argument.
        context.AddLabel(PlayerLine(position, position < 0 ? LeaderboardEntry() : main->PlayerEntry()));
    }
    // The data may have gaps, so only the ranges it reports are walked and no index between them
    // is read.
    std::vector<IntRange> ranges;
    source.PartialData().GetAllRanges(ranges);
    for (const IntRange& range : ranges) {
        const auto section = context.AddCategory(Format("{0}[{1} - {2}]", key, range.start, range.End()));
        // End() is exclusive: a range with start 20 and End() 40 shows the rows 20 to 39, though
        // its title reads [20 - 40]. A section that comes back false ends the loop before the
        // first row.
        for (int index = range.start; section && index < range.End(); ++index)
            context.AddLabel(Format("[{0}] {1}", index, source.PartialData()[index].ToString()));
    }
}

// Calls both handlers itself instead of waiting for the loading notices. The order matters: the
// first creates the leaderboard, and the second returns early when there is none to populate. The
// bots then wait only for the controller to be registered.
void StartTestLeaderboard(SceneObject& owner) {
    auto& test = owner.Add<TestLeaderboardGameplayProvider>();
    test.ReceiveFinalizeNotice({});
    test.ReceiveLoadingFinished({});
}

}  // namespace

void LeaderboardServiceEntryMenuPage::Draw(LeaderboardService& service, DebugMenuContext& context) {
    if (const auto category = context.AddCategory("Pending Controllers")) {
        for (const auto& pending : service.PendingControllers())
            DrawController("Pending-", *pending.controller, context);
    }
    if (const auto category = context.AddCategory("Active Controllers")) {
        for (const auto& controller : service.ActiveControllers())
            DrawController("Active-", *controller, context);
    }
    for (const auto& provider : service.GetAllProviders()) {
        const auto category =
            context.AddCategory(Format("{0}/{1}", provider.Name(), provider.ClassType().GetType().Name()));
        if (!category) continue;
        context.AddLabel(Format("State: {0}", EnumName(provider.Status())));
        for (const auto& [name, source] : provider.AvailableSources()) DrawSource(*source, context);
    }

    MessageCommunicator& communicator = service.Communicator();
    if (context.AddButton("Trigger Leaderboard Ceremony"))
        communicator.Broadcast(ShowLeaderboardClaimCeremony{});
    for (const int amount : {2000, 10000, 50000}) {
        if (context.AddButton(Format("Add {0} in collected rent", amount)))
            communicator.Broadcast(AddVuruvodirRent{.amount = amount});
    }
    const auto indent = context.DoIndent(1);
    context.AddLabel("Custom amount:");
    const std::string typed = context.AddInput("SoftCurrency.CurrencyValue");
    if (context.AddButton("Add custom amount")) {
        // Text that does not start with a digit, or a number too large for 64 bits, leaves the
        // amount at 0; "12abc" gives 12.
        std::uint64_t amount = 0;
        std::from_chars(typed.data(), typed.data() + typed.size(), amount);
        // Clamped before the cast, since the message carries an int: 3000000000 becomes
        // 2147483647.
        amount = std::min<std::uint64_t>(amount, std::numeric_limits<int>::max());
        communicator.Broadcast(AddVuruvodirRent{.amount = static_cast<int>(amount)});
    }
}

void LeaderboardLocalEntryMenuPage::Draw(LocalLeaderboardProvider& provider, DebugMenuContext& context) {
    // The button is not even added once a source exists, so a second test leaderboard is not
    // started from here.
    if (provider.SourceDatas().empty() && context.AddButton("Start the test leaderboard"))
        StartTestLeaderboard(provider.Object());
    const auto sources = context.AddCategory("Active sources");
    if (!sources) return;
    for (const auto& [id, data] : provider.SourceDatas()) {
        const auto category = context.AddCategory(id.RawValue());
        if (!category) continue;
        context.AddLabel(PlayerLine(data->PlayerPosition(), data->PlayerEntry()));
        // A negative score counts as 0, so -1 leads to 100 and 250 leads to 350.
        const std::int64_t score = std::max<std::int64_t>(data->PlayerEntry().score, 0) + 100;
        // The key is built from the id alone and stays the same while the score in the title
        // changes.
        if (context.AddButton(Format("LeaderboardSource-{0}-PlayerScore", id),
                              Format("Send Updated Score: [{0}]", score)))
            Bus().Send(UpdatePlayerScore{.leaderboardId = id, .score = score});
        const auto rows = context.AddCategory(Format("{0}-ShowData", id), "Show data");
        for (std::size_t index = 0; rows && index < data->Entries().size(); ++index)
            context.AddLabel(Format("[{0}] = {1}", index, data->Entries()[index].ToString()));
    }
}

}  // namespace Velmora
