#pragma once

#include <memory>

#include "engine/scene/component.h"
#include "store/bridges/views_bridge.h"

namespace Velmora {

// The view that hosts a screen of the store, as far as the screen knows it.
class BaseViewConnector {
public:
    virtual ~BaseViewConnector() = default;
    virtual void CloseView() = 0;
    virtual Transform& GetTransform() = 0;
};

// A screen of the store. A VelmoraLegacyView on the same template calls its hooks.
class BaseViewController : public Component {
public:
    virtual void SetViewData(std::shared_ptr<BaseViewData> data) = 0;
    virtual void OnViewInitialize() = 0;  // data and connector are there
    virtual void OnTransitionIn() {}
    virtual void OnDestroyView() {}
    virtual void OnAndroidBackButtonPressed() { CloseView(); }

    void SetConnector(std::shared_ptr<BaseViewConnector> connector) { viewConnector = std::move(connector); }
    void CloseView() { viewConnector->CloseView(); }
    Transform& GetParentViewTranform() const { return viewConnector->GetTransform(); }

private:
    std::shared_ptr<BaseViewConnector> viewConnector;
};

template <class Data, class Base = BaseViewController>
class ViewControllerOf : public Base {
public:
    void SetViewData(std::shared_ptr<BaseViewData> data) override {
        typedData = std::dynamic_pointer_cast<Data>(data);
    }
    const std::shared_ptr<Data>& GetViewData() const { return typedData; }  // empty for data of another type

protected:
    Data& RequireViewData() const {
        if (!typedData) throw ArgumentError(this->Name() + " was opened without its data");
        return *typedData;
    }

private:
    std::shared_ptr<Data> typedData;
};

}  // namespace Velmora
