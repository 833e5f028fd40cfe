#pragma once

namespace Velmora {

struct PlayerSave : PlayerSaveFields {
    static constexpr char defaultPicture[] = "PlayerToken_Silver_Quillhound";

    using PlayerSaveFields::PlayerSaveFields;

    void SetDefaults();  // of a new player
    void Upgrade(std::uint32_t from);
};

}  // namespace Velmora
