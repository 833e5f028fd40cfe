#include "features/minigames/example/debug/dummy_minigame.h"
#include "features/minigames/example/debug/example_game.h"
#include "services/localization/localization_service.h"

namespace Velmora {

namespace {

// The scene has no loading that would choose the language.
class ExampleTexts : public Component {
public:
    void OnCreated() override { LocalizationService::InitLanguage(); }
};

}  // namespace

void RegisterFeaturesMinigamesExampleDebugComponents() {
    RegisterComponents<DummyMinigame, ExampleMinigameFacade, ExampleGameController, Geyser, ExampleTexts>();
}

}  // namespace Velmora
