#pragma once

#include "core/ids/unique_id.h"
#include "engine/scene/component.h"

namespace Velmora {

class Button;
class LocalizedText;
struct StillyardInfoOddsPopupData;

// One category: how many of its cards are left, and the chance that the next spin wins one.
class InfoOddsWidget final : public Component {
public:
    void Init(const StillyardInfoOddsPopupData& odds);
    static void Describe(Description& widget);

private:
    UniqueId uniqueId;
    Ref<LocalizedText> numberOfAvailableCards, percentage;
};

class InfoOddsPopup final : public Component {
public:
    void Init(const StillyardInfoOddsPopupData& odds);
    Button& CloseButton() const { return *closeButton; }

    void OnCreated() override;
    static void Describe(Description& popup);

private:
    Ref<Button> closeButton;
    std::string popupCancel = "Evt_Close";  // its frame sounds when it opens
};

}  // namespace Velmora
