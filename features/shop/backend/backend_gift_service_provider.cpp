/*
 * Delivers gifts that the backend holds for the player. OnUpdate drives it: once a city is being
 * played it reads the gifts, and a later pass joins the new ones with those saved earlier and
 * delivers them inside a reward transaction. What has to wait stays in savedGifts and is tried
 * again after the next loading, while promotions are handed out by a ceremony. The claimed ids and
 * the waiting gifts go into the save together, so a gift that waits is still known as claimed.
 */
#include "features/shop/backend/backend_gift_service_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "data/save/protocol_app_save.h"
#include "messages/analytics_events.h"
#include "messages/card_packs.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
#include "messages/content_access.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "schema/save/gifts/gift_save.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "services/backend/requests/backend_request.h"
#include "simulation/entities/equivalences.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

// A type of its own lets LoadData pick this record out of the list by a cast.
class GiftAppSave : public ProtocolAppSave<GiftSave> {};
struct GiftedGoodsResponse : GameEntityByIdResponse {};

// Of packs and of cards. The amount comes from outside, and no number may fill the memory.
constexpr std::uint64_t MostCopies = 10'000;

bool IsGiftedPromotion(const GiftData& gift) {
    const UniqueId id(gift.uniqueId);
    return UniqueId::Match(Tags::ShopTimedPromoItem, id).MatchExactly() || id.Is(Tags::ShopCascadePromoItem);
}

void ReportClaimed(const GiftData& gift) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsGiftClaimed>(UniqueId(gift.uniqueId).RawValue(),
                                                                  static_cast<int>(gift.amount)));
}

void ReportFailure(const BackendError& error) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsGiftFailed>(error.errorMessage));
}

}  // namespace

void BackendGiftServiceProvider::SetupCommunicatorCallback() {
    OnAny<GameLoadingSaveNotice, GameLoadingPrerequisiteNotice>([this] { isPlaying = false; });
    // Finished loading opens the gate in OnUpdate only in a city. The saved gifts get another try
    // each time, because the city or the tables may now be the ones they waited for.
    On<GameLoadingFinishedNotice>([this] {
        isPlaying = currentSessionContext.Is(Tags::CityName);
        needsProcessing = true;
    });
    On<MandatorySaveMessage>([this] {
        SaveDataMessage save;
        RetrieveSaveData(save.appSaves);
        Send(std::move(save));
    });
    // Runs the callback that Deliver put into the deposit; this is how the delivery learns that
    // the money has arrived.
    On<TransactionResponse>([this](const TransactionResponse& response) {
        Broadcast(UpdateCurrencyHud{});
        response.OriginalRequest()->OnProcessFinished();
    });
    On<CollectRewardResponse>(
        [](const CollectRewardResponse& response) { response.OriginalRequest()->OnProcessFinished(); });
    On<GiftedGoodsResponse>([this](const GiftedGoodsResponse& response) {
        // Each answer replaces the set, so goods that the tables have no longer drop out.
        knownGoods.clear();
        for (const GameEntityPtr& goods : response.content) knownGoods.insert(goods->ContentId());
    });
    On(&BackendGiftServiceProvider::OnGiftCeremony);
}

void BackendGiftServiceProvider::OnPostLoginProcess(BackendUserServiceProvider&) {
    // The step is reported as finished before anything is read, so loading does not wait for
    // gifts.
    SendStatusUpdate(LoadingTrackingStatus::Finished);
    needsReading = true;
}

void BackendGiftServiceProvider::OnGameSessionOpen(const GameSessionOpen& session) {
    currentSessionContext = session.sessionContext;
}

// Nothing is asked while the game loads: the queue to the backend is slow, and loading needs it more.
void BackendGiftServiceProvider::OnUpdate() {
    rewardHandler.ProcessMessages();
    // While the gate is shut both flags stay set, so nothing asked for is lost. Below, each flag
    // is cleared before its work begins, and one that is set again during the work holds for the
    // next frame.
    if (!isPlaying || !RewardHandler::CanBeginTransaction()) return;
    if (std::exchange(needsReading, false)) ReadGifts();
    if (std::exchange(needsProcessing, false)) ProcessGifts();
}

// --- the backend ---

void BackendGiftServiceProvider::ReadGifts() {
    const auto onObjects = [self = Ref(this)](const BackendTexts& objects) {
        if (self && objects.contains(GIFTS_KEY)) self->StorePendingGifts(objects.at(GIFTS_KEY));
    };
    // The objects are stored under the player's title id, which only this answer brings, so the
    // second request is queued from here. The provider may be gone when an answer comes, hence the
    // look at self.
    const auto onPlayerInfo = [self = Ref(this), onObjects](const PlayerInfoPayload& info) {
        if (!self) return;
        self->playerTitleId = info.titlePlayerId;
        BackendRequestManager::Instance().Queue<BackendTexts>(
            "GetObjects",
            [id = info.titlePlayerId](auto success, auto failure) {
                BackendClient::Current().GetObjects(id, success, failure);
            },
            onObjects, ReportFailure);
    };
    BackendRequestManager::Instance().Queue<PlayerInfoPayload>(
        "GetPlayerCombinedInfo",
        [](auto success, auto failure) {
            BackendClient::Current().GetPlayerCombinedInfo({.getUserAccountInfo = true}, success, failure);
        },
        onPlayerInfo, ReportFailure);
}

void BackendGiftServiceProvider::StorePendingGifts(const std::string& text) {
    if (text.empty()) return;
    try {
        // If parsing throws, the assignment does not happen: gifts read before remain, and no
        // processing is asked for.
        pendingGifts = ParseJson<GiftDataList>(text);
        needsProcessing = true;
    } catch (const std::exception& error) {
        // It stays at the backend, where somebody can put it right.
        DebugTools::LogError("The gifts can't be read: {0}", error.what());
        ReportFailure({.errorMessage = error.what()});
        DirectNotification::SendDefault("GIFT_ERROR_UNREADABLE");
    }
}

// If this fails they are read again, and are known as claimed.
void BackendGiftServiceProvider::ClearPendingGifts() {
    BackendRequestManager::Instance()
        .Queue<BackendClient::Done>(
            "DeleteObjects",
            [id = playerTitleId](auto success, auto failure) {
                BackendClient::Current().DeleteObjects(id, {GIFTS_KEY}, success, failure);
            },
            nullptr)
        ->ExpectFailure();
}

// --- delivery ---

void BackendGiftServiceProvider::ProcessGifts() {
    // Taken out at once, so that no reading is processed twice. Saved gifts are reason enough to
    // go on without a new reading, but then nothing is deleted at the backend.
    const std::optional<GiftDataList> read = std::exchange(pendingGifts, std::nullopt);
    if (!read && savedGifts.gifts.empty()) return;
    rewardHandler.BeginTransaction();
    const Completion delivery([this, wasRead = read.has_value()] {
        // The deletion hangs on the callback of the commit, not on the delivery alone. The
        // ceremony is asked for without waiting for that callback.
        rewardHandler.CommitTransaction([this, wasRead] {
            if (wasRead) ClearPendingGifts();
        });
        AskForGiftCeremony();
    });

    // The saved gifts leave the list here and return only with the outcome Later. They skip the
    // check below, since their ids were noted when they first came and would rule them out.
    std::vector<GiftData> gifts = std::exchange(savedGifts.gifts, {});
    for (const GiftData& gift : read.value_or(GiftDataList()).gifts) {
        // The id is noted before delivery, which also catches a repeat within one reading: ids a,
        // b, a give the gifts a and b.
        if (std::ranges::count(claimedGifts, gift.giftId)) continue;
        claimedGifts.push_back(gift.giftId);
        gifts.push_back(gift);
    }
    FindGoods(gifts);
    for (const GiftData& gift : gifts) {
        const Outcome outcome = Deliver(gift, delivery);
        if (outcome == Outcome::Delivered) ReportClaimed(gift);
        if (outcome == Outcome::Later) savedGifts.gifts.push_back(gift);
        if (outcome == Outcome::Unknown) std::erase(claimedGifts, gift.giftId);
    }
    // Closed only after the loop, because Deliver may ask for another completion at each gift.
    delivery.Close();
}

// Goes past the claimed ids and the transaction. The outcome is dropped, so a gift that would have
// to wait is not kept, and JSON that can't be parsed throws to the caller.
void BackendGiftServiceProvider::ProcessGift(const std::string& json) {
    const Completion delivery([] {});
    const GiftDataList list = ParseJson<GiftDataList>(json);
    FindGoods(list.gifts);
    for (const GiftData& gift : list.gifts) Deliver(gift, delivery);
}

// A gift may come before the tables that know it, or to an older version of the game.
void BackendGiftServiceProvider::FindGoods(const std::vector<GiftData>& gifts) {
    std::vector<UniqueId> ids;
    for (const GiftData& gift : gifts) ids.emplace_back(gift.uniqueId);
    // Synchronous, because Deliver looks into knownGoods right afterwards and the answer must have
    // filled it by then.
    Send(Synchronous(RequestEntities<GiftedGoodsResponse>(std::move(ids))));
}

// Sends the goods of one gift and tells what became of it. Only money and packs are waited for
// through the completion; experience, buildings and properties count as delivered once they are
// sent. The test for unknown goods stands before the branches for packs and buildings, so those
// can rely on the tables knowing the id.
BackendGiftServiceProvider::Outcome BackendGiftServiceProvider::Deliver(const GiftData& gift,
                                                                        const Completion& delivery) {
    const UniqueId id(gift.uniqueId);
    const auto is = [&](const UniqueId& filter) { return id.Is(filter); };
    const bool isGoods = is(ConstsFilter::Pack) || is(ConstsFilter::Building) || is(ConstsFilter::Property);
    // A gift of 25000 packs gives 10000. Currency and experience are mere numbers and use the full
    // amount.
    const std::uint64_t copies = std::min(gift.amount, MostCopies);

    if (is(ConstsFilter::Currency)) {
        const CurrencyType::Enum type = CurrencyEquivalence::ConvertToCurrencyType(id);
        if (type == CurrencyType::Nothing) return Outcome::Delivered;
        TransactionRequest deposit{.transaction = {TransactionTypes::Deposit, gift.amount, type}};
        deposit.onProcessFinishedCallback = delivery.Expect();
        Send(std::move(deposit));
    } else if (is(ConstsFilter::ResourceExperience)) {
        // The id joins the experience tag with a city. What is left without the tag must be
        // exactly the city being played, otherwise the gift waits until that city is.
        const UniqueId city = UniqueId::Remove(ConstsFilter::ResourceExperience, id);
        if (!city.Match(currentSessionContext).MatchExactly()) return Outcome::Later;
        Send(GiftCityExperience{.experience = gift.amount});
    } else if (isGoods && !knownGoods.contains(id)) {
        return Outcome::Later;
    } else if (is(ConstsFilter::Pack)) {
        if (copies == 0) return Outcome::Delivered;
        GiftCardPackRequest packs{.packId = id, .amount = copies};
        // One completion is expected for each pack, so three packs need three calls. With none
        // there is nothing to wait for, hence the early return.
        packs.onProcessFinishedCallback = delivery.Expect(copies);
        Send(std::move(packs));
    } else if (is(ConstsFilter::Building) || is(ConstsFilter::Property)) {
        Send(ForceUnlock{.gameEntityId = id});
        Send(GiftCardsToInventory{.cards = std::vector(copies, id)});
    } else if (is(ConstsFilter::ShopTimedPromoItem) || is(ConstsFilter::ShopCascadePromoItem)) {
        // Never handed out here: it stays among the saved gifts until OnGiftCeremony takes it.
        return Outcome::Later;
    } else {
        return Outcome::Unknown;
    }
    return Outcome::Delivered;
}

bool BackendGiftServiceProvider::CanBePresented(const GiftData& gift) const {
    // Relies on the last FindGoods, so after loading nothing can be presented until ProcessGifts
    // has run.
    return IsGiftedPromotion(gift) && knownGoods.contains(UniqueId(gift.uniqueId));
}

// Promotions hold packs that are opened with a ceremony, so they take their turn in the queue.
void BackendGiftServiceProvider::AskForGiftCeremony() {
    // One ceremony is enough for several promotions, since it hands out those that can be
    // presented together.
    if (std::ranges::any_of(savedGifts.gifts, [this](const auto& gift) { return CanBePresented(gift); }))
        Send(EnqueueCeremony{.ceremony = std::make_shared<GiftCeremony>()});
}

void BackendGiftServiceProvider::OnGiftCeremony(const GiftCeremonyMessage& message) {
    // Another ceremony is asked for after loading.
    if (!RewardHandler::CanBeginTransaction()) return message.ceremony->CompleteCeremony();

    rewardHandler.BeginTransaction();
    const Completion delivery([this, ceremony = message.ceremony] {
        rewardHandler.CommitTransaction();
        ceremony->CompleteCeremony();
    });
    // The list is moved out first, so gifts that can't be presented can go back into savedGifts
    // without disturbing the loop.
    for (const GiftData& gift : std::exchange(savedGifts.gifts, {})) {
        if (!CanBePresented(gift)) {
            savedGifts.gifts.push_back(gift);
            continue;
        }
        rewardHandler.Reward(UniqueId(gift.uniqueId), delivery.Expect());
        ReportClaimed(gift);
    }
    delivery.Close();
}

// --- saving ---

void BackendGiftServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<GiftAppSave>();
    save->data.claimedGifts = claimedGifts;
    // The save's pendingGifts are the savedGifts of this class. The member named pendingGifts is
    // not saved: until it has been processed, the backend still has it.
    save->data.pendingGifts = savedGifts;
    saves.push_back(save);
}

void BackendGiftServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<GiftAppSave>());
}

void BackendGiftServiceProvider::LoadData(const AppSaveList& saves) {
    for (const auto& record : saves) {
        const auto* save = dynamic_cast<const GiftAppSave*>(record.get());
        if (!save) continue;
        claimedGifts = save->data.claimedGifts;
        // A save without waiting gifts empties the list, so none of the former state are carried
        // over.
        savedGifts = save->data.pendingGifts.value_or(GiftDataList());
    }
}

}  // namespace Velmora
