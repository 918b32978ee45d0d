// The tutorials that play over the battles of the first play. The server holds such a battle until the script frees it.

#pragma once

#include <memory>

#include "engine/rx/disposable.h"

namespace story {
class IVisibilityHandler;
}

namespace battle {

struct BattleTutorialEvent;

struct BattleTutorialScript {
  // Plays the stage's script until the handle is disposed. A stage without one is only logged.
  static rx::Disposable Build(uint32_t stageId, std::shared_ptr<story::IVisibilityHandler> multiplayHandler,
                              const std::shared_ptr<BattleTutorialEvent>& event);
};

}  // namespace battle
