// Finds due tutorials: those of unlocked features that the player hasn't completed.

#pragma once

#include "engine/task/task.h"
#include "master/master_data.h"
#include "proto/enum_system.pb.h"

namespace pmaster {
class FunctionalTutorial;
}

namespace scene {

struct TutorialContext {
  using Id = proto::FunctionalTutorialID::Enum;

  // Returns the first tutorial that can be launched and wasn't started yet; null if there is none. Also null in a
  // party, and for new players who are still in the first tutorials.
  static master::RowPtr<pmaster::FunctionalTutorial> TryGetUnlocked(
      bool (*canLaunch)(const pmaster::FunctionalTutorial&) = [](const auto&) { return true; });
  // Returns the tutorial of the player's room, which takes several visits.
  static master::RowPtr<pmaster::FunctionalTutorial> TryGetRorizTutorial();
  static bool ShouldPlayTutorial(Id tutorial);

  // For screens with a tutorial in pictures. Completes when the player has seen it, now or earlier.
  static engine::Task<> LaunchIfNotDone(Id tutorial);
};

}  // namespace scene
