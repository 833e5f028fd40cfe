#pragma once

#include "assets/resources/resource_reference.h"
#include "assets/visuals/assignable_visual_resource.h"
#include "assets/visuals/identifiable_behaviour.h"
#include "engine/assets/template.h"
#include "engine/ui/image.h"

namespace Velmora {

// How one picture of a visual differs from its template.
struct VisualSceneObjectImageOption {
    Color32 color;
    Sprite sprite;  // without one the picture stays as it is
    ImageKind imageType = ImageKind::Simple;

    static void Describe(Description& option);
};

struct VisualSceneObjectOptions {
    VisualSceneObjectImageOption backgroundImage;
    VisualSceneObjectImageOption decorationImage;

    static void Describe(Description& options);
};

struct VisualSceneObjectData {
    std::shared_ptr<Template> blueprint;
    VisualSceneObjectOptions options;

    static void Describe(Description& data);
};

// Stands on templates whose pictures can be exchanged.
class VisualSceneObjectOptionsComponent : public Component {
public:
    Ref<Image> backgroundImage;
    Ref<Image> decorationImage;

    void ApplyOptions(const VisualSceneObjectOptions& options);

    static void Describe(Description& component);
};

// What all that show an asset by their id have in common.
class AssignableBehaviour : public IdentifiableBehaviour, public IAssignableVisualResource {
public:
    int AssignmentIndex() const override { return assignmentIndex; }

    const VisualSceneObjectData& ReferenceData() const { return referenceData; }
    void SetVisualSceneObjectData(const VisualSceneObjectData& data) { referenceData = data; }

    static void Describe(Description& behaviour);

private:
    int assignmentIndex = 0;
    VisualSceneObjectData referenceData;
};

// Shows one kind of asset. Subclasses say which provider to ask, and what to do with the asset.
template <class TResourceReference>
class VisualSceneObjectInstance : public AssignableBehaviour {
public:
    void Assign(const std::shared_ptr<ResourceReference>& reference) final {
        const auto typed = std::dynamic_pointer_cast<TResourceReference>(reference);
        if (reference && !typed) {
            throw CastError("'" + Name() + "' was given '" + reference->Loader().Location() +
                            "', which is an asset of another kind");
        }
        OnAssigned(typed);
    }

protected:
    virtual void OnAssigned(const std::shared_ptr<TResourceReference>& reference) = 0;
};

}  // namespace Velmora
