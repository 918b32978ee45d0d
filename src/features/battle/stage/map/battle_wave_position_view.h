// A battle area of a stage, with the places of allies, enemies and gimmicks. Points are local positions. Allies and
// gimmicks face in the direction of the z axis, and enemies in the opposite direction.

#pragma once

#include <optional>
#include <vector>

#include <glm/gtc/quaternion.hpp>

#include "engine/scene/component.h"
#include "features/battle/state/rules/stage/wave_enemy_position.h"
#include "figures/presets/battle_camera_data.h"

namespace battle {

// A position in the world, and the direction of the character there.
struct StageMarker {
  glm::vec3 position{0};
  glm::quat rotation{1, 0, 0, 0};

  glm::vec3 Direction() const { return rotation * glm::vec3(0, 0, 1); }
  glm::vec3 Angles() const;
};

// Functions throw ArgumentOutOfRange for unknown slots and patterns.
class BattleWavePositionView : public engine::Component {
 public:
  // If the area has no such patterns, logs an error and keeps the current ones.
  void SetCurrentAllyPositionPatterns(bool isAlly8);
  bool SetCurrentAllyGvgMonsterPositionPatterns();
  void SetAllyPatternNo(int no) { allyPattern = no; }
  int GetAllyPatternNum() const { return static_cast<int>(AllyPatterns().size()); }
  void SetEnemyPosition(WaveEnemyPositionData data) { enemyPositionData = std::move(data); }

  StageMarker GetAllyMarker(int slot) const;
  StageMarker GetEnemyMarker(int index) const;  // the place of the enemy with that index in the wave
  StageMarker GetGimmickMarker(int pattern, int index) const;
  glm::vec3 GetEnemyPosition(int pattern, int slot) const;
  std::vector<glm::vec3> GetPositions(bool isAlly) const;  // all places of the current pattern
  std::vector<glm::vec3> GetAllyMeleePositions() const;
  const figures::BattleEntryCameraData* GetBattleEntryCameraData() const;  // may be null

 private:
  using CharacterPositions = std::vector<glm::vec3>;  // index: slot
  using Patterns = engine::Setting<std::vector<CharacterPositions>>;

  const std::vector<CharacterPositions>& AllyPatterns() const { return (this->*currentAllyPositionPatterns).Get(); }
  int EnemyPattern() const { return enemyPositionData.EnemyNum() % 2; }
  StageMarker MarkerAt(const glm::vec3& local) const;
  std::vector<glm::vec3> ToWorld(CharacterPositions points, float depth = 0) const;

  Patterns allyPositionPatterns{this, "allyPositionPatterns"};
  Patterns ally8PositionPatterns{this, "ally8PositionPatterns"};
  Patterns allyMonsterPositionPatterns{this, "allyMonsterPositionPatterns"};  // slot 0 is for a guild's monster
  Patterns enemyPositionPatterns{this, "enemyPositionPatterns"};  // for an even and an odd number of enemies
  Patterns gimickPositionPatterns{this, "gimickPositionPatterns"};
  engine::Setting<CharacterPositions> allyMeleePositions{this, "allyMeleePositions"};
  engine::Setting<figures::BattleEntryCameraData> battleEntryCameraData{this, "battleEntryCameraData"};

  Patterns BattleWavePositionView::* currentAllyPositionPatterns = &BattleWavePositionView::allyPositionPatterns;
  int allyPattern = 0;
  WaveEnemyPositionData enemyPositionData;
};

}  // namespace battle
