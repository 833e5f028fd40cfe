#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/world.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/states/ux_state_manager.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

const UxState* CurrentContext() {
    const Ref<UxStateManager> states = Application::Current().GetWorld().FindFirst<UxStateManager>();
    return states ? states->CurrentContext() : nullptr;
}

// At the HUD, with nothing over it but a toast or a tutorial's hints.
bool IsInCity() {
    const UxState* const context = CurrentContext();
    if (!context || context->CurrentUiStateId() != UiStateId::MainHudUiState) return false;
    if (CeremonyQueueServiceProvider::IsActiveCeremony()) return false;
    const ViewManager& views = ViewManager::Instance();
    return std::ranges::all_of(views.ActiveViews(), [&](ViewId id) {
        const int layer = views.GetViewLayerId(id);
        return (layer >= 0 && layer <= Layer::GameplayBlocker) || id == View::CeremonyBlockerView ||
               id == View::Tutorial || id == View::NotificationDialogView;
    });
}

RobotValue OpenViews() {
    std::string names;
    if (const Ref<ViewManager> views = ViewManager::ExistingInstance()) {
        for (const ViewId id : views->ActiveViews())
            names += (names.empty() ? "" : " ") + std::string(ViewSelector::GetViewName(id));
    }
    return names;
}

}  // namespace

void RegisterScreensStatesComponents() {
    RegisterComponents<UxStateManager>();

    RobotWords::AddValue("in city", IsInCity);
    RobotWords::AddValue("screen", []() -> RobotValue {
        const UxState* const context = CurrentContext();
        if (!context) return {};
        return context->Screen() ? context->Name() : EnumName(context->CurrentUiStateId());
    });
    RobotWords::AddValue("views", OpenViews);
    RobotWords::AddValueOf("open", [](const std::string& view) {
        const Ref<ViewManager> views = ViewManager::ExistingInstance();
        return views && views->IsViewActive(ViewIdOf(view));
    });
}

}  // namespace Velmora
