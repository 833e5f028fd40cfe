#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/template.h"
#include "engine/base/flags.h"
#include "engine/graphics/render_list.h"

namespace Velmora {

// One thing of a library: its name is read as an id.
struct AssetLibraryItem {
    bool enabled = true;
    std::string name;
    std::shared_ptr<Template> replacement;  // what stands in its place

    static void Describe(Description& item);
};

enum class RendererOptions {
    Nothing = 0,
    SkinnedMotionVectors = 1,
    UpdateWhenOffscreen = 2,
    AllowOcclusionWhenDynamic = 4,
    ReceiveShadows = 8
};
template <>
inline constexpr bool isFlags<RendererOptions> = true;

// How props are drawn, where they are to differ from their templates.
struct PropsSettings {
    bool applyLodSettings = false;
    std::vector<float> lodSettings{0.2f, 0.1f, 0.05f, 0.025f,
                                   0.01f};  // LodGroup::Level::screenHeight, by level
    bool applyShadowCastingMode = false;
    ShadowCasting shadowCastingMode = ShadowCasting::Off;
    RendererOptions rendererOptions =
        RendererOptions::AllowOcclusionWhenDynamic | RendererOptions::ReceiveShadows;

    // What an authoring tool found when it last checked the props. The game doesn't read it.
    enum Errors : std::uint32_t {
        Nothing = 0,
        NoMainMaterial = 1,
        BadRendererSetup = 2,
        BadLODSetup = 4,
        HasAnimator = 8,       // of standard props
        BadAnimatorSetup = 8,  // these two of citizens
        BadSkinnedMeshSetup = 16,
    };
    std::uint32_t validationErrors = Nothing;
    Color errorColor{1, 0, 0, 1};
    // The parts of the prop that it checked, by their paths in its template.
    std::string lodGroup;
    std::vector<std::string> meshRenderers;
    std::string mainMaterial;
    std::string animator;

    static void Describe(Description& settings);
};

enum class AnimatorCullingMode { AlwaysAnimate, CullUpdateTransforms, CullCompletely };

struct PeepsPropsSettings : PropsSettings {
    AnimatorCullingMode animatorCullingMode = AnimatorCullingMode::CullCompletely;
    std::vector<std::string> skinnedRenderers;

    static void Describe(Description& settings);
};

// The props of a city. Texts of it end in ".props.yaml".
struct AssetLibraryStorage {
    std::vector<AssetLibraryItem> items;
    PropsSettings standardPropsSettings;
    PeepsPropsSettings peepsPropsSettings;  // of what citizens carry

    static void Describe(Description& library);
};

}  // namespace Velmora
