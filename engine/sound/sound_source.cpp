/*
 * Keeps the playing state of one source and describes it as a Voice for the output. Play and Stop
 * enter it in the list of Sounds and take it out; Sounds then calls Advance to move its time and
 * Hear to get volume, pitch and direction for the listener. The time is counted here and not asked
 * of the output, so a sound ends at the same moment when nobody hears it.
 */
#include "engine/sound/sound_source.h"

#include "engine/animation/curve_text.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_mixer.h"
#include "engine/sound/sounds.h"

namespace Velmora {

void SoundSource::PlayAfter(float seconds) {
    // Takes out an earlier entry first, so that a source is in the list at most once. It also
    // means that a source without a clip, or an inactive one, falls silent here.
    Stop();
    if (!clip || !IsActiveAndEnabled()) return;
    isPlaying = true;
    delay = seconds;
    time = 0;
    // There is no earlier distance to compare with, so the first frame has no Doppler shift.
    lastDistance = -1;
    // Gives this playing a new voice id, by which an output can tell it from the one before.
    ++playCount;
    Application::Current().Get<Sounds>().playing.push_back(this);
}

void SoundSource::Stop() {
    if (isPlaying) std::erase(Application::Current().Get<Sounds>().playing, Ref<SoundSource>(this));
    isPlaying = false;
    isPaused = false;
}

void SoundSource::Pause() {
    // A paused source stays in the list; Advance and Sounds::Hear pass it over. Pausing one that
    // doesn't play has no effect.
    isPaused = isPlaying;
}
void SoundSource::Resume() {
    isPaused = false;
}

void SoundSource::Advance(double seconds) {
    if (isPaused) return;
    // The delay may end inside a step: with 0.01 left of it and a step of 0.016, the clip moves on
    // by 0.006 times the pitch.
    const double waited = std::min(delay, seconds);
    delay -= waited;
    time += (seconds - waited) * pitch;
    // If the clip was taken away, the length is 0 and the source stops, even when it loops.
    const double length = clip ? clip->Length() : 0;
    if (time < length) return;
    if (loop && length > 0)
        time = std::fmod(time, length);
    else
        Stop();
}

float SoundSource::VolumeAt(float distance) const {
    const float nearest =
        std::max(minDistance, 1.0f);  // nothing would be heard of a sound that fades from 0 on
    const float farthest = std::max(maxDistance, nearest);
    switch (rollOff) {
        case RollOff::Logarithmic:
            // With a nearest distance of 1, a sound at 4 has a quarter of its volume. Beyond the
            // farthest it gets no quieter, but doesn't vanish either.
            return nearest / std::clamp(distance, nearest, farthest);
        case RollOff::Linear:
            // When both distances are equal there is no range to divide by, and the volume stays
            // full.
            return farthest > nearest
                       ? 1 - std::clamp((distance - nearest) / (farthest - nearest), 0.0f, 1.0f)
                       : 1;
        case RollOff::Custom:
            return customRollOff.At(std::min(distance / farthest, 1.0f));
    }
    return 1;
}

Voice SoundSource::Hear(const Vector3& listener, const Quaternion& facing, float seconds) {
    // Undoing the listener's rotation gives the way in its own axes: right, up and forward.
    const Vector3 way = glm::inverse(facing) * (GetTransform().Position() - listener);
    const float distance = glm::length(way);
    Voice voice{
        .id = static_cast<std::int64_t>(InstanceId()) << 32 | playCount,
        .clip = clip.get(),
        .time = time,
        .loop = loop,
        .volume = volume * (group ? group->Volume() : 1) * glm::mix(1.0f, VolumeAt(distance), spatialBlend),
        .pitch = pitch};
    // Right at the listener there is no direction to divide out, so the voice keeps its default,
    // straight ahead.
    if (distance > 0.001f) voice.direction = glm::mix(Forward, way / distance, spatialBlend);
    if (lastDistance >= 0 && seconds > 0) {
        constexpr float SpeedOfSound = 343;
        // Positive when the distance grows. Moving away by 1 in 0.1 seconds makes 10, and a pitch
        // factor of 343 / 353, about 0.97. The clamp below holds the factor between 0.5 and 2, so
        // a jump to another place can't distort it further.
        const float away = (distance - lastDistance) / seconds * dopplerLevel * spatialBlend;
        voice.pitch *= SpeedOfSound / std::clamp(SpeedOfSound + away, SpeedOfSound / 2, SpeedOfSound * 2);
    }
    lastDistance = distance;
    return voice;
}

void SoundSource::Describe(Description& source) {
    using Self = SoundSource;
    source.Add<&Self::clip, &Self::group, &Self::loop, &Self::volume, &Self::pitch, &Self::priority,
               &Self::spatialBlend, &Self::minDistance, &Self::maxDistance, &Self::rollOff,
               &Self::customRollOff, &Self::dopplerLevel>();
    // Events of clips call every component of an object that has the operation, so these need a full name.
    source.AddOperation("PlaySound", &SoundSource::Play);
    source.AddOperation("StopSound", &SoundSource::Stop);
}

}  // namespace Velmora
