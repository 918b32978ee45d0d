// Tutorials that the hub starts after the first play.

#pragma once

#include <cstdint>
#include <functional>

#include "engine/task/task.h"

namespace story {
class TutorialBackKeyHandler;
class TutorialBuilder;
}  // namespace story

namespace pmaster {
class FunctionalTutorial;
}  // namespace pmaster

namespace home {

struct TutorialScript {
  static constexpr uint32_t kScenarioId = 350000002;
  using Steps = std::function<void(story::TutorialBuilder&, std::shared_ptr<story::TutorialBackKeyHandler>)>;

  // Takes over the back key until the tutorial ends. Cancelling the task ends it.
  static engine::Task<> Play(Steps addSteps);
  static engine::Task<> PlayImportantMission(const pmaster::FunctionalTutorial& master);
};

}  // namespace home
