#pragma once

#include <memory>

#include "engine/graphics/shapes/palette.h"
#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

enum class HairStyle { Bald, Short, Bun, Long, Curls, Pigtails };
enum class HatStyle { None, Boater, Bowler, Beret, Cap, HardHat };

// Everybody in the game is the same peg doll. "Dolls/<name>.doll.yaml" says how one differs from the others.
struct DollLook {
    Color skin = Color::FromHex(0xFFD2AE);
    Color clothes = Palette::Teal;
    Color trim = Palette::Coral;  // collar, bow and hat band
    HairStyle hair = HairStyle::Short;
    Color hairColor = Palette::Wood;
    HatStyle hat = HatStyle::None;
    Color hatColor = Palette::Sand;
    bool glasses = false, moustache = false, apron = false;

    static void Describe(Description& look);
};

// In one piece, 2 high, looking towards -z.
std::shared_ptr<Mesh> MakeDoll(const DollLook& look);
std::shared_ptr<Mesh> MakeDollHead(const DollLook& look);  // from the neck up

// Gives the four parts of a doll that moves their meshes. Head and arms turn about neck and shoulders.
class Doll : public Component {
public:
    void SetLook(std::shared_ptr<const DollLook> newLook);

    void OnCreated() override { SetLook(look); }
    static void Describe(Description& doll);

private:
    std::shared_ptr<const DollLook> look;
    Ref<MeshRenderer> body, head, leftArm, rightArm;
};

}  // namespace Velmora
