/*
 * Builds OpenGL ES 3 programs by joining fixed pieces of shader code with text generated from a
 * Shader, then compiling and linking both stages. The Make functions choose the pieces, and Link
 * turns them into a program that it leaves in use, so that they can set sampler units straight
 * away. FindPlaces then notes where the shader's own uniforms are, in the order in which its
 * properties and keywords are listed. UseState depends on that order, because it pairs places with
 * the values of a state by index alone.
 */
#include "engine/graphics/gl/program.h"

#include <GLES3/gl3.h>

#include "engine/base/log.h"
#include "engine/graphics/gl/caster_pool.h"
#include "engine/graphics/gl/textures.h"

namespace Velmora {

namespace {

// The version line has to be the very first text of a shader, so nothing may stand before it, not
// even a line break, and Link puts this piece in front of both stages. The block must agree with
// GlFrame member by member: under std140 the two matrices take 64 bytes each, so cameraAndTime
// starts at byte 128. The two defines replace words, so shader code can't name a variable of its
// own "time" or "cameraPlace".
constexpr const char* Header = R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2D;
precision highp sampler2DShadow;
layout(std140) uniform Frame {
    mat4 viewProjection;
    mat4 lightMatrix;
    vec4 cameraAndTime;
    vec4 sunDirection;
    vec4 sunColor;
    vec4 skyColor;
    vec4 groundColor;
    vec4 fogColor;
    vec4 fog;
    vec4 shadowInfo;
};
#define cameraPlace cameraAndTime.xyz
#define time cameraAndTime.w
)";

// Each instance has eight pixels in a table: three rows of its matrix, then the values of its own.
constexpr const char* InstanceTable = R"(
uniform sampler2D instances;
uniform int firstInstance;

ivec2 InstanceAt(int offset) {
    int index = firstInstance + offset;
    return ivec2((index & 127) * 8, index >> 7);
}

vec4 Row(ivec2 at, int row) { return texelFetch(instances, at + ivec2(row, 0), 0); }
)";
// The mask 127 and the shift by 7 are right for rows of 128 instances only. Instance 300 lies in
// row 300 >> 7 = 2 at pixel (300 & 127) * 8 = 352, and a full row is 1024 pixels wide.
static_assert(InstancesPerRow == 128);  // as InstanceAt counts

// Adding inPart to gl_InstanceID lets corners of a single draw belong to different entries of the
// table. It is an unsigned integer, so its buffer has to be described with IntegerAttribute;
// Attribute would deliver floats.
constexpr const char* MeshVertex = R"(
layout(location = 0) in vec3 inPlace;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inColor;
layout(location = 4) in uint inPart;

ivec2 FindInstance() { return InstanceAt(gl_InstanceID + int(inPart)); }
)";

constexpr const char* CastShadow = R"(
void Cast(ivec2 at, vec3 corner) {
    vec4 own = vec4(corner, 1.0);
    gl_Position = lightMatrix * vec4(dot(Row(at, 0), own), dot(Row(at, 1), own), dot(Row(at, 2), own), 1.0);
    gl_Position.z = max(gl_Position.z, -gl_Position.w);  // what stands before the map's range still throws its shadow
}
)";

// Finish comes last because it may work out the whole colour from place, normal, uv, vertexColor
// and the values that ReadValues fills in. For the normal, take a thing stretched by 2 along x:
// its x part is divided by 4 and then doubled by the matrix, which leaves the half that is needed.
// The result isn't of length one, so Lit normalizes it. The lower bound keeps a thing flattened to
// nothing from dividing by zero.
constexpr const char* MeshVertexMain = R"(
void main() {
    ivec2 at = FindInstance();
    vec4 x = Row(at, 0), y = Row(at, 1), z = Row(at, 2), own = vec4(inPlace, 1.0);
    place = vec3(dot(x, own), dot(y, own), dot(z, own));
    // Stretched things need the normal stretched the other way; dividing by the squared lengths does that.
    vec3 stretch = vec3(x.x * x.x + y.x * y.x + z.x * z.x, x.y * x.y + y.y * y.y + z.y * z.y, x.z * x.z + y.z * y.z + z.z * z.z);
    vec3 turned = inNormal / max(stretch, vec3(1e-9));
    normal = vec3(dot(x.xyz, turned), dot(y.xyz, turned), dot(z.xyz, turned));
    uv = inUv;
    vertexColor = inColor;
    ReadValues(at);
    gl_Position = viewProjection * vec4(place, 1.0);
    Finish();
}
)";

// Sunlight weighs its four reads by the texels they stand for. With part = 0.25 on an axis, low is
// 1.75 and high is 1.25; they always add up to 3, so both axes together give the 9 that open is
// divided by. With part = 0 the first read lands at 1.0, midway between the centres of two texels,
// and the second at 2.5, the centre of the third. In Lit, light above 0.6 is bent so that it
// approaches 1 without passing it: 1.0 becomes about 0.85.
constexpr const char* Light = R"(
vec3 ToLight(vec3 color) { return color * (color * (color * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 ToScreen(vec3 light) { return max(1.055 * pow(max(light, vec3(0.0)), vec3(0.416666667)) - 0.055, vec3(0.0)); }

#ifndef SIMPLE_LIGHT
uniform sampler2DShadow shadowMap;

float Open(vec2 at, float depth) { return textureLod(shadowMap, vec3(at, depth), 0.0); }

// The share of sunlight that arrives, over a square of three texels around the place. They lie in two by two groups
// of up to four, and one read gives the mean of a group when it is aimed at the right point between its texels.
float Sunlight(vec3 facing) {
    if (shadowInfo.x <= 0.0) return 1.0;
    vec4 at = lightMatrix * vec4(place + facing * shadowInfo.z * 1.5, 1.0);
    vec3 map = at.xyz * 0.5 + 0.5;
    vec2 side = abs(at.xy);
    float fade = smoothstep(1.0, 0.92, max(side.x, side.y));
    if (fade <= 0.0 || map.z >= 1.0) return 1.0;
    vec2 corner = map.xy / shadowInfo.y - 1.5, part = fract(corner), low = 2.0 - part, high = 1.0 + part;
    vec4 aim = (floor(corner).xyxy + vec4(0.5 + 1.0 / low, 2.5 + part / high)) * shadowInfo.y;
    float open = low.y * (low.x * Open(aim.xy, map.z) + high.x * Open(aim.zy, map.z)) +
                 high.y * (low.x * Open(aim.xw, map.z) + high.x * Open(aim.zw, map.z));
    return 1.0 - fade * shadowInfo.x * (1.0 - open / 9.0);
}

vec3 Sky(vec3 direction) { return mix(skyColor.rgb * 1.3, skyColor.rgb * 2.6, smoothstep(0.0, 0.7, abs(direction.y))); }

#endif

vec3 Lit(vec3 color, float gloss) {
    vec3 facing = normalize(normal), look = normalize(cameraPlace - place);
    float sun = max(dot(facing, -sunDirection.xyz), 0.0);
#ifdef SIMPLE_LIGHT
    float open = 1.0;
#else
    float open = sun > 0.0 ? Sunlight(facing) : 1.0;
#endif
    vec3 light = sunColor.rgb * sun * open + mix(groundColor.rgb, skyColor.rgb, facing.y * 0.5 + 0.5);
    vec3 shade = ToLight(color) * light;
#ifdef SIMPLE_LIGHT
    shade = mix(shade, skyColor.rgb * 2.4, gloss * 0.27);
#else
    float rim = 1.0 - max(dot(facing, look), 0.0);
    rim *= rim;
    rim *= rim;
    shade += skyColor.rgb * rim * 0.12;
    if (gloss > 0.01) {
        vec3 mirrored = reflect(-look, facing);
        float glint = pow(max(dot(mirrored, -sunDirection.xyz), 0.0), 80.0) * open;
        shade = mix(shade, Sky(mirrored), gloss * (0.25 + 0.75 * rim)) + sunColor.rgb * glint * gloss * 1.5;
    }
#endif
    float haze = clamp((length(cameraPlace - place) - fog.x) * fog.y, 0.0, 1.0);
    // What gets more light than the screen can show keeps its colour and loses its glare.
    vec3 over = max(shade - 0.6, vec3(0.0));
    shade = min(shade, vec3(0.6)) + 0.4 * (1.0 - exp(-over / 0.4));
    return ToScreen(mix(shade, fogColor.rgb, haze));
}
)";

// A flat output takes its value from one corner of the triangle, so all three corners must carry
// the same kind. The opacity scales alpha alone and leaves the colour as it is.
constexpr const char* CanvasVertexCode = R"(
layout(location = 0) in vec3 inPlace;
layout(location = 1) in vec2 inUv;
layout(location = 2) in vec4 inColor;
layout(location = 3) in uvec4 inKind;
uniform mat4 canvas;
uniform float opacity;
out vec2 uv;
out vec4 color;
flat out uvec4 kind;

void main() {
    uv = inUv;
    color = vec4(inColor.rgb, inColor.a * opacity);
    kind = inKind;
    gl_Position = viewProjection * canvas * vec4(inPlace, 1.0);
}
)";

// kind: picture and flags, fatness, softness, saturation, as in CanvasVertex.
constexpr const char* CanvasFragment = R"(
in vec2 uv;
in vec4 color;
flat in uvec4 kind;
out vec4 result;
uniform bool isMask;
)";

// The derivatives are taken before any branch, because inside one that differs between pixels they
// are undefined. Bit 128 marks letters stored as distances, bit 64 without it leaves the picture
// white, and bit 32 divides the colour by its alpha again. For a squeezed panel with derivatives
// of length 0.01 and 0.001, most is 0.002, so the longer one is cut to a fifth and the shorter one
// stays. Letters don't pass through Paint. A mask drops pixels below half alpha entirely, so they
// leave no trace in the stencil either.
constexpr const char* CanvasFragmentMain = R"(
void main() {
    vec2 dx = dFdx(uv), dy = dFdy(uv);
    vec4 picture = vec4(1.0);
    if ((flags & 192u) == 128u) {
        picture = Pick(dx, dy);
    } else if ((flags & 64u) == 0u) {
        // The middle of a panel can be squeezed in one direction alone. It is not to be read from a much smaller
        // copy for that, where its neighbours in the texture shine through.
        float most = 2.0 * min(length(dx), length(dy));
        picture = Pick(dx * min(1.0, most / max(length(dx), 1e-9)), dy * min(1.0, most / max(length(dy), 1e-9)));
    }
    if ((flags & 32u) != 0u) picture.rgb /= max(picture.a, 0.004);
    if ((flags & 128u) != 0u) {
        // How much the distance changes from one pixel of the screen to the next: letter pictures are 1024
        // wide, and their distance runs from 0 to 1 over 12 of these pixels.
        float step = length(vec2(length(dx), length(dy))) * 0.7071 * 1024.0 / 12.0;
        float edge = 0.5 - (float(kind.y) - 127.5) / 127.5 * 0.5;
        float blur = step * 0.6 + float(kind.z) / 255.0 * 0.45;
        picture = vec4(1.0, 1.0, 1.0, smoothstep(max(edge - blur, 0.01), edge + blur, picture.a));
    } else {
        picture = Paint(picture);
    }
    result = picture * color;
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.3, 0.59, 0.11))), result.rgb, float(kind.w) / 255.0);
    if (isMask && result.a < 0.5) discard;
}
)";

// Returns 0 when the driver refuses the code, after logging its reason, which is cut to what fits
// the buffer. The shader object is deleted in that case, so the caller owns something only when
// the result isn't 0.
unsigned CompileStage(unsigned stage, const std::string& text, const std::string& name) {
    const unsigned id = glCreateShader(stage);
    const char* code = text.c_str();
    glShaderSource(id, 1, &code, nullptr);
    glCompileShader(id);
    int compiled = 0;
    glGetShaderiv(id, GL_COMPILE_STATUS, &compiled);
    if (compiled) return id;
    char reason[2000] = "";
    glGetShaderInfoLog(id, sizeof reason, nullptr, reason);
    WriteLog(LogSeverity::Error, "The shader \"" + name + "\" doesn't compile: " + reason);
    glDeleteShader(id);
    return 0;
}

// Gives null on failure, with the reason in the log. On success the program is in use, its Frame
// block is bound and the units of its shared samplers are set.
std::unique_ptr<GlProgram> Link(const std::string& vertex, const std::string& fragment,
                                const std::string& name) {
    const unsigned first = CompileStage(GL_VERTEX_SHADER, Header + vertex, name);
    // A failed first stage ends the work here, so one failure gives one entry in the log.
    const unsigned second = first ? CompileStage(GL_FRAGMENT_SHADER, Header + fragment, name) : 0;
    if (!first || !second) {
        // Deleting 0 does nothing, so this is right whichever of the two stages failed.
        glDeleteShader(first);
        return nullptr;
    }
    // The pointer owns the program from here on, so the early return below deletes it too.
    auto program = std::make_unique<GlProgram>(glCreateProgram());
    glAttachShader(program->id, first);
    glAttachShader(program->id, second);
    glLinkProgram(program->id);
    // Attached shaders are only marked by this and go away together with the program.
    glDeleteShader(first);
    glDeleteShader(second);
    int linked = 0;
    glGetProgramiv(program->id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char reason[2000] = "";
        glGetProgramInfoLog(program->id, sizeof reason, nullptr, reason);
        WriteLog(LogSeverity::Error, "The shader \"" + name + "\" doesn't link: " + reason);
        return nullptr;
    }
    const unsigned block = glGetUniformBlockIndex(program->id, "Frame");
    // Every program gets the block from binding point 0, so a single buffer bound there serves
    // them all.
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(program->id, block, 0);
    program->firstInstance = program->Place("firstInstance");
    // glUniform calls write to the program in use. This must come before them, and the Make
    // functions count on it as well when they set their own samplers.
    glUseProgram(program->id);
    // A sampler that the program lacks has place -1, which OpenGL ignores, so canvas and picture
    // programs pass through here unharmed.
    glUniform1i(program->Place("instances"), InstanceUnit);
    // Samplers of different types may not share a unit when something is drawn, and all of them
    // start at unit 0. The shadow map therefore needs a unit of its own.
    glUniform1i(program->Place("shadowMap"), ShadowUnit);
    return program;
}

// "Main Color" becomes "Main_Color". Names that differ only in such signs would become the same
// uniform, so they must differ in a letter or digit.
std::string ToIdentifier(std::string name) {
    for (char& letter : name) {
        // isalnum is undefined for negative values, which a plain char can have, hence the cast.
        if (!std::isalnum(static_cast<unsigned char>(letter))) letter = '_';
    }
    return name;
}

// The shader's properties and keywords as code, so that its own code can use them by name.
std::string Declarations(const Shader& shader) {
    // Properties per renderer are left out, since they differ between instances: ReadValues
    // fetches them from the table instead.
    std::string text;
    for (const auto& property : shader.properties) {
        if (!property.perRenderer)
            text += std::string("uniform ") + (property.isTexture ? "sampler2D " : "vec4 ") +
                    ToIdentifier(property.name) + ";\n";
    }
    for (const auto& keyword : shader.keywords) text += "uniform bool " + ToIdentifier(keyword) + ";\n";
    return text;
}

// The samplers picture0, picture1 and so on, and Pick, which reads the one that a corner names.
std::string CanvasPictures(int count) {
    // GLSL ES 3.00 allows no sampler array to be indexed by a varying value, so the choice is a
    // chain of ifs. For two pictures it tests for 0 and otherwise returns picture1: the last one
    // has no condition, so that Pick always returns something. The count must be at least 1 for
    // that. Pick is called inside branches, which is why it needs textureGrad and derivatives from
    // outside.
    std::string samplers, choice;
    for (int i = 0; i < count; ++i) {
        const std::string number = std::to_string(i);
        samplers += "uniform sampler2D picture" + number + ";\n";
        if (i + 1 < count) choice += "if ((kind.x & 31u) == " + number + "u) ";
        choice += "return textureGrad(picture" + number + ", uv, dx, dy);\n";
    }
    return samplers + "vec4 Pick(vec2 dx, vec2 dy) {\n" + choice + "}\n";
}

// Walks the properties in the same order and with the same omissions as Declarations. Unused
// uniforms are still added, as -1, because leaving them out would shift all later indices.
void FindPlaces(GlProgram& program, const Shader& shader) {
    for (const auto& property : shader.properties) {
        if (!property.perRenderer)
            (property.isTexture ? program.textures : program.values)
                .push_back(program.Place(ToIdentifier(property.name).c_str()));
    }
    for (const auto& keyword : shader.keywords)
        program.keywords.push_back(program.Place(ToIdentifier(keyword).c_str()));
}

}  // namespace

GlProgram::~GlProgram() {
    glDeleteProgram(id);
}

int GlProgram::Place(const char* name) const {
    return glGetUniformLocation(id, name);
}

// The program must already be in use. Uniforms for which the state has no entry keep their earlier
// value. For meshes firstUnit plus the number of textures must not go beyond ShadowUnit, or they
// would take the units of the shadow map and the instances.
void GlProgram::UseState(const RenderPlan::State& state, GlTextures& loaded, int firstUnit) const {
    for (std::size_t i = 0; i < values.size() && i < state.values.size(); ++i) {
        // Hands over four floats from x on, so the members of the vector must lie in memory as x,
        // y, z, w.
        if (values[i] >= 0) glUniform4fv(values[i], 1, &state.values[i].x);
    }
    for (std::size_t i = 0; i < textures.size() && i < state.textures.size(); ++i) {
        // Skipping saves an upload for nothing, while the unit is still counted by index.
        if (textures[i] < 0) continue;
        const int unit = firstUnit + static_cast<int>(i);
        loaded.Bind(unit, state.textures[i]);
        glUniform1i(textures[i], unit);
    }
    // Keyword i is bit i of the state: the value 5 switches on keywords 0 and 2. The shift binds
    // tighter than the &.
    for (std::size_t i = 0; i < keywords.size(); ++i)
        glUniform1i(keywords[i], static_cast<int>(state.keywords >> i & 1));
}

// Surface, which the shader's code supplies, runs for each pixel, or in the vertex stage for
// AtCorners. There it has to do without what only fragments have, such as discard and dFdx, or the
// program fails and is replaced.
std::unique_ptr<GlProgram> MakeMeshProgram(const Shader& shader, MeshLight light, bool hasPictures) {
    // What the shader's code may read: made for each corner, and sent on unless the corner is all that counts.
    const auto declare = [&](const std::string& even, const std::string& flat) {
        std::string text = even + "vec3 place;\n" + even + "vec3 normal;\n" + even + "vec2 uv;\n" + even +
                           "vec4 vertexColor;\n";
        // Values of an instance are equal at all its corners, so they can be passed on flat. For
        // AtCorners both prefixes are empty and these become plain globals of the vertex stage.
        for (const auto& property : shader.properties) {
            if (property.perRenderer) text += flat + "vec4 " + ToIdentifier(property.name) + ";\n";
        }
        return text;
    };
    // The matrix fills pixels 0 to 2, so the first value is read from pixel 3. An instance has
    // eight pixels, which leaves room for five values; a sixth would be read from the next
    // instance.
    std::string reading = "void ReadValues(ivec2 at) {\n";
    int slot = 0;
    for (const auto& property : shader.properties) {
        if (property.perRenderer)
            reading += ToIdentifier(property.name) + " = Row(at, " + std::to_string(3 + slot++) + ");\n";
    }
    reading += "}\n";
    // Both defines must precede the code they change: Light tests SIMPLE_LIGHT, and the macro
    // turns each call of texture in the shader's code into white. Light precedes the shader's code
    // so that this can call Lit.
    const std::string surface = (light == MeshLight::Full ? "" : "#define SIMPLE_LIGHT\n") +
                                std::string(hasPictures ? "" : "#define texture(picture, at) vec4(1.0)\n") +
                                (Light + Declarations(shader)) + shader.code;
    const std::string vertex = std::string(InstanceTable) + MeshVertex;
    auto program =
        light == MeshLight::AtCorners
            ? Link(vertex + declare("", "") + reading + "out vec4 shade;\n" + surface +
                       "\nvoid Finish() { shade = Surface(); }\n" + MeshVertexMain,
                   "in vec4 shade;\nout vec4 result;\nvoid main() { result = shade; }\n", shader.name)
            : Link(vertex + declare("out ", "flat out ") + reading + "void Finish() {}\n" + MeshVertexMain,
                   declare("in ", "flat in ") + "out vec4 result;\n" + surface +
                       "\nvoid main() { result = Surface(); }\n",
                   shader.name);
    // Checking the name ends the recursion when "Missing" itself fails, and the caller then gets
    // null. A replacement has the places of the properties of "Missing", not those of the shader
    // asked for.
    if (!program)
        return shader.name == "Missing" ? nullptr
                                        : MakeMeshProgram(Shader::Find("Missing"), light, hasPictures);
    FindPlaces(*program, shader);
    return program;
}

// The code of a shader has to define Paint. If it fails, the same program is made without it, and
// only when that fails too is the result null.
std::unique_ptr<GlProgram> MakeCanvasProgram(const Shader* shader, int pictures, int kind) {
    // A fixed kind is written into the code as a number, such as 128u, so the tests of flags
    // become constant and the compiler can drop the branches that are never taken.
    const std::string flags = kind == AnyKind ? "kind.x" : std::to_string(kind) + "u";
    auto program = Link(CanvasVertexCode,
                        CanvasFragment + ("#define flags " + flags + "\n") + CanvasPictures(pictures) +
                            (shader ? Declarations(*shader) + shader->code
                                    : "vec4 Paint(vec4 picture) { return picture; }\n") +
                            CanvasFragmentMain,
                        shader ? shader->name : "Interface");
    if (!program) return shader ? MakeCanvasProgram(nullptr, pictures, kind) : nullptr;
    program->canvas = program->Place("canvas");
    program->opacity = program->Place("opacity");
    program->isMask = program->Place("isMask");
    // The pictures take the units from 0 to pictures - 1, so UseState needs a firstUnit of at
    // least that number to leave them alone.
    for (int i = 0; i < pictures; ++i)
        glUniform1i(program->Place(("picture" + std::to_string(i)).c_str()), i);
    if (shader) FindPlaces(*program, *shader);
    return program;
}

// The fragment stage writes no colour, since a shadow map needs nothing but the depth.
std::unique_ptr<GlProgram> MakeShadowProgram() {
    return Link(std::string(InstanceTable) + MeshVertex + CastShadow +
                    "void main() { Cast(FindInstance(), inPlace); }\n",
                "void main() {}\n", "shadows");
}

std::unique_ptr<GlProgram> MakePooledShadowProgram() {
    // The shader below has these numbers written into it. Cluster 35 starts at pixel (35 & 15) *
    // 96 = 288 of row 35 >> 4 = 2.
    static_assert(CasterPool::ClusterCorners == 96 && CasterPool::ClustersPerRow == 16);
    // Corners come from a texture by gl_VertexID, so the only attribute is the cluster, which has
    // to stay the same for all 96 corners.
    return Link(std::string(InstanceTable) + CastShadow + R"(
layout(location = 0) in uvec2 cluster;  // its index in the pool, and its caster
uniform sampler2D corners;

void main() {
    ivec2 corner = ivec2(int(cluster.x & 15u) * 96 + gl_VertexID, int(cluster.x >> 4));
    Cast(InstanceAt(int(cluster.y)), texelFetch(corners, corner, 0).xyz);
}
)",
                "void main() {}\n", "pooled shadows");
}

// Needs no vertex buffer: the ids 0, 1 and 2 give the places (0, 0), (2, 0) and (0, 2), which
// become (-1, -1), (3, -1) and (-1, 3). The part of the triangle inside the screen has "at" from 0
// to 1.
std::unique_ptr<GlProgram> MakePictureProgram(const std::string& code) {
    return Link(R"(
out vec2 at;
void main() {
    at = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);  // one triangle that covers the screen
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
)",
                "in vec2 at;\nout vec4 result;\n" + code, "picture pass");
}

}  // namespace Velmora
