/*
 * Passes touches to the puzzle and plays what they cause. The puzzle changes at once, while the
 * glasses follow over several frames in a routine, during which further touches and undos are
 * ignored. MakePuzzle has to come before the first touch, since it sets the puzzle and the audio.
 * A winning pour is announced twice, in the touch itself and when the glass is back.
 */
#include "features/minigames/school/tube_handler.h"

#include "engine/app/application.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/layout_groups.h"
#include "features/minigames/kit/board_effects.h"
#include "features/minigames/school/tube.h"
#include "features/minigames/school/tube_liquid.h"

namespace Velmora {

using enum SchoolAudioEvents;

namespace {

constexpr float StreamWidth = 11;

struct GlassPose {
    Vector3 position;
    float angle;
};

// Smoothstep starts and stops the motion gently. With the same pose at both ends it just puts the
// glass there.
void ShowBetween(Transform& glass, const GlassPose& from, const GlassPose& to, float share) {
    const float eased = glm::smoothstep(0.0f, 1.0f, share);
    glass.SetLocalPosition(glm::mix(from.position, to.position, eased));
    glass.SetLocalAngles({0, 0, glm::mix(from.angle, to.angle, eased)});
}

}  // namespace

void TubeHandler::OnCreated() {
    tubePool = ComponentPool<Tube>(tubeTemplate, gridLayoutGroup->Object());
    undoButton->clicked.Add(this, &TubeHandler::UndoAction);
    HideStream();
}

void TubeHandler::MakePuzzle(WaterSortPuzzle& newPuzzle, IAudio& audio) {
    puzzle = &newPuzzle;
    audioPlayer = &audio;
    // A pour from the last level would go on moving glasses and filling tubes that now belong to
    // the new one.
    mainPouringAnimation.Stop();
    HideStream();
    // A stopped pour leaves its glass in the air, so each tube takes its anchor back before the
    // pool hands it out again. The exchange also empties the list for the tubes to come.
    for (const Ref<Tube>& tube : std::exchange(tubes, {})) tube->ResetTube();
    tubePool.Reset();

    const int count = static_cast<int>(puzzle->Tubes().size());
    for (int index = 0; index < count; ++index) {
        Tube& tube = tubePool.Acquire();
        tubes.push_back(&tube);
        tube.Object().SetName(Format("Tube{0}", index));
        tube.Object().SetActive(true);
        // A reused tube still has the handler of its former index, and one touch would then count
        // twice.
        tube.onClicked.Clear();
        tube.onClicked.Add(this, [this, index] { OnTubeClicked(index); });
        ShowLiquid(index);
    }
    // Rounded up, so that two rows are enough: seven tubes make four columns, with four tubes
    // above and three below.
    const int columns = (count + 1) / 2;
    const float width = gridLayoutGroup->Object().GetRect()->Width();
    gridLayoutGroup->SetColumns(columns);
    // Rounded down so that the cells together don't exceed the width: 750 over four columns gives
    // 187.
    gridLayoutGroup->SetCellSize(
        {std::floor(width / static_cast<float>(columns)), gridLayoutGroup->CellSize().y});
    LayoutNow();
}

void TubeHandler::OnUpdate() {
    // A selected tube is enough to enable the button even without a pour to take back, because
    // undoing also puts that tube down.
    undoButton->SetInteractable(
        puzzle && !puzzle->IsResolved() && !IsPouring() &&
        (puzzle->CanUndo() || puzzle->SelectedTube() != WaterSortPuzzle::NO_TUBE_SELECTED));
}

void TubeHandler::ShowLiquid(int index) {
    tubes[index]->SetTubeLiquid(puzzle->Tubes()[index], *colorSettings);
}

void TubeHandler::OnTubeClicked(int index) {
    if (IsPouring() || puzzle->IsResolved()) return;
    // Read before the puzzle is touched, because a pour clears the selection and the animation
    // needs to know its source.
    const int selected = puzzle->SelectedTube();
    const PuzzleResult result = puzzle->InteractWithTube(index);
    if (result.puzzleResolved) onPuzzleResolved();
    Tube& tube = *tubes[index];
    switch (result.states) {
        case PuzzleResultStates::TubeSelected:
            tube.SetAsSelected();
            audioPlayer->PlaySound(Evt_CP_SCHO_Select);
            break;
        case PuzzleResultStates::TubeUnselected:
            tube.SetAsUnselected();
            audioPlayer->PlaySound(Evt_CP_SCHO_Deselect);
            break;
        case PuzzleResultStates::PouringValidated:
            audioPlayer->PlaySound(Evt_CP_SCHO_SelectOtherTube);
            mainPouringAnimation = StartRoutine(*this, PouringAnimation(selected, result));
            // Returns past the last line of this method, as the routine itself tells when the last
            // pour has ended.
            return;
        default:
            // Both refusals end here. The puzzle keeps its selection, so the raised tube stays up
            // while the touched one shakes.
            tube.Shake();
            wrongMoveVfx->PlayAt(tube.MouthPosition());
            audioPlayer->PlaySound(Evt_CP_SCHO_Fail);
    }
    if (result.puzzleResolved) onLastPourEnded();  // a level that came sorted
}

void TubeHandler::UndoAction() {
    if (IsPouring() || puzzle->IsResolved()) return;
    // This lowers the glass; the puzzle forgets the selection by itself in UndoLastAction. If
    // there are pours, the latest is taken back in the same tap.
    if (const int selected = puzzle->SelectedTube(); selected >= 0) tubes[selected]->SetAsUnselected();
    const auto move = puzzle->UndoLastAction();
    if (!move) return;
    for (const int index : {move->source, move->destination}) {
        ShowLiquid(index);
        tubes[index]->Liquid().Slosh(200);
    }
    audioPlayer->PlaySound(Evt_CP_SCHO_Undo);
}

// --- pouring ---

Vector3 TubeHandler::InAir(const Vector3& worldPosition) const {
    return air->GetTransform().PointToLocal(worldPosition);
}

// Waits a frame before each call of show and caps the share, so the last call gets exactly 1 and
// the end state is reached at any frame rate. For 0.24 seconds at 0.1 a frame, the shares are
// about 0.42, 0.83 and 1. With zero seconds, show isn't called at all.
Routine TubeHandler::Animate(double seconds, std::function<void(float)> show) {
    for (double elapsed = 0; elapsed < seconds;) {
        co_await NextFrame();
        elapsed += Application::Current().GetClock().DeltaTime();
        show(static_cast<float>(std::min(elapsed / seconds, 1.0)));
    }
}

// The tubes show the state before the pour until it is over; the puzzle is ahead of them.
Routine TubeHandler::PouringAnimation(int from, PuzzleResult result) {
    Tube &source = *tubes[from], &destination = *tubes[result.target];
    TubeLiquid &leaving = source.Liquid(), &arriving = destination.Liquid();
    const float portions = static_cast<float>(result.sectionsUpdated);
    // Taken once at the start, since the fills change in each frame and the shares are measured
    // from these.
    const float sourceFill = leaving.Fill(), destinationFill = arriving.Fill();
    // Stops a shake or a move left from earlier touches, so that the glass stands still beneath
    // the stream.
    destination.ResetTube();
    source.LendAnchorTo(*air);
    Transform& glass = source.TubeAnchor().GetTransform();

    // The glass lies on the side that it comes from, but never beyond the outermost tubes.
    const Vector3 home = InAir(source.MouthPosition()), mouth = InAir(destination.MouthPosition());
    // With the air 1000 wide, a mouth at -350 counts as the edge, and the glass then leans in from
    // the right wherever it came from. Tubes in the same column give no side of their own and are
    // treated alike.
    const bool isAtEdge = std::abs(mouth.x) > 0.3f * air->GetRect()->Width() || home.x == mouth.x;
    const float side = (isAtEdge ? mouth.x < 0 : home.x > mouth.x) ? 1 : -1;
    const Vector3 lip = mouth + animationSettings.pouringPivotDisplacement;
    // The angle is the one at which this fill just reaches the lip. The anchor's pivot is the
    // middle of the mouth, half a width from the lip, so that offset is turned with the glass and
    // the lip stays on one point. For a width of 60 turned by 90 degrees, the middle is 30 above
    // the lip.
    const auto poseAt = [&](float fill) {
        const float angle = side * leaving.PouringAngle(fill);
        const Vector3 toMiddle{side * leaving.Object().GetRect()->Width() / 2, 0, 0};
        return GlassPose{lip + FromEuler({0, 0, angle}) * toMiddle, angle};
    };

    const GlassPose lifted{glass.LocalPosition(), 0}, tipped = poseAt(sourceFill);
    co_await Animate(animationSettings.translationDuration,
                     [&](float share) { ShowBetween(glass, lifted, tipped, share); });

    // The puzzle has already moved the top portions, so the colour comes from the source's older
    // data.
    const Color color = colorSettings->ColorOf(source.CurrentTubeData().TopColor().color);
    // The new layers get their colours while the fill is still the old one, ready to show as the
    // liquid rises.
    destination.UpdateColor(puzzle->Tubes()[result.target], *colorSettings);
    liquidStream->SetColor(color);
    splash->colors = {color, Lightened(color, 0.4f)};
    splash->Play();
    audioPlayer->PlaySound(portions > 1 ? Evt_CP_SCHO_PouringBig : Evt_CP_SCHO_PouringSmall);
    co_await Animate(animationSettings.rotationDuration * portions, [&](float share) {
        // What leaves one glass arrives in the other: from 3 and 1 with two portions, halfway
        // gives 2 and 2. The pose below is then taken from the lower fill, so the glass tips
        // further as it empties.
        leaving.SetFill(sourceFill - portions * share);
        arriving.SetFill(destinationFill + portions * share);
        arriving.Slosh(14 * std::sin(share * portions * 4));
        const GlassPose pose = poseAt(leaving.Fill());
        ShowBetween(glass, pose, pose, 1);
        ShowStream(lip, destination, share);
    });

    HideStream();
    // Ends on the puzzle's exact amounts and sets the corks. It also renews the tubes' data, which
    // the check for a complete tube reads next.
    ShowLiquid(from);
    ShowLiquid(result.target);
    arriving.Slosh(side * 160);
    if (destination.CurrentTubeData().FilledWithSameColor()) {
        tubeFilledVfx->PlayAt(destination.MouthPosition());
        audioPlayer->PlaySound(Evt_CP_SCHO_TubeComplete);
    }
    const GlassPose emptied = poseAt(leaving.Fill());
    co_await Animate(animationSettings.endTranslationDuration,
                     [&](float share) { ShowBetween(glass, emptied, {home, 0}, share); });
    source.ResetTube();
    leaving.Slosh(side * 260);
    // Comes last, when the glass is back in its place.
    if (result.puzzleResolved) onLastPourEnded();
}

// It swells and dries up.
void TubeHandler::ShowStream(const Vector3& lip, const Tube& destination, float share) {
    const Vector3 surface = destination.Liquid().SurfacePosition();
    // The stream starts at 0.4 of its width, is full from a share of 0.12 to 0.88, and thins to
    // 0.4 again.
    const float width = StreamWidth * std::clamp(0.4f + 5 * std::min(share, 1 - share), 0.0f, 1.0f);
    UiRect& stream = *liquidStream->Object().GetRect();
    // Reaches beyond the gap between lip and surface by two stream widths, to overlap the liquid
    // at its ends. The surface is asked for anew in each frame, because it rises.
    stream.SetSize({width, lip.y - InAir(surface).y + 2 * StreamWidth});
    stream.GetTransform().SetPosition(air->GetTransform().PointToWorld(lip + Vector3(0, StreamWidth / 2, 0)));
    liquidStream->SetEnabled(true);
    splash->GetTransform().SetPosition(surface);
}

void TubeHandler::HideStream() {
    liquidStream->SetEnabled(false);
    splash->Stop();
}

void SchoolAnimationSettings::Describe(Description& settings) {
    using Self = SchoolAnimationSettings;
    settings.Add<&Self::translationDuration, &Self::rotationDuration, &Self::endTranslationDuration,
                 &Self::pouringPivotDisplacement>();
}

void TubeHandler::Describe(Description& board) {
    using Self = TubeHandler;
    board.Add<&Self::tubeTemplate, &Self::colorSettings, &Self::animationSettings, &Self::gridLayoutGroup,
              &Self::air, &Self::liquidStream, &Self::splash, &Self::wrongMoveVfx, &Self::tubeFilledVfx,
              &Self::undoButton>();
}

}  // namespace Velmora
