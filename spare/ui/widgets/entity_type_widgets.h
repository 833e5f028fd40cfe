#pragma once

#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "simulation/entities/game_entity_types.h"

namespace Velmora {

// A label that belongs to one kind of entity.
class EntityTypeLabelItem : public Component {
public:
    GameEntityTypes EntityType() const { return entityType; }
    void Show() { canvasGroup->SetOpacity(1); }
    void Hide() { canvasGroup->SetOpacity(0); }

    static void Describe(Description& item);

private:
    GameEntityTypes entityType{};
    Ref<CanvasGroup> canvasGroup;
};

// A tab that shows the name of a kind of entity, as the code spells it.
class BuildTabButton : public Component {
public:
    Ref<Label> buildTabText;
    GameEntityTypes type{};

    void SetCategory(GameEntityTypes cardType);
    static void Describe(Description& tab);
};

}  // namespace Velmora
