/*
 * Declares the provider that keeps no condition sets of its own and only sees to it that the
 * buckets for them exist.
 */
#pragma once

#include "engine/base/ordered_set.h"
#include "simulation/access/content_access_service_provider.h"

namespace Velmora {

// Creates a bucket for each context, when the first content of that context registers.
class ContentAccessDispatcherServiceProvider final : public ContentAccessServiceProvider {
public:
    void Init() override;
    bool RegisterEntity(Tag accessType, const std::shared_ptr<GameEntity>& entity,
                        const std::shared_ptr<ConditionSet>& set) override;

    const std::vector<UniqueId>& AutoloadedProviders() const { return autoloadedProviders; }
    const OrderedSet<UniqueId>& CreatedProviders() const { return createdProviders; }

private:
    void CreateNewProvider(const UniqueId& contextId);

    // Init creates these without waiting for a content to register.
    const std::vector<UniqueId> autoloadedProviders = {UniqueId::Create<Tags::Feature>()};
    // Ids are only added, so a context that was seen once doesn't get a second bucket.
    OrderedSet<UniqueId> createdProviders;
};

}  // namespace Velmora
