/*
 * Opens and closes views on layers that hold one view each, and dialogs that may pile up. AddView
 * puts a request in a line, and ServeWaitingViews opens it once its layer is free, sending out the
 * present occupant if need be. An entry goes from Closed to Open, Leaving, Finishing and back to
 * Closed, after which FinalizeRemoval serves the line again. Hooks of views can call back into the
 * manager at almost any step, so states are set before hooks run and checked again afterwards.
 * Instantiate has to come before Instance.
 */
#include "ui/views/view_manager.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "ui/views/awaited_signals.h"
#include "ui/views/base_view.h"
#include "ui/views/greyout_layer.h"
#include "ui/views/rect_extensions.h"

namespace Velmora {

namespace {

// Kept per application. The Ref turns empty when the manager is destroyed, and Instance then
// throws again.
struct CurrentViewManager {
    Ref<ViewManager> instance;
};

void Warn(std::string_view format, [[maybe_unused]] const FormatArgument& view = "") {
    DEV_LOG_WARNING(TypeOf<ViewManager>(), FormatList(format, {&view, 1}));
}

}  // namespace

// --- setting up ---

ViewManager& ViewManager::Instantiate(Canvas& canvas, const ViewRegistrar& registrar) {
    Application& application = Application::Current();
    // Climbs to the topmost ancestor, which is the object that Keep is given.
    SceneObject* root = &canvas.Object();
    while (root->Parent()) root = root->Parent();
    application.GetWorld().Keep(*root);

    ViewManager& manager = canvas.Object().Add<ViewManager>();
    manager.canvas = &canvas;
    manager.Build(registrar);
    application.GetWorld().destroyed.Add(&manager, &ViewManager::OnObjectDestroyed);
    // Set last, so nobody can get hold of a manager whose layers aren't built yet.
    application.Get<CurrentViewManager>().instance = &manager;
    return manager;
}

Ref<ViewManager> ViewManager::ExistingInstance() {
    return Application::Current().Get<CurrentViewManager>().instance;
}

ViewManager& ViewManager::Instance() {
    if (const Ref<ViewManager> manager = ExistingInstance()) return *manager;
    throw MissingTargetError(
        "ViewManager has not been instantiated. Please call ViewManager.Instantiate before trying to access "
        "the Instance,");
}

void ViewManager::Build(const ViewRegistrar& registrar) {
    // A canvas for each layer: what moves on one doesn't make the others draw again.
    SceneObject& viewContainer = CreateStretched("Views", Object());
    for (const LayerRecord& record : registrar.layers) {
        // A nameless layer is called by its position: the third one becomes "Layer 2".
        SceneObject& layer = CreateStretched(
            record.layerName.empty() ? Format("Layer {0}", layers.size()) : record.layerName, viewContainer);
        layer.Add<Canvas>();
        // The position in this list is the layerID by which all other methods find the layer.
        layers.push_back({.object = &layer, .isOverlay = record.isOverlay});
    }
    greyoutLayer = &GreyoutLayer::AddTo(CreateStretched("GreyoutLayer", Object()));
    dialogContainer = &CreateStretched("Dialogs", Object());
    Canvas& dialogs = dialogContainer->Add<Canvas>();
    // With an order of their own the dialogs lie above the layers, whatever is opened there later.
    dialogs.hasOwnOrder = true;
    dialogs.order = MAX_SORTING_VALUE;

    for (const ViewInfo& info : registrar.viewRecords) Register(info, registrar);
}

// Takes a copy of the record to fill in its layerID. Of two records with the same id the first one
// wins.
void ViewManager::Register(ViewInfo info, const ViewRegistrar& registrar) {
    if (info.viewID.empty()) {
        return Warn(
            "A View in the View Registrar has not been assigned a name. Skipping registration of this View.");
    }
    if (Find(info.ViewID())) {
        return Warn("A View with viewID {0} has already been registered. This view will not be registered.",
                    info.viewID);
    }
    // Dialogs have -1 for a layer. Any other view must have a real position, since it is used as
    // an index without a further check.
    info.layerID = info.isDialog ? -1 : registrar.FindLayer(info.layer);
    if (!info.isDialog && info.layerID < 0)
        return DebugTools::LogError("The view {0} names the unknown layer '{1}'", info.viewID, info.layer);
    // The line, the layers and shownViews point to these entries, so an entry must neither move
    // nor be erased while the manager lives.
    registeredViews[info.ViewID()].info = info;
}

// --- adding ---

void ViewManager::AddView(ViewId id, ViewData data) {
    if (!Application::Current().IsMainThread())
        return Warn("The View with viewID {0} can't be added from an other thread. No View will be shown.",
                    id);
    Entry* const entry = Find(id);
    if (!entry) return Warn("No View with viewID {0} has been registered. No View will be shown.", id);
    if (IsViewWaiting(id)) {
        return Warn(
            "View with viewID {0} is already in the process of being added. You cannot re-add an existing "
            "view.",
            id);
    }
    if (entry->state == State::Open) return Warn("View with viewID {0} is already active.", id);

    // Every request goes through the line, even if it can be met at once; the view is then open
    // before AddView returns.
    waitingViews.push_back({entry, std::move(data)});
    // The request must be in the line already, because FinalizeRemoval serves it. A view in state
    // Finishing needs nothing here: it is served when its removal ends.
    if (entry->state == State::Leaving) {
        // Cut off in the middle of its transition it isn't fit to be shown again.
        entry->isForced = true;
        // The view is coming back, so whoever waited for its removal is not told.
        entry->onRemoved = nullptr;
        FinalizeRemoval(*entry);
    }
    ServeWaitingViews();
}

// Views may add and remove views in any of their hooks, so the search begins anew after each step.
void ViewManager::ServeWaitingViews() {
    for (std::size_t i = 0; i < waitingViews.size();) {
        Entry& entry = *waitingViews[i].entry;
        Entry* const occupant = entry.info.isDialog ? nullptr : layers[entry.info.layerID].occupant;
        if (!occupant && entry.state == State::Closed) {
            // Data and place in the line are taken first: the hooks that run while the view opens
            // may change waitingViews and leave references into it dangling.
            const ViewData data = std::move(waitingViews[i].data);
            waitingViews.erase(waitingViews.begin() + i);
            CreateAndAddView(entry, data);
            i = 0;
        } else if (occupant && occupant->state == State::Open) {
            // If A is open and B waits, A is sent out here. When A ends its transition at once,
            // FinalizeRemoval has opened B before this call returns; otherwise the next pass skips
            // B until A has gone.
            BeginRemoval(*occupant, {}, false);
            i = 0;
        } else {
            // The occupant is still leaving, or the view itself has not finished closing.
            // FinalizeRemoval will come back to it.
            ++i;
        }
    }
}

// Uses the hidden instance of a persistent view if there is one, else makes a new object. When
// that fails, the entry stays Closed and its layer free, and the request is gone from the line.
void ViewManager::CreateAndAddView(Entry& entry, const ViewData& data) {
    std::unique_ptr<SceneObject> made;
    if (!entry.instance) {
        try {
            made = loader.CreateView(entry.info);
        } catch (const Error& error) {
            return DebugTools::LogError(error.what());
        }
        entry.instance = made->Get<BaseView>();
    }
    // Callbacks remember the number of the visit they were made for. One from visit 1 that comes
    // during visit 2 sees the difference and does nothing.
    const int visit = ++entry.visit;
    // All of this is recorded before the object comes to life, so a hook that asks the manager
    // finds the view open.
    entry.state = State::Open;
    shownViews.push_back(&entry);
    if (!entry.info.isDialog) layers[entry.info.layerID].occupant = &entry;

    SceneObject& object = entry.instance->Object();
    if (made) {
        SceneObject& parent = entry.info.isDialog ? *dialogContainer : LayerObject(entry.info.layerID);
        Application::Current().GetWorld().Adopt(std::move(made), &parent);
        ConnectAwaitedSignals(object);
    } else {
        // Puts a view that is used again on top of its siblings, just where a new one would be.
        object.SetLastSibling();
        Guard("showing", [&] { object.SetActive(true); }, entry.info.viewID);
    }
    // Each of the next steps may close the view or even open it anew, so each asks first.
    const auto isStillOpen = [&] { return entry.visit == visit && entry.state == State::Open; };
    // Data that the view doesn't take is passed over here, whereas UpdateData logs an error.
    if (isStillOpen()) Guard("SetViewData", [&] { data.DeliverTo(*entry.instance); }, entry.info.viewID);
    if (isStillOpen()) Introduce(entry);
    if (isStillOpen()) onViewOpened(entry.info.ViewID());
}

// The view decides when to call transitionIn, perhaps long after Initialize has returned. The
// greyout therefore moves only when the transition starts, and onViewOpened may come before that.
void ViewManager::Introduce(Entry& entry) {
    const auto transitionIn = [self = Ref(this), &entry, visit = entry.visit] {
        // The manager is tested first, since the entry belongs to it.
        if (!self || entry.visit != visit || entry.state != State::Open) return;
        Guard("TransitionIn", [&] { entry.instance->TransitionIn(); }, entry.info.viewID);
        self->UpdateGreyoutPosition();
    };
    Guard("Initialize", [&] { entry.instance->Initialize(transitionIn); }, entry.info.viewID);
}

void ViewManager::UpdateData(ViewId id, const ViewData& data) {
    Entry* const entry = Find(id);
    if (!entry) return Warn("No View with viewID {0} has been registered. No View data will be updated.", id);
    // A view that still waits will open with the new data in place of the old.
    for (WaitingView& waiting : waitingViews) {
        if (waiting.entry == entry) waiting.data = data;
    }
    if (entry->state == State::Leaving)
        return Warn("View with viewID {0} is about to be removed. No View data will be updated.", id);
    // Closed and Finishing views end here without a word. An open view gets to the error if it
    // refuses the type, or if the data is empty.
    if (entry->state != State::Open || data.DeliverTo(*entry->instance)) return;
    DebugTools::LogError("The view object you attempted to add is not of type IViewDataReceiver: {0}", id);
}

// --- removing ---

void ViewManager::RemoveView(ViewId id, std::function<void()> onRemoved, bool force) {
    Entry* const entry = Find(id);
    if (!entry) return Warn("No View with viewID {0} has been registered. No View will be removed.", id);
    // Taken back before it opened, so no transition is needed and onRemoved is called at once.
    // With force, an instance hidden since an earlier visit goes too.
    if (std::erase_if(waitingViews, [&](const WaitingView& waiting) { return waiting.entry == entry; })) {
        if (force && entry->state == State::Closed && entry->instance) loader.DestroyView(*entry->instance);
        if (onRemoved) onRemoved();
    } else if (entry->state == State::Leaving || entry->state == State::Finishing) {
        // Force can be added to a running removal but not taken back. The onRemoved of this call
        // is dropped; the one given first stays.
        entry->isForced |= force;
        Warn("View with viewID {0} is already in the process of being removed", id);
    } else if (entry->state == State::Open) {
        BeginRemoval(*entry, std::move(onRemoved), force);
    } else if (entry->instance) {
        // Hidden: it has had its TransitionOut and DestroyView already.
        if (force) loader.DestroyView(*entry->instance);
        if (onRemoved) onRemoved();
    } else {
        Warn("View with viewID {0} is not active and does not need to be removed.", id);
    }
}

void ViewManager::BeginRemoval(Entry& entry, std::function<void()> onRemoved, bool force) {
    // Has to be set before TransitionOut, because a view may call finalize right there, and that
    // is accepted only in state Leaving.
    entry.state = State::Leaving;
    entry.isForced = force;
    entry.onRemoved = std::move(onRemoved);
    const auto finalize = [self = Ref(this), &entry, visit = entry.visit] {
        if (self && entry.visit == visit && entry.state == State::Leaving) self->FinalizeRemoval(entry);
    };
    // A view whose TransitionOut failed might never report its end and would block its layer. If
    // it did report before failing, the second call finds another state and does nothing.
    if (!Guard("TransitionOut", [&] { entry.instance->TransitionOut(finalize); }, entry.info.viewID))
        finalize();
}

void ViewManager::FinalizeRemoval(Entry& entry) {
    // From here on, late calls of finalize and the news of the object's destruction are ignored,
    // so the removal runs only once.
    entry.state = State::Finishing;
    // Empty when the object was destroyed from elsewhere; the steps that need the view are then
    // left out.
    const Ref<BaseView> view = entry.instance;
    // Asked twice, because a RemoveView with force from one of the hooks in between can still turn
    // hiding into destroying.
    const auto isKept = [&] { return entry.info.persistent && !entry.isForced; };
    if (view && isKept()) Guard("hiding", [&] { view->Object().SetActive(false); }, entry.info.viewID);
    UpdateGreyoutPosition();
    if (view) Guard("DestroyView", [&] { view->DestroyView(); }, entry.info.viewID);
    onViewClosed(entry.info.ViewID());
    if (view && !isKept()) Guard("destroying", [&] { loader.DestroyView(*view); }, entry.info.viewID);

    // Only now can the layer be taken: until this point a view added by a hook stays in the line.
    entry.state = State::Closed;
    std::erase(shownViews, &entry);
    if (!entry.info.isDialog) layers[entry.info.layerID].occupant = nullptr;
    // Taken out before the line is served, since that may open this very view again and give it a
    // new callback. It is called last, when a successor may already be open.
    const std::function<void()> onRemoved = std::exchange(entry.onRemoved, nullptr);
    ServeWaitingViews();
    if (onRemoved) onRemoved();
}

// A view that somebody else destroys would otherwise hold its layer for ever.
void ViewManager::OnObjectDestroyed(Tracked& object) {
    // Hidden views aren't searched, as they hold no layer. In state Finishing the manager itself
    // destroys the object.
    const auto found = std::ranges::find_if(shownViews, [&](const Entry* entry) {
        return entry->instance.InstanceId() == object.InstanceId() && entry->state != State::Finishing;
    });
    if (found != shownViews.end()) FinalizeRemoval(**found);
}

void ViewManager::RemoveAllViews(const std::vector<int>& exemptLayers, bool force) {
    const auto isMeant = [&](const Entry& entry) {
        return !entry.info.isDialog &&
               std::ranges::find(exemptLayers, entry.info.layerID) == exemptLayers.end();
    };
    // The line is cleared first; otherwise each layer that falls free would let the next view in.
    std::erase_if(waitingViews, [&](const WaitingView& waiting) { return isMeant(*waiting.entry); });
    for (const ViewLayer& layer : layers) {
        if (layer.occupant && layer.occupant->state == State::Open && isMeant(*layer.occupant))
            BeginRemoval(*layer.occupant, {}, force);
    }
    // Force doesn't wait for transitions: those just begun are cut short, and hidden instances of
    // persistent views are destroyed as well.
    for (auto& [id, entry] : registeredViews) {
        if (force && entry.instance && isMeant(entry)) {
            entry.isForced = true;
            if (entry.state == State::Leaving) FinalizeRemoval(entry);
            // The instance is tested again, since FinalizeRemoval may have destroyed it.
            if (entry.state == State::Closed && entry.instance) loader.DestroyView(*entry.instance);
        }
    }
    if (exemptLayers.empty()) greyoutLayer->DisableGreyout();
}

void ViewManager::RemoveAllDialogs(bool force) {
    // Newest first, and from a copy, because an exit that ends at once removes its entry from
    // shownViews.
    const std::vector<Entry*> snapshot(shownViews.rbegin(), shownViews.rend());
    for (Entry* entry : snapshot) {
        if (entry->info.isDialog && entry->state == State::Open) BeginRemoval(*entry, {}, force);
    }
}

// --- questions ---

const ViewManager::Entry* ViewManager::Find(ViewId id) const {
    const auto found = registeredViews.find(id);
    return found == registeredViews.end() ? nullptr : &found->second;
}

bool ViewManager::IsViewActive(ViewId id) const {
    const Entry* const entry = Find(id);
    return entry && entry->state == State::Open;
}

bool ViewManager::IsViewWaiting(ViewId id) const {
    // For an unknown id Find gives nullptr, which no waiting view has, so the answer is false.
    return std::ranges::find(waitingViews, Find(id), &WaitingView::entry) != waitingViews.end();
}

bool ViewManager::HasInstance(ViewId id) const {
    const Entry* const entry = Find(id);
    return entry && entry->instance;
}

Ref<BaseView> ViewManager::GetView(ViewId id) const {
    return IsViewActive(id) ? Find(id)->instance : nullptr;
}

// The result -1 means a dialog as well as an unknown id.
int ViewManager::GetViewLayerId(ViewId id) const {
    const Entry* const entry = Find(id);
    return entry ? entry->info.layerID : -1;
}

ViewId ViewManager::GetViewIdOnLayer(int layer) const {
    // A layer number out of range throws. A view in its exit transition still counts as being on
    // the layer.
    const Entry* const occupant = layers.at(layer).occupant;
    return occupant && occupant->state != State::Finishing ? occupant->info.ViewID() : NoView;
}

std::string ViewManager::GetViewNameOnLayer(int layer) const {
    const Entry* const entry = Find(GetViewIdOnLayer(layer));
    return entry ? entry->info.viewID : "";
}

// In the order in which they were opened, dialogs included; views on their way out are missing.
std::vector<ViewId> ViewManager::ActiveViews() const {
    std::vector<ViewId> ids;
    for (const Entry* entry : shownViews) {
        if (entry->state == State::Open) ids.push_back(entry->info.ViewID());
    }
    return ids;
}

std::vector<ViewInfo> ViewManager::RegisteredViews() const {
    std::vector<ViewInfo> infos;
    for (const auto& [id, entry] : registeredViews) infos.push_back(entry.info);
    std::ranges::sort(infos,
                      [](const ViewInfo& a, const ViewInfo& b) { return ViewInfo::Compare(a, b) < 0; });
    return infos;
}

// --- the canvas ---

void ViewManager::UpdateGreyoutPosition() {
    // Later finds replace earlier ones: the highest overlay wins among layers, any open dialog
    // wins over it, and the newest dialog wins over the rest. With Top as overlay and the dialogs
    // Popup and Note opened in turn, it is Note, then Popup once Note has gone, then Top.
    const Entry* top = nullptr;
    for (const ViewLayer& layer : layers) {
        if (layer.isOverlay && layer.occupant && layer.occupant->state == State::Open) top = layer.occupant;
    }
    for (const Entry* entry : shownViews) {
        if (entry->info.isDialog && entry->state == State::Open) top = entry;
    }
    if (top && top->instance)
        greyoutLayer->ShowBelow(top->instance->Object());
    else
        greyoutLayer->FadeOut();
}

void ViewManager::SetGreyoutAlpha(float alpha) {
    greyoutLayer->SetAlpha(alpha);
}

void ViewManager::EnableInput() {
    // The group sits on the manager's own object, above all layers and dialogs, and is added on
    // first use.
    Object().GetOrAdd<CanvasGroup>().interactable = true;
}

void ViewManager::DisableInput() {
    Object().GetOrAdd<CanvasGroup>().interactable = false;
}

UiRect& ViewManager::MainUICanvasRectTransform() const {
    return *Object().GetRect();
}

Vector2 ViewManager::GetRectTransformUiPosition(const UiRect& element) const {
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle: (0, 0) and (4, 2)
    // give (2, 1). The result is in the manager's local space.
    const std::array<Vector3, 4> corners = element.WorldCorners();
    return Vector2(GetTransform().PointToLocal((corners[0] + corners[2]) / 2.0f));
}

Vector2 ViewManager::GetUiPositionFromWorldPos(const Ref<Camera>& camera, const Vector3& point) const {
    return canvas->WorldToCanvas(point, camera);
}

}  // namespace Velmora
