// What starting, restarting and changing screens sets going in other rooms. Whoever puts the client together fills it
// in; what is left out does nothing.

#pragma once

#include <functional>
#include <string>

#include "engine/task/task.h"

namespace scene {

struct Surroundings {
  using Deed = std::function<void()>;
  using Wait = std::function<engine::Task<>()>;
  static void Nothing() {}
  static engine::Task<> NoWait() { return engine::Finished(); }

  // ---- sound
  Deed initializeSound = Nothing;
  Deed loadInBuildSounds = Nothing;
  Deed unloadSounds = Nothing;  // stops the music; the built-in ones stay

  // ---- the realtime service
  Deed handleRealtimeErrors = Nothing;  // until the next soft reset
  Wait leaveRealtime = NoWait;          // its room, if the client is in one, and then the service

  // ---- what is shown over the screens
  Deed registerMessages = Nothing;
  // Asks the player whether to leave the game, until it is let go of.
  std::function<rx::Disposable()> openQuitDialog = [] { return rx::Disposable(); };
};

Surroundings& ClientSurroundings();

}  // namespace scene
