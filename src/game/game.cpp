#include "game/game.h"

#include <chrono>
#include <thread>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "game/rooms.h"
#include "scene/navigation/engine_scenes.h"
#include "scene/navigation/scene_table.h"

namespace game {
namespace {

// Game time flies, but files and servers take their own.
void Await(engine::FrameLoop& loop, const std::function<bool()>& done) {
  const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(30);
  while (!done()) {
    if (std::chrono::steady_clock::now() > patience) throw engine::Error("The screen did not start; see the log.");
    loop.Step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

}  // namespace

void Start() {
  scene::RegisterEngineScenes();
  JoinRooms();
  engine::Scenes::Load("boot").Forget();
}

void StartAt(engine::FrameLoop& loop, const std::string& screen) {
  if (!scene::Data::IsValid(screen)) {
    const auto layout = engine::Layout::Parse(R"({ "@type": ")" + screen + R"(" })");
    engine::Build<engine::SceneObject>({.name = screen, .layout = layout});
    return loop.Step();
  }
  bool isStarted = false;
  rx::CompositeDisposable watch;
  watch << scene::LifeCycle::ObserveStarted().Subscribe([&](auto) { isStarted = true; });
  Start();
  Await(loop, [&] { return isStarted && engine::Scenes::Active() == "title"; });
  isStarted = false;
  scene::Transition::Jump(screen);
  Await(loop, [&] { return isStarted; });
}

}  // namespace game
