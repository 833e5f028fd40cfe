/*
 * Shows a bubble for each property with a city problem and tells the player about a new one.
 * Messages drive the handler, which keeps its bubbles in a map by property id. A tap, or a message
 * that asks for the property's problem, runs the bubble's OnClick, which sends the problem on with
 * fresh rewards. OnUpdate sends the notification later, once the city has rested long enough.
 */
#include "features/citizens/bubbles/city_problem_bubbles.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "features/citizens/problems/city_problem_messages.h"
#include "features/citizens/problems/city_problem_service.h"
#include "messages/city_problems.h"
#include "messages/dialogs.h"
#include "messages/locations.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void CityProblemBubbleVisual::Init(const ShowCityProblemBubbleDirect& problem) {
    open = {.cityProblemModule = problem.cityProblemModule, .cityProblemPropertyLoc = problem.propertyLoc};
    picture->SetUniqueId(problem.propertyId);
    BaseBubbleVisual::Init(problem.position);
    // The id under which the bubble is registered is the problem's content id plus the tag. It is
    // kept in a field because OnDestroyed must unregister the same pair of id and transform, and
    // OnClick names it in the tap action.
    uniqueIdLocation = problem.cityProblemModule->ContentId();
    uniqueIdLocation.AddTag(Tags::WorldDoober);
    RegisterUniqueIdLocationMessage::Send(uniqueIdLocation, anchorTransform);
}

void CityProblemBubbleVisual::OnClick() {
    AudioService::Post(clickSound);
    // The city may have risen since the bubble came, and the game pays by its level.
    open.rewards = CityProblemService::Instance()->Provider().GetRewards(*open.cityProblemModule, false);
    MessageCommunicator& communicator = Bus();
    communicator.Send(OpenCityProblemDirect(open));
    GameActionMessage::Broadcast<Tags::Tap>(communicator, {uniqueIdLocation});
}

void CityProblemBubbleVisual::OnDestroyed() {
    UnregisterUniqueIdLocationMessage::Send(uniqueIdLocation, anchorTransform);
}

void CityProblemBubbleVisual::Describe(Description& bubble) {
    using Self = CityProblemBubbleVisual;
    BaseBubbleVisual::Describe(bubble);
    bubble.Add<&Self::anchorTransform, &Self::picture>();
}

void CityProblems::SetupCommunicatorCallback() {
    On(&CityProblems::Show);
    On<RemoveCityProblemBubbleOfPropertyDirect>([this](const auto& remove) { Remove(remove.propertyId); });
    On<OpenCityProblemOfProperty>([this](const auto& open) {
        const auto bubble = cityProblemBubbleVisuals.find(open.propertyId);
        // Takes the same path as a tap, with its sound and its Tap action. A property without a
        // bubble is ignored.
        if (bubble != cityProblemBubbleVisuals.end()) bubble->second->Open();
    });
    On<RemoveAllCityProblemBubblesDirect>(&CityProblems::DestroyAllDoobers);
}

void CityProblems::Show(const ShowCityProblemBubbleDirect& show) {
    // A second message for the same property leaves the first bubble as it is.
    if (cityProblemBubbleVisuals.contains(show.propertyId)) return;
    const auto bubble =
        cityProblemBubbleVisualBlueprint->Instantiate(&Object()).Get<CityProblemBubbleVisual>();
    bubble->Init(show);
    cityProblemBubbleVisuals[show.propertyId] = bubble;
    // Holds one bubble, so if several come before the notification goes out, it names the last one
    // shown.
    news = bubble;
    rest.Begin();
}

void CityProblems::OnUpdate() {
    if (!news) return;
    constexpr double LongEnough = 0.5;  // for what else opens when the city comes into view
    if (!rest.HasLasted(LongEnough)) return;
    const auto text = [](const std::string& key, const std::vector<std::string>& items = {}) {
        return LocalizationService::GetDynamicValue(key, items);
    };
    // PropertyLoc is itself a key, so it is translated first and then put into the sentence.
    Send(DirectNotification{.requestMessage = text("CITYPROBLEM_NEWS", {text(news->PropertyLoc())}),
                            .requestSubtext = text("CITYPROBLEM_WAY", {text("HUD_SERVICES")})});
    // Makes each piece of news go out once.
    news = nullptr;
}

void CityProblems::Remove(const UniqueId& propertyId) {
    if (!cityProblemBubbleVisuals.contains(propertyId)) return;
    cityProblemBubbleVisuals.at(propertyId)->Destroy();
    cityProblemBubbleVisuals.erase(propertyId);
}

void CityProblems::DestroyAllDoobers() {
    // The map is already empty when the first bubble is destroyed.
    for (const auto& [id, bubble] : std::exchange(cityProblemBubbleVisuals, {})) bubble->Destroy();
}

void CityProblems::Describe(Description& handler) {
    handler.Add<&CityProblems::cityProblemBubbleVisualBlueprint>();
}

}  // namespace Velmora
