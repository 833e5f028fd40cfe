/*
 * Packs the bots of several leaderboards into the envelope of a provider's record and reads them
 * back. Constructing a LeaderboardBotAppSave unpacks the envelope into its own data, on which the
 * lookups and AddToSave then work. Changes reach the carrier only through PackInto, so a caller
 * that edits the data must finish with it.
 */
#include "features/events/bots/bot_app_save.h"

#include "core/log/debug_tools.h"
#include "features/events/bots/leaderboard_bot.h"

namespace Velmora {

void BotAppSave::CreateCleanData() {
    ProtocolAppSave::CreateCleanData();
    data.seed = BotServiceProvider::GenerateSeed();
}

LeaderboardBotAppSave::LeaderboardBotAppSave(const BotAppSave& carrier) {
    if (!carrier.data.customData) return;
    try {
        if (const auto packed = carrier.data.customData->Unpack<LeaderboardBotSave>()) data = *packed;
    } catch (const InvalidMessageError& error) {
        DebugTools::LogError("The saved bots start afresh: {0}", error.what());
    }
    TryUpgrading();
}

void LeaderboardBotAppSave::PackInto(BotAppSave& carrier) const {
    carrier.data.customData = Any::Pack(data);
}

void LeaderboardBotAppSave::AddToSave(const std::string& leaderboardId,
                                      const std::vector<LeaderboardBot*>& bots,
                                      const std::vector<LeaderboardEntry>& shown, AppSave& stored) {
    std::vector<LeaderboardBotEntry>& entries = data.leaderboards[leaderboardId].botEntries;
    // The list is rebuilt, so bots that were not passed in drop out, while other leaderboards keep
    // theirs.
    entries.clear();
    for (const LeaderboardBot* bot : bots) {
        LeaderboardBotEntry& entry = entries.emplace_back();
        entry.ownerId = bot->ID();
        const int row = IndexOfOwner(shown, bot->ID());
        // With 500 in the shown row and 540 in the bot, 500 is saved; a bot without a shown row
        // has its own score saved.
        entry.score = (row >= 0 ? shown[row] : bot->Entry()).score;
        entry.lifetime = static_cast<float>(bot->Lifetime());
        entry.name = bot->name;
        entry.tokenUniqueId = bot->token.IsEmpty() ? 0 : stored.SaveUniqueId(bot->token);
    }
}

// Matches by owner id and takes the first hit. Without one the bot is left untouched, so whatever
// the caller set beforehand stays.
bool LeaderboardBotAppSave::LoadFromSave(const std::string& leaderboardId, LeaderboardBot& bot) const {
    if (!data.leaderboards.contains(leaderboardId)) return false;
    for (const LeaderboardBotEntry& entry : data.leaderboards.at(leaderboardId).botEntries) {
        if (entry.ownerId != bot.ID()) continue;
        bot.LoadNameAndToken(entry.name, RetrieveUniqueId(entry.tokenUniqueId));
        bot.LoadScore(entry.score);
        bot.LoadLifetime(entry.lifetime);
        return true;
    }
    return false;
}

std::vector<std::string> LeaderboardBotAppSave::NamesOf(const std::string& leaderboardId) const {
    std::vector<std::string> names;
    if (!data.leaderboards.contains(leaderboardId)) return names;
    for (const LeaderboardBotEntry& entry : data.leaderboards.at(leaderboardId).botEntries)
        names.push_back(entry.name);
    return names;
}

}  // namespace Velmora
