// The gauge for the cast in one round of an escort battle.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class BattleFieldSkillView : public HudWidget {
 public:
  float GetCastRatio() const { return imageCastTimeGauge->FillAmount(); }
  void SetCastRatio(float ratio) { imageCastTimeGauge->SetFillAmount(ratio); }
  void SetCurrent(bool value);
  void SkillSuccess();
  bool IsSucsess() const { return objCompleted->Object().IsActive(); }

 private:
  engine::Ref<engine::Image> imageCastTimeGauge{this, "imageCastTimeGauge"};
  engine::Ref<engine::Image> objCompleted{this, "objCompleted"};
  engine::Ref<engine::SceneObject> objCurrent{this, "objCurrent"};
};

}  // namespace battle
