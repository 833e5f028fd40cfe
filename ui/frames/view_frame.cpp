/*
 * Moves a window's panel in and out and tells callers when it is done. PlayIn and PlayOut both
 * lead to Play, which sets isShown, starts a tween over a share from 0 to 1, and lets Pose turn
 * that share into place, scale, opacity and touch. Callbacks gather in waiting and run when the
 * motion ends or is turned round. ListEntrance pops up the children of a list in the same manner
 * as a frame's accents, and ButtonSound adds a sound to a tap.
 */
#include "ui/frames/view_frame.h"

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/app/application.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"

namespace Velmora {

namespace {

// Only the picture grows, so a finger that comes early still meets it.
Tween PopUp(UiRect& rect, float seconds) {
    rect.SetDrawScale(0);
    return GetTweens()
        .To(&rect, &UiRect::DrawScale, &UiRect::SetDrawScale, 1.0f, seconds)
        .SetEase(Ease::OutBack);
}

}  // namespace

void ViewFrame::OnEnabled() {
    // This way doesn't go through Play, so it has no sound, accents or tween, and must set the
    // shown state itself.
    if (appearsAtOnce) {
        isShown = panel->interactable = true;
        shownSince = Application::Current().GetClock().UnscaledTime();
        ++timesShown;
        Pose(1);
    } else if (playsOnEnable) {
        PlayIn();
    } else if (!isShown && !playing) {
        // With isShown false, a share of 1 is the end of the way out: opacity 0 and no touches.
        Pose(1);
    }
}

void ViewFrame::PlayIn(std::function<void()> done) {
    Play(true, std::move(done));
}

void ViewFrame::PlayOut(std::function<void()> done) {
    Play(false, std::move(done));
}

void ViewFrame::Play(bool shows, std::function<void()> done) {
    // Asked for the direction it already has, the frame doesn't begin anew. A callback joins the
    // running motion, or is called at once if the frame is at rest.
    if (shows == isShown) {
        if (done && playing) return waiting.push_back(std::move(done));
        if (!playing) Pose(1);
        if (done) done();
        return;
    }
    // Taken out before the new callback goes in, and called at the very end, so that a callback
    // which calls Play again finds the new motion fully set up.
    const auto interrupted = std::exchange(waiting, {});
    if (done) waiting.push_back(std::move(done));
    isShown = shows;
    if (shows) shownSince = Application::Current().GetClock().UnscaledTime();
    if (shows) ++timesShown;
    panel->interactable = shows;
    if (const std::string& sound = shows ? openSound : closeSound; !sound.empty()) AudioService::Post(sound);
    if (shows) PlayAccents();

    playing.Kill();
    Pose(0);
    // Unscaled, so windows move while the game's clock stands still. Linear, because Pose does the
    // easing.
    playing = GetTweens()
                  .To(
                      this, [this] { return progress; }, [this](float share) { Pose(share); }, 1.0f,
                      shows ? InSeconds : OutSeconds)
                  .SetEase(Ease::Linear)
                  .SetUnscaled()
                  .OnComplete([this] {
                      // Cleared before the callbacks run, so that one of them calling PlayIn or
                      // PlayOut finds the frame at rest. The exchange lets it add to waiting
                      // without disturbing this loop.
                      playing = {};
                      for (const auto& callback : std::exchange(waiting, {})) callback();
                  });
    for (const auto& callback : interrupted) callback();
}

// The share runs from 0 to 1 in both directions and isShown decides which one is meant, so isShown
// must be set first.
void ViewFrame::Pose(float share) {
    progress = share;
    // How far in it is: steadily, and with a swing beyond its place.
    const float steady = isShown ? Eased(Ease::OutCubic, share) : 1 - Eased(Ease::InQuad, share);
    // OutBack passes 1 before it settles, which carries the panel a little beyond its place. The
    // way out has no swing.
    const float swinging = isShown ? Eased(Ease::OutBack, share) : steady;
    UiRect& rect = *panel->Object().GetRect();
    Vector2 away{0, 0};
    float opacity = steady;
    switch (motion) {
        case FrameMotion::Slide:
            // For a height of 400, half way out: steady is 1 - 0.25 = 0.75, so the panel is 480 *
            // 0.25 = 120 below its place, still at full opacity.
            away.y = -(rect.Height() + 80) * (1 - steady);
            opacity = std::min(steady * 4, 1.0f);
            break;
        case FrameMotion::Swing:
            away.x = 120 * (1 - steady);
            rect.GetTransform().SetLocalAngles({0, 0, 6 * (1 - swinging)});
            break;
        case FrameMotion::Rise:
            away.y = -40 * (1 - swinging);
            break;
        case FrameMotion::Pop:
            rect.SetDrawScale(glm::mix(0.8f, 1.0f, swinging));
            break;
        case FrameMotion::Sink:
            away.y = 30 * (1 - swinging);
            break;
        case FrameMotion::Drop:
            break;
    }
    // Takes back the last offset before adding the new one, so the authored place needs no storing
    // and a move made by others in between is kept. At rest the offset is 0.
    rect.SetAnchoredPosition(rect.AnchoredPosition() - offset + away);
    offset = away;
    panel->SetOpacity(opacity);
    if (veil) veil->SetOpacity(steady);
    // What has left may stay active, and mustn't be in the way then.
    const bool isThere = isShown || share < 1;
    panel->blocksTouches = isThere;
    if (veil) veil->blocksTouches = isThere;
}

void ViewFrame::PlayAccents() {
    // Finishes an earlier run first. Otherwise rest, read below, could be a point in the middle of
    // a fall, and the piece would settle there.
    accenting.Complete();
    accenting = GetTweens().NewSequence(this).SetUnscaled();
    float start = 0.06f;
    for (const Ref<UiRect>& accent : accents) {
        if (accent) accenting.Insert(start, PopUp(*accent, 0.28f));
        // Counts for an empty accent too, so the others keep their beat.
        start += 0.06f;
    }
    if (!dropped) return;
    const Vector3 rest = dropped->GetTransform().LocalPosition();
    dropped->GetTransform().SetLocalPosition(rest + Up * 260.0f);
    accenting.Insert(0, MoveLocallyTo(*dropped, Axis::Y, rest.y, 0.7f).SetEase(Ease::OutBounce));
}

void ViewFrame::Describe(Description& frame) {
    using Self = ViewFrame;
    frame.Add<&Self::motion, &Self::panel>();
    frame.AddOptional<&Self::veil, &Self::dropped>();
    frame.Add<&Self::accents>();
    frame.AddOptional<&Self::closeButton, &Self::title>();
    frame.Add<&Self::playsOnEnable, &Self::appearsAtOnce, &Self::openSound, &Self::closeSound>();
}

void ListEntrance::Play() {
    constexpr float Step = 0.04f;
    constexpr int MostSteps = 8;
    isDue = false;
    playing.Complete();
    playing = GetTweens().NewSequence(this).SetUnscaled();
    int count = 0;
    for (const Ref<SceneObject>& item : Object().Children()) {
        // Skipped children don't raise the count, so they leave no gap in the rhythm.
        if (!item->IsActiveSelf() || !item->GetRect()) continue;
        playing.Insert(Step * static_cast<float>(count), PopUp(*item->GetRect(), 0.22f));
        if (++count == MostSteps) break;
    }
}

void ListEntrance::OnLateUpdate() {
    if (isDue) Play();
}

void ListEntrance::Describe(Description& entrance) {
    entrance.AddOperation<&ListEntrance::Play>();
}

void ButtonSound::OnClick(PointerEvent&) {
    // Without a sound the control isn't looked up; with one, the object must have a Control.
    if (!sound.empty() && Object().Get<Control>()->IsInteractable()) AudioService::Post(sound);
}

void ButtonSound::Describe(Description& button) {
    button.Add<&ButtonSound::sound>();
}

}  // namespace Velmora
