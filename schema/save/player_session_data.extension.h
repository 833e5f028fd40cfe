#pragma once

namespace Velmora {

struct PlayerSessionData : PlayerSessionDataFields {
    using PlayerSessionDataFields::PlayerSessionDataFields;

    void SetDefaults();  // of somebody who never played
};

}  // namespace Velmora
