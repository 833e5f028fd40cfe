/*
 * Builds trees of scene objects outside any world, from text or as copies of other trees. Reading
 * first creates all objects and components and notes which text belongs to which component; then
 * it reads the values, checks the required links and runs OnLoaded. Copying also creates the whole
 * tree first, then copies the fields and redirects their references through a map from the
 * originals' ids to the copies. An entry with a template is copied during the first stage, so the
 * text's values land on top of the template's.
 */
#include "engine/scene/assembly.h"

#include "engine/base/guard.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// Friend of objects and components: sets what has no public way in while nothing lives yet.
class Assembly {
public:
    explicit Assembly(const TemplateSource& templates) : templates(templates) {}

    // The list of pending values is never cleared, so one Assembly serves one Build.
    std::vector<std::unique_ptr<SceneObject>> Build(std::span<const TextNode> texts) {
        std::vector<std::unique_ptr<SceneObject>> roots;
        for (const TextNode& text : texts) roots.push_back(BuildTree(text));
        // References can lead anywhere in the file, so values are read once all of it stands.
        for (const Pending& pending : values) ReadValues(pending, roots);
        // A loop of its own, over listed components without values too, since ReadValues skips
        // those and their links may still be missing.
        for (const Pending& pending : values) {
            const ComponentType& type = pending.component->ClassType();
            type.GetDescription().RequireLinks(pending.component, *pending.entry, type.Name());
        }
        // Reaches the components that came from templates as well. Copy doesn't run OnLoaded
        // itself, so they get it here, with the values of the text already in place.
        for (const auto& root : roots) RunLoaded(*root);
        return roots;
    }

    static std::unique_ptr<SceneObject> Copy(const SceneObject& original) {
        CloneMap copies;
        std::vector<std::pair<const Component*, Component*>> pairs;
        std::unique_ptr<SceneObject> copy = CopyTree(original, copies, pairs);
        // The map is complete by now, so a field in the first child can be redirected to the last
        // one. Copy has to come before Remap, because it brings in the references that Remap
        // changes.
        for (const auto& [from, to] : pairs) {
            const Description& description = to->ClassType().GetDescription();
            description.Copy(from, to);
            description.Remap(to, copies);
        }
        return copy;
    }

    // Goes from parent to children, and each call has its own Guard with the class name for the
    // report.
    static void RunLoaded(SceneObject& object) {
        for (const auto& component : object.components) {
            Guard("OnLoaded", [&] { component->OnLoaded(); }, component->ClassType().Name());
        }
        for (const auto& child : object.children) RunLoaded(*child);
    }

private:
    // Holds bare pointers into the text and the new objects, so the text must outlive Build.
    // Growing lists don't disturb them, because objects and components are owned through pointers.
    struct Pending {
        Component* component;
        const TextNode* entry;
        const TextNode* text;  // its values, if it has any
    };

    std::unique_ptr<SceneObject> BuildTree(const TextNode& text) {
        std::unique_ptr<SceneObject> object;
        if (const TextNode* key = text.Find("template")) {
            const std::shared_ptr<const SceneObject> original = templates(*key);
            object = Copy(*original);
            // Without a name of its own the entry keeps the template's, with no "(Clone)" added:
            // that suffix belongs to Clone alone.
            object->SetName(text.WordOr("name", original->Name()));
        } else {
            object = std::make_unique<SceneObject>(text.Require("name").Word());
        }
        Fill(*object, text);
        return object;
    }

    void Fill(SceneObject& object, const TextNode& text) {
        text.AllowEntries({"name", "template", "active", "layer", "position", "rotation", "scale",
                           "components", "children"},
                          "an object has no entry '{0}'");
        ReadPlacement(object, text);
        if (const TextNode* components = text.Find("components")) {
            for (const TextNode& component : components->Items()) AddComponent(object, component);
        }
        const TextNode* children = text.Find("children");
        if (!children) return;
        // Counted before the loop, so entries are matched only with the template's children. If it
        // brought two, a third one added here is not found again, and two entries with the same
        // new name make two objects.
        const std::size_t brought = object.children.size();  // by the template
        for (const TextNode& child : children->Items()) {
            if (SceneObject* present = FindBrought(object, brought, child)) {
                // Fill touches only what the entry mentions; everything else stays as the template
                // has it.
                Fill(*present, child);
                continue;
            }
            std::unique_ptr<SceneObject> built = BuildTree(child);
            built->parent = &object;
            object.children.push_back(std::move(built));
        }
    }

    // The template's child that an entry means to change.
    static SceneObject* FindBrought(const SceneObject& object, std::size_t count, const TextNode& child) {
        // An entry with a template of its own adds a child, even if one of that name was brought.
        if (child.Find("template")) return nullptr;
        const std::string name = child.WordOr("name", "");
        for (std::size_t i = 0; i < count; ++i) {
            // Of several children with the same name, the first is changed.
            if (object.children[i]->name == name) return object.children[i].get();
        }
        return nullptr;
    }

    static void ReadPlacement(SceneObject& object, const TextNode& text) {
        // Plain vectors hold no references, so reading them needs neither an object nor roots.
        FieldContext none;
        if (const TextNode* active = text.Find("active")) object.active = active->AsBool();
        if (const TextNode* layer = text.Find("layer")) {
            object.layer = LayerNumber(layer->Word());
            if (object.layer < 0) layer->Fail("there is no layer '" + layer->Word() + "'");
        }
        Vector3 value;
        if (const TextNode* position = text.Find("position")) {
            FieldKind<Vector3>::Read(value, *position, none);
            object.transform.SetLocalPosition(value);
        }
        if (const TextNode* rotation = text.Find("rotation")) {
            FieldKind<Vector3>::Read(value, *rotation, none);
            object.transform.SetLocalAngles(value);
        }
        if (const TextNode* scale = text.Find("scale")) {
            FieldKind<Vector3>::Read(value, *scale, none);
            object.transform.SetLocalScale(value);
        }
    }

    void AddComponent(SceneObject& object, const TextNode& text) {
        const bool hasValues = text.HasEntries();
        // A component is written as a bare word, "Flicker", or as one entry, "Light: { range: 4
        // }", whose key is the class. A second key would leave the class unclear.
        if (hasValues && text.Entries().size() != 1)
            text.Fail("a component is one entry: its class, then its values");
        const std::string& className = hasValues ? text.Entries().front().first : text.Word();
        const ComponentType* type = FindComponentType(className);
        if (!type) text.Fail("there is no component class '" + className + "'");
        // Takes over a component that is already there unless an earlier entry claimed it. With
        // one Light from the template and two in the text, the first entry changes that Light and
        // the second adds another.
        const auto brought =
            std::find_if(object.components.begin(), object.components.end(),
                         [&](const auto& present) { return present->type == type && !IsListed(*present); });
        Component* component = brought == object.components.end() ? &object.Add(*type) : brought->get();
        // Has to be noted at once, since IsListed searches this list to see what is claimed.
        values.push_back({component, &text, hasValues ? &text.Entries().front().second : nullptr});
    }

    bool IsListed(const Component& component) const {
        return std::any_of(values.begin(), values.end(),
                           [&](const Pending& p) { return p.component == &component; });
    }

    static void ReadValues(const Pending& pending, std::span<const std::unique_ptr<SceneObject>> roots) {
        if (!pending.text) return;
        Component& component = *pending.component;
        const Description& description = component.type->GetDescription();
        FieldContext context{.object = component.object, .roots = roots};
        for (const auto& [name, value] : pending.text->Entries()) {
            const Field* field = description.FindField(name);
            // Described fields come first, so a class with a field named "enabled" gets the value
            // there and not in its switch.
            if (field) {
                field->Read(&component, value, context);
            } else if (name == "enabled") {
                component.enabled = value.AsBool();
            } else {
                value.Fail(std::string(component.type->Name()) + " has no field '" + name + "'");
            }
        }
    }

    static std::unique_ptr<SceneObject> CopyTree(
        const SceneObject& original, CloneMap& copies,
        std::vector<std::pair<const Component*, Component*>>& pairs) {
        auto copy = std::make_unique<SceneObject>(original.name);
        // Objects and components share this map under their instance ids, so references to either
        // kind can be redirected.
        copies[original.InstanceId()] = copy.get();
        copy->layer = original.layer;
        copy->active = original.active;
        copy->transform.SetLocalPosition(original.transform.LocalPosition());
        copy->transform.SetLocalRotation(original.transform.LocalRotation());
        copy->transform.SetLocalScale(original.transform.LocalScale());
        for (const auto& component : original.components) {
            // A destroyed component may still be in the list; it gets no copy and no place in the
            // map.
            if (component->IsDestroyed()) continue;
            Component& made = copy->Add(*component->type);
            made.enabled = component->enabled;
            copies[component->InstanceId()] = &made;
            // Only noted here: the fields are copied after the whole tree exists, when references
            // have something to point to.
            pairs.emplace_back(component.get(), &made);
        }
        for (const auto& child : original.children) {
            std::unique_ptr<SceneObject> childCopy = CopyTree(*child, copies, pairs);
            childCopy->parent = copy.get();
            copy->children.push_back(std::move(childCopy));
        }
        return copy;
    }

    // A reference, so the caller's source must outlive this object. The functions below use an
    // Assembly only within one expression.
    const TemplateSource& templates;
    std::vector<Pending> values;
};

std::unique_ptr<SceneObject> ReadObject(const TextNode& text, const TemplateSource& templates) {
    // A span of one text yields exactly one root, so front() exists. It is moved out before the
    // temporary list goes.
    return std::move(Assembly(templates).Build({&text, 1}).front());
}

std::vector<std::unique_ptr<SceneObject>> ReadObjects(const TextNode& text, const TemplateSource& templates) {
    return Assembly(templates).Build(text.Require("objects").Items());
}

std::unique_ptr<SceneObject> Clone(const SceneObject& original) {
    std::unique_ptr<SceneObject> copy = Assembly::Copy(original);
    // Named before OnLoaded runs, so the hooks already see the final name.
    copy->SetName(original.Name() + "(Clone)");
    Assembly::RunLoaded(*copy);
    return copy;
}

}  // namespace Velmora
