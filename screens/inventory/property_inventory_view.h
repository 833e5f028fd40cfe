/*
 * Holds the state of the property inventory screen. SetViewData leaves the wanted property,
 * TransitionIn then fills city, playerProxy and buffController, and the tabs and cards are built
 * from these. city.properties covers the card tabs together, whereas cards mirrors just the one
 * being shown.
 */
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "messages/navigation.h"
#include "screens/inventory/city_level_tab.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"
#include "ui/views/view_data.h"

namespace Velmora {

class Button;
class IBuffController;
class IPlayerProxy;
class PropertyCard;
class PropertyInventoryScrollableMenuTab;
class TypeFilterButtonItem;
struct UpgradeCardCeremonyStarted;

struct AllNewPropertyCardSeenPopupEventMessage : DirectMessage {};  // no tab has a new card any more

// The city's levels and its properties, in four tabs. It outlives a change of city, so it asks for everything anew
// each time it opens.
class PropertyInventoryView : public BaseCommunicatorView,
                              public IViewDataReceiver<PropertyInventoryViewEnter> {
public:
    enum class Tab { CityLevel, PropertyColor, Utility, Railroad };
    // CityLevel has to stay first and the rest in enum order: TabContent turns an enum value into
    // an index of cardTabs by subtracting one.
    static constexpr std::array Tabs = {Tab::CityLevel, Tab::PropertyColor, Tab::Utility, Tab::Railroad};

    static Tab TabOf(const UniqueId& property);
    void SendCardLockedByConditionError(const std::string& descriptionKey);
    void SendCardNotOwnedErrorMessage();

    void OnCreated() override;
    // Read once the answers are in; an empty id opens the city level tab instead of a card.
    void SetViewData(const PropertyInventoryViewEnter& enter) override { propertyToShow = enter.property; }
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void AskForCity(const UniqueId& cityId);
    void CloseScreen();

    ScrollableMenuTab& TabContent(Tab tab) const;
    void SelectTab(Tab tab);
    void ShowCardOf(const UniqueId& property);
    void RebuildCards();
    void RecycleCards();
    void RefreshNotifications();

    void Purchase(const std::shared_ptr<GameEntity>& property);
    void OnUpgradeStarted(const UpgradeCardCeremonyStarted& started);
    void OnUpgradeEnded();

    Ref<CityLevelScrollableMenuTab> cityLevelTab;
    // In the order of Tabs, without CityLevel.
    std::vector<Ref<PropertyInventoryScrollableMenuTab>> cardTabs;
    std::vector<Ref<TypeFilterButtonItem>> categoryButtonItems;  // in the order of Tabs
    Ref<Button> closeMenuButton, upgradeCeremonyBlockerSkipButton;
    std::string propertyConditionLockedKey, propertyInsufficientFundsKey;
    std::string propertyUnownedKey = "ERROR_UNOWNEDPROPERTY";

    UniqueId propertyToShow;
    PendingAnswers answers{*this};
    CityLevelTrack city;
    // Empty until the first opening has its answers, so use it only behind a check of isVisible.
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::shared_ptr<const IBuffController> buffController;

    Tab currentActiveTab = Tab::CityLevel;
    std::vector<Ref<PropertyCard>> cards;  // of the current tab
    // One of cards while its ceremony runs, otherwise empty. While set, it holds back tab changes
    // and rebuilds.
    Ref<PropertyCard> cardBeingUpgraded;
    // True from the moment the answers are complete until a purchase or the way out begins, so it
    // can be false while the view is still open.
    bool isVisible = false;
};

}  // namespace Velmora
