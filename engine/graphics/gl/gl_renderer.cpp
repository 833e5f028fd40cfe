#include "engine/graphics/gl/gl_renderer.h"

#include <GLES3/gl3.h>

#include "engine/base/log.h"
#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/frame_plan.h"
#include "engine/graphics/gl/caster_pool.h"
#include "engine/graphics/gl/mesh_pool.h"
#include "engine/graphics/gl/program.h"
#include "engine/graphics/gl/surface.h"
#include "engine/graphics/gl/vertex_layout.h"
#include "engine/graphics/joined_canvases.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace Velmora {

namespace {

constexpr int KeptFrames = 120;       // how long buffers outlive their last use
constexpr int InstancesPerRow = 128;  // of the table that shaders read them from
constexpr int InstanceUnit = 15, ShadowUnit = 14;

struct Buffers {
    unsigned layout = 0, vertices = 0, indices = 0;
    std::uint32_t version = 0;
    int lastUse = 0;

    Buffers() {
        glGenVertexArrays(1, &layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
    }
    Buffers(const Buffers&) = delete;
    ~Buffers() {
        glDeleteVertexArrays(1, &layout);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
    }
    void Fill(const void* vertexData, std::size_t vertexBytes, const std::vector<std::uint32_t>& order,
              bool often) const {
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertexBytes), vertexData,
                     often ? GL_STREAM_DRAW : GL_STATIC_DRAW);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * 4), order.data(),
                     often ? GL_STREAM_DRAW : GL_STATIC_DRAW);
    }
};

void FillCanvas(const Buffers& buffers, const std::vector<CanvasVertex>& vertices,
                const std::vector<std::uint32_t>& indices) {
    buffers.Fill(vertices.data(), vertices.size() * sizeof(CanvasVertex), indices, true);
    Attribute(0, 3, GL_FLOAT, false, sizeof(CanvasVertex), offsetof(CanvasVertex, position));
    Attribute(1, 2, GL_FLOAT, false, sizeof(CanvasVertex), offsetof(CanvasVertex, uv));
    Attribute(2, 4, GL_UNSIGNED_BYTE, true, sizeof(CanvasVertex), offsetof(CanvasVertex, color));
    IntegerAttribute(3, 4, GL_UNSIGNED_BYTE, sizeof(CanvasVertex), offsetof(CanvasVertex, texture));
}

void BeginCanvas(bool testDepth) {
    if (testDepth)
        glEnable(GL_DEPTH_TEST);
    else
        glDisable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    glDisable(GL_STENCIL_TEST);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

const Material& PlainInterface() {
    static const Material& plain = *new Material("Interface");
    return plain;
}

struct JoinedCopy : Buffers {
    JoinedCanvases canvases;
};

struct TextureCopy {
    Ref<const Texture> source;
    unsigned id = 0;
    std::uint32_t version = 0;
    int width = 0, height = 0;

    TextureCopy() { glGenTextures(1, &id); }
    TextureCopy(const TextureCopy&) = delete;
    ~TextureCopy() { glDeleteTextures(1, &id); }
};

struct MeshCopy : Buffers {
    Ref<const Mesh> source;
};

Vector4 ToLinear(const Color& color, float factor) {
    auto light = [factor](float c) {
        return (c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f)) * factor;
    };
    return {light(color.r), light(color.g), light(color.b), 1};
}

class GlRenderer : public Renderer {
public:
    explicit GlRenderer(Window& window);
    ~GlRenderer() override;
    Bitmap ReadFrame() override;
    Bitmap ReadTarget(const Texture& target, Bitmap memory) override;

protected:
    void Draw(FramePlan& plan, const RenderList& list) override;

private:
    using CameraPass = FramePlan::CameraPass;
    bool HasUsableTarget(const CameraView& camera);
    void UploadInstances(const std::vector<RenderPlan::Instance>& instances);
    void DrawShadows(const RenderPlan& plan, const CameraPass& pass);
    void DrawCamera(const RenderPlan& plan, const CameraPass& pass, GlSurface& surface);
    void DrawCall(const RenderPlan& plan, const RenderPlan::Call& call, const GlProgram& program);
    void DrawCanvas(const CanvasItem& canvas);
    void DrawJoined(std::span<const CanvasItem* const> run);
    void UseCanvasLook(const GlProgram& program, const Material& material, const CanvasItem& item,
                       std::span<const std::shared_ptr<Texture>> pictures, int places);
    void DrawTriangles(const Buffers& buffers, std::uint32_t firstIndex, std::uint32_t indexCount);
    void ApplyEffects(const CameraView& camera, GlSurface& surface);
    void SetFrame(const GlFrame& frame) const;
    void UseState(const RenderPlan::State& state, const GlProgram& program, int firstUnit);
    void BindTexture(int unit, const Texture* texture);
    void DrawPicture(const GlProgram& program) const;
    void Forget();
    void ApplyQuality();
    void Clear(const GlSurface& surface) const;
    void Copy(const GlSurface& source) const;
    GlSurface& SurfaceOf(const Texture& target);
    const GlProgram& MeshProgram(const Shader& shader);
    const GlProgram& CanvasProgram(const Shader& shader);
    const Buffers& MeshBuffers(const Mesh& mesh);

    Window& window;
    int frame = 0;
    GlFrame frameData;
    Quality quality = Quality::Of(settings);
    std::unique_ptr<GlSurface> screen, half[2];
    std::unique_ptr<GlSurface> world;  // while the cameras draw smaller than the screen
    std::unordered_map<const Shader*, std::unique_ptr<GlProgram>> meshPrograms, canvasPrograms;
    std::unique_ptr<GlProgram> shadowProgram, copyProgram, brightProgram, blurProgram, effectProgram;
    std::unique_ptr<GlProgram> pooledShadowProgram, joinedProgram;
    CasterPool casterPool;
    MeshPool meshPool;
    std::vector<const CanvasItem*> run;  // canvases that wait to be drawn together
    RenderPlan::State canvasLook;
    std::vector<std::unique_ptr<JoinedCopy>> joined;  // in the order of the frame
    std::size_t joinedUsed = 0;
    std::unordered_map<std::int32_t, std::unique_ptr<TextureCopy>> textures;
    std::unordered_map<std::int32_t, std::unique_ptr<MeshCopy>> meshes;
    std::unordered_map<std::uint64_t, std::unique_ptr<Buffers>> canvases;
    std::unordered_map<std::int32_t, std::pair<Ref<const Texture>, std::unique_ptr<GlSurface>>> targets;
    std::vector<Ref<const Texture>> reportedTargets;
    unsigned frameBlock = 0, emptyLayout = 0, whitePixel = 0, clearPixel = 0;
    unsigned instanceTable = 0;
    int instanceRows = 0;
    unsigned shadowMap = 0, shadowFrame = 0;
    int shadowSize = 0;
};

GlRenderer::GlRenderer(Window& window) : window(window) {
    if (const auto* name = glGetString(GL_RENDERER)) deviceName = reinterpret_cast<const char*>(name);
    glGenBuffers(1, &frameBlock);
    glBindBuffer(GL_UNIFORM_BUFFER, frameBlock);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(GlFrame), nullptr, GL_DYNAMIC_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, frameBlock);
    glGenVertexArrays(1, &emptyLayout);

    for (const auto& [pixel, color] : {std::pair(&whitePixel, Color32(255, 255, 255)),
                                       std::pair(&clearPixel, Color32(255, 255, 255, 0))}) {
        glGenTextures(1, pixel);
        glBindTexture(GL_TEXTURE_2D, *pixel);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &color);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
    glGenTextures(1, &instanceTable);

    shadowProgram = MakeShadowProgram();
    pooledShadowProgram = MakePooledShadowProgram();
    copyProgram = MakePictureProgram(
        "uniform sampler2D source; void main() { result = vec4(texture(source, at).rgb, 1.0); }");
    brightProgram = MakePictureProgram(R"(uniform sampler2D source;
void main() {
    vec3 color = texture(source, at).rgb;
    result = vec4(color * smoothstep(0.84, 1.0, dot(color, vec3(0.3, 0.59, 0.11))), 1.0);
})");
    blurProgram = MakePictureProgram(R"(uniform sampler2D source; uniform vec2 direction;
void main() {
    vec3 sum = texture(source, at).rgb * 0.227;
    sum += (texture(source, at + direction * 1.385).rgb + texture(source, at - direction * 1.385).rgb) * 0.316;
    sum += (texture(source, at + direction * 3.231).rgb + texture(source, at - direction * 3.231).rgb) * 0.0703;
    result = vec4(sum, 1.0);
})");
    // Grading: a little more colour and contrast, warm light and slightly blue shade.
    effectProgram = MakePictureProgram(R"(uniform sampler2D source, glow; uniform float bloom, grading;
void main() {
    vec4 pixel = texture(source, at);
    vec3 color = pixel.rgb + texture(glow, at).rgb * bloom;
    float grey = dot(color, vec3(0.3, 0.59, 0.11));
    vec3 graded = mix(vec3(grey), color, 1.12);
    graded = mix(graded, graded * graded * (3.0 - 2.0 * graded), 0.16);
    graded += mix(vec3(-0.006, 0.0, 0.018), vec3(0.014, 0.006, -0.012), smoothstep(0.2, 0.8, grey));
    result = vec4(clamp(mix(color, graded, grading), 0.0, 1.0), pixel.a);
})");
    if (!shadowProgram || !pooledShadowProgram || !copyProgram || !brightProgram || !blurProgram ||
        !effectProgram)
        throw Error("The graphics driver refuses the game's shaders");
}

GlRenderer::~GlRenderer() {
    glDeleteBuffers(1, &frameBlock);
    glDeleteVertexArrays(1, &emptyLayout);
    const unsigned owned[] = {whitePixel, clearPixel, instanceTable, shadowMap};
    glDeleteTextures(static_cast<int>(std::size(owned)), owned);
    glDeleteFramebuffers(1, &shadowFrame);
}

// --- What the graphics card keeps ---

void GlRenderer::Forget() {
    auto old = [this](const auto& entry) { return frame - entry.second->lastUse > KeptFrames; };
    std::erase_if(canvases, old);
    joined.resize(std::exchange(joinedUsed, 0));
    std::erase_if(textures, [](const auto& entry) { return !entry.second->source.IsReadable(); });
    std::erase_if(meshes, [](const auto& entry) { return !entry.second->source.IsReadable(); });
    std::erase_if(targets, [](const auto& entry) { return !entry.second.first.IsReadable(); });
}

void GlRenderer::BindTexture(int unit, const Texture* texture) {
    glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
    if (!texture) {
        glBindTexture(GL_TEXTURE_2D, whitePixel);
        return;
    }
    if (texture->IsTarget()) {
        glBindTexture(GL_TEXTURE_2D, SurfaceOf(*texture).picture);
        return;
    }
    if (texture->Pixels().IsEmpty()) {
        glBindTexture(GL_TEXTURE_2D, clearPixel);
        return;
    }
    auto& copy = textures[texture->InstanceId()];
    if (!copy) {
        copy = std::make_unique<TextureCopy>();
        copy->source = texture;
    }
    glBindTexture(GL_TEXTURE_2D, copy->id);
    if (copy->version == texture->Version()) return;
    copy->version = texture->Version();
    const auto& options = texture->Options();
    const void* pixels = texture->Pixels().Pixels().data();
    if (copy->width == texture->Width() && copy->height == texture->Height()) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, copy->width, copy->height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    } else {
        copy->width = texture->Width();
        copy->height = texture->Height();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, copy->width, copy->height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels);
        const int wrap = options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, options.smooth ? GL_LINEAR : GL_NEAREST);
        const int smaller = options.mipmaps
                                ? (options.smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST)
                                : (options.smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    }
    if (options.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

GlSurface& GlRenderer::SurfaceOf(const Texture& target) {
    auto& [source, surface] = targets[target.InstanceId()];
    if (!surface) {
        source = &target;
        surface = std::make_unique<GlSurface>(target.Width(), target.Height(), quality.antialiasing);
        surface->Bind();
        glClearColor(0, 0, 0, 0);
        glDisable(GL_SCISSOR_TEST);
        glClear(GL_COLOR_BUFFER_BIT);
        surface->Resolve();
    }
    return *surface;
}

const GlProgram& GlRenderer::MeshProgram(const Shader& shader) {
    const Shader& usable = shader.isInterface ? Shader::Find("Sprite") : shader;
    auto& program = meshPrograms[&usable];
    if (!program) program = MakeMeshProgram(usable, quality.hasSimpleLight);
    if (!program) throw Error("The graphics driver refuses the shader \"" + shader.name + "\"");
    return *program;
}

const GlProgram& GlRenderer::CanvasProgram(const Shader& shader) {
    const Shader& usable = shader.isInterface ? shader : Shader::Find("Interface");
    auto& program = canvasPrograms[&usable];
    if (!program) program = MakeCanvasProgram(usable, CanvasBatch::TexturesPerGroup);
    if (!program) throw Error("The graphics driver refuses the shader \"" + shader.name + "\"");
    return *program;
}

const Buffers& GlRenderer::MeshBuffers(const Mesh& mesh) {
    auto& copy = meshes[mesh.InstanceId()];
    if (!copy) {
        copy = std::make_unique<MeshCopy>();
        copy->source = &mesh;
    }
    if (copy->version != mesh.Version()) {
        copy->version = mesh.Version();
        copy->Fill(mesh.Vertices().data(), mesh.Vertices().size() * sizeof(Vertex), mesh.Indices(),
                   mesh.IsDynamic());
        MeshLayout(sizeof(Vertex));
    }
    return *copy;
}

void GlRenderer::UploadInstances(const std::vector<RenderPlan::Instance>& instances) {
    static_assert(sizeof(RenderPlan::Instance) == 8 * sizeof(Vector4));
    if (instances.empty()) return;
    const int rows = static_cast<int>((instances.size() + InstancesPerRow - 1) / InstancesPerRow);
    glActiveTexture(GL_TEXTURE0 + InstanceUnit);
    glBindTexture(GL_TEXTURE_2D, instanceTable);
    if (rows > instanceRows) {
        instanceRows = std::max(rows, instanceRows * 2);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, InstancesPerRow * 8, instanceRows, 0, GL_RGBA, GL_FLOAT,
                     nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    }
    const int fullRows = static_cast<int>(instances.size() / InstancesPerRow),
              rest = static_cast<int>(instances.size() % InstancesPerRow);
    if (fullRows)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, InstancesPerRow * 8, fullRows, GL_RGBA, GL_FLOAT,
                        instances.data());
    if (rest)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, fullRows, rest * 8, 1, GL_RGBA, GL_FLOAT,
                        &instances[static_cast<std::size_t>(fullRows) * InstancesPerRow]);
}

// --- A frame ---

void GlRenderer::ApplyQuality() {
    const Quality before = std::exchange(quality, Quality::Of(settings));
    if (quality.hasSimpleLight != before.hasSimpleLight) meshPrograms.clear();
    const auto fit = [this](std::unique_ptr<GlSurface>& surface, float scale) {
        const Vector2Int size = glm::max(glm::round(window.Size() * scale), 1.0f);
        if (!surface || !surface->Fits(size.x, size.y, quality.antialiasing))
            surface = std::make_unique<GlSurface>(size.x, size.y, quality.antialiasing);
    };
    fit(screen, 1);
    if (quality.worldScale < 1)
        fit(world, quality.worldScale);
    else
        world.reset();
}

void GlRenderer::Clear(const GlSurface& surface) const {
    surface.Bind();
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glStencilMask(~0u);
    glDepthMask(true);
    glClearColor(0, 0, 0, 1);
    glClearDepthf(1);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

// Over all of what is bound, which has the window's size.
void GlRenderer::Copy(const GlSurface& source) const {
    glViewport(0, 0, window.Width(), window.Height());
    glUseProgram(copyProgram->id);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, source.picture);
    DrawPicture(*copyProgram);
}

bool GlRenderer::HasUsableTarget(const CameraView& camera) {
    if (!camera.target || camera.target->IsTarget()) return true;
    if (std::ranges::count(reportedTargets, Ref<const Texture>(camera.target.get())) == 0) {
        WriteLog(LogSeverity::Error,
                 "A camera can't draw into the texture " + camera.target->Name() + ": it isn't a target");
        reportedTargets.emplace_back(camera.target.get());
    }
    return false;
}

void GlRenderer::Draw(FramePlan& plan, const RenderList&) {
    ++frame;
    Forget();
    ApplyQuality();
    meshPool.Prepare(plan);
    UploadInstances(plan.instances);

    frameData = {};
    frameData.sunDirection = Vector4(glm::normalize(lighting.sunDirection), 0);
    frameData.sunColor =
        lighting.sunEnabled ? ToLinear(lighting.sunColor, lighting.sunIntensity) : Vector4(0);
    frameData.skyColor = ToLinear(lighting.skyColor, 0.54f * lighting.ambientIntensity);
    frameData.groundColor = ToLinear(lighting.groundColor, 0.48f * lighting.ambientIntensity);
    frameData.fogColor = ToLinear(lighting.fogColor, 1);
    const float fogLength = lighting.fogEnd - lighting.fogStart;
    frameData.fog = {lighting.fogStart, fogLength > 0 ? 1 / fogLength : 0, 0, 0};
    GlSurface* surface = world ? world.get() : screen.get();
    Clear(*surface);
    const auto turnToScreen = [&] {
        if (std::exchange(surface, screen.get()) == screen.get()) return;
        world->Resolve();
        screen->Bind();
        Copy(*world);
    };
    for (const CameraPass& pass : plan.CameraPasses()) {
        if (!HasUsableTarget(*pass.camera)) continue;
        if (pass.camera->isScreen && surface != screen.get()) {
            turnToScreen();
            glDepthMask(true);
            glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
        }
        if (pass.shadows) DrawShadows(plan, pass);
        DrawCamera(plan, pass, pass.camera->target ? SurfaceOf(*pass.camera->target) : *surface);
    }
    turnToScreen();
    screen->Resolve();
    if (window.Kind() == WindowKind::Desktop) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        Copy(*screen);
    }
    if (const unsigned error = glGetError(); error != GL_NO_ERROR)
        WriteLog(LogSeverity::Error, "The graphics driver reports error " + std::to_string(error));
}

void GlRenderer::SetFrame(const GlFrame& data) const {
    glBindBuffer(GL_UNIFORM_BUFFER, frameBlock);
    glBufferData(GL_UNIFORM_BUFFER, sizeof data, &data, GL_DYNAMIC_DRAW);
}

void GlRenderer::DrawShadows(const RenderPlan& plan, const CameraPass& pass) {
    if (shadowSize != quality.shadowResolution) {
        shadowSize = quality.shadowResolution;
        glDeleteTextures(1, &shadowMap);
        if (!shadowFrame) glGenFramebuffers(1, &shadowFrame);
        glGenTextures(1, &shadowMap);
        glActiveTexture(GL_TEXTURE0 + ShadowUnit);
        glBindTexture(GL_TEXTURE_2D, shadowMap);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, shadowSize, shadowSize);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
    }
    frameData.light = pass.light;
    SetFrame(frameData);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
    glViewport(0, 0, shadowSize, shadowSize);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LESS);
    glDepthMask(true);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    glClear(GL_DEPTH_BUFFER_BIT);
    glActiveTexture(GL_TEXTURE0 + InstanceUnit);
    glBindTexture(GL_TEXTURE_2D, instanceTable);
    for (const auto& call : pass.shadows->calls) {
        const GlProgram& program = call.isPooled ? *pooledShadowProgram : *shadowProgram;
        glUseProgram(program.id);
        glUniform1i(program.Place("instances"), InstanceUnit);
        if (call.isPooled) glUniform1i(program.Place("corners"), CasterPool::TextureUnit);
        DrawCall(plan, call, program);
        ++statistics.shadowDrawCalls;
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void GlRenderer::DrawCamera(const RenderPlan& plan, const CameraPass& pass, GlSurface& surface) {
    const CameraView& camera = *pass.camera;
    surface.Bind();
    const Vector2 size(surface.width, surface.height);
    const Vector2 low = glm::round(camera.viewport.Min() * size),
                  high = glm::round(camera.viewport.Max() * size);
    const int x = static_cast<int>(low.x), y = static_cast<int>(low.y),
              width = static_cast<int>(high.x - low.x), height = static_cast<int>(high.y - low.y);
    if (width <= 0 || height <= 0) return;
    glViewport(x, y, width, height);
    glScissor(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
    glDepthMask(true);
    if (camera.clear != CameraClear::Nothing) {
        const Color& color = camera.clearColor;
        glClearColor(color.r, color.g, color.b, color.a);
        glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT |
                (camera.clear == CameraClear::Color ? GL_COLOR_BUFFER_BIT : 0));
    }
    frameData.viewProjection = camera.ProjectionMatrix() * camera.ViewMatrix();
    frameData.camera = Vector4(camera.position, time);
    const bool hasShadows = pass.shadows != nullptr;
    frameData.shadow = {hasShadows ? lighting.shadowStrength : 0,
                        hasShadows ? 1.0f / static_cast<float>(shadowSize) : 0, pass.shadowTexel, 0};
    SetFrame(frameData);

    glActiveTexture(GL_TEXTURE0 + InstanceUnit);
    glBindTexture(GL_TEXTURE_2D, instanceTable);
    glActiveTexture(GL_TEXTURE0 + ShadowUnit);
    glBindTexture(GL_TEXTURE_2D, shadowMap);

    const RenderPlan::State* current = nullptr;
    const GlProgram* program = nullptr;
    const auto joins = [](const RenderPlan::Call& call) {
        return call.canvas && JoinedCanvases::CanJoin(*call.canvas);
    };
    run.clear();
    for (const auto& call : pass.view->calls) {
        if (joins(call)) {
            run.push_back(call.canvas);
            if (&call != &pass.view->calls.back() && joins(*(&call + 1))) continue;
        }
        if (call.canvas) {
            if (run.size() > 1)
                DrawJoined(run);
            else
                DrawCanvas(*call.canvas);
            run.clear();
            current = nullptr;
            continue;
        }
        const auto& state = plan.states[static_cast<std::size_t>(call.state)];
        if (&state != current) {
            current = &state;
            program = &MeshProgram(*state.shader);
            glUseProgram(program->id);
            glUniform1i(program->Place("instances"), InstanceUnit);
            glUniform1i(program->Place("shadowMap"), ShadowUnit);
            UseState(state, *program, 0);
            glDisable(GL_STENCIL_TEST);
            if (state.shader->testsDepth)
                glEnable(GL_DEPTH_TEST);
            else
                glDisable(GL_DEPTH_TEST);
            glDepthFunc(GL_LEQUAL);
            glDepthMask(state.shader->blend == BlendMode::Opaque);
            if (state.shader->blend == BlendMode::Opaque)
                glDisable(GL_BLEND);
            else
                glEnable(GL_BLEND);
            glBlendFuncSeparate(GL_SRC_ALPHA,
                                state.shader->blend == BlendMode::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA,
                                GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            if (state.shader->bothSides)
                glDisable(GL_CULL_FACE);
            else
                glEnable(GL_CULL_FACE);
            glFrontFace(state.mirrored ? GL_CCW : GL_CW);
        }
        if (state.shader->hidesItself) {  // first its depth alone
            glColorMask(false, false, false, false);
            glDepthMask(true);
            DrawCall(plan, call, *program);
            glColorMask(true, true, true, true);
            glDepthMask(false);
        }
        DrawCall(plan, call, *program);
    }
    if (quality.hasEffects &&
        ((camera.bloom && settings.bloom) || (camera.colorGrading && settings.colorGrading)))
        ApplyEffects(camera, surface);
    if (camera.target) surface.Resolve();
}

void GlRenderer::UseState(const RenderPlan::State& state, const GlProgram& program, int firstUnit) {
    for (std::size_t i = 0; i < program.values.size() && i < state.values.size(); ++i) {
        if (program.values[i] >= 0) glUniform4fv(program.values[i], 1, &state.values[i].x);
    }
    for (std::size_t i = 0; i < program.textures.size() && i < state.textures.size(); ++i) {
        if (program.textures[i] < 0) continue;
        const int unit = firstUnit + static_cast<int>(i);
        BindTexture(unit, state.textures[i]);
        glUniform1i(program.textures[i], unit);
    }
    for (std::size_t i = 0; i < program.keywords.size(); ++i)
        glUniform1i(program.keywords[i], static_cast<int>(state.keywords >> i & 1));
}

void GlRenderer::DrawCall(const RenderPlan& plan, const RenderPlan::Call& call, const GlProgram& program) {
    glUniform1i(program.firstInstance, static_cast<int>(call.firstInstance));
    if (call.isPooled && call.state < 0) {
        statistics.triangles +=
            casterPool.Draw(std::span(plan.parts).subspan(call.firstPart, call.partCount));
    } else if (call.isPooled) {
        statistics.triangles += meshPool.Draw(call, program.firstInstance);
    } else {
        const auto& part = plan.parts[call.firstPart];
        const auto& range = part.mesh->SubMeshes()[static_cast<std::size_t>(part.subMesh)];
        glBindVertexArray(MeshBuffers(*part.mesh).layout);
        glVertexAttribI4ui(4, 0, 0, 0, 0);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<int>(range.indexCount), GL_UNSIGNED_INT,
                                reinterpret_cast<const void*>(std::size_t{range.firstIndex} * 4),
                                static_cast<int>(call.instanceCount));
        statistics.triangles += static_cast<int>(range.indexCount / 3 * call.instanceCount);
    }
    ++statistics.drawCalls;
    statistics.items += static_cast<int>(call.instanceCount);
}

void GlRenderer::DrawCanvas(const CanvasItem& item) {
    const CanvasBatch& batch = *item.batch;
    if (batch.IsEmpty()) return;
    auto& buffers = canvases[batch.Version()];
    if (!buffers) {
        buffers = std::make_unique<Buffers>();
        FillCanvas(*buffers, batch.Vertices(), batch.Indices());
    }
    buffers->lastUse = frame;
    BeginCanvas(item.testDepth);
    for (const auto& group : batch.Groups()) {
        if (group.indexCount == 0) continue;
        const Material& material = group.material ? *group.material : PlainInterface();
        const GlProgram& program = CanvasProgram(material.GetShader());
        UseCanvasLook(program, material, item, group.textures, CanvasBatch::TexturesPerGroup);
        const bool isMask = group.step != CanvasBatch::MaskStep::None;
        glUniform1i(program.Place("isMask"), isMask);
        if (isMask || group.maskDepth > 0) {
            glEnable(GL_STENCIL_TEST);
            glStencilFunc(GL_EQUAL, group.maskDepth, ~0u);
            glStencilOp(GL_KEEP, GL_KEEP,
                        group.step == CanvasBatch::MaskStep::Raise   ? GL_INCR
                        : group.step == CanvasBatch::MaskStep::Lower ? GL_DECR
                                                                     : GL_KEEP);
        } else {
            glDisable(GL_STENCIL_TEST);
        }
        glColorMask(!isMask, !isMask, !isMask, !isMask);
        DrawTriangles(*buffers, group.firstIndex, group.indexCount);
    }
    glColorMask(true, true, true, true);
    glDisable(GL_STENCIL_TEST);
}

void GlRenderer::DrawJoined(std::span<const CanvasItem* const> run) {
    constexpr int Places = JoinedCanvases::TexturesPerGroup;
    if (!joinedProgram) joinedProgram = MakeCanvasProgram(PlainInterface().GetShader(), Places);
    if (!joinedProgram) throw Error("The graphics driver refuses the shader \"Interface\"");
    if (joinedUsed == joined.size()) joined.push_back(std::make_unique<JoinedCopy>());
    JoinedCopy& copy = *joined[joinedUsed++];
    if (copy.canvases.Set(run)) FillCanvas(copy, copy.canvases.Vertices(), copy.canvases.Indices());
    BeginCanvas(true);
    for (const auto& group : copy.canvases.Groups()) {
        UseCanvasLook(*joinedProgram, PlainInterface(), {}, group.textures, Places);
        DrawTriangles(copy, group.firstIndex, group.indexCount);
    }
}

void GlRenderer::UseCanvasLook(const GlProgram& program, const Material& material, const CanvasItem& item,
                               std::span<const std::shared_ptr<Texture>> pictures, int places) {
    glUseProgram(program.id);
    glUniformMatrix4fv(program.Place("canvas"), 1, false, &item.matrix[0][0]);
    glUniform1f(program.Place("opacity"), item.opacity);
    for (int i = 0; i < places; ++i) {
        BindTexture(i, i < std::ssize(pictures) ? pictures[static_cast<std::size_t>(i)].get() : nullptr);
        glUniform1i(program.Place(("picture" + std::to_string(i)).c_str()), i);
    }
    RenderPlan::State& state = canvasLook;
    state.textures.clear();
    state.values.clear();
    state.keywords = 0;
    for (const auto& property : material.GetShader().properties) {
        if (property.isTexture)
            state.textures.push_back(material.GetTexture(property.id).get());
        else
            state.values.push_back(material.GetVector(property.id));
    }
    const auto& keywords = material.GetShader().keywords;
    for (std::size_t i = 0; i < keywords.size(); ++i) {
        if (material.IsKeywordEnabled(keywords[i]) || globalKeywords.IsEnabled(keywords[i]))
            state.keywords |= 1u << i;
    }
    UseState(state, program, places);
}

void GlRenderer::DrawTriangles(const Buffers& buffers, std::uint32_t firstIndex, std::uint32_t indexCount) {
    glBindVertexArray(buffers.layout);
    glDrawElements(GL_TRIANGLES, static_cast<int>(indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t{firstIndex} * 4));
    ++statistics.drawCalls;
    statistics.triangles += static_cast<int>(indexCount / 3);
}

void GlRenderer::DrawPicture(const GlProgram& program) const {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glUniform1i(program.Place("source"), 0);
    glBindVertexArray(emptyLayout);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void GlRenderer::ApplyEffects(const CameraView& camera, GlSurface& surface) {
    const bool glow = camera.bloom && settings.bloom, grade = camera.colorGrading && settings.colorGrading;
    surface.Resolve();
    glActiveTexture(GL_TEXTURE0);
    if (glow) {
        const int width = std::max(surface.width / 4, 1), height = std::max(surface.height / 4, 1);
        for (auto& picture : half) {
            if (!picture || !picture->Fits(width, height, 1))
                picture = std::make_unique<GlSurface>(width, height, 1);
        }
        auto pass = [&](const GlProgram& program, const GlSurface& to, unsigned source,
                        const Vector2& direction) {
            to.Bind();
            glViewport(0, 0, width, height);
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, source);
            glUseProgram(program.id);
            if (const int place = program.Place("direction"); place >= 0)
                glUniform2f(place, direction.x, direction.y);
            DrawPicture(program);
            to.Resolve();
        };
        pass(*brightProgram, *half[0], surface.picture, {});
        for (const float reach : {1.0f, 2.2f}) {
            pass(*blurProgram, *half[1], half[0]->picture, {reach / static_cast<float>(width), 0});
            pass(*blurProgram, *half[0], half[1]->picture, {0, reach / static_cast<float>(height)});
        }
    }
    surface.Bind();
    glViewport(0, 0, surface.width, surface.height);
    glEnable(GL_SCISSOR_TEST);  // still around the camera's part
    glUseProgram(effectProgram->id);
    glUniform1f(effectProgram->Place("bloom"), glow ? 0.35f : 0.0f);
    glUniform1f(effectProgram->Place("grading"), grade ? 1.0f : 0.0f);
    glUniform1i(effectProgram->Place("glow"), 1);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, glow ? half[0]->picture : whitePixel);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, surface.picture);
    DrawPicture(*effectProgram);
}

Bitmap GlRenderer::ReadFrame() {
    if (!screen) return {window.Width(), window.Height()};
    return screen->Read();
}

Bitmap GlRenderer::ReadTarget(const Texture& target, Bitmap memory) {
    if (!target.IsTarget()) throw ArgumentError("The texture " + target.Name() + " isn't a target");
    return SurfaceOf(target).Read(std::move(memory));
}

}  // namespace

std::unique_ptr<Renderer> MakeGlRenderer(Window& window) {
    return std::make_unique<GlRenderer>(window);
}

}  // namespace Velmora
