/*
 * Declares the difficulty scale and the narrow sound and text services that a game is given, so
 * that it depends on no concrete provider.
 */
#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/enum.h"

namespace Velmora {

class MinigameSave;

// ReadLevels accepts the numbers 0 to 2, so a new value needs that range widened.
enum class Difficulties { Easy, Medium, Hard };

class IAudio {
public:
    virtual void PlaySound(const std::string& soundName) = 0;
    virtual void StopSound(const std::string& soundName) = 0;

    // The name of the enumerator is the name of the sound.
    template <class M>
        requires std::is_enum_v<M>
    void PlaySound(M audioEvent) {
        // The name is a string, so this picks the virtual overload and doesn't recurse.
        PlaySound(EnumName(audioEvent));
    }
    template <class M>
        requires std::is_enum_v<M>
    void StopSound(M audioEvent) {
        StopSound(EnumName(audioEvent));
    }

protected:
    ~IAudio() = default;
};

class ILocalization {
public:
    virtual std::string GetLocalizedText(const std::string& key,
                                         const std::vector<std::string>& formatItems = {}) = 0;

protected:
    ~ILocalization() = default;
};

}  // namespace Velmora
