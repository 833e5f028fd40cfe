#pragma once

#if VELMORA_DEVELOPER

#include <vector>

#include "engine/graphics/material_values.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_list.h"
#include "engine/maths/color.h"

namespace Velmora {

// Lines in the world for developers: Application::Get<DebugLines>(). Things in front hide them.
class DebugLines {
public:
    struct Line {
        Vector3 from, to;
        Color color;
        double end;  // of its time on the screen; it is drawn once at least
    };

    DebugLines();
    void Draw(const Vector3& from, const Vector3& to, const Color& color, float duration = 0);
    const std::vector<Line>& Lines() const { return lines; }

private:
    void Collect(RenderList& list);

    std::vector<Line> lines;
    std::vector<MaterialValues> values;  // of the lines in this frame
    std::shared_ptr<Mesh> mesh;
    std::shared_ptr<Material> material;
};

}  // namespace Velmora

#endif
