/*
 * Turns requests for entities into questions to the database and the contents that return into
 * entities. A ForwardedRequest carries the original request along, so OnContents knows whom to
 * answer. Synchronous requests are built and answered there; others wait in pendingBuilderDatas,
 * where OnUpdate works them off from the front. Templates come from the providers and must be
 * registered before contents that name them are built.
 */
#include "simulation/entities/game_entity_template_service.h"

#include <limits>

#include "core/log/debug_tools.h"
#include "engine/base/guard.h"
#include "schema/database/basic_infos.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

namespace {

void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<GameEntityTemplateService>(status);
}

}  // namespace

// The question to the database carries the request that it serves.
struct GameEntityTemplateService::ForwardedRequest : DatabaseContentByIdRequest {
    // Shared ownership keeps the original request alive until Answer has used it, which can be
    // many frames later.
    std::shared_ptr<const GameEntityByIdRequest> entityRequest;
};

void GameEntityTemplateService::SetupCommunicatorCallback() {
    On(&GameEntityTemplateService::OnIdentifierRequest);
    On(&GameEntityTemplateService::OnEntityRequest);
    On(&GameEntityTemplateService::OnContents);
}

void GameEntityTemplateService::OnRegister(GameEntityTemplateServiceProvider& provider) {
    for (const auto& [id, entityTemplate] : provider.Templates()) {
        // try_emplace leaves an existing entry untouched, so the provider that came first keeps
        // the id.
        if (templates.try_emplace(id, entityTemplate).second) continue;
        throw KeyError(
            Format("You are trying to add a template with an UniqueId, {0}, that already exist in the "
                   "templates list",
                   id));
    }
}

void GameEntityTemplateService::OnUnregister(GameEntityTemplateServiceProvider& provider) {
    // A provider that was refused must not take the template of the first one along.
    for (const auto& [id, entityTemplate] : provider.Templates()) {
        const auto known = templates.find(id);
        // Comparing the pointers tells whose template it is, as two providers can declare the same
        // id but never share the object.
        if (known != templates.end() && known->second == entityTemplate) templates.erase(id);
    }
}

void GameEntityTemplateService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    templates.clear();
    // Requests still waiting here are dropped without an answer. Their contents belong to the time
    // before the restart, and the templates to build them are gone.
    pendingBuilderDatas.clear();
    // Makes OnContents ignore responses until a new request is forwarded, and lets the first such
    // request report its loading status again.
    hasForwarded = false;
    ServiceCommunicatorBehaviour::OnRestartNotice(notice);
}

void GameEntityTemplateService::OnIdentifierRequest(const DatabaseIdentifierRequest& request) {
    DatabaseIdentifierResponse response;
    for (const auto& [id, entityTemplate] : templates) {
        if (auto identifier = entityTemplate->DefineIdentifier()) {
            response.identifiers.push_back(std::move(identifier));
        } else {
            // The template is left out of the response, so the others can still be joined.
            DebugTools::LogError("Two modules of the template '{0}' join the same rows", id);
        }
    }
    Reply(request, std::move(response));
}

void GameEntityTemplateService::OnEntityRequest(const GameEntityByIdRequest& request) {
    // The exchange sets the flag and returns its old value, so the status is sent for the first
    // request only, until a restart clears the flag.
    if (!std::exchange(hasForwarded, true)) Report(LoadingTrackingStatus::HasLoadedPrerequisite);
    ForwardedRequest forwarded;
    forwarded.CopyFrom(request);
    // OnContents chooses between building at once and queueing by the original request, so the
    // forwarded one has to run in the same mode.
    forwarded.SetSynchronous(request.IsSynchronous());
    forwarded.entityRequest = Keep(request);
    Send(std::move(forwarded));
}

void GameEntityTemplateService::OnContents(const DatabaseContentByIdResponse& response) {
    if (!hasForwarded) return;  // asked before a restart
    Report(LoadingTrackingStatus::HasLoadedMain);
    BuilderData build{Keep(response), response.RequestAs<ForwardedRequest>().entityRequest};
    build.results.reserve(response.content.size());
    if (!build.entityRequest->IsSynchronous()) return pendingBuilderDatas.push_back(std::move(build));

    // A synchronous caller can't wait for a later frame, so this budget lets a single Build call
    // get through all the contents.
    int budget = std::numeric_limits<int>::max();
    Build(build, budget);
    Answer(build);
    // Queued requests may still be open; in that case OnUpdate reports the end when it has emptied
    // the queue.
    if (pendingBuilderDatas.empty()) Report(LoadingTrackingStatus::Finished);
}

void GameEntityTemplateService::OnUpdate() {
    if (pendingBuilderDatas.empty()) return;
    // The budget is shared by all requests of this frame. With two requests of 60 contents each,
    // the first takes 60 and is answered, the second gets 40 and stays at the front, and the next
    // frame builds its last 20.
    int budget = MAX_ENTITY_BUILT_PER_FRAME;
    for (int completed = 0; !pendingBuilderDatas.empty(); ++completed) {
        if (completed > MAX_REQUEST_BUILT_PER_FRAME || !Build(pendingBuilderDatas.front(), budget)) return;
        Answer(pendingBuilderDatas.front());
        pendingBuilderDatas.pop_front();
    }
    // Reached only when the queue has run empty, since a frame that stops early returns from
    // inside the loop.
    Report(LoadingTrackingStatus::Finished);
}

// Can be called repeatedly for the same build: contentTracker remembers where to go on, and the
// caller's budget is lowered in place. A response without contents is complete at once, even with
// no budget left.
bool GameEntityTemplateService::Build(BuilderData& build, int& budget) {
    const auto& contents = build.databaseResponse->content;
    for (; build.contentTracker < contents.size() && budget > 0; ++build.contentTracker, --budget) {
        const CompositeContent& content = *contents[build.contentTracker];
        const auto found = templates.find(content.Identifier().TemplateId());
        if (found == templates.end()) {
            DebugTools::LogError(
                "Couldn't create an instance of GameEntity using the compositeContent with id {0}",
                content.GetUniqueId());
            // Still runs the loop's step, so a content without a template is passed over for good
            // and costs one unit of the budget. The results can thus be fewer than the contents,
            // and positions in the two lists need not agree.
            continue;
        }
        // One broken entity must not hold up the requests behind it.
        Guard("building an entity",
              [&] { build.results.push_back(GameEntity::Create(*found->second, content)); });
    }
    return build.contentTracker == contents.size();
}

void GameEntityTemplateService::Answer(BuilderData& build) {
    const auto response =
        std::static_pointer_cast<GameEntityByIdResponse>(build.entityRequest->GetResponse());
    // Moving empties the build's results, so a build can be answered only once. OnUpdate removes
    // it from the queue right afterwards.
    response->content = std::move(build.results);
    response->SetSynchronous(build.entityRequest->IsSynchronous());
    Send(response);
}

}  // namespace Velmora
