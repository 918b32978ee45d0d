// Whether the skill board points at the skills that can be learned, as links to the job screen may ask.

#pragma once

#include "scene/args/character_args.h"

namespace character {

class GuideStatus {
 public:
  explicit GuideStatus(const scene::CharacterJobArgs& args) : guide(args.guide), isTutorial(args.isTutorial) {}

  void SetLearnedSkillCount(int count) { learnedSkillCount = count; }
  void Hidden(bool value) { isHidden = value; }
  // Only for a job with few learned skills.
  bool IsEnableSkillAcquisition() const;

 private:
  scene::CharacterJobArgs::GuideMode guide;
  bool isTutorial;
  bool isHidden = false;
  int learnedSkillCount = 0;
};

}  // namespace character
