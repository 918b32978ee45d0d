// Presets for the size and the selection of effects on skill targets. Each class has a file of the same name in
// data/resources/Effect.

#pragma once

#include <glm/vec3.hpp>
#include <span>

#include "figures/models/character_kinds.h"
#include "realtime/messages/enumerations.h"

namespace figures {

using realtime::messages::OperationType;

// The scale is 1 for a size without an entry.
struct CharacterSizeEffectPresets {
  static float GetScaleCharacterSize(CharacterSize size);
  static glm::vec3 GetScalesCharacterSize(CharacterSize size) { return glm::vec3(GetScaleCharacterSize(size)); }
};

struct IgnoreSkillTargetPresets {
  // Targets to which only these operations apply get no effect. Empty for an unknown preset.
  static std::span<const OperationType> GetIgnoreOparetinTypeList(int preset);
};

}  // namespace figures
