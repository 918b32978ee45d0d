#include "gallery/tour.h"

#include <algorithm>
#include <cstdlib>

#include "engine/errors.h"
#include "engine/scene/scenes.h"
#include "scene/navigation/scene_helper.h"
#include "scene/navigation/transition.h"
#include "scene/window/window.h"

namespace gallery {
namespace {

constexpr const char* kOfMembers[] = {"guild_joined_top", "guild_members", "guild_history", "guild_castle",
                                      "guild_warehouse"};
constexpr const char* kOnTheWay[] = {"boot", "title", "loading"};
// Buttons that answer questions. Those of dialogs come before those of the screens below.
constexpr const char* kWaysBack[] = {"negativeButton", "closeButton", "buttonOk",   "decideButton", "skipButton",
                                     "tapNextButton",  "tapArea",     "buttonHome", "backButton"};
constexpr int kCalmFrames = 60;

bool IsFree() {
  return !scene::Window::Instance().IsMasked() && !journey::IsWaitingForOthers() &&
         std::ranges::count(kOnTheWay, engine::Scenes::Active()) == 0 && !journey::FindTouchable("positiveButton");
}

}  // namespace

Tour::Tour() { JoinGuild(); }

std::vector<uint32_t> Tour::Seeds(std::vector<uint32_t> usual) {
  const char* const seed = std::getenv("EXPLORE_SEED");
  return seed ? std::vector{static_cast<uint32_t>(std::stoul(seed))} : usual;
}

std::vector<std::string> Tour::Scenes() {
  auto scenes = ScenesToJumpTo();
  scenes.insert(scenes.end(), std::begin(kOfMembers), std::end(kOfMembers));
  std::erase(scenes, "title");
  return scenes;
}

std::string Tour::Visit(const std::string& scene) {
  bool isStarted = false;
  std::string problem;
  rx::CompositeDisposable watch;
  watch << scene::LifeCycle::ObserveStarted().Subscribe([&](auto) { isStarted = true; });
  // The failure of a party's battle is no fault: it needs all its players, and leads back without them.
  watch << scene::LifeCycle::ObserveFailed().Subscribe([&](const std::exception_ptr& failure) {
    if (!scene::SceneHelper::IsInBattle()) problem = engine::Describe(failure);
  });
  // Scenes can't lead back into a battle.
  scene::SceneHelper::IsInGame() ? scene::Transition::Next(scene) : scene::Transition::Jump(scene);
  player.WaitUntil([&] { return isStarted || journey::FindTouchable("positiveButton"); }, scene);
  const auto shown = journey::VisibleTexts();
  const bool isCalledAway = std::ranges::count(shown, "To the lobby") > 0;  // auto matching has found a party
  if (!isStarted && problem.empty() && !isCalledAway) {
    for (const auto& text : shown) problem += " [" + text + "]";
  }
  GoOn();
  return problem;
}

void Tour::GoOn() {
  int calmFrames = 0;
  player.GoOnUntil([&calmFrames] {
    calmFrames = IsFree() ? calmFrames + 1 : 0;
    return calmFrames > kCalmFrames;
  });
}

void Tour::ReturnHome() {
  constexpr int kMostPresses = 60, kLongestBattle = 400;  // in seconds
  for (int press = 0; press < kMostPresses; ++press) {
    GoOn();
    for (int i = 0; i < kLongestBattle && engine::Scenes::Active() == "battle"; ++i) player.Wait(1);
    const auto way =
        std::ranges::find_if(kWaysBack, [](auto* name) { return journey::FindTouchable(name) != nullptr; });
    const bool isHome = engine::Scenes::Active() == "field_normal";
    if (way != std::end(kWaysBack) && !(isHome && std::string_view(*way) == "buttonHome")) {
      player.Touch(*way);
    } else if (isHome) {
      return;
    }
  }
  std::string screen;
  for (const auto& text : journey::VisibleTexts()) screen += " [" + text + "]";
  throw engine::Error("No way leads home from " + engine::Scenes::Active() + ", which shows:" + screen);
}

}  // namespace gallery
