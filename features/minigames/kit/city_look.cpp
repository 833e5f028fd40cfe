/*
 * Asks for the session data when created, and on the answer swaps the meshes below its object for
 * those of the city opened last. For a city other than London or Paris the meshes stay as they
 * are.
 */
#include "features/minigames/kit/city_look.h"

#include <algorithm>

#include "core/ids/unique_id.h"
#include "engine/assets/field_kinds.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "messages/game_session.h"

namespace Velmora {

void CityLook::Describe(Description& look) {
    using Self = CityLook;
    look.Add<&Self::seaside, &Self::london, &Self::paris>();
}

void CityLook::SetupCommunicatorCallback() {
    On<GetSessionGameDataResponse>([this](const GetSessionGameDataResponse& session) {
        const UniqueId& city = session.lastCityOpened;
        if (city.Is(Tags::London)) Wear(london);
        if (city.Is(Tags::Paris)) Wear(paris);
    });
}

void CityLook::OnCreated() {
    Send(GetSessionGameDataRequest{});
}

void CityLook::Wear(const Models& models) {
    // Inactive objects are included, so that what appears later has the right model too.
    for (const auto& renderer : Object().GetAllBelow<MeshRenderer>(Include::Inactive)) {
        const auto model = std::ranges::find(seaside, renderer->mesh);
        // The index in seaside picks the replacement: the mesh at index 2 becomes models.at(2),
        // which throws if that list is shorter.
        if (model != seaside.end()) renderer->mesh = models.at(model - seaside.begin());
    }
}

}  // namespace Velmora
