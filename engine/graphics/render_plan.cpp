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
// In vertices. A merged buffer is refilled whenever a part comes or goes, as with a change of detail, and it
// sends its parts even while they are out of sight: only small meshes are worth that.
constexpr std::size_t LargeMesh = 200;
constexpr std::size_t MergedVertices = 60000;
constexpr std::size_t MostPooledCorners = 48000;  // a larger mesh is worth a call, and needs no second copy

// Solid things hide each other by depth, so only these bands are kept in order; within one the renderer is
// free to put together what looks alike.
int Band(int queue) {
    return queue < GeometryQueue ? 0 : queue < LateQueue ? 1 : queue;
}

const Material& MissingMaterial() {
    static const Material& material = *new Material("Missing");
    return material;
}

bool IsDrawable(const DrawItem& item) {
    return item.mesh != nullptr && item.subMesh >= 0 &&
           item.subMesh < static_cast<int>(item.mesh->SubMeshes().size()) &&
           item.mesh->SubMeshes()[static_cast<std::size_t>(item.subMesh)].indexCount > 0;
}

bool CanBeMerged(const Mesh& mesh) {
    return mesh.Vertices().size() <= LargeMesh && !mesh.IsDynamic();
}

const Material& MaterialOf(const DrawItem& item) {
    return item.material ? *item.material : MissingMaterial();
}

Vector4 ValueOf(const Shader::Property& property, const MaterialValues* own, const MaterialValues& global,
                const Material& material) {
    if (own) {
        if (const auto* entry = own->Find(property.id)) return entry->value;
    }
    if (const auto* entry = global.Find(property.id)) return entry->value;
    return material.GetVector(property.id);
}

}  // namespace

int RenderPlan::AddState(const Material& material, const MaterialValues* own, bool mirrored) {
    const Shader& shader = material.GetShader();
    State state{.shader = &shader, .mirrored = mirrored && !shader.bothSides};
    for (std::size_t i = 0; i < shader.keywords.size(); ++i) {
        if (material.IsKeywordEnabled(shader.keywords[i]) || globalKeywords.IsEnabled(shader.keywords[i]))
            state.keywords |= 1u << i;
    }
    for (const Shader::Property& property : shader.properties) {
        if (property.isTexture) {
            const auto* entry = own ? own->Find(property.id) : nullptr;
            if (!entry) entry = globalValues.Find(property.id);
            if (!entry) entry = material.Values().Find(property.id);
            state.textures.push_back(entry ? entry->texture.get() : nullptr);
        } else if (!property.perRenderer) {
            state.values.push_back(ValueOf(property, own, globalValues, material));
        }
    }
    const auto found = std::ranges::find(states, state);
    if (found != states.end()) return static_cast<int>(found - states.begin());
    states.push_back(std::move(state));
    return static_cast<int>(states.size()) - 1;
}

int RenderPlan::StateOf(const DrawItem& item) {
    const Material& material = MaterialOf(item);
    const bool mirrored = glm::determinant(glm::mat3(item.matrix)) < 0;
    if (item.values) {
        for (const auto& entry : item.values->Entries()) {
            const auto* property = material.GetShader().FindProperty(entry.property);
            if (property && !property->perRenderer) return AddState(material, item.values, mirrored);
        }
    }
    const auto [place, isNew] = known[mirrored].try_emplace(&material, 0);
    if (isNew) place->second = AddState(material, nullptr, mirrored);
    return place->second;
}

RenderPlan::Instance& RenderPlan::AddPlace(const Matrix4& matrix) {
    Instance& instance = instances.emplace_back();
    const Matrix4 rows = glm::transpose(matrix);
    for (int i = 0; i < 3; ++i) instance.rows[i] = rows[i];
    return instance;
}

void RenderPlan::AddInstance(const Seen& seen) {
    if (!seen.visible) {
        instances.push_back({});
        return;
    }
    const DrawItem& item = *seen.item;
    Instance& instance = AddPlace(item.matrix);
    int slot = 0;
    for (const Shader::Property& property : states[static_cast<std::size_t>(seen.state)].shader->properties) {
        if (property.perRenderer)
            instance.values[slot++] = ValueOf(property, item.values, globalValues, MaterialOf(item));
    }
}

void RenderPlan::AddOpaque(std::vector<Seen>& seen, Pass& pass) {
    std::ranges::stable_sort(seen, [](const Seen& a, const Seen& b) {
        return std::tuple(a.queue, a.state, a.item->mesh->InstanceId(), a.item->subMesh) <
               std::tuple(b.queue, b.state, b.item->mesh->InstanceId(), b.item->subMesh);
    });
    // What is merged stays in one order and keeps a place for what is out of sight, so that the merged buffer
    // serves until something is added or removed.
    Call merged;
    std::size_t mergedSize = 0;
    bool anyVisible = false;
    auto finish = [&] {
        if (anyVisible) {
            pass.calls.push_back(merged);
        } else if (merged.partCount > 0) {
            instances.resize(merged.firstInstance);
            parts.resize(merged.firstPart);
        }
        merged = {};
        mergedSize = 0;
        anyVisible = false;
    };
    std::vector<std::pair<std::size_t, std::size_t>> copies;  // runs that are drawn as instances
    for (std::size_t first = 0; first < seen.size();) {
        const Seen& head = seen[first];
        auto belongs = [&](const Seen& other) {
            return other.queue == head.queue && other.state == head.state;
        };
        std::size_t end = first;
        for (; end < seen.size() && belongs(seen[end]); ++end) {
        }
        copies.clear();
        for (std::size_t run = first; run < end;) {
            const Mesh* mesh = seen[run].item->mesh;
            const int subMesh = seen[run].item->subMesh;
            std::size_t next = run;
            for (; next < end && seen[next].item->mesh == mesh && seen[next].item->subMesh == subMesh;
                 ++next) {
            }
            const std::size_t size = mesh->Vertices().size();
            if (next - run >= InstancedFrom || !CanBeMerged(*mesh)) {
                copies.emplace_back(run, next);
                run = next;
                continue;
            }
            for (; run < next; ++run) {
                if (mergedSize + size > MergedVertices) finish();
                if (merged.partCount == 0) {
                    merged.state = head.state;
                    merged.firstInstance = static_cast<std::uint32_t>(instances.size());
                    merged.firstPart = static_cast<std::uint32_t>(parts.size());
                }
                parts.push_back({mesh, subMesh});
                AddInstance(seen[run]);
                ++merged.partCount;
                ++merged.instanceCount;
                mergedSize += size;
                anyVisible = anyVisible || seen[run].visible;
            }
        }
        finish();
        for (const auto& [from, to] : copies) {
            std::stable_sort(seen.begin() + static_cast<std::ptrdiff_t>(from),
                             seen.begin() + static_cast<std::ptrdiff_t>(to),
                             [](const Seen& a, const Seen& b) { return a.distance < b.distance; });
            Call call{.state = head.state,
                      .firstInstance = static_cast<std::uint32_t>(instances.size()),
                      .firstPart = static_cast<std::uint32_t>(parts.size()),
                      .partCount = 1};
            for (std::size_t i = from; i < to; ++i) {
                if (!seen[i].visible) continue;
                AddInstance(seen[i]);
                ++call.instanceCount;
            }
            if (call.instanceCount == 0) continue;
            parts.push_back({seen[from].item->mesh, seen[from].item->subMesh});
            pass.calls.push_back(call);
        }
        first = end;
    }
}

RenderPlan::Pass RenderPlan::PlanCamera(const CameraView& camera) {
    const Matrix4 view = camera.ViewMatrix();
    const Frustum frustum(camera.ProjectionMatrix() * view, false);
    Pass pass;
    bool first = true;
    std::vector<Seen> solid, clear;
    for (const DrawItem& item : list.items) {
        if (!camera.DrawsLayer(item.layer) || item.shadows == ShadowCasting::Only || !IsDrawable(item))
            continue;
        const Bounds bounds = TransformBounds(item.mesh->GetBounds(), item.matrix);
        const bool visible = frustum.Meets(bounds);
        const int queue = MaterialOf(item).RenderQueue();
        const bool isSolid =
            queue < TransparentQueue && MaterialOf(item).GetShader().blend == BlendMode::Opaque;
        if (!visible && !(isSolid && CanBeMerged(*item.mesh))) continue;
        const float distance = (view * Vector4(bounds.center, 1)).z;
        (isSolid ? solid : clear)
            .push_back({&item, nullptr, StateOf(item), isSolid ? Band(queue) : queue, distance, visible});
        if (!visible) continue;
        if (MaterialOf(item).GetShader().isLit) pass.isLit = true;
        if (first) pass.bounds = bounds;
        pass.bounds.Include(bounds);
        first = false;
    }
    AddOpaque(solid, pass);

    for (const CanvasItem& canvas : list.canvases) {
        if (canvas.onScreen != camera.isScreen || canvas.batch == nullptr || canvas.opacity <= 0) continue;
        if (!camera.isScreen && !camera.DrawsLayer(canvas.layer)) continue;
        clear.push_back({nullptr, &canvas, -1, TransparentQueue, (view * canvas.matrix[3]).z, true});
    }
    auto order = [](const Seen& seen) {
        return seen.item ? seen.item->sortingOrder : seen.canvas->sortingOrder;
    };
    std::ranges::stable_sort(clear, [&](const Seen& a, const Seen& b) {
        return std::tuple(order(a), a.queue, -a.distance) < std::tuple(order(b), b.queue, -b.distance);
    });
    for (const Seen& seen : clear) {
        if (seen.canvas) {
            pass.calls.push_back({.canvas = seen.canvas});
            continue;
        }
        // Copies that follow each other share a call.
        Call* last = pass.calls.empty() ? nullptr : &pass.calls.back();
        const bool joins = last && !last->canvas && last->state == seen.state && last->partCount == 1 &&
                           parts[last->firstPart].mesh == seen.item->mesh &&
                           parts[last->firstPart].subMesh == seen.item->subMesh;
        if (!joins) {
            last =
                &pass.calls.emplace_back(Call{.state = seen.state,
                                              .firstInstance = static_cast<std::uint32_t>(instances.size()),
                                              .firstPart = static_cast<std::uint32_t>(parts.size()),
                                              .partCount = 1});
            parts.push_back({seen.item->mesh, seen.item->subMesh});
        }
        AddInstance(seen);
        ++last->instanceCount;
    }
    return pass;
}

namespace {

bool CastsShadow(const DrawItem& item, const CameraView& camera) {
    return item.shadows != ShadowCasting::Off && camera.DrawsLayer(item.layer) && IsDrawable(item) &&
           MaterialOf(item).GetShader().blend == BlendMode::Opaque && MaterialOf(item).GetShader().isLit;
}

}  // namespace

RenderPlan::Pass RenderPlan::PlanShadows(const CameraView& camera, const Matrix4& lightMatrix) {
    const Frustum frustum(lightMatrix, true);
    const auto nextCall = [this] {
        return Call{.firstInstance = static_cast<std::uint32_t>(instances.size()),
                    .firstPart = static_cast<std::uint32_t>(parts.size())};
    };
    Pass pass;
    Call pooled = nextCall();
    pooled.isPooled = true;
    std::vector<const DrawItem*> others;
    for (const DrawItem& item : list.items) {
        if (!CastsShadow(item, camera) ||
            !frustum.Meets(TransformBounds(item.mesh->GetBounds(), item.matrix)))
            continue;
        if (item.mesh->IsDynamic() || item.mesh->Indices().size() > MostPooledCorners) {
            others.push_back(&item);
            continue;
        }
        parts.push_back({item.mesh, item.subMesh});
        AddPlace(item.matrix);
        pooled.instanceCount = ++pooled.partCount;
    }
    if (pooled.partCount > 0) pass.calls.push_back(pooled);
    for (const DrawItem* item : others) {
        Call& call = pass.calls.emplace_back(nextCall());
        call.instanceCount = call.partCount = 1;
        parts.push_back({item->mesh, item->subMesh});
        AddPlace(item->matrix);
    }
    return pass;
}

Bounds RenderPlan::CasterBounds(const CameraView& camera) const {
    Bounds result;
    bool first = true;
    for (const DrawItem& item : list.items) {
        if (!CastsShadow(item, camera)) continue;
        const Bounds bounds = TransformBounds(item.mesh->GetBounds(), item.matrix);
        if (first) result = bounds;
        result.Include(bounds);
        first = false;
    }
    return result;
}

}  // namespace Velmora
