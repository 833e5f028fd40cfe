/*
 * Draws a planned frame with OpenGL ES 3 and reads the result back. Draw settles quality and
 * surfaces, lets the mesh pool extend the plan, uploads the plan's instances into a texture, then
 * handles the camera passes in turn: shadows first, then the camera's calls, then its effects. The
 * surface called screen collects what goes to the window and is copied there at the end unless it
 * is the window itself. GL state carries over between steps, so each step sets what it depends on.
 * Programs and mesh buffers are made at first use and kept for later frames.
 */
#include "engine/graphics/gl/gl_renderer.h"

#include <GLES3/gl3.h>

#include "engine/base/log.h"
#include "engine/graphics/frame_plan.h"
#include "engine/graphics/gl/buffers.h"
#include "engine/graphics/gl/canvas_painter.h"
#include "engine/graphics/gl/caster_pool.h"
#include "engine/graphics/gl/mesh_pool.h"
#include "engine/graphics/gl/program.h"
#include "engine/graphics/gl/textures.h"
#include "engine/graphics/gl/vertex_layout.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"

namespace Velmora {

namespace {

// A mesh's copy on the graphics card. It refers to its source, so that Draw can drop the copy once
// the mesh can't be read any more.
struct MeshCopy : Buffers {
    Ref<const Mesh> source;
    // 0 means that nothing has been uploaded yet.
    std::uint32_t version = 0;
};

// Decodes sRGB to linear light and scales the result, since lighting has to be summed in linear
// values. A channel of 0.5 becomes about 0.214, and with a factor of 0.54 about 0.116. The fourth
// component stays 1, whatever the factor or the colour's alpha.
Vector4 ToLinear(const Color& color, float factor) {
    auto light = [factor](float c) {
        return (c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f)) * factor;
    };
    return {light(color.r), light(color.g), light(color.b), 1};
}

void Switch(unsigned ability, bool isOn) {
    isOn ? glEnable(ability) : glDisable(ability);
}

// The GL context has to be current from construction to destruction, because the members own GL
// objects.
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
    void MakeShadowMap();
    void DrawShadows(const RenderPlan& plan, const CameraPass& pass);
    void DrawCamera(const RenderPlan& plan, const CameraPass& pass, GlSurface& surface);
    void DrawResting(const RenderPlan& plan, const CameraPass& pass, const GlSurface& surface);
    void DrawCalls(const RenderPlan& plan, const std::vector<RenderPlan::Call>& calls);
    void DrawCall(const RenderPlan& plan, const RenderPlan::Call& call, const GlProgram& program);
    void ApplyEffects(const CameraView& camera, GlSurface& surface);
    void SetFrame(const GlFrame& frame) const;
    void DrawPicture(const GlProgram& program) const;
    void ApplyQuality();
    void Clear(const GlSurface& surface) const;
    void Clear(const CameraView& camera) const;  // what is bound
    void Copy(const GlSurface& source) const;
    const GlProgram& MeshProgram(const RenderPlan::State& state);
    const GlProgram& UseState(const RenderPlan::State& state);
    const Buffers& MeshBuffers(const Mesh& mesh);

    Window& window;
    const bool isWindowUsable;  // for cameras to draw into it
    // Built up during a frame: Draw sets light and fog, DrawShadows the light's matrix, DrawCamera
    // the rest. Values that a pass doesn't set stay from the pass before.
    GlFrame frameData;
    Quality quality = Quality::Of(settings);
    // The pair in half serves the glow. Its pictures have a quarter of the surface's width and
    // height and are shared by the cameras.
    std::unique_ptr<GlSurface> screen, half[2];
    std::unique_ptr<GlSurface> restingPicture;  // see RenderPlan::Pass
    // The light and the use of pictures belong to the key, so a change of quality picks another
    // program and leaves the earlier ones ready for a change back.
    std::map<std::tuple<const Shader*, MeshLight, bool>, std::unique_ptr<GlProgram>> meshPrograms;
    std::unique_ptr<GlProgram> shadowProgram, copyProgram, brightProgram, blurProgram, effectProgram;
    std::unique_ptr<GlProgram> pooledShadowProgram;
    CasterPool casterPool;
    MeshPool meshPool;
    GlTextures textures;
    CanvasPainter canvasPainter{textures};
    std::vector<const CanvasItem*> run;  // canvases that wait to be drawn together
    std::unordered_map<std::int32_t, std::unique_ptr<MeshCopy>> meshes;
    // Textures already complained about, so that the log gets one message for each and not one a
    // frame.
    std::vector<Ref<const Texture>> reportedTargets;
    // emptyLayout has no attributes. GL needs a vertex array bound even for a picture that is
    // drawn without vertex data.
    unsigned frameBlock = 0, emptyLayout = 0;
    unsigned instanceTable = 0;
    // Rows that instanceTable has room for; this number never shrinks.
    int instanceRows = 0;
    unsigned shadowMap = 0, shadowFrame = 0;
    int shadowSize = 0;
};

GlRenderer::GlRenderer(Window& window)
    : window(window), isWindowUsable(window.Kind() == WindowKind::Desktop && GlSurface::IsWindowUsable()) {
    // glGetString returns null when it fails, and then the device name stays as it was.
    if (const auto* name = glGetString(GL_RENDERER)) deviceName = reinterpret_cast<const char*>(name);
    glGenBuffers(1, &frameBlock);
    glBindBuffer(GL_UNIFORM_BUFFER, frameBlock);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(GlFrame), nullptr, GL_DYNAMIC_DRAW);
    // Binding point 0 keeps this buffer; SetFrame later replaces its contents, not the buffer.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, frameBlock);
    glGenVertexArrays(1, &emptyLayout);

    // Just the name. The table gets its storage in UploadInstances, once there are instances.
    glGenTextures(1, &instanceTable);

    shadowProgram = MakeShadowProgram();
    pooledShadowProgram = MakePooledShadowProgram();
    copyProgram = MakePictureProgram(
        "uniform sampler2D source; void main() { result = vec4(texture(source, at).rgb, 1.0); }");
    // Keeps what is bright enough to glow: nothing up to a brightness of 0.84, half of the colour
    // at 0.92, all of it from 1.
    brightProgram = MakePictureProgram(R"(uniform sampler2D source;
void main() {
    vec3 color = texture(source, at).rgb;
    result = vec4(color * smoothstep(0.84, 1.0, dot(color, vec3(0.3, 0.59, 0.11))), 1.0);
})");
    // Blurs along one direction, so it has to run twice, across and down. The weights add up to
    // 0.227 + 2 * 0.316 + 2 * 0.0703 = 0.9996, which keeps the brightness nearly unchanged over
    // repeated passes.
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
    // A missing program shows up at the start, so the drawing code can use these without checking
    // them.
    if (!shadowProgram || !pooledShadowProgram || !copyProgram || !brightProgram || !blurProgram ||
        !effectProgram)
        throw Error("The graphics driver refuses the game's shaders");
}

GlRenderer::~GlRenderer() {
    glDeleteBuffers(1, &frameBlock);
    glDeleteVertexArrays(1, &emptyLayout);
    // The shadow objects are 0 if no shadow was ever drawn, and GL ignores the name 0 when
    // deleting.
    const unsigned owned[] = {instanceTable, shadowMap};
    glDeleteTextures(static_cast<int>(std::size(owned)), owned);
    glDeleteFramebuffers(1, &shadowFrame);
}

// --- What the graphics card keeps ---

const GlProgram& GlRenderer::MeshProgram(const RenderPlan::State& state) {
    // An interface shader that reaches a mesh call is replaced by the sprite shader, and both then
    // share one entry in the map.
    const Shader& shader = state.shader->isInterface ? Shader::Find("Sprite") : *state.shader;
    // Simple light has two forms: states that are even are lit at the corners, the others get
    // MeshLight::Simple.
    const MeshLight light = !quality.hasSimpleLight ? MeshLight::Full
                            : state.IsEven()        ? MeshLight::AtCorners
                                                    : MeshLight::Simple;
    const bool hasPictures = state.HasPictures();
    auto& program = meshPrograms[{&shader, light, hasPictures}];
    if (!program) program = MakeMeshProgram(shader, light, hasPictures);
    // The entry stays null after a refusal, so a later call would try again.
    if (!program) throw Error("The graphics driver refuses the shader \"" + shader.name + "\"");
    return *program;
}

// Finds the mesh's copy by its id and uploads only when the version differs, so an unchanged mesh
// costs a lookup.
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
        // Describes the vertices to whichever vertex array and buffer are bound, so it has to
        // follow Fill directly.
        MeshLayout(sizeof(Vertex));
    }
    return *copy;
}

// Writes the instances into a float texture, eight texels each, from which the shaders fetch them
// by number. Were InstancesPerRow 128, then 300 instances would need (300 + 127) / 128 = 3 rows:
// two full ones and one with 44 instances, 352 texels wide.
void GlRenderer::UploadInstances(const std::vector<RenderPlan::Instance>& instances) {
    static_assert(sizeof(RenderPlan::Instance) == 8 * sizeof(Vector4));
    if (instances.empty()) return;
    const int rows = static_cast<int>((instances.size() + InstancesPerRow - 1) / InstancesPerRow);
    glActiveTexture(GL_TEXTURE0 + InstanceUnit);
    glBindTexture(GL_TEXTURE_2D, instanceTable);
    if (rows > instanceRows) {
        // At least doubling keeps a slowly growing scene from making new storage in frame after
        // frame: if 4 rows are there and 5 are needed, 8 are made. The old contents are lost,
        // which does no harm as the instances are written anew below.
        instanceRows = std::max(rows, instanceRows * 2);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, InstancesPerRow * 8, instanceRows, 0, GL_RGBA, GL_FLOAT,
                     nullptr);
        // The default filter expects mipmaps, without which the texture would be incomplete, and
        // ES 3 doesn't promise filtering for 32-bit floats.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    }
    const int fullRows = static_cast<int>(instances.size() / InstancesPerRow),
              rest = static_cast<int>(instances.size() % InstancesPerRow);
    // An upload is a rectangle, so the full rows go in one piece and the begun row in another.
    // Reading a whole last row would run past the end of the vector.
    if (fullRows)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, InstancesPerRow * 8, fullRows, GL_RGBA, GL_FLOAT,
                        instances.data());
    if (rest)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, fullRows, rest * 8, 1, GL_RGBA, GL_FLOAT,
                        &instances[static_cast<std::size_t>(fullRows) * InstancesPerRow]);
}

// --- A frame ---

void GlRenderer::ApplyQuality() {
    // Runs at the start of each frame, so changed settings or a new window size take effect with
    // the next one. The screen is made anew only when its kind, size or number of samples no
    // longer fits.
    quality = Quality::Of(settings);
    textures.SetSamples(quality.antialiasing, quality.figureAntialiasing);
    const int width = window.Width(), height = window.Height();
    // What needs neither smoothing nor effects saves the way through a picture.
    const bool isDirect = isWindowUsable && quality.antialiasing <= 1 && !quality.hasEffects;
    if (screen && screen->IsWindow() == isDirect && screen->Fits(width, height, quality.antialiasing)) return;
    screen = isDirect ? GlSurface::OfWindow(width, height)
                      : std::make_unique<GlSurface>(width, height, quality.antialiasing);
}

void GlRenderer::Clear(const GlSurface& surface) const {
    surface.Bind();
    // glClear obeys the scissor and the write masks. The last frame may have left the scissor
    // around one camera and depth writing off after something transparent, so they are reset
    // first.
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
    // Reads the plain picture, so a source with several samples has to be resolved before.
    glBindTexture(GL_TEXTURE_2D, source.picture);
    DrawPicture(*copyProgram);
}

// A camera without a target draws to the screen and is fine. One whose texture isn't a target is
// skipped by Draw.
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
    ApplyQuality();
    textures.Forget();
    std::erase_if(meshes, [](const auto& entry) { return !entry.second->source.IsReadable(); });
    canvasPainter.BeginFrame(quality.drawsInterfaceInRuns);
    // Has to come before UploadInstances, because it appends the pooled calls' instances to the
    // plan.
    meshPool.Prepare(plan, quality.sendsSeenAlone);
    UploadInstances(plan.instances);

    // Starts from zeros, so that nothing of the last frame's cameras or shadows remains.
    frameData = {};
    frameData.sunDirection = Vector4(glm::normalize(lighting.sunDirection), 0);
    frameData.sunColor =
        lighting.sunEnabled ? ToLinear(lighting.sunColor, lighting.sunIntensity) : Vector4(0);
    frameData.skyColor = ToLinear(lighting.skyColor, 0.54f * lighting.ambientIntensity);
    frameData.groundColor = ToLinear(lighting.groundColor, 0.48f * lighting.ambientIntensity);
    frameData.fogColor = ToLinear(lighting.fogColor, 1);
    const float fogLength = lighting.fogEnd - lighting.fogStart;
    // Stores the inverse length to spare the shader a division. Fog from 20 to 70 gives 1 / 50 =
    // 0.02; an end at or before the start gives 0 and avoids dividing by zero.
    frameData.fog = {lighting.fogStart, fogLength > 0 ? 1 / fogLength : 0, 0, 0};
    // Done once for the frame, so parts of the window that no camera covers are black.
    Clear(*screen);
    for (const CameraPass& pass : plan.CameraPasses()) {
        if (!HasUsableTarget(*pass.camera)) continue;
        // The cameras share one shadow map, so a camera's shadows must be drawn right before the
        // camera itself.
        if (pass.shadows) DrawShadows(plan, pass);
        DrawCamera(plan, pass, pass.camera->target ? textures.SurfaceOf(*pass.camera->target) : *screen);
    }
    screen->Resolve();
    // Other kinds of window get no copy; their frame stays in screen, where ReadFrame finds it.
    if (window.Kind() == WindowKind::Desktop && !screen->IsWindow()) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        Copy(*screen);
    }
    // GL keeps an error until it is asked for, so this tells that something went wrong since the
    // last check, not where.
    if (const unsigned error = glGetError(); error != GL_NO_ERROR)
        WriteLog(LogSeverity::Error, "The graphics driver reports error " + std::to_string(error));
}

void GlRenderer::SetFrame(const GlFrame& data) const {
    glBindBuffer(GL_UNIFORM_BUFFER, frameBlock);
    // Giving the whole buffer anew lets the driver take fresh storage while earlier draws still
    // read the old values. That matters as this runs several times a frame.
    glBufferData(GL_UNIFORM_BUFFER, sizeof data, &data, GL_DYNAMIC_DRAW);
}

void GlRenderer::MakeShadowMap() {
    shadowSize = quality.shadowResolution;
    // Storage made by glTexStorage2D can't change its size, so another resolution needs another
    // texture. At the first call the name is 0 and this does nothing.
    glDeleteTextures(1, &shadowMap);
    if (!shadowFrame) glGenFramebuffers(1, &shadowFrame);
    glGenTextures(1, &shadowMap);
    glActiveTexture(GL_TEXTURE0 + ShadowUnit);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, shadowSize, shadowSize);
    // With comparison on, a shadow sampler returns whether the given depth passes, and linear
    // filtering blends neighbouring results into a softer edge.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
    // The new texture has a new name, so the framebuffer, which is kept, has to be attached to it
    // again.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
}

void GlRenderer::DrawShadows(const RenderPlan& plan, const CameraPass& pass) {
    // shadowSize starts at 0, so the map is made when the first shadows are drawn.
    if (shadowSize != quality.shadowResolution) MakeShadowMap();
    // Stays in frameData, as DrawCamera needs the same matrix to look up the shadows.
    frameData.light = pass.light;
    SetFrame(frameData);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
    glViewport(0, 0, shadowSize, shadowSize);
    // A scissor left from the camera before would cut off both the clearing and the casters.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LESS);
    glDepthMask(true);
    // Pushes the stored depth slightly away from the light, more on steep slopes, so that a lit
    // surface doesn't shadow itself.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    glClear(GL_DEPTH_BUFFER_BIT);
    glActiveTexture(GL_TEXTURE0 + InstanceUnit);
    glBindTexture(GL_TEXTURE_2D, instanceTable);
    for (const auto& call : pass.shadows->calls) {
        const GlProgram& program = call.isPooled ? *pooledShadowProgram : *shadowProgram;
        glUseProgram(program.id);
        if (call.isPooled) glUniform1i(program.Place("corners"), CasterPool::TextureUnit);
        DrawCall(plan, call, program);
        ++statistics.shadowDrawCalls;
    }
    // Otherwise the cameras' own depths would be shifted too.
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// Draws one camera into its part of the surface. The surface's size, not the window's, decides the
// pixels, so it works alike for targets.
void GlRenderer::DrawCamera(const RenderPlan& plan, const CameraPass& pass, GlSurface& surface) {
    const CameraView& camera = *pass.camera;
    surface.Bind();
    const Vector2 size(surface.width, surface.height);
    // Rounds the edges, not the width, so neighbours meet without gap or overlap. On a surface 101
    // wide, two halves share the edge 50.5; both round it to the same pixel, and their widths add
    // up to 101.
    const Vector2 low = glm::round(camera.viewport.Min() * size),
                  high = glm::round(camera.viewport.Max() * size);
    const int x = static_cast<int>(low.x), y = static_cast<int>(low.y),
              width = static_cast<int>(high.x - low.x), height = static_cast<int>(high.y - low.y);
    if (width <= 0 || height <= 0) return;
    glViewport(x, y, width, height);
    frameData.viewProjection = camera.ProjectionMatrix() * camera.ViewMatrix();
    frameData.camera = Vector4(camera.position, time);
    const bool hasShadows = pass.shadows != nullptr;
    // A strength of 0 switches shadows off in the shader for a camera without them. The second
    // value is the size of one texel of the map.
    frameData.shadow = {hasShadows ? lighting.shadowStrength : 0,
                        hasShadows ? 1.0f / static_cast<float>(shadowSize) : 0, pass.shadowTexel, 0};
    SetFrame(frameData);
    if (pass.view->restingPicture != RestingThings::Picture::None) DrawResting(plan, pass, surface);
    glScissor(x, y, width, height);
    // The viewport doesn't limit glClear, so without the scissor a camera would wipe its
    // neighbours' parts.
    glEnable(GL_SCISSOR_TEST);
    // A resting picture already brings its own background, which clearing here would erase.
    if (pass.view->restingPicture == RestingThings::Picture::None) Clear(camera);
    DrawCalls(plan, pass.view->calls);
    if (quality.hasEffects &&
        ((camera.bloom && settings.bloom) || (camera.colorGrading && settings.colorGrading)))
        ApplyEffects(camera, surface);
    // A target may be sampled by a camera that comes later in the same frame. The screen is
    // resolved once, at the end of Draw.
    if (camera.target) surface.Resolve();
}

void GlRenderer::Clear(const CameraView& camera) const {
    if (camera.clear == CameraClear::Nothing) return;
    const Color& color = camera.clearColor;
    // Transparent calls leave depth writing off, and then glClear wouldn't touch the depth.
    glDepthMask(true);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT |
            (camera.clear == CameraClear::Color ? GL_COLOR_BUFFER_BIT : 0));
}

// Puts the things at rest into the surface from a kept picture. They are drawn only when the plan
// asks for a new picture; otherwise the last one is copied, so a pass with a new one must have
// come before.
void GlRenderer::DrawResting(const RenderPlan& plan, const CameraPass& pass, const GlSurface& surface) {
    if (pass.view->restingPicture == RestingThings::Picture::New) {
        if (!restingPicture || !restingPicture->Fits(surface.width, surface.height, 1))
            restingPicture = std::make_unique<GlSurface>(surface.width, surface.height, 1);
        restingPicture->Bind();
        glDisable(GL_SCISSOR_TEST);
        Clear(*pass.camera);
        DrawCalls(plan, pass.view->restingCalls);
    }
    // DrawCamera binds nothing after this, so it relies on the surface being bound when the copy
    // is done.
    restingPicture->CopyTo(surface);
}

// Sets program and fixed state for a look. It sets each switch both ways and assumes nothing about
// the state before.
const GlProgram& GlRenderer::UseState(const RenderPlan::State& state) {
    const GlProgram& program = MeshProgram(state);
    glUseProgram(program.id);
    program.UseState(state, textures, 0);
    const Shader& shader = *state.shader;
    const bool isOpaque = shader.blend == BlendMode::Opaque;
    glDisable(GL_STENCIL_TEST);
    Switch(GL_DEPTH_TEST, shader.testsDepth);
    // Must let equal depths pass: a shader that hides itself is drawn twice, and its second
    // drawing has just the depths that the first one left.
    glDepthFunc(GL_LEQUAL);
    // What is transparent is tested against depth but leaves none, so things behind it can still
    // be drawn afterwards.
    glDepthMask(isOpaque);
    Switch(GL_BLEND, !isOpaque);
    // Alpha is blended apart from colour so that it adds up as coverage: 0.5 over 0.5 gives 0.5 +
    // 0.5 * 0.5 = 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, shader.blend == BlendMode::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA,
                        GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Switch(GL_CULL_FACE, !shader.bothSides);
    // Mirroring turns the corners' order around, so the front is then the other winding; otherwise
    // culling would remove the visible side.
    glFrontFace(state.mirrored ? GL_CCW : GL_CW);
    return program;
}

// Draws the calls in their given order, changing state only when it differs from the last call's.
// Neighbouring canvases that can join are collected in run and drawn together.
void GlRenderer::DrawCalls(const RenderPlan& plan, const std::vector<RenderPlan::Call>& calls) {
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
    for (const auto& call : calls) {
        if (joins(call)) {
            run.push_back(call.canvas);
            // Waits while the next call can join too. For two such canvases and then a mesh, the
            // first is only collected; the second ends the run, and both are drawn at once. The
            // vector is contiguous, so the next call lies right behind this one unless it is the
            // last.
            if (&call != &calls.back() && joins(*(&call + 1))) continue;
        }
        if (call.canvas) {
            if (run.size() > 1)
                canvasPainter.DrawJoined(run, statistics);
            else
                canvasPainter.Draw(*call.canvas, globalKeywords, statistics);
            run.clear();
            // The painter sets state of its own, so the next mesh has to set its state again even
            // if it is the same.
            current = nullptr;
            continue;
        }
        const auto& state = plan.states[static_cast<std::size_t>(call.state)];
        if (&state != current) {
            current = &state;
            program = &UseState(state);
        }
        // Laying down the nearest depth first means that the second drawing shows just the front
        // surface, not the object's own parts behind it. Colour writing has to come back on before
        // that.
        if (state.shader->hidesItself) {  // first its depth alone
            glColorMask(false, false, false, false);
            glDepthMask(true);
            DrawCall(plan, call, *program);
            glColorMask(true, true, true, true);
            glDepthMask(false);
        }
        DrawCall(plan, call, *program);
    }
}

// Draws in one of three ways: casters pooled for shadows, which have a negative state, go through
// casterPool; other pooled calls through meshPool; the rest are one mesh drawn with instancing.
// The program must be in use already.
void GlRenderer::DrawCall(const RenderPlan& plan, const RenderPlan::Call& call, const GlProgram& program) {
    glUniform1i(program.firstInstance, static_cast<int>(call.firstInstance));
    if (call.isPooled && call.state < 0) {
        statistics.triangles +=
            casterPool.Draw(std::span(plan.parts).subspan(call.firstPart, call.partCount));
    } else if (call.isPooled) {
        // Replaces the first instance set above by the place of the instances that Prepare
        // appended.
        statistics.triangles += meshPool.Draw(call, program.firstInstance);
    } else {
        const auto& part = plan.parts[call.firstPart];
        const auto& range = part.mesh->SubMeshes()[static_cast<std::size_t>(part.subMesh)];
        glBindVertexArray(MeshBuffers(*part.mesh).layout);
        // In the pool's layout attribute 4 brings each vertex its slot. Here a constant 0 takes
        // its place.
        glVertexAttribI4ui(4, 0, 0, 0, 0);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<int>(range.indexCount), GL_UNSIGNED_INT,
                                reinterpret_cast<const void*>(std::size_t{range.firstIndex} * 4),
                                static_cast<int>(call.instanceCount));
        // 36 indices and 10 instances count as 36 / 3 * 10 = 120 triangles.
        statistics.triangles += static_cast<int>(range.indexCount / 3 * call.instanceCount);
    }
    // DrawShadows comes through here too, so this number includes the shadow calls.
    ++statistics.drawCalls;
    statistics.items += static_cast<int>(call.instanceCount);
}

// Draws one triangle without vertex data. The caller has put the program in use, bound the source
// to unit 0 and set the viewport. Depth test, blending and culling stay off afterwards.
void GlRenderer::DrawPicture(const GlProgram& program) const {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glUniform1i(program.Place("source"), 0);
    glBindVertexArray(emptyLayout);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// Adds glow and grading to what the camera has drawn. The bright parts are taken out at reduced
// size, blurred, and added in one last drawing that also grades.
void GlRenderer::ApplyEffects(const CameraView& camera, GlSurface& surface) {
    const bool glow = camera.bloom && settings.bloom, grade = camera.colorGrading && settings.colorGrading;
    // The shaders below read the surface's picture, which has to hold all that was drawn so far.
    surface.Resolve();
    glActiveTexture(GL_TEXTURE0);
    if (glow) {
        // A surface of 1920 by 1080 gives 480 by 270. The lower limit of 1 keeps very small
        // surfaces from getting a picture without size.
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
            // Only the blur has this uniform; for the other program the place is negative.
            if (const int place = program.Place("direction"); place >= 0)
                glUniform2f(place, direction.x, direction.y);
            DrawPicture(program);
            to.Resolve();
        };
        pass(*brightProgram, *half[0], surface.picture, {});
        // Two rounds, the second one wider. At reach 2.2 the farthest read lies 3.231 * 2.2, about
        // 7 texels, away, which is some 28 pixels of the surface. Each round goes across into
        // half[1] and down back into half[0], so the result ends in half[0].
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
    // Gives the glow sampler something to read even when there is no glow. The next line binds the
    // blurred picture over it and relies on unit 1 still being active.
    textures.Bind(1, nullptr);
    if (glow) glBindTexture(GL_TEXTURE_2D, half[0]->picture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, surface.picture);
    DrawPicture(*effectProgram);
}

Bitmap GlRenderer::ReadFrame() {
    // Before the first frame there is no screen yet, and the caller gets a bitmap of the window's
    // size.
    if (!screen) return {window.Width(), window.Height()};
    return screen->Read();
}

Bitmap GlRenderer::ReadTarget(const Texture& target, Bitmap memory) {
    if (!target.IsTarget()) throw ArgumentError("The texture " + target.Name() + " isn't a target");
    return textures.SurfaceOf(target).Read(std::move(memory));
}

}  // namespace

std::unique_ptr<Renderer> MakeGlRenderer(Window& window) {
    return std::make_unique<GlRenderer>(window);
}

}  // namespace Velmora
