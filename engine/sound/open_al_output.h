#pragma once

#include "engine/sound/sounds.h"

namespace Velmora {

// Plays through the machine's loudspeakers, or into memory.
class OpenAlOutput : public SoundOutput {
public:
    enum class Device { Loudspeakers, Memory };

    // Throws a StateError when the machine has no sound.
    explicit OpenAlOutput(Device device = Device::Loudspeakers);
    ~OpenAlOutput() override;

    void Hear(std::span<const Voice> voices) override;

    // What would have been heard next, left and right side by side. Only of a memory.
    std::vector<float> Listen(double seconds);

private:
    struct System;
    std::unique_ptr<System> system;
};

}  // namespace Velmora
