/*
 * Hooks the tutorials into the rest of the game: it declares which modules each kind of tutorial
 * entity carries, registers the services and scene components, and gives the robot two values to
 * read. Both values look up the current service provider afresh at each reading, so they can be
 * registered before a tutorial service exists.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/tutorials/game_loading_activator.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/input_blocker_data.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "simulation/entities/game_entity_template_service_provider.h"

namespace Velmora {

namespace {

class GameEntityTutorialTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add({GameEntityTypes::Tutorial, TutorialTemplates::Tutorial()})
            .With<TutorialModule, TutorialSequenceModule>();
        Add({GameEntityTypes::Tutorial, TutorialTemplates::Steps()}).With<TutorialStepModule>();
        Add({GameEntityTypes::Tutorial, TutorialTemplates::Layout()}).With<TutorialLayoutModule>();
    }
};

// Null in two cases, when the service has no instance yet and when it has no valid provider, so
// callers test the result before use.
const TutorialServiceProvider* Tutorials() {
    const auto service = TutorialService::ExistingInstance();
    return service ? service->GetFirstValidProvider() : nullptr;
}

// An empty value means that there is no provider to ask, while "none" means that there is one but
// no sequence is running.
RobotValue RunningSequence() {
    if (!Tutorials()) return {};
    const auto& tutorial = Tutorials()->CurrentTutorial();
    const TutorialSequence* const sequence = tutorial ? tutorial->CurrentTutorialSequence() : nullptr;
    return sequence ? sequence->Id().RawValue() : "none";
}

}  // namespace

void RegisterFeaturesTutorialsComponents() {
    RobotWords::AddValue("tutorial", RunningSequence);
    // Without a provider the answer is an empty value and not false, so "unknown" stays apart from
    // "not completed".
    RobotWords::AddValueOf("tutorial completed", [](const std::string& id) {
        return Tutorials() ? RobotValue(Tutorials()->Progress().IsCompleted(UniqueId(id))) : RobotValue();
    });
    RegisterComponents<GameEntityTutorialTemplateServiceProvider, TutorialServiceProvider,
                       GameLoadingActivator>();
    RegisterComponents<TutorialView, TutorialUxManager, TutorialPopupView, TutorialPopupUI, TutorialVeil,
                       TutorialCharacterAnimator, TutorialArrowController, TutorialGestureController,
                       TutorialAnchorController, PointerMotion, InputBlockerData>();
}

}  // namespace Velmora
