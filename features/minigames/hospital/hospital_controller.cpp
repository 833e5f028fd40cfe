/*
 * Shows a hospital ward in which patients cross a corridor and the player drags each to a door.
 * HospitalWard holds the rules; the controller feeds it time and drops, then draws its state onto
 * a fixed set of figures. On each tick the ward advances first, a drag whose patient is gone is
 * discarded, the finger is followed, and only then is the ward drawn. The drag is shared by these
 * steps: it says who is held, where, and over which door.
 */
#include "features/minigames/hospital/hospital_controller.h"

#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

namespace {

constexpr float ADDITIONAL_DISPLACEMENT = 20;
// Each step is half a sine wave, so 18 steps make nine full swings from side to side.
constexpr float StepsPerCrossing = 18;
constexpr float CorridorHeight = -166;  // from the middle of the room

// The index of the topmost of these that lies under the point; -1 for none.
template <class T>
int IndexUnder(const Vector2& screenPoint, const std::vector<Ref<T>>& things) {
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(screenPoint)) {
        // The hit may be a part of the thing, such as its picture, so the search goes up from it
        // to the owner.
        const auto found = std::ranges::find(things, hit.object->GetAbove<T>());
        if (found != things.end()) return static_cast<int>(found - things.begin());
    }
    return -1;
}

}  // namespace

void HospitalDoor::Describe(Description& door) {
    using Self = HospitalDoor;
    door.Add<&Self::symbol, &Self::highlight, &Self::correctEffect, &Self::incorrectEffect>();
}

void HospitalPatient::Describe(Description& patient) {
    using Self = HospitalPatient;
    patient.Add<&Self::symbol, &Self::crossImage>();
}

double HospitalController::BuildLevel() {
    const HospitalLevelData& level = levels.Level();
    DEV_LOG("Level ID : " + level.levelID);
    // The ward gets the number of figures, because ShowWard draws patient i with figure i. It must
    // start before PlaceDoors, which reads its doors.
    ward.Start(level, static_cast<int>(patients.size()));
    // A drag left from the previous level would name a patient of the old ward.
    drag.reset();
    PlaceDoors();
    scoreboard->Init(*this, level.scoreToReach);
    ShowWard();
    return level.timeLimit;
}

void HospitalController::PlaceDoors() {
    const std::size_t count = ward.Doors().size();
    std::vector<std::vector<float>> fitting = doorLayouts;
    // Only layouts with exactly one place for each door can be used.
    std::erase_if(fitting, [&](const std::vector<float>& layout) { return layout.size() != count; });
    if (fitting.empty()) throw StateError(Format("There is no layout of {0} doors", count));
    const std::vector<float> places = RandomSelect(fitting);
    // The index within the full list, not among the fitting ones, for the log and the level label.
    doorLayout = std::ranges::find(doorLayouts, places) - doorLayouts.begin();
    DEV_LOG(Format("Spawning doors using DoorLayout names {0}", doorLayout));

    for (std::size_t i = 0; i < doors.size(); ++i) doors[i]->Object().SetActive(i < count);
    for (std::size_t i = 0; i < count; ++i) {
        doors.at(i)->Object().GetRect()->SetAnchoredPosition({places[i], 0});
        // The symbol's number is the index of its picture, so the sprites must be in the order of
        // the enum.
        doors[i]->symbol->SetSprite(symbols.at(static_cast<int>(ward.Doors()[i])));
    }
    for (const Ref<SceneObject>& piece : furniture->Children()) {
        const UiRect& rect = *piece->GetRect();
        // Half of both widths: a piece 100 wide and a door 200 wide overlap when their centres are
        // less than 150 apart, and the piece is then hidden. The first door's width stands for
        // all.
        const float room = (rect.Size().x + doors.front()->Object().GetRect()->Size().x) / 2;
        piece->SetActive(std::ranges::none_of(
            places, [&](float door) { return std::abs(door - rect.AnchoredPosition().x) < room; }));
    }
}

std::string HospitalController::LevelLabel() {
    return Format("Level ID : {0}, Door layout : {1}", levels.Level().levelID, doorLayout);
}

void HospitalController::OnTick(double seconds) {
    const HospitalWard::News news = ward.Advance(seconds);
    if (news.hasSpawned) PlaySound("Evt_CP_HOSP_Spawn");
    if (news.hasLeft) PlaySound("Evt_CP_HOSP_Fades");
    // A figure can be used again for a later visit, so walking alone is not enough: the visit must
    // also be the one that was picked up.
    if (drag &&
        (!ward.Patients()[drag->patient].isWalking || ward.Patients()[drag->patient].visit != drag->visit))
        drag.reset();
    FollowFinger();
    ShowWard();
}

// The end of the finger's drag would be missed meanwhile.
void HospitalController::OnStateChanged(PlayState) {
    // The exchange drops the drag and tells whether there was one; the redraw puts the patient
    // back in the corridor.
    if (!IsRunning() && std::exchange(drag, std::nullopt)) ShowWard();
}

void HospitalController::FollowFinger() {
    const std::vector<Touch>& touches = Application::Current().Get<Input>().Touches();
    if (touches.empty()) return;
    const Touch& touch = touches.front();
    if (touch.phase == TouchPhase::Began) {
        const int patient = IndexUnder(touch.position, patients);
        if (patient < 0) return;
        // Goes on below without returning, so that the place is set before ShowWard first draws
        // the held patient.
        drag = Drag{patient, ward.Patients()[patient].visit};
        patients[patient]->Object().SetLastSibling();
        PlaySound("Evt_CP_HOSP_PickUp");
    }
    if (!drag) return;
    patientsContainer->ScreenToLocal(touch.position, patientsContainer->EventCamera(), drag->place);
    const int door = IndexUnder(touch.position, doors);
    // Sounds only when the finger comes over a different door, not while it rests on one or leaves
    // for empty space.
    if (std::exchange(drag->hoveredDoor, door) != door && door >= 0) PlaySound("Evt_CP_HOSP_SelectDoor");
    if (touch.IsDown()) return;
    // The drag ends with the touch, whether or not there is a door to drop the patient at.
    const int patient = std::exchange(drag, std::nullopt)->patient;
    if (door >= 0) Drop(patient, door);
}

void HospitalController::Drop(int patient, int door) {
    // The ward judges the drop; a wrong door brings its effect and sound but no score.
    const bool isRight = ward.Sort(patient, door);
    PlaySound(isRight ? "Evt_CP_HOSP_RightRoom" : "Evt_CP_HOSP_WrongRoom");
    (isRight ? doors[door]->correctEffect : doors[door]->incorrectEffect)->PlayAll();
    if (isRight) scoreboard->Score(doors[door]->GetTransform().Position());
}

void HospitalController::ShowWard() {
    for (int i = 0; i < std::ssize(doors); ++i)
        doors[i]->highlight->SetActive(drag && drag->hoveredDoor == i);
    for (int i = 0; i < std::ssize(ward.Patients()); ++i) {
        const HospitalWard::Patient& patient = ward.Patients()[i];
        HospitalPatient& figure = *patients[i];
        // A sorted patient vanishes at once, even if the ward still counts it as walking.
        figure.Object().SetActive(patient.isWalking && !patient.isSorted);
        if (!figure.Object().IsActiveSelf()) continue;
        figure.symbol->SetSprite(symbols.at(static_cast<int>(patient.symbol)));
        figure.crossImage->SetActive(patient.hasCrossedSymbol);
        UiRect& rect = *figure.Object().GetRect();
        // Just outside the edge: a container 1000 wide and a figure 100 wide give -550.
        const float start = -(patientsContainer->Size().x + rect.Size().x) / 2;
        // Runs from -550 through 10 at the halfway point to 570, so the figure is wholly out of
        // sight at the end as well.
        const float x = glm::mix(start, ADDITIONAL_DISPLACEMENT - start, static_cast<float>(patient.walked));
        const float step = std::sin(static_cast<float>(patient.walked) * StepsPerCrossing * glm::pi<float>());
        const bool isCarried = drag && drag->patient == i;
        // A held patient follows the finger while its walk goes on in the ward, so after a miss it
        // appears further along. Walkers to the left use the mirrored path, and the absolute value
        // lifts the figure by up to 8 at every step.
        rect.SetAnchoredPosition(
            isCarried ? drag->place
                      : Vector2(ward.WalksToTheRight() ? x : -x, CorridorHeight + 8 * std::abs(step)));
        // The sign of the step is kept here, so the figure leans up to 4 degrees to alternate
        // sides; a carried one hangs straight.
        figure.GetTransform().SetLocalAngles({0, 0, isCarried ? 0 : 4 * step});
    }
}

void HospitalController::Describe(Description& game) {
    using Self = HospitalController;
    TimedGameController::Describe(game);
    game.Add<&Self::doors, &Self::doorLayouts, &Self::patients, &Self::patientsContainer, &Self::furniture,
             &Self::symbols, &Self::scoreboard>();
}

}  // namespace Velmora
