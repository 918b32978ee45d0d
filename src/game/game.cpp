#include "game/game.h"

#include <chrono>
#include <thread>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "game/wiring.h"
#include "scene/navigation/engine_scenes.h"
#include "scene/navigation/scene_table.h"

namespace game {
namespace {

// Does what leads to a screen, and steps the frames until it has started.
void GoTo(engine::FrameLoop& loop, const std::function<void()>& leave) {
  bool isStarted = false;
  rx::CompositeDisposable watch;
  watch << scene::LifeCycle::ObserveStarted().Subscribe([&](auto) { isStarted = engine::Scenes::Active() != "boot"; });
  leave();
  // Game time flies, but files and servers take their own.
  const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(30);
  while (!isStarted) {
    if (std::chrono::steady_clock::now() > patience) throw engine::Error("The screen did not start; see the log.");
    loop.Step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

}  // namespace

void Start() {
  scene::RegisterEngineScenes();
  WireModules();
  engine::Scenes::Load("boot").Forget();
}

void StartAt(engine::FrameLoop& loop, const std::string& screen) {
  if (!scene::Data::IsValid(screen)) {
    const auto layout = engine::Layout::Parse(R"({ "@type": ")" + screen + R"(" })");
    engine::Build<engine::SceneObject>({.name = screen, .layout = layout});
    return loop.Step();
  }
  GoTo(loop, Start);
  if (screen == "title") return;
  GoTo(loop, [] { scene::Transition::Jump("shortcut"); });  // logs the player in and comes back
  GoTo(loop, [&] { scene::Transition::Jump(screen); });
}

}  // namespace game
