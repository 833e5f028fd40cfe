/*
 * Loads art by its address and hands it to callbacks, with a scope object owning each load. Begin
 * starts the loads, each completion leads to OnLoadCompleted, and the last one delivers the result
 * or reports failure before raising the scope's completed event. A collection listens to that
 * event and raises its own once it was started and nothing is loading. Sprite and template helpers
 * build on the same path, but answer with an empty, finished scope when there is nothing to load.
 */
#include "store/views/assets/addressed_assets.h"

#include "core/log/debug_tools.h"
#include "engine/assets/template.h"
#include "engine/effects/sprite_renderer.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// The scope has no loads, so it is neither loading nor valid and a collection ignores it. Callers
// still get a pointer they can use without a null check.
AssetScopePtr Finished(const std::string& address) {
    return std::make_shared<AddressedAssetScope>(address);
}

void SetSprite(Image& image, const Sprite& sprite) {
    image.SetSprite(sprite);
}
void SetSprite(SpriteRenderer& renderer, const Sprite& sprite) {
    renderer.sprite = sprite;
}

template <class Target>
AssetScopePtr LoadSpriteInto(const std::string& address, Target& target, std::function<void()> onSuccess,
                             AddressedAssetScope::OnError onError) {
    if (address.empty()) return Finished(address);
    // The Ref lets the callback notice that the target is gone; then onSuccess is skipped as well.
    // The callback is copied because this function serves both the icon and the loaded sprite.
    const auto show = [target = Ref(&target), onSuccess](const Sprite& sprite) {
        if (!target) return;
        SetSprite(*target, sprite);
        target->SetEnabled(true);
        if (onSuccess) onSuccess();
    };
    // Icons are shown at once, so onSuccess runs before the caller has received the scope.
    if (IconSheet::Has(address)) {
        show(FindSprite(address));
        return Finished(address);
    }
    // Nothing here switches the target on again after a failure; that is left to onError.
    target.SetEnabled(false);
    return AssetScope::Load<Sprite>(address, [show](auto sprite) { show(*sprite); }, std::move(onError));
}

}  // namespace

// --- scopes ---

AddressedAssetScope::~AddressedAssetScope() {
    // After Dispose the list is empty, so no load is released twice. An instance is destroyed by
    // Dispose, not here.
    for (AssetLoad& load : loads) load.Release();
}

AssetScopePtr AddressedAssetScope::Begin(std::string key, const Type& type,
                                         const std::vector<std::string>& keys, Delivery deliver,
                                         OnError onError) {
    const auto scope = std::make_shared<AddressedAssetScope>(std::move(key));
    scope->type = &type;
    scope->deliver = std::move(deliver);
    scope->onError = std::move(onError);
    // All state is set before the first load starts, because OnLoadCompleted depends on it.
    scope->isLoading = true;
    for (const std::string& each : keys) {
        scope->loads.push_back(Application::Current().Get<Assets>().Load(type, each));
        // The weak pointer keeps a pending load from holding its own scope alive. A completion
        // that arrives after the scope is gone does nothing.
        scope->loads.back().OnCompleted([weak = std::weak_ptr(scope)](AssetLoad&) {
            if (const AssetScopePtr alive = weak.lock()) alive->OnLoadCompleted();
        });
    }
    // Without keys no completion would ever come. The call counts as success, so a label that
    // matches nothing delivers an empty list.
    if (keys.empty()) scope->OnLoadCompleted();
    return scope;
}

void AddressedAssetScope::OnLoadCompleted() {
    // Calls before the last load is done are ignored, as are calls after delivery or disposal,
    // when isLoading is false.
    if (!isLoading || !std::ranges::all_of(loads, &AssetLoad::IsDone)) return;
    isLoading = false;
    const bool hasArrived = std::ranges::all_of(
        loads, [](const AssetLoad& load) { return load.Status() == AssetStatus::Succeeded; });
    // A callback may dispose this scope, and one that throws mustn't leave the collection waiting.
    const Delivery delivery = std::exchange(deliver, {});
    const OnError failure = std::exchange(onError, {});
    Guard(
        "delivering an asset",
        [&] {
            // Delivery runs only if each load succeeded. When it returns false, the result is
            // treated like a failed load: it is logged and onError is called.
            if (hasArrived && delivery(*this)) return;
            DebugTools::LogError("{0} failed", key);
            if (failure) failure();
        },
        key);
    if (!isDisposed) completed(*this);
}

void AddressedAssetScope::Dispose(const std::function<void()>& onUnloaded) {
    // A second call releases nothing again but still runs onUnloaded.
    if (!std::exchange(isDisposed, true)) {
        // Clearing isLoading makes a late completion return early in OnLoadCompleted.
        if (std::exchange(isLoading, false))
            DEV_LOG_WARNING(Format("Disposing of {0} before the operation was completed", key));
        for (AssetLoad& load : loads) load.Release();
        loads.clear();
        if (instance) instance->Destroy();
    }
    if (onUnloaded) onUnloaded();
}

AssetScopePtr InstanceScope::Load(const std::string& key, SceneObject& parent,
                                  std::function<void(SceneObject&)> onSuccess,
                                  AddressedAssetScope::OnError onError) {
    const auto accept = [onSuccess](SceneObject& copy) {
        if (onSuccess) onSuccess(copy);
        return true;
    };
    return Instantiate(key, parent, accept, std::move(onError));
}

AssetScopePtr InstanceScope::Instantiate(const std::string& key, SceneObject& parent,
                                         std::function<bool(SceneObject&)> accept,
                                         AddressedAssetScope::OnError onError) {
    if (key.empty()) return Finished(key);
    // A vanished parent counts as success, so no error is raised. The copy is stored before accept
    // sees it, so Dispose can destroy even a rejected one.
    const auto deliver = [parent = Ref(&parent), accept](AddressedAssetScope& scope) {
        if (!parent) return true;  // nobody waits for it any more
        scope.instance = &scope.GetAsset<Template>()->Instantiate(parent.TryGet());
        return accept(*scope.instance);
    };
    return AddressedAssetScope::Begin(key, TypeOf<Template>(), {key}, deliver, std::move(onError));
}

// --- the collection ---

void AddressedAssetCollection::Push(AssetScopePtr scope) {
    if (!scope->IsLoading() && !scope->IsValid()) return;  // it holds nothing
    scope->completed.Add(this, [this](AddressedAssetScope&) { CheckCompletion(); });
    scopes.push_back(std::move(scope));
    // Updates isReady for the new scope. Finished scopes are kept too, since they own their
    // assets.
    CheckCompletion();
}

// Push the scopes first: starting an empty collection completes immediately.
void AddressedAssetCollection::Start() {
    isRunning = true;
    CheckCompletion();
}

void AddressedAssetCollection::Clear() {
    // The flag drops and the list is emptied before any scope is disposed, so code called from
    // Dispose finds a stopped, empty collection.
    isRunning = false;
    for (const AssetScopePtr& scope : std::exchange(scopes, {})) scope->Dispose();
}

void AddressedAssetCollection::CheckCompletion() {
    isReady = std::ranges::none_of(scopes, &AddressedAssetScope::IsLoading);
    // Resetting isRunning before the event gives one event per Start and lets a listener start the
    // collection again.
    if (isReady && std::exchange(isRunning, false)) completed();
}

// --- straight into a component ---

AssetScopePtr AddressedAssetsHelper::LoadSprite(const std::string& address, Image& image,
                                                std::function<void()> onSuccess,
                                                AddressedAssetScope::OnError onError) {
    return LoadSpriteInto(address, image, std::move(onSuccess), std::move(onError));
}

AssetScopePtr AddressedAssetsHelper::LoadSprite(const std::string& address, SpriteRenderer& renderer,
                                                std::function<void()> onSuccess,
                                                AddressedAssetScope::OnError onError) {
    return LoadSpriteInto(address, renderer, std::move(onSuccess), std::move(onError));
}

AssetScopePtr AddressedAssetsHelper::LoadMaterial(const std::string& style, LocalizedText& text) {
    if (!style.empty()) {
        // The size is read before the material changes and set again afterwards, so the style
        // can't alter it.
        const float size = text.FontSize();
        text.SetMaterial(Application::Current().Get<LabelStyles>().Find(style));
        text.SetFontSize(size);
    }
    return Finished(style);
}

}  // namespace Velmora
