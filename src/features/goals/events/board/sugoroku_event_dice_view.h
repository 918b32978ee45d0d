// A die that tumbles and comes to rest on a face.

#pragma once

#include "engine/task/task.h"
#include "engine/ui/plate.h"

namespace goals {

class SugorokuEventDiceView : public engine::Component {
 public:
  static constexpr uint32_t PieceCount = 6;
  static constexpr double kTumbleSeconds = 7.0 / 3;

  // Takes three seconds; the face is seen after the tumbling. Another number than 1 to 6 leaves the die alone.
  engine::Task<> RollAsync(uint32_t face);

 private:
  void Created() override { ShowFace(1); }
  void ShowFace(uint32_t face);

  engine::Ref<engine::SceneObject> root{this, "root"}, decideEffect{this, "decideEffect"};
  engine::RefList<engine::Plate> pips{this, "pips", 9};  // row by row
  uint32_t shownFace = 0;
};

}  // namespace goals
