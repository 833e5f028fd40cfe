#pragma once

#include "engine/scene/component.h"
#include "services/audio/audio_service.h"

namespace Velmora {

// The sounds of the flight over the city; its timeline calls the operations.
class MapIntroSound : public Component {
public:
    void PlayMapIntroMusic() { music = AudioService::Post(mapIntroMusic); }
    void PlayMapIntroAmbiance() { AudioService::Post(introAmbiance); }
    void PlayMapIntroWoosh() { AudioService::Post(introWoosh); }
    void StopIntroMusic() { AudioService::Stop(music); }

    static void Describe(Description& sound);

private:
    std::string mapIntroMusic, introAmbiance, introWoosh;
    AudioEventReference music;
};

}  // namespace Velmora
