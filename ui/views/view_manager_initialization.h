#pragma once

#include <memory>

#include "engine/scene/component.h"

namespace Velmora {

class Template;
struct ViewRegistrar;

// Makes the view manager and its canvas. It stands in the first scene, before all that opens views.
class ViewManagerInitialization : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& initialization);

private:
    std::shared_ptr<const ViewRegistrar> registrar;
    std::shared_ptr<Template> viewCanvasTemplate;
};

}  // namespace Velmora
