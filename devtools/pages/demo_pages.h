#pragma once

#include "core/debug/reflected_field.h"
#include "devtools/pages/menu_providers.h"

namespace Velmora {

// A tour of what a page can draw, to copy from.
class DemoDebugPage : public DebugMenuPage {
public:
    using DebugMenuPage::DebugMenuPage;
    void Draw(DebugMenuContext& context) override;
    static void Describe(Description& page);

private:
    static constexpr int TICKER_MAX_VALUE = 200;

    void DrawCategories(DebugMenuContext& context) const;
    void DrawReflectedFields(DebugMenuContext& context);
    void DrawDisabling(DebugMenuContext& context) const;
    void DrawControls(DebugMenuContext& context);

    int categoryTicker = 0;
    bool buttonTick = false;
};

// What a page looks like that asks for members which its owner doesn't have.
class DemoRefFieldPage : public DebugMenuPageOf<GameDebugMenuServiceProvider> {
public:
    using DebugMenuPageOf::DebugMenuPageOf;
    void Draw(GameDebugMenuServiceProvider& owner, DebugMenuContext& context) override;

private:
    ReflectedField<int> iAmAnInvalidField{"iAmAnInvalidField"};
    ReflectedField<std::string> iAmAnotherInvalidField{"iAmAnotherInvalidField"};
};

}  // namespace Velmora
