#include "services/audio/audio_data.h"

#include <sstream>

#include "core/log/debug_tools.h"
#include "engine/animation/curve_text.h"
#include "engine/assets/field_kinds.h"
#include "engine/sound/sound_clip.h"

namespace Velmora {

namespace {

template <class T>
T ReadRecord(const TextNode& text) {
    T record;
    FieldContext context;
    FieldKind<T>::Read(record, text, context);
    return record;
}

// An event that only plays one clip is written as that clip's data.
std::shared_ptr<const AudioEvent> ReadEvent(const TextNode& text, const TextNode* mixerGroup) {
    AudioEvent event = text.Find("clip") ? AudioEvent{.actions = {{.data = {ReadRecord<AudioData>(text)}}}}
                                         : ReadRecord<AudioEvent>(text);
    if (!event.IsValid()) text.Fail("an action lacks its clips or has too many, or a name is missing");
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
            try {
                const auto event = ReadEvent(entry, text.Find("mixerGroup"));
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
    throw ArgumentError("Index:" + std::to_string(static_cast<int>(status)) + " is out of range");
}

bool AudioContainer::IsValid() const {
    return !data.empty() && (type == ContainerTypes::Single || data.size() <= LongestSequence) &&
           std::ranges::all_of(data, [](const AudioData& each) { return each.clip != nullptr; });
}

bool AudioSnapshotParameter::IsValid() const {
    return std::ranges::all_of(parameters,
                               [](const Parameter& each) { return each.snapshot && each.weight > 0; });
}

bool AudioEvent::IsValid() const {
    const auto hasEvent = [](const AudioEventTrigger& trigger) { return !trigger.audioEvent.empty(); };
    return std::ranges::all_of(actions, &AudioContainer::IsValid) && snapshotParameter.IsValid() &&
           std::ranges::none_of(gameParameters,
                                [](const auto& setter) { return setter.parameter.empty(); }) &&
           std::ranges::all_of(onStarted, hasEvent) && std::ranges::all_of(onFinished, hasEvent);
}

float AudioGameParameter::GetNormalize(float value) const {
    return max != 0 ? std::clamp(value / max, 0.0f, 1.0f) : 0;
}

void AudioGameParameter::Apply(SoundMixer& mixer, float value) const {
    for (const auto& [parameter, curve] : controlCurves)
        mixer.SetParameter(parameter, curve.At(GetNormalize(value)));
}

void AudioFadingParameter::Describe(Description& fade) {
    fade.Add("curve", &AudioFadingParameter::curve);
    fade.Add("duration", &AudioFadingParameter::duration);
}

void FadeParameters::Describe(Description& fades) {
    fades.Add("play", &FadeParameters::play);
    fades.Add("stop", &FadeParameters::stop);
    fades.Add("pause", &FadeParameters::pause);
    fades.Add("resume", &FadeParameters::resume);
}

void Audio3DSettings::Describe(Description& settings) {
    settings.Add("dopplerLevel", &Audio3DSettings::dopplerLevel);
    settings.Add("rollOffMode", &Audio3DSettings::rollOffMode);
    settings.Add("minDistance", &Audio3DSettings::minDistance);
    settings.Add("maxDistance", &Audio3DSettings::maxDistance);
    settings.Add("rollOffCustomCurve", &Audio3DSettings::rollOffCustomCurve);
}

void AudioData::Describe(Description& data) {
    data.Add("clip", &AudioData::clip);
    data.Add("mixerGroup", &AudioData::mixerGroup);
    data.Add("volume", &AudioData::volume);
    data.Add("instancesLimit", &AudioData::instancesLimit);
    data.Add("loop", &AudioData::loop);
    data.Add("delay", &AudioData::delay);
    data.Add("pitch", &AudioData::pitch);
    data.Add("priority", &AudioData::priority);
    data.Add("spatialBlend", &AudioData::spatialBlend);
    data.Add("settings3D", &AudioData::settings3D);
    data.Add("fadeParameters", &AudioData::fadeParameters);
    data.Add("unloadWhenStopped", &AudioData::unloadWhenStopped);
    data.Add("silence", &AudioData::silence);
}

void AudioContainer::Describe(Description& container) {
    container.Add("type", &AudioContainer::type);
    container.Add("data", &AudioContainer::data);
    container.Add("silence", &AudioContainer::silence);
    container.Add("isRandom", &AudioContainer::isRandom);
    container.Add("isLooping", &AudioContainer::isLooping);
}

void AudioSnapshotParameter::Parameter::Describe(Description& parameter) {
    parameter.Add("snapshot", &Parameter::snapshot);
    parameter.Add("weight", &Parameter::weight);
}

void AudioSnapshotParameter::Describe(Description& snapshots) {
    snapshots.Add("parameters", &AudioSnapshotParameter::parameters);
    snapshots.Add("duration", &AudioSnapshotParameter::duration);
    snapshots.Add("rollbackToLastSnapshotIfStopped",
                  &AudioSnapshotParameter::rollbackToLastSnapshotIfStopped);
}

void AudioEventTrigger::Describe(Description& trigger) {
    trigger.Add("audioEvent", &AudioEventTrigger::audioEvent);
    trigger.Add("type", &AudioEventTrigger::type);
}

void AudioGameParameterSetter::Describe(Description& setter) {
    setter.Add("parameter", &AudioGameParameterSetter::parameter);
    setter.Add("value", &AudioGameParameterSetter::value);
}

void AudioEvent::Describe(Description& event) {
    event.Add("actions", &AudioEvent::actions);
    event.Add("snapshotParameter", &AudioEvent::snapshotParameter);
    event.Add("gameParameters", &AudioEvent::gameParameters);
    event.Add("onStarted", &AudioEvent::onStarted);
    event.Add("onFinished", &AudioEvent::onFinished);
}

void AudioParameterCurve::Describe(Description& control) {
    control.Add("parameter", &AudioParameterCurve::parameter);
    control.Add("curve", &AudioParameterCurve::curve);
}

void AudioGameParameter::Describe(Description& parameter) {
    parameter.Add("min", &AudioGameParameter::min);
    parameter.Add("max", &AudioGameParameter::max);
    parameter.Add("defaultValue", &AudioGameParameter::defaultValue);
    parameter.Add("controlCurves", &AudioGameParameter::controlCurves);
}

void AudioSettings::Describe(Description& settings) {
    settings.Add("mainAudioMixer", &AudioSettings::mainAudioMixer);
    settings.Add("entrySnapshot", &AudioSettings::entrySnapshot);
    settings.Add("audioInstancesLimit", &AudioSettings::audioInstancesLimit);
}

}  // namespace Velmora
