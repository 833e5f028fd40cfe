/*
 * Runs a list of particle systems as one effect, with PlayAt moving the shared object before it
 * goes through PlayAll.
 */
#include "features/minigames/kit/board_effects.h"

#include "engine/effects/particle_system.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void ParticleSystemWrapper::PlayAll() {
    Object().SetActive(true);
    for (const Ref<ParticleSystem>& effect : particles) effect->Play();
}

void ParticleSystemWrapper::PlayAt(const Vector3& worldPosition) {
    GetTransform().SetPosition(worldPosition);
    PlayAll();
}

void ParticleSystemWrapper::StopAll() {
    // The object stays active, as nothing here undoes the SetActive of PlayAll.
    for (const Ref<ParticleSystem>& effect : particles) effect->Stop();
}

void ParticleSystemWrapper::Describe(Description& wrapper) {
    wrapper.Add<&ParticleSystemWrapper::particles>();
}

}  // namespace Velmora
