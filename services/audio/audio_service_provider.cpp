/*
 * Finds the audio banks, loads those that the current city needs and merges them into one bank for
 * the service. Each bank found becomes an entry; LoadWhatIsWanted starts the loads, and
 * OnLoadCompleted adds each result. A change of context unloads other cities' banks and takes
 * their contents out of the merged bank again.
 */
#include "services/audio/audio_service_provider.h"

#include "core/log/debug_tools.h"
#include "services/audio/audio_service.h"

namespace Velmora {

namespace {

struct AudioResourceHasChanged : ScriptableResourcesHaveChanged<AudioBank> {};

// An empty result marks something global, which is wanted in all cities.
UniqueId CityOf(const UniqueId& id) {
    return id.Is(Tags::Global) ? UniqueId() : UniqueId::Filter(Tags::CityName, id);
}

// Compares values as well as ids, because Add keeps the first of two equal ids. Unloading the bank
// that came second must not remove what the first one supplied.
template <class Map>
void RemoveFrom(Map& all, const Map& some) {
    for (const auto& [id, value] : some)
        if (const auto found = all.find(id); found != all.end() && found->second == value) all.erase(id);
}

}  // namespace

std::shared_ptr<RequestCallbackOnChange> AudioServiceProvider::GetResourceChangeRequest() {
    auto request = Message::Create<RequestCallbackOn<AudioResourceHasChanged>>();
    request->Init(ResourceKeywords());
    return request;
}

void AudioServiceProvider::OnResourceChanged(AudioService&,
                                             const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    const auto* banks = response->As<AudioResourceHasChanged>();
    if (!banks) return;
    hasAnswer = true;
    for (const auto& reference : banks->references) {
        // The callback has to be in place before LoadWhatIsWanted starts the load.
        reference->SetLoadCompleted(this, &AudioServiceProvider::OnLoadCompleted);
        entries.push_back({reference, CityOf(UniqueId(reference->Loader().FileName()))});
    }
    LoadWhatIsWanted();
}

// Unloading goes first, since cities may use the same ids and Add would refuse the new city's
// while the old ones are there.
void AudioServiceProvider::SetContext(const UniqueId& context) {
    if (context.IsEmpty()) return;
    currentContext = CityOf(context);
    for (Entry& entry : entries)
        if (!entry.city.IsEmpty() && entry.city != currentContext) Unload(entry);
    LoadWhatIsWanted();
}

// An answer without banks counts as loaded, so nobody waits for sounds that don't exist.
AudioProviderLoadingStatus AudioServiceProvider::LoadingStatus() const {
    using enum AudioProviderLoadingStatus;
    if (!hasAnswer) return NotStarted;
    return std::ranges::any_of(entries, &Entry::isPending) ? Loading : Loaded;
}

void AudioServiceProvider::LoadWhatIsWanted() {
    for (Entry& entry : entries) {
        if (entry.bank || entry.isPending || !(entry.city.IsEmpty() || entry.city == currentContext))
            continue;
        entry.isPending = true;
        entry.reference->LoadAsync();
    }
}

void AudioServiceProvider::OnLoadCompleted(const std::shared_ptr<Reference>& reference) {
    const auto entry = std::ranges::find(entries, reference, &Entry::reference);
    // A load that completes after its entry was unloaded or cleared is ignored, or the old city's
    // sounds would be merged in late.
    if (entry == entries.end() || !std::exchange(entry->isPending, false)) return;
    entry->bank = reference->TypedResource();
    if (!entry->bank) {
        DebugTools::LogError("The sounds of {0} stay silent", reference->Loader().Location());
        // The empty bank marks the entry as done. Without it, the next call of LoadWhatIsWanted
        // would try the failed load again.
        entry->bank = std::make_shared<AudioBank>();
    }
    Add(*entry->bank);
}

void AudioServiceProvider::Add(const AudioBank& bank) {
    for (const auto& [id, event] : bank.events) {
        if (!loaded.events.try_emplace(id, event).second)
            DebugTools::LogError("An audioEvent with Id '{0}' is already present.", id);
    }
    for (const auto& [id, parameter] : bank.gameParameters) {
        if (!loaded.gameParameters.try_emplace(id, parameter).second)
            DebugTools::LogError("A game parameter with Id '{0}' is already present.", id);
    }
    if (bank.settings && loaded.settings)
        DebugTools::LogError("AudioSettings already set. You can only have one AudioSettings");
    else if (bank.settings)
        loaded.settings = bank.settings;
}

// Clearing isPending makes OnLoadCompleted drop a load that is still under way. The settings go
// only if this bank supplied them.
void AudioServiceProvider::Unload(Entry& entry) {
    entry.isPending = false;
    entry.reference->ManualUnload();
    const auto bank = std::exchange(entry.bank, nullptr);
    if (!bank) return;
    RemoveFrom(loaded.events, bank->events);
    RemoveFrom(loaded.gameParameters, bank->gameParameters);
    if (loaded.settings == bank->settings) loaded.settings = nullptr;
}

// Without hasAnswer the status is NotStarted again until the next list of banks arrives.
void AudioServiceProvider::OnSoftRestart() {
    entries.clear();
    hasAnswer = false;
    currentContext = {};
    loaded = {};
}

void AudioServiceProvider::Describe(Description& provider) {
    using Self = AudioServiceProvider;
    provider.Add<&Self::musicParameter, &Self::sfxParameter>();
}

}  // namespace Velmora
