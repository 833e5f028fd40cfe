#pragma once

#include "engine/graphics/texture.h"
#include "features/citizens/bubbles/base_bubble_visual.h"
#include "messages/mission_hints.h"
#include "screens/doobers/doober_view.h"

namespace Velmora {

class Image;
class SpriteLibraryInstance;
class Template;
struct NeedDependency;

// The need that the mission wants served in a building, or a check mark. The need leads to its shortcut.
class MissionNeedsHintVisual final : public BaseBubbleVisual {
public:
    void Init(const MissionNeedHintBuildingBounds& shown, const SpriteLibraryInstance& needsLibrary);

    static void Describe(Description& bubble);

private:
    void OnClick() override;
    bool IsObjectiveCompleted() const { return hint.needFillAmount >= 1; }

    Ref<Image> needImage;
    Sprite checkmarkSprite;
    MissionNeedHintBuildingBounds hint;
};

// Each refresh replaces all hints. Its messages wait until the icons are loaded.
class MissionHints final : public AbstractDooberHandler {
public:
    void DestroyAllDoobers() override;

    void OnCreated() override;
    void BeforeUpdate() override;
    static void Describe(Description& handler);

private:
    void SetupCommunicatorCallback() override { On(&MissionHints::Refresh); }
    void Refresh(const RefreshMissionHintVisuals& refresh);

    std::shared_ptr<Template> missionNeedsHintVisualBlueprint;
    Ref<SpriteLibraryInstance> needsLibrary;
    std::vector<Ref<MissionNeedsHintVisual>> missionNeedsHintVisuals;
};

}  // namespace Velmora
