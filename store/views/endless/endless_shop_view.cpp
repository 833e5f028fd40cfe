/*
 * Shows a window of six consecutive offers from a chain that wraps around, and moves it on by one
 * after each purchase. Six widgets are made once and then reused: opening a tab fills them all,
 * while a purchase refills only the one that leaves the front. The progress is kept by chain in
 * the view data, so tabs with the same master tab share it. The queue of widgets and
 * currentItemIndex must move together, because each widget's offer is found by its distance from
 * the first.
 */
#include "store/views/endless/endless_shop_view.h"

#include "engine/animation/curve_text.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "services/audio/audio_service.h"
#include "store/core/game_store.h"
#include "store/views/endless/endless_items.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/toggle_buttons.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// Tabs that share a chain have items of their own for its steps.
int StepOf(const GameStoreEndlessItemStaticData& item) {
    // An item 12 with master item 5 counts as step 5; with master item 0 it is its own step 12.
    // Progress saved in one tab can so be found in another tab of the chain.
    return item.masterItemId != 0 ? item.masterItemId : item.uid;
}

}  // namespace

void GameStoreEndlessShopViewController::Describe(Description& view) {
    using Self = GameStoreEndlessShopViewController;
    ShopViewController::Describe(view);
    view.Add<&Self::endlessItemBlueprint, &Self::tabBlueprint, &Self::viewport, &Self::header,
             &Self::descriptionLabel, &Self::tabsObject, &Self::toggleGroup, &Self::timer,
             &Self::itemPositionTransforms, &Self::arrowTransforms, &Self::itemDisappearDuration,
             &Self::itemAppearDuration, &Self::itemShiftDuration, &Self::itemShiftDelay,
             &Self::appearingItemOffset, &Self::itemShiftCurve, &Self::arrowScaleDuration,
             &Self::arrowScaleUpDelay>();
}

void GameStoreEndlessShopViewController::OnViewInitialize() {
    const GameStoreEndlessShopViewData& data = RequireViewData();
    BeginVisit(data.openShopView);
    for (int i = 0; i < MAX_VISIBLE_PACKS; ++i) {
        // There must be a position for each of the six widgets, as at() throws for a missing one.
        SceneObject& widget = endlessItemBlueprint->Instantiate(itemPositionTransforms.at(i).TryGet());
        endlessItemsQueue.push_back(widget.Get<GameStoreEndlessItem>());
    }
    tabsObject->SetActive(data.tabs.size() > 1);
    if (data.tabs.size() > 1) return CreateTabs();
    // With a single tab there is no tab bar, so the viewport's lower edge goes down to 0.
    viewport->SetOffsetMin({viewport->OffsetMin().x, 0});
    InitializeEndlessShop(0);
}

// Opens the tab that ends first: the button on the HUD counts down to it.
void GameStoreEndlessShopViewController::CreateTabs() {
    const GameStoreEndlessShopViewData& data = RequireViewData();
    const auto first = std::ranges::min_element(
        data.tabs, {}, [&](const auto& tab) { return tab->GetRemainingTime(data.serverTime); });
    int index = 0;
    for (const auto& tab : data.tabs) {
        const auto button = tabBlueprint->Instantiate(tabsObject.TryGet()).Get<GameStoreToggleButton>();
        button->Object().SetName(tab->name);
        button->SetLocalizedStringKey(tab->tabTitleLocalizationID);
        button->SetGroup(toggleGroup);
        // The index is captured by value, so each button keeps its own while the loop counts on.
        button->SetSelectionCallback([this, index] { InitializeEndlessShop(index); });
        ++index;
        // Comes after the callback is set, since choosing this button is what opens the first tab.
        // If several tabs end at the same time, the first of them is chosen.
        if (tab == *first) button->SetOn();
    }
}

void GameStoreEndlessShopViewController::InitializeEndlessShop(int tabIndex) {
    // The index starts at -1, so the first call always gets through. Choosing the open tab again
    // changes nothing.
    if (tabIndex == currentTabIndex) return;
    tweenSequence.Complete(true);  // it still has to fill a widget from the old tab
    currentTabIndex = tabIndex;

    GameStoreEndlessShopViewData& data = RequireViewData();
    const GameStoreEndlessTabStaticData& tab = *data.tabs.at(tabIndex);
    // A tab without a master tab is a chain of its own, under its own id.
    currentMasterTabID = tab.masterTabId != 0 ? tab.masterTabId : tab.uid;
    currentTabItems.clear();
    std::ranges::copy_if(data.items, std::back_inserter(currentTabItems),
                         [&](const auto& item) { return item->tab == tab.uid && item->enabled; });
    // By its id: the list lacks what is disabled or unavailable.
    const int currentItem = data.endlessCurrentItemPerTab[currentMasterTabID].currentItem;
    // Takes the first step that isn't before the saved one, which relies on the items being in
    // ascending order. With steps 10, 20 and 40 left and 30 saved, the row opens at 40.
    const auto first =
        std::ranges::find_if(currentTabItems, [&](const auto& item) { return StepOf(*item) >= currentItem; });
    // When all steps lie before the saved one, the chain starts over at its first item.
    currentItemIndex = first == currentTabItems.end() ? 0 : first - currentTabItems.begin();

    const ShopModule* shop = GameStore::RunningShop();
    TimerHelper::InitializeTimer(*timer, tab.TryGetDurationRequirement(),
                                 shop ? shop->GetServerTime() : data.serverTime);
    {
        // The braces end the collector's life right after the loop, so it spans just these
        // changes.
        const PlayerShopData::Collector changes(*data.playerShopData);
        for (const auto& item : currentTabItems) data.playerShopData->SetHasSeen(SHOPID_ENDLESS, *item);
    }
    header->Init(tab);
    descriptionLabel->Object().SetActive(!tab.tabDescriptionLocalizationID.empty());
    if (!tab.tabDescriptionLocalizationID.empty())
        descriptionLabel->LocalizeKey(tab.tabDescriptionLocalizationID);

    for (int i = 0; i < MAX_VISIBLE_PACKS; ++i) {
        ShowOffer(*endlessItemsQueue[i], i);
        endlessItemsQueue[i]->SetUnlocked(i == 0, false);
    }
    // Runs for each tab that is opened, so every switch counts as a visit to that page.
    ReportReady(tab.name);
}

void GameStoreEndlessShopViewController::ShowOffer(GameStoreEndlessItem& widget, int distanceFromFirst) {
    widget.Object().SetActive(!currentTabItems.empty());
    // With no offers the widget stays hidden, and the remainder below would divide by zero.
    if (currentTabItems.empty()) return;
    const auto at = [&](int distance) {
        // Wraps around the end of the chain: with 4 offers and the first at index 2, distance 5
        // gives 7 % 4 = 3. A chain shorter than the row therefore shows offers more than once.
        return currentTabItems[(currentItemIndex + distance) % currentTabItems.size()];
    };
    // Tab, chain and next step are fixed when the widget is filled, so the progress goes to the
    // chain that was bought from even if another tab is open by then.
    const auto onBought = [this, tab = currentTabIndex, chain = currentMasterTabID,
                           nextItem = StepOf(*at(distanceFromFirst + 1))] {
        RequireViewData().endlessCurrentItemPerTab[chain].currentItem = nextItem;
        // A second finger may have chosen another tab before the ceremony covered the shop.
        tab == currentTabIndex ? ShiftOffers() : endlessItemsQueue.front()->SetUnlocked(true, false);
    };
    // The purchase outlasts this call, so the callback is tied to the life of the view.
    widget.Init(at(distanceFromFirst), WhileAlive(this, onBought));
}

void GameStoreEndlessShopViewController::ShiftOffers() {
    // A shift that is still running must finish first: its widget has to be refilled and back in
    // its slot before the next one leaves.
    tweenSequence.Complete(true);
    // Moves on before comeBack runs, so that distance 5 there means the last place of the new row.
    currentItemIndex = (currentItemIndex + 1) % currentTabItems.size();
    AudioService::Post("Evt_Whoosh");

    const Ref<GameStoreEndlessItem> leaving = endlessItemsQueue.front();
    endlessItemsQueue.pop_front();
    // Runs when the widget has shrunk away. It gets the offer for the last slot, locked, and waits
    // to the right of that slot.
    const auto comeBack = [this, leaving] {
        ShowOffer(*leaving, MAX_VISIBLE_PACKS - 1);
        leaving->SetUnlocked(false, false);
        leaving->PositionToRight(*itemPositionTransforms.at(MAX_VISIBLE_PACKS - 1), appearingItemOffset);
    };
    tweenSequence = GetTweens()
                        .NewSequence(this)
                        .Append(leaving->CreateFadeOutTween(itemDisappearDuration))
                        .Join(leaving->CreateScaleDownTween(itemDisappearDuration, comeBack));
    for (const auto& arrow : arrowTransforms)
        tweenSequence.Join(ScaleTo(*arrow, Vector3(0), arrowScaleDuration));

    // Nothing moves up before the leaving widget and the arrows are gone. By default the five
    // others start at 0.25, 0.29 and so on up to 0.41 seconds, and the returning one follows at
    // 0.45.
    float time = std::max(itemDisappearDuration, arrowScaleDuration);
    for (std::size_t slot = 0; slot < endlessItemsQueue.size(); ++slot, time += itemShiftDelay) {
        GameStoreEndlessItem& widget = *endlessItemsQueue[slot];
        // The widget belongs to its new slot from now on, and the tween brings it to that slot's
        // origin.
        widget.Object().SetParent(itemPositionTransforms.at(slot).TryGet());
        tweenSequence.Insert(time, widget.CreateRepositionItemTween(itemShiftDuration, itemShiftCurve));
    }
    // Goes back in right away, not at the end of the animation, so the queue holds six widgets
    // whenever other code reads it.
    endlessItemsQueue.push_back(leaving);
    tweenSequence.Insert(time, leaving->CreateRepositionItemTween(itemShiftDuration, itemShiftCurve))
        .Join(leaving->CreateFadeInTween(itemAppearDuration));

    // The arrows wait until the last widget has arrived, by default at 0.45 + 0.25 = 0.7 seconds,
    // and then grow one after another.
    time += std::max(itemShiftDuration, itemAppearDuration);
    for (const auto& arrow : arrowTransforms) {
        tweenSequence.Insert(time, ScaleTo(*arrow, Vector3(1), arrowScaleDuration));
        time += arrowScaleUpDelay;
    }
    // Only now can the new first offer be unlocked, when the whole row has settled. Its clip then
    // turns the button on.
    tweenSequence.AppendCallback([this] { endlessItemsQueue.front()->SetUnlocked(true, true); });
}

}  // namespace Velmora
