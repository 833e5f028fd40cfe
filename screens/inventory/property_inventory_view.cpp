/*
 * Runs the screen for the city's levels and properties. An opening gathers its data through
 * answers, and only once everything has come in does the view count as visible, hand the track to
 * the city level tab and pick a tab. Choosing a tab, an inventory update and the end of an upgrade
 * lead to RebuildCards, which drops the cards and builds those of the current tab from
 * city.properties. isVisible and cardBeingUpgraded are the shared gates: handlers test them before
 * they touch cards, and TransitionOut resets both. Buying is passed on as a message, after which
 * the screen closes.
 */
#include "screens/inventory/property_inventory_view.h"

#include "core/ids/consts_filter.h"
#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "messages/player_action.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "screens/build_menu/type_filter.h"
#include "screens/cards/card_pools.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "screens/inventory/property_tab.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "world/city/world_city.h"
#include "world/properties/properties_comparer.h"

namespace Velmora {

void PropertyInventoryView::Describe(Description& view) {
    using Self = PropertyInventoryView;
    view.Add<&Self::cityLevelTab, &Self::cardTabs, &Self::categoryButtonItems, &Self::closeMenuButton,
             &Self::upgradeCeremonyBlockerSkipButton, &Self::propertyConditionLockedKey,
             &Self::propertyInsufficientFundsKey, &Self::propertyUnownedKey>();
}

// Whatever is neither utility nor railroad counts as a coloured lot, so an id with neither tag
// lands there too. CityLevel is never the result.
PropertyInventoryView::Tab PropertyInventoryView::TabOf(const UniqueId& property) {
    if (property.Is(Tags::Utility)) return Tab::Utility;
    return property.Is(Tags::Railroad) ? Tab::Railroad : Tab::PropertyColor;
}

void PropertyInventoryView::SetupCommunicatorCallback() {
    On<ActiveInventoryUpdated>([this] {
        // A rebuild during a ceremony would recycle the very card that is playing it;
        // OnUpgradeEnded makes up for the update held back here.
        if (isVisible && !cardBeingUpgraded) RebuildCards();
    });
    On(&PropertyInventoryView::OnUpgradeStarted);
    On<UpgradeCardCeremonyEnd>(&PropertyInventoryView::OnUpgradeEnded);
}

void PropertyInventoryView::OnCreated() {
    closeMenuButton->clicked.Add(this, &PropertyInventoryView::CloseScreen);
    upgradeCeremonyBlockerSkipButton->clicked.Add(this, [this] {
        if (cardBeingUpgraded) cardBeingUpgraded->SkipUpgradeCeremony();
    });
    // Has to stay in the order of Tabs, since one index picks the id, the button and the tab:
    // index 3 gives the railroad id and Tab::Railroad.
    const std::array ids = {UniqueId::Create<Tags::Level>(), ConstsFilter::PropertyColor,
                            ConstsFilter::Utility, ConstsFilter::Railroad};
    for (std::size_t index = 0; index < Tabs.size(); ++index) {
        categoryButtonItems.at(index)->Init(ids[index], [this, index] {
            // Changing tabs recycles the cards, so it has to wait until the ceremony is over.
            if (!isVisible || cardBeingUpgraded) return;
            SelectTab(Tabs[index]);
            AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::CityLevelMenuCategoryChanged);
        });
    }
}

void PropertyInventoryView::TransitionIn() {
    // Nothing may be seen of the last opening while the answers are still on their way.
    for (const Tab tab : Tabs) TabContent(tab).Hide();
    answers.Clear();
    answers.Ask(MainWorldCityRequest{},
                [this](const auto& answer) { AskForCity(answer.worldCity->GetUniqueId()); });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { playerProxy = answer.playerProxy; });
    answers.Ask(BuffControllerRequest{},
                [this](const auto& answer) { buffController = answer.buffController; });
    // The questions that AskForCity puts from within the first answer count as well: Initialize
    // and SelectTab read the properties, objectives, level and levels that these fill in.
    answers.WhenAllAnswered([this] {
        isVisible = true;
        Object().Get<ViewFrame>()->PlayIn();
        // The tab takes the track by value, so later changes to city don't reach it without
        // another Initialize. The entities themselves are shared.
        cityLevelTab->Initialize(city);
        propertyToShow.IsEmpty() ? SelectTab(Tab::CityLevel) : ShowCardOf(propertyToShow);
    });
}

void PropertyInventoryView::AskForCity(const UniqueId& cityId) {
    // Starts from a blank track, so that the level and lists of a city shown earlier can't linger
    // beside the new id.
    city = {.cityId = cityId};
    answers.Ask(EntityInInventoryRequest{.uniqueIds = {ConstsFilter::Property},
                                         .idMatchRequirement = TagMatchResultType::MatchFull},
                [this](const auto& answer) {
                    city.properties = answer.content;
                    PropertiesComparer::Sort(city.properties);
                    if (city.properties.empty())
                        DebugTools::LogError("No properties received, property inventory will be left empty");
                });
    answers.Ask(GetMissionsRequest{.contentId = ConstsFilter::CityObjective},
                [this](const auto& answer) { city.cityObjectives = answer.missions; });
    answers.Ask(CityLevelAndWealthRequest{.cityId = cityId},
                [this](const auto& answer) { city.level = answer.level; });
    answers.Ask(GetAllCityLevelsRequest{},
                [this](const auto& answer) { city.cityLevels = answer.cityLevels; });
}

void PropertyInventoryView::TransitionOut(ViewActionComplete onOutComplete) {
    answers.Clear();
    // Cleared before the animation starts, so that updates, taps on tabs and purchases are ignored
    // while the view goes out. The cards stay until the animation is over, as they are still in
    // sight.
    isVisible = false;
    // With this empty, an UpgradeCardCeremonyEnd that comes after closing does nothing in
    // OnUpgradeEnded.
    cardBeingUpgraded = nullptr;
    upgradeCeremonyBlockerSkipButton->Object().SetActive(false);
    BaseView::TransitionOut([this, onOutComplete] {
        RecycleCards();
        cityLevelTab->Hide();
        onOutComplete();
    });
}

void PropertyInventoryView::CloseScreen() {
    if (!IsOpen()) return;
    Close();
    Send(MainHudViewEnter{});
}

// During an upgrade, back skips the ceremony instead of closing the screen. Both cases go through
// the button's own click handler.
void PropertyInventoryView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    (cardBeingUpgraded ? upgradeCeremonyBlockerSkipButton : closeMenuButton)->Click();
}

// --- tabs ---

ScrollableMenuTab& PropertyInventoryView::TabContent(Tab tab) const {
    if (tab == Tab::CityLevel) return *cityLevelTab;
    // cardTabs leaves out the city level, so its index is one below the enum value: Railroad is 3
    // and sits at index 2. Adding a tab means keeping both in step.
    return *cardTabs.at(static_cast<std::size_t>(tab) - 1);
}

void PropertyInventoryView::SelectTab(Tab tab) {
    TabContent(currentActiveTab).Hide();
    // Must be set before RebuildCards, which reads it to choose the lots and the tab to fill. The
    // old tab is hidden first, while its value is still known.
    currentActiveTab = tab;
    for (std::size_t index = 0; index < Tabs.size(); ++index)
        categoryButtonItems[index]->SetSelected(Tabs[index] == tab);
    RebuildCards();
    TabContent(tab).Show();
}

void PropertyInventoryView::ShowCardOf(const UniqueId& property) {
    // The second half of a double tap mustn't buy an upgrade that comes to lie under the finger.
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
    const Tab tab = TabOf(property);
    SelectTab(tab);
    // cards holds only the tab just selected, hence SelectTab first. If the property isn't in the
    // list, the tab opens without scrolling.
    for (const auto& card : cards) {
        if (card->Entity()->ContentId() == property)
            TabContent(tab).ScrollRect().Show(*card->Object().GetRect());
    }
}

// The cards lie beneath the slots, and Clear destroys the slots with what is under them. So the
// cards have to go back to their pool first, or the pool would lose them. Clearing covers the
// three card tabs, not just the current one.
void PropertyInventoryView::RecycleCards() {
    for (const auto& card : std::exchange(cards, {})) {
        if (card) card->Recycle();
    }
    for (const auto& tab : cardTabs) tab->Clear();
}

void PropertyInventoryView::RebuildCards() {
    RecycleCards();
    if (currentActiveTab != Tab::CityLevel) {
        // A copy, because RefreshNotifications and the other tabs still need the full list.
        std::vector<GameEntityPtr> listed = city.properties;
        std::erase_if(listed, [this](const auto& property) {
            return TabOf(property->ContentId()) != currentActiveTab;
        });
        // The cast holds because the city level tab, the only one of another type, is excluded
        // above.
        auto& tab = static_cast<PropertyInventoryScrollableMenuTab&>(TabContent(currentActiveTab));
        // The colour groups must exist before the slots, as CreateCardSlot looks up its group to
        // move into.
        tab.CreateColorGroupBonusSlots(listed);
        for (const GameEntityPtr& property : listed) {
            PropertyInventoryCardSlot& slot = tab.CreateCardSlot(property, playerProxy, buffController);
            slot.onPurchaseButtonTriggered = [this](const GameEntityPtr& bought) { Purchase(bought); };
            // Being built into the current tab counts as seen. It comes before
            // RefreshNotifications, so the mark on this tab's button goes out in the same pass.
            property->Require<CardModule>().SetNotNew();

            const Ref<PropertyCard> card = cards.emplace_back(PropertyCardPool::Acquire());
            card->Object().SetParent(&slot.CardParent().Object(), false);
            card->ResetAnchor();
            card->Activate();
            card->Initialize(property, CardContext::Inventory);
        }
        tab.Refresh();
    }
    RefreshNotifications();
}

// The city level button gets no mark, since TabOf never returns that tab. The closing message goes
// out on every rebuild that finds nothing new, also with no properties, so receivers must cope
// with repeats.
void PropertyInventoryView::RefreshNotifications() {
    bool isAnyNew = false;
    for (std::size_t index = 0; index < Tabs.size(); ++index) {
        const bool hasNew = std::ranges::any_of(city.properties, [&](const GameEntityPtr& property) {
            return TabOf(property->ContentId()) == Tabs[index] && property->Require<CardModule>().IsNew();
        });
        categoryButtonItems[index]->SetNotificationStatus(hasNew, 0);
        isAnyNew |= hasNew;
    }
    if (!isAnyNew) Send(AllNewPropertyCardSeenPopupEventMessage{});
}

// --- buying and upgrading ---

void PropertyInventoryView::Purchase(const GameEntityPtr& property) {
    if (!isVisible) return;
    const CardModule& card = property->Require<CardModule>();
    if (!card.MeetsResourceRequirement(playerProxy->WalletLocked()))
        return DirectNotification::SendDefault(propertyInsufficientFundsKey);
    // Switched off before the send, so that an inventory update arriving meanwhile can't rebuild
    // the cards and clear away the slot whose callback is still running. It also stops a second
    // purchase. CloseScreen tests IsOpen instead, so it still works.
    isVisible = false;
    Send(TryToUnlockPropertyFromWorld{
        .cardEntity = property,
        .cardAmountPrice = static_cast<std::uint64_t>(card.CardPurchaseRequirement())});
    CloseScreen();
}

// Synchronous, so it also comes while the view is hidden, for upgrades that were bought elsewhere.
void PropertyInventoryView::OnUpgradeStarted(const UpgradeCardCeremonyStarted& started) {
    if (!isVisible) return;
    const auto card = std::ranges::find_if(cards, [&](const auto& shown) {
        return started.cardId.Match(shown->Entity()->ContentId()).MatchExactly();
    });
    // The upgraded card may belong to another tab. Then cardBeingUpgraded stays empty and the
    // matching end is ignored.
    if (card == cards.end()) return;
    cardBeingUpgraded = *card;
    cardBeingUpgraded->UpgradeCardInitializeComponent();
    PropertyUnlockCeremony::SendPropertyUnlock(cardBeingUpgraded->Entity(), true);
    upgradeCeremonyBlockerSkipButton->Object().SetActive(true);
}

void PropertyInventoryView::OnUpgradeEnded() {
    // Reads and clears in one step: an end without a ceremony on this screen leaves the cards
    // alone. The rebuild afterwards brings fresh slots, whose upgrade buttons can be used again.
    if (!std::exchange(cardBeingUpgraded, nullptr)) return;
    upgradeCeremonyBlockerSkipButton->Object().SetActive(false);
    RebuildCards();
}

void PropertyInventoryView::SendCardLockedByConditionError(const std::string& descriptionKey) {
    Send(
        DirectNotification{.requestMessage = LocalizationService::GetDynamicValue(propertyConditionLockedKey),
                           .requestSubtext = LocalizationService::GetDynamicValue(descriptionKey)});
}

void PropertyInventoryView::SendCardNotOwnedErrorMessage() {
    DirectNotification::SendDefault(propertyUnownedKey);
}

}  // namespace Velmora
