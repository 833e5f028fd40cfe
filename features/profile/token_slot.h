#pragma once

#include "core/ids/unique_id.h"
#include "engine/scene/component.h"
#include "messages/entities.h"

namespace Velmora {

class Button;
class TokenVisualInstance;

// The variant of a piece that is offered: its only one, or else the supported one. nullptr when there is none.
GameEntityPtr OfferedVariant(const std::vector<GameEntityPtr>& variants);

// One token to choose.
class TokenSlot : public Component {
public:
    void Initialize(std::function<void(TokenSlot&)> onClick);
    void SetData(GameEntityPtr token);  // shows it, locked or not
    void SetSelected(bool isSelected);

    const GameEntity& TokenEntity() const { return *tokenEntity; }
    UniqueId TokenId() const;  // empty until it has a token
    bool IsLocked() const;

    static void Describe(Description& slot);

private:
    Ref<Button> button;
    Ref<TokenVisualInstance> tokenVisual;
    Ref<SceneObject> checkmark, padlock;

    GameEntityPtr tokenEntity;
};

}  // namespace Velmora
