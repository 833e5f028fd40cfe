#pragma once

#include "devtools/menu/debug_menu_service.h"

namespace Velmora {

// Adds the page "Debug Settings".
class GameDebugMenuServiceProvider : public DebugMenuServiceProvider {
public:
    void AddDebugContent(DebugMenuNotebook& notebook,
                         const std::shared_ptr<DebugMenuPage>& rootPage) override;
};

// Adds the pages that belong to no service: the profiler's and the demonstrations.
class ExtraPagesServiceProvider : public DebugMenuServiceProvider {
public:
    void AddDebugContent(DebugMenuNotebook& notebook,
                         const std::shared_ptr<DebugMenuPage>& rootPage) override;
};

// The place to start a console from, should the game get one.
class DebugConsoleBootstrap : public Component {
public:
    void OnCreated() override { InitializeDebugConsole(); }
    void InitializeDebugConsole() {}
};

}  // namespace Velmora
