/*
 * Registers the feature's components and gives the test robot words to ask about wishes, problems
 * and need icons. The words are stored as functions that search the current world when they are
 * called, so they follow a change of world. Where the component is missing, they answer with an
 * empty value.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/citizens/bubbles/city_problem_bubbles.h"
#include "features/citizens/bubbles/mission_hint_bubbles.h"
#include "features/citizens/bubbles/peep_thought_bubbles.h"
#include "features/citizens/needs/need_distribution_effect_service_provider.h"
#include "features/citizens/needs/need_shortcut_view.h"
#include "features/citizens/problems/city_problem_service.h"
#include "features/citizens/problems/city_problem_view.h"
#include "features/citizens/wishes/peep_thought_dialogue_view.h"
#include "features/citizens/wishes/peep_thought_service.h"

namespace Velmora {

namespace {

// The result may be null, so each caller checks it before use.
template <class T>
Ref<T> Find() {
    return Application::Current().GetWorld().FindFirst<T>();
}

// "+10 AC_Need_Food, -5 boost", oldest first.
RobotValue NeedIcons() {
    const auto effects = Find<NeedDistributionEffectServiceProvider>();
    // No provider gives an empty value, while a provider without icons gives "none", so a script
    // can tell the two apart.
    if (!effects) return {};
    std::string text;
    for (const auto& icon : effects->ElementsUsed()) {
        const NeedEffect& effect = icon.element->Effect();
        // Only positive numbers need a sign added: 10 becomes "+10", while -5 brings its own. An
        // effect without a need id is written as "boost".
        text += Format("{0}{1}{2} {3}", text.empty() ? "" : ", ", effect.value > 0 ? "+" : "", effect.value,
                       effect.needId.IsEmpty() ? "boost" : effect.needId.RawValue());
    }
    return text.empty() ? "none" : text;
}

}  // namespace

// Types that are looked up by the words below are among those registered here.
void RegisterFeaturesCitizensComponents() {
    RegisterComponents<CityProblemServiceProvider, CityProblemView, CityProblems, CityProblemBubbleVisual,
                       PeepThoughtServiceProvider, PeepThoughtDialogueView, PeepThoughts,
                       PeepThoughtBubbleVisual, MissionHints, MissionNeedsHintVisual,
                       NeedDistributionEffectServiceProvider, FloatingNeed, FloatingNeedTrail,
                       NeedShortcutView, NeedShortcutScrollableMenuTab>();

    RobotWords::AddValue("wishes", []() -> RobotValue {
        const auto wishes = Find<PeepThoughtServiceProvider>();
        return wishes ? wishes->InProgress().Total() : RobotValue();
    });
    RobotWords::AddValue("wishes fulfilled", []() -> RobotValue {
        const auto wishes = Find<PeepThoughts>();
        if (!wishes) return {};
        // Counts satisfied bubbles among those present now, so the number can fall again when one
        // goes.
        return std::ranges::count_if(wishes->Bubbles(),
                                     [](const auto& bubble) { return bubble->IsSatisfied(); });
    });
    // Takes the property's id as text, not the id of the problem.
    RobotWords::AddValueOf("problem at", [](const std::string& utility) -> RobotValue {
        const auto problems = Find<CityProblemServiceProvider>();
        return problems ? problems->HasPropertyProblem(UniqueId(utility)) : RobotValue();
    });
    RobotWords::AddValue("need icons", &NeedIcons);
}

}  // namespace Velmora
