#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/text/text_node.h"

namespace Velmora {

// Finds the template that a file names; throws when there is none. The result keeps it loaded.
using TemplateSource = std::function<std::shared_ptr<const SceneObject>(const TextNode& key)>;

// Puts objects together that don't live yet: from a file or from a template. All values are set and every
// component's OnLoaded has run; give the result to World::Adopt.
//
//   objects:
//     - name: Lamp
//       active: false
//       layer: Building
//       position: [0, 2, 0]        # also rotation (degrees) and scale
//       components:
//         - Light: { color: "#FFEEAA", range: 4 }
//         - Flicker
//       children:
//         - template: Props/Bulb   # a copy, which the entries here change or add to
//           name: Bulb
//           children:
//             - name: Glass          # a child of the template goes by its name
//               scale: 2
//
// Components name objects by their path, "Bulb/Glass", or from a root of the file on, "/Lamp/Bulb". Anything
// unknown or missing throws a TextError that names file and line.
std::vector<std::unique_ptr<SceneObject>> ReadObjects(const TextNode& text, const TemplateSource& templates);
std::unique_ptr<SceneObject> ReadObject(const TextNode& text, const TemplateSource& templates);

// A deep copy named "...(Clone)"; references inside the template point into the copy.
std::unique_ptr<SceneObject> Clone(const SceneObject& original);

}  // namespace Velmora
