/*
 * Reads sound banks from text, checks them, and answers questions about the data while sounds
 * play. AudioBank::Read takes the settings and game parameters first, then the events, each
 * through ReadEvent, which also fills in the bank's mixer group. The IsValid methods hold the
 * rules that the running sounds rely on, such as a clip in every AudioData. The Describe methods
 * list the fields of each record.
 */
#include "services/audio/audio_data.h"

#include <sstream>

#include "core/log/debug_tools.h"
#include "engine/animation/curve_text.h"
#include "engine/assets/field_kinds.h"
#include "engine/sound/sound_clip.h"

namespace Velmora {

namespace {

// Begins with the type's default members and a context of its own, so nothing carries over from
// one record to the next.
template <class T>
T ReadRecord(const TextNode& text) {
    T record;
    FieldContext context;
    FieldKind<T>::Read(record, text, context);
    return record;
}

// An event that only plays one clip is written as that clip's data.
std::shared_ptr<const AudioEvent> ReadEvent(const TextNode& text, const TextNode* mixerGroup) {
    // The key "clip" decides the form: with it, the whole entry becomes the only data of one
    // Single action, and the event's other lists stay empty.
    AudioEvent event = text.Find("clip") ? AudioEvent{.actions = {{.data = {ReadRecord<AudioData>(text)}}}}
                                         : ReadRecord<AudioEvent>(text);
    if (!event.IsValid()) text.Fail("an action lacks its clips or has too many, or a name is missing");
    // The bank's group is only a default; data that names its own group keeps it.
    for (AudioContainer& action : event.actions) {
        for (AudioData& data : action.data)
            if (!data.mixerGroup && mixerGroup)
                data.mixerGroup = ReadRecord<std::shared_ptr<const SoundGroup>>(*mixerGroup);
    }
    return std::make_shared<const AudioEvent>(std::move(event));
}

}  // namespace

std::shared_ptr<AudioBank> AudioBank::Read(const TextNode& text) {
    text.AllowEntries({"mixerGroup", "events", "gameParameters", "settings"});
    auto bank = std::make_shared<AudioBank>();
    // A bank may lack settings, and the pointer then stays null. A failure here isn't caught
    // below, so it ends the reading of the whole bank, unlike one in an event.
    if (const TextNode* settings = text.Find("settings")) {
        bank->settings = std::make_shared<const AudioSettings>(ReadRecord<AudioSettings>(*settings));
        if (!bank->settings->mainAudioMixer || !bank->settings->entrySnapshot.IsValid())
            settings->Fail("the mixer or a snapshot is missing");
    }
    if (const TextNode* parameters = text.Find("gameParameters")) {
        for (const auto& [id, entry] : parameters->Entries())
            bank->gameParameters[id] =
                std::make_shared<AudioGameParameter>(ReadRecord<AudioGameParameter>(entry));
    }
    if (const TextNode* events = text.Find("events")) {
        for (const auto& [ids, entry] : events->Entries()) {
            // Caught for each entry, so that one broken event doesn't cost the bank the others.
            try {
                const auto event = ReadEvent(entry, text.Find("mixerGroup"));
                // The key may hold several names: "click tap" gives two ids that share one event
                // object. An id that comes again replaces the earlier one.
                std::istringstream words(ids);
                for (std::string id; words >> id;) bank->events[id] = event;
            } catch (const TextError& error) {
                DebugTools::LogError("The sound {0} stays silent: {1}", ids, error.what());
            }
        }
    }
    return bank;
}

const AudioFadingParameter& FadeParameters::operator[](AudioMediaStatus status) const {
    switch (status) {
        case AudioMediaStatus::Play:
            return play;
        case AudioMediaStatus::Stop:
            return stop;
        case AudioMediaStatus::Pause:
            return pause;
        case AudioMediaStatus::Resume:
            return resume;
    }
    // Reached only by a number cast to the enum that is none of its values.
    throw ArgumentError("Index:" + std::to_string(static_cast<int>(status)) + " is out of range");
}

// AddAction draws from the data and AudioRuntime follows the clip's pointer, so neither may be
// missing. Only a sequence is limited, as it takes a source for each element: 11 clips fail as a
// Sequence but pass as a Single, which uses one.
bool AudioContainer::IsValid() const {
    return !data.empty() && (type == ContainerTypes::Single || data.size() <= LongestSequence) &&
           std::ranges::all_of(data, [](const AudioData& each) { return each.clip != nullptr; });
}

// An empty list is valid and means that no snapshot is asked for.
bool AudioSnapshotParameter::IsValid() const {
    return std::ranges::all_of(parameters,
                               [](const Parameter& each) { return each.snapshot && each.weight > 0; });
}

// Names are only checked for being there, not for whether such an event or parameter exists. An
// event without actions passes, so it may serve just to set parameters or trigger others.
bool AudioEvent::IsValid() const {
    const auto hasEvent = [](const AudioEventTrigger& trigger) { return !trigger.audioEvent.empty(); };
    return std::ranges::all_of(actions, &AudioContainer::IsValid) && snapshotParameter.IsValid() &&
           std::ranges::none_of(gameParameters,
                                [](const auto& setter) { return setter.parameter.empty(); }) &&
           std::ranges::all_of(onStarted, hasEvent) && std::ranges::all_of(onFinished, hasEvent);
}

// With a max of 10, 5 gives 0.5, 12 gives 1 and -3 gives 0. A max of 0 gives 0 instead of a
// division by zero.
float AudioGameParameter::GetNormalize(float value) const {
    return max != 0 ? std::clamp(value / max, 0.0f, 1.0f) : 0;
}

// One value can move several mixer parameters, each along its own curve. On the default linear
// curve, 5 of 10 sets 0.5.
void AudioGameParameter::Apply(SoundMixer& mixer, float value) const {
    for (const auto& [parameter, curve] : controlCurves)
        mixer.SetParameter(parameter, curve.At(GetNormalize(value)));
}

void AudioFadingParameter::Describe(Description& fade) {
    using Self = AudioFadingParameter;
    fade.Add<&Self::curve, &Self::duration>();
}

// The defaults of pause and resume are copied from stop and play when the object is made, so
// setting stop later doesn't change pause.
void FadeParameters::Describe(Description& fades) {
    using Self = FadeParameters;
    fades.Add<&Self::play, &Self::stop, &Self::pause, &Self::resume>();
}

// The custom curve reaches the source only if the mode is RollOff::Custom.
void Audio3DSettings::Describe(Description& settings) {
    using Self = Audio3DSettings;
    settings.Add<&Self::dopplerLevel, &Self::rollOffMode, &Self::minDistance, &Self::maxDistance,
                 &Self::rollOffCustomCurve>();
}

void AudioData::Describe(Description& data) {
    using Self = AudioData;
    data.Add<&Self::clip, &Self::mixerGroup, &Self::volume, &Self::instancesLimit, &Self::loop, &Self::delay,
             &Self::pitch, &Self::priority, &Self::spatialBlend, &Self::settings3D, &Self::fadeParameters,
             &Self::unloadWhenStopped, &Self::silence>();
}

void AudioContainer::Describe(Description& container) {
    using Self = AudioContainer;
    container.Add<&Self::type, &Self::data, &Self::silence, &Self::isRandom, &Self::isLooping>();
}

// Both fields are inherited from WeightedSnapshot; Parameter adds only this description.
void AudioSnapshotParameter::Parameter::Describe(Description& parameter) {
    using Self = Parameter;
    parameter.Add<&Self::snapshot, &Self::weight>();
}

void AudioSnapshotParameter::Describe(Description& snapshots) {
    using Self = AudioSnapshotParameter;
    snapshots.Add<&Self::parameters, &Self::duration, &Self::rollbackToLastSnapshotIfStopped>();
}

void AudioEventTrigger::Describe(Description& trigger) {
    using Self = AudioEventTrigger;
    trigger.Add<&Self::audioEvent, &Self::type>();
}

void AudioGameParameterSetter::Describe(Description& setter) {
    using Self = AudioGameParameterSetter;
    setter.Add<&Self::parameter, &Self::value>();
}

void AudioEvent::Describe(Description& event) {
    using Self = AudioEvent;
    event.Add<&Self::actions, &Self::snapshotParameter, &Self::gameParameters, &Self::onStarted,
              &Self::onFinished>();
}

void AudioParameterCurve::Describe(Description& control) {
    using Self = AudioParameterCurve;
    control.Add<&Self::parameter, &Self::curve>();
}

void AudioGameParameter::Describe(Description& parameter) {
    using Self = AudioGameParameter;
    parameter.Add<&Self::min, &Self::max, &Self::defaultValue, &Self::controlCurves>();
}

// The mixer is null by default and AudioBank::Read refuses that, so settings must name one.
void AudioSettings::Describe(Description& settings) {
    using Self = AudioSettings;
    settings.Add<&Self::mainAudioMixer, &Self::entrySnapshot, &Self::audioInstancesLimit>();
}

}  // namespace Velmora
