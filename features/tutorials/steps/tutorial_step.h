#pragma once

#include <memory>
#include <string>

#include "core/messaging/message_communicator.h"
#include "features/tutorials/tutorial_modules.h"

namespace Velmora {

class SceneObject;
class TutorialServiceProvider;

// One row of a sequence at work. It does something and calls End, at once or on a response. A step with an exit
// condition stays current until that is met, whether it has called End or not.
class TutorialStep {
public:
    virtual ~TutorialStep() = default;

    void Setup(const TutorialStepInfoContainer& container, TutorialServiceProvider& provider, bool canSkip);
    void Execute(bool isStarting);
    bool Evaluate(const EvaluationParameters& parameters);  // whether the exit condition is met now
    bool EvaluateEntranceState(const std::string& state) const;
    virtual void OnReceiveResponse(const ResponseMessage& response) {}
    virtual void OnExit() {}

    UniqueId Id() const;
    const std::string& StepTarget() const;
    const std::string& StepValue() const;
    float StepQuantity() const;
    bool HasNoEntranceDependency() const;
    const ConditionSet* ExitCondition() const { return exitCondition.get(); }  // nullptr without one
    bool HasEnded() const { return hasEnded; }

protected:
    virtual void OnExecute() = 0;
    void End();

    bool IsTutorialStepId(Tag tag) const { return Id().Is(tag); }
    UniqueId TargetId() const { return UniqueId(StepTarget()); }
    MessageCommunicator& Communicator() const;  // responses to it reach the current step

    // If the step is of the tag: broadcasts or sends the message, and returns true.
    template <class T>
    bool Tell(Tag tag, T message) {
        if (!IsTutorialStepId(tag)) return false;
        if constexpr (std::is_base_of_v<BroadcastMessage, T>)
            Communicator().Broadcast(std::move(message));
        else
            Communicator().Send(std::move(message));
        return true;
    }
    // The same for a request. The step ends on its response, and not on one that an earlier step left behind.
    template <class T>
    bool Ask(Tag tag, T request) {
        if (!IsTutorialStepId(tag)) return false;
        const auto sent = Message::Create(std::move(request));
        awaited = sent;
        Communicator().Send(sent);
        return true;
    }
    bool IsAwaited(const ResponseMessage& response) const {
        return awaited && response.OriginalRequest() == awaited;
    }

    TableRow<TutorialStepInfos> tutorialStepInfo;
    TutorialServiceProvider* tutorialServiceProvider = nullptr;
    bool canSkip = false;
    std::shared_ptr<const RequestMessage> awaited;

private:
    std::shared_ptr<ConditionSet> exitCondition;
    bool isTheFirstStep = false;
    bool hasEnded = false;
};

// A step that first has to find something on the screen or in the city. It ends whether that is found or not.
class UniqueIdLocatedTutorialStep : public TutorialStep {
public:
    void OnReceiveResponse(const ResponseMessage& response) final;

protected:
    void Locate(const UniqueId& id);
    virtual void OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) = 0;
};

namespace TutorialStepFactory {
// nullptr, and an error in the log, for an unknown kind of step.
std::unique_ptr<TutorialStep> CreateTutorialStep(const TutorialStepInfoContainer& container,
                                                 TutorialServiceProvider& provider, bool canSkip,
                                                 const UniqueId& tutorialId);
}  // namespace TutorialStepFactory

}  // namespace Velmora
