/*
 * Builds a sideways list of offers from the view's data and keeps it in step with three tabs.
 * OnViewInitialize sorts the rows, turns them into widgets one order group at a time, sums their
 * widths in totalWidth and measures where each section begins; the tabs rely on those
 * measurements. A pressed tab moves the list with a tween, while OnUpdate follows a drag or the
 * wheel and changes the tab instead. When a limited offer leaves, its callback takes off its width
 * and the sections are measured again.
 */
#include "store/views/offers/offers_view.h"

#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui_rect.h"
#include "store/bridges/communication_bridge.h"
#include "store/views/offers/offer_item.h"
#include "store/views/widgets/rest_after_purchase.h"
#include "store/views/widgets/toggle_buttons.h"
#include "ui/layout/flow_layout_group.h"
#include "ui/layout/scrolling.h"

namespace Velmora {

void GameStoreOfferListSubSection::Describe(Description& section) {
    section.Add<&GameStoreOfferListSubSection::toggleButton>();
}

void SubLayout::Describe(Description& layout) {
    using Self = SubLayout;
    layout.Add<&Self::flowLayoutGroup, &Self::layoutTransform, &Self::subLayoutElement,
               &Self::preferredPackWidth>();
}

SceneObject& SubLayout::NextSlot() {
    ++elementCount;
    return *layoutTransform;
}

float SubLayout::Close() {
    const float spacing = flowLayoutGroup->Spacing();
    // Packs fill columns of two, and an odd one opens a column of its own. With packs of 100 and a
    // spacing of 12, five packs need (5 + 1) / 2 = 3 columns, 3 * 112 - 12 = 324.
    const float width = (preferredPackWidth + spacing) * static_cast<float>((elementCount + 1) / 2) - spacing;
    subLayoutElement->SetPreferredSize({width, subLayoutElement->PreferredSize().y});
    return width;
}

void GameStoreOffersViewController::Describe(Description& view) {
    using Self = GameStoreOffersViewController;
    ShopViewController::Describe(view);
    view.Add<&Self::currencyItemBlueprint, &Self::currencySpecialItemBlueprint,
             &Self::specialOfferItemBlueprint, &Self::subLayoutBlueprint, &Self::layoutGroup,
             &Self::listParent, &Self::listRest, &Self::viewportTransform, &Self::viewportGroup,
             &Self::scrollRect, &Self::specialOffersSection, &Self::diamondsSection, &Self::cashSection,
             &Self::toggleGroup, &Self::moveToSectionSpeed, &Self::moveToSectionMinDuration,
             &Self::moveToSectionOvershootDistanceFactor, &Self::moveToSectionMaxOvershoot>();
}

void GameStoreOffersViewController::OnViewInitialize() {
    GameStoreOffersViewData& data = RequireViewData();
    BeginVisit(data.openShopView);
    scrollRect->dragStarted.Add(this, [this] {
        tweenToListSection.Kill();
        hasDraggedList = true;
    });
    for (const Ref<Section>& section : {specialOffersSection, diamondsSection, cashSection})
        section->toggleButton->SetSelectionCallback([this, section] { OnTabPressed(*section); });

    CommunicationBridge::Instance().onGoToTabCommand.Add(this, &GameStoreOffersViewController::GoToTab);

    // Offers of one group have to lie side by side, as each change of group below closes the open
    // block of small packs.
    SortByOrder(data.items);
    int currentOrderGroup = 0;
    for (const Offer& offer : data.items) {
        if (!offer->enabled) continue;
        const int group = offer->order.empty() ? 0 : offer->order.front();
        // For the groups 1, 1, 2 this is true at the first and the third offer; at the first no
        // block is open yet and nothing happens.
        if (std::exchange(currentOrderGroup, group) != group) CloseSubLayout();
        AddOffer(offer);
    }
    CloseSubLayout();
    RefreshLayout();
    ShowStartingSection();
    // Set only now: until then OnTabPressed jumps to its place without a tween and reports no
    // visit, which the next line does once.
    isViewInitialized = true;
    ReportReady(currentSectionInView->Name());
}

// --- the list ---

void GameStoreOffersViewController::AddOffer(const Offer& offer) {
    const GameStoreOffersViewData& data = RequireViewData();
    const auto init = [&](const Ref<GameStoreOfferItem>& item) {
        // Hidden offers are kept too, so whoever searches this list has to ask whether an item is
        // active.
        shopItemList.push_back(item);
        return item->Init(offer, data.playerShopData.get(), true, data.serverTime);
    };
    SceneObject* list = &listParent->Object();
    if (offer->style == GameStoreItemStyle::CurrencyItem) {
        if (!currentSubLayout) currentSubLayout = subLayoutBlueprint->Instantiate(list).Get<SubLayout>();
        init(currencyItemBlueprint->Instantiate(&currentSubLayout->NextSlot()).Get<GameStoreOfferItem>());
        return;
    }

    const bool isSpecial = offer->style == GameStoreItemStyle::SpecialOffer;
    if (!isSpecial && offer->style != GameStoreItemStyle::CurrencyPack) return;
    SceneObject& object =
        (isSpecial ? specialOfferItemBlueprint : currencySpecialItemBlueprint)->Instantiate(list);
    // Takes back what the end of this method adds. The neighbour then slides into the gap, perhaps
    // under a finger, hence the rest.
    object.Get<LimitedOfferItem>()->SetRefreshParentLayoutCallback([this, isSpecial](float width) {
        activeSpecialOffersCount -= isSpecial;
        totalWidth -= width + layoutGroup->Spacing();
        RefreshLayout();
        listRest->Begin();
    });
    if (!init(object.Get<GameStoreOfferItem>())) return;
    activeSpecialOffersCount += isSpecial;
    // Measured after Init, whose custom layout may change the card's size.
    totalWidth += object.GetRect()->Width() + layoutGroup->Spacing();
}

void GameStoreOffersViewController::CloseSubLayout() {
    if (currentSubLayout)
        totalWidth += std::exchange(currentSubLayout, nullptr)->Close() + layoutGroup->Spacing();
}

void GameStoreOffersViewController::RefreshLayout() {
    // Two cards of 400 with a spacing of 16 sum up to 832, and the list becomes 816 wide. An empty
    // list would give -16, hence the lower bound.
    listParent->SetWidth(std::max(0.0f, totalWidth - layoutGroup->Spacing()));
    specialOffersSection->Object().SetActive(activeSpecialOffersCount > 0);
    // The sections are measured by the widgets' corners, which are up to date only after this.
    LayoutNow();
    MeasureSection(*specialOffersSection, GameStoreItemTypeEnum::SpecialOffer);
    MeasureSection(*diamondsSection, GameStoreItemTypeEnum::HardCurrency);
    MeasureSection(*cashSection, GameStoreItemTypeEnum::SoftCurrency);
}

void GameStoreOffersViewController::MeasureSection(Section& section, GameStoreItemTypeEnum type) {
    // A hidden widget still lies where it last was.
    const auto first = std::ranges::find_if(shopItemList, [type](const auto& item) {
        return item->Object().IsActiveSelf() && item->GameStoreItemData()->itemType == type;
    });
    if (first == shopItemList.end()) return;
    const Vector3 corner = (*first)->Object().GetRect()->WorldCorners().front();
    section.startingListPosition = listParent->GetTransform().PointToLocal(corner).x;
    // In a list of 2000 seen through 1200, a section at 1000 can scroll only to 800. A list
    // narrower than the viewport gives a negative number, which becomes 0.
    section.moveToPosition = std::max(
        0.0f, std::min(section.startingListPosition, listParent->Width() - viewportTransform->Width()));
}

// --- the tabs ---

void GameStoreOffersViewController::ShowStartingSection() {
    using enum GameStoreOffersViewData::Sections;
    const auto wanted = RequireViewData().startingSection;
    if (wanted == SpecialOffers && activeSpecialOffersCount > 0)
        currentSectionInView = specialOffersSection;
    else
        currentSectionInView = wanted == Cash ? cashSection : diamondsSection;
    currentSectionInView->toggleButton->SetOn();
    if (currentSectionInView == specialOffersSection) ShowOfferThatEndsFirst();
}

// The button on the HUD counts down to it, so it mustn't lie beyond the edge.
void GameStoreOffersViewController::ShowOfferThatEndsFirst() {
    const auto remaining = [now = RequireViewData().serverTime](const auto& item) {
        const GameStoreStaticData& offer = *item->GameStoreItemData();
        const bool isListed =
            item->Object().IsActiveSelf() && offer.itemType == GameStoreItemTypeEnum::SpecialOffer;
        return isListed ? offer.GetRemainingTime(now) : TimeSpan::Max();
    };
    // The list isn't empty here, as the special section is chosen only while such an offer is
    // active. Max stands for items that don't count.
    const auto first = std::ranges::min_element(shopItemList, {}, remaining);
    if (remaining(*first) == TimeSpan::Max()) return;
    const Vector3 corner = (*first)->Object().GetRect()->WorldCorners()[2];  // the upper right one
    const float end = listParent->GetTransform().PointToLocal(corner).x;
    const Vector2 position = listParent->AnchoredPosition();
    // Moves the list to the left or not at all. With the list at 0 and a viewport of 1200, an
    // offer that ends at 1500 gives -300; one that ends at 900 gives 300, and the list stays at 0.
    listParent->SetAnchoredPosition({std::min(position.x, viewportTransform->Width() - end), position.y});
}

// Who lacks the money for an offer is led to it.
void GameStoreOffersViewController::GoToTab(GameStoreTabTypeEnum tab) {
    Section& section = *(tab == GameStoreTabTypeEnum::HardCurrency ? diamondsSection : cashSection);
    // A tab that is on already still has to bring back a list that was dragged away.
    section.toggleButton->IsOn() ? OnTabPressed(section) : section.toggleButton->SetOn();
}

void GameStoreOffersViewController::OnTabPressed(Section& section) {
    const Vector2 target{-section.moveToPosition, listParent->AnchoredPosition().y};
    currentSectionInView = &section;
    // OnUpdate leaves the chosen tab alone until the next drag. A short last section can't scroll
    // to its start, so the position alone might point to its neighbour.
    hasDraggedList = false;
    tweenToListSection.Kill();
    scrollRect->StopMovement();
    if (!isViewInitialized) return listParent->SetAnchoredPosition(target);

    // At least 1, since the overshoot divides by it. With the default settings 1000 units give 600
    // / 1000 = 0.6 and about 0.38 seconds; 300 units give 2, cut to 1.2, and the minimum of 0.3
    // seconds.
    const float distance = std::max(1.0f, std::abs(target.x - listParent->AnchoredPosition().x));
    const float overshoot =
        std::min(moveToSectionMaxOvershoot, moveToSectionOvershootDistanceFactor / distance);
    tweenToListSection = GetTweens()
                             .To(listParent, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, target,
                                 std::max(moveToSectionMinDuration, distance / moveToSectionSpeed))
                             .SetEase(Curve::OutBack(overshoot));
    ReportPageVisit(section.Name());
}

void GameStoreOffersViewController::OnUpdate() {
    viewportGroup->blocksTouches = !tweenToListSection.IsPlaying();  // nothing is bought in passing
    if (tweenToListSection.IsPlaying()) return;
    hasDraggedList |= scrollRect->IsRolling();  // a mouse wheel drags nothing
    if (!hasDraggedList) return;
    // Of two sections that lie side by side, the left one is read first.
    const float looked = viewportTransform->Width() / 3 - listParent->AnchoredPosition().x;
    // With a viewport of 1200 and the list at -500, the point looked at is 400 + 500 = 900: past
    // gems that begin at 800 but not past coins at 1500, so gems stay chosen.
    Ref<Section> section = diamondsSection;
    if (looked > cashSection->startingListPosition)
        section = cashSection;
    else if (looked <= diamondsSection->startingListPosition && activeSpecialOffersCount > 0)
        section = specialOffersSection;
    if (std::exchange(currentSectionInView, section) == section) return;
    // With a notification OnTabPressed would start a tween and pull the list away from the finger.
    section->toggleButton->SetOnWithoutNotify();
    toggleGroup->ApplyAnimationParameters();
    ReportPageVisit(section->Name());
}

}  // namespace Velmora
