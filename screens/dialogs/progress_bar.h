#pragma once

#include "engine/ui/image.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class ConditionSet;
class IConditionProgress;

// How far an objective or an unlock is: a bar, and a text with the value and the total as its items.
class ProgressBar : public Component {
public:
    // Hides its object unless one of the conditions counts to more than 1.
    void Initialize(const ConditionSet* conditions, const IConditionProgress& progress);
    void SetProgress(const IConditionProgress& progress);

    static void Describe(Description& bar);

private:
    Ref<Image> fillImage;
    Ref<LocalizedText> progressText;
};

}  // namespace Velmora
