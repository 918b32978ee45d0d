#include "features/gvg/field/objects/battle_icon.h"

#include "engine/loop/frame_loop.h"
#include "features/gvg/field/rules/map_util.h"

namespace gvg {

void BattleIcon::Initialize(const ConstBattlePtr& shown) {
  battle = shown;
  Object().Transform().SetPosition(MapUtil::PosToVector3(battle->battleFieldPos));
}

void BattleIcon::Update() {
  constexpr float kDegreesPerSecond = 90;
  const auto turned = static_cast<float>(std::fmod(engine::FrameLoop::Current().Time().game * kDegreesPerSecond, 360));
  swords->Transform().SetLocalAngles({0, turned, 0});
}

}  // namespace gvg
