#pragma once

#include "core/debug/debug_notebook.h"

namespace Velmora {

// A toggle for each switch of an options object, and a page below for each group of them.
class DebugSettingsPage : public DebugMenuPage, public std::enable_shared_from_this<DebugSettingsPage> {
public:
    using DebugMenuPage::DebugMenuPage;

    // The options outlive the page, and name their members in ListProperties.
    template <class Options>
    void Build(DebugMenuNotebook& notebook, Options& options) {
        options.ListProperties([&]<class T>(const char* name, T& property) {
            if constexpr (std::is_same_v<T, bool>) {
                contents.push_back({ToggleField(name), &property});
            } else if constexpr (std::is_class_v<T>) {
                const auto page = std::make_shared<DebugSettingsPage>(std::string(TypeName<T>()));
                notebook.AddPagesWithParent(shared_from_this(), {page});
                page->Build(notebook, property);
            }
        });
    }

    void Draw(DebugMenuContext& context) override;

private:
    struct SettingsContent {
        ToggleField debugField;
        bool* option;
    };
    std::vector<SettingsContent> contents;
};

}  // namespace Velmora
