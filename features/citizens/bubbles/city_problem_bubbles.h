#pragma once

#include "engine/base/ordered_map.h"
#include "features/citizens/bubbles/base_bubble_visual.h"
#include "messages/feature_views.h"
#include "screens/doobers/doober_view.h"
#include "screens/hud/city_rest.h"

namespace Velmora {

class PropertyVisualInstance;
class Template;
struct ShowCityProblemBubbleDirect;

// Opens its problem. Tutorials find it by the problem's id with the tag WorldDoober.
class CityProblemBubbleVisual final : public BaseBubbleVisual {
public:
    void Init(const ShowCityProblemBubbleDirect& problem);
    void Open() { OnClick(); }
    const std::string& PropertyLoc() const { return open.cityProblemPropertyLoc; }

    void OnDestroyed() override;
    static void Describe(Description& bubble);

private:
    void OnClick() override;

    Ref<SceneObject> anchorTransform;
    Ref<PropertyVisualInstance> picture;
    OpenCityProblemDirect open;
    UniqueId uniqueIdLocation;
};

// One bubble for each utility that has a problem. Lots hold less meanwhile, and what they hold above that is lost when the
// rent is collected, so the player hears of it before: when it begins, and when he comes back.
class CityProblems final : public AbstractDooberHandler {
public:
    void DestroyAllDoobers() override;

    void OnUpdate() override;
    static void Describe(Description& handler);

private:
    void SetupCommunicatorCallback() override;
    void Show(const ShowCityProblemBubbleDirect& show);
    void Remove(const UniqueId& propertyId);

    std::shared_ptr<Template> cityProblemBubbleVisualBlueprint;
    OrderedMap<UniqueId, Ref<CityProblemBubbleVisual>> cityProblemBubbleVisuals;
    Ref<CityProblemBubbleVisual> news;  // that the player hasn't heard
    CityRest rest;
};

}  // namespace Velmora
