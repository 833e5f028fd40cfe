#pragma once

#include "core/actions/evaluation_parameters.h"
#include "core/messaging/message_communicator.h"

namespace Velmora {

// Says that something happened in the game that missions, tutorials or statistics may wait for. Its ids are a
// verb, what it was done to (the goal) and where (the context); fixed ones are given as tags:
//
//   GameActionMessage::Broadcast<Tags::Collect>(Communicator(), {inn, city}, 70);
//   GameActionMessage::Broadcast<Tags::Purchase, Tags::Property>(Communicator(), {}, count);
//
// Whoever registers for GameActionMessage hears of all actions, also of its subclasses.
class GameActionMessage : public BroadcastMessage {
public:
    using Family = GameActionMessage;

    // Not sent yet.
    template <Tag... tags>
    static std::shared_ptr<GameActionMessage> Create(std::initializer_list<UniqueId> ids = {},
                                                     double targetValue = 1) {
        auto action = Message::Create<GameActionMessage>();
        (action->Add(UniqueId::Create<tags>()), ...);
        for (const UniqueId& id : ids) action->Add(id);
        action->ApplyTargetValue(static_cast<float>(targetValue));
        return action;
    }
    template <Tag... tags>
    static void Broadcast(MessageCommunicator& communicator, std::initializer_list<UniqueId> ids = {},
                          double targetValue = 1) {
        communicator.Broadcast(Create<tags...>(ids, targetValue));
    }
    template <Tag... tags>
    static void BroadcastSynchronous(MessageCommunicator& communicator,
                                     std::initializer_list<UniqueId> ids = {}, double targetValue = 1) {
        const auto action = Create<tags...>(ids, targetValue);
        action->SetSynchronous(true);
        communicator.Broadcast(action);
    }

    UniqueId Verb() const { return Item(-1); }
    UniqueId Goal() const { return Item(0); }
    UniqueId Context() const { return Item(1); }
    // What follows the verb, counted from 0; the empty id where there is nothing.
    UniqueId Item(int index) const;
    const std::vector<UniqueId>& Tags() const { return ids; }
    float TargetValue() const { return targetValue; }

    void Add(const UniqueId& id) { ids.push_back(id); }
    void ApplyTargetValue(float value) { targetValue = value; }

    // Built at the first call, for all receivers.
    const EvaluationParameters& GetEvaluationParameters() const;

protected:
    // Fills evaluationParameters. A subclass may have more to tell than its ids and the value.
    virtual void BuildEvaluationParameters();
    EvaluationParameters evaluationParameters;

private:
    std::vector<UniqueId> ids;
    float targetValue = 1;
};

}  // namespace Velmora
