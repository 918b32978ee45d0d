// The end of a particle system as a stream.

#pragma once

#include "engine/effects/particle_system.h"
#include "engine/rx/observable.h"

namespace figures {

// Tells each time it stops. Never for null, nor, with an error in the log, unless its stop action is Callback.
rx::Observable<rx::Unit> OnParticleSystemStoppedAsObservable(engine::ParticleSystem* particles);

}  // namespace figures
