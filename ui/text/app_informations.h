#pragma once

#include <string>

#include "ui/text/localized_text.h"

namespace Velmora {

struct IPlayerInformations;

// The small print of a screen: who plays, with which backend, in which version.
struct AppInformations {
    static constexpr const char* UNKNOWN_PLAYER = "????";
    static constexpr const char* UNKNOWN_STATUS = "----";
    static constexpr const char* VERSION_TAG = "v";

    Ref<LocalizedText> titleInfosText;
    Ref<LocalizedText> backendStateText;
    Ref<Label> versionText;

    void Init() const { SetVisible(false); }
    void SetInformation(const IPlayerInformations& player) const;
    static const std::string& PlayerId();  // the last one that any screen was given

    static void Describe(Description& informations);

private:
    void SetVisible(bool isVisible) const;
};

}  // namespace Velmora
