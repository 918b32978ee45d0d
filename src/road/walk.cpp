/*
 * Starts the game once, then takes the steps in order: it presses the step's button, if there is
 * one, and runs the frame loop until the expected scene is active. The first step that doesn't
 * arrive ends the walk with an error, so `arrived` hears only of steps that succeeded.
 */
#include "road/walk.h"

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scenes.h"
#include "game/game.h"
#include "scene/window/window.h"
#include "support/pointer.h"
#include "support/real_time.h"

namespace road {

const std::vector<Step>& Steps() {
  static const std::vector<Step> steps = {
      {"The client starts and shows its title.", "", "title"},
  };
  return steps;
}

void Walk(engine::FrameLoop& loop, const std::function<void(const Step&)>& arrived) {
  game::Start();
  for (const Step& step : Steps()) {
    if (!step.presses.empty()) support::Press(step.presses);
    // The active scene alone isn't enough: while the window is still masked, the step doesn't
    // count as arrived.
    const auto isThere = [&] {
      return engine::Scenes::Active() == step.arrives && !scene::Window::Instance().IsMasked();
    };
    if (!support::StepInRealTime(loop, isThere)) throw engine::Error("This step leads nowhere: " + step.says);
    arrived(step);
  }
}

}  // namespace road
