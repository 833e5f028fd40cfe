#pragma once

#include "assets/resources/resource_dependent_service.h"
#include "services/audio/audio_data.h"

namespace Velmora {

class AudioService;

enum class AudioProviderLoadingStatus { NotStarted, Loading, Loaded };

// Loads the banks of the folder "Audio/": the global ones at once, those of a city while it is the context.
class AudioServiceProvider : public ResourceDependentServiceProvider<AudioService, AudioServiceProvider> {
public:
    // The game parameters behind the player's two switches.
    std::string musicParameter, sfxParameter;

    int Priority() const override { return 0; }
    std::vector<std::string> ResourceKeywords() const override { return {"Audio/"}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override;
    void OnResourceChanged(AudioService&,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;

    void SetContext(const UniqueId& context);
    AudioProviderLoadingStatus LoadingStatus() const;
    // Everything that is loaded, as one bank.
    const AudioBank& Loaded() const { return loaded; }

    static void Describe(Description& provider);

protected:
    void OnSoftRestart() override;

private:
    using Reference = ScriptableObjectResourceReference<AudioBank>;
    struct Entry {
        std::shared_ptr<Reference> reference;
        UniqueId city;  // empty for a global bank
        bool isPending = false;
        std::shared_ptr<AudioBank> bank;
    };

    void LoadWhatIsWanted();
    void OnLoadCompleted(const std::shared_ptr<Reference>& reference);
    void Add(const AudioBank& bank);
    void Unload(Entry& entry);

    std::vector<Entry> entries;
    bool hasAnswer = false;
    UniqueId currentContext;
    AudioBank loaded;
};

}  // namespace Velmora
