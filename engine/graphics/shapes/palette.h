#pragma once

#include <string_view>

#include "engine/maths/color.h"

namespace Velmora {

// The colours of the game. docs/look.md says what each is for; use these before mixing new ones.
namespace Palette {

// Walls and roofs
inline constexpr Color Cream = Color::FromHex(0xFFF1D6);
inline constexpr Color Sand = Color::FromHex(0xF2D7A2);
inline constexpr Color Peach = Color::FromHex(0xFFB98A);
inline constexpr Color Coral = Color::FromHex(0xFF8368);
inline constexpr Color Red = Color::FromHex(0xE85648);
inline constexpr Color Terracotta = Color::FromHex(0xD8704C);
inline constexpr Color Brown = Color::FromHex(0xA36B48);
inline constexpr Color Wood = Color::FromHex(0x7A4F38);
inline constexpr Color Orange = Color::FromHex(0xFF9D3C);
inline constexpr Color Yellow = Color::FromHex(0xFFCA48);
inline constexpr Color Mint = Color::FromHex(0xA5E3C2);
inline constexpr Color Teal = Color::FromHex(0x3DB9AE);
inline constexpr Color Sky = Color::FromHex(0x93D4F7);
inline constexpr Color Blue = Color::FromHex(0x4A98EE);
inline constexpr Color Navy = Color::FromHex(0x35508F);
inline constexpr Color Lilac = Color::FromHex(0xBBA0EE);
inline constexpr Color Purple = Color::FromHex(0x8562D0);
inline constexpr Color Pink = Color::FromHex(0xFF9FBC);

// Ground and nature
inline constexpr Color Grass = Color::FromHex(0x9AD76B);
inline constexpr Color Leaf = Color::FromHex(0x63BB56);
inline constexpr Color DarkLeaf = Color::FromHex(0x3F9A5A);
inline constexpr Color Earth = Color::FromHex(0xC79A6B);
inline constexpr Color Stone = Color::FromHex(0xDAD5CC);
inline constexpr Color Grey = Color::FromHex(0xAEB4C4);
inline constexpr Color Asphalt = Color::FromHex(0x7C8297);
inline constexpr Color Water = Color::FromHex(0x49BDE6);
inline constexpr Color Glass = Color::FromHex(0x6FC3EC);
inline constexpr Color Lamplight = Color::FromHex(0xFFE9A6);

// Interface
inline constexpr Color Paper = Color::FromHex(0xFFF9EE);       // panels
inline constexpr Color PaperShade = Color::FromHex(0xF1E4CF);  // fields on panels
inline constexpr Color Ink = Color::FromHex(0x3B3456);         // texts
inline constexpr Color InkSoft = Color::FromHex(0x857D9C);     // minor texts
inline constexpr Color Go = Color::FromHex(0x5CC84F);          // what goes on: buy, build, collect
inline constexpr Color Choose = Color::FromHex(0x43A5F2);      // what leads elsewhere
inline constexpr Color Stop = Color::FromHex(0xF25F57);        // close, remove, not enough
inline constexpr Color Gold = Color::FromHex(0xFFC531);        // coins and rewards
inline constexpr Color Gem = Color::FromHex(0x4FD6F5);         // hard currency

// By the names above, for authored texts; nullptr when there is no such colour.
const Color* Find(std::string_view name);

}  // namespace Palette

// The same colour as it looks in shade, for edges and outlines: darker, fuller and a little bluer.
Color Shaded(const Color& color, float amount = 0.25f);
Color Lightened(const Color& color, float amount = 0.25f);

}  // namespace Velmora
