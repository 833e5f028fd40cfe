/*
 * Fills and wires small pieces of the screen: a reward's icon and amount, a visual chosen by its
 * id, and a button that closes a view.
 */
#include "ui/widgets/small_widgets.h"

#include "engine/ui/field_kinds.h"
#include "ui/views/base_view.h"

namespace Velmora {

void RewardItem::Initialize(const Sprite& icon, std::uint64_t value) {
    rewardText->Localize({std::to_string(value)});
    rewardIcon->SetSprite(icon);
}

void RewardItem::Describe(Description& item) {
    using Self = RewardItem;
    item.Add<&Self::rewardIcon, &Self::rewardText>();
}

void IconItem::SetIconVisible(const UniqueId& uniqueId, std::function<void(UiVisualInstance&)> callback) {
    SetVisible(true);
    iconInstance->SetUniqueId(uniqueId);
    // Without a new callback, an earlier one stays subscribed.
    if (!callback) return;
    iconInstance->onAssigned.RemoveAll(this);
    iconInstance->onAssigned.Add(this, std::move(callback));
}

void IconItem::Describe(Description& item) {
    item.Add<&IconItem::iconInstance>();
}

void CloseButton::OnCreated() {
    // The owner and its view are looked up at the click, not here. The Button must already be on
    // this object.
    Object().Get<Button>()->clicked.Add(this, [this] { owner->Get<BaseView>()->Close(); });
}

void CloseButton::Describe(Description& close) {
    close.Add<&CloseButton::owner>();
}

void PageDot::Describe(Description& dot) {
    dot.Add<&PageDot::dotImage>();
}

}  // namespace Velmora
