/*
 * Adds a debug page that shows what the audio service is doing: the mixer's current snapshot, the
 * playing events with their singles and sequences, and the game parameters. The page reads the
 * service's state anew at each draw and changes nothing in it.
 */
#include "core/debug/debug_notebook.h"
#include "engine/sound/sound_clip.h"
#include "services/audio/audio_event_runtime.h"
#include "services/audio/audio_service.h"
#include "services/audio/audio_service_provider.h"

namespace Velmora {

namespace {

// There is no current snapshot until the service has initialized itself, which happens in its
// first update with loaded audio.
std::string SnapshotText(const AudioSnapshotParameter* current) {
    if (!current) return "No snapshot in used";
    std::string text = Format(
        "Current snapshot parameter:\nRollback ?: {0} \nTransition duration: {1} \n"
        "audio mixer snapshot(s):\n",
        current->rollbackToLastSnapshotIfStopped, current->duration);
    for (const auto& each : current->parameters)
        text += Format("   name: {0}, weight: {1}\n", each.snapshot->name, each.weight);
    return text;
}

// Needs a sequence with at least one audio and an index within it, as the current audio is read
// unchecked. The total is the sum of the audios' own lengths.
std::string SequenceText(const AudioSequence& sequence) {
    double length = 0;
    std::string order;
    for (const AudioRuntime& audio : sequence.audios) {
        length += audio.GetLength();
        order += "    - " + audio.Data().clip->Name() + "\n";
    }
    const AudioRuntime& current = sequence.audios[sequence.index];
    return Format("Is playing: {0}, loop: {1}\nStatus: {2}\nTotal length: {3:N1}s\n", sequence.isPlaying,
                  sequence.isLooping, EnumName(sequence.status), length) +
           Format("Audio data playing: {0} playback: {1:N1}:{2:N1}\n", current.Data().clip->Name(),
                  current.TimeProgression(), current.GetLength()) +
           " => Audio data of the sequences (play order)\n" + order;
}

void DrawEvent(const AudioEventRuntime& event, DebugMenuContext& context) {
    // The id tells apart two playing events of the same name. The title also goes into the keys of
    // the inner categories, so that each event has its own.
    const std::string title = Format("Event ({0}) id: {1}", event.eventId, event.id);
    const auto category = context.AddCategory(title);
    if (!category) return;
    if (const auto singles = context.AddCategory(title + " singles", "Singles")) {
        for (const AudioRuntime& audio : event.singles)
            context.AddTextArea(Format("{0}, loop: {1}\nplayback: {2:N1}:{3:N1}s", audio.Data().clip->Name(),
                                       audio.Data().loop, audio.TimeProgression(), audio.GetLength()));
    }
    if (const auto sequences = context.AddCategory(title + " sequences", "Sequences"))
        for (const AudioSequence& sequence : event.sequences) context.AddTextArea(SequenceText(sequence));
}

class AudioServiceEntryMenuPage : public DebugMenuPageOf<AudioService> {
public:
    AudioServiceEntryMenuPage() : DebugMenuPageOf("Audio") {}

    void Draw(AudioService& service, DebugMenuContext& context) override {
        // Also protects the parameters below, which read the provider without a check.
        if (!service.IsAudioLoaded()) return context.AddLabel("Not loaded");
        if (const auto category = context.AddCategory("Snapshot Parameter"))
            context.AddTextArea(SnapshotText(service.CurrentSnapshot()));
        if (const auto category = context.AddCategory("Events"))
            for (const auto& event : service.EventsPlaying()) DrawEvent(*event, context);
        if (const auto category = context.AddCategory("Game parameters")) {
            for (const auto& [id, parameter] : service.GetFirstValidProvider()->Loaded().gameParameters) {
                // Initialize records the defaults just once. A parameter from a bank that came
                // later has no value until one is set, and is left out here.
                if (const auto value = AudioService::GetGameParameter(id))
                    context.AddLabel(Format("{0} value: {1} (min:{2}, max:{3}, default:{4})", id, *value,
                                            parameter->min, parameter->max, parameter->defaultValue));
            }
        }
    }
};

}  // namespace

void RegisterServicesAudioDebugComponents() {
    RegisterDebugPages<AudioServiceEntryMenuPage>("TOOL:Tools");
}

}  // namespace Velmora
