/*
 * Turns a list of items into draw calls in plain memory. Begin works out the world bounds and the
 * material of each item; PlanCamera and PlanShadows then cull the items and append to the shared
 * instances and parts, which a call names by first index and count. Solid things are sorted by
 * group and then pooled or instanced, while clear ones keep their drawing order and join a call
 * where neighbours match. Since a call names one unbroken range, all that belongs to it must be
 * appended before the next call begins.
 */
#include "engine/graphics/render_plan.h"

#include "engine/graphics/frustum.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"

namespace Velmora {

namespace {

constexpr int GeometryQueue = 2000;
constexpr int LateQueue = 2450;  // from here on each queue stands for itself
constexpr int TransparentQueue = 3000;
constexpr std::size_t InstancedFrom = 9;  // so many copies of a mesh get a draw call of their own
// Of all copies of a mesh together. More are worth a call, and shouldn't lie in the pool more than once.
constexpr std::size_t MostPooledVertices = 24000;
constexpr std::size_t MostKeptStates = 128;
constexpr std::size_t MostPooledCorners = 48000;  // a larger mesh is worth a call, and needs no second copy

// Solid things hide each other by depth, so only these bands are kept in order; within one the renderer is
// free to put together what looks alike.
int Band(int queue) {
    // Queue 1000 gives 0, queues 2000 and 2449 give 1, and 2450 stays 2450. Both bands are smaller
    // than any queue that stands for itself, so sorting by the result keeps them in front.
    return queue < GeometryQueue ? 0 : queue < LateQueue ? 1 : queue;
}

const Material& MissingMaterial() {
    // Left on the heap for good, so it outlives other statics, and its address stays the same, by
    // which AddMaterial finds it again.
    static const Material& material = *new Material("Missing");
    return material;
}

std::uint32_t CornersOf(const Mesh& mesh, int subMesh) {
    return mesh.SubMeshes()[static_cast<std::size_t>(subMesh)].indexCount;
}

// The range is tested before CornersOf, which indexes without a check. An empty sub-mesh isn't
// drawable either.
bool IsDrawable(const Mesh* mesh, int subMesh) {
    return mesh != nullptr && subMesh >= 0 && subMesh < static_cast<int>(mesh->SubMeshes().size()) &&
           CornersOf(*mesh, subMesh) > 0;
}

// Which mesh of a thing a camera is shown.
class DetailChoice {
public:
    // Depth is measured along the camera's forward axis, less the camera's own depth. With
    // fineFrom 20 and 1000 pixels per unit at distance 1, leastSize is 0.02: at a depth of 50,
    // whatever is smaller than 1 unit gets its coarse mesh.
    DetailChoice(const CameraView& camera, float fineFrom)
        : forward(camera.rotation * Forward),
          distance(glm::dot(forward, camera.position)),
          isEven(camera.orthographic),
          leastSize(fineFrom / camera.PixelsPerUnit(1)) {}

    const Mesh* MeshOf(const DrawItem& item, const Bounds& bounds) const {
        if (!item.mesh) return nullptr;
        // Never 0, so that an endless least size stays one.
        const float away = isEven ? 1 : std::max(glm::dot(forward, bounds.center) - distance, 0.01f);
        // Its own bounds, since those in the world change while it turns.
        const float size = 2 * glm::length(glm::mat3(item.matrix) * item.mesh->GetBounds().extents);
        // With fineFrom at 0 no size is smaller, so the fine mesh stays.
        return size < leastSize * away ? &item.mesh->Coarse() : item.mesh;
    }

private:
    Vector3 forward;
    float distance;
    bool isEven;
    float leastSize;  // at a distance of 1
};

// What belongs into one draw call, or near to it, gets neighbouring numbers.
std::uint64_t GroupOf(int queue, int state, std::int32_t meshId) {
    // Queue 1, state 2 and mesh 5 give 0x0001000200000005, so sorting goes by queue, then state,
    // then mesh. The casts to unsigned come before the widening, or a negative mesh id would fill
    // the upper bits with ones.
    return static_cast<std::uint64_t>(static_cast<std::uint16_t>(queue)) << 48 |
           static_cast<std::uint64_t>(static_cast<std::uint16_t>(state)) << 32 |
           static_cast<std::uint32_t>(meshId);
}

bool CanBePooled(const Mesh& mesh, std::size_t copies) {
    // Eight copies of 3000 vertices make just 24000 and may be pooled; eight of 3001 may not, nor
    // may nine of any size.
    return copies < InstancedFrom && copies * mesh.Vertices().size() <= MostPooledVertices &&
           !mesh.IsDynamic();
}

Vector4 ValueOf(const Shader::Property& property, const MaterialValues* own, const MaterialValues& global,
                const Material& material) {
    // The item's own value wins over the global one, and that over the material's. AddMaterial
    // passes null for own, to get what all items of a material share.
    if (own) {
        if (const auto* entry = own->Find(property.id)) return entry->value;
    }
    if (const auto* entry = global.Find(property.id)) return entry->value;
    return material.GetVector(property.id);
}

RenderPlan::Instance InstanceAt(const Matrix4& matrix) {
    // Zeroed because LookOf hashes every byte of an instance, also the slots that no property
    // fills.
    RenderPlan::Instance instance{};
    // glm stores columns, so the transpose makes the rows easy to take. The fourth is dropped: for
    // a matrix that moves, turns and scales it is 0, 0, 0, 1.
    const Matrix4 rows = glm::transpose(matrix);
    for (int i = 0; i < 3; ++i) instance.rows[i] = rows[i];
    return instance;
}

std::uint64_t Hash(const void* data, std::size_t size, std::uint64_t start) {
    const std::string_view bytes(static_cast<const char*>(data), size);
    // Passing the last hash as start chains several pieces of memory into one hash, in which their
    // order counts.
    return std::hash<std::string_view>()(bytes) ^ start * 0x9E3779B97F4A7C15;
}

// Growing step by step would touch twice the memory in the first frame of a city.
template <class T>
void MakeRoom(std::vector<T>& list, std::size_t count) {
    // A list too small for 1000 elements gets room for 1500.
    if (list.capacity() < count) list.reserve(count + count / 2);
}

// Calls back with each run of neighbours that belong together.
template <class T, class Belongs, class Visit>
void ForEachRun(std::span<const T> all, Belongs belongs, Visit visit) {
    // Each element is compared with the first of its run, not with its neighbour. An element must
    // belong to itself, or the loop wouldn't advance.
    for (std::size_t first = 0, end = 0; first < all.size(); first = end) {
        while (end < all.size() && belongs(all[first], all[end])) ++end;
        visit(all.subspan(first, end - first));
    }
}

}  // namespace

bool RenderPlan::State::HasPictures() const {
    // A texture property without a texture keeps a null entry, so the list can have entries and
    // still hold no picture.
    return std::ranges::any_of(textures, [](const Texture* texture) { return texture; });
}

bool RenderPlan::State::IsEven() const {
    return shader->isLit && !shader->hasPattern && !HasPictures();
}

bool RenderPlan::State::MovesByItself() const {
    // What a target shows can change while the state stays equal, so LookOf gives such things 0
    // and they don't rest.
    return shader->movesByItself || std::ranges::any_of(textures, [](const Texture* texture) {
               return texture && texture->IsTarget();
           });
}

void RenderPlan::Begin(const RenderList& items, const MaterialValues& values,
                       const ShaderKeywords& keywords) {
    // The three are kept as pointers, so they must live until the last pass of the frame is
    // planned.
    list = &items;
    globalValues = &values;
    globalKeywords = &keywords;
    // Done here and not while planning, since calls and known materials name states by index, and
    // both start anew below.
    if (states.size() > MostKeptStates) states.clear();
    instances.clear();
    parts.clear();
    materials.clear();
    materialsByAddress.clear();
    stateLooks.clear();
    // The passes stay in the deque with the memory of their calls; NextPass empties each before it
    // is used again.
    passesUsed = 0;
    bounds.clear();
    materialOf.clear();
    MakeRoom(bounds, items.items.size());
    MakeRoom(materialOf, items.items.size());
    MakeRoom(solid, items.items.size());
    MakeRoom(instances, items.items.size() * 2);  // in the picture and in the shadows
    // An item without mesh or material gets its entries too, so that one index serves the items,
    // bounds and materialOf alike.
    for (const DrawItem& item : items.items) {
        bounds.push_back(item.mesh ? TransformBounds(item.mesh->GetBounds(), item.matrix) : Bounds());
        const Material& material = item.material ? *item.material : MissingMaterial();
        // Neighbours mostly share theirs.
        const bool isLast = !materialOf.empty() && materials[materialOf.back()].material == &material;
        materialOf.push_back(isLast ? materialOf.back() : AddMaterial(material));
    }
}

std::uint32_t RenderPlan::AddMaterial(const Material& material) {
    // Inserting at the place found keeps the pairs sorted by address. The materials themselves are
    // appended, so indices given out before stay right.
    const auto place = std::ranges::lower_bound(materialsByAddress, &material, {},
                                                &std::pair<const Material*, std::uint32_t>::first);
    if (place != materialsByAddress.end() && place->first == &material) return place->second;
    const auto index = static_cast<std::uint32_t>(materials.size());
    materialsByAddress.insert(place, {&material, index});
    const Shader& shader = material.GetShader();
    const int queue = material.RenderQueue();
    // An opaque material in queue 3000 and a blended one in queue 2000 both count as clear. They
    // keep their exact queue, as AddClear sorts by it.
    const bool isSolid = queue < TransparentQueue && shader.blend == BlendMode::Opaque;
    KnownMaterial& known = materials.emplace_back(
        KnownMaterial{.material = &material,
                      .queue = isSolid ? Band(queue) : queue,
                      .isSolid = isSolid,
                      .isLit = shader.isLit,
                      .throwsShadows = shader.isLit && shader.blend == BlendMode::Opaque});
    int slot = 0;
    // Slots are handed out in the order of the shader's properties, and InstanceOf must count them
    // the same way. A shader may have at most ValuesPerInstance of them.
    for (const Shader::Property& property : shader.properties) {
        if (property.perRenderer) known.values[slot++] = ValueOf(property, nullptr, *globalValues, material);
    }
    return index;
}

RenderPlan::Pass& RenderPlan::NextPass() {
    // A deque doesn't move its elements when it grows at the end, so passes already returned by
    // reference stay valid.
    if (passesUsed == passes.size()) passes.emplace_back();
    Pass& pass = passes[passesUsed++];
    pass.calls.clear();
    pass.restingPicture = RestingThings::Picture::None;
    pass.restingCalls.clear();
    pass.bounds = {};
    pass.isLit = false;
    return pass;
}

RenderPlan::Call RenderPlan::NextCall(int state) const {
    // The ranges begin where the lists end now, so this must be called before the first part or
    // instance of the call is appended.
    return {.state = state,
            .firstInstance = static_cast<std::uint32_t>(instances.size()),
            .firstPart = static_cast<std::uint32_t>(parts.size())};
}

int RenderPlan::AddState(const Material& material, const MaterialValues* own, bool mirrored) {
    const Shader& shader = material.GetShader();
    // A member, so that its lists keep their memory from one search to the next.
    State& state = candidate;
    state.shader = &shader;
    // With a shader that shows both sides it makes no difference, and mirrored things can share a
    // call with the others.
    state.mirrored = mirrored && !shader.bothSides;
    state.keywords = 0;
    state.values.clear();
    state.textures.clear();
    for (std::size_t i = 0; i < shader.keywords.size(); ++i) {
        // The place of a keyword in the shader is its bit: with the first and third enabled, by
        // material or globally, the result is 5.
        if (material.IsKeywordEnabled(shader.keywords[i]) || globalKeywords->IsEnabled(shader.keywords[i]))
            state.keywords |= 1u << i;
    }
    for (const Shader::Property& property : shader.properties) {
        if (property.isTexture) {
            const auto* entry = own ? own->Find(property.id) : nullptr;
            if (!entry) entry = globalValues->Find(property.id);
            if (!entry) entry = material.Values().Find(property.id);
            // Null is added as well, so that each texture keeps the place of its property.
            state.textures.push_back(entry ? entry->texture.get() : nullptr);
        } else if (!property.perRenderer) {
            state.values.push_back(ValueOf(property, own, *globalValues, material));
        }
    }
    // This also finds states of earlier frames, which then keep their index.
    const auto found = std::ranges::find(states, state);
    if (found != states.end()) return static_cast<int>(found - states.begin());
    states.push_back(state);
    return static_cast<int>(states.size()) - 1;
}

int RenderPlan::StateOf(const DrawItem& item, KnownMaterial& known) {
    // A scale of (-1, 1, 1) has a negative determinant and turns the mesh inside out; (-1, -1, 1)
    // is just half a turn and has a positive one.
    const bool mirrored = glm::determinant(glm::mat3(item.matrix)) < 0;
    if (item.values) {
        // Own values that are per renderer travel in the instance and don't keep the item out of a
        // shared call. The first one that isn't demands a state looked up for this item, which is
        // not remembered for the material.
        for (const auto& entry : item.values->Entries()) {
            const auto* property = known.material->GetShader().FindProperty(entry.property);
            if (property && !property->perRenderer) return AddState(*known.material, item.values, mirrored);
        }
    }
    int& state = known.states[mirrored];
    if (state < 0) state = AddState(*known.material, nullptr, mirrored);
    return state;
}

RenderPlan::Instance RenderPlan::InstanceOf(const Seen& seen) const {
    const DrawItem& item = *seen.item;
    const KnownMaterial& known = materials[materialOf[seen.order]];
    Instance instance = InstanceAt(item.matrix);
    std::ranges::copy(known.values, instance.values);
    if (!item.values) return instance;
    int slot = 0;
    for (const Shader::Property& property : known.material->GetShader().properties) {
        if (!property.perRenderer) continue;
        // The slot is counted on even where the item has no value, so the material's value stays
        // in its place.
        if (const auto* entry = item.values->Find(property.id)) instance.values[slot] = entry->value;
        ++slot;
    }
    return instance;
}

std::uint64_t RenderPlan::LookOfState(int index) {
    const State& state = states[static_cast<std::size_t>(index)];
    // New entries are 0, which stands for not yet worked out. Resizing can move the list, so it
    // comes before the reference is taken.
    stateLooks.resize(states.size());
    std::uint64_t& look = stateLooks[static_cast<std::size_t>(index)];
    if (look != 0) return look;
    // The mirrored flag is left out, as it follows from the shader and the matrix, and LookOf
    // hashes the matrix too.
    look = Hash(&state.shader, sizeof state.shader, state.keywords);
    look = Hash(state.values.data(), state.values.size() * sizeof(Vector4), look);
    for (const Texture* texture : state.textures) {
        const std::pair version(texture ? texture->InstanceId() : 0, texture ? texture->Version() : 0);
        look = Hash(&version, sizeof version, look);
    }
    return look;
}

std::uint64_t RenderPlan::LookOf(const Seen& seen) {
    if (states[static_cast<std::size_t>(seen.state)].MovesByItself()) return 0;
    const Instance instance = InstanceOf(seen);
    // All three are 64 bits wide, so no padding bytes get into the hash.
    const std::int64_t mesh[] = {seen.meshId, seen.mesh->Version(), seen.item->subMesh};
    return Hash(&instance, sizeof instance, Hash(mesh, sizeof mesh, LookOfState(seen.state)));
}

void RenderPlan::AddSolid(std::span<Seen> things, std::vector<Call>& calls) {
    // Copies must be neighbours for ForEachRun to find them. The order in the list settles ties,
    // so equal input gives equal calls.
    std::ranges::sort(things, [](const Seen& a, const Seen& b) {
        return a.group != b.group ? a.group < b.group
                                  : std::pair(a.item->subMesh, a.order) < std::pair(b.item->subMesh, b.order);
    });
    ForEachRun<Seen>(
        things, [](const Seen& a, const Seen& b) { return a.queue == b.queue && a.state == b.state; },
        [&](std::span<const Seen> run) { AddSolidOfOneState(run, calls); });
}

// Of 3 copies of one small mesh, 12 of a second and 1 of a third, the first and third share a
// pooled call with 4 parts and 4 instances, and the second gets a call with 1 part and 12
// instances. The run must not be empty.
void RenderPlan::AddSolidOfOneState(std::span<const Seen> all, std::vector<Call>& calls) {
    const auto isCopy = [](const Seen& a, const Seen& b) {
        return a.meshId == b.meshId && a.item->subMesh == b.item->subMesh;
    };
    // The run is sorted by mesh and sub-mesh, so when its ends are copies, all between them are.
    // One call is then enough without the pool.
    const bool isOneMesh = isCopy(all.front(), all.back());
    const auto isPooled = [&](std::span<const Seen> copies) {
        return !isOneMesh && CanBePooled(*copies.front().mesh, copies.size());
    };
    Call pooled = NextCall(all.front().state);
    pooled.isPooled = true;
    // Pooled copies are gathered in a walk of their own, since a call made in between would tear
    // their range apart.
    ForEachRun(all, isCopy, [&](std::span<const Seen> copies) {
        if (!isPooled(copies)) return;
        for (const Seen& seen : copies) {
            parts.push_back({seen.mesh, seen.item->subMesh});
            AddInstance(seen);
            // Each pooled copy has its own part, even of the same mesh, so both counts stay equal.
            pooled.instanceCount = ++pooled.partCount;
        }
    });
    if (pooled.partCount > 0) calls.push_back(pooled);
    ForEachRun(all, isCopy, [&](std::span<const Seen> copies) {
        if (isPooled(copies)) return;
        Call& call = calls.emplace_back(NextCall(copies.front().state));
        call.partCount = 1;
        call.instanceCount = static_cast<std::uint32_t>(copies.size());
        parts.push_back({copies.front().mesh, copies.front().item->subMesh});
        for (const Seen& seen : copies) AddInstance(seen);
    });
}

void RenderPlan::AddClear(Pass& pass) {
    // Things and canvases are sorted together: by sorting order, then queue, then depth in view
    // space, and last by their place in the list.
    std::ranges::sort(clear, {}, [](const Seen& seen) {
        return std::tuple(seen.item ? seen.item->sortingOrder : seen.canvas->sortingOrder, seen.queue,
                          -seen.distance, seen.order);
    });
    for (const Seen& seen : clear) {
        if (seen.canvas) {
            pass.calls.push_back({.canvas = seen.canvas});
            continue;
        }
        // Copies that follow each other share a call.
        Call* last = pass.calls.empty() ? nullptr : &pass.calls.back();
        // Joining works because the last call's instances end where the list ends. A canvas has no
        // parts to compare, and a pooled call needs a part for each instance, so neither can be
        // joined.
        const bool joins = last && !last->canvas && !last->isPooled && last->state == seen.state &&
                           parts[last->firstPart].mesh == seen.mesh &&
                           parts[last->firstPart].subMesh == seen.item->subMesh;
        if (!joins) {
            last = &pass.calls.emplace_back(NextCall(seen.state));
            last->partCount = 1;
            parts.push_back({seen.mesh, seen.item->subMesh});
        }
        AddInstance(seen);
        ++last->instanceCount;
    }
}

const RenderPlan::Pass& RenderPlan::PlanCamera(const CameraView& camera, RestingThings* resting,
                                               bool isViewChanged) {
    const Matrix4 view = camera.ViewMatrix();
    const Frustum frustum(camera.ProjectionMatrix() * view, false);
    const DetailChoice detail(camera, fineFrom);
    Pass& pass = NextPass();
    solid.clear();
    clear.clear();
    std::uint32_t order = 0;
    for (; order < list->items.size(); ++order) {
        const DrawItem& item = list->items[order];
        if (!camera.DrawsLayer(item.layer) || item.shadows == ShadowCasting::Only ||
            !frustum.Meets(bounds[order]))
            continue;
        const Mesh* mesh = detail.MeshOf(item, bounds[order]);
        if (!IsDrawable(mesh, item.subMesh)) continue;
        // Begins with the first box, so that the default one doesn't count.
        if (solid.empty() && clear.empty()) pass.bounds = bounds[order];
        pass.bounds.Include(bounds[order]);
        KnownMaterial& material = materials[materialOf[order]];
        pass.isLit |= material.isLit;
        Seen& seen = (material.isSolid ? solid : clear)
                         .emplace_back(Seen{.item = &item,
                                            .state = StateOf(item, material),
                                            .queue = material.queue,
                                            .order = order,
                                            .mesh = mesh,
                                            .meshId = mesh->InstanceId()});
        // Solid things are put together by group, while clear ones need their depth.
        if (material.isSolid)
            seen.group = GroupOf(seen.queue, seen.state, seen.meshId);
        else
            seen.distance = (view * Vector4(bounds[order].center, 1)).z;
    }
    // Canvases are numbered on after the items, so on a tie they come later. Those on the screen
    // skip the test of layers.
    for (const CanvasItem& canvas : list->canvases) {
        if (canvas.onScreen != camera.isScreen || canvas.batch == nullptr || canvas.opacity <= 0) continue;
        if (!camera.isScreen && !camera.DrawsLayer(canvas.layer)) continue;
        clear.push_back({.canvas = &canvas,
                         .queue = TransparentQueue,
                         .distance = (view * canvas.matrix[3]).z,
                         .order = order++});
    }
    std::span<Seen> moving = solid;
    if (resting) {
        things.clear();
        for (Seen& seen : solid) {
            // The looks of all solid things must be known before Update, which compares them with
            // those of the frame before.
            seen.look = LookOf(seen);
            things.push_back({seen.look, seen.meshId, CornersOf(*seen.mesh, seen.item->subMesh)});
        }
        pass.restingPicture = resting->Update(isViewChanged, things);
        if (pass.restingPicture != RestingThings::Picture::None) {
            // The resting things end up behind the moving ones. Partitioning mixes up their order,
            // but AddSolid sorts each part anyway. A look of 0 isn't in the picture, so such
            // things count as moving.
            const auto rest = std::ranges::partition(
                solid, [&](const Seen& seen) { return !resting->IsInPicture(seen.look); });
            moving = std::span(solid.begin(), rest.begin());
            // A kept picture already shows its things, so they get no calls.
            if (pass.restingPicture == RestingThings::Picture::New) AddSolid(rest, pass.restingCalls);
        }
    }
    // Comes after the resting calls, so that the last of these calls ends where the instances end,
    // as AddClear needs.
    AddSolid(moving, pass.calls);
    AddClear(pass);
    return pass;
}

bool RenderPlan::CastsShadow(std::size_t index, const CameraView& camera) const {
    const DrawItem& item = list->items[index];
    return item.shadows != ShadowCasting::Off && camera.DrawsLayer(item.layer) &&
           materials[materialOf[index]].throwsShadows && IsDrawable(item.mesh, item.subMesh);
}

const RenderPlan::Pass& RenderPlan::PlanShadows(const CameraView& camera, const Matrix4& lightMatrix) {
    const Frustum frustum(lightMatrix, true);
    // The detail is chosen for the viewing camera, not for the light, so that a shadow fits the
    // mesh that is seen.
    const DetailChoice detail(camera, fineFrom);
    Pass& pass = NextPass();
    Call pooled = NextCall(-1);
    pooled.isPooled = true;
    solid.clear();
    for (std::size_t i = 0; i < list->items.size(); ++i) {
        const DrawItem& item = list->items[i];
        if (!CastsShadow(i, camera) || !frustum.Meets(bounds[i])) continue;
        // Set aside until the pooled call is complete, because its parts and instances must follow
        // each other without a gap.
        if (item.mesh->IsDynamic() || item.mesh->Indices().size() > MostPooledCorners) {
            solid.push_back({.item = &item});
            continue;
        }
        const Mesh* mesh = detail.MeshOf(item, bounds[i]);
        // CastsShadow has tested the fine mesh; the coarse one may lack this sub-mesh.
        if (!IsDrawable(mesh, item.subMesh)) continue;
        parts.push_back({mesh, item.subMesh});
        instances.push_back(InstanceAt(item.matrix));
        pooled.instanceCount = ++pooled.partCount;
    }
    if (pooled.partCount > 0) pass.calls.push_back(pooled);
    // These are drawn with their fine mesh, one call for each.
    for (const Seen& other : solid) {
        Call& call = pass.calls.emplace_back(NextCall(-1));
        call.instanceCount = call.partCount = 1;
        parts.push_back({other.item->mesh, other.item->subMesh});
        instances.push_back(InstanceAt(other.item->matrix));
    }
    return pass;
}

// Neither the view nor the light narrows this down: it spans all casters on the camera's layers,
// and is a default Bounds if there are none.
Bounds RenderPlan::CasterBounds(const CameraView& camera) const {
    Bounds result;
    bool first = true;
    for (std::size_t i = 0; i < list->items.size(); ++i) {
        if (!CastsShadow(i, camera)) continue;
        if (std::exchange(first, false)) result = bounds[i];
        result.Include(bounds[i]);
    }
    return result;
}

}  // namespace Velmora
