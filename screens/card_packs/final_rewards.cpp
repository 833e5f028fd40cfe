/*
 * Fills, shows and reuses the cards in the summary of a pack. Declare names a pool blueprint for
 * each of three categories, each pool enters itself in a shared table once it is created, and
 * Acquire takes cards from there. A card remembers its pool and goes back to it through Recycle.
 * What a card shows is decided in InitializeMenuCard, which each kind of card overrides. As cards
 * are reused, initializing one has to undo whatever its last use left behind.
 */
#include "screens/card_packs/final_rewards.h"

#include <array>

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/base/enum.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "screens/cards/blueprint_pools.h"
#include "screens/cards/card_ui.h"
#include "screens/cards/game_menu_card.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

namespace {

using Category = CardPackOpeningCategoryTypes;

// One table for the whole program, made at the first call. The category is the index, so the size
// must keep up with the enum; a value beyond it makes at() throw. The slot of CardPack has no pool
// type here, as packs are listed under Resource.
Ref<CardPackOpeningFinalRewardPool>& PoolOf(Category category) {
    static std::array<Ref<CardPackOpeningFinalRewardPool>, 4> pools;
    return pools.at(static_cast<std::size_t>(category));
}

// Each of these pools registers itself on creation, and a later one of the same category takes the
// place of the earlier.
struct FinalBuildingRewardPool : CardPackOpeningFinalRewardPool {
    void OnCreated() override { CardOpeningCardPools::Set(Category::Building, this); }
};
struct FinalPropertyRewardPool : CardPackOpeningFinalRewardPool {
    void OnCreated() override { CardOpeningCardPools::Set(Category::Property, this); }
};
struct FinalResourceRewardPool : CardPackOpeningFinalRewardPool {
    void OnCreated() override { CardOpeningCardPools::Set(Category::Resource, this); }
};

}  // namespace

// An upgrade token with an amount of 3 shows the number, one with 1 doesn't. A property never
// does, even with 3, as it is no upgrade token. One of the two branches always runs, so a reused
// card can't keep an old number.
void CardPackOpeningCardCopies::Init(const CardPackRewardData& entry) {
    if (entry.isUpgradeToken && entry.amountReceived > ONE_COPY)
        ShowNumberOfCopiesText(entry.amountReceived);
    else
        HideNumberOfCopiesText();
}

void CardPackOpeningCardCopies::ShowNumberOfCopiesText(std::uint64_t count) {
    Object().SetActive(true);
    Object().Get<LocalizedText>()->Localize({std::to_string(count)});
}

void CardPackOpeningCardCopies::HideNumberOfCopiesText() {
    Object().SetActive(false);
}

void ShowAsReceived(MenuCard& card, const CardPackRewardData& entry) {
    card.Initialize(entry.entity, entry.isUpgradeToken ? CardContext::CardPackOpeningCeremonyUpgrade
                                                       : CardContext::CardPackOpeningCeremony);
    // Properties and other categories leave before the CardUI is looked for; a building must have
    // one below it. Inactive objects are included, so the face is found even if it is switched
    // off.
    if (entry.category != Category::Building) return;
    CardUI& face = *card.Object().GetBelow<CardUI>(Include::Inactive);
    if (entry.isUpgradeToken)
        face.HideNewBanner();
    else
        face.ShowNewBanner();
}

// --- the cards ---

void CardPackOpeningFinalReward::Describe(Description& reward) {
    using Self = CardPackOpeningFinalReward;
    // Optional because a resource shows an item instead of a menu card. That is why Show and Hide
    // test it before use.
    reward.AddOptional<&Self::menuCard>();
    reward.Add<&Self::canvasGroup, &Self::cardCopiesComponent, &Self::startingScale,
               &Self::tweenSequenceDuration, &Self::edgeWidth>();
}

void CardPackOpeningFinalReward::Init(AbstractPool& pool) {
    // Kept for Recycle, which only hides the card if no pool has been set.
    owner = &pool;
    if (pool.InitInstanceDisabled()) Object().SetActive(false);
}

void CardPackOpeningFinalReward::CoverWithNext() {
    UiRect& place = *Object().GetRect();
    // Zero stands for "not covered", so the width is saved only the first time. A card 200 wide
    // saves 200 and shrinks to 44; a second call must not save the 44. Initialize then gives back
    // the 200 and sets the field to zero again.
    if (uncoveredWidth == 0) uncoveredWidth = place.Width();
    place.SetWidth(edgeWidth);
}

void CardPackOpeningFinalReward::Initialize(const CardPackRewardData& entry) {
    if (uncoveredWidth > 0) Object().GetRect()->SetWidth(std::exchange(uncoveredWidth, 0.0f));
    // Has to be stored before InitializeMenuCard, whose overrides read the entry from this member.
    cardPackRewardData = entry;
    InitializeMenuCard();
    cardCopiesComponent->Init(entry);
}

void CardPackOpeningFinalReward::Show() {
    Object().SetActive(true);
    if (menuCard) menuCard->Activate();
}

void CardPackOpeningFinalReward::Hide() {
    Object().SetActive(false);
    if (menuCard) menuCard->Recycle();
}

void CardPackOpeningFinalReward::Recycle() {
    Hide();
    if (owner) owner->Recycle(*this);
}

// The start values are set in this call, not when the sequence plays. Both tweens run side by
// side, so the whole takes one tweenSequenceDuration. OutBack carries the scale a little below 1
// before it settles there.
Sequence CardPackOpeningFinalReward::GetCardRevealSequence() {
    canvasGroup->SetOpacity(0);
    canvasGroup->GetTransform().SetLocalScale(Vector3(startingScale));
    return GetTweens()
        .NewSequence(this)
        .Append(GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f,
                               tweenSequenceDuration))
        .Join(ScaleTo(canvasGroup->Object(), Vector3(1), tweenSequenceDuration).SetEase(Ease::OutBack));
}

void CardPackOpeningFinalPropertyReward::InitializeMenuCard() {
    ShowAsReceived(*menuCard, cardPackRewardData);
    menuCard->SetVisibleCopiesEarned(false, 0);
}

void CardPackOpeningFinalResourceReward::Describe(Description& reward) {
    CardPackOpeningFinalReward::Describe(reward);
    reward.Add<&CardPackOpeningFinalResourceReward::item>();
}

// The first call has no icons yet: it asks for the library and returns. The callback stores the
// library and calls this method again, which then takes the upper branch. The entry is read only
// at that point, so a card initialized anew in the meantime shows its latest content.
void CardPackOpeningFinalResourceReward::InitializeMenuCard() {
    if (icons)
        return item->Initialize(icons->GetLibraryElement(cardPackRewardData.id),
                                cardPackRewardData.amountReceived);
    SpriteLibraryInstanceExtensions::LoadSpriteLibrary(*this, UniqueId(SpriteLibraryConsts::Reward),
                                                       [this](SpriteLibraryInstance& library) {
                                                           icons = &library;
                                                           InitializeMenuCard();
                                                       });
}

// --- their pools ---

void CardOpeningCardPools::Declare() {
    BlueprintPools::Declare<FinalBuildingRewardPool>("Packs/BuildingReward", INITIAL_POOL_SIZE);
    BlueprintPools::Declare<FinalPropertyRewardPool>("Packs/PropertyReward", INITIAL_POOL_SIZE);
    BlueprintPools::Declare<FinalResourceRewardPool>("Packs/ResourceReward", INITIAL_POOL_SIZE);
}

void CardOpeningCardPools::Set(Category category, Ref<CardPackOpeningFinalRewardPool> pool) {
    PoolOf(category) = pool;
}

Ref<CardPackOpeningFinalReward> CardOpeningCardPools::Acquire(Category category) {
    // The slot is empty until a pool of this category has been created, so callers must expect an
    // empty Ref.
    if (const auto& pool = PoolOf(category); pool && pool->IsInitialized()) return pool->Acquire();
    DebugTools::LogException<NotInitializedException>(
        "[{0}Pools] was not Initialized, cannot acquire elements from null pools.", EnumName(category));
    return nullptr;
}

}  // namespace Velmora
