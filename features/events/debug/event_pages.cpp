/*
 * Draws two debug pages: one for the list of live events and its kill switches, one for the
 * providers that play those events. The second page hands each provider of races to
 * VuruvodirServiceMenuPage, a short-lived helper that lists the races, their entries and their
 * logs. Everything is read from the live objects during Draw, and the pages keep no state of their
 * own. Buttons and toggles act directly on those objects or broadcast a message, so using them
 * changes the running game.
 */
#include "features/events/debug/event_pages.h"

#include "core/time/time_service.h"
#include "core/util/string_utils.h"
#include "features/events/kill_switches.h"
#include "features/events/race/vuruvodir.h"
#include "features/events/race/vuruvodir_service_provider.h"

namespace Velmora {

namespace {

// Joins the names of the flags that are set, for example "RemoteDataLoaded, BotPopulated". The
// first pair is spelled out because the element type of the list is deduced from it; the bare
// braces after it take that type.
std::string FlagNames(const Vuruvodir::LoadingStatus& status) {
    std::string names;
    for (const auto& [isSet, name] : {std::pair(status.remoteDataLoaded, "RemoteDataLoaded"),
                                      {status.scoreIdRetrieved, "ScoreIdRetrieved"},
                                      {status.leaderboardSourceReady, "LeaderboardSourceReady"},
                                      {status.botScoresLoaded, "BotScoresLoaded"},
                                      {status.botPopulated, "BotPopulated"},
                                      {status.cursorMoved, "CursorMoved"}}) {
        if (isSet) names += (names.empty() ? "" : ", ") + std::string(name);
    }
    return names.empty() ? "Nothing" : names;
}

// The page of one provider of rent races. Keys begin with an id, since several races share the page.
class VuruvodirServiceMenuPage {
public:
    // Only references are kept, so provider and context must outlive the page. The caller makes
    // one for a single Draw.
    VuruvodirServiceMenuPage(VuruvodirServiceProvider& provider, DebugMenuContext& context)
        : provider(provider), context(context) {}

    void Draw() {
        context.AddLabel(Format("Vuruvodir occurring: {0}", provider.CurrentVuruvodirs().size()));
        for (const auto& [id, race] : provider.CurrentVuruvodirs()) {
            const auto category = context.AddCategory(id);
            // This keeps finished races away from DrawVuruvodir, which looks up the phase after
            // the current one. Such a race still gets its category, but an empty one.
            if (category && race->Phase() != EventPhases::Finished) DrawVuruvodir(id, *race);
        }
        context.DoSpace();
        DrawLog(provider.EventEntityId().RawValue(), "Request logs: (first is newer)",
                provider.RequestLogger(), true);
    }

private:
    void DrawVuruvodir(const std::string& id, Vuruvodir& race) {
        const EventPhases phase = race.Phase();
        context.AddLabel(Format("Event: {0}\nlobbyId: {1}\nscoreId: {2}\nEvent phase: {3}", id,
                                race.LobbyId(), race.ScoreId(), EnumName(phase)));
        // A phase ends where the next one starts, so this relies on the values of EventPhases
        // being consecutive and in the order of time. A phase inserted out of order would show a
        // wrong end.
        const DateTime end = race.GetEvent().StartOf(static_cast<EventPhases>(static_cast<int>(phase) + 1));
        context.AddLabel(Format("  {0} phase ends at {1}, in {2}", EnumName(phase), end,
                                ToReadableDate(end - TimeService::UtcNowTime())));
        context.AddLabel(
            Format("Loading status: {0}\nPlayer score: {1}", FlagNames(race.Status()), race.Score()));
        if (race.IsPlayable())
            context.AddLabel("Next scores update in " + ToReadableDate(race.NextScoresUpdateTime()));

        if (context.AddButton(id + "-Claim", "Try Get Rewards"))
            provider.Communicator().Broadcast(ShowLeaderboardClaimCeremony{});
        context.DoSpace();
        if (context.AddButton(id + "-Fetch", "Force get latest scores")) race.GetLatestEntries();
        context.DoSpace();
        // The entries are ranked and formatted only if the category comes back true, which spares
        // the work otherwise.
        if (const auto board = context.AddCategory(id + "-Board", "Player entries:"))
            context.AddLabel(PlayerEntries(race));
        // The log is asked of the provider, not of the race; the id serves only to keep the keys
        // of the category and the button apart.
        DrawLog(id, "Bot last logs:", *provider.BotLogger(), false);
    }

    // Builds the whole board as one text. Rewards are looked up by event id and position, so they
    // follow the rank an entry has now.
    std::string PlayerEntries(const Vuruvodir& race) const {
        const std::vector<LeaderboardEntry> entries = race.RankedEntries();
        std::string text = Format("entries count: {0}\n", entries.size());
        for (const LeaderboardEntry& entry : entries) {
            text += Format("[pos: {0} - name: {1} - token: {2} - score: {3} | id:{4}]\n   Rewards: ",
                           entry.position, entry.name, entry.token, entry.score, entry.ownerId);
            for (const Reward& reward : provider.GetRewardsAtPosition(race.GetEvent().id, entry.position))
                text += reward.ToString() + " ";
            text += " \n---- \n";
        }
        return text;
    }

    // Shows a log as one label, with a button that clears it. Nothing is put between the entries,
    // so a separator has to be part of the entry itself.
    void DrawLog(const std::string& key, const std::string& title, Logger& log, bool isNewestFirst) {
        const auto category = context.AddCategory(key + "-Log", title);
        if (!category) return;
        // Clearing comes before the entries are read, so the text below already reflects it in the
        // same draw.
        if (context.AddButton(key + "-Clear", "Clear logs")) log.Clear();
        std::string text;
        // Inserting at 0 reverses the log and inserting at the end keeps its order: entries A, B,
        // C give "CBA" with isNewestFirst and "ABC" without.
        for (const std::string& entry : log.Entries()) text.insert(isNewestFirst ? 0 : text.size(), entry);
        context.AddLabel(text);
    }

    VuruvodirServiceProvider& provider;
    DebugMenuContext& context;
};

}  // namespace

// The provider can be null. The general status is shown even then, while everything after it needs
// a provider.
void EventServiceMenuPage::Draw(EventService& service, DebugMenuContext& context) {
    EventServiceProvider* provider = service.GetFirstValidProvider();
    if (provider)
        context.AddLabel(
            Format("Environment: {0}\n Url: {1}", provider->Environment(), provider->EnvironmentUrl()));
    context.AddLabel(Format("General status -  started: {0} | is loading occurring: {1}", service.IsStarted(),
                            service.IsLoadingOccurring()));
    if (!provider) return;

    if (const auto category = context.AddCategory("Kill switch statuses")) {
        const Ref switches(&provider->GetKillSwitches());
        for (const auto& [feature, killSwitch] : switches->All()) {
            // The callback holds its own copy of the Ref and so depends on no local variable of
            // this Draw.
            context.AddToggle(feature, killSwitch.active, [switches](std::string_view key, bool active) {
                switches->OverrideKillSwitch(std::string(key), active);
            });
        }
    }
    context.AddLabel(Format("Server time: {0}", TimeService::UtcNowTime()));
    if (provider->IsReady()) {
        context.AddLabel("Remaining time before next GetEvents(): " +
                         ToReadableDate(provider->RemainingTimeBeforeNextUpdate()));
    }
    if (const auto list = context.AddCategory("Events")) {
        for (const LiveEvent& event : provider->Events()) {
            if (const auto category = context.AddCategory("Event > " + event.id))
                context.AddLabel(event.FullDescription());
        }
    }
    context.DoSpace();
    // Placed after the loop over the events, so the list is not emptied while it is being walked.
    if (context.AddButton("Delete all the events (You need to restart the game after that)"))
        provider->DeleteAllEvents();
}

void EventGameplayServiceMenuPage::Draw(EventGameplayService& service, DebugMenuContext& context) {
    context.AddLabel(Format("General status -  are providers enabled: {0}", service.AreProvidersEnabled()));
    for (auto& provider : service.GetAllValidProviders()) {
        const auto category = context.AddCategory(provider.ClassType().GetType().Name());
        // Each valid provider gets a category named after its class, but only those that prove to
        // be race providers have contents to draw.
        auto* races = dynamic_cast<VuruvodirServiceProvider*>(&provider);
        if (category && races) VuruvodirServiceMenuPage(*races, context).Draw();
    }
}

}  // namespace Velmora
