/*
 * Decides whether the player may draw from the Chance or Drummet deck in the current city, runs
 * the draw and records it. A session opening sets the city and requests the cards; a draw request
 * then passes through the checks, the deck's provider and Commit before it is answered. Both decks
 * share one timer per city, kept in the player proxy with a drawn flag for each deck. Drummet
 * rewards are stored there as unclaimed and granted later.
 */
#include "features/board/decks/chance_drummet_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "data/save/save_soon.h"
#include "messages/board_status.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "simulation/modules/board/deck_modules.h"

namespace Velmora {

namespace {

constexpr const char* CHANCE_DRUMMET_DRAW_SETTINGS_ID = "Chance_Drummet_Settings";

// Returns a reference, so Commit can set the flag through it. An id other than Chance selects the
// Drummet flag.
bool& DrawnFlag(ChanceDrummetDrawn& state, const UniqueId& deck) {
    return deck == ConstsFilter::Chance ? state.isChanceCardDrawn : state.isDrummetCardDrawn;
}

}  // namespace

void ChanceDrummetService::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) { OnSessionOpen(open.sessionContext); });
    On(&ChanceDrummetService::OnSettings);
    On<GameLoadingFinalizeNotice>([this] { Send(PlayerProxyRequest{}); });
    On<PlayerProxyResponse>(
        [this](const PlayerProxyResponse& response) { playerProxy = response.playerProxy; });

    On<DrawAvailabilityRequest>([this](const DrawAvailabilityRequest& request) {
        LimitWait();
        const ChanceDrummetDrawn state = StateOfCity();
        const bool isKnown = NextDrawPerCityDateTime().contains(currentContext);
        Reply(request, {.nextDrawTimestamp = state.dateTime.UnixSeconds(),
                        .isChanceCardDrawn = state.isChanceCardDrawn,
                        .isDrummetCardDrawn = state.isDrummetCardDrawn,
                        .context = isKnown ? currentContext : UniqueId()});
    });
    On<DrawChanceRewardRequest>(
        [this](const auto& request) { OnDrawRequest(request, ConstsFilter::Chance); });
    On<DrawDrummetRewardRequest>(
        [this](const auto& request) { OnDrawRequest(request, ConstsFilter::Drummet); });

    // The game may have ended between a draw and its claim.
    OnAny<ClaimDrummetReward, GameLoadingFinishedNotice>(&ChanceDrummetService::GrantUnclaimedReward);
    // Granting clears the unclaimed reward without saving, so the save follows once the reward has
    // been stored.
    On<StoreAvailableRewardResponse>([] { SaveSoon(); });
}

void ChanceDrummetService::OnSessionOpen(const UniqueId& context) {
    currentContext = context;
    if (!context.Is(Tags::CityName)) return;
    if (!settings) Send(RequestEntities({UniqueId(CHANCE_DRUMMET_DRAW_SETTINGS_ID)}));
    for (auto& provider : GetAllValidProviders()) provider.RequestCardEntities();
}

void ChanceDrummetService::OnSettings(const GameEntityByIdResponse& response) {
    if (response.content.empty()) throw StateError("ChanceDrummetDrawSettings entity is null.");
    if (!response.content[0]->GetModule<ChanceDrummetSettingsModule>())
        throw StateError("Could not find the module ChanceDrummetSettingsModule");
    settings = response.content[0];
}

// Returns a copy, empty without a proxy. Changes must go through playerProxy or they are lost.
OrderedMap<UniqueId, ChanceDrummetDrawn> ChanceDrummetService::NextDrawPerCityDateTime() const {
    if (!playerProxy) return {};
    return playerProxy->NextChanceDrummetDrawPerCity();
}

// For an unknown city the lookup adds a default state to the temporary copy, not to the player's
// data.
ChanceDrummetDrawn ChanceDrummetService::StateOfCity() const {
    return NextDrawPerCityDateTime()[currentContext];
}

// A clock that ran ahead at the last draw mustn't make the next one wait for longer than a period.
void ChanceDrummetService::LimitWait() {
    if (!settings || !NextDrawPerCityDateTime().contains(currentContext)) return;
    DateTime& next = playerProxy->NextChanceDrummetDrawPerCity().at(currentContext).dateTime;
    // With a timer of 3600 seconds, a wait of five hours is cut to one, and a wait of 20 minutes
    // stays.
    next = std::min(next, NextDrawFromNow());
}

DateTime ChanceDrummetService::NextDrawFromNow() const {
    return TimeService::UtcNowTime() +
           TimeSpan::FromSeconds(settings->Require<ChanceDrummetSettingsModule>().Timer());
}

// Time 0 lies in the past, so the next draw is free. The city must already have a saved state,
// since at() throws otherwise.
void ChanceDrummetService::ResetDrawTime(const UniqueId& city) {
    ChanceDrummetDrawn& state = playerProxy->NextChanceDrummetDrawPerCity().at(city);
    state.dateTime = DateTime::FromUnixSeconds(0);
    state.isChanceCardDrawn = state.isDrummetCardDrawn = false;
    Broadcast(ChanceDrummetDrawTimeUpdatedBroadcast{});
}

// --- drawing ---

CardDrawServiceProvider* ChanceDrummetService::ProviderOf(const UniqueId& deck) const {
    for (auto& provider : GetAllValidProviders()) {
        if (provider.DeckId() == deck) return &provider;
    }
    return nullptr;
}

// A draw is free once the timer has run out. Before that, a bonus claim may still take the deck
// not yet drawn in this round: after a free Chance draw, Drummet is open to a bonus claim but
// Chance isn't. A refused request is answered at once, without a result.
template <class TRequest>
void ChanceDrummetService::OnDrawRequest(const TRequest& request, const UniqueId& deck) {
    LimitWait();
    ChanceDrummetDrawn state = StateOfCity();
    const bool isFree = state.dateTime.UnixSeconds() <= TimeService::UtcNowEpochSeconds();
    const bool isAllowed = isFree || (request.isBonusClaim && !DrawnFlag(state, deck));
    CardDrawServiceProvider* provider = ProviderOf(deck);
    if (!isAllowed || isDrawing || !provider || !settings || !playerProxy) return Reply(request);

    isDrawing = true;
    // The result comes some frames later, so the lambda keeps the request and its own copy of the
    // city, which a new session could change meanwhile. It also checks that the service still
    // exists.
    provider->Draw(currentContext, [self = Ref(this), request = Keep(request), city = currentContext, deck,
                                    isFree](const std::optional<DrawResult>& result) {
        if (!self) return;
        self->isDrawing = false;
        // A failed draw isn't recorded, so it doesn't use up the free draw.
        if (result) self->Commit(city, deck, !isFree, *result);
        typename TRequest::Response response;
        response.result = result;
        self->Reply(*request, std::move(response));
    });
}

void ChanceDrummetService::Commit(const UniqueId& city, const UniqueId& deck, bool isBonus,
                                  const DrawResult& result) {
    // Comes first so that a reward still pending in the current city is paid before a new one can
    // replace it.
    GrantUnclaimedReward();
    ChanceDrummetDrawn& state = playerProxy->NextChanceDrummetDrawPerCity()[city];
    // A free draw opens a new round, so both decks count as undrawn again.
    if (!isBonus) state.isChanceCardDrawn = state.isDrummetCardDrawn = false;
    DrawnFlag(state, deck) = true;
    // Chance rewards need no record, since their buff was set up during the draw.
    if (deck == ConstsFilter::Drummet) {
        state.unclaimedRewardId = result.reward.id;
        state.unclaimedRewardValue = result.reward.value;
    }
    // After a free draw one flag is set and the timer starts. A bonus draw that completes the pair
    // leaves the running timer alone.
    if (!state.isChanceCardDrawn || !state.isDrummetCardDrawn) {
        state.dateTime = NextDrawFromNow();
        Broadcast(ChanceDrummetDrawTimeUpdatedBroadcast{.nextDrawTimestamp = state.dateTime.UnixSeconds()});
    }
    GameActionMessage::Broadcast<Tags::Collect>(Communicator(), {ConstsFilter::ChanceDrummet});
    GameActionMessage::Broadcast<Tags::Collect>(Communicator(), {deck});
    SaveSoon();
}

// Runs on a claim, after loading and before a new draw is recorded. Swapping the fields for empty
// values before sending means a repeated call finds nothing to pay. Checking the copy first avoids
// creating an entry for a city without one.
void ChanceDrummetService::GrantUnclaimedReward() {
    if (StateOfCity().unclaimedRewardId.IsEmpty()) return;
    ChanceDrummetDrawn& state = playerProxy->NextChanceDrummetDrawPerCity()[currentContext];
    const Reward reward{std::exchange(state.unclaimedRewardId, {}),
                        std::exchange(state.unclaimedRewardValue, 0)};
    Send(Synchronous(RewardContainerOf<StoreAvailableRewardRequest>(ConstsFilter::Drummet, {reward})));
}

}  // namespace Velmora
