#pragma once

#include "core/messaging/message_owner.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

class CardUI;
struct CardLook;

// The card of a building or a property: it draws the look of its entity (card_look.h).
class GameMenuCard : public MenuCard, public MessageOwner {
public:
    void CardSelectedEvent(std::function<void(const std::shared_ptr<GameEntity>&)> cardSelected);
    CardUI& GetCardUI() const { return *cardUI; }  // from Initialize on
    Button& LocatorButton() const;
    void ShowNewBanner();
    void HideNewBanner();
    void ConfigureCard() override;

    CardVisualState ChooseCardVisualState() const;
    // Each draws one thing anew, from the entity.
    void RefreshCardVisualState();
    void LoadCardName();
    void LoadCardLevel();
    bool CanShowNewBanner() const;
    bool ManageNewBannerDisplay();     // returns whether it shows
    void ClearUniqueIdDependencies();  // lets go of its pictures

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
