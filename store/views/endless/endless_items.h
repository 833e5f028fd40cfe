#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/tween.h"
#include "store/views/widgets/decorations.h"
#include "store/views/widgets/item_widget.h"

namespace Velmora {

class Button;
class CanvasGroup;
class ParticleSystem;

// The banner above a tab's row.
class GameStoreEndlessHeader : public Component {
public:
    void Init(const GameStoreEndlessTabStaticData& tab);
    static void Describe(Description& header);

private:
    Ref<Image> background, raysImage;
    Ref<SceneObject> featureVisualsTransform, titleVisualsTransform;
    Ref<LocalizedText> titleLabel;
    AddressedAssetCollection assets;
};

// One offer of the row. Only the first one is unlocked.
class GameStoreEndlessItem : public StoreItemWidget {
public:
    using Item = std::shared_ptr<const GameStoreEndlessItemStaticData>;

    void Init(Item item, std::function<void()> onPurchaseSuccess);  // called when the ceremony has closed
    void SetUnlocked(bool isUnlocked, bool isAnimated);

    // For the motion of the row.
    Tween CreateFadeOutTween(float duration);
    Tween CreateFadeInTween(float duration);
    Tween CreateScaleDownTween(float duration, std::function<void()> onComplete);
    Tween CreateRepositionItemTween(float duration, const Curve& curve);
    void PositionToRight(SceneObject& parent, float distance);

    static void Describe(Description& item);

private:
    const StoreItemRow& Row() const override { return *gameStoreEndlessItemData; }
    void Buy() override;

    // Called by the clip that unlocks it.
    void UnlockBuyButton();
    void PlayUnlockParticles();

    Curve scaleOutCurve;
    Ref<Button> buyButton;
    Ref<LocalizedText> costLabel;
    Ref<Image> background;
    RaysHelper rays;
    Ref<ParticleSystem> unlockParticles;
    std::vector<Ref<SceneObject>> rewards;  // for one, two and three
    Ref<CanvasGroup> canvasGroup;
    Ref<Animator> animator;
    Ref<UniqueIdentificationComponent> buyButtonUiUniqueID;

    Item gameStoreEndlessItemData;
    std::function<void()> onPurchaseSuccessCallback;
};

}  // namespace Velmora
