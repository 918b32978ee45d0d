// Scenes that lead to a battle and, when the player returns, to the next scene.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "battle_resume_branch": resumes a battle that was running when the client was closed.
class ResumeBranch : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

// "battle_raid_branch": continues after a raid.
class RaidBranch : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

}  // namespace scene
