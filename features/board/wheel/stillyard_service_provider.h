/*
 * Declares the object that the wheel's users talk to and that the loading steps drive. It holds
 * what the cities share, such as the coffer and the prices, while each city's set lives in its own
 * wheel; questions about the set are passed to the wheel of activeCity. A spin changes both sides:
 * the wheel moves on and the coffer grows.
 */
#pragma once

#include "features/board/board_provider.h"
#include "features/board/wheel/stillyard_city_service_provider.h"
#include "messages/board_status.h"
#include "messages/city.h"
#include "simulation/player/wallet.h"

namespace Velmora {

struct EntityInInventoryResponse;
struct GameEntityByIdResponse;

// The card wheel: it makes a wheel for each city, takes the price of spins, hands out what was won, keeps the coffer, and ends the day.
class StillyardServiceProvider final : public BoardProvider, public IStillyardController {
public:
    const Wallet& Coffer() const { return coffer; }
    StillyardCityServiceProvider* CityProvider() const;  // of the open city, or nullptr
    Currency GetClaimCost(int offset) const;             // 0 is the next spin

    std::shared_ptr<IPlayerProxy> Player() const override { return player; }
    int CityLevel() const override;
    std::vector<GameEntityPtr> AvailableCards() override;
    int SetNumber() const override;
    StillyardInfoOddsPopupData InfoPopupData() const override;
    int TotalAvailableCardsCount() const override;
    bool IsClaimed(int cardIndex) const override;
    bool IsWon(int cardIndex) const override;
    int RewardIndex() const override;
    bool HasRewardToClaim() const override;
    bool HasCardsToClaim() const override;
    bool HasFreeClaimAvailable() const override;
    bool HasAdClaimAvailable() const override;
    Currency NextDrawCost() const override { return GetClaimCost(0); }
    Currency NextCofferGain() const override;
    // Counts just the currency that the next spin would add; amounts in other currencies are left
    // out.
    std::uint64_t CofferValue() const override { return coffer.GetCurrencyAmount(NextCofferGain().type); }
    TimeSpan TimeLeftUntilReset() const override;
    void RequestReset() override;
    void EnsureNextDrawIsValid() override;
    // The completion may run before this returns, as with a free or refused spin, or later, when
    // the withdrawal is answered.
    void TryPaidClaiming(Completion completion) override;
    void ClaimWithAd(bool isAdWatched, Completion completion) override;
    void ClaimReward(Completion completion) override;

    // Asked on each update, so a day can end while the game is running, without a timer.
    void OnUpdate() override { RequestReset(); }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    bool ReceiveLoadedData(AppSave& save) override;
    void ReceiveFinalizeNotice(const GameLoadingFinalizeNotice&) override;
    void ReceiveLoadingFinished(const GameLoadingFinishedNotice&) override;
    void ReceiveChangeContextNotice(const GameLoadingChangeContextNotice&) override;

private:
    void SetupCommunicatorCallback() override;
    void OnPrerequisiteNotice();
    void OnEntities(const GameEntityByIdResponse& response);
    void AddCitySetup(const GameEntityPtr& setup);
    void OnInventory(const EntityInInventoryResponse& response);
    void OnMetrics(const GetAllCityMetricsResponse& response);

    bool PrepareSpin();
    void FinishClaimTransaction(TransactionStatus status);
    void FinishSpin(bool isBonus);
    void Award(const GameEntity& card);

    // Set by PlayerSessionOpen, and the key with which CityProvider searches cityProviders.
    UniqueId activeCity;
    Wallet coffer;
    std::shared_ptr<IPlayerProxy> player;
    // Empty until the first answer, and replaced whole by each later one.
    std::optional<GetAllCityMetricsResponse> metrics;
    std::vector<GameEntityPtr> allEntities, customCards;  // the custom cards are the tax cards
    // The cost and gain cards may be null; prices and gains then fall back to soft currency.
    GameEntityPtr feature, paidClaimCost, paidClaimGainCard;
    OrderedMap<UniqueId, Ref<StillyardCityServiceProvider>> cityProviders;
    // Shared ownership keeps a request alive until OnMetrics replies to it.
    std::vector<std::shared_ptr<const RequestStillyardGameplay>> waitingForMetrics;
    // Has a value just while a payment is under way; new spins are refused and resets put off
    // until it is empty.
    std::optional<Completion> pendingTransactionCompletion;
    // Inventory answers still to come; loading is reported as finished when it reaches 0.
    int cityInventoryRequestCount = 0;
    // The first keeps an unloaded coffer out of the save, the second holds back resets while a
    // city loads.
    bool isCofferLoaded = false, isPlayable = false;
};

}  // namespace Velmora
