#pragma once

#include <map>
#include <memory>
#include <string>

#include "ui/views/view_registrar.h"

namespace Velmora {

class BaseView;
class SceneObject;
class Template;

// Makes the objects of views from their templates. Templates are kept, since screens come and go all the time.
class ResourceViewLoader {
public:
    // Throws an AssetError that names the view when the template is missing, broken or no view.
    static std::shared_ptr<Template> LoadTemplate(const ViewInfo& info);

    // The object doesn't live yet. Throws as LoadTemplate does.
    std::unique_ptr<SceneObject> CreateView(const ViewInfo& info);
    void DestroyView(BaseView& view);

private:
    std::map<ViewId, std::shared_ptr<Template>> blueprints;
};

}  // namespace Velmora
