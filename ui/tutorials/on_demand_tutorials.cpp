#include "ui/tutorials/on_demand_tutorials.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/navigation.h"
#include "messages/tutorials.h"

namespace Velmora {

void OnDemandTutorialLauncher::Describe(Description& launcher) {
    using Self = OnDemandTutorialLauncher;
    launcher.Add<&Self::tutorialUniqueId, &Self::contextUniqueId, &Self::infoButtonUniqueIdComponentType>();
}

void OnDemandTutorialLauncher::OnCreated() {
    cooldown.ReactivateCooldown();
    if (uniqueId.IsEmpty()) uniqueId = UniqueId(tutorialUniqueId);
    Object().Get<Button>()->clicked.Add(this, &OnDemandTutorialLauncher::OnTap);
}

void OnDemandTutorialLauncher::SetUniqueId(const UniqueId& id) {
    uniqueId = id;
    Object().SetActive(!id.IsEmpty());
}

void OnDemandTutorialLauncher::LaunchOnDemandTutorial() {
    MessageCommunicator& bus = Bus();
    GameActionMessage::Broadcast<Tags::Tap>(bus, {ToUniqueId(infoButtonUniqueIdComponentType)});
    bus.Broadcast(ShowTempCityHudViewButton{});
    bus.Send(CloseMissionView{});
    bus.Send(StartTutorialByIdMessage{.tutorialUniqueId = uniqueId,
                                      .contextUniqueId = ToUniqueId(contextUniqueId)});
}

}  // namespace Velmora
