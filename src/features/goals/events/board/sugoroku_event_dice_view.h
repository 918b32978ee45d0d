// A die that rolls and stops at a given face.

#pragma once

#include "engine/task/task.h"
#include "engine/ui/plate.h"

namespace goals {

class SugorokuEventDiceView : public engine::Component {
 public:
  static constexpr uint32_t PieceCount = 6;
  static constexpr double kTumbleSeconds = 7.0 / 3;

  // Done after the animation, which takes three seconds. Ignores numbers other than 1 to 6.
  engine::Task<> RollAsync(uint32_t face);

 private:
  void Created() override { ShowFace(1); }
  void ShowFace(uint32_t face);

  engine::Ref<engine::SceneObject> root{this, "root"}, decideEffect{this, "decideEffect"};
  engine::RefList<engine::Plate> pips{this, "pips", 9};  // in rows, from the top
  uint32_t shownFace = 0;
};

}  // namespace goals
