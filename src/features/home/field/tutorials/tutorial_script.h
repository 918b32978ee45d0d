// The tutorials that the hub starts once the first play is over.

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

  // Holds the back key meanwhile. Cancelling the task ends the tutorial.
  static engine::Task<> Play(Steps addSteps);
  static engine::Task<> PlayImportantMission(const pmaster::FunctionalTutorial& master);
};

}  // namespace home
