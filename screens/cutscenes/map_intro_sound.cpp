#include "screens/cutscenes/map_intro_sound.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void MapIntroSound::Describe(Description& sound) {
    sound.Add("mapIntroMusic", &MapIntroSound::mapIntroMusic);
    sound.Add("introAmbiance", &MapIntroSound::introAmbiance);
    sound.Add("introWoosh", &MapIntroSound::introWoosh);
    sound.AddOperation("PlayMapIntroMusic", &MapIntroSound::PlayMapIntroMusic);
    sound.AddOperation("PlayMapIntroAmbiance", &MapIntroSound::PlayMapIntroAmbiance);
    sound.AddOperation("PlayMapIntroWoosh", &MapIntroSound::PlayMapIntroWoosh);
    sound.AddOperation("StopIntroMusic", &MapIntroSound::StopIntroMusic);
}

}  // namespace Velmora
