#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "messages/card_packs.h"
#include "messages/entities.h"
#include "simulation/modules/card_packs/card_pack_reports.h"

namespace Velmora {

class CardPackService;
class RewardCardServiceProvider;

// The buildings and properties of the session, from which packs are drawn.
class CardPackServiceProvider : public ProviderFor<CardPackService, CardPackServiceProvider> {
public:
    int Priority() const override { return 0; }
    void Clean() override { currentEntityList.clear(); }

    void SetCurrentEntityList(std::vector<GameEntityPtr> entities) {
        currentEntityList = std::move(entities);
    }
    std::vector<GameEntityPtr> GetUnlockedEntities() const;

private:
    void OnSoftRestart() override { Clean(); }

    std::vector<GameEntityPtr> currentEntityList;
};

// Opens every pack that the player gets, one at a time and in the order of arrival: draws its content, has
// it granted, and tells the screens. Packs that arrive during loading wait until the game is playable.
class CardPackService : public ServiceCommunicatorBehaviour<CardPackService, CardPackServiceProvider> {
public:
    const std::optional<CardPackGenerationReport>& LastReport() const { return lastReport; }

private:
    struct QueuedPack {
        UniqueId id;
        std::shared_ptr<const CollectCardPackRewardRequest> request;
        bool needsAnswer = true;
    };
    struct Opening {
        QueuedPack pack;
        bool skipCeremony = false;
        CardPackOpeningCeremonyTriggerMessage ceremony;
    };

    void SetupCommunicatorCallback() override;
    void OnAwake() override;

    void QueuePacks(const CollectCardPackRewardRequest& request, const std::vector<Reward>& packs);
    void ProcessRequestQueued();
    void ProcessCardPackResponse(const GameEntityByIdResponse& response);
    void GenerateRewards(const GameEntityPtr& pack);
    void OnCardPackResponseReceived(const StoreAvailableRewardResponse& response);
    void CardPackProcessFailed();
    void OnCardPackOddsReportRequest(const CardPackOddsReportRequest& request);
    std::vector<GameEntityPtr> Pool() const;

    std::deque<QueuedPack> cardPackRequests;
    std::optional<Opening> opening;
    OrderedMap<UniqueId, GameEntityPtr> cardPacksPooled;
    std::optional<CardPackGenerationReport> lastReport;

    Ref<RewardCardServiceProvider> rewardProvider;
    std::shared_ptr<const IInventory> activeInventory;
    bool hasPool = false;
    bool isPlayable = false;
};

}  // namespace Velmora
