#include "screens/ceremonies/unlock_ceremonies.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "core/save/save_messages.h"
#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "messages/world.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

PropertyUnlockCeremony::PropertyUnlockCeremony(std::shared_ptr<GameEntity> property, bool isAnUpgrade)
    : BaseCeremony(CeremonyType::PropertyUnlock),
      propertyEntity(std::move(property)),
      isAnUpgrade(isAnUpgrade),
      tilesNumber(propertyEntity->Require<PropertyModule>().RetrieveSize()) {}

void PropertyUnlockCeremony::SendPropertyUnlock(std::shared_ptr<GameEntity> propertyEntity,
                                                bool isAnUpgrade) {
    MessageCommunicator& communicator = Bus();
    const auto ceremony = std::make_shared<PropertyUnlockCeremony>(std::move(propertyEntity), isAnUpgrade);
    communicator.Send(EnqueueCeremony{.ceremony = ceremony});

    // Not left to the view: the lot is paid for, and the game may end before the camera has got there.
    const UniqueId id = ceremony->propertyEntity->ContentId();
    if (ceremony->Level() == PROPERTY_PURCHASED_LEVEL)
        communicator.Broadcast(PropertyWasPurchased{.uniqueId = id});
    // The lot is saved already. What follows from it shouldn't wait for the next regular save.
    GetTweens().DelayedCall(nullptr, 0.2f, [] { Bus().Broadcast(MandatorySaveMessage{}); });
    if (ceremony->IsFirstLotOfTheGame()) return;
    if (ceremony->Level() == PROPERTY_PURCHASED_LEVEL)
        GameActionMessage::Broadcast<Tags::AcquireProperty>(communicator, {id});
    else
        GameActionMessage::Broadcast<Tags::UpgradeProperty>(communicator, {id});
}

int PropertyUnlockCeremony::Level() const {
    return propertyEntity->Require<CardModule>().Level();
}

bool PropertyUnlockCeremony::IsFirstLotOfTheGame() const {
    return propertyEntity->ContentId() == UniqueId("AC_Property_Brown_Terrain01") &&
           Level() == PROPERTY_PURCHASED_LEVEL;
}

void PropertyUnlockCeremony::OnCleanCeremony() {
    GameActionMessage::Broadcast<Tags::Close, Tags::PropertyCeremony>(Communicator());
}

}  // namespace Velmora
