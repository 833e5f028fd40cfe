#pragma once

#include <string>

namespace Velmora {

// For ids that become the keys of texts. Only the letters a to z change.
inline std::string ToUpperAscii(std::string text) {
    for (char& letter : text) {
        if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
    }
    return text;
}

}  // namespace Velmora
