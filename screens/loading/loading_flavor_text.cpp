#include "screens/loading/loading_flavor_text.h"

#include "core/util/random_choice.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "services/localization/localization_service.h"
#include "services/localization/text_turns.h"

namespace Velmora {

void LoadingFlavorText::Describe(Description& tips) {
    using Self = LoadingFlavorText;
    tips.Add<&Self::keyPrefix, &Self::flavorText, &Self::displayTime>();
}

void LoadingFlavorText::Init(std::shared_ptr<LoadingViewData> data) {
    loadingViewData = std::move(data);
    BuildOrder();
    // Or the first would be passed over at once, though it has waited longest.
    if (loadingViewData->randomizeFlavorText) displayTimer = displayTime;
}

// The keys are looked up anew each time: the full texts arrive while the game loads.
void LoadingFlavorText::BuildOrder() {
    keys = LocalizationService::FindKeysByPrefix(keyPrefix);
    if (!loadingViewData->randomizeFlavorText) return;
    Shuffle(keys);
    TextTurns::Sort(keys);
}

void LoadingFlavorText::OnUpdate() {
    if (!loadingViewData) return;
    int& index = loadingViewData->flavorTextIndex;
    if (loadingViewData->autoplayFlavorText)
        displayTimer -= static_cast<float>(Application::Current().GetClock().UnscaledDeltaTime());
    else
        displayTimer = displayTime;
    if (displayTimer <= 0) {
        displayTimer = displayTime;
        ++index;
    }
    if (index < 0 || index >= std::ssize(keys)) {
        BuildOrder();
        index = index < 0 && !keys.empty() ? static_cast<int>(keys.size()) - 1 : 0;
    }
    if (keys.empty() || keys[index] == flavorText->key) return;
    flavorText->LocalizeKey(keys[index]);
    TextTurns::Note(keys[index]);
}

}  // namespace Velmora
