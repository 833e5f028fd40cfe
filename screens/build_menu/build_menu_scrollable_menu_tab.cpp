/*
 * Lays out a horizontal strip of cards and keeps only the slots near the viewport filled.
 * cardEntities and cardSlots run in parallel: the same index means the same building, so whatever
 * reorders one has to reorder the other or clear it. activeCardSlots lists the indices that hold a
 * card now. Show starts a routine that makes the slots, and each scroll movement and each new slot
 * leads to RefreshCardboundStatus, which decides what appears and what goes. ClearContent undoes
 * all of it and comes before any new set of cards.
 */
#include "screens/build_menu/build_menu_scrollable_menu_tab.h"

#include "engine/ui/field_kinds.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"

namespace Velmora {

void BuildMenuScrollableMenuTab::OnCreated() {
    scrollRect->moved.Add(this, &BuildMenuScrollableMenuTab::RefreshCardboundStatus);
}

void BuildMenuScrollableMenuTab::Init(AbstractPool& pool) {
    owner = &pool;
    if (pool.InitInstanceDisabled()) Object().SetActive(false);
}

void BuildMenuScrollableMenuTab::Initialize(InitParameters parameters) {
    // The old slots belong to the old cards by index, so they go before the list is replaced.
    ClearContent();
    initParameters = std::move(parameters);
    displayState = ResidentialDisplayState::None;
    SortCards();
    Object().GetRect()->SetOffsetMin({0, 0});
    Object().GetRect()->SetOffsetMax({0, 0});
    Object().SetActive(true);
}

void BuildMenuScrollableMenuTab::SortCards() {
    isDirty = false;
    buildingCardComparer.SetSortingParameters(cardSortingSettings.sortingParameters,
                                              initParameters.inventory);
    // A stable sort, so cards that compare as equal keep their order and don't swap places from
    // one showing to the next.
    std::ranges::stable_sort(initParameters.cardEntities,
                             [this](const GameEntityPtr& a, const GameEntityPtr& b) {
                                 return buildingCardComparer.Compare(*a, *b) < 0;
                             });
}

void BuildMenuScrollableMenuTab::Show() {
    // Slots are cleared before the sort, which would otherwise leave them paired with the wrong
    // cards.
    ClearContent();
    if (isDirty) SortCards();
    ScrollableMenuTab::Show();
    cardSlots.resize(Cards().size());
    // LeftEdgeOf one past the end includes a gap that isn't needed. With cards 152 wide, padding
    // 22 and spacing 24, three cards give 22 + 3 * 176 = 550, less 24 and plus 22 makes 548: both
    // margins, three cards and two gaps.
    content->SetWidth(LeftEdgeOf(Cards().size()) - spacing + padding);
    content->SetAnchoredPosition({0, 0});
    spawnCardSlotsRoutine = StartRoutine(*this, SpawnCardSlots());
}

void BuildMenuScrollableMenuTab::Hide() {
    ScrollableMenuTab::Hide();
    ClearContent();
    scrollRect->StopMovement();
}

void BuildMenuScrollableMenuTab::ClearContent() {
    // The routine goes first. It checks its index before it waits for a frame, so if it woke after
    // the slots were gone it would reach past the end.
    spawnCardSlotsRoutine.Stop();
    activeCardSlots.clear();
    repositionCardRequests.clear();
    for (const auto& slot : std::exchange(cardSlots, {})) {
        if (slot) slot->Recycle();
    }
}

void BuildMenuScrollableMenuTab::Recycle() {
    Hide();
    Object().SetActive(false);
    if (owner) owner->Recycle(*this);
}

void BuildMenuScrollableMenuTab::OnDeallocate() {
    ClearContent();
    initParameters = {};
}

// Thirty cards take thirty frames to fill. The refresh after each slot gives a card to it at once
// if it lies in view.
Routine BuildMenuScrollableMenuTab::SpawnCardSlots() {
    for (std::size_t index = 0; index < cardSlots.size(); ++index) {
        co_await NextFrame();
        SpawnCardSlot(index);
        RefreshCardboundStatus();
    }
}

void BuildMenuScrollableMenuTab::SpawnCardSlot(std::size_t index) {
    // MoveToFront may already have filled this place ahead of the routine.
    if (cardSlots[index]) return;
    const Ref<BuildMenuCardSlot> slot = cardSlots[index] = AcquireBuildMenuCardSlot();
    // The pool may have none to give. The entry then stays empty, which the loops over cardSlots
    // check for.
    if (!slot) return;
    SetupNewlyAcquiredCardSlot(*slot);
    slot->Initialize(Cards()[index], initParameters.slots, *scrollRect);
    // Each slot starts under the inactive parent; ShowCardSlot moves it into the content when it
    // comes into view.
    slot->Object().SetParent(&*outOfView, false);
    slot->Object().SetActive(true);
    slot->Object().GetRect()->SetSize(initParameters.cardSize);
}

void BuildMenuScrollableMenuTab::RefreshCardboundStatus() {
    // Suppose the content stands at -400, the viewport is 800 wide, and cards of 152 use the
    // default padding and spacing. Then left is 390 and right is 1210. Card 1 ends at 350 and is
    // out, card 2 spans 374 to 526, card 6 begins at 1078 and card 7 at 1254, so cards 2 to 6 are
    // shown.
    const float left = -content->AnchoredPosition().x - VIEWPORT_TOLERANCE;
    const float right = left + viewport->Width() + 2 * VIEWPORT_TOLERANCE;
    const auto isInView = [&](std::size_t index) {
        return LeftEdgeOf(index) <= right && LeftEdgeOf(index) + initParameters.cardSize.x >= left;
    };
    // The card under the finger stays wherever it is taken: the drag goes through it.
    std::erase_if(activeCardSlots, [&](std::size_t index) {
        // The predicate also hides the slot, so an index leaves the list exactly when its card is
        // given back.
        if (isInView(index) || cardSlots[index]->IsDragged()) return false;
        HideCardSlot(index);
        return true;
    });
    // At the start of the strip left is -10, and a negative float must not be cast to an unsigned
    // index, hence the clamp. The card found may already have ended to the left, with only the gap
    // after it in view, so the loop tests it again.
    const auto first =
        static_cast<std::size_t>(std::max(0.0f, (left - padding) / (initParameters.cardSize.x + spacing)));
    for (std::size_t index = first; index < cardSlots.size() && LeftEdgeOf(index) <= right; ++index) {
        if (cardSlots[index] && isInView(index) && std::ranges::count(activeCardSlots, index) == 0)
            ShowCardSlot(index);
    }
}

void BuildMenuScrollableMenuTab::ShowCardSlot(std::size_t index) {
    BuildMenuCardSlot& slot = *cardSlots[index];
    activeCardSlots.push_back(index);
    slot.Object().SetParent(&content->Object(), false);
    slot.Object().GetRect()->SetAnchoredPosition({LeftEdgeOf(index), 0});
    slot.ShowBuildMenuCard();
    // A card fresh from the pool knows nothing of the mode that the strip is in.
    ApplyDisplayState(slot);
}

void BuildMenuScrollableMenuTab::HideCardSlot(std::size_t index) {
    cardSlots[index]->HideBuildMenuCard();
    cardSlots[index]->Object().SetParent(&*outOfView, false);
}

// Only cards on show are changed now; the others get the stored state when they scroll in.
void BuildMenuScrollableMenuTab::SetDisplayState(ResidentialDisplayState state) {
    displayState = state;
    for (const std::size_t index : activeCardSlots) ApplyDisplayState(*cardSlots[index]);
}

void BuildMenuScrollableMenuTab::ApplyDisplayState(BuildMenuCardSlot& slot) const {
    if (displayState == ResidentialDisplayState::Rent) slot.SwapNeedForRent();
    if (displayState == ResidentialDisplayState::Needs) slot.SwapRentForNeed();
    if (displayState == ResidentialDisplayState::RentPerHour) slot.ShowRentPerHour();
}

void BuildMenuScrollableMenuTab::RefreshCurrentActiveCards() {
    for (const std::size_t index : activeCardSlots) {
        cardSlots[index]->Refresh();
        cardSlots[index]->RefreshButtonsVisibility();
        // Comes after Refresh, which configures the card anew.
        ApplyDisplayState(*cardSlots[index]);
    }
}

Ref<BuildMenuCardSlot> BuildMenuScrollableMenuTab::FindShownSlot(const UniqueId& cardId) const {
    for (const std::size_t index : activeCardSlots) {
        if (cardSlots[index]->ContainCard(cardId)) return cardSlots[index];
    }
    return nullptr;
}

int BuildMenuScrollableMenuTab::NewCardCount() const {
    return static_cast<int>(std::ranges::count_if(Cards(), [](const GameEntityPtr& card) {
        const auto& owned = card->Require<CardModule>();
        return owned.Purchased() && owned.CopiesCount() >= 1 &&
               card->Require<BuildingModule>().BuildingInstanceCount() == 0;
    }));
}

// Adds up tokens and not cards: two standing buildings with 2 and 3 tokens count as 5, while
// NewCardCount counts a card once however many copies it has.
int BuildMenuScrollableMenuTab::UpgradeCount() const {
    int count = 0;
    for (const GameEntityPtr& card : Cards()) {
        const auto& owned = card->Require<CardModule>();
        if (owned.Purchased() && card->Require<BuildingModule>().BuildingInstanceCount() > 0)
            count += card->Require<UpgradeModule>().GetUpgradeTokenCount(owned);
    }
    return count;
}

void BuildMenuScrollableMenuTab::SetCardAsFirstInTab(const UniqueId& buildingId) {
    // The delay is shared, so a new request restarts the wait for those already queued.
    repositionFrameDelayed = REPOSITION_DELAY_FRAMES;
    repositionCardRequests.push_back(buildingId);
}

void BuildMenuScrollableMenuTab::OnLateUpdate() {
    // With a delay of 3 the first move happens in the third late update. After that the counter
    // stays below zero and one request is served each frame, so the last one queued ends up in
    // front.
    if (repositionCardRequests.empty() || --repositionFrameDelayed > 0) return;
    MoveToFront(repositionCardRequests.front());
    repositionCardRequests.pop_front();
}

void BuildMenuScrollableMenuTab::MoveToFront(const UniqueId& buildingId) {
    auto& cards = initParameters.cardEntities;
    const auto found = std::ranges::find_if(
        cards, [&](const GameEntityPtr& card) { return card->ContentId().Is(buildingId); });
    const std::size_t moved = found - cards.begin();
    // Covers an unknown card, whose index equals the number of cards, and also a hidden strip,
    // which has no slots.
    if (moved >= cardSlots.size()) return;
    // Moving index 2 turns A, B, C, D into C, A, B, D. The slots get the same rotation, so both
    // lists still agree.
    std::rotate(cards.begin(), found, found + 1);
    std::rotate(cardSlots.begin(), cardSlots.begin() + moved, cardSlots.begin() + moved + 1);
    // Cards in view keep their objects, which a tutorial may already point at.
    for (std::size_t& index : activeCardSlots) {
        // With moved at 2, index 2 becomes 0, 0 becomes 1, 1 becomes 2, and 3 stays.
        index = index == moved ? 0 : index < moved ? index + 1 : index;
        cardSlots[index]->Object().GetRect()->SetAnchoredPosition({LeftEdgeOf(index), 0});
    }
    // The card may have come from a part of the strip that the routine hasn't reached yet.
    SpawnCardSlot(0);
    scrollRect->StopMovement();
    content->SetAnchoredPosition({0, 0});
    RefreshCardboundStatus();
}

void BuildMenuScrollableMenuTab::Describe(Description& tab) {
    using Self = BuildMenuScrollableMenuTab;
    ScrollableMenuTab::Describe(tab);
    tab.Add<&Self::cardSortingSettings, &Self::outOfView, &Self::padding, &Self::spacing>();
}

}  // namespace Velmora
