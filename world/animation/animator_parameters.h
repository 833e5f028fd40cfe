#pragma once

#include "core/util/system_property.h"
#include "engine/animation/animator.h"

namespace Velmora {

// Parameters of an animator with the value that they are to get. Declare them once, apply them often:
//
//   AnimatorPropertyBool isSelected{"IsSelected"};
//   isSelected.SetValue(true);
//   asset.Apply(isSelected);
class AnimatorProperty : public SystemProperty {
public:
    using SystemProperty::SystemProperty;
    virtual void ApplyTo(Animator& animator) const = 0;

protected:
    int Resolve() const override { return AnimatorHash(Name()); }
};

template <class T>
class AnimatorPropertyOf : public AnimatorProperty {
public:
    using AnimatorProperty::AnimatorProperty;

    const T& Value() const { return value; }
    void SetValue(const T& newValue) { value = newValue; }

    void ApplyTo(Animator& animator) const override {
        if constexpr (std::is_same_v<T, bool>)
            animator.SetBool(ID(), value);
        else if constexpr (std::is_same_v<T, int>)
            animator.SetInt(ID(), value);
        else
            animator.SetFloat(ID(), value);
    }

private:
    T value{};
};

using AnimatorPropertyBool = AnimatorPropertyOf<bool>;
using AnimatorPropertyInt = AnimatorPropertyOf<int>;
using AnimatorPropertyFloat = AnimatorPropertyOf<float>;

class AnimatorPropertyTrigger : public AnimatorProperty {
public:
    using AnimatorProperty::AnimatorProperty;
    void ApplyTo(Animator& animator) const override { animator.SetTrigger(ID()); }
    void ResetOn(Animator& animator) const { animator.ResetTrigger(ID()); }
};

// Base of the set of parameters that one kind of visual has. A set isn't checked against its animator beforehand:
// the animator logs a parameter that it lacks at its first use.
struct AnimatorParameters {};

}  // namespace Velmora
