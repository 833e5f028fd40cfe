#pragma once

#include "assets/resources/scene_object_resource_reference.h"
#include "assets/visuals/visual_scene_object.h"
#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"

namespace Velmora {

// Fills its rectangle with the visual of a piece of content: portrait->SetUniqueId(cardId). The visual comes
// a few frames later; until then the old one stays. An authored id is asked for at the start.
class UiVisualInstance : public VisualSceneObjectInstance<SceneObjectResourceReference> {
public:
    Event<UiVisualInstance&> onAssigned;

    const Ref<SceneObject>& VisualData() const { return visualData; }
    // These concern the first image of the visual, if it has one.
    void SetInteractable(bool takesTouches);
    void Set(int shaderProperty, float value);

    void OnStart() override;

protected:
    bool HasLoadedUniqueId() const override { return true; }
    void NotifyNewId() final;
    void ClearIdDependencies() override;
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;

    virtual void AskProvider() = 0;
    virtual SceneObject& VisualDataParent() const { return Object(); }
    void ClearVisual();

    Ref<SceneObject> visualData;

private:
    Ref<Image> image;
    std::shared_ptr<Material> material;
    bool isAskedFor = false;
};

class CardVisualInstance : public UiVisualInstance {
    void AskProvider() override;
};

class PropertyVisualInstance : public UiVisualInstance {
    void AskProvider() override;
};

class NeedIconInstance : public UiVisualInstance {
    void AskProvider() override;
};

class CardPackVisualInstance : public UiVisualInstance {
    int AssignmentIndex() const override { return 0; }
    void AskProvider() override;
};

class TokenVisualInstance : public UiVisualInstance {
    void AskProvider() override;
};

// Vanishes with a new id, and slides in when the poster has come.
class CityPosterInstance : public UiVisualInstance {
public:
    Ref<CanvasGroup> canvasGroup;
    float duration = 0.3f;
    Vector3 startPosition{0, 0, 0}, endPosition{0, 0, 0};

    void SetUniqueId(const UniqueId& id) override;
    // The poster stays, but the same id will bring it in again.
    void ClearId();

    static void Describe(Description& poster);

private:
    bool HasLoadedUniqueId() const override { return !isForgetting; }
    void AskProvider() override;
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;

    Sequence reveal;
    bool isForgetting = false;
};

// The picture of a citizen, who can walk in and out. The picture keeps its own place and scale.
class PeepThoughtCharacterInstance : public UiVisualInstance {
public:
    const Vector3& GetOriginalScale() const { return originalScale; }
    void ApplyCharacterScale(const Vector3& scale);
    void ApplyCharacterColor(const Color& color);
    void MoveCharacterOffScreen(float amount);  // to the left
    Tween CreateEntranceTween(float amountInX, float revealTime);
    Tween CreateExitTween(float amountInX, float time) { return CreateEntranceTween(-amountInX, time); }

private:
    void AskProvider() override;
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;

    Vector3 originalScale{1, 1, 1};
};

}  // namespace Velmora
