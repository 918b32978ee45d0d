// Changes the scenes: keeps the way that the player came, loads the engine scene and gives the logical one to its
// screen. It stands beside the window layers, outlives every scene and starts with "boot".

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

  // Requests are lost while it is on its way to a scene. What lies over all scenes, such as an alert, waits for this.
  static engine::Task<> UntilArrived();

  // From the first scene to the current one.
  const std::vector<std::shared_ptr<History>>& Histories() const { return histories; }

 protected:
  void Created() override;
  void Started() override;

 private:
  using Way = std::vector<std::shared_ptr<History>>;

  // The scene that a request leads to, through all that only decide; none if there is no way back.
  std::shared_ptr<Scene> Choose(TransitionArg next);
  static std::shared_ptr<Scene> GetNext(const TransitionArg& next, Way& way);

  void MoveTo(const TransitionArg& next);
  void Reset();
  engine::Task<> LoadAsync(std::shared_ptr<Scene> next);
  engine::Task<> EnterAsync(std::shared_ptr<Scene> next);
  engine::Task<> RecoverAsync(std::exception_ptr problem);
  void Begin(const std::shared_ptr<Scene>& scene);
  // Measures the screen's start too, and tells why it took so long if it did.
  static engine::Task<> TimeStart(std::string name, std::shared_ptr<app::TimeLogger> times);

  Way histories;
  bool isOnItsWay = false;
  bool hasBeenHome = false;         // since the title
  rx::CompositeDisposable running;  // the scene, what the router hears of it, or the way to it
};

}  // namespace scene
