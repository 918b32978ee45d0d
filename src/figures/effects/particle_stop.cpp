/*
 * Turns a particle system's stop callback into an observable by way of a component on the same
 * object, whose subject passes each callback on.
 */
#include "figures/effects/particle_stop.h"

#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"

namespace figures {
namespace {

struct ObservableParticleSystemStopped : engine::Component, engine::ParticleStoppedHandler {
  void OnParticleSystemStopped() override { stopped.OnNext({}); }

  rx::Subject<rx::Unit> stopped;
};

}  // namespace

rx::Observable<rx::Unit> OnParticleSystemStoppedAsObservable(engine::ParticleSystem* particles) {
  if (!particles) return rx::Never<rx::Unit>();
  // Later calls for the same object find the component already there, so the observers share one
  // subject.
  if (particles->stopAction.Get() == engine::ParticleSystem::StopAction::Callback)
    return particles->Object().GetOrAdd<ObservableParticleSystemStopped>().stopped.Observe();
  engine::LogError("Set the stopAction of " + particles->Object().Path() + " to Callback to hear of its end.");
  return rx::Never<rx::Unit>();
}

}  // namespace figures
