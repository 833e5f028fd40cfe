#pragma once

#include <memory>
#include <string>

namespace Velmora {

class Assets;
class Material;
class TextNode;

// Materials in texts, ending in ".material.yaml":
//
//     shader: Liquid
//     queue: 3100                 # instead of the shader's own
//     keywords: [_HIGHLIGHT_ON]
//     values:
//       _Fill: 0.6                # a number, or a list of up to four
//       _Color_0: Teal            # a colour
//       _MainTex: Pictures/Bricks
std::shared_ptr<Material> ReadMaterial(const TextNode& text, std::string name, Assets& assets);

}  // namespace Velmora
