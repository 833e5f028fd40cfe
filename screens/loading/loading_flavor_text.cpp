#include "screens/loading/loading_flavor_text.h"

#include "core/util/random_choice.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void LoadingFlavorText::Describe(Description& tips) {
    using Self = LoadingFlavorText;
    tips.Add<&Self::keyPrefix, &Self::flavorText, &Self::displayTime>();
}

void LoadingFlavorText::Init(std::shared_ptr<LoadingViewData> data) {
    loadingViewData = std::move(data);
    BuildOrder();
}

// The keys are looked up anew each time: the full texts arrive while the game loads.
void LoadingFlavorText::BuildOrder() {
    keys = LocalizationService::FindKeysByPrefix(keyPrefix);
    if (loadingViewData->randomizeFlavorText) Shuffle(keys);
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
    if (!keys.empty() && keys[index] != flavorText->key) flavorText->LocalizeKey(keys[index]);
}

}  // namespace Velmora
