/*
 * Turns clicks into moves of the sorting rules, and the outcomes of those rules into flights. A
 * click takes or frees a slot at once, and the arrival in a slot starts the check for matches.
 * Matched items fly on to their bin, and landing there disposes of them, so the win waits for the
 * last one. An item has the same index in the rules and in matchItems. InitLevel has to fill both
 * sides before the other methods use them.
 */
#include "features/minigames/waste/waste_board.h"

#include "core/log/debug_tools.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/template.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

using enum WasteManagementAudioEvents;

namespace {

constexpr float DELAY_BEFORE_DISPOSE_ANIMATION = 0.35f;
constexpr float FlightSeconds = 0.25f;
constexpr float ScaleInSlot = 0.68f;
constexpr float MostTilt = 35;
constexpr float HeightOfToss = 120;

Quaternion TurnOf(float degrees) {
    return glm::angleAxis(glm::radians(degrees), Vector3(0, 0, 1));
}

WasteManagementAudioEvents SoundOf(WasteCategory bin) {
    if (bin == WasteCategory::Trash) return Evt_CP_WM_TrashMatch;
    return bin == WasteCategory::Recyclable ? Evt_CP_WM_RecyclingMatch : Evt_CP_WM_CompostMatch;
}

}  // namespace

void WasteBoard::OnCreated() {
    // Each level draws its objects from this one pool, which InitLevel resets.
    matchItemPool = SceneObjectPool(itemTemplate, *items);
}

std::vector<WasteItemId> WasteBoard::OfferedKinds() const {
    std::vector<WasteItemId> kinds;
    for (const WasteManagementItem& item : wasteItems) kinds.push_back(item.wasteItemId);
    return kinds;
}

// The rules are kept by address and not copied, so they must outlive their use here and stay where
// they are.
void WasteBoard::InitLevel(WasteSorting& shown, TimedGameController& owner) {
    sorting = &shown;
    game = &owner;
    // Old flights are stopped before the pool is reset. Otherwise a late arrival could act on an
    // item of the new level that has the same index.
    for (const MatchItem& old : std::exchange(matchItems, {})) old.flight.Kill();
    matchItemPool.Reset();
    for (int item = 0; item < std::ssize(sorting->Items()); ++item) {
        // The search result is read without a test, so each kind in the rules must be in
        // wasteItems. Choosing from OfferedKinds ensures that.
        const WasteManagementItem& kind =
            *std::ranges::find(wasteItems, sorting->Items()[item].kind, &WasteManagementItem::wasteItemId);
        SceneObject& object = matchItemPool.Acquire();
        // The entry must exist before PoseInYard and Fly below, which read it by index.
        matchItems.push_back({&object, kind.wasteCategory, SharedRandom().Range(-MostTilt, MostTilt)});
        object.SetActive(true);
        for (const Ref<Image>& image : object.GetAllBelow<Image>()) image->SetSprite(kind.sprite);
        // A reused object may still carry the handler of an earlier level, which would make one
        // click count twice.
        object.Get<Button>()->clicked.Clear();
        object.Get<Button>()->clicked.Add(this, [this, item] { OnItemClick(item); });
        // Tipped out in a heap, from which it tumbles to its place.
        object.GetTransform().SetLocalPosition(PlaceOf(*gameArea));
        object.GetTransform().SetLocalScale(Vector3(0.4f));
        Fly(item, PoseInYard(item));
    }
}

Vector3 WasteBoard::PlaceOf(const SceneObject& object) const {
    // Goes through the world position, so yard, slots and bins may hang under different parents.
    // The result is in the space of items, where the flights move.
    return items->GetTransform().PointToLocal(object.GetTransform().Position());
}

WasteBoard::Pose WasteBoard::PoseInYard(int item) const {
    // A position of 0.5 is the middle of the yard. In a yard 600 wide, 0.25 becomes -150 from
    // there.
    const Vector2 fromMiddle = (sorting->Items()[item].originalPosition - 0.5f) * gameArea->GetRect()->Size();
    return {PlaceOf(*gameArea) + Vector3(fromMiddle, 0), 1, matchItems[item].tilt};
}

SceneObject& WasteBoard::BinOf(int item) const {
    const WasteCategory category = matchItems[item].category;
    return category == WasteCategory::Trash        ? *trashBin
           : category == WasteCategory::Recyclable ? *recycleBin
                                                   : *compostBin;
}

// In place of the flight that it was on, whose arrival is dropped.
Sequence WasteBoard::Fly(int item, const Pose& pose) {
    // A killed flight must not complete: its arrival would run a check or a disposal for a move
    // that was given up.
    MatchItem& shown = matchItems[item];
    shown.flight.Kill();
    shown.object->SetLastSibling();
    // Move, scale and turn run side by side. The sequence is returned so that callers can append
    // steps or an arrival, as SendToBin does.
    const Sequence flight = GetTweens().NewSequence(this);
    flight.Append(MoveLocallyTo(*shown.object, pose.position, FlightSeconds).SetEase(Ease::OutQuad))
        .Join(ScaleTo(*shown.object, Vector3(pose.scale), FlightSeconds))
        .Join(TurnLocallyTo(*shown.object, TurnOf(pose.tilt), FlightSeconds));
    shown.flight = flight;
    return flight;
}

void WasteBoard::OnItemClick(int item) {
    // Clicks are dropped before the first level and whenever the game isn't running.
    if (!game || !game->IsRunning()) return;
    // Read before Deselect changes it, so one click can't free a slot and then select the same
    // item again. Matched items pass both tests and stay where they are.
    const WasteSorting::Place place = sorting->Items()[item].place;
    if (place == WasteSorting::Place::Slot) {
        sorting->Deselect(item);
        SendBack(item);
    }
    if (place != WasteSorting::Place::Yard) return;
    // The slot is taken now and not on arrival, so quick taps on several items get different
    // slots.
    const std::optional<int> slot = sorting->Select(item);
    if (!slot) return DebugTools::LogRefusal("Attempted to get new Itemslot but none available");
    // An arrival checks all the slots, including items still on their way. If a match includes one
    // of those, SendToBin replaces its flight.
    Fly(item, {PlaceOf(itemSlots->Child(*slot)), ScaleInSlot}).OnComplete([this] { CheckForMatches(); });
    game->PlaySound(Evt_CP_WM_Select);
    if (sorting->IsYardEmpty()) game->Solve();  // the clock doesn't wait for the last flights
}

void WasteBoard::SendBack(int item) {
    Fly(item, PoseInYard(item));
    game->PlaySound(Evt_CP_WM_Deselect);
}

void WasteBoard::CheckForMatches() {
    const WasteSorting::Outcome outcome = sorting->CheckForMatches();
    for (const WasteSorting::Triple& triple : outcome.matches) {
        game->PlaySound(Evt_CP_WM_Match3);
        for (int turn = 0; turn < WasteSorting::ITEMS_PER_PAIRING; ++turn) SendToBin(triple[turn], turn);
    }
    if (outcome.returned.empty()) return;
    for (const int item : outcome.returned) SendBack(item);
    game->PlaySound(Evt_CP_WM_WrongMatch);
    // The stored tween keeps a second shake from being laid over one that still runs.
    if (!refusal) refusal = ShakePosition(*itemSlots, {10, 0, 0}, 0.35f, 14);
}

// The three gather above the slots, and are tossed into the bin one after the other.
void WasteBoard::SendToBin(int item, int turn) {
    SceneObject& object = ItemObject(item);
    // Turns 0, 1 and 2 give offsets of -84, 0 and 84, so the three stand side by side.
    const Vector3 gathering = PlaceOf(*itemSlots) + Vector3(static_cast<float>(turn - 1) * 84, 62, 0);
    const Vector3 bin = PlaceOf(BinOf(item));
    // The interval takes off the flight already made: 0.35 - 0.25 = 0.1 seconds for turn 0, then
    // 0.16 and 0.22. The first item lands after 0.25 + 0.1 + 0.22 + 0.12 = 0.69 seconds, the third
    // 0.12 later.
    Fly(item, {gathering, 1.15f})
        .AppendInterval(DELAY_BEFORE_DISPOSE_ANIMATION - FlightSeconds + 0.06f * static_cast<float>(turn))
        .Append(MoveLocallyTo(object, bin + Vector3(-20, HeightOfToss, 0), 0.22f).SetEase(Ease::OutQuad))
        .Join(TurnLocallyTo(object, TurnOf(-120), 0.22f))
        .Append(MoveLocallyTo(object, bin + Vector3(0, 36, 0), 0.12f).SetEase(Ease::InQuad))
        .Join(ScaleTo(object, Vector3(0.35f), 0.12f))
        .OnComplete([this, item, turn] { OnReachedBin(item, turn == 0); });
}

void WasteBoard::OnReachedBin(int item, bool isFirst) {
    // Disposal comes before the test of IsCleared below, or the last item would still count and
    // the win would never show.
    sorting->DisposeOfItem(item);
    ItemObject(item).SetActive(false);
    SceneObject& bin = BinOf(item);
    bin.GetBelow<ParticleSystem>()->Play();
    bin.GetTransform().SetLocalScale({1.16f, 0.86f, 1});
    ScaleTo(bin, Vector3(1), 0.3f).SetEase(Ease::OutBack);
    // Only turn 0 plays the bin's sound, so a triple is heard once.
    if (isFirst) game->PlaySound(SoundOf(matchItems[item].category));
    if (sorting->IsCleared()) game->ShowWin();
}

void WasteManagementItem::Describe(Description& item) {
    using Self = WasteManagementItem;
    item.Add<&Self::wasteItemId, &Self::wasteCategory, &Self::sprite>();
}

void WasteBoard::Describe(Description& board) {
    using Self = WasteBoard;
    board.Add<&Self::wasteItems, &Self::itemTemplate, &Self::items, &Self::gameArea, &Self::itemSlots,
              &Self::trashBin, &Self::recycleBin, &Self::compostBin>();
}

}  // namespace Velmora
