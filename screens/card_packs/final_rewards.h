#pragma once

#include "engine/animation/tween.h"
#include "screens/card_packs/card_pack_opening_rewards.h"
#include "screens/cards/blueprint_pool.h"

namespace Velmora {

class CanvasGroup;
class MenuCard;
class RewardItem;
class SpriteLibraryInstance;

// Stands beside a text, which tells how many copies an upgrade token stands for, if more than one.
class CardPackOpeningCardCopies : public Component {
public:
    static constexpr std::uint64_t ONE_COPY = 1;

    void Init(const CardPackRewardData& entry);
    void ShowNumberOfCopiesText(std::uint64_t count);
    void HideNumberOfCopiesText();
};

// Shows a card as a pack gives it: as a further copy, or as a first one with its banner.
void ShowAsReceived(MenuCard& card, const CardPackRewardData& entry);

// A card in the summary of a pack.
class CardPackOpeningFinalReward : public Component, public IPoolable {
public:
    void Initialize(const CardPackRewardData& entry);  // after Show
    void CoverWithNext();  // of the row, which leaves only its edge in sight; until it is initialized anew
    void Show();
    void Hide();
    void Recycle();

    // Hides it now; it then fades in while it shrinks to its size.
    Sequence GetCardRevealSequence();

    void Init(AbstractPool& pool) override;
    void Destroy() override { Object().Destroy(); }

    static void Describe(Description& reward);

protected:
    virtual void InitializeMenuCard() = 0;

    Ref<MenuCard> menuCard;
    CardPackRewardData cardPackRewardData;

private:
    Ref<CanvasGroup> canvasGroup;  // of what is seen; the root keeps its place in the row
    Ref<CardPackOpeningCardCopies> cardCopiesComponent;
    float startingScale = 3, tweenSequenceDuration = 0.5f;
    float edgeWidth = 44;
    float uncoveredWidth = 0;  // while it is covered
    Ref<AbstractPool> owner;
};

class CardPackOpeningFinalBuildingReward : public CardPackOpeningFinalReward {
    void InitializeMenuCard() override { ShowAsReceived(*menuCard, cardPackRewardData); }
};

class CardPackOpeningFinalPropertyReward : public CardPackOpeningFinalReward {
    void InitializeMenuCard() override;
};

// Money and packs have no card of their own: an icon and the amount.
class CardPackOpeningFinalResourceReward : public CardPackOpeningFinalReward {
public:
    static void Describe(Description& reward);

private:
    void InitializeMenuCard() override;

    Ref<RewardItem> item;
    Ref<SpriteLibraryInstance> icons;  // once they have come
};

class CardPackOpeningFinalRewardPool : public Component,
                                       public CommonBlueprintPool<CardPackOpeningFinalReward> {};

namespace CardOpeningCardPools {

inline constexpr int INITIAL_POOL_SIZE = 5;

void Declare();  // those of buildings, properties and resources
void Set(CardPackOpeningCategoryTypes category, Ref<CardPackOpeningFinalRewardPool> pool);
Ref<CardPackOpeningFinalReward> Acquire(
    CardPackOpeningCategoryTypes category);  // empty, and logged, without a pool

}  // namespace CardOpeningCardPools

}  // namespace Velmora
