// Reports the progress of new players to the server, each step once for an installation.

#pragma once

#include "engine/rx/disposable.h"
#include "proto/enum_system.pb.h"

namespace scene {

class TutorialStepActionLog {
 public:
  using Step = proto::ActionlogTutorialStep::Enum;

  static bool IsDone(Step step);
  // Does nothing for a step that was already reported. After a failure, the step is reported at the next call.
  static void Send(Step step);
};

}  // namespace scene
