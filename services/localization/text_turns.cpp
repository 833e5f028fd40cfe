#include "services/localization/text_turns.h"

#include <algorithm>

#include "engine/app/application.h"

namespace Velmora {

namespace {

struct ShownTexts {
    std::vector<std::string> keys;  // the latest comes last
};

std::vector<std::string>& Shown() {
    return Application::Current().Get<ShownTexts>().keys;
}

}  // namespace

void TextTurns::Sort(std::vector<std::string>& keys) {
    std::ranges::stable_sort(keys, {}, [](const std::string& key) {
        const auto shown = std::ranges::find(Shown(), key);
        return shown == Shown().end() ? -1 : shown - Shown().begin();
    });
}

void TextTurns::Note(const std::string& key) {
    std::erase(Shown(), key);
    Shown().push_back(key);
}

std::string TextTurns::Next(std::vector<std::string> keys) {
    Sort(keys);
    Note(keys.at(0));
    return keys[0];
}

}  // namespace Velmora
