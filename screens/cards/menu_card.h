#pragma once

#include "core/ids/unique_id.h"
#include "core/pool/pool.h"
#include "engine/ui/control.h"
#include "screens/cards/card_states.h"

namespace Velmora {

class GameEntity;
class UpgradeCeremonyCardManager;

// Shows one piece of content as a card, from a pool or as a plain copy of its template (docs/cards_on_screen.md).
class MenuCard : public Component, public IPoolable {
public:
    // May be called again, for another entity.
    void Initialize(std::shared_ptr<GameEntity> entity, CardContext context);
    void ChangeContext(CardContext context);
    virtual void ConfigureCard() = 0;  // draws it anew

    const std::shared_ptr<GameEntity>& Entity() const { return cardEntity; }
    CardContext GetCardContext() const { return cardContext; }
    Button& CardButton() const { return *Object().Get<Button>(); }

    void Activate() { Object().SetActive(true); }
    void Deactivate() { Object().SetActive(false); }
    void ResetAnchor();      // into the middle of its parent
    virtual void Recycle();  // one without a pool is only deactivated

    // They add up, until the card is recycled.
    void AddOnClickCallback(std::function<void()> action);
    void AddOnClickCallback(std::function<void(MenuCard&)> action);
    void AddOnClickCallback(std::function<void(const std::shared_ptr<GameEntity>&)> action);

    virtual void VisualizationWithId(const UniqueId& id) {}
    virtual void SetVisibleCopiesEarned(bool isVisible, int copies) {}
    virtual void SetVisibleNewTag(bool isVisible) {}
    virtual void AnimateCardCounter(int newCount) {}

    Ref<UpgradeCeremonyCardManager> UpgradeManager() const;  // may be empty
    void UpgradeCardInitializeComponent();
    void SkipUpgradeCeremony();

    void Init(AbstractPool& pool) override;
    void OnDeallocate() override;
    void Destroy() override { Object().Destroy(); }

protected:
    virtual void OnInitialize() = 0;

    std::shared_ptr<GameEntity> cardEntity;

private:
    CardContext cardContext = CardContext::Inventory;
    Ref<AbstractPool> owner;
};

}  // namespace Velmora
