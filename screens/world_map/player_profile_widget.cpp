/*
 * Asks for the player when it starts, and shows the name and piece from the answer. A confirmed
 * change of settings later replaces the piece alone.
 */
#include "screens/world_map/player_profile_widget.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/label.h"
#include "messages/player.h"
#include "services/localization/localization_service.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void PlayerProfileWidget::Describe(Description& widget) {
    using Self = PlayerProfileWidget;
    widget.Add<&Self::playerName, &Self::token>();
}

void PlayerProfileWidget::SetupCommunicatorCallback() {
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        const std::string& name = response.playerProxy->Name();
        // A player without a name gets a localized substitute, so the label isn't left blank.
        playerName->SetText(name.empty() ? LocalizationService::GetDynamicValue("PROFILE_UNNAMED") : name);
        token->SetUniqueId(UniqueId(response.playerProxy->Picture()));
    });
    On<PlayerSettingsConfirmed>(
        [this](const PlayerSettingsConfirmed& settings) { token->SetUniqueId(UniqueId(settings.token)); });
}

void PlayerProfileWidget::OnCreated() {
    // Keeps the label empty until the answer has come.
    playerName->SetText("");
}

void PlayerProfileWidget::OnStart() {
    Send(PlayerProxyRequest{});
}

}  // namespace Velmora
