/*
 * Shows the selected property, with one view for lots and one for services and stations. The base
 * view handles what both share: name, level, banner, arrows, closing and the way to the upgrade.
 * Its SetViewData stores the data, fills the shared part and then calls Load, in which each
 * derived view fills its own. The arrows work the other way round: the base checks the click and
 * the derived SelectNeighbour sends the message that fits its kind. SetViewData runs before
 * TransitionIn and again for other data, so Load has to reset whatever the former property left
 * behind.
 */
#include "screens/selection/property_selection_views.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "messages/camera.h"
#include "messages/city_problems.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "messages/properties.h"
#include "screens/cards/property_card.h"
#include "screens/selection/figure_texts.h"
#include "screens/selection/property_tabs.h"
#include "services/audio/audio_service.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/property/property_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/buff_ui_settings.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {

bool IsUtility(const GameEntity& property) {
    // The rented view treats whatever lacks this tag as a station.
    return property.ContentId().Is(Tags::Utility);
}

}  // namespace

void BasePropertySelectionView::Describe(Description& view) {
    using Self = BasePropertySelectionView;
    // The derived views call this before adding their own fields, otherwise these shared ones
    // would be missing from their description.
    view.Add<&Self::closeButton, &Self::selectionArrowLeft, &Self::selectionArrowRight,
             &Self::propertyNameText, &Self::propertyLevelText, &Self::levelButton, &Self::bannerImage,
             &Self::levelUpBanner, &Self::levelUpColor, &Self::levelUpVfx>();
}

// The shared buttons are connected here and not in OnCreated, because the derived views override
// OnCreated without calling a base version.
void BasePropertySelectionView::BeforeCreated() {
    closeButton->clicked.Add(this, [this] {
        if (IsOpen()) Bus().Broadcast(PropertyGridSelectionExit{});
    });
    levelButton->clicked.Add(this, &BasePropertySelectionView::ShowUpgrade);
    selectionArrowLeft->clicked.Add(this, [this] { OnSelectionArrowClicked(Direction::Previous); });
    selectionArrowRight->clicked.Add(this, [this] { OnSelectionArrowClicked(Direction::Next); });
}

void BasePropertySelectionView::SetViewData(const std::shared_ptr<PropertySelectionViewData>& data) {
    // Null or invalid data is ignored as a whole, and the view keeps the property it had. Past
    // this point viewData is set and valid, which Load relies on.
    if (!data || !data->IsValid()) return;
    viewData = data;
    const GameEntity& entity = *data->propertyEntity;
    const CardModule& card = entity.Require<CardModule>();
    propertyNameText->LocalizeKey(entity.Require<InfoModule>().Name());
    ShowFigure(*propertyLevelText, card.Level());

    // Cards alone are not enough, the property has to be owned too. The result drives the button,
    // the effect and the colour, so that these three agree.
    const bool canLevelUp = data->simulationProperty->IsPropertyOwned() &&
                            entity.Require<UpgradeModule>().HasEnoughCardsToUpgrade(card);
    levelButton->SetInteractable(canLevelUp);
    levelUpVfx->SetActive(canLevelUp);
    levelUpBanner->SetColor(canLevelUp ? levelUpColor : White);
    // The city level that opens it is the only one that counts so far.
    const bool isLocked = !entity.Require<UnlockabilityModule>().Satisfied();
    // Only made transparent, while the level text below is switched off entirely.
    levelUpBanner->SetOpacity(isLocked ? 0 : 1);
    propertyLevelText->Object().SetActive(!isLocked);

    const UniqueId group = UniqueId::Filter(Tags::PropertyColor, entity.ContentId());
    // A group without an entry leaves the banner in the colour it has.
    if (const auto color = ConstsFilter::PropertyColors.find(group);
        color != ConstsFilter::PropertyColors.end())
        bannerImage->SetColor(color->second);
    // Comes last, since the derived views read the viewData stored above.
    Load();
}

void BasePropertySelectionView::TransitionIn() {
    if (viewData && !viewData->isFromPropertySelectionMenu) AudioService::Post("Evt_Open");
    // Undoes the silence that a tap on an arrow has set.
    canPlayCloseSound = true;
    // The camera flies to a lot that was chosen by a button. It comes to the middle of what the tag leaves free.
    constexpr float Covered = 404;
    // The share is half the covered height in relation to the height of the view: with a height of
    // 1080 it is 404 / 2 / 1080, or about 0.19.
    if (viewData && viewData->isFromPropertySelectionMenu)
        Bus().Send(ShiftCameraView{.share = Covered / 2 / Object().GetRect()->Height()});
}

void BasePropertySelectionView::TransitionOut(ViewActionComplete onOutComplete) {
    if (viewData && canPlayCloseSound) AudioService::Post("Evt_Close");
    if (viewData) Bus().Send(ShiftCameraView{});  // without, it was only prepared, and there is no city yet
    BaseView::TransitionOut(std::move(onOutComplete));
}

void BasePropertySelectionView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Goes through the click handler of the button, so the back button also does nothing unless
    // the view is open.
    closeButton->Click();
}

void BasePropertySelectionView::OnSelectionArrowClicked(Direction direction) {
    if (!viewData || !IsOpen()) return;
    // Going to the neighbour can close this view, which should not sound like leaving the
    // selection. It has to be set before the message is sent, as TransitionOut reads it.
    canPlayCloseSound = false;
    SelectNeighbour(direction);
}

// It is bought where all lots and services are.
void BasePropertySelectionView::ShowUpgrade() {
    if (!viewData || !IsOpen()) return;
    // The id is copied before the exit is broadcast, so the second message does not depend on the
    // view data after the closing.
    const UniqueId property = viewData->propertyEntity->ContentId();
    Bus().Broadcast(PropertyGridSelectionExit{});
    Bus().Send(PropertyInventoryViewEnter{.property = property});
}

// --- lots ---

void ExpandablePropertySelectionView::Describe(Description& view) {
    BasePropertySelectionView::Describe(view);
    using Self = ExpandablePropertySelectionView;
    view.Add<&Self::expandableContainer, &Self::collapsedPanel, &Self::propertySelectionStateHandler,
             &Self::selectionTabContainer, &Self::expandToggleButton, &Self::collapseButtonImage,
             &Self::expandButtonImage, &Self::buffUISettings>();
}

void ExpandablePropertySelectionView::OnCreated() {
    // Opening by the toggle starts with the first tab, while the buttons of the figures open their
    // own.
    expandToggleButton->clicked.Add(
        this, [this] { expandableContainer->IsExpanded() ? CollapseExpandableContainer() : ExpandPanel(0); });
    // Each handler captures the value before the increment, so the first button gets 0, the second
    // 1 and so on.
    for (int tab = 0; const auto& button : collapsedPanel->buttons)
        button->clicked.Add(this, [this, tab = tab++] { ExpandPanel(tab); });
    expandableContainer->onContainerExpanded.Add(this, [this] { ShowToggleImages(); });
    expandableContainer->onContainerCollapsed.Add(this, [this] { ShowToggleImages(); });
}

void ExpandablePropertySelectionView::TransitionOut(ViewActionComplete onOutComplete) {
    // Tooltips are put away explicitly, so that none is still open the next time the view appears.
    collapsedPanel->HideAllTooltips();
    BasePropertySelectionView::TransitionOut(std::move(onOutComplete));
}

void ExpandablePropertySelectionView::Load() {
    const GameEntity& entity = *viewData->propertyEntity;
    propertySelectionStateHandler->SetFindMeLockState(entity);
    collapsedPanel->ConfigurePanel(*viewData, *buffUISettings);
    // Inactive tabs are included, as they would otherwise show the former lot when they are
    // selected later.
    for (const auto& tab : Object().GetAllBelow<PropertySelectionTab>(Include::Inactive))
        tab->Initialize(*viewData);
    // Each lot starts collapsed and without a tab, whatever was open for the one before.
    selectionTabContainer->Deactivate();
    expandableContainer->QuickCollapse();
    // The same condition under which the state handler shows the figures: there is nothing to
    // expand before that.
    expandToggleButton->Object().SetActive(entity.Require<UnlockabilityModule>().Satisfied() &&
                                           entity.Require<CardModule>().Purchased());
}

void ExpandablePropertySelectionView::SelectNeighbour(Direction direction) {
    if (direction == Direction::Next)
        Bus().Send(SelectNextProperty{.propertyEntity = viewData->propertyEntity});
    else
        Bus().Send(SelectPreviousProperty{.propertyEntity = viewData->propertyEntity});
}

void ExpandablePropertySelectionView::ExpandPanel(int tab) {
    // Hiding the toggle does not cover the buttons of the figures, which lead here as well, so the
    // purchase is tested again.
    if (!viewData || !viewData->propertyEntity->Require<CardModule>().Purchased()) return;
    AudioService::Post("Evt_Whoosh");
    collapsedPanel->HideAllTooltips();
    expandableContainer->Expand();
    // The tab is chosen on each call, so a tap on another figure changes the tab even if the panel
    // is already expanded.
    selectionTabContainer->SelectTab(tab);
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::PropertyPanelExpandPressed);
}

void ExpandablePropertySelectionView::CollapseExpandableContainer() {
    AudioService::Post("Evt_Whoosh");
    expandableContainer->Collapse();
    selectionTabContainer->Deactivate();
    // Deliberately the same event as for expanding: it stands for the first use of the toggle in
    // either direction.
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::PropertyPanelExpandPressed);
}

// Called by the events of the container, so the arrow follows its real state, however it was
// changed.
void ExpandablePropertySelectionView::ShowToggleImages() {
    collapseButtonImage->SetActive(expandableContainer->IsExpanded());
    expandButtonImage->SetActive(!expandableContainer->IsExpanded());
}

// --- services and stations ---

void RentedPropertySelectionView::Describe(Description& view) {
    BasePropertySelectionView::Describe(view);
    using Self = RentedPropertySelectionView;
    view.Add<&Self::unlockSection, &Self::auctionHouseSection, &Self::statsSection, &Self::wealthText,
             &Self::rentBonusTitle, &Self::rentPerHourBonusText, &Self::rentPerHourImage,
             &Self::rentPerHourSprite, &Self::kindImage, &Self::stationSprite, &Self::serviceSprite,
             &Self::spriteLibrary, &Self::picture, &Self::brokenRentValue, &Self::repairButton>();
}

void RentedPropertySelectionView::OnCreated() {
    repairButton->clicked.Add(this, [this] {
        // The button can only act on a property that is loaded and visible; the problem is looked
        // up by the id of that property.
        if (viewData && IsOpen())
            Bus().Send(OpenCityProblemOfProperty{.propertyId = viewData->propertyEntity->ContentId()});
    });
}

void RentedPropertySelectionView::Load() {
    const GameEntity& entity = *viewData->propertyEntity;
    const auto& unlock = entity.Require<UnlockabilityModule>();
    const bool isPurchased = entity.Require<CardModule>().Purchased();
    // Exactly one of the three sections is active: the lock if it is not satisfied, otherwise the
    // figures of a purchased property or the auction house.
    unlockSection->Object().SetActive(!unlock.Satisfied());
    statsSection->SetActive(unlock.Satisfied() && isPurchased);
    auctionHouseSection->SetActive(unlock.Satisfied() && !isPurchased);

    kindImage->SetSprite(IsUtility(entity) ? serviceSprite : stationSprite);
    // A service has a picture of its own under its id, while all stations share one.
    picture->SetUniqueId(IsUtility(entity) ? entity.ContentId()
                                           : UniqueId(PropertyCard::RAILROAD_DEFAULT_ID));
    unlockSection->Initialize(unlock);
    ShowFigure(*wealthText, viewData->simulationProperty->Wealth());
    // The ordinary bonus stands until the answer about a problem arrives. It has to be shown
    // before asking, or it could overwrite an answer that comes at once.
    ShowRentBonus(false);

    answers.Clear();  // the answer about the former property
    answers.Ask(PropertyCityProblemRequest{.propertyId = entity.ContentId()},
                [this](const auto& answer) { ShowRentBonus(answer.propertyHasProblem); });
}

// Runs once from Load and again with the answer, so it sets every part in both cases and a
// repaired property loses the signs of its problem.
void RentedPropertySelectionView::ShowRentBonus(bool propertyHasProblem) {
    const GameEntity& entity = *viewData->propertyEntity;
    const float bonus =
        entity.Require<PropertyModule>().GetGeneratedRentBonus(entity.Require<CardModule>().Level());
    rentBonusTitle->LocalizeKey(propertyHasProblem ? "PANEL_CITY_RENT_BROKEN" : "PANEL_CITY_RENT");
    // The bonus is a share and is shown in percent, so 0.2 gives 20. With a problem the fixed
    // brokenRentValue takes its place and is shown as it stands, without the factor.
    ShowFigure(*rentPerHourBonusText, propertyHasProblem ? brokenRentValue : bonus * 100);
    rentPerHourImage->SetSprite(propertyHasProblem ? spriteLibrary->GetSprite(entity.ContentId())
                                                   : rentPerHourSprite);
    repairButton->Object().SetActive(propertyHasProblem);
}

// Stations are browsed together with the lots.
void RentedPropertySelectionView::SelectNeighbour(Direction direction) {
    const GameEntityPtr& entity = viewData->propertyEntity;
    // A service steps through services only. A station includes the whole property filter, which
    // covers the lots too, and excludes the services from it.
    const UniqueId include = IsUtility(*entity) ? ConstsFilter::Utility : ConstsFilter::Property;
    const UniqueId exclude = IsUtility(*entity) ? UniqueId() : ConstsFilter::Utility;
    if (direction == Direction::Next)
        Bus().Send(SelectNextRentedProperty{.propertyEntity = entity,
                                            .propertyToIncludeFilter = include,
                                            .propertyToExcludeFilter = exclude});
    else
        Bus().Send(SelectPreviousRentedProperty{.propertyEntity = entity,
                                                .propertyToIncludeFilter = include,
                                                .propertyToExcludeFilter = exclude});
}

}  // namespace Velmora
