/*
 * Makes sure that each context has one bucket, which does the actual work. Init creates those that
 * are wanted from the start, and RegisterEntity creates the others from the context part of a
 * content's id. The dispatcher never takes a set itself, so it returns false even after creating a
 * bucket.
 */
#include "simulation/access/content_access_dispatcher_service_provider.h"

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "simulation/access/content_access_bucket_service_provider.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void ContentAccessDispatcherServiceProvider::Init() {
    for (const UniqueId& contextId : autoloadedProviders) CreateNewProvider(contextId);
}

bool ContentAccessDispatcherServiceProvider::RegisterEntity(Tag, const std::shared_ptr<GameEntity>& entity,
                                                            const std::shared_ptr<ConditionSet>&) {
    // The new bucket comes after this one in the service's list, and is asked next.
    CreateNewProvider(GetContentId(entity->ContentId()));
    return false;
}

void ContentAccessDispatcherServiceProvider::CreateNewProvider(const UniqueId& contextId) {
    // An id without any context tags filters down to an empty one and gets no bucket.
    if (contextId.IsEmpty() || createdProviders.contains(contextId)) return;
    createdProviders.insert(contextId);
    SceneObject& object = Application::Current().GetWorld().Create(contextId.RawValue(), &Object());
    object.Add<ContentAccessBucketServiceProvider>().SetContextId(contextId);
}

}  // namespace Velmora
