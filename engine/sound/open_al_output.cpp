/*
 * Keeps a set of OpenAL voices in step with the list of sounds it is handed. The constructor opens
 * a device and makes its context current, which has to happen before the first voice is made. Hear
 * then ends the voices whose id is gone, starts those that are new and refreshes all that remain.
 * With a loopback device nothing reaches a loudspeaker; Listen renders the samples instead.
 */
#include "engine/sound/open_al_output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <map>

#include "engine/base/error.h"
#include "engine/sound/sound_clip.h"

namespace Velmora {

namespace {

// Both the loopback context and the count in Listen use this rate. If they differed, a second
// asked for would not be a second heard.
constexpr int MemoryRate = 44100;

// A voice of the library with the samples it plays. They are copied for each: short sounds are small, and
// long ones are rare.
struct AlVoice {
    AlVoice(const SoundSamples& samples, double time) {
        alGenBuffers(1, &buffer);
        // The size is in bytes, two for each 16-bit value.
        alBufferData(buffer, samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     samples.values.data(), static_cast<ALsizei>(samples.values.size() * 2), samples.rate);
        alGenSources(1, &source);
        alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
        alSourcef(source, AL_SEC_OFFSET, static_cast<float>(time));
        // The volume holds the distance already; only the direction is left to hear.
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(source, AL_ROLLOFF_FACTOR, 0);
    }
    // A voice owns its two OpenAL names, so a copy would delete them twice. This rules out moving
    // as well, which is why the map builds voices in place.
    AlVoice(const AlVoice&) = delete;
    ~AlVoice() {
        // The source goes first, because OpenAL refuses to delete a buffer that is still attached
        // to one.
        alDeleteSources(1, &source);
        alDeleteBuffers(1, &buffer);
    }

    void Set(const Voice& voice) {
        alSourcef(source, AL_GAIN, voice.volume);
        alSourcef(source, AL_PITCH, voice.pitch);
        alSourcei(source, AL_LOOPING, voice.loop);
        // Forward is +z in a Voice, but OpenAL's listener looks along -z by default: straight
        // ahead, (0, 0, 1), becomes (0, 0, -1). OpenAL places mono buffers only; stereo ones
        // ignore the position.
        alSource3f(source, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);
    }

    ALuint buffer = 0;
    ALuint source = 0;
};

}  // namespace

struct OpenAlOutput::System {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::map<std::int64_t, AlVoice> voices;

    ~System() {
        // Deleting sources and buffers needs the current context. Left to the member's own
        // destructor, it would come after the context is gone.
        voices.clear();
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
};

OpenAlOutput::OpenAlOutput(Device device) : system(std::make_unique<System>()) {
    constexpr ALCint memoryFormat[] = {ALC_FORMAT_CHANNELS_SOFT,
                                       ALC_STEREO_SOFT,
                                       ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,
                                       ALC_FREQUENCY,
                                       MemoryRate,
                                       0};
    const bool inMemory = device == Device::Memory;
    system->device = inMemory ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    if (system->device) system->context = alcCreateContext(system->device, inMemory ? memoryFormat : nullptr);
    // When this throws, the system member is already built, so its destructor still closes
    // whatever was opened.
    if (!system->context || !alcMakeContextCurrent(system->context))
        throw StateError("This machine has no sound");
}

OpenAlOutput::~OpenAlOutput() = default;

void OpenAlOutput::Hear(std::span<const Voice> wanted) {
    // Destroying the entry ends its sound. A source that was started again has a new id, so its
    // old voice goes here too.
    std::erase_if(system->voices, [&](const auto& entry) {
        return std::ranges::find(wanted, entry.first, &Voice::id) == wanted.end();
    });
    for (const Voice& voice : wanted) {
        // A voice is built only for an unknown id, so the time counts just once, as the starting
        // point. After that OpenAL moves on by itself.
        const auto [entry, isNew] = system->voices.try_emplace(voice.id, *voice.clip->Samples(), voice.time);
        entry->second.Set(voice);
        // Playing starts after Set, so that the first samples already have their volume, pitch and
        // direction.
        if (isNew) alSourcePlay(entry->second.source);
    }
}

std::vector<float> OpenAlOutput::Listen(double seconds) {
    // Counts moments, not values: half a second is 22050 moments and 44100 floats.
    const int count = static_cast<int>(seconds * MemoryRate);
    std::vector<float> heard(count * 2);
    alcRenderSamplesSOFT(system->device, heard.data(), count);
    return heard;
}

}  // namespace Velmora
