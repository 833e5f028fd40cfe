/*
 * Registers the component types of the waterworks game, its board and pipe pictures included, in
 * one call.
 */
#include "features/minigames/waterworks/pipe_picture.h"
#include "features/minigames/waterworks/waterworks_game_controller.h"

namespace Velmora {

void RegisterFeaturesMinigamesWaterworksComponents() {
    RegisterComponents<WaterworksMinigameFacade, WaterworksGameController, PipeBoard, PipePicture>();
}

}  // namespace Velmora
