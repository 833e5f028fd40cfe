#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Velmora {

// Sound as numbers: 16 bits, the channels of one moment side by side.
struct SoundSamples {
    int rate = 44100;
    int channels = 1;
    std::vector<std::int16_t> values;

    double Length() const { return static_cast<double>(values.size()) / channels / rate; }
};

// A sound that can be played. Its length is always known; its samples come with the first use and can be let
// go in between.
class SoundClip {
public:
    SoundClip(std::string name, double length, std::function<SoundSamples()> read)
        : name(std::move(name)), length(length), read(std::move(read)) {}

    // A .wav file with plain 16-bit samples. Throws an AssetError when it is something else.
    static std::shared_ptr<SoundClip> Load(const std::string& path);

    const std::string& Name() const { return name; }
    double Length() const { return length; }  // in seconds

    bool IsLoaded() const { return samples != nullptr; }
    void UnloadSamples() { samples = nullptr; }
    const std::shared_ptr<const SoundSamples>& Samples();

private:
    std::string name;
    double length;
    std::function<SoundSamples()> read;
    std::shared_ptr<const SoundSamples> samples;
};

}  // namespace Velmora
