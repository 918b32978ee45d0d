// Which tutorials about single features are due: those of features that have opened and whose tutorial the player had
// not.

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

  // The first tutorial that was not begun, of those that can be launched; null when there is none. None in a party, nor
  // before the first play is over.
  static master::RowPtr<pmaster::FunctionalTutorial> TryGetUnlocked(
      bool (*canLaunch)(const pmaster::FunctionalTutorial&) = [](const auto&) { return true; });
  // That of the player's room goes on over several visits.
  static master::RowPtr<pmaster::FunctionalTutorial> TryGetRorizTutorial();
  static bool ShouldPlayTutorial(Id tutorial);

  // For screens with a tutorial in pictures: done when the player has seen it, now or before.
  static engine::Task<> LaunchIfNotDone(Id tutorial);
};

}  // namespace scene
