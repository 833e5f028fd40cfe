#pragma once

#include "core/loading/loading_messages.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/ui/image.h"

namespace Velmora {

// Covers everything while the game is being loaded, and shows how far it is. It stands in the first scene and
// stays for the whole run.
class LoadingScreen : public CommunicatorBehaviour {
public:
    bool IsShown() const { return panel && panel->IsActive(); }

    void OnCreated() override;
    void OnUpdate() override;

    static void Describe(Description& screen);

protected:
    void SetupCommunicatorCallback() override;

private:
    void Show();

    Ref<SceneObject> panel;
    Ref<Image> bar;
    float minimumTime = 1;  // seconds; a flash of a screen would only irritate

    float reached = 0;  // what the bar moves to, 1 when all is loaded
    double shownFor = 0;
};

}  // namespace Velmora
