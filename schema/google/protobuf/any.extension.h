#pragma once

namespace Velmora {

// Bytes of a message together with its type, as "anything/Velmora.BotSave".
struct Any : AnyFields {
    static Any Pack(const ProtocolMessage& message);

    const MessageDescriptor* Type() const;  // null when the schema doesn't know it

    // The message inside; null when it is of another type. Throws InvalidMessageError when it is broken.
    template <class T>
    std::unique_ptr<T> Unpack() const {
        if (Type() != &T::descriptor) return nullptr;
        auto message = std::make_unique<T>();
        message->MergeFrom(value);
        return message;
    }
};

}  // namespace Velmora
