/*
 * Shows what a new city level brings as a row of cards and plays their entrance. Initialize makes
 * the cards, picks the text that fits them and wires the continue button; PlayCardShowcaseSequence
 * has to follow it, since it measures and animates those cards. Two lists are kept: shown has the
 * cards to animate, rewardCards only the pooled ones, which RecycleCards gives back. Feature cards
 * are instantiated from a blueprint and so aren't in the second.
 */
#include "screens/level_up/city_level_up_cards_showcase.h"

#include <algorithm>
#include <ranges>

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/base/enum.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "screens/cards/card_pools.h"
#include "screens/ceremonies/presentation.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void FeatureCard::Describe(Description& card) {
    using Self = FeatureCard;
    card.Add<&Self::featureName, &Self::featureDescription, &Self::picture>();
}

void FeatureCard::Initialize(const GameEntity& feature) {
    const auto& info = feature.Require<InfoModule>();
    featureName->LocalizeKey(info.Name());
    featureDescription->LocalizeKey(info.Description());
    auto& pictures = Object().Add<FeatureUnlockAssetLibraryInstance>();
    // Set before SetUniqueId, so that the callback is in place whenever the library arrives. The
    // id is copied because the feature reference may be gone by then. The picture is enabled only
    // once it has its sprite.
    pictures.onAssetAssigned = [this, &pictures, id = feature.ContentId()] {
        picture->SetSprite(pictures.GetLibraryElement(id).featureSprite);
        picture->SetEnabled(true);
    };
    pictures.SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::Feature));
}

void CityLevelUpCardsShowcaseComponent::Describe(Description& showcase) {
    using Self = CityLevelUpCardsShowcaseComponent;
    showcase.Add<&Self::showcaseDescriptionText, &Self::continueButton, &Self::rewardParent,
                 &Self::scrollRect, &Self::featureCardBlueprint, &Self::punchScaleCard,
                 &Self::punchScaleCardVibrato, &Self::locBuildingCardsDescription,
                 &Self::locPropertyCardsDescription, &Self::locOnePlaceDescription>();
}

// Goes together with Show: features get their own card, properties one from the property pool, and
// the other three one from the build menu pool. A further type let through here would end up in
// that last pool.
bool CityLevelUpCardsShowcaseComponent::CanShow(const GameEntity& entity) {
    using enum GameEntityTypes;
    return entity.Type() == Business || entity.Type() == Residential || entity.Type() == Decoration ||
           entity.Type() == Property || entity.Type() == FeatureUnlock;
}

void CityLevelUpCardsShowcaseComponent::Initialize(const std::vector<GameEntityPtr>& news,
                                                   std::function<void()> onContinue) {
    for (const GameEntityPtr& entity : news) {
        if (SceneObject* const card = Show(entity)) shown.push_back(card);
    }
    const bool opensPlaces = std::ranges::any_of(news, [](const GameEntityPtr& entity) {
        return entity->Type() == GameEntityTypes::Property ||
               entity->Type() == GameEntityTypes::FeatureUnlock;
    });
    // A single place among the news is enough to leave the building text: one property alone gives
    // the text for one place, a property and a business the one for property cards. The size
    // counts the news, including entities that got no card.
    showcaseDescriptionText->LocalizeKey(!opensPlaces       ? locBuildingCardsDescription
                                         : news.size() == 1 ? locOnePlaceDescription
                                                            : locPropertyCardsDescription);
    continueButton->clicked.Add(this, [this, onContinue = std::move(onContinue)] {
        // Hidden before the callback runs, so that a second tap can't continue twice.
        continueButton->Object().SetActive(false);
        onContinue();
    });
}

SceneObject* CityLevelUpCardsShowcaseComponent::Show(const GameEntityPtr& entity) {
    if (!CanShow(*entity)) {
        DebugTools::LogError("City Level Up Ceremony: retrieve reward entity {0} of unmanaged type {1}",
                             entity->ContentId(), EnumName(entity->Type()));
        return nullptr;
    }
    if (entity->Type() == GameEntityTypes::FeatureUnlock) {
        SceneObject& card = featureCardBlueprint->Instantiate(&*rewardParent);
        card.Get<FeatureCard>()->Initialize(*entity);
        return &card;
    }
    const Ref<MenuCard> card = entity->Type() == GameEntityTypes::Property
                                   ? Ref<MenuCard>(PropertyCardPool::Acquire())
                                   : Ref<MenuCard>(BuildMenuCardPool::Acquire());
    if (!card) return nullptr;
    card->Object().SetParent(&*rewardParent, false);
    card->Activate();
    card->Initialize(entity, CardContext::CityLevelUpCeremony);
    rewardCards.push_back(card);
    return &card->Object();
}

void CityLevelUpCardsShowcaseComponent::PlayCardShowcaseSequence() {
    constexpr float Frame = 6;    // left and right of the cards
    constexpr float CutOff = 35;  // of the last card in sight, which tells that there are more
    // The cards were only just added, so the widths read below need a layout first.
    LayoutNow();
    UiRect& shelf = *scrollRect->Object().GetRect();
    const float all = rewardParent->GetRect()->Width() + Frame;
    // The shelf shrinks to fit few cards and otherwise cuts into the last one. At a shelf width of
    // 800, cards of 600 give 606, while cards of 1000 give 765.
    shelf.SetWidth(all <= shelf.Width() ? all : shelf.Width() - CutOff);
    // Repeated because the scroll range depends on the new width.
    LayoutNow();
    // Starts at the far end of the row; the tween below runs back to 0, so the player sees the
    // whole row pass.
    scrollRect->SetHorizontalPosition(1);
    const Vector2 rest = shelf.AnchoredPosition();
    shelf.SetAnchoredPosition(rest + Vector2(rewardParent->GetRect()->Width() + OFF_SCREEN_POSITION, 0));
    const Sequence showcase =
        GetTweens()
            .NewSequence(this)
            .Append(GetTweens().To(&shelf, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, rest,
                                   TWEEN_DURATION))
            .Append(GetTweens().To(scrollRect, &ScrollView::HorizontalPosition,
                                   &ScrollView::SetHorizontalPosition, 0.0f, AUTO_SCROLL_DURATION));
    const auto count = static_cast<float>(shown.size());
    // The last card punches first, following the scroll from the end to the start. With 4 cards,
    // the first one starts at 4/4 of half the scroll time, the last at 1/4, both counted from the
    // end of the slide in. With no cards the loop doesn't run, so there is no division by zero.
    for (float behind = count; const Ref<SceneObject>& card : shown) {
        showcase.Insert(
            TWEEN_DURATION + AUTO_SCROLL_DURATION / 2 * behind-- / count,
            PunchScale(*card, {punchScaleCard, punchScaleCard, 0}, TWEEN_DURATION, punchScaleCardVibrato));
    }
}

void CityLevelUpCardsShowcaseComponent::OnAndroidBackButtonPressed() {
    Presentation::ClickIfUsable(continueButton);
}

void CityLevelUpCardsShowcaseComponent::RecycleCards() {
    // The list is emptied by the exchange, so a second call finds nothing to give back twice.
    for (const Ref<MenuCard>& card : std::exchange(rewardCards, {}) | std::views::reverse) {
        if (card) card->Recycle();
    }
}

}  // namespace Velmora
