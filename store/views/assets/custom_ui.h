#pragma once

#include <map>

#include "engine/maths/vector.h"
#include "engine/scene/component.h"
#include "store/views/assets/addressed_assets.h"

namespace Velmora {

class Material;
class UiRect;

struct CustomUIElement {
    std::string assetID;  // a template; without one the element is skipped
    int order = 0;
    Vector3 position{0, 0, 0};
    Vector3 scale{1, 1, 1};
    Vector4 rotation{0, 0, 0, 0};  // a quaternion; all zeros is no turn
    bool maskable = true;          // otherwise it may stick out of the list, once the whole layout is there
    Vector4 color{1, 1, 1, 1};
    Vector3 saturation{1, 1, 0};  // saturation, contrast, added brightness

    static void Describe(Description& element);
};

struct CustomUI {
    std::vector<CustomUIElement> content;
    float rootWidth = 0, rootHeight = 0;  // 0 keeps the offer's own

    static void Describe(Description& layout);
};

// Decorates an offer with the art that the JSON in its row asks for.
class CustomUIJSONLoader : public Component {
public:
    // Replaces the former layout, unless the text is empty. Throws a TextError when it is broken.
    void LoadFromJSON(const std::string& json);
    void Clear();  // the offer gets its own size back

    static void Describe(Description& loader);

private:
    void Resize(const Vector2& size);
    void Place(const CustomUIElement& element, SceneObject& object);
    void LoadComplete();

    Ref<UiRect> rootRectTransform;
    Ref<SceneObject> customUIParentTransform;
    std::shared_ptr<Material> saturateMaterial;

    AddressedAssetCollection assets;
    std::multimap<int, Ref<SceneObject>> orderedElements;
    std::vector<Ref<SceneObject>> objectsToReactivate;
    std::optional<Vector2> ownSize;
};

}  // namespace Velmora
