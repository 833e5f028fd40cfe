#pragma once

#include <memory>
#include <vector>

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class Mesh;

// Gives what stands behind a game the models of the city in which it is played. The lists go together: in London the first
// model of `seaside` becomes the first of `london`. Models that stand in no list are the same everywhere.
class CityLook : public CommunicatorBehaviour {
public:
    void SetupCommunicatorCallback() override;
    void OnCreated() override;
    static void Describe(Description& look);

private:
    using Models = std::vector<std::shared_ptr<Mesh>>;
    void Wear(const Models& models);

    Models seaside, london, paris;
};

}  // namespace Velmora
