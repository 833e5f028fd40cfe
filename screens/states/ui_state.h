#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "screens/states/ux_tables.h"
#include "ui/views/view_data.h"
#include "ui/views/view_ids.h"

namespace Velmora {

// One screen within a context. It removes the views that it showed when it ends, and brings back those that it
// hid. Each context has states of its own, which keep their view data from one time to the next.
class UiState {
public:
    struct Screen {
        ViewId view = NoView;                       // shown with the kept data
        std::optional<UiStateTrigger> dataTrigger;  // the trigger that brings the data
        std::vector<ViewId> hides;                  // views of others
        UniqueId opens;                             // the goal of a game action Open
    };

    static std::unique_ptr<UiState> Create(UiStateId id);
    explicit UiState(Screen screen) : screen(std::move(screen)) {}
    virtual ~UiState() = default;

    // Every trigger that reaches the context, before any transition and also without one.
    virtual void OnTrigger(UiStateTrigger trigger, const ViewData& data);
    virtual void Begin();
    virtual void End();
    virtual void Restart();  // a transition to itself
    virtual void RemoveViews();

    const std::vector<ViewId>& GetViewsAdded() const { return viewsAdded; }

protected:
    void ShowView(ViewId id, const ViewData& data = {});
    void RemoveView(ViewId id);  // until this state ends

    const Screen screen;
    ViewData viewData;
    std::vector<ViewId> viewsAdded;

private:
    std::vector<ViewId> viewsRemoved;
};

// Removes those of the views that are open or waiting, the last one first, and empties the list.
void RemoveAddedViews(std::vector<ViewId>& views);

}  // namespace Velmora
