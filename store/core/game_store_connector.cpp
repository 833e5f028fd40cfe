/*
 * Answers the shop module's requests with rows from the store's tables and carries purchases to
 * the game through the bridges. PrepareGrant stores the player's figures and the card list, and
 * GiveItem builds the grant from just those, so it must follow the PrepareGrant of the same
 * purchase with no other in between. Results come through callbacks that may run later than the
 * call, so lambdas that use the connector hold a Ref and test it first. Trouble found before the
 * reward is sent changes nothing in the game; afterwards the granted part is taken back where
 * possible.
 */
#include "store/core/game_store_connector.h"

#include "core/time/time_service.h"
#include "core/util/safe_invoke.h"
#include "store/bridges/ads_bridge.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/content_overrider.h"
#include "store/core/game_store.h"
#include "store/core/store_grant.h"
#include "store/database/game_store_database.h"
#include "store/shop/cooldowns.h"
#include "store/shop/requirements.h"

namespace Velmora {
namespace {

GameStoreDatabase& Database() {
    return GameStoreDatabase::Current();
}

StoreCurrencyType CurrencyOf(const IShopItem& item) {
    return static_cast<StoreCurrencyType>(item.GetCurrencyTypeID());
}

// Undoes a grant of which a part has failed. Cards can't be taken back: once one has arrived, the purchase stands.
bool TryTakeBack(const std::vector<RewardData>& granted) {
    // Checked before the loop, so no currency is withdrawn when a card is among the parts. With
    // 100 gems and one card granted, the answer is false and the player keeps both.
    if (std::ranges::count(granted, StoreRewardType::Card, &RewardData::type) > 0) return false;
    for (const RewardData& reward : granted)
        WalletBridge::Instance().WithDrawCurrency(reward.quantity, *CurrencyOfReward(reward.type), {});
    return true;
}

// What the player reads; empty where the screen or another message says it already.
const char* NoticeOf(ShopFailureReason reason) {
    switch (reason) {
        case ShopFailureReason::ItemNotFound:
        case ShopFailureReason::ItemNotAvailable:
        case ShopFailureReason::MaxBuyCountReached:
            return "GAMESTORE_FAILED_OVER";
        case ShopFailureReason::AdNotAvailable:
            return "GAMESTORE_FAILED_NO_VIDEO";
        case ShopFailureReason::GiveItemError:
            return "GAMESTORE_FAILED_NOT_GIVEN";
        default:
            return "";
    }
}

}  // namespace

GameStoreConnector::GameStoreConnector(GameStoreItemContentOverrider& overrider) : overrider(&overrider) {
    CommunicationBridge::Instance().onGameUnloading.Add(&keeper, &ShopRecordKeeper::UploadNow);
}

// --- items ---

ShopItems GameStoreConnector::GetAllItems(int shopId) {
    // A shopId that is neither card pack nor endless is taken for the offers shop, here and in the
    // two methods below.
    if (shopId == SHOPID_CARDPACK) return Database().GetAllCardPackItems();
    return shopId == SHOPID_ENDLESS ? Database().GetAllEndlessItems() : Database().GetAllOffersItems();
}

ShopItems GameStoreConnector::GetAvailableItems(int shopId, ShopItems memory) {
    // The time is read once, when the lambda is made, so that the requirements of all rows are
    // judged at the same moment.
    const auto isOffered = [now = GetServerTime()](const StoreItemRow& item) {
        return ValidateRequirements(item.GetShopRequirements(), item.ShopId(), now);
    };
    if (shopId == SHOPID_CARDPACK)
        return Database().GetAvailableCardPacks(PlayerDataBridge::LatestPlayerDataSnapshot().currentCity,
                                                isOffered);
    // Only the offers use memory; the other two shops ignore it.
    return shopId == SHOPID_ENDLESS ? Database().GetAvailableEndless(isOffered)
                                    : Database().GetAvailableOffers(isOffered, std::move(memory));
}

ShopItemPtr GameStoreConnector::TryGetItem(int shopId, int itemId) {
    if (shopId == SHOPID_CARDPACK) return Database().TryGetCardPackItemData(itemId);
    if (shopId == SHOPID_ENDLESS) return Database().TryGetEndlessItemData(itemId);
    return Database().TryGetOffersItemData(itemId);
}

bool GameStoreConnector::CanBeBoughtNow(int shopId, const IShopItem& item) {
    // Compares addresses, not ids: item must be the very row the database hands out, and an equal
    // copy counts as unavailable. The cast comes after this test, so it is reached only for a row
    // from that list.
    return std::ranges::count(GetAvailableItems(shopId, {}), &item, &ShopItemPtr::get) > 0 &&
           !IsInCooldown(dynamic_cast<const StoreItemRow&>(item));
}

// --- paying ---

void GameStoreConnector::DebitCost(const IShopItem& item, std::function<void()> success,
                                   OnShopFailure failure) {
    const StoreCurrencyType currency = CurrencyOf(item);
    const std::uint64_t cost = item.GetCost();
    const std::uint64_t balance = WalletBridge::Instance().GetCurrencyAmount(currency);
    // A balance equal to the cost is enough. The withdrawal can still be turned down, and then
    // failure gets the same reason as below, but no message with a missing amount is sent.
    if (balance >= cost) {
        return WalletBridge::Instance().WithDrawCurrency(cost, currency, [success, failure](bool wasTaken) {
            wasTaken ? SafeInvoke(success) : SafeInvoke(failure, ShopFailureReason::InsufficientFunds);
        });
    }

    const Ref<GameStore> store = GameStore::Instance();
    // The subtraction is unsigned and can't wrap, because the balance is below the cost here: with
    // 30 in the wallet and a cost of 50, 20 are missing.
    CommunicationBridge::Instance().SendInsufficientFundsMessage(
        {.currencyType = currency,
         .missing = cost - balance,
         .visitedFrom = item.GetUniqueIDString(),
         .shopReady = store->IsOffersEnabled(),
         .openedFromShop = store->CurrentOpenShop() == SHOPID_OFFERS});
    DebugTools::LogRefusal("Not enough {0}. Amount:{1}  Cost:{2}", EnumName(currency), balance, cost);
    SafeInvoke(failure, ShopFailureReason::InsufficientFunds);
}

void GameStoreConnector::RefundCost(const IShopItem& item) {
    WalletBridge::Instance().DepositCurrency(item.GetCost(), CurrencyOf(item));
    CommunicationBridge::Instance().SendUpdateCurrencyHudMessage();
}

// False means that no ad was started and done will not be called, so the caller must deal with
// that case itself.
bool GameStoreConnector::TryViewAd(const std::string& placementId, std::function<void(bool)> done) {
    AdsBridge& ads = AdsBridge::Instance();
    if (!ads.IsAdAvailable(placementId)) {
        ads.UpdateVideoAdStatus(placementId);  // for the next try
        return false;
    }
    ads.WatchAnAd(placementId, {}, std::move(done));
    return true;
}

// --- giving ---

void GameStoreConnector::PrepareGrant(const ShopContents& content, const ShopPromise& promise,
                                      std::function<void()> ready) {
    figures = promise.value_or(PlayerDataBridge::LatestPlayerDataSnapshot());
    // The hub doesn't tell of cards, and money can be sold there all the same.
    const auto isMoney = [](const auto& line) { return CurrencyOfReward(line->rewardType).has_value(); };
    // Here ready runs before the method returns. Content without any lines counts as all money,
    // too.
    if (PlayerDataBridge::LatestPlayerDataSnapshot().currentCity == CityType::None &&
        std::ranges::all_of(RowsAs<GameStoreContentStaticData>(content), isMoney))
        return ready();
    CardInventoryBridge::Instance().RequestAllCardDataForCitySynchronous(
        CityType::AllCities, [self = Ref(this), ready](const std::vector<StoreCardData>& all) {
            // The answer may come after the connector is gone; then ready isn't called either.
            if (!self) return;
            self->cards = all;
            ready();
        });
}

void GameStoreConnector::GiveItem(int shopId, const ShopItemPtr& item, const ShopContents& content,
                                  std::function<void(RewardsPtr)> success, OnShopFailure failure) {
    try {
        // The grant only refers to cards and figures and lives no longer than this call, so finish
        // takes its own copies of the mission ids and the rewards.
        StoreGrant grant(item->GetUniqueIDString(), cards, figures, overrider.TryGet());
        for (const auto& line : RowsAs<GameStoreContentStaticData>(content)) grant.ProcessReward(*line);

        const auto finish = [=, self = Ref(this), missions = grant.usedMissionIds,
                             rewards = std::make_shared<RewardsContent>(grant.rewardsContent)](
                                const PackedRewardOutcome& outcome) {
            // With a card among the granted parts TryTakeBack is false, and the purchase goes on
            // as a success although a part of it failed.
            if (!outcome.failed.empty() && TryTakeBack(outcome.granted))
                return failure(ShopFailureReason::GiveItemError);
            if (!self) return;
            // The hold comes before success, so anything saved from that callback already falls
            // under it.
            self->keeper.HoldUntilGameIsSaved();
            self->overrider->Claim(missions);
            if (shopId == SHOPID_CARDPACK)
                RewardBridge::Instance().SendOpenCardPackMessage(item->GetUniqueIDString());
            CommunicationBridge::Instance().SendUpdateCurrencyHudMessage();
            success(rewards);
        };
        if (!grant.packedReward.Rewards().empty())
            return RewardBridge::Instance().SendPackedRewardSynchronous(grant.packedReward, finish);
        // Reached when the lines add up to nothing, for example when their counts are all 0. A
        // free item then succeeds with an empty outcome, while one with a price ends as
        // GiveItemError through the catch below.
        if (item->GetCost() > 0) throw StateError(item->GetUniqueIDString() + " gives nothing for its price");
        finish({});
    } catch (const std::exception& error) {
        // Malformed weights and endless draws also end up here, before anything has been sent to
        // the game.
        DebugTools::LogError("GiveItem error: {0}", error.what());
        failure(ShopFailureReason::GiveItemError);
    }
}

// --- the rest ---

void GameStoreConnector::InitializePlayerShopData(
    std::function<void(std::shared_ptr<PlayerShopData>)> loaded) {
    keeper.Load(std::move(loaded));
}

DateTime GameStoreConnector::GetServerTime() {
    return TimeService::UtcNowTime();
}

void GameStoreConnector::ReportFailure(ShopFailureReason reason) {
    const std::string text = Format("GameStore Shop module error: {0}", EnumName(reason));
    if (reason == ShopFailureReason::ItemNotFound || reason == ShopFailureReason::GiveItemError)
        DebugTools::LogError("{0}", text);
    else
        DebugTools::LogRefusal("{0}", text);
    if (const std::string notice = NoticeOf(reason); !notice.empty())
        CommunicationBridge::Instance().SendNotice(notice);
}

void GameStoreConnector::InitTransaction() {
    CommunicationBridge::Instance().OpenBackendLoadingView();
}

void GameStoreConnector::FinishTransaction() {
    CommunicationBridge::Instance().CloseBackendLoadingView();
}

}  // namespace Velmora
