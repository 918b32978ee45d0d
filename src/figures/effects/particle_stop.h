// Observes the end of a particle system.

#pragma once

#include "engine/effects/particle_system.h"
#include "engine/rx/observable.h"

namespace figures {

// Emits each time the particle system stops. Never emits for null, or if the stop action isn't Callback, which is
// logged.
rx::Observable<rx::Unit> OnParticleSystemStoppedAsObservable(engine::ParticleSystem* particles);

}  // namespace figures
