/*
 * Builds a tree of sound groups from text and works out their volumes when asked. Nothing is
 * updated from frame to frame: ChangeTo stores where each group starts, where it goes and when,
 * and Volume blends between the two by the clock. Groups point back to their mixer and up to their
 * parent without owning them, so the mixer has to outlive them. The field kinds at the end let
 * other assets refer to a group or snapshot by mixer and name.
 */
#include "engine/sound/sound_mixer.h"

#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

namespace {

// One template serves constant and changeable maps alike. The answer is a reference into the map,
// not a copy.
template <class Map>
auto& Lookup(Map& map, std::string_view name, const char* what) {
    const auto found = map.find(name);
    if (found == map.end())
        throw KeyError("The mixer has no " + std::string(what) + " '" + std::string(name) + "'");
    return found->second;
}

// A part of a mixer, from "Sounds/Main:Music". What it answers keeps the mixer.
template <class Find>
void ReadPart(const TextNode& text, Find find) {
    const std::string& word = text.Word();
    // The first colon divides the word: "Sounds/Main:Music" is the mixer "Sounds/Main" and the
    // part "Music".
    const auto colon = word.find(':');
    if (colon == std::string::npos)
        text.Fail("'" + word + "' has to name a mixer and its part, as in 'Sounds/Main:Music'");
    // An unknown mixer or part becomes a failure of this text, so that the message belongs to the
    // place that named it.
    try {
        find(Application::Current().Get<Assets>().Get<SoundMixer>(word.substr(0, colon)),
             word.substr(colon + 1));
    } catch (const AssetError& error) {
        text.Fail(error.what());
    } catch (const KeyError& error) {
        text.Fail(error.what());
    }
}

}  // namespace

// Multiplies its own factors with those of its parents, up to the top. For a volume of 0.7, a
// parameter of 0.5 and a change from 1 to 0.3 that is half done, the share is 0.65 and the result
// 0.2275, times the parent's.
float SoundGroup::Volume() const {
    const float share = from + (to - from) * mixer->Change();
    return volume * parameter * share * (parent ? parent->Volume() : 1);
}

std::shared_ptr<SoundMixer> SoundMixer::Read(const TextNode& text) {
    text.AllowEntries({"groups", "parameters", "snapshots"});
    auto mixer = std::make_shared<SoundMixer>();
    // Finds only groups that were read already. So a group can't be inside itself or a later one,
    // there are no circles, and the climb in Volume comes to an end.
    const auto group = [&](const TextNode& word, std::string_view name) -> SoundGroup& {
        const auto found = mixer->groups.find(name);
        if (found == mixer->groups.end()) word.Fail("there is no group '" + std::string(name) + "' above");
        return *found->second;
    };
    for (const TextNode& entry : text.Require("groups").Items()) {
        entry.AllowEntries({"name", "in", "volume"});
        // Each group has its own allocation, so the pointers from children and parameters stay
        // right while the map grows.
        auto made = std::make_unique<SoundGroup>();
        made->name = entry.Require("name").Word();
        made->mixer = mixer.get();
        if (const TextNode* above = entry.Find("in")) made->parent = &group(*above, above->Word());
        if (const TextNode* volume = entry.Find("volume"))
            made->volume = static_cast<float>(volume->AsNumber());
        // Copied, because the group is moved away in the next line and the message needs its name.
        const std::string name = made->name;
        if (!mixer->groups.try_emplace(name, std::move(made)).second)
            entry.Fail("'" + name + "' is there twice");
    }
    if (const TextNode* parameters = text.Find("parameters")) {
        for (const auto& [name, target] : parameters->Entries())
            mixer->parameters[name] = &group(target, target.Word());
    }
    if (const TextNode* snapshots = text.Find("snapshots")) {
        for (const auto& [name, volumes] : snapshots->Entries()) {
            // Looking up each target makes a snapshot with an unknown group fail here, instead of
            // being passed over silently in ChangeTo.
            SoundSnapshot snapshot{.name = name};
            for (const auto& [target, volume] : volumes.Entries())
                snapshot.volumes[group(volume, target).name] = static_cast<float>(volume.AsNumber());
            mixer->snapshots[name] = std::make_shared<const SoundSnapshot>(std::move(snapshot));
        }
    }
    return mixer;
}

const SoundGroup& SoundMixer::Group(std::string_view name) const {
    return *Lookup(groups, name, "group");
}
std::shared_ptr<const SoundSnapshot> SoundMixer::Snapshot(std::string_view name) const {
    return Lookup(snapshots, name, "snapshot");
}
void SoundMixer::SetParameter(std::string_view name, float value) {
    // Replaces the group's parameter factor and leaves its volume from the text alone. The next
    // call of Volume sees it.
    Lookup(parameters, name, "parameter")->parameter = value;
}

// Half a second into a change of two seconds this is 0.25. Without a duration it is 1, so a change
// counts at once; before the first change both ends are 1, and the groups keep their own volumes.
// Unscaled time keeps a change going at its pace when the game is slowed.
float SoundMixer::Change() const {
    const double passed = Application::Current().GetClock().UnscaledTime() - changeStart;
    return changeSeconds > 0 ? static_cast<float>(std::clamp(passed / changeSeconds, 0.0, 1.0)) : 1.0f;
}

void SoundMixer::ChangeTo(std::span<const WeightedSnapshot> targets, float seconds) {
    float weights = 0;
    for (const WeightedSnapshot& target : targets) weights += target.weight;
    // Checked before any group is touched, and before the division by the sum below.
    if (weights <= 0) throw ArgumentError("A mixer can only change to snapshots that have some weight");

    // Has to be taken before the start and duration are overwritten, since it tells how far the
    // previous change has got.
    const float change = Change();
    for (auto& [name, group] : groups) {
        // The present value becomes the new start, so that a change in the middle of another
        // doesn't jump. It needs the old target, which is cleared only afterwards.
        group->from += (group->to - group->from) * change;
        group->to = 0;
        for (const auto& [snapshot, weight] : targets) {
            const auto volume = snapshot->volumes.find(name);
            // Weights count by their share of the sum, and a group that a snapshot leaves out
            // counts as 1. With weights 1 and 3, and volumes 0.3 and none, the target is 0.25 *
            // 0.3 + 0.75 * 1 = 0.825.
            group->to += weight / weights * (volume == snapshot->volumes.end() ? 1 : volume->second);
        }
    }
    changeStart = Application::Current().GetClock().UnscaledTime();
    changeSeconds = seconds;
}

using GroupKind = FieldKind<std::shared_ptr<const SoundGroup>>;
void GroupKind::Read(std::shared_ptr<const SoundGroup>& value, const TextNode& text, FieldContext&) {
    ReadPart(text, [&](const std::shared_ptr<SoundMixer>& mixer, const std::string& name) {
        // Points to the group but shares ownership of the mixer. As long as someone holds the
        // group, its mixer and parents stay alive.
        value = {mixer, &mixer->Group(name)};
    });
}
std::string GroupKind::Write(const std::shared_ptr<const SoundGroup>& value) {
    return value ? value->Name() : "none";
}

using SnapshotKind = FieldKind<std::shared_ptr<const SoundSnapshot>>;
void SnapshotKind::Read(std::shared_ptr<const SoundSnapshot>& value, const TextNode& text, FieldContext&) {
    ReadPart(text, [&](const std::shared_ptr<SoundMixer>& mixer, const std::string& name) {
        value = mixer->Snapshot(name);
    });
}
std::string SnapshotKind::Write(const std::shared_ptr<const SoundSnapshot>& value) {
    return value ? value->name : "none";
}

}  // namespace Velmora
