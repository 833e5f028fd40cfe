/*
 * Taps its way round a fixed ring of steps. While there is no target, OnUpdate asks where the
 * current step's id is; OnLocation turns the answer into sequenceTarget, and from then on OnUpdate
 * counts down, taps and moves to the next step. Loading notices hold the countdown and drop the
 * open request. The page shows this same state and switches it on and off.
 */
#include "devtools/tapper/auto_debug_service_provider.h"

#include "core/loading/loading_messages.h"
#include "engine/ui/control.h"
#include "messages/locations.h"

namespace Velmora {

class AutoDebugPage : public DebugMenuPageOf<AutoDebugServiceProvider> {
public:
    explicit AutoDebugPage(AutoDebugServiceProvider& tapper) : DebugMenuPageOf(tapper, "Auto debug") {}

    void Draw(AutoDebugServiceProvider& tapper, DebugMenuContext& context) override {
        const auto category = context.AddCategory("Auto-debug");
        if (!category) return;
        if (context.AddButton("toggle", tapper.autoDebugActive ? "Disable auto-debug" : "Enable auto-debug"))
            tapper.autoDebugActive = !tapper.autoDebugActive;
        for (const SequenceStep& step : tapper.buttonSequence) {
            // Compared by address, not by id: "AirportButton" stands at both index 0 and index 3,
            // and only one of them may be marked.
            const bool isCurrent = &step == &tapper.CurrentStep();
            const std::string call =
                step.component.empty() ? "" : ": " + step.component + "." + step.method + "()";
            {
                const auto color = context.DoColor(isCurrent ? Color{0, 1, 0, 1} : White);
                context.AddLabel(Format(isCurrent ? "> {0}{1}" : "- {0}{1}", step.uniqueId.RawValue(), call));
            }
            if (isCurrent) DrawProgress(tapper, context);
        }
    }

private:
    static void DrawProgress(const AutoDebugServiceProvider& tapper, DebugMenuContext& context) {
        const auto indent = context.DoIndent(1);
        const Ref<Component>& target = tapper.sequenceTarget;
        // OnLocation lowers the flag when the answer comes, so a target in hand has to count as a
        // sent request too.
        context.AddLabel(std::string("Request: ") + (tapper.isRequestInFlight || target ? "SENT" : "..."));
        context.AddLabel("Target: " + (target ? "VALID> " + target->Name() : "..."));
        if (!target) return context.AddLabel("-NO TIMEOUT-");
        context.AddLabel(Format("{0}{1:F2}s / {2:F2}s", tapper.autoDebugPaused ? "-PAUSED- " : "",
                                tapper.sequenceExecuteTimeout, tapper.SEQUENCE_EXECUTE_TIMEOUT));
    }
};

namespace {

// What is registered may be a part of the thing, as a landmark's bubble is.
Ref<Component> FindComponent(const SceneObject& location, std::string_view className) {
    // Searches the object itself first and then its ancestors, so the nearest match wins. Without
    // a class name the first Button is taken; with one, the name must be equal, and a derived
    // class doesn't count.
    for (const SceneObject* object = &location; object; object = object->Parent()) {
        for (const Ref<Component>& component : object->Components()) {
            if (className.empty() ? component.As<Button>() != nullptr
                                  : component->ClassType().Name() == className)
                return component;
        }
    }
    return nullptr;
}

}  // namespace

void AutoDebugServiceProvider::AddDebugContent(DebugMenuNotebook& notebook,
                                               const std::shared_ptr<DebugMenuPage>& rootPage) {
    notebook.AddPagesWithParent(rootPage, {std::make_shared<AutoDebugPage>(*this)});
}

void AutoDebugServiceProvider::SetupCommunicatorCallback() {
    On(&AutoDebugServiceProvider::OnLocation);
    // A restart may take the registry with it, and the answer.
    OnAny<GameLoadingChangeContextNotice, GameLoadingPrerequisiteNotice>([this] {
        autoDebugPaused = true;
        // With the flag down, the next OnUpdate that has no target asks again, even while paused,
        // since the pause holds back only the countdown.
        isRequestInFlight = false;
    });
    On<GameLoadingFinishedNotice>([this] { autoDebugPaused = false; });
}

void AutoDebugServiceProvider::OnUpdate() {
    if (!autoDebugActive) return;
    if (sequenceTarget) {
        sequenceExecuteTimeout -= Application::Current().GetClock().UnscaledDeltaTime();
        // Refilled in each paused frame, so the full 3 seconds run after loading has finished, not
        // what was left before it.
        if (autoDebugPaused) sequenceExecuteTimeout = SEQUENCE_EXECUTE_TIMEOUT;
        if (sequenceExecuteTimeout >= 0) return;
        // Must come before NextSequence, which clears the target and changes the current step; Tap
        // reads both.
        Tap();
        NextSequence();
    } else if (!std::exchange(isRequestInFlight, true)) {  // also when the target has vanished
        // The flag is already up when the request goes out, so an answer that arrives during Send
        // can still lower it, and later frames don't send the same request again.
        Send(GetUniqueIdLocationRequest{.uniqueId = CurrentStep().uniqueId});
    }
}

void AutoDebugServiceProvider::OnLocation(const GetUniqueIdLocationResponse& response) {
    // Drops answers to other ids, such as a late one for a step already left.
    if (response.uniqueId != CurrentStep().uniqueId) return;
    isRequestInFlight = false;
    for (const Ref<SceneObject>& location : response.uniqueIdLocationList) {
        if (location) sequenceTarget = FindComponent(*location, CurrentStep().component);
        if (sequenceTarget) break;
    }
    sequenceExecuteTimeout = SEQUENCE_EXECUTE_TIMEOUT;
}

void AutoDebugServiceProvider::Tap() {
    // A button is clicked even if the step names a method. Otherwise the method is looked up by
    // name among the described operations; a miss is only logged, and OnUpdate still moves on.
    if (const Ref<Button> button = sequenceTarget.As<Button>()) return button->Click();
    const ComponentType& type = sequenceTarget->ClassType();
    if (const Operation* const operation = type.GetDescription().FindOperation(CurrentStep().method))
        operation->call(*sequenceTarget, {});
    else
        DebugTools::LogError("Couldn't find {0} in {1}", CurrentStep().method, type.Name());
}

void AutoDebugServiceProvider::NextSequence() {
    sequenceTarget = nullptr;
    isRequestInFlight = false;
    // After the last of the six steps, (5 + 1) % 6 leads back to 0.
    sequenceIndex = (sequenceIndex + 1) % buttonSequence.size();
    sequenceExecuteTimeout = SEQUENCE_EXECUTE_TIMEOUT;
}

}  // namespace Velmora
