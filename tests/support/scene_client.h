// Starts the client without a server and goes from scene to scene.

#pragma once

#include <chrono>
#include <thread>

#include "app/singleton.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "scene/navigation/engine_scenes.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_table.h"
#include "scene/window/window.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace support {

class SceneClient {
 public:
  SceneClient() {
    for (const auto& row : scene::Data::All())
      engine::Scenes::Register(std::string(row.LoadName()), [] { engine::Build<scene::BlankRootBehaviour>(); });
    scene::RegisterEngineScenes();
    started << scene::LifeCycle::ObserveStarted().Subscribe([this](auto) { ++starts; });
  }
  ~SceneClient() { app::Hanger::ResetProcessState(); }

  // Boots the client and waits for the title.
  void Boot() {
    engine::Scenes::Load("boot").Forget();
    Arrive("title");
  }

  // Calls a function that leads to another scene, and waits until that has started.
  void Go(const std::function<void()>& leave) {
    const int before = starts;
    leave();
    StepUntil([&] { return starts > before; });
  }
  void Arrive(const std::string& engineScene) {
    StepUntil([&] { return starts > 0 && engine::Scenes::Active() == engineScene && !IsMasked(); });
  }

  // Game time runs faster than real time, which files need.
  void StepUntil(const std::function<bool()>& done) {
    const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int frame = 0; !done(); ++frame) {
      if (frame > 5000 && std::chrono::steady_clock::now() > patience)
        throw std::runtime_error("The journey ends in " + engine::Scenes::Active() + ".");
      loop.Step();
      if (services.notifications->permission == engine::NotificationPermission::Pending)
        services.notifications->permission = engine::NotificationPermission::Allowed;
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
  }

  // Returns the scenes of the way back, from the first to the current one.
  std::string Way() const {
    std::string names;
    for (const auto& step : scene::Router::Instance().Histories()) names += (names.empty() ? "" : " ") + step->name;
    return names;
  }
  static bool IsMasked() { return scene::Window::Instance().IsMasked(); }

  const FakeServices services;
  const TemporaryFolder folder;
  engine::FrameLoop loop;

 private:
  int starts = 0;
  rx::CompositeDisposable started;
};

}  // namespace support
