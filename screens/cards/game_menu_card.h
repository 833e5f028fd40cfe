#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

class CardUI;
struct CardLook;

// The card of a building or a property: it draws the look of its entity (card_look.h).
class GameMenuCard : public WithCommunicator<MenuCard> {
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
