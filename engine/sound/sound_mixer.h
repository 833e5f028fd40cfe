#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/base/ordered_map.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

class SoundMixer;

// Sounds that get louder and quieter together. All volumes go from 0 (silent) to 1 (as recorded) and are
// multiplied on the way up.
class SoundGroup {
public:
    const std::string& Name() const { return name; }
    float Volume() const;  // with all groups above it, at this moment

private:
    friend class SoundMixer;
    std::string name;
    const SoundMixer* mixer = nullptr;
    const SoundGroup* parent = nullptr;
    float volume = 1;
    float parameter = 1;
    float from = 1, to = 1;  // the snapshots' part, while the mixer changes and afterwards
};

// Volumes of some groups for a mood of the game; the others stay at 1.
struct SoundSnapshot {
    std::string name;
    OrderedMap<std::string, float> volumes;
};

struct WeightedSnapshot {
    std::shared_ptr<const SoundSnapshot> snapshot;
    float weight = 1;
};

// The groups of the game's sounds, an asset ending in ".mixer.yaml":
//
//   groups:
//     - name: All
//     - { name: Music, in: All, volume: 0.7 }
//   parameters: { MusicVolume: Music }   # what code may set, and whose volume it is
//   snapshots:
//     Ceremony: { Music: 0.3 }
//
// Other assets name its groups and snapshots as "Sounds/Main:Music".
class SoundMixer {
public:
    static std::shared_ptr<SoundMixer> Read(const TextNode& text);

    // These throw a KeyError that tells which name is unknown.
    const SoundGroup& Group(std::string_view name) const;
    std::shared_ptr<const SoundSnapshot> Snapshot(std::string_view name) const;
    void SetParameter(std::string_view name, float value);

    // Goes to the average of some snapshots, from wherever the volumes are now.
    void ChangeTo(std::span<const WeightedSnapshot> snapshots, float seconds);

private:
    friend class SoundGroup;
    float Change() const;  // how far the last one has got, from 0 to 1

    OrderedMap<std::string, std::unique_ptr<SoundGroup>> groups;
    OrderedMap<std::string, SoundGroup*> parameters;
    OrderedMap<std::string, std::shared_ptr<const SoundSnapshot>> snapshots;
    double changeStart = 0;
    float changeSeconds = 0;
};

template <>
struct FieldKind<std::shared_ptr<const SoundGroup>> {
    static void Read(std::shared_ptr<const SoundGroup>& value, const TextNode& text, FieldContext& context);
    static std::string Write(const std::shared_ptr<const SoundGroup>& value);
};

template <>
struct FieldKind<std::shared_ptr<const SoundSnapshot>> {
    static void Read(std::shared_ptr<const SoundSnapshot>& value, const TextNode& text,
                     FieldContext& context);
    static std::string Write(const std::shared_ptr<const SoundSnapshot>& value);
};

}  // namespace Velmora
