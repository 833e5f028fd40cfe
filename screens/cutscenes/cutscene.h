#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "screens/ceremonies/cutscene_ceremony.h"
#include "services/audio/audio_service.h"

namespace Velmora {

class Director;

// On the root of the blueprint that a CutsceneCeremony carries.
class Cutscene : public CommunicatorBehaviour {
public:
    // The anchor is the place in the view below which it may put itself.
    void StartCutscene(std::shared_ptr<CutsceneCeremony> ceremony, std::function<void()> onComplete,
                       Ref<SceneObject> anchor);
    void EndCutscene();  // only the first call counts
    void SkipCutscene() { OnSkipCutscene(); }

protected:
    void SetupCommunicatorCallback() override {}
    virtual void OnStartCutscene() = 0;
    virtual void OnEndCutscene() = 0;
    virtual void OnSkipCutscene() = 0;

    std::shared_ptr<CutsceneCeremony> ceremony;
    Ref<SceneObject> cutsceneAnchor;

private:
    std::function<void()> onCutsceneComplete;
    bool hasEnded = false;
};

// Plays the timeline on its object, through a camera of its own. The ceremony brings the city's camera back.
class AnimatedCutscene : public Cutscene {
protected:
    void OnStartCutscene() override;
    void OnEndCutscene() override { Object().Destroy(); }
    void OnSkipCutscene() override;

private:
    Ref<Director> playableDirector;
};

// The flight that ends each loading of a city.
class MapIntroCutscene : public AnimatedCutscene {
public:
    void OnDestroyed() override;
    static void Describe(Description& cutscene);

private:
    void SetupCommunicatorCallback() override;
    void OnStartCutscene() override;
    void OnEndCutscene() override;

    std::string mapIntroMusic, introEndEvent;
    AudioEventReference musicSwitchEvent;
};

// Stays where the city's camera is, also while that is off: a camera below it that ends without an offset hands
// over to the city's without a jump.
class CityCameraAnchor : public Component {
public:
    void OnCreated() override { OnLateUpdate(); }
    void OnLateUpdate() override;
};

}  // namespace Velmora
