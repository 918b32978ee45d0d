// The argument of the scene "gacha_result".

#pragma once

#include <memory>

#include "assets/loading/async_loading_manager.h"
#include "net/api/shop_api.h"
#include "scene/args/economy_args.h"

namespace economy {

struct GachaResultArg : scene::SceneArg {
  GachaResultArg(net::GachaDrawMode mode, std::shared_ptr<const proto::GachaResult> result)
      : mode(mode), result(std::move(result)) {}

  net::GachaDrawMode mode;  // what "draw again" repeats
  std::shared_ptr<const proto::GachaResult> result;
  // Missing files don't stop the result scene, since the draw is paid for. The scene takes over this guard.
  rx::Guard tolerance = assets::AsyncLoadingManager::Instance().TolerateFailures();
};

}  // namespace economy
