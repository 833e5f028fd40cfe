/*
 * Draws a debug page with the current episode and its progress, and offers buttons to skip ahead.
 * Everything is read afresh from the first valid provider on each draw; a skip only broadcasts a
 * Complete action and changes no progress here.
 */
#include "simulation/narrative/debug/narrative_service_menu_page.h"

#include "core/actions/game_action_message.h"
#include "core/debug/debug_menu_context.h"
#include "core/messaging/message_service.h"
#include "core/scene/transform_extensions.h"
#include "core/text/upper_case.h"
#include "services/localization/localization_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"

namespace Velmora {

void NarrativeServiceMenuPage::Draw(NarrativeService& service, DebugMenuContext& context) {
    const NarrativeServiceProvider* provider = service.GetFirstValidProvider();
    const EpisodeNarrativeSection* episode = provider ? provider->CurrentEpisode() : nullptr;
    // Leaving here keeps the code below from dereferencing a missing provider, episode or mission
    // list.
    if (!episode || !episode->Missions()) return context.AddLabel("No narrative in the queue ....");

    const NarrativeProgress& progress = provider->Progress();
    const UniqueId episodeId = progress.GetCurrentProgressId(EnumNarrative::Episode);
    std::string name;
    // The text key is the id in upper case plus a suffix: "ep_1" becomes "EP_1_NAME".
    LocalizationService::TryGetStaticValue(ToUpperAscii(episodeId.RawValue()) + "_NAME", name);
    // One is added to show the part being played: with 2 of 5 missions completed it reads "Part 3
    // / 5".
    const std::string title =
        Format("Name: \"{0}\" Part {1} / {2}", name, episode->Missions()->NumCompletedMissions() + 1,
               episode->Missions()->NumTotalMissions());
    const std::string place = Format("Current progress: {0}", episodeId);
    context.AddLabel(title);
    context.AddLabel(place);
    if (context.AddButton("Copy to clipboard")) CopyToClipboard(title + "\n" + place);

    context.DoSpace();
    {
        // The braces limit the lifetime of this object to the one button that follows.
        const auto disabled = context.DoDisable(true);
        context.AddButton("Advance to Next Story (Not implemented yet)");
    }
    const auto complete = [&](EnumNarrative level) {
        GameActionMessage::Broadcast<Tags::Complete>(Bus(), {progress.GetCurrentProgressId(level)});
    };
    if (context.AddButton("Advance to Next Chapter")) complete(EnumNarrative::Chapter);
    if (context.AddButton("Advance to Next Episode")) complete(EnumNarrative::Episode);
}

}  // namespace Velmora
