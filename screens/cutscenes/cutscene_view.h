#pragma once

#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class Cutscene;

// Plays the cutscene of one CutsceneCeremony. The back key skips it, also without a skip button.
class CutsceneView : public BaseView {
public:
    void OnCreated() override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool) override { Skip(); }

    static void Describe(Description& view);

private:
    void Play();
    void Skip();
    void OnCutsceneComplete();

    Ref<SceneObject> anchor;
    Ref<Button> skipButton;
    std::string skipButtonPressed = "Evt_Whoosh";

    Ref<Cutscene> currentCutscene;
    CeremonyCommunicationComponent link;
};

}  // namespace Velmora
