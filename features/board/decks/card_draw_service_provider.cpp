/*
 * Draws a weighted random card from a board deck and turns it into a result with a reward. Draw
 * stores the city and the callback and asks for the city metrics; the reply fills temporaryPool
 * with the cards that fit, the deck may strip more of them, and DrawACard picks one and calls
 * back. The Chance deck may wait for a second reply, about features, before it picks. The steps
 * share their state through members, so a draw must finish before the next begins.
 */
#include "features/board/decks/card_draw_service_provider.h"

#include <algorithm>

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "features/board/decks/chance_drummet_service.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity_types.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/board/deck_modules.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

namespace {

// A response type of its own sends the feature reply to OnFeatures. As a plain
// GameEntityByIdResponse it would reach the base handler and replace the deck's cards.
struct FeatureRequestResponse : GameEntityByIdResponse {};

bool IsOfAllCities(const GameEntity& card) {
    return card.Require<CardDrawModule>().City().Is(Tags::Global);
}

}  // namespace

void CardDrawServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    ChanceDrummetService::ReceiveIdentificationFor(*this, action);
}

void CardDrawServiceProvider::SetupCommunicatorCallback() {
    On<GameEntityByIdResponse>(
        [this](const GameEntityByIdResponse& response) { cardEntities = response.content; });
    On(&CardDrawServiceProvider::OnMetrics);
}

// The reply fills cardEntities. A draw before it arrives finds an empty pool and calls back
// without a result.
void CardDrawServiceProvider::RequestCardEntities() {
    Send(RequestEntities({UniqueId("Card_" + DeckId().RawValue())}, TagMatchResultType::MatchFull));
}

// A second call before the callback would overwrite the city and callback of the first.
// ChanceDrummetService prevents this with its isDrawing flag.
void CardDrawServiceProvider::Draw(const UniqueId& city, Callback callback) {
    currentCity = city;
    resultCallback = std::move(callback);
    Send(GetAllCityMetricsRequest{});
}

void CardDrawServiceProvider::OnMetrics(const GetAllCityMetricsResponse& response) {
    metrics = response;
    // The default entry lets the draw go on, and LevelFor relies on it: its lookup with at() would
    // throw for a missing city.
    if (!metrics.cityMetricsData.contains(currentCity)) {
        DebugTools::LogError("Could not find the current city level in the city metrics for {0}.",
                             currentCity);
        metrics.cityMetricsData[currentCity] = {};
    }
    // Filtering works on a copy of the pointers, so cardEntities stays complete for the next draw.
    temporaryPool = cardEntities;
    std::erase_if(temporaryPool, [this](const GameEntityPtr& card) { return !FitsCity(*card); });
    InitialStrippingFinished();
}

int CardDrawServiceProvider::LevelFor(const GameEntity& card) const {
    return IsOfAllCities(card) ? metrics.GetHighestCityLevel()
                               : metrics.cityMetricsData.at(currentCity).level;
}

// Both level limits are inclusive: a card for levels 2 to 4 fits at 4 but not at 5. With the
// current city at 3 and the highest at 7, a card of all cities is tested against 7.
bool CardDrawServiceProvider::FitsCity(const GameEntity& card) const {
    const auto& draw = card.Require<CardDrawModule>();
    if (!IsOfAllCities(card) && !draw.City().Is(currentCity)) return false;
    const int level = LevelFor(card);
    return level >= draw.CityLevelMin() && level <= draw.CityLevelMax();
}

// Moves the callback out of the member before calling it, so that the callback may start another
// draw without its own callback being lost. An empty pool is answered with no result.
void CardDrawServiceProvider::DrawACard() {
    const Callback callback = std::exchange(resultCallback, nullptr);
    if (temporaryPool.empty()) {
        DebugTools::LogError("The pool is empty! cannot make a draw.");
        return callback(std::nullopt);
    }
    // The weights keep the order of the pool, so the chosen index fits both. With weights 1 and 3,
    // the second card comes up three times in four.
    std::vector<int> weights;
    for (const GameEntityPtr& card : temporaryPool)
        weights.push_back(card->Require<CardDrawModule>().Weight());
    const GameEntityPtr card = temporaryPool[GetRandomWeightedIndex(SharedRandom(), weights)];
    const auto& draw = card->Require<CardDrawModule>();
    callback(DrawResult{.cardId = card->ContentId(),
                        .descriptionKey = card->Require<InfoModule>().Description(),
                        .flavourKey = draw.Flavour(),
                        .imageId = draw.Asset(),
                        .reward = GenerateReward(card)});
}

// --- Chance ---

UniqueId ChanceCardDrawServiceProvider::DeckId() const {
    return ConstsFilter::Chance;
}

void ChanceCardDrawServiceProvider::SetupCommunicatorCallback() {
    CardDrawServiceProvider::SetupCommunicatorCallback();
    // Until the inventory arrives, OwnsProperty returns false and cards that require a property
    // are left out.
    On<GameLoadingFinalizeNotice>([this] { Send(ActiveCityInventoryRequest{}); });
    On<CityInventoryResponse>(
        [this](const CityInventoryResponse& response) { currentInventory = response.cityInventory; });
    On<FeatureRequestResponse>([this](const auto& response) { OnFeatures(response); });
}

bool ChanceCardDrawServiceProvider::OwnsProperty(const UniqueId& required) const {
    return currentInventory &&
           std::ranges::any_of(currentInventory->CardPerTypes().at(GameEntityTypes::Property),
                               [&](const GameEntityPtr& property) {
                                   return property->ContentId().Is(required) &&
                                          property->Require<CardModule>().Purchased();
                               });
}

// Drops cards whose property isn't owned, then gathers the features the rest require. The set
// merges duplicates, so three cards that need two features ask for two entities. Without such
// cards the draw happens at once; otherwise it continues in OnFeatures.
void ChanceCardDrawServiceProvider::InitialStrippingFinished() {
    std::erase_if(temporaryPool, [this](const GameEntityPtr& card) {
        const UniqueId required = card->Require<ChanceCardModule>().PropertyUnlockedRequired();
        return !required.IsEmpty() && !OwnsProperty(required);
    });
    OrderedSet<UniqueId> features;
    for (const GameEntityPtr& card : temporaryPool) {
        const UniqueId required = card->Require<ChanceCardModule>().FeatureUnlockedRequired();
        if (!required.IsEmpty()) features.insert(required);
    }
    if (features.empty()) return DrawACard();
    Send(RequestEntities<FeatureRequestResponse>({features.begin(), features.end()},
                                                 TagMatchResultType::MatchExact));
}

// Finishes the draw that InitialStrippingFinished suspended, with the pool it left behind. A
// required feature that is absent from the reply counts as locked, like one whose conditions
// aren't met.
void ChanceCardDrawServiceProvider::OnFeatures(const GameEntityByIdResponse& response) {
    std::erase_if(temporaryPool, [&](const GameEntityPtr& card) {
        const UniqueId required = card->Require<ChanceCardModule>().FeatureUnlockedRequired();
        if (required.IsEmpty()) return false;
        const auto feature = std::ranges::find(response.content, required, &GameEntity::ContentId);
        return feature == response.content.end() || !(*feature)->Require<UnlockabilityModule>().Satisfied();
    });
    DrawACard();
}

// Has a side effect: the buff is set up here, before the draw's callback runs. The returned reward
// just names the buff, with a value of 1.
Reward ChanceCardDrawServiceProvider::GenerateReward(const GameEntityPtr& card) {
    Send(SetupBuffFromChanceCard{.chanceCardEntity = card});
    return {UniqueId(Format("Buff_{0}", EnumName(card->Require<ChanceCardModule>().BuffType()))), 1};
}

// --- Drummet ---

UniqueId DrummetCardDrawServiceProvider::DeckId() const {
    return ConstsFilter::Drummet;
}

// Uses the first generated reward; at(0) throws if the card yields none. The level is the one the
// card was filtered by, so a card of all cities scales with the highest city.
Reward DrummetCardDrawServiceProvider::GenerateReward(const GameEntityPtr& card) {
    return card->Require<ScalableRewardModule>().GenerateRewards(LevelFor(*card)).at(0);
}

}  // namespace Velmora
