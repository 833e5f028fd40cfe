#pragma once

#include <memory>

namespace Velmora {

class Assets;
class TextNode;
struct Clip;

// Clips, animators and timelines are assets in texts that end in ".clip.yaml", ".animator.yaml" and
// ".timeline.yaml"; clip.h, animator_controller.h and timeline.h show what stands in them. Each is named
// after its file unless it says otherwise.
void AddAnimationKinds(Assets& assets);

// The clip whose key a text gives, or one that is written out in its place.
std::shared_ptr<const Clip> ReadClip(const TextNode& text);

}  // namespace Velmora
