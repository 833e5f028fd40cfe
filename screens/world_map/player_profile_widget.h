/*
 * Declares a display that needs no setters, as its content comes by message.
 */
#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class Label;
class TokenVisualInstance;

// The player's name and playing piece.
class PlayerProfileWidget : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    void OnStart() override;
    static void Describe(Description& widget);

private:
    // Both handlers write the token, so the latest message decides which piece is shown.
    void SetupCommunicatorCallback() override;

    Ref<Label> playerName;
    Ref<TokenVisualInstance> token;
};

}  // namespace Velmora
