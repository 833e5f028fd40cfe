/*
 * Fills the banner and the offer widgets of an endless row, and supplies the tweens that move
 * those widgets. Both kinds of widget are filled again and again, so Init first clears the assets
 * of the former content and then loads the new ones. An offer is locked or unlocked separately
 * from being filled. The tweens are only created here: the caller puts them into a sequence and
 * decides when they run.
 */
#include "store/views/endless/endless_items.h"

#include "core/log/debug_tools.h"
#include "engine/animation/animator.h"
#include "engine/animation/curve_text.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/effects/particle_system.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "store/views/widgets/rewards.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void GameStoreEndlessHeader::Describe(Description& header) {
    using Self = GameStoreEndlessHeader;
    header.Add<&Self::background, &Self::raysImage, &Self::featureVisualsTransform,
               &Self::titleVisualsTransform, &Self::titleLabel>();
}

void GameStoreEndlessHeader::Init(const GameStoreEndlessTabStaticData& tab) {
    // Runs again for each tab that is opened, so the assets held for the former tab go first.
    assets.Clear();
    assets.Push(AddressedAssetsHelper::LoadSprite(tab.containerAssetID, *background));
    raysImage->Object().SetActive(tab.fxRays == FXRaysType::Rays);
    TintFromText(*raysImage, tab.fxRaysColor);
    if (!tab.headerLocalizationID.empty()) titleLabel->LocalizeKey(tab.headerLocalizationID);
    AddressedAssetsHelper::LoadMaterial(tab.headerMaterial, *titleLabel);
    assets.Push(InstanceScope::Load(tab.midgroundAssetID, *titleVisualsTransform));
    assets.Push(InstanceScope::Load(tab.featureContentAssetID, *featureVisualsTransform));
}

void GameStoreEndlessItem::Describe(Description& item) {
    using Self = GameStoreEndlessItem;
    item.Add<&Self::scaleOutCurve, &Self::buyButton, &Self::costLabel, &Self::background, &Self::rays,
             &Self::unlockParticles, &Self::rewards, &Self::canvasGroup, &Self::animator,
             &Self::buyButtonUiUniqueID>();
    item.AddOperation<&Self::OnBuyPressed, &Self::UnlockBuyButton, &Self::PlayUnlockParticles>();
}

void GameStoreEndlessItem::Init(Item item, std::function<void()> onPurchaseSuccess) {
    // Row() dereferences this pointer, so it must be set before anything asks the widget for its
    // row.
    gameStoreEndlessItemData = item;
    onPurchaseSuccessCallback = std::move(onPurchaseSuccess);
    Object().SetName(item->name);
    assets.Clear();
    GuardInit("endless", *item, [&] {
        // The widget showed another offer before, whose price mustn't stay.
        if (!PriceLabel::ShowEndless(*costLabel, *item)) costLabel->SetText("");
        assets.Push(AddressedAssetsHelper::LoadSprite(item->containerAssetID, *background));
        rays.SetRays(item->fxRays, item->fxRaysColor);

        const auto contents = RowsAs<GameStoreContentStaticData>(item->GetItemContent());
        // As with the lines of a ceremony, the number of contents chooses the container. Only as
        // many contents are shown as it has lines.
        const auto lines = ShowRewardContainer(rewards, contents.size());
        for (std::size_t i = 0; i < lines.size(); ++i)
            lines[i]->SetInfo(contents.at(i)->rewardType, contents.at(i)->GetCount());
    });
}

void GameStoreEndlessItem::SetUnlocked(bool isUnlocked, bool isAnimated) {
    // An animated unlock leaves the button off at first: the "Unlock" clip calls UnlockBuyButton
    // when it gets there. Without animation the button works at once, and a locked offer keeps it
    // off.
    buyButton->SetInteractable(isUnlocked && !isAnimated);
    animator->Play(!isUnlocked ? "LockedState" : isAnimated ? "Unlock" : "UnlockedState");
    // The identification is for the offer that can be bought, so a locked widget isn't given it
    // here.
    if (isUnlocked) buyButtonUiUniqueID->SetIdentification(UIUniqueIdType::GSEndlessPurchase);
}

void GameStoreEndlessItem::UnlockBuyButton() {
    buyButton->SetInteractable(true);
}

void GameStoreEndlessItem::PlayUnlockParticles() {
    unlockParticles->Play();
}

void GameStoreEndlessItem::Buy() {
    // When no transaction can begin, the press has no effect at all.
    if (!BeginTransaction()) return;
    const auto logFailure = [](ShopFailureReason reason) {
        DebugTools::LogRefusal("Endless Purchase failed : {0}", EnumName(reason));
    };
    // It is still on the screen while it leaves the row, and mustn't be bought again then.
    Purchase(*gameStoreEndlessItemData, {.onBought = [this] { buyButton->SetInteractable(false); },
                                         .onCeremonyClosed = onPurchaseSuccessCallback,
                                         .onFailed = logFailure});
}

// Uses the curve of the shrinking as well, so that with equal durations both run in step while the
// widget leaves.
Tween GameStoreEndlessItem::CreateFadeOutTween(float duration) {
    return GetTweens()
        .To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 0.0f, duration)
        .SetEase(scaleOutCurve);
}

Tween GameStoreEndlessItem::CreateFadeInTween(float duration) {
    return GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f, duration);
}

// The widget has shrunk to nothing when onComplete runs, so its content can be swapped there
// without being seen.
Tween GameStoreEndlessItem::CreateScaleDownTween(float duration, std::function<void()> onComplete) {
    return ScaleTo(Object(), Vector3(0), duration).SetEase(scaleOutCurve).OnComplete(std::move(onComplete));
}

// The target is the origin of the parent, not a place in the row. Whoever wants the widget in
// another slot must give it that slot as parent first.
Tween GameStoreEndlessItem::CreateRepositionItemTween(float duration, const Curve& curve) {
    return MoveLocallyTo(Object(), Vector3(0), duration).SetEase(curve);
}

void GameStoreEndlessItem::PositionToRight(SceneObject& parent, float distance) {
    // False drops the old place on the screen, as the position is set anew below.
    Object().SetParent(&parent, false);
    // Undoes the scale of zero that the shrinking left. The opacity stays as it is until
    // CreateFadeInTween brings it back.
    GetTransform().SetLocalScale(Vector3(1));
    GetTransform().SetLocalPosition({distance, 0, 0});
}

}  // namespace Velmora
