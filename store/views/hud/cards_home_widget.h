#pragma once

#include "screens/hud/badges/popup_event_service.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class Animator;

// The button that the cards of a ceremony fly to.
class GameStoreCardsHomeWidget : public Component {
public:
    void PlayAppearAnimation();
    void PlayBounceAnimation();
    void PlayDisappearAnimation();
    static void Describe(Description& widget);

private:
    Ref<Animator> animator;
};

// Its badge. The inventory has the new cards already, so it leaves them out until they have landed.
class GSCardsHomeWidgetPopupEventServiceProvider : public PopupEventServiceProvider {
public:
    static constexpr int COUNT_UPPER_LIMIT = 99;

    void UpdateCardQuantity(int addedCards);
    void ShowIncrementCardTotal();

    void OnCreated() override;
    static void Describe(Description& provider);

private:
    void Init() override;
    void ShowCountBeforeCards();

    Ref<SceneObject> buildPopupIcon;
    Ref<LocalizedText> text;

    int addedCardQuantity = 0, currentCardQuantity = 0;
    TweeningULong displayedCardTotal;
};

}  // namespace Velmora
