// How effects on skill targets are sized and filtered: files under data/resources/Effect, named like the classes.

#pragma once

#include <glm/vec3.hpp>
#include <span>

#include "figures/models/character_kinds.h"
#include "realtime/messages/enumerations.h"

namespace figures {

using realtime::messages::OperationType;

// 1 for a size without an entry.
struct CharacterSizeEffectPresets {
  static float GetScaleCharacterSize(CharacterSize size);
  static glm::vec3 GetScalesCharacterSize(CharacterSize size) { return glm::vec3(GetScaleCharacterSize(size)); }
};

struct IgnoreSkillTargetPresets {
  // Targets that only these operations reach get no effect. Empty for a number without a preset.
  static std::span<const OperationType> GetIgnoreOparetinTypeList(int preset);
};

}  // namespace figures
