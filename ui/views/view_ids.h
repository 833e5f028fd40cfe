#pragma once

#include <cstdint>
#include <string_view>

namespace Velmora {

// The hash of a view's name.
using ViewId = std::int32_t;
inline constexpr ViewId NoView = -1;

// StableStringHash for ASCII names, at compile time.
constexpr ViewId ViewIdOf(std::string_view name) {
    std::uint32_t lanes[2] = {5381, 5381};
    for (std::size_t i = 0; i < name.size(); ++i)
        lanes[i % 2] = lanes[i % 2] * 33 ^ static_cast<unsigned char>(name[i]);
    return static_cast<ViewId>(lanes[0] + lanes[1] * 1566083941u);
}

namespace View {
#define VIEW(name) inline constexpr ViewId name = ViewIdOf(#name);
#include "ui/views/view_names.inc"
#undef VIEW
}  // namespace View

// Positions in the registrar's list of layers, which has these names. Higher ones are drawn above lower ones.
namespace Layer {
enum Id : int {
    Doobers,
    Main,
    Hud,
    GameplayBlocker,
    Cutscenes,
    BuildMenu,
    BuildInfo,
    CeremonyBlocker,
    Ceremonies,
    Overlay,
    Tutorial,
    Video,
    Loading,
};
}  // namespace Layer

// Between the constants of View and their names.
namespace ViewSelector {
ViewId GetViewId(std::string_view name);  // NoView for an unknown name
std::string_view GetViewName(ViewId id);  // "UNDEFINED_VIEW" for an unknown id
}  // namespace ViewSelector

}  // namespace Velmora
