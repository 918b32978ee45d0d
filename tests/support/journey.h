// A client that has just been installed, a world on this machine that it plays in, and its player.

#pragma once

#include "app/build_information/server_information.h"
#include "app/singleton.h"
#include "assets/downloads/game_path.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_world.h"
#include "game/game.h"
#include "journey/walker.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"
#include "world/game_world.h"

namespace support {

class Journey {
 public:
  explicit Journey(const world::GameWorld::Settings& settings = {}) : world(settings) {
    game::UseLocalWorld(world.Address());
    others << loop.Every(engine::Phase::EndOfFrame, [this] { MoveOthers(); });
  }
  ~Journey() {
    // The client closes before its services are reset for the next test.
    engine::CancelForgottenTasks();
    loop.Release(&engine::SceneWorld::Current());
    app::Hanger::ResetProcessState();
  }

  const TemporaryFolder folder;
  const FakeServices services;
  engine::FrameLoop loop;
  world::GameWorld world;
  journey::Walker player{loop};

  // For another client of the test's own, which acts as that player.
  std::function<std::string()> SessionOf(uint64_t playerId) {
    return [token = world.OpenSession(playerId)] { return token; };
  }

  // Whatever isn't the client, at the end of each frame.
  void MoveOthers() {
    world.Step(static_cast<int64_t>(loop.Time().unscaled * 1000));
    if (services.notifications->permission == engine::NotificationPermission::Pending)
      services.notifications->permission = engine::NotificationPermission::Allowed;
  }
  rx::CompositeDisposable others;  // Clear it to move them yourself.
};

}  // namespace support
