#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/render_plan.h"

namespace Velmora {

class GlTextures;

// Where all programs of meshes find these; their own textures come first.
constexpr int InstanceUnit = 15, ShadowUnit = 14;
constexpr int InstancesPerRow = 128;  // of the table that they read them from

// A shader as the graphics card has it. Places are those of the uniforms, -1 for what the code doesn't use.
struct GlProgram {
    explicit GlProgram(unsigned id) : id(id) {}
    GlProgram(const GlProgram&) = delete;
    ~GlProgram();
    int Place(const char* name) const;
    void UseState(const RenderPlan::State& state, GlTextures& textures, int firstUnit) const;

    unsigned id;
    std::vector<int> values;  // as RenderPlan::State has them
    std::vector<int> textures;
    std::vector<int> keywords;
    int firstInstance = -1, canvas = -1, opacity = -1, isMask = -1;
};

// What all shaders know of a frame; the layout of the uniform block "Frame".
struct GlFrame {
    Matrix4 viewProjection{1};
    Matrix4 light{1};   // world to shadow map
    Vector4 camera{0};  // place, time
    Vector4 sunDirection{0};
    Vector4 sunColor{0};
    Vector4 skyColor{0};
    Vector4 groundColor{0};
    Vector4 fogColor{0};
    Vector4 fog{0};     // start, 1 / length or 0
    Vector4 shadow{0};  // strength (0 without), size of a texel, its size in the world
};

enum class MeshLight {
    Full,
    Simple,     // no shadows, rim light or glints
    AtCorners,  // the same, worked out for the corners of triangles alone; without pictures and patterns
};
// A shader that the driver refuses is logged and replaced by "Missing". Without pictures, white stands for all that it
// would read.
std::unique_ptr<GlProgram> MakeMeshProgram(const Shader& shader, MeshLight light, bool hasPictures);
// For triangles that read so many pictures and whose corners have all this kind (CanvasVertex::texture without the
// place), or AnyKind of them. Without a shader colours stay as they are.
constexpr int AnyKind = -1;
std::unique_ptr<GlProgram> MakeCanvasProgram(const Shader* shader, int pictures, int kind = AnyKind);
std::unique_ptr<GlProgram> MakeShadowProgram();
std::unique_ptr<GlProgram> MakePooledShadowProgram();  // for the CasterPool
// A pass over the whole picture: void main() may use "at" (0 to 1) and write "result".
std::unique_ptr<GlProgram> MakePictureProgram(const std::string& code);

}  // namespace Velmora
