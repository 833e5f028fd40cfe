/*
 * Gives a mini-game its sound, texts and save through one component. The base handles the save
 * through a reference, and the template at the end owns the concrete one. A game can also replace
 * the local adapter and the reactions to readiness and a forced loss.
 */
#pragma once

#include <memory>

#include "features/minigames/core/minigame_adapter.h"
#include "features/minigames/core/minigame_controller.h"
#include "features/minigames/core/minigame_save.h"

namespace Velmora {

// The component that joins a game's controller to the MinigameFacade. A game only names its save:
//
//   class SchoolMinigameFacade : public MinigameFacadeFor<SchoolMinigameSave> {};
class BaseMinigameFacade : public Component, public IAudio, public ILocalization {
public:
    using IAudio::PlaySound;
    using IAudio::StopSound;

    // Must name one lasting object, since the controller and the facade are each handed the result
    // of a separate call.
    virtual BasicMinigameSave& Save() = 0;

    void PlaySound(const std::string& soundName) override;
    void StopSound(const std::string& soundName) override;
    std::string GetLocalizedText(const std::string& key,
                                 const std::vector<std::string>& formatItems) override;

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;
    static void Describe(Description& facade);

protected:
    virtual std::unique_ptr<IMinigameAdapter> MakeLocalAdapter() const;
    virtual void OnMinigameReady();
    virtual void OnForceLose();

    Ref<MinigameController> gameController;

private:
    void Initialize(MinigameFacade& facade);
    void Terminate();
    void LoadSavedData();

    bool useLocalAdapter = false;  // in place of the host's, for development
    std::string logChannel = "[Dummy Minigame Test]";
    std::unique_ptr<IMinigameAdapter> adapter;
    // Null until OnCreated, so sounds and texts can be asked for only after that.
    MinigameFacade* minigameFacade = nullptr;
};

template <class TSave>
class MinigameFacadeFor : public BaseMinigameFacade {
public:
    TSave& Save() override { return save; }

private:
    TSave save;
};

}  // namespace Velmora
