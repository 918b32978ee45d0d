// The argument of the scene "gvg_training".

#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "features/gvg/practice/rules/training_conditions.h"
#include "scene/navigation/transition.h"

namespace gvg {

// Restores the room search after the player has looked at a guild's page.
struct GvGTrainingRestoreGuildSearchDialog {
  std::vector<proto::GvgPracticeNominate> originalList;
  glm::vec2 listPosition{};
  GvGTrainingFilter filter;
};

struct GvGTrainingArg : scene::SceneArg {
  std::optional<GvGTrainingRestoreGuildSearchDialog> restoreSearchDialog;  // used once
};

}  // namespace gvg
