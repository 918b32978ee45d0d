#include "journey/walker.h"

#include <algorithm>
#include <thread>
#include <utility>

#include "app/busy/connect_indicator.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/game.h"
#include "scene/window/window.h"
#include "ui/alerts/alert_dialog.h"

namespace journey {
namespace {

using Time = std::chrono::steady_clock;

constexpr double kFrame = 1.0 / 60;
constexpr int kLook = 60;  // frames, until a person knows what to press

struct Known {
  const char *button, *screen, *says;
};
// What lies over the others comes first.
constexpr Known kKnown[] = {
    {"positiveButton", "question", ""},  // of an alert, which has a text of its own
    {"AgreeButton", "terms", "The terms. The player agrees."},
    {"tapScreen", "title", "The title. A tap starts the game."},
};

// None if the player can't press it now.
engine::Button* FindButton(std::string_view name) {
  try {
    auto& object = engine::simulation::FindVisible(name);
    engine::simulation::TouchablePoint(object);
    auto* const button = object.Get<engine::Button>();
    return button && button->IsUsable() ? button : nullptr;
  } catch (const engine::InvalidOperation&) {
    return nullptr;
  }
}

std::string QuestionOf(const engine::Button& answer) {
  return engine::Part<engine::Text>(*answer.Object().GetInParents<ui::AlertDialogView>(), "body").String();
}

bool IsAt(const char* scene) { return engine::Scenes::Active() == scene && !scene::Window::Instance().IsMasked(); }

}  // namespace

Walker::Walker(engine::FrameLoop& loop) : step([&loop](double seconds) { loop.Step(seconds); }) {}

void Walker::WalkHome() {
  game::Start();
  GoOn();
}

void Walker::GoOn() {
  while (true) {
    const Known* next = nullptr;
    WaitUntil([&next] {
      next = std::ranges::find_if(kKnown, [](const Known& each) { return FindButton(each.button) != nullptr; });
      return next != std::end(kKnown) || IsAt("field_normal");
    });
    if (next == std::end(kKnown)) return sees({"home", "The home field. This is where the game begins."});
    Press(next->button);
  }
}

void Walker::Press(std::string_view name) {
  WaitUntil([name] { return FindButton(name) != nullptr; });
  for (int frame = 0; frame < kLook; ++frame) Step();
  auto* const button = FindButton(name);
  if (!button) return;  // something else has come up meanwhile
  const auto* const known = std::ranges::find(kKnown, name, &Known::button);
  if (known != std::end(kKnown)) sees({known->screen, *known->says ? known->says : QuestionOf(*button)});
  engine::simulation::Press(button->Object());
}

void Walker::WaitUntil(const std::function<bool()>& done) {
  constexpr std::chrono::seconds kPatience(20);
  for (const auto start = Time::now(); !done(); Step()) {
    if (Time::now() - start > kPatience) throw engine::Error("The road ends in " + engine::Scenes::Active() + ".");
  }
}

// Game time flies, except while the client waits for others: nobody may seem late.
void Walker::Step() {
  const bool isWaiting = app::ConnectIndicator::Instance().GetMask() != app::ConnectIndicatorMask::None ||
                         assets::AsyncLoadingManager::Instance().GetRequestListNum() > 0;
  const std::chrono::duration<double> passed = Time::now() - std::exchange(last, Time::now());
  step(isWaiting ? std::min(passed.count(), kFrame) : kFrame);
  std::this_thread::sleep_for(std::chrono::microseconds(200));
}

}  // namespace journey
