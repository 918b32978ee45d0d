// The wheel of the roulette. It turns until a square with the reward is at the top, below the pointer.

#pragma once

#include "engine/task/task.h"
#include "engine/ui/graphic.h"
#include "features/common/rewards/bonus_icon_view.h"

namespace goals {

// The coloured sectors of a wheel. The middle of the first one is at the top.
class WheelSectors : public engine::Graphic {
 public:
  void SetCount(uint32_t value);

 private:
  void BuildMesh(engine::UiMesh& mesh, const engine::Rect& place) const override;

  uint32_t count = 0;
};

class RouletteEventRouletteView : public engine::Component {
 public:
  void SetSquares(common::Bonuses squares);
  // Done when the wheel has stopped.
  engine::Task<> RollAsync(common::Bonus reward);

 private:
  void ShowTurned(double turned);
  engine::Task<> Swing();

  engine::Ref<engine::SceneObject> swing{this, "swing"}, squareRoot{this, "squareRoot"}, stopEffect{this, "stopEffect"};
  engine::Ref<WheelSectors> sectors{this, "sectors"};
  engine::Template<common::BonusIconView> square{this, "square"};
  // Seconds per square while the wheel speeds up and slows down.
  engine::Setting<float> speedRate{this, "speedRate", 0.14f};

  common::Bonuses squares;
  std::vector<engine::Weak<common::BonusIconView>> icons;
  uint32_t currentSquarePosition = 0;
};

}  // namespace goals
