/*
 * Derives context and record ids from content ids, and hands identification requests on to the
 * availability service.
 */
#include "simulation/access/content_access_service_provider.h"

#include "simulation/access/content_availability_service.h"

namespace Velmora {

UniqueId ContentAccessServiceProvider::GetContentId(const UniqueId& contentId, Tag accessType) {
    static const UniqueId sessionTags = UniqueId::Create<Tags::ISessionTag>();
    UniqueId id = sessionTags.Filter(contentId);
    // A London content gives the London context; with Tags::ContentUnlockable added, it gives
    // London_ContentUnlockable.
    if (accessType) id.AddTag(accessType);
    return id;
}

void ContentAccessServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    ContentAvailabilityService::ReceiveIdentificationFor(*this, action);
}

}  // namespace Velmora
