/*
 * Presents one token of the collection as a clickable picture with a checkmark and a padlock, and
 * picks which variant of a piece is offered at all. Initialize wires the click once; SetData may
 * follow many times, as slots are reused. What the slot shows is derived from the token it holds.
 */
#include "features/profile/token_slot.h"

#include "core/ids/unique_id.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

GameEntityPtr OfferedVariant(const std::vector<GameEntityPtr>& variants) {
    if (variants.size() == 1) return variants.front();
    // Searches from the back, so the last silver variant wins: of silver A, gold, silver B it
    // picks silver B. An empty list ends here too and gives nullptr. A single variant was returned
    // above whatever its tag.
    const auto supported = std::find_if(variants.rbegin(), variants.rend(), [](const GameEntityPtr& variant) {
        return variant->ContentId().Is(Tags::Silver);
    });
    return supported != variants.rend() ? *supported : nullptr;
}

void TokenSlot::Describe(Description& slot) {
    using Self = TokenSlot;
    slot.Add<&Self::button, &Self::tokenVisual, &Self::checkmark, &Self::padlock>();
}

void TokenSlot::Initialize(std::function<void(TokenSlot&)> onClick) {
    // The slot passes itself on, so one handler can serve all slots and read the token at the time
    // of the click.
    button->clicked.Add(this, [this, onClick] { onClick(*this); });
}

void TokenSlot::SetData(GameEntityPtr token) {
    // Comes first: the name, the picture and the lock below are all read from the stored token.
    tokenEntity = std::move(token);
    Object().SetName(TokenId().Name());
    tokenVisual->SetUniqueId(TokenId());
    tokenVisual->Object().GetRect()->SetGrey(IsLocked());
    padlock->SetActive(IsLocked());
}

void TokenSlot::SetSelected(bool isSelected) {
    checkmark->SetActive(isSelected);
}

UniqueId TokenSlot::TokenId() const {
    return tokenEntity ? tokenEntity->ContentId() : UniqueId();
}

bool TokenSlot::IsLocked() const {
    // Needs a token, unlike TokenId, which copes without one.
    return !tokenEntity->Require<UnlockabilityModule>().Satisfied();
}

}  // namespace Velmora
