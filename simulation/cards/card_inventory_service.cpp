/*
 * Keeps one inventory per city, fills it with card entities, answers questions about the cards and
 * takes in those that were won. Saved records become CardData; Fill asks for their entities, and
 * the response puts both into the inventory. Filling is allowed only from
 * GameLoadingFinalizeNotice until the inventories are cleared. Work that needs the cards goes
 * through WhenFilled, which runs it at once or queues it until the fills are done.
 */
#include "simulation/cards/card_inventory_service.h"

#include <climits>

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/buffs.h"
#include "messages/entities.h"
#include "messages/player.h"
#include "simulation/cards/card_inventory_app_save.h"
#include "simulation/cards/card_reports.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {
namespace {

// Both add nothing to the response. Their types alone decide which of the two handlers gets the
// entities.
struct GameEntityFillCityInventory : GameEntityByIdResponse {};
struct GameEntityProcessReward : GameEntityByIdResponse {};

void ReportFill(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<CardInventoryService, GameEntityFillCityInventory>(status);
}

}  // namespace

// The response hands this setup back, and the same pointer tells which of the awaited fills it
// belongs to.
struct CardInventoryService::GameEntityFillCityInventoryRequest
    : GameEntityByIdRequestFor<GameEntityFillCityInventory> {
    std::shared_ptr<const CardDataSetup> requestingCardDataSetup;
};

// The response brings only entities, so the amounts travel in the request. The reward is null for
// a gift, which expects no reply.
struct CardInventoryService::IntakeRequest : GameEntityByIdRequestFor<GameEntityProcessReward> {
    std::vector<Reward> cards;
    std::shared_ptr<const CollectCardRewardRequest> reward;
};

void CardInventoryService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    On<GameLoadingPrerequisiteNotice>([this] { isFillingAllowed = false; });
    LoadOn<GameLoadingGameplayNotice>(&CardInventoryService::OnLoadDataResponse);
    // Setups that came in during loading are sent now, and later ones are sent by Fill itself. If
    // there is nothing to fill, no response will come, so the waiting actions have to be served
    // from here.
    On<GameLoadingFinalizeNotice>([this] {
        Send(BuffControllerRequest{});
        isFillingAllowed = true;
        for (const auto& setup : cardDatasAwaitingEntities) SendFillRequest(setup);
        ServeWaiting();
    });
    On<GameLoadingChangeContextNotice>(&CardInventoryService::ClearInventory);
    On<GameEntityFillCityInventory>(
        [this](const auto& response) { OnGameEntityFillCityInventory(response); });
    On<BuffControllerResponse>([this](const auto& response) { buffController = response.buffController; });

    On<PlayerSessionOpen>([this](const auto& session) { activeInventoryId = session.context; });
    On<ActivateInventory>([this](const auto& message) { activeInventoryId = message.cityId; });

    On<CityInventoryRequest>([this](const auto& request) { OnRequestInventory(request, request.cityId); });
    // Without an active inventory this request gets no reply.
    On<ActiveCityInventoryRequest>([this](const auto& request) {
        if (!activeInventoryId.IsEmpty()) OnRequestInventory(request, activeInventoryId);
    });
    On(&CardInventoryService::OnEntityInInventoryRequest);
    OnAny<OwnReportBroadcast, PurchaseReportBroadcast, UpgradeToLevelReportBroadcast>(
        [this](const auto& question) { OnReceiveReport(question); });
    // One report covers all cities together, unlike OnReceiveReport, which broadcasts one per
    // city. It also doesn't wait for the inventories to be filled.
    On<ReachReportBroadcast>([this](const auto& question) {
        auto report = ConditionEvaluationReport::For(question);
        for (const auto& [city, inventory] : inventories) CardReports::Fill(report, question, *inventory);
        Broadcast(std::move(report));
    });
    On<AskForNewBuildCardFound>(&CardInventoryService::OnAskNewBuildCardFound);

    On<CollectCardRewardRequest>([this](const auto& reward) { TakeIn(reward.rewards, Keep(reward)); });
    On<GiftCardsToInventory>([this](const auto& gift) {
        RewardBucket bucket;
        for (const UniqueId& card : gift.cards) bucket.Add(card, 1);
        bucket.Build();
        TakeIn(bucket.Content(), nullptr);
    });
    On<GameEntityProcessReward>([this](const auto& response) { OnGameEntityProcessReward(response); });

    SetupPurchaseCallbacks();
}

// --- inventories ---

void CardInventoryService::OnRegister(Inventory& inventory) {
    const auto shared = std::static_pointer_cast<Inventory>(inventory.shared_from_this());
    // The first inventory of a city stays. A second one is unregistered again before the error is
    // thrown.
    if (inventories.try_emplace(inventory.CityId(), shared).second) return;
    Unregister(inventory);
    throw StateError(Format("{0} already present in the inventories list", inventory.CityId()));
}

void CardInventoryService::OnUnregister(Inventory& inventory) {
    // Compares the inventory and not just its city: a rejected duplicate has the same city, and
    // must not remove the one that is registered.
    if (FindInventory(inventory.CityId()) != &inventory) return;
    inventories.erase(inventory.CityId());
    if (inventories.empty()) ClearInventory();  // the game restarts
}

Inventory* CardInventoryService::FindInventory(const UniqueId& cityId) const {
    const auto found = inventories.find(cityId);
    return found == inventories.end() ? nullptr : found->second.get();
}

// An id that names no city is taken to mean the active one.
Inventory* CardInventoryService::InventoryOfCard(const UniqueId& cardId) const {
    const UniqueId city = UniqueId::Filter(Tags::CityName, cardId);
    return FindInventory(city.IsEmpty() ? activeInventoryId : city);
}

GameEntityPtr CardInventoryService::FindCard(const UniqueId& cardId) const {
    const Inventory* inventory = InventoryOfCard(cardId);
    return inventory ? inventory->Find(cardId) : nullptr;
}

bool CardInventoryService::ServiceIsReady() {
    const auto service = ExistingInstance();
    return service && !service->inventories.empty();
}

// Before the service has an inventory the answer is 0, but once it has some, asking for a city
// without one throws.
std::uint64_t CardInventoryService::GetRemovedBuildingWealthByCityId(const UniqueId& cityId) {
    if (!ServiceIsReady()) return 0;
    const Inventory* inventory = ExistingInstance()->FindInventory(cityId);
    if (!inventory) throw KeyError("You try to get building wealth from an inventory not owned");
    return CardReports::RemovedBuildingWealth(*inventory);
}

// --- filling ---

void CardInventoryService::OnLoadDataResponse(const LoadDataResponse& response) {
    for (const auto& save : response.GetAll<CardInventoryAppSave>()) {
        Inventory* inventory = FindInventory(save->Owner());
        // An inventory that already has cards is left alone, so loading can't overwrite what the
        // player holds.
        if (!inventory || !inventory->AllCards().empty()) continue;
        inventory->LoadData(*save);
        Fill({inventory->CityId(), inventory->CardDatas()});
    }
}

void CardInventoryService::Fill(CardDataSetup cards) {
    const auto setup = std::make_shared<const CardDataSetup>(std::move(cards));
    // The setup is recorded even when it can't be sent yet; it then waits here for
    // GameLoadingFinalizeNotice.
    cardDatasAwaitingEntities.insert(setup);
    if (isFillingAllowed) SendFillRequest(setup);
}

void CardInventoryService::SendFillRequest(const std::shared_ptr<const CardDataSetup>& setup) {
    const bool isInCity = activeInventoryId.Is(Tags::CityName);
    ReportFill(isInCity ? LoadingTrackingStatus::LoadingPrerequisite
                        : LoadingTrackingStatus::HasLoadedPrerequisite);
    GameEntityFillCityInventoryRequest request;
    request.requestingCardDataSetup = setup;
    request.Init(TagMatchResultType::MatchFull);
    for (const CardData& card : setup->cardDatas) {
        // A card without an id can't be asked for, but it stays in the setup that the inventory
        // gets later.
        if (!card.uniqueId.IsEmpty()) request.UniqueIds().push_back(card.uniqueId);
    }
    Send(std::move(request));
}

void CardInventoryService::OnGameEntityFillCityInventory(const GameEntityByIdResponse& response) {
    const auto setup = response.RequestAs<GameEntityFillCityInventoryRequest>().requestingCardDataSetup;
    // Erasing doubles as the test whether this response is still awaited. A late one must not fill
    // an inventory that was cleared since.
    if (!cardDatasAwaitingEntities.erase(setup)) return;  // asked for before the inventories were cleared
    if (Inventory* inventory = FindInventory(setup->cityId)) {
        inventory->Fill(setup->cardDatas, response.content);
    } else {
        DebugTools::LogError("You are trying to add cards into an inventory not owned");
    }
    // Several cities may be filling at once, and only the last response reports the end and serves
    // the queue. A setup whose inventory is gone counts as done too, so it doesn't hold up the
    // others.
    if (!cardDatasAwaitingEntities.empty()) return;
    ReportFill(LoadingTrackingStatus::Finished);
    ServeWaiting();
}

void CardInventoryService::ClearInventory() {
    // The responses still under way will be ignored, so their loading is reported as finished
    // here. This has to come before isFillingAllowed is reset, which the condition reads. The
    // waiting actions are kept and run after the next fill.
    if (isFillingAllowed && !IsFilled()) ReportFill(LoadingTrackingStatus::Finished);
    isFillingAllowed = false;
    cardDatasAwaitingEntities.clear();
    for (const auto& [city, inventory] : inventories) inventory->ClearGameEntityValues();
}

// The action may run before this returns or much later, so it must own all that it uses.
void CardInventoryService::WhenFilled(std::function<void()> action) {
    if (IsFilled()) return action();
    waiting.push_back(std::move(action));
}

void CardInventoryService::ServeWaiting() {
    // Checked anew on each round, because an action may start another fill and the rest must then
    // wait for it. The action leaves the queue before it runs, so a nested call can't run it a
    // second time.
    while (IsFilled() && !waiting.empty()) {
        const auto action = std::move(waiting.front());
        waiting.pop_front();
        Guard("serving what waited for the inventories", action);
    }
}

// --- questions ---

template <class TRequest>
void CardInventoryService::OnRequestInventory(const TRequest& request, const UniqueId& cityId) {
    const auto answer = [this, request = Keep(request), cityId] {
        // Tested when the answer is given, not when the question came. In the hub there is no
        // reply at all.
        if (activeInventoryId.Is(Tags::Hub)) return;
        CityInventoryResponse response;
        if (cityId.Is(Tags::AllCities)) {
            // The reply follows the order of ConstsFilter::Cities and leaves out cities without an
            // inventory. For a single city both fields are set; for an unknown one both stay
            // empty.
            for (const UniqueId& city : ConstsFilter::Cities) {
                if (inventories.contains(city)) response.citiesInventory.push_back(inventories.at(city));
            }
        } else if (inventories.contains(cityId)) {
            response.cityInventory = inventories.at(cityId);
            response.citiesInventory = {response.cityInventory};
        }
        Reply(*request, std::move(response));
    };
    // Others need the inventories themselves to load what has to be there before these are filled.
    isFillingAllowed ? WhenFilled(answer) : answer();
}

void CardInventoryService::OnEntityInInventoryRequest(const EntityInInventoryRequest& request) {
    // What is missing is known only once the saved cards are there: a blank card would replace a saved one.
    WhenFilled([this, request = Keep(request)] {
        if (request->allowCreatingIfNotFound) CreateMissingCards(*request);
        // If cards had to be created, this waits for their fill; if none were missing, it replies
        // at once.
        WhenFilled([this, request] { SendCards(*request); });
    });
}

void CardInventoryService::CreateMissingCards(const EntityInInventoryRequest& request) {
    OrderedMap<UniqueId, std::vector<CardData>> missing;
    for (const UniqueId& id : request.uniqueIds) {
        const Inventory* inventory = InventoryOfCard(id);
        // Only a full name can be created, since a filter doesn't say which card is meant. Ids
        // whose city has no inventory are passed over.
        if (inventory && id.Type() == UniqueIdType::Name && !inventory->Find(id)) {
            // The new card starts from the defaults of CardData: level 1, no copies, not
            // purchased. Grouping by city makes one fill per city out of the whole request.
            missing[inventory->CityId()].emplace_back(id);
        }
    }
    for (const auto& [city, cards] : missing) Fill({city, cards});
}

void CardInventoryService::SendCards(const EntityInInventoryRequest& request) {
    std::vector<GameEntityPtr> found;
    for (const UniqueId& id : request.uniqueIds) {
        const Inventory* inventory = InventoryOfCard(id);
        if (!inventory || id.IsEmpty()) continue;
        // A filter can add many cards and a name adds one at most, so the reply needn't have as
        // many entries as the request has ids.
        if (id.Type() == UniqueIdType::Filter) {
            std::ranges::copy(inventory->FindAll(id, request.idMatchRequirement), std::back_inserter(found));
        } else if (GameEntityPtr card = inventory->Find(id)) {
            found.push_back(std::move(card));
        } else if (request.allowCreatingIfNotFound) {
            // By now the card should have been created, so its absence is an error. Without that
            // permission a missing card is simply left out.
            DebugTools::LogError("There is no card {0}", id);
        }
    }
    Reply(request, {.content = std::move(found)});
}

template <class TReport>
void CardInventoryService::OnReceiveReport(const TReport& question) {
    WhenFilled([this, question = Keep(question)] {
        for (const auto& [city, inventory] : inventories) {
            // An empty target context means all cities, and each city that matches gets its own
            // report.
            if (!question->targetContext.IsEmpty() && !question->targetContext.Is(city)) continue;
            auto report = ConditionEvaluationReport::For(*question);
            CardReports::Fill(report, *question, *inventory);
            Broadcast(std::move(report));
        }
    });
}

void CardInventoryService::OnAskNewBuildCardFound() {
    const Inventory* inventory = FindInventory(activeInventoryId);
    // Counted straight away without waiting for a fill, and 0 if there is no active inventory. The
    // three broadcasts carry the same number.
    const int count = inventory ? CardReports::NewBuildingsAndUpgradesCount(*inventory) : 0;
    Broadcast(NewBuildCardFound{.cardsFound = count});
    Broadcast(NewStillyardCardFound{.cardCount = count});
    Broadcast(NewCPOCardFound{.cardCount = count});
}

// --- cards that were won ---

// Not before the saved cards are there: an inventory that holds a card isn't loaded any more.
void CardInventoryService::TakeIn(std::vector<Reward> cards,
                                  std::shared_ptr<const CollectCardRewardRequest> reward) {
    WhenFilled([this, cards = std::move(cards), reward = std::move(reward)] {
        IntakeRequest request;
        for (const Reward& card : cards) request.UniqueIds().push_back(card.id);
        request.cards = cards;
        request.reward = reward;
        Send(Synchronous(std::move(request)));
    });
}

void CardInventoryService::OnGameEntityProcessReward(const GameEntityByIdResponse& response) {
    const auto& intake = response.RequestAs<IntakeRequest>();
    // The inventories may have been cleared between request and response. The intake then starts
    // over and waits for the next fill, so the cards aren't lost.
    if (!IsFilled()) return TakeIn(intake.cards, intake.reward);  // cleared meanwhile
    std::vector<Reward> failures;
    for (const Reward& card : intake.cards) {
        const auto entity = std::ranges::find(response.content, card.id, &GameEntity::ContentId);
        // A won card must name its city, as there is no fallback on the active inventory here. One
        // that has no city inventory, entity or card module goes back as a failure, and the others
        // are still added.
        Inventory* inventory = FindInventory(UniqueId::Filter(Tags::CityName, card.id));
        if (inventory && entity != response.content.end() && (*entity)->GetModule<CardModule>()) {
            // The value has 64 bits but copies are an int, so 3,000,000,000 becomes 2,147,483,647
            // and doesn't wrap round to a negative number.
            AddCardToInventory(*entity, static_cast<int>(std::min<std::uint64_t>(card.value, INT_MAX)),
                               *inventory);
        } else {
            DebugTools::LogError("The card {0} has no place in any inventory", card.id);
            failures.push_back(card);
        }
    }
    // Sent even if all went well, with an empty list of failures.
    if (intake.reward) Reply(*intake.reward, Synchronous(CollectRewardResponse{.failedCollect = failures}));
}

void CardInventoryService::AddCardToInventory(const GameEntityPtr& entity, int amount, Inventory& inventory) {
    auto& card = entity->Require<CardModule>();
    card.SetCopiesCount(amount);
    card.SetPurchasedStatus(true);
    if (inventory.AddCard(entity) != entity) {
        GameActionMessage::Broadcast<Tags::Own>(Communicator(), {card.GetExtendedId()}, amount);
    }
    GameActionMessage::Broadcast<Tags::Acquire>(Communicator(), {card.GetExtendedId()}, amount);
    if (entity->Type() == GameEntityTypes::Property) {
        // This is the city's total, not the amount just won, so it is counted after the card has
        // been added.
        const auto count = CardReports::PurchasedProperties(inventory).size();
        GameActionMessage::Broadcast<Tags::Purchase, Tags::Property>(Communicator(), {}, count);
    }
    // The broadcast concerns the active inventory only, but a card for another city has to be
    // saved as well.
    if (inventory.CityId() == activeInventoryId) Broadcast(ActiveInventoryUpdated{});
    inventory.MarkAsNeedsSaving();
}

}  // namespace Velmora
