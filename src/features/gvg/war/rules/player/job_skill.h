// Each job has one gift. Five of them are auras, cast every frame on the other players in view.

#pragma once

#include "features/gvg/war/rules/enums.h"

namespace pmaster {
class GvgJob;
}

namespace gvg {

constexpr bool HasVisibilitySkill(eJobSkillType type) {
  return type >= eJobSkillType::SpeedUp && type <= eJobSkillType::HealCancel;
}

// The auras that reach one player in this frame.
struct BuffDebuff {
  float hpHealQuickRate = 1, mpHealQuickRate = 1;
  float speedUpRate = 1, speedDownRate = 1;
  bool recoverCancel = false;

  bool operator==(const BuffDebuff&) const = default;
  // The strongest of a kind wins, so the order of the casters doesn't matter.
  void Apply(eJobSkillType type, bool isAlly, float value);
};

class GvgJobSkill {
 public:
  // Throws ArgumentError for a job without a row.
  static const pmaster::GvgJob& GetJob(eJob job);
};

}  // namespace gvg
