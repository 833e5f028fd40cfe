/*
 * Declares the debug page for content availability, which draws the service's buckets and keeps
 * its entry drawers by string key between draws.
 */
#pragma once

#include <map>
#include <memory>

#include "core/debug/debug_menu_page.h"
#include "simulation/access/content_availability_service.h"

namespace Velmora {

class ContentAccessBucketServiceProvider;

// Lists what each content waits for, and opens it without waiting.
class ContentAvailabilityDebugMenuPage : public DebugMenuPageOf<ContentAvailabilityService> {
public:
    ContentAvailabilityDebugMenuPage();
    // Must be defined where ProviderEntryDrawer is complete, because destroying the map deletes
    // the drawers.
    ~ContentAvailabilityDebugMenuPage() override;
    void Draw(ContentAvailabilityService& service, DebugMenuContext& context) override;

private:
    class ProviderEntryDrawer;

    void DrawBucket(ContentAccessBucketServiceProvider& bucket, DebugMenuContext& context);

    std::map<std::string, std::unique_ptr<ProviderEntryDrawer>> providerEntryDrawers;
};

}  // namespace Velmora
