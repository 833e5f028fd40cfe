/*
 * Reads .wav files and hands out their samples on demand. Load goes through the whole file once
 * for its length and throws the samples away. Samples calls the clip's reading function when
 * nothing is held, and keeps the result until it is unloaded. ReadWave walks the chunks, needs the
 * format before the data, and stops at the first data chunk.
 */
#include "engine/sound/sound_clip.h"

#include <cstring>
#include <filesystem>

#include "engine/assets/assets.h"
#include "engine/files/files.h"

namespace Velmora {

namespace {

static_assert(std::endian::native == std::endian::little, "The samples of .wav files are copied as they are");

// A .wav file is a row of chunks, each with a name of four letters and a size.
SoundSamples ReadWave(const std::string& path) {
    const std::string bytes = ReadFile(path);
    const auto fail = [&](const char* what) { throw AssetError("'" + path + "' " + what); };
    // The second argument only names the type to read. The bytes are copied, since a number may
    // lie at an address that doesn't suit its type.
    const auto number = [&]<class T>(std::size_t place, T value) {
        if (place + sizeof(T) > bytes.size()) fail("ends too early");
        std::memcpy(&value, bytes.data() + place, sizeof(T));
        return value;
    };
    if (bytes.compare(0, 4, "RIFF") != 0 || bytes.compare(8, 4, "WAVE") != 0) fail("is no .wav file");

    // A rate of 0 means that no format has been read yet; the data chunk below relies on it.
    SoundSamples samples{.rate = 0};
    // The first chunk follows the 12 bytes of "RIFF", a size and "WAVE". Each has a head of 8
    // bytes, and fewer than that at the end are ignored.
    for (std::size_t place = 12; place + 8 <= bytes.size();) {
        const std::string chunk = bytes.substr(place, 4);
        const std::size_t size = number(place + 4, std::uint32_t());
        place += 8;
        if (chunk == "fmt ") {
            samples.channels = number(place + 2, std::uint16_t());
            samples.rate = number(place + 4, std::int32_t());
            // Format 1 is uncompressed PCM, and the number at 14 is the bits of a sample.
            const bool isPlain =
                number(place, std::uint16_t()) == 1 && number(place + 14, std::uint16_t()) == 16;
            if (!isPlain || samples.channels < 1 || samples.channels > 2 || samples.rate <= 0)
                fail("has to hold 16-bit samples of one or two channels");
        } else if (chunk == "data") {
            if (!samples.rate) fail("has samples before their format");
            // The chunk may claim more than the file has; then what is there is taken.
            const std::size_t present = std::min(size, bytes.size() - place);
            // Rounds down to whole moments, so that no channel lacks its last value: 11 bytes of
            // stereo are 5 values, 2 moments, and so 4 values.
            samples.values.resize(present / 2 / samples.channels * samples.channels);
            std::memcpy(samples.values.data(), bytes.data() + place, samples.values.size() * 2);
            return samples;
        }
        // Chunks are padded to an even size: one of 5 bytes is followed by the next after 6.
        place += size + size % 2;
    }
    fail("has no samples");
    return samples;
}

}  // namespace

std::shared_ptr<SoundClip> SoundClip::Load(const std::string& path) {
    // Read once for its length; that also tells now, and not at the first use, what is wrong with it.
    const double length = ReadWave(path).Length();
    // Only the path is kept, so the file has to be there still when the samples are needed.
    return std::make_shared<SoundClip>(std::filesystem::path(path).stem().string(), length,
                                       [path] { return ReadWave(path); });
}

const std::shared_ptr<const SoundSamples>& SoundClip::Samples() {
    // The answer refers to the clip's own pointer, which UnloadSamples empties. Whoever needs the
    // samples for longer has to copy the pointer.
    if (!samples) samples = std::make_shared<const SoundSamples>(read());
    return samples;
}

}  // namespace Velmora
