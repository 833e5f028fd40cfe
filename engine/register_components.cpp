/*
 * Makes the engine's file kinds and component types known, so that assets can be read and scenes
 * can name components. The two functions don't call each other: one fills the Assets that it is
 * given, the other takes no object at all. Both leave the user interface to functions of its own.
 */
#include "engine/register_components.h"

#include "engine/animation/animation_assets.h"
#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/assets/template.h"
#include "engine/assets/text_asset.h"
#include "engine/effects/line_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/sprite_renderer.h"
#include "engine/effects/trail_renderer.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/impulse_source.h"
#include "engine/rendering/lod_group.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/spinner.h"
#include "engine/rendering/sunlight.h"
#include "engine/rendering/virtual_camera.h"
#include "engine/sound/sound_assets.h"
#include "engine/sound/sound_source.h"
#include "engine/space/collider.h"
#include "engine/ui/register_components.h"
#include "engine/ui/ui_assets.h"
#include "engine/video/video_player.h"

namespace Velmora {

void AddEngineAssets(Assets& assets, const std::filesystem::path& content) {
    // Only this folder becomes a root here; the fonts lie beside it and their path goes to
    // AddUiAssets alone.
    assets.AddRoot(content / "assets");
    AddTextKind(assets);
    AddTemplateKind(assets);
    AddSceneKind(assets);
    AddAnimationKinds(assets);
    // Besides assets made in code, this adds the kinds for .png, .ttf and .material.yaml, so those
    // have no line of their own here.
    AddBuiltInAssets(assets);
    AddSoundAssets(assets);
    AddUiAssets(assets, content / "fonts");
}

void RegisterEngineComponents() {
    // The types are template arguments, so each needs its header included above. A new component
    // of the engine has to join one of these lists, or scenes can't name it.
    RegisterComponents<Animator, Director, SignalReceiver>();
    RegisterComponents<Camera, LodGroup, MeshRenderer, Spinner, Sunlight, VirtualCamera>();
    RegisterComponents<ImpulseSource, LineRenderer, ParticleSystem, SpriteRenderer, TrailRenderer>();
    RegisterComponents<BoxCollider, CapsuleCollider, SphereCollider, SoundSource, VideoPlayer>();
    RegisterEngineUiComponents();
}

}  // namespace Velmora
