/*
 * Drives the claim button and the reward list of a mission. The button's state and label follow
 * from the status alone, while the list waits for its sprite library when needed and then runs
 * again from the start.
 */
#include "spare/screens/missions/mission_parts.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

void CollectButton::Describe(Description& button) {
    using Self = CollectButton;
    button.Add<&Self::buttonText, &Self::collectLocKey, &Self::inProgressLocKey>();
}

void CollectButton::OnCreated() {
    Object().Get<Button>()->clicked.Add(this, [this] {
        // Read at the click, so onClick can be set or replaced after creation.
        if (onClick) onClick();
    });
}

void CollectButton::SetStatus(MissionStatus missionStatus) {
    const bool isPending = missionStatus == MissionStatus::PendingReward;
    // Checked before anything is touched, so a refused status leaves the button as it was.
    if (!isPending && missionStatus != MissionStatus::InProgress) throw ArgumentError("missionStatus");
    Object().Get<Button>()->SetInteractable(isPending);
    buttonText->LocalizeKey(isPending ? collectLocKey : inProgressLocKey);
}

void RewardGroup::Describe(Description& group) {
    group.Add<&RewardGroup::rewardItemTemplate>();
}

void RewardGroup::SetRewards(std::vector<Reward> rewards, SpriteLibraryInstance& library) {
    if (!library.IsLibraryAvailable()) {
        // Holds its own copy of the rewards, as it runs after this call has returned. A second
        // call before the library arrives replaces the first.
        library.onAssetAssigned = [self = Ref(this), rewards, &library] {
            if (self) self->SetRewards(rewards, library);
        };
        return;
    }
    const auto iconOf = [&](const UniqueId& id) {
        // Packs share one icon, while each resource looks up its own by id.
        if (id.Is(Tags::Pack)) return library.GetLibraryElement(ConstsFilter::Pack);
        if (id.Is(Tags::Resource)) return library.GetLibraryElement(id);
        DebugTools::LogError(
            "We have not implemented reward icons for this reward type. Using default sprite.");
        return library.GetDefaultSprite();
    };
    for (const Reward& reward : rewards) {
        // Missions in the list get no item.
        if (reward.id.Is(Tags::Mission)) continue;
        RewardItem& item = Instantiate(*rewardItemTemplate, &Object());
        // Switched on explicitly, so the template itself may be kept inactive.
        item.Object().SetActive(true);
        item.Initialize(iconOf(reward.id), reward.value);
    }
}

}  // namespace Velmora
