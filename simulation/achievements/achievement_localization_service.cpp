/*
 * Works out the texts that fill the blanks in an achievement's description. A request is normally
 * answered at once from its task type and the first objective of the mission it carries. One about
 * a specific mini-game also needs the name of a property, so it is parked in pendingRequests under
 * that property's id while the entity is fetched. The entity response then answers all requests
 * parked under that id.
 */
#include "simulation/achievements/achievement_localization_service.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/text/upper_case.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/task_modules.h"

namespace Velmora {

namespace {

std::string Localized(const std::string& key) {
    std::string text;
    // A key without a translation is shown as it is, so the blank doesn't stay empty.
    return LocalizationService::TryGetStaticValue(key, text) ? text : key;
}

// Knows the soft and the hard currency; any other id is logged and gives an empty text.
std::string ResourceName(const UniqueId& resource) {
    if (resource == ConstsFilter::ResourceSoftCurrency) return Localized("HUD_TOOLTIP_SOFTCURRENCY_TITLE");
    if (resource == ConstsFilter::ResourceHardCurrency) return Localized("HUD_TOOLTIP_HARDCURRENCY_TITLE");
    DebugTools::LogError(
        "[AchievementLocalizationHandler] {0} is not a resource. Localization key not found.", resource);
    return {};
}

std::string GetPropertyLocalizationKey(const UniqueId& color) {
    // Takes the part before the first underscore: "Brown_X" gives PROPERTYNAME_COLOR_BROWN.
    // Without an underscore, find returns npos and the whole value is used.
    return "PROPERTYNAME_COLOR_" + ToUpperAscii(color.RawValue().substr(0, color.RawValue().find('_')));
}

// The first table row that the goal matches at least partially wins; a goal that matches none
// gives an empty id.
UniqueId GetMiniGamePropertyIdFromUniqueId(const UniqueId& goal) {
    static constexpr std::pair<Tag, std::string_view> miniGameIds[] = {
        {Tags::Waterworks, "AC_Property_Utility_WaterWorks"},
        {Tags::FireStationGame, "AC_Property_Utility_FireStation"},
        {Tags::SchoolGame, "AC_Property_Utility_School"},
        {Tags::Electric, "AC_Property_Utility_Electricity"},
        {Tags::HospitalGame, "AC_Property_Utility_Hospital"},
        {Tags::PoliceStationGame, "AC_Property_Utility_PoliceStation"},
        {Tags::WasteManagementGame, "AC_Property_Utility_WasteManagement"},
        {Tags::PublicTransportGame, "AC_Property_Utility_PublicTransport"}};
    for (const auto& [game, property] : miniGameIds) {
        if (goal.Match(UniqueId(game.Name())).MatchPartially()) return UniqueId(property);
    }
    return {};
}

std::vector<std::string> DescriptionParameters(const AchievementLocalizationRequest& request) {
    // Needs a mission with at least one objective, and looks at the first alone.
    const MissionObjective& objective = *request.missionObjectiveModule->Objectives().front();
    const std::string target = std::to_string(request.objectiveTargetValue);
    const std::string repeats = std::to_string(objective.repeatCount);
    const UniqueId goal = objective.TargetGoal();
    switch (request.taskDataModule->GetTaskType()) {
        case TaskType::CollectSpecificResource:
            return {target, ResourceName(goal)};
        case TaskType::CollectRentAmountFromSpecificProperty:
            // Here the objective's own value comes first and the request's target second, unlike
            // the cases that begin with the target.
            return {Format("{0}", objective.TargetValue()), target};
        case TaskType::RepeatCollectRentFromAnyProperty:
            return {repeats};
        case TaskType::RepeatCollectRentFromSpecificProperty:
            return {repeats, goal.RawValue()};
        case TaskType::FillTiles:
            return {target, goal.RawValue(), objective.TargetContext().RawValue()};
        case TaskType::OwnSpecificProperty:
        case TaskType::UnlockCity:
            return {Localized(objective.description)};
        case TaskType::OwnAllColorSpecificProperties:
            return {Localized(GetPropertyLocalizationKey(goal))};
        case TaskType::CollectRentAmountFromAnyProperty:
        case TaskType::RepeatOpenPack:
        case TaskType::RepeatWinAuction:
        case TaskType::RepeatCompleteAnyMiniGame:
        // Gives the target alone; HandleGameEntityResponse appends the property name as the second
        // parameter.
        case TaskType::RepeatCompleteSpecificMiniGame:
        case TaskType::OwnProperties:
        case TaskType::OwnProperty:
        case TaskType::ReachCityLevel:
        case TaskType::RepeatClaimStillyard:
        case TaskType::RepeatClaimStillyardJackpot:
        case TaskType::RepeatClaimChanceCard:
        case TaskType::RepeatClaimDrummetCard:
            return {target};
        default:
            // Other task types still get a reply, with no parameters.
            return {};
    }
}

AchievementLocalizationResponse ResponseTo(const AchievementLocalizationRequest& request) {
    return {.filterId = request.filterId,
            .achievementId = request.achievementId,
            .descriptionParameters = DescriptionParameters(request)};
}

}  // namespace

void AchievementLocalizationService::SetupCommunicatorCallback() {
    On(&AchievementLocalizationService::SendLocalizedDescriptionParameters);
    On(&AchievementLocalizationService::HandleGameEntityResponse);
}

void AchievementLocalizationService::SendLocalizedDescriptionParameters(
    const AchievementLocalizationRequest& request) {
    if (request.taskDataModule->GetTaskType() != TaskType::RepeatCompleteSpecificMiniGame)
        return Reply(request, ResponseTo(request));

    const UniqueId property =
        GetMiniGamePropertyIdFromUniqueId(request.missionObjectiveModule->Objectives().front()->TargetGoal());
    auto& waiting = pendingRequests[property];
    // Keep holds on to the request, since it is answered after this handler has returned.
    waiting.push_back(Keep(request));
    // The first request for a property asks for the entity and later ones just join the list.
    // Three achievements about the same mini-game thus cause one entity request and three replies.
    if (waiting.size() == 1) Send(RequestEntities({property}));
}

void AchievementLocalizationService::HandleGameEntityResponse(const GameEntityByIdResponse& response) {
    // Each entity request sent above names a single id, so the first is the key in
    // pendingRequests.
    const UniqueId property = response.RequestAs<GameEntityByIdRequest>().UniqueIds().front();
    // Without the property the row still has to be answered, or the whole screen would wait for it.
    const auto* info = response.content.empty() ? nullptr : response.content.front()->GetModule<InfoModule>();
    // The list is emptied before the replies go out, so a later request for this property counts
    // as the first again and fetches the entity anew.
    for (const auto& request : std::exchange(pendingRequests[property], {})) {
        AchievementLocalizationResponse answer = ResponseTo(*request);
        // An empty text stands in for a missing name, which keeps the number of parameters the
        // same.
        answer.descriptionParameters.push_back(info ? Localized(info->Name()) : "");
        Reply(*request, std::move(answer));
    }
}

}  // namespace Velmora
