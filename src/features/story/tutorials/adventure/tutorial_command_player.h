// Executes the "Tutorial" rows of a scenario on the tutorial screen. docs/tutorials.md lists them.

#pragma once

#include <map>

#include "features/story/scenarios/rules/scenario_player.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {

class TutorialScreen;

class TutorialCommandPlayer {
 public:
  TutorialCommandPlayer(TutorialScreen& screen, ScenarioPlayer::Command customFunc)
      : screen(screen), customFunc(std::move(customFunc)) {}

  engine::Task<> PlayAsync(ScenarioRow row);
  // Checks the row's arguments without executing it. Throws the same errors as PlayAsync.
  static void Validate(const ScenarioRow& row);

 private:
  engine::Task<> WaitEvent(ui::TutorialEvCode::Enum code, bool reserves);
  engine::Task<> ShowCarousel(std::vector<uint32_t> pictures);

  TutorialScreen& screen;
  ScenarioPlayer::Command customFunc;
  std::map<ui::TutorialEvCode::Enum, engine::Task<>> reservedWaitEvents;
};

}  // namespace story
