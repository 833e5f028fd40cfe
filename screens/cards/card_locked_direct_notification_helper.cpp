/*
 * Tells the player why a card can't be used yet, with a notice and a sound. An unmet unlock
 * condition is reported first; otherwise the notice says that the card has still to be found. If
 * neither applies, the result is false and nothing is sent or played.
 */
#include "screens/cards/card_locked_direct_notification_helper.h"

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "messages/dialogs.h"
#include "screens/cards/card_look.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

bool CardLockedDirectNotificationHelper::TryShowCardLockedReasonDirectNotification(
    const GameEntity& card) const {
    DirectNotification notice;
    const auto* unlockability = card.GetModule<UnlockabilityModule>();
    // Checked first, so a card that is both locked and not purchased gives the lock's reason.
    if (unlockability && !unlockability->Satisfied()) {
        const CardLockReason reason = CardLockReason::Of(*unlockability);
        notice.requestMessage = LocalizationService::GetDynamicValue(buildingLockedKey);
        notice.requestSubtext = LocalizationService::GetDynamicValue(reason.key, reason.Items());
    } else {
        const auto* owned = card.GetModule<CardModule>();
        // An entity without a CardModule can't be purchased as a card, so it counts as not blocked
        // here.
        if (!owned || owned->Purchased()) return false;
        notice.requestMessage = LocalizationService::GetDynamicValue(buildingFindMeTitleKey);
        notice.requestSubtext = LocalizationService::GetDynamicValue(buildingFindMeKey);
    }
    Bus().Send(std::move(notice));
    AudioService::Post(cannotDropCard);
    return true;
}

void CardLockedDirectNotificationHelper::Describe(Description& helper) {
    using Self = CardLockedDirectNotificationHelper;
    helper.Add<&Self::buildingLockedKey, &Self::buildingFindMeTitleKey, &Self::buildingFindMeKey,
               &Self::cannotDropCard>();
}

}  // namespace Velmora
