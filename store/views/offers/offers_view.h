#pragma once

#include "engine/animation/tween.h"
#include "store/core/store_view_data.h"
#include "store/views/frame/shop_view_controller.h"

namespace Velmora {

class CanvasGroup;
class GameStoreOfferItem;
class GameStoreToggleButton;
class GameStoreToggleGroup;
class LayoutElement;
class RestAfterPurchase;
class Template;
class TrabentFlowLayoutGroup;
class TrabentScrollRect;
class UiRect;

// A tab, and the part of the list that it stands for. Its object's name is that of the page in the analytics.
class GameStoreOfferListSubSection : public Component {
public:
    static void Describe(Description& section);

    Ref<GameStoreToggleButton> toggleButton;
    float startingListPosition = 0;
    float moveToPosition = 0;  // the same, as far as the list can scroll
};

// Small packs in columns of two.
class SubLayout : public Component {
public:
    SceneObject& NextSlot();  // the parent for one more pack
    float Close();            // returns its width

    static void Describe(Description& layout);

private:
    Ref<TrabentFlowLayoutGroup> flowLayoutGroup;
    Ref<SceneObject> layoutTransform;
    Ref<LayoutElement> subLayoutElement;
    float preferredPackWidth = 100;
    int elementCount = 0;
};

// Special offers, gems and coins in one list that scrolls sideways. The tabs move the list, and follow it.
class GameStoreOffersViewController : public ViewControllerOf<GameStoreOffersViewData, ShopViewController> {
public:
    void OnViewInitialize() override;
    void OnUpdate() override;

    static void Describe(Description& view);

private:
    using Section = GameStoreOfferListSubSection;
    using Offer = std::shared_ptr<const GameStoreStaticData>;

    void AddOffer(const Offer& offer);
    void CloseSubLayout();
    void RefreshLayout();
    void MeasureSection(Section& section, GameStoreItemTypeEnum type);
    void ShowStartingSection();
    void ShowOfferThatEndsFirst();
    void GoToTab(GameStoreTabTypeEnum tab);
    void OnTabPressed(Section& section);

    std::shared_ptr<Template> currencyItemBlueprint, currencySpecialItemBlueprint, specialOfferItemBlueprint,
        subLayoutBlueprint;
    Ref<TrabentFlowLayoutGroup> layoutGroup;
    Ref<UiRect> listParent, viewportTransform;
    Ref<CanvasGroup> viewportGroup;
    Ref<RestAfterPurchase> listRest;
    Ref<TrabentScrollRect> scrollRect;
    Ref<Section> specialOffersSection, diamondsSection, cashSection;
    Ref<GameStoreToggleGroup> toggleGroup;
    float moveToSectionSpeed = 2600, moveToSectionMinDuration = 0.3f;
    float moveToSectionOvershootDistanceFactor = 600, moveToSectionMaxOvershoot = 1.2f;

    std::vector<Ref<GameStoreOfferItem>> shopItemList;
    Ref<SubLayout> currentSubLayout;
    float totalWidth = 0;  // with a spacing behind each entry
    int activeSpecialOffersCount = 0;
    Ref<Section> currentSectionInView;
    Tween tweenToListSection;
    bool hasDraggedList = false;
    bool isViewInitialized = false;
};

}  // namespace Velmora
