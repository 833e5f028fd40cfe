#include "screens/level_up/city_level_up_cards_showcase.h"

#include <ranges>

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/base/enum.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "screens/cards/card_pools.h"
#include "screens/ceremonies/presentation.h"
#include "simulation/entities/game_entity.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CityLevelUpCardsShowcaseComponent::Describe(Description& showcase) {
    using Self = CityLevelUpCardsShowcaseComponent;
    showcase.Add<&Self::showcaseDescriptionText, &Self::continueButton, &Self::rewardParent,
                 &Self::scrollRect, &Self::punchScaleCard, &Self::punchScaleCardVibrato,
                 &Self::locBuildingCardsDescription, &Self::locPropertyCardsDescription>();
}

bool CityLevelUpCardsShowcaseComponent::IsCard(const GameEntity& entity) {
    using enum GameEntityTypes;
    return entity.Type() == Business || entity.Type() == Residential || entity.Type() == Decoration ||
           entity.Type() == Property;
}

void CityLevelUpCardsShowcaseComponent::Initialize(const std::vector<GameEntityPtr>& cards,
                                                   std::function<void()> onContinue) {
    bool rewardHasPropertyCard = false;
    for (const GameEntityPtr& entity : cards) {
        if (!IsCard(*entity)) {
            DebugTools::LogError("City Level Up Ceremony: retrieve reward entity {0} of unmanaged type {1}",
                                 entity->ContentId(), EnumName(entity->Type()));
            continue;
        }
        const bool isProperty = entity->Type() == GameEntityTypes::Property;
        rewardHasPropertyCard |= isProperty;
        const Ref<MenuCard> card = isProperty ? Ref<MenuCard>(PropertyCardPool::Acquire())
                                              : Ref<MenuCard>(BuildMenuCardPool::Acquire());
        if (!card) continue;
        card->Object().SetParent(&*rewardParent, false);
        card->Activate();
        card->Initialize(entity, CardContext::CityLevelUpCeremony);
        rewardCards.push_back(card);
    }
    showcaseDescriptionText->LocalizeKey(rewardHasPropertyCard ? locPropertyCardsDescription
                                                               : locBuildingCardsDescription);
    continueButton->clicked.Add(this, [this, onContinue = std::move(onContinue)] {
        continueButton->Object().SetActive(false);
        onContinue();
    });
}

void CityLevelUpCardsShowcaseComponent::PlayCardShowcaseSequence() {
    LayoutNow();
    scrollRect->SetHorizontalPosition(1);
    UiRect& shelf = *scrollRect->Object().GetRect();
    const Vector2 rest = shelf.AnchoredPosition();
    shelf.SetAnchoredPosition(rest + Vector2(rewardParent->GetRect()->Width() + OFF_SCREEN_POSITION, 0));
    const Sequence showcase =
        GetTweens()
            .NewSequence(this)
            .Append(GetTweens().To(&shelf, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, rest,
                                   TWEEN_DURATION))
            .Append(GetTweens().To(scrollRect, &ScrollView::HorizontalPosition,
                                   &ScrollView::SetHorizontalPosition, 0.0f, AUTO_SCROLL_DURATION));
    const auto count = static_cast<float>(rewardCards.size());
    for (float behind = count; const Ref<MenuCard>& card : rewardCards) {
        showcase.Insert(TWEEN_DURATION + AUTO_SCROLL_DURATION / 2 * behind-- / count,
                        PunchScale(card->Object(), {punchScaleCard, punchScaleCard, 0}, TWEEN_DURATION,
                                   punchScaleCardVibrato));
    }
}

void CityLevelUpCardsShowcaseComponent::OnAndroidBackButtonPressed() {
    Presentation::ClickIfUsable(continueButton);
}

void CityLevelUpCardsShowcaseComponent::RecycleCards() {
    for (const Ref<MenuCard>& card : std::exchange(rewardCards, {}) | std::views::reverse) {
        if (card) card->Recycle();
    }
}

}  // namespace Velmora
