/*
 * Makes the flight's sound names available as fields and its playback methods as operations, which
 * a timeline can then call.
 */
#include "screens/cutscenes/map_intro_sound.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void MapIntroSound::Describe(Description& sound) {
    using Self = MapIntroSound;
    sound.Add<&Self::mapIntroMusic, &Self::introAmbiance, &Self::introWoosh>();
    sound.AddOperation<&Self::PlayMapIntroMusic, &Self::PlayMapIntroAmbiance, &Self::PlayMapIntroWoosh,
                       &Self::StopIntroMusic>();
}

}  // namespace Velmora
