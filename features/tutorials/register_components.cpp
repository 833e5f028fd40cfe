#include "engine/scene/component_type.h"
#include "features/tutorials/game_loading_activator.h"
#include "features/tutorials/robot/play_on.h"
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

}  // namespace

void RegisterFeaturesTutorialsComponents() {
    AddTutorialRobotWords();
    RegisterComponents<GameEntityTutorialTemplateServiceProvider, TutorialServiceProvider,
                       GameLoadingActivator>();
    RegisterComponents<TutorialView, TutorialUxManager, TutorialPopupView, TutorialPopupUI,
                       TutorialCharacterAnimator, TutorialArrowController, TutorialGestureController,
                       TutorialAnchorController, PointerMotion, InputBlockerData>();
}

}  // namespace Velmora
