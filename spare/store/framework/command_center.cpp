/*
 * Binds commands to relay messages and executes them when such a message arrives. The center
 * registers with the relay for a whole message type, from the first command bound to that type
 * until the last is removed. Loops run over copies of the command lists, because commands may be
 * added or removed meanwhile.
 */
#include "spare/store/framework/command_center.h"

#include "core/util/lists.h"

namespace Velmora {

void CommandCenter::AddCommand(RelayMessage message, std::shared_ptr<ICommand> command) {
    if (!HasCommandsOf(*message.type)) MessageRelay::Register(*this, *message.type);
    const ICommand& added = *command;
    for (const auto& each : commands[message]) {
        const ICommand& bound = *each;
        // Compares the dynamic classes, so two different objects of one class count as the same
        // command.
        if (typeid(bound) == typeid(added)) return;
    }
    commands[message].push_back(std::move(command));
}

void CommandCenter::RemoveCommandsForEvent(RelayMessage message, bool killAll) {
    for (const auto& command : CommandsOf(message)) Remove(message, command, killAll);
}

void CommandCenter::Remove(RelayMessage message, const std::shared_ptr<ICommand>& command, bool kill) {
    // Reported only if this call killed the command; it is unbound in either case.
    if (kill && command->Kill()) MessageRelay::Dispatch(CommandCenterEvents::CommandKilled, {command});
    std::erase(commands[message], command);
    if (!HasCommandsOf(*message.type)) MessageRelay::Unregister(*this, *message.type);
}

void CommandCenter::HandleMessage(RelayMessage message, const RelayData& data) {
    for (const auto& command : CommandsOf(message)) {
        // A command executed earlier in this loop may have removed this one, which is then skipped
        // although the copy still has it.
        if (!Contains(commands[message], command)) continue;
        // The command may keep the callback.
        const auto onCompleted = [weak = std::weak_ptr(command)] {
            // The weak pointer keeps a command that stores its own callback from holding itself
            // alive. Once the command is gone, the callback does nothing.
            if (const auto done = weak.lock())
                MessageRelay::Dispatch(CommandCenterEvents::CommandExecutionCompleted, {done});
        };
        command->Execute(onCompleted, data);
    }
}

std::vector<std::shared_ptr<ICommand>> CommandCenter::CommandsOf(RelayMessage message) const {
    return commands.contains(message) ? commands.at(message) : std::vector<std::shared_ptr<ICommand>>();
}

bool CommandCenter::HasCommandsOf(const Type& type) const {
    return std::ranges::any_of(
        commands, [&](const auto& bound) { return bound.first.type == &type && !bound.second.empty(); });
}

void CommandCenter::DestroySingleton() {
    MessageRelay::UnregisterFromAll(*this);
    BaseSingleton::DestroySingleton();
}

}  // namespace Velmora
