/*
 * Copies authored or living objects into the world and makes templates available as assets. An
 * instance is cloned first, placed while it is still outside the world, and then adopted, which
 * wakes it. Reading goes the other way round: TemplatesOf gives the text reader a function that
 * looks up a template by key, and templates are themselves read with it, so they can nest.
 */
#include "engine/assets/template.h"

#include "engine/app/application.h"
#include "engine/assets/authored_kind.h"
#include "engine/base/log.h"
#include "engine/scene/assembly.h"
#include "engine/scene/world.h"

namespace Velmora {

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent) {
    return Application::Current().GetWorld().Adopt(Clone(original), parent);
}

SceneObject& Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation,
                         SceneObject* parent) {
    // In place before it wakes: creation hooks look at where they are.
    std::unique_ptr<SceneObject> copy = Clone(original);
    copy->GetTransform().SetLocalPosition(parent ? parent->GetTransform().PointToLocal(position) : position);
    // Undoes the parent's rotation, so that parent times local gives the rotation asked for: under
    // a parent turned by 90 degrees, a wanted 90 about the same axis becomes 0.
    copy->GetTransform().SetLocalRotation(parent ? glm::inverse(parent->GetTransform().Rotation()) * rotation
                                                 : rotation);
    return Application::Current().GetWorld().Adopt(std::move(copy), parent);
}

SceneObject& Template::Instantiate(SceneObject* parent) const {
    // Qualified because the member functions of the same name would hide the free ones.
    return Velmora::Instantiate(*root, parent);
}

SceneObject& Template::Instantiate(const Vector3& position, const Quaternion& rotation,
                                   SceneObject* parent) const {
    return Velmora::Instantiate(*root, position, rotation, parent);
}

namespace {

constexpr const char* MissingTemplate = "Interface/Missing";  // shown for one that isn't there

}  // namespace

TemplateSource TemplatesOf(Assets& assets) {
    // Holds assets by reference, so the returned function must not outlive them.
    return [&assets](const TextNode& key) -> std::shared_ptr<const SceneObject> {
        try {
            const std::shared_ptr<Template> found = assets.Get<Template>(key.Word());
            // Points at the root but shares ownership of the whole Template, which therefore stays
            // alive while its root is being used.
            return {found, &found->Root()};
        } catch (const AssetError& error) {
            if (!assets.Has<Template>(MissingTemplate)) key.Fail(error.what());
            WriteLog(LogSeverity::Error, key.Place() + ": " + error.what());
            const std::shared_ptr<Template> standIn = assets.Get<Template>(MissingTemplate);
            return {standIn, &standIn->Root()};
        }
    };
}

void AddTemplateKind(Assets& assets) {
    AddAuthoredKind<Template>(assets, ".template.yaml", [&assets](const TextNode& text, const std::string&) {
        return std::make_shared<Template>(ReadObject(text, TemplatesOf(assets)));
    });
}

}  // namespace Velmora
