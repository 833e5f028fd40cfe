/*
 * Declares the shop's screen and the data it is opened with. The view owns the loading, the tabs
 * with their buttons and the currency counters, and leaves the placing of offers to its ShopPages
 * member. SetViewData has to come before TransitionIn, which already reads the tab and the origin
 * of the visit.
 */
#pragma once

#include <map>

#include "core/time/action_cooldown.h"
#include "features/shop/views/shop_pages.h"
#include "messages/shop_origin.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"
#include "ui/views/view_data.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class CanvasGroup;
class ShopTabButton;
struct WaitShopInitializeRequest;

struct ShopScreenViewData {
    // The tab to open with. The view's own copy is then overwritten with each tab that is chosen.
    ShopTabType::Enum tab = ShopTabType::Market;
    ShopOrigin origin = ShopOrigin::Hud;  // from a mini-game nothing is offered that needs a city
    std::string visitedFrom;
    GameEntityPtr selectedBuilding;
    Ref<SceneObject> selectedBuildingSceneObject;
    std::vector<ShopTabType::Enum> tabsToDisable;
};

// The shop's own screen. Players get the game store instead; developers open this from the page "Shop Cheats".
class ShopView : public BaseCommunicatorView, public IViewDataReceiver<ShopScreenViewData> {
public:
    void SetViewData(const ShopScreenViewData& data) override { viewData = data; }
    void OnCreated() override;
    void TransitionIn() override;
    void OnUpdate() override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    // One currency's running number and the cooldown of its sound. Wallet handlers hold references
    // to the two counters, so they must stay where they are.
    struct Counter {
        TweeningULong amount;
        Cooldown sound{0.1};
    };

    void SetupCommunicatorCallback() override;
    void ListenToTutorial();
    void InitTabs();
    void LoadSpriteLibraries();
    void InitCounters();
    void FinalizeInitialization();
    void EndLoading();
    void ToggleTabs(ShopTabType::Enum tab);
    void OnAdClaimEnded(const ShopTryClaimAdResponseMessage& claim);
    void UpdateFreeTimers(const UniqueId& id, std::shared_ptr<const CountdownTimer> timer,
                          ShopTimedItemStatus status);
    void UpdateNotifications();
    void RequestAllTimedElementsStatus();
    void StepAside(bool isHidden);
    void CloseShop();

    Ref<SceneObject> tabRoot, tabButtonRoot;
    Ref<Button> closeButton;
    Ref<LocalizedText> softCurrencyText, hardCurrencyText;
    Ref<UiRect> softCurrencyGroup, hardCurrencyGroup;
    Ref<CanvasGroup> containerGroup;
    std::shared_ptr<Template> shopTabBlueprint, shopTabButtonBlueprint;
    ShopBlueprints blueprints;
    std::string marketTabButtonKey, realCurrencyTabButtonKey, softCurrencyTabButtonKey, cardsTabButtonKey;
    std::string currencyLoop;  // a sound

    ShopScreenViewData viewData;
    PendingAnswers answers{*this};
    ShopPages pages;
    std::map<ShopTabType::Enum, Ref<ShopTabButton>> shopTabButtons;
    // The last known status by item id. It may hold ids that have no widget in pages.freeItems.
    OrderedMap<UniqueId, ShopTimedItemStatus> freeItemStatuses;
    Counter softCurrency, hardCurrency;
    // Set while a tutorial waits for loading to finish, otherwise null.
    std::shared_ptr<const WaitShopInitializeRequest> waitShopInitializeRequest;
    double secondsLoading = 0;
    bool isLoading = false;
    // Covers the requests in answers but not the sprite libraries, which OnUpdate checks
    // separately.
    bool hasAnswers = false;
    // Set once, after loading. Until then StepAside keeps the view hidden.
    bool isInitialized = false;
};

}  // namespace Velmora
