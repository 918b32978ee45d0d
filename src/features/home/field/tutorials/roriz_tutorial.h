// The tutorial of the player's room. It continues at the step that the server has saved, includes a visit to another
// room, and grants its reward when the player returns.

#pragma once

#include <functional>

#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "scene/args/field_args.h"

namespace home {

class RorizScene;

struct RorizTutorial {
  using SetMode = std::function<void(scene::FieldNormalArgs::Mode)>;

  static bool ShouldPlay();
  // `setMode` switches the menus of the hub.
  static engine::Task<> Play(engine::Weak<RorizScene> room, SetMode setMode);
};

}  // namespace home
