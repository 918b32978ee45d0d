#include "features/home/field/movement/field_motion.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"

namespace home {

void FieldMotion::Play(engine::Animator& animator) const {
  animator.SetSpeed(speed);
  animator.SetInteger("MoveType", static_cast<int>(type));
}

FieldMotion FieldPlayerMoveSettings::MotionFor(float strength) const {
  if (strength <= 0) return {};
  if (strength <= runThreshold) return {MoveType::Walk, std::lerp(minWalkSpeed, maxWalkSpeed, strength / runThreshold)};
  const float share = std::min((strength - runThreshold) / (1 - runThreshold), 1.f);
  return {MoveType::Run, std::lerp(minRunSpeed, maxRunSpeed, share)};
}

}  // namespace home
