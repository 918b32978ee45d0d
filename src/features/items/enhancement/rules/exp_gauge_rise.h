// The experience gauge rising from one state of a piece to another, level by level and frame by frame.

#pragma once

#include "puser/equipment.pb.h"

namespace items {

class ExpGaugeRise {
 public:
  ExpGaugeRise(const puser::Equipment& before, const puser::Equipment& after);

  bool IsDone() const { return isDone; }
  // One frame. Returns whether the gauge became full.
  bool Step();

  uint32_t Level() const { return current.level(); }
  float Ratio() const;
  uint32_t AddedExp() const { return static_cast<uint32_t>(value) - start; }

 private:
  puser::Equipment current;
  uint32_t start, target, targetLevel;
  double value;  // in single precision the last steps towards a large total would round to nothing
  bool isFull = false, isDone = false;
};

}  // namespace items
