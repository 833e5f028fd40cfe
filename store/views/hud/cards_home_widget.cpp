/*
 * Animates the cards button and counts the cards on its badge. The badge first shows the total
 * without the newly added cards, then counts up to the full total when told that they have landed.
 * Both the message with the total and UpdateCardQuantity redraw the reduced count, so either may
 * come first.
 */
#include "store/views/hud/cards_home_widget.h"

#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "messages/cards.h"
#include "store/views/widgets/currency_counters.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {
using Badge = GSCardsHomeWidgetPopupEventServiceProvider;
}

void GameStoreCardsHomeWidget::Describe(Description& widget) {
    widget.Add<&GameStoreCardsHomeWidget::animator>();
}

void GameStoreCardsHomeWidget::PlayAppearAnimation() {
    animator->Play("Appear");
}

void GameStoreCardsHomeWidget::PlayBounceAnimation() {
    animator->Play("Bounce");
}

void GameStoreCardsHomeWidget::PlayDisappearAnimation() {
    animator->Play("Disappear");
}

void Badge::Describe(Description& provider) {
    using Self = Badge;
    provider.Add<&Self::buildPopupIcon, &Self::text>();
}

void Badge::OnCreated() {
    buildPopupIcon->SetActive(false);
    displayedCardTotal.onValueUpdated.Add(
        this, [this](std::uint64_t total) { text->Localize({std::to_string(total)}); });
}

void Badge::Init() {
    On<NewCPOCardFound>([this](const NewCPOCardFound& found) {
        currentCardQuantity = found.cardCount;
        ShowCountBeforeCards();
    });
    Send(AskForNewBuildCardFound{});
}

void Badge::UpdateCardQuantity(int addedCards) {
    addedCardQuantity = addedCards;
    ShowCountBeforeCards();
}

void Badge::ShowCountBeforeCards() {
    // With 12 cards of which 5 are new, this gives 7. If the 5 are known before the total, 0 - 5
    // is held at 0 and the icon stays hidden.
    const int count = std::max(0, currentCardQuantity - addedCardQuantity);
    displayedCardTotal.SetNumber(count);
    // Written after SetNumber so that the capped text is the last one set: 120 cards read 99.
    text->Localize({std::to_string(std::min(count, COUNT_UPPER_LIMIT))});
    buildPopupIcon->SetActive(count > 0);
}

void Badge::ShowIncrementCardTotal() {
    buildPopupIcon->SetActive(currentCardQuantity > 0);
    // The additions set the length of the count and are reset to 0, so a later message shows its
    // total in full.
    displayedCardTotal.TweenNumber(currentCardQuantity, TweeningULongHelper::GetDurationFromDifference(
                                                            std::exchange(addedCardQuantity, 0)));
}

}  // namespace Velmora
