// The tutorial of the player's room. It resumes at the step that the server keeps, leads to a visit of another room,
// and pays its reward at the next arrival.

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
  // `setMode` switches the hub's menus.
  static engine::Task<> Play(engine::Weak<RorizScene> room, SetMode setMode);
};

}  // namespace home
