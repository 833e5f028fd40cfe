/*
 * Creates the ring's cards, places them and takes them away again. A CardProxy gets its card from
 * a CardFactory, out of a pool or as a new instance, and its destructor recycles or destroys it
 * according to the pool type. In between it tracks the card's angle on the ring and the banner of
 * a card that is gone. StillyardCard is a card with several looks, of which it shows those that
 * fit the entity's id.
 */
#include "features/board/wheel/screen/stillyard_card.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/ids/field_kinds.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "features/board/wheel/stillyard_modules.h"
#include "screens/cards/card_pools.h"
#include "simulation/entities/game_entity.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void StillyardCard::CardInfo::Describe(Description& info) {
    using Self = CardInfo;
    info.Add<&Self::uniqueId, &Self::root>();
    info.AddOptional<&Self::currencyText>();
}

void StillyardCard::CardInfo::Localize(std::vector<std::string> formatItems) const {
    if (currencyText) currencyText->Localize(std::move(formatItems));
}

void StillyardCard::Describe(Description& card) {
    card.Add<&StillyardCard::cardSetups>();
}

void StillyardCard::OnInitialize() {
    VisualizationWithId(cardEntity->ContentId());
}

void StillyardCard::VisualizationWithId(const UniqueId& id) {
    for (const CardInfo& info : cardSetups) info.root->SetActive(id.Is(info.uniqueId));
}

void StillyardCard::SetCurrency(const Currency& currency) {
    for (const CardInfo& info : cardSetups) {
        // Only looks that are switched on get the amount, so VisualizationWithId has to run before
        // this.
        if (info.root->IsActiveSelf()) info.Localize({std::to_string(currency.amount)});
    }
}

void StillyardCard::ConfigureCard() {
    for (const CardInfo& info : cardSetups)
        info.root->GetRect()->SetGrey(GetCardContext() == CardContext::StillyardWon);
}

void CardFactory::Describe(Description& factory) {
    using Self = CardFactory;
    factory.Add<&Self::uniqueId, &Self::poolType, &Self::blueprint>();
}

MenuCard& CardFactory::CreateCard(SceneObject& parent) const {
    Ref<MenuCard> card;
    if (poolType == PoolType::BuildMenuCard) card = BuildMenuCardPool::Acquire();
    // Reached for cards without a pool, and also when the pool gave none.
    if (!card) card = blueprint->Instantiate(&parent).Get<MenuCard>();
    card->Object().SetParent(&parent, false);
    card->ResetAnchor();
    card->Activate();
    return *card;
}

CardProxy::CardProxy(int cardIndex, const CardFactory& factory, const GameEntityPtr& entity, int cityLevel,
                     SceneObject& parent)
    : cardIndex(cardIndex),
      factory(factory),
      card(&factory.CreateCard(parent)),
      group(&card->Object().GetOrAdd<CanvasGroup>()) {
    // A pooled card may still have the turn, size and opacity of its last use, so they are reset
    // before it is shown.
    SetCardPositioning(0, 1, 1);
    card->Initialize(entity, CardContext::StillyardWinnable);
    if (const auto tax = card->Object().Get<StillyardCard>())
        tax->SetCurrency(entity->Require<StillyardCardModule>().GetRewardCurrency(cityLevel));
}

CardProxy::~CardProxy() {
    // The card may have been destroyed already, and then there is nothing to give back.
    if (!card) return;
    // The banner is a child of the card, so destroying the card takes it along. A recycled card
    // lives on, so its banner must be removed and its placement reset for the next user.
    if (factory.poolType == CardFactory::PoolType::None) {
        card->Destroy();
        return;
    }
    if (banner) banner->Destroy();
    SetCardPositioning(0, 1, 1);
    card->ResetAnchor();
    card->Recycle();
}

UiRect& CardProxy::Rect() const {
    return *card->Object().GetRect();
}

bool CardProxy::HasPictures() const {
    // A picture without an id has nothing to wait for and counts as ready. A card with no pictures
    // at all gives true.
    return std::ranges::all_of(card->Object().GetAllBelow<UiVisualInstance>(), [](const auto& picture) {
        return picture->GetUniqueId().IsEmpty() || picture->VisualData();
    });
}

void CardProxy::MarkAsGone(const Template& bannerBlueprint, const std::string& key) {
    // A card gets one banner, and the first text stays even if a later call brings another key.
    if (banner) return;
    banner = &bannerBlueprint.Instantiate(&card->Object());
    banner->GetBelow<LocalizedText>(Include::Inactive)->LocalizeKey(key);
    card->ChangeContext(CardContext::StillyardWon);
}

void CardProxy::SetCardPositioning(float turn, float scale, float opacity) {
    card->GetTransform().SetLocalScale(Vector3(scale));
    card->GetTransform().SetLocalAngles({0, turn, 0});
    if (group) group->SetOpacity(opacity);
}

// An arc of less than a full turn gathers the cards around the front; they jump across the gap at the back.
void CardProxy::SetRotation(float ringRotation, float arc) {
    constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
    rotation = std::fmod(cardOffset + ringRotation, FullTurn);
    const float share = rotation / FullTurn;
    // The first half of the turn is squeezed into 0 to arc / 2, the second half into the last arc
    // / 2 before a full turn. With an arc of 3.14, a share of 0.25 gives 0.785 and 0.75 gives
    // about 5.50, which mirrors it on the other side. At 0.5 the angle leaps from 1.57 to 4.71.
    // With an arc of a full turn, the angle equals the rotation.
    const float angle = share < 0.5f ? share * arc : (share - 0.5f) * arc + FullTurn - arc / 2;
    cosSin = {std::cos(angle), std::sin(angle)};
}

}  // namespace Velmora
