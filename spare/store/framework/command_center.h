#pragma once

#include "spare/store/framework/message_relay.h"

namespace Velmora {

// On the message relay; the data is the command, as a std::shared_ptr<ICommand>.
enum class CommandCenterEvents { CommandExecutionCompleted, CommandKilled };

class ICommand {
public:
    virtual ~ICommand() = default;
    virtual bool WasKilled() const = 0;
    virtual void Execute(std::function<void()> onCompleted, const RelayData& data) = 0;
    virtual bool Kill() = 0;  // whether this call has killed it
};

// Executes the commands that are bound to a message of the relay.
class CommandCenter : public BaseSingleton<CommandCenter>, public IMessageObserver {
public:
    // A second command of the same class is ignored.
    void AddCommand(RelayMessage message, std::shared_ptr<ICommand> command);
    // The first one that is a T.
    template <class T>
    void RemoveCommand(RelayMessage message, bool kill) {
        for (const std::shared_ptr<ICommand>& command : CommandsOf(message)) {
            if (dynamic_cast<T*>(command.get())) return Remove(message, command, kill);
        }
    }
    void RemoveCommandsForEvent(RelayMessage message, bool killAll);

    void HandleMessage(RelayMessage message, const RelayData& data) override;
    void DestroySingleton() override;

private:
    std::vector<std::shared_ptr<ICommand>> CommandsOf(RelayMessage message) const;  // a copy
    void Remove(RelayMessage message, const std::shared_ptr<ICommand>& command, bool kill);
    bool HasCommandsOf(const Type& type) const;

    std::map<RelayMessage, std::vector<std::shared_ptr<ICommand>>> commands;
};

}  // namespace Velmora
