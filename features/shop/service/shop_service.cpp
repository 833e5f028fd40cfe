/*
 * Collects the shop's offers through a chain of messages in which each answer leads to the next
 * question: card packs, the building cards of the inventory, the shop data, and last the building
 * cards of the timed promotions. The last answer alone can set isReady. Until then, questions from
 * elsewhere are kept as closures, and OnUpdate answers them once the chain is through. A new
 * loading clears the flag, and its end starts the chain again if the session is a city. The saved
 * progress takes a separate path, through the save and load callbacks.
 */
#include "features/shop/service/shop_service.h"

#include "core/ids/consts_filter.h"
#include "messages/analytics.h"
#include "messages/cards.h"
#include "messages/city.h"
#include "messages/game_session.h"
#include "messages/navigation.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/modules/access/availability_module.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/shop/daily_rotation_module.h"

namespace Velmora {
namespace {

// Both queries bring the same kind of response, so the type is what leads each answer to its own
// handler.
struct GameEntityProcessCardPacks : GameEntityByIdResponse {};
struct GameEntityProcessTimedPromoBuildingCards : GameEntityByIdResponse {};

// A card without an unlockability or availability module counts as open, but one without a
// building module is never offered.
bool CanBeOffered(const GameEntityPtr& card) {
    const auto* unlockability = card->GetModule<UnlockabilityModule>();
    const auto* availability = card->GetModule<AvailabilityModule>();
    return card->GetModule<BuildingModule>() && (!unlockability || unlockability->Satisfied()) &&
           (!availability || availability->Satisfied());
}

}  // namespace

// --- service ---

void ShopService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    LoadOn<GameLoadingGameplayNotice>(&ShopService::OnRecordsLoaded);
}

void ShopService::OnRecordsLoaded(const LoadDataResponse& response) {
    if (auto* provider = GetFirstValidProvider()) provider->SaveLoaded(response.Get<ShopAppSave>());
}

std::vector<float> ShopService::GetCitiesHourlyCurrenciesProduction(
    const OrderedMap<UniqueId, CityMetricsData>& cityMetricsData) {
    std::vector<float> rents;
    for (const auto& [city, metrics] : cityMetricsData) rents.push_back(metrics.hourlyCurrencyProduction);
    return rents;
}

// --- provider ---

void ShopServiceProvider::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) {
        session = open.sessionContext;
        // Timed items are looked up under this context, so a session that isn't a city leaves the
        // last city in place.
        if (session.Is(Tags::CityName)) progress.timedItemController.SetContext(session);
    });
    // From here on requests are postponed, or they would be answered with the offers of the place
    // that is being left.
    OnAny<GameLoadingSaveNotice, GameLoadingPrerequisiteNotice>(
        [this] { isLoadingFinished = isReady = false; });
    On<GameLoadingFinishedNotice>([this] {
        isLoadingFinished = true;
        if (!IsPlaying()) return;
        RequestCards();
        Send(RequestShopBackendConnectionMessage{});
    });
    On<DispatchShopBackendConnectionMessage>(
        [this](const auto& store) { isShopConnected = store.isShopConnected; });

    // One answer leads to the next question.
    On<GameEntityProcessCardPacks>([this](const GameEntityByIdResponse& response) {
        allCardPacks = response.content;
        Send(EntityInInventoryRequest{.uniqueIds = {ConstsFilter::Building},
                                      .idMatchRequirement = TagMatchResultType::MatchFull});
    });
    On(&ShopServiceProvider::OnInventoryCards);
    On(&ShopServiceProvider::OnShopData);
    On<GameEntityProcessTimedPromoBuildingCards>([this](const GameEntityByIdResponse& response) {
        timedPromoBuildingCards = response.content;
        // A card that the player doesn't have stays as the query returned it.
        for (GameEntityPtr& card : timedPromoBuildingCards) {  // the player's own, from whichever city
            if (const auto own = CardInventoryService::Instance()->FindCard(card->ContentId())) card = own;
        }
        // Loading may have begun again while this answer was on its way. The flag then stays false
        // until the chain has run once more.
        isReady = IsPlaying();
    });

    On(&ShopServiceProvider::OnShopServiceDataRequest);
    On<ShopFreeTimedItemRequestMessage>([this](const ShopFreeTimedItemRequestMessage& request) {
        // The closure may run in a later frame, after this handler has returned, so it holds on to
        // the request through Keep instead of referring to the parameter.
        WhenReady([this, request = Keep(request)] {
            // An id that no free item has gets no reply at all.
            if (const auto item = freeItems.FindModule(request->itemId))
                Reply(*request, {.shopFreeTimedItemModule = item});
        });
    });
    On<ShopSoftCurrencyExchangeItemRequestMessage>([this](const auto& request) {
        WhenReady([this, request = Keep(request)] {
            Reply(*request,
                  {.shopSoftCurrencyExchangeItemModules = shopData->shopSoftCurrencyExchangeItemModules});
        });
    });
}

bool ShopServiceProvider::IsPlaying() const {
    return isLoadingFinished && session.Is(Tags::CityName);
}

void ShopServiceProvider::OnUpdate() {
    purchases.Update();
    freeItems.Update();
    promotions.Update();
    if (!isReady) return;
    // The exchange empties the member before the first answer runs. An answer that postpones
    // another one thus adds to the new list and doesn't disturb the one being walked through.
    for (const auto& answer : std::exchange(postponedAnswers, {})) answer();
}

// Starts the chain and closes the gate first, so that nobody is served a mixture of old and new
// cards while it runs.
void ShopServiceProvider::RequestCards() {
    isReady = false;
    Send(RequestEntities<GameEntityProcessCardPacks>({ConstsFilter::Pack}, TagMatchResultType::MatchFull));
}

void ShopServiceProvider::OnInventoryCards(const EntityInInventoryResponse& response) {
    inventoryCards = response.content;
    inventoryAvailableCards.clear();
    std::ranges::copy_if(response.content, std::back_inserter(inventoryAvailableCards), CanBeOffered);
    Send(ShopDataRequestMessage{.dailyRotationTimers = progress.dailyRotationItemLookup,
                                .availableBuildingCards = inventoryAvailableCards});
}

void ShopServiceProvider::OnShopData(const ShopDataResponseMessage& response) {
    if (!IsPlaying()) return;  // it is asked for again after loading
    shopData = Keep(response);
    promotions.EnableAll();
    Send(RequestEntities<GameEntityProcessTimedPromoBuildingCards>(promotions.BuildingCardIds()));
}

void ShopServiceProvider::OnShopServiceDataRequest(const ShopServiceDataRequest& request) {
    // The order of the two checks matters: HasDayEnded reads shopData, which is null before the
    // first answer, and isReady implies that it has come. It also keeps a second chain from
    // starting while one is running. After RequestCards the flag is down, so this very request
    // waits for the new day's cards.
    if (isReady && HasDayEnded()) RequestCards();
    WhenReady([this, request = Keep(request)] {
        Reply(*request, {.inventoryAvailableCards = inventoryAvailableCards,
                         .timedPromoBuildingCards = timedPromoBuildingCards,
                         .allCardPacks = allCardPacks,
                         .dailyRotationTimers = *progress.dailyRotationItemLookup,
                         .timedPromoItemLookup = progress.timedPromoItemLookup,
                         .shopData = shopData});
        MarkAsNeedsSaving();  // or ending the game would bring other cards of the day
    });
}

// One rotation whose timer has run out is enough to have everything fetched again. Needs shopData
// to be there.
bool ShopServiceProvider::HasDayEnded() const {
    return std::ranges::any_of(shopData->shopDailyRotationItemModules, [](const auto& rotation) {
        return rotation->GetTimer()->timer->TimeReached();
    });
}

// Runs the answer before returning if the offers are complete; otherwise it joins the list, which
// is worked off in the order of arrival. Callers can't count on either.
void ShopServiceProvider::WhenReady(std::function<void()> answer) {
    isReady ? answer() : postponedAnswers.push_back(std::move(answer));
}

void ShopServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<ShopAppSave>();
    save->AddToSave(progress);
    saves.push_back(save);
}

void ShopServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<ShopAppSave>());
}

// The order matters: the report reads the paying state and the play time from the progress, so the
// save has to be loaded into it first.
void ShopServiceProvider::SaveLoaded(const ShopAppSave& save) {
    save.LoadTo(progress);
    promotions.ForgetPromoItemTimers();
    SendAnalyticsReport();
}

void ShopServiceProvider::SendAnalyticsReport() {
    Send(AnalyticsShopReport{.playTimeToConversion = progress.playTimeToConversion,
                             .payingUser = progress.isFirstTransactionMade});
}

}  // namespace Velmora
