#pragma once

#include <optional>

#include "engine/base/ordered_set.h"
#include "features/shop/service/reward_handler.h"
#include "schema/gifts/gift_data.h"
#include "services/backend/backend_service.h"

namespace Velmora {

struct GiftCeremonyMessage;

// Delivers what was put into the player's account at the backend, each gift once. The backend's copy goes only
// when a save holds the goods.
class BackendGiftServiceProvider : public BaseBackendServiceProvider {
public:
    static constexpr const char* GIFTS_KEY = "Gifts";

    void OnUpdate() override;
    void OnPostLoginProcess(BackendUserServiceProvider& loginProvider) override;
    void OnGameSessionOpen(const GameSessionOpen& session) override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const AppSaveList& saves) override;

    // For developers: delivers a GiftDataList in JSON, whether or not its gifts were claimed before.
    void ProcessGift(const std::string& json);

private:
    enum class Outcome { Delivered, Later, Unknown };

    void SetupCommunicatorCallback() override;
    void ReadGifts();
    void StorePendingGifts(const std::string& text);
    void ClearPendingGifts();

    void ProcessGifts();
    void FindGoods(const std::vector<GiftData>& gifts);
    bool CanBePresented(const GiftData& gift) const;
    Outcome Deliver(const GiftData& gift, const Completion& delivery);
    void AskForGiftCeremony();
    void OnGiftCeremony(const GiftCeremonyMessage& message);

    RewardHandler rewardHandler{"Gift"};
    std::string playerTitleId;
    UniqueId currentSessionContext;
    bool needsReading = false;
    bool needsProcessing = false;
    bool isPlaying = false;

    std::optional<GiftDataList> pendingGifts;  // read from the backend
    std::vector<std::string> claimedGifts;
    GiftDataList savedGifts;          // claimed, but waiting for their city, ceremony or tables
    OrderedSet<UniqueId> knownGoods;  // those of the gifts that the tables have today
};

}  // namespace Velmora
