// A newly installed client, a local world that it plays in, and a simulated player.

#pragma once

#include "app/build_information/server_information.h"
#include "app/clock/app_date_time.h"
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
    // Tests write dates before the client gets its first reply, and the machine may be in another time zone.
    app::AppDateTime::SyncServerTimeFromUnix(std::to_string(world.UnixNow()));
    others << loop.Every(engine::Phase::EndOfFrame, [this] { MoveOthers(); });
  }
  ~Journey() {
    // The client must be closed before its services are reset for the next test.
    engine::CancelForgottenTasks();
    loop.Release(&engine::SceneWorld::Current());
    app::Hanger::ResetProcessState();
  }

  const TemporaryFolder folder;
  const FakeServices services;
  engine::FrameLoop loop;
  world::GameWorld world;
  journey::Walker player{loop};

  // Returns a session token, for a connection that a test opens as that player.
  std::function<std::string()> SessionOf(uint64_t playerId) {
    return [token = world.OpenSession(playerId)] { return token; };
  }

  // Steps the world and answers the system's questions, at the end of each frame.
  void MoveOthers() {
    world.Step(static_cast<int64_t>(loop.Time().unscaled * 1000));
    if (services.notifications->permission == engine::NotificationPermission::Pending)
      services.notifications->permission = engine::NotificationPermission::Allowed;
  }
  rx::CompositeDisposable others;  // Clear it to call MoveOthers() yourself.
};

}  // namespace support
