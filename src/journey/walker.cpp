/*
 * Plays the client by stepping its frames. All waiting goes through WaitUntil(), which steps until
 * a condition holds and throws an error if that takes too long. GoOnUntil() is the walk: it
 * presses the buttons of kKnown first and otherwise takes the moves of the first play. Objects are
 * looked up again after a wait, since its frames may have changed the screen.
 */
#include "journey/walker.h"

#include <algorithm>
#include <map>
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
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/game.h"
#include "journey/first_play.h"
#include "scene/window/window.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/long_press.h"

namespace journey {
namespace {

using Time = std::chrono::steady_clock;

constexpr double kFrame = 1.0 / 60;
constexpr int kLook = 60;  // frames between two presses, as a person needs them
constexpr int kGlance = 10;

struct Known {
  const char *button, *screen, *says;
};
// The buttons that the walker knows. Those of dialogs come before those of the screens below.
constexpr Known kKnown[] = {
    {"positiveButton", "question", ""},  // of an alert; its own text is shown
    {"AgreeButton", "terms", "The terms. The player agrees."},
    {"tapScreen", "title", "The title. A tap starts the game."},
};

// Null also for a touchable object that has no Button, which FindTouchable() would return.
engine::Button* FindButton(std::string_view name) {
  auto* const object = FindTouchable(name);
  return object ? object->Get<engine::Button>() : nullptr;
}

std::string QuestionOf(const engine::Button& answer) {
  const auto* const alert = answer.Object().GetInParents<ui::AlertDialogView>();
  return alert ? engine::Part<engine::Text>(*alert, "body").String() : "A confirmation.";
}

bool IsAt(const char* scene) { return engine::Scenes::Active() == scene && !scene::Window::Instance().IsMasked(); }

const Known* FindKnown() {
  const auto found = std::ranges::find_if(kKnown, [](const Known& each) { return FindButton(each.button) != nullptr; });
  return found == std::end(kKnown) ? nullptr : found;
}

}  // namespace

engine::SceneObject* FindTouchable(std::string_view name) {
  for (auto* const object : engine::simulation::FindAllVisible(name)) {
    // Objects without a Selectable count as usable. Several may share a name, so a covered or
    // disabled one doesn't end the search.
    const auto* const control = object->Get<engine::Selectable>();
    if ((!control || control->IsUsable()) && engine::simulation::FindTouchablePoint(*object)) return object;
  }
  return nullptr;
}

bool IsWaitingForOthers() {
  return app::ConnectIndicator::Instance().IsBusy() || assets::AsyncLoadingManager::Instance().GetRequestListNum() > 0;
}

std::vector<std::string> VisibleTexts() {
  std::vector<std::string> texts;
  for (const auto* graphic : engine::DrawingOrder()) {
    const auto* const text = dynamic_cast<const engine::Text*>(graphic);
    if (text && !text->String().empty()) texts.push_back(text->String());
  }
  return texts;
}

// The loop is kept by reference and must outlive the walker. The hand is told which objects watch
// for a long press.
Walker::Walker(engine::FrameLoop& loop)
    : step([&loop](double seconds) { loop.Step(seconds); }), hand([](const engine::SceneObject& object) {
        const auto* const press = object.Get<ui::LongPress>();
        return press && press->IsObserved();
      }) {}

void Walker::WalkHome() {
  game::Start();
  GoOn();
}

void Walker::GoOn() {
  const auto isHome = [] { return IsAt("field_normal") && !IsBeingTaught(); };
  do {
    GoOnUntil(isHome);
    CloseArrivals();  // a tutorial may start after them
  } while (!isHome());
  sees({"home", "The home field. This is where the game begins."});
}

void Walker::GoOnUntil(const std::function<bool()>& done) {
  std::map<std::string, int> presses;
  const auto count = [&](const std::string& press) {
    // Counted over the whole walk, not in a row: with mostRepeats at 20, the 21st time for the
    // same text throws.
    if (++presses[press] > mostRepeats) throw engine::Error("The walk goes round in circles at: " + press);
  };
  while (true) {
    int frames = 0;  // only some frames search the screen, which is slow
    // The end is checked in each frame, the screen only in frames 0, 10, 20 and so on.
    WaitUntil([&] { return done() || (frames++ % kGlance == 0 && (FindKnown() || NextFirstPlayMove())); });
    if (done()) return;
    if (const Known* const known = FindKnown()) {
      count(*known->says ? known->says : QuestionOf(*FindButton(known->button)));
      Press(known->button);
      continue;
    }
    Wait(readingSeconds);
    // Asked anew after the pause, because the move found before it may point to objects that are
    // gone.
    const auto move = NextFirstPlayMove();
    if (!move) continue;
    if (move->isReading) count(move->sight.says);
    sees(move->sight);
    move->make();
  }
}

void Walker::CloseArrivalDialogs() {
  constexpr const char* kWaysOut[] = {"closeButton", "negativeButton"};
  // Looks again after each dialog, as another may follow. Only ways out are touched, so a question
  // is declined and not agreed to.
  while (true) {
    Settle();
    const auto way = std::ranges::find_if(kWaysOut, [](const char* name) { return FindButton(name) != nullptr; });
    if (way == std::end(kWaysOut)) return;
    sees({"arrival", "Something that a screen shows on arrival. The player reads it and closes it."});
    Touch(*way);
  }
}

void Walker::CloseArrivals() {
  CloseArrivalDialogs();
  if (!FindTouchable("buttonSkip")) return;
  sees({"guest", "A guest has come into the player's room."});
  Touch("buttonSkip");
  CloseArrivalDialogs();
}

void Walker::Press(std::string_view name) {
  WaitUntil([name] { return FindButton(name) != nullptr; }, name);
  // In these 60 frames the button may vanish. Then nothing is pressed, and GoOnUntil() looks at
  // the screen anew.
  for (int frame = 0; frame < kLook; ++frame) Step();
  auto* const button = FindButton(name);
  if (!button) return;  // a dialog has covered it meanwhile
  const auto* const known = std::ranges::find(kKnown, name, &Known::button);
  if (known != std::end(kKnown)) sees({known->screen, *known->says ? known->says : QuestionOf(*button)});
  engine::simulation::Press(button->Object());
}

void Walker::Touch(std::string_view name) {
  // No frame runs between the check and the press, so the second search finds the object again.
  WaitUntil([name] { return FindTouchable(name) != nullptr; }, name);
  engine::simulation::Press(*FindTouchable(name));
}

void Walker::Settle() {
  int calmFrames = 0;
  WaitUntil([&calmFrames] {
    // One busy or masked frame starts the count again, so 61 calm frames in a row are needed.
    calmFrames = IsWaitingForOthers() || scene::Window::Instance().IsMasked() ? 0 : calmFrames + 1;
    return calmFrames > kLook;
  });
}

void Walker::Wait(double seconds) {
  const auto now = [] { return engine::FrameLoop::Current().Time().unscaled; };
  // A pause of 120 seconds or more can run into the patience of WaitUntil() and throw.
  WaitUntil([&now, end = now() + seconds] { return now() >= end; });
}

void Walker::WaitUntil(const std::function<bool()>& done, std::string_view what) {
  // Waiting fails only after both times, so that neither a slow server nor slow frames count as an error. A wave of a
  // battle may take a minute of game time.
  constexpr std::chrono::seconds kPatience(60);
  constexpr std::chrono::seconds kIdlePatience(10);  // while no request or download is under way
  constexpr double kGamePatience = 120;
  const auto gameTime = [] { return engine::FrameLoop::Current().Time().unscaled; };
  const double gameStart = gameTime();
  const auto start = Time::now();
  // The condition is checked before the first step, so one that already holds costs no frame.
  for (auto idleSince = start; !done(); Step()) {
    if (IsWaitingForOthers()) idleSince = Time::now();
    const bool isLate = Time::now() - start > kPatience || Time::now() - idleSince > kIdlePatience;
    // Without a request it is late after 10 real seconds, with one after 60. If only 40 seconds of
    // game time have passed by then, the wait goes on to 120.
    if (!isLate || gameTime() - gameStart < kGamePatience) continue;
    std::string problem =
        "Waited in vain for " + std::string(what) + " in " + engine::Scenes::Active() + ", which shows:";
    for (const auto& text : VisibleTexts()) problem += " [" + text + "]";
    throw engine::Error(problem);
  }
}

// Game time runs faster than real time, except while the client waits for a server, whose replies would seem late.
void Walker::Step() {
  const std::chrono::duration<double> passed = Time::now() - std::exchange(last, Time::now());
  // In real time a frame that took 40 ms passes 40, unless kLongestFrame is shorter. Otherwise it
  // passes 16.7 ms, and so does one of 5 ms, except during a request, when that one passes 5.
  if (keepsRealTime())
    step(std::min(passed.count(), engine::kLongestFrame));
  else
    step(IsWaitingForOthers() ? std::min(passed.count(), kFrame) : kFrame);
  // Gives other threads a chance to run when frames are quick.
  std::this_thread::sleep_for(std::chrono::microseconds(200));
}

}  // namespace journey
