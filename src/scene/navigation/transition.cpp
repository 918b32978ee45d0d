/*
 * Passes scene requests and scene events through one process-wide set of subjects: the calls push
 * a value into a subject, and the matching Observe function returns that subject as an observable.
 * Callers and listeners thus need no reference to each other.
 */
#include "scene/navigation/transition.h"

#include "engine/rx/subject.h"

namespace scene {
namespace {

struct Streams {
  rx::Subject<TransitionArg> transition;
  rx::Subject<rx::Unit> softReset;
  // A plain pointer, which doesn't keep the scene alive.
  rx::Subject<Scene*> bind;
  rx::Subject<rx::Unit> started;
  rx::Subject<std::exception_ptr> failed;
};

// Created by the first call, so code that runs during static initialization can use it too.
Streams& All() {
  static Streams streams;
  return streams;
}

}  // namespace

void Transition::Exec(const TransitionArg& next) {
  All().transition.OnNext(TransitionArg(next));  // a copy, as the owner of `next` may be destroyed meanwhile
}
rx::Observable<TransitionArg> Transition::ObserveTransition() { return All().transition; }

void SoftReset::Exec() { All().softReset.OnNext({}); }
rx::Observable<rx::Unit> SoftReset::ObserveSoftReset() { return All().softReset; }

void LifeCycle::Bind(Scene& scene) { All().bind.OnNext(&scene); }
rx::Observable<Scene*> LifeCycle::ObserveBind() { return All().bind; }
void LifeCycle::Started() { All().started.OnNext({}); }
rx::Observable<rx::Unit> LifeCycle::ObserveStarted() { return All().started; }
void LifeCycle::Failed(std::exception_ptr problem) { All().failed.OnNext(problem); }
rx::Observable<std::exception_ptr> LifeCycle::ObserveFailed() { return All().failed; }

}  // namespace scene
