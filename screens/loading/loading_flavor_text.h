#pragma once

#include "messages/view_data.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// Shows tips, one after the other: all texts whose keys begin with a prefix.
class LoadingFlavorText : public Component {
public:
    std::string keyPrefix;

    void Init(std::shared_ptr<LoadingViewData> data);
    void OnUpdate() override;

    static void Describe(Description& tips);

private:
    void BuildOrder();

    Ref<LocalizedText> flavorText;
    float displayTime = 3;  // seconds

    std::shared_ptr<LoadingViewData> loadingViewData;
    std::vector<std::string> keys;  // in the order in which they are shown
    float displayTimer = 0;
};

}  // namespace Velmora
