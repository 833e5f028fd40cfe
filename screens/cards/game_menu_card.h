#pragma once

#include "core/messaging/message_owner.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

class CardUI;
class UnlockabilityModule;
struct CardLook;

// Why a card is locked: a text key, and the city level that it waits for, or 0 when it waits for something else.
struct CardLockReason {
    std::string key;
    int cityLevel = 0;

    std::vector<std::string> Items() const;  // for the text
    static CardLockReason Of(const UnlockabilityModule& unlockability);
};

// The card of a building or a property: it draws the look of its entity (card_look.h).
class GameMenuCard : public MenuCard, public MessageOwner {
public:
    void CardSelectedEvent(std::function<void(const std::shared_ptr<GameEntity>&)> cardSelected);
    CardUI& GetCardUI() const { return *cardUI; }  // from Initialize on
    Button& LocatorButton() const;
    void ShowNewBanner();
    void HideNewBanner();
    void ConfigureCard() override;

    void Recycle() override;
    void OnDeallocate() override;

    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }
    void BeforeUpdate() override { ProcessMessages(); }
    void AfterDestroyed() override;

protected:
    void OnInitialize() override;
    virtual void OnCardClicked() {}

    virtual CardLook ChooseLook() const;

    Ref<CardUI> cardUI;
    UniqueId locationId;  // by which tutorials find it

private:
    void SetLocation(const UniqueId& id);
};

}  // namespace Velmora
