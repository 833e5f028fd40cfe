/*
 * Registers the state manager as a component and gives robots words to ask which screen and views
 * are open. The words look up the existing managers each time they are asked, so they can be
 * registered before either manager exists.
 */
#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/world.h"
#include "screens/states/ux_state_manager.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

const UxState* CurrentContext() {
    const Ref<UxStateManager> states = UxStateManager::ExistingInstance();
    return states ? states->CurrentContext() : nullptr;
}

// Joins the names with single spaces, and gives an empty string when no view is active or there is
// no ViewManager.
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

    RobotWords::AddValue("in city", UxStateManager::IsInCity);
    RobotWords::AddValue("screen", []() -> RobotValue {
        const UxState* const context = CurrentContext();
        if (!context) return {};
        // A context with a screen of its own answers with its name. Otherwise the inner state
        // tells more, so that one is named.
        return context->Screen() ? context->Name() : EnumName(context->CurrentUiStateId());
    });
    RobotWords::AddValue("views", OpenViews);
    RobotWords::AddValueOf("open", [](const std::string& view) {
        const Ref<ViewManager> views = ViewManager::ExistingInstance();
        return views && views->IsViewActive(ViewIdOf(view));
    });
}

}  // namespace Velmora
