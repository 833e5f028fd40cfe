#pragma once

#include <functional>
#include <string>

#include "core/time/action_cooldown.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "schema/database/currency_type.h"
#include "ui/text/localized_text.h"

namespace Velmora {

struct BuffUISettings;
struct Currency;
struct Price;

// Stands beside a button, and gives it one line, two lines or a price. It passes on one click a second.
class ButtonFormatter : public Component {
public:
    enum class Mode { Nothing, SingleLine, MultiLine, Currency, Combined };

    Button& GetButton() const { return *Object().Get<Button>(); }
    // Only with a second action does the inactive button take clicks.
    void AttachListener(std::function<void()> onActive, std::function<void()> onInactive = {});
    void RemoveAllListeners();

    void SetMode(Mode mode);
    void SetSingleLineText(const std::string& key);
    void SetMultiLineText(const std::string& firstKey, const std::string& secondKey);
    void SetCostText(const std::string& key);
    void SetCostText(const std::string& key, const Velmora::Currency& cost);
    void SetCostText(const BuffUISettings& settings, const Price& price);  // 0 shows no price at all
    void SetCostText(const std::string& key, const BuffUISettings& settings, const Price& price);
    void SetCurrencySymbol(CurrencyType::Enum currency);  // coins at first

    void Activate() { SetInactive(false); }
    void Deactivate() { SetInactive(true); }

    void OnCreated() override;
    static void Describe(Description& formatter);

private:
    void SetInactive(bool isInactive);

    Ref<LocalizedText> singleLineText, secondLineText, currencyText, costText;
    Ref<Image> currencySymbol;

    Event<> onActiveClick, onInactiveClick;
    ActionCooldown clickActionCooldown{[this] { (buttonInactive ? onInactiveClick : onActiveClick)(); }};
    bool buttonClickableWhenInactive = false, buttonInactive = false;
};

}  // namespace Velmora
