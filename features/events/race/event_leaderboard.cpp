/*
 * Joins the real players of an event and its computer players in one source.
 * EventLeaderboardServiceProvider holds the lobby's rows and shares its bot list with
 * EventLeaderboardBotServiceProvider, which fills it in Populate and replaces its content when an
 * update cycle ends. A request copies lobby rows first and bots after them. Initialize has to run
 * first, since setting scores and retrieval need the source it makes.
 */
#include "features/events/race/event_leaderboard.h"

#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "features/events/bots/bot_app_save.h"
#include "simulation/modules/events/bot_modules.h"

namespace Velmora {

void EventLeaderboardServiceProvider::Initialize(Ref<IEventLeaderboardOwner> newOwner,
                                                 std::string sourceName) {
    owner = newOwner;
    leaderboardSourceMain = std::make_shared<LeaderboardSourceMain>(std::move(sourceName));
}

void EventLeaderboardServiceProvider::SetRemoteScores(std::vector<ScoreEntry> scores) {
    remoteScores = std::move(scores);
    // At once: the next move is cut to the boundaries, and would miss those who have just joined.
    leaderboardSourceMain->AdjustBoundaries(static_cast<int>(remoteScores.size()));
}

void EventLeaderboardServiceProvider::InternalUpdatePlayerScore(LeaderboardSourceMain&, std::int64_t score) {
    // Matches by id, so nothing happens until the list holds the player's row; a new list needs
    // the score set again.
    for (ScoreEntry& line : remoteScores) {
        if (line.id == playerScoreId) line.score = score;
    }
}

void EventLeaderboardServiceProvider::UpdatePlayerToken(const UniqueId& token) {
    const auto line = std::ranges::find(remoteScores, playerScoreId, &ScoreEntry::id);
    if (line != remoteScores.end()) line->token = token.RawValue();
}

void EventLeaderboardServiceProvider::UpdateSourceRetrieval() {
    MakeSourceAvailable(leaderboardSourceMain);
    CompleteSourceRetrieval();
    if (owner) owner->OnSourceReady();
}

void EventLeaderboardServiceProvider::OnSourceDataRequested(LeaderboardSource& source,
                                                            const SourceRequest& request) {
    source.AdjustBoundaries(static_cast<int>(remoteScores.size()));
    // With 4 lobby rows and 6 bots, a request {0, 10} is cut to {0, 4}, and the bots take
    // positions 4 to 9, past the boundaries. They follow range.End() whatever the range is, so it
    // has to reach the last lobby row.
    const IntRange range = source.GetAjustedCoverage(request.coverage);
    LeaderboardSection section(range.start);
    for (int index = range.start; index < range.End(); ++index)
        section.Add(remoteScores[index].ToLeaderboardEntry());
    for (const LeaderboardEntry& bot : *botScores) section.Add(bot);
    OnSourceDataReceived(source, std::move(section));
}

// --- the computer players ---

void EventLeaderboardBotServiceProvider::AssignSave(std::shared_ptr<BotAppSave> save) {
    LeaderboardBotServiceProvider::AssignSave(std::move(save));
    onBotLoaded();
}

void EventLeaderboardBotServiceProvider::Populate(const UniqueId& botSettingsId,
                                                  std::shared_ptr<std::vector<LeaderboardEntry>> entries) {
    // Stored before the early returns, because EndUpdateCycle writes through it.
    botEntries = std::move(entries);
    const LeaderboardBotSettingsEntry* row = GetSettings(botSettingsId);
    if (!row) return;
    const std::vector<BehaviourSet> sets = GetFilteredBehaviourSets(*row);
    if (sets.empty()) return;

    const LeaderboardBotAppSave saved(*appSave);
    const std::vector<UniqueId> tokens = settings.global->GenerateListOfTokens(eventFilterId);
    std::vector<std::string> names = settings.global->GenerateListOfNames(eventFilterId);
    // Names of saved bots are taken out, so that a new bot can't get one of them.
    for (const std::string& taken : saved.NamesOf(LeaderboardId())) std::erase(names, taken);

    for (int index = 0; index < row->botCount; ++index) {
        LeaderboardBot& bot = AddBot(index, SelectWeightedByIndex(sets, index, row->botCount));
        if (!saved.LoadFromSave(LeaderboardId(), bot)) {
            if (names.empty() || tokens.empty()) {
                DebugTools::LogError("There is no name or no token left for a bot of {0}", botSettingsId);
            } else {
                const std::string name = RandomSelect(names);
                // A name is given once, while tokens may repeat.
                std::erase(names, name);
                bot.LoadNameAndToken(name, RandomSelect(tokens));
            }
            bot.LoadScore(DrawStartScore(*row));
        }
        // Appends, so a second call on the same list would add the bots again.
        botEntries->push_back(bot.Entry());
    }
    // Has the names and scores just drawn saved, so that a later run can load them instead of
    // drawing others.
    MarkAsNeedsSaving();
}

}  // namespace Velmora
