/*
 * Runs the achievement panel: its tabs, the rows of the selected one, and the claims made from
 * them. OnEnabled asks for the entries and the city locks, and rows are built once all have
 * answered; a tab chosen before that waits in tabToSelect. The stored entries of the selected tab
 * and achievementRows share their indices: ShowRows sets that order and UpdateRows keeps it when
 * entries change. OnClaim plays the effects of a claim, while an UpdateAchievementDisplay message
 * refreshes the row, the counts and, where needed, the scroll position.
 */
#include "screens/achievements/achievement_view.h"

#include "core/ids/field_kinds.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/scroll_view.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "screens/achievements/achievement_row.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/rewards/reward_component.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/flights/flying_prop_animation.h"

namespace Velmora {

namespace {

// Kept by the application instead of the view, so the static setters work without a view and the
// selected tab survives closing the panel.
struct Remembered {
    int selectedTab = AchievementView::GLOBAL_CONTENT_INDEX;
    OrderedSet<UniqueId> visitedCities;

    static Remembered& Current() { return Application::Current().Get<Remembered>(); }
};

bool IsClaimable(const TaskEntry& entry) {
    return entry.taskState == TaskState::Claimable;
}

}  // namespace

void AchievementView::Tab::Describe(Description& tab) {
    using Self = Tab;
    tab.Add<&Self::category, &Self::button, &Self::selectedMark, &Self::notification>();
    // Optional because a tab may have no lock at all; IsLocked and AskForLocks both test for that.
    tab.AddOptional<&Self::lock>();
    tab.Add<&Self::notificationNumber, &Self::logo>();
}

// The lock object's active state is the only record of being locked, so the result is current only
// after the answers to AskForLocks have set it.
bool AchievementView::Tab::IsLocked() const {
    return lock && lock->IsActiveSelf();
}

void AchievementView::Describe(Description& view) {
    using Self = AchievementView;
    view.Add<&Self::tabs, &Self::backButton, &Self::popupButton, &Self::achievementRowTemplate,
             &Self::scrollView, &Self::achievementTotalNumber, &Self::currencyHudWidget,
             &Self::flyingPropController, &Self::cityNotVisitedPopup, &Self::cityImage>();
}

// Only stores the index; its rows appear when ShowRows next runs. It has to be a valid position in
// tabs, since EntriesOf looks it up with at(), which throws otherwise.
void AchievementView::SetInitialTab(int index) {
    Remembered::Current().selectedTab = index;
}

void AchievementView::TryAddCityToVisitedList(const UniqueId& cityId) {
    Remembered::Current().visitedCities.insert(cityId);
}

void AchievementView::SetupCommunicatorCallback() {
    On<UpdateAchievementDisplay>(
        [this](const UpdateAchievementDisplay& update) { UpdateRows({update.achievementEntry}); });
    On<CardPackOpeningFadesOut>(&AchievementView::OnPackOpened);
}

// The way back works from the start: the achievements may never answer.
void AchievementView::OnCreated() {
    backButton->clicked.Add(this, [this] {
        if (onBackButtonClicked) onBackButtonClicked();
    });
    popupButton->clicked.Add(this, &AchievementView::ClosePopup);
    // The index is captured by value because each handler needs its own tab, long after the loop
    // has ended.
    for (int index = 0; index < std::ssize(tabs); ++index)
        tabs[index].button->clicked.Add(this, [this, index] { SelectTab(index); });
    currencyHudWidget->HideGetMoreAndShopButtons();
}

void AchievementView::OnEnabled() {
    answers.Ask(AchievementsDataRequest{}, [this](const auto& answer) {
        achievementEntriesByCategory = answer.achievementEntriesByCategory;
    });
    AskForLocks();
    // Waits for entries and locks together: ShowRows needs the entries, and a postponed SelectTab
    // needs the locks to judge the tab.
    answers.WhenAllAnswered([this] {
        for (const RewardKind& kind : RewardKinds) {
            // Only currencies that the widget shows get a destination; OnClaim makes the same test
            // before it starts a flight.
            if (currencyHudWidget->Shows(kind.currency))
                flyingPropController->RegisterDestination(
                    {.uniqueId = UniqueId(kind.id),
                     .rectTransform = currencyHudWidget->AnchorOf(kind.currency)});
        }
        ShowRows();
        // Emptied as it is read, so that the postponed choice is carried out once.
        if (tabToSelect) SelectTab(*std::exchange(tabToSelect, std::nullopt));
    });
    // Runs before the answers are in, so the remembered tab is marked at once; ShowRows repeats it
    // when the locks are known.
    ShowTabLooks();
}

void AchievementView::OnDisabled() {
    answers.Clear();
    tabToSelect.reset();
    achievementEntriesByCategory.clear();
    ClearRows();
}

void AchievementView::AskForLocks() {
    for (const Tab& tab : tabs) {
        if (!tab.lock) continue;
        // The handle to the lock is copied into the handler, which therefore does not depend on
        // the loop's tab when the answer comes.
        answers.Ask(RequestEntities({UniqueId(tab.category).AddTag(Tags::TravelAvailable)},
                                    TagMatchResultType::MatchFull),
                    [lock = tab.lock](const auto& answer) {
                        for (const GameEntityPtr& travel : answer.content) {
                            if (travel->Type() == GameEntityTypes::Cities)
                                lock->SetActive(!travel->Require<UnlockabilityModule>().Satisfied());
                        }
                    });
    }
}

// An open popup takes the key first. Otherwise it clicks the visible button, so both ways back run
// the same handler, and a disabled button blocks both.
void AchievementView::OnAndroidBackButtonPressed() {
    if (cityNotVisitedPopup->IsActiveSelf())
        ClosePopup();
    else if (backButton->IsActiveAndEnabled() && backButton->IsInteractable())
        backButton->Click();
}

void AchievementView::ClosePopup() {
    AudioService::Post("Evt_Close");
    cityNotVisitedPopup->SetActive(false);
}

void AchievementView::SelectTab(int index) {
    if (answers.IsWaiting()) return void(tabToSelect = index);
    Remembered& remembered = Remembered::Current();
    if (index == remembered.selectedTab) return;
    const Tab& tab = tabs[index];
    // The lock is tested before the visit, so a city that is both locked and unvisited gives the
    // notification and not the popup. In both refusals selectedTab stays as it was.
    if (tab.IsLocked()) {
        AudioService::Post("Evt_Refuse");
        DirectNotification::SendDefault(LOCKED_CITY_KEY);
    } else if (index != GLOBAL_CONTENT_INDEX && !remembered.visitedCities.contains(tab.category)) {
        AudioService::Post("Evt_Refuse");
        cityImage->SetSprite(tab.logo->GetSprite());
        cityNotVisitedPopup->SetActive(true);
    } else {
        AudioService::Post("Evt_Tab");
        remembered.selectedTab = index;
        ShowRows();
    }
}

void AchievementView::ClearRows() {
    for (const auto& row : std::exchange(achievementRows, {})) {
        if (row) row->Object().Destroy();
    }
}

void AchievementView::ShowRows() {
    ClearRows();
    // They come in this order, but some may have been claimed since.
    std::vector<TaskEntry>& entries = EntriesOf(Remembered::Current().selectedTab);
    // Sorts the stored entries themselves, not a copy, so that row i and entry i belong together,
    // as UpdateRows requires. If only entries 1 and 3 of four are claimable, the order becomes 1,
    // 3, 0, 2.
    std::ranges::stable_partition(entries, IsClaimable);
    for (const TaskEntry& entry : entries) {
        const auto row =
            achievementRowTemplate->Instantiate(&scrollView->content->Object()).Get<AchievementRow>();
        row->Init(entry, [this](AchievementRow& claimed) { OnClaim(claimed); });
        achievementRows.push_back(row);
    }
    // Stopped before the position is reset, so that movement left from the former list does not
    // carry the new one away from its top.
    scrollView->StopMovement();
    scrollView->content->SetAnchoredPosition({0, 0});
    ShowCounts();
    ShowTabLooks();
}

void AchievementView::ShowCounts() {
    for (int index = 0; index < std::ssize(tabs); ++index) {
        const auto claimable = std::ranges::count_if(EntriesOf(index), IsClaimable);
        tabs[index].notification->SetActive(claimable > 0);
        tabs[index].notificationNumber->SetNumber(claimable);
    }
    int achieved = 0, total = 0;
    for (const TaskEntry& entry : EntriesOf(Remembered::Current().selectedTab)) {
        // The current tier counts only once the whole task is completed: tier 3 of 5 adds 2 to
        // achieved and 5 to total, a completed task of 5 tiers adds 5 to both.
        achieved += entry.taskState == TaskState::Completed ? entry.maxTaskTier : entry.currentTaskTier - 1;
        total += entry.maxTaskTier;
    }
    achievementTotalNumber->LocalizeWithNoNumberFormatting(
        {LocalizedText::CompactNumber(achieved, false), LocalizedText::CompactNumber(total, false)});
}

void AchievementView::ShowTabLooks() {
    for (int index = 0; const Tab& tab : tabs) {
        const bool isSelected = index++ == Remembered::Current().selectedTab;
        tab.selectedMark->SetActive(isSelected);
        // Selection goes before the lock, so a selected tab has full opacity even while its lock
        // is active.
        tab.logo->SetOpacity(isSelected       ? SELECTED_COLOR_VALUE
                             : tab.IsLocked() ? LOCKED_COLOR_VALUE
                                              : UNSELECTED_COLOR_VALUE);
    }
}

// Remembers the row as the place to which GoOnToNextClaim may roll the next one. Only the first
// reward can fly, and only if its currency is on display; the shown amounts are raised by the
// callback given to the animation.
void AchievementView::OnClaim(AchievementRow& row) {
    lastClaimed = &row;
    const std::vector<Reward>& rewards = row.Entry().rewards;
    const bool flies = !rewards.empty() && currencyHudWidget->Shows(RewardKindOf(rewards[0].id).currency);
    AudioService::Post(flies ? "Evt_Coin" : "Evt_Reveal");
    if (!flies) return;
    flyingPropController->ExecuteAnimation(*row.GetRewardComponent().RewardImageTransform(), rewards[0].id,
                                           rewards[0].value,
                                           [this] { currencyHudWidget->IncrementDisplayedCurrencies(); });
}

// An achievement may give a pack, and opening that counts for others.
void AchievementView::OnPackOpened() {
    // An inactive view can skip this, because OnEnabled asks for all entries again.
    if (!IsActiveAndEnabled() || answers.IsWaiting()) return;
    answers.Ask(AchievementsDataRequest{}, [this](const auto& answer) {
        achievementEntriesByCategory = answer.achievementEntriesByCategory;
        // The copy is needed because UpdateRows writes into the same stored list while it reads.
        // With an answer of A, B and rows B, A, writing A to index 1 would overwrite B before it
        // was read.
        UpdateRows(std::vector(EntriesOf(Remembered::Current().selectedTab)));
    });
}

void AchievementView::UpdateRows(const std::vector<TaskEntry>& entries) {
    for (const TaskEntry& entry : entries) {
        for (std::size_t index = 0; index < achievementRows.size(); ++index) {
            if (achievementRows[index]->Entry().taskId != entry.taskId) continue;
            achievementRows[index]->UpdateInfo(entry);
            // Writes to the row's index, not the entry's place in the answer, which keeps rows and
            // stored entries in step.
            EntriesOf(Remembered::Current().selectedTab).at(index) = entry;
        }
    }
    ShowCounts();
    GoOnToNextClaim();
}

// Rows stay where they are while the player claims one after the other. Only when none is left in view, the next one
// comes to the place of the last, where the pointer still is.
void AchievementView::GoOnToNextClaim() {
    const UiRect* next = nullptr;
    for (const auto& row : achievementRows) {
        if (!IsClaimable(row->Entry())) continue;
        const UiRect* rect = row->Object().GetRect();
        if (scrollView->Shows(*rect)) return;
        if (!next) next = rect;
    }
    // Nothing rolls before a first claim, nor during a drag, where it would pull the list away
    // from the player.
    if (next && lastClaimed && !scrollView->IsDragged())
        scrollView->RollTo(*next, *lastClaimed->Object().GetRect());
}

}  // namespace Velmora
