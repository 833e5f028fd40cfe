/*
 * Turns posted event ids into playing sounds. A post waits in a queue, and OnUpdate moves one
 * waiting event at a time into the playing list, starts its actions and then updates all that
 * play, removing those that have ended. Events can also shift the mixer to a snapshot and back,
 * for which the earlier snapshots are kept on a stack. What the static methods do to playing
 * sounds and parameters goes through Ready, so it has no effect until the provider's banks and
 * settings are there.
 */
#include "services/audio/audio_service.h"

#include "engine/files/preferences.h"
#include "messages/game_session.h"
#include "services/audio/audio_event_runtime.h"
#include "services/audio/audio_service_provider.h"

namespace Velmora {

namespace {

// Preferences are stored under these keys, so a renamed key would no longer find what a player has
// saved.
constexpr const char* MUSIC_SETTING = "isMusicMuted";
constexpr const char* SOUND_SETTING = "isSoundMuted";

// Handles outlive a restart, and must not reach the sounds of the next service.
std::uint32_t lastEventId = 0;

double Now() {
    return Application::Current().GetClock().Time();
}

// Just the value 1 counts as muted, which is what SaveMuted writes for true; it writes 0 for
// false.
bool IsMuted(const char* setting) {
    return Application::Current().Get<Preferences>().GetInt(setting) == 1;
}

void SaveMuted(const char* setting, bool isMuted) {
    Preferences& preferences = Application::Current().Get<Preferences>();
    preferences.SetInt(setting, isMuted);
    preferences.Save();
}

// Post only queues and Stop by id only commands, so neither changes the length of eventsPlaying.
// UpdateEvents relies on that when it runs triggers in the middle of its walk.
void RunTriggers(const std::vector<AudioEventTrigger>& triggers, const Ref<SceneObject>& target) {
    for (const AudioEventTrigger& trigger : triggers) {
        if (trigger.type == AudioActionTypes::Stop)
            AudioService::Stop(trigger.audioEvent);
        else
            AudioService::Post(trigger.audioEvent, target);
    }
}

}  // namespace

AudioService::AudioService() : sourcePool(std::make_unique<AudioSourcePool>()) {}
AudioService::~AudioService() = default;

// The session's context has to arrive before the gameplay notice, because the notice hands on
// whatever is stored by then, and a provider ignores an empty context.
void AudioService::SetupCommunicatorCallback() {
    ResourceDependentService::SetupCommunicatorCallback();
    On<GameSessionOpen>([this](const GameSessionOpen& session) { currentContext = session.sessionContext; });
    On<AudioProxyRequest>([this](const AudioProxyRequest& request) { Reply(request, {.audioProxy = this}); });
    On<GameLoadingGameplayNotice>([this] {
        if (!GetFirstValidProvider()) return;
        for (AudioServiceProvider& provider : GetAllValidProviders()) provider.SetContext(currentContext);
        // The city posts its music once, so loading waits until that can't be refused.
        holdsLoading = true;
        // OnUpdate sends the matching Finished. Without a provider neither message is sent, so
        // loading doesn't wait for sounds.
        TaskLoadingMessage::SendStatusUpdate<AudioService>(LoadingTrackingStatus::StartedLoading);
    });
}

// Playing events are removed at once, without a Stop command, a fade or their onFinished triggers,
// so none of them can post anything into the emptied queue.
void AudioService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    eventRequest.clear();
    lastSnapshots.clear();
    if (IsAudioLoaded())
        ChangeMixer({Settings(), &Settings()->entrySnapshot}, Settings()->entrySnapshot.duration);
    while (!eventsPlaying.empty()) Remove(eventsPlaying.size() - 1);
    ResourceDependentService::OnRestartNotice(notice);
}

// The provider also counts as loaded when it found no banks at all, hence the check for settings.
// It must come last, since Settings() needs a provider.
bool AudioService::IsAudioLoaded() const {
    const AudioServiceProvider* provider = GetFirstValidProvider();
    return provider && provider->LoadingStatus() == AudioProviderLoadingStatus::Loaded && Settings();
}

// The returned pointer doesn't own the service. Callers use it within their own call and don't
// keep it.
AudioService* AudioService::Ready() {
    const Ref<AudioService> service = ExistingInstance();
    return service && service->IsAudioLoaded() ? &*service : nullptr;
}

// Dereferences the provider unchecked, so call it only where one is known to exist. Snapshots made
// from the settings share their ownership, which keeps an entry snapshot alive after its bank is
// unloaded.
const std::shared_ptr<const AudioSettings>& AudioService::Settings() const {
    return GetFirstValidProvider()->Loaded().settings;
}

AudioEventReference AudioService::Post(const std::string& eventId, Ref<SceneObject> target) {
    AudioService* service = Ready();
    if (!service) return {};
    const auto& events = service->GetFirstValidProvider()->Loaded().events;
    const auto found = events.find(eventId);
    if (found == events.end()) return {};
    auto& event = *service->eventRequest.emplace_back(std::make_unique<AudioEventRuntime>());
    // Counting up before use makes the first id 1, which leaves 0 for refused sounds.
    event.id = ++lastEventId;
    event.eventId = eventId;
    // Shares ownership of the event's data, so a sound can play to its end after its city's bank
    // is gone.
    event.parent = found->second;
    event.target = target;
    // It may be gone before its sound's turn: a new building that the player gives up.
    if (target) event.place = target->GetTransform().Position();
    return {event.id};
}

// Finds started events only. One that still waits in the queue gives nullptr, as does a refused
// reference, whose id 0 matches no event.
AudioEventRuntime* AudioService::FindPlaying(const AudioEventReference& sound) {
    if (AudioService* service = Ready()) {
        for (const auto& event : service->eventsPlaying)
            if (event->id == sound.id) return event.get();
    }
    return nullptr;
}

bool AudioService::Stop(const AudioEventReference& sound) {
    // Otherwise a loop that is stopped before its turn would play for ever.
    Invalidate(sound);
    AudioEventRuntime* event = FindPlaying(sound);
    if (event) Ready()->StopEvent(*event);
    return event;
}

// Stops all started events with this id and leaves waiting ones in the queue. One that is already
// fading out counts as stopped again, but its snapshot is rewound just once.
bool AudioService::Stop(const std::string& eventId) {
    AudioService* service = Ready();
    if (!service) return false;
    bool hasStopped = false;
    for (const auto& event : service->eventsPlaying) {
        if (event->eventId != eventId) continue;
        service->StopEvent(*event);
        hasStopped = true;
    }
    return hasStopped;
}

bool AudioService::Pause(const AudioEventReference& sound) {
    AudioEventRuntime* event = FindPlaying(sound);
    if (event) event->Command(AudioMediaStatus::Pause, Now());
    return event;
}

bool AudioService::Resume(const AudioEventReference& sound) {
    AudioEventRuntime* event = FindPlaying(sound);
    if (event) event->Command(AudioMediaStatus::Resume, Now());
    return event;
}

// Empty for a sound that was refused, still waits or has been removed after its end.
std::optional<AudioMediaStatus> AudioService::GetEventStatus(const AudioEventReference& sound) {
    const AudioEventRuntime* event = FindPlaying(sound);
    return event ? std::optional(event->MediaStatus()) : std::nullopt;
}

// Goes past Ready, so that a waiting sound can be dropped even while banks are being loaded.
void AudioService::Invalidate(const AudioEventReference& sound) {
    if (const Ref<AudioService> service = ExistingInstance())
        std::erase_if(service->eventRequest, [&](const auto& event) { return event->id == sound.id; });
}

// The hold on loading is released before the check for settings. Otherwise a missing provider, or
// banks without settings, would keep the game loading for ever.
void AudioService::OnUpdate() {
    const AudioServiceProvider* provider = GetFirstValidProvider();
    if (holdsLoading && (!provider || provider->LoadingStatus() == AudioProviderLoadingStatus::Loaded)) {
        holdsLoading = false;
        TaskLoadingMessage::SendStatusUpdate<AudioService>(LoadingTrackingStatus::Finished);
    }
    if (!IsAudioLoaded()) return;
    if (!std::exchange(isInitialized, true)) Initialize();
    // Starting comes before updating, so a new event gets its first update in the frame in which
    // it starts.
    if (!eventRequest.empty()) StartNext();
    UpdateEvents();
}

// Defaults are just recorded here and not applied to the mixer. ApplyMutes follows, so that the
// player's saved switches replace the defaults of their two parameters.
void AudioService::Initialize() {
    for (const auto& [id, parameter] : GetFirstValidProvider()->Loaded().gameParameters)
        gameParameterValues[id] = parameter->defaultValue;
    ApplyMutes();
    // The first event with a snapshot needs one to return to.
    ChangeMixer({Settings(), &Settings()->entrySnapshot}, 0);
}

void AudioService::StartNext() {
    // The reference is to the event itself and not to its slot in the vector, so it stays valid
    // when the vector grows.
    AudioEventRuntime& event = *eventsPlaying.emplace_back(std::move(eventRequest.front()));
    eventRequest.pop_front();
    const AudioEvent& parent = *event.parent;
    for (const AudioContainer& action : parent.actions) event.AddAction(action, *sourcePool, Object());
    event.Command(AudioMediaStatus::Play, Now());
    // The event is already in the playing list, so a Stop trigger with its own id would reach it
    // too.
    RunTriggers(parent.onStarted, event.target);
    UpdateInstanceLimits();

    // These values go to the mixer without being stored, so GetGameParameter keeps returning the
    // earlier one.
    for (const auto& [parameter, value] : parent.gameParameters) ApplyParameter(parameter, value);
    if (parent.snapshotParameter.IsEmpty()) return;
    event.rewindSnapshotIfStopped = parent.snapshotParameter.rollbackToLastSnapshotIfStopped;
    TransitionTo({event.parent, &parent.snapshotParameter});
}

// Walks from the back because Remove(i) shifts what comes after i. With three events, removing
// index 1 moves the last to 1, and that one has already had its update.
void AudioService::UpdateEvents() {
    for (std::size_t i = eventsPlaying.size(); i-- > 0;) {
        AudioEventRuntime& event = *eventsPlaying[i];
        if (event.Update(Now())) continue;
        RewindFor(event);
        // Must run before Remove, which destroys the event whose parent and target are read here.
        RunTriggers(event.parent->onFinished, event.target);
        Remove(i);
        UpdateInstanceLimits();
    }
}

// The event stays in the list until Update reports its end, which leaves time for a fade. The
// snapshot rewinds now, alongside that fade.
void AudioService::StopEvent(AudioEventRuntime& event) {
    event.Command(AudioMediaStatus::Stop, Now());
    RewindFor(event);
}

// The sources go back to the pool first, since erasing destroys the runtime that knows them.
void AudioService::Remove(std::size_t index) {
    for (const AudioRuntime* audio : eventsPlaying[index]->Audios()) sourcePool->Release(audio->Source());
    eventsPlaying.erase(eventsPlaying.begin() + static_cast<std::ptrdiff_t>(index));
}

// Only the newest are heard. The others play on in silence, and come back when there is room.
void AudioService::UpdateInstanceLimits() {
    std::map<const AudioData*, int> counts;
    // Counts audios across all events, newest first. With a limit of 2 and A, B and C started in
    // that order, C takes place 1, B 2 and A 3, so A falls silent.
    int position = 0;
    for (auto event = eventsPlaying.rbegin(); event != eventsPlaying.rend(); ++event) {
        const std::vector<AudioRuntime*> audios = (*event)->Audios();
        for (auto audio = audios.rbegin(); audio != audios.rend(); ++audio) {
            const AudioData& data = (*audio)->Data();
            // The limit of a sound is counted per AudioData object, and below 1 means none. A
            // sound silenced by its own limit still takes a place in the overall count.
            const bool fitsItsOwn = data.instancesLimit < 1 || ++counts[&data] <= data.instancesLimit;
            (*audio)->SetAudible(++position <= Settings()->audioInstancesLimit && fitsItsOwn);
        }
    }
}

// Remembers the snapshot being left, unless it is on top of the stack already or is the one being
// entered. From entry E to M and then N, the stack becomes E, M.
void AudioService::TransitionTo(const Snapshot& snapshot) {
    const bool isStacked = !lastSnapshots.empty() && lastSnapshots.back() == currentSnapshot;
    if (!isStacked && snapshot != currentSnapshot) lastSnapshots.push_back(currentSnapshot);
    ChangeMixer(snapshot, snapshot->duration);
}

// Clearing the flag makes a stop followed by the event's end rewind once. An empty stack falls
// back to the entry snapshot.
void AudioService::RewindFor(AudioEventRuntime& event) {
    if (!std::exchange(event.rewindSnapshotIfStopped, false)) return;
    if (lastSnapshots.empty()) lastSnapshots.push_back({Settings(), &Settings()->entrySnapshot});
    // The way back takes as long as the snapshot being left asks for. The pop has to follow,
    // because the top is passed by reference.
    ChangeMixer(lastSnapshots.back(), currentSnapshot->duration);
    lastSnapshots.pop_back();
}

// A snapshot without mixer parameters still becomes the current one, but the mixer stays as it
// was.
void AudioService::ChangeMixer(const Snapshot& snapshot, float seconds) {
    currentSnapshot = snapshot;
    const std::vector<WeightedSnapshot> targets(snapshot->parameters.begin(), snapshot->parameters.end());
    if (!targets.empty()) Settings()->mainAudioMixer->ChangeTo(targets, seconds);
}

void AudioService::SetGameParameter(const std::string& parameter, float value) {
    AudioService* service = Ready();
    if (!service || !service->GetFirstValidProvider()->Loaded().gameParameters.contains(parameter)) return;
    service->gameParameterValues[parameter] = value;
    service->ApplyParameter(parameter, value);
}

std::optional<float> AudioService::GetGameParameter(const std::string& parameter) {
    const AudioService* service = Ready();
    if (!service || !service->gameParameterValues.contains(parameter)) return std::nullopt;
    return service->gameParameterValues.find(parameter)->second;
}

// Ids that no loaded bank has are skipped, which matters for the parameters an event lists, as
// StartNext doesn't check them.
void AudioService::ApplyParameter(const std::string& parameter, float value) {
    const auto& parameters = GetFirstValidProvider()->Loaded().gameParameters;
    if (const auto found = parameters.find(parameter); found != parameters.end())
        found->second->Apply(*Settings()->mainAudioMixer, value);
}

// Saving comes first, because ApplyMutes reads the switch back from the preferences.
void AudioService::SetMusicIsMuted(bool value) {
    SaveMuted(MUSIC_SETTING, value);
    ApplyMutes();
}
void AudioService::SetSoundIsMuted(bool value) {
    SaveMuted(SOUND_SETTING, value);
    ApplyMutes();
}
bool AudioService::GetIsMusicMuted() const {
    return IsMuted(MUSIC_SETTING);
}
bool AudioService::GetIsSoundMuted() const {
    return IsMuted(SOUND_SETTING);
}

// A switch flipped before the sounds are loaded isn't lost: it is saved, and Initialize calls this
// again. A muted group gets 0 and an audible one 1.
void AudioService::ApplyMutes() {
    if (!IsAudioLoaded()) return;
    SetGameParameter(GetFirstValidProvider()->musicParameter, GetIsMusicMuted() ? 0 : 1);
    SetGameParameter(GetFirstValidProvider()->sfxParameter, GetIsSoundMuted() ? 0 : 1);
}

}  // namespace Velmora
