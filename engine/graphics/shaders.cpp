#include "engine/base/log.h"
#include "engine/graphics/material.h"

// The code of a shader for meshes is a function vec4 Surface(), which gives the colour of a pixel. It may use
//   uv, vertexColor, normal, place (all of this pixel), cameraPlace, time
//   every property under its name (blanks become underscores): textures as samplers, the rest as vec4
//   every keyword under its name, as a bool
//   Lit(color, gloss): light, shadow and fog on a colour; gloss 0 to 1 mirrors the sky
// Patterns smooth their edges with fwidth. Where the quality is lowest, lit shaders without pattern and picture are
// worked out at the corners of triangles alone.
//
// The code of a shader for canvases is a function vec4 Paint(vec4 picture), which recolours a pixel of a
// picture; the colour of the element is multiplied on top.

namespace Velmora {

namespace {

using Property = Shader::Property;

constexpr Vector4 WhiteValue{1, 1, 1, 1};

Property Value(std::string name, const Vector4& value) {
    return {.name = std::move(name), .value = value};
}
Property PerRenderer(std::string name, const Vector4& value) {
    return {.name = std::move(name), .value = value, .perRenderer = true};
}
Property Picture(std::string name) {
    return {.name = std::move(name), .isTexture = true};
}

std::vector<Shader> MakeShaders() {
    std::vector<Shader> shaders;

    // Buildings, props and ground. The opacity of a vertex colour tells how matt the surface is: 1 for walls,
    // less for glass and water.
    Shader standard{
        .name = "Standard",
        .isLit = true,
        .properties = {PerRenderer("_Color", WhiteValue), PerRenderer("_HighlightColor", WhiteValue),
                       PerRenderer("_PlacementOverlayColor", Vector4(0)),
                       PerRenderer("_Saturation", WhiteValue), Picture("_MainTex"),
                       Value("PlacementOverlayAlpha", Vector4(0))},
        .keywords = {"_LOCKED_ON", "_HIGHLIGHT_ON", "_PLACEMENT_MODE_ON"},
        .code = R"(
vec4 Surface() {
    vec4 color = texture(_MainTex, uv) * _Color * vec4(vertexColor.rgb, 1.0);
    float grey = dot(color.rgb, vec3(0.3, 0.59, 0.11));
    color.rgb = mix(vec3(grey), color.rgb, _Saturation.x);
    if (_LOCKED_ON) color.rgb = mix(color.rgb, vec3(0.98, 0.90, 0.80) * (0.42 + 0.6 * grey), 0.5);
    vec3 tinted = mix(vec3(0.92, 0.93, 0.97), _PlacementOverlayColor.rgb, 0.4) * (0.5 + 0.5 * grey);
    if (_PLACEMENT_MODE_ON) color.rgb = mix(color.rgb, tinted, 0.62 * _PlacementOverlayColor.a * PlacementOverlayAlpha.x);
    color.rgb = Lit(color.rgb, 1.0 - vertexColor.a);
    if (_HIGHLIGHT_ON) {
        float rim = 1.0 - max(dot(normalize(normal), normalize(cameraPlace - place)), 0.0);
        color.rgb = mix(color.rgb, _HighlightColor.rgb, _HighlightColor.a * (0.25 + 0.5 * rim));
    }
    return color;
}
)"};
    shaders.push_back(standard);

    // The same, see-through: buildings that aren't placed yet.
    Shader ghost = standard;
    ghost.name = "Ghost";
    ghost.blend = BlendMode::Transparent;
    ghost.renderQueue = 3000;
    ghost.hidesItself = true;
    shaders.push_back(ghost);

    // One cell of a lot: a soft field with a fine line around it that shows while something is being placed.
    shaders.push_back(
        {.name = "Tile",
         .isLit = true,
         .properties = {PerRenderer("_Color", WhiteValue), PerRenderer("_PlacementOverlayColor", WhiteValue),
                        PerRenderer("TileBuiltAlpha", Vector4(0)), Picture("_MainTex"),
                        Value("PlacementOverlayAlpha", Vector4(0))},
         .keywords = {"_PLACEMENT_MODE_ON"},
         .code = R"(
vec4 Surface() {
    vec3 color = texture(_MainTex, uv).rgb * _Color.rgb * vertexColor.rgb;
    vec2 side = abs(uv - 0.5) * 2.0;
    float edge = max(side.x, side.y), width = fwidth(edge);
    color *= 1.0 - 0.07 * smoothstep(0.94 - width, 0.94 + width, edge);
    if (_PLACEMENT_MODE_ON) {
        float line = smoothstep(0.88 - width, 0.88 + width, edge) * (1.0 - smoothstep(0.96 - width, 0.96 + width, edge));
        float share = mix(0.22 + 0.65 * line, 0.12, TileBuiltAlpha.x);
        color = mix(color, _PlacementOverlayColor.rgb, share * _PlacementOverlayColor.a * PlacementOverlayAlpha.x);
    }
    return vec4(Lit(color, 0.0), 1.0);
}
)"});

    // What hides a lot that isn't owned: a pale shade of its colour with slanted stripes and a gleam that sweeps over it,
    // as strong as _ShineVFX says.
    shaders.push_back(
        {.name = "Cover",
         .isLit = true,
         .properties = {PerRenderer("_Color", WhiteValue), PerRenderer("Pattern Intensity", Vector4(0.5f)),
                        PerRenderer("_ShineVFX", Vector4(0))},
         .code = R"(
vec4 Surface() {
    float slant = (place.x + place.z) * 0.8;
    float wave = abs(fract(slant) - 0.5) * 2.0, soft = fwidth(slant) * 2.0;
    float stripe = smoothstep(0.5 - soft, 0.5 + soft, wave);
    vec3 color = mix(vec3(0.96, 0.94, 0.86), _Color.rgb, 0.48 + 0.24 * stripe * Pattern_Intensity.x) * vertexColor.rgb;
    float sweep = abs(fract((place.x + place.z) / 16.0 - time * 0.4) - 0.5);
    float gleam = (0.12 + 1.0 - smoothstep(0.0, 0.09, sweep)) * _ShineVFX.x;
    return vec4(Lit(color, 0.0) + gleam * 0.10, 1.0);
}
)"});

    // What hangs over a lot takes the lot's colour where it is white.
    shaders.push_back({.name = "Banner",
                       .isLit = true,
                       .bothSides = true,
                       .properties = {PerRenderer("_PropertyColor", WhiteValue), Picture("_MainTex")},
                       .code = R"(
vec4 Surface() {
    vec3 color = texture(_MainTex, uv).rgb * vertexColor.rgb;
    return vec4(Lit(color * _PropertyColor.rgb, 0.0), 1.0);
}
)"});

    // The second number of its uv is the distance from the shore, where the surf runs in.
    shaders.push_back({.name = "Water",
                       .isLit = true,
                       .properties = {PerRenderer("_Color", {0.24f, 0.70f, 0.86f, 1})},
                       .code = R"(
vec4 Surface() {
    float swell = sin(place.z * 0.7 + sin(place.x * 0.23) * 2.0 + time * 0.5);
    vec3 color = _Color.rgb * vertexColor.rgb * (1.0 + 0.02 * swell);
    // One ripple in each cell of a staggered grid; each swells and goes in its own time.
    vec2 at = place.xz / vec2(3.4, 1.9);
    at.x += floor(at.y) * 0.37;
    float chance = fract(sin(dot(floor(at), vec2(12.99, 78.23))) * 437.5), life = sin(time * 0.7 + chance * 40.0);
    vec2 inside = (fract(at) - 0.5 - (chance - 0.5) * 0.4) * vec2(3.4, 1.9);
    float thickness = 0.07 * life - 0.13 * inside.x * inside.x, soft = fwidth(place.z) * 0.7;
    float crest = smoothstep(-soft, soft, thickness - abs(inside.y + 0.05 * sin(inside.x * 7.0 + time * 1.5))) * max(life, 0.0);
    float shore = uv.y + 0.16 * sin(place.x * 0.9 + time * 0.7) + 0.1 * sin(place.x * 2.3), blur = fwidth(shore) + 0.02;
    float edge = 1.0 - smoothstep(0.0, blur, shore - 0.3 - 0.12 * sin(time * 1.1));
    float surf = smoothstep(0.8, 0.8 + blur * 2.0, sin(shore * 4.0 + time * 1.1)) * (1.0 - smoothstep(0.4, 2.6, shore));
    return vec4(mix(Lit(color, 0.2), vec3(1.0), max(max(crest * 0.6, surf * 0.6), edge * 0.8)), 1.0);
}
)"});

    Shader unlit{.name = "Unlit",
                 .properties = {PerRenderer("_Color", WhiteValue), Picture("_MainTex")},
                 .code = "vec4 Surface() { return texture(_MainTex, uv) * _Color * vertexColor; }"};
    shaders.push_back(unlit);

    Shader sprite = unlit;
    sprite.name = "Sprite";
    sprite.blend = BlendMode::Transparent;
    sprite.renderQueue = 3000;
    sprite.bothSides = true;
    shaders.push_back(sprite);

    Shader glow = sprite;
    glow.name = "Glow";
    glow.blend = BlendMode::Additive;
    shaders.push_back(glow);

    // Seen through whatever stands in front.
    Shader overlay = sprite;
    overlay.name = "Overlay";
    overlay.renderQueue = 3900;
    overlay.testsDepth = false;
    shaders.push_back(overlay);

    // The same in one colour, whatever the thing's own: drawn before the thing, it is left where that is hidden.
    Shader silhouette = overlay;
    silhouette.name = "Silhouette";
    silhouette.bothSides = false;
    silhouette.properties = {Value("_Tint", {1, 1, 1, 0.3f})};
    silhouette.code = R"(
vec4 Surface() {
    vec2 side = abs(uv - 0.5) * 2.0;
    return vec4(_Tint.rgb, _Tint.a * (0.3 + 0.7 * step(0.9, max(side.x, side.y))));
}
)";
    shaders.push_back(silhouette);

    shaders.push_back({.name = "Interface",
                       .blend = BlendMode::Transparent,
                       .renderQueue = 3000,
                       .isInterface = true,
                       .properties = {Value("_Saturation", WhiteValue), Picture("_ColorRampTex")},
                       .code = R"(
vec4 Paint(vec4 picture) {
    float grey = dot(picture.rgb, vec3(0.3, 0.59, 0.11));
    bool hasRamp = textureSize(_ColorRampTex, 0).x > 1;  // a missing picture is a single white pixel
    vec3 color = hasRamp ? texture(_ColorRampTex, vec2(grey, 0.5)).rgb : picture.rgb;
    return vec4(mix(vec3(grey), color, _Saturation.x), picture.a);
}
)"});

    // A whole picture out of focus, such as a still of the city behind a dialog. The radius is in its pixels.
    shaders.push_back({.name = "Blur",
                       .blend = BlendMode::Transparent,
                       .renderQueue = 3000,
                       .isInterface = true,
                       .properties = {Value("_Radius", Vector4(9))},
                       .code = R"(
vec4 Paint(vec4 picture) {
    vec2 pixel = 1.0 / vec2(textureSize(picture0, 0));
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 40; ++i) {
        float reach = sqrt((float(i) + 0.5) / 40.0), turn = float(i) * 2.39996;
        sum += texture(picture0, uv + vec2(cos(turn), sin(turn)) * reach * _Radius.x * pixel);
    }
    return (kind.x & 32u) != 0u ? vec4(sum.rgb / max(sum.a, 0.001), sum.a / 40.0) : sum / 40.0;
}
)"});

    shaders.push_back({.name = "Tone",
                       .blend = BlendMode::Transparent,
                       .renderQueue = 3000,
                       .isInterface = true,
                       .properties = {Value("_Saturation", WhiteValue), Value("_Contrast", WhiteValue),
                                      Value("_Brightness", WhiteValue)},
                       .code = R"(
vec4 Paint(vec4 picture) {
    vec3 color = mix(vec3(dot(picture.rgb, vec3(0.3, 0.59, 0.11))), picture.rgb, _Saturation.x);
    return vec4(clamp(((color - 0.5) * _Contrast.x + 0.5) * _Brightness.x, 0.0, 1.0), picture.a);
}
)"});

    // For an image without a picture: a ring of light that grows from the middle (size 1 reaches the edge),
    // and rays that turn slowly.
    shaders.push_back({.name = "Rings",
                       .blend = BlendMode::Transparent,
                       .renderQueue = 3000,
                       .isInterface = true,
                       .properties = {Value("_Ring_Size", Vector4(0.5f)), Value("_Ring_Opacity", WhiteValue),
                                      Value("_Swipe_Opacity", Vector4(0.3f))},
                       .code = R"(
vec4 Paint(vec4 picture) {
    vec2 at = uv * 2.0 - 1.0;
    float far = length(at), width = 0.04 + 0.1 * _Ring_Size.x;
    float ring = smoothstep(width, 0.0, abs(far - _Ring_Size.x * (1.0 - width)));
    float ray = smoothstep(-0.1, 0.1, sin(atan(at.y, at.x) * 9.0 + time * 0.5)) * smoothstep(1.0, 0.1, far);
    return vec4(picture.rgb, clamp(ring * _Ring_Opacity.x + ray * _Swipe_Opacity.x, 0.0, 1.0) * picture.a);
}
)"});

    // For an image without a picture: four layers of colour in a glass, whose shape a mask can give. The top
    // stays level when the line from the bottom to the top of the glass leans; the tilt lets it sway as well.
    shaders.push_back(
        {.name = "Liquid",
         .blend = BlendMode::Transparent,
         .renderQueue = 3000,
         .isInterface = true,
         .properties = {Value("_Fill", WhiteValue), Value("_Tilt", Vector4(0)), Value("_Scaling", Vector4(0)),
                        Value("_ScaleUVOffset", Vector4(0)), Value("_FluidBottomPosition", Vector4(0)),
                        Value("_FluidTopPosition", {0, 1, 0, 0}), Value("_Color_0", {0.24f, 0.73f, 0.68f, 1}),
                        Value("_Color_1", {1, 0.79f, 0.28f, 1}), Value("_Color_2", {1, 0.51f, 0.41f, 1}),
                        Value("_Color_3", {0.52f, 0.38f, 0.82f, 1})},
         .code = R"(
vec4 Paint(vec4 picture) {
    vec2 lean = _FluidTopPosition.xy - _FluidBottomPosition.xy;
    float slope = clamp(lean.x / max(abs(lean.y), 0.001), -3.0, 3.0) * 0.25 + _Tilt.x * 0.1;
    float high = uv.y - (uv.x - 0.5) * slope, soft = fwidth(high);
    float layer = (high * (1.0 + _Scaling.x) + _ScaleUVOffset.x) * 4.0;
    vec4 color = layer < 1.0 ? _Color_0 : layer < 2.0 ? _Color_1 : layer < 3.0 ? _Color_2 : _Color_3;
    float surface = smoothstep(_Fill.x - 0.03 - soft, _Fill.x - 0.03, high);
    color.rgb = mix(color.rgb, vec3(1.0), surface * 0.35);
    return vec4(color.rgb * picture.rgb, color.a * picture.a * smoothstep(_Fill.x + soft, _Fill.x, high));
}
)"});

    shaders.push_back({.name = "Missing", .code = "vec4 Surface() { return vec4(1.0, 0.0, 0.78, 1.0); }"});

    for (Shader& shader : shaders) {
        shader.hasPattern = shader.code.find("fwidth(") != std::string::npos;
        shader.movesByItself = shader.code.find("time") != std::string::npos;
        for (Property& property : shader.properties) property.id = ShaderPropertyId(property.name);
    }
    return shaders;
}

const std::vector<Shader>& Shaders() {
    static const std::vector<Shader>& shaders = *new std::vector<Shader>(MakeShaders());
    return shaders;
}

}  // namespace

const Shader& Shader::Find(std::string_view name) {
    const auto found = std::ranges::find(Shaders(), name, &Shader::name);
    if (found != Shaders().end()) return *found;
    WriteLog(LogSeverity::Error, "There is no shader \"" + std::string(name) + "\"");
    return Shaders().back();
}

std::vector<std::string> Shader::Names() {
    std::vector<std::string> names;
    for (const Shader& shader : Shaders()) names.push_back(shader.name);
    return names;
}

}  // namespace Velmora
