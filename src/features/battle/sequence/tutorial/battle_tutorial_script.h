// The tutorials during the battles of the introduction. The server holds such a battle until the script resumes it.

#pragma once

#include <memory>

#include "engine/rx/disposable.h"

namespace story {
class IVisibilityHandler;
}

namespace battle {

struct BattleTutorialEvent;

struct BattleTutorialScript {
  // Plays the tutorial of the stage until the result is disposed. Logs a warning if the stage has none.
  static rx::Disposable Build(uint32_t stageId, std::shared_ptr<story::IVisibilityHandler> multiplayHandler,
                              const std::shared_ptr<BattleTutorialEvent>& event);
};

}  // namespace battle
