/*
 * Builds the texts with which developer builds follow messages and report caught exceptions. The
 * StringBuilderHelper functions only append to a string that the caller owns, so several can add
 * to one text; LogError and EnsureTrace pass theirs straight to DebugTools.
 */
#include "spare/core/log/log_texts.h"

#if VELMORA_DEVELOPER

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/scene/component.h"

namespace Velmora {

namespace {

// Of "Map<Id, Pair<A, B>>": 2.
int CountTypeArguments(std::string_view name) {
    int count = 1, depth = 0;
    for (const char c : name) {
        depth += (c == '<') - (c == '>');
        // Only commas directly inside the outer brackets separate arguments: in the example the
        // first is at depth 1 and counts, the second is at depth 2 and doesn't. The count starts
        // at 1 because there is one more argument than commas.
        count += c == ',' && depth == 1;
    }
    return count;
}

std::string SenderOf(const Message& message) {
    const Ref<MessageCommunicator>& sender = message.Sender();
    if (sender && &*sender == &Bus()) return "The <default communicator>";
    const auto* component = sender ? dynamic_cast<const Component*>(&sender->Owner()) : nullptr;
    // A message can outlive its sender, so the name is read only from a component that is there
    // and isn't destroyed.
    return component && !component->IsDestroyed() ? "<" + component->Name() + ">"
                                                  : "a (now destroyed) sender";
}

}  // namespace

void StringBuilderHelper::AddType(std::string& text, const Type& type, bool verbose) {
    const std::string_view name = type.Name();
    const std::size_t arguments = name.find('<');
    text += name.substr(0, arguments);
    if (arguments == std::string_view::npos) return;
    text += '<';
    // The verbose form keeps the commas with nothing between them: two arguments give "<, >", and
    // "<T0, T1>" when not verbose.
    for (int i = 0; i < CountTypeArguments(name); ++i)
        text += (i > 0 ? ", " : "") + (verbose ? "" : Format("T{0}", i));
    text += '>';
}

void StringBuilderHelper::AddMessage(std::string& text, const Message& message, std::string_view suffix) {
    text += Format("> Message <{0}> from {1}{2}\n", message.GetType().Name(), SenderOf(message), suffix);
}

void StringBuilderHelper::AddReceivedMessage(std::string& text, const Message& message) {
    AddMessage(text, message, " was received");
}

void StringBuilderHelper::AddRequestDestroyedError(std::string& text, const Message& message) {
    text += DebugTools::ColorCodeMessage("> ERROR:", {1, 0, 0, 1});
    text +=
        Format("  - Owner of {0} has been destroyed. Skipping processing.\n", message.GetType().FullName());
}

void StringBuilderHelper::AddCommunicatorSentTo(std::string& text, const MessageCommunicator& communicator) {
    text += " Sent to\n  - Owner: <" + communicator.Owner().OwnerName() + ">\n";
}

void DebugError::LogError(const std::exception& exception, std::source_location place) {
    // The fifteen spaces are passed once, as {0}, and indent all three lines of the one entry.
    DebugTools::LogError("{0}{1} / {2}\n{0}{3}:{4}\n{0}{5}", std::string(15, ' '), TypeNameOf(exception),
                         exception.what(), place.file_name(), place.line(), place.function_name());
}

void TraceHelper::EnsureTrace(const Type& type, std::source_location place) {
    DebugTools::Log(type, place.function_name(), LogLevel::Verbose);
}

}  // namespace Velmora

#endif
