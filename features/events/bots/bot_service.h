#pragma once

#include <deque>
#include <limits>
#include <map>
#include <optional>

#include "core/services/service_communicator_behaviour.h"
#include "engine/maths/random.h"
#include "messages/entities.h"

namespace Velmora {

class BotAppSave;
class BotService;
class BotSettingsModule;
class LeaderboardBotSettingModule;

// Says which saved bots are no longer needed. Each family of providers knows its own kind.
struct IBotDeletionConfiguration {
    virtual ~IBotDeletionConfiguration() = default;
};
struct DeleteBotSaveData : DirectMessage {
    std::shared_ptr<const IBotDeletionConfiguration> configuration;
};

// What the tables say about computer players. Each part is absent until it has been loaded.
struct BotSettings {
    std::shared_ptr<const BotSettingsModule> global;
    std::shared_ptr<const LeaderboardBotSettingModule> leaderboards;
    std::vector<GameEntityPtr> entities;  // behaviours and selections
};

// Owns computer players, and updates each of them once in a cycle that may take several frames.
class BotServiceProvider : public ProviderFor<BotService, BotServiceProvider, ServiceProvider> {
public:
    enum class StateType { Init, Idle, Update };

    // Its times are seconds of the application's real time, so it ages only while the game runs.
    class Bot {
    public:
        explicit Bot(std::string id) : id(std::move(id)) {}
        virtual ~Bot() = default;

        std::string name;
        UniqueId token;

        const std::string& ID() const { return id; }
        double Lifetime() const { return Now() - aliveTimestamp; }
        // Since its last update; -1 before the first.
        double LastLifetime() const { return lastUpdateTimestamp ? Now() - *lastUpdateTimestamp : -1; }

        void LoadLifetime(double lifetime) { aliveTimestamp = Now() - lifetime; }
        void MarkAsUpdated() { lastUpdateTimestamp = Now(); }
        void Restart() { aliveTimestamp = Now(); }

    private:
        std::string id;
        double aliveTimestamp = Now();
        std::optional<double> lastUpdateTimestamp;
    };

    static std::int32_t GenerateSeed();

    int Priority() const override { return 0; }
    StateType State() const { return state; }
    bool HasSettings() const { return state != StateType::Init && settings.global && settings.leaderboards; }
    bool IsUpToDate() const { return Now() <= nextUpdateTime; }
    std::size_t ActiveBotCount() const { return activeBots.size(); }

    template <class M>
    M* GetBot(const std::string& id) const {
        for (const auto& bot : activeBots) {
            if (bot->ID() == id) return dynamic_cast<M*>(bot.get());
        }
        return nullptr;
    }

    // --- for the service ---
    void AssignSettings(const BotSettings& newSettings);
    void UpdateBots(int maxUpdateBots);  // begins a cycle if one is due, and goes on with it

    virtual std::string SaveName() const = 0;
    bool HasSave() const { return appSave != nullptr; }
    // Providers with one save name get the same record, and keep it up to date.
    virtual void AssignSave(std::shared_ptr<BotAppSave> save);
    virtual void OnDeleteBotSaveData(std::shared_ptr<const IBotDeletionConfiguration> configuration) = 0;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) final;

protected:
    static double Now();

    virtual UniqueId BotSettingsUniqueId() const = 0;  // selects its behaviours and selections
    virtual double ProviderUpdateRate() const = 0;     // seconds from one cycle to the next
    virtual void OnAssignSave() = 0;
    virtual void OnAssignBotSettings(const GameEntityPtr& entity) = 0;
    virtual void AddToSave(BotAppSave& stored) = 0;
    virtual void BeginUpdateCycle() {}
    virtual void UpdateBot(Bot& bot) = 0;
    virtual void EndUpdateCycle() {}
    void OnSoftRestart() override;

    void DeclareBot(std::unique_ptr<Bot> bot) { pendingBots.push_back(std::move(bot)); }
    void ForceScheduleForUpdate() { nextUpdateTime = Now() - 1; }
    std::vector<Bot*> AllBots() const;
    Random& GetRandom();

    BotSettings settings;
    std::shared_ptr<BotAppSave> appSave;

private:
    static constexpr double AtOnce = std::numeric_limits<double>::lowest();

    void ActivateBots();

    std::deque<std::unique_ptr<Bot>> pendingBots, activeBots;
    StateType state = StateType::Init;
    double nextUpdateTime = AtOnce;
    std::size_t nextBot = 0;  // of the running cycle
    std::int32_t randomSeed = 0;
    std::optional<Random> random;
};

// Hands settings and records to the providers of computer players, and drives their updates.
class BotService : public ServiceCommunicatorBehaviour<BotService, BotServiceProvider> {
public:
    static constexpr int MAX_BOT_UPDATE = 10;  // for each provider and frame
    static constexpr const char* BOT_SETTINGS_UNIQUE_ID = "BotSettings";
    // After the leaderboards: a bot that finds an empty snapshot doesn't move.
    static constexpr UpdateOrder Order = UpdateOrder::Rest;

    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void OnRegister(BotServiceProvider& provider) override;
    void OnGameplayNotice();
    void OnSettingsArrived();
    void OnRecordsLoaded(const LoadDataResponse& response);

    BotSettings settings;
    int awaitedSettings = 0;
    bool allowToUpdateProviders = true;
    std::map<std::string, std::shared_ptr<BotAppSave>> records;
    // Kept for later providers: a record may be opened only after its bots have been given up.
    std::vector<std::shared_ptr<const IBotDeletionConfiguration>> deletions;
};

class BotServiceBootstrap : public Component {
public:
    void OnCreated() override { BotService::Instance(); }
};

}  // namespace Velmora
