/*
 * Carries out what a visit asks for: its row in the scene table supplies the names and the
 * transition for Done(), and RunOrLeave() turns a failed task into the LifeCycle signal on which
 * the router recovers.
 */
#include "scene/navigation/scene.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/kind.h"
#include "engine/text/format.h"
#include "scene/navigation/scene_table.h"

namespace scene {
namespace {

// The weak handle tells whether the visit still lasts. After its end a failure is only logged,
// because the signal would make the router leave whichever scene has followed.
engine::Task<> LeaveOnFailure(engine::Weak<Scene> scene, engine::Task<> work) {
  try {
    co_await work;
  } catch (...) {
    scene ? LifeCycle::Failed(std::current_exception()) : engine::LogException(std::current_exception());
  }
}

}  // namespace

std::string_view Scene::Name() const { return visit.row->name; }
std::string_view Scene::LoadName() const { return visit.row->LoadName(); }

void Scene::Done() const { Transition::Exec(visit.row->done); }

void Scene::RunOrLeave(engine::Task<> work) {
  Run(LeaveOnFailure(this, work));
  Run(work);  // other code may also hold the task
}

engine::Task<> Scene::PrepareAsync(RootBehaviour&) { return engine::Finished(); }
engine::Task<> Scene::PostAsync(RootBehaviour&) { return engine::Finished(); }
rx::Observable<TransitionArg> Scene::ObserveTransition() { return Transition::ObserveTransition(); }

void Scene::End() {
  MarkDestroyed();
  TellDestroyed();
}

void Scene::ThrowWrongArg(const SceneArg& arg, const std::type_info& wanted) const {
  throw engine::CastError(engine::Format("The scene {0} was given a {1}, but it takes a {2}.", Name(),
                                         engine::ClassName(typeid(arg)), engine::ClassName(wanted)));
}

}  // namespace scene
