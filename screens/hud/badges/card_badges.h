#pragma once

#include <optional>

#include "screens/hud/badges/known_count.h"
#include "screens/hud/badges/popup_event_service.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

// Counts the new building cards and the upgrades that can be made.
class CardCountPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    static constexpr int COUNT_UPPER_LIMIT = 99;

    void OnCreated() override { ShowCount(false, 0); }
    void OnEnabled() override;
    static void Describe(Description& provider);

protected:
    void ShowCount(bool isShown, int count);

    Ref<SceneObject> buildPopupIcon;
    Ref<LocalizedText> text;
};

// On the HUD's build button. Its badge calls only for what has come since the player was last in the city's build
// menu.
class BuildMenuHudPopupEventServiceProvider : public CardCountPopupEventServiceProvider {
public:
    void OnMissionObjectiveComplete(const GameActionMessage& action) override;
    static void Describe(Description& provider);

private:
    void Init() override;
    void Show(int cards);

    Ref<SceneObject> knownIcon;
    Ref<LocalizedText> knownText;

    std::optional<KnownCount> knownCount;  // once the city is there
    int count = 0;
};

// On the build button of the card wheel.
class DummyBuildMenuPopupEventServiceProvider : public CardCountPopupEventServiceProvider {
    void Init() override;
};

// On the build button that the cards of an opened pack fly to. It shows the count before the pack until they land.
class CPOBuildMenuPopupEventServiceProvider : public CardCountPopupEventServiceProvider {
public:
    void UpdateCardQuantity(int cardsInPack) { previousCardQuantity = cardsInPack; }
    void ShowIncrementCardTotal() { displayedCardTotal.TweenNumber(currentCardQuantity); }

private:
    void Init() override;

    int previousCardQuantity = 0;
    int currentCardQuantity = 0;
    TweeningULong displayedCardTotal;
};

}  // namespace Velmora
