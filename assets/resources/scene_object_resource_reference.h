#pragma once

#include "assets/resources/resource_reference.h"
#include "engine/assets/template.h"

namespace Velmora {

// A template of scene objects. Its copies keep it loaded.
class SceneObjectResourceReference : public AbstractResourceReference<SceneObjectResourceReference> {
public:
    using ResourceType = Template;
    using AbstractResourceReference::AbstractResourceReference;

    std::shared_ptr<Template> TypedResource() const { return Loader().Resource<Template>(); }

    SceneObject& Instantiate(SceneObject* parent = nullptr);
    SceneObject& Instantiate(SceneObject* parent, bool keepWorldPosition);
    SceneObject& Instantiate(const Vector3& position, const Quaternion& rotation,
                             SceneObject* parent = nullptr);

private:
    const Template& LoadedTemplate() const;
    SceneObject& MarkObject(SceneObject& copy);
};

// Stands on every such copy and counts it from its first activation to its end.
class ResourceReferenceInstance : public Component {
public:
    void Init(std::shared_ptr<ResourceReference> reference);
    void OnCreated() override { Count(); }
    void OnDestroyed() override;

private:
    void Count();

    std::shared_ptr<ResourceReference> reference;
    bool isCounted = false;
};

}  // namespace Velmora
