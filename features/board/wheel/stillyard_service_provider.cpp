/*
 * Loads the wheels and answers questions about the one in the open city. Entities arrive first and
 * are sorted into city setups, tax cards and prices; later each city's inventory is asked for and,
 * together with the tax cards, becomes the pool of its wheel. Questions go through CityProvider
 * and get a neutral answer while the open city has no wheel. A request for the controller waits
 * for fresh city metrics before it is answered.
 */
#include "features/board/wheel/stillyard_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "features/board/wheel/stillyard_modules.h"
#include "features/board/wheel/stillyard_saves.h"
#include "messages/cards.h"
#include "messages/entities.h"
#include "messages/player.h"

namespace Velmora {

namespace {

bool Carries(const GameEntity& entity, Tag tag) {
    return entity.ContentId().Is(tag);
}

void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<StillyardServiceProvider>(status);
}

}  // namespace

void StillyardServiceProvider::SetupCommunicatorCallback() {
    On<GameLoadingPrerequisiteNotice>(&StillyardServiceProvider::OnPrerequisiteNotice);
    // Keeps RequestReset idle from here until loading has finished, so that no day ends on
    // half-loaded wheels.
    On<GameLoadingSaveNotice>([this] { isPlayable = false; });
    On<PlayerSessionOpen>([this](const PlayerSessionOpen& session) { activeCity = session.context; });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });
    On(&StillyardServiceProvider::OnEntities);
    On(&StillyardServiceProvider::OnInventory);
    On(&StillyardServiceProvider::OnMetrics);
    // The city may have risen since the last question, and the coffer's amounts with it.
    On<RequestStillyardGameplay>([this](const RequestStillyardGameplay& request) {
        // Answered in OnMetrics, so the request has to outlive this callback.
        waitingForMetrics.push_back(Keep(request));
        Send(GetAllCityMetricsRequest{});
    });
    On<TransactionResponse>(
        [this](const TransactionResponse& response) { FinishClaimTransaction(response.status); });
}

// --- loading: the wheels are made before the host asks for records, and get their cards after the inventories are filled ---

void StillyardServiceProvider::OnPrerequisiteNotice() {
    // If the notice comes again, the entities already received are kept and no city is set up
    // twice.
    if (!allEntities.empty()) return;
    Report(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities({ConstsFilter::Stillyard}, TagMatchResultType::MatchFull));
}

void StillyardServiceProvider::OnEntities(const GameEntityByIdResponse& response) {
    Report(LoadingTrackingStatus::Finished);
    for (const GameEntityPtr& entity : response.content) {
        // Skipped before it is stored, so these entities reach neither the pools nor the setups.
        if (Carries(*entity, Tags::Ad)) continue;
        allEntities.push_back(entity);
        const UniqueId& id = entity->ContentId();
        // The order matters: an entity with a city name is taken as a setup, whatever other tags
        // it carries.
        if (id.Is(Tags::CityName))
            AddCitySetup(entity);
        else if (Carries(*entity, Tags::StillyardCard))
            customCards.push_back(entity);
        else if (Carries(*entity, Tags::ClaimValue))
            paidClaimGainCard = entity;
        else if (id.Is(ConstsFilter::StillyardFeature))
            feature = entity;
        else if (id.Is(ConstsFilter::StillyardSetup))
            paidClaimCost = entity;
    }
}

void StillyardServiceProvider::AddCitySetup(const GameEntityPtr& setup) {
    const UniqueId city = ConstsFilter::City.Filter(setup->ContentId());
    // Several setups of one city share a wheel, which is made when the first of them arrives.
    auto& wheel = cityProviders[city];
    if (!wheel) {
        wheel = &Object().Add<StillyardCityServiceProvider>();
        wheel->Setup(city);
    }
    wheel->AddSetup(setup);
}

void StillyardServiceProvider::ReceiveFinalizeNotice(const GameLoadingFinalizeNotice&) {
    if (!CityProvider()) return;
    Report(LoadingTrackingStatus::StartedLoading);
    Send(PlayerProxyRequest{});
    Send(GetAllCityMetricsRequest{});
    // Set before the first request goes out, so that an answer arriving during the loop is counted
    // down correctly.
    cityInventoryRequestCount = static_cast<int>(cityProviders.size());
    for (const auto& [city, wheel] : cityProviders)
        Send(EntityInInventoryRequest{.uniqueIds = {city},
                                      .idMatchRequirement = TagMatchResultType::MatchFull});
}

void StillyardServiceProvider::OnInventory(const EntityInInventoryResponse& response) {
    if (--cityInventoryRequestCount == 0) Report(LoadingTrackingStatus::Finished);
    // A new copy for each city, since the vector is moved into the wheel and the tax cards are
    // needed for the next one too.
    std::vector<GameEntityPtr> pool = customCards;
    pool.insert(pool.end(), response.content.begin(), response.content.end());
    // The city in the response's own request picks the wheel, so the answers may come in any
    // order.
    cityProviders.at(response.RequestAs<EntityInInventoryRequest>().uniqueIds.front())
        ->SetPool(std::move(pool));
}

void StillyardServiceProvider::OnMetrics(const GetAllCityMetricsResponse& response) {
    metrics = response;
    // The list is emptied before replying, so a request made during a reply waits for the next
    // metrics instead of changing the list being walked.
    for (const auto& request : std::exchange(waitingForMetrics, {}))
        Reply(*request, {.stillyardController = this});
}

// A new city has its level only now.
void StillyardServiceProvider::ReceiveLoadingFinished(const GameLoadingFinishedNotice&) {
    isPlayable = true;
    Send(GetAllCityMetricsRequest{});
}

// The inventories make their cards anew for the next city.
void StillyardServiceProvider::ReceiveChangeContextNotice(const GameLoadingChangeContextNotice&) {
    isPlayable = false;
    for (const auto& [city, wheel] : cityProviders) wheel->DropPool();
}

void StillyardServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Until the record has been loaded, the coffer doesn't hold the player's amounts, and saving
    // it could overwrite them.
    if (!isCofferLoaded) return;
    const auto save = NewSave<StillyardMainAppSave>();
    save->AddToSave(coffer);
    saves.push_back(save);
}

void StillyardServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<StillyardMainAppSave>());
}

bool StillyardServiceProvider::ReceiveLoadedData(AppSave& save) {
    // Another kind of record gives a null pointer, and false then says that it wasn't taken.
    const auto* record = dynamic_cast<StillyardMainAppSave*>(&save);
    if (!record) return false;
    record->LoadTo(coffer);
    isCofferLoaded = true;
    return true;
}

// --- questions ---

StillyardCityServiceProvider* StillyardServiceProvider::CityProvider() const {
    // Looks up without adding an entry, so asking about a city without a wheel leaves nothing
    // empty behind for the loops over cityProviders.
    const auto found = cityProviders.find(activeCity);
    return found == cityProviders.end() ? nullptr : found->second.TryGet();
}

int StillyardServiceProvider::CityLevel() const {
    // Level 1 stands in until the first metrics arrive, so card values and coffer gains can be
    // asked for early.
    return metrics ? metrics->GetHighestCityLevel() : 1;
}

Currency StillyardServiceProvider::GetClaimCost(int offset) const {
    if (!CityProvider() || !paidClaimCost) return {CurrencyType::SoftCurrency};
    // With a claim count of 2, offset 0 asks for index 2, the next price, and offset -1 for index
    // 1, the one before it.
    return paidClaimCost->Require<StillyardSetupModule>().GetClaimCurrency(offset +
                                                                           CityProvider()->Day().claimCount);
}

Currency StillyardServiceProvider::NextCofferGain() const {
    if (!paidClaimGainCard) return {CurrencyType::SoftCurrency};
    return paidClaimGainCard->Require<StillyardCardModule>().GetRewardCurrency(CityLevel());
}

std::vector<GameEntityPtr> StillyardServiceProvider::AvailableCards() {
    if (!CityProvider()) return {};
    // Has to come before the cards are read. It can change the wheel, so this question isn't const
    // like the others.
    CityProvider()->EnsureCardAreGenerated();
    return CityProvider()->GeneratedCards();
}

int StillyardServiceProvider::SetNumber() const {
    return CityProvider() ? CityProvider()->SetNumber() : 0;
}

StillyardInfoOddsPopupData StillyardServiceProvider::InfoPopupData() const {
    return CityProvider() ? CityProvider()->CardOdds() : StillyardInfoOddsPopupData();
}

int StillyardServiceProvider::TotalAvailableCardsCount() const {
    return CityProvider() ? CityProvider()->TotalAvailableCardsCount() : 0;
}

bool StillyardServiceProvider::IsClaimed(int cardIndex) const {
    return CityProvider() && CityProvider()->IsClaimed(cardIndex);
}

bool StillyardServiceProvider::IsWon(int cardIndex) const {
    return CityProvider() && CityProvider()->IsWon(cardIndex);
}

int StillyardServiceProvider::RewardIndex() const {
    return CityProvider() ? CityProvider()->CurrentRewardIndex() : -1;
}

bool StillyardServiceProvider::HasRewardToClaim() const {
    return CityProvider() && CityProvider()->HasRewardToClaim();
}

bool StillyardServiceProvider::HasCardsToClaim() const {
    return CityProvider() && CityProvider()->HasCardsToClaim();
}

bool StillyardServiceProvider::HasFreeClaimAvailable() const {
    // Also true before a set exists, since a new day starts with the flag unset.
    return CityProvider() && !CityProvider()->Day().freeClaimConsumed;
}

bool StillyardServiceProvider::HasAdClaimAvailable() const {
    return CityProvider() && !CityProvider()->Day().adClaimConsumed;
}

TimeSpan StillyardServiceProvider::TimeLeftUntilReset() const {
    return CityProvider() ? CityProvider()->TimeLeftUntilReset() : TimeSpan();
}

void StillyardServiceProvider::EnsureNextDrawIsValid() {
    if (CityProvider()) CityProvider()->EnsureNextDrawIsValid();
}

}  // namespace Velmora
