#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/bitmap.h"
#include "engine/graphics/camera_view.h"
#include "engine/graphics/material_values.h"
#include "engine/graphics/render_list.h"

namespace Velmora {

class Description;
class FramePlan;
class Texture;
class Window;

// The light of a scene. The defaults are the friendly late morning of the city.
struct Lighting {
    bool sunEnabled = true;
    Vector3 sunDirection{0.56f, -0.74f, 0.56f};  // where the light goes
    Color sunColor = Color::FromHex(0xFFF1D6);
    float sunIntensity = 1.0f;
    Color skyColor = Color::FromHex(0xC4DCFF);     // light from above
    Color groundColor = Color::FromHex(0xFFDDBB);  // light from below
    float ambientIntensity = 1.0f;
    float shadowStrength = 0.75f;
    Color fogColor = Color::FromHex(0xBFE3F7);
    float fogStart = 0;
    float fogEnd = 0;  // no fog while it isn't beyond the start

    bool operator==(const Lighting&) const = default;
    static void Describe(Description& lighting);
};

// What players' devices and settings decide.
struct RenderSettings {
    bool shadows = true;
    float shadowDistance = 120;
    int shadowResolution = 2048;
    bool bloom = true;
    bool colorGrading = true;
    float lodBias = 1;     // above 1 keeps fine levels of detail for longer
    int antialiasing = 4;  // samples per pixel, 1 for none
    std::vector<std::string> qualityLevels{"Low", "Medium", "High"};
    int qualityLevel = 2;         // see quality.h
    int highestQualityLevel = 2;  // that this machine can draw fast enough
};

// Counted over the last frame.
struct RenderStatistics {
    int drawCalls = 0;
    int shadowDrawCalls = 0;  // of those, for the shadow map
    int triangles = 0;
    int items = 0;
};

// What the game tells of the look of everything.
struct RenderState {
    Lighting lighting;
    RenderSettings settings;
    MaterialValues globalValues;    // win over the materials' values
    ShaderKeywords globalKeywords;  // enabled ones hold for all materials
};

// Draws into a window. Without one (WindowKind::None) frames are only planned.
class Renderer : public RenderState {
public:
    static std::unique_ptr<Renderer> Create(Window& window);
    Renderer();
    virtual ~Renderer();

    std::string deviceName;  // of the graphics processor; empty without a window

    RenderState& State() { return *this; }
    float time = 0;  // what moving water and the like go by, in seconds

    // Draws one frame: cameras by depth, those with a texture as target first. Show it with Window::Present.
    void Render(const std::vector<CameraView>& cameras, const RenderList& list);

    // What the last frame showed. Without a window: an empty picture of the window's size.
    virtual Bitmap ReadFrame() = 0;
    // Memory of a picture of the same size is used again: so much fresh memory takes the system a while.
    virtual Bitmap ReadTarget(const Texture& target, Bitmap memory = {}) = 0;

    const RenderStatistics& Statistics() const { return statistics; }

protected:
    virtual void Draw(FramePlan& plan, const RenderList& list) = 0;
    RenderStatistics statistics;

private:
    const std::unique_ptr<FramePlan> framePlan;
};

}  // namespace Velmora
