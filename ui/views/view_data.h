#pragma once

#include <any>
#include <type_traits>
#include <utility>

#include "engine/scene/component.h"

namespace Velmora {

// Implemented by a view once for each type of data that it takes. The data comes before Initialize.
template <class T>
class IViewDataReceiver {
public:
    virtual void SetViewData(const T& data) = 0;

protected:
    ~IViewDataReceiver() = default;
};

// A copy of data of any type on its way to a view, or nothing. Data that view and sender share travels as a
// shared pointer.
class ViewData {
public:
    ViewData() = default;
    template <class T>
        requires(!std::is_same_v<T, ViewData>)
    ViewData(T data) : value(std::move(data)), deliver(&Deliver<T>) {}

    explicit operator bool() const { return deliver != nullptr; }
    template <class T>
    const T* As() const {  // nullptr for data of another type
        return std::any_cast<T>(&value);
    }
    // False when the view takes no data of this type.
    bool DeliverTo(Component& view) const { return deliver && deliver(value, view); }

private:
    template <class T>
    static bool Deliver(const std::any& value, Component& view) {
        auto* receiver = dynamic_cast<IViewDataReceiver<T>*>(&view);
        if (receiver) receiver->SetViewData(std::any_cast<const T&>(value));
        return receiver != nullptr;
    }

    std::any value;
    bool (*deliver)(const std::any&, Component&) = nullptr;
};

}  // namespace Velmora
