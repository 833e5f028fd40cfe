/*
 * Runs the build menu: it gathers the inventory, the player and the buffs by message, builds one
 * container of tabs for each building type, and lifts and steers the camera so that the city shows
 * where a building could go. Opening is spread over frames: TransitionIn asks, the handlers store
 * the answers, and OnUpdate opens the menu once all are there. The player's choices live outside
 * the view in MenuChoices and survive its closing. While an upgrade is celebrated the view is
 * busy, and refreshing waits until that is over.
 */
#include "screens/build_menu/build_menu_view.h"

#include "core/ids/unique_id.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "messages/building_placement.h"
#include "messages/camera.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "messages/tooltips.h"
#include "messages/world.h"
#include "screens/build_menu/card_drag.h"
#include "screens/build_menu/sub_category_filter.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/card_locked_direct_notification_helper.h"
#include "screens/cards/upgrade_ceremony_card_manager.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/needs/need_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"
#include "world/placement/use_on_lot.h"

namespace Velmora {

namespace {

// The order matters: the first type is the default tab, and searches for a tab with something to
// show go through the types in this order.
const std::array<UniqueId, 4>& BuildingTypes() {
    static const std::array types{UniqueId::Create<Tags::House>(), UniqueId::Create<Tags::Hotel>(),
                                  UniqueId::Create<Tags::Business>(), UniqueId::Create<Tags::Decoration>()};
    return types;
}

// What the player has chosen outlives the view.
struct MenuChoices {
    // The choices belong to this city; OnInventoryReceived starts afresh when another one turns
    // up.
    UniqueId cityId;
    UniqueId buildingType = BuildingTypes().front();
    UniqueId subCategory;
    ResidentialDisplayState displayState = ResidentialDisplayState::Rent;
    OrderedSet<UniqueId> seenCards;      // new ones that have been on an open tab
    bool isFirstOpening = true;          // in this city
    bool isBackFromPlacing = false;      // with the building still a card
    std::optional<Vector2> placeInList;  // where a card was looked at, until the player is back from it
};

MenuChoices& Choices() {
    // One shared object, returned by reference, so assigning to Choices() replaces the choices for
    // everyone who reads them.
    return Application::Current().Get<MenuChoices>();
}

OrderedSet<UniqueId> NewCardsIn(const IInventory& inventory) {
    OrderedSet<UniqueId> cards;
    for (const auto& [id, building] : inventory.AllCards()) {
        const auto& card = building->Require<CardModule>();
        if (card.IsNew() && !card.HasBeenInteractedWith()) cards.insert(id);
    }
    return cards;
}

// False for an empty list of needs, so a request without needs never matches a card here.
bool HasAnyNeed(const GameEntity& card, const std::vector<UniqueId>& needs) {
    return std::ranges::any_of(needs, [&](const UniqueId& need) { return FindNeed(card, need); });
}

}  // namespace

void BuildMenuView::SetupCommunicatorCallback() {
    On(&BuildMenuView::OnInventoryReceived);
    On(&BuildMenuView::ShowBuildingLand);
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });
    On<BuffControllerResponse>(
        [this](const BuffControllerResponse& response) { buffController = response.buffController; });
    // Only sets a mark, so several messages in one frame cost one refresh. While the menu is
    // hidden no mark is set, because opening builds the lists anew.
    OnAny<ActiveInventoryUpdated, BuildingPlacementExit>([this] { needsRefresh = isVisible; });
    On<BuildingPlacementExitToMenu>([] { Choices().isBackFromPlacing = true; });
    On<UpgradeCompleted>(&BuildMenuView::RefreshNotifications);
    On(&BuildMenuView::OnUpgradeCeremonyStarted);
    On<UpgradeCardCeremonyEnd>([this] {
        isCelebrationOver = true;
        TryEndCelebration();
    });
    // A request may arrive before there are tabs to search. It is kept while the menu is opening,
    // and dropped if the menu is neither open nor on its way.
    On<RepositionCardAsFirst>([this](const RepositionCardAsFirst& request) {
        if (CurrentTab())
            ShowCardFirst(request);
        else if (isOpening)
            earlyRepositions.push_back(request);
    });
}

void BuildMenuView::OnCreated() {
    // The layout places the knob on the rent side. That position is read once, and the side for
    // needs is its mirror image.
    rentModePositionX = residentialRentNeedButtonVisualTransform->GetTransform().LocalPosition().x;
    buildMenuButton->clicked.Add(this, [this] { Send(MainHudViewEnter{}); });
    Object().Get<BuildMenuDragController>()->onCardPulledOut = [this](const GameEntityPtr& card) {
        PlaceThroughDrag(card);
    };
    residentialRentNeedButton->clicked.Add(this, &BuildMenuView::OnClickResidentialRentNeedButton);
    upgradeCeremonyBlockerSkipButton->clicked.Add(this, &BuildMenuView::SkipUpgradeCeremony);
    // Back in the plain city view, the player has left both the list and the mission that sent him
    // here, so the scroll position and the lots in need no longer apply.
    ViewManager::Instance().onViewOpened.Add(this, [this](ViewId view) {
        if (view != View::CityHudView) return;
        Choices().placeInList.reset();
        lotsInNeed.clear();
        needsToSupply.clear();
    });
    buildingTypeFilter->InitFilters(BuildingTypes(), [this](const UniqueId& type) {
        // Subcategories belong to one type, so the old choice is dropped before the tab changes.
        Choices().subCategory = UniqueId::Empty;
        ShowBuildingTypeTab(type);
    });
}

// Asked anew each time: the player may have travelled while the menu was hidden.
void BuildMenuView::TransitionIn() {
    isOpening = true;
    // Emptied so that OnUpdate can't open the menu with the inventory of the city visited before.
    inventory = nullptr;
    Send(DisableTooltipsMessage{});
    Send(ActiveCityInventoryRequest{});
    Send(PlayerProxyRequest{});
    Send(BuffControllerRequest{});
}

void BuildMenuView::OnInventoryReceived(const CityInventoryResponse& response) {
    inventory = response.cityInventory;
    // Everything but the city returns to its default, including isFirstOpening, so ChooseTab
    // starts a new city on the first type.
    if (inventory && inventory->CityId() != Choices().cityId) Choices() = {.cityId = inventory->CityId()};
}

void BuildMenuView::OnUpdate() {
    // The answers may come in any order, so this waits for the last of them.
    if (isOpening && inventory && player && buffController) OpenBuildMenu();
    // Stands before the refresh: if the celebration ends here, the view is no longer busy and a
    // waiting refresh runs in the same frame.
    TryEndCelebration();
    if (needsRefresh && !isBusy) RefreshCards();
}

void BuildMenuView::OpenBuildMenu() {
    isOpening = false;
    isVisible = true;
    // Kept from before ChooseTab, which may switch tabs; a scroll position means nothing on
    // another tab.
    const UniqueId lastTab = Choices().buildingType;
    ChooseTab();
    // Taken only now because ChooseTab still reads it, and emptied so that it serves for one
    // return only.
    const auto place = std::exchange(Choices().placeInList, {});
    // Rent per hour is shown on behalf of a mission. It lasts through a look at a single card and
    // back, but not into the next ordinary opening.
    if (!place && Choices().displayState == ResidentialDisplayState::RentPerHour)
        Choices().displayState = ResidentialDisplayState::Rent;
    BuildCardList();
    // Has to follow BuildCardList, since showing a tab moves its content back to the start.
    if (const auto tab = CurrentTab(); tab && Choices().buildingType == lastTab)
        tab->Content().SetAnchoredPosition(place.value_or(Vector2(0, 0)));
    PlaceKnob();
    // The tabs exist from here on, so requests that came too early can be served, and they
    // override the tab and the scroll position chosen above.
    for (const auto& request : std::exchange(earlyRepositions, {})) ShowCardFirst(request);
    Object().Get<ViewFrame>()->PlayIn();
    Send(ResetCameraDrag{});
    LiftCity();
    Send(MainWorldCityRequest{});
}

// The middle of the screen comes to the middle of what the tray leaves free.
void BuildMenuView::LiftCity() {
    constexpr float TopBar = 90;
    const UiRect& tabs = *buildingTypeFilter->Object().GetRect();
    const float covered = tabs.Parent()->Height() + tabs.Height();
    // With a tray and tabs covering 460 of a height of 1000, the share is (460 - 90) / 2 / 1000 =
    // 0.185. Half the difference is enough, because the middle of the free part moves by half of
    // what is covered.
    Send(LiftCameraView{.share = (covered - TopBar) / 2 / Object().GetRect()->Height()});
}

// A mission that names a card may want to see what its upgrade does to the building.
void BuildMenuView::ShowBuildingLand(const WorldCityResponse& response) {
    // The answer may arrive after the menu has closed, or when there is no city or camera to work
    // with.
    if (!isVisible || !response.worldCity || !Camera::Main()) return;
    const WorldCity& city = *response.worldCity;
    using Options = FocusOnTargetSetupOptions;
    const auto show = [this](const Vector3& place) {
        Send(FocusCameraOnTarget{.targetLocation = place,
                                 .options = Options::KeepZoom | Options::ReleaseControlWhenDone});
    };
    const Ref<WorldBuildingInstance> standing = city.TryGetBuildingById(cardToShow);
    // A building that stands and can be upgraded is shown itself, unless a mission has named lots,
    // which then come first.
    if (standing && lotsInNeed.empty() && CanBeUpgraded(*standing->Entity()))
        return show(standing->FootprintCenterWorld());
    const auto card = inventory->AllCards().find(cardToShow);
    // The card named may be a whole kind or missing from the inventory. In that case the lot is
    // looked for among all the new buildings instead.
    Ref<WorldProperty> land = card == inventory->AllCards().end() ? nullptr : LotInNeedOf(*card->second);
    if (!land) land = LandForNewBuilding(city);
    if (land) show(land->BoundsCenter());
}

// Of the lots with room for one of the open tab's new buildings the one nearest to the middle of the screen: that building
// begins there. For a card that a mission names it is the lot where that brings most.
Ref<WorldProperty> BuildMenuView::LandForNewBuilding(const WorldCity& city) const {
    const Ref<BuildMenuScrollableMenuTab> tab = CurrentTab();
    // A copy, so the filter below leaves the tab's own list as it is.
    std::vector<GameEntityPtr> newBuildings = tab ? tab->Cards() : std::vector<GameEntityPtr>();
    std::erase_if(newBuildings, [this](const GameEntityPtr& card) {
        return !card->Require<CardModule>().Purchased() ||
               card->Require<BuildingModule>().BuildingInstanceCount() > 0 ||
               (!cardToShow.IsEmpty() && !card->ContentId().Is(cardToShow));
    });
    const auto hasRoom = [&](const WorldProperty& lot) {
        // With nothing new to build, a lot with at least one free cell will do.
        if (newBuildings.empty()) return lot.TotalBuiltTiles() < std::ssize(lot.Cells());
        return std::ranges::any_of(newBuildings, [&](const auto& card) { return HasRoomFor(lot, *card); });
    };
    // The use on a lot is weighed only when the request comes down to a single card; otherwise it
    // counts as 0 everywhere and distance decides.
    const GameEntityPtr wanted =
        !cardToShow.IsEmpty() && newBuildings.size() == 1 ? newBuildings.front() : nullptr;
    constexpr float FarAway = std::numeric_limits<float>::max();
    const Ref<Camera> camera = Camera::Main();
    const Vector2 middle = Application::Current().Get<Display>().Size() / 2.0f;
    Ref<WorldProperty> best;
    std::pair lowest(0.0f, FarAway);
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        if (!lot->IsPropertyOwned() || !hasRoom(*lot)) continue;
        const Vector3 point = camera->WorldToScreen(lot->BoundsCenter());
        const bool isAhead = point.z > 0;
        // Pairs compare by their first part, then by the second. A use of 5 at distance 300 gives
        // (-5, 300) and beats a use of 3 at distance 10, which gives (-3, 10); with equal use the
        // nearer lot wins.
        const std::pair costs(wanted ? -UseOnLot(wanted, *lot) : 0,
                              isAhead ? glm::distance(Vector2(point), middle) : FarAway);
        // The first lot that fits is taken whatever it costs, and on a tie the earlier one stays.
        if (best && costs >= lowest) continue;
        best = lot;
        lowest = costs;
    }
    return best;
}

// Where a mission counts what the card supplies. If there is no room on any such lot, the player is to make some: elsewhere
// the building would be of no use to him.
Ref<WorldProperty> BuildMenuView::LotInNeedOf(const GameEntity& card) const {
    const auto city = Application::Current().GetWorld().FindFirst<WorldCity>();
    // Only businesses that supply a wanted need are tied to the mission's lots. For other cards
    // the result is empty and the place is chosen by the usual rules.
    if (!city || card.Type() != GameEntityTypes::Business || !HasAnyNeed(card, needsToSupply)) return nullptr;
    Ref<WorldProperty> first;
    for (const UniqueId& id : lotsInNeed) {
        const Ref<WorldProperty> lot = city->FindProperty(id);
        // If the first lot is full and the second has room, the second is returned; if both are
        // full, the first. Ids that the city doesn't know are skipped.
        if (lot && HasRoomFor(*lot, card)) return lot;
        if (!first) first = lot;
    }
    return first;
}

void BuildMenuView::TransitionOut(ViewActionComplete onOutComplete) {
    // The flags fall first, so that messages arriving while the menu slides out neither open nor
    // refresh it.
    isOpening = isVisible = needsRefresh = false;
    coveredTap.Forget();
    earlyRepositions.clear();
    cardToShow = {};
    SetBusy(false);
    Object().Get<BuildMenuDragController>()->ResetControllerChanges();
    Send(EnableTooltipsMessage{});
    Send(LiftCameraView{});
    // The tabs stay until the menu is out of sight, or the cards would vanish during the movement.
    // The view may be gone by then, hence the check, but the caller is told either way.
    BaseView::TransitionOut([view = Ref(this), onOutComplete = std::move(onOutComplete)] {
        if (view) view->ClearTabs();
        onOutComplete();
    });
}

void BuildMenuView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Back acts like a tap on the button that matters now: skipping the celebration while one
    // runs, leaving the menu otherwise. A hidden or disabled button swallows it.
    Button& button = isBusy ? *upgradeCeremonyBlockerSkipButton : *buildMenuButton;
    if (button.Object().IsActive() && button.IsInteractable()) button.Click();
}

// --- tabs ---

// Where the player has left off, unless only other tabs hold new cards that haven't been seen. A city begins with houses.
void BuildMenuView::ChooseTab() {
    // The exchange stands on the left so that it runs even when there is a place to return to;
    // swapped round, the flag could survive into a later opening. The same goes for the first
    // opening on the next line.
    const bool isBack = std::exchange(Choices().isBackFromPlacing, false) || Choices().placeInList;
    if (std::exchange(Choices().isFirstOpening, false) || isBack) return;
    const OrderedSet<UniqueId> newCards = NewCardsIn(*inventory);
    const auto holdsUnseen = [&](const UniqueId& type) {
        return std::ranges::any_of(newCards, [&](const UniqueId& card) {
            return card.Is(type) && !Choices().seenCards.contains(card);
        });
    };
    // The open tab wins even if others hold unseen cards as well; only when it has none does the
    // first other type with one take over.
    if (holdsUnseen(Choices().buildingType)) return;
    const auto type = std::ranges::find_if(BuildingTypes(), holdsUnseen);
    if (type == BuildingTypes().end()) return;
    Choices().buildingType = *type;
    Choices().subCategory = UniqueId::Empty;
}

void BuildMenuView::BuildCardList() {
    needsRefresh = false;
    ClearTabs();
    for (const UniqueId& type : BuildingTypes())
        buildingTypeTabs.emplace(type, CreateSubCategoryTabContainer(type));
    // Comes after all containers exist, since the badges are counted over every type.
    ShowBuildingTypeTab(Choices().buildingType);
}

// The cards keep their places, since a finger may be on its way to one.
void BuildMenuView::RefreshCards() {
    needsRefresh = false;
    // Marks the strips for sorting at their next showing. Only the cards now on show are brought
    // up to date in place.
    for (const auto& [type, tabs] : buildingTypeTabs) tabs.SetAsDirty();
    if (const auto tab = CurrentTab()) tab->RefreshCurrentActiveCards();
    RefreshNotifications();
}

void BuildMenuView::ClearTabs() {
    for (auto& [type, tabs] : buildingTypeTabs) tabs.ClearContent();
    buildingTypeTabs.clear();
}

SubCategoryTabContentContainer BuildMenuView::CreateSubCategoryTabContainer(const UniqueId& buildingType) {
    // Only subcategories that hold a card get an entry, so a type without cards ends up with no
    // tabs, and ShowBuildingTypeTab shows the empty notice for it.
    OrderedMap<UniqueId, std::vector<GameEntityPtr>> subCategories;
    for (const auto& [id, card] : inventory->AllCards()) {
        if (id.Is(buildingType))
            subCategories[UniqueId(card->Require<BuildingModule>().GetSubCategory())].push_back(card);
    }
    // The callbacks capture this view, so the tabs must not go on using them once it is gone.
    const CardSlotContext slots{
        .playerProxy = player,
        .buffController = buffController,
        .buildMenuDragController = Object().Get<BuildMenuDragController>(),
        .onClickEvent = [this](const GameEntityPtr& card) { TrySendCardEntityToBigCard(card); },
        .onUpgradeEvent = [this](const GameEntityPtr& card) { QueueCardUpgradeCeremony(card); },
        .lotFor = [this](const GameEntity& card) { return LotInNeedOf(card); }};
    SubCategoryTabContentContainer::Tabs tabs;
    for (auto& [id, cards] : subCategories) {
        const auto tab = BuildMenuScrollableMenuTabPool::Acquire();
        // The pool may have none to give; that subcategory is then left out.
        if (!tab) continue;
        tab->Object().SetParent(&*viewportSocket, false);
        tab->Object().SetName(Format("{0}.{1}", TypeNameOf(*tab), id.RawValue()));
        tab->Initialize({.cardEntities = std::move(cards),
                         .cardSize = buildCardTemplate->Root().GetRect()->SizeDelta(),
                         .inventory = inventory,
                         .slots = slots});
        // Initialize switches the strip on. It is hidden again until its subcategory is chosen, so
        // no slots are made for it yet.
        tab->Hide();
        tabs[id] = tab;
    }
    return {std::move(tabs), Choices().subCategory};
}

// Empty as long as the lists haven't been built, which callers use as a sign that the menu isn't
// ready.
Ref<BuildMenuScrollableMenuTab> BuildMenuView::CurrentTab() const {
    const UniqueId& type = Choices().buildingType;
    return buildingTypeTabs.contains(type) ? buildingTypeTabs.at(type).CurrentMenuTab() : nullptr;
}

void BuildMenuView::ShowBuildingTypeTab(const UniqueId& buildingType) {
    if (!buildingTypeTabs.contains(buildingType)) return;
    // Needs the old type, so it has to run before the next line overwrites it.
    buildingTypeTabs.at(Choices().buildingType).HideCurrentSubCategory();
    Choices().buildingType = buildingType;
    // Opening the tab is enough for its new cards to count as seen, whether or not the player
    // scrolls to them. ChooseTab relies on this to avoid dragging him back to the same tab.
    for (const UniqueId& card : NewCardsIn(*inventory))
        if (card.Is(buildingType)) Choices().seenCards.insert(card);
    const SubCategoryTabContentContainer& tabs = buildingTypeTabs.at(buildingType);
    buildingTypeFilter->SelectFilter(buildingType);
    // The filter has to know these tabs before ShowSubCategory, which refreshes its badges.
    subCategoryFilter->Init(tabs, [this](const UniqueId& id) { ShowSubCategory(id); });
    emptyNotice->SetActive(tabs.SubCategories().empty());
    ShowSubCategory(tabs.ActiveSubCategory());
}

// A mission may ask for any building: for a new one, or else for an upgrade. The open tab comes first.
UniqueId BuildMenuView::TypeToShow(const UniqueId& card) const {
    for (const UniqueId& type : BuildingTypes())
        if (card.Is(type)) return type;
    using Tabs = SubCategoryTabContentContainer;
    // The first pass looks for new cards in all types, the second for upgrades. If the open tab
    // has only upgrades and another has a new card, the other is shown; if none has a new card,
    // the second pass stops at the open tab.
    for (const auto count : {&Tabs::GetAllNewCardsCount, &Tabs::GetAllNewUpgradesCount}) {
        const auto hasAny = [&](const UniqueId& type) {
            return buildingTypeTabs.contains(type) && (buildingTypeTabs.at(type).*count)() > 0;
        };
        if (hasAny(Choices().buildingType)) break;
        const auto found = std::ranges::find_if(BuildingTypes(), hasAny);
        if (found != BuildingTypes().end()) return *found;
    }
    return Choices().buildingType;
}

// Lessons and missions name a card of their own, whatever tab the player has left open.
void BuildMenuView::ShowCardFirst(const RepositionCardAsFirst& request) {
    // This id may stand for a whole kind of building; further down it is narrowed to one card if
    // one fits.
    cardToShow = request.cardId;
    // Lots and needs change together, and a request without lots leaves both as an earlier one set
    // them.
    if (!request.lots.empty()) {
        lotsInNeed = request.lots;
        needsToSupply = request.needs;
    }
    if (request.showsRent) {
        Choices().displayState = ResidentialDisplayState::RentPerHour;
        PlaceKnob();
        RefreshResidentialRentNeedButton();
    }
    if (const UniqueId type = TypeToShow(cardToShow); type != Choices().buildingType) {
        Choices().subCategory = UniqueId::Empty;
        ShowBuildingTypeTab(type);
    }
    if (const auto tab = CurrentTab()) {
        const auto fitting = std::ranges::find_if(tab->Cards(), [&](const GameEntityPtr& choice) {
            // Among the cards of the kind asked for, the first that supplies a wanted need is
            // preferred. Without one the id stays as requested, and the tab takes its first match.
            return choice->ContentId().Is(request.cardId) && HasAnyNeed(*choice, request.needs);
        });
        if (fitting != tab->Cards().end()) cardToShow = (*fitting)->ContentId();
        tab->SetCardAsFirstInTab(cardToShow);
    }
    // Sent last, because ShowBuildingLand reads the card, the lots and the open tab that were
    // settled above.
    Send(MainWorldCityRequest{});
}

void BuildMenuView::ShowSubCategory(const UniqueId& subCategory) {
    if (buildingTypeTabs.empty()) return;
    Choices().subCategory = subCategory;
    buildingTypeTabs.at(Choices().buildingType).ChangeCurrentSubCategory(subCategory);
    RefreshResidentialRentNeedButton();
    RefreshNotifications();
}

void BuildMenuView::RefreshNotifications() {
    bool isAnyNew = false;
    for (const auto& [type, tabs] : buildingTypeTabs) {
        // Two new cards and three upgrades make a badge of 5, but only new cards count towards
        // isAnyNew below.
        const int count = tabs.GetAllNewCardsCount() + tabs.GetAllNewUpgradesCount();
        buildingTypeFilter->SetNotificationStatus(type, count > 0, count);
        if (type == Choices().buildingType) subCategoryFilter->Refresh(tabs);
        isAnyNew |= tabs.GetAllNewCardsCount() > 0;
    }
    if (!isAnyNew) Send(AllNewBuildingCardSeenPopupEventMessage{});
}

// --- wealth, rent or needs, on the cards of houses and hotels ---

float BuildMenuView::KnobPosition() const {
    // Rent and rent per hour share one side of the knob, so it shows two positions for three
    // states.
    return Choices().displayState == ResidentialDisplayState::Needs ? -rentModePositionX : rentModePositionX;
}

void BuildMenuView::PlaceKnob() {
    // A slide that is still running would go on moving the knob away from the place set here.
    knobTween.Kill();
    residentialRentNeedButtonVisualTransform->GetTransform().SetLocalPosition({KnobPosition(), 0, 0});
}

void BuildMenuView::OnClickResidentialRentNeedButton() {
    ResidentialDisplayState& state = Choices().displayState;
    // From rent per hour the first tap leads to needs and the next to plain rent, so this button
    // never returns to the mission's mode.
    state = state == ResidentialDisplayState::Needs ? ResidentialDisplayState::Rent
                                                    : ResidentialDisplayState::Needs;
    AudioService::Post(needToggle);
    knobTween.Kill();
    // KnobPosition reads the state, which has to be changed before this call to give the new
    // target.
    knobTween = MoveLocallyTo(residentialRentNeedButtonVisualTransform->Object(), Axis::X, KnobPosition(),
                              tweenDuration)
                    .SetEase(tweenEasingType);
    RefreshResidentialRentNeedButton();
}

void BuildMenuView::RefreshResidentialRentNeedButton() {
    const bool isResidential = Choices().buildingType.Is(Tags::Residential);
    residentialRentNeedButton->Object().SetActive(isResidential);
    wealthText->LocalizeKey(CardFigure::TitleOf(Choices().displayState == ResidentialDisplayState::RentPerHour
                                                    ? CardFigure::Kind::Rent
                                                    : CardFigure::Kind::Wealth));
    // Other types keep the state they have, since the choice between wealth and needs is offered
    // on residential tabs only.
    if (const auto tab = CurrentTab(); tab && isResidential) tab->SetDisplayState(Choices().displayState);
}

// --- what is done with a card ---

void BuildMenuView::TrySendCardEntityToBigCard(const GameEntityPtr& card) {
    // A locked card explains itself and goes no further, so no scroll position is stored for it.
    if (Object().Get<CardLockedDirectNotificationHelper>()->TryShowCardLockedReasonDirectNotification(*card))
        return;
    AudioService::Post(cardSelected);
    // Also tells ChooseTab that the player is coming back, which keeps this tab open.
    if (const auto tab = CurrentTab()) Choices().placeInList = tab->Content().AnchoredPosition();
    Send(BigCardViewEnter{.gameEntity = card,
                          .bigCardEnterSource = BigCardEnterSource::FromBuildMenu,
                          .lot = LotInNeedOf(*card)});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BuildingCardTapped);
}

void BuildMenuView::PlaceThroughDrag(const GameEntityPtr& card) {
    // Checked before anything is sent, so a card that may not leave the strip starts no placement.
    if (!Object().Get<BuildMenuDragController>()->CanCardBeDraggedOut(*card, *player, "BuildMenu")) return;
    Broadcast(BuildingPlacementEnter{.buildingEntity = card,
                                     .placeThroughDrag = true,
                                     .enterBuildingPlacementSource = BuildUxViewSource::BuildMenu});
}

Ref<BuildMenuCard> BuildMenuView::FindShownCard(const UniqueId& id) const {
    const auto tab = CurrentTab();
    // Works only for cards in view; a slot scrolled out holds no card, and callers have to expect
    // an empty result.
    const auto slot = tab ? tab->FindShownSlot(id) : nullptr;
    return slot ? slot->GetBuildMenuCard() : nullptr;
}

void BuildMenuView::QueueCardUpgradeCeremony(const GameEntityPtr& card) {
    ScheduleUiInputPause::Schedule(UPGRADE_CLICKED_DELAY);
    cardBeingUpgraded = card->ContentId();
    coveredTap.BeginCelebration();
    const auto shown = FindShownCard(cardBeingUpgraded);
    const auto manager = shown ? shown->UpgradeManager() : nullptr;
    // Without a card in view, or if the ceremony doesn't start, the view isn't busy and no skip
    // button covers the menu.
    SetBusy(manager && manager->StartCeremony(CardUpgradeCeremonyData(card)));
    // The skip button covers the menu from here on, and couldn't be reached below the blocker.
    CeremonyInputBlockerProxy::DeactivateBlockerIfNoActiveCeremony();
    // Sent synchronously, so that the buttons refreshed below show the state after the upgrade.
    // The ceremony has been given its data before this, from the card as it was.
    Broadcast(Synchronous(UpgradeRequest{.cardEntity = card}));
    const auto tab = CurrentTab();
    if (!tab) return;
    tab->SetAsDirty();  // for now the cards stay where the player sees them
    if (const auto slot = tab->FindShownSlot(cardBeingUpgraded)) slot->RefreshButtonsVisibility();
}

// Also heard while the menu is hidden, and for upgrades that were bought elsewhere.
void BuildMenuView::OnUpgradeCeremonyStarted(const UpgradeCardCeremonyStarted& started) {
    const auto card = FindShownCard(started.cardId);
    // With no such card on show there is nothing to celebrate here, and a busy view would cover
    // the menu for nothing.
    if (!isVisible || !card || !card->UpgradeManager()) return;
    cardBeingUpgraded = started.cardId;
    card->UpgradeCardInitializeComponent();
    SetBusy(true);
}

// The cover stays until the finger on it is lifted, or that tap would be lost.
void BuildMenuView::TryEndCelebration() {
    // Called when the ceremony ends and again in each update, so the end is caught up on as soon
    // as the finger is lifted.
    if (!isCelebrationOver || CoveredTap::IsPressed(*upgradeCeremonyBlockerSkipButton)) return;
    // Also clears isCelebrationOver, so the steps below run once for each celebration.
    SetBusy(false);
    if (const auto tab = CurrentTab()) tab->RefreshCurrentActiveCards();
    // Comes last, when the cover is gone and the buttons have been refreshed, so the remembered
    // tap meets the button in its present state.
    coveredTap.Click();
}

void BuildMenuView::SkipUpgradeCeremony() {
    const auto tab = CurrentTab();
    const auto slot = tab ? tab->FindShownSlot(cardBeingUpgraded) : nullptr;
    if (!slot || !slot->GetBuildMenuCard()) return;
    // Notes the tap against the upgrade button beneath the cover before skipping, since the skip
    // may bring the celebration to its end.
    coveredTap.Remember(*upgradeCeremonyBlockerSkipButton, slot->UpgradeButton());
    slot->GetBuildMenuCard()->SkipUpgradeCeremony();
}

void BuildMenuView::SetBusy(bool value) {
    // Cleared both ways: a new celebration must not be ended by the mark of the one before.
    isCelebrationOver = false;
    isBusy = value;
    upgradeCeremonyBlockerSkipButton->Object().SetActive(value);
}

void BuildMenuView::Describe(Description& view) {
    using Self = BuildMenuView;
    view.Add<&Self::viewportSocket, &Self::emptyNotice, &Self::buildMenuButton,
             &Self::residentialRentNeedButton, &Self::residentialRentNeedButtonVisualTransform,
             &Self::wealthText, &Self::upgradeCeremonyBlockerSkipButton, &Self::buildingTypeFilter,
             &Self::subCategoryFilter, &Self::buildCardTemplate, &Self::tweenDuration, &Self::tweenEasingType,
             &Self::cardSelected, &Self::needToggle>();
}

}  // namespace Velmora
