// "battle_result"

#pragma once

#include <memory>

#include "scene/navigation/transition.h"

namespace engine {
struct RenderTexture;
}
namespace proto {
class BattleClear;
}

namespace scene {

struct BattleResultArgs : SceneArg {
  std::shared_ptr<const proto::BattleClear> battleClear;
  std::shared_ptr<engine::RenderTexture> battleCapture;  // the battle's last picture; may be null
  bool isRepeatBattle = false;
  bool isAutoResult = true;  // the screen advances by itself
};

}  // namespace scene
