/*
 * Makes the computer players of one leaderboard, restores them from the record and moves them
 * during a cycle. SetController comes first, because the leaderboard's id and the save name derive
 * from it. Populate then needs the settings, and it restores only from a record that is already
 * there. Each update notes the bot's row before changing its score, and saving uses those notes.
 */
#include "features/events/bots/leaderboard_bot_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/log/logger.h"
#include "core/util/random_choice.h"
#include "features/events/bots/bot_app_save.h"
#include "features/events/leaderboards/local_leaderboard_provider.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/events/bot_modules.h"

namespace Velmora {

void LeaderboardBotServiceProvider::SetController(std::shared_ptr<LeaderboardController> controller) {
    leaderboardController = std::move(controller);
    const std::string& type = leaderboardController->LeaderboardType();
    // Type "weekly" gives BotSave_weekly for each leaderboard of that type; without a type the
    // leaderboard's id gives it a record of its own.
    saveName = "BotSave_" + (type.empty() ? LeaderboardId() : type);
    MarkAsNeedsLoading();
}

const std::string& LeaderboardBotServiceProvider::LeaderboardId() const {
    return leaderboardController->Name();
}

// The controller and the save name are kept, so the record can be requested again without another
// SetController.
void LeaderboardBotServiceProvider::OnSoftRestart() {
    leaderboardData = nullptr;
    botBehaviours.clear();
    botSelections.clear();
    updatedEntries.clear();
    deletionRequests.clear();
    requiredCoverage = {};
    BotServiceProvider::OnSoftRestart();
}

// --- settings ---

UniqueId LeaderboardBotServiceProvider::BotSettingsUniqueId() const {
    return ConstsFilter::Leaderboard;
}

void LeaderboardBotServiceProvider::OnAssignBotSettings(const GameEntityPtr& entity) {
    const UniqueId& id = entity->ContentId();
    // Settings can be assigned more than once; the first entity with an id stays, and so do
    // pointers to its module.
    if (id.Is(Tags::BotBehaviour))
        botBehaviours.try_emplace(id, entity);
    else if (id.Is(Tags::BotSelection))
        botSelections.try_emplace(id, entity);
}

const LeaderboardBotSettingsEntry* LeaderboardBotServiceProvider::GetSettings(
    const UniqueId& settingsId) const {
    const auto row = settings.leaderboards ? settings.leaderboards->GetSettings(settingsId) : nullptr;
    if (!row) DebugTools::LogError("There are no settings for the bots of {0}", settingsId);
    return row.get();
}

std::vector<LeaderboardBotServiceProvider::BehaviourSet>
LeaderboardBotServiceProvider::GetFilteredBehaviourSets(const LeaderboardBotSettingsEntry& row) const {
    std::vector<BehaviourSet> sets;
    // An unknown selection, a behaviour that isn't loaded and a weight of zero or less add
    // nothing, so the draw sees only choices it can make. An empty result makes Populate add no
    // bots.
    if (const auto selection = botSelections.find(UniqueId(row.selectionId));
        selection != botSelections.end()) {
        for (const auto& choice :
             selection->second->Require<LeaderboardBotSelectionModule>().WeightedEntries()) {
            const auto behaviour = botBehaviours.find(choice->EntryUniqueIdT());
            if (behaviour != botBehaviours.end() && choice->weight > 0)
                sets.push_back(
                    {&behaviour->second->Require<LeaderboardBotBehaviourModule>(), choice->weight});
        }
    }
    if (sets.empty()) DebugTools::LogError("The selection {0} has no behaviour for bots", row.selectionId);
    return sets;
}

// --- the bots ---

void LeaderboardBotServiceProvider::Populate(std::shared_ptr<LocalLeaderboardData> data) {
    leaderboardData = std::move(data);
    const LeaderboardBotSettingsEntry* row = GetSettings(leaderboardData->Name());
    if (!row) return;
    const std::vector<BehaviourSet> sets = GetFilteredBehaviourSets(*row);
    if (sets.empty()) return;

    const auto saved = appSave ? std::make_unique<LeaderboardBotAppSave>(*appSave) : nullptr;
    for (int index = 0; index < row->botCount; ++index) {
        // Behaviours aren't saved, so they depend on repeating the draws from the saved seed. The
        // start score is drawn even if the save then replaces it; skipping that would shift the
        // draws of the bots that follow.
        LeaderboardBot& bot = AddBot(index, RandomSelectWeighted(sets, GetRandom()));
        bot.LoadScore(DrawStartScore(*row));
        if (saved) saved->LoadFromSave(LeaderboardId(), bot);
        leaderboardData->AddEntry(bot.Entry());
    }
    leaderboardData->EndAddition();
}

LeaderboardBot& LeaderboardBotServiceProvider::AddBot(int index, const BehaviourSet& set) {
    // The save finds a bot by this id, so index 3 has to be BOT_ID3 in every session.
    auto made =
        std::make_unique<LeaderboardBot>(Format("BOT_ID{0}", index), set.behaviour->GetNewBehaviour());
    LeaderboardBot& bot = *made;
    const IntRange coverage = bot.Behaviour().Coverage();
    requiredCoverage = requiredCoverage.length == 0 ? coverage : requiredCoverage.Merge(coverage);
    DeclareBot(std::move(made));
    return bot;
}

std::int64_t LeaderboardBotServiceProvider::DrawStartScore(const LeaderboardBotSettingsEntry& row) {
    return static_cast<std::int64_t>(
        std::lerp(row.minStartScore, row.maxStartScore, GetRandom().NextDouble()));
}

bool LeaderboardBotServiceProvider::CanStartUpdateCycle() const {
    return leaderboardController->DoesSourceHasEnoughCachedCoverage(requiredCoverage);
}

const LeaderboardEntry& LeaderboardBotServiceProvider::PlayerEntry() const {
    return leaderboardData->PlayerEntry();
}

void LeaderboardBotServiceProvider::UpdateBot(Bot& anyBot) {
    auto& bot = static_cast<LeaderboardBot&>(anyBot);
    updatedEntries.push_back(bot.Entry());
    // Without a snapshot the bot isn't marked as updated, so its next update still counts from the
    // one before.
    if (leaderboardController->SnapshotContent().empty()) return;
    bot.UpdateScore(PlayerEntry(), *leaderboardController);
    bot.MarkAsUpdated();
    if (logger && bot.Entry().score != updatedEntries.back().score)
        DEV_ONLY(logger->Log(
            Format("{0}: {1} to {2}\n", bot.name, updatedEntries.back().score, bot.Entry().score)));
}

// --- the record ---

void LeaderboardBotServiceProvider::OnDeleteBotSaveData(
    std::shared_ptr<const IBotDeletionConfiguration> configuration) {
    const auto* deletion = dynamic_cast<const LeaderboardBotDeletionConfiguration*>(configuration.get());
    if (!deletion) return;
    // Without a record there is nothing to delete from yet; OnAssignSave repeats the request.
    if (!appSave) return deletionRequests.push_back(std::move(configuration));
    LeaderboardBotAppSave bots(*appSave);
    bots.data.leaderboards.erase(deletion->leaderboardId);
    bots.PackInto(*appSave);
}

void LeaderboardBotServiceProvider::OnAssignSave() {
    // The base has set appSave by now, so these requests are carried out and not queued again.
    for (const auto& deletion : std::exchange(deletionRequests, {})) OnDeleteBotSaveData(deletion);
}

void LeaderboardBotServiceProvider::AddToSave(BotAppSave& stored) {
    std::vector<LeaderboardBot*> bots;
    for (Bot* bot : AllBots()) bots.push_back(static_cast<LeaderboardBot*>(bot));

    // Opening the record in use keeps the leaderboards of other providers: when A has packed its
    // bots, B opens them, adds its own, and the last to run stores both.
    LeaderboardBotAppSave save(*appSave);
    // Until it is populated, the stored bots are still the ones that count.
    if (!bots.empty()) save.AddToSave(LeaderboardId(), bots, updatedEntries, stored);
    save.PackInto(*appSave);
    stored.data.customData = appSave->data.customData;
}

}  // namespace Velmora
