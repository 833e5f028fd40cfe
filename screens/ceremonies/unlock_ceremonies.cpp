#include "screens/ceremonies/unlock_ceremonies.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

PropertyUnlockCeremony::PropertyUnlockCeremony(std::shared_ptr<GameEntity> property, bool isAnUpgrade)
    : BaseCeremony(CeremonyType::PropertyUnlock),
      propertyEntity(std::move(property)),
      isAnUpgrade(isAnUpgrade),
      tilesNumber(propertyEntity->Require<PropertyModule>().RetrieveSize()) {}

void PropertyUnlockCeremony::SendPropertyUnlock(std::shared_ptr<GameEntity> propertyEntity,
                                                bool isAnUpgrade) {
    MessageService::DefaultCommunicator().Send(EnqueueCeremony{
        .ceremony = std::make_shared<PropertyUnlockCeremony>(std::move(propertyEntity), isAnUpgrade)});
}

void PropertyUnlockCeremony::OnCleanCeremony() {
    GameActionMessage::Broadcast<Tags::Close, Tags::PropertyCeremony>(Communicator());
}

}  // namespace Velmora
