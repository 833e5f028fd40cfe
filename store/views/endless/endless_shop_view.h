/*
 * Declares a shop view that pages through a chain of offers with a fixed set of widgets. The
 * described fields hold the slots, arrows and timings. The private state below them says which tab
 * is open, which of its items are shown and which widget stands where. Opening a tab resets that
 * state, and ShiftOffers moves it on by one.
 */
#pragma once

#include <deque>

#include "engine/animation/curve.h"
#include "engine/animation/tween.h"
#include "store/core/store_view_data.h"
#include "store/views/frame/shop_view_controller.h"

namespace Velmora {

class GameStoreEndlessHeader;
class GameStoreEndlessItem;
class GameStoreTimer;
class LocalizedText;
class Template;
class ToggleGroup;
class UiRect;

// The next six offers of a chain. When the first is bought the row moves up, and its widget comes back at the end.
class GameStoreEndlessShopViewController
    : public ViewControllerOf<GameStoreEndlessShopViewData, ShopViewController> {
public:
    static constexpr int MAX_VISIBLE_PACKS = 6;

    void OnViewInitialize() override;
    void ShiftOffers();

    static void Describe(Description& view);

private:
    void CreateTabs();
    void InitializeEndlessShop(int tabIndex);
    void ShowOffer(GameStoreEndlessItem& widget, int distanceFromFirst);

    std::shared_ptr<Template> endlessItemBlueprint, tabBlueprint;
    Ref<UiRect> viewport;
    Ref<GameStoreEndlessHeader> header;
    Ref<LocalizedText> descriptionLabel;
    Ref<SceneObject> tabsObject;
    Ref<ToggleGroup> toggleGroup;
    Ref<GameStoreTimer> timer;
    // The first list needs at least six entries, one for each slot from the left. The number of
    // arrows is free.
    std::vector<Ref<SceneObject>> itemPositionTransforms, arrowTransforms;
    float itemDisappearDuration = 0.25f, itemAppearDuration = 0.2f, itemShiftDuration = 0.25f,
          itemShiftDelay = 0.04f;
    float appearingItemOffset = 170;
    Curve itemShiftCurve;
    float arrowScaleDuration = 0.1f, arrowScaleUpDelay = 0.02f;

    std::deque<Ref<GameStoreEndlessItem>> endlessItemsQueue;  // from the left
    // The running shift, if there is one. It is completed before a tab or the row changes, because
    // its callbacks read the state below.
    Sequence tweenSequence;
    int currentTabIndex = -1;
    // The key under which the progress is saved, shared by all tabs of the chain.
    int currentMasterTabID = 0;
    std::vector<std::shared_ptr<const GameStoreEndlessItemStaticData>> currentTabItems;
    // The place in currentTabItems of the offer in the front widget.
    std::size_t currentItemIndex = 0;
};

}  // namespace Velmora
