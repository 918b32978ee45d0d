// The scene "adventure": plays the scenario of its AdventureArg on the whole screen, then returns.

#pragma once

#include "scene/args/story_args.h"
#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
class Toggle;
}  // namespace engine

namespace story {

class ScenarioView;

class AdventureRootBehaviour : public scene::RootBehaviour {
 public:
  AdventureRootBehaviour();
  ~AdventureRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void BindControls(scene::Scene& scene, bool isAuto);
  engine::Task<> PlayAndLeave(scene::Scene& scene, std::shared_ptr<const scene::Scenario> scenario);

  engine::Ref<ScenarioView> view{this, "view"};
  engine::Ref<engine::Toggle> windowToggle{this, "windowToggle"}, autoToggle{this, "autoToggle"};
  engine::Ref<engine::Button> skipButton{this, "skipButton"};
  rx::SerialDisposable playing;
};

}  // namespace story
