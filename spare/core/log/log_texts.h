#pragma once

#if VELMORA_DEVELOPER

#include <exception>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/type.h"

namespace Velmora {

class Message;
class MessageCommunicator;

// Lines for whoever follows a message through the bus while developing. Each appends to the text.
namespace StringBuilderHelper {
// "Pool<>" for Pool<Card>, or "Pool<T0>" when not verbose.
void AddType(std::string& text, const Type& type, bool verbose = true);
void AddMessage(std::string& text, const Message& message, std::string_view suffix = {});
void AddReceivedMessage(std::string& text, const Message& message);
void AddRequestDestroyedError(std::string& text, const Message& message);
void AddCommunicatorSentTo(std::string& text, const MessageCommunicator& communicator);
}  // namespace StringBuilderHelper

namespace DebugError {
// One error with the exception's type and text, and the place that caught it.
void LogError(const std::exception& exception, std::source_location place = std::source_location::current());
}  // namespace DebugError

namespace TraceHelper {
// Logs, at the level Verbose, that the calling function of T was reached.
void EnsureTrace(const Type& type, std::source_location place = std::source_location::current());
}  // namespace TraceHelper

}  // namespace Velmora

#endif
