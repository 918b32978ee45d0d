/*
 * Plays at random: Step() waits until something can be touched, does one thing to it and pauses.
 * The random choices all draw from the same generator, so an added, dropped or reordered draw
 * changes what a seed does afterwards. Each action is noted before it is made, which puts the last
 * one in the log even if it brings the client down.
 */
#include "journey/explorer.h"

#include <algorithm>
#include <chrono>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/scene_world.h"
#include "engine/scene/scenes.h"
#include "engine/simulation/inspection.h"
#include "engine/simulation/pointer.h"
#include "engine/text/format.h"
#include "engine/ui/input.h"
#include "engine/ui/input_field.h"
#include "journey/walker.h"

namespace journey {
namespace {

namespace simulation = engine::simulation;

constexpr double kStuckSeconds = 10, kGlanceSeconds = 0.25;
constexpr size_t kRememberedSteps = 20;

// Usual texts, and texts that often cause faults.
constexpr const char* kTypedTexts[] = {
    "Mira",
    "secret123",
    "0",
    "99999999999999999999",
    "-1",
    "  ",
    "<color=#f00>red",
    "{0} %s \\",
    "ünï 勇者 🙂",
    "\b\b\b",
    "a very long sentence that goes on and on, far beyond what any field was made for, and then some more",
};

// Pauses in seconds. The shortest is one frame, for double taps.
constexpr double kPauses[] = {0.01, 0.1, 0.3, 0.3, 0.6};

}  // namespace

std::optional<Explorer::Target> Explorer::FindTarget() {
  std::vector<engine::SceneObject*> controls;
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (!root->IsDestroyed()) std::ranges::copy(simulation::Controls(*root), std::back_inserter(controls));
  }
  // Shuffling first gives every touchable control the same chance, though the search stops at the
  // first that a touch reaches.
  std::ranges::shuffle(controls, random);
  for (engine::SceneObject* const control : controls) {
    if (const auto point = simulation::FindTouchablePoint(*control)) return Target{control, *point};
  }
  return std::nullopt;
}

Explorer::Target Explorer::WaitForTarget() {
  // Game time runs faster than real time, so workers and servers get some real time, too. A loading client isn't stuck
  // unless it never ends.
  using Time = std::chrono::steady_clock;
  const auto start = Time::now();
  auto calmSince = start;
  double calm = 0;
  // Both clocks must run out: ten seconds of game time and twenty of real time without a reply
  // under way. A request or download restarts them, but only for the first 120 real seconds, so an
  // endless one throws after about 140.
  while (calm < kStuckSeconds || Time::now() - calmSince < std::chrono::seconds(20)) {
    if (const auto target = FindTarget()) return *target;
    walker.Wait(kGlanceSeconds);
    calm += kGlanceSeconds;
    if (!IsWaitingForOthers() || Time::now() - start > std::chrono::seconds(120)) continue;
    calmSince = Time::now();
    calm = 0;
  }
  throw engine::Error("For ten seconds nothing could be pressed in " + engine::Scenes::Active() + ".");
}

void Explorer::Step() {
  Act(WaitForTarget());
  walker.Wait(kPauses[Below(std::size(kPauses))]);
}

void Explorer::Act(const Target& target) {
  const std::string path = target.object->Path();
  // One number decides: 0 to 3 is the back key, 4 to 9 a hold, 10 to 14 a drag. What handles drags
  // is dragged up to 74, so 40 drags a list but presses a plain button.
  const int percent = Below(100);
  if (percent < 4) {
    Note("back key");
    engine::Input::Current().KeyDown(engine::Key::Back);
  } else if (percent < 10) {
    Note("hold " + path);
    Hold(target.point);
  } else if (percent < 15 || (percent < 75 && target.object->Get<engine::DragHandler>())) {
    // From -600 to 599 each way. Braces draw x before y, which a call's parentheses wouldn't
    // ensure.
    const glm::vec2 way{Below(1200) - 600, Below(1200) - 600};
    Note(engine::Format("drag {0} by {1}, {2}", path, way.x, way.y));
    simulation::Drag(target.point, target.point + way);
  } else if (target.object->Get<engine::InputField>()) {
    Note("touch " + path);
    Type(target.point);
  } else {
    Note("press " + path);
    simulation::PressAt(target.point);
  }
}

void Explorer::Hold(glm::vec2 point) {
  // The frames between down and up let the client notice a long press.
  engine::Input::Current().PointerDown(0, point);
  walker.Wait(1.2);
  engine::Input::Current().PointerUp(0, point);
}

void Explorer::Type(glm::vec2 point) {
  // The press comes first, since Input::Type() isn't told which field is meant.
  simulation::PressAt(point);
  const std::string text = kTypedTexts[Below(std::size(kTypedTexts))];
  Note("type \"" + text + '"');
  engine::Input::Current().Type(text);
}

// Steps are logged, too, since only the log is left after a crash.
void Explorer::Note(const std::string& step) {
  lastSteps.push_back(engine::Scenes::Active() + ": " + step);
  if (lastSteps.size() > kRememberedSteps) lastSteps.pop_front();
  engine::LogInfo(engine::Format("Explorer {0}, {1}", seed, lastSteps.back()));
}

std::string Explorer::Report() const {
  std::string report = engine::Format("Seed {0}. The last steps:", seed);
  for (const auto& step : lastSteps) report += "\n  " + step;
  return report;
}

}  // namespace journey
