/*
 * Gives each event a type of its own, whose constructor turns typed arguments into the event name
 * and the named parameters that the AnalyticsEvent base takes. The types add no fields, so
 * everything an event carries lies in the base once it is built. Building one sends nothing; the
 * sender hands it on afterwards. The names in quotes are what leaves the game, and they don't
 * always match the type or the argument, so renaming a type is harmless while changing a quoted
 * name changes the data. Only the diagnostic and the transaction have their constructors
 * elsewhere, as they need the running application.
 */
#pragma once

#include <array>

#include "core/analytics/analytics_event.h"

// The events of the auction, the board, the shop, the rent race and the tools. The others stand beside their senders.
namespace Velmora {

struct AnalyticsAppleActivityTracking : AnalyticsEvent {
    // Explicit, so that a stray bool or number can't silently turn into an event.
    explicit AnalyticsAppleActivityTracking(bool appleActivityTrackingResponse)
        : AnalyticsEvent("appleActivityTracking",
                         {{"appleActivityTrackingResponse", appleActivityTrackingResponse}}) {}
};

struct AnalyticsAuctionCompleted : AnalyticsEvent {
    // isBuyout and auctionWon stand side by side and are both bool, so swapping them compiles
    // without a word. finalPrice is a float and exact for whole numbers only up to 16,777,216,
    // whereas currencySpentHC keeps its full 64 bits.
    AnalyticsAuctionCompleted(std::string propertyID, int bidsMade, float finalPrice, bool isBuyout,
                              bool auctionWon, std::uint64_t currencySpentHC)
        : AnalyticsEvent("auctionCompleted", {{"propertyID", std::move(propertyID)},
                                              {"bidsMade", bidsMade},
                                              {"finalPrice", finalPrice},
                                              {"isBuyout", isBuyout},
                                              {"auctionWon", auctionWon},
                                              {"currencySpentHC", currencySpentHC}}) {}
};

// Goes out as "cdrClaimed", not under the name of the type.
struct AnalyticsChanceDrummetClaimed : AnalyticsEvent {
    AnalyticsChanceDrummetClaimed(std::string cdrCardID, bool bonusClaim)
        : AnalyticsEvent("cdrClaimed", {{"cdrCardID", std::move(cdrCardID)}, {"bonusClaim", bonusClaim}}) {}
};

struct AnalyticsCurrencyLocalizationError : AnalyticsEvent {
    // The details are free text and the only parameter; the event has no field of its own for a
    // currency or a price.
    explicit AnalyticsCurrencyLocalizationError(std::string gameErrorDetails)
        : AnalyticsEvent("currencyLocalizationErrorEvent",
                         {{"gameErrorDetails", std::move(gameErrorDetails)}}) {}
};

struct AnalyticsGiftClaimed : AnalyticsEvent {
    // Carries one kind of gift with its amount, so a claim of several kinds can't be told in a
    // single event.
    AnalyticsGiftClaimed(std::string giftId, int giftAmount)
        : AnalyticsEvent("giftClaimed", {{"giftId", std::move(giftId)}, {"giftAmount", giftAmount}}) {}
};

struct AnalyticsGiftFailed : AnalyticsEvent {
    // The parameter has the same name as the event and holds text, not a flag.
    explicit AnalyticsGiftFailed(std::string giftFailed)
        : AnalyticsEvent("giftFailed", {{"giftFailed", std::move(giftFailed)}}) {}
};

struct AnalyticsOrvaneClaimed : AnalyticsEvent {
    // Types and quantities alternate here, each type followed by its own quantity. All three pairs
    // are always sent, since the constructor has no way to leave one out; a day with fewer rewards
    // still needs values for the rest.
    AnalyticsOrvaneClaimed(int dayClaimed, std::string rewardType1, int rewardQuantity1,
                           std::string rewardType2, int rewardQuantity2, std::string rewardType3,
                           int rewardQuantity3)
        : AnalyticsEvent("orvaneClaimed", {{"dayClaimed", dayClaimed},
                                           {"rewardType1", std::move(rewardType1)},
                                           {"rewardQuantity1", rewardQuantity1},
                                           {"rewardType2", std::move(rewardType2)},
                                           {"rewardQuantity2", rewardQuantity2},
                                           {"rewardType3", std::move(rewardType3)},
                                           {"rewardQuantity3", rewardQuantity3}}) {}
};

struct AnalyticsPerformanceBenchMarkComplete : AnalyticsEvent {
    // Of the eight arguments six are strings, five of them in a row from the GPU name to the
    // context. The compiler can't tell these apart, so their order has to be checked by hand at
    // the call.
    AnalyticsPerformanceBenchMarkComplete(std::string benchMarkId, float benchMarkDurationFloat,
                                          float benchMarkFpsFloat, std::string benchMarkGpuName,
                                          std::string benchMarkDeviceName, std::string benchMarkDeviceModel,
                                          std::string benchMarkDeviceId, std::string benchMarkContext)
        : AnalyticsEvent("performanceBenchMarkComplete",
                         {{"benchMarkId", std::move(benchMarkId)},
                          {"benchMarkDurationFloat", benchMarkDurationFloat},
                          {"benchMarkFpsFloat", benchMarkFpsFloat},
                          {"benchMarkGpuName", std::move(benchMarkGpuName)},
                          {"benchMarkDeviceName", std::move(benchMarkDeviceName)},
                          {"benchMarkDeviceModel", std::move(benchMarkDeviceModel)},
                          {"benchMarkDeviceId", std::move(benchMarkDeviceId)},
                          {"benchMarkContext", std::move(benchMarkContext)}}) {}
};

struct AnalyticsPopupClosed : AnalyticsEvent {
    // popupIntParam is a float in spite of its name, and it goes out as one; a fraction isn't cut
    // off.
    AnalyticsPopupClosed(std::string popupStringID, std::string popupResponse, float popupIntParam)
        : AnalyticsEvent("popupClosed", {{"popupStringID", std::move(popupStringID)},
                                         {"popupResponse", std::move(popupResponse)},
                                         {"popupIntParam", popupIntParam}}) {}
};

struct AnalyticsCardPackAwarded : AnalyticsEvent {
    // Sends only the pack and its source. The amounts are missing from the event altogether, which
    // is not the same as sending them as zero.
    AnalyticsCardPackAwarded(std::string pack, std::string source)
        : AnalyticsEvent("cardPackAwarded",
                         {{"cardPackID", std::move(pack)}, {"cardPackSource", std::move(source)}}) {}
    // With what was in it: cards by their stars.
    AnalyticsCardPackAwarded(std::string pack, std::string source, std::uint64_t hardCurrency,
                             std::uint64_t softCurrency, const std::array<int, 5>& cards)
        : AnalyticsEvent("cardPackAwarded", {{"cardPackID", std::move(pack)},
                                             {"cardPackSource", std::move(source)},
                                             {"currencyEarnedHC", hardCurrency},
                                             {"currencyEarnedSC", softCurrency},
                                             {"cardsEarned1Star", cards[0]},
                                             {"cardsEarned2Star", cards[1]},
                                             {"cardsEarned3Star", cards[2]},
                                             {"cardsEarned4Star", cards[3]},
                                             {"cardsEarned5Star", cards[4]}}) {}
};

struct AnalyticsPurchase : AnalyticsEvent {
    // No real price or currency code fits in here; AnalyticsTransaction carries those. A bool and
    // an int convert into each other silently, so isRealMoney and currencySpentHC can be swapped
    // unnoticed.
    AnalyticsPurchase(std::string purchaseProductID, bool isRealMoney, int currencySpentHC,
                      std::string purchaseOrigin)
        : AnalyticsEvent("purchase", {{"purchaseProductID", std::move(purchaseProductID)},
                                      {"isRealMoney", isRealMoney},
                                      {"currencySpentHC", currencySpentHC},
                                      {"purchaseOrigin", std::move(purchaseOrigin)}}) {}
};

struct AnalyticsPurchaseFailed : AnalyticsEvent {
    // Uses the same keys for product and kind of money as "purchase", so failures can be set
    // against successes. The reason takes the place of the amount and the origin.
    AnalyticsPurchaseFailed(std::string purchaseProductID, bool isRealMoney,
                            std::string purchaseFailureReason)
        : AnalyticsEvent("purchaseFailed", {{"purchaseProductID", std::move(purchaseProductID)},
                                            {"isRealMoney", isRealMoney},
                                            {"purchaseFailureReason", std::move(purchaseFailureReason)}}) {}
};

struct AnalyticsVuruvodirEntered : AnalyticsEvent {
    // The event id and the tier go out under the same keys as in the claim below, which lets the
    // two be matched; the room is told only on entering.
    AnalyticsVuruvodirEntered(std::string leaderboardEventID, std::string vuruvodirTier, std::string roomID)
        : AnalyticsEvent("vuruvodirEntered", {{"leaderboardEventID", std::move(leaderboardEventID)},
                                              {"vuruvodirTier", std::move(vuruvodirTier)},
                                              {"roomID", std::move(roomID)}}) {}
};

struct AnalyticsVuruvodirEventClaimed : AnalyticsEvent {
    // The four ids come first and then the four quantities, unlike the alternating pairs of
    // AnalyticsOrvaneClaimed. The first quantity belongs to the first id, and so on. All eight are
    // always sent, and their keys have an underscore before the number that the argument names
    // lack.
    AnalyticsVuruvodirEventClaimed(std::string leaderboardEventID, std::string vuruvodirTier,
                                   int vuruvodirPosition, float vuruvodirScore,
                                   std::string vuruvodirRewardID1, std::string vuruvodirRewardID2,
                                   std::string vuruvodirRewardID3, std::string vuruvodirRewardID4,
                                   float vuruvodirRewardQuantity1, float vuruvodirRewardQuantity2,
                                   float vuruvodirRewardQuantity3, float vuruvodirRewardQuantity4)
        : AnalyticsEvent("vuruvodirEventClaimed", {{"leaderboardEventID", std::move(leaderboardEventID)},
                                                   {"vuruvodirTier", std::move(vuruvodirTier)},
                                                   {"vuruvodirPosition", vuruvodirPosition},
                                                   {"vuruvodirScore", vuruvodirScore},
                                                   {"vuruvodirRewardID_1", std::move(vuruvodirRewardID1)},
                                                   {"vuruvodirRewardID_2", std::move(vuruvodirRewardID2)},
                                                   {"vuruvodirRewardID_3", std::move(vuruvodirRewardID3)},
                                                   {"vuruvodirRewardID_4", std::move(vuruvodirRewardID4)},
                                                   {"vuruvodirRewardQuantity_1", vuruvodirRewardQuantity1},
                                                   {"vuruvodirRewardQuantity_2", vuruvodirRewardQuantity2},
                                                   {"vuruvodirRewardQuantity_3", vuruvodirRewardQuantity3},
                                                   {"vuruvodirRewardQuantity_4", vuruvodirRewardQuantity4}}) {
    }
};

struct AnalyticsStillyardClaimed : AnalyticsEvent {
    // The event is called "stillyardClaim", without the final d of the type. Gain and cost are in
    // different currencies, SC and HC, and stand next to each other as plain ints, so mind their
    // order.
    AnalyticsStillyardClaimed(int spinNumber, bool bonusClaim, std::string rewardID, std::string buildingID,
                              int currencyGainedSC, int currencySpentHC)
        : AnalyticsEvent("stillyardClaim", {{"spinNumber", spinNumber},
                                            {"bonusClaim", bonusClaim},
                                            {"rewardID", std::move(rewardID)},
                                            {"buildingID", std::move(buildingID)},
                                            {"currencyGainedSC", currencyGainedSC},
                                            {"currencySpentHC", currencySpentHC}}) {}
};

struct AnalyticsStorePageVisited : AnalyticsEvent {
    // The page comes first and the place the player came from second; both are strings, so a swap
    // would go unnoticed.
    AnalyticsStorePageVisited(std::string storePageID, std::string visitedFrom)
        : AnalyticsEvent("storePageVisited",
                         {{"storePageID", std::move(storePageID)}, {"visitedFrom", std::move(visitedFrom)}}) {
    }
};

struct AnalyticsSystemDebugDiagnostic : AnalyticsEvent {
    // The caller gives only the system and the message; session id and timestamp are added while
    // the event is built, so build it when the thing happens rather than ahead of time.
    AnalyticsSystemDebugDiagnostic(std::string systemId, std::string logMessage);
};

// A purchase with real money.
struct AnalyticsTransaction : AnalyticsEvent {
    // price is in whole units of the currency, such as 4.99, and is converted inside, so don't
    // pass cents. Each id in content needs a prefix before an underscore, or it is dropped from
    // the products received. The signature comes before the receipt.
    AnalyticsTransaction(const UniqueId& item, const std::string& currency, double price,
                         const std::vector<std::pair<UniqueId, std::uint32_t>>& content, std::string server,
                         std::string signature, std::string receipt);
};

}  // namespace Velmora
