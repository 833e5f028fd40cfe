/*
 * Shows numbers of cards on build buttons. The shared base hides or shows one icon with a capped
 * count and asks for the cards when it is enabled; the derived badges choose the message they
 * listen to and what the count means. The one on the HUD also remembers, for each city, how many
 * cards were looked at, and so needs the city before it can show anything.
 */
#include "screens/hud/badges/card_badges.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "messages/cards.h"
#include "messages/world.h"
#include "ui/text/localized_text.h"
#include "world/city/world_city.h"

namespace Velmora {

void CardCountPopupEventServiceProvider::Describe(Description& provider) {
    using Self = CardCountPopupEventServiceProvider;
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&Self::buildPopupIcon, &Self::text>();
}

void CardCountPopupEventServiceProvider::OnEnabled() {
    Send(AskForNewBuildCardFound{});
}

// The text is left as it was while the icon is hidden. A count of 120 reads 99.
void CardCountPopupEventServiceProvider::ShowCount(bool isShown, int count) {
    buildPopupIcon->SetActive(isShown);
    if (isShown) text->Localize({std::to_string(std::min(count, COUNT_UPPER_LIMIT))});
}

void BuildMenuHudPopupEventServiceProvider::Describe(Description& provider) {
    using Self = BuildMenuHudPopupEventServiceProvider;
    CardCountPopupEventServiceProvider::Describe(provider);
    provider.Add<&Self::knownIcon, &Self::knownText>();
}

void BuildMenuHudPopupEventServiceProvider::Init() {
    // The HUD opens before the cards are loaded.
    On<GameLoadingFinishedNotice>([this] { Send(MainWorldCityRequest{}); });
    On<WorldCityResponse>([this](const WorldCityResponse& response) {
        if (!response.worldCity) return;
        // The key contains the city's id, so looking at the cards of one city doesn't make those
        // of another known.
        knownCount.emplace(Format("KnownCards_{0}", response.worldCity->GetUniqueId()));
        // Asked again, because an answer that came before the city was dropped by the handler
        // below.
        Send(AskForNewBuildCardFound{});
    });
    On<NewBuildCardFound>([this](const NewBuildCardFound& found) {
        if (knownCount) Show(found.cardsFound);
    });
    Send(MainWorldCityRequest{});
}

void BuildMenuHudPopupEventServiceProvider::OnMissionObjectiveComplete(const GameActionMessage& action) {
    // Remembers the count last shown, not the capped text: with 120 cards, 120 is stored.
    if (knownCount && action.Verb().Is(Tags::Open) && action.Goal().Is(ConstsFilter::BuildMenu))
        knownCount->Look(count);
}

void BuildMenuHudPopupEventServiceProvider::Show(int cards) {
    count = cards;
    // At most one of the icons shows. With 3 known, 5 cards are news, while 2 are known and lower
    // the memory to 2; with 0 cards both are hidden.
    const bool hasNews = knownCount->HasNews(count), isKnown = count > 0 && !hasNews;
    ShowCount(hasNews, count);
    knownIcon->SetActive(isKnown);
    if (isKnown) knownText->Localize({std::to_string(std::min(count, COUNT_UPPER_LIMIT))});
}

void DummyBuildMenuPopupEventServiceProvider::Init() {
    On<NewStillyardCardFound>(
        [this](const NewStillyardCardFound& found) { ShowCount(found.cardCount > 0, found.cardCount); });
}

void CPOBuildMenuPopupEventServiceProvider::Init() {
    displayedCardTotal.onValueUpdated.Add(
        this, [this](std::uint64_t total) { text->Localize({std::to_string(total)}); });
    On<NewCPOCardFound>([this](const NewCPOCardFound& found) {
        currentCardQuantity = found.cardCount;
        // The total already includes the pack: with 12 cards, 5 of them from the pack, it shows 7
        // until ShowIncrementCardTotal counts up to 12. UpdateCardQuantity has to come before this
        // message, or nothing is subtracted.
        const int before = std::max(0, currentCardQuantity - previousCardQuantity);
        displayedCardTotal.SetNumber(before);
        // The total decides whether the icon shows, so it can appear with 0 when all cards come
        // from the pack.
        ShowCount(currentCardQuantity > 0, before);
    });
}

}  // namespace Velmora
