// How far new players come: each step is told to the server once for each installation.

#pragma once

#include "engine/rx/disposable.h"
#include "proto/enum_system.pb.h"

namespace scene {

class TutorialStepActionLog {
 public:
  using Step = proto::ActionlogTutorialStep::Enum;

  static bool IsDone(Step step);
  // Does nothing for a step that was told. One that fails is told at its next occasion.
  static void Send(Step step);
};

}  // namespace scene
