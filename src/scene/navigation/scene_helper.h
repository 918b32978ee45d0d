// Tells where the player is, by the current engine scene.

#pragma once

#include "engine/scene/scenes.h"

namespace scene {

struct SceneHelper {
  static bool IsInLobby() { return engine::Scenes::Active() == "field_lobby"; }
  static bool IsInBattle() { return engine::Scenes::Active() == "battle"; }
  static bool IsInGvgField() { return engine::Scenes::Active() == "gvg_field"; }
  static bool IsInMission() { return engine::Scenes::Active() == "mission"; }
  static bool IsInGame() { return IsInBattle() || IsInGvgField() || engine::Scenes::Active() == "battle_result"; }

  // Players in a lobby or a battle must not be moved to another scene.
  static bool IsForcedTransitionRestricted() { return IsInLobby() || IsInGame(); }
  static bool CanTransitionToLobby() { return !IsForcedTransitionRestricted(); }
  static bool CanTransitionToGuildDungeon() { return !IsForcedTransitionRestricted(); }
};

}  // namespace scene
