/*
 * Adds two debug pages, one for city problems and one for peep thoughts. Each page is drawn from
 * the live state of its service, and a button acts in the same pass that draws it. The problem
 * page calls its provider directly, while the thought page spawns through the provider but
 * declines, satisfies and completes through messages.
 */
#include "core/actions/game_action_message.h"
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/messaging/message_service.h"
#include "features/citizens/problems/city_problem_game_configuration.h"
#include "features/citizens/problems/city_problem_service.h"
#include "features/citizens/wishes/peep_thought_service.h"
#include "services/localization/localization_service.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

class CityProblemMenuPage final : public DebugMenuPageOf<CityProblemService> {
public:
    CityProblemMenuPage() : DebugMenuPageOf("City Problems") {}

    void Draw(CityProblemService& service, DebugMenuContext& context) override {
        CityProblemServiceProvider& provider = service.Provider();
        for (const auto& [id, city] : provider.CityDatas()) {
            // A category's result is held in a local for as long as its contents are drawn, and a
            // closed one skips them.
            const auto open = context.AddCategory(Format("City: {0}", id));
            if (!open) continue;
            if (const auto problems =
                    context.AddCategory(Format("{0}-Available Problems", id), "Available Problems"))
                DrawProblems(provider, city, context);
            if (const auto slots =
                    context.AddCategory(Format("{0}-Available Slots", id), "Available Slots")) {
                // Fetched again by id to get slots that can be changed, as DrawSlot sets their
                // timers.
                for (SlotData& slot : provider.GetCityData(id).slots) DrawSlot(provider, id, slot, context);
            }
        }
    }

private:
    static void DrawProblems(CityProblemServiceProvider& provider, const CityProblemSlots& city,
                             DebugMenuContext& context) {
        for (const auto& [id, problem] : city.problemEntities) {
            // The guards disabled and color last until the end of this pass of the loop, so they
            // affect just this one button. It is greyed out if the problem's minigame is turned
            // off in the configuration, and green if the problem is active in the city.
            const auto disabled =
                context.DoDisable(!CityProblemGameConfiguration::IsCityProblemEnabled(problem->MinigameId()));
            const auto color = context.DoColor(city.IsActive(*problem) ? Color{0, 1, 0, 1} : White);
            if (context.AddButton(Format("Force {0}", id)))
                provider.CreateProblemForPurchasedUtility(
                    *GameActionMessage::Create<Tags::Purchase>({problem->PropertyId()}, -1));
        }
    }

    static void DrawSlot(CityProblemServiceProvider& provider, const UniqueId& cityId, SlotData& slot,
                         DebugMenuContext& context) {
        // City and slot together form the key. Slot S2 of city C1 gives C1-S2, and its button
        // C1-S2-Clear, so buttons with the same caption stay apart.
        const std::string key = Format("{0}-{1}", cityId, slot.info->slotId);
        const auto open = context.AddCategory(key, slot.info->slotId);
        if (!open) return;
        // A slot shows either its problem or its cooldown: both returns in this branch leave
        // before the timer is drawn.
        if (const CityProblemPtr problem = slot.problem) {
            context.AddLabel(Format("- {0}", problem->ContentId()));
            if (!context.AddButton(key + "-Clear", "Clear")) return;
            provider.ClearProblem(*problem);
            // Must follow ClearProblem, so that the HUD button is judged by the slots as they are
            // afterwards.
            return provider.RefreshHudButtonVisibility();
        }
        context.AddLabel("Cooldown: " + slot.cooldownTimer.TimeRemaining().ToString());
        const auto row = context.DoHorizontal();
        // The duration is in seconds, 1 here and 60 for the minute below.
        if (context.AddButton(key + "-SET-1S", "Set to 1s")) slot.cooldownTimer.SetCountdownDuration(1);
        if (context.AddButton(key + "-SET-1M", "Set to 1m")) slot.cooldownTimer.SetCountdownDuration(60);
    }
};

class PeepThoughtBubblesDebugMenuPage final : public DebugMenuPageOf<PeepThoughtService> {
public:
    PeepThoughtBubblesDebugMenuPage() : DebugMenuPageOf("Peep Thoughts") {}

    void Draw(PeepThoughtService& service, DebugMenuContext& context) override {
        PeepThoughtServiceProvider& provider = service.Provider();
        // Everything further down reads the current city, so without one the page stays empty.
        if (!provider.CurrentCity()) return;
        context.AddLabel(provider.CurrentCity()->GetUniqueId().RawValue());
        // The city's id is already drawn by now, so a page with that label alone means that the
        // provider can't process thoughts at present.
        if (!provider.CanProcessPeepThoughts()) return;
        if (const auto spawn = context.AddCategory("Spawn Peep Thoughts")) {
            for (const auto& [group, color] : ConstsFilter::PropertyColors)
                DrawGroup(provider, group, context);
        }
        const auto active = context.AddCategory(" Active Peep Thoughts");
        if (!active) return;
        // Thoughts of another kind, such as PropertyUpgrade, get no list here.
        DrawActive(provider, PeepThoughtKind::ResidentialNeeds, "Active Residential Needs", context);
        DrawActive(provider, PeepThoughtKind::BusinessNeeds, "Active Business Needs", context);
    }

private:
    static void DrawGroup(PeepThoughtServiceProvider& provider, const UniqueId& group,
                          DebugMenuContext& context) {
        std::vector<Ref<SimulationProperty>> properties;
        for (const auto& [id, property] : provider.CurrentCity()->Properties()) {
            // Gathers the group's properties before anything is drawn, so that a colour without
            // properties in this city gets no category.
            if (id.Is(group)) properties.push_back(property.get());
        }
        if (properties.empty()) return;
        const auto open = context.AddCategory(group.RawValue());
        if (!open) return;
        for (const auto& property : properties) {
            const std::string& name = property->Entity()->Require<InfoModule>().Name();
            // The name is a localization key and is translated for the caption.
            if (context.AddButton("Spawn Peep Thought on " + LocalizationService::GetDynamicValue(name)))
                provider.TryGeneratePeepThought(property);
        }
    }

    static void DrawActive(const PeepThoughtServiceProvider& provider, PeepThoughtKind kind,
                           std::string_view title, DebugMenuContext& context) {
        const auto open = context.AddCategory(title);
        if (!open) return;
        MessageCommunicator& communicator = Bus();
        for (const PeepThought& thought : provider.InProgress().All()) {
            const PeepThoughtKey& key = thought.key;
            if (key.kind != kind) continue;
            // Doubles as the start of the button keys below, which tells the Decline of one
            // thought from that of another. The building is added only if the key has one:
            // property P1 with building B1 gives two lines, P1 alone gives one.
            const std::string label = Format("Property: {0}\n", key.property) +
                                      (key.building.IsEmpty() ? "" : Format("  Building: {0}", key.building));
            context.AddLabel(label);
            const auto row = context.DoHorizontal();
            if (context.AddButton(label + "Decline", "Decline"))
                communicator.Send(DeclinePeepThought{.key = key});
            if (context.AddButton(label + "Satisfy", "Satisfy"))
                communicator.Send(SatisfyPeepThought{.key = key});
            if (context.AddButton(label + "Complete", "Complete"))
                communicator.Send(CompletePeepThought{.key = key});
        }
    }
};

}  // namespace

// The pages sit in an unnamed namespace, so other code can reach them only through this function.
void RegisterFeaturesCitizensDebugComponents() {
    RegisterDebugPages<CityProblemMenuPage, PeepThoughtBubblesDebugMenuPage>("CITY:City");
}

}  // namespace Velmora
