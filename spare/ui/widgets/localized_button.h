#pragma once

#include <functional>

#include "ui/text/localized_text.h"

namespace Velmora {

// Stands beside a button.
class LocalizedButton : public Component {
public:
    Ref<LocalizedText> buttontext;

    void Init(std::function<void()> listenerCallback);  // the only listener from now on
    void ShowButton() { Object().SetActive(true); }
    void HideButton() { Object().SetActive(false); }
    void LocalizeButton(const std::string& key) { buttontext->LocalizeKey(key); }
    static void Describe(Description& button);
};

}  // namespace Velmora
