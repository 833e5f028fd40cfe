#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_list.h"
#include "engine/graphics/resting_things.h"

namespace Velmora {

// What one frame draws, worked out without graphics card: what each camera sees, in which order, and what
// goes together in one draw call. Things with equal state share a call: copies of a mesh as instances,
// different meshes as parts of a pool. A plan that is used again keeps its memory.
class RenderPlan {
public:
    static constexpr int ValuesPerInstance = 4;

    // All that must be equal for two things to be drawn together.
    struct State {
        const Shader* shader = nullptr;
        std::uint32_t keywords = 0;   // one bit for each of the shader's
        std::vector<Vector4> values;  // of the properties that aren't per renderer, in their order
        std::vector<const Texture*> textures;
        bool mirrored = false;  // turned inside out by a negative scale
        bool operator==(const State&) const = default;

        bool HasPictures() const;
        // Its colour changes evenly from corner to corner: it shows neither pictures nor patterns.
        bool IsEven() const;
        bool MovesByItself() const;
    };

    struct Instance {
        Vector4 rows[3];                    // of the matrix
        Vector4 values[ValuesPerInstance];  // of the properties that are per renderer
        Vector4 unused;
    };

    struct Part {
        const Mesh* mesh;
        int subMesh;
    };

    // One part with many instances, or many parts with one instance each; or a canvas.
    struct Call {
        int state = -1;
        std::uint32_t firstInstance = 0, instanceCount = 0;
        std::uint32_t firstPart = 0, partCount = 0;
        const CanvasItem* canvas = nullptr;
        bool isPooled = false;  // the parts are drawn from the MeshPool, or for shadows the CasterPool
    };

    struct Pass {
        std::vector<Call> calls;
        // What rests isn't among the calls but in a picture, for which these are the calls when it is a new one.
        RestingThings::Picture restingPicture = RestingThings::Picture::None;
        std::vector<Call> restingCalls;
        Bounds bounds;  // of all that is drawn
        bool isLit = false;
    };

    RenderPlan() = default;
    RenderPlan(const RenderList& list, const MaterialValues& globalValues,
               const ShaderKeywords& globalKeywords) {
        Begin(list, globalValues, globalKeywords);
    }

    // Ends the life of the passes that were planned so far.
    void Begin(const RenderList& list, const MaterialValues& globalValues,
               const ShaderKeywords& globalKeywords);

    // With resting things, the camera's solid things are told apart; see Pass.
    const Pass& PlanCamera(const CameraView& camera, RestingThings* resting = nullptr,
                           bool isViewChanged = false);

    // All that throws shadows on the layers of a camera and meets a box around what receives them, in the
    // space of the matrix (from -1 to 1 in each direction, nearer things included). Shadows have no state, and
    // all but huge and dynamic meshes share one call.
    const Pass& PlanShadows(const CameraView& camera, const Matrix4& lightMatrix);

    // Around everything that can throw a shadow onto what a camera sees.
    Bounds CasterBounds(const CameraView& camera) const;

    // Whatever looks smaller to a camera, in pixels, is drawn as its coarse mesh, and so is its shadow.
    float fineFrom = 0;

    std::vector<State> states;  // also some of earlier frames, which no call names
    std::vector<Instance> instances;
    std::vector<Part> parts;

private:
    struct Seen {
        std::uint64_t group = 0;  // solid things are drawn by it
        const DrawItem* item = nullptr;
        const CanvasItem* canvas = nullptr;
        int state = -1;
        int queue = 0;
        float distance = 0;       // of clear things
        std::uint32_t order = 0;  // in the list: it decides between equals
        const Mesh* mesh = nullptr;
        std::int32_t meshId = 0;
        std::uint64_t look = 0;  // where resting things are told apart
    };
    // What the things of one material have in common, worked out once a frame.
    struct KnownMaterial {
        const Material* material;
        int queue;
        bool isSolid, isLit, throwsShadows;
        int states[2] = {-1, -1};           // plain and mirrored, once one is seen
        Vector4 values[ValuesPerInstance];  // of the properties that are per renderer
    };
    Pass& NextPass();
    Call NextCall(int state) const;
    std::uint32_t AddMaterial(const Material& material);
    bool CastsShadow(std::size_t index, const CameraView& camera) const;
    int StateOf(const DrawItem& item, KnownMaterial& known);
    int AddState(const Material& material, const MaterialValues* own, bool mirrored);
    std::uint64_t LookOf(const Seen& seen);
    std::uint64_t LookOfState(int state);
    Instance InstanceOf(const Seen& seen) const;
    void AddInstance(const Seen& seen) { instances.push_back(InstanceOf(seen)); }
    void AddSolid(std::span<Seen> things, std::vector<Call>& calls);
    void AddSolidOfOneState(std::span<const Seen> all, std::vector<Call>& calls);
    void AddClear(Pass& pass);

    const RenderList* list = nullptr;
    const MaterialValues* globalValues = nullptr;
    const ShaderKeywords* globalKeywords = nullptr;
    std::vector<Bounds> bounds;             // of each item, in the world
    std::vector<std::uint32_t> materialOf;  // of each item, among those here:
    std::vector<KnownMaterial> materials;
    std::vector<std::pair<const Material*, std::uint32_t>> materialsByAddress;  // sorted
    std::deque<Pass> passes;
    std::size_t passesUsed = 0;
    std::vector<Seen> solid, clear;
    std::vector<std::uint64_t> stateLooks;  // 0 for those that aren't worked out in this frame
    std::vector<RestingThings::Thing> things;
    State candidate;
};

}  // namespace Velmora
