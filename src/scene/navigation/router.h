// Changes scenes: keeps the history, loads the engine scene and passes the logical scene to its screen. The router
// exists beside the window layers from "boot" on, for all scenes.

#pragma once

#include <vector>

#include "app/time_logger.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "scene/navigation/scene.h"

namespace scene {

class Router : public engine::Component {
 public:
  static Router& Instance();

  // Waits for the end of a transition, during which other requests are ignored. Elements above all scenes, such as
  // alerts, use it.
  static engine::Task<> UntilArrived();

  // From the first scene to the current one.
  const std::vector<std::shared_ptr<History>>& Histories() const { return histories; }

 protected:
  void Created() override;
  void Started() override;

 private:
  using Way = std::vector<std::shared_ptr<History>>;

  // Returns the scene to which a request leads, after all scenes that only decide; null if there is no previous scene.
  std::shared_ptr<Scene> Choose(TransitionArg next);
  static std::shared_ptr<Scene> GetNext(const TransitionArg& next, Way& way);

  void MoveTo(const TransitionArg& next);
  void Reset();
  engine::Task<> LoadAsync(std::shared_ptr<Scene> next);
  engine::Task<> EnterAsync(std::shared_ptr<Scene> next);
  engine::Task<> RecoverAsync(std::exception_ptr problem);
  void Begin(const std::shared_ptr<Scene>& scene);
  // Measures the transition including the screen's start, and logs the steps if it was slow.
  static engine::Task<> TimeStart(std::string name, std::shared_ptr<app::TimeLogger> times);

  Way histories;
  bool isOnItsWay = false;
  bool hasBeenHome = false;         // since the title
  rx::CompositeDisposable running;  // the scene, its subscriptions, or the running transition
};

}  // namespace scene
