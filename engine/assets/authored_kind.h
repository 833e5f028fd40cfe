#pragma once

#include "engine/assets/assets.h"
#include "engine/files/files.h"
#include "engine/text/text_node.h"

namespace Velmora {

// Teaches the assets a kind that is written as text. The function gets the text, and the file's name without
// folder and ending, and answers a std::shared_ptr<T>.
//
//   AddAuthoredKind<Clip>(assets, ".clip.yaml", [](const TextNode& text, const std::string& name) {
//       return std::make_shared<Clip>(Clip::Read(text, name));
//   });
template <class T, class Read>
void AddAuthoredKind(Assets& assets, const std::string& ending, Read read) {
    assets.AddKind<T>({ending}, [ending, read](const std::string& path) {
        std::string name = Path(path).filename().string();
        name.resize(name.size() - ending.size());
        return read(TextNode::Parse(ReadFile(path), path), name);
    });
}

}  // namespace Velmora
