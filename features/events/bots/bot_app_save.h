#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/bots/bot_provider_save.h"
#include "schema/save/bots/leaderboard_bot_save.h"

namespace Velmora {

class LeaderboardBot;
struct LeaderboardEntry;

// The seed of a provider's bots, and an envelope for whatever their family keeps.
class BotAppSave : public ProtocolAppSave<BotProviderSave> {
public:
    static constexpr std::size_t MAX_SAVE_SIZE = 250000;  // a larger record is discarded

    explicit BotAppSave(std::string name) : name(std::move(name)) {}

    std::string Filename() const override { return name; }
    void CreateCleanData() override;

private:
    std::string name;
};

// The bots of several leaderboards. It is no record of its own, but travels in the envelope of a BotAppSave.
class LeaderboardBotAppSave : public ProtocolAppSave<LeaderboardBotSave> {
public:
    explicit LeaderboardBotAppSave(const BotAppSave& carrier);
    void PackInto(BotAppSave& carrier) const;

    // The tokens are noted in the glossary of the record that will be stored. A bot with a row among those shown is
    // saved with that row's score: its own is a move ahead, and each start would let it gain on the player.
    void AddToSave(const std::string& leaderboardId, const std::vector<LeaderboardBot*>& bots,
                   const std::vector<LeaderboardEntry>& shown, AppSave& stored);
    bool LoadFromSave(const std::string& leaderboardId, LeaderboardBot& bot) const;
    std::vector<std::string> NamesOf(const std::string& leaderboardId) const;
};

}  // namespace Velmora
