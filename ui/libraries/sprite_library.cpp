/*
 * Answers for sprites by matching ids against an ordered list of patterns, and handles how an
 * instance gets that list. The load functions set a callback and then the library id; when the
 * library is assigned the callback runs, and lookups through the instance reach GetSprite.
 */
#include "ui/libraries/sprite_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void SpriteReference::Describe(Description& reference) {
    using Self = SpriteReference;
    reference.Add<&Self::id, &Self::idRequirement, &Self::sprite>();
}

Sprite SpriteReferenceLibrary::GetSprite(const UniqueId& id) const {
    for (const SpriteReference& reference : references) {
        // A requirement of None passes nothing over. With Name, an id of type Name skips this
        // reference even if its pattern fits, and a later one can answer.
        const bool isPassedOver =
            reference.idRequirement != UniqueIdType::None && reference.idRequirement == id.Type();
        if (!isPassedOver && id.Is(reference.id)) return reference.sprite;
    }
    if (allowErrorLogging) {
        DebugTools::LogError(
            "Sprite with id '{0}' not found inside the library '{1}'. Using default sprite instead.", id,
            Name());
    }
    return defaultSprite;
}

void SpriteReferenceLibrary::Describe(Description& library) {
    using Self = SpriteReferenceLibrary;
    library.Add<&Self::references, &Self::defaultSprite, &Self::allowErrorLogging>();
}

bool SpriteLibraryInstance::CheckLibrary() const {
    if (library) return true;
    DebugTools::LogError("Cannot provide common icon sprite in {0} : Common Icon Library not available.",
                         Name());
    return false;
}

Sprite SpriteLibraryInstance::GetLibraryElement(const UniqueId& id) const {
    return CheckLibrary() ? library->GetSprite(id) : Sprite();
}

Sprite SpriteLibraryInstance::GetDefaultSprite() const {
    return CheckLibrary() ? library->DefaultSprite() : Sprite();
}

std::string SpriteLibraryInstance::LibraryName() const {
    return CheckLibrary() ? library->Name() : std::string();
}

void SpriteLibraryInstance::SuppressErrorLog() {
    // The flag lies in the library, so a call before the library has come changes nothing, and a
    // library assigned later brings its own flag.
    if (CheckLibrary()) library->SuppressErrorLog();
}

void SpriteLibraryInstance::OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) {
    // The assignment can arrive after the instance was destroyed; the base must not handle it
    // then.
    if (IsDestroyed())
        return DebugTools::LogError(
            "[SpriteLibraryInstance] - Original instance is null and can't be assigned");
    BlueprintLibraryInstance::OnAssigned(reference);
}

namespace SpriteLibraryInstanceExtensions {

namespace {

SpriteLibraryInstance& Load(SpriteLibraryInstance& instance, Ref<Component> owner, const UniqueId& libraryId,
                            OnLoaded onLoaded) {
    // Replaces an earlier callback. The instance holds this function, so the reference to it stays
    // valid, but the owner may be gone by then and is checked first.
    instance.onAssetAssigned = [&instance, owner, onLoaded = std::move(onLoaded)] {
        if (owner && onLoaded) onLoaded(instance);
    };
    // Comes last: an assignment that finished within this call would miss a callback set
    // afterwards.
    instance.SetUniqueId(libraryId);
    return instance;
}

}  // namespace

// Components of one object share this instance, so a second call takes over its id and callback;
// LoadNewSpriteLibrary avoids that.
SpriteLibraryInstance& LoadSpriteLibrary(Component& owner, const UniqueId& libraryId, OnLoaded onLoaded) {
    return Load(owner.Object().GetOrAdd<SpriteLibraryInstance>(), &owner, libraryId, std::move(onLoaded));
}

SpriteLibraryInstance& LoadNewSpriteLibrary(Component& owner, const UniqueId& libraryId, OnLoaded onLoaded) {
    return Load(owner.Object().Add<SpriteLibraryInstance>(), &owner, libraryId, std::move(onLoaded));
}

}  // namespace SpriteLibraryInstanceExtensions

}  // namespace Velmora
