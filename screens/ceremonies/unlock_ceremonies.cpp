/*
 * Queues the ceremony for a plot that was bought, given or upgraded, and plays it when its turn
 * comes. SendPropertyUnlock does the lasting work at once: it enqueues, announces the purchase and
 * asks for a save, so none of that waits for the ceremony. OnStartCeremony later chooses between
 * the full view and a short effect on the lot itself. A gifted lot is covered when queued, and the
 * short path takes the cover off again.
 */
#include "screens/ceremonies/unlock_ceremonies.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "data/save/save_soon.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/world.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/visual_city/visual_city.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

namespace {

// Null when there is no visual city, as well as when the city finds no such lot, so callers have
// to test the result.
Ref<VisualProperty> FindOnScreen(const UniqueId& lot) {
    const auto city = Application::Current().GetWorld().FindFirst<VisualCity>();
    return city ? city->FindProperty(lot) : nullptr;
}

// Of the city's stations, or of its utilities.
bool IsFirstOfItsKind(const UniqueId& id) {
    // An id that isn't a railroad is counted among the utilities, so ask this for those two kinds
    // only. Exactly one owned gives true; with two owned, or with no city, it is false.
    const auto city = Application::Current().GetWorld().FindFirst<WorldCity>();
    const UniqueId kind =
        id.Is(Tags::Railroad) ? UniqueId::Create<Tags::Railroad>() : UniqueId::Create<Tags::Utility>();
    return city && std::ranges::count_if(city->GetPropertiesDictionary(), [&](const auto& entry) {
                       return entry.first.Is(kind) && entry.second->IsPropertyOwned();
                   }) == 1;
}

void Cover(VisualProperty& lot, bool isCovered) {
    lot.OverridePropertyLockState(isCovered ? PropertyLockState::LockedByCard : PropertyLockState::None);
    if (lot.RequiresVisualGrid()) lot.RefreshStatus();
}

}  // namespace

// The parameter has been moved from by the time tilesNumber is set, so the size is read through
// the member, which is declared earlier and therefore initialized first. The entity must not be
// null.
PropertyUnlockCeremony::PropertyUnlockCeremony(std::shared_ptr<GameEntity> property, bool isAnUpgrade,
                                               bool isGift)
    : BaseCeremony(CeremonyType::PropertyUnlock),
      propertyEntity(std::move(property)),
      isAnUpgrade(isAnUpgrade),
      isGift(isGift),
      tilesNumber(propertyEntity->Require<PropertyModule>().RetrieveSize()) {}

void PropertyUnlockCeremony::SendPropertyUnlock(std::shared_ptr<GameEntity> propertyEntity, bool isAnUpgrade,
                                                bool isGift) {
    MessageCommunicator& communicator = Bus();
    const auto ceremony =
        std::make_shared<PropertyUnlockCeremony>(std::move(propertyEntity), isAnUpgrade, isGift);
    communicator.Send(EnqueueCeremony{.ceremony = ceremony});

    // The parameter was moved into the ceremony, so the id has to come from there.
    const UniqueId id = ceremony->propertyEntity->ContentId();
    // The party that hands it over comes first.
    if (const auto lot = isGift ? FindOnScreen(id) : nullptr) Cover(*lot, true);
    // Not left to the view: the lot is paid for, and the game may end before the camera has got there.
    if (ceremony->Level() == PROPERTY_PURCHASED_LEVEL)
        communicator.Broadcast(PropertyWasPurchased{.uniqueId = id});
    SaveSoon();
    // The purchase has been announced and the save requested by now; the first lot skips just the
    // game action.
    if (ceremony->IsFirstLotOfTheGame()) return;
    // The level decides which action is sent, not isAnUpgrade: 1 is an acquisition, anything else
    // an upgrade.
    if (ceremony->Level() == PROPERTY_PURCHASED_LEVEL)
        GameActionMessage::Broadcast<Tags::AcquireProperty>(communicator, {id});
    else
        GameActionMessage::Broadcast<Tags::UpgradeProperty>(communicator, {id});
}

int PropertyUnlockCeremony::Level() const {
    return propertyEntity->Require<CardModule>().Level();
}

bool PropertyUnlockCeremony::IsFirstLotOfTheGame() const {
    // Both tests are needed: the same lot at level 2 is an ordinary upgrade.
    return propertyEntity->ContentId() == UniqueId("AC_Property_Brown_Terrain01") &&
           Level() == PROPERTY_PURCHASED_LEVEL;
}

void PropertyUnlockCeremony::OnStartCeremony() {
    const bool bearsBuildings = !propertyEntity->Require<PropertyModule>().IsRentBonusGenerator();
    // This branch doesn't complete the ceremony, unlike the short path below, which has no view to
    // wait for.
    if (!isGift || bearsBuildings || IsFirstOfItsKind(propertyEntity->ContentId()))
        return Send(OpenPropertyUnlockCeremonyView{});
    // Up to four come with one level: the camera needn't fly to each.
    if (const auto lot = FindOnScreen(propertyEntity->ContentId())) {
        Cover(*lot, false);
        lot->SpawnUnlockPropertyVfx();
    }
    CompleteCeremony();
}

void PropertyUnlockCeremony::OnCleanCeremony() {
    GameActionMessage::Broadcast<Tags::Close, Tags::PropertyCeremony>(Communicator());
}

}  // namespace Velmora
