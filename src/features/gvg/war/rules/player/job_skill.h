// The skill of each job. Five of them are auras, which affect the other players in view in every frame.

#pragma once

#include "features/gvg/war/rules/enums.h"

namespace pmaster {
class GvgJob;
}

namespace gvg {

constexpr bool HasVisibilitySkill(eJobSkillType type) {
  return type >= eJobSkillType::SpeedUp && type <= eJobSkillType::HealCancel;
}

// The auras that affect one player in this frame.
struct BuffDebuff {
  float hpHealQuickRate = 1, mpHealQuickRate = 1;
  float speedUpRate = 1, speedDownRate = 1;
  bool recoverCancel = false;

  bool operator==(const BuffDebuff&) const = default;
  // The strongest aura of a kind applies, so the order of the casters doesn't matter.
  void Apply(eJobSkillType type, bool isAlly, float value);
};

class GvgJobSkill {
 public:
  // Throws ArgumentError if the job has no row.
  static const pmaster::GvgJob& GetJob(eJob job);
};

}  // namespace gvg
