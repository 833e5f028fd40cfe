#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/base/event.h"
#include "engine/maths/vector.h"
#include "ui/views/view_data.h"
#include "ui/views/view_loader.h"

namespace Velmora {

class Camera;
class Canvas;
class GreyoutLayer;
class UiRect;

// The only place where views come and go. Each layer shows one view at a time; any number of dialogs lie above
// them. Screens of the city are opened by messages to the UxStateManager, popups by messages to the
// DialogService; both end here. A request that can't be served is logged and ignored.
class ViewManager : public Component {
public:
    static constexpr int MAX_SORTING_VALUE = 32767;  // the order of the dialogs' canvas

    // The manager lives on the canvas's object, and both survive all scenes.
    static ViewManager& Instantiate(Canvas& canvas, const ViewRegistrar& registrar);
    static ViewManager& Instance();  // throws before Instantiate
    static Ref<ViewManager> ExistingInstance();

    // On an occupied layer the view waits until the occupant has left.
    void AddView(ViewId id, ViewData data = {});
    // Only an open view gets the data.
    void UpdateData(ViewId id, const ViewData& data);
    // A view that still waits for its layer never opens. Force destroys a persistent view, also a hidden one.
    void RemoveView(ViewId id, std::function<void()> onRemoved = {}, bool force = false);
    // Of the layers; dialogs stay. Force waits for no transition, and also destroys the hidden persistent views.
    void RemoveAllViews(bool force) { RemoveAllViews({}, force); }
    void RemoveAllViews(const std::vector<int>& exemptLayers, bool force);
    void RemoveAllDialogs(bool force);

    bool IsViewActive(ViewId id) const;   // open, and not leaving
    bool IsViewWaiting(ViewId id) const;  // for its layer
    bool IsViewAdded(ViewId id) const { return IsViewActive(id) || IsViewWaiting(id); }
    bool HasInstance(ViewId id) const;       // open, leaving, or persistent and hidden
    Ref<BaseView> GetView(ViewId id) const;  // empty unless it is active
    int GetViewLayerId(ViewId id) const;     // -1 for dialogs and unknown views
    ViewId GetViewIdOnLayer(int layer) const;
    std::string GetViewNameOnLayer(int layer) const;
    std::vector<ViewId> ActiveViews() const;        // in the order in which they opened
    std::vector<ViewInfo> RegisteredViews() const;  // by layer and name
    SceneObject& LayerObject(int layer) const { return *layers.at(layer).object; }

    void EnableInput();
    void DisableInput();
    void SetGreyoutAlpha(float alpha);

    Canvas& MainUICanvas() const { return *canvas; }
    UiRect& MainUICanvasRectTransform() const;
    // In the canvas's own units, from its middle.
    Vector2 GetRectTransformUiPosition(const UiRect& element) const;
    Vector2 GetUiPositionFromWorldPos(const Ref<Camera>& camera, const Vector3& point) const;

    Event<ViewId> onViewOpened;
    Event<ViewId> onViewClosed;  // the view's object still exists

private:
    enum class State { Closed, Open, Leaving, Finishing };  // Finishing: inside FinalizeRemoval
    struct Entry {
        ViewInfo info;
        State state = State::Closed;
        Ref<BaseView> instance;
        int visit = 0;  // counts openings, so that late callbacks of an earlier one are recognised
        bool isForced = false;
        std::function<void()> onRemoved;
    };
    struct ViewLayer {
        Ref<SceneObject> object;
        bool isOverlay = false;
        Entry* occupant = nullptr;
    };
    struct WaitingView {
        Entry* entry;
        ViewData data;
    };

    void Build(const ViewRegistrar& registrar);
    void Register(ViewInfo info, const ViewRegistrar& registrar);
    const Entry* Find(ViewId id) const;
    Entry* Find(ViewId id) { return const_cast<Entry*>(std::as_const(*this).Find(id)); }

    void ServeWaitingViews();
    void CreateAndAddView(Entry& entry, const ViewData& data);
    void Introduce(Entry& entry);
    void BeginRemoval(Entry& entry, std::function<void()> onRemoved, bool force);
    void FinalizeRemoval(Entry& entry);
    void OnObjectDestroyed(Tracked& object);
    void UpdateGreyoutPosition();

    Ref<Canvas> canvas;
    Ref<SceneObject> dialogContainer;
    Ref<GreyoutLayer> greyoutLayer;
    ResourceViewLoader loader;
    std::vector<ViewLayer> layers;
    std::map<ViewId, Entry> registeredViews;
    std::vector<Entry*> shownViews;  // all that aren't closed, oldest first
    std::vector<WaitingView> waitingViews;
};

}  // namespace Velmora
