#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/routine/routine.h"

namespace Velmora {

// Starts the game as if the program had just begun: throws away every object, also those that survive the
// usual restart, and loads the first scene. Put it on an object of its own and have the game saved; it waits
// for the end of the save.
class TemporyGameRestarter : public CommunicatorBehaviour {
public:
    void OnCreated() override;

    // Answers whether there were none left.
    static bool CleanupServicesAndProvidersInScene();

protected:
    void SetupCommunicatorCallback() override;

private:
    Routine Restart();
    static Routine LoadAlone(std::string scene);
    bool DestroyTheRest();

    bool hasSaved = false;
};

}  // namespace Velmora
