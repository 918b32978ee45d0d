// Scenes that lead into a battle and, when the player comes back, on from there.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "battle_resume_branch": after the client was closed in a battle.
class ResumeBranch : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

// "battle_raid_branch"
class RaidBranch : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

}  // namespace scene
