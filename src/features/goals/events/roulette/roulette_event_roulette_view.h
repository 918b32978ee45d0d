// The wheel. It turns until a square with the reward stands under the pointer, at the top.

#pragma once

#include "engine/task/task.h"
#include "engine/ui/graphic.h"
#include "features/common/rewards/bonus_icon_view.h"

namespace goals {

// The coloured sectors of a wheel, the first of them in the middle of the upper side.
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
  engine::Setting<float> speedRate{this, "speedRate", 0.14f};  // seconds for each square, speeding up and again slowing

  common::Bonuses squares;
  std::vector<engine::Weak<common::BonusIconView>> icons;
  uint32_t currentSquarePosition = 0;
};

}  // namespace goals
