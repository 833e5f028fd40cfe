/*
 * Fills three labels with the player's id, the name of the backend environment and the version of
 * the build. The id is stored with the application and not in the screen, so SetInformation first
 * updates it there and then reads it back through PlayerId.
 */
#include "ui/text/app_informations.h"

#include "assets/build_info/build_info.h"
#include "engine/ui/field_kinds.h"
#include "messages/backend.h"

namespace Velmora {

namespace {

struct KnownPlayer {
    std::string id = AppInformations::UNKNOWN_PLAYER;
};

}  // namespace

const std::string& AppInformations::PlayerId() {
    return Application::Current().Get<KnownPlayer>().id;
}

void AppInformations::SetVisible(bool isVisible) const {
    titleInfosText->Object().SetActive(isVisible);
    backendStateText->Object().SetActive(isVisible);
    versionText->Object().SetActive(isVisible);
}

void AppInformations::SetInformation(const IPlayerInformations& player) const {
    if (!player.playerId.empty()) Application::Current().Get<KnownPlayer>().id = player.playerId;
    SetVisible(true);
    const std::string& environment = player.environment.name;
    // Number formatting would put separators into an id made of digits.
    titleInfosText->LocalizeWithNoNumberFormatting({PlayerId()});
    backendStateText->LocalizeWithNoNumberFormatting({environment.empty() ? UNKNOWN_STATUS : environment});
    versionText->SetText(VERSION_TAG + BuildInfo::LoadedData().DotSeparatedFullVersion());
}

void AppInformations::Describe(Description& informations) {
    using Self = AppInformations;
    informations.Add<&Self::titleInfosText, &Self::backendStateText, &Self::versionText>();
}

}  // namespace Velmora
