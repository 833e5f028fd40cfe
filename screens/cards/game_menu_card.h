#pragma once

#include "core/messaging/message_owner.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

class CardModule;
class CardUI;
class InfoModule;
class UnlockabilityModule;

// Why a card is locked: a text key, and the city level that it waits for, or 0 when it waits for something else.
struct CardLockReason {
    std::string key;
    int cityLevel = 0;

    std::vector<std::string> Items() const;  // for the text
    static CardLockReason Of(const UnlockabilityModule& unlockability);
};

// The card of a building or a property. It chooses its look from its entity and its context.
class GameMenuCard : public MenuCard, public MessageOwner {
public:
    void CardSelectedEvent(std::function<void(const std::shared_ptr<GameEntity>&)> cardSelected);
    CardUI& GetCardUI() const { return *cardUI; }  // from Initialize on
    Button& LocatorButton() const;
    void ShowNewBanner();
    void HideNewBanner();
    bool CanShowNewBanner() const;

    void Recycle() override;
    void OnDeallocate() override;

    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }
    void BeforeUpdate() override { ProcessMessages(); }
    void AfterDestroyed() override;

protected:
    void OnInitialize() override;
    virtual void OnCardClicked() {}

    void RefreshCardVisualState();
    virtual CardVisualState ChooseCardVisualState();
    virtual CardVisualState EvaluateUnlockVisualState(CardVisualState proposed);
    CardVisualState EvaluateUpgradeToken(CardVisualState proposed) const;
    void LoadCardName();
    virtual void LoadCardLevel();

    Ref<CardUI> cardUI;
    UniqueId locationId;  // by which tutorials find it
    CardModule* cardModule = nullptr;
    UnlockabilityModule* unlockabilityModule = nullptr;
    InfoModule* infoModule = nullptr;

private:
    void ClearUniqueIdDependencies();
    void SetLocation(const UniqueId& id);
};

}  // namespace Velmora
