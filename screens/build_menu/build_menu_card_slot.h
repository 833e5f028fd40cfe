#pragma once

#include "screens/build_menu/card_slot.h"
#include "screens/cards/blueprint_pool.h"

namespace Velmora {

class BuildMenuCard;
class BuildMenuDragController;
class ScrollView;
class WorldProperty;

using CardAction = std::function<void(const std::shared_ptr<GameEntity>&)>;

// What all slots of a tab share.
struct CardSlotContext {
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::shared_ptr<const IBuffController> buffController;
    Ref<BuildMenuDragController> buildMenuDragController;  // without one the cards can't be pulled out
    CardAction onClickEvent, onUpgradeEvent;
    std::function<Ref<WorldProperty>(const GameEntity&)>
        lotFor;  // where its building begins; none for the best
};

// The slot of a building. It holds a card only while it can be seen.
class BuildMenuCardSlot : public CardSlot, public IPoolable {
public:
    void Initialize(std::shared_ptr<GameEntity> card, const CardSlotContext& slotContext, ScrollView& strip);
    void Recycle();

    void ShowBuildMenuCard();
    void HideBuildMenuCard();
    void Refresh();
    void SwapRentForNeed();
    void SwapNeedForRent();
    void ShowRentPerHour();

    const Ref<BuildMenuCard>& GetBuildMenuCard() const { return buildMenuCard; }
    bool IsShowingCardVisuals() const { return static_cast<bool>(buildMenuCard); }
    bool IsDragged() const;
    bool ContainCard(const UniqueId& id) const;  // and shows it
    bool ContainNewCard() const;

    void Init(AbstractPool& pool) override;
    void OnDeallocate() override;
    void Destroy() override { Object().Destroy(); }
    static void Describe(Description& slot);

protected:
    void BuildOrBuyCallback() override { TryBroadcastBuildingPlacementEnterMessage(); }
    void UpgradeCallback() override { TryBroadcastUpgradeRequestMessage(); }
    int AvailableUpgradeCount() const override;
    bool IsButtonVisible(CardSlotButtons button) const override;
    void SetActiveButtons(CardSlotButtons buttons) override;

    virtual void TryBroadcastBuildingPlacementEnterMessage();
    virtual void TryBroadcastUpgradeRequestMessage();
    virtual void SendInsufficientFundsMessage(const Currency& price);

private:
    void ApplyNewBanner();

    std::string upgradeSequenceStarted = "Evt_Reveal";

    CardSlotContext context;
    Ref<ScrollView> scrollView;
    Ref<BuildMenuCard> buildMenuCard;
    bool displayNewBannerOnCard = false;  // stays, so that the banner doesn't vanish under the player's eyes
    Ref<AbstractPool> owner;
};

class BuildMenuCardSlotPool : public SingletonBlueprintPool<BuildMenuCardSlot, BuildMenuCardSlotPool> {};

}  // namespace Velmora
